// What is taken into mini-games.
#include <cmath>
#include <string>

#include "net/web/recv_game_data.h"
#include "peers/web/call.h"
#include "peers/web/game_rows.h"
#include "peers/web/operations.h"

namespace peers {
namespace {

namespace packet = client::packet;

// Numbers of items start at 1 and places in the list at 0, hence the + 1. itemOf refuses this
// number, so it can't be bought with coins; changeAdvertItem counts it up and down.
constexpr std::int64_t kAdvertItem = client::ReadyParams::kAdItem + 1;
constexpr int kMostLevels = 9;
constexpr int kMostOfOne = 99;

// The price of the next one: const1 x next + init + next ^ const2.
constexpr int kInit = 100;
constexpr float kConst1 = 50;
constexpr float kConst2 = 2;

// Takes the value owned now and prices the step to the next: from 0 it is 50 * 1 + 100 + 1 = 151
// coins, from 1 it is 50 * 2 + 100 + 4 = 204. tellGame sends the same constants to the client, so
// a change of the formula itself, not just of its numbers, has to be made on both sides.
std::int64_t priceAfter(int value) {
  const auto next = static_cast<float>(value + 1);
  return static_cast<std::int64_t>(double{kConst1} * next + kInit + std::pow(next, kConst2));
}

// The number comes from the request, so it is checked before it becomes an index. 1 is the first
// item and the size of the list the last.
const client::GameReadyItem& itemOf(const client::GameInfo& game, std::int64_t number) {
  require(number >= 1 && number != kAdvertItem && number <= std::ssize(game.m_listReadyItemInfo));
  return game.m_listReadyItemInfo[static_cast<std::size_t>(number - 1)];
}

// Consumed items are counted in pieces, the others in levels.
int limitOf(const client::GameReadyItem& item) { return item.IsConsume ? kMostOfOne : kMostLevels; }

// No row means that nothing was bought yet, which reads as 0. The user is a parameter because
// tellReadyItems may ask about someone else, while setParam writes for the asking player alone.
int paramOf(Call& c, const client::GameInfo& game, std::int64_t user, std::int64_t number) {
  return c.db
      .find<int>("SELECT param FROM ready_item WHERE owner = ? AND game_num = ? AND number = ?", user, gameNumber(game),
                 number)
      .value_or(0);
}

void setParam(Call& c, const client::GameInfo& game, std::int64_t number, int param) {
  c.db.run("INSERT OR REPLACE INTO ready_item VALUES (?, ?, ?, ?)", c.me.idx(), gameNumber(game), number, param);
}

void tellGame(Call& c) {
  const client::GameInfo& game = gameOf(c);
  Statement row = c.db.query("SELECT score, char_num, difficulty FROM game WHERE owner = ? AND game_num = ?",
                             c.me.idx(), gameNumber(game));
  row.next();
  writeColumns(c.reply, row);
  tellReadyItems(c, game, c.me.idx());
  for (std::int64_t i = 1; i <= std::ssize(game.m_listReadyItemInfo); ++i) {
    // itemOf would refuse the advert's number and with it the whole request.
    if (i == kAdvertItem) continue;
    const std::string key = "param" + std::to_string(i);
    c.reply.member(key + "_init", kInit)
        .member(key + "_const1", kConst1)
        .member(key + "_const2", kConst2)
        .member(key + "_discount", 0)
        .member(key + "_max_param", limitOf(itemOf(game, i)));
  }
  // Season 0 tells the client that none is running.
  c.reply.member("season_idx", seasonRuns(c, game) ? game.m_iSeasonCount : 0).member("restart_count", kRestarts);
}

void buyReadyItem(Call& c) {
  const client::GameInfo& game = gameOf(c);
  const std::int64_t number = c.number("param_num");
  const client::GameReadyItem& item = itemOf(game, number);
  const auto hero = static_cast<std::int32_t>(c.number("shift"));
  client::RecvGameData_Param param{.m_iParam = paramOf(c, game, c.me.idx(), number)};
  // For a shift item the one stored number holds a value for each hero, read by GetParam and
  // raised by AddOne. For other items the number is the value itself. Limit and price therefore go
  // by the chosen hero's value, not by the stored number.
  const int value = item.IsShift ? param.GetParam(hero) : param.m_iParam;
  // Tested before paying, so that no coins are asked for at the maximum. With a limit of 9, a
  // value of 8 can still be raised and 9 can't.
  require(value < limitOf(item), result::ReadyItemAtMaximum);
  require(c.me.pay(Money::Coin, priceAfter(value)), result::ReadyItemTooDear);
  item.IsShift ? param.AddOne(hero) : void(++param.m_iParam);
  setParam(c, game, number, param.m_iParam);
  c.reply.member("coin", c.me.money(Money::Coin));
}

// Refuses at 0, so the stored count never falls below it.
void spend(Call& c, const client::GameInfo& game, std::int64_t number) {
  const int left = paramOf(c, game, c.me.idx(), number);
  require(left > 0);
  setParam(c, game, number, left - 1);
}

void useReadyItem(Call& c) { spend(c, gameOf(c), c.number("param_type")); }

void changeAdvertItem(Call& c) {
  const client::GameInfo& game = gameOf(c);
  // One operation serves both ways: a watched advert adds a gift, and any other type spends one.
  if (c.number("type") != packet::AdWatched) return spend(c, game, kAdvertItem);
  const int gifts = paramOf(c, game, c.me.idx(), kAdvertItem);
  // The count can reach m_iMaxLife but not pass it.
  require(gifts < game.m_iMaxLife);
  setParam(c, game, kAdvertItem, gifts + 1);
}

}  // namespace

void tellReadyItems(Call& c, const client::GameInfo& game, std::int64_t user) {
  // Runs at least up to the advert's number, so its count is told even for a game whose list of
  // items is shorter.
  const std::int64_t count = std::max(std::ssize(game.m_listReadyItemInfo), kAdvertItem);
  for (std::int64_t i = 1; i <= count; ++i) {
    c.reply.member("param" + std::to_string(i), paramOf(c, game, user, i));
  }
}

std::span<const Operation> readyItemOperations() {
  static constexpr Operation kAll[] = {
      {packet::UserParamListDetail, tellGame},
      {packet::BuyParam, buyReadyItem},
      {packet::UseParam, useReadyItem},
      {packet::UserAdParam, changeAdvertItem},
  };
  return kAll;
}

}  // namespace peers
