/*
 * Leads the local player to another stage when he steps into range. A departure passes through an
 * optional animation or question, then the curtain, and ends in GotoStageReal, which changes the
 * scene itself or asks the server. What it alters before the answer is kept in m_kBefore, so that
 * StayHere can restore it if the stage is kept or the connection breaks. Meanwhile m_bChange holds
 * off a second start from onFrame or Enter, until Reset clears it.
 */
#include "village/props/mmo_portal.h"

#include "engine/animation/clip_player.h"
#include "engine/scene/description.h"
#include "engine/scene/scene_object.h"
#include "engine/scene/world.h"
#include "foundation/callbacks.h"
#include "net/socket/async_update.h"
#include "net/socket/client.h"
#include "net/socket/packet_process.h"
#include "net/socket/tcp_packet_send.h"
#include "shell/scene_changer.h"
#include "ui/window_manager.h"
#include "village/actors/mmo_actor_controller.h"
#include "village/actors/mmo_actor_local_player.h"
#include "village/actors/mmo_actor_manager.h"
#include "village/common/mmo_game_util.h"
#include "village/common/my_room_entry.h"
#include "village/common/village_fade.h"
#include "village/props/string_ids.h"

namespace client {
namespace {

constexpr float kGrace = 3;

}  // namespace

void MMOPortal::describe(engine::Description& d) {
  using P = MMOPortal;
  d.field("targetStage", &P::targetStage).field("targetPortal", &P::targetPortal).field("portalRange", &P::portalRange);
  d.field("m_kTargetAnim", &P::m_kTargetAnim).field("isTent", &P::isTent).field("onEnter", &P::onEnter);
  d.operation("GoToStage", &P::GoToStage).operation("Enter", &P::Enter);
}

void MMOPortal::onCreate() {
  m_iStageKept = VillageReceiver::ms_onStageKept.add([this] { StayHere(); });
  if (!isTent) return;
  // A tent leads back to the stage the player came from, so that number must be read before it is
  // overwritten with -1 below.
  targetStage = MMOActorManager::ms_iNowStage;
  targetPortal = -1;
  MMOActorManager::ms_iNowStage = -1;
}

// The callback captured a bare this and would otherwise run on a destroyed portal.
void MMOPortal::onDestroy() { VillageReceiver::ms_onStageKept.remove(m_iStageKept); }

bool MMOPortal::IsPlayerInside() const {
  // Needs a local player; onFrame checks for one before it calls this.
  const engine::Vec3 player = MMOActorManager::ms_kLocalPlayer->object().position();
  return glm::distance(player, object().position()) <= portalRange;
}

void MMOPortal::onFrame() {
  if (m_bChange) return ContinueDeparture();
  // Resetting on each frame without a player lets the grace begin only when he appears.
  if (!MMOActorManager::ms_kLocalPlayer) return m_kTimer.Reset();  // the server may take its time
  const bool works = m_kTimer.GetElapsedTime() >= kGrace;
  if (!IsPlayerInside()) {
    // Someone who was inside during the three seconds of grace is marked and not sent on when they
    // end. Only being outside after that clears the mark; stepping out and back within the grace
    // does not.
    if (works) m_bFirstIn = false;
  } else if (!works) {
    m_bFirstIn = true;
  } else if (!m_bFirstIn) {
    Depart();
  }
}

// --- leaving ---

// For a player who asks to leave: he may stand in the portal already.
void MMOPortal::Enter() {
  if (!m_bChange) Depart();
}

void MMOPortal::Depart() {
  m_bChange = true;
  MMOActorController::SetEnable(false);
  if (auto* controller = MMOActorController::Instance()) controller->MoveStop();
  if (m_kTargetAnim) {
    m_bPlayAnim = true;
    m_kTargetAnim->play();
  } else if (isTent && PacketProcess::ms_lTentSeq == PacketProcess::g_lIdx) {
    AskOwner();
  } else {
    GoToStage();
  }
}

void MMOPortal::ContinueDeparture() {
  // An animation that has vanished counts as finished, so the player isn't stuck with the controls
  // off. The flag is cleared first, so GoToStage follows only once.
  if (m_bPlayAnim && !(m_kTargetAnim && m_kTargetAnim->playing())) {
    m_bPlayAnim = false;
    GoToStage();
  }
  // Empty as long as no request is under way, so there is no answer to watch for.
  if (!m_kBefore) return;
  if (AsyncUpdate::IsDisabled()) {
    StayHere();  // the connection broke before the answer: the way back goes through this stage
  } else if (PacketProcess::g_iNextScene == targetStage) {
    // A server that never answers counts as gone. The last step's echo may have ended the wait.
    AsyncUpdate::StartActionCheckTime();
  }
}

void MMOPortal::AskOwner() {
  const auto leave = IfAlive(this, &MMOPortal::GoToStage);
  const auto stay = IfAlive(this, &MMOPortal::CancelCallback);
  const bool asked = WindowManager::OpenDialogPopup(ePopupType::Popup_Yesno, string_id::AskLeaveOwnTent, leave, stay);
  if (!asked) CancelCallback();
}

void MMOPortal::CancelCallback() {
  // Turns the controls on again before the player is sent to the first spawn position. The new
  // grace also marks him as inside, so the question doesn't return at once.
  Reset();
  auto* controller = MMOActorController::Instance();
  const auto* manager = MMOActorManager::Instance();
  if (controller && manager) controller->TargetPos(manager->GetSpawnPos(0).position, true, true);
}

void MMOPortal::GoToStage() {
  onEnter.invoke(*this);
  VillageFade::Out(IfAlive(this, &MMOPortal::GotoStageReal));
}

void MMOPortal::GotoStageReal() {
  // With a negative stage the server isn't asked, and nothing is kept for a way back.
  if (targetStage < 0) return ChangeScene();
  // Has to be taken before LeaveTent and the assignments below change these values.
  m_kBefore = {PacketProcess::g_iNextScene, MMOActorManager::ms_iNextScenePortal, PacketProcess::ms_bInTent,
               PacketProcess::ms_lTentSeq};
  if (isTent) PacketProcess::LeaveTent();
  MMOActorManager::ms_iNextScenePortal = targetPortal;
  if (!Client::m_RealTimeConnected) {
    // If there was a connection until now, the player stays: the dialog about the broken one is on its way.
    return PacketProcess::g_iChannel == -1 ? ChangeScene() : StayHere();
  }
  PacketProcess::g_iNextScene = targetStage;
  TcpPacketSend::Send_CLIENT_ROOM_CHANGE_REQ(targetStage, PacketProcess::g_iChannel);
}

void MMOPortal::ChangeScene() {
  // From here on there is no return: a late StayHere finds nothing kept and does nothing.
  m_kBefore.reset();
  MMOActorManager::ms_iNowStage = targetStage;
  const std::string scene = MMOGameUtil::GetStageName(targetStage);
  if (scene == "MyRoom") MyRoomEntry::g_strFromScene = "Village";
  SceneChanger::ChangeScene(scene);
}

// --- staying ---

void MMOPortal::StayHere() {
  // Every portal listens for the kept stage, but only one with a pending departure has something
  // to restore.
  if (!m_kBefore) return;
  PacketProcess::g_iNextScene = m_kBefore->iNextScene;
  MMOActorManager::ms_iNextScenePortal = m_kBefore->iNextScenePortal;
  PacketProcess::ms_bInTent = m_kBefore->bInTent;
  PacketProcess::ms_lTentSeq = m_kBefore->lTentSeq;
  m_kBefore.reset();
  AsyncUpdate::StopActionCheckTime();
  VillageFade::In();
  Reset();
}

void MMOPortal::Reset() {
  m_bChange = false;
  m_kTimer.Reset();
  MMOActorController::SetEnable(true);
}

// --- home ---

void MMOPortal::GoMyRoom() {
  // Passes a static function, so the way home doesn't depend on a portal that still exists.
  if (VillageFade::Exists()) VillageFade::Out(GoMyRoomReal);
}

void MMOPortal::GoMyRoomReal() {
  PacketProcess::LeaveTent();
  MyRoomEntry::g_strFromScene = "Village";
  SceneChanger::ChangeScene("MyRoom");
}

}  // namespace client
