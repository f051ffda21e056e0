#pragma once

#include "engine/scene/component.h"

namespace engine {
class Description;
}

namespace client {

// Stands on the scene's interface root and tells the window manager where windows belong.
class UIRootSetter : public engine::Component {
 public:
  static constexpr int kStartOrder = -50;  // others open windows at their start

  static void describe(engine::Description& d);
  void onStart() override;

 private:
  engine::Ref<engine::SceneObject> m_transContents;
};

}  // namespace client
