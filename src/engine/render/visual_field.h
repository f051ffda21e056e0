#pragma once

#include <cstddef>
#include <cstdint>
#include <unordered_map>
#include <vector>

#include "engine/graphics/camera_view.h"
#include "engine/scene/scene_object.h"

namespace engine {

class Visual;

// Where a visual is kept while it is on.
struct PlacedVisual final : PoseWatcher {
  explicit PlacedVisual(Visual& v) : visual(&v) {}
  void poseChanged() override;
  bool restless() const;
  bool kept() const { return square != kNowhere || waiting > 0; }

  Visual* visual;
  std::int32_t square = kNowhere;
  std::size_t place = 0;    // in its square
  std::size_t waiting = 0;  // its number among the outdated ones, from 1 on
  int moves = 0;

  static constexpr std::int32_t kNowhere = -2, kRestless = -1;
};

// All visuals that are on, in all worlds. What stands still is kept by its square of ground and with its box, so that a
// camera passes over most of a large scene without a look at each thing.
class VisualField {
 public:
  struct Entry {
    Bounds box;
    PlacedVisual* placed;
  };

  static VisualField& instance();
  void add(PlacedVisual& placed);
  void remove(PlacedVisual& placed);
  void refreshLater(PlacedVisual& placed);

  // Fills the list with those that are wanted(visual) and in view; all are where there is no frustum.
  template <class Wanted>
  void find(const Frustum* frustum, Wanted wanted, std::vector<Entry>& found);

 private:
  struct Square {
    Bounds box;
    bool outdated = false;
    std::vector<Entry> entries;
  };

  void refresh();
  void refresh(PlacedVisual& placed);
  void put(PlacedVisual& placed, std::int32_t square, const Bounds& box);
  void takeOut(PlacedVisual& placed);
  std::vector<Entry>& entriesOf(std::int32_t square);
  std::int32_t squareAt(Vec3 point);

  std::vector<Square> squares_;
  std::unordered_map<std::uint64_t, std::int32_t> numbers_;
  std::vector<Entry> restless_;  // their boxes aren't kept
  std::vector<PlacedVisual*> outdated_;
  std::uint32_t shapes_ = 0;  // the count of changed meshes that all boxes know
};

Bounds boxOf(const Visual& visual);

template <class Wanted>
void VisualField::find(const Frustum* frustum, Wanted wanted, std::vector<Entry>& found) {
  refresh();
  found.clear();
  for (const Square& square : squares_) {
    if (square.entries.empty() || (frustum != nullptr && !frustum->sees(square.box))) continue;
    for (const Entry& entry : square.entries) {
      if ((frustum == nullptr || frustum->sees(entry.box)) && wanted(*entry.placed->visual)) found.push_back(entry);
    }
  }
  for (const Entry& entry : restless_) {
    if (!wanted(*entry.placed->visual)) continue;
    const Bounds box = boxOf(*entry.placed->visual);
    if (frustum == nullptr || box.empty() || frustum->sees(box)) found.push_back({box, entry.placed});
  }
}

}  // namespace engine
