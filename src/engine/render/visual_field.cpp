/*
 * Sorts visuals into squares of ground with stored boxes, and keeps apart the restless ones, whose
 * boxes are asked for at each search. Changes only queue a visual; the queue is worked off in
 * refresh, which a search calls first, so many moves between two searches cost one new box. Each
 * placed visual knows its square, its place there and its number in the queue, and these must
 * change together with the lists.
 */
#include "engine/render/visual_field.h"

#include <algorithm>
#include <cmath>

#include "engine/graphics/mesh.h"
#include "engine/render/visual.h"

namespace engine {

void PlacedVisual::poseChanged() {
  ++moves;
  VisualField::instance().refreshLater(*this);
}

// For what moves often, a check by each camera costs less than keeping its square up to date.
bool PlacedVisual::restless() const {
  constexpr int kMostMoves = 8;
  // The eighth move still leaves it in its square, the ninth makes it restless. Only removal sets
  // the count back.
  return moves > kMostMoves || !visual->standsStill();
}

Bounds boxOf(const Visual& visual) { return visual.bounds(); }

VisualField& VisualField::instance() {
  static auto& field = *new VisualField;  // never destroyed: some visuals are removed at exit
  return field;
}

void VisualField::add(PlacedVisual& placed) {
  placed.visual->object().watchPose(placed);
  // The restless ones keep the order in which they came: it is that in which panels cover each other.
  if (placed.restless()) {
    put(placed, PlacedVisual::kRestless, {});
  } else {
    refreshLater(placed);
  }
}

void VisualField::remove(PlacedVisual& placed) {
  placed.visual->object().unwatchPose(placed);
  // The slot is emptied rather than erased, because the others waiting hold their own numbers in
  // this list. The refresh skips empty slots.
  if (placed.waiting > 0) outdated_[placed.waiting - 1] = nullptr;
  placed.waiting = 0;
  placed.moves = 0;
  takeOut(placed);
}

void VisualField::refreshLater(PlacedVisual& placed) {
  // Queues nothing twice. One that is restless and already kept as such has no stored box to
  // renew, but one listed there for its empty box still passes, as its box may have been filled
  // since.
  if (placed.waiting > 0 || (placed.square == PlacedVisual::kRestless && placed.restless())) return;
  outdated_.push_back(&placed);
  placed.waiting = outdated_.size();
}

void VisualField::refresh() {
  // A changed mesh can alter boxes without any move, and nothing here tells whose, so everything
  // kept in squares is measured again.
  if (shapes_ != Mesh::keptBoundsChanges()) {
    shapes_ = Mesh::keptBoundsChanges();
    for (const Square& square : squares_) {
      for (const Entry& entry : square.entries) refreshLater(*entry.placed);
    }
  }
  for (PlacedVisual* placed : outdated_) {
    if (placed != nullptr) refresh(*placed);
  }
  outdated_.clear();
  // Boxes are joined only after all moves are done, so a square that several visuals left or
  // entered is added up once. Starting from an empty box also lets it shrink.
  for (Square& square : squares_) {
    if (!square.outdated) continue;
    square.outdated = false;
    square.box = {};
    for (const Entry& entry : square.entries) square.box.add(entry.box);
  }
}

void VisualField::refresh(PlacedVisual& placed) {
  placed.waiting = 0;
  const Bounds box = placed.visual->bounds();
  const bool restless = placed.restless() || box.empty();  // an empty one is always in view
  const std::int32_t square = restless ? PlacedVisual::kRestless : squareAt(box.center());
  if (square != placed.square) {
    takeOut(placed);
    put(placed, square, box);
  } else if (!restless) {
    entriesOf(square)[placed.place].box = box;
    squares_[static_cast<std::size_t>(square)].outdated = true;
  }
}

std::vector<VisualField::Entry>& VisualField::entriesOf(std::int32_t square) {
  return square == PlacedVisual::kRestless ? restless_ : squares_[static_cast<std::size_t>(square)].entries;
}

void VisualField::put(PlacedVisual& placed, std::int32_t square, const Bounds& box) {
  std::vector<Entry>& entries = entriesOf(square);
  placed.square = square;
  placed.place = entries.size();
  entries.push_back({box, &placed});
  if (square >= 0) squares_[static_cast<std::size_t>(square)].outdated = true;
}

void VisualField::takeOut(PlacedVisual& placed) {
  if (placed.square == PlacedVisual::kNowhere) return;
  std::vector<Entry>& entries = entriesOf(placed.square);
  entries[placed.place] = entries.back();
  // The entry that filled the gap must learn its new place, or its own removal would later hit a
  // wrong one.
  entries[placed.place].placed->place = placed.place;
  entries.pop_back();
  if (placed.square >= 0) squares_[static_cast<std::size_t>(placed.square)].outdated = true;
  placed.square = PlacedVisual::kNowhere;
}

std::int32_t VisualField::squareAt(Vec3 point) {
  const auto number = [](float along) {
    constexpr float kSide = 16, kEdge = 1e6f;
    const float inside = std::isfinite(along) ? std::clamp(along, -kEdge, kEdge) : 0;
    // Rounds down, so that -5 falls in square -1 and not in 0 with +5. The step through a signed
    // number is needed because a negative float has no defined conversion to an unsigned one.
    return static_cast<std::uint32_t>(static_cast<std::int32_t>(std::floor(inside / kSide)));
  };
  const std::uint64_t key = static_cast<std::uint64_t>(number(point.x)) << 32 | number(point.z);
  // Squares are added but not erased, so the numbers stored here and in the visuals stay valid.
  const auto [found, isNew] = numbers_.try_emplace(key, static_cast<std::int32_t>(squares_.size()));
  if (isNew) squares_.emplace_back();
  return found->second;
}

}  // namespace engine
