#pragma once

#include <string>

namespace client {

// Begins as after the start of the process, though other clients may have run in it: nothing of the server's is known.
// Windows are connected with sound and scenes.
void openShell(const std::string& strServerInfoURL);  // the folder of the server information; empty: no servers

}  // namespace client
