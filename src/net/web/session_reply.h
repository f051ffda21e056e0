#pragma once

namespace engine {
class Json;
}

namespace client {

// What a login or a sign-up tells. What it leaves out keeps its value.
void TakeAccount(const engine::Json& objReply);
void TakeCharacter(const engine::Json& objReply);  // only accounts that have one

}  // namespace client
