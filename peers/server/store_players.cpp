/*
 * Answers the game sockets' questions about players from the tables account, fashion, item and
 * pet, and writes back what a game changes. The lists that the store keeps as JSON text are
 * flattened into plain numbers for the look. Store errors while writing are logged here and don't
 * reach the games; those while reading pass through player() to the caller.
 */
#include "peers/server/store_players.h"

#include <cstdint>

#include "engine/core/log.h"
#include "engine/core/math.h"
#include "engine/data/json.h"
#include "peers/store/account.h"
#include "peers/store/store.h"
#include "peers/web/game_rows.h"

namespace peers {
namespace {

constexpr std::int64_t kFirstSeed = 1;  // lends its look to players whom the store doesn't know

// Alpha goes into the highest byte, then red, green and blue. Alpha 255 with 1, 2, 3 is
// 0xFF010203, which is -16711165 as a signed number, so opaque colours come out negative.
std::int32_t colorNumber(std::string_view text) {
  const engine::Color32 c = engine::toColor32(engine::parseColor(text));
  return static_cast<std::int32_t>(std::uint32_t{c.a} << 24 | std::uint32_t{c.r} << 16 | std::uint32_t{c.g} << 8 | c.b);
}

// All numbers and colours of the lists within lists, one after the other.
void flatten(engine::Json value, std::vector<std::int32_t>& into) {
  // Goes into each list before the next one, so [[1, 2], [3]] gives 1, 2, 3.
  for (std::size_t i = 0; i < value.size(); ++i) flatten(value[i], into);
  // A list adds nothing of its own. Text is taken as a colour, anything else as a whole number.
  if (!value.isArray()) into.push_back(value.isText() ? colorNumber(value.asText()) : value.asInt());
}

std::vector<std::int32_t> flatten(const std::string& json) {
  std::vector<std::int32_t> values;
  engine::JsonDocument document;
  // Text that can't be parsed gives an empty list, not an error.
  if (document.parse(json)) flatten(document.root(), values);
  return values;
}

}  // namespace

PlayerLook StorePlayers::lookOf(std::int64_t idx) const {
  Database& db = store_.database;
  PlayerLook look;
  // Without an account the body is empty.
  look.body = flatten(db.find<std::string>("SELECT body FROM account WHERE idx = ?", idx).value_or(""));
  for (const auto& [id, color] :
       db.all<std::int32_t, std::string>("SELECT id, color FROM fashion WHERE owner = ? AND equip", idx)) {
    PlayerLook::Fashion& fashion = look.fashions.emplace_back();
    fashion.id = id;
    const std::vector<std::int32_t> colors = flatten(color);
    // emplace() makes the array first, so that its fixed size can be compared. Only a list of just
    // that length is copied; with any other the colours are unset, so the copy can't run past the
    // array.
    if (colors.size() != fashion.colors.emplace().size()) {
      fashion.colors.reset();
    } else {
      std::copy(colors.begin(), colors.end(), fashion.colors->begin());
    }
  }
  // Only the equip numbers 1 to 6 are held in a slot; items with others are left out.
  for (const auto& [slot, item] : db.all<std::uint8_t, std::int32_t>(
           "SELECT equip, id FROM item WHERE owner = ? AND equip BETWEEN 1 AND 6", idx)) {
    look.held.push_back({slot, item});
  }
  return look;
}

Player StorePlayers::player(std::int64_t idx) {
  Player player;
  // No account and an account without a name are treated alike: the name is empty and the look is
  // that of kFirstSeed. The pet is still looked up under the player's own number.
  const auto name =
      store_.database.find<std::string>("SELECT name FROM account WHERE idx = ? AND name IS NOT NULL", idx);
  player.name = name.value_or("");
  player.look = lookOf(name ? idx : kFirstSeed);
  const auto pet =
      store_.database.find<std::int32_t, std::string>("SELECT pet_id, name FROM pet WHERE owner = ? AND equip", idx);
  // tie() fills both fields from the row. Without an equipped pet they keep their defaults.
  if (pet) std::tie(player.pet, player.petName) = *pet;
  return player;
}

void StorePlayers::addCoins(std::int64_t idx, std::int64_t amount) {
  try {
    // Opening the account stands inside the try as well, so a failure there is also logged with
    // the amount that was lost.
    Account(store_, idx).add(Money::Coin, amount);
  } catch (const DatabaseError& error) {
    engine::logError("User " + std::to_string(idx) + " doesn't get " + std::to_string(amount) +
                     " coins: " + error.what());
  }
}

void StorePlayers::loseCardBattle(std::int64_t idx) {
  // If this fails, the game goes on and the log tells whose points are still as before.
  try {
    endCardBattleInDefeat(store_, idx);
  } catch (const DatabaseError& error) {
    engine::logError("User " + std::to_string(idx) + " keeps the points of a lost card battle: " + error.what());
  }
}

}  // namespace peers
