/*
 * Measures how long it takes to load data tables and the texts of a language, and to find rows by
 * id. The input files are generated on first use in temporary folders and kept until the program
 * ends. Loading has a peer that reads the same files without parsing them, and the look-ups have
 * one that asks a std::unordered_map for the same ids.
 */
#include <benchmark/benchmark.h>

#include <cstdlib>
#include <string>
#include <unordered_map>
#include <vector>

#include "engine/core/random.h"
#include "engine/files/files.h"
#include "engine/scene/description.h"
#include "tables/data_rows.h"
#include "tables/data_table_file.h"
#include "tables/language.h"
#include "tables/string_table.h"

using namespace client;

namespace {

constexpr int kRows = 20000;  // of all nine tables together
constexpr int kTexts = 10000;

// Files in a folder of their own that is gone when the program ends.
class Files {
 public:
  Files() {
    char pattern[] = "/tmp/tables_bench_XXXXXX";
    // mkdtemp writes the folder's name over the X letters, so the pattern has to be a writable
    // array and not a literal.
    folder_ = mkdtemp(pattern);
  }
  ~Files() { engine::removeFolder(folder_); }

  void add(const std::string& bytes) {
    // A file is named after the number of files before it: 0, then 1, then 2.
    paths.push_back(folder_ + "/" + std::to_string(paths.size()));
    engine::writeFile(paths.back(), bytes);
  }
  std::vector<std::string> paths;

 private:
  std::string folder_;
};

// Makes a table of the given type in memory and returns it in the file format. Rows are filled
// through the column descriptions, so this works for each type without knowing its struct. Text
// columns and ID get values; the other columns are left as Create made them.
std::string tableFile(GameDataType type, int rowCount) {
  const DataTableInfo& info = *FindDataTableInfo(type);
  auto table = info.create();
  std::vector<std::int64_t> ids;
  for (int i = 0; i < rowCount; ++i) ids.push_back(100000 + i);
  table->Create(ids);
  for (int i = 0; i < rowCount; ++i) {
    void* row = table->RowToFill(static_cast<std::size_t>(i));
    for (const engine::Field& column : info.columns().fields()) {
      if (column.type->kind == engine::ValueKind::Text) {
        *static_cast<std::string*>(column.in(row)) = "item_icon_" + std::to_string(i);
      } else if (column.name == "ID") {
        *static_cast<std::int32_t*>(column.in(row)) = 100000 + i;
      }
    }
  }
  return WriteDataTable(*table);
}

const Files& tableFiles() {
  static const Files files = [] {
    Files made;
    // Types start at 1. Each table gets 20,000 / 9 = 2,222 rows, which makes 19,998 for nine
    // tables.
    for (int i = 1; i < kGameDataTypeCount; ++i) made.add(tableFile(static_cast<GameDataType>(i), kRows / 9));
    return made;
  }();
  return files;
}

const Files& stringFiles() {
  static const Files files = [] {
    Files made;
    const int categories = static_cast<int>(GetStringCategories().size());
    for (int category = 0; category < categories; ++category) {
      std::string xml = "<?xml version=\"1.0\"?>\n<texts";
      // Deals the ids out in turn, so each lies in exactly one file. With three categories,
      // category 1 would get 1, 4, 7 and so on.
      for (int id = category; id < kTexts; id += categories) {
        xml += "\n  s" + std::to_string(20000000 + id) + "=\"A text of a usual length, number " + std::to_string(id) +
               "\"";
      }
      made.add(xml + "/>");
    }
    return made;
  }();
  return files;
}

// Takes a function instead of the files, so that registering the benchmark does not yet generate
// them.
void readBytes(benchmark::State& state, const Files& (*files)()) {
  for (auto _ : state) {
    for (const std::string& path : files().paths) benchmark::DoNotOptimize(engine::readFile(path));
  }
}

void loadTables(benchmark::State& state) {
  for (auto _ : state) {
    for (const std::string& path : tableFiles().paths) {
      benchmark::DoNotOptimize(ReadDataTable(*engine::readFile(path)));
    }
  }
}
BENCHMARK(loadTables)->Name("nine tables, 20,000 rows")->Unit(benchmark::kMicrosecond);
BENCHMARK_CAPTURE(readBytes, tables, &tableFiles)->Name("nine tables, 20,000 rows/peer")->Unit(benchmark::kMicrosecond);

void loadStrings(benchmark::State& state) {
  for (auto _ : state) {
    // A new table for each iteration, so that texts are not added to those of the last one.
    StringTable table;
    for (const std::string& path : stringFiles().paths) table.Add(*engine::readFile(path), "texts");
    benchmark::DoNotOptimize(table.Size());
  }
}
BENCHMARK(loadStrings)->Name("a language's 10,000 texts")->Unit(benchmark::kMicrosecond);
BENCHMARK_CAPTURE(readBytes, strings, &stringFiles)
    ->Name("a language's 10,000 texts/peer")
    ->Unit(benchmark::kMicrosecond);

// A million ids, one in eight unknown.
const std::vector<std::int64_t>& lookUps() {
  static const std::vector<std::int64_t> ids = [] {
    engine::Random random(1);
    std::vector<std::int64_t> made(1000000);
    // The range is 20,000 * 8 / 7 = 22,857 wide, but rows exist for the first 20,000 ids only. The
    // other 2,857 are the unknown eighth.
    for (std::int64_t& id : made) id = 100000 + random.range(0, kRows * 8 / 7);
    return made;
  }();
  return ids;
}

void lookUpRows(benchmark::State& state) {
  // The table belongs to this object, and the reference below is valid only as long as it lives.
  const DataTableFile file = ReadDataTable(tableFile(GameDataType::GAMEDATA_TYPE_Data_Item, kRows));
  const auto& table = static_cast<const DataTable<Data_Item>&>(*file.kTable);
  for (auto _ : state) {
    for (const std::int64_t id : lookUps()) benchmark::DoNotOptimize(table.Find(id));
  }
}
BENCHMARK(lookUpRows)->Name("a million row look-ups")->Unit(benchmark::kMillisecond);

void lookUpPlainMap(benchmark::State& state) {
  std::unordered_map<std::int64_t, Data_Item> rows;
  for (int i = 0; i < kRows; ++i) rows[100000 + i].ID = 100000 + i;
  for (auto _ : state) {
    for (const std::int64_t id : lookUps()) {
      const auto found = rows.find(id);
      // An unknown id gives a null pointer, as end() must not be dereferenced.
      benchmark::DoNotOptimize(found != rows.end() ? &found->second : nullptr);
    }
  }
}
BENCHMARK(lookUpPlainMap)->Name("a million row look-ups/peer")->Unit(benchmark::kMillisecond);

}  // namespace
