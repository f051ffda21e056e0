/*
 * A routine visits the player's pets one after another with half a second between passes, works
 * out their hunger locally and asks the server about growth or friendship once a pet's cycle has
 * run out. Each request is waited for before the next one is made. The answers raise the static
 * callback lists, through which other code hears of changes. A gift notice on the pet leads
 * through a dialog to a reward request, whose result goes to the listeners or, where there are
 * none, is saved.
 */
#include "pets/mmo_pet_manager.h"

#include <algorithm>

#include "foundation/client_front.h"
#include "goods/mmo_pet_utility.h"
#include "net/socket/client.h"
#include "net/socket/tcp_packet_send.h"
#include "net/web/common_web_packet_process.h"
#include "net/web/recv_global_data.h"
#include "net/web/web_packet_module.h"
#include "pets/string_ids.h"
#include "tables/game_table_data_util.h"
#include "ui/window_manager.h"
#include "village/actors/mmo_actor_local_player.h"
#include "village/actors/mmo_actor_manager.h"
#include "village/actors/mmo_actor_pet_base.h"
#include "village/common/fishing_front.h"

namespace client {
namespace {

MMOActorPetBase* GetOwnPet() {
  const MMOActorPlayer* const player = MMOActorManager::ms_kLocalPlayer.get();
  return player != nullptr ? player->GetPet() : nullptr;
}

// The player may have logged out since, or sold it.
bool IsOwned(const MMOPetObjectPtr& kPet) { return RecvGlobalData::Instance().GetMMOPetData(kPet->m_IDX) == kPet; }

// One request is on its way at a time, and a player who pulls a fish shouldn't have to wait for a pet's.
bool MayAskFor(const MMOPetObjectPtr& kPet) {
  // IsOwned compares pointers, so a record that was replaced under the same index fails here too.
  return IsOwned(kPet) && WebPacketModule::ms_bCallCallback && CommonWebPacketProcess::Instance() != nullptr &&
         !FishingFront::current().IsFishing();
}

}  // namespace

void MMOPetManager::onStart() { run(Process()); }

// The list may be another one, or empty, after each wait.
engine::Routine MMOPetManager::Process() {
  for (;;) {
    co_await engine::waitRealSeconds(0.5f);
    // A copy, so that the loop stays valid when the list changes during the waits inside VisitPet.
    // Pets that have left the list by then are skipped.
    const std::vector<MMOPetObjectPtr> listPet = RecvGlobalData::Instance().GetMMOPetDataList();
    for (const MMOPetObjectPtr& kPet : listPet) {
      if (IsOwned(kPet)) co_await VisitPet(kPet);
    }
  }
}

// The pointer comes by value because the coroutine needs its own one across the waits.
engine::Routine MMOPetManager::VisitPet(MMOPetObjectPtr kPet) {
  const Data_Actor* const row = GameTableDataUtil::GetGameData<Data_Actor>(kPet->m_iItemID);
  if (row == nullptr) co_return;
  UpdateFeedValue(kPet, *row);
  // TakeTurn stands last because it marks the request as made. Earlier in the condition it would
  // use up the cycle of a pet that may not ask now.
  if (kPet->m_bEquip && row->NextPetID > 0 && MayAskFor(kPet) &&
      TakeTurn(m_dicGrowAsked, kPet->m_IDX, kPet->m_kGrowDate, row->GrowCycle)) {
    co_await WaitForAnswer(AskGrow(kPet));
  }
  // Asked again, since the wait for growth may have seen the pet go or the fishing begin.
  if (MayAskFor(kPet) && TakeTurn(m_dicFriendshipAsked, kPet->m_IDX, kPet->m_kFriendshipDate, row->FriendshipCycle)) {
    ShowRewardNotice(*kPet, *row);
    co_await WaitForAnswer(AskFriendship(kPet));
  }
}

// Ends with the answer or after 5 seconds, whichever is first. The flag is shared with the
// callbacks, so a late answer can still write to it.
engine::Routine MMOPetManager::WaitForAnswer(Answered kAnswered) {
  constexpr double kLongest = 5;
  const engine::Clock& clock = world().clock();
  const double fEnd = clock.preciseRealTime() + kLongest;
  while (!*kAnswered && clock.preciseRealTime() < fEnd) co_await engine::nextFrame();
}

// Falls in a straight line from 100 at the last feeding to 0 after FeedCycle seconds: with a cycle
// of 3600, 900 seconds leave 75. Without a positive cycle the pet stays full, and a feeding date
// in the future is clamped to 100.
void MMOPetManager::UpdateFeedValue(const MMOPetObjectPtr& kPet, const Data_Actor& kRow) {
  constexpr double kFull = 100;
  const double fSeconds = MMOPetUtility::GetNow().secondsSince(kPet->m_kFeedDate);
  const double fLeft = kRow.FeedCycle > 0 ? kFull - fSeconds * kFull / kRow.FeedCycle : kFull;
  kPet->m_iFeedValue = static_cast<std::int32_t>(std::clamp(fLeft, 0.0, kFull));
  onPetFeedValueChanged.run(kPet);
}

// Once in its cycle, whatever date the server answers with. A date that is yet to come says nothing.
bool MMOPetManager::TakeTurn(LastAsked& dicAsked, std::int64_t lIDX, engine::DateTime& dateLast,
                             std::int32_t iMinutes) {
  const auto isDue = [iMinutes](engine::DateTime date) {
    const float fShare = MMOPetUtility::GetCycleShare(date, iMinutes);
    return fShare < 0 || fShare >= 1;
  };
  const auto last = dicAsked.find(lIDX);
  // Both the pet's date and the one noted here must be due. Otherwise an answer that brings back
  // an old date would cause a request on each pass.
  if (!isDue(dateLast) || (last != dicAsked.end() && !isDue(last->second))) return false;
  // This writes into the pet's own record before any answer, so a refused request also waits for
  // the next cycle.
  dateLast = MMOPetUtility::GetNow();
  dicAsked.insert_or_assign(lIDX, dateLast);
  return true;
}

// --- growing ---

MMOPetManager::Answered MMOPetManager::AskGrow(const MMOPetObjectPtr& kPet) {
  const auto answered = std::make_shared<bool>(false);
  // The form is noted before sending, because the answer may change the item of this same record,
  // and only the difference tells that it has grown up.
  const auto grown = [kPet, answered, iForm = kPet->m_iItemID] {
    *answered = true;
    onPetGrowValueChanged.run(kPet);
    if (kPet->m_iItemID != iForm) OnGrownUp(kPet);
  };
  // A refusal sets the flag too, so the routine needn't sit out its longest wait.
  CommonWebPacketProcess::Instance()->Send_Packet_PetGrow(kPet->m_IDX, grown, [answered](int) { *answered = true; });
  return answered;
}

void MMOPetManager::OnGrownUp(const MMOPetObjectPtr& kPet) {
  MMOActorPetBase* const pet = GetOwnPet();
  // Another one may have taken its place meanwhile.
  if (pet != nullptr && pet->GetIdx() == kPet->m_IDX) {
    pet->GrowUp();
    if (Client::m_RealTimeConnected) TcpPacketSend::Send_CLIENT_PET_GROW_REQ();
  }
  // Listeners are told even when the pet isn't out in the village.
  onPetGrownUp.run(kPet);
}

// --- friendship and gifts ---

MMOPetManager::Answered MMOPetManager::AskFriendship(const MMOPetObjectPtr& kPet) {
  const auto answered = std::make_shared<bool>(false);
  const auto closer = [kPet, answered] {
    *answered = true;
    onPetFriendshipValueChanged.run(kPet);
  };
  CommonWebPacketProcess::Instance()->Send_Packet_PetFriendship(kPet->m_IDX, closer,
                                                                [answered](int) { *answered = true; });
  return answered;
}

// Relies on UpdateFeedValue having run earlier in the same visit. Only an equipped pet in its last
// form gives, with its friendship at the maximum and enough feed value left.
void MMOPetManager::ShowRewardNotice(const MMOPetObject& kPet, const Data_Actor& kRow) {
  constexpr float kShown = 10;
  const bool bGives = kPet.m_bEquip && kRow.NextPetID == 0 && kPet.m_iFriendshipValue >= kRow.FriendshipMax &&
                      kPet.m_iFeedValue >= kRow.FriendshipNeedFeedValue;
  MMOActorPetBase* const pet = bGives ? GetOwnPet() : nullptr;
  if (pet != nullptr) pet->SetNotice("icon_gift", kShown, [this] { OnClickRewardNotice(); });
}

void MMOPetManager::OnClickRewardNotice() {
  // Looked up at the click, as the equipped pet may have changed since the notice went up.
  const MMOPetObjectPtr pet = RecvGlobalData::Instance().GetEquipMMOPetData();
  if (pet == nullptr) return;
  const auto given = [pet] {
    ClientFront::current().RefreshMoney(eMoneyDisplay::Coin);
    ClientFront::current().ReloadShownBag();
    // MMOPetRewardChecker picks up the saved reward when it next starts.
    if (onPetReward.empty()) return MMOPetUtility::SavePetReward(pet->m_iRewardItemID, pet->m_iRewardCount);
    onPetReward.run(pet);
  };
  WindowManager::OpenDialogPopup(ePopupType::Popup_Yesno, string_id::AskTakeGift, [pet, given] {
    CommonWebPacketProcess* const web = CommonWebPacketProcess::Instance();
    const auto refused = [](int iResult) { CommonWebPacketProcess::ShowError({}, iResult); };
    if (web != nullptr) web->WhenFree([=] { web->Send_Packet_PetReward(pet->m_IDX, given, refused); });
  });
}

}  // namespace client
