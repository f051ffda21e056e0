/*
 * Leads the block game from the lobby's choices into its rounds. Static calls collect the players'
 * data in a shared list; Open takes that list over, prepares board, pools, hero and HUD behind a
 * cover, and then enters Ready. From there ChangeState swaps one state routine for another, and
 * Ready brings new rows before it goes on to Control or GameOver. ReserveUserData has to run
 * before SetReadyData, which only fills in players already listed.
 */
#include "games/block/block_game_manager.h"

#include <utility>

#include "avatar/mmo_custom_actor.h"
#include "engine/core/find.h"
#include "engine/core/log.h"
#include "engine/core/text.h"
#include "engine/render/camera.h"
#include "engine/scene/description.h"
#include "fixed/frame_timer.h"
#include "foundation/bundle_asset.h"
#include "foundation/effects/game_fx_player.h"
#include "foundation/sound/sound_manager.h"
#include "games/block/block_game_hero.h"
#include "games/block/block_game_player.h"
#include "games/block/panel_block_hud.h"
#include "games/block/string_ids.h"
#include "games/block/weapon.h"
#include "games/common/game_cover.h"
#include "lobby/loading_ui.h"
#include "lobby/lobby.h"
#include "net/web/recv_global_data.h"
#include "records/mmo_custom_utility.h"
#include "records/mmo_resource_table_manager.h"
#include "tables/data_manager.h"
#include "ui/panel_changer.h"
#include "ui/show_object.h"

