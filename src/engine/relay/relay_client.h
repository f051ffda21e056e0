#pragma once

#include <cstdint>
#include <functional>
#include <memory>
#include <string>
#include <string_view>
#include <vector>

#include "engine/core/ref.h"
#include "engine/relay/relay_line.h"
#include "engine/relay/relay_message.h"

namespace engine {

class RelayView;
class SceneObject;
class World;

struct RelayMember {
  int number = 0;  // from 1; the room gives none twice
  std::string nickname;
};

enum class RelayEnd { Asked, Lost, NotReached };  // why there is no connection any more

// Hears what happens. Everything comes on the main thread, between frames.
class RelayListener {
 public:
  virtual ~RelayListener() = default;
  virtual void relayConnected() {}
  virtual void relayDisconnected(RelayEnd /*cause*/) {}  // after every connection, also a failed attempt
  virtual void roomCreated() {}
  virtual void roomNotCreated(std::int16_t /*code*/) {}
  virtual void roomJoined() {}  // after its creation, too
  virtual void roomNotJoined() {}
  virtual void memberEntered(const RelayMember&) {}
  virtual void memberLeft(const RelayMember&, bool /*wasMaster*/) {}
};

// A client of the realtime relay: rooms of few members, objects that exist on all their devices, and calls between
// the copies. What arrives while a scene change is pending waits for the new scene, where its objects belong.
class RelayClient {
 public:
  struct Settings {
    std::string address = "127.0.0.1";
    int port = 12300;
    std::string region{};  // empty: any
    std::string nickname{};
    // Makes another connection than one over TCP.
    std::function<std::unique_ptr<RelayLine>()> open{};
  };

  explicit RelayClient(World& world);
  ~RelayClient();
  static RelayClient& of(World& world);

  Settings settings;
  void setListener(RelayListener* listener) { listener_ = listener; }

  // False where the attempt can't even begin.
  bool connect();
  bool disconnect();  // false without a connection or an attempt; else the event follows
  bool connecting() const { return state_ == State::Opening || state_ == State::Greeting; }
  bool connected() const { return state_ == State::Online; }
  int ping() const { return ping_; }  // milliseconds there and back

  void createRoom(std::string_view name, int mostMembers);
  void joinRoom(std::string_view name);
  void leaveRoom();
  void setRoomOpen(bool open);
  bool inRoom() const { return me_ != 0; }
  const std::vector<RelayMember>& members() const { return members_; }
  int myNumber() const { return me_; }  // 0 outside a room
  int master() const { return master_; }
  bool isMaster() const { return inRoom() && master_ == me_; }

  // From the world's template of that name, here at once and on the other devices soon. None outside a room, and
  // where the template has no view.
  SceneObject* create(std::string_view templateName);

  void update();

 private:
  friend class RelayView;
  enum class State { Offline, Opening, Greeting, Online, Leaving };
  RelayListener& listener() const;
  void call(const RelayMessage& message);
  void send(const RelayMessage& message);
  void end(RelayEnd cause);
  void greet();
  void keepAlive();
  void receive(const RelayMessage& message);
  void receiveInRoom(const RelayMessage& message);
  void sendPing(const RelayMessage& message);  // any that is answered at once
  void takePing(double arrival);
  void takeMember(const RelayMessage& message);
  void enterRoom(const RelayMessage& message);
  void takeLeft();
  void removeMember(const RelayMessage& message);
  void takeObject(const RelayMessage& message);
  void takeCall(const RelayMessage& message);
  void forgetRoom();
  void destroyObjects(int owner);  // 0: of everybody
  SceneObject* makeObject(std::string_view templateName, int id, int owner);

  World& world_;
  std::unique_ptr<RelayLine> line_;
  State state_ = State::Offline;
  Ref<RelayListener> listener_;
  RelayEnd cause_ = RelayEnd::Asked;
  int ping_ = 0;
  double pingSent_ = 0;
  bool pingOnItsWay_ = false;
  double lastHeard_ = 0;

  std::vector<RelayMember> members_;
  int me_ = 0;
  int master_ = 0;
  int leaving_ = 0;  // answers still to come; until then the messages are about a room that was left
  int made_ = 0;
  std::vector<Ref<RelayView>> views_;
};

}  // namespace engine
