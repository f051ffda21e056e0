#pragma once

#include <optional>
#include <span>
#include <string>

namespace client {

// What a start is asked for on the command line.
struct LaunchOptions {
  bool offscreen = false;
  int width = 1280;
  int height = 720;
  std::string scene{};       // empty: the usual start
  float seconds = 0;         // 0: until the player quits
  std::string screenshot{};  // PNG file, written at the end
  std::string server{};      // empty: local servers inside this process
  std::string player{};      // several clients on one machine each need a name
};

// None where a word can't be understood; the fault names it in one line.
std::optional<LaunchOptions> parseLaunchOptions(std::span<const char* const> words, std::string& fault);

}  // namespace client
