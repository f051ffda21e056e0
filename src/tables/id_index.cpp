/*
 * A hash index with open addressing: the top bits of the multiplied id choose the first slot, and
 * collisions move on to the next free one.
 */
#include "tables/id_index.h"

#include <bit>
#include <utility>

namespace client {

void IdIndex::Reserve(std::size_t uCount) {
  // At most half full, so that a miss ends soon.
  const std::size_t size = std::bit_ceil(uCount * 2 + 2);
  if (size <= m_listSlot.size()) return;
  const std::vector<Slot> old = std::exchange(m_listSlot, std::vector<Slot>(size));
  m_uMask = size - 1;
  // Leaves just the bits of a slot number: 10 ids need 22, rounded up to 32 slots, so the mask is
  // 31 and the shift 59.
  m_iShift = 64 - std::countr_zero(size);
  m_uCount = 0;
  for (const Slot& slot : old) {
    if (slot.uPlace != kNone) Add(slot.lID, slot.uPlace);
  }
}

bool IdIndex::Add(std::int64_t lID, std::uint32_t uPlace) {
  // Growing first keeps slots free, without which the probing would not end.
  if ((m_uCount + 1) * 2 > m_listSlot.size()) Reserve(m_uCount * 2 + 8);
  std::size_t i = Start(lID);
  while (m_listSlot[i].uPlace != kNone) {
    if (m_listSlot[i].lID == lID) return false;
    i = (i + 1) & m_uMask;
  }
  m_listSlot[i] = {lID, uPlace};
  ++m_uCount;
  return true;
}

}  // namespace client
