/*
 * Leads the player into the land of blocks and out again, and keeps the list of actors in step
 * with the room. ProcessStart does the loading in a fixed order: tables, pools, the room if there
 * is a network, the world, and the player last. A lost connection starts a countdown that ends in
 * OnButtonExitOK unless SetMyUserIndex stops it first. PacketProcess::g_iMMOGameRoomID ties the
 * parts together: -1 means no room, and both the login and the countdown go by it.
 */
#include "games/voxel/match/voxel_world_game_manager.h"

#include "engine/core/text.h"
#include "engine/physics/physics.h"
#include "engine/scene/description.h"
#include "foundation/callbacks.h"
#include "foundation/effects/cache_manager.h"
#include "foundation/effects/game_fx_player.h"
#include "foundation/object_pooling_manager.h"
#include "foundation/sound/sound_manager.h"
#include "foundation/sound/sound_object_manager.h"
#include "games/voxel/actors/voxel_world_actor_manager.h"
#include "games/voxel/actors/voxel_world_game_player.h"
#include "games/voxel/match/panel_voxel_world_hud.h"
#include "games/voxel/match/string_ids.h"
#include "games/voxel/match/voxel_world_loading_ui.h"
#include "games/voxel/world/block_voxel_world.h"
#include "games/voxel/world/chunk_area.h"
#include "net/socket/async_update.h"
#include "net/socket/client_info.h"
#include "net/socket/packet_process.h"
#include "net/socket/tcp_packet_send.h"
#include "net/socket/village_receiver.h"
#include "net/web/recv_global_data.h"
#include "records/mmo_resource_table_manager.h"
#include "shell/scene_changer.h"
#include "tables/string_manager.h"
#include "ui/show_object.h"
#include "ui/window_manager.h"
#include "village/common/village_fade.h"
#include "village/signs/mmo_toast.h"

