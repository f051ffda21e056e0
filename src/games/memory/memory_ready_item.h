#pragma once

#include <cstdint>
#include <string>

namespace client {

// A ready item of the card battle as the game's row describes it.
struct MemoryReadyItem {
  static MemoryReadyItem Find(std::int32_t iID);
  static std::string GetDesc(const std::string& strText, std::int32_t iItem, std::int32_t iLevel);

  bool bExists = false;
  bool bConsumed = false;  // the others are levels, which are no buttons
  std::string strIcon{};
  std::string strName{};
};

}  // namespace client