namespace client {

namespace {

// Indexed by eHeroDefine. The names are also parts of resource names for hero models, balls and
// effects, so a change here must be matched there.
constexpr const char* kHeroNames[] = {"None", "Zunder", "Tobbel", "Korrin", "Pemma"};

std::string NameOf(eHeroDefine eHero) { return kHeroNames[static_cast<std::size_t>(eHero)]; }

}  // namespace

void BlockGameManager::describe(engine::Description& d) {
  using C = BlockGameManager;
  d.field("m_eTestHero", &C::m_eTestHero).field("m_kControlCamera", &C::m_kControlCamera);
  d.field("m_kBoardCamera", &C::m_kBoardCamera).field("m_kHUD", &C::m_kHUD).field("m_kLoadingUI", &C::m_kLoadingUI);
  d.field("LoadingObject", &C::LoadingObject).field("m_kWeapon", &C::m_kWeapon);
  d.field("m_transBoard", &C::m_transBoard).field("m_transWalls", &C::m_transWalls);
  d.field("m_transBallContainer", &C::m_transBallContainer).field("m_transBrickBoard", &C::m_transBrickBoard);
  d.field("m_transBrickContainer", &C::m_transBrickContainer);
  d.field("m_transItemContainer", &C::m_transItemContainer).field("m_kPlayer", &C::m_kPlayer);
  d.field("m_spriteWarning", &C::m_spriteWarning).field("m_transGroupHero", &C::m_transGroupHero);
  d.operation("OnInputPress", &C::OnInputPress).operation("OnInputRelease", &C::OnInputRelease);
}

// --- the lobby ---

void BlockGameManager::ReserveUserData(const HeroMap& dicHero) {
  // The list is static and outlives a scene, so entries that no game took over would otherwise
  // stay in it.
  g_listReserveUserData.clear();
  for (const auto& [player, hero] : dicHero) {
    g_listReserveUserData.push_back(std::make_shared<BlockGameUserData>(player, hero));
  }
}

void BlockGameManager::SetReadyData(const ReadyData& kData) {
  const auto user = engine::findBy(g_listReserveUserData, kData.iPlayerID, &BlockGameUserData::GetPlayerID);
  if (user == nullptr) return;
  user->SetParams(kData.iParams);
  user->SetIDX(kData.lUserIDX);
  const RecvGlobalData& store = RecvGlobalData::Instance();
  // Only the local user's own rank is looked up; for others, or without a rank, the rating stays
  // as it was. ShowScore later compares the score with it.
  const FriendObjectPtr mine = kData.lUserIDX == store.m_lIdx ? store.GetMyRank() : nullptr;
  if (mine) user->SetRating(mine->m_Score);
}

std::string BlockGameManager::GetReadyItemDesc(const std::string& strText, std::int32_t iItem, std::int32_t iLevel) {
  // The lobby counts its heroes from 0, while 0 is None in the enum: selection 0 becomes Zunder.
  const auto hero = static_cast<eHeroDefine>(Lobby::ms_iSelectCharacter + 1);
  const BlockHeroData& row = BlockGameDataManager::Instance().GetBlockHeroData(hero);
  // The first two values are fractions shown as percentages: 0.05 at level 3 fills in 15. The
  // third is only multiplied by the level.
  const std::array values{row.m_fParamValue1 * 100, row.m_fParamValue2 * 100, row.m_fParamValue3};
  const auto place = static_cast<std::size_t>(iItem);
  // A negative iItem turns into a huge number in the cast, so this one comparison covers both
  // ends.
  if (place >= values.size()) return strText;
  return engine::fill(strText, {engine::upTo(static_cast<double>(values[place] * static_cast<float>(iLevel)), 2)});
}

// --- the start ---

void BlockGameManager::onCreate() {
  if (!Init()) return;
  ChosenGame::ms_iGameIndex = static_cast<std::int32_t>(eGameDefine::Block);
}

void BlockGameManager::Terminate() {
  GameFXPlayer::Instance().Clear();
  // The scene may end while the board is covered, or in the middle of the game's end.
  world().clock().setTimeScale(1);
  LockScreen(false);
}

engine::Routine BlockGameManager::Open() {
  // Later code uses these references without testing them, and the walls are read by index 0 to 3.
  // The board camera and the hero's group may be absent, as they are tested where they are used.
  if (!m_kHUD || !m_kPlayer || !m_kWeapon || !m_kControlCamera || !m_transBrickContainer || !m_transBallContainer ||
      !m_transItemContainer || !m_transBrickBoard || !m_transBoard || m_transWalls.size() != 4) {
    co_return engine::logError("The block game's scene is incomplete");
  }
  FrameTimer::ResumeFrame();
  m_kPlayer->object().setActive(false);
  ShowObject(m_spriteWarning, false);
  const auto wall = [this](std::size_t uSide) { return m_transWalls[uSide]->position(); };
  // Each wall gives one coordinate: left and bottom make the lower corner, right and top the upper
  // one. A left wall at x -3 and a bottom wall at y -5 give (-3, -5).
  boardLeftBottom = {wall(0).x, wall(3).y};
  boardRightTop = {wall(2).x, wall(1).y};
  m_vecBrickPosition = m_transBrickContainer->position();
  PanelChanger::OpenPanel(0);
  GameCover cover;
  cover.Show(world(), LoadingObject.get());
  if (m_kBoardCamera) m_kBoardCamera->object().setActive(false);
  SoundManager::PlayBGM("Boss7", false, true);
  MMOResourceTableManager::Instance().Initialize();

  // Taking the list out leaves it empty, so the next start of the scene does not find this game's
  // users again.
  std::vector<BlockGameUserDataPtr> users = std::exchange(g_listReserveUserData, {});
  if (users.empty()) {  // the scene was started by itself
    const auto hero = m_eTestHero == eHeroDefine::None ? eHeroDefine::Zunder : m_eTestHero;
    users.push_back(std::make_shared<BlockGameUserData>(0, hero));
    users.back()->SetIDX(RecvGlobalData::Instance().m_lIdx);
    users.back()->SetParams({50, 50, 50, 99, 99, 1});
  }
  // Only the first user is played. This sets m_kUserData, which the pools, the hero and the HUD
  // below all read.
  AddUser(users.front());
  // The cover is still up during this wait and is hidden only once the hero stands there too.
  co_await GameCover::MakePools(BlockGameDataManager::Instance().GetCacheList(m_kUserData->GetHero()));
  AddHero();
  cover.Hide(m_kLoadingUI.get());
  ConnectHUD();
  PanelChanger::OpenPanel(1);
  // Level 0 is a multiple of any stage, so this also calls AddXPower once before the first round.
  SetLevel(0);
  UpdateUI();
  SetActiveBoard(true);
  m_kPlayer->SpawnPlayer();
  ChangeState(State::Ready);
  // Runs beside stateRoutine, so a change of state does not replace it.
  run(WatchScore());
}

void BlockGameManager::ConnectHUD() {
  // The callbacks hold a bare this, so the HUD must not call them once the manager is gone.
  m_kHUD->SetFuncOnGameEnd([this] { OnGameEnd(); });
  m_kHUD->SetFuncOnHudActive([this](bool bActive) { SetActiveBoard(bActive); });
  m_kHUD->SetUseItemFunc([this](BlockUseItem& kItem) { OnUseItemFunc(kItem); });
  m_kHUD->SetSkillCoolTime(1, -1);
  m_kHUD->SetSkillRate(m_kUserData->GetSkillRate());
  m_kHUD->SetScore(0, false);
  m_kHUD->SetHero(m_kUserData->GetHero(), GetBallName());
  m_kHUD->SetLife(m_kUserData->GetLife() > 0);
}

void BlockGameManager::AddUser(BlockGameUserDataPtr kUserData) {
  m_kUserData = std::move(kUserData);
  m_kUserData->SetActor(m_kPlayer.get());
  DressUser();
  m_kWeapon->SetWeapon(m_kUserData->GetHero());
}

void BlockGameManager::AddHero() {
  const engine::SceneObject* model = LoadTemplate("blocks/hero", NameOf(m_kUserData->GetHero()));
  // The game goes on without a model or a group, but m_kHero then stays empty.
  if (model == nullptr || !m_transGroupHero) return;
  engine::SceneObject* hero = world().clone(*model, m_transGroupHero.get());
  hero->setLocalPose(engine::Vec3(0), engine::kNoRotation, engine::Vec3(1));
  hero->setLayerBelow(m_transGroupHero->layer());
  hero->setActive(true);
  m_kHero = hero->get<BlockGameHero>();
}

void BlockGameManager::DressUser() { m_kUserData->SetCustomData(RecvGlobalData::Instance().GetUserCustomData()); }

// Other screens may cover the game: it nearly stands still then.
void BlockGameManager::SetActiveBoard(bool bActive) {
  m_bPause = !bActive;
  if (m_kBoardCamera) m_kBoardCamera->object().setActive(bActive);
  engine::Clock& clock = world().clock();
  // The fixed step serves as the scale: with a step of 0.02, a real second moves the game by 0.02
  // seconds. The scale thus stays above zero.
  clock.setTimeScale(bActive ? 1 : clock.fixedStep());
  if (bActive) {
    // Time spent under another screen must not count as time without a touched brick.
    m_kLastBrickTouchTime.Resume();
  } else {
    m_kLastBrickTouchTime.Stop();
    // In the middle of a drag Control is entered anew, which puts a fresh routine in place of the
    // one that was running.
    if (state == State::Control && isDragging) ChangeState(State::Control);
  }
}

void BlockGameManager::OnGameEnd() {
  // A second request during GameOver would start its routine over. In Ready the request is
  // dropped, not kept for later.
  if (state != State::Ready && state != State::GameOver) ChangeState(State::GameOver);
}

// --- states ---

void BlockGameManager::ChangeState(State eState) {
  using C = BlockGameManager;
  using Process = engine::Routine (C::*)();
  // The order must follow State. None has no routine, so it must not be passed in.
  static constexpr Process kProcess[] = {nullptr,          &C::ProcessReady,   &C::ProcessControl,
                                         &C::ProcessFire,  &C::ProcessWaiting, &C::ProcessGameOver,
                                         &C::ProcessXPower};
  // The state is set first, so the new routine already sees it. A routine that calls this is
  // itself replaced, which is why the ones here make it their last step.
  state = eState;
  stateRoutine.Start(*this, (this->*kProcess[static_cast<std::size_t>(eState)])());
}

engine::Routine BlockGameManager::ProcessReady() {
  m_kWeapon->SetActive(false, m_iLevel);
  co_await engine::nextFrame();
  co_await GenerateBrick(BlockGameConst::START_ROW_COUNT);
  for (Item* item : m_transItemContainer->allBelow<Item>()) {
    // The rows have just been generated, so items that now lie below the player's height are
    // removed before the board is judged.
    if (item->object().position().y < m_kPlayer->object().position().y) item->Destroy();
  }
  // HasBricks has to be asked first, since GetLowestEdge needs at least one brick to measure.
  if (HasBricks() && GetLowestEdge() < 0) {
    m_bLose = true;
    co_return ChangeState(State::GameOver);
  }
  // Counts the round only after the board has passed the test above; the first one turns level 0
  // into 1.
  SetLevel(m_iLevel + 1);
  ChangeState(State::Control);
}

// --- level and score ---

void BlockGameManager::SetLevel(int iLevel) {
  m_iLevel = iLevel;
  m_kHUD->SetLevel(iLevel);
  // With a stage of 10, for example, levels 0, 10 and 20 would each bring a charge.
  if (iLevel % BlockGameConst::CHARGE_XPOWER_STAGE == 0) AddXPower();
  UpdateUI();
}

// The flag turns true only above the rating: with a rating of 100, a score of 100 gives false and
// 101 gives true.
void BlockGameManager::ShowScore() { m_kHUD->SetScore(m_iScore, m_kUserData->GetRating() < m_iScore); }

// --- effects ---

void BlockGameManager::PlayFX(std::string_view strEffect, const engine::Vec3& vPos) const {
  GameFXPlayer::Instance().PlayFX(strEffect, vPos + BlockGameConst::FX_POSITION_OFFSET, engine::kNoRotation);
}

void BlockGameManager::PlaySound(const std::string& strSound, int iChannel, float fVolume) {
  SoundManager::PlaySFX(strSound, iChannel, false, fVolume);
}

std::string BlockGameManager::HeroFX(const char* strEffect, int iNumber) const {
  // For Korrin, "Hit_" and 2 give "Hit_Korrin02". The zero is fixed, so 10 would give "010".
  return strEffect + NameOf(m_kUserData->GetHero()) + "0" + std::to_string(iNumber);
}

std::string BlockGameManager::GetBallName() const { return "Ball_" + NameOf(m_kUserData->GetHero()); }

}  // namespace client
