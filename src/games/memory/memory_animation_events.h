#pragma once

#include "engine/scene/component.h"

namespace engine {
class Description;
}

namespace client {

class MemoryGamePlayer;
class MemoryGameXenos;

// What the movements of a combatant call.
class MemoryPlayerAnimationEvent : public engine::Component {
 public:
  void FireProjectile();
  void PlaySFX();
  void OnFinishDead();

  static void describe(engine::Description& d);

 private:
  engine::Ref<MemoryGamePlayer> m_kPlayer;
};

// What the monster's movement calls.
class MemoryXenosAnimationEvent : public engine::Component {
 public:
  void PlayBGM();
  void StopBGM();
  void PlaySFX();
  void PlayFX();
  void DoDamage();
  void OnEnd();

  static void describe(engine::Description& d);

 private:
  engine::Ref<MemoryGameXenos> m_kXenos;
};

}  // namespace client
