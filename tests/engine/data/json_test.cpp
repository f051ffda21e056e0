/*
 * Checks reading and writing of JSON: JsonDocument parses a text, Json values are looked up from
 * its root, and JsonWriter builds text that is parsed again. Looking up something missing or of
 * the wrong kind gives an empty value instead of an error, so lookups can be chained. Only parse()
 * reports failure, with a message that names the place.
 */
#include "engine/data/json.h"

#include <gtest/gtest.h>

#include <limits>

#include "mutations.h"

namespace engine {
namespace {

// EXPECT_TRUE doesn't stop the test, so after a failure the caller goes on with a document without
// a root.
JsonDocument parsed(std::string_view text) {
  JsonDocument document;
  EXPECT_TRUE(document.parse(text)) << text << ": " << document.error();
  return document;
}

TEST(Json, ReadsInOrderAndForgivesTheWrongKind) {
  // The three leading bytes are a UTF-8 byte order mark, which the parser must skip.
  const JsonDocument document = parsed(
      "\xef\xbb\xbf"
      R"({"z":1,"a":[true,"x",2.9],"z":2,"t":"7","n":null,"big":9223372036854775807,"low":-9223372036854775808})");
  const Json root = document.root();
  EXPECT_EQ(root.key(0), "z");
  EXPECT_EQ(root.key(1), "a");
  EXPECT_EQ(root["z"].asInt(), 1);  // the first one counts
  // A fraction is cut off, not rounded.
  EXPECT_EQ(root["a"][2].asInt(), 2);
  // Kinds aren't converted: true is no 1, the number 1 is no true, and the text "7" is no number.
  EXPECT_EQ(root["a"][0].asInt(), 0);
  EXPECT_FALSE(root["z"].asBool());
  EXPECT_EQ(root["t"].asInt(), 0);
  EXPECT_TRUE(root["n"].exists() && root["n"].isNull());
  EXPECT_EQ(root["big"].asInt64(), INT64_MAX);
  EXPECT_EQ(root["low"].asInt64(), INT64_MIN);
  // Only the low 32 bits are kept, and in INT64_MAX they are all set.
  EXPECT_EQ(root["big"].asInt(), -1);
  EXPECT_FALSE(root["missing"]["deeper"][3].exists());
  EXPECT_EQ(root["missing"].asText(), "");
  EXPECT_FALSE(root["a"][9].exists());
  EXPECT_FALSE(root.member(99).exists());
  EXPECT_EQ(root["a"].write(), R"([true,"x",2.9])");
}

TEST(Json, NumbersOutOfRange) {
  const JsonDocument document = parsed("[18446744073709551615, 18446744073709551617, -1e300, 1e300, -2.9, 0e99]");
  // This is 2^64 - 1, which fits an unsigned 64-bit integer, and the same bits read as signed are
  // -1.
  EXPECT_EQ(document.root()[0].asInt64(), -1);
  EXPECT_EQ(document.root()[1].asInt64(), 0);  // a float by now, its low bits are gone
  EXPECT_EQ(document.root()[2].asInt(), 0);
  // Too large for a float, it becomes 0, not infinity.
  EXPECT_EQ(document.root()[3].asFloat(), 0.0f);
  EXPECT_EQ(document.root()[4].asInt(), -2);
  EXPECT_EQ(document.root()[5].asDouble(), 0.0);
}

TEST(Json, ErrorsNameThePlace) {
  const std::pair<const char*, const char*> kCases[] = {
      {"", "line 1"},
      {"{\n\"a\": 1\n\"b\": 2}", "line 3, column 1"},
      {"[1,]", "line 1, column 4"},
      {"{} x", "line 1, column 4"},
      {"\"open", "line 1"},
      {"[1e999]", "line 1"},
  };
  for (const auto& [text, place] : kCases) {
    JsonDocument document;
    EXPECT_FALSE(document.parse(text)) << text;
    EXPECT_NE(document.error().find(place), std::string::npos) << document.error();
    EXPECT_FALSE(document.root().exists());
  }
}

// A parser that recursed without a limit would run out of stack on a million openings. 500 levels
// must still pass.
TEST(Json, DeepNestingIsRefused) {
  for (const char* opening : {"[", "{\"a\":"}) {
    std::string text;
    for (int i = 0; i < 1'000'000; ++i) text += opening;
    JsonDocument document;
    EXPECT_FALSE(document.parse(text));
    EXPECT_NE(document.error().find("deep"), std::string::npos);
  }
  EXPECT_EQ(parsed(std::string(500, '[') + std::string(500, ']')).root().size(), 1u);
}

TEST(Json, HalfAnEmojiDoesNotCostTheText) {
  // The first text holds a whole pair and then a lone first half. In the second, a lone second
  // half is followed by an escaped backslash, so the "ud83d" behind it is plain letters and must
  // not be taken for an escape.
  const JsonDocument document = parsed(R"(["\ud83d\ude00 \ud83d","\ude00\\ud83d",5])");
  EXPECT_EQ(document.root()[0].asText(), "😀 \ufffd");
  EXPECT_EQ(document.root()[1].asText(), "\ufffd\\ud83d");
  EXPECT_EQ(document.root()[2].asInt(), 5);
}

TEST(JsonWriter, WritesWhatReadsBackTheSame) {
  JsonWriter writer;
  writer.beginObject()
      .member("text", "a\"\\\n\x01é")
      .member("empty", std::string_view())
      .member("big", INT64_MAX)
      .member("float", 0.1f)
      .member("tiny", std::numeric_limits<double>::denorm_min())
      .member("broken", std::numeric_limits<float>::infinity())
      .member("yes", true);
  // raw() puts finished JSON in as it is, and the writer still sets the commas around it.
  writer.key("list").beginArray().value(1).null().raw("{\"a\":1}").endArray().endObject();
  const std::string text = writer.take();
  const JsonDocument document = parsed(text);
  const Json root = document.root();
  EXPECT_EQ(root["text"].asText(), "a\"\\\n\x01é");
  EXPECT_EQ(root["big"].asInt64(), INT64_MAX);
  // The float is written with the digits it needs as a float. Widened to double first, it would
  // read 0.10000000149.
  EXPECT_NE(text.find("\"float\":0.1,"), std::string::npos) << text;
  EXPECT_EQ(root["tiny"].asDouble(), std::numeric_limits<double>::denorm_min());
  // JSON has no infinity, so 0 stands in its place.
  EXPECT_EQ(root["broken"].write(), "0");
  EXPECT_TRUE(root["yes"].asBool());
  EXPECT_EQ(root["list"].write(), R"([1,null,{"a":1}])");
  EXPECT_EQ(writer.beginArray().endArray().take(), "[]");  // starts anew
}

TEST(Json, SurvivesMutations) {
  const std::string seed = R"({"a":[1,2.5e3,-7,true,null],"b":{"c":"x\u00e9\ud83d\ude00\n","d":[[],{}]},"e":""})";
  forMutations(seed, 20000, [](const std::string& text) {
    JsonDocument document;
    if (!document.parse(text)) return;
    // Whatever the parser accepts must be written as valid JSON, and writing it a second time must
    // change nothing.
    const std::string once = document.root().write();
    JsonDocument again;
    ASSERT_TRUE(again.parse(once)) << once;
    EXPECT_EQ(again.root().write(), once);
  });
}

}  // namespace
}  // namespace engine
