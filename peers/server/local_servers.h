#pragma once

#include <functional>
#include <memory>
#include <string>
#include <string_view>
#include <vector>

namespace engine {
class IoThread;
}

namespace peers {

class Store;

// All servers of the game on this machine. They share one thread and one store, and can run inside
// the client's process.
class LocalServers {
 public:
  static constexpr std::size_t kPortCount = 5;
  struct Ports {     // 0 takes a free one
    int web = 8080;  // web game server, content server and control
    int village = 12002;
    int cardBattle = 12100;
    int roomGames = 12200;
    int relay = 12300;
  };
  static constexpr Ports kFreePorts{0, 0, 0, 0, 0};

  struct Setup {
    std::string content;            // folder that the content maker filled
    std::string file = ":memory:";  // where accounts are kept
    std::string cipherKey = {};     // in Base64; needed only for enciphered requests
    Ports ports = {};
    std::function<double()> clock = {};  // seconds for the games, where clients don't live as fast as this machine
  };

  explicit LocalServers(const Setup& setup);
  ~LocalServers();

  bool running() const { return hasStore() && takenPorts().empty(); }
  std::vector<int> takenPorts() const;                   // of those that were asked for
  bool hasStore() const { return servers_ != nullptr; }  // false when the accounts can't be opened
  std::string serverInfo() const;                        // address of the folder where a client begins
  Ports ports() const;

  // An order of a test or a developer, such as "coins 1 500"; "help" lists them all. The same is
  // taken by POST at "/control".
  std::string command(std::string_view line);
  // Looks at the store from the servers' thread, and waits for it.
  void look(const std::function<void(Store&)>& function);

 private:
  class Servers;

  void runThere(const std::function<void()>& function);

  Ports asked_;
  std::shared_ptr<engine::IoThread> thread_;
  std::unique_ptr<Servers> servers_;
};

}  // namespace peers
