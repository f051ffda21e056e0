#pragma once

namespace engine {
class Json;
}

namespace client {

// What a login or a sign-up tells.
void TakeAccount(const engine::Json& objReply);    // numbers that it leaves out keep their values
void TakeCharacter(const engine::Json& objReply);  // only accounts that have one; here they are 0

// The account in the store is a new one: nothing of an earlier one stays on the device, and its portrait is made.
void BeginAccount();

}  // namespace client
