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
    if (free.empty()) return ::operator new(bucket* kStep);
    void* memory = free.back();
    free.pop_back();
    return memory;
  }

  void give(void* memory, std::size_t size) {
    const std::size_t bucket = (size + kStep - 1) / kStep;
    if (bucket >= kBuckets) return ::operator delete(memory);
    free_[bucket].push_back(memory);
  }

  ~Memory() {
    for (auto& free : free_) {
      for (void* memory : free) ::operator delete(memory);
    }
  }

 private:
  static constexpr std::size_t kStep = 64;
  static constexpr std::size_t kBuckets = 64;
  std::array<std::vector<void*>, kBuckets> free_;
};

Memory& memory() {
  static Memory kept;
  return kept;
}

}  // namespace

void* Recycled::operator new(std::size_t size) { return memory().take(size); }
void Recycled::operator delete(void* taken, std::size_t size) { memory().give(taken, size); }

}  // namespace engine
