/*
 * Helps a robot to get about in the village. Places are points seen from above, taken from the own
 * avatar, a label, an object's path or plain numbers; the way between two of them becomes a push
 * on the screen by pushFor(), which reckons with where the camera looks. Leaving for another stage
 * goes through the game's own room change request, or through a scene change while outside.
 */
#include "tests/robot/village_steps.h"

#include <glm/geometric.hpp>
#include <string_view>
#include <vector>

#include "engine/core/text.h"
#include "engine/render/camera.h"
#include "engine/scene/scene_object.h"
#include "engine/scene/world.h"
#include "engine/ui/label.h"
#include "foundation/client_front.h"
#include "net/socket/client.h"
#include "net/socket/packet_process.h"
#include "net/socket/tcp_packet_send.h"
#include "net/socket/village_receiver.h"
#include "ui/window_manager.h"

namespace robot {
namespace {

using namespace client;
using engine::SceneObject;
using engine::Vec2;
using engine::Vec3;

Vec2 fromAbove(Vec3 place) { return {place.x, place.z}; }

// Depth first, and the first match wins. What is switched off hides all that is below it. The
// slash before path and word lets only whole names match: "Gate" finds "Square/Gate" but not
// "Square/OldGate".
const SceneObject* findBelow(const SceneObject& object, std::string_view path) {
  if (!object.activeSelf()) return nullptr;
  if (("/" + object.path()).ends_with(path)) return &object;
  for (const auto& child : object.children()) {
    if (const SceneObject* found = findBelow(*child, path)) return found;
  }
  return nullptr;
}

}  // namespace

bool gateAsks() { return WindowManager::IsShown(eWindow::Custom); }

bool leaveForStage(std::int32_t stage) {
  const bool inVillage = VillageReceiver::current().GetLocalPlayer() != nullptr;
  // An avatar without a connection, or a connection without an avatar, means that a change is
  // under way, so the caller has to ask again later.
  if (inVillage != Client::m_RealTimeConnected || (!inVillage && stage != 0)) return false;
  if (!inVillage) {
    ClientFront::current().ChangeScene("ServerConnect");
    return true;
  }
  PacketProcess::g_iNextScene = stage;
  VillageReceiver::ms_iNextScenePortal = 0;
  TcpPacketSend::Send_CLIENT_ROOM_CHANGE_REQ(stage, PacketProcess::g_iChannel);
  return true;
}

std::optional<Vec2> ownPlace() {
  const VillageActor* me = VillageReceiver::current().GetLocalPlayer();
  return me != nullptr ? std::optional(fromAbove(me->GetRenderPose().position)) : std::nullopt;
}

std::optional<Vec2> placeOf(const engine::World& world, const std::string& word) {
  const std::vector<std::string_view> numbers = engine::split(word, ',');
  if (numbers.size() == 2) {
    const auto x = engine::parseFloat(numbers[0]), z = engine::parseFloat(numbers[1]);
    // A word with a comma that isn't two numbers goes on to the search by path.
    if (x && z) return Vec2(*x, *z);
  }
  if (word.starts_with('"')) {
    for (const engine::Label* label : world.findAll<engine::Label>()) {
      // Only the quote in front is cut off, so a closing one would have to be part of the label's
      // text.
      if (label->text() == word.substr(1)) return fromAbove(label->object().position());
    }
    return {};
  }
  for (const auto& root : world.roots()) {
    if (const SceneObject* found = findBelow(*root, "/" + word)) return fromAbove(found->position());
  }
  return {};
}

Vec2 pushFor(const engine::World& world, Vec2 way) {
  const engine::Camera* camera = engine::Camera::main(world);
  // A way of no length can't be normalized.
  if (camera == nullptr || way == Vec2(0)) return Vec2(0);
  const Vec2 ahead = glm::normalize(fromAbove(camera->object().forward()));
  // Looking along +x, ahead is (1, 0) and right is (0, -1), so a way of (0, -5) becomes a push of
  // (1, 0).
  const Vec2 right(ahead.y, -ahead.x);
  return glm::normalize(Vec2(glm::dot(way, right), glm::dot(way, ahead)));
}

}  // namespace robot
