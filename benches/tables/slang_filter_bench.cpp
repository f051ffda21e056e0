#include <benchmark/benchmark.h>

#include <string>

#include "engine/core/random.h"
#include "tables/slang_filter.h"

using namespace client;

namespace {

// 3,000 words of only ten letters, so that many begin alike.
const SlangFilter& filter() {
  static const SlangFilter made = [] {
    engine::Random random(5);
    SlangFilter result;
    for (int i = 0; i < 3000; ++i) {
      const int length = random.range(4, 10);
      std::string word;
      while (static_cast<int>(word.size()) < length) word += static_cast<char>('a' + random.range(0, 10));
      result.Add(word);
    }
    return result;
  }();
  return made;
}

void maskLine(benchmark::State& state, const std::string& line) {
  filter();
  for (auto _ : state) benchmark::DoNotOptimize(filter().Mask(line));
}
// The slowest of 20,000 lines that were made of the words' beginnings with repeated letters.
BENCHMARK_CAPTURE(
    maskLine, worst,
    "jhhiiiaaa hhhhhhhiihhhjeee bbdjjffddjj ggjhhiiiaaa hhhhhhhiihhhjeee bbdjjffddjj ggjhhiiiaaa hhhhhhhi")
    ->Name("3,000 listed words, worst line")
    ->Unit(benchmark::kMicrosecond);
BENCHMARK_CAPTURE(maskLine, ordinary,
                  "Hello everybody, shall we meet at the pond at five and catch some fish for my big water tank? :)")
    ->Name("3,000 listed words, worst line/peer")
    ->Unit(benchmark::kMicrosecond);

}  // namespace
