#pragma once

#include "engine/scene/component.h"

namespace engine {
class Description;
}

namespace client {

class VoxelWorldActorBase;

// Passes on what an actor's movements tell. Stands on the animated model.
class VoxelWorldAnimationEvent : public engine::Component {
 public:
  static void describe(engine::Description& d);
  void onStart() override;

 private:
  template <void (VoxelWorldActorBase::*Method)()>
  void Tell() {
    if (m_kPlayer) (m_kPlayer.get()->*Method)();
  }
  void PlayFootSFX(int iChannel);
  void PlaySFX();

  engine::Ref<VoxelWorldActorBase> m_kPlayer;
};

}  // namespace client
