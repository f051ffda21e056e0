/*
 * Runs the player's room as a set of transitions: arriving by the door or out of the console, and
 * leaving by either. ProcessStart picks the arrival from g_strFromScene, which the scene before
 * has set. Begin and End frame a transition: m_bEvent keeps a second one from starting, and
 * m_bBlocked holds steering, menu and back key. The two are separate because some transitions
 * return the controls earlier. Leaving ends in a fade whose callback changes the scene.
 */
#include "village/room/my_room.h"

#include <cmath>
#include <utility>

#include "engine/animation/clip_player.h"
#include "engine/physics/physics.h"
#include "engine/scene/description.h"
#include "engine/scene/scene_object.h"
#include "foundation/callbacks.h"
#include "foundation/sound/sound_manager.h"
#include "net/socket/async_update.h"
#include "net/web/chosen_play.h"
#include "net/web/recv_global_data.h"
#include "net/web/string_ids.h"
#include "shell/fade_scene.h"
#include "shell/scene_changer.h"
#include "shell/service_manager.h"
#include "tables/string_manager.h"
#include "ui/show_object.h"
#include "ui/window_manager.h"
#include "village/actors/mmo_actor_controller.h"
#include "village/actors/mmo_actor_local_player.h"
#include "village/actors/mmo_actor_manager.h"
#include "village/actors/mmo_actor_pet_base.h"
#include "village/actors/mmo_local_prop.h"
#include "village/actors/mmo_prop_button.h"
#include "village/actors/target_attach_camera.h"
#include "village/hud/mmo_chat_box.h"
#include "village/hud/mmo_top_menu.h"
#include "village/hud/panel_channel.h"
#include "village/signs/mmo_user_name.h"

