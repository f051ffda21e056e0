#pragma once

#include <cstdint>
#include <string>
#include <string_view>

#include "foundation/callbacks.h"
#include "net/web/string_ids.h"

// What all screens tell the player in the same words.
namespace client {

struct Data_Item;

// That something failed, and with which result. Where another dialog is open, funcOk runs at once.
void TellError(int iResult, const CommonCallBack& funcOk = {}, std::int64_t lMessage = string_id::Failed);

// The same for what can simply be tried again: without an answer it is the network's fault.
void TellFailure(int iResult);

// What a thing is: its name and description.
void TellAbout(std::int64_t lTitleID, std::int64_t lDescID);

// "Ice cream x 3", for questions; things that don't stack stand alone.
std::string NameWithCount(const Data_Item& kItem, std::int32_t iCount);

// "7/90", in red where there is no room left; empty as long as the room isn't known.
std::string HowFull(std::int64_t lUsed, std::int64_t lMax);

// Why nobody can be called that, as a text's id; 0 where it is fine.
std::int64_t FindNicknameFault(std::string_view strName);

}  // namespace client
