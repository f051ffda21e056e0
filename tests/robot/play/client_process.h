#pragma once

#include <sys/types.h>

#include <optional>
#include <string>
#include <vector>

#include "tests/robot/play/client_line.h"

namespace robot {

// A full client in a process of its own, as the script's process sees it.
class ClientProcess {
 public:
  struct Start {
    std::string name;        // empty for the only client
    std::string serverInfo;  // address of the folder where it begins
    int relayPort = 0;
    std::string files;                 // its disk
    std::string pictures;              // empty: none are made
    std::string device;                // JSON; may be empty
    std::vector<std::string> options;  // of ./play
  };

  explicit ClientProcess(const Start& start);
  ~ClientProcess();  // at once, as when its battery is empty
  ClientProcess(const ClientProcess&) = delete;
  ClientProcess& operator=(const ClientProcess&) = delete;

  const std::string& name() const { return name_; }
  void tell(const std::string& message) const { line_->tell(message); }
  // None when it has ended or hangs; ending() tells which.
  std::optional<std::string> hear() const { return line_->hear(ClientLine::Silence::Fault); }
  std::string ending();
  std::string leave();  // in order; empty where that went well

 private:
  std::string name_;
  std::optional<ClientLine> line_;
  pid_t process_ = 0;  // 0 once it has ended
};

}  // namespace robot
