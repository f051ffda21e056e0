/*
 * Turns what is stored of a player into what other clients are shown of him. PlayerLook lays the
 * look out as message bytes, and the directory combines them with the name, falling back to the
 * one the client gave. PlayerList answers from its maps, with the fallback for an idx it doesn't
 * hold.
 */
#include "peers/game/player_directory.h"

#include <algorithm>
#include <span>

#include "engine/data/bytes.h"
#include "records/mmo_user_custom_data.h"

namespace peers {
namespace {

// A client gives up on longer lists.
constexpr std::size_t kMostFashions = client::kClothSlotCount - 1;
constexpr std::size_t kMostHeld = client::kHeldItemCount - 1;

template <class T>
std::span<const T> firstOf(const std::vector<T>& list, std::size_t most) {
  // A shorter list stays whole: first() must not be asked for more than there is.
  return std::span(list).first(std::min(list.size(), most));
}

}  // namespace

std::string PlayerLook::bytes() const {
  engine::ByteWriter out;
  for (const std::int32_t value : body) out.write<std::int32_t>(value);
  const auto worn = firstOf(fashions, kMostFashions);
  // The count is taken after the cut, so that it matches the entries that follow. The body values
  // before it have no count.
  out.write<std::uint8_t>(static_cast<std::uint8_t>(worn.size()));
  for (const Fashion& fashion : worn) {
    out.write<std::int32_t>(fashion.id).write<std::uint8_t>(fashion.colors ? 1 : 0);
    // The flag tells the reader whether colours follow: an entry takes 5 bytes without them, 37
    // with all eight.
    if (!fashion.colors) continue;
    for (const std::int32_t color : *fashion.colors) out.write<std::int32_t>(color);
  }
  const auto carried = firstOf(held, kMostHeld);
  out.write<std::uint8_t>(static_cast<std::uint8_t>(carried.size()));
  for (const Held& thing : carried) out.write<std::uint8_t>(thing.slot).write<std::int32_t>(thing.item);
  return out.take();
}

std::string PlayerDirectory::nameOf(std::int64_t idx, std::string_view givenName) {
  std::string known = player(idx).name;
  return known.empty() ? std::string(givenName) : known;
}

Appearance PlayerDirectory::appearance(std::int64_t idx, const std::string& givenName) {
  const Player known = player(idx);
  return {known.name.empty() ? givenName : known.name, known.look.bytes(), known.pet, known.petName};
}

Player PlayerList::player(std::int64_t idx) {
  const auto found = players.find(idx);
  return found != players.end() ? found->second : fallback;
}

}  // namespace peers
