/*
 * Runs one cast as a chain of states. ChangeState makes each step known and EnterState does its
 * work once, while onFrame moves on those states that end by time, by a press or by the tug
 * itself. The server is asked twice, for the bite at Start and for the result at SendResult, and
 * its answers count only while that state still lasts. Ways through End give back the controls and
 * lead to None, from which the search for a place to fish begins again.
 */
#include "fishing/play/mmo_fishing_manager.h"

#include <array>

#include "engine/core/random.h"
#include "engine/device/device.h"
#include "engine/scene/description.h"
#include "fishing/play/mmo_fishing_area.h"
#include "fishing/play/string_ids.h"
#include "foundation/sound/sound_manager.h"
#include "net/socket/client.h"
#include "net/socket/tcp_packet_send.h"
#include "net/web/common_web_packet_process.h"
#include "net/web/recv_global_data.h"
#include "net/web/web_results.h"
#include "screens/common/tell.h"
#include "tables/game_table_data_util.h"
#include "tables/tell_player.h"
#include "ui/window_manager.h"
#include "village/actors/mmo_actor_controller.h"
#include "village/actors/mmo_actor_pet_base.h"
#include "village/actors/target_attach_camera.h"

namespace client {

using enum eMMOFishingState;

void MMOFishingManager::describe(engine::Description& d) {
  d.field("m_kDefaultGameSettings", &MMOFishingManager::m_kDefaultGameSettings);
}

void MMOFishingManager::onCreate() {
  if (!Init()) return;
  // The areas are gathered once, so one that is added below this object later isn't found.
  for (MMOFishingArea* area : object().allBelow<MMOFishingArea>()) m_arrFishingArea.emplace_back(area);
}

void MMOFishingManager::SetPlayer(MMOActorPlayer* kPlayer) { m_kPlayer = kPlayer; }

const Data_Item* MMOFishingManager::GetRewardItem() const {
  return GameTableDataUtil::GetGameData<Data_Item>(m_iRewardItemID);
}

// --- each frame ---

void MMOFishingManager::onFrame() {
  if (!m_kPlayer) {
    // Inside the class, End alone names the method, so the state is written in full.
    if (IsFishing()) ChangeState(eMMOFishingState::End);
    return;
  }
  switch (m_eFishingState) {
    case None:
      if (CheckFishingAreaAndEquipment()) ChangeState(Enter);
      break;
    case Enter:
      if (!CheckFishingAreaAndEquipment()) ChangeState(None);
      break;
    case Throw:
      if (IsStateOver(THROW_DELAY)) ChangeState(Wait);
      break;
    case Wait:
      if (IsStateOver(m_fWaitingDuration)) ChangeState(Hook);
      break;
    case Hook:
      // The press is looked at before the time, so one that came in the frame in which the limit
      // runs out still hooks the fish.
      if (m_bTriggerGame) {
        ChangeState(Play);
      } else if (m_kStateTimer.GetElapsedTime() > m_kGameSettings.hookTouchLimit) {
        OnFishingGameEnd(false);
      }
      break;
    case Play:
      m_kFishingGame.Update(world().clock().deltaTime());
      break;
    case Succeed_Step1:
      if (IsStateOver(1.5f)) ChangeState(Succeed_Step2);
      break;
    case Succeed_Step3:
      if (IsStateOver(0.5f)) ChangeState(eMMOFishingState::End);
      break;
    case Fail:
      if (!IsStateOver(0.8f)) break;
      TellPlayer(string_id::FishGotAway, {});
      ChangeState(eMMOFishingState::End);
      break;
    case Cancel:
      if (IsStateOver(0.6f)) ChangeState(eMMOFishingState::End);
      break;
    // Start and SendResult have no time of their own, as they wait for the server's answer, and
    // Succeed_Step2 waits for its window to close.
    default:
      break;
  }
}

// --- the player's wishes ---

bool MMOFishingManager::CancelFishing() {
  // The test leans on the order of the states in the enum. From the bite on there is no way back,
  // and the cast runs to its result.
  if (m_eFishingState < Start || m_eFishingState > Wait) return false;
  ChangeState(Cancel);
  return true;
}

void MMOFishingManager::OnInputStartPulling() {
  if (m_eFishingState == Hook) {
    // Only noted here; onFrame starts the game when it next looks.
    m_bTriggerGame = true;
  } else if (m_eFishingState == Play) {
    m_kFishingGame.StartPulling();
  } else {
    // Before the bite a press takes the line in again. In the other states CancelFishing refuses,
    // and the press does nothing.
    CancelFishing();
  }
}

void MMOFishingManager::OnInputEndPulling() {
  if (m_eFishingState == Play) m_kFishingGame.EndPulling();
}

// --- state by state ---

void MMOFishingManager::ChangeState(eMMOFishingState eState) {
  m_eFishingState = eState;
  m_kStateTimer.Reset();
  // The listeners hear of a state before its work begins, because that work may change the state
  // again. End leads to None within EnterState, for one, and the other way round they would hear
  // None first and End after it.
  FishingFront::current().onStateChanged.run(eState);
  EnterState(eState);
}

void MMOFishingManager::EnterState(eMMOFishingState eState) {
  switch (eState) {
    case Start:
      return StartThrow();
    case Throw:
      if (MMOActorPetBase* pet = m_kPlayer->GetPet()) pet->FireEvent({.eKind = eMMOActorPetEvent::WaitForFishing});
      break;
    case Wait: {
      SoundManager::PlayMMOSFX("fish_swing", 0);
      PlayAction(MMO_ACTOR_ACTION_FISHING_THROW, m_iRewardItemID);
      break;
    }
    case Hook:
      PlayAction(MMO_ACTOR_ACTION_FISHING_TAKEBAIT, 0);
      // Forgets the press of an earlier cast, which would otherwise hook this fish at once.
      m_bTriggerGame = false;
      engine::Device::current().vibrate();
      break;
    case Play:
      return StartGame();
    case SendResult:
      RecvGlobalData::Instance().SetNeedRefreshMMOItemData(true);  // also for who leaves before the answer
      m_kServer.Ask(
          [this, iSkillID = m_iSkillID, bSuccess = m_bSuccess](CommonWebPacketProcess& web,
                                                               const ServerTalk::Answer& answer) {
            web.Send_Packet_FishingResult(iSkillID, bSuccess, answer([this] { OnRecvPacketFishingResult(); }),
                                          answer.Failure());
          },
          [this](int iResult) { OnRecvPacketFishingResultFailed(iResult); });
      break;
    case Succeed_Step1:
      PlayAction(MMO_ACTOR_ACTION_FISHING_CATCH, m_iRewardItemID);
      break;
    case Succeed_Step2:
      return ShowCatch();
    case Fail:
      PlayAction(MMO_ACTOR_ACTION_FISHING_MISS, m_iRewardItemID);
      break;
    case Cancel:
      m_kServer.HangUp();  // the answer to a cast that is over isn't heard
      PlayAction(MMO_ACTOR_ACTION_FISHING_CANCEL, 0);
      break;
    case eMMOFishingState::End:
      return End();
    default:
      break;
  }
}

void MMOFishingManager::StartThrow() {
  // Goes to None without End, as nothing has been locked yet.
  if (!m_kCurrentFishingArea) return ChangeState(None);
  RecvGlobalData::Instance().SetNeedRefreshMMOItemData(true);  // the bait is used up, whatever comes of it
  m_kServer.Ask(
      [this, iSkillID = m_iSkillID](CommonWebPacketProcess& web, const ServerTalk::Answer& answer) {
        web.Send_Packet_FishingStart(iSkillID, answer([this] { OnRecvPacketFishingStart(); }), answer.Failure());
      },
      [this](int iResult) { OnRecvPacketFishingStartFailed(iResult); });
  m_kPlayer->SetPlayerRotate(m_kCurrentFishingArea->GetDirection(), false);
}

void MMOFishingManager::StartGame() {
  const Data_Item* const item = GetRewardItem();
  // Without a row for the item, or with a catch of the other kind, there is no tug: it counts as
  // landed and goes straight to SendResult.
  if (item == nullptr || item->Type == Data_Item::kOtherCatch) return OnFishingGameEnd(true);
  PlayAction(MMO_ACTOR_ACTION_FISHING_PULL, 0);
  m_kFishingGame.Initialize(m_kGameSettings);
  m_kFishingGame.onGameEnd.set([this](bool bSuccess, float) { OnFishingGameEnd(bSuccess); });
  // The press that hooked the fish is also the first pull.
  m_kFishingGame.StartPulling();
}

void MMOFishingManager::ShowCatch() {
  const auto putAway = [self = engine::Ref(this)] {
    // Only the first call counts. It leaves Succeed_Step2, so a second one, or one that comes
    // after the manager is gone, does nothing.
    if (!self || self->m_eFishingState != Succeed_Step2) return;
    self->PlayAction(MMO_ACTOR_ACTION_FISHING_PUT, 0);
    self->ChangeState(Succeed_Step3);
  };
  // If no window opens, nobody would close it, and the state would never end; so the catch is put
  // away at once.
  if (WindowManager::OpenFishingResult(m_iRewardItemID, putAway) == nullptr) putAway();
}

void MMOFishingManager::End() {
  // Listeners have already heard End by now, so FishCamera has put the view back before this
  // camera starts afresh.
  if (TargetAttachCamera* camera = TargetAttachCamera::Instance()) camera->StartAfresh();
  PlayAction(MMO_ACTOR_ACTION_FISHING_IDLE, 0);
  // Also reached when the cast failed or was cancelled before the lock was set.
  MMOActorController::SetLock(eControlLock::Fishing, false);
  ChangeState(None);
}

// The server's echo moves all copies of the avatar, this one too.
void MMOFishingManager::PlayAction(eMMOActorAction eAction, std::int32_t iParam) {
  if (!m_kPlayer) return;
  // While connected the action is only sent, as playing it here too would show it twice. Without a
  // connection no echo comes, and it is played directly.
  if (Client::m_RealTimeConnected) {
    TcpPacketSend::Send_CLIENT_ACTION_REQ(eAction, m_kPlayer->object().position(), m_kPlayer->GetRotation(),
                                          engine::Vec3(0), iParam);
  } else {
    m_kPlayer->PlayAction(eAction, engine::Vec3(0), iParam);
  }
}

// --- answers ---

void MMOFishingManager::OnRecvPacketFishingStart() {
  // An answer that comes when the cast has moved on is dropped.
  if (m_eFishingState != Start) return;
  m_iRewardItemID = RecvGlobalData::Instance().m_iRecvFishingRewardItemID;
  // GetRewardItem looks up the ID stored just before, so the order of these two lines matters.
  const bool bKnown = GetRewardItem() != nullptr;
  if (!bKnown || RecvGlobalData::Instance().GetMMOItemEmptyCount(m_iRewardItemID) <= 0) {
    bKnown ? WindowManager::OpenNeedBagExtend() : TellPlayer(string_id::Failed, {});
    return ChangeState(eMMOFishingState::End);
  }
  const std::array arrItemID{GetEquipWeapon(), GetEquipBait(), m_iRewardItemID};
  m_kGameSettings = CreateGameSettings(m_kDefaultGameSettings, arrItemID);
  // Drawn once for each cast. With bounds of 1 and 7 the bite comes between one and seven seconds
  // after Wait begins.
  m_fWaitingDuration =
      engine::Random::shared().range(m_kGameSettings.waitingDurationMin, m_kGameSettings.waitingDurationMax);
  MMOActorController::SetLock(eControlLock::Fishing, true);
  // Comes last, as listeners run within this call and can already read the settings of this catch.
  ChangeState(Throw);
}

void MMOFishingManager::OnRecvPacketFishingStartFailed(int iResult) {
  if (m_eFishingState != Start) return;
  if (iResult == result::NoBaitLeft || iResult == result::NoBait) {
    TellPlayer(string_id::NoBait, {});
  } else {
    TellFailure(iResult);
  }
  ChangeState(eMMOFishingState::End);
}

void MMOFishingManager::OnFishingGameEnd(bool bSuccess) {
  m_kFishingGame.onGameEnd.clear();
  // Must be set before the change of state, which copies it into the request at once.
  m_bSuccess = bSuccess;
  ChangeState(SendResult);
}

void MMOFishingManager::OnRecvPacketFishingResult() {
  if (m_eFishingState == SendResult) ChangeState(m_bSuccess ? Succeed_Step1 : Fail);
}

// Nobody knows whether the catch is in the bag.
void MMOFishingManager::OnRecvPacketFishingResultFailed(int iResult) {
  // Marked even when the state has moved on, so that the bag is read anew in either case.
  RecvGlobalData::Instance().SetNeedRefreshMMOItemData(true);
  if (m_eFishingState != SendResult) return;
  iResult == result::CatchNeedsRoom ? WindowManager::OpenNeedBagExtend() : TellFailure(iResult);
  ChangeState(eMMOFishingState::End);
}

}  // namespace client
