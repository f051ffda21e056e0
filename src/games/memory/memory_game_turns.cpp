#include <utility>

#include "engine/core/find.h"
#include "foundation/awaited_call.h"
#include "games/memory/memory_const.h"
#include "games/memory/memory_game_dummy.h"
#include "games/memory/memory_game_manager.h"
#include "games/memory/memory_game_player.h"
#include "games/memory/panel_memory_hud.h"
#include "net/socket/client.h"
#include "ui/show_object.h"

// What the server passes on before it announces the next turn belongs to this one, on both devices. So the clock of the
// one whose turn it is decides: it doesn't run out while an answer is due, and the other device only asks for the next
// turn, some seconds later, and goes on taking cards until that is announced. What comes after the announcement waits
// until this device has begun that turn, too.
namespace client {

std::int32_t MemoryGameManager::GetNextTurnID() const {
  const auto next = static_cast<std::size_t>(m_iTurnID) + 1;
  return next < m_listUserData.size() ? static_cast<std::int32_t>(next) : 0;
}

bool MemoryGameManager::IsPlayedHere(std::int32_t iTurnID) const {
  const MemoryGameUserData* user = GetUserData(iTurnID);
  return user && !user->GetIsDummy() && user->IsMine();
}

engine::Routine MemoryGameManager::ProcessTurnStart() {
  if (IsNearlyUsedUp()) co_return ChangeState(eMemoryGameState::Reset);
  m_kHUD->SetTime(static_cast<int>(m_fTurnTime));
  const AwaitedCall told;
  m_kHUD->PlayTurnStart(m_iTurnID, told);
  while (!told.Came()) co_await engine::nextFrame();
  if (IsMyTurn()) m_kHUD->SetActiveParamSkill(true, m_iTurnID);
  if (const MemoryGamePlayer* actor = GetCurrTurnActor()) {
    if (m_transTurnFX) m_transTurnFX->setPosition(actor->object().position());
    ShowObject(m_transTurnFX, true);
    if (actor->GetDummyLogic()) actor->GetDummyLogic()->ChangeState(eMemoryGameDummyState::STATE_THINK);
  }
  ChangeState(eMemoryGameState::TurnPlay);
}

engine::Routine MemoryGameManager::ProcessTurnPlay() {
  m_kStateTimer.Reset();
  m_iShownSecond = static_cast<int>(m_fTurnTime);
  const auto isOpen = [](const engine::Ref<MemoryGameCard>& kCard) {
    return kCard && kCard->GetFrontState() == eMemoryGameCardFrontState::FRONT_READY;
  };
  while (!isOpen(m_kFirstOpen) || !isOpen(m_kSecondOpen)) {
    TakeMove();
    if (m_eCurrState != eMemoryGameState::TurnPlay) co_return;  // it was an item
    if (!IsTwoCardAllOpened() && EndByLeaving()) co_return;
    if (!IsTwoCardAllOpened() && IsTurnOver()) co_return ChangeState(eMemoryGameState::TurnEnd);
    co_await engine::nextFrame();
  }
  if (m_kFirstOpen->GetCardIndex() == m_kSecondOpen->GetCardIndex()) {
    co_await ProcessPair();
  } else {
    co_await ProcessMiss();
  }
}

bool MemoryGameManager::IsCutOff() { return !Client::IsConnected() || ms_bReturning; }

bool MemoryGameManager::IsTurnOver() {
  constexpr float kLastMoves = 3;  // for what the other device has sent in the last moment
  if (m_bTurnAnnounced) return !m_kNews.kMoves.HasMore();
  const float left = m_fTurnTime - m_kStateTimer.GetElapsedTime();
  if (left >= 0) {
    if (std::exchange(m_iShownSecond, static_cast<int>(left)) != m_iShownSecond) m_kHUD->SetTime(m_iShownSecond);
    return false;
  }
  const bool bAsks = m_bSpending || !m_kRequests.listMove.empty() || m_kNews.kMoves.HasMore();
  if (IsDummy()) return !bAsks;
  if (IsCutOff()) return false;
  if (IsMyTurn()) return !bAsks;
  if (left < -kLastMoves) m_kRequests.AskNextTurn(GetNextTurnID());
  return false;
}

engine::Routine MemoryGameManager::ProcessPair() {
  if (ms_kDummyPlayerLogic) {
    ms_kDummyPlayerLogic->GetBrain().RemoveBrainInfo(*m_kFirstOpen);
    ms_kDummyPlayerLogic->GetBrain().RemoveBrainInfo(*m_kSecondOpen);
  }
  co_await engine::waitSeconds(0.3f);
  const engine::Vec3 middle = (m_kFirstOpen->object().position() + m_kSecondOpen->object().position()) * 0.5f;
  m_kFirstOpen->SetResultCard(true);
  for (const engine::Ref<MemoryGameCard>& card : {m_kFirstOpen, m_kSecondOpen}) {
    card->SetCardPosition(middle);
    card->SetFrontState(eMemoryGameCardFrontState::FRONT_SUCCESS);
    m_listCloseCards.push_back(card);
  }
  while (m_kFirstOpen->GetLogicState() != eMemoryGameCardState::STATE_END) {
    if (m_bReadySkill) WaitForSkill();
    co_await engine::nextFrame();
  }
  ClearOpenCard();
  const MemoryGamePlayer* defender = GetNextTurnActor();
  if (defender && defender->GetHP() <= 0) co_return Decide(GetUserData(m_iTurnID)->shared_from_this());
  ChangeState(eMemoryGameState::TurnEnd);
}

// The acting device tells the damage. When it doesn't, this one goes on with its own: both compute the same.
void MemoryGameManager::WaitForSkill() {
  constexpr float kPatience = 30;
  if (m_lOutUserIDX || m_kSkillTimer.GetElapsedTime() > kPatience) ApplySkill(m_fReserveDamage);
}

engine::Routine MemoryGameManager::ProcessMiss() {
  co_await engine::waitSeconds(0.4f);
  m_kFirstOpen->SetFrontState(eMemoryGameCardFrontState::FRONT_MISS);
  m_kSecondOpen->SetFrontState(eMemoryGameCardFrontState::FRONT_MISS);
  while (m_kFirstOpen->GetFrontState() == eMemoryGameCardFrontState::FRONT_MISS) co_await engine::nextFrame();
  ClearOpenCard();
  ChangeState(eMemoryGameState::TurnEnd);
}

engine::Routine MemoryGameManager::ProcessTurnEnd() {
  if (EndByLeaving()) co_return;
  if (ms_kDummyPlayerLogic) ms_kDummyPlayerLogic->ChangeState(eMemoryGameDummyState::STATE_IDLE);
  m_kHUD->SetActiveParamSkill(false, -1);
  const AwaitedCall shown;
  SetActiveCard(true, shown);
  while (!shown.Came()) co_await engine::nextFrame();
  TurnOpenCardsBack();
  ++m_iTotalTurn;
  for (const std::int32_t player : {m_iTurnID, GetNextTurnID()}) {
    for (const std::int32_t item : {kItemSecondAttack, kItemShield}) m_kHUD->UpdateParamSkill(player, item);
  }
  if (std::exchange(m_bUseParamSkill, false)) co_await engine::waitSeconds(1);
  ShowObject(m_transTurnFX, false);
  if (!IsDummy()) {
    if (!m_bTurnAnnounced) m_kRequests.AskNextTurn(GetNextTurnID());
    while (!m_bTurnAnnounced) {
      if (EndByLeaving()) co_return;
      co_await engine::nextFrame();
    }
  }
  BeginTurn(GetNextTurnID());
}

void MemoryGameManager::BeginTurn(std::int32_t iTurnID) {
  m_iTurnID = iTurnID;
  m_bTurnAnnounced = m_bReadySkill = false;
  m_kNews = std::exchange(m_kNextNews, {});
  m_kRequests = MemoryRequests(m_kRequests.iPlayerID);
  ChangeState(eMemoryGameState::TurnStart);
}

void MemoryGameManager::ChangeTurn(std::int32_t iTurnID) {
  if (iTurnID == m_iTurnID) return;  // told again
  m_bTurnAnnounced = true;
  m_kRequests.iNextTurn.reset();
}

void MemoryGameManager::OnReturned() { m_kRequests.SendAgain(); }

// --- moves ---

void MemoryGameManager::TapCard(std::int32_t iIndex) {
  if (m_bSpending) return;
  if (IsDummy()) return static_cast<void>(ChoiseCard(iIndex));
  const MemoryMove move{false, iIndex};
  const auto& asked = m_kRequests.listMove;
  const bool bAgain = engine::contains(asked, move);
  if (!bAgain && asked.size() + m_kNews.kMoves.size() < 2) m_kRequests.Ask(move);
}

void MemoryGameManager::OnRecvCard(std::int32_t iIndex) { TakeNews({false, iIndex}); }

void MemoryGameManager::OnRecvItem(std::int32_t iPlayerID, std::int32_t iParamID) {
  const MemoryGameUserData* user = GetUserData(iPlayerID);
  const bool bUsable = iParamID == kItemSecondAttack || iParamID == kItemShield;
  if (bUsable && user && user->GetParam(iParamID) > 0) TakeNews({true, iParamID});
}

// This device may still be busy with the last turn.
void MemoryGameManager::TakeNews(const MemoryMove& kMove) {
  const std::int32_t turn = m_bTurnAnnounced ? GetNextTurnID() : m_iTurnID;
  if (!IsPlayedHere(turn) || m_kRequests.Answer(kMove)) News().kMoves.Add(kMove);
}

void MemoryGameManager::TakeMove() {
  const std::optional<MemoryMove> move = m_kNews.kMoves.Take();
  if (!move) return;
  if (move->bItem) {
    OnUseParamSkill(m_iTurnID, move->iValue);
  } else {
    ChoiseCard(move->iValue);
  }
}

// --- who leaves ---

void MemoryGameManager::OnOutPlayer(std::int64_t lOutUserIDX) {
  if (m_bStartMemoryScene || m_bDecided || m_lOutUserIDX) return;
  m_lOutUserIDX = lOutUserIDX;
  m_kOutTimer.Reset();
  EndByLeaving();
}

// Who leaves has lost, unless the cards that he has opened before end the match: the other device sees that, too.
bool MemoryGameManager::MayLeaverWin() const {
  constexpr float kPatience = 3;
  const auto leaves = [this](std::int32_t iTurnID) {
    const MemoryGameUserData* user = GetUserData(iTurnID);
    return user && user->GetUserIDX() == *m_lOutUserIDX;
  };
  if (leaves(GetNextTurnID())) return m_kNextNews.kMoves.HasMore();
  if (!leaves(m_iTurnID)) return false;
  if (IsDummy()) return GetNextTurnActor()->GetHP() <= 0;
  const bool bAsks = !m_kRequests.listMove.empty() && !IsCutOff() && m_kOutTimer.GetElapsedTime() < kPatience;
  return bAsks || m_kNews.kMoves.HasMore() || IsTwoCardAllOpened();
}

bool MemoryGameManager::EndByLeaving() {
  if (!m_lOutUserIDX || MayLeaverWin()) return false;
  // So the server knows that no cards have ended the match. Of two who leave, the first has lost.
  if (!IsDummy()) m_kRequests.AskNextTurn(GetNextTurnID());
  Decide(engine::findWhere(m_listUserData, [this](const auto& user) { return user->GetUserIDX() != *m_lOutUserIDX; }));
  return true;
}

}  // namespace client
