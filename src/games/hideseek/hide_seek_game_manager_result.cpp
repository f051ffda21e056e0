/*
 * Turns catches and logouts into one result and plays the ending. CheckAllCaught and CheckLogout
 * write m_eResult, where the first one set stands, and CheckResult stops play and has one device
 * report it. The server's answer arrives in OnRecvResult, overwrites the local result, books the
 * own coins and changes to GameOver. ProcessGameOver then shows the winner and opens the list of
 * results. m_bResult keeps a result from being reported twice until a reconnect clears it.
 */
#include <algorithm>
#include <utility>

#include "engine/core/text.h"
#include "foundation/callbacks.h"
#include "games/hideseek/hide_seek_area.h"
#include "games/hideseek/hide_seek_game_manager.h"
#include "games/hideseek/hide_seek_ui_range_indicator.h"
#include "games/hideseek/hide_seek_ui_timer.h"
#include "games/hideseek/hide_seek_ui_user_info.h"
#include "games/hideseek/panel_hide_seek_hud.h"
#include "games/hideseek/panel_hide_seek_result.h"
#include "games/hideseek/string_ids.h"
#include "games/voxel/actors/voxel_world_actor_manager.h"
#include "games/voxel/actors/voxel_world_camera.h"
#include "net/socket/async_update.h"
#include "net/socket/tcp_packet_send.h"
#include "net/web/recv_global_data.h"
#include "tables/string_manager.h"

