#pragma once

#include <cstddef>
#include <cstdint>
#include <memory>
#include <span>
#include <string_view>
#include <utility>
#include <vector>

#include "tables/game_data_type.h"
#include "tables/id_index.h"

namespace engine {
class Description;
class Json;
}  // namespace engine

namespace client {

// One table, whatever its rows: the reader and the writer of the published files work on this.
class DataTableBase {
 public:
  virtual ~DataTableBase() = default;

  virtual GameDataType Type() const = 0;
  virtual std::size_t Size() const = 0;
  virtual const void* RowAt(std::size_t uPlace) const = 0;
  void* RowToFill(std::size_t uPlace) { return const_cast<void*>(std::as_const(*this).RowAt(uPlace)); }
  // Empty rows under these ids, to be filled; false when an id comes twice.
  bool Create(std::span<const std::int64_t> listID);

 protected:
  virtual void Resize(std::size_t uCount) = 0;

  IdIndex m_kIndex;
};

// Rows in the order of their file, found by id. Walks like a list of rows.
template <class Row>
class DataTable final : public DataTableBase {
 public:
  const Row* Find(std::int64_t lID) const {
    const std::uint32_t place = m_kIndex.Find(lID);
    return place != IdIndex::kNone ? &m_listRow[place] : nullptr;
  }
  auto begin() const { return m_listRow.begin(); }
  auto end() const { return m_listRow.end(); }

  GameDataType Type() const override { return Row::kType; }
  std::size_t Size() const override { return m_listRow.size(); }
  const void* RowAt(std::size_t uPlace) const override { return &m_listRow[uPlace]; }

 private:
  void Resize(std::size_t uCount) override { m_listRow.resize(uCount); }

  std::vector<Row> m_listRow;
};

// What the nine tables differ in.
struct DataTableInfo {
  std::string_view strName;  // the class of the rows and the name of the file: "Data_Item"
  const engine::Description& (*columns)();
  std::unique_ptr<DataTableBase> (*create)();
  void (*readRow)(void* kRow, const engine::Json& kObject, std::string_view strPlace);  // for tables written by hand
};

// None for a number outside the published tables.
const DataTableInfo* FindDataTableInfo(GameDataType eType);

}  // namespace client
