#pragma once

#include <cstddef>
#include <vector>

namespace client {

class MemoryGameCard;

// The cards that the device remembers to have seen, oldest first; one that was open twice stands there twice.
class MemoryDummyBrain {
 public:
  void SetDepth(std::size_t uDepth) { m_uMaxBrainDepth = uDepth; }
  std::size_t size() const { return m_listDummyBrain.size(); }

  void PushBrainInfo(MemoryGameCard& kCard);
  void RemoveBrainInfo(const MemoryGameCard& kCard);  // its oldest entry
  void ClearDummyBrain() { m_listDummyBrain.clear(); }

  MemoryGameCard* GetInfoFromBrain(const MemoryGameCard& kFindSource);  // its partner, which is forgotten with that
  // The others answer only when more than so many cards are remembered.
  MemoryGameCard* GetRandomInfoFromBrain(std::size_t uCheckPool);
  MemoryGameCard* GetSmartInfoFromBrain(std::size_t uCheckPool) const;  // one whose partner is remembered, too
  MemoryGameCard* GetSmartRandomInfoFromBrain(std::size_t uCheckPool) const;
  MemoryGameCard* GetSmartRandomOrNormalInfoFromBrain(int iPer) const;  // percent of smart answers

 private:
  std::vector<MemoryGameCard*> m_listDummyBrain;  // cards live as long as the match
  std::size_t m_uMaxBrainDepth = 10;
};

}  // namespace client
