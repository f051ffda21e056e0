#pragma once

#include <cstdint>
#include <optional>

#include "tests/robot/finger.h"

namespace client {
class MemoryGameCard;
class MemoryGameManager;
}  // namespace client
namespace engine {
class Component;
class World;
}  // namespace engine

namespace robot {

// Plays the card battle by itself, with ready items, too, and comes back when its connection breaks. So that two
// devices can be compared, it notes among the client's caches board, hit points and player of each turn in "cards.txt",
// and who has won in "winner.txt".
class CardPlayer {
 public:
  void act(const engine::World& world, engine::Input& input);
  bool touches() const { return finger_.isDown(); }

 private:
  void note(const client::MemoryGameManager& battle);
  static std::optional<engine::Vec2> choosePlace(const engine::World& world, const client::MemoryGameManager& battle);
  static engine::Component* chooseItem(const engine::World& world, const client::MemoryGameManager& battle);
  static client::MemoryGameCard* chooseCard(const client::MemoryGameManager& battle);

  Finger finger_{0};
  int pause_ = 0;  // frames
  std::int32_t notedTurn_ = -1;
  bool notedWinner_ = false;
};

}  // namespace robot
