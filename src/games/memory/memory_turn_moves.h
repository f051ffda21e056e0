#pragma once

#include <cstddef>
#include <cstdint>
#include <optional>
#include <vector>

#include "engine/core/find.h"

namespace client {

// What the player of a turn does: opens two cards, or uses an item instead.
struct MemoryMove {
  bool bItem = false;
  std::int32_t iValue = 0;  // the card's place or the item

  friend bool operator==(const MemoryMove&, const MemoryMove&) = default;
};

// The moves of one turn as the server passes them on. They may come before this device is ready for them, and again
// after a broken connection: each counts once, and no more than a turn allows.
class MemoryTurnMoves {
 public:
  bool Add(const MemoryMove& kMove) {
    const bool bUsedItem = !m_listMove.empty() && m_listMove.front().bItem;
    const bool bKnown = engine::contains(m_listMove, kMove);
    if (bUsedItem || bKnown || m_listMove.size() >= (kMove.bItem ? 1 : 2)) return false;
    m_listMove.push_back(kMove);
    return true;
  }

  std::optional<MemoryMove> Take() { return HasMore() ? std::optional(m_listMove[m_uTaken++]) : std::nullopt; }
  std::size_t size() const { return m_listMove.size(); }
  bool HasMore() const { return m_uTaken < m_listMove.size(); }

 private:
  std::vector<MemoryMove> m_listMove;
  std::size_t m_uTaken = 0;
};

}  // namespace client
