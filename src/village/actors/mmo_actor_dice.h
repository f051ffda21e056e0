#pragma once

#include "village/actors/mmo_actor_base.h"

namespace engine {
class ClipPlayer;
class Renderer;
}  // namespace engine

namespace client {

// A thrown die: it shows when the hand opens, hops to its place and turns up what the server rolled.
class MMOActorDice : public MMOActorBase {
 public:
  void DoDice(const engine::Vec3& vTarget, std::int32_t iDice);
  void onFrame() override;

 private:
  void InitUnit() override;
  engine::Routine ProcessThrow(engine::Vec3 vTarget);
  void ShowFace();

  engine::Ref<engine::Renderer> m_kRenderer;
  engine::Ref<engine::ClipPlayer> m_kAnimation;
  bool m_bDoDice = false;
  bool m_bPlayAni = false;
  std::int32_t m_iDice = 0;
};

}  // namespace client
