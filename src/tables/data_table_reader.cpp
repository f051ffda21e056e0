/*
 * Turns the bytes of a published table file into typed rows. The file holds two streams one after
 * the other, first the number of the table and then a dictionary of its rows, and one Reader walks
 * through both with a single cursor. The dictionary comes as a list of pairs that only refer to
 * their rows, so the ids and empty rows are made first and the row objects fill them later. Errors
 * gather in the cursor, and a table is handed out only if it is still well at the end.
 */
#include <cstdint>
#include <cstring>
#include <optional>
#include <span>
#include <utility>
#include <vector>

#include "engine/scene/description.h"
#include "tables/data_table_file.h"
#include "tables/id_index.h"
#include "tables/object_stream_cursor.h"

namespace client {
namespace {

using namespace object_stream;

struct Member {
  std::string_view strName;
  MemberType eType = MemberType::Primitive;
  Primitive ePrimitive = Primitive::Int32;
  const engine::Field* kField = nullptr;  // the column of the row that it fills, if any
};

// A class describes its members once, at its first object; later objects name that object's id to
// reuse the layout. The names are views, so the text behind them must outlive the layout.
struct ClassLayout {
  std::int32_t iObjectID;
  std::string_view strName;
  std::vector<Member> listMember;
};

// Reads only the objects that a table is made of, each in its place; anything else fails the file.
class Reader {
 public:
  explicit Reader(std::string_view strBytes) : m_kCursor(strBytes) {}

  GameDataType ReadType();
  std::unique_ptr<DataTableBase> ReadRows(const DataTableInfo& kInfo);
  std::string Error() const { return m_kCursor.Error(); }

 private:
  void ReadHeader();
  std::optional<ClassLayout> ReadLayout(bool bSystemClass);
  const ClassLayout* FindLayout(std::int32_t iObjectID);

  std::int32_t ReadDictionary();
  void ReadPairs(DataTableBase& kTable);
  const ClassLayout* ReadPairLayout(Record eRecord);
  bool ReadRowObject(Record eRecord, const DataTableInfo& kInfo, DataTableBase& kTable);
  bool BindColumns(ClassLayout& kLayout, const DataTableInfo& kInfo);
  void ReadMember(const Member& kMember, void* kRow);
  std::string_view ReadTextValue();

