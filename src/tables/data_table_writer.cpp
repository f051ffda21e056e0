/*
 * Writes a table as the two streams that the reader expects, its type and then a dictionary of its
 * rows. Object ids are computed from a row's place, not stored, so the pairs can refer to rows
 * that are written after them. The layouts of pairs and rows go out with the first of each, and a
 * text that repeats becomes a reference. The order of the calls is the order of the bytes, so no
 * step can be moved.
 */
#include <cstdint>
#include <string>
#include <unordered_map>

#include "engine/data/bytes.h"
#include "engine/scene/description.h"
#include "tables/data_table_file.h"
#include "tables/object_stream.h"

namespace client {
namespace {

using namespace object_stream;

constexpr std::string_view kInt64Name =
    "System.Int64, mscorlib, Version=4.0.0.0, Culture=neutral, PublicKeyToken=b77a5c561934e089";
constexpr std::string_view kObjectName =
    "System.Object, mscorlib, Version=4.0.0.0, Culture=neutral, PublicKeyToken=b77a5c561934e089";

constexpr std::string_view kLibraryName = "GameDataCommon, Version=1.0.0.0, Culture=neutral, PublicKeyToken=null";

// The key is an Int64 in every name; with a value, "Dictionary`2" gets the Int64 and Object names,
// each in brackets, inside an outer pair of brackets.
std::string GenericName(std::string_view strClass, bool bWithValue) {
  std::string name = "System.Collections.Generic." + std::string(strClass) + "[[" + std::string(kInt64Name) + "]";
  if (bWithValue) name += ",[" + std::string(kObjectName) + "]";
  return name + "]";
}

// Objects get their numbers in the order in which they are first mentioned, as in published files.
constexpr std::int32_t kRootID = 1, kComparerID = 2, kPairsID = 3, kFirstPairID = 4, kLibraryID = 2;

class Writer {
 public:
  void WriteType(GameDataType eType);
  void WriteRows(const DataTableBase& kTable, const DataTableInfo& kInfo);
  std::string Take() { return m_kBytes.take(); }

 private:
  template <class T>
  Writer& Put(T value) {
    m_kBytes.write<T>(value);
    return *this;
  }
  Writer& Text(std::string_view strText);
  // Ends with version 1 and 0, the only one that ReadHeader accepts.
  void Header() { Put(Record::Header).Put(kRootID).Put(std::int32_t{-1}).Put(std::int32_t{1}).Put(std::int32_t{0}); }
  void Pairs(const DataTableBase& kTable, const engine::Field& kID);
  void RowLayout(const DataTableInfo& kInfo);
  void Value(const engine::Field& kField, const void* kRow);
  void TextValue(const std::string& strText);