namespace client {
namespace {

constexpr const char* kDoorOpen = "FXAnim_MyRoom_Door_Open";
constexpr const char* kDoorClose = "FXAnim_MyRoom_Door_Close";

bool IsLoggedIn() { return !RecvGlobalData::Instance().m_strID.empty(); }

MMOActorLocalPlayer* Player() { return MMOActorManager::ms_kLocalPlayer.get(); }

// The manager dresses the avatar before anyone sees it, and the camera looks at it.
bool IsStageReady() {
  const TargetAttachCamera* camera = TargetAttachCamera::Instance();
  // A scene without a manager has no player to wait for, and one without a camera needs no
  // placing.
  return (Player() || !MMOActorManager::Instance()) && (!camera || camera->IsPlaced());
}

void ShowPlayersName(bool bShow) {
  if (MMOUserName* name = Player() ? Player()->GetNamePlate() : nullptr) name->Active(bShow);
}

void PlaySound(const char* strName) { SoundManager::PlayMMOSFX(strName, 0); }

void CloseBags() {
  WindowManager::CloseInventory(false);
  WindowManager::ClosePetInventory(false);
}

// Where there is no way he is simply there.
void WalkTo(const engine::Ref<engine::SceneObject>& transTarget) {
  if (!Player() || !transTarget) return;
  // The second argument aside, a false return means that no path was found, and he is put at the
  // target directly.
  if (!Player()->SetAgentTargetPos(transTarget->position(), false)) Player()->SetPosImm3(transTarget->position());
}

}  // namespace

void MyRoom::describe(engine::Description& d) {
  d.field("m_kFade", &MyRoom::m_kFade).field("m_kDoor", &MyRoom::m_kDoor).field("m_kGame", &MyRoom::m_kGame);
  d.field("m_kGameButton", &MyRoom::m_kGameButton).field("m_bWarpActorFreeze", &MyRoom::m_bWarpActorFreeze);
  d.field("m_fWarpTime", &MyRoom::m_fWarpTime).field("m_fWarpDelaySec", &MyRoom::m_fWarpDelaySec);
  d.field("m_fWarpDuration", &MyRoom::m_fWarpDuration).field("m_fGameJumpPower", &MyRoom::m_fGameJumpPower);
  d.field("m_transWarpOutDir", &MyRoom::m_transWarpOutDir).field("m_fWarpOutPower", &MyRoom::m_fWarpOutPower);
  d.field("m_objNavLinkOutback", &MyRoom::m_objNavLinkOutback);
  d.field("m_transEnterStartPos", &MyRoom::m_transEnterStartPos);
  d.field("m_transEnterEndPos", &MyRoom::m_transEnterEndPos).field("m_kPetCusion", &MyRoom::m_kPetCusion);
  d.operation("OutMyRoom", &MyRoom::OutMyRoom).operation("PlayGameBoy", &MyRoom::PlayGameBoy);
  d.operation("OnSelectGame", &MyRoom::OnSelectGame).operation("OnDeselectGame", &MyRoom::OnDeselectGame);
}

void MyRoom::onCreate() {
  Panel_Channel::ms_bChangeComplete = true;
  // The way through the door is closed except while somebody walks in or out.
  ShowObject(m_objNavLinkOutback, false);
  if (!IsLoggedIn()) return;
  const bool fromLobby = g_strFromScene == "Lobby";
  const auto& place = fromLobby ? m_transWarpOutDir : m_transEnterStartPos;
  // Without a scene before this one or without a marker, the spawn position is left alone.
  if (g_strFromScene.empty() || !place) return;
  MMOActorManager::g_transSpawnPosition = message::Pose{place->position(), place->rotation()};
  // Lights the console he is about to come out of; ProcessFromLobby puts it out again.
  if (fromLobby) OnSelectGame();
}

// The back key's locks and the place to begin at outlive the scene.
void MyRoom::onDestroy() {
  Block(false);
  MMOActorManager::g_transSpawnPosition.reset();
}

// Behind the curtain until the arrival can begin; the player has the room once it is over.
engine::Routine MyRoom::ProcessStart() {
  // Locks the controls for the start. Each arrival below has to release them, by End or, in
  // ProcessEnter, step by step.
  Begin();
  SceneChanger::SetStartScene("MyRoom");
  ServiceManager* services = ServiceManager::Instance();
  if (services) services->InitIAP();
  MMOActorManager::ms_iNowStage = 0;
  AsyncUpdate::DisableRealTimeNetwork(true);
  SoundManager::StopENVAll();
  co_await engine::waitSeconds(0.5f);
  // The arrivals need the player, and the curtain must not open before the camera is in place.
  co_await engine::waitUntil(IsStageReady);

  // Takes the name and clears it, so that it serves for one arrival.
  const std::string from = std::exchange(g_strFromScene, {});
  // ProcessFromLobby uses the marker without a test of its own, so it is tested here. If something
  // is missing, the room simply starts with End.
  const bool fromLobby = from == "Lobby" && IsLoggedIn() && Player() && m_transWarpOutDir;
  if (fromLobby) {
    // Done while the curtain is still closed, so that he isn't seen standing there before he comes
    // out.
    Player()->DoWarpOutReady(m_transWarpOutDir->position());
    ShowPlayersName(false);
  } else if (from == "Village" && IsLoggedIn()) {
    // The walk starts together with the fade, whereas the way out of the console waits for the
    // fade's end.
    run(ProcessEnter());
  } else {
    End();
  }
  Fade(true, [room = engine::Ref<MyRoom>(this), fromLobby] {
    // The fade may end after the room has gone, hence the Ref.
    if (room && fromLobby) room->run(room->ProcessFromLobby());
  });
  // Asked for again, because the pointer from above dates from before the waits.
  if ((services = ServiceManager::Instance())) {
    services->Req_Banner(false);
    services->Load_Intersiti();
  }
  MMOChatBox::SendChatLogData();
  if (!g_bTellLost) co_return;
  co_await engine::waitUntil([this] { return !m_bBlocked; });  // else the back key couldn't close it
  g_bTellLost = false;
  WindowManager::OpenWaitingDialog(StringManager::GetString(string_id::ConnectionLost), {});
}

// --- transitions ---

bool MyRoom::Begin() {
  // A refused caller must not call End, as the running transition still owns the lock.
  if (m_bEvent) return false;
  m_bEvent = true;
  Block(true);
  return true;
}

void MyRoom::End() {
  Block(false);
  m_bEvent = false;
}

void MyRoom::Block(bool bBlock) {
  // A repeated call with the same value does nothing. ProcessLeave has already released the lock
  // when onDestroy comes, and the back key isn't enabled twice.
  if (std::exchange(m_bBlocked, bBlock) == bBlock) return;
  MMOActorController::SetEnable(!bBlock);
  if (auto* menu = MMOTopMenu::Instance()) bBlock ? menu->SetDisableButton() : menu->SetEnableButton();
  bBlock ? WindowManager::DisableEscape() : WindowManager::EnableEscape();
}

// Without a fade the end callback runs at once, so a change of scene doesn't depend on the
// curtain.
void MyRoom::Fade(bool bIn, const CommonCallBack& funcEnd) { m_kFade ? m_kFade->SetFade(bIn, funcEnd) : funcEnd(); }

void MyRoom::PlayDoor(const char* strClip, const char* strSound) {
  if (m_kDoor) m_kDoor->play(strClip);
  if (strSound) PlaySound(strSound);
}

engine::Routine MyRoom::ProcessEnter() {
  PlayDoor(kDoorOpen, "Open5");
  // Must be open before WalkTo looks for a path, since the path leads through the door.
  ShowObject(m_objNavLinkOutback, true);
  WalkTo(m_transEnterEndPos);
  co_await engine::nextFrame();
  MMOActorPetBase* pet = Player() ? Player()->GetPet() : nullptr;
  if (pet) pet->FireEvent({eMMOActorPetEvent::Ride, m_kPetCusion.get()});
  while (Player() && Player()->IsPathAlive()) co_await engine::nextFrame();
  ShowObject(m_objNavLinkOutback, false);
  // No sound here; it follows 0.1 seconds later, when the door has had time to move.
  PlayDoor(kDoorClose, nullptr);
  // He can steer from here on, but m_bEvent holds back a new transition until the door's sound has
  // played.
  Block(false);
  co_await engine::waitSeconds(0.1f);
  PlaySound("Open4");
  m_bEvent = false;
}

void MyRoom::OutMyRoom() {
  if (m_bEvent) return;
  // Without a login there is no walk to the door, just the fade.
  if (!IsLoggedIn()) return GotoVillage();
  CloseBags();
  if (Begin()) run(ProcessLeave());
}

engine::Routine MyRoom::ProcessLeave() {
  // Ends a walk in progress, which would otherwise go on while the door opens.
  if (Player()) Player()->DoMoveStopAndStopPathFind();
  PlayDoor(kDoorOpen, "Open5");
  co_await engine::waitSeconds(0.5f);
  ShowObject(m_objNavLinkOutback, true);
  WalkTo(m_transEnterStartPos);
  // The curtain closes while he is still walking.
  GotoVillage();
  // Frees the menu and the back key. m_bEvent stays set, so neither the door nor the console can
  // start anything during the fade.
  Block(false);
  MMOActorController::SetEnable(false);  // he is on his way out
}

void MyRoom::GotoVillage() {
  Fade(false, [] { SceneChanger::ChangeScene("ServerConnect"); });
}

// --- the game console ---

void MyRoom::OnSelectGame() { ShowEffect(0, true); }
void MyRoom::OnDeselectGame() { ShowEffect(0, false); }

void MyRoom::ShowEffect(std::size_t iIndex, bool bShow) {
  // Entry 0 is the highlight and entry 1 the one who has gone in. A shorter list just lacks the
  // effect.
  if (iIndex < m_kGame.size()) ShowObject(m_kGame[iIndex], bShow);
}

void MyRoom::PlayGameBoy() {
  if (m_bEvent) return;
  // The jump needs a player and the console; without them, or without a login, the lobby comes
  // directly.
  if (!IsLoggedIn() || !Player() || !m_kGameButton) return GotoLobby();
  CloseBags();
  if (!Begin()) return;
  // The nearer he is to the console, the steeper he jumps.
  const engine::Vec3 way = engine::flat(m_kGameButton->object().position() - Player()->GetRenderPos());
  // At the full m_fExcuteDistance the pitch is 70 degrees, at half of it 80, and right at the
  // console 90. The distance is measured flat, without the height.
  const float pitch = engine::lerp(70, 90, 1 - glm::length(way) / m_kGameButton->m_fExcuteDistance);
  Player()->DoJump(engine::normalizedOrZero(way) * m_fGameJumpPower, pitch);
  // Gravity points down and so has a negative y; the sign is turned to get a positive time.
  const float gravity = -engine::Physics::of(world()).gravity().y;
  // Time until he is back at the height he jumped from: a power of 9 at 90 degrees under a gravity
  // of 10 gives 2 * 9 * 1 / 10 = 1.8 seconds.
  run(ProcessPlayGame(2 * m_fGameJumpPower * std::sin(pitch * engine::kDegToRad) / gravity));
}

engine::Routine MyRoom::ProcessPlayGame(float fFlightTime) {
  // With m_fWarpTime at 0.5, a flight of 1.8 seconds is interrupted after 0.9, at its highest
  // point.
  co_await engine::waitSeconds(fFlightTime * m_fWarpTime);
  PlaySound("GamePadInOut");
  // Either can have gone during the wait; the lobby is reached all the same.
  if (!Player() || !m_kGameButton) co_return GotoLobby();
  Player()->DoWarpIn(m_fWarpDuration, m_fWarpDelaySec, m_bWarpActorFreeze, m_kGameButton->object().position(),
                     IfAlive(this, &MyRoom::OnFinishWarpInLobby));
}

void MyRoom::OnFinishWarpInLobby() {
  ShowEffect(1, true);
  // Releases the lock before the scene changes, while m_bEvent stays set and keeps further
  // transitions out.
  Block(false);
  GotoLobby();
  OnDeselectGame();
}

void MyRoom::GotoLobby() {
  ChosenPlay::ms_bFirst = true;
  Fade(false, SceneChanger::GotoLobbyScene);
}

engine::Routine MyRoom::ProcessFromLobby() {
  constexpr float kPitch = 85;
  // End is needed here too, or the room would stay locked.
  if (!Player()) co_return End();
  Player()->SetPosImm3(engine::flat(m_transWarpOutDir->position()));
  // Almost straight up, with a little way forward in the marker's direction.
  Player()->DoJump(m_transWarpOutDir->forward() * m_fWarpOutPower, kPitch);
  PlaySound("GamePadInOut");
  Player()->DoWarpOut(m_fWarpDuration);
  while (Player() && Player()->IsJump()) co_await engine::nextFrame();
  // The name was hidden in ProcessStart and returns once he has landed.
  ShowPlayersName(true);
  OnDeselectGame();
  End();
}

}  // namespace client
