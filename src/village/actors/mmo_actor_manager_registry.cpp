/*
 * Keeps the static lists of avatars, tents, props and buttons, and answers who has an ID or what
 * is near a point. Avatars and tents are destroyed along with their entries, whereas props are
 * only switched on or off, or reset. References can be empty, so the loops test each one before
 * use.
 */
#include <algorithm>
#include <glm/geometric.hpp>
#include <utility>

#include "engine/core/find.h"
#include "engine/scene/scene_object.h"
#include "village/actors/mmo_actor_local_player.h"
#include "village/actors/mmo_actor_manager.h"
#include "village/actors/mmo_actor_net_prop.h"
#include "village/actors/mmo_local_prop.h"
#include "village/actors/mmo_prop_button.h"

// Who and what is in the scene.
namespace client {
namespace {

template <class Prop, class Index>
Prop* FindProp(const std::vector<engine::Ref<Prop>>& listProp, Index iIdx) {
  return engine::findWhere(listProp, [iIdx](const auto& prop) { return prop && prop->Idx == iIdx; });
}

template <class Prop>
void AddProp(std::vector<engine::Ref<Prop>>& listProp, Prop* kProp) {
  // The first prop with an Idx stays and a later one with the same Idx is ignored, so Idx must be
  // set before the prop is added.
  if (kProp && !FindProp(listProp, kProp->Idx)) listProp.emplace_back(kProp);
}

float SquaredDistance(const engine::Vec3& a, const engine::Vec3& b) { return glm::dot(a - b, a - b); }

}  // namespace

// --- avatars ---

MMOActorPlayer* MMOActorManager::GetMMOActorPlayer(std::int64_t lIdx) {
  MMOActorPlayer* player = engine::findKey(ms_mapPlayers, lIdx);
  // An avatar flagged for destruction counts as gone even while its entry is still there.
  return player && !player->GetDestroyFlag() ? player : nullptr;
}

void MMOActorManager::DeletePlayer(std::int64_t lIdx) {
  const auto found = ms_mapPlayers.find(lIdx);
  if (found == ms_mapPlayers.end()) return;
  // The reference is taken out before the entry is erased, as found->second dies with it. The
  // entry goes before the object does, so that a lookup during DespawnPet or destroy finds
  // nothing.
  const engine::Ref<MMOActorPlayer> player = std::exchange(found->second, {});
  ms_mapPlayers.erase(found);
  if (!player) return;
  player->DespawnPet();
  player->SetDestroyFlag(true);
  player->object().destroy();
}

void MMOActorManager::DeleteAll() {
  // A copy, because DeletePlayer erases from the map itself and would break the loop over it.
  const auto mapPlayers = ms_mapPlayers;
  for (const auto& [idx, player] : mapPlayers) {
    if (player.get() != ms_kLocalPlayer.get()) DeletePlayer(idx);
  }
  // The map is empty before the first tent is destroyed, so nothing can look up one that is half
  // gone.
  for (const auto& [idx, tent] : std::exchange(ms_mapTents, {})) {
    if (tent) tent->object().destroy();
  }
}

// --- tents ---

MMOTentBase* MMOActorManager::GetMMOTent(std::int64_t lIdx) { return engine::findKey(ms_mapTents, lIdx); }

void MMOActorManager::DeleteTent(std::int64_t lIdx) {
  if (MMOTentBase* tent = GetMMOTent(lIdx)) tent->object().destroy();
  // Erased even when the reference is empty; an unknown ID does no harm.
  ms_mapTents.erase(lIdx);
}

bool MMOActorManager::GetIsExistTent(const engine::Vec3& vPos, float fRange) {
  return std::any_of(ms_mapTents.begin(), ms_mapTents.end(), [&](const auto& tent) {
    // The range is squared to match: 3 means a squared distance below 9, and a tent at exactly 3
    // doesn't count.
    return tent.second && SquaredDistance(tent.second->object().position(), vPos) < fRange * fRange;
  });
}

// --- props ---

void MMOActorManager::AddMMOActorNetProp(MMOActorNetProp* kProp) { AddProp(ms_listNetProp, kProp); }
void MMOActorManager::AddMMOLocalProp(MMOLocalProp* kProp) { AddProp(ms_listLocalProp, kProp); }
void MMOActorManager::AddPropButton(MMOPropButton* kButton) {
  // No check for duplicates here. GetButtonInReach takes the first in reach, so the order of
  // adding decides between buttons that overlap.
  if (kButton) ms_listPropButton.emplace_back(kButton);
}

MMOActorNetProp* MMOActorManager::GetMMOActorNetProp(std::int64_t lIdx) { return FindProp(ms_listNetProp, lIdx); }
MMOLocalProp* MMOActorManager::GetMMOLocalProp(std::int32_t iIdx) { return FindProp(ms_listLocalProp, iIdx); }

void MMOActorManager::SetActiveAll_MMOActorNetProp(bool bActive) {
  // Inactive props stay in the list and can still be found by ID.
  for (const auto& prop : ms_listNetProp) {
    if (prop) prop->object().setActive(bActive);
  }
}

void MMOActorManager::Reset_MMOActorNetProp(bool bSameRoom) {
  for (const auto& prop : ms_listNetProp) {
    if (prop) prop->ResetFromLocalTR(bSameRoom);
  }
}

void MMOActorManager::UpdateReservedVehiclePassenger() {
  for (const auto& prop : ms_listNetProp) {
    if (prop && prop->IsVehicle()) prop->UpdateReservedPassenger();
  }
}

// Of several in reach the last one counts, here and below.
MMOActorNetProp* MMOActorManager::GetNearNetProp(const MMOActorBase& kPivot, float fLength) {
  MMOActorNetProp* near = nullptr;
  const engine::Vec3 pos = kPivot.object().position();
  for (const auto& prop : ms_listNetProp) {
    if (prop && SquaredDistance(prop->object().position(), pos) - prop->radius < fLength) near = prop.get();
  }
  return near;
}

// Unlike the search for net props this takes no radius off; null where none is in reach.
MMOLocalProp* MMOActorManager::GetNearLocalProp(const engine::Vec3& vPos, float fLength) {
  MMOLocalProp* near = nullptr;
  for (const auto& prop : ms_listLocalProp) {
    if (prop && SquaredDistance(prop->object().position(), vPos) < fLength) near = prop.get();
  }
  return near;
}

}  // namespace client
