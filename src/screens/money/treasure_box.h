#pragma once

#include <cstddef>
#include <vector>

#include "engine/scene/component.h"
#include "foundation/time_helper.h"

namespace engine {
class Description;
}

namespace client {

class TreasureBoxItem;

// Has the daily box appear at one of its children, always the same one until the player has taken it.
class TreasureBox : public engine::Component {
 public:
  void CheckTreasureBox();
  void OnComplete(int iState);  // a TreasureBoxItem::eState

  static void describe(engine::Description& d);
  void onCreate() override;
  void onStart() override;
  void onFrame() override;

 private:
  void CreateTreasureBox();
  std::size_t GetPosition() const;
  void TellOfBox();  // once a day

  std::vector<engine::Ref<engine::SceneObject>> m_listPosition;
  engine::Ref<TreasureBoxItem> m_kTreasureBoxItem;
  TimeHelper m_kCheckTimer{true};
  bool m_bCheck = false;
};

}  // namespace client
