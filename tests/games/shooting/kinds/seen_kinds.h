#pragma once

#include <bitset>
#include <cstddef>
#include <unordered_map>
#include <vector>

namespace engine {
class Component;
class SceneObject;
class World;
struct ClassInfo;
}  // namespace engine

namespace client {

// Which of all kinds have occurred, by their places in the table.
using KindSet = std::bitset<128>;

// Watches a running game.
class SeenKinds {
 public:
  void look(const engine::World& world);
  const KindSet& get() const { return seen_; }

 private:
  void look(const engine::SceneObject& object);
  const std::vector<std::size_t>& kindsOf(const engine::Component& component);

  KindSet seen_;
  std::unordered_map<const engine::ClassInfo*, std::vector<std::size_t>> kindsOf_;  // that such a component may show
};

}  // namespace client
