/*
 * Brings the local player to another scene when he comes close enough. The portal works only after
 * a wait; stepping into range switches it off, then either leads on at once or opens a question.
 * Yes fades out and changes the scene, while No walks the player back and starts the wait again.
 * The hide-and-seek form differs only in filling numbers into the question.
 */
#include "village/props/mmo_game_portal.h"

#include "engine/core/text.h"
#include "engine/scene/description.h"
#include "engine/scene/scene_object.h"
#include "engine/ui/label.h"
#include "foundation/callbacks.h"
#include "shell/scene_changer.h"
#include "shell/server_info/server_info.h"
#include "tables/string_manager.h"
#include "ui/window_manager.h"
#include "ui/windows/popup_custom_button.h"
#include "village/actors/mmo_actor_local_player.h"
#include "village/actors/mmo_actor_manager.h"
#include "village/common/village_fade.h"
#include "village/props/string_ids.h"

namespace client {

void MMOGamePortal::describe(engine::Description& d) {
  using P = MMOGamePortal;
  d.field("m_labelName", &P::m_labelName).field("m_lNameID", &P::m_lNameID);
  d.field("m_strSceneName", &P::m_strSceneName).field("m_lMMOGameInfoMessageID", &P::m_lMMOGameInfoMessageID);
  d.field("m_fRange", &P::m_fRange);
  d.field("m_iActorManagerReturnPortalTargetIndex", &P::m_iActorManagerReturnPortalTargetIndex);
}

void MMOGamePortal::onStart() {
  if (m_labelName && m_lNameID > 0) m_labelName->setText(StringManager::GetString(m_lNameID));
  PortalActive();
}

void MMOGamePortal::PortalActive() {
  if (m_bActive) return;
  // A call during the wait starts it afresh, so two waits never run side by side. Once the portal
  // works, a call changes nothing.
  m_processActive.stop();
  m_processActive = run(ProcessActive());
}

engine::Routine MMOGamePortal::ProcessActive() {
  co_await engine::waitSeconds(ms_fActiveTime);
  m_bActive = true;
}

void MMOGamePortal::onFrame() {
  if (!m_bActive || !MMOActorManager::ms_kLocalPlayer) return;
  const engine::Vec3 way = MMOActorManager::ms_kLocalPlayer->object().position() - object().position();
  // Both sides are squared, which saves the root: an m_fRange of 9 reaches three units far.
  if (glm::dot(way, way) <= m_fRange) GotoMMOGame();
}

void MMOGamePortal::GotoMMOGame() {
  // Has to happen before the question opens, or onFrame would ask again on each frame the player
  // stays in range.
  m_bActive = false;
  const std::string message = StringManager::GetString(m_lMMOGameInfoMessageID);
  if (message.empty()) return GotoStageOk();
  OpenGameInfo(message);
}

void MMOGamePortal::OpenGameInfo(const std::string& strMessage) {
  const auto cancel = IfAlive(this, &MMOGamePortal::GotoStageCancel);
  const auto accept = IfAlive(this, &MMOGamePortal::GotoStageOk);
  const bool asked = WindowManager::OpenCustomPopup(strMessage, {},
                                                    {{.m_funcOnButton = cancel,
                                                      .m_strButtonSpriteName = "common_btn_yellow",
                                                      .m_strButtonName = StringManager::GetString(string_id::No),
                                                      .m_bOnBackAction = true},
                                                     {.m_funcOnButton = accept,
                                                      .m_strButtonSpriteName = "common_btn_green",
                                                      .m_strButtonName = StringManager::GetString(string_id::Yes)}});
  // A popup that couldn't open counts as No; otherwise the portal would stay switched off with
  // nobody left to answer.
  if (!asked) GotoStageCancel();
}

void MMOGamePortal::GotoStageOk() {
  MMOActorManager::ms_iNextScenePortal = m_iActorManagerReturnPortalTargetIndex;
  // The scene name is copied into the callback, which therefore doesn't need the portal when the
  // fade ends.
  VillageFade::Out([scene = m_strSceneName] { SceneChanger::ChangeScene(scene); });
}

void MMOGamePortal::GotoStageCancel() {
  if (!MMOActorManager::ms_kLocalPlayer) return;
  const auto* manager = MMOActorManager::Instance();
  const engine::SceneObject* back =
      manager ? manager->GetPortalTarget(m_iActorManagerReturnPortalTargetIndex) : nullptr;
  // Walking back comes along with the new wait, which gives the player time to get out of range
  // before the portal works again.
  if (back) MMOActorManager::ms_kLocalPlayer->SetAgentTargetPos(back->position(), false);
  PortalActive();
}

void HideSeekPortal::OpenGameInfo(const std::string& strMessage) {
  // Whole minutes, cut off and not rounded: 90 seconds become "1", and 59 become "0".
  const auto minutes = [](float seconds) { return std::to_string(static_cast<int>(seconds) / 60); };
  MMOGamePortal::OpenGameInfo(
      engine::fill(strMessage, {std::to_string(HideSeekConst::ms_iPlayerCount), minutes(HideSeekConst::ms_fHideTime),
                                minutes(HideSeekConst::ms_fSeekTime)}));
}

}  // namespace client
