/*
 * Clones a line from the template to the rod's tip and keeps the bobber at the line's last bone,
 * late in each frame. The calls from outside are passed on to that line, and do little where it
 * couldn't be made.
 */
#include "fishing/play/mmo_fishing_rod.h"

#include "engine/scene/description.h"
#include "engine/scene/world.h"
#include "fishing/play/mmo_fishing_line.h"

namespace client {

void MMOFishingRod::describe(engine::Description& d) {
  using C = MMOFishingRod;
  d.field("fishingLineTemplate", &C::fishingLineTemplate);
  d.child("Bobber", &C::m_kBobber).child("FishingLinePos", &C::m_kFishingLinePos);
}

void MMOFishingRod::onCreate() {
  if (!m_kFishingLinePos || !fishingLineTemplate) return;
  engine::SceneObject* const line = world().clone(*fishingLineTemplate, m_kFishingLinePos.get());
  line->setLocalPose(engine::Vec3(0), engine::kNoRotation, line->localScale());
  m_kFishingLine = line->get<MMOFishingLine>();
}

void MMOFishingRod::onLate() {
  const engine::SceneObject* const end = m_kFishingLine ? m_kFishingLine->GetLastBone() : nullptr;
  if (end == nullptr || !m_kBobber) return;
  const engine::Vec3 position = end->position();
  // While it swings or hangs loose, the bobber simply turns with the last bone.
  if (m_bEnableSimulation || m_bLoose) return m_kBobber->setPose(position, end->rotation());
  // The bobber leans towards the line, which pulls at it.
  const engine::Quat ahead = engine::lookRotation(m_kFishingLinePos->position() - position);
  m_kBobber->setPose(position, ahead * engine::angleAxis(45, engine::kRight));
}

void MMOFishingRod::EnableSimulation(bool bEnable) {
  constexpr float kFading = 5, kLanding = 0.2f;
  // The same wish twice would start the foam's delay again.
  if (bEnable == m_bEnableSimulation) return;
  m_bEnableSimulation = bEnable;
  if (!m_kFishingLine) return;
  // At a speed of 5 the weight goes from 1 to 0 in 1 / 5 = 0.2 seconds, just the delay after which
  // the foam starts.
  m_kFishingLine->SetSimulationWeight(bEnable ? 1 : 0, kFading);
  m_kFishingLine->SetActiveFXFishingFoam(!bEnable, bEnable ? 0 : kLanding);
}

void MMOFishingRod::SetLoose(bool bLoose) {
  m_bLoose = bLoose;
  if (m_kFishingLine) m_kFishingLine->SetLoose(bLoose);
}

void MMOFishingRod::SetTargetPosition(const engine::Vec3& vPos) {
  if (m_kFishingLine) m_kFishingLine->SetTargetPosition(vPos);
}

}  // namespace client
