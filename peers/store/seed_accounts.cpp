/*
 * Fills a new store with ready-made players of very different wealth, belongings and scores. One
 * Seeder reads the list of looks once, then turns each seed into an account with a character, a
 * purse, items, fish, pets, posts and scores. The friendships and likes come next, by SQL over the
 * accounts made so far, and after them the questions and the neighbours. The neighbours come last
 * because they copy their looks from these accounts. One transaction spans it all.
 */
#include "peers/store/seed_accounts.h"

#include <utility>
#include <vector>

#include "engine/core/log.h"
#include "engine/data/json.h"
#include "engine/files/files.h"
#include "peers/store/account.h"
#include "peers/store/store.h"

namespace peers {
namespace {

constexpr int kShooting = 1;  // game numbers
constexpr int kRun = 2;

// The defaults describe an ordinary player, so a seed names just what differs. Designated
// initializers must keep the order of these fields.
struct Seed {
  const char* id;
  const char* name;
  std::int64_t coins = 1000;
  std::int64_t jewels = 10;
  int hearts = Limits::kHearts;
  std::vector<std::pair<int, int>> items = {};  // and how many
  std::vector<int> fish = {};
  std::vector<int> pets = {};
  int shootingScore = 0;
  std::vector<const char*> posts = {};
};

// Later SQL looks for "rich", "mina" and "theo" by id. If one is renamed here, its friendships are
// left out without an error.
const Seed kSeeds[] = {
    {.id = "rich",
     .name = "Goldie",
     .coins = 1'000'000,
     .jewels = 10'000,
     .hearts = 99,
     .items = {{110001, 1},
               {110002, 99},
               {110003, 50},
               {120001, 2},
               {120002, 2},
               {140001, 1},
               {140002, 1},
               {140003, 1},
               {140004, 2},
               {140005, 2},
               {140006, 20},
               {140007, 1},
               {131001, 1},
               {131004, 1}},
     .fish = {131001, 131005, 131007, 131011, 131013, 131016, 131019, 131022},
     .pets = {201, 204},
     .shootingScore = 120'000},
    {.id = "poor", .name = "Penny", .coins = 0, .jewels = 0},
    {.id = "tired", .name = "Snooze", .hearts = 0},
    {.id = "packed", .name = "Pockets", .items = {{140008, Limits::kBag}}},
    {.id = "climber", .name = "Summit", .shootingScore = 9'990},  // 10 more open the next difficulty
    {.id = "mina",
     .name = "Mina",
     .fish = {131001, 131002, 131005, 131090},
     .pets = {202},
     .shootingScore = 52'000,
     .posts = {"My fish have grown again!", "Who comes camping tonight?"}},
    {.id = "theo",
     .name = "Theo",
     .items = {{110001, 1}, {110002, 20}},
     .fish = {131004},
     .shootingScore = 31'000,
     .posts = {"I caught a trout as long as my arm."}},
    // The land of blocks can be started by itself. Its guest has the device's id with this ending, and can't make a
    // character.
    {.id = "voxel___Qzw908172463", .name = "Digger"},
};

class Seeder {
 public:
  Seeder(Store& store, const std::string& content) : store_(store), folder_(content + "/servers/") {
    const std::string path = folder_ + "looks.json";
    if (!looks_.parse(engine::readFile(path).value_or(""))) engine::logWarning("There are no looks in " + path);
  }

  void add(const Seed& seed) {
    Account account = Account::create(store_, seed.id, 0);
    // Looks are dealt out in turn: with 3 looks, account 7 gets number 7 % 3 = 1, and the portrait
    // of the same number. An empty list would mean division by zero, hence the divisor of at least
    // 1.
    const std::size_t number = static_cast<std::size_t>(account.idx()) % std::max<std::size_t>(looks_.root().size(), 1);
    const engine::Json look = looks_.root()[number];
    account.makeCharacter(seed.name, listIn(look, "body"), listIn(look, "fashion"));
    if (const auto portrait = engine::readFile(folder_ + "portraits/" + std::to_string(number) + ".jpg")) {
      store_.database.run("INSERT INTO upload VALUES ('Portrait/' || ? || '.jpg', ?)", account.idx(), Blob{*portrait});
    }
    store_.database.run("UPDATE account SET coin = ?, jewel = ?, heart = ? WHERE idx = ?", seed.coins, seed.jewels,
                        seed.hearts, account.idx());
    for (const auto& [item, count] : seed.items) account.addItem(item, count);
    for (const int fish : seed.fish) account.addFish(fish);
    for (const int pet : seed.pets) addPet(account.idx(), pet);
    for (const char* post : seed.posts) {
      store_.database.run("INSERT INTO post (owner, content, reg_date) VALUES (?, ?, ?)", account.idx(), post,
                          store_.today());
    }
    // The second game gets a tenth of the first one's score: 9'990 gives 999. A seed without a
    // score still gets both rows, with 0, which characterInfo leaves out. The first pair is
    // spelled out because the list's type is deduced from it.
    for (const auto& [game, score] : {std::pair(kShooting, seed.shootingScore), {kRun, seed.shootingScore / 10}}) {
      store_.database.run("INSERT INTO game (owner, game_num, score, char_num) VALUES (?, ?, ?, 1)", account.idx(),
                          game, score);
    }
  }

 private:
  static std::string listIn(const engine::Json& look, const char* key) {
    return look[key].exists() ? look[key].write() : "[]";
  }

  // The first pet of an owner is equipped, the later ones aren't: of 201 and 204, 201 gets 1 and
  // 204 gets 0.
  void addPet(std::int64_t owner, int pet) {
    store_.database.run(
        "INSERT INTO pet (owner, pet_id, name, reg_date, feed_date, grow_date, friendship_date, equip) "
        "VALUES (?1, ?2, 'Coco', ?3, ?3, ?3, ?3, NOT EXISTS (SELECT 1 FROM pet WHERE owner = ?1))",
        owner, pet, store_.today());
  }

  Store& store_;
  const std::string folder_;
  engine::JsonDocument looks_;
};

}  // namespace

void addSeedAccounts(Store& store, const std::string& content) {
  // The Store seeds just when it finds no account at all, so a half-filled one wouldn't be
  // completed at the next start. Hence the single commit at the end.
  Transaction transaction(store.database);
  Seeder seeder(store, content);
  for (const Seed& seed : kSeeds) seeder.add(seed);
  // Friendship is kept by direction, so this makes two rows: mina to theo and theo to mina.
  store.database.run(
      "INSERT INTO friend SELECT a.idx, b.idx FROM account a, account b "
      "WHERE a.id IN ('mina', 'theo') AND b.id IN ('mina', 'theo') AND a.idx <> b.idx");
  // Earlier posts get more likes. With eight accounts numbered from 1, post 1 is liked by those
  // from 3 on, post 2 from 5 on and post 3 from 7 on, less the owner. It must run before
  // addNeighbours, whose high numbers would pass the test as well.
  store.database.run(
      "INSERT INTO post_like SELECT post.idx, account.idx FROM post, account WHERE post.owner <> account.idx "
      "AND account.idx > 2 * post.idx");
  addSeedQuestions(store);
  addNeighbours(store);
  transaction.commit();
}

}  // namespace peers
