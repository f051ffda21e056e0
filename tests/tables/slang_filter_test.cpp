/*
 * Holds SlangFilter to its rules in two ways: a table of hand-picked texts with the masked result
 * each must give, and thousands of made-up texts compared with regular expressions that state the
 * same rules. Both tests add words to a fresh filter first, then ask Mask for the text with stars
 * and Finds whether there was anything to star, so the two answers have to agree.
 */
#include "tables/slang_filter.h"

#include <gtest/gtest.h>

#include <random>
#include <regex>

namespace client {
namespace {

TEST(SlangFilter, FindsDisguisedWords) {
  SlangFilter filter;
  // The empty entry and the lone = must not star anything below. A leading = asks for a whole
  // word: =ex leaves annexe alone, while ab is found inside lab.
  filter.Add("ab|cd||바보|c++|Шум|z|=|=ex|=go up");
  const std::pair<const char*, const char*> cases[] = {
      {"a lab", "a l**"},
      {"zaab, xaab", "****, x***"},
      {"A b and a-1-b, aa__bb", "*** and *****, ******"},
      {"c d!", "***!"},
      {"abb", "**b"},
      {"ac b", "ac b"},
      {"a bit, la b", "a bit, la b"},
      {"이 바 보!", "이 ***!"},
      {"이 바보!", "이 **!"},
      {"바나보, 나바 보자", "바나보, 나바 보자"},
      {"ШШУМ", "****"},
      {"c++ now", "*** now"},  // signs in a listed word mean themselves
      {"ccc", "ccc"},
      {"(EXX)_ex2 ex❤️ex", "(***)_**2 **❤️**"},
      {"exit, annexe, hex", "exit, annexe, hex"},
      {"e 1 x", "*****"},
      {"Go - up_go_up, g o u p", "*******_*****, *******"},
      {"go upstairs, ago up", "go upstairs, ago up"},
      {"", ""},
  };
  for (const auto& [text, masked] : cases) {
    EXPECT_EQ(filter.Mask(text), masked);
    EXPECT_EQ(filter.Finds(text), std::string(text) != masked) << text;
  }
}

// The rules as patterns, for a text in which every gap is made of blanks: each letter may repeat, and
// either none or all of them stand apart.
std::vector<std::string> patternsOf(const std::string& word, bool whole) {
  std::string written, apart;
  for (const char letter : word) {
    written += (written.empty() ? "" : "+") + std::string(1, letter);
    // For ab this gives a+( +a+)* +b+: the last two characters of apart are the letter before and
    // its plus, so that letter may come again after a gap.
    if (letter != ' ') apart += (apart.empty() ? "" : "( +" + apart.substr(apart.size() - 2) + ")* +") + letter + "+";
  }
  return {whole ? "\\b" + written + "+\\b" : written, "\\b" + apart + "\\b"};
}

TEST(SlangFilter, AgreesWithThePatternOnAnyText) {
  std::mt19937 random(11);
  const auto make = [&random](const std::string& letters, std::size_t length) {
    std::string text;
    while (text.size() < length) text += letters[random() % letters.size()];
    return text;
  };
  for (int round = 0; round < 6000; ++round) {
    const bool whole = random() % 2 == 0;
    std::string word = "a" + make("aab", random() % 4);
    if (random() % 4 == 0) word += " " + make("ab", 1 + random() % 2);
    const std::string text = make(random() % 2 == 0 ? "aaabbc -1" : "aabb -_ 1 ", random() % 24);
    // One blank replaces one character, so a match in plain has the same position in masked.
    const std::string plain = std::regex_replace(text, std::regex("[^a-z]"), " ");
    std::string masked = text;
    for (const std::string& pattern : patternsOf(word, whole)) {
      const std::regex regex(pattern);
      for (std::sregex_iterator found(plain.begin(), plain.end(), regex), end; found != end; ++found) {
        std::fill_n(masked.begin() + found->position(), found->length(), '*');
      }
    }
    SlangFilter filter;
    filter.Add((whole ? "=" : "") + word);
    EXPECT_EQ(filter.Mask(text), masked) << word << " in " << text << (whole ? " as a whole" : "");
    EXPECT_EQ(filter.Finds(text), masked != text) << word << " in " << text << (whole ? " as a whole" : "");
  }
}

}  // namespace
}  // namespace client
