// Whether the player can fish: where, with what, and for what.
#include "fishing/play/mmo_fishing_area.h"
#include "fishing/play/mmo_fishing_manager.h"
#include "fishing/play/string_ids.h"
#include "net/web/common_web_packet_process.h"
#include "net/web/recv_global_data.h"
#include "tables/data_rows.h"
#include "tables/tell_player.h"
#include "ui/window_manager.h"
#include "village/actors/mmo_actor_controller.h"
#include "village/actors/mmo_actor_net_prop.h"
#include "village/actors/mmo_actor_player.h"

namespace client {

// --- where ---

bool MMOFishingManager::CheckFishingAreaAndEquipment() {
  // Only place and movement count here; what is in hand is left to CheckGear. In a jump or on the
  // water no search is made, and the area found last stays.
  if (m_kPlayer->IsOnWater() || m_kPlayer->IsJump()) return false;
  UpdateCurrentFishingArea();
  return static_cast<bool>(m_kCurrentFishingArea);
}

void MMOFishingManager::UpdateCurrentFishingArea() {
  // A search goes through all the areas, so it is made every 0.3 seconds and not in each frame.
  // During a cast onFrame doesn't come here, and the area stays the same.
  if (!Every(AREA_CHECK_CYCLE, m_kAreaCheckTimer)) return;
  m_kCurrentFishingArea = FindFishingArea();
}

MMOFishingArea* MMOFishingManager::FindFishingArea() const {
  const engine::Vec3 position = m_kPlayer->object().position();
  MMOFishingArea* found = nullptr;
  for (const engine::Ref<MMOFishingArea>& area : m_arrFishingArea) {
    // Where areas overlap, the first in the list wins.
    if (found == nullptr && area && area->IsInArea(position)) found = area.get();
  }
  const MMOActorNetProp* const boat = m_kPlayer->GetRidingNetProp();
  if (found == nullptr || boat == nullptr) return found;
  // On a boat one fishes over its sides, for what lives in the water below.
  for (MMOFishingArea* area : boat->object().allBelow<MMOFishingArea>()) {
    if (!area->IsInArea(position)) continue;
    // The boat's area gives the place and direction, the water's area the fish. The group is
    // written anew with each search, so it changes as the boat moves on.
    area->skillGroupID = found->skillGroupID;
    return area;
  }
  // Aboard but away from the boat's own areas there is no fishing, even above good water.
  return nullptr;
}

// --- with what ---

std::int32_t MMOFishingManager::GetEquipBait() {
  return RecvGlobalData::Instance().GetRecvMMOItemData().GetEquipItemID(eMMOAttachableBone::Bait);
}

std::int32_t MMOFishingManager::GetEquipWeapon() {
  return RecvGlobalData::Instance().GetRecvMMOItemData().GetEquipItemID(eMMOAttachableBone::RightHand);
}

void MMOFishingManager::StartFishing() {
  if (!CheckGear()) return;
  if (!RecvGlobalData::Instance().GetNeedRefresMMOItemData()) return CastLine();
  const auto cast = [this] {
    // Gear is checked again, as bait, place or state may have changed while the list was on its
    // way.
    if (CheckGear()) CastLine();
  };
  m_kServer.Ask([cast](CommonWebPacketProcess& web,
                       const ServerTalk::Answer& answer) { web.Send_Packet_InvenItemList(answer(cast), true); },
                [cast](int) { cast(); });
}

// False where nobody can fish; the player has been told why.
bool MMOFishingManager::CheckGear() {
  // These two cases end silently.
  if (!m_kPlayer || IsFishing()) return false;
  if (MMOActorController* control = MMOActorController::Instance()) control->MoveStop();
  const Data_Item* const held = m_kPlayer->GetEquipWeaponData();
  if (!m_kCurrentFishingArea) {
    TellPlayer(string_id::NoFishHere, {});
  } else if (held == nullptr || held->Type != Data_Item::kRod) {
    TellPlayer(string_id::NoFishingRod, {});
  } else if (GetEquipBait() <= 0) {
    TellPlayer(string_id::NoBait, {});
  } else {
    return true;
  }
  return false;
}

void MMOFishingManager::CastLine() {
  const RecvGlobalData& player = RecvGlobalData::Instance();
  const Data_Skill* const skill = m_kCurrentFishingArea->GetRandomSkill(GetEquipBait());
  if (skill == nullptr) return TellPlayer(string_id::WrongBaitHere, {});
  // With room for 30 and 30 held, 0 is left, and the player is asked to extend the bag before any
  // bait is spent.
  if (player.m_iMaxInvenCount - player.GetMMOInvenCount() <= 0) return WindowManager::OpenNeedBagExtend();
  // Stored first, because entering Start sends it at once.
  m_iSkillID = skill->ID;
  ChangeState(eMMOFishingState::Start);
}

}  // namespace client
