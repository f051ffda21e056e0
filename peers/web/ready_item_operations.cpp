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

constexpr std::int64_t kBoughtItems = 5;
constexpr std::int64_t kAdvertItem = 6;
constexpr int kMostLevels = 9;
constexpr int kMostOfOne = 99;

// The price of the next one: const1 x next + init + next ^ const2.
constexpr int kInit = 100;
constexpr float kConst1 = 50;
constexpr float kConst2 = 2;

std::int64_t priceAfter(int value) {
  const auto next = static_cast<float>(value + 1);
  return static_cast<std::int64_t>(double{kConst1} * next + kInit + std::pow(next, kConst2));
}

const client::GameReadyItem& itemOf(const client::GameInfo& game, std::int64_t number) {
  require(number >= 1 && number <= kBoughtItems && number <= std::ssize(game.m_listReadyItemInfo));
  return game.m_listReadyItemInfo[static_cast<std::size_t>(number - 1)];
}

int limitOf(const client::GameReadyItem& item) { return item.IsConsume ? kMostOfOne : kMostLevels; }

void tellReadyItems(Call& c) {
  const client::GameInfo& game = gameOf(c);
  Statement row = c.db.query(
      "SELECT param1, param2, param3, param4, param5, param6, score, char_num, difficulty FROM game "
      "WHERE owner = ? AND game_num = ?",
      c.me.idx(), gameNumber(game));
  row.next();
  writeColumns(c.reply, row);
  for (std::int64_t i = 1; i <= std::min(kBoughtItems, std::ssize(game.m_listReadyItemInfo)); ++i) {
    const std::string key = "param" + std::to_string(i);
    c.reply.member(key + "_init", kInit)
        .member(key + "_const1", kConst1)
        .member(key + "_const2", kConst2)
        .member(key + "_discount", 0)
        .member(key + "_max_param", limitOf(itemOf(game, i)));
  }
  c.reply.member("season_idx", seasonRuns(c, game) ? game.m_iSeasonCount : 0).member("restart_count", kRestarts);
}

void buyReadyItem(Call& c) {
  const client::GameInfo& game = gameOf(c);
  const client::GameReadyItem& item = itemOf(game, c.number("param_num"));
  const std::string column = "param" + std::to_string(c.number("param_num"));
  const auto hero = static_cast<std::int32_t>(c.number("shift"));
  client::RecvGameData_Param param;
  param.m_iParam = *c.db.find<std::int32_t>("SELECT " + column + " FROM game WHERE owner = ? AND game_num = ?",
                                            c.me.idx(), gameNumber(game));
  const int value = item.IsShift ? param.GetParam(hero) : param.m_iParam;
  require(value < limitOf(item), result::ReadyItemAtMaximum);
  require(c.me.pay(Money::Coin, priceAfter(value)), result::ReadyItemTooDear);
  item.IsShift ? param.AddOne(hero) : void(++param.m_iParam);
  c.db.run("UPDATE game SET " + column + " = ? WHERE owner = ? AND game_num = ?", param.m_iParam, c.me.idx(),
           gameNumber(game));
  c.reply.member("coin", c.me.money(Money::Coin));
}

void spend(Call& c, const client::GameInfo& game, std::int64_t number) {
  require(number >= 1 && number <= kAdvertItem);
  const std::string column = "param" + std::to_string(number);
  const int spent = c.db.run(
      "UPDATE game SET " + column + " = " + column + " - 1 WHERE owner = ? AND game_num = ? AND " + column + " > 0",
      c.me.idx(), gameNumber(game));
  require(spent == 1);
}

void useReadyItem(Call& c) { spend(c, gameOf(c), c.number("param_type")); }

void changeAdvertItem(Call& c) {
  const client::GameInfo& game = gameOf(c);
  constexpr std::int64_t kWatched = 1;
  if (c.number("type") != kWatched) return spend(c, game, kAdvertItem);
  const int added = c.db.run("UPDATE game SET param6 = param6 + 1 WHERE owner = ? AND game_num = ? AND param6 < ?",
                             c.me.idx(), gameNumber(game), game.m_iMaxLife);
  require(added == 1);
}

}  // namespace

std::span<const Operation> readyItemOperations() {
  static constexpr Operation kAll[] = {
      {packet::UserParamListDetail, tellReadyItems},
      {packet::BuyParam, buyReadyItem},
      {packet::UseParam, useReadyItem},
      {packet::UserAdParam, changeAdvertItem},
  };
  return kAll;
}

}  // namespace peers
