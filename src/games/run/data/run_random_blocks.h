#pragma once

#include <cstdint>
#include <optional>
#include <string>
#include <string_view>
#include <vector>

namespace client {

// Blocks to draw from: "name,chance,count,name,chance,count". One without a chance is left out.
struct RunRandomBlocks {
  struct Entry {
    std::string strName;
    std::int32_t iChance = 0, iCount = 0;
  };
  std::vector<Entry> listEntry;
  std::int32_t iTotalChance = 0;
};

namespace RunEffectUtil {

// Nothing where the text can't be read, or names no block.
std::optional<RunRandomBlocks> ParseRandomBlockInfo(std::string_view strList);

}  // namespace RunEffectUtil
}  // namespace client
