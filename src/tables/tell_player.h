#pragma once

#include <cstdint>
#include <string>

#include "foundation/callbacks.h"

namespace client {

// A dialog with one of the client's texts. Where it is refused, the button's function runs at once:
// somebody waits for it.
void TellPlayer(std::int64_t lMessage, const CommonCallBack& funcOk, const std::string& strSubMessage = {});

}  // namespace client
