#pragma once

#include "engine/core/math.h"
#include "engine/scene/component.h"

namespace engine {
class Panel;
}

namespace client {

// Opens the scrolled panel on its object where the last one was left.
class ScrollViewKeeper : public engine::Component {
 public:
  void onCreate() override;
  void onFrame() override;

 private:
  inline static engine::Vec3 ms_vSavePos{0};
  inline static engine::Vec2 ms_vSaveOffset{0};

  engine::Ref<engine::Panel> m_kPanel;
};

}  // namespace client
