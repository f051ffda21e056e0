/*
 * Turns timed events of a hero's animation clips into shots, effects, skill results and sounds.
 * The handlers receive the event data and share the one hero in m_kActor; they are private, so
 * only the class itself can hand them out.
 */
#pragma once

#include "lockstep/actor/animation_event_callback.h"

namespace engine {
class Description;
}

namespace client {

class ShootingPlayer;

// What a hero's clips bring about at their time.
class ShootingPlayerAnimationEvent : public AnimationEventCallback {
 public:
  ShootingPlayerAnimationEvent();

  static void describe(engine::Description& d);

 private:
  void FireTurretGroup(const AnimationEventData& kData);
  void OnFireStart(const AnimationEventData& kData);
  void OnEffect(const AnimationEventData& kData);
  void OnSkillEffect(const AnimationEventData& kData);
  void OnSkillResult(const AnimationEventData& kData);
  void OnClearBullet(const AnimationEventData& kData);
  void PlaySFX(const AnimationEventData& kData);
  void PlaySFX_NoActive(const AnimationEventData& kData);
  void PlaySFXCheck(const AnimationEventData& kData);
  // The flag beside the event data sets it apart from the handlers above, which take the data
  // alone.
  void PlaySound(const AnimationEventData& kData, bool bCheckPlaying) const;

  engine::Ref<ShootingPlayer> m_kActor;
};

}  // namespace client