// The way in and out, and the room. What happens in the land stands in voxel_world_game_manager_land.cpp.
namespace client {
namespace {

constexpr float kToastTime = 2;
constexpr float kLongestOffline = 14;  // the server keeps a player's place a second longer

void LeaveAfterDialog(VoxelWorldGameManager& kGame, ePopupType eType, std::int64_t lMessage) {
  // The dialog can stay open longer than the game lives, so the answer is bound through IfAlive.
  // If no dialog opens there is nobody to ask, and the game is left at once.
  const auto leave = IfAlive(&kGame, &VoxelWorldGameManager::OnButtonExitOK);
  if (!WindowManager::OpenDialogPopup(eType, lMessage, leave)) kGame.OnButtonExitOK();
}

}  // namespace

void VoxelWorldGameManager::describe(engine::Description& d) {
  using C = VoxelWorldGameManager;
  d.field("m_bNetworkConnect", &C::m_bNetworkConnect).field("m_iMapID", &C::m_iMapID);
  d.field("m_iRandomSeed", &C::m_iRandomSeed).field("m_fGravity", &C::m_fGravity);
  d.field("m_fWorldUpdateTime", &C::m_fWorldUpdateTime).field("m_strBGM", &C::m_strBGM);
  d.field("m_kLoadingUI", &C::m_kLoadingUI).field("m_transBlockSelect", &C::m_transBlockSelect);
  d.field("m_kWorld", &C::m_kWorld).field("m_kHUD", &C::m_kHUD);
  d.operation("OnButtonExit", &C::OnButtonExit);
}

void VoxelWorldGameManager::onCreate() {
  // ProcessLogin waits for this to change, so a number left from an earlier room would let it
  // through without an answer.
  PacketProcess::g_iMMOGameRoomID = -1;
  ms_bTryConnected = false;
  // Kept aside for the stay here and put back in onDestroy, so that the next scene finds the
  // portal it had before.
  m_iActorManagerReturnPortalTargetIndex = VillageReceiver::ms_iNextScenePortal;
  AsyncUpdate::DisableRealTimeNetwork(true);
  const bool hasAccount = RecvGlobalData::Instance().m_lSession != 0;
  if (!hasAccount && m_bNetworkConnect) ClientInfo::DefaultSetting();
  // A session turns the network on even where the scene has it off. Without a session the scene's
  // own setting counts, and ClientInfo gets its defaults above.
  m_bNetworkConnect = m_bNetworkConnect || hasAccount;
  // The field holds the strength as a positive number: 10 becomes -10 on the y axis, which is
  // down.
  engine::Physics::of(world()).setGravity({0, -m_fGravity, 0});
  SoundObjectManager::Instance().Init();
  m_kLoadingUI->ShowLoading(true);
  ShowObject(m_transBlockSelect, false);
}

void VoxelWorldGameManager::onDestroy() {
  VoxelWorldDataManager::Clear();
  GameFXPlayer::Instance().Clear();
  PacketProcess::g_iMMOGameRoomID = -1;
  AsyncUpdate::GiveUp();
  VillageReceiver::ms_iNextScenePortal = m_iActorManagerReturnPortalTargetIndex;
  ObjectPoolingManager::ClearPool();
}

VoxelWorldActorManager* VoxelWorldGameManager::GetActors() { return VoxelWorldActorManager::Instance(); }

// Null as long as there are no actors or no player, and also if the player is of another class.
// Callers have to check it.
VoxelWorldGamePlayer* VoxelWorldGameManager::GetOwnPlayer() {
  const VoxelWorldActorManager* actors = GetActors();
  return actors ? dynamic_cast<VoxelWorldGamePlayer*>(actors->GetPlayer()) : nullptr;
}

bool VoxelWorldGameManager::IsOwn(std::int64_t lIdx) { return lIdx == RecvGlobalData::Instance().m_lIdx; }

// --- the way in ---

engine::Routine VoxelWorldGameManager::ProcessStart() {
  AsyncUpdate::StopActionCheckTime();
  MMOResourceTableManager::Instance().Initialize();
  SoundManager::StopENVAll();
  SoundManager::PlayBGM_MMO(m_strBGM, false);
  // Before the pools, which take their list of things to load from these tables.
  VoxelWorldDataManager::Init(GetTables());
  OnTablesLoaded();
  co_await ProcessPools();
  if (m_bNetworkConnect) co_await ProcessLogin();
  co_await ProcessWorld();
  CreatePlayer();
  VoxelActor* player = GetPlayer();
  if (player == nullptr) co_return engine::logError("The land of blocks has no player");
  // Set only when the player is known to exist, because OnRecvConnectionCheck uses him without a
  // check once this is true.
  m_bLoaded = true;
  OnLoginPlayer(*player);
  // Tells the server last, when the world and the player are there to receive what the room sends.
  if (m_bNetworkConnect) TcpPacketSend::Send_MMOGAME_READY_REQ(true);
  OnLoadingComplete();
}

engine::Routine VoxelWorldGameManager::ProcessPools() {
  m_kLoadingUI->SetLoadingTitle(StringManager::GetString(string_id::LoadingThings), true);
  GameFXPlayer::Instance().Clear();
  CacheManager* pools = CacheManager::Instance();
  pools->CacheAsync(VoxelWorldDataManager::Instance()->GetCacheList());
  for (; !pools->IsDone(); co_await engine::nextFrame()) m_kLoadingUI->SetLoadingProgress(pools->GetProgress());
}

// Asks for a room, and once more on each connection that takes the place of a broken one.
engine::Routine VoxelWorldGameManager::ProcessLogin() {
  m_kLoadingUI->SetLoadingTitle(StringManager::GetString(string_id::Connecting), false);
  AsyncUpdate* pump = AsyncUpdate::Instance();
  AsyncUpdate::ms_bUpdatePause = false;
  pump->StartAsync(eConnectTarget::MMOGame);
  // Starts the countdown before there is any connection. The class is named in the call, so it is
  // this version that runs and not one of a derived class.
  VoxelWorldGameManager::OnDisconnect();  // a server that can't even be reached keeps nobody here, either
  for (; PacketProcess::g_iMMOGameRoomID == -1; co_await engine::nextFrame()) {
    if (ms_bTryConnected) continue;
    // A request that couldn't be sent leaves the flag false, so the next frame tries again. Once
    // sent, the loop just waits for the room's number, unless the flag is cleared in the meantime.
    ms_bTryConnected = TcpPacketSend::Send_MMOGAME_CONNECT_REQ(engine::Vec3(0), engine::kNoRotation, 0);
    if (ms_bTryConnected) AsyncUpdate::StartActionCheckTime();  // a server that stays silent counts as lost
  }
  AsyncUpdate::StopActionCheckTime();
}

engine::Routine VoxelWorldGameManager::ProcessWorld() {
  m_kLoadingUI->SetLoadingTitle(StringManager::GetString(string_id::MakingWorld), true);
  m_kWorld->m_iMapID = m_iMapID;
  ChunkArea& area = m_kWorld->m_kArea;
  // Who is alone there may go as far as he likes.
  if (!m_bNetworkConnect) area = {area.chunkDrawingRange, area.underworldScale};
  m_kWorld->CreateWorld(m_iRandomSeed);
  for (; !m_kWorld->IsWorldCreated(); co_await engine::nextFrame()) {
    m_kLoadingUI->SetLoadingProgress(m_kWorld->GetProgress());
  }
}

void VoxelWorldGameManager::OnLoadingComplete() {
  m_kLoadingUI->ShowLoading(false);
  run(CheckIfShouldLoadNextPosition());
  VillageFade::In();
  // Control comes last, so the player can't act behind the loading screen.
  GetActors()->EnableControlExecute(true);
}

// --- the way out ---

void VoxelWorldGameManager::OnButtonExit() {
  LeaveAfterDialog(*this, ePopupType::Popup_Yesno, string_id::AskLeaveGame);
}

void VoxelWorldGameManager::OnButtonExitOK() {
  // Lifts a pause that may still hold, before the connection is given up.
  AsyncUpdate::ms_bUpdatePause = false;
  AsyncUpdate::GiveUp();
  WindowManager::CloseDialoguePopup(false);
  // The flag is copied into the callback, which therefore needs nothing of this object when the
  // fade is over.
  VillageFade::Out([bNetwork = m_bNetworkConnect] {
    if (bNetwork) SceneChanger::ChangeScene("ServerConnect");
  });
}

// --- the room ---

VoxelActor* VoxelWorldGameManager::GetPlayer() { return GetOwnPlayer(); }

VoxelActor* VoxelWorldGameManager::GetActor(std::int64_t lIdx) {
  // The player himself is never returned, so what the room says about his index isn't applied to
  // him as to a remote actor. CreateRemoteActor likewise makes no second figure of him.
  return GetActors() && !IsOwn(lIdx) ? GetActors()->GetActor(lIdx) : nullptr;
}

VoxelActor* VoxelWorldGameManager::CreateRemoteActor(const message::RoomUser& kUser) {
  return GetActors() && !IsOwn(kUser.idx) ? GetActors()->CreateRemoteActor(kUser) : nullptr;
}

void VoxelWorldGameManager::DeleteAllActor() {
  if (GetActors()) GetActors()->DeleteAllActor();
}

// Each answer about a room brings it, so the connection stands again.
void VoxelWorldGameManager::SetMyUserIndex(std::int32_t iIndex) {
  m_processOnDisconnect.stop();
  m_iMyUserIndex = iIndex;
  // On the first login there is no player yet; the index stays in m_iMyUserIndex.
  if (VoxelWorldGamePlayer* player = GetOwnPlayer()) player->SetUserIndex(iIndex);
}

// The time until the game gives up counts from the first loss, however often the connection is tried again.
void VoxelWorldGameManager::OnDisconnect() {
  // A second loss doesn't start the time anew: lost at 0 and again at 10 seconds, the game still
  // gives up at 14.
  if (!m_processOnDisconnect.running()) m_processOnDisconnect = run(ProcessOnDisconnect());
}

engine::Routine VoxelWorldGameManager::ProcessOnDisconnect() {
  // Who has no place yet loses none while the device is put aside.
  const bool hasPlace = PacketProcess::g_iMMOGameRoomID != -1;
  co_await (hasPlace ? engine::waitRealSeconds(kLongestOffline) : engine::waitSeconds(kLongestOffline));
  if (!CanStayOffline()) OnButtonExitOK();
}

void VoxelWorldGameManager::OnRecvConnectionCheck(std::int32_t, std::int64_t) {
  // An answer can come while the world is still being made, when there is no player to pass on.
  if (m_bLoaded) OnLoginPlayer(*GetPlayer());
}

void VoxelWorldGameManager::OnRecvConnectionCheckFail() {
  LeaveAfterDialog(*this, ePopupType::Popup_OK, string_id::RoomIsGone);
}

void VoxelWorldGameManager::OnLoginPlayer(VoxelActor& kActor) {
  // The cast isn't checked, so every actor passed in must derive from VoxelWorldActorBase.
  const auto& actor = static_cast<VoxelWorldActorBase&>(kActor);
  if (IsOwn(actor.GetIdx())) return;
  MMOToast::Toast(engine::fill(StringManager::GetString(string_id::PlayerJoined), {actor.GetName()}), kToastTime);
}

void VoxelWorldGameManager::OnLogoutPlayer(std::int64_t lIdx) {
  const VoxelWorldActorBase* actor = GetActors() ? GetActors()->GetActor(lIdx) : nullptr;
  if (actor == nullptr) return;
  // The name is read before DeleteActor, after which the pointer must not be used.
  MMOToast::Toast(engine::fill(StringManager::GetString(string_id::PlayerLeft), {actor->GetName()}), kToastTime);
  GetActors()->DeleteActor(lIdx);
}

}  // namespace client
