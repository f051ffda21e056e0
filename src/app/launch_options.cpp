/*
 * Reads the command line with a table. parseLaunchOptions() takes "--offscreen" itself, as it has
 * no value; other words are looked up in kOptions, and the word after them goes to the reader of
 * that row. A reader stores the value and returns false where it doesn't fit, and the fault is
 * then put together from the row. A repeated option overwrites the earlier one.
 */
#include "app/launch_options.h"

#include <string_view>

#include "engine/core/find.h"
#include "engine/core/text.h"

namespace client {
namespace {

bool readSize(std::string_view text, LaunchOptions& options) {
  const std::vector<std::string_view> sides = engine::split(text, 'x');
  if (sides.size() != 2) return false;
  const auto width = engine::parseInt(sides[0]);
  const auto height = engine::parseInt(sides[1]);
  constexpr int kLargest = 8192;
  // Checked before the casts, so a huge number can't be cut down to a valid int. "1280x720"
  // passes, "0x720" and "8193x720" don't.
  if (!width || !height || *width < 1 || *height < 1 || *width > kLargest || *height > kLargest) return false;
  options.width = static_cast<int>(*width);
  options.height = static_cast<int>(*height);
  return true;
}

bool readSeconds(std::string_view text, LaunchOptions& options) {
  const auto seconds = engine::parseFloat(text);
  // Written as a negation so that NaN, which compares false with everything, is refused too.
  if (!seconds || !(*seconds > 0)) return false;
  options.seconds = *seconds;
  return true;
}

// The field is a template argument, so each text option gets a plain function that fits
// Option::read.
template <std::string LaunchOptions::*Member>
bool readText(std::string_view text, LaunchOptions& options) {
  options.*Member = text;
  return !text.empty();
}

// A name becomes a folder's, so it is letters, digits and lines only.
bool readPlayer(std::string_view text, LaunchOptions& options) {
  // An empty name passes this loop and is refused by readText().
  for (const char c : text) {
    if (!std::isalnum(static_cast<unsigned char>(c)) && c != '-' && c != '_') return false;
  }
  return readText<&LaunchOptions::player>(text, options);
}

struct Option {
  std::string_view word;
  std::string_view value;
  bool (*read)(std::string_view text, LaunchOptions& options);
};

constexpr Option kOptions[] = {
    {"--size", "WIDTHxHEIGHT", readSize},
    {"--scene", "a scene's name", readText<&LaunchOptions::scene>},
    {"--for", "a number of seconds", readSeconds},
    {"--screenshot", "a file's name", readText<&LaunchOptions::screenshot>},
    {"--server", "a host's name", readText<&LaunchOptions::server>},
    {"--player", "a name of letters and digits", readPlayer},
};

const Option* findOption(std::string_view word) { return engine::findBy(kOptions, word, &Option::word); }

}  // namespace

std::optional<LaunchOptions> parseLaunchOptions(std::span<const char* const> words, std::string& fault) {
  LaunchOptions options;
  for (std::size_t i = 0; i < words.size(); ++i) {
    const std::string_view word = words[i];
    if (word == "--offscreen") {
      options.offscreen = true;
      continue;
    }
    const Option* option = findOption(word);
    if (option == nullptr) {
      fault = "I don't know \"" + std::string(word) + "\". See ./play --help.";
      return {};
    }
    // Steps on to the value. If "--for" is the last word, the fault reads "--for needs a number of
    // seconds."
    if (++i == words.size() || !option->read(words[i], options)) {
      fault = std::string(word) + " needs " + std::string(option->value) + ".";
      return {};
    }
  }
  return options;
}

}  // namespace client
