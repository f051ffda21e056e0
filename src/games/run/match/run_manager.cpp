/*
 * Takes the match from the lobby's reservation through loading to its single frames.
 * ReserveUserData and SetReadyData fill a static list that outlives the manager; LoadMatch sizes
 * the pools by it and AddPlayers makes one runner for each entry. PlayMatch awaits the start and
 * then sets up the pad and the HUD for the own runner. From then on Simulate moves runners, actors
 * and camera in a fixed order, while OnSpawnActor and OnDespawnActor keep the lists it walks.
 */
#include "games/run/match/run_manager.h"

#include <algorithm>

#include "engine/core/find.h"
#include "engine/core/log.h"
#include "engine/scene/description.h"
#include "foundation/client_front.h"
#include "foundation/object_pooling_manager.h"
#include "games/run/data/run_cache_util.h"
#include "games/run/data/run_data_manager.h"
#include "games/run/data/run_stage_ids.h"
#include "games/run/data/string_ids.h"
#include "games/run/hud/panel_run_hud.h"
#include "games/run/track/run_camera.h"
#include "lobby/common_game_manager_util.h"
#include "lockstep/play/input_control.h"
#include "lockstep/play/lockstep_manager.h"
#include "lockstep/play/pad_root.h"
#include "lockstep/state_hash.h"
#include "tables/data_manager.h"

