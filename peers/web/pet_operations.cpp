// Buying, keeping and selling pets.
#include <algorithm>

#include "net/web/recv_mmo_pet_data.h"
#include "peers/web/call.h"
#include "peers/web/operations.h"
#include "peers/web/rewards.h"

namespace peers {
namespace {

namespace packet = client::packet;

// A pet of the player, with the row of its form.
struct Pet {
  std::int64_t idx;
  // Refers to the row in the tables, not to the database, so it stays usable after the pet is sold
  // and still shows the old form after it has grown.
  const client::Data_Actor& form;
};

Pet petOf(Call& c) {
  const std::int64_t idx = c.number("pet_idx");
  const auto form = c.db.find<std::int64_t>("SELECT pet_id FROM pet WHERE idx = ? AND owner = ?", idx, c.me.idx());
  // A pet that isn't the player's gets form 0, which row() refuses as long as the table has no
  // such row.
  return {idx, c.row<client::Data_Actor>(form.value_or(0))};
}

// Reads the pet again, so the reply shows what the updates before it have stored. columns becomes
// part of the SQL and must be constant text.
void tell(Call& c, const Pet& pet, const std::string& columns) {
  Statement row = c.db.query("SELECT " + columns + " FROM pet WHERE idx = ?", pet.idx);
  row.next();
  writeColumns(c.reply, row);
}

// Whether so many minutes have passed since the date in that column.
bool isDue(Call& c, const Pet& pet, const std::string& column, int minutes) {
  const auto date = c.db.find<std::string>("SELECT " + column + " FROM pet WHERE idx = ?", pet.idx);
  // Due from the exact second on: 30 minutes are over at 1,800 seconds. A date that can't be
  // parsed counts as DateTime{}.
  return c.store.now().secondsSince(engine::DateTime::parse(*date).value_or(engine::DateTime{})) >= minutes * 60;
}

void tellPets(Call& c) {
  writeRows(c.reply, "pets", c.db.query("SELECT * FROM pet WHERE owner = ? ORDER BY idx", c.me.idx()));
}

void buyPet(Call& c) {
  const auto& form = c.row<client::Data_Actor>(c.number("pet_id"));
  c.buy(form);
  // Comes after the payment, which the refusal undoes.
  require(*c.db.find<int>("SELECT count(*) FROM pet WHERE owner = ?", c.me.idx()) < client::kMostPets, result::BagFull);
  // ?4 is used for all four dates, so feeding, growing and friendship are counted from the
  // purchase.
  c.db.run(
      "INSERT INTO pet (owner, pet_id, name, reg_date, feed_date, grow_date, friendship_date) "
      "VALUES (?1, ?2, ?3, ?4, ?4, ?4, ?4)",
      c.me.idx(), form.ID, c.name("name"), c.store.today());
  c.tellMoney();
}

void sellPet(Call& c) {
  const Pet pet = petOf(c);
  // A pet that is taken along can't be sold: no row is deleted and the request is refused before
  // money is given.
  require(c.db.run("DELETE FROM pet WHERE idx = ? AND NOT equip", pet.idx) == 1);
  c.sell(pet.form);
  c.tellMoney();
}

// The request doesn't say what is wanted: each one changes it.
void takePetAlong(Call& c) {
  // Sets every pet of the player in one statement: the named one flips, the others become 0. So at
  // most one is along, and naming the one that is along leaves none.
  c.db.run("UPDATE pet SET equip = (idx = ?1 AND NOT equip) WHERE owner = ?2", petOf(c).idx, c.me.idx());
}

void feedPet(Call& c) {
  const Pet pet = petOf(c);
  c.db.run("UPDATE pet SET feed_value = 100, feed_date = ? WHERE idx = ?", c.store.today(), pet.idx);
  tell(c, pet, "idx, feed_value, feed_date");
}

void growPet(Call& c) {
  const Pet pet = petOf(c);
  // A last form has no next one and ends in the else branch as well.
  if (pet.form.NextPetID > 0 && isDue(c, pet, "grow_date", pet.form.GrowCycle)) {
    c.db.run("UPDATE pet SET grow_value = grow_value + 1, grow_date = ? WHERE idx = ?", c.store.today(), pet.idx);
    // Sees the value raised just before: with GrowMax 3, a pet at 2 goes to 3 and at once becomes
    // the next form at 0.
    c.db.run("UPDATE pet SET pet_id = ?, grow_value = 0 WHERE idx = ? AND grow_value >= ?", pet.form.NextPetID, pet.idx,
             pet.form.GrowMax);
  } else {
    c.result = result::NotGrownYet;
  }
  tell(c, pet, "idx, pet_id, grow_value, grow_date");
}

void befriendPet(Call& c) {
  const Pet pet = petOf(c);
  // When it is too early nothing changes, and the reply tells the present values with no error.
  if (isDue(c, pet, "friendship_date", pet.form.FriendshipCycle)) {
    // A hungry pet gains no friendship, but has to wait as long for its next chance.
    const bool fed = !isDue(c, pet, "feed_date", static_cast<int>(pet.form.FeedCycle / 60));
    // SQL computes every right side from the old row, so the flag has to add ?4 itself. With a
    // maximum of 10, a fed pet at 9 gets 10 and the flag; a hungry one stays at 9 without it.
    c.db.run(
        "UPDATE pet SET friendship_value = min(friendship_value + ?4, ?1), friendship_date = ?2, "
        "reward_flag = friendship_value + ?4 >= ?1 WHERE idx = ?3",
        pet.form.FriendshipMax, c.store.today(), pet.idx, fed ? 1 : 0);
  }
  tell(c, pet, "idx, friendship_value, friendship_date, reward_flag");
}

void takePetReward(Call& c) {
  const Pet pet = petOf(c);
  // Checks and clears the flag in one statement, so a repeated request changes no row and is
  // refused before a second reward is drawn.
  const int given = c.db.run(
      "UPDATE pet SET friendship_value = 0, reward_flag = 0, friendship_date = ? WHERE idx = ? AND reward_flag",
      c.store.today(), pet.idx);
  require(given == 1);
  giveReward(c, drawReward(c.store, pet.form.RewardGroupID));
  tell(c, pet, "friendship_value, friendship_date");
}

}  // namespace

std::span<const Operation> petOperations() {
  static constexpr Operation kAll[] = {
      {packet::PetList, tellPets},          {packet::PetBuy, buyPet},           {packet::PetSell, sellPet},
      {packet::PetEquip, takePetAlong},     {packet::PetFeed, feedPet},         {packet::PetGrow, growPet},
      {packet::PetFriendship, befriendPet}, {packet::PetReward, takePetReward},
  };
  return kAll;
}

}  // namespace peers
