#include <gtest/gtest.h>

#include <cstdlib>
#include <new>

#include "app/application.h"
#include "engine/scene/world.h"

namespace {
std::size_t g_allocations = 0;
thread_local bool g_counting = false;  // on the main thread alone
}  // namespace

void* operator new(std::size_t size) {
  if (g_counting) ++g_allocations;
  if (void* memory = std::malloc(size)) return memory;
  throw std::bad_alloc();
}
void operator delete(void* memory) noexcept { std::free(memory); }
void operator delete(void* memory, std::size_t) noexcept { std::free(memory); }

namespace client {
namespace {

// A figure walks and blinks, petals fall, widgets stand: nothing of that asks for memory.
TEST(SteadyFrame, TakesNoMemory) {
  constexpr float kFrame = 1.0f / 30;
  Application application{{.options = {.scene = "Gallery"},
                           .content = CLIENT_CONTENT,
                           .files = testing::TempDir() + "steady_frame",
                           .window = false,
                           .sound = false,
                           .clock = engine::Clock::Source::Manual}};
  const auto allocationsIn = [&application](int frames) {
    g_allocations = 0;
    g_counting = true;
    for (int i = 0; i < frames; ++i) application.frame(kFrame);
    g_counting = false;
    return g_allocations;
  };
  EXPECT_GT(allocationsIn(300), 1000u) << "the scene opens";
  EXPECT_EQ(allocationsIn(60), 0u);
}

}  // namespace
}  // namespace client
