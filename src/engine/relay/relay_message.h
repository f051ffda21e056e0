#pragma once

#include <cstdint>
#include <optional>
#include <string>
#include <string_view>

namespace engine {

// What clients and the relay service tell each other. All kinds have the same form and use the fields they need.
struct RelayMessage {
  enum class Kind : std::uint8_t {
    // From a client.
    Hello,       // name: nickname, data: region
    CreateRoom,  // name, number: most members
    JoinRoom,    // name
    LeaveRoom,
    OpenRoom,  // flag: others may still join
    // Both ways; the service passes them on.
    MakeObject,  // object, member: owner, name: template
    Call,        // object, member: receiver (0: all others), flag: kept for those who come later, name, data: arguments
    Ping,        // number: comes back as it is
    // From the service.
    Welcome,
    Member,        // member, name: nickname; somebody in the room, before Joined, or a new one
    Joined,        // member: the own number, number: the master's, flag: created it
    CreateFailed,  // number: code
    JoinFailed,
    Left,        // the client itself
    MemberLeft,  // member, number: who is master now
    Count
  };

  static constexpr std::int32_t kNameExists = 32766;  // why a room can't be created

  Kind kind{};
  std::int32_t member = 0;
  std::int32_t object = 0;
  std::int32_t number = 0;
  bool flag = false;
  std::string name{};
  std::string data{};
};

std::string encode(const RelayMessage& message);
std::optional<RelayMessage> decodeRelayMessage(std::string_view bytes);  // none where they can't be one

// Cuts a stream of bytes into the messages that were written to it.
class RelayStream {
 public:
  static std::string frame(std::string_view message);  // as it travels
  void add(std::string_view bytes);
  std::optional<std::string> next();
  bool broken() const { return broken_; }  // a message is announced that is too long

 private:
  std::string bytes_;
  bool broken_ = false;
};

}  // namespace engine
