#pragma once

#include <algorithm>
#include <vector>

namespace client {

// What lives on the field. It changes only between two game frames, so that a walk over it meets everybody once.
template <class T>
class LiveList {
 public:
  void Spawn(T& kNew) { m_listReserveSpawn.push_back(&kNew); }
  void Despawn(T& kGone) { m_listReserveDespawn.push_back(&kGone); }
  const std::vector<T*>& Get() const { return m_list; }

  void ApplyReserves() {
    m_list.insert(m_list.end(), m_listReserveSpawn.begin(), m_listReserveSpawn.end());
    m_listReserveSpawn.clear();
    for (T* gone : m_listReserveDespawn) {
      if (const auto found = std::ranges::find(m_list, gone); found != m_list.end()) m_list.erase(found);
    }
    m_listReserveDespawn.clear();
  }

 private:
  std::vector<T*> m_list, m_listReserveSpawn, m_listReserveDespawn;
};

}  // namespace client
