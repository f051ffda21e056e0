#pragma once

#include <functional>

#include "engine/scene/component.h"

namespace client {

// Shows a video that is worth something when it is watched to its end. What isn't there within some seconds is given
// up.
class RewardVideo : public engine::Component {
 public:
  enum class eEnd { Missing, Refused, Closed, Rewarded };
  using OnEnd = std::function<void(eEnd)>;

  // Nothing while another one is being shown. Without adverts nothing happens, either. Whoever wants another one after
  // this lets it be loaded.
  void Watch(OnEnd funcEnd);

  void onDisable() override;

 private:
  engine::Routine Process(OnEnd funcEnd);
  engine::Routine WaitForVideo();
  void ShowBusy(bool bBusy);

  bool m_bWatching = false;
  bool m_bBusy = false;
};

}  // namespace client
