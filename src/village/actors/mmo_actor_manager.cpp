/*
 * Carries a stage from loading to leaving: onCreate empties the static registries and fills them
 * from the scene's lists, then ProcessStart loads the tables and lets EnterStage bring the player
 * in, through the server or offline. The spawn methods turn the portal index, or the pose left by
 * KeepPosition, into the place where the avatar appears and the one it walks to. The action button
 * tries a button in reach, then a local prop, then a jump. Registries and the avatar's reference
 * are static, so they outlast one manager and have to be emptied between stages.
 */
#include "village/actors/mmo_actor_manager.h"

#include <cmath>
#include <glm/geometric.hpp>

#include "engine/core/random.h"
#include "engine/navigation/navigation.h"
#include "engine/physics/physics.h"
#include "engine/render/assets.h"
#include "engine/scene/description.h"
#include "fixed/frame_timer.h"
#include "foundation/sound/sound_manager.h"
#include "foundation/sound/sound_object_manager.h"
#include "net/socket/async_update.h"
#include "net/socket/client.h"
#include "net/socket/packet_process.h"
#include "net/socket/tcp_packet_send.h"
#include "records/mmo_resource_table_manager.h"
#include "shell/bundles/bundle_manager.h"
#include "shell/service_manager.h"
#include "tables/game_table_data_loader.h"
#include "village/actors/mmo_actor_controller.h"
#include "village/actors/mmo_actor_local_player.h"
#include "village/actors/mmo_actor_net_prop.h"
#include "village/actors/mmo_area_index_checker.h"
#include "village/actors/mmo_local_prop.h"
#include "village/actors/mmo_prop_button.h"

