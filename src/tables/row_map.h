#pragma once

#include <cstddef>
#include <unordered_map>
#include <utility>
#include <vector>

namespace client {

// Rows by key that are walked in the order in which their keys first came.
template <class Key, class Row>
class RowMap {
 public:
  // A later row replaces an earlier one with the same key; false then.
  bool Set(const Key& kKey, Row kRow) {
    const auto [place, isNew] = m_dicPlace.try_emplace(kKey, m_listRow.size());
    if (isNew) {
      m_listRow.push_back(std::move(kRow));
    } else {
      m_listRow[place->second] = std::move(kRow);
    }
    return isNew;
  }
  const Row* Find(const Key& kKey) const {
    const auto place = m_dicPlace.find(kKey);
    return place != m_dicPlace.end() ? &m_listRow[place->second] : nullptr;
  }
  Row* Find(const Key& kKey) { return const_cast<Row*>(std::as_const(*this).Find(kKey)); }

  std::size_t size() const { return m_listRow.size(); }
  bool empty() const { return m_listRow.empty(); }
  auto begin() const { return m_listRow.begin(); }
  auto end() const { return m_listRow.end(); }

 private:
  std::vector<Row> m_listRow;
  std::unordered_map<Key, std::size_t> m_dicPlace;
};

}  // namespace client
