/*
 * Starts the local servers with what the command line and the environment say, then hands each
 * typed line to them as an order and prints the answer. It returns 2 for words it can't understand
 * and 1 when the servers don't run. The end of the input doesn't stop the servers: the process
 * then waits for a signal.
 */
#include <unistd.h>

#include <cstdlib>
#include <iostream>
#include <string>
#include <string_view>

#include "peers/server/local_servers.h"

namespace {

constexpr const char* kHelp = R"(local_servers [OPTION...]  runs all servers of the game for the clients of this machine

  --store FILE     keep the accounts in this file; without it they are gone at the end
  --free-ports     take any free ports; clients then need the address that is printed
  --content DIR    a folder that the content maker filled
  --help           this text

Each line that is typed is an order to the servers; "help" lists them, "quit" ends.
The same orders are taken by POST at /control. A cipher key stands in VILLAGE_CIPHER_KEY, in Base64.
)";

// None when the words can't be understood.
bool read(int count, char** words, peers::LocalServers::Setup& setup) {
  for (int i = 1; i < count; ++i) {
    const std::string_view word = words[i];
    if (word == "--free-ports") {
      setup.ports = peers::LocalServers::kFreePorts;
    } else if (i + 1 < count && word == "--store") {
      // Steps over the value, so that it isn't read as an option. Without a word after it, the
      // option fails like an unknown one.
      setup.file = words[++i];
    } else if (i + 1 < count && word == "--content") {
      setup.content = words[++i];
    } else {
      return false;
    }
  }
  return true;
}

}  // namespace

int main(int argc, char** argv) {
  peers::LocalServers::Setup setup{.content = CLIENT_CONTENT};
  if (const char* key = std::getenv("VILLAGE_CIPHER_KEY")) setup.cipherKey = key;
  if (!read(argc, argv, setup)) {
    // read() doesn't know --help and fails on it as well. Alone it counts as a wish, with the text
    // on standard output and 0 as the result; beside other words it is an error.
    const bool asked = argc == 2 && std::string_view(argv[1]) == "--help";
    (asked ? std::cout : std::cerr) << kHelp;
    return asked ? 0 : 2;
  }
  peers::LocalServers servers(setup);
  if (!servers.running()) {
    for (const int port : servers.takenPorts()) std::cerr << "Port " << port << " is taken. ";
    std::cerr << "Are the servers running already? --free-ports takes others.\n";
    return 1;
  }
  // endl flushes, so a program reading through a pipe gets the address at once.
  std::cout << "Clients begin at " << servers.serverInfo() << std::endl;
  std::string line;
  while (std::getline(std::cin, line)) {
    if (line == "quit") return 0;
    std::cout << servers.command(line) << std::endl;
  }
  pause();  // started without a keyboard: until a signal ends it
  return 0;
}
