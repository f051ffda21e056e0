#pragma once

#include <functional>
#include <string>

#include "foundation/callbacks.h"

namespace engine {
class HttpTransfer;
}

namespace client {

// Looks at the server's answer, whatever its status; false: it isn't what was asked for.
using TakeContent = std::function<bool(engine::HttpTransfer& kTransfer)>;

enum class Awaited { WithSign, Silently, ByNobody };  // the busy sign shows while a request runs

bool IsSilence(const engine::HttpTransfer& kTransfer);  // the server had its time and said nothing

// Gets a file that the start can't do without. Three failures pass in silence; after each further one the player is
// asked to try again. What nobody waits for is given up instead; so is what has a funcLost, which hears of that, and
// there a silent server isn't asked twice.
void FetchContent(const std::string& strURL, Awaited eAwaited, TakeContent funcTake, CommonCallBack funcLost = {});

}  // namespace client
