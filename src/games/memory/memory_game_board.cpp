/*
 * Deals, mixes and opens the cards as part of MemoryGameManager. Cards and places are two parallel
 * lists: card i lies on place i, and mixing swaps the places while the cards keep their order, so
 * an index goes on naming the same card. Opening fills a first and a second slot, and both must be
 * cleared before the next pair. Mixing and dealing anew run as routines that wait for the cards'
 * flight before they choose the next state of the match.
 */
#include <algorithm>
#include <array>

#include "engine/core/find.h"
#include "engine/core/log.h"
#include "engine/scene/world.h"
#include "engine/ui/grid.h"
#include "fixed/frame_timer.h"
#include "games/memory/memory_game_card_fx.h"
#include "games/memory/memory_game_data_manager.h"
#include "games/memory/memory_game_dummy.h"
#include "games/memory/memory_game_manager.h"
#include "games/memory/panel_memory_hud.h"

// Every draw from the match's random numbers happens here, in the same order on both devices.
namespace client {

namespace {

struct BoardSize {
  std::int32_t iWidthCount, iHeightCount;
  int iImageSize;
};

// Indexed by arena, so there must be a row for each. 3 by 3 and 5 by 5 have an odd number of
// places, which leaves the last card without a partner dealt beside it.
constexpr std::array<BoardSize, MemoryGameDataManager::kArenaCount> kBoards{{{2, 2, 170},
                                                                             {3, 2, 170},
                                                                             {3, 3, 160},
                                                                             {4, 3, 160},
                                                                             {4, 4, 130},
                                                                             {5, 4, 130},
                                                                             {5, 5, 100},
                                                                             {6, 5, 100},
                                                                             {6, 6, 80},
                                                                             {7, 6, 80}}};

}  // namespace

// --- dealing ---

void MemoryGameManager::CreateArena(std::int32_t iArena) {
  constexpr float kShortestTurn = 5, kTestTurn = 999;
  m_iArena = std::clamp(iArena, 0, MemoryGameDataManager::kArenaCount - 1);
  // Each arena takes ms_fLevelTime off the turn; if nothing is left, 5 is used instead.
  m_fTurnTime = ms_fDefaultTurnTime - ms_fLevelTime * static_cast<float>(m_iArena);
  if (m_fTurnTime <= 0) m_fTurnTime = kShortestTurn;
  if (m_bStartMemoryScene) m_fTurnTime = kTestTurn;
  engine::Grid* grid = m_kHUD->GetCardRoot();
  // Checked before the first random draw, and DrawCardID depends on it: the list it draws from
  // must not be empty.
  if (grid == nullptr || !m_kCardTemplate || MemoryGameDataManager::Instance().GetValidCardList(m_iArena).empty()) {
    return engine::logError("The card battle has no cards or no place for them");
  }
  const BoardSize& board = kBoards[static_cast<std::size_t>(m_iArena)];
  const std::int32_t count = board.iWidthCount * board.iHeightCount;
  // Empty objects that serve as places, which the grid lays out.
  for (std::int32_t i = 0; i < count; ++i) m_listDummy.emplace_back(world().create("Place", &grid->object()));
  constexpr int kGap = 10;
  // The gap is part of the cell: pictures of 170 stand 180 apart.
  grid->cell = engine::Vec2(static_cast<float>(board.iImageSize + kGap));
  grid->lineLength = board.iWidthCount;
  // Must come before the cards are made, since CreateCard copies the positions of the places.
  grid->layoutNow();
  ShufflePosition();
  std::int32_t card = 0;
  for (std::int32_t i = 0; i < count; ++i) {
    card = DrawCardID(i, card);
    // Cards hang beside the grid, not in it, so laying out the grid doesn't move them. The ID goes
    // back in with the next index, which is how the second of a pair gets it.
    CreateCard(i, card, *grid->object().parent(), board.iImageSize);
  }
}

// A Fisher-Yates shuffle from the end: 4 places take three draws, with limits 4, 3 and 2. The
// number of draws depends on the number of places alone, which keeps both devices in step.
void MemoryGameManager::ShufflePosition() {
  for (auto left = static_cast<std::int32_t>(m_listDummy.size()) - 1; left > 0; --left) {
    std::swap(m_listDummy[static_cast<std::size_t>(m_kRandom.Next(left + 1))],
              m_listDummy[static_cast<std::size_t>(left)]);
  }
}

// The cards of a pair stand side by side in the list; only their places are mixed.
std::int32_t MemoryGameManager::DrawCardID(std::int32_t iIndex, std::int32_t iPartnerID) {
  // Odd indexes repeat the ID before them without a draw: 0 and 1 share one, 2 and 3 the next. IDs
  // aren't used up, so two pairs may be alike.
  if (iIndex % 2 != 0) return iPartnerID;
  const std::vector<std::int32_t>& cards = MemoryGameDataManager::Instance().GetValidCardList(m_iArena);
  return cards[static_cast<std::size_t>(m_kRandom.RandomInRange(0, static_cast<std::int32_t>(cards.size()) - 1))];
}

void MemoryGameManager::CreateCard(std::int32_t iIndex, std::int32_t iCardID, engine::SceneObject& kParent,
                                   int iImageSize) {
  engine::SceneObject* object = world().clone(*m_kCardTemplate, &kParent);
  object->setLocalPose(engine::Vec3(0), engine::kNoRotation, engine::Vec3(1));
  object->setActive(true);
  auto* card = object->get<MemoryGameCard>();
  if (card == nullptr) return engine::logError("The card battle's template is no card");
  // Before Initialize, because the card asks its manager there which side to show.
  card->SetManager(*this);
  const engine::Vec3 place = m_listDummy[static_cast<std::size_t>(iIndex)]->position();
  card->Initialize(iIndex, m_iArena, place, iImageSize, iImageSize, iCardID);
  m_listCards.emplace_back(card);
}

// Deals the same cards once more, in the order of CreateArena: first the places, then the IDs.
// Open and closed cards are forgotten, and so is what the computer's player remembers, since the
// IDs have changed.
void MemoryGameManager::RefreshAll() {
  ShufflePosition();
  std::int32_t id = 0;
  for (std::size_t i = 0; i < m_listCards.size(); ++i) {
    id = DrawCardID(static_cast<std::int32_t>(i), id);
    m_listCards[i]->ResetCard(id, m_listDummy[i]->position());
  }
  m_listCloseCards.clear();
  ClearOpenCard();
  if (ms_kDummyPlayerLogic) ms_kDummyPlayerLogic->GetBrain().ClearDummyBrain();
}

engine::Routine MemoryGameManager::ProcessShuffle() {
  // Leaves before anything is drawn, as Reset does its own mixing.
  if (IsNearlyUsedUp()) co_return ChangeState(eMemoryGameState::Reset);
  co_await engine::nextFrame();
  ShufflePosition();
  if (ms_kDummyPlayerLogic) ms_kDummyPlayerLogic->GetBrain().ClearDummyBrain();
  engine::Ref<MemoryGameCard> moved;
  for (std::size_t i = 0; i < m_listCards.size(); ++i) {
    MemoryGameCard& card = *m_listCards[i];
    // Cards that are open, merging or gone stay as they are; the idle ones keep their ID and just
    // fly to a new place.
    if (card.GetLogicState() != eMemoryGameCardState::STATE_IDLE) continue;
    card.ResetCard(card.GetCardIndex(), m_listDummy[i]->position());
    // One card is enough to wait for, as those moved here start together and fly equally long. If
    // none moved, the turn ends at once.
    if (!moved) moved = &card;
  }
  ClearOpenCard();
  while (moved && moved->GetLogicState() != eMemoryGameCardState::STATE_IDLE) co_await engine::nextFrame();
  ChangeState(eMemoryGameState::TurnEnd);
}

engine::Routine MemoryGameManager::ProcessReset() {
  // Has to be read before the slots are cleared. Open cards mean that the reset came in the middle
  // of a turn, which then ends; otherwise a new turn starts.
  const bool bBySkill = HasOpenCard();
  ClearOpenCard();
  co_await engine::nextFrame();
  RefreshAll();
  while (!m_listCards.empty() && m_listCards.front()->GetLogicState() == eMemoryGameCardState::STATE_SPAWN) {
    co_await engine::nextFrame();
  }
  ChangeState(bBySkill ? eMemoryGameState::TurnEnd : eMemoryGameState::TurnStart, true);
}

// --- opening ---

bool MemoryGameManager::IsClosed(const MemoryGameCard& kCard) const {
  return engine::contains(m_listCloseCards, &kCard);
}

bool MemoryGameManager::IsEnableOpen() const {
  return m_eCurrState == eMemoryGameState::TurnPlay && !IsTwoCardAllOpened();
}

bool MemoryGameManager::ChoiseCard(std::int32_t iIndex) {
  const auto place = static_cast<std::size_t>(iIndex);
  // A negative index turns into a huge one in the cast, so the size check refuses it, too. An open
  // card or a third one is refused as well.
  if (place >= m_listCards.size() || !m_listCards[place]->GetIsBack() || IsTwoCardAllOpened()) return false;
  // Just a flag: the card's idle routine sees it on a later frame and starts to turn.
  m_listCards[place]->SetBack(false);
  OpenCard(*m_listCards[place]);
  return true;
}

void MemoryGameManager::OpenCard(MemoryGameCard& kCard) {
  (m_kFirstOpen ? m_kSecondOpen : m_kFirstOpen) = &kCard;
  // Remembered no matter whose turn it is, so the computer's player learns from its opponent's
  // cards.
  if (ms_kDummyPlayerLogic) ms_kDummyPlayerLogic->GetBrain().PushBrainInfo(kCard);
  if (IsMyTurn()) m_kHUD->SetActiveParamSkill(false, m_iTurnID);
}

void MemoryGameManager::ClearOpenCard() {
  m_kFirstOpen.reset();
  m_kSecondOpen.reset();
}

void MemoryGameManager::TurnOpenCardsBack() {
  for (const auto& card : {m_kFirstOpen, m_kSecondOpen}) {
    if (card) card->TurnBack();
  }
  ClearOpenCard();
}

// --- the enlarged card ---

void MemoryGameManager::ShowCardFX(std::string_view strCardIconName, int iWidth, int iHeight,
                                   const engine::SceneObject& kCard) {
  if (FrameTimer::ms_bPause || !m_kCardSkillReadyFXTemplate) return;
  // Above the board, which may be hidden at any time.
  engine::SceneObject* screen = kCard.parent();
  // Climbs at most two levels from the card's parent and stops early at the top of the scene.
  for (int i = 0; i < 2 && screen->parent(); ++i) screen = screen->parent();
  engine::SceneObject* picture = world().clone(*m_kCardSkillReadyFXTemplate, screen);
  picture->setLocalPose(engine::Vec3(0), engine::kNoRotation, engine::Vec3(1));
  picture->setActive(true);
  m_kCardFX = picture->get<MemoryGameCardFX>();
  if (m_kCardFX) m_kCardFX->SetCard(strCardIconName, iWidth, iHeight);
}

void MemoryGameManager::HideCardFX() {
  if (m_kCardFX) m_kCardFX->object().destroy();
  m_kCardFX.reset();
}

}  // namespace client