namespace client {

void MMOActorManager::describe(engine::Description& d) {
  using C = MMOActorManager;
  d.field("viewerActorTemplate", &C::viewerActorTemplate);
  d.field("actorNameTemplate", &C::actorNameTemplate).field("actorNameTemplate2", &C::actorNameTemplate2);
  d.field("actorSpeechTemplate", &C::actorSpeechTemplate);
  d.field("listProp", &C::listProp).field("listLocalProp", &C::listLocalProp);
  d.field("listPortalTarget", &C::listPortalTarget);
  d.field("templateDices", &C::templateDices).field("templateProjectiles", &C::templateProjectiles);
  d.field("FootArea", &C::FootArea).field("IsCreateNameUI", &C::IsCreateNameUI);
  d.field("bgmDayName", &C::bgmDayName).field("bgmNightName", &C::bgmNightName);
  d.field("m_HeroSpawnFX", &C::m_HeroSpawnFX).field("m_fLimitHeight", &C::m_fLimitHeight);
}

// --- from the scene's start to its end ---

void MMOActorManager::onCreate() {
  // Where Init fails nothing shared is touched, since the registries are static and may be in use
  // already.
  if (!Init()) return;
  FrameTimer::SetFrameTick(true);  // a match for two, left by its line's end, has its own
  // Terminate leaves the local props and the buttons in their lists, so all five are emptied here
  // before the scene's own go in. A button registered earlier than this is lost.
  ms_mapPlayers.clear();
  ms_mapTents.clear();
  ms_listNetProp.clear();
  ms_listLocalProp.clear();
  ms_listPropButton.clear();
  for (const auto& prop : listProp) AddMMOActorNetProp(prop.get());
  for (const auto& prop : listLocalProp) AddMMOLocalProp(prop.get());
  if (FootArea) FootArea->Init();
  SoundObjectManager::Instance().Init();
}

void MMOActorManager::onStart() { run(ProcessStart()); }

void MMOActorManager::Terminate() {
  // CreateLocalPlayerActor does nothing while this is set, so the next stage needs it empty.
  ms_kLocalPlayer.reset();
  ms_mapPlayers.clear();
  ms_mapTents.clear();
  ms_listNetProp.clear();
  SoundObjectManager::Instance().ClearObject();
}

engine::Routine MMOActorManager::ProcessStart() {
  ms_fLimitHeight = m_fLimitHeight;
  ClearUnusedResources();
  AsyncUpdate::StopActionCheckTime();
  co_await BundleManager::Initialize();
  // The flag is static: a stage that finds it set goes on without loading or waiting.
  if (!GameTableDataLoader::ms_bDone) GameTableDataLoader::Instance().RealStart();
  while (!GameTableDataLoader::ms_bDone) co_await engine::nextFrame();
  MMOResourceTableManager::Instance().Initialize();
  co_await engine::nextFrame();
  AsyncUpdate::ms_bUpdatePause = false;
  engine::Physics::of(world()).setGravity(CommonActorUnitValue::g_vGravity);
  EnterStage();
  co_await engine::endOfFrame();
  m_bStartEnd = true;
  // A function rather than a value: online the avatar comes with the server's answer, later than
  // this line, so the reference must be read when it is asked for.
  run(AsyncUpdate::GoHomeUnless([] { return static_cast<bool>(ms_kLocalPlayer); }));
}

// The server's answer makes the avatar.
void MMOActorManager::EnterStage() {
  // Channel -1 marks the first entry. Without a connection that means playing offline, while a
  // later entry asks to reconnect; with one, the first entry sends the first-info request and a
  // later one reports that loading is complete.
  const bool first = PacketProcess::g_iChannel == -1;
  if (!Client::m_RealTimeConnected) {
    if (first) return EnterOffline();
    // The line broke on the way here, and the dialog about it went with the last scene.
    if (AsyncUpdate* pump = AsyncUpdate::Instance()) pump->OpenReConnectPopup(false);
    return;
  }
  // CreateLocalPlayerActor falls back on the same pose, so the server hears where the avatar will
  // really appear.
  const message::Pose spawn = GetSpawnPos2();
  if (first) {
    if (ms_iNowStage == -1) ms_iNowStage = 0;
    return TcpPacketSend::Send_CLIENT_FIRST_INFO_REQ(spawn.position, spawn.rotation, ms_iNowStage, -1, -1);
  }
  TcpPacketSend::Send_CLIENT_LOADING_COMPLETE_REQ(spawn.position, spawn.rotation);
  // With 30 per cent, rolls of 1 to 29 go on to the advertisement and 30 or more return; at 0 or 1
  // it never comes.
  if (engine::Random::shared().range(1, 100) >= Advertisements::ms_iInterstiPercent) return;
  if (ServiceManager* services = ServiceManager::Instance()) services->Show_Intersiti();
}

void MMOActorManager::EnterOffline() {
  CreateLocalPlayerActor(PacketProcess::g_lIdx);
  SetActiveAll_MMOActorNetProp(true);
  PlayBGM(true);
  // The avatar appears at GetSpawnPos2 and walks from there; without a template there is none,
  // hence the check.
  if (ms_kLocalPlayer) ms_kLocalPlayer->SetAgentTargetPos(GetSpawnPos().position, false);
}

void MMOActorManager::SendLoadingComplete() {
  DeleteAll();
  if (!ms_kLocalPlayer) return;
  // The seat is left first, so that the pose sent is read after LeaveSeat has run.
  ms_kLocalPlayer->LeaveSeat();
  TcpPacketSend::Send_CLIENT_LOADING_COMPLETE_REQ(ms_kLocalPlayer->GetRenderPos(), ms_kLocalPlayer->GetRotation());
}

void MMOActorManager::ClearUnusedResources() {
  engine::dropUnusedAssets();
  // CreatePlayerActor measures both limits from here, the count of players and the time.
  m_iLoadedPlayerCount = 0;
  m_fLastResourceClearTime = engine::Clock::current().preciseTime();
}

void MMOActorManager::PlayBGM(bool bDay) {
  const std::string& name = bDay ? bgmDayName : bgmNightName;
  if (!name.empty()) SoundManager::PlayBGM_MMO(name, true);
}

// --- where the avatar begins ---

engine::SceneObject* MMOActorManager::GetPortalTarget(int iIndex) const {
  // Tested as a signed number: -1 cast to size_t first would become a huge index.
  const bool inside = iIndex >= 0 && iIndex < static_cast<int>(listPortalTarget.size());
  return inside ? listPortalTarget[static_cast<std::size_t>(iIndex)].get() : nullptr;
}

message::Pose MMOActorManager::GetSpawnPos(int iIndex) const {
  const engine::SceneObject* target = GetPortalTarget(iIndex);
  return target ? message::Pose{target->position(), target->localRotation()} : message::Pose{};
}

message::Pose MMOActorManager::GetSpawnPos() const {
  // With no portal chosen (-1) this takes the first target, where GetSpawnPos2 takes the kept
  // pose.
  return GetSpawnPos(ms_iNextScenePortal == -1 ? 0 : ms_iNextScenePortal);
}

// Inside the portal that it came through: from there it walks out.
message::Pose MMOActorManager::GetSpawnPos2() const {
  if (ms_iNextScenePortal == -1) return ms_kKeptPose.value_or(message::Pose{});
  const engine::SceneObject* target = GetPortalTarget(ms_iNextScenePortal);
  const engine::SceneObject* portal = target ? target->parent() : nullptr;
  // Only a parent named as a portal is a place to walk out of; otherwise the avatar appears on the
  // target itself.
  if (!portal || portal->name().find("Portal_") == std::string::npos) return GetSpawnPos(ms_iNextScenePortal);
  return {portal->position(), portal->localRotation()};
}

// All who arrive come out of the same portal and would stand inside each other, so each walks on to a place of its own:
// beyond the portal, with nothing in between.
engine::Vec3 MMOActorManager::GetPlaceAround(const engine::Vec3& vTarget) const {
  constexpr std::uint64_t kPlaces = 12;
  constexpr float kRadius = 1.2f, kBeyond = 0.8f, kTurn = 137.5f, kSlack = 0.1f;
  const engine::Vec3 way = ms_kLocalPlayer ? vTarget - ms_kLocalPlayer->GetRenderPos() : engine::Vec3(0);
  const engine::Vec3 middle = vTarget + engine::flatDirection(way) * kBeyond;
  for (std::uint64_t i = 0; i < kPlaces; ++i) {
    // The user's number picks the first place to try, the rest follow in a ring: 29 begins at 5,
    // goes up to 11 and then from 0 to 4. The unsigned cast keeps the remainder from being
    // negative.
    const auto number = static_cast<float>((static_cast<std::uint64_t>(PacketProcess::g_lIdx) + i) % kPlaces);
    // The root spreads the places evenly over the disc instead of crowding its middle: number 0
    // lies about 0.24 from the centre, 5 about 0.81 and 11 about 1.17. Turning 137.5 degrees per
    // number keeps neighbours in the count apart.
    const float radius = kRadius * std::sqrt((number + 0.5f) / static_cast<float>(kPlaces));
    const engine::Vec3 place = middle + engine::angleAxis(number * kTurn, engine::kUp) * engine::kForward * radius;
    const engine::NavPath path = engine::Navigation::of(world()).findPath(vTarget, place);
    // A path longer than the straight line by more than the slack goes round something, so that
    // place is passed over. If all twelve fail, the target itself is the answer.
    const bool straight = path.length() <= glm::distance(vTarget, place) + kSlack;
    if (path.status == engine::NavPath::Status::Complete && straight) return path.corners.back();
  }
  return vTarget;
}

void MMOActorManager::KeepPosition() {
  PacketProcess::g_iNextScene = ms_iNowStage;
  if (ms_kLocalPlayer) {
    // Turned half round, so that the avatar comes back with its face the other way from when it
    // went in. Without an avatar the pose kept before stays.
    ms_kKeptPose = {ms_kLocalPlayer->GetRenderPos(),
                    ms_kLocalPlayer->GetRenderRot() * engine::angleAxis(180, engine::kUp)};
  }
  ms_iNextScenePortal = 0;
}

// --- the action button ---

MMOPropButton* MMOActorManager::GetButtonInReach() {
  if (!ms_kLocalPlayer) return nullptr;
  const engine::Vec3 pos = ms_kLocalPlayer->GetRenderPos();
  for (const auto& button : ms_listPropButton) {
    if (!button) continue;
    // Height is left out, and the first button in order of registration wins, not the nearest.
    if (glm::length(engine::flat(button->object().position() - pos)) <= button->m_fExcuteDistance) return button.get();
  }
  return nullptr;
}

void MMOActorManager::ClickMMOActionButton() {
  MMOActorController* controller = MMOActorController::Instance();
  if (!ms_kLocalPlayer || !controller) return;
  if (MMOPropButton* button = GetButtonInReach()) return button->Excute();
  if (!controller->LocalPropForActionButton(true)) controller->Jump();
}

// A jump doesn't count: with neither button nor prop this says false, though a click would still
// call Jump.
bool MMOActorManager::CheckEnableClickMMOActionButton() const {
  if (GetButtonInReach()) return true;
  MMOActorController* controller = MMOActorController::Instance();
  return controller && controller->LocalPropForActionButton(false);
}

}  // namespace client
