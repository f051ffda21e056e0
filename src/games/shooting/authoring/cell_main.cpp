/*
 * Keeps the cells below one object in order of their distance and rescales those distances
 * together. Its operations start from GetSorted, so an inactive cell is neither moved nor
 * stretched.
 */
#include "games/shooting/authoring/cell_main.h"

#include <algorithm>

#include "engine/scene/description.h"

namespace client {

void CellMain::describe(engine::Description& d) { d.field("m_fLastScale", &CellMain::m_fLastScale); }

std::vector<CellObject*> CellMain::GetSorted() const {
  std::vector<CellObject*> cells;
  for (const auto& child : object().children()) {
    CellObject* cell = child->activeSelf() ? child->get<CellObject>() : nullptr;
    if (cell) cells.push_back(cell);
  }
  // Stable, so that cells at the same distance keep the order they have as children.
  std::ranges::stable_sort(cells, {}, &CellObject::m_iValidDistance);
  return cells;
}

void CellMain::Sort() {
  int place = 0;
  for (const CellObject* cell : GetSorted()) cell->object().setSiblingIndex(place++);
}

void CellMain::LineUp() {
  for (CellObject* cell : GetSorted()) cell->Place();
  Sort();
}

void CellMain::ChangeScale(float fScale) {
  if (fScale == m_fLastScale) return;
  // Distances are already stretched by the last scale, so only the ratio is applied: from 1.5 to 3
  // doubles them.
  for (CellObject* cell : GetSorted()) cell->Stretch(fScale / m_fLastScale);
  m_fLastScale = fScale;
  LineUp();
}

void CellMain::onFrame() {
  const std::size_t count = GetSorted().size();
  if (count == m_iCount) return;
  m_iCount = count;
  Sort();
}

}  // namespace client
