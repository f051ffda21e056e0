#pragma once

#include <cstddef>
#include <vector>

#include "engine/scene/component.h"
#include "foundation/effects/fx_param_ani_data.h"
#include "foundation/time_helper.h"

namespace client {

// A pooled effect that moves material values, scales and line widths through timed steps and then
// goes back to its pool.
class FXParamAnim : public engine::Component {
 public:
  static void describe(engine::Description& d);
  void Play();
  void onFrame() override;

 private:
  void NextStep();

  std::vector<FxParamAniData> sequences;
  std::size_t m_iSequence = 0;
  TimeHelper m_kTimer{true};
  bool m_bPlay = false;
};

}  // namespace client
