/*
 * Keeps avatar records in a row with an index on the present one; Undo and Redo only move the
 * index.
 */
#include "avatar/creation/custom_history.h"

namespace client {

bool CustomHistory::Add(const MMOUserCustomData& kRecord) {
  if (Current() && *Current() == kRecord) return false;
  m_listRecord.resize(static_cast<std::size_t>(m_iIndex + 1));
  m_listRecord.push_back(kRecord);
  ++m_iIndex;
  // Index 20 means 21 records; dropping the oldest leaves 20 with the index at 19.
  if (m_iIndex == MAX_UNDO) {
    m_listRecord.erase(m_listRecord.begin());
    --m_iIndex;
  }
  return true;
}

bool CustomHistory::Undo() {
  if (!CanUndo()) return false;
  --m_iIndex;
  return true;
}

bool CustomHistory::Redo() {
  if (!CanRedo()) return false;
  ++m_iIndex;
  return true;
}

}  // namespace client
