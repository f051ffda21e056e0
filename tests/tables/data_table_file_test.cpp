/*
 * Tests ReadDataTable and WriteDataTable by reading back written tables, by reading a stream built
 * by hand in the binary serialization format of .NET, and by reading cut or altered bytes.
 * makeTable() fills cells through the column descriptions and contentOf() turns rows into text, so
 * neither has to know the row classes. EffectFile joins the pieces that Stream offers into a file
 * with two rows. A file that is refused yields no table but an error text.
 */
#include "tables/data_table_file.h"

#include <gtest/gtest.h>

#include <memory>
#include <vector>

#include "engine/scene/description.h"
#include "tables/data_rows.h"
#include "tests/engine/data/mutations.h"

namespace client {
namespace {

// A table of that type in which every cell has a value of its own; every third text is absent and
// the others repeat.
std::unique_ptr<DataTableBase> makeTable(GameDataType type, int rowCount) {
  const DataTableInfo& info = *FindDataTableInfo(type);
  auto table = info.create();
  std::vector<std::int64_t> ids;
  for (int i = 0; i < rowCount; ++i) ids.push_back(1000 + i);
  table->Create(ids);
  int next = 1;
  for (int i = 0; i < rowCount; ++i) {
    void* row = table->RowToFill(static_cast<std::size_t>(i));
    for (const engine::Field& column : info.columns().fields()) {
      void* cell = column.in(row);
      ++next;
      // The ID cell has to repeat the id given to Create(). Other integers are negative, so none
      // can be mistaken for an id.
      switch (column.type->kind) {
        case engine::ValueKind::Int:
          *static_cast<std::int32_t*>(cell) = column.name == "ID" ? 1000 + i : -next;
          break;
        case engine::ValueKind::Float:
          *static_cast<float*>(cell) = static_cast<float>(next) * 0.5f;
          break;
        default:
          // With next at 2 and at 10 the text is "text2", at 3 there is none. Repeats matter
          // because the format can store a text once and refer back to it, as EffectFile does with
          // Icon.
          if (next % 3 != 0) *static_cast<std::string*>(cell) = "text" + std::to_string(next % 4);
      }
    }
  }
  return table;
}

std::string contentOf(const DataTableBase& table) {
  std::string content;
  for (std::size_t i = 0; i < table.Size(); ++i) {
    engine::JsonWriter writer;
    engine::detail::writeRecord(table.RowAt(i), FindDataTableInfo(table.Type())->columns(), writer);
    content += writer.take() + "\n";
  }
  return content;
}

TEST(DataTableFile, EveryTableComesBackAsItWasWritten) {
  // Starts at 1, since 0 is what eType holds when no table type is known.
  for (int type = 1; type < kGameDataTypeCount; ++type) {
    for (const int rowCount : {0, 1, 7}) {
      const auto table = makeTable(static_cast<GameDataType>(type), rowCount);
      const DataTableFile file = ReadDataTable(WriteDataTable(*table));
      ASSERT_NE(file.kTable, nullptr) << type << ": " << file.strError;
      EXPECT_EQ(static_cast<int>(file.eType), type);
      EXPECT_EQ(contentOf(*file.kTable), contentOf(*table));
    }
  }
}

// A stream put together by hand, so that reader and writer can't agree on a mistake.
class Stream {
 public:
  Stream& byte(int value) { return bytes_ += static_cast<char>(value), *this; }
  Stream& number(std::int64_t value, int size = 4) {
    // Lowest byte first: 1 becomes 1 0 0 0, and -1 becomes four times 0xff.
    for (int i = 0; i < size; ++i) byte(static_cast<int>(value >> (8 * i) & 0xff));
    return *this;
  }
  Stream& text(const std::string& value) {
    // The length goes first, seven bits to a byte with the low ones in front; the top bit says
    // that another byte follows. A length of 200 gives 200 & 127 = 72, with the top bit 200, and
    // then 200 >> 7 = 1. Two bytes reach up to 16383.
    if (value.size() >= 128) byte(static_cast<int>(value.size() & 127) | 128);
    byte(static_cast<int>(value.size() >= 128 ? value.size() >> 7 : value.size()));
    bytes_ += value;
    return *this;
  }
  Stream& header() { return byte(0).number(1).number(-1).number(1).number(0); }
  const std::string& bytes() const { return bytes_; }

 private:
  std::string bytes_;
};

// The defaults make a file that can be read; the cases of RefusesWhatIsNoTable change one member
// each.
struct EffectFile {
  std::string rowClass = "Data_Effect";
  std::string library = "GameDataCommon, Version=1.0.0.0";
  int pairCount = 2;
  std::int64_t secondId = 12;
  int type = 2;

