#pragma once

#include <cstddef>
#include <cstdint>
#include <vector>

namespace client {

// Finds 64-bit ids in a probe or two. Made for tables that are filled once and read ever after.
class IdIndex {
 public:
  static constexpr std::uint32_t kNone = UINT32_MAX;

  void Reserve(std::size_t uCount);
  // Keeps the first place of an id; false when it was there.
  bool Add(std::int64_t lID, std::uint32_t uPlace);
  std::uint32_t Find(std::int64_t lID) const {
    if (m_listSlot.empty()) return kNone;
    for (std::size_t i = Start(lID);; i = (i + 1) & m_uMask) {
      const Slot& slot = m_listSlot[i];
      if (slot.uPlace == kNone || slot.lID == lID) return slot.uPlace;
    }
  }
  std::size_t Size() const { return m_uCount; }

 private:
  struct Slot {
    std::int64_t lID = 0;
    std::uint32_t uPlace = kNone;
  };

  std::size_t Start(std::int64_t lID) const {
    return static_cast<std::size_t>((static_cast<std::uint64_t>(lID) * 0x9e3779b97f4a7c15ull) >> m_iShift);
  }

  std::vector<Slot> m_listSlot;
  std::size_t m_uMask = 0;
  std::size_t m_uCount = 0;
  int m_iShift = 63;
};

}  // namespace client
