/*
 * Peoples the village with accounts numbered above kNeighbours, which is how the later SQL tells
 * them from the seed accounts. They are made first, each with the look of a seed account, and then
 * get game scores, card battle items, posts, likes and comments. These are computed from the
 * numbers of accounts and posts instead of drawn by chance, so a new store gets the same village
 * apart from the dates. The seed accounts must be there before, numbered from 1 without gaps.
 */
#include <array>
#include <string>

#include "peers/store/account.h"
#include "peers/store/seed_accounts.h"
#include "peers/store/store.h"

namespace peers {
namespace {

constexpr const char* kNames[] = {"Ayla",  "Bo",    "Cleo",  "Dario", "Elif",  "Finn",   "Greta", "Hugo",   "Iris",
                                  "Jonas", "Kaya",  "Levi",  "Malia", "Nico",  "Olive",  "Pablo", "Quin",   "Romy",
                                  "Sami",  "Tilda", "Uri",   "Vera",  "Wim",   "Xenia",  "Yuna",  "Zoltan", "Amira",
                                  "Basti", "Coral", "Dilan", "Emre",  "Fleur", "Gustav", "Hana",  "Ilay",   "Juna"};

constexpr const char* kPosts[] = {
    "Good morning, village! ☀️",
    "I found a secret place behind the waterfall. Who wants to see it? 🤫",
    "My kitten learned to sit today! 🐱🐱🐱",
    "Does anybody know where the koi sleep?",
    "Rain again. We built a tent out of blankets and told ghost stories until the lamp went out. Then we heard a "
    "strange noise, and it was only Bo, who ate the last biscuits! 👻🍪",
    "New boots! 👢",
    "Let's meet at the playground at four.",
    "1, 2, 3 ...\nI'm coming!",
    "Thank you for all the birthday presents! 🎁🎉💛",
    "I lost to my little brother at the card game. Twice. 😭",
    "Ice cream or pancakes? 🍦🥞",
    "Who left a snowman in front of my door? ⛄ I like him.",
};
constexpr const char* kComments[] = {"Me! Me! Me! 🙋",
                                     "Ha ha, great! 😂",
                                     "Can I come, too?",
                                     "See you there!",
                                     "💛💛💛",
                                     "I saw it as well. It was right behind the old tree, next to the little bridge."};
constexpr int kRounds = 3;  // how often the list of posts is gone through
// In seconds, thus 45 minutes.
constexpr double kBetweenPosts = 2700;

}  // namespace

void addNeighbours(Store& store) {
  Database& db = store.database;
  // Counted before the loop, whose own inserts would raise the number.
  const auto seeds = db.find<std::int64_t>("SELECT count(*) FROM account").value_or(1);
  std::int64_t idx = kNeighbours;
  for (const char* name : kNames) {
    // The increment comes first, so idx is the new neighbour's number from here on. The remainder
    // picks a seed: with 8 seeds, remainder 0 copies account 1 and remainder 7 copies account 8.
    const std::int64_t twin = 1 + ++idx % seeds;  // the seed account whose look is copied
    db.run("INSERT INTO account (idx, id, site_type) VALUES (?, ?, 0)", idx, std::string("neighbour ") + name);
    // The fashion list is left empty because the next statement copies the twin's worn pieces,
    // with their colours.
    Account(store, idx)
        .makeCharacter(name, db.find<std::string>("SELECT body FROM account WHERE idx = ?", twin).value_or("[]"), "[]");
    db.run(
        "INSERT INTO fashion (owner, id, equip, color) SELECT ?, id, 1, color FROM fashion WHERE owner = ? AND equip",
        idx, twin);
    // If the twin has no portrait, the SELECT finds no row and the neighbour has none either.
    db.run(
        "INSERT INTO upload SELECT 'Portrait/' || ? || '.jpg', bytes FROM upload "
        "WHERE name = 'Portrait/' || ? || '.jpg'",
        idx, twin);
  }
  // Dividing by it spreads values evenly. For 36 names the first neighbour's score is 1 * 720 / 36
  // = 20 and the last one's 720.
  const std::int64_t count = idx - kNeighbours;
  // Opponents in the card battle for players of every rating, with the levels and items of their arena.
  db.run(
      "INSERT INTO game (owner, game_num, score, char_num) "
      "SELECT idx, ?1, (idx - ?2) * 720 / ?3, 1 FROM account WHERE idx > ?2",
      kCardBattle, kNeighbours, count);
  // Levels grow with the score: of 36 neighbours the 18th has 6, 5 and 4, the last 12, 10 and 8.
  // Integer division gives the first one 0 for all three.
  db.run(
      "INSERT INTO ready_item SELECT idx, ?1, column1, (idx - ?2) * column2 / ?3 "
      "FROM account, (VALUES (1, 12), (2, 10), (3, 8)) WHERE idx > ?2",
      kCardBattle, kNeighbours, count);
  // Values from 0 to 2 that change at different paces: idx 6 to 11 gives 0, 1, 2, 0, 1, 2 for item
  // 4 and 0, 0, 1, 1, 2, 2 for item 5.
  db.run(
      "INSERT INTO ready_item SELECT idx, ?1, column1, idx / column2 % 3 FROM account, (VALUES (4, 1), (5, 2)) "
      "WHERE idx > ?2",
      kCardBattle, kNeighbours);
  // In the other games they fill the rankings, with every hero and difficulty.
  db.run(
      "INSERT INTO game (owner, game_num, score, char_num, difficulty) "
      "SELECT idx, num, ((idx * 37 + num * 11) % 97 + 3) * points, (idx + num) % 4 + 1, idx % levels "
      "FROM account, (SELECT 1 AS num, 600 AS points, 5 AS levels UNION SELECT 2, 90, 3 UNION SELECT 3, 700, 1 "
      "UNION SELECT 4, 70, 1 UNION SELECT 6, 150, 1) WHERE idx > ?",
      kNeighbours);
  // Begins at 2700 * 3 * 12 = 97,200 seconds, or 27 hours, and falls with each post, so that later
  // rows have later dates. The last one is 45 minutes old, not in the future.
  double age = kBetweenPosts * kRounds * std::size(kPosts);
  for (int i = 0; i < kRounds * static_cast<int>(std::size(kPosts)); ++i, age -= kBetweenPosts) {
    const std::string date = store.now().addSeconds(-age).format();
    // 7 and 36 have no common factor, so the 36 posts go to 36 different writers: offsets 1, 8, 15
    // and so on. Another number of names or posts may change that.
    db.run("INSERT INTO post (owner, content, reg_date) VALUES (?, ?, ?)", kNeighbours + 1 + i * 7 % count,
           kPosts[static_cast<std::size_t>(i) % std::size(kPosts)], date);
    // Must be read before the likes and comments are inserted, as they may change it.
    const std::int64_t post = db.lastInserted();
    // Post 4 is liked where the remainder is below 4, post 13 by nobody.
    db.run("INSERT INTO post_like SELECT ?1, idx FROM account WHERE idx > ?2 AND (idx * 31 + ?1 * 17) % 40 < ?1 % 13",
           post, kNeighbours);
    // From none to four comments, by turns. The writers stand 3 apart, so no one comments twice on
    // the same post.
    for (int k = 0; k < i % 5; ++k) {
      db.run("INSERT INTO comment (post, owner, content, reg_date) VALUES (?, ?, ?, ?)", post,
             kNeighbours + 1 + (i * 5 + k * 3) % count,
             kComments[static_cast<std::size_t>(i + k) % std::size(kComments)], date);
    }
  }
  // Relies on the seed accounts having the numbers 1 to seeds.
  for (std::int64_t seed = 1; seed <= seeds; ++seed) Account(store, seed).meetNeighbours();
  db.run("INSERT INTO friend SELECT account.idx, n.idx FROM account, account n WHERE account.id = 'rich' AND n.idx > ?",
         kNeighbours);
}

}  // namespace peers
