/*
 * Keeps a limited memory of opened cards and picks from it for the computer's player. The manager
 * pushes each card that is opened; the queries then look for a partner, a random card or half of a
 * known pair. Their draws come from the shared random numbers, not from those of the match.
 */
#include "games/memory/memory_dummy_brain.h"

#include <algorithm>

#include "engine/core/random.h"
#include "games/memory/memory_game_card.h"

namespace client {

namespace {

// Gives an index below uCount, which must not be 0; callers make sure by checking their pool
// first.
std::size_t Draw(std::size_t uCount) {
  return static_cast<std::size_t>(engine::Random::shared().range(0, static_cast<int>(uCount)));
}

// Both must still lie face down. Whether they are two different cards is for the caller to check.
bool IsPair(const MemoryGameCard& kCard, const MemoryGameCard& kOther) {
  return kCard.GetIsBack() && kOther.GetIsBack() && kCard.GetCardIndex() == kOther.GetCardIndex();
}

}  // namespace

void MemoryDummyBrain::PushBrainInfo(MemoryGameCard& kCard) {
  m_listDummyBrain.push_back(&kCard);
  // With a depth of 10, the eleventh entry pushes out the first.
  if (m_listDummyBrain.size() > m_uMaxBrainDepth) m_listDummyBrain.erase(m_listDummyBrain.begin());
}

void MemoryDummyBrain::RemoveBrainInfo(const MemoryGameCard& kCard) {
  const auto place = std::find(m_listDummyBrain.begin(), m_listDummyBrain.end(), &kCard);
  if (place != m_listDummyBrain.end()) m_listDummyBrain.erase(place);
}

MemoryGameCard* MemoryDummyBrain::GetInfoFromBrain(const MemoryGameCard& kFindSource) {
  const auto place = std::find_if(m_listDummyBrain.rbegin(), m_listDummyBrain.rend(), [&](const MemoryGameCard* kCard) {
    return kCard->GetIsBack() && kCard != &kFindSource && kCard->GetCardIndex() == kFindSource.GetCardIndex();
  });
  if (place == m_listDummyBrain.rend()) return nullptr;
  MemoryGameCard* card = *place;
  // A reverse iterator's base lies one behind its element, hence the step: for a match at index 2,
  // next(place).base() is begin() + 2. The pointer is copied before, as erasing invalidates place.
  m_listDummyBrain.erase(std::next(place).base());
  return card;
}

MemoryGameCard* MemoryDummyBrain::GetRandomInfoFromBrain(std::size_t uCheckPool) {
  if (size() <= uCheckPool) return nullptr;
  const auto place = m_listDummyBrain.begin() + static_cast<std::ptrdiff_t>(Draw(size()));
  MemoryGameCard* card = *place;
  // One draw, no second try: if that card lies open, the answer is null and the entry stays.
  if (!card->GetIsBack()) return nullptr;
  m_listDummyBrain.erase(place);
  return card;
}

MemoryGameCard* MemoryDummyBrain::GetSmartInfoFromBrain(std::size_t uCheckPool) const {
  if (size() <= uCheckPool) return nullptr;
  for (std::size_t i = 0; i < size(); ++i) {
    for (std::size_t other = 0; other < size(); ++other) {
      if (other != i && IsPair(*m_listDummyBrain[i], *m_listDummyBrain[other])) return m_listDummyBrain[i];
    }
  }
  return nullptr;
}

MemoryGameCard* MemoryDummyBrain::GetSmartRandomInfoFromBrain(std::size_t uCheckPool) const {
  if (size() <= uCheckPool) return nullptr;
  MemoryGameCard* card = m_listDummyBrain[Draw(size())];
  const bool known =
      std::any_of(m_listDummyBrain.begin(), m_listDummyBrain.end(),
                  [card](const MemoryGameCard* kOther) { return kOther != card && IsPair(*card, *kOther); });
  // Likewise a single draw; a card without a known partner gives null even if other pairs are
  // remembered.
  return known ? card : nullptr;
}

MemoryGameCard* MemoryDummyBrain::GetSmartRandomOrNormalInfoFromBrain(int iPer) const {
  // With iPer 30, the draws 0 to 29 search for a pair, which takes at least 3 entries; the others
  // try one random card, which takes at least 4.
  const bool smart = engine::Random::shared().range(0, 100) < iPer;
  return smart ? GetSmartInfoFromBrain(2) : GetSmartRandomInfoFromBrain(3);
}

}  // namespace client
