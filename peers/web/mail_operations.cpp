// Mails with presents, the daily mission, and push messages.
#include <array>
#include <optional>

#include "net/web/recv_post_data.h"
#include "peers/web/call.h"
#include "peers/web/operations.h"
#include "peers/web/rewards.h"

namespace peers {
namespace {

namespace packet = client::packet;
using client::ePostType;

constexpr std::int64_t kDailyRewards = 602;  // a reward group

struct Mail {
  std::int64_t idx;
  ePostType type;
  std::int64_t value, item;
};

// Empty for mails that hold no money, which callers use to tell the two kinds apart.
std::optional<Money> moneyIn(const Mail& mail) {
  switch (mail.type) {
    case ePostType::Coin:
      return Money::Coin;
    case ePostType::Heart:
      return Money::Heart;
    case ePostType::Jewel:
      return Money::Jewel;
    default:
      return {};
  }
}

// False, and the mail stays, where its items don't fit into the bag.
bool takeMail(Call& c, const Mail& mail) {
  // Money always finds room, items may not. A mail of another type gives nothing and is just
  // deleted.
  if (const auto money = moneyIn(mail)) {
    c.me.add(*money, mail.value);
  } else if (mail.type == ePostType::Item && !c.me.addItem(mail.item, mail.value)) {
    return false;
  }
  // Looks at the idx alone, so callers must have read the mail with its owner in the condition.
  c.db.run("DELETE FROM mail WHERE idx = ?", mail.idx);
  return true;
}

void tellMails(Call& c) {
  writeRows(c.reply, "data",
            c.db.query("SELECT idx, str_type, type, value, name, item_id FROM mail WHERE owner = ? ORDER BY idx DESC",
                       c.me.idx()));
}

void openMail(Call& c) {
  const auto row = c.db.find<ePostType, std::int64_t, std::int64_t, std::string>(
      "SELECT type, value, item_id, name FROM mail WHERE idx = ? AND owner = ?", c.number("post_idx"), c.me.idx());
  require(row.has_value());
  const auto& [type, value, item, sender] = *row;
  const Mail mail{c.number("post_idx"), type, value, item};
  // Refused as a whole, so the mail can be opened again once there is room.
  require(takeMail(c, mail), result::RewardNeedsRoom);
  const auto money = moneyIn(mail);
  // For money this is the new balance, not the amount: 100 coins on top of 250 tell 350. For items
  // it is their number.
  c.reply.member("type", static_cast<int>(type)).member("value", money ? c.me.money(*money) : value);
  if (item > 0) c.reply.member("name", sender).member("item_id", item);
}

void openAllMails(Call& c) {
  // Reads the whole list before the first mail is deleted, so the loop doesn't change what it is
  // reading.
  const auto mails = c.db.all<std::int64_t, ePostType, std::int64_t, std::int64_t>(
      "SELECT idx, type, value, item_id FROM mail WHERE owner = ? ORDER BY idx", c.me.idx());
  for (const auto& [idx, type, value, item] : mails) {
    // Sets the result instead of throwing, since a Refusal would undo the mails already taken. The
    // loop goes on, because a later mail may hold money or something that still fits.
    if (!takeMail(c, {idx, type, value, item})) c.result = result::RewardNeedsRoom;
  }
  c.tellMoney();
  c.reply.member("heart", c.me.money(Money::Heart));
}

void claimDailyMission(Call& c) {
  const auto last = c.db.find<std::string>("SELECT complete_date FROM account WHERE idx = ?", c.me.idx());
  const std::string today = c.store.today();
  // A full day has to pass, not just midnight: claimed on Monday at 10:00, it is open again on
  // Tuesday at 10:00. A date that can't be parsed counts as DateTime{}.
  if (engine::DateTime::parse(*last).value_or(engine::DateTime{}).addDays(1) > c.store.now()) {
    // Not a Refusal, because the reply has to carry both dates.
    c.result = result::TooEarly;
    c.reply.member("current_date", today).member("complete_date", *last);
    return;
  }
  giveReward(c, drawReward(c.store, kDailyRewards));
  // Starts the next wait, and belongs to the same operation as the reward: without it the mission
  // could be claimed again at once.
  c.db.run("UPDATE account SET complete_date = ? WHERE idx = ?", today, c.me.idx());
  c.reply.member("complete_date", today);
}

void sendPush(Call& c) {
  const bool toAll = c.number("type") != 0;
  // A message to all is stored with an empty name, and the name in the request isn't read. For a
  // single receiver name() refuses an empty one, so the two can't be confused.
  c.db.run("INSERT INTO push (owner, name, title, body) VALUES (?, ?, ?, ?)", c.me.idx(),
           toAll ? std::string() : c.name("name"), c.decoded("title"), c.decoded("body"));
}

}  // namespace

std::span<const Operation> mailOperations() {
  static constexpr Operation kAll[] = {
      {packet::PostList, tellMails},
      {packet::PostChoice, openMail},
      {packet::PostChoiceAll, openAllMails},
      {packet::DailyMission, claimDailyMission},
      {packet::Push, sendPush},
  };
  return kAll;
}

}  // namespace peers
