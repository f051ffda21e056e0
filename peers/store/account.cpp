/*
 * Reads and changes one player's rows in SQLite: money, hearts, item stacks, fish, friends and
 * mails. A new player goes through create and then makeCharacter, which fills in the row and calls
 * meetNeighbours. pay, addItem, takeItem and useUp check before they write. No method opens a
 * Transaction, so a caller whose steps must succeed or fail together has to open one around them.
 */
#include "peers/store/account.h"

#include <algorithm>
#include <tuple>

#include "net/web/recv_post_data.h"
#include "peers/store/mails.h"
#include "peers/store/store.h"
#include "tables/data_rows.h"

namespace peers {
namespace {

using client::ePostType;

// A column name can't be bound to a question mark, so it is joined into the SQL and has to come
// from this fixed list. The list follows the order of Money: Jewel is 1 and gives "jewel".
std::string columnOf(Money kind) {
  constexpr const char* kColumns[] = {"coin", "jewel", "heart"};
  return kColumns[static_cast<std::size_t>(kind)];
}

// An Overlap of 0 counts as 1; otherwise addItem would work out no room for such an item.
std::int64_t stackSize(const client::Data_Item& item) { return std::max(item.Overlap, 1); }

}  // namespace

Account Account::create(Store& store, std::string_view id, std::int64_t siteType) {
  // With users 1, 2 and 100001 the next number is 3, as neighbours don't count. Without users max
  // gives null and the first number is 0 + 1. An id that exists already throws.
  store.database.run(
      "INSERT INTO account (idx, id, site_type) SELECT coalesce(max(idx), 0) + 1, ?, ? FROM account WHERE idx < ?", id,
      siteType, kNeighbours);
  return {store, store.database.lastInserted()};
}

void Account::makeCharacter(std::string_view name, std::string_view body, std::string_view fashion) {
  // A name that is taken throws here, before fashion or mail is written.
  store_->database.run(
      "UPDATE account SET name = ?, body = ?, coin = 1000, jewel = 10, heart = ?, last_heart_upd_date = ?, "
      "max_inven_count = ?, warehouse_supply_limit = ? WHERE idx = ?",
      name, body, Limits::kHearts, store_->today(), Limits::kBag, Limits::kTank, idx_);
  store_->database.run(
      "INSERT OR IGNORE INTO fashion (owner, id, equip, color) "
      "SELECT ?, CAST(value ->> 'id' AS INTEGER), 1, value -> 'color' FROM json_each(?) WHERE type = 'object'",
      idx_, fashion);
  meetNeighbours();
  store_->database.run("INSERT INTO mail (owner, str_type, type, value) VALUES (?, ?, ?, 100)", idx_,
                       mail_title::kWelcome, ePostType::Coin);
}

// A neighbour follows when the two numbers add up to an odd one: user 7 gets 100002 and 100004,
// but not 100001. A second call adds no friend twice, but sends the mails again.
void Account::meetNeighbours() {
  if (idx_ > kNeighbours) return;
  store_->database.run("INSERT OR IGNORE INTO friend SELECT idx, ?1 FROM account WHERE idx > ?2 AND (idx + ?1) % 2",
                       idx_, kNeighbours);
  constexpr std::int64_t kBone = 140009;
  for (const auto& [title, type, value, item] : {std::tuple(mail_title::kNews, ePostType::News, 0, std::int64_t{0}),
                                                 {mail_title::kGift, ePostType::Item, 3, kBone},
                                                 {mail_title::kGift, ePostType::Heart, 2, 0},
                                                 {mail_title::kGift, ePostType::Jewel, 5, 0}}) {
    // The sender is one of 100001 to 100030: where user number plus mail type leaves 4 after
    // division by 30, it is 100005. If that account doesn't exist, the SELECT gives no row and no
    // mail is written.
    store_->database.run(
        "INSERT INTO mail (owner, str_type, type, value, name, item_id) SELECT ?, ?, ?, ?, name, ? FROM account "
        "WHERE idx = ? + 1 + ? % 30",
        idx_, title, type, value, item, kNeighbours, idx_ + static_cast<int>(type));
  }
}

// --- money and hearts ---

std::int64_t Account::money(Money kind) const {
  return store_->database.find<std::int64_t>("SELECT " + columnOf(kind) + " FROM account WHERE idx = ?", idx_)
      .value_or(0);
}

void Account::add(Money kind, std::int64_t amount) {
  const std::string column = columnOf(kind);
  store_->database.run("UPDATE account SET " + column + " = " + column + " + ? WHERE idx = ?", amount, idx_);
}

bool Account::pay(Money kind, std::int64_t amount) {
  if (amount < 0 || money(kind) < amount) return false;
  add(kind, -amount);
  return true;
}

// The refill comes first because the stored number lags behind. The clock starts when a full set
// is broken: going from 5 to 4 stores the present time, going from 4 to 3 lets it run on. Without
// that start, refillHearts would also count the time spent full.
bool Account::takeHeart() {
  refillHearts();
  const std::int64_t hearts = money(Money::Heart);
  if (!pay(Money::Heart, 1)) return false;
  // From here on the next one is on its way.
  if (hearts == Limits::kHearts) {
    store_->database.run("UPDATE account SET last_heart_upd_date = ? WHERE idx = ?", store_->today(), idx_);
  }
  return true;
}

// With 3 hearts and 1500 seconds gone, 2 are due. The date moves on by 1200 seconds, so the other
// 300 count toward the next heart. Hearts above 5 are left as they are.
void Account::refillHearts() {
  const engine::DateTime now = store_->now();
  const auto date = store_->database.find<std::string>("SELECT last_heart_upd_date FROM account WHERE idx = ?", idx_);
  const engine::DateTime last = engine::DateTime::parse(date.value_or("")).value_or(engine::DateTime{});
  const auto due = static_cast<std::int64_t>(now.secondsSince(last)) / Limits::kHeartSeconds;
  const std::int64_t missing = Limits::kHearts - money(Money::Heart);
  if (due <= 0 || missing <= 0) return;
  add(Money::Heart, std::min(due, missing));
  store_->database.run("UPDATE account SET last_heart_upd_date = ? WHERE idx = ?",
                       last.addSeconds(static_cast<double>(due * Limits::kHeartSeconds)).format(), idx_);
}

// --- the bag ---

int Account::stackCount() const {
  return store_->database.find<int>("SELECT count(*) FROM item WHERE owner = ?", idx_).value_or(0);
}

bool Account::addItem(std::int64_t item, std::int64_t count) {
  const auto* row = store_->tables.find<client::Data_Item>(item);
  if (row == nullptr || count <= 0) return false;
  const std::int64_t size = stackSize(*row);
  const auto bag = store_->database.find<std::int64_t>("SELECT max_inven_count FROM account WHERE idx = ?", idx_);
  const auto begun = store_->database.all<std::int64_t, std::int64_t>(
      "SELECT idx, overlap FROM item WHERE owner = ? AND id = ? AND overlap < ? ORDER BY idx", idx_, item, size);
  // With stacks of 10, a bag of 30 and 29 stacks, one of them begun at 7, there is room for 10 + 3
  // = 13.
  std::int64_t room = (bag.value_or(0) - stackCount()) * size;
  for (const auto& [stack, overlap] : begun) room += size - overlap;
  if (count > room) return false;

  for (const auto& [stack, overlap] : begun) {
    const std::int64_t part = std::min(size - overlap, count);
    store_->database.run("UPDATE item SET overlap = overlap + ? WHERE idx = ?", part, stack);
    count -= part;
  }
  // With 25 left and stacks of 10, this makes 10, 10 and 5.
  for (; count > 0; count -= size) {
    store_->database.run("INSERT INTO item (owner, id, overlap) VALUES (?, ?, ?)", idx_, item, std::min(size, count));
  }
  return true;
}

const client::Data_Item* Account::takeItem(std::int64_t stack, std::int64_t count) {
  // The owner in the query keeps a player from using another's stack number. The id is read now
  // because the row may be deleted below.
  const auto item = store_->database.find<std::int64_t>(
      "SELECT id FROM item WHERE idx = ? AND owner = ? AND equip = 0 AND overlap >= ?", stack, idx_, count);
  if (!item || count <= 0) return nullptr;
  store_->database.run("UPDATE item SET overlap = overlap - ? WHERE idx = ?", count, stack);
  store_->database.run("DELETE FROM item WHERE idx = ? AND overlap = 0", stack);
  return store_->tables.find<client::Data_Item>(*item);
}

// Worn stacks are used first: with 2 worn and 5 others, a count of 4 takes 2 and 2. The sum is
// checked beforehand, so a shortage takes nothing.
bool Account::useUp(std::int64_t item, std::int64_t count) {
  const auto stacks = store_->database.all<std::int64_t, std::int64_t>(
      "SELECT idx, overlap FROM item WHERE owner = ? AND id = ? ORDER BY equip DESC, idx", idx_, item);
  std::int64_t have = 0;
  for (const auto& [stack, overlap] : stacks) have += overlap;
  if (have < count) return false;
  for (const auto& [stack, overlap] : stacks) {
    const std::int64_t part = std::min(overlap, count);
    store_->database.run("UPDATE item SET overlap = overlap - ? WHERE idx = ?", part, stack);
    count -= part;
  }
  store_->database.run("DELETE FROM item WHERE owner = ? AND overlap = 0", idx_);
  return true;
}

// --- the water tank ---

std::int64_t Account::tankSupply() const {
  std::int64_t supply = 0;
  for (const auto& [item] : store_->database.all<std::int64_t>("SELECT item_id FROM fish WHERE owner = ?", idx_)) {
    const auto* row = store_->tables.find<client::Data_Item>(item);
    if (row != nullptr) supply += row->Supply;
  }
  return supply;
}

void Account::addFish(std::int64_t item) {
  store_->database.run("INSERT INTO fish (owner, item_id, reg_date, upd_date) VALUES (?1, ?2, ?3, ?3)", idx_, item,
                       store_->today());
}

}  // namespace peers
