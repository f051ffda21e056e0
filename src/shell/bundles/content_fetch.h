#pragma once

#include <functional>
#include <string>

namespace engine {
class HttpTransfer;
}

namespace client {

// Looks at the server's answer, whatever its status; false: it isn't what was asked for.
using TakeContent = std::function<bool(engine::HttpTransfer& kTransfer)>;

enum class FetchIcon { Hidden, Shown };  // the busy sign while a request runs

// Gets a file that the start can't do without. Three failures pass in silence; after each further one the player is
// asked to try again. Where nobody waits for it any more, it is given up instead, and no sign shows.
void FetchContent(const std::string& strURL, FetchIcon eIcon, TakeContent funcTake,
                  std::function<bool()> funcIsAwaited = {});

}  // namespace client
