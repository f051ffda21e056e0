/*
 * Keeps a cell's distance, its z position and its name in agreement, frame by frame. The distance
 * is compared with its last value first, so it wins when both it and the position have changed;
 * the holder then sorts its cells again.
 */
#include "games/shooting/authoring/cell_object.h"

#include <cmath>

#include "games/shooting/authoring/cell_main.h"

namespace client {

CellMain* CellObject::GetMain() const { return object().parent() ? object().parent()->get<CellMain>() : nullptr; }

void CellObject::Stretch(float fRatio) {
  m_iValidDistance = static_cast<std::int32_t>(std::nearbyint(fRatio * static_cast<float>(m_iValidDistance)));
}

void CellObject::Place() {
  // A distance of 250 stands at z 2.5.
  object().setLocalPosition({0, 0, static_cast<float>(m_iValidDistance) * 0.01f});
  m_iLastDistance = m_iValidDistance;
  m_fLastPosition = object().localPosition().z;
}

void CellObject::onFrame() {
  KeepInStep();
  SetName();
}

void CellObject::KeepInStep() {
  const float z = object().localPosition().z;
  if (m_iValidDistance == m_iLastDistance) {
    if (z == m_fLastPosition) return;
    // The cast drops the rest: z 1.239 becomes 123, and Place then moves the cell back to 1.23.
    m_iValidDistance = static_cast<std::int32_t>(z * 100);
  }
  m_iLastDistance = m_iValidDistance;
  m_fLastPosition = z;
  if (CellMain* main = GetMain()) {
    Place();
    main->Sort();
  }
}

// Only after a change: until then the author's own name stays.
void CellObject::SetName() {
  std::string name = MakeName();
  if (name == m_strLastName) return;
  m_strLastName = name;
  object().setName(std::move(name));
}

}  // namespace client
