/*
 * Throws one die and turns up its result. DoDice hides the model and starts a routine that shows
 * it 1.4 seconds later and sends it off on its parabola. From then on onFrame watches for the
 * landing, and ShowFace plays the clip of the number.
 */
#include "village/actors/mmo_actor_dice.h"

#include <string>

#include "engine/animation/clip_player.h"
#include "engine/core/clock.h"
#include "engine/render/renderer.h"
#include "engine/scene/scene_object.h"

namespace client {

void MMOActorDice::InitUnit() {
  MMOActorBase::InitUnit();
  m_kRenderer = object().find<engine::Renderer>("Model");
  m_kAnimation = object().find<engine::ClipPlayer>("Model");
}

void MMOActorDice::DoDice(const engine::Vec3& vTarget, std::int32_t iDice) {
  if (m_kRenderer) m_kRenderer->setEnabled(false);
  m_iDice = iDice;
  run(ProcessThrow(vTarget));
}

engine::Routine MMOActorDice::ProcessThrow(engine::Vec3 vTarget) {
  co_await engine::waitSeconds(1.4f);  // the hand opens
  if (m_kRenderer) m_kRenderer->setEnabled(true);
  DoParabola(vTarget, 2.5f, 3);
  m_bDoDice = true;
}

void MMOActorDice::onFrame() {
  // ShowFace waits until the throw has begun, and m_bPlayAni keeps the half turn and the removal
  // from being repeated in later frames.
  if (m_bDoDice && !m_bPlayAni && IsParabolaEnd()) ShowFace();
  TransformUpdate(engine::Clock::current().deltaTime());
  if (IsParabolaEnd()) RenderUnit();
}

void MMOActorDice::ShowFace() {
  m_bPlayAni = true;
  object().setLocalRotation(object().localRotation() * engine::angleAxis(180, engine::kUp));
  // Clips are named by number, so a 4 plays "4".
  if (m_kAnimation) m_kAnimation->play(std::to_string(m_iDice));
  object().destroyAfter(3.5f);
}

}  // namespace client
