/*
 * Replaces the global operator new and delete with malloc and free, so that a test can count what
 * its own thread allocates between the start and the stop call.
 */
#include "tests/counted_memory/counted_memory.h"

#include <cstdlib>
#include <new>

namespace {
thread_local std::size_t g_allocations = 0;
thread_local bool g_counting = false;
}  // namespace

void* operator new(std::size_t size, const std::nothrow_t&) noexcept {
  if (g_counting) ++g_allocations;
  return std::malloc(size);
}
void* operator new(std::size_t size) {
  // The nothrow form counts, so each request counts once.
  if (void* memory = operator new(size, std::nothrow)) return memory;
  throw std::bad_alloc();
}
void operator delete(void* memory) noexcept { std::free(memory); }
void operator delete(void* memory, std::size_t) noexcept { std::free(memory); }

void startCountingAllocations() {
  g_allocations = 0;
  g_counting = true;
}

std::size_t stopCountingAllocations() {
  g_counting = false;
  return g_allocations;
}
