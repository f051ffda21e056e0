/*
 * Draws a reward from the tables and hands it to a player. drawReward makes two weighted draws,
 * first a reward out of the group and then one of that reward's five items, and changes nothing
 * but the state of the random source. giveReward then books the result and writes it into the
 * reply, so a caller can draw now and give later, or not at all.
 */
#include "peers/web/rewards.h"

#include <array>
#include <cstddef>
#include <numeric>

#include "peers/web/call.h"
#include "tables/data_rows.h"

namespace peers {
namespace {

// A place in the list; the greater its weight, the likelier.
template <std::size_t N>
std::size_t draw(engine::Random& random, const std::array<std::int32_t, N>& weights) {
  // Walks along the weights, taking off each one passed. With weights 10, 30, 60 and a rest of 35,
  // the first leaves 25, which is below 30, so place 1 is drawn. The stop at the last place keeps
  // the index inside the list even when all weights are 0.
  int rest = random.range(0, std::accumulate(weights.begin(), weights.end(), 0));
  std::size_t place = 0;
  while (place + 1 < N && rest >= weights[place]) rest -= weights[place++];
  return place;
}

}  // namespace

Reward drawReward(Store& store, std::int64_t group) {
  const auto* g = store.tables.find<client::Data_RewardGroup>(group);
  if (g == nullptr) return {};
  const std::array chances{g->Reward1Fact, g->Reward2Fact, g->Reward3Fact, g->Reward4Fact, g->Reward5Fact,
                           g->Reward6Fact, g->Reward7Fact, g->Reward8Fact, g->Reward9Fact, g->Reward10Fact};
  // The place drawn is an index into Rewards(), so the chances above must stand in the same order.
  // An unknown reward gives an empty Reward, as an unknown group does.
  const auto* r = store.tables.find<client::Data_Reward>(g->Rewards()[draw(store.random, chances)]);
  if (r == nullptr) return {};
  const std::array counts{r->Item1Count, r->Item2Count, r->Item3Count, r->Item4Count, r->Item5Count};
  // Weights, counts and Items() share one order too.
  const std::size_t place =
      draw(store.random, std::array{r->Item1Fact, r->Item2Fact, r->Item3Fact, r->Item4Fact, r->Item5Fact});
  return {r->Items()[place], counts[place]};
}

void giveReward(Call& call, const Reward& reward) {
  if (reward.item > 0) {
    require(call.me.addItem(reward.item, reward.count), result::RewardNeedsRoom);
  } else {
    call.me.add(Money::Coin, reward.count);
  }
  call.reply.member("item_id", reward.item).member("item_count", reward.count);
}

}  // namespace peers
