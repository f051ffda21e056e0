/*
 * Turns the text of a random block effect into a list of names, chances and counts, with the sum
 * of the chances for a draw.
 */
#include "games/run/data/run_random_blocks.h"

#include <utility>

#include "engine/core/log.h"
#include "engine/core/text.h"

namespace client {

std::optional<RunRandomBlocks> RunEffectUtil::ParseRandomBlockInfo(std::string_view strList) {
  std::vector<std::string_view> pieces;
  for (const std::string_view part : engine::split(strList, ',')) {
    for (const std::string_view piece : engine::split(part, ' ')) pieces.push_back(piece);
  }
  if (pieces.size() < 2) return std::nullopt;
  // Gives nothing for a piece that is missing, isn't a number or doesn't fit 32 bits.
  const auto number = [&pieces](std::size_t i) -> std::optional<std::int32_t> {
    const auto value = i < pieces.size() ? engine::parseInt(pieces[i]) : std::nullopt;
    if (!value || !std::in_range<std::int32_t>(*value)) return std::nullopt;
    return static_cast<std::int32_t>(*value);
  };
  RunRandomBlocks blocks;
  // Steps by name, chance and count; a single name left at the end is ignored. "A,50,3,B,0" gives
  // A alone and a total of 50.
  for (std::size_t i = 0; i + 1 < pieces.size(); i += 3) {
    const auto chance = number(i + 1);
    // Without a positive chance the count isn't read, so it may be absent or unreadable; the
    // chance merely stands in to pass the check below.
    const auto count = chance && *chance <= 0 ? chance : number(i + 2);
    if (!chance || !count) {
      engine::logError("\"" + std::string(strList) + "\" isn't a list of blocks");
      return std::nullopt;
    }
    if (*chance <= 0) continue;
    blocks.listEntry.push_back({std::string(pieces[i]), *chance, *count});
    blocks.iTotalChance += *chance;
  }
  if (blocks.listEntry.empty()) return std::nullopt;
  return blocks;
}

}  // namespace client
