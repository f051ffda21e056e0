#pragma once

#include <cstddef>

namespace engine {

// Base of small objects that come and go all the time: their memory is kept for the next ones of about the same size.
// Main thread only.
class Recycled {
 public:
  static void* operator new(std::size_t size);
  static void operator delete(void* memory, std::size_t size);

 protected:
  ~Recycled() = default;
};

}  // namespace engine
