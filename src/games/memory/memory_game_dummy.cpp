/*
 * Plays the turns of the device's own participant: it chooses either an item or two cards, pauses,
 * and enters them through the manager. A turn runs from STATE_THINK to STATE_PLAY and back to
 * STATE_IDLE, with ChangeState starting each routine. The choice passes between them in m_iItemUse
 * and the two card pointers. InitState has to come first, since the routines use the manager and
 * the user data it stores. How well it plays follows from the row of kSkills for the arena.
 */
#include "games/memory/memory_game_dummy.h"

#include <algorithm>
#include <array>
#include <utility>

#include "engine/core/random.h"
#include "fixed/frame_timer.h"
#include "foundation/debug_log.h"
#include "games/memory/memory_const.h"
#include "games/memory/memory_game_data_manager.h"
#include "games/memory/memory_game_manager.h"

namespace client {

namespace {

// Callers count on an upper end that is never drawn: ChooseAnyCard passes the number of cards and
// uses the result as an index.
int Roll(int iFrom, int iTo) { return engine::Random::shared().range(iFrom, iTo); }
bool Chance(int iPercent) { return Roll(0, 100) < iPercent; }
float Pause() { return engine::Random::shared().range(0.5f, 1.0f); }

enum class eFirstCard : std::uint8_t { Any, Remembered, Smart };

// How well it plays in an arena.
struct Skill {
  std::size_t uBrainDepth = 10;
  bool bRemembersPartner = false;
  eFirstCard eFirst = eFirstCard::Any;
  int iSmartPercent = 0;
  // The turn must be greater than this, so -1 sets no limit and 2 allows items from turn 3 on.
  int iItemsAfterTurn = -1;
  int iItemsAboveCards = -1;  // only while so many are left
};

// The place in the array is the arena, so the order of the rows matters.
constexpr std::array kSkills{
    Skill{},
    Skill{10, true, eFirstCard::Any, 0, -1, 3},
    Skill{10, true, eFirstCard::Any, 0, -1, 3},
    Skill{11, true, eFirstCard::Remembered, 0, 4, 3},
    Skill{12, true, eFirstCard::Smart, 10, 3, 3},
    Skill{14, true, eFirstCard::Smart, 30, 2, 3},
    Skill{16, true, eFirstCard::Smart, 40, 2, 3},
    Skill{16, true, eFirstCard::Smart, 50, 2, 3},
};

const Skill& SkillOf(std::int32_t iArena) {
  // A negative arena turns into a huge number here, so one comparison catches both ends. Whatever
  // lies outside the rows uses row 0.
  const auto place = static_cast<std::size_t>(iArena);
  return kSkills[place < kSkills.size() ? place : 0];
}

// A level of the device's participant, by the player's.
int Adjusted(std::int32_t iArena, int iRange, int iOwn, int iDummy) {
  // An empty or reversed range gives 0 without a draw.
  const auto draw = [](int iFrom, int iTo) { return iTo > iFrom ? Roll(iFrom, iTo) : 0; };
  int level = iDummy;
  if (iDummy < iOwn) {
    if (iArena >= 4 && iArena <= 7) level = iOwn - draw(0, iRange);
  } else if (iArena >= 3 && iArena <= 5) {
    level = iOwn + draw(0, iRange);
  } else if (iArena == 1) {
    level = iOwn + draw(-iRange, iRange);
  } else if (iArena == 2) {
    level = iOwn;
  }
  // In arena 1 an own level of 1 with a draw of -3 would give -2, which becomes 0.
  return std::max(level, 0);
}

}  // namespace

void MemoryGameDummy::AdjustParams(const MemoryGameArenaData& kArena, const MemoryGameUserData& kOwn,
                                   MemoryGameUserData& kDummy) {
  for (std::int32_t param = 1; param <= 3; ++param) {
    const int own = kOwn.GetParam(param), old = kDummy.GetParam(param);
    const int level = Adjusted(kArena.m_iArena, kArena.m_iInterpolation, own, old);
    kDummy.SetParam(param, level);
    // The new level is already set; only one that was below the player's is logged.
    if (old >= own) continue;
    DebugLog::Log("*** " + std::to_string(kDummy.GetUserIDX()) + " Param" + std::to_string(param) +
                  " New param : " + std::to_string(old) + " -> " + std::to_string(level));
  }
}

void MemoryGameDummy::InitState(MemoryGameManager& kManager, MemoryGameUserDataPtr kUserData) {
  m_kManager = &kManager;
  m_kUserData = std::move(kUserData);
  m_kBrain.ClearDummyBrain();
}

void MemoryGameDummy::ChangeState(eMemoryGameDummyState eState) {
  using C = MemoryGameDummy;
  using Process = engine::Routine (C::*)();
  // The order must follow eMemoryGameDummyState. STATE_NONE has no routine and must not be passed.
  static constexpr Process kProcess[] = {nullptr, &C::STATE_IDLE, &C::STATE_THINK, &C::STATE_PLAY};
  m_kNowState.Start(*this, (this->*kProcess[static_cast<std::size_t>(eState)])());
}

void MemoryGameDummy::ArenaSettingForDummy() {
  // -1 means that the arena has not been asked for yet; the manager is asked once, and later calls
  // return here.
  if (m_iArena != -1) return;
  m_iArena = m_kManager->GetArena();
  m_kBrain.SetDepth(SkillOf(m_iArena).uBrainDepth);
}

// Waits for its next turn.
engine::Routine MemoryGameDummy::STATE_IDLE() {
  ArenaSettingForDummy();
  co_return;
}

// --- choosing ---

engine::Routine MemoryGameDummy::STATE_THINK() {
  // Think takes a null card as one still to be chosen, so the last turn's choice has to go first.
  m_kFirstChoiseCard = m_kSecondChoiseCard = nullptr;
  m_iItemUse = 0;
  ArenaSettingForDummy();
  while (FrameTimer::ms_bPause) co_await engine::nextFrame();
  co_await Think();
  ChangeState(eMemoryGameDummyState::STATE_PLAY);
}

engine::Routine MemoryGameDummy::Think() {
  const Skill& skill = SkillOf(m_iArena);
  // Cards on the board that are not closed yet.
  const auto left = static_cast<int>(m_kManager->GetCardList().size() - m_kManager->GetCloseCardList().size());
  if (m_kManager->GetTotalTurn() > skill.iItemsAfterTurn && left > skill.iItemsAboveCards) {
    m_iItemUse = ChoiseItem();
    // An item ends the thinking with both cards null, and STATE_PLAY then leaves them alone.
    if (m_iItemUse != 0) co_return;
  }
  if (skill.eFirst == eFirstCard::Remembered) m_kFirstChoiseCard = m_kBrain.GetRandomInfoFromBrain(3);
  if (skill.eFirst == eFirstCard::Smart) {
    m_kFirstChoiseCard = m_kBrain.GetSmartRandomOrNormalInfoFromBrain(skill.iSmartPercent);
  }
  // Reached without a card when the memory gave none, or in a row whose first card is Any.
  if (m_kFirstChoiseCard == nullptr) co_await ChooseAnyCard(&m_kFirstChoiseCard);
  // Looks for the partner of the first card, which therefore has to be known by now.
  if (skill.bRemembersPartner) m_kSecondChoiseCard = m_kBrain.GetInfoFromBrain(*m_kFirstChoiseCard);
  if (m_kSecondChoiseCard == nullptr) co_await ChooseAnyCard(&m_kSecondChoiseCard);
}

// Draws one card a frame, until it is one that can still be opened.
engine::Routine MemoryGameDummy::ChooseAnyCard(MemoryGameCard** kChosen) {
  const auto& cards = m_kManager->GetCardList();
  while (true) {
    MemoryGameCard* card = cards[static_cast<std::size_t>(Roll(0, static_cast<int>(cards.size())))].get();
    // While the first card is drawn the pointer is null and rules out nothing; for the second it
    // keeps the same card from being taken twice. The loop ends only when it draws a card that can
    // be opened, so one must be left.
    if (card != m_kFirstChoiseCard && !m_kManager->IsClosed(*card)) co_return static_cast<void>(*kChosen = card);
    co_await engine::nextFrame();
  }
}

std::int32_t MemoryGameDummy::ChoiseItem() const {
  const std::int32_t attacks = m_kUserData->GetParam(kItemSecondAttack), shields = m_kUserData->GetParam(kItemShield);
  // Even with items in stock, half of the calls choose none.
  if (attacks < 0 || shields < 0 || attacks + shields == 0 || Chance(50)) return 0;
  const bool bAttackUsed = attacks > 0 && m_kUserData->IsReadyParamSkill(kItemSecondAttack);
  const bool bShieldUsed = shields > 0 && m_kUserData->IsReadyParamSkill(kItemShield);
  // An item that is already readied keeps a further one from being chosen.
  if (bAttackUsed || bShieldUsed) return 0;
  if (attacks == 0) return kItemShield;
  if (shields == 0) return kItemSecondAttack;
  return Chance(50) ? kItemShield : kItemSecondAttack;
}

// --- playing ---

engine::Routine MemoryGameDummy::STATE_PLAY() {
  co_await engine::waitSeconds(Pause());
  if (m_iItemUse != 0) {
    m_kManager->OnUseParamSkill(m_kUserData->GetPlayerID(), m_iItemUse);
  } else {
    Choise(*m_kFirstChoiseCard);
    co_await engine::waitSeconds(Pause());
    Choise(*m_kSecondChoiseCard);
  }
  ChangeState(eMemoryGameDummyState::STATE_IDLE);
}

void MemoryGameDummy::Choise(const MemoryGameCard& kCard) const {
  // A refused card is only logged, and the routine goes on.
  if (!m_kManager->ChoiseCard(kCard.GetIndex())) DebugLog::LogWarning("What");
}

}  // namespace client