namespace client {

void RunManager::describe(engine::Description& d) {
  d.field("LoadingObject", &RunManager::LoadingObject).field("m_kHUD", &RunManager::m_kHUD);
}

// --- from the lobby into the match ---

void RunManager::ReserveUserData(const HeroMap& dicHero) {
  // The list is static, so the entries of an earlier match would otherwise still be in it.
  g_listReserveUserData.clear();
  for (const auto& [player, hero] : dicHero) g_listReserveUserData.emplace_back(player, hero);
}

void RunManager::SetReadyData(const ReadyData& kData) {
  // A player without a reservation is passed over, so ReserveUserData has to come before this.
  auto* user = engine::findBy(g_listReserveUserData, kData.iPlayerID, &RunUserData::GetPlayerID);
  if (user) user->SetParams(kData.iParams);
}

const RunUserData* RunManager::GetUserData(std::int32_t iPlayerID) const {
  return engine::findBy(g_listReserveUserData, iPlayerID, &RunUserData::GetPlayerID);
}

void RunManager::onStart() {
  const RunGlobalData* global = RunDataManager::Instance().GetGlobalData();
  // LoadMatch and AddPlayers use the global data without a null test, and AddPlayers needs at
  // least one difficulty to clamp the level to. Both rely on this check.
  if (global == nullptr || global->DIFFICULTY_DATA.empty()) {
    engine::logError("The run game lacks its tables");
    return ClientFront::current().GotoLobbyScene();
  }
  run(PlayMatch());
}

void RunManager::Terminate() { ObjectPoolingManager::ClearPool(); }

engine::Routine RunManager::PlayMatch() {
  constexpr IFloat kGaugeDelay = IFloat::Zero3;
  PadRoot* pad = PadRoot::Instance();
  if (pad) {
    pad->SetEnableStick(false);
    pad->ShowCButton(false);
  }
  co_await StartMatch(*this, LoadingObject.get(), m_kHUD ? &m_kHUD->object() : nullptr);
  if (!LockStepManager::ms_startGame) co_return;
  // SetUpMyPlayer sets this pointer. It is still null if no reserved user is this device's player
  // or if his runner couldn't be made, and the lines below dereference it.
  if (m_kMyPlayer == nullptr) {
    engine::logError("The own player has no runner");
    co_return ClientFront::current().GotoLobbyScene();
  }
  if (m_kHUD) m_kHUD->ShowReadyItem(*m_kMyPlayer);
  if (pad) {
    pad->ShowCButton(m_kMyPlayer->HasManualSkill());
    pad->EnableCButton(false);
  }
  const FrameTimer timer;
  while (timer.GetElapsedTime() < kGaugeDelay) co_await engine::nextFrame();
  if (m_kHUD) m_kHUD->ShowSP(true);
}

// Also what later stages need: nothing is to be loaded in play.
std::vector<CacheData> RunManager::LoadMatch() {
  // A single game that nobody made a reservation for still gets one runner, with player number 0.
  if (g_listReserveUserData.empty() && LockStepManager::ms_singleGame) {
    g_listReserveUserData.emplace_back(0, eHeroDefine::Zunder);
  }
  const RunGlobalData& global = *RunDataManager::Instance().GetGlobalData();
  std::vector<CacheData> pools = RunCacheUtil::GetAllCacheData(g_listReserveUserData, g_iStageID);
  const auto add = [&pools](std::int32_t iStageID) {
    std::ranges::move(RunCacheUtil::GetStageCacheData(RunUtil::FindStage(iStageID), true), std::back_inserter(pools));
  };
  for (std::int32_t i = 1; i <= global.STAGE_COUNT; ++i) add(i);
  for (std::int32_t i = 0; i < global.BONUS_STAGE_COUNT; ++i) add(global.BONUS_STAGE_START_ID + i);
  add(global.SPECIAL_BONUS_STAGE_ID);
  pools = RunCacheUtil::Join(std::move(pools));
  // Each runner has a track of his own.
  const auto runners = static_cast<std::int32_t>(g_listReserveUserData.size());
  for (CacheData& pool : pools) {
    // For two runners, a block pool that starts with 30 and may hold 50 gets min(30 * 2, 50) = 50.
    // Pools with other paths keep their count.
    if (pool.m_strPath == "run/block") pool.m_iInitCount = std::min(pool.m_iInitCount * runners, pool.m_iMaxCount);
  }
  return pools;
}

void RunManager::AddPlayers() {
  const RunGlobalData& global = *RunDataManager::Instance().GetGlobalData();
  const auto difficulties = static_cast<std::int32_t>(global.DIFFICULTY_DATA.size());
  // Levels count from 1 and rows from 0: with 5 rows, level 7 gives row 4 and level 0 gives row 0.
  const std::int32_t difficulty = std::clamp(CommonGameManagerUtil::ms_iDifficultyLevel, 1, difficulties) - 1;
  RunTimer::ms_fGameSpeed = global.DIFFICULTY_DATA[static_cast<std::size_t>(difficulty)].gameSpeed;
  for (const RunUserData& user : g_listReserveUserData) AddUser(user, difficulty);
  // A loop of its own, since the list is complete only after each user has been added.
  for (RunPlayer* player : m_listPlayer) player->SetParty(m_listPlayer);
}

void RunManager::AddUser(const RunUserData& kUser, std::int32_t iDifficulty) {
  const RunGlobalData& global = *RunDataManager::Instance().GetGlobalData();
  const std::int32_t id = kUser.GetPlayerID();
  // Player 0 stands at the start point and player 1 one offset further. Single play is judged by
  // the reservations, because m_listPlayer is still being filled here.
  RunPlayer::Start start{
      .vPosition = global.PLAYER_START_POINT + global.PLAYER_START_OFFSET * id + g_vPlayerStartOffset,
      .iStageID = g_iStageID,
      .bSinglePlay = g_listReserveUserData.size() < 2,
      .iDifficulty = iDifficulty};
  if (const GameInfo* game = DataManager::Instance().GetGameDataNowGame()) {
    start.fScoreDifficultyFactor = game->m_fScoreFactor1;
    start.fScoreCycleFactor = game->m_fScoreFactor2;
  }
  if (g_bApplyInitialDistance) {
    // With an average length of 100 and a base stage of 3, the runner starts as if he had 300
    // behind him.
    start.fInitialDistanceForDamage = IFloat::Create(global.STAGE_AVERAGE_LENGTH) * RunUtil::GetBaseStageID(g_iStageID);
  }
  auto* player = ObjectPoolingManager::GetObject<RunPlayer>("RunPlayer");
  if (player == nullptr || !player->InitPlayer(kUser, start)) {
    return engine::logError("There is no runner for player " + std::to_string(id));
  }
  m_listPlayer.push_back(player);
  if (InputControl* input = InputControl::Instance()) input->AddPlayer(id, player);
  player->onDead.add([this](RunPlayer& kPlayer) { OnPlayerDead(kPlayer); });
  player->onRevived.add([this](RunPlayer& kPlayer) { ShowNotice(string_id::RunnerIsBack, kPlayer); });
  if (player->IsMyPlayer()) SetUpMyPlayer(*player);
}

void RunManager::SetUpMyPlayer(RunPlayer& kPlayer) {
  using Priority = eRunPlayerDeathHandlerPriority;
  m_kMyPlayer = &kPlayer;
  kPlayer.SetAutoPlay(g_bAutoPlay);
  if (m_kHUD) m_kHUD->SetUIUserState(&kPlayer);
  // onCreate has read the number of continues by now. With none left, only the result popup is
  // added to the death handler.
  if (m_iRemainContinue > 0) {
    kPlayer.DieHandler.Add<&RunManager::ShowGameOverPopup>(*this, static_cast<std::int32_t>(Priority::Popup_GameOver),
                                                           false);
  }
  kPlayer.DieHandler.Add<&RunManager::ShowGameResultPopup>(*this, static_cast<std::int32_t>(Priority::Popup_GameResult),
                                                           true);
  kPlayer.onSPChanged.add([](const RunPlayer::Gauge& kGauge) {
    // The pad stays null, and the button as it is, for a gauge with UI index 0 or one whose charge
    // hasn't changed.
    PadRoot* pad = kGauge.iUIIndex > 0 && kGauge.fCharge != kGauge.fPrevious ? PadRoot::Instance() : nullptr;
    if (pad) pad->EnableCButton(kGauge.iOverlapCount > 0);
  });
}

// --- a game frame ---

void RunManager::Simulate() {
  m_bStartComplete = true;
  for (RunPlayer* player : m_listPlayer) player->Simulate();
  if (m_listPlayer.size() > 1) KeepTogether();
  for (RunActorBase* actor : m_listActor.Get()) actor->Simulate();
  RunCamera* camera = RunCamera::Instance();
  // The camera comes after the runners and actors, so it sees where they are in this frame. Models
  // are placed only when all of these have moved; otherwise some would be drawn with a position
  // from the frame before.
  if (camera) camera->Simulate();
  // The models stand below their runners.
  for (RunPlayer* player : m_listPlayer) player->TransformRender();
  for (RunActorBase* actor : m_listActor.Get()) actor->TransformRender();
  if (camera) camera->TransformRender();
  // The reserves are applied here because no loop walks the two lists any more. Doing it earlier
  // could change a list under the loop that is reading it.
  m_listActor.ApplyReserves();
  m_listBlock.ApplyReserves();
  m_listManagerProcess.Process();
}

// Who is far behind the first one runs faster, and that one slower.
void RunManager::KeepTogether() const {
  constexpr IFloat kGap = IFloat::iTwo;
  const auto place = [](const RunPlayer* player) { return player->GetPosition().X; };
  // Dereferencing the result needs a list that isn't empty, which the size test in Simulate
  // ensures. Of runners at the same X the first in the list leads.
  RunPlayer* leader = *std::ranges::max_element(m_listPlayer, {}, place);
  bool anyBehind = false;
  for (RunPlayer* player : m_listPlayer) {
    // With the leader at 20, a runner at 18 is just within the gap and gets no help, while one at
    // 17.5 does. The leader himself has a distance of 0 and is always skipped.
    if (place(leader) - place(player) <= kGap) continue;
    player->StartCommonSkill(eRunCommonSkillID::SpeedUp);
    anyBehind = true;
  }
  // The leader is slowed once a frame, however many are behind him.
  if (anyBehind) leader->StartCommonSkill(eRunCommonSkillID::SpeedDown);
}

void RunManager::OnSpawnActor(RunActorBase& kActor) {
  m_listActor.Spawn(kActor);
  // A block is in both lists: as an actor it is simulated, and as a block it is found by the
  // queries and goes into the state hash. OnDespawnActor has to take it out of both as well.
  if (auto* block = dynamic_cast<RunBlock*>(&kActor)) m_listBlock.Spawn(*block);
}

void RunManager::OnDespawnActor(RunActorBase& kActor) {
  m_listActor.Despawn(kActor);
  if (auto* block = dynamic_cast<RunBlock*>(&kActor)) m_listBlock.Despawn(*block);
}

void RunManager::AddState(StateHash& kHash) const {
  // Runners go in first, in the order of the reservation, then blocks in list order. Another order
  // on one device could give another hash for the same state.
  for (const RunPlayer* player : m_listPlayer) player->AddState(kHash);
  for (const RunBlock* block : m_listBlock.Get()) block->AddState(kHash);
}

}  // namespace client
