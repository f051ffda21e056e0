#pragma once

#include <vector>

#include "records/mmo_user_custom_data.h"

namespace client {

// The last steps of an avatar's making, to go back and forth in.
class CustomHistory {
 public:
  static constexpr int MAX_UNDO = 20;

  // A record equal to the present step adds none; a new one drops what could be redone.
  bool Add(const MMOUserCustomData& kRecord);
  bool Undo();
  bool Redo();

  bool Empty() const { return m_listRecord.empty(); }
  bool CanUndo() const { return m_iIndex > 0; }
  bool CanRedo() const { return m_iIndex + 1 < static_cast<int>(m_listRecord.size()); }
  // None before the first step.
  const MMOUserCustomData* Current() const {
    return m_iIndex < 0 ? nullptr : &m_listRecord[static_cast<std::size_t>(m_iIndex)];
  }

 private:
  std::vector<MMOUserCustomData> m_listRecord;
  int m_iIndex = -1;
};

}  // namespace client
