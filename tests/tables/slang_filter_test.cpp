#include "tables/slang_filter.h"

#include <gtest/gtest.h>

#include <random>
#include <regex>

namespace client {
namespace {

TEST(SlangFilter, FindsDisguisedWords) {
  SlangFilter filter;
  filter.Add("ab|cd||바보|c++|Шум|x|");
  const std::pair<const char*, const char*> cases[] = {
      {"a lab", "a l**"},
      {"xaab", "****"},
      {"A b and a-1-b", "*** and *****"},
      {"c d!", "***!"},
      {"abb", "**b"},
      {"ac b", "ac b"},
      {"이 바 보!", "이 ***!"},
      {"바나보", "바나보"},
      {"ШШУМ", "****"},
      {"c + + now", "***** now"},  // signs in a listed word mean themselves
      {"ccc", "ccc"},
      {"", ""},
  };
  for (const auto& [text, masked] : cases) {
    EXPECT_EQ(filter.Mask(text), masked);
    EXPECT_EQ(filter.Finds(text), std::string(text) != masked) << text;
  }
}

// The rule as a pattern: each letter may repeat, and gaps may follow it.
std::string maskByPattern(const std::string& word, std::string text) {
  std::string pattern;
  for (std::size_t i = 0; i < word.size(); ++i) pattern += word[i] + std::string(i + 1 < word.size() ? "+[^a-z]*" : "");
  const std::regex regex(pattern);
  for (auto m = std::sregex_iterator(text.begin(), text.end(), regex); m != std::sregex_iterator(); ++m) {
    std::fill_n(text.begin() + m->position(), m->length(), '*');
    return text.substr(0, static_cast<std::size_t>(m->position() + m->length())) +
           maskByPattern(word, m->suffix().str());
  }
  return text;
}

TEST(SlangFilter, AgreesWithThePatternOnAnyText) {
  std::mt19937 random(11);
  const auto make = [&random](const std::string& letters, std::size_t length) {
    std::string text;
    while (text.size() < length) text += letters[random() % letters.size()];
    return text;
  };
  for (int round = 0; round < 4000; ++round) {
    const std::string word = make("aab", 1 + random() % 5);
    const std::string text = make("aaabbc -1", random() % 24);
    SlangFilter filter;
    filter.Add(word);
    EXPECT_EQ(filter.Mask(text), maskByPattern(word, text)) << word << " in " << text;
  }
}

}  // namespace
}  // namespace client
