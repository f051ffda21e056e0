/*
 * Drives a ghost by patterns, each a list of action data made of small steps such as Warp, FadeIn
 * and Wait. SetRandomPattern draws a pattern by weight, SetPattern builds its list and hands it to
 * the base class, and OnGhostActionEnd draws the next one. Patterns that play in front of the
 * camera make the ghost its child for that time, so their moves are measured in the camera's
 * space.
 */
#include "village/ghosts/mmo_ceiling_ghost.h"

#include "engine/core/random.h"
#include "engine/physics/collider.h"
#include "engine/render/camera.h"
#include "engine/scene/description.h"

namespace client {
namespace {

using engine::SceneObject;
using engine::Vec3;
using eType = MMOGhostActionData::eActionType;
using Actions = std::vector<MMOGhostActionData>;

// The pointer leads into the list itself, so it is good only as long as the list lives unchanged.
// An empty list gives null.
template <class T>
const T* Choose(const std::vector<T>& list) {
  return list.empty() ? nullptr : &list[engine::Random::shared().range(0, static_cast<int>(list.size()))];
}

SceneObject* Choose(const std::vector<engine::Ref<SceneObject>>& list) {
  // The template argument is needed: without it this overload would be chosen again, as a plain
  // function wins over a template.
  const auto* chosen = Choose<engine::Ref<SceneObject>>(list);
  return chosen ? chosen->get() : nullptr;
}

// --- the steps that patterns are made of ---

MMOGhostActionData Wait(float seconds) { return {.type = eType::WaitForSeconds, .duration = seconds}; }
MMOGhostActionData WaitForPlayer(float distance) { return {.type = eType::WaitForPlayer, .value = distance}; }
MMOGhostActionData Warp(Vec3 place) { return {.type = eType::Warp, .position = place}; }
// A null target makes the warp go by its position, which isn't set here, and the offset is then
// ignored.
MMOGhostActionData WarpTo(SceneObject* target, Vec3 offset = Vec3(0)) {
  return {.type = eType::Warp, .offset = offset, .target = target};
}
MMOGhostActionData MoveTo(Vec3 place, float speed) {
  return {.type = eType::Move, .position = place, .speedMultiplier = speed, .rotate = true};
}
// Move takes any offset other than zero as relative to where the ghost is when the step starts,
// and ignores the position then.
MMOGhostActionData MoveBy(Vec3 offset, float speed = 1) {
  return {.type = eType::Move, .offset = offset, .speedMultiplier = speed};
}
MMOGhostActionData FadeIn(float seconds) { return {.type = eType::FadeIn, .duration = seconds}; }
MMOGhostActionData FadeOut(float seconds) { return {.type = eType::FadeOut, .duration = seconds}; }
MMOGhostActionData Play(const char* animation, bool immediate = false) {
  return {.type = eType::PlayAnimation, .name = animation, .immediate = immediate};
}
MMOGhostActionData Sound(const char* clip) { return {.type = eType::PlaySFX, .name = clip}; }
MMOGhostActionData Parent(SceneObject* target) { return {.type = eType::SetParent, .target = target}; }

}  // namespace

void MMOCeilingGhost::describe(engine::Description& d) {
  MMOGhostActor::describe(d);
  d.field("mainCamera", &MMOCeilingGhost::mainCamera)
      .field("waitingTimeMin", &MMOCeilingGhost::waitingTimeMin)
      .field("waitingTimeMax", &MMOCeilingGhost::waitingTimeMax)
      .field("patternWeight", &MMOCeilingGhost::patternWeight)
      .field("moveUpOffset", &MMOCeilingGhost::moveUpOffset)
      .field("surpriseIdlePosition", &MMOCeilingGhost::surpriseIdlePosition)
      .field("surpriseHangPosition", &MMOCeilingGhost::surpriseHangPosition)
      .field("surpriseFlyPosition", &MMOCeilingGhost::surpriseFlyPosition)
      .field("wallPosition", &MMOCeilingGhost::wallPosition)
      .field("groundPosition", &MMOCeilingGhost::groundPosition)
      .field("ceilingBounds", &MMOCeilingGhost::ceilingBounds)
      .field("hairFX", &MMOCeilingGhost::hairFX);
}

void MMOCeilingGhost::OnGhostAwake() {
  for (const auto& hair : hairFX) {
    if (hair) hair->setActive(false);
  }
}

// The ghost starts without a parent, unseen and with an empty list until the delayed call places
// it. Reading the ceilings too early would do lasting harm, since GetRandomCeilingPosition keeps
// the first bounds it finds.
void MMOCeilingGhost::OnGhostEnable() {
  object().setParent(nullptr);
  SetAlpha(0);
  InitializeAction({});
  // The ceilings take their places in this frame, too.
  callLater(0, [this] {
    SetPosition(GetRandomCeilingPosition(true));
    SetRandomPattern();
  });
}

// Patterns count from 1, the weights from 0. A pattern beyond the end of the list weighs 1, so
// without a list all are equally likely.
int MMOCeilingGhost::GetPatternWeight(int iPattern) const {
  const auto place = static_cast<std::size_t>(iPattern - 1);
  return place < patternWeight.size() ? patternWeight[place] : 1;
}

// Takes the weights off the drawn number until nothing is left. With weights 3, 1 and then six
// times 0, the draw is 1 to 4: 1 to 3 end at pattern 1, while 4 leaves 1 after the first and 0
// after the second, which gives pattern 2. As the draw starts at 1, a weight of 0 is never chosen.
void MMOCeilingGhost::SetRandomPattern() {
  m_iLastCeilingIndex = -1;
  int total = 0;
  for (int pattern = 1; pattern <= kPatternCount; ++pattern) total += GetPatternWeight(pattern);
  int left = engine::Random::shared().range(0, total) + 1;
  for (int pattern = 1; pattern <= kPatternCount; ++pattern) {
    left -= GetPatternWeight(pattern);
    if (left <= 0) {
      SetPattern(pattern);
      return;
    }
  }
  SetPattern(1);
}

bool MMOCeilingGhost::SetPattern(int iPattern) {
  if (iPattern < 1 || iPattern > kPatternCount) return false;
  InitializeAction(CreatePatternActionData(iPattern));
  StartFirstAction();
  return true;
}

// The chosen ceiling gives x and z, but the height is that of the first one, so the ghost keeps to
// one plane even where ceilings differ. Without ceilings it gets its own position back.
Vec3 MMOCeilingGhost::GetRandomCeilingPosition(bool bAboveCeiling) {
  if (m_arrCeilingBounds.empty()) {
    for (const auto& ceiling : ceilingBounds) {
      if (ceiling) m_arrCeilingBounds.push_back(ceiling->worldBounds());
    }
  }
  if (m_arrCeilingBounds.empty()) return object().position();
  engine::Random& random = engine::Random::shared();
  if (m_iLastCeilingIndex < 0) m_iLastCeilingIndex = random.range(0, static_cast<int>(m_arrCeilingBounds.size()));
  const engine::Bounds& ceiling = m_arrCeilingBounds[m_iLastCeilingIndex];
  const float height = m_arrCeilingBounds.front().center().y + (bAboveCeiling ? moveUpOffset : 0);
  return {random.range(ceiling.min.x, ceiling.max.x), height, random.range(ceiling.min.z, ceiling.max.z)};
}

// Both kinds go into one pool, so each place is equally likely and not each kind: three on walls
// and one on the ground put the ghost on the ground once in four times.
SceneObject* MMOCeilingGhost::GetRandomWallPosition() const {
  std::vector<engine::Ref<SceneObject>> places = wallPosition;
  places.insert(places.end(), groundPosition.begin(), groundPosition.end());
  return Choose(places);
}

// Built from the place's own directions, because Warp adds an offset as it is, without turning it
// by the target's rotation.
Vec3 MMOCeilingGhost::GetRandomSurpriseHangOffset() const {
  if (!surpriseHangPosition) return Vec3(0);
  engine::Random& random = engine::Random::shared();
  return surpriseHangPosition->forward() * random.range(0.0f, 0.5f) +
         surpriseHangPosition->right() * random.range(-0.2f, 0.2f);
}

// All random places and the pause are drawn now, before the first step runs. Targets are
// different: a warp reads where its target is only when its turn comes, so it meets a camera that
// has moved meanwhile.
Actions MMOCeilingGhost::CreatePatternActionData(int iPattern) {
  const auto ceiling = [this] { return GetRandomCeilingPosition(false); };
  const auto hide = [this] { return Warp(GetRandomCeilingPosition(true)); };
  const MMOGhostActionData pause = Wait(engine::Random::shared().range(waitingTimeMin, waitingTimeMax));
  SceneObject* const camera = mainCamera ? &mainCamera->object() : nullptr;
  SceneObject* const idle = surpriseIdlePosition.get();
  SceneObject* const hang = surpriseHangPosition.get();
  switch (iPattern) {
    // Move doesn't touch the animation, so each leg needs Walk before it and Idle after it. The
    // last leg goes at three times the speed.
    case 1:  // crawls over the ceiling
      return {pause,
              Warp(ceiling()),
              Play("Idle"),
              Sound("GhostSpawn"),
              FadeIn(1),
              Play("Walk"),
              MoveTo(ceiling(), 1),
              Play("Idle"),
              Wait(2),
              Play("Walk"),
              MoveTo(ceiling(), 1),
              Play("Idle"),
              Wait(2),
              Play("Walk"),
              MoveTo(ceiling(), 3),
              Play("Idle"),
              Sound("GhostHide"),
              FadeOut(0.3f),
              hide()};
    // The alpha is set in one go, so the ghost is there suddenly. MoveBy then shifts it by one
    // unit along the camera's own z axis. Without the last step it would still hang on the camera
    // in the next pattern.
    case 2:  // stands before the camera
      return {pause,        Parent(camera),       WarpTo(idle),
              Play("Idle"), Sound("GhostGoaway"), {.type = eType::SetAlpha, .value = defaultAlpha},
              Wait(1),      MoveBy({0, 0, -1}),   FadeOut(0.3f),
              hide(),       Parent(nullptr)};
    case 3:  // hangs before the camera
      return {pause,        Parent(camera), WarpTo(hang, GetRandomSurpriseHangOffset()),
              Play("Hang"), FadeIn(0.3f),   Sound("GhostHang"),
              Wait(2),      Play("Idle"),   FadeOut(0.3f),
              hide(),       Parent(nullptr)};
    // Follow steers by the player's place in the world, so the ghost must have no parent during
    // it. The move afterwards takes the idle place's local position, which fits only if that place
    // is a direct child of the camera.
    case 4:  // lurks, then runs at the player
      return {pause,
              WarpTo(GetRandomWallPosition()),
              Play("Idle"),
              FadeIn(0.3f),
              Sound("GhostIdle"),
              WaitForPlayer(1.5f),
              Parent(nullptr),
              Play("Walk"),
              {.type = eType::Follow, .duration = 0.5f, .offset = center, .speedMultiplier = 2},
              Parent(camera),
              Play("Idle"),
              Sound("GhostGoaway"),
              MoveTo(idle ? idle->localPosition() : Vec3(0), 7),
              Wait(0.8f),
              MoveBy({0, 0, -1}),
              FadeOut(0.3f),
              hide(),
              Parent(nullptr)};
    // The ghost fades out where it lurks and changes its place unseen. Its exit is a drop of 5
    // units along the camera's y axis.
    case 5:  // lurks, then drops from above
      return {pause,
              WarpTo(GetRandomWallPosition()),
              Play("Idle"),
              FadeIn(0.3f),
              Sound("GhostIdle"),
              WaitForPlayer(1.5f),
              FadeOut(0.1f),
              Parent(camera),
              WarpTo(hang, GetRandomSurpriseHangOffset()),
              Play("Hang"),
              FadeIn(0.3f),
              Sound("GhostHang"),
              Wait(1.5f),
              MoveBy({0, -5, 0}, 3),
              FadeOut(0.3f),
              hide(),
              Parent(nullptr)};
    // Two moves in a row make one longer crawl with a bend. The waits for the player have no time
    // limit, so the pattern may stand still for as long as nobody comes.
    case 6:  // crawls until it is seen
      return {pause,
              Warp(ceiling()),
              Play("Idle"),
              Sound("GhostSpawn"),
              FadeIn(0.3f),
              Play("Walk"),
              MoveTo(ceiling(), 1.5f),
              MoveTo(ceiling(), 2),
              Play("Idle"),
              WaitForPlayer(1.5f),
              Play("Walk"),
              MoveTo(ceiling(), 1.5f),
              Play("Idle"),
              WaitForPlayer(1.5f),
              Play("Walk"),
              MoveTo(ceiling(), 1.5f),
              MoveTo(ceiling(), 2),
              Play("Idle"),
              WaitForPlayer(1),
              Play("Hang"),
              Wait(0.5f),
              Sound("GhostSurprise"),
              Wait(2),
              Play("Idle"),
              Wait(1),
              Sound("GhostHide"),
              FadeOut(0.3f),
              hide()};
    // The way is 5 units against the start's own up direction. A start that isn't turned gives (0,
    // -5, 0), the same as having no start.
    case 7: {  // flies past the camera
      SceneObject* const start = Choose(surpriseFlyPosition);
      const Vec3 way = start ? start->localRotation() * engine::kUp * -5.0f : Vec3(0, -5, 0);
      return {
          pause,          Parent(camera), WarpTo(start), FadeIn(0.1f),   Play("Hang_Loop", true), Sound("GhostGoaway"),
          MoveBy(way, 2), FadeOut(0.3f),  hide(),        Parent(nullptr)};
    }
    // There is no FadeIn, as the ghost only brings the sound to a point one unit above the hair.
    // SetActive can't switch off, so the hair stays after the pattern.
    case 8: {  // hair appears somewhere, and stays
      SceneObject* const hair = Choose(hairFX);
      return {pause, WarpTo(hair, {0, 1, 0}), {.type = eType::SetActive, .target = hair}, Sound("GhostFXSpawn")};
    }
    default:
      return {};
  }
}

}  // namespace client
