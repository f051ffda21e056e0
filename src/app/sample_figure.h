#pragma once

#include <cstdint>
#include <string>

#include "engine/scene/component.h"

namespace engine {
class Description;
}

namespace client {

// Dresses the avatar on its object in one of the ready-made looks and has it do something, for scenes
// that show what there is.
class SampleFigure : public engine::Component {
 public:
  static void describe(engine::Description& d);
  void onStart() override;

 private:
  std::int32_t look_ = 0;
  std::int32_t item_ = 0;  // in its left hand; 0: nothing
  std::string animation_;
};

}  // namespace client
