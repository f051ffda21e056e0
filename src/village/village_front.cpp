/*
 * Hands each call on to the actor manager, the controller, the sky or a panel, and keeps no state
 * of its own. Static functions of the manager are called directly; those that need an instance run
 * only if the scene has one, and the call is dropped otherwise. The channel panel's two static
 * flags are kept up to date from here: loading complete allows a change, and a server's answer or
 * the clearing of everything ends one.
 */
#include "village/village_front.h"

#include "village/actors/mmo_actor_controller.h"
#include "village/actors/mmo_actor_local_player.h"
#include "village/actors/mmo_actor_manager.h"
#include "village/actors/mmo_actor_net_prop.h"
#include "village/common/mmo_game_util.h"
#include "village/common/my_room_entry.h"
#include "village/hud/mmo_top_menu.h"
#include "village/hud/panel_channel.h"
#include "village/props/mmo_portal.h"
#include "village/sky/mmo_time_of_day.h"

namespace client {

using Manager = MMOActorManager;

// --- who and what is there ---

VillageActor* VillageFront::GetLocalPlayer() { return Manager::ms_kLocalPlayer.get(); }
VillageActor* VillageFront::GetMMOActorPlayer(std::int64_t lIdx) { return Manager::GetMMOActorPlayer(lIdx); }
VillageNetProp* VillageFront::GetMMOActorNetProp(std::int64_t lIdx) { return Manager::GetMMOActorNetProp(lIdx); }
MMOLocalProp* VillageFront::GetMMOLocalProp(std::int32_t iIdx) { return Manager::GetMMOLocalProp(iIdx); }

bool VillageFront::IsCreateNameUI() {
  // Without a manager the answer is false.
  const Manager* manager = Manager::Instance();
  return manager && manager->IsCreateNameUIOn();
}

// --- coming and going ---

void VillageFront::CreateLocalPlayerActor(std::int64_t lIdx) {
  if (Manager* manager = Manager::Instance()) manager->CreateLocalPlayerActor(lIdx);
}

void VillageFront::CreatePlayerActor(const MMOPlayerCreateInfo& kInfo) {
  if (Manager* manager = Manager::Instance()) manager->CreatePlayerActor(kInfo);
}

void VillageFront::DeletePlayer(std::int64_t lIdx) { Manager::DeletePlayer(lIdx); }
void VillageFront::DeleteAll() {
  Manager::DeleteAll();
  Panel_Channel::ms_bChangeComplete = true;  // what was asked on the broken connection gets no answer
}
void VillageFront::Reset_MMOActorNetProp(bool bSameRoom) { Manager::Reset_MMOActorNetProp(bSameRoom); }
void VillageFront::UpdateReservedVehiclePassenger() { Manager::UpdateReservedVehiclePassenger(); }

void VillageFront::CreateTent(const message::TentState& kTent, bool bFirst) {
  if (Manager* manager = Manager::Instance()) manager->CreateTent(kTent, bFirst);
}

void VillageFront::DeleteTent(std::int64_t lSeq) { Manager::DeleteTent(lSeq); }

void VillageFront::SetTentUserCount(std::int64_t lSeq, std::uint8_t byCount) {
  // A count for a tent that is not there is dropped, not kept for later.
  if (MMOTentBase* tent = Manager::GetMMOTent(lSeq)) tent->SetNowUserCount(byCount);
}

// --- the player's own way ---

message::Pose VillageFront::GetSpawnPos() {
  const Manager* manager = Manager::Instance();
  // The stored pose goes before the manager's own and is not cleared by reading, so it answers
  // every call while it is set. With neither pose nor manager the result is an empty Pose.
  if (Manager::g_transSpawnPosition) return *Manager::g_transSpawnPosition;  // of one who is still to come
  return manager ? manager->GetSpawnPos() : message::Pose{};
}

// Needs no manager, so it can be called before the scene that will use the pose stands.
void VillageFront::SetSpawnPos(const message::Pose& kPose) { Manager::g_transSpawnPosition = kPose; }

void VillageFront::TargetPos(const engine::Vec3& vPos) {
  const Manager* manager = Manager::Instance();
  MMOActorController* controller = MMOActorController::Instance();
  // Both are needed: the manager turns the wanted point into a place around it, and the controller
  // gets that place, not the point itself.
  if (manager && controller) controller->TargetPos(manager->GetPlaceAround(vPos), false, true);
}

void VillageFront::EnableController() { MMOActorController::SetEnable(true); }

void VillageFront::KeepPosition() { Manager::KeepPosition(); }

void VillageFront::SendLoadingComplete() {
  // Set even where the scene has no manager, as the panel's flag does not depend on one.
  Panel_Channel::ms_bChangeAllowed = true;
  if (Manager* manager = Manager::Instance()) manager->SendLoadingComplete();
}

void VillageFront::FadeToScene(const std::string& strScene, float fDelay) {
  // Only the local player can carry out the change; without one the scene stays.
  if (Manager::ms_kLocalPlayer) Manager::ms_kLocalPlayer->ChangeScene(strScene, fDelay);
}

void VillageFront::GoHome(bool bTell) {
  // Written on every call, false included, so that an earlier true does not linger. It comes
  // before the way home is started.
  MyRoomEntry::g_bTellLost = bTell;
  MMOPortal::GoMyRoomReal();
}

std::string VillageFront::GetStageName(std::int32_t iStage) { return MMOGameUtil::GetStageName(iStage); }

// --- what shows ---

void VillageFront::ChangeDay(bool bDay, std::uint8_t byWeather) {
  // The sky takes the change through a static function, with or without a manager. The music needs
  // one, so a scene without it changes its light in silence.
  MMOTimeOfDay::Change(bDay, static_cast<eMMOWeather>(byWeather));
  if (Manager* manager = Manager::Instance()) manager->PlayBGM(bDay);
}

void VillageFront::CallDice(std::int32_t iKind, std::int32_t iValue, const message::Pose& kPose) {
  if (Manager* manager = Manager::Instance()) manager->CallDice(iKind, iValue, kPose.position, kPose.rotation);
}

void VillageFront::OnChannelChanged(std::int32_t iChannel) {
  // The flag falls due whether or not the panel exists; a closed panel must not leave the change
  // pending. Only a living panel is told the channel.
  Panel_Channel::ms_bChangeComplete = true;
  if (Panel_Channel* panel = Panel_Channel::instance.get()) panel->OnChangeSuccess(iChannel);
}

void VillageFront::RefreshChannel() { MMOTopMenu::RefreshChannel(); }

}  // namespace client
