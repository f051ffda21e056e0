#pragma once

#include <string>

#include "foundation/callbacks.h"

namespace client {

class ServerTalk;

// Tells players outside the client something about this one, whose name stands above it. Without a target: all of them.
// It never matters whether it arrives: funcEnded runs in any case.
void SendPush(ServerTalk& kServer, const std::string& strTarget, const std::string& strText,
              const CommonCallBack& funcEnded = {});

}  // namespace client
