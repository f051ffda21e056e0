/*
 * Runs the timed changes of an actor's look. Play stores its parameters and calls Begin, which
 * restarts the timer and calls OnStart; OnProcess then tells whether time is left, and OnEnd marks
 * the end and restores the look. An actor without a material control still gets the timing, just
 * nothing to see.
 */
#include "games/shooting/actor/actor_processes.h"

#include "games/shooting/actor/shooting_actor_base.h"
#include "games/shooting/actor/simple_material_control.h"

namespace client {
namespace {

constexpr engine::Color kBlack{0, 0, 0, 1};

}  // namespace

void ActorProcess::Begin(IFloat fDuration) {
  m_fDuration = fDuration;
  m_bEnd = false;
  m_kTimer.Reset();
  OnStart();
}

void ProcessColorChange::Play(IFloat fDuration, const engine::Color& kFactor) {
  // Stored before Begin, whose OnStart reads it at once.
  m_kFactor = kFactor;
  Begin(fDuration);
}

void ProcessColorChange::OnStart() {
  if (SimpleMaterialControl* look = m_kActorBase.GetMatController()) look->SetMatColorFactor(m_kFactor);
}

void ProcessColorChange::OnEnd() {
  m_bEnd = true;
  if (SimpleMaterialControl* look = m_kActorBase.GetMatController()) look->RestoreColor();
}

void ProcessFade::Play(IFloat fDuration, const engine::Color& kEndColor) {
  m_kEndColor = kEndColor;
  Begin(fDuration);
}

bool ProcessFade::OnProcess() {
  if (!ActorProcess::OnProcess()) return false;
  SimpleMaterialControl* look = m_kActorBase.GetMatController();
  if (look == nullptr) return true;
  const float share = GetShare().AsFloat();
  look->SetAlpha(1 - share);
  // At a share of 0.25 the alpha is 0.75 and the colour a quarter of the way from black.
  if (m_kEndColor != kBlack) look->SetMatColor(engine::lerp(kBlack, m_kEndColor, share));
  return true;
}

void ProcessFade::OnEnd() {
  m_bEnd = true;
  if (SimpleMaterialControl* look = m_kActorBase.GetMatController()) look->SetAlpha(1);
}

void ProcessInvalid::Show(bool bShow) const {
  if (SimpleMaterialControl* look = m_kActorBase.GetMatController()) look->Show(bShow);
}

void ProcessInvalid::Play(IFloat fDuration, bool bEffect) {
  m_bEffect = bEffect;
  Begin(fDuration);
}

void ProcessInvalid::OnStart() {
  Show(true);  // the one before it may have hidden it
  m_bVisible = false;
}

bool ProcessInvalid::OnProcess() {
  if (!ActorProcess::OnProcess()) return false;
  // m_bVisible starts false, so a blinking actor is hidden on the first step and shown on the
  // second.
  if (m_bEffect) Show(m_bVisible);
  m_bVisible = !m_bVisible;
  return true;
}

void ProcessInvalid::OnEnd() {
  m_bEnd = true;
  Show(true);
}

}  // namespace client