  Cursor m_kCursor;
  // Holds the layouts of pairs and rows alike. Adding one may move the others, so a pointer into
  // this list is good only until the next push_back.
  std::vector<ClassLayout> m_listLayout;
  IdIndex m_kRowPlace;  // of each row object that the dictionary names
  // One flag for each row of the table, so that a row object can't fill the same row twice.
  std::vector<bool> m_listFilled;
  // Finds the place in m_listText by the object id of a text, for the references that repeat it.
  IdIndex m_kTextPlace;
  std::vector<std::string_view> m_listText;
};

// Runs once for each of the two streams, since both begin with a header of their own.
void Reader::ReadHeader() {
  if (!m_kCursor.Expect(Record::Header, "stream header")) return;
  // One read of eight bytes skips two ids of four bytes each.
  m_kCursor.Read<std::int64_t>();  // ids of the root and of a header that tables don't have
  const auto major = m_kCursor.Read<std::int32_t>();
  const auto minor = m_kCursor.Read<std::int32_t>();
  if (major != 1 || minor != 0) m_kCursor.Fail("unknown version of the stream");
}

// The stream keeps all names together, then all types, then the extra data of those types that
// have some. That is why the members are walked three times, and the loops can't be merged.
std::optional<ClassLayout> Reader::ReadLayout(bool bSystemClass) {
  ClassLayout layout{m_kCursor.Read<std::int32_t>(), m_kCursor.Text(), {}};
  const auto count = m_kCursor.Read<std::int32_t>();
  // Every member takes at least a byte, so a count above the bytes left must be wrong. It is
  // refused before resize, which would otherwise ask for memory by a number that the file made up.
  if (count < 0 || static_cast<std::size_t>(count) > m_kCursor.Left()) m_kCursor.Fail("wrong count of members");
  if (!m_kCursor.Ok()) return {};
  layout.listMember.resize(static_cast<std::size_t>(count));
  for (Member& member : layout.listMember) member.strName = m_kCursor.Text();
  for (Member& member : layout.listMember) member.eType = static_cast<MemberType>(m_kCursor.Read<std::uint8_t>());
  for (Member& member : layout.listMember) {
    switch (member.eType) {
      case MemberType::Primitive:
        member.ePrimitive = static_cast<Primitive>(m_kCursor.Read<std::uint8_t>());
        break;
      case MemberType::Text:
      case MemberType::Object:
        break;
      // The class names and library ids of members aren't used, but they must be read to bring the
      // cursor to the next member.
      case MemberType::SystemClass:
        m_kCursor.Text();
        break;
      case MemberType::Class:
        m_kCursor.Text();
        m_kCursor.Read<std::int32_t>();
        break;
      default:
        m_kCursor.Fail("a member of an unexpected type");
    }
  }
  if (!bSystemClass) m_kCursor.Read<std::int32_t>();  // the library, checked where it is named
  if (!m_kCursor.Ok()) return {};
  return layout;
}

// Answers the layout whose first object had this id. The caller has to check that it is of the
// class it wants.
const ClassLayout* Reader::FindLayout(std::int32_t iObjectID) {
  for (const ClassLayout& layout : m_listLayout) {
    if (layout.iObjectID == iObjectID) return &layout;
  }
  m_kCursor.Fail("an object of an unknown class");
  return nullptr;
}

// Takes the number either as a bare Int32 or as an object with a single Int32 member, which may
// have its library named before it. In each of these forms the value itself comes next, so one
// read after the branches serves them all.
GameDataType Reader::ReadType() {
  ReadHeader();
  Record record = m_kCursor.NextRecord();
  if (record == Record::Library) {
    m_kCursor.Read<std::int32_t>();
    m_kCursor.Text();
    record = m_kCursor.NextRecord();
  }
  if (record == Record::PrimitiveTyped) {
    if (static_cast<Primitive>(m_kCursor.Read<std::uint8_t>()) != Primitive::Int32) m_kCursor.Fail("no table type");
  } else if (record == Record::SystemClass || record == Record::Class) {
    const auto layout = ReadLayout(record == Record::SystemClass);
    const bool fits = layout && (layout->strName == kInt32Class || layout->strName == kTypeClass) &&
                      layout->listMember.size() == 1 && layout->listMember[0].eType == MemberType::Primitive &&
                      layout->listMember[0].ePrimitive == Primitive::Int32;
    if (!fits) m_kCursor.Fail("no table type");
  } else {
    m_kCursor.Fail("no table type");
  }
  const auto type = m_kCursor.Read<std::int32_t>();
  // The End record must be consumed here, because the header of the second stream follows
  // directly.
  m_kCursor.Expect(Record::End, "end of the table type");
  return m_kCursor.Ok() ? static_cast<GameDataType>(type) : GameDataType::GAMEDATA_TYPE_NONE;
}

// Answers the id of the list of pairs; 0 for an empty dictionary, which may lack it.
std::int32_t Reader::ReadDictionary() {
  if (!m_kCursor.Expect(Record::SystemClass, "dictionary")) return 0;
  const auto layout = ReadLayout(true);
  if (!layout || !layout->strName.starts_with(kDictionaryClass)) return m_kCursor.Fail("no dictionary of rows");
  // Stays 0 if no member refers to a list of pairs.
  std::int32_t pairs = 0;
  // The values follow in the order of the layout. Of the references only the one called
  // kPairsMember is kept; in a file from WriteDataTable the comparer is object 2 and the pairs are
  // object 3, so the answer is 3.
  for (const Member& member : layout->listMember) {
    if (member.eType == MemberType::Primitive) {
      if (member.ePrimitive != Primitive::Int32) m_kCursor.Fail("a dictionary of an unknown form");
      m_kCursor.Read<std::int32_t>();  // version and hash size mean nothing here
    } else if (const Record record = m_kCursor.NextRecord(); record == Record::Reference) {
      const auto id = m_kCursor.Read<std::int32_t>();
      if (member.strName == kPairsMember) pairs = id;
    } else if (record != Record::Null) {
      m_kCursor.Fail("a dictionary of an unknown form");
    }
  }
  return pairs;
}

// The first pair carries its layout along, which is checked and kept; the pairs after it are
// ClassWithId records that name it. The object id of a pair is dropped, as rows are found by their
// own ids.
const ClassLayout* Reader::ReadPairLayout(Record eRecord) {
  if (eRecord == Record::ClassWithId) {
    m_kCursor.Read<std::int32_t>();
    return FindLayout(m_kCursor.Read<std::int32_t>());
  }
  auto layout = eRecord == Record::SystemClass ? ReadLayout(true) : std::nullopt;
  const bool fits = layout && layout->strName.starts_with(kPairClass) && layout->listMember.size() == 2 &&
                    layout->listMember[0].eType == MemberType::Primitive &&
                    layout->listMember[0].ePrimitive == Primitive::Int64 &&
                    layout->listMember[1].eType == MemberType::Object;
  if (!fits) {
    m_kCursor.Fail("no pair of id and row");
    return nullptr;
  }
  m_listLayout.push_back(std::move(*layout));
  return &m_listLayout.back();
}

// Reads the ids with the references to their rows, then creates the table. The row objects
// themselves come later in the stream, and m_kRowPlace tells ReadRowObject where each belongs.
void Reader::ReadPairs(DataTableBase& kTable) {
  // The shortest pair is a ClassWithId record: 1 byte for the record, 4 and 4 for the object and
  // its class, 8 for the key, then 1 and 4 for the reference to the row. With 220 bytes left, a
  // count above 10 is refused before any memory is reserved for it.
  constexpr std::size_t kLeastPairBytes = 22;
  const auto kind = m_kCursor.Read<std::uint8_t>();
  const auto rank = m_kCursor.Read<std::int32_t>();
  const auto count = m_kCursor.Read<std::int32_t>();
  const auto element = static_cast<MemberType>(m_kCursor.Read<std::uint8_t>());
  // The name is read last in this condition because it follows the element type in the stream.
  const bool fits = kind == 0 && rank == 1 && element == MemberType::SystemClass && count >= 0 &&
                    m_kCursor.Text().starts_with(kPairClass);
  if (!fits) return void(m_kCursor.Fail("no list of rows"));
  if (static_cast<std::size_t>(count) > m_kCursor.Left() / kLeastPairBytes) {
    return void(m_kCursor.Fail("wrong count of rows"));
  }

  std::vector<std::int64_t> ids;
  ids.reserve(static_cast<std::size_t>(count));
  m_kRowPlace.Reserve(static_cast<std::size_t>(count));
  for (std::uint32_t i = 0; i < static_cast<std::uint32_t>(count); ++i) {
    const ClassLayout* layout = ReadPairLayout(m_kCursor.NextRecord());
    if (layout == nullptr || !layout->strName.starts_with(kPairClass)) {
      return void(m_kCursor.Fail("no pair of id and row"));
    }
    ids.push_back(m_kCursor.Read<std::int64_t>());
    if (!m_kCursor.Expect(Record::Reference, "row")) return;
    // Two pairs that refer to one row object would leave a place without a row, so the second is
    // refused.
    if (!m_kRowPlace.Add(m_kCursor.Read<std::int32_t>(), i)) return void(m_kCursor.Fail("a row under two ids"));
  }
  // Only a complete list of ids may create the table; the rows are still empty after this.
  if (m_kCursor.Ok() && !kTable.Create(ids)) m_kCursor.Fail("an id that comes twice");
  m_listFilled.assign(kTable.Size(), false);
}

// Columns go by their names. A newer file may have more of them; a missing one fails the table.
bool Reader::BindColumns(ClassLayout& kLayout, const DataTableInfo& kInfo) {
  if (kLayout.strName != kInfo.strName) {
    return m_kCursor.Fail("rows of class \"" + std::string(kLayout.strName) + "\" in " + std::string(kInfo.strName));
  }
  std::size_t found = 0;
  for (Member& member : kLayout.listMember) {
    const bool text = member.eType == MemberType::Text;
    const bool number = member.eType == MemberType::Primitive &&
                        (member.ePrimitive == Primitive::Int32 || member.ePrimitive == Primitive::Single);
    // A column that the row doesn't know gets null here, and ReadMember then reads its value and
    // drops it.
    member.kField = kInfo.columns().findField(member.strName);
    const engine::ValueKind kind = text                                     ? engine::ValueKind::Text
                                   : member.ePrimitive == Primitive::Single ? engine::ValueKind::Float
                                                                            : engine::ValueKind::Int;
    // Unknown columns are held to the same types, because ReadMember can only step over texts and
    // numbers of four bytes.
    if ((!text && !number) || (member.kField != nullptr && member.kField->type->kind != kind)) {
      return m_kCursor.Fail("column " + std::string(member.strName) + " is of another type");
    }
    found += member.kField != nullptr;
  }
  // Compares the columns found with those the row describes, so additional ones in the file don't
  // matter.
  return found == kInfo.columns().fields().size() || m_kCursor.Fail("a column is missing");
}

// A text is written out once and referred to after that. Each new one is kept under its id, and a
// reference can only point back to a text already read; Null stands for an empty one.
std::string_view Reader::ReadTextValue() {
  switch (m_kCursor.NextRecord()) {
    case Record::Null:
      return {};
    case Record::Text: {
      const auto id = m_kCursor.Read<std::int32_t>();
      m_listText.push_back(m_kCursor.Text());
      m_kTextPlace.Add(id, static_cast<std::uint32_t>(m_listText.size() - 1));
      return m_listText.back();
    }
    case Record::Reference: {
      const std::uint32_t place = m_kTextPlace.Find(m_kCursor.Read<std::int32_t>());
      if (place != IdIndex::kNone) return m_listText[place];
      break;
    }
    default:
      break;
  }
  m_kCursor.Fail("a text is expected");
  return {};
}

void Reader::ReadMember(const Member& kMember, void* kRow) {
  if (kMember.eType == MemberType::Text) {
    const std::string_view text = ReadTextValue();
    if (kMember.kField != nullptr) *static_cast<std::string*>(kMember.kField->in(kRow)) = text;
    return;
  }
  // BindColumns lets through only Int32 and Single beside text, both four bytes wide. The bits are
  // copied unchanged, so a float isn't converted from an integer.
  const auto bits = m_kCursor.Read<std::uint32_t>();
  if (kMember.kField != nullptr) std::memcpy(kMember.kField->in(kRow), &bits, sizeof bits);
}

// Fills the one row that the pairs assigned to this object id, whatever the order of the objects.
// The first row brings the layout, which is bound to the columns once and then serves all rows
// that name it.
bool Reader::ReadRowObject(Record eRecord, const DataTableInfo& kInfo, DataTableBase& kTable) {
  std::int32_t id = 0;
  const ClassLayout* layout = nullptr;
  if (eRecord == Record::ClassWithId) {
    id = m_kCursor.Read<std::int32_t>();
    layout = FindLayout(m_kCursor.Read<std::int32_t>());
  } else if (auto read = ReadLayout(false); read && BindColumns(*read, kInfo)) {
    id = read->iObjectID;
    // The pointer is taken after push_back, which may move the list.
    m_listLayout.push_back(std::move(*read));
    layout = &m_listLayout.back();
  }
  if (layout == nullptr) return false;
  const std::uint32_t place = m_kRowPlace.Find(id);
  // The class is compared again because a ClassWithId record could also name the layout of the
  // pairs, whose members aren't bound to columns.
  if (layout->strName != kInfo.strName || place == IdIndex::kNone || m_listFilled[place]) {
    return m_kCursor.Fail("a row that no id names");
  }
  m_listFilled[place] = true;
  void* row = kTable.RowToFill(place);
  for (const Member& member : layout->listMember) ReadMember(member, row);
  return m_kCursor.Ok();
}

// Reads the dictionary, then takes the remaining objects one by one until the End record. Anything
// that fails the cursor ends the loop, and the half-filled table is dropped.
std::unique_ptr<DataTableBase> Reader::ReadRows(const DataTableInfo& kInfo) {
  auto table = kInfo.create();
  std::size_t filled = 0;
  ReadHeader();
  const std::int32_t pairs = ReadDictionary();
  while (m_kCursor.Ok()) {
    const Record record = m_kCursor.NextRecord();
    switch (record) {
      case Record::End:
        // Each id needs its row object: three pairs with only two rows fail here.
        if (filled != table->Size()) m_kCursor.Fail("wrong count of rows");
        return m_kCursor.Ok() ? std::move(table) : nullptr;
      case Record::Library:
        m_kCursor.Read<std::int32_t>();
        if (!m_kCursor.Text().starts_with(kLibrary)) m_kCursor.Fail("rows of an unknown library");
        break;
      case Record::SystemClass:
        // The only system object accepted here is a comparer without members, so after its layout
        // there is nothing left to skip.
        if (const auto layout = ReadLayout(true);
            layout && (!layout->strName.starts_with(kComparerNamespace) || !layout->listMember.empty())) {
          m_kCursor.Fail("an unexpected object");
        }
        break;
      case Record::Array:
        // The list must be the one that the dictionary refers to, and it can't come again once
        // rows have their places.
        if (m_kCursor.Read<std::int32_t>() != pairs || m_kRowPlace.Size() > 0) m_kCursor.Fail("an unexpected list");
        ReadPairs(*table);
        break;
      case Record::Class:
      case Record::ClassWithId:
        // Adds 1 for a row read to its end and 0 for a failed one.
        filled += ReadRowObject(record, kInfo, *table);
        break;
      default:
        m_kCursor.Fail("an unexpected record");
    }
  }
  return nullptr;
}

}  // namespace

// The type has to be read first: it chooses the columns, and it leaves the cursor at the stream of
// the rows. When only the rows fail, eType keeps the type, so a caller can still tell which table
// it was.
DataTableFile ReadDataTable(std::string_view strBytes) {
  DataTableFile file;
  Reader reader(strBytes);
  file.eType = reader.ReadType();
  const DataTableInfo* info = FindDataTableInfo(file.eType);
  if (info != nullptr) {
    file.kTable = reader.ReadRows(*info);
  } else {
    file.eType = GameDataType::GAMEDATA_TYPE_NONE;
  }
  file.strError = reader.Error();
  // A number such as 10 reads well but belongs to none of the nine tables, so the reader itself
  // has no error to report.
  if (info == nullptr && file.strError.empty()) file.strError = "unknown table type";
  return file;
}

}  // namespace client
