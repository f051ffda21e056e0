#include <algorithm>
#include <string>
#include <utility>

#include "engine/core/find.h"
#include "engine/core/log.h"
#include "engine/scene/world.h"
#include "foundation/callbacks.h"
#include "foundation/object_pooling_manager.h"
#include "games/shooting/data/shooting_data_manager.h"
#include "games/shooting/enemy/shooting_boss.h"
#include "games/shooting/hero/shooting_user_data.h"
#include "games/shooting/match/shooting_manager.h"
#include "lobby/common_game_manager_util.h"
#include "lockstep/play/input_control.h"
#include "lockstep/play/lockstep_manager.h"
#include "net/web/common_web_packet_process.h"
#include "net/web/web_operations.h"
#include "ui/window_manager.h"

// The players: how they come, lose a life, return, and at last are out. What the server or a player decides goes
// through the exchanged actions, so that it happens on all devices in the same game frame.
namespace client {
namespace {

constexpr auto kAddLife = static_cast<std::uint8_t>(eShootingReadyItemIndex::AddLife) - 1;

bool IsMine(std::int32_t iPlayerID) { return iPlayerID == LockStepManager::ms_iMyPlayerID; }

}  // namespace

// --- who plays ---

ShootingManager::User* ShootingManager::FindUser(std::int32_t iPlayerID) {
  return engine::findBy(m_listUser, iPlayerID, [](const User& u) { return u.kData->GetPlayerID(); });
}

ShootingUserData* ShootingManager::GetUserData(std::int32_t iPlayerID) const {
  const auto found = std::ranges::find(m_listUser, iPlayerID, [](const User& u) { return u.kData->GetPlayerID(); });
  return found == m_listUser.end() ? nullptr : found->kData.get();
}

std::int32_t ShootingManager::GetUserParam(std::int32_t iPlayerID, std::int32_t iParam) const {
  const ShootingUserData* user = GetUserData(iPlayerID);
  return user ? user->GetParam(iParam) : 0;
}

void ShootingManager::AddUserScore(std::int32_t iPlayerID, std::int32_t iScore) {
  if (ShootingUserData* user = GetUserData(iPlayerID)) user->AddScore(iScore);
}

eHeroDefine ShootingManager::GetMyHeroType() const {
  const ShootingUserData* user = GetUserData(LockStepManager::ms_iMyPlayerID);
  return user ? user->GetHero() : eHeroDefine::None;
}

std::int64_t ShootingManager::GetMyPlayerScore() const {
  const ShootingUserData* user = GetUserData(LockStepManager::ms_iMyPlayerID);
  return user ? user->GetScore() : 0;
}

// --- a hero comes ---

void ShootingManager::AddUser(UserDataPtr kData) {
  const std::int32_t id = kData->GetPlayerID();
  const engine::SceneObject* place =
      world().findObject(LockStepManager::ms_singleGame ? "Single" : "PlayerID_" + std::to_string(id));
  const IVector3 start = place ? IVector3::Create(place->position()) : IVector3::Zero;
  User& user = m_listUser.emplace_back(User{.kData = std::move(kData), .vStartPos = start});
  SpawnHero(user, true);
  GetHUD().SetUIUserState(id, user.kData.get());
}

// Each hero that comes takes a life. Without one the player is out.
ShootingPlayer* ShootingManager::SpawnHero(User& kUser, bool bIsNew) {
  constexpr IFloat kWayIn = IFloat::iThree;
  ShootingUserData& data = *kUser.kData;
  const std::int32_t id = data.GetPlayerID();
  data.AddLife(-1);
  const HeroData* row = ShootingDataManager::Instance().GetHeroData(data.GetHero());
  auto* hero = row ? ObjectPoolingManager::GetObject<ShootingPlayer>(row->m_strResourceName) : nullptr;
  if (hero == nullptr) {
    engine::logError("There is no hero " + std::to_string(static_cast<int>(data.GetHero())) + " for player " +
                     std::to_string(id));
    SetGameOver(id);
    return nullptr;
  }
  for (const User& user : m_listUser) user.kData->LeavePlayerUnit(*hero);
  IVector3 place = GetPlayerStartPoint(kUser);
  place.Y = IFloat::Zero;
  if (m_eGameState == eGameState::Start) place.Z -= kWayIn;
  hero->LogicInit(place, IFloat::Zero);
  hero->InitHero(id, *row);  // its weapons come where it stands
  data.SetPlayerUnit(*hero);
  hero->ChangeState(bIsNew ? eActorState::NewSpawn : eActorState::Spawn);
  if (InputControl* input = InputControl::Instance()) {
    input->DeletePlayer(id);
    input->AddPlayer(id, hero);
  }
  GetHUD().UpdateUserState(id);
  return hero;
}

IVector3 ShootingManager::GetPlayerStartPoint(const User& kUser) const {
  const bool fight = m_kBoss && (m_eGameState == eGameState::BossPlay || m_eGameState == eGameState::Event ||
                                 m_eGameState == eGameState::BossDead || m_eGameState == eGameState::End);
  return ShootingLimits::m_bUseBossLimit || fight ? kUser.vBossStartPos : kUser.vStartPos;
}

// --- a hero has died ---

// Calls the function after a time. Not if the player has left meanwhile, though somebody else may have his number by
// then.
template <class Process>
void ShootingManager::After(IFloat fDuration, std::int32_t iPlayerID,
                            void (ShootingManager::*funcOnEnd)(std::int32_t)) {
  const User* user = FindUser(iPlayerID);
  if (user == nullptr) return;
  auto call = [this, funcOnEnd, kept = std::weak_ptr(user->kData)] {
    if (const UserDataPtr data = kept.lock()) (this->*funcOnEnd)(data->GetPlayerID());
  };
  AddProcess(std::make_unique<Process>(fDuration, std::move(call)));
}

void ShootingManager::OnPlayerDespawn(std::int32_t iPlayerID) {
  const ShootingUserData* user = GetUserData(iPlayerID);
  if (user == nullptr) return;
  if (user->GetLife() <= 0) return SetGameOver(iPlayerID);
  if (!IsMine(iPlayerID)) return;  // their device asks
  // The server's refusal may be told twice.
  const auto tell = [self = engine::Ref(this), told = std::make_shared<bool>(false)](bool bSuccess) {
    if (std::exchange(*told, true) || !self || !LockStepManager::Instance) return;
    LockStepManager::Instance->AddUseReadyItemAction(kAddLife, bSuccess);
  };
  CommonWebPacketProcess::Instance()->Send_Packet_UserAdParam(
      packet::AdItemUsed, [tell] { tell(true); }, [tell] { tell(false); });
}

// The other device may claim anything: nobody returns who is there, or about to come.
bool ShootingManager::MayReturn(const User& kUser) {
  const ShootingPlayer* hero = kUser.kData->GetPlayerUnit();
  return !kUser.bReturns && (hero == nullptr || hero->IsState(eActorState::Despawn));
}

void ShootingManager::UseReadyItem(int iPlayerID, int iItemIndex, bool bSuccess) {
  if (ShootingUserData* user = GetUserData(iPlayerID)) {
    user->UseReadyItem(static_cast<eShootingReadyItemIndex>(iItemIndex + 1), bSuccess);
  }
}

void ShootingManager::SetPlayerRespon(std::int32_t iPlayerID) {
  User* user = FindUser(iPlayerID);
  if (user == nullptr || !MayReturn(*user) || user->kData->GetLife() <= 0) return;
  user->bReturns = true;
  After<ProcessInvoke>(IFloat::iTwo, iPlayerID, &ShootingManager::OnPlayerRespawn);
}

void ShootingManager::GameOverContinue(int iPlayerID) {
  User* user = FindUser(iPlayerID);
  if (user == nullptr || !MayReturn(*user) || !user->kData->EnableContinue()) return;
  user->bReturns = true;
  user->kData->Continue();
  After<ProcessInvokeInPlay>(IFloat::iHalf, iPlayerID, &ShootingManager::OnPlayerRespawn);
}

void ShootingManager::OnPlayerRespawn(std::int32_t iPlayerID) {
  User& user = *FindUser(iPlayerID);
  user.bReturns = false;
  if (ShootingPlayer* hero = SpawnHero(user, false)) hero->SetInvalid(IFloat::iTwo, true);
}

// --- a player is out ---

void ShootingManager::SetGameOver(std::int32_t iPlayerID) {
  if (!IsMine(iPlayerID)) return After<ProcessInvoke>(IFloat::iTwo, iPlayerID, &ShootingManager::OnPlayerGameOver);
  const ShootingUserData* user = GetUserData(iPlayerID);
  if (CommonWebPacketProcess::g_bSendScore || user == nullptr) return;
  const auto goOn = [] {
    if (LockStepManager::Instance) LockStepManager::Instance->AddGameOverContinue();
  };
  const auto end = IfAlive(this, &ShootingManager::OnGameResult);
  const bool asked =
      user->EnableContinue() && WindowManager::OpenContinuePopup(user->GetEnableContinueCount(), goOn, end);
  if (!asked) OnGameResult();
}

void ShootingManager::OnGameResult() {
  if (ms_bTestPlay) return OnPlayerGameOver(LockStepManager::ms_iMyPlayerID);
  CommonGameManagerUtil::ReportGame([self = engine::Ref(this)] {
    if (self) self->run(self->ShowResult());
  });
}

// No process of the game: those stop where the line to the friend breaks. The player's number is asked for at the end,
// since it changes when the friend leaves.
engine::Routine ShootingManager::ShowResult() {
  const FrameTimer timer;
  while (LockStepManager::ms_startGame && timer.GetElapsedTime() < IFloat::iTwo) co_await engine::nextFrame();
  OnPlayerGameOver(LockStepManager::ms_iMyPlayerID);
  WindowManager::OpenResultPopup();
}

void ShootingManager::OnPlayerGameOver(std::int32_t iPlayerID) {
  if (ShootingUserData* user = GetUserData(iPlayerID)) user->SetGameOver();
}

// --- a player has left ---

// The players after the one who has left get lower numbers. The hero's own number has changed already.
void ShootingManager::DeletePlayer(int iPlayerID) {
  const User* gone = FindUser(iPlayerID);
  if (gone == nullptr) return;
  if (ShootingPlayer* hero = gone->kData->GetPlayerUnit()) {
    hero->SetPlayerID(-1);
    hero->ChangeState(eActorState::Despawn);
  }
  m_listUser.erase(m_listUser.begin() + (gone - m_listUser.data()));
  for (const User& user : m_listUser) {
    if (user.kData->GetPlayerID() > iPlayerID) user.kData->SetPlayerID(user.kData->GetPlayerID() - 1);
  }
  const std::int32_t before = (1 << iPlayerID) - 1;
  ms_iPlaySkill = (ms_iPlaySkill & before) | (ms_iPlaySkill >> 1 & ~before);
  for (std::int32_t block = iPlayerID; block < kMostLockStepPlayers; ++block) {
    GetHUD().SetUIChargeState(block, nullptr);
    GetHUD().SetUIUserState(block, GetUserData(block));
  }
}

}  // namespace client
