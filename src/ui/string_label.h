#pragma once

#include <cstdint>

#include "engine/scene/component.h"

namespace engine {
class Description;
}

namespace client {

// Gives the label on its object a text of the string table, for captions that no code sets.
class StringLabel : public engine::Component {
 public:
  static void describe(engine::Description& d);
  void onEnable() override;

 private:
  std::int64_t id = 0;
};

}  // namespace client
