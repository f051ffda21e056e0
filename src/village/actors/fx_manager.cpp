/*
 * Clones effects and switches their particles on and off. FXManager makes the controls from its
 * templates and picks a landing's sound and effect by the ground below. A PSControl gathers the
 * particle systems under it once, on creation; after that its methods only change their emission
 * and whether the object is active. PSActive and PSInActive do so on request, Process by the state
 * of its player.
 */
#include "village/actors/fx_manager.h"

#include <array>

#include "engine/render/particle_system.h"
#include "engine/scene/description.h"
#include "village/actors/mmo_actor_player.h"
#include "village/actors/mmo_area_index_checker.h"

namespace client {

void FXManager::describe(engine::Description& d) {
  d.field("m_objPSControlResources", &FXManager::m_objPSControlResources);
  d.field("FX_Land_List", &FXManager::FX_Land_List);
}

std::vector<engine::Ref<PSControl>> FXManager::CreatePSControl() {
  std::vector<engine::Ref<PSControl>> controls;
  for (const auto& resource : m_objPSControlResources) {
    // A missing resource still gets an empty entry, so that places in the result match those in
    // the list.
    controls.emplace_back(resource ? world().clone(*resource)->get<PSControl>() : nullptr);
  }
  return controls;
}

void FXManager::PlayLandingFX(const engine::Vec3& vPos, MMOActorPlayer& kPlayer) {
  // The order follows the area index, which also picks the effect: index 2 plays the swamp sound
  // and clones FX_Land_List[2].
  static constexpr std::array kSounds{"Footstep_Sand_Jump", "Footstep_Grass_Jump", "Footstep_Swamp_Jump",
                                      "Footstep_Dirt_Jump", "Dive"};
  const int ground = MMOAreaIndexChecker::GetAreaIndex(vPos, kPlayer);
  // A negative index means no known ground: it gets the default sound and no effect.
  if (ground < 0) return kPlayer.Play3DAudio("Footstep_Default_Jump", 0, false);
  const auto index = static_cast<std::size_t>(ground);
  kPlayer.Play3DAudio(kSounds[index], 0, false);
  // The list may be shorter than the sounds or have gaps; such ground is heard but shows nothing.
  if (index >= FX_Land_List.size() || !FX_Land_List[index]) return;
  const engine::SceneObject& effect = *FX_Land_List[index];
  world().clone(effect, vPos, effect.localRotation());
}

// --- one effect ---

void PSControl::describe(engine::Description& d) { d.field("MaxLifeTime", &PSControl::MaxLifeTime); }

void PSControl::onCreate() {
  for (auto* particles : object().allBelow<engine::ParticleSystem>(engine::Include::Inactive)) {
    psc.emplace_back(particles);
  }
}

void PSControl::PSActive() {
  ++m_iSwitch;
  object().setActive(true);
  SetEmission(true);
}

void PSControl::PSInActive(bool bImmediate) {
  const int now = ++m_iSwitch;
  SetEmission(false);
  if (bImmediate) return object().setActive(false);
  // The wait lets particles that are already out live to their end. If the count is 4 here and
  // PSActive raises it to 5 meanwhile, 4 no longer matches and the object stays active.
  callLater(MaxLifeTime, [this, now] {
    if (now == m_iSwitch) object().setActive(false);
  });
}

void PSControl::SetEmission(bool bOn) {
  for (const auto& particles : psc) {
    if (particles) particles->settings().emission = bOn;
  }
}

void PSControl::Process() {
  if (!m_kPlayer) return;
  const eMMOActorAnimationState state = m_kPlayer->GetCurAniState();
  // On water, resting and swimming both give particles; on land only the two running states do, so
  // standing still stops them.
  SetEmission(m_kPlayer->IsOnWater() ? state == MMO_ACTOR_ANISTATE_SWIM_IDLE || state == MMO_ACTOR_ANISTATE_SWIM
                                     : state == MMO_ACTOR_ANISTATE_RUN || state == MMO_ACTOR_ANISTATE_RUN_HUNGRY);
}

}  // namespace client
