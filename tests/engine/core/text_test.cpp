/*
 * Checks the text helpers: conversion between Unicode encodings, cutting and classifying
 * characters, splitting, number parsing and writing, filling of places, and Base64. Most tests are
 * tables of input and expected output weighted toward borders and broken input. Conversions
 * replace what is bad, while the number parsers and the Base64 decoder refuse the whole text.
 */
#include "engine/core/text.h"

#include <gtest/gtest.h>

#include <array>

namespace engine {
namespace {

using namespace std::string_literals;

TEST(Unicode, BadPiecesBecomeReplacementCharacters) {
  // A character cut off at the end costs one replacement for all its bytes. Bytes that can't begin
  // or continue a valid sequence are replaced one by one, hence three for the surrogate.
  const std::pair<std::string, std::u16string> kCases[] = {
      {"aé한😀", u"aé한😀"},
      {"a\xff-", u"a\ufffd-"},
      {"cut \xf0\x9f\x98", u"cut \ufffd"},
      {"\xed\xa0\x80", u"\ufffd\ufffd\ufffd"},  // a surrogate in UTF-8
      {"\xc0\x80", u"\ufffd\ufffd"},            // an overlong zero
      {"a\0b"s, u"a\0b"s},
  };
  for (const auto& [utf8, utf16] : kCases) EXPECT_EQ(toUtf16(utf8), utf16) << utf8;

  const std::u16string emoji = u"😀";
  EXPECT_EQ(toUtf8(emoji), "😀");
  // The emoji takes two UTF-16 units, and neither half is a character alone.
  EXPECT_EQ(toUtf8(std::u16string_view(emoji).substr(0, 1)), "\ufffd");
  EXPECT_EQ(toUtf8(std::u16string_view(emoji).substr(1)), "\ufffd");
  EXPECT_EQ(toUtf8(toUtf32("x😀")), "x😀");
  EXPECT_EQ(toUtf8(std::u32string{0x110000, 0xd800, 0xffffffff}), "\ufffd\ufffd\ufffd");
}

TEST(Unicode, CutsBetweenCharacters) {
  EXPECT_EQ(cutAtCharacter("한글", 6), "한글");
  // Each syllable takes three bytes, so a limit of 5 falls inside the second and the cut moves
  // back to 3.
  EXPECT_EQ(cutAtCharacter("한글", 5), "한");
  EXPECT_EQ(cutAtCharacter("한글", 2), "");
}

TEST(Unicode, WordCharactersOfEveryScript) {
  for (char32_t c : std::u32string_view(U"aZ9_é한กдا٣")) {
    EXPECT_TRUE(isWordCharacter(c)) << std::hex << static_cast<std::uint32_t>(c);
  }
  for (char32_t c : std::u32string_view(U" -.!😀。\u200b")) {
    EXPECT_FALSE(isWordCharacter(c)) << std::hex << static_cast<std::uint32_t>(c);
  }
  EXPECT_TRUE(isSpaceCharacter(U'\u3000'));
  EXPECT_EQ(toLower(U"ÀДΣ"), U"àдσ");
}

TEST(Text, SplitsTrimsAndReplaces) {
  // There is one piece more than there are separators, so even an empty text gives one empty
  // piece.
  EXPECT_EQ(split(",a,,b", ','), (std::vector<std::string_view>{"", "a", "", "b"}));
  EXPECT_EQ(split("", ','), std::vector<std::string_view>{""});
  EXPECT_EQ(trim(" \t a b \r\n"), "a b");
  EXPECT_EQ(trim("  "), "");
  EXPECT_EQ(trim("\u3000\u00a0한 글\u2009\u3000"), "한 글") << "spaces of other keyboards";
  // The search goes on behind what was inserted, otherwise this would never end.
  EXPECT_EQ(replaceAll("aaa", "a", "aa"), "aaaaaa");
  // An empty search text would match everywhere, so it changes nothing.
  EXPECT_EQ(replaceAll("aaa", "", "x"), "aaa");
}

TEST(Numbers, ParseWholeTextsOnly) {
  // Its digits without the sign are one more than INT64_MAX, so they can't be read as a positive
  // number and negated.
  EXPECT_EQ(parseInt("-9223372036854775808"), INT64_MIN);
  EXPECT_EQ(parseInt(" +12 "), 12);
  for (const char* text : {"", " ", "+", "+-1", "1 2", "1x", "0x10", "1.5", "9223372036854775808"}) {
    EXPECT_FALSE(parseInt(text)) << text;
  }
  EXPECT_EQ(parseFloat("0.1"), 0.1f);
  EXPECT_EQ(parseDouble("-1.5e3"), -1500.0);
  // Words for infinity and NaN are refused, and so is 1e400, which would overflow to infinity.
  for (const char* text : {"", "1,5", "nan", "inf", "-Infinity", "1e400", ".", "1.5f"}) {
    EXPECT_FALSE(parseDouble(text)) << text;
  }
}

// Halves go away from zero, unlike in roundToInt. 1.005 is stored slightly below its written value
// and still gives 1.01, so rounding has to follow the decimal digits as written. A result of zero
// loses its minus sign, and infinity is written as zero.
TEST(Numbers, RoundAsPeopleDo) {
  struct Case {
    double value;
    int decimals;
    const char* text;
  };
  // clang-format off
  const Case kCases[] = {
      {1234567.891, 2, "1234567.89"}, {0.5, 0, "1"},    {1.5, 0, "2"},       {2.5, 0, "3"},
      {1.005, 2, "1.01"},             {0.004, 2, "0.00"}, {-0.004, 2, "0.00"}, {-2.345, 2, "-2.35"},
      {999.999, 2, "1000.00"},        {0, 1, "0.0"},    {1e17, 0, "100000000000000000"},
      {0.05, 0, "0"},                 {9.96, 1, "10.0"}, {0.0996, 3, "0.100"}, {1.0 / 0.0, 1, "0.0"},
  };
  // clang-format on
  for (const Case& item : kCases) EXPECT_EQ(fixedDecimals(item.value, item.decimals), item.text) << item.value;
}

TEST(Numbers, WriteForPlayers) {
  EXPECT_EQ(grouped(std::int64_t{0}), "0");
  EXPECT_EQ(grouped(std::int64_t{999}), "999");
  EXPECT_EQ(grouped(std::int64_t{-100000}), "-100,000");
  // The positive counterpart doesn't exist in 64 bits, so the sign can't simply be removed by
  // negation.
  EXPECT_EQ(grouped(INT64_MIN), "-9,223,372,036,854,775,808");
  EXPECT_EQ(grouped(1234567.5, 2), "1,234,567.50");
  // Rounding comes before grouping, or the new fourth digit would get no comma.
  EXPECT_EQ(grouped(999.5, 0), "1,000");
  EXPECT_EQ(padded(7, 3), "007");
  // The width counts digits, not the sign.
  EXPECT_EQ(padded(-7, 2), "-07");
  EXPECT_EQ(padded(1234, 2), "1234");
  EXPECT_EQ(upTo(1.50, 2), "1.5");
  EXPECT_EQ(upTo(100, 1), "100");
  EXPECT_EQ(hexUpper(0xBEEF), "BEEF");
  EXPECT_EQ(hexUpper(0), "0");
}

TEST(Text, FillsPlaces) {
  EXPECT_EQ(fill("{1} and {0}{2}!", {"a", "b"}), "b and a!");
  EXPECT_EQ(fill("{0", {"a"}), "{0");
  // Only a number with a value in the list is a place. An index too long for an integer stays as
  // text too.
  EXPECT_EQ(fill("{x} {} {-1} {99999999999999999999}", {"a"}), "{x} {} {-1} {99999999999999999999}");
  EXPECT_EQ(fill("{0}", {"{0}"}), "{0}");  // what was put in isn't filled again
}

TEST(Base64, RoundTripsAndRefusesBrokenTexts) {
  const std::pair<std::string, const char*> kCases[] = {
      {"", ""}, {"f", "Zg=="}, {"fo", "Zm8="}, {"foo", "Zm9v"}, {"\xff\xfe\x00"s, "//4A"}};
  for (const auto& [plain, encoded] : kCases) {
    EXPECT_EQ(base64Encode(plain), encoded);
    EXPECT_EQ(base64Decode(encoded), plain);
  }
  EXPECT_EQ(base64Decode(" Zm\r\n9v "), "foo");
  // Missing or surplus padding, data behind the padding and the URL alphabet are all refused.
  for (const char* text : {"Z", "Zg=", "Zg", "Z===", "====", "Zg==Zg==", "Zm-_", "=Zm9"}) {
    EXPECT_FALSE(base64Decode(text)) << text;
  }
}

}  // namespace
}  // namespace engine
