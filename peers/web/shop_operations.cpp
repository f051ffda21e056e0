// Money for money, store receipts, and clothes.
#include <algorithm>
#include <vector>

#include "net/web/recv_shop_data.h"
#include "peers/web/call.h"
#include "peers/web/operations.h"

namespace peers {
namespace {

namespace packet = client::packet;

// The player pays jewels and gets amount and bonus together: {2, 5000, 500, 20} gives 5500 coins
// for 20 jewels. The idx is what the client sends back as shop_idx.
struct Package {
  std::int64_t idx;
  std::int64_t amount;
  std::int64_t bonus;
  std::int64_t jewels;
};
// buyPackage searches only the list it is given, so the idx of a heart package is refused when
// coins are bought.
constexpr Package kCoins[] = {{1, 1000, 0, 5}, {2, 5000, 500, 20}, {3, 20000, 4000, 70}};
constexpr Package kHearts[] = {{11, 5, 0, 1}, {12, 30, 5, 5}};

// The name of the goods is also the key under which the amount is told, "coin" or "heart".
template <std::size_t N>
void tellPackages(Call& c, const char* goods, const Package (&packages)[N]) {
  c.reply.key("data").beginArray();
  for (const Package& package : packages) {
    c.reply.beginObject()
        .member("idx", package.idx)
        .member(goods, package.amount)
        .member("bonus", package.bonus)
        .member("jewel", package.jewels)
        .endObject();
  }
  c.reply.endArray();
}

template <std::size_t N>
void buyPackage(Call& c, Money kind, const char* goods, const Package (&packages)[N]) {
  const std::int64_t idx = c.number("shop_idx");
  // The quick package stands in neither list. Its size and price come from the server's tables,
  // under the name of the goods with the package's number behind it, and it has no bonus.
  const auto [size, price] = c.store.tables.serverPair(std::string(goods) + std::to_string(client::kQuickPackage));
  Package package{client::kQuickPackage, size, 0, price};
  if (idx != client::kQuickPackage) {
    const auto found =
        std::find_if(std::begin(packages), std::end(packages), [idx](const auto& p) { return p.idx == idx; });
    require(found != std::end(packages));
    package = *found;
  }
  c.payJewels(package.jewels);
  c.me.add(kind, package.amount + package.bonus);
  // Tells what the player owns after the purchase, not what was bought.
  c.reply.member(goods, c.me.money(kind)).member("jewel", c.me.money(Money::Jewel));
}

void tellCoins(Call& c) { tellPackages(c, "coin", kCoins); }
void tellHearts(Call& c) { tellPackages(c, "heart", kHearts); }
void buyCoins(Call& c) { buyPackage(c, Money::Coin, "coin", kCoins); }
void buyHearts(Call& c) { buyPackage(c, Money::Heart, "heart", kHearts); }

// The device's store sells them.
void tellJewels(Call& c) {
  // A copy, so that the product added below never gets into the tables. creditJewels searches the
  // tables themselves.
  std::vector<client::IAPContents> products = c.store.tables.products();
  if (c.store.sellsUnknownJewels && !products.empty()) {
    products.push_back(products.back());
    products.back().m_strProductID = "jewel_unknown";
  }
  c.reply.key("data").beginArray();
  for (const client::IAPContents& product : products) {
    // The first value is the plain amount and the rest of the total is the bonus: a first value of
    // 100 in a total of 120 shows a bonus of 20. Without values the whole total is shown as bonus.
    const int first = product.m_iValues.empty() ? 0 : product.m_iValues.front();
    c.reply.beginObject()
        .member("idx", product.m_iIdx)
        .member("jewel", first)
        .member("bonus", product.m_iTotalValue - first)
        .member("shop_product_id", product.m_strProductID)
        .endObject();
  }
  c.reply.endArray();
}

// Any receipt is good, but each order counts once.
void creditJewels(Call& c) {
  // Holds whatever the operation's form says about sessions: with no matching account row, or with
  // an empty order id, nothing is credited.
  const auto session =
      c.db.find<int>("SELECT 1 FROM account WHERE idx = ? AND session_seq = ?", c.number("idx"), c.number("session"));
  require(session && !c.text("order_id").empty());
  const auto& products = c.store.tables.products();
  const std::string id = c.text("product_id");
  const auto product =
      std::find_if(products.begin(), products.end(), [&id](const auto& p) { return p.m_strProductID == id; });
  require(product != products.end());
  // The insert changes one row for a new order and none for a known one, which is how a repeat is
  // noticed. Order and jewels are written in the transaction of WebServer::run, so neither is
  // saved without the other.
  const bool isNew = c.db.run("INSERT OR IGNORE INTO store_order VALUES (?, ?)", c.text("order_id"), c.me.idx()) == 1;
  require(isNew, result::CreditedBefore);
  c.me.add(Money::Jewel, product->m_iTotalValue);
  c.reply.member("jewel", c.me.money(Money::Jewel));
}

void buyFashions(Call& c) {
  const engine::Json fashions = c.asked("fashion");
  require(fashions.size() > 0);
  for (std::size_t i = 0; i < fashions.size(); ++i) {
    const auto& fashion = c.row<client::Data_Fashion>(fashions[i]["id"].asInt64());
    // Each piece is bought by itself. A refusal part way leaves WebServer::run before its commit,
    // so the pieces before it are neither paid for nor kept.
    c.buy(fashion);
    // A piece already owned gets no second row but a higher overlap. The same id twice in one
    // request thus gives one row and one more overlap.
    c.db.run("INSERT INTO fashion (owner, id) VALUES (?, ?) ON CONFLICT DO UPDATE SET overlap = overlap + 1",
             c.me.idx(), fashion.ID);
  }
  c.tellMoney();
  c.tellFashions(c.me.idx());
}

void wearFashions(Call& c) {
  // Sets equip on all of the player's rows, so the request must name the whole outfit and not just
  // a change. With rows 4, 7 and 9 and a list naming 7, row 7 is worn and 4 and 9 are taken off.
  // Entries that aren't objects are skipped, and anything but an array counts as an empty list,
  // which takes everything off.
  c.db.run(
      "UPDATE fashion SET equip = idx IN (SELECT value ->> 'idx' FROM json_each(?) WHERE type = 'object') WHERE owner "
      "= ?",
      c.asked("fashion").isArray() ? c.asked("fashion").write() : "[]", c.me.idx());
  c.tellFashions(c.me.idx());
}

}  // namespace

std::span<const Operation> shopOperations() {
  static constexpr Operation kAll[] = {
      {packet::ShopCoinList, tellCoins}, {packet::ShopHeartList, tellHearts},  {packet::ShopJewelList, tellJewels},
      {packet::BuyCoin, buyCoins},       {packet::BuyHeart, buyHearts},        {packet::BuyJewel, creditJewels},
      {packet::BuyFashion, buyFashions}, {packet::EquipFashion, wearFashions},
  };
  return kAll;
}

}  // namespace peers
