#include "engine/core/recycled.h"

#include <array>
#include <new>
#include <vector>

namespace engine {
namespace {

class Memory {
 public:
  void* take(std::size_t size) {
    const std::size_t bucket = (size + kStep - 1) / kStep;
    if (bucket >= kBuckets) return ::operator new(size);
    auto& free = free_[bucket];
    if (free.empty()) refill(free, bucket * kStep);
    void* memory = free.back();
    free.pop_back();
    return memory;
  }

  void give(void* memory, std::size_t size) {
    const std::size_t bucket = (size + kStep - 1) / kStep;
    if (bucket >= kBuckets) return ::operator delete(memory);
    free_[bucket].push_back(memory);
  }

 private:
  // Many at once, and room for all that may come back: later ones seldom need more.
  void refill(std::vector<void*>& free, std::size_t size) {
    auto* block = static_cast<std::byte*>(::operator new(kAtOnce* size));
    for (std::size_t i = 0; i < kAtOnce; ++i) free.push_back(block + i * size);
  }

  static constexpr std::size_t kStep = 64;
  static constexpr std::size_t kBuckets = 64;
  static constexpr std::size_t kAtOnce = 64;
  std::array<std::vector<void*>, kBuckets> free_;
};

Memory& memory() {
  static auto& kept = *new Memory;  // never destroyed: statics may free objects at exit
  return kept;
}

}  // namespace

void* Recycled::operator new(std::size_t size) { return memory().take(size); }
void Recycled::operator delete(void* taken, std::size_t size) { memory().give(taken, size); }

}  // namespace engine
