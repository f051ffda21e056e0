// The bag.
#include "peers/web/call.h"
#include "peers/web/operations.h"
#include "records/mmo_user_custom_data.h"

namespace peers {
namespace {

namespace packet = client::packet;

using client::Data_Item;

constexpr auto kBaitSlot = static_cast<int>(client::eMMOAttachableBone::Bait);
// Slots that can be worn lie below this number; 0 means that the stack isn't worn.
constexpr auto kSlotCount = static_cast<int>(client::eMMOAttachableBone::Count);

// With all that else comes only with the login, for clients that have missed an answer.
void tellItems(Call& c) {
  Statement row = c.db.query(
      "SELECT base64(name) AS name, coin, jewel, heart, max_inven_count, warehouse_supply_limit, body "
      "FROM account WHERE idx = ?",
      c.me.idx());
  row.next();
  writeColumns(c.reply, row);
  c.reply.member("warehouse_supply", c.me.tankSupply());
  c.tellFashions(c.me.idx());
  writeRows(c.reply, "item",
            c.db.query("SELECT idx, id, overlap, equip FROM item WHERE owner = ? ORDER BY idx", c.me.idx()));
}

// Buying names the item by its id in the game's tables, selling by the idx of a stack in the bag.
// Both tell the money last, when it has changed.
void buyItem(Call& c) {
  const auto& item = c.row<Data_Item>(c.number("id"));
  c.buy(item, c.number("count"));
  require(c.me.addItem(item.ID, c.number("count")), result::BagFull);
  c.tellMoney();
}

void sellItem(Call& c) {
  const Data_Item* item = c.me.takeItem(c.number("item_idx"), c.number("count"));
  require(item != nullptr);
  c.sell(*item, c.number("count"));
  c.tellMoney();
}

// The bag or the water tank grows by the item's value, up to a limit.
void extend(Call& c, const std::string& column, int value, int limit, int refusal) {
  // The limit is part of the WHERE, so a step beyond it changes no row and is refused, not cut
  // short: with a limit of 100 and a value of 10, 90 becomes 100 but 91 stays. A column's name
  // can't be bound as a parameter, so callers must pass fixed names.
  const int grown =
      c.db.run("UPDATE account SET " + column + " = " + column + " + ?1 WHERE idx = ?2 AND " + column + " + ?1 <= ?3",
               value, c.me.idx(), limit);
  require(grown == 1, refusal);
}

// Empties the slot first, so that it holds one stack at most. With slot 0 the first statement
// changes nothing and the second takes the stack off. The caller must have checked that the stack
// is the player's.
void wear(Call& c, std::int64_t stack, std::int64_t slot) {
  c.db.run("UPDATE item SET equip = 0 WHERE owner = ? AND equip = ?", c.me.idx(), slot);
  c.db.run("UPDATE item SET equip = ? WHERE idx = ?", slot, stack);
}

void useItem(Call& c) {
  const std::int64_t stack = c.number("item_idx"), slot = c.number("equip");
  // A stack that is missing or somebody else's yields no id, and 0 is looked up instead.
  const auto id = c.db.find<std::int64_t>("SELECT id FROM item WHERE idx = ? AND owner = ?", stack, c.me.idx());
  const auto& item = c.row<Data_Item>(id.value_or(0));
  if (item.Type == Data_Item::kBagExtension) {
    extend(c, "max_inven_count", item.Value, Limits::kLargestBag, result::BagAtLimit);
  } else if (item.Type == Data_Item::kTankExtension) {
    extend(c, "warehouse_supply_limit", item.Value, Limits::kLargestTank, result::TankAtLimit);
  } else {
    const bool canHold = item.CanBeHeld() && slot > 0 && slot < kSlotCount;
    // Any item may be taken off with slot 0. The bait slot accepts bait alone, and the others what
    // can be held.
    require(slot == 0 || (slot == kBaitSlot ? item.Type == Data_Item::kBait : canHold));
    // Worn items aren't used up, so this leaves before the stack is reduced.
    return wear(c, stack, slot);
  }
  // Extensions are used up one at a time, and can't be asked for with a slot.
  require(slot == 0 && c.me.takeItem(stack, 1) != nullptr);
  Statement size = c.db.query("SELECT max_inven_count FROM account WHERE idx = ?", c.me.idx());
  size.next();
  writeColumns(c.reply, size);
}

void changeName(Call& c) {
  const std::string name = c.nickname("name");
  // The player's present name counts as taken, too.
  require(!c.db.find<int>("SELECT 1 FROM account WHERE name = ?", name), result::NewNameTaken);
  const Data_Item* item = c.me.takeItem(c.number("item_idx"), 1);
  require(item != nullptr && item->Type == Data_Item::kNewName);
  c.db.run("UPDATE account SET name = ? WHERE idx = ?", name, c.me.idx());
}

}  // namespace

std::span<const Operation> bagOperations() {
  static constexpr Operation kAll[] = {
      {packet::InvenItemList, tellItems}, {packet::BuyInvenItem, buyItem},   {packet::SellInvenItem, sellItem},
      {packet::UseInvenItem, useItem},    {packet::UseNameItem, changeName},
  };
  return kAll;
}

}  // namespace peers
