#pragma once

#include <cstdint>

namespace peers {

class Call;
class Store;

// A number of items; of coins where no item is named.
struct Reward {
  std::int32_t item = 0;
  std::int32_t count = 0;
};

// By the chances that the tables tell. Nothing from an unknown group.
Reward drawReward(Store& store, std::int64_t group);
// To the player who asks, who also reads what it is. Refused where the bag has no room.
void giveReward(Call& call, const Reward& reward);

}  // namespace peers
