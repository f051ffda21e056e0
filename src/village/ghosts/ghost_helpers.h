#pragma once

#include <string>
#include <vector>

#include "engine/scene/component.h"
#include "village/ghosts/mmo_ghost_actor.h"

namespace client {

// Wakes one of its ghosts after the other, at times that nobody can guess.
class MMORandomGhostActivator : public engine::Component {
 public:
  static void describe(engine::Description& d);
  void onCreate() override;
  void onEnable() override { run(RandomActivate()); }
  void onDisable() override { stopAllRoutines(); }

 private:
  engine::Routine RandomActivate();

  std::vector<engine::Ref<engine::SceneObject>> listGhost;
  float startDelayMin = 0, startDelayMax = 0;
  float cycleMin = 0, cycleMax = 0;
};

// Lets events of the scene write on a ghost's board.
class MMOGhostFlagSetter : public engine::Component {
 public:
  static void describe(engine::Description& d);
  void SetFlag(std::int32_t iValue);
  void AddFlag(std::int32_t iValue);

 private:
  engine::Ref<MMOGhostActor> actor;
  std::int32_t flag = 0;
};

// On a ghost's model: its movements make the ghost sound, on the channel that their event names.
class MMOGhostAnimationEvent : public engine::Component {
 public:
  static void describe(engine::Description& d);
  void PlaySFX(const std::string& strSFX);
  void onStart() override { m_kActor = object().getAbove<MMOGhostActor>(); }

 private:
  engine::Ref<MMOGhostActor> m_kActor;
};

}  // namespace client