  engine::ByteWriter m_kBytes;
  // WriteRows sets it before the first row, when the ids of pairs and rows are known.
  std::int32_t m_iNextTextID = 0;
  std::unordered_map<std::string, std::int32_t> m_dicText;
};

// The length goes first, seven bits to a byte from the lowest on, with the high bit set while more
// follow. A length of 300 becomes 0xAC 0x02; up to 127 takes a single byte.
Writer& Writer::Text(std::string_view strText) {
  std::size_t length = strText.size();
  for (; length >= 0x80; length >>= 7) Put(static_cast<std::uint8_t>(length | 0x80));
  Put(static_cast<std::uint8_t>(length));
  m_kBytes.bytes(strText);
  return *this;
}

// Puts eType out at its own width, so GameDataType has to stay four bytes wide to match the Int32
// declared before it.
void Writer::WriteType(GameDataType eType) {
  Header();
  Put(Record::SystemClass).Put(kRootID).Text(kInt32Class).Put(std::int32_t{1}).Text("m_value");
  Put(MemberType::Primitive).Put(Primitive::Int32).Put(eType).Put(Record::End);
}

void Writer::Pairs(const DataTableBase& kTable, const engine::Field& kID) {
  const std::string pairName = GenericName("KeyValuePair`2", true);
  Put(Record::Array).Put(kPairsID).Put(std::uint8_t{0}).Put(std::int32_t{1});
  Put(static_cast<std::int32_t>(kTable.Size())).Put(MemberType::SystemClass).Text(pairName);
  for (std::size_t i = 0; i < kTable.Size(); ++i) {
    // Pairs and rows take turns: pair 0 is 4 and its row 5, pair 1 is 6 and its row 7. Pairs are
    // written with the sign turned, as -4 and -6.
    const std::int32_t id = kFirstPairID + 2 * static_cast<std::int32_t>(i);
    if (i == 0) {
      Put(Record::SystemClass).Put(-id).Text(pairName).Put(std::int32_t{2}).Text("key").Text("value");
      Put(MemberType::Primitive).Put(MemberType::Object).Put(Primitive::Int64);
    } else {
      // Names the first pair, -4, whose layout holds for all.
      Put(Record::ClassWithId).Put(-id).Put(-kFirstPairID);
    }
    // The ID column has 32 bits but the key is an Int64, so it is widened.
    Put(std::int64_t{*static_cast<const std::int32_t*>(kID.in(kTable.RowAt(i)))});
    Put(Record::Reference).Put(id + 1);
  }
}

// Follows the order that ReadLayout needs: all names, all types, then the kind of each number.
// Text has no such extra byte.
void Writer::RowLayout(const DataTableInfo& kInfo) {
  const auto& columns = kInfo.columns().fields();
  Text(kInfo.strName).Put(static_cast<std::int32_t>(columns.size()));
  for (const engine::Field& column : columns) Text(column.name);
  for (const engine::Field& column : columns) {
    Put(column.type->kind == engine::ValueKind::Text ? MemberType::Text : MemberType::Primitive);
  }
  for (const engine::Field& column : columns) {
    if (column.type->kind == engine::ValueKind::Int) Put(Primitive::Int32);
    if (column.type->kind == engine::ValueKind::Float) Put(Primitive::Single);
  }
  Put(kLibraryID);
}

void Writer::TextValue(const std::string& strText) {
  if (strText.empty()) {
    Put(Record::Null);
  } else if (const auto [known, isNew] = m_dicText.try_emplace(strText, m_iNextTextID); isNew) {
    // The number is used up only by a new text; try_emplace leaves the entry of a known one alone.
    Put(Record::Text).Put(m_iNextTextID++).Text(strText);
  } else {
    Put(Record::Reference).Put(known->second);
  }
}

void Writer::Value(const engine::Field& kField, const void* kRow) {
  const void* value = kField.in(kRow);
  if (kField.type->kind == engine::ValueKind::Text) return TextValue(*static_cast<const std::string*>(value));
  // Numbers go out as they lie in memory, in the size that the column's type gives.
  m_kBytes.bytes({static_cast<const char*>(value), kField.type->size});
}

void Writer::WriteRows(const DataTableBase& kTable, const DataTableInfo& kInfo) {
  const auto count = static_cast<std::int32_t>(kTable.Size());
  const std::string comparer = GenericName("GenericEqualityComparer`1", false);
  Header();
  Put(Record::SystemClass).Put(kRootID).Text(GenericName("Dictionary`2", true)).Put(std::int32_t{4});
  Text("Version").Text("Comparer").Text("HashSize").Text(kPairsMember);
  Put(MemberType::Primitive).Put(MemberType::SystemClass).Put(MemberType::Primitive).Put(MemberType::SystemClass);
  Put(Primitive::Int32).Text(comparer).Put(Primitive::Int32).Text(GenericName("KeyValuePair`2", true) + "[]");
  Put(count).Put(Record::Reference).Put(kComparerID).Put(count).Put(Record::Reference).Put(kPairsID);
  Put(Record::SystemClass).Put(kComparerID).Text(comparer).Put(std::int32_t{0});
  // Every row type must describe a column named "ID", as the result is used without a check.
  Pairs(kTable, *kInfo.columns().findField("ID"));

  // Text ids start behind those of pairs and rows. Three rows use 4 to 9, so the first text is 10.
  m_iNextTextID = kFirstPairID + 2 * count;
  Put(Record::Library).Put(kLibraryID).Text(kLibraryName);
  for (std::int32_t i = 0; i < count; ++i) {
    const std::int32_t id = kFirstPairID + 2 * i + 1;
    // Only the first row, object 5, carries the layout, so an empty table has none.
    if (i == 0) {
      Put(Record::Class).Put(id);
      RowLayout(kInfo);
    } else {
      Put(Record::ClassWithId).Put(id).Put(kFirstPairID + 1);
    }
    const void* row = kTable.RowAt(static_cast<std::size_t>(i));
    for (const engine::Field& column : kInfo.columns().fields()) Value(column, row);
  }
  Put(Record::End);
}

}  // namespace

// The table's type must be one of the published ones, since its entry is used without a check for
// null.
std::string WriteDataTable(const DataTableBase& kTable) {
  Writer writer;
  writer.WriteType(kTable.Type());
  writer.WriteRows(kTable, *FindDataTableInfo(kTable.Type()));
  return writer.Take();
}

}  // namespace client
