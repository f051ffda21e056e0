#include "engine/relay/relay_client.h"

#include <algorithm>
#include <cmath>
#include <optional>
#include <utility>

#include "engine/core/log.h"
#include "engine/relay/relay_view.h"
#include "engine/scene/scene_object.h"
#include "engine/scene/templates.h"
#include "engine/scene/world.h"
#include "engine/scene/world_service.h"

namespace engine {
namespace {

using Kind = RelayMessage::Kind;

constexpr double kPingEvery = 1;
constexpr double kLostAfter = 10;  // seconds of silence
constexpr double kVainAfter = 60;  // the same before the connection stands
constexpr unsigned kObjectsOfMember = 1 << 16;
constexpr std::size_t kMostObjects = 100;  // far more than a room needs; every call looks through them

}  // namespace

RelayClient::RelayClient(World& world) : world_(world) {}
RelayClient::~RelayClient() = default;

RelayClient& RelayClient::of(World& world) { return serviceOf<RelayClient>(world); }

RelayListener& RelayClient::listener() const {
  static RelayListener nobody;
  return listener_ ? *listener_ : nobody;
}

// --- the connection ---

bool RelayClient::connect() {
  if (state_ != State::Offline) return false;
  if (settings.open) {
    line_ = settings.open();
  } else if (const std::optional<IpAddress> address = IpAddress::parse(settings.address)) {
    line_ = openRelayLine(*address, settings.port);
  }
  if (!line_) return false;
  lastHeard_ = line_->time();
  state_ = State::Opening;
  return true;
}

bool RelayClient::disconnect() {
  if (state_ == State::Offline || state_ == State::Leaving) return false;
  end(RelayEnd::Asked);
  return true;
}

// The listener hears of it at the next update.
void RelayClient::end(RelayEnd cause) {
  line_.reset();
  cause_ = cause;
  state_ = State::Leaving;
  forgetRoom();
  leaving_ = 0;
}

void RelayClient::update() {
  while (line_ && !world_.sceneChangePending()) {
    const std::optional<RelayLine::Arrival> arrival = line_->receive();
    if (!arrival) break;
    lastHeard_ = arrival->time;
    if (const std::optional<RelayMessage> message = decodeRelayMessage(arrival->message)) {
      if (message->kind == Kind::Welcome || message->kind == Kind::Ping) takePing(arrival->time);
      receive(*message);
    } else {
      logWarning("The relay service sent something that is no message");
    }
  }
  if (world_.sceneChangePending()) return;
  if (line_) keepAlive();
  if (state_ != State::Leaving) return;
  state_ = State::Offline;
  listener().relayDisconnected(cause_);
}

void RelayClient::keepAlive() {
  if (line_->state() == RelayLine::State::Ended) {
    return end(state_ == State::Online ? RelayEnd::Lost : RelayEnd::NotReached);
  }
  if (state_ == State::Opening && line_->state() == RelayLine::State::Open) greet();
  const double silence = line_->time() - lastHeard_;
  if (state_ != State::Online) {
    if (silence > kVainAfter) end(RelayEnd::NotReached);
    return;
  }
  if (silence > kLostAfter) return end(RelayEnd::Lost);
  if (pingOnItsWay_ || line_->time() - pingSent_ < kPingEvery) return;
  sendPing({Kind::Ping});
}

void RelayClient::greet() {
  state_ = State::Greeting;
  lastHeard_ = line_->time();
  sendPing({.kind = Kind::Hello, .name = settings.nickname, .data = settings.region});
}

void RelayClient::sendPing(const RelayMessage& message) {
  pingOnItsWay_ = true;
  pingSent_ = line_->time();
  send(message);
}

void RelayClient::takePing(double arrival) {
  pingOnItsWay_ = false;
  ping_ = static_cast<int>(std::lround((arrival - pingSent_) * 1000));
}

void RelayClient::send(const RelayMessage& message) {
  if (line_) line_->send(encode(message));
}

void RelayClient::receive(const RelayMessage& message) {
  switch (message.kind) {
    case Kind::Welcome:
      state_ = State::Online;
      return listener().relayConnected();
    case Kind::CreateFailed:
      return listener().roomNotCreated(static_cast<std::int16_t>(message.number));
    case Kind::JoinFailed:
      return listener().roomNotJoined();
    case Kind::Left:
      return takeLeft();
    default:
      if (leaving_ == 0) receiveInRoom(message);
  }
}

// --- rooms ---

void RelayClient::createRoom(std::string_view name, int mostMembers) {
  send({.kind = Kind::CreateRoom, .number = mostMembers, .name = std::string(name)});
}

void RelayClient::joinRoom(std::string_view name) { send({.kind = Kind::JoinRoom, .name = std::string(name)}); }

void RelayClient::leaveRoom() {
  if (!inRoom()) return;
  send({Kind::LeaveRoom});
  ++leaving_;
  forgetRoom();
}

void RelayClient::setRoomOpen(bool open) { send({.kind = Kind::OpenRoom, .flag = open}); }

void RelayClient::receiveInRoom(const RelayMessage& message) {
  switch (message.kind) {
    case Kind::Member:
      return takeMember(message);
    case Kind::Joined:
      return enterRoom(message);
    case Kind::MemberLeft:
      return removeMember(message);
    case Kind::MakeObject:
      return takeObject(message);
    case Kind::Call:
      return takeCall(message);
    default:
      break;
  }
}

void RelayClient::takeMember(const RelayMessage& message) {
  const RelayMember member{message.member, message.name};
  members_.push_back(member);
  if (inRoom()) listener().memberEntered(member);
}

void RelayClient::enterRoom(const RelayMessage& message) {
  me_ = message.member;
  master_ = message.number;
  made_ = 0;
  if (message.flag) listener().roomCreated();
  listener().roomJoined();
}

void RelayClient::takeLeft() {
  if (leaving_ > 0) {
    --leaving_;
  } else {
    forgetRoom();
  }
}

void RelayClient::removeMember(const RelayMessage& message) {
  const auto found = std::ranges::find(members_, message.member, &RelayMember::number);
  if (found == members_.end()) return;
  const RelayMember member = *found;
  const bool wasMaster = master_ == member.number;
  members_.erase(found);
  master_ = message.number;
  destroyObjects(member.number);
  listener().memberLeft(member, wasMaster);
}

void RelayClient::forgetRoom() {
  destroyObjects(0);
  members_.clear();
  me_ = master_ = 0;
}

// --- objects and calls ---

SceneObject* RelayClient::create(std::string_view templateName) {
  if (!inRoom()) return nullptr;
  const auto id = static_cast<int>(static_cast<unsigned>(me_) * kObjectsOfMember + ++made_ % kObjectsOfMember);
  send({.kind = Kind::MakeObject, .member = me_, .object = id, .name = std::string(templateName)});
  return makeObject(templateName, id, me_);
}

SceneObject* RelayClient::makeObject(std::string_view templateName, int id, int owner) {
  SceneObject* original = world_.templates().find(templateName);
  // The name may come from another device, which can have only templates made that are meant for it: those with a view.
  if (!original || !original->get<RelayView>()) return nullptr;
  // Cloned asleep: its creation callbacks must know whose it is.
  const bool active = original->activeSelf();
  original->setActive(false);
  SceneObject* object = world_.clone(*original, Vec3(0), kNoRotation);
  original->setActive(active);
  RelayView* view = object->get<RelayView>();
  view->id_ = id;
  view->owner_ = owner;
  view->mine_ = owner == me_;
  std::erase(views_, nullptr);
  views_.push_back(view);
  object->setActive(active);
  return object;
}

// Another member may claim any number of them.
void RelayClient::takeObject(const RelayMessage& message) {
  std::erase(views_, nullptr);
  if (inRoom() && views_.size() < kMostObjects) makeObject(message.name, message.object, message.member);
}

void RelayClient::call(const RelayMessage& message) {
  if (inRoom()) send(message);
}

// The object may be gone, as with a scene that was left.
void RelayClient::takeCall(const RelayMessage& message) {
  for (const Ref<RelayView>& view : views_) {
    if (!view || view->id() != message.object) continue;
    view->receive(message.name, message.data);
    return;
  }
}

void RelayClient::destroyObjects(int owner) {
  for (const Ref<RelayView>& view : views_) {
    if (view && (owner == 0 || view->owner() == owner)) view->object().destroy();
  }
}

}  // namespace engine
