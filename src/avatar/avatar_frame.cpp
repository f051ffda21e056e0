#include "avatar/avatar_frame.h"

#include <algorithm>

#include "avatar/mmo_custom_actor.h"
#include "engine/render/skinned_mesh_renderer.h"
#include "engine/scene/scene_object.h"

namespace client {
namespace {

// The highest that still shows. Boxes reach a little beyond what is in them.
constexpr float kHighestFigure = 1.2f;  // above the ground
constexpr float kRoomBelow = 0.08f;     // that the usual figure leaves at its feet
constexpr float kHighestHead = 0.3f;    // above the middle of a head of the usual size

template <class Function>
void ForHeadwear(const MMOCustomActor& kActor, const Function& funcOn) {
  for (const eMMOClothPart part : {eMMOClothPart::Hair, eMMOClothPart::Hat, eMMOClothPart::Transform}) {
    const engine::Renderer* renderer = kActor.GetClothRenderer(part);
    if (renderer != nullptr && renderer->activeAndEnabled()) funcOn(*renderer);
  }
}

// To the farther side, as it is seen: a pony tail is only wide when its head is turned.
float FindHalfWidth(const MMOCustomActor& kActor, const engine::Vec3& vCenter, const engine::Quat& quatView) {
  const engine::Mat4 turn = glm::mat4_cast(glm::inverse(quatView));
  const float middle = engine::transformPoint(turn, vCenter).x;
  float width = 0;
  ForHeadwear(kActor, [&](const engine::Renderer& kWorn) {
    if (kWorn.kind() != engine::RendererKind::Skinned) return;  // what is stiff sits on the head
    const engine::Bounds box = static_cast<const engine::SkinnedMeshRenderer&>(kWorn).boundsIn(turn);
    if (!box.empty()) width = std::max({width, box.max.x - middle, middle - box.min.x});
  });
  return width;
}

}  // namespace

float FindTop(const MMOCustomActor& kActor) {
  const auto* head = kActor.GetHeadRenderer();
  if (head == nullptr) {  // all of it is one mesh
    const engine::SceneObject* card = kActor.GetSkeleton().FindBone(MMOCustomActor::kNameCardBone);
    return card != nullptr ? card->position().y - kNameCardGap : kActor.object().position().y;
  }
  float top = head->bounds().max.y;
  ForHeadwear(kActor, [&top](const engine::Renderer& kWorn) { top = std::max(top, kWorn.bounds().max.y); });
  return top;
}

float GetDistanceFor(const MMOCustomActor& kActor, float fHighest) {
  return std::max(1.0f, (FindTop(kActor) - kActor.object().position().y) / fHighest);
}

AvatarFrame FrameFigure(const MMOCustomActor& kActor) {
  AvatarFrame frame{.vCenter = kActor.object().position()};
  const float top = FindTop(kActor) - frame.vCenter.y;
  // Seen from farther away, a taller one would look no taller: it first takes the room that there is.
  frame.fScale = std::max(1.0f, top / (kHighestFigure + kRoomBelow));
  frame.vCenter.y += std::max(0.0f, top - kHighestFigure * frame.fScale);
  return frame;
}

AvatarFrame FrameHead(const MMOCustomActor& kActor, float fWidest, const engine::Quat& quatView) {
  const auto* head = kActor.GetHeadRenderer();
  const engine::SceneObject* bone = kActor.GetSkeleton().FindBone("head.x");
  if (head == nullptr || bone == nullptr || bone->parent() == nullptr) return {.vCenter = kActor.object().position()};
  const engine::Bounds box = head->bounds();
  // The face's own sliders work on the bone itself: what they do is to be seen.
  const float size = glm::length(engine::Vec3(bone->parent()->matrix()[1]));
  const float top = FindTop(kActor) - box.center().y;
  const float width = FindHalfWidth(kActor, box.center(), quatView);
  return {std::max({size, top / kHighestHead, width / fWidest}), box.center()};
}

}  // namespace client
