#include "engine/core/ref.h"

#include <deque>
#include <memory>
#include <vector>

namespace engine {
namespace {

// Never destroyed: statics that hold references may be read during the program's end.
struct SlotPool {
  std::deque<LifeSlot> slots;
  std::vector<LifeSlot*> free;
};

SlotPool& pool() {
  static SlotPool& instance = *std::make_unique<SlotPool>().release();
  return instance;
}

LifeSlot* takeSlot() {
  SlotPool& slots = pool();
  if (slots.free.empty()) return &slots.slots.emplace_back();
  LifeSlot* slot = slots.free.back();
  slots.free.pop_back();
  return slot;
}

}  // namespace

Tracked::Tracked() : slot_(takeSlot()), generation_(slot_->generation) {}

Tracked::~Tracked() {
  endLife();
  pool().free.push_back(slot_);
}

void Tracked::endLife() {
  if (alive()) ++slot_->generation;
}

}  // namespace engine
