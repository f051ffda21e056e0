/*
 * Times how a JSON reply is read and written. The two readers parse the same text and add the same
 * five fields of each row to a sum, one through the engine's classes and one with RapidJSON
 * directly, so the difference is the cost of the layer between. Writing is timed by making the
 * whole text anew in each round.
 */
#include <benchmark/benchmark.h>
#include <rapidjson/document.h>

#include <cstdint>
#include <string>

#include "engine/data/json.h"

using namespace engine;

namespace {

// A reply like the server's longest ones: a list of rows with numbers and texts, 9 kB.
std::string reply() {
  JsonWriter writer;
  writer.beginObject().member("result", 1).key("data").beginArray();
  // The rows hold what is harder to read: idx is above 4,294,967,295 and needs 64 bits, the name
  // contains quotes that must be escaped, and the Korean text takes several bytes a character.
  for (int i = 0; i < 85; ++i) {
    writer.beginObject()
        .member("idx", std::int64_t{9'000'000'000} + i)
        .member("name", "user \"" + std::to_string(i) + "\"")
        .member("content", "some words, 한글 and more words")
        .member("like", i)
        .member("ratio", 0.37f * static_cast<float>(i))
        .endObject();
  }
  return writer.endArray().endObject().take();
}

void readReply(benchmark::State& state) {
  const std::string text = reply();
  for (auto _ : state) {
    JsonDocument document;
    document.parse(text);
    const Json rows = document.root()["data"];
    // All fields read go into this sum, which is then marked as used. Otherwise the compiler could
    // leave the reading out.
    double sum = 0;
    for (std::size_t i = 0; i < rows.size(); ++i) {
      const Json row = rows[i];
      sum += static_cast<double>(row["idx"].asInt64() + row["like"].asInt()) + row["ratio"].asDouble();
      sum += static_cast<double>(row["name"].asText().size() + row["content"].asText().size());
    }
    benchmark::DoNotOptimize(sum);
  }
  // Rounds times the length of the text, from which the library works out bytes per second.
  state.SetBytesProcessed(static_cast<std::int64_t>(state.iterations() * text.size()));
}
BENCHMARK(readReply)->Name("JSON reply of 9 kB")->Unit(benchmark::kMicrosecond);

// The library underneath, used directly.
void readReplyBare(benchmark::State& state) {
  const std::string text = reply();
  for (auto _ : state) {
    rapidjson::Document document;
    document.Parse(text.data(), text.size());
    double sum = 0;
    for (const auto& row : document["data"].GetArray()) {
      sum += static_cast<double>(row["idx"].GetInt64() + row["like"].GetInt()) + row["ratio"].GetDouble();
      sum += static_cast<double>(row["name"].GetStringLength() + row["content"].GetStringLength());
    }
    benchmark::DoNotOptimize(sum);
  }
}
BENCHMARK(readReplyBare)->Name("JSON reply of 9 kB/peer")->Unit(benchmark::kMicrosecond);

void writeReply(benchmark::State& state) {
  // Includes putting together each row's name, not only the writer's own work.
  for (auto _ : state) benchmark::DoNotOptimize(reply());
}
BENCHMARK(writeReply)->Name("JSON reply of 9 kB written")->Unit(benchmark::kMicrosecond);

}  // namespace
