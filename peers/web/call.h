#pragma once

#include <cstdint>
#include <string>
#include <string_view>
#include <utility>

#include "engine/data/json.h"
#include "net/web/web_operations.h"
#include "net/web/web_results.h"
#include "peers/store/account.h"
#include "peers/store/store.h"
#include "peers/web/json_rows.h"
#include "tables/data_rows.h"

namespace peers {

namespace result = client::result;

// Thrown by an operation that can't be done. What it changed so far is undone.
struct Refusal {
  int result;
};

inline void require(bool fine, int result = result::Refused) {
  if (!fine) throw Refusal{result};
}

// A request on its way through its operation: what is asked for, by whom, and the reply so far.
class Call {
 public:
  Call(Store& store, const client::WebOperation& form, engine::Json asked);

  Store& store;
  Database& db;
  Account me;
  engine::JsonWriter reply;  // in the reply's object
  int result = result::Done;

  // The whole reply. Nothing can be added after it.
  const std::string& finish();
  void answer(std::string text) { finished_ = std::move(text); }  // in place of what was written

  engine::Json asked(std::string_view key) const;  // one of the operation's keys
  std::int64_t number(std::string_view key) const { return asked(key).asInt64(); }
  std::string text(std::string_view key) const { return std::string(asked(key).asText()); }
  std::string decoded(std::string_view key) const;  // a text in Base64
  std::string name(std::string_view key) const;     // the same, which mustn't be empty
  std::string nickname(std::string_view key) const;

  template <class Row>
  const Row& row(std::int64_t id) const {
    const Row* found = store.tables.find<Row>(id);
    require(found != nullptr);
    return *found;
  }

  // The usual price of table rows. What costs nothing isn't for sale.
  template <class Row>
  void buy(const Row& goods, std::int64_t count = 1) {
    pay(goods.CostType, goods.CostValue, count);
  }
  // Part of its price comes back: nothing for what has none. What cost jewels can't be sold.
  template <class Row>
  void sell(const Row& goods, std::int64_t count = 1) {
    require(goods.CostType != client::kCostsJewels);
    if (goods.CostType == client::kCostsCoins) me.add(Money::Coin, client::GetSalePrice(goods.CostValue) * count);
  }
  void payJewels(std::int64_t amount, int refusal = result::JewelsShort) {
    require(me.pay(Money::Jewel, amount), refusal);
  }

  void tellMoney();
  // A user's look: the avatar, and what it wears and holds.
  void tellLook(std::int64_t user);
  void tellFashions(std::int64_t user);

 private:
  void pay(int kind, std::int64_t price, std::int64_t count);

  const client::WebOperation& form_;
  engine::Json asked_;
  std::string finished_;
};

}  // namespace peers
