#pragma once

#include <cstdint>

#include "engine/scene/component.h"

namespace engine {
class Description;
}

namespace client {

class MMOActorPlayer;
class SoundObject;

// Takes what the movements of a model call: steps, sounds, the fishing line.
class MMOAnimationEvent : public engine::Component {
 public:
  static void describe(engine::Description& d);

  void PlaySound3D(std::int32_t iClip);
  void PlayFootSFX(std::int32_t iFoot);
  void EnableFishingLineSimulation(std::int32_t iEnable);

  void onStart() override;

 private:
  engine::Ref<MMOActorPlayer> m_kPlayer;
  engine::Ref<SoundObject> m_kSoundObject;
};

}  // namespace client
