#pragma once

#include <functional>

#include "engine/scene/component.h"
#include "foundation/time_helper.h"

namespace client {

class Advertisements;

// Shows a video that is worth something when it is watched to its end. What isn't there within some seconds is given
// up.
class RewardVideo : public engine::Component {
 public:
  enum class eEnd { Missing, Closed, Rewarded };
  using OnEnd = std::function<void(eEnd)>;

  // Nothing while another one is being shown. Without adverts nothing happens, either. Whoever wants another one after
  // this lets it be loaded.
  void Watch(OnEnd funcEnd);

  void onDisable() override;
  void onPause(bool bPause) override;

 private:
  engine::Routine Process(OnEnd funcEnd);
  engine::Routine WaitFor(bool (*funcDone)(const Advertisements&));
  void ShowBusy(bool bBusy);

  bool m_bWatching = false;
  bool m_bBusy = false;
  TimeHelperReal m_kWaited{true};
};

}  // namespace client
