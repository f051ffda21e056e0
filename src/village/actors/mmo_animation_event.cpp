/*
 * Answers the calls that a model's animations make by name: a sound clip, a footstep to suit the
 * ground, or the fishing line switched on and off. onStart finds the player above and the sound
 * object beside it, and an operation that lacks what it needs does nothing.
 */
#include "village/actors/mmo_animation_event.h"

#include <array>
#include <string>

#include "avatar/mmo_custom_actor.h"
#include "engine/scene/description.h"
#include "engine/scene/scene_object.h"
#include "foundation/sound/sound_object.h"
#include "tables/data_rows.h"
#include "village/actors/mmo_actor_player.h"
#include "village/actors/mmo_area_index_checker.h"
#include "village/common/fishing_front.h"

namespace client {

void MMOAnimationEvent::describe(engine::Description& d) {
  using E = MMOAnimationEvent;
  d.operation("PlaySound3D", &E::PlaySound3D).operation("PlayFootSFX", &E::PlayFootSFX);
  d.operation("EnableFishingLineSimulation", &E::EnableFishingLineSimulation);
}

void MMOAnimationEvent::onStart() {
  m_kPlayer = object().getAbove<MMOActorPlayer>();
  m_kSoundObject = object().get<SoundObject>();
}

void MMOAnimationEvent::PlaySound3D(std::int32_t iClip) {
  if (m_kSoundObject) m_kSoundObject->Play3D(iClip, false);
}

void MMOAnimationEvent::PlayFootSFX(std::int32_t iFoot) {
  if (!m_kPlayer) return;
  static constexpr std::array kGrounds{"Default", "Sand", "Grass", "Swamp", "Dirt", "Water"};
  const int ground = MMOAreaIndexChecker::GetAreaIndex(m_kPlayer->GetRenderPos(), *m_kPlayer);
  // kGrounds follows the order of eGround with None in front. As None is -1, subtracting it shifts
  // each by one: None gives 0, "Default", and Water, 4, gives 5, "Water". A new ground has to go
  // into both at the same place.
  const std::string name = kGrounds[static_cast<std::size_t>(ground - MMOAreaIndexChecker::None)];
  // Foot 1 on sand asks for "FootStep_Sand_1".
  m_kPlayer->Play3DAudio("FootStep_" + name + "_" + std::to_string(iFoot), 1, true);
}

void MMOAnimationEvent::EnableFishingLineSimulation(std::int32_t iEnable) {
  const Data_Item* held = m_kPlayer ? m_kPlayer->GetEquipWeaponData() : nullptr;
  const MMOCustomActor* view = m_kPlayer ? m_kPlayer->GetViewActor() : nullptr;
  // Only a rod has a line, so whatever else is held ends here, before the right hand's object is
  // passed on as one.
  if (view == nullptr || held == nullptr || held->Type != Data_Item::kRod) return;
  engine::SceneObject* rod = view->GetEquipItemObject(eMMOAttachableBone::RightHand);
  if (rod == nullptr) return;
  FishingFront::current().EnableLineSimulation(*rod, iEnable != 0);
  if (iEnable == 0) m_kPlayer->Play3DAudio("fish_waterdrop", 1, false);
}

}  // namespace client
