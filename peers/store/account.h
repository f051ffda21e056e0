#pragma once

#include <cstdint>
#include <optional>
#include <string>
#include <string_view>

namespace client {
struct Data_Item;
}

namespace peers {

class Store;

enum class Money { Coin, Jewel, Heart };

// Sizes and speeds that all players share.
struct Limits {
  static constexpr int kHearts = 5;  // come back by themselves up to here
  static constexpr int kHeartSeconds = 600;
  static constexpr int kBag = 30;  // stacks; at first, and at most
  static constexpr int kLargestBag = 100;
  static constexpr int kTank = 100;
  static constexpr int kLargestTank = 500;
};

// Users above this number live in the village from its beginning, so that nobody is alone.
inline constexpr std::int64_t kNeighbours = 100'000;

// One user and what belongs to him. It holds nothing itself: all of it stands in the store.
class Account {
 public:
  Account(Store& store, std::int64_t idx) : store_(&store), idx_(idx) {}
  static Account create(Store& store, std::string_view id, std::int64_t siteType);
  // The look comes as at a sign-up, in two JSON lists.
  void makeCharacter(std::string_view name, std::string_view body, std::string_view fashion);
  void meetNeighbours();  // some become followers, some send presents

  std::int64_t idx() const { return idx_; }

  std::int64_t money(Money kind) const;
  void add(Money kind, std::int64_t amount);
  bool pay(Money kind, std::int64_t amount);  // false: there isn't enough, here and below
  bool takeHeart();
  void refillHearts();

  int stackCount() const;
  bool addItem(std::int64_t item, std::int64_t count);  // false, and nothing added, without room for all
  // From one stack that isn't worn. Answers what it was.
  const client::Data_Item* takeItem(std::int64_t stack, std::int64_t count);
  bool useUp(std::int64_t item, std::int64_t count);  // from any stacks, worn ones too

  std::int64_t tankSupply() const;  // room taken in the water tank
  void addFish(std::int64_t item);

 private:
  Store* store_;
  std::int64_t idx_;
};

}  // namespace peers
