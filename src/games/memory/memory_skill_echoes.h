#pragma once

#include <algorithm>
#include <cstddef>
#include <limits>
#include <optional>
#include <vector>

namespace client {

// The damages of a turn's skills as the acting device has computed them. They come before or after this device gets
// that far, and perhaps twice.
class MemorySkillEchoes {
 public:
  void Add(float fDamage) {
    if (m_listDamage.size() < kMost) m_listDamage.push_back(fDamage);
  }

  // The damage for the skill that is used now. If the damage that this device expects has come, it is that one. Else it
  // is another one, but not the one that was taken last: that may have come twice.
  std::optional<float> Take(float fExpected) {
    auto found = std::find(m_listDamage.begin(), m_listDamage.end(), fExpected);
    if (found == m_listDamage.end()) {
      found = std::find_if(m_listDamage.begin(), m_listDamage.end(), [this](float f) { return f != m_fTaken; });
    }
    if (found == m_listDamage.end()) return {};
    m_fTaken = *found;
    m_listDamage.erase(found);
    return m_fTaken;
  }

 private:
  static constexpr std::size_t kMost = 8;  // more than any turn has
  std::vector<float> m_listDamage;
  float m_fTaken = std::numeric_limits<float>::quiet_NaN();
};

}  // namespace client