// How a match ends. Every device sees it; one of them tells the server, whose answer ends it for all.
namespace client {

// --- who decides ---

void HideSeekGameManager::CheckAllCaught() {
  if (m_eCurrState != eState::Seek || m_bResult || m_eResult != eHideSeekResult::None) return;
  const bool anyHidden = std::ranges::any_of(m_dicHiddenPlayer, [](const auto& entry) { return entry.second; });
  if (!anyHidden) m_eResult = eHideSeekResult::AllCaught;
}

void HideSeekGameManager::CheckLogout(std::int64_t lIdx) {
  if (!m_bOnReady || m_bResult || m_eResult != eHideSeekResult::None) return;
  // A hider who goes during the seek phase sets no result here: ActorOut has already struck him
  // from the map, as if he were caught.
  if (IsSeeker(lIdx)) {
    m_eResult = eHideSeekResult::SeekerOut;
  } else if (m_byPhase != kSeekPhase) {
    m_eResult = eHideSeekResult::Draw;
  }
}

void HideSeekGameManager::CheckResult() {
  if (!m_bOnReady || m_bResult || m_eResult == eHideSeekResult::None) return;
  m_bResult = true;
  GetHUD()->GetTimer().Pause();
  ChangeState(eState::None);
  if (!IsNetworkConnect() || !IsReporter()) return;
  // A seeker who leaves before the seek phase is reported as a draw, but m_eResult stays
  // SeekerOut. IsReporter reads it, so a report repeated after a reconnect still falls to a hider.
  const bool draw = m_eResult == eHideSeekResult::SeekerOut && m_byPhase != kSeekPhase;
  const eHideSeekResult told = draw ? eHideSeekResult::Draw : m_eResult;
  TcpPacketSend::Send_MMOGAME_RESULT_REQ(static_cast<std::uint8_t>(told));
  AsyncUpdate::StartActionCheckTime();  // without an answer it is told again, on a new line
}

// The seeker or, where he has gone, the hider with the least number.
bool HideSeekGameManager::IsReporter() const {
  if (m_eResult != eHideSeekResult::SeekerOut) return IamSeeker();
  for (const VoxelWorldActorBase* actor : GetActors()->GetActorList()) {
    const std::int64_t idx = actor->GetIdx();
    // With active hiders 7, 12 and 30, device 12 meets 7 and returns false, while device 7 meets
    // no smaller number and reports. Inactive actors don't count, or the task could fall to a
    // device that is gone.
    if (!IsSeeker(idx) && actor->object().active() && idx < RecvGlobalData::Instance().m_lIdx) return false;
  }
  return true;
}

void HideSeekGameManager::OnRecvResult(std::uint8_t byResult, const std::map<std::int64_t, std::int64_t>& dicRewards) {
  AsyncUpdate::StopActionCheckTime();
  // A second answer must stop here, or the coins would be added twice.
  if (m_eCurrState == eState::GameOver) return;
  m_bResult = true;
  m_dicRewards = dicRewards;
  m_eResult = static_cast<eHideSeekResult>(byResult);
  RecvGlobalData& data = RecvGlobalData::Instance();
  if (const auto own = dicRewards.find(data.m_lIdx); own != dicRewards.end()) data.m_iCoin += own->second;
  ChangeState(eState::GameOver);
}

// --- what everybody sees ---

engine::Routine HideSeekGameManager::ProcessGameOver() {
  SetUINotice({});
  GetHUD()->SetControls({});
  GetHUD()->GetRangeIndicator().SetActiveRangeIndicator(false, false);
  GetHUD()->GetTimer().StopTimer();
  HideOthersFromSeeker(false);
  if (m_kCurrArea) m_kCurrArea->ShowArea(false);  // the light at its edge would cover the circling camera's view
  GetActors()->EnableControlExecute(false);
  if (VoxelWorldCamera* camera = VoxelWorldCamera::Instance()) camera->SetGroundPicking(false);
  // If it went on running, ProcessCaught would hand control back and release the zoom in the
  // middle of the ending.
  m_processCaught.Stop();
  m_processCameraEvent.Start(*this, ProcessCameraEvent(150));
  co_await engine::nextFrame();
  // Taken out and reset to None, because the checks set a new result only while there is none.
  const eHideSeekResult result = std::exchange(m_eResult, eHideSeekResult::None);
  std::string text = StringManager::GetString(string_id::Draw);
  if (result == eHideSeekResult::Draw) {
    SetUINotice(text);
    co_await engine::waitSeconds(5);
  } else {
    // Besides Draw, whatever isn't AllCaught counts as a win for the hiders, SeekerOut included.
    const bool seekerWins = result == eHideSeekResult::AllCaught;
    const std::string side = StringManager::GetString(seekerWins ? string_id::SeekerSide : string_id::HiderSide);
    text = engine::fill(StringManager::GetString(string_id::WinnerIs), {side});
    SetUINotice(text);
    co_await engine::waitSeconds(1);
    for (VoxelWorldActorBase* actor : GetActors()->GetActorList()) {
      actor->ChangeState(VoxelWorldActorBase::State::None);
      // Comparing two flags covers both sides: if the hiders win, seekerWins is false, which
      // equals a hider's false and gives him Win, while the seeker's true differs and gives Lose.
      // Caught hiders win with their side.
      actor->PlayMotion(IsSeeker(actor->GetIdx()) == seekerWins ? eMotion::Win : eMotion::Lose, 0.2f, true);
    }
    co_await engine::waitSeconds(4);
  }
  SetUINotice({});
  OpenResult(result, text);
  GetHUD()->GetUserInfo().SetActiveViewSelect(true);
}

void HideSeekGameManager::OpenResult(eHideSeekResult eType, const std::string& strResult) {
  std::vector<HideSeekResultData> rows;
  for (const VoxelWorldActorBase* actor : GetActors()->GetActorList()) {
    const std::int64_t idx = actor->GetIdx();
    const auto reward = m_dicRewards.find(idx);
    // Until the roles are settled nobody is listed as seeker, though m_lSeekerIDX may already be
    // set. Players without an entry in the rewards get 0.
    rows.push_back({.m_lIdx = idx,
                    .m_iUserIndex = actor->GetUserIndex(),
                    .m_strName = actor->GetName(),
                    .m_bSeeker = m_bSeekerFix && IsSeeker(idx),
                    .m_bAlive = IsHiddenPlayer(idx),
                    .m_bConnected = actor->object().active(),
                    .m_lRewardCount = reward != m_dicRewards.end() ? reward->second : 0});
  }
  std::ranges::sort(rows, {}, &HideSeekResultData::m_iUserIndex);
  GetHUD()->GetResult().OpenResult(eType, strResult, rows, IfAlive(this, &HideSeekGameManager::OnButtonExitOK));
}

}  // namespace client