  // Writes two messages one after the other, each with a header in front and byte 11 at its end:
  // first the table type, then the dictionary from ids to rows.
  std::string make() const {
    const std::string pair = "System.Collections.Generic.KeyValuePair`2[[System.Int64, x],[System.Object, x]]";
    Stream s;
    // The type as the enumeration, with its library.
    s.header().byte(12).number(2).text(library).byte(5).number(1).text("GameDataType").number(1).text("value__");
    s.byte(0).byte(8).number(2).number(type).byte(11);
    s.header().byte(4).number(1).text("System.Collections.Generic.Dictionary`2[[System.Int64, x],[System.Object, x]]");
    s.number(4).text("Version").text("Comparer").text("HashSize").text("KeyValuePairs");
    s.byte(0).byte(3).byte(0).byte(3).byte(8).text("System.Collections.Generic.C").byte(8).text(pair + "[]");
    // The values follow in the order of the names above: Version 2, a reference to object 2,
    // HashSize 3 and a reference to object 3. Byte 9 introduces a reference.
    s.number(2).byte(9).number(2).number(3).byte(9).number(3);
    s.byte(4).number(2).text("System.Collections.Generic.C").number(0);
    // pairCount is only what the array announces. Two pairs are written in any case, so every
    // other number contradicts the content.
    s.byte(7).number(3).byte(0).number(1).number(pairCount).byte(3).text(pair);
    s.byte(4).number(-4).text(pair).number(2).text("key").text("value").byte(0).byte(2).byte(9);
    s.number(11, 8).byte(9).number(5);
    // The second pair doesn't repeat the description: it names object -4, the first pair, as its
    // pattern. Its row is object 7.
    s.byte(1).number(-6).number(-4).number(secondId, 8).byte(9).number(7);
    s.byte(12).number(8).text(library);
    // Columns in another order than ours, and one that we don't know.
    s.byte(5).number(5).text(rowClass).number(7);
    for (const char* name : {"Icon", "ID", "Newer", "Value", "Type", "TitleID", "DescID"}) s.text(name);
    // One kind for each column: 1 for the texts Icon and Newer, 0 for the five numbers. The
    // primitive types come after all the kinds and only for those five, with 11 for the float
    // Value.
    for (const int kind : {1, 0, 1, 0, 0, 0, 0}) s.byte(kind);
    for (const int primitive : {8, 11, 8, 8, 8}) s.byte(primitive);
    s.number(8);
    // Icon is stored as object 9, ID is 11, Newer is null, and 0x3fc00000 holds the bits of 1.5f
    // for Value. Type, TitleID and DescID end the row.
    s.byte(6).number(9).text("fast").number(11).byte(10).number(0x3fc00000).number(1).number(100).number(200);
    // This row takes its columns from object 5 and refers to text 9 instead of storing "fast"
    // again. Its ID is 12 whatever secondId says, as that changes only the key of the pair.
    s.byte(1).number(7).number(5).byte(9).number(9).number(12).byte(9).number(9).number(0x40000000).number(2);
    s.number(101).number(201).byte(11);
    return s.bytes();
  }
};

TEST(DataTableFile, ReadsThePublishedForm) {
  const DataTableFile file = ReadDataTable(EffectFile{}.make());
  ASSERT_NE(file.kTable, nullptr) << file.strError;
  const auto& table = static_cast<const DataTable<Data_Effect>&>(*file.kTable);
  ASSERT_EQ(table.Size(), 2u);
  const Data_Effect& first = *table.Find(11);
  EXPECT_EQ(first.Icon, "fast");
  EXPECT_EQ(first.Value, 1.5f);
  EXPECT_EQ(first.DescID, 200);
  const Data_Effect& second = *table.Find(12);
  EXPECT_EQ(second.Icon, "fast");
  EXPECT_EQ(second.Type, 2);
  EXPECT_EQ(table.Find(13), nullptr);
}

TEST(DataTableFile, RefusesWhatIsNoTable) {
  struct Case {
    const char* name;
    EffectFile file;
    int type;  // that is known all the same
  };
  // The type has a message of its own in front of the rows, so it is known even when the rows are
  // refused; it is 0 only where the type number itself is invalid.
  const Case cases[] = {
      {"rows of another class", {.rowClass = "Data_Skill"}, 2},
      {"rows of another library", {.library = "Elsewhere"}, 2},
      {"fewer rows than announced", {.pairCount = 3}, 2},
      {"more rows than announced", {.pairCount = 1}, 2},
      {"a huge count", {.pairCount = 0x7fffffff}, 2},
      {"a negative count", {.pairCount = -1}, 2},
      {"an id that comes twice", {.secondId = 11}, 2},
      {"a table type that doesn't exist", {.type = 10}, 0},
      {"a negative table type", {.type = -1}, 0},
  };
  for (const Case& c : cases) {
    const DataTableFile file = ReadDataTable(c.file.make());
    EXPECT_EQ(file.kTable, nullptr) << c.name;
    EXPECT_EQ(static_cast<int>(file.eType), c.type) << c.name;
    EXPECT_FALSE(file.strError.empty()) << c.name;
  }
  const std::string whole = EffectFile{}.make();
  // Every shorter beginning must be refused, even the one that lacks nothing but the last byte,
  // the end mark.
  for (std::size_t length = 0; length < whole.size(); ++length) {
    EXPECT_EQ(ReadDataTable(whole.substr(0, length)).kTable, nullptr) << length;
  }
}

TEST(DataTableFile, SurvivesDamagedFiles) {
  for (int type = 1; type < kGameDataTypeCount; ++type) {
    const std::string whole = WriteDataTable(*makeTable(static_cast<GameDataType>(type), 5));
    // Damage may hit a mere value and leave a readable table, so success is allowed. What must
    // hold is that there is either a table or an error text, and never both or neither.
    engine::forMutations(whole, 2000, [](const std::string& damaged) {
      const DataTableFile file = ReadDataTable(damaged);
      EXPECT_EQ(file.kTable == nullptr, !file.strError.empty());
    });
  }
}

}  // namespace
}  // namespace client
