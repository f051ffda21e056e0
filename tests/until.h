#pragma once

#include <chrono>
#include <thread>

// Frames until it happens. False if it never does.

// For what servers and workers do in their own time, however busy the machine is.
template <class Condition, class Frame>
[[nodiscard]] bool happens(Condition&& condition, Frame&& frame) {
  const auto end = std::chrono::steady_clock::now() + std::chrono::seconds(60);
  while (!condition()) {
    if (std::chrono::steady_clock::now() > end) return false;
    std::this_thread::sleep_for(std::chrono::milliseconds(1));
    frame();
  }
  return true;
}
template <class Condition>
[[nodiscard]] bool happens(Condition&& condition) {
  return happens(condition, [] {});
}

// For what the game does by itself within so many of its seconds, on every machine alike.
template <class Condition, class Frame>
[[nodiscard]] bool happensWithin(float seconds, float frameSeconds, Condition&& condition, Frame&& frame) {
  for (float passed = 0; passed < seconds; passed += frameSeconds) {
    if (condition()) return true;
    frame();
  }
  return condition();
}
