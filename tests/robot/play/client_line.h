#pragma once

#include <optional>
#include <string>

namespace robot {

// Whole messages between the script's process and a client's. Either side sees it when the other has ended.
class ClientLine {
 public:
  explicit ClientLine(int handle) : handle_(handle) {}
  ~ClientLine();
  ClientLine(const ClientLine&) = delete;
  ClientLine& operator=(const ClientLine&) = delete;

  void tell(const std::string& message) const;  // never an empty one
  enum class Silence { Allowed, Fault };
  // None when the other side has ended or, where silence is a fault, says nothing for a minute.
  std::optional<std::string> hear(Silence silence) const;
  bool ended() const;

 private:
  int handle_;
};

}  // namespace robot
