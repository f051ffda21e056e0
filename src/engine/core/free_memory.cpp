#include "engine/core/free_memory.h"

#include <cstdlib>

#ifdef __GLIBC__
#include <malloc.h>
#endif

namespace engine {

bool returnFreeMemory() {
#ifdef __GLIBC__
  return malloc_trim(0) != 0;
#else
  return false;  // other C libraries return freed memory by themselves
#endif
}

}  // namespace engine
