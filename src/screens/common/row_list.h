#pragma once

#include <algorithm>
#include <cstddef>
#include <vector>

#include "engine/scene/scene_object.h"

namespace client {

// What lists of all kinds of rows have in common.
class RowListBase {
 public:
  // The rows stand below an object with a grid or a table, which may lie in a scrolled view.
  void Create(const engine::Ref<engine::SceneObject>& objResource, engine::SceneObject* kParent);

  void Layout() const;  // after a row has come, gone or changed its size
  // Shows the beginning. What fits into the view may stand in its middle.
  enum class Fitting { AtStart, Centered };
  void ScrollToStart(Fitting eFitting = Fitting::AtStart) const;

 protected:
  engine::SceneObject* Place();
  engine::Ref<engine::SceneObject> m_objResource, m_kParent;
};

// A list with a row for each entry, all copies of one template. Rows are kept and filled again, so fill all of a row,
// its marks too, and let an answer that comes late look whether the row still shows what it was asked for.
template <class Row>
class RowList : public RowListBase {
 public:
  // fill(row, index) for each of the first so many; the others hide.
  template <class Fill>
  void Show(std::size_t uCount, Fill&& fill) {
    while (m_listRow.size() < uCount) {
      engine::SceneObject* object = Place();
      Row* row = object ? object->template get<Row>() : nullptr;
      if (row == nullptr) break;  // a template without rows
      m_listRow.emplace_back(row);
    }
    for (std::size_t i = 0; i < m_listRow.size(); ++i) {
      Row* row = m_listRow[i].get();
      if (row == nullptr) continue;
      row->object().setActive(i < uCount);
      if (i < uCount) fill(*row, i);
    }
    m_uCount = std::min(uCount, m_listRow.size());
    Layout();
  }

  std::size_t Count() const { return m_uCount; }
  Row* At(std::size_t uIndex) const { return uIndex < m_uCount ? m_listRow[uIndex].get() : nullptr; }
  // The first shown row of which this is true; none without one.
  template <class Condition>
  Row* Find(Condition&& condition) const {
    for (std::size_t i = 0; i < m_uCount; ++i) {
      Row* row = m_listRow[i].get();
      if (row && row->object().activeSelf() && condition(*row)) return row;
    }
    return nullptr;
  }
  // One entry has gone; the list isn't shown anew.
  void Hide(Row& row) {
    row.object().setActive(false);
    Layout();
  }

 private:
  std::vector<engine::Ref<Row>> m_listRow;
  std::size_t m_uCount = 0;
};

}  // namespace client
