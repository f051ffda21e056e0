#pragma once

#include <string>

namespace client {

// Begins as after the start of the process, though other clients may have run in it: nothing of the server's is known.
// Clicks are connected with the client's sounds.
void openShell(const std::string& strServerInfoURL);  // the folder of the server information; empty: no servers

// Scene "Entry" asks the servers anew, because what they told at the start holds no longer.
void startAnew();

}  // namespace client
