/*
 * Reads the values of one web request, takes the player's money and gathers the reply in a JSON
 * object. The constructor opens that object, an operation adds members to it, and finish() puts
 * the result last and closes it. Checks go through require(), whose Refusal leaves the operation
 * at once.
 */
#include "peers/web/call.h"

#include <algorithm>
#include <cassert>

#include "engine/core/text.h"
#include "foundation/nickname.h"

namespace peers {

// me is built from the parameter, since asked_ is initialized after it.
Call::Call(Store& s, const client::WebOperation& form, engine::Json asked)
    : store(s), db(s.database), me(s, asked["idx"].asInt64()), form_(form), asked_(asked) {
  reply.beginObject();
}

// The result is read here, so it has to be set before. The text is kept: a second call returns it
// again, and one given to answer() takes the place of the written reply.
const std::string& Call::finish() {
  if (finished_.empty()) finished_ = reply.member("result", result).endObject().take();
  return finished_;
}

engine::Json Call::asked(std::string_view key) const {
  assert(std::find(form_.listKey.begin(), form_.listKey.end(), key) != form_.listKey.end());
  return asked_[key];
}

std::string Call::decoded(std::string_view key) const {
  const auto text = engine::base64Decode(asked(key).asText());
  require(text.has_value());
  return *text;
}

std::string Call::name(std::string_view key) const {
  std::string text = decoded(key);
  require(!text.empty());
  return text;
}

std::string Call::nickname(std::string_view key) const {
  std::string text = decoded(key);
  require(client::IsNicknameLength(text));
  return text;
}

void Call::pay(int kind, std::int64_t price, std::int64_t count) {
  constexpr std::int64_t kMost = 1'000'000;
  // With at most 1,000,000 pieces, price * count fits into 64 bits for prices up to about 9.2
  // trillion.
  require(price > 0 && count > 0 && count <= kMost && (kind == client::kCostsCoins || kind == client::kCostsJewels));
  const bool coins = kind == client::kCostsCoins;
  require(me.pay(coins ? Money::Coin : Money::Jewel, price * count), coins ? result::CoinsShort : result::JewelsShort);
}

void Call::tellMoney() { reply.member("coin", me.money(Money::Coin)).member("jewel", me.money(Money::Jewel)); }

void Call::tellLook(std::int64_t user) {
  reply.key("body").raw(db.find<std::string>("SELECT body FROM account WHERE idx = ?", user).value_or("[]"));
  tellFashions(user);
  // Only worn items: clients put on everything in this list.
  writeRows(reply, "item",
            db.query("SELECT idx, id, overlap, equip FROM item WHERE owner = ? AND equip BETWEEN 1 AND 6", user));
}

void Call::tellFashions(std::int64_t user) {
  writeRows(reply, "fashion", db.query("SELECT idx, id, equip, overlap, color FROM fashion WHERE owner = ?", user));
}

}  // namespace peers
