// Fishing and the water tank.
#include <utility>

#include "peers/web/call.h"
#include "peers/web/operations.h"
#include "peers/web/rewards.h"

namespace peers {
namespace {

namespace packet = client::packet;

// The callers add their condition. Sharing the columns keeps a fed fish in the same shape as those
// in the list.
constexpr const char* kFish = "SELECT idx, item_id, reg_date, upd_date, feed_count FROM fish WHERE ";

void startFishing(Call& c) {
  const auto& skill = c.row<client::Data_Skill>(c.number("skill_id"));
  // Bait is spent when fishing starts, whatever comes of the catch. A skill without a CostItem
  // needs none.
  if (skill.CostItem > 0) require(c.me.useUp(skill.CostItem, skill.CostItemCount), result::NoBait);
  // Emptied as it is read, so an ordered fish bites once and the next start draws from the tables
  // again.
  const std::int32_t ordered = std::exchange(c.store.nextCatch, 0);
  const Reward fish = ordered > 0 ? Reward{ordered, 1} : drawReward(c.store, skill.RewardGroup);
  // An unknown group, or a draw that names no item, ends here. The commit isn't reached, so the
  // bait isn't lost.
  require(fish.item > 0);
  // The catch is kept on the server. endFishing gives what is stored here and takes only the skill
  // and the success from the client.
  c.db.run("INSERT OR REPLACE INTO hooked VALUES (?, ?, ?)", c.me.idx(), skill.ID, fish.item);
  c.reply.member("item_id", fish.item);
}

// What hung at the hook is there only once: asking again brings no second fish.
void endFishing(Call& c) {
  const auto fish = c.db.find<std::int64_t>("SELECT item_id FROM hooked WHERE owner = ? AND skill_id = ?", c.me.idx(),
                                            c.number("skill_id"));
  // A full bag throws before the delete below, so the fish still hangs there and can be asked for
  // again. Without success it is lost.
  if (fish && c.number("success") == 1) require(c.me.addItem(*fish, 1), result::CatchNeedsRoom);
  c.db.run("DELETE FROM hooked WHERE owner = ?", c.me.idx());
}

void putIntoTank(Call& c) {
  // The item leaves the bag before it is tested. That holds because each refusal below leaves
  // before the commit, which keeps the item in the bag.
  const client::Data_Item* item = c.me.takeItem(c.number("item_idx"), 1);
  require(item != nullptr && item->Use == client::Data_Item::kKeepInTank);
  const auto limit = c.db.find<std::int64_t>("SELECT warehouse_supply_limit FROM account WHERE idx = ?", c.me.idx());
  // The tank may be filled exactly: with a limit of 100 and 95 in use, a supply of 5 fits and 6
  // doesn't.
  require(c.me.tankSupply() + item->Supply <= *limit, result::NoRoomInTank);
  c.me.addFish(item->ID);
}

void takeOutOfTank(Call& c) {
  // The owner is tested here, so the delete below can go by idx alone.
  const auto fish = c.db.find<std::int64_t>("SELECT item_id FROM fish WHERE idx = ? AND owner = ?",
                                            c.number("warehouse_idx"), c.me.idx());
  require(fish.has_value());
  require(c.me.addItem(*fish, 1), result::NoRoomInBag);
  c.db.run("DELETE FROM fish WHERE idx = ?", c.number("warehouse_idx"));
}

// Shows the tank of whichever user is named, not only the asking player's.
void tellTank(Call& c) {
  writeRows(c.reply, "item", c.db.query(std::string(kFish) + "owner = ? ORDER BY idx", c.number("user_idx")));
}

void feedFish(Call& c) {
  const std::int64_t idx = c.number("warehouse_idx");
  // The count already includes this feeding.
  const auto fish = c.db.find<std::int64_t, int>("SELECT item_id, feed_count + 1 FROM fish WHERE idx = ? AND owner = ?",
                                                 idx, c.me.idx());
  require(fish.has_value());
  auto [item, count] = *fish;
  const auto& row = c.row<client::Data_Item>(item);
  // With a FeedMaxCount of 3, the third feeding turns the fish into its next item and starts the
  // count again at 0. A fish without a next item just goes on counting.
  if (row.NextItemID > 0 && count >= row.FeedMaxCount) {
    item = row.NextItemID;
    count = 0;
  }
  c.db.run("UPDATE fish SET item_id = ?, feed_count = ?, upd_date = ? WHERE idx = ?", item, count, c.store.today(),
           idx);
  // Read back after the update, so that the reply shows the row as it is stored.
  Statement fed = c.db.query(std::string(kFish) + "idx = ?", idx);
  fed.next();
  writeColumns(c.reply, fed);
}

}  // namespace

std::span<const Operation> waterOperations() {
  static constexpr Operation kAll[] = {
      {packet::FishingStart, startFishing},    {packet::FishingResult, endFishing},
      {packet::RegWarehouseItem, putIntoTank}, {packet::OutWarehouseItem, takeOutOfTank},
      {packet::WarehouseItemList, tellTank},   {packet::WarehouseItemFeed, feedFish},
  };
  return kAll;
}

}  // namespace peers
