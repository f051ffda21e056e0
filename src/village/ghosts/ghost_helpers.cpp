/*
 * Small components around ghosts: one switches sleeping ghosts on at random intervals, one passes
 * flag changes to an actor, and one passes sounds of a model's clips to the actor above it. The
 * last two do nothing while they have no actor.
 */
#include "village/ghosts/ghost_helpers.h"

#include "engine/animation/clip_time.h"
#include "engine/core/random.h"
#include "engine/scene/description.h"

namespace client {

void MMORandomGhostActivator::describe(engine::Description& d) {
  d.field("listGhost", &MMORandomGhostActivator::listGhost)
      .field("startDelayMin", &MMORandomGhostActivator::startDelayMin)
      .field("startDelayMax", &MMORandomGhostActivator::startDelayMax)
      .field("cycleMin", &MMORandomGhostActivator::cycleMin)
      .field("cycleMax", &MMORandomGhostActivator::cycleMax);
}

void MMORandomGhostActivator::onCreate() {
  for (const auto& ghost : listGhost) {
    if (ghost) ghost->setActive(false);
  }
}

// Each enabling starts this anew, with the start delay first. Ghosts are only switched on here, so
// choosing one that is still active changes nothing.
engine::Routine MMORandomGhostActivator::RandomActivate() {
  engine::Random& random = engine::Random::shared();
  co_await engine::waitSeconds(random.range(startDelayMin, startDelayMax));
  const int count = static_cast<int>(listGhost.size());
  if (count == 0) co_return;
  // No draw gives -1, so the first ghost may be any of them. Later draws are repeated until they
  // differ from the one before; a single ghost is exempt, or the inner loop would never end.
  for (int last = -1;;) {
    int next = random.range(0, count);
    while (next == last && count > 1) next = random.range(0, count);
    last = next;
    if (listGhost[next]) listGhost[next]->setActive(true);
    co_await engine::waitSeconds(random.range(cycleMin, cycleMax));
  }
}

void MMOGhostFlagSetter::describe(engine::Description& d) {
  d.field("actor", &MMOGhostFlagSetter::actor)
      .field("flag", &MMOGhostFlagSetter::flag)
      .operation("SetFlag", &MMOGhostFlagSetter::SetFlag)
      .operation("AddFlag", &MMOGhostFlagSetter::AddFlag);
}

void MMOGhostFlagSetter::SetFlag(std::int32_t iValue) {
  if (actor) actor->SetFlag(flag, iValue);
}

void MMOGhostFlagSetter::AddFlag(std::int32_t iValue) {
  if (actor) actor->AddFlag(flag, iValue);
}

void MMOGhostAnimationEvent::describe(engine::Description& d) {
  d.operation("PlaySFX", &MMOGhostAnimationEvent::PlaySFX);
}

void MMOGhostAnimationEvent::PlaySFX(const std::string& strSFX) {
  // Outside a clip's event there is no number to read, and the sound goes to channel 0.
  const engine::ClipEvent* event = engine::currentClipEvent();
  if (m_kActor) m_kActor->Play3DAudio(strSFX, event ? event->number : 0, false);
}

}  // namespace client
