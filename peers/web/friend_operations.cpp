// Friends and gifts between them.
#include "net/web/recv_friend_data.h"
#include "net/web/recv_post_data.h"
#include "peers/store/mails.h"
#include "peers/web/call.h"
#include "peers/web/operations.h"

namespace peers {
namespace {

namespace packet = client::packet;

// Refuses an unknown name and the player's own, so that nobody befriends himself or sends himself
// a gift.
std::int64_t userNamed(Call& c, const std::string& name) {
  const auto user = c.db.find<std::int64_t>("SELECT idx FROM account WHERE name = ?", name);
  require(user && *user != c.me.idx());
  return *user;
}

void addFriend(Call& c) {
  // Selecting from account filters the request: an unknown idx or the player's own inserts
  // nothing, and the reply is still a success.
  c.db.run("INSERT OR IGNORE INTO friend SELECT ?1, idx FROM account WHERE idx = ?2 AND idx <> ?1", c.me.idx(),
           c.number("friend_idx"));
}

void addFriendByName(Call& c) {
  const std::int64_t other = userNamed(c, c.text("friend_name"));
  // The account is known to exist here, so no inserted row means that the friendship was already
  // there.
  require(c.db.run("INSERT OR IGNORE INTO friend VALUES (?, ?)", c.me.idx(), other) == 1, result::FriendAlready);
}

void removeFriend(Call& c) {
  // Removes one direction; if the other has the player as a friend, that row stays.
  c.db.run("DELETE FROM friend WHERE owner = ? AND other = ?", c.me.idx(), c.number("friend_idx"));
}

// There is one circle of friends; the game decides which scores they show. A follower is somebody
// who has the player as a friend.
void tellFriends(Call& c) {
  const bool followers = c.number("type") == static_cast<int>(client::eFriendListType::Follower);
  // ?3 swaps the columns of friend: 0 lists those whom the player added, 1 those who added him.
  // The left join keeps people without a row for this game, with zeros. The rank counts within
  // this list, equal scores share it, and without a score above 0 it is -1.
  writeRows(
      c.reply, "friend",
      c.db.query("SELECT account.idx, base64(name) AS name, coalesce(score, 0) AS score, "
                 "coalesce(char_num, 0) AS char_num, coalesce(difficulty, 0) AS difficulty, "
                 "iif(score > 0, rank() OVER (ORDER BY score DESC), -1) AS rank "
                 "FROM account LEFT JOIN game ON game.owner = account.idx AND game_num = ?2 "
                 "WHERE account.idx IN (SELECT iif(?3, owner, other) FROM friend WHERE iif(?3, other, owner) = ?1)",
                 c.me.idx(), c.number("game_num"), followers));
}

void sendGift(Call& c) {
  // This name comes in Base64, while addFriendByName() takes plain text.
  const std::int64_t other = userNamed(c, c.name("friend_name"));
  const std::int64_t stack = c.number("item_idx"), coins = c.number("coin"), count = c.number("overlap");
  std::int64_t item = 0;
  // A stack decides for an item, and the coins of the request are then ignored. Otherwise coins
  // are sent, and the amount must be positive before it is paid.
  if (stack > 0) {
    const client::Data_Item* row = c.me.takeItem(stack, count);
    require(row != nullptr);
    item = row->ID;
  } else {
    require(coins > 0);
    require(c.me.pay(Money::Coin, coins), result::CoinsShort);
  }
  // Written after the sender has paid. Three pieces of an item become type Item with value 3; 500
  // coins become type Coin with value 500 and item 0. The sender's name is copied into the mail.
  c.db.run(
      "INSERT INTO mail (owner, str_type, type, value, item_id, name) "
      "SELECT ?, ?, ?, ?, ?, name FROM account WHERE idx = ?",
      other, mail_title::kGift, item > 0 ? client::ePostType::Item : client::ePostType::Coin, item > 0 ? count : coins,
      item, c.me.idx());
}

}  // namespace

std::span<const Operation> friendOperations() {
  static constexpr Operation kAll[] = {
      {packet::Friend, addFriend},       {packet::FriendByName, addFriendByName}, {packet::FriendDel, removeFriend},
      {packet::FriendList, tellFriends}, {packet::GiftToFriend, sendGift},
  };
  return kAll;
}

}  // namespace peers
