#pragma once

#include <vector>

#include "engine/core/ref.h"

namespace engine {
class SceneObject;
class Widget;
class World;
}  // namespace engine

namespace client {

// A sign isn't there while it would cover the face of the avatar that the camera follows. It needs a panel of its own:
// what shares one with others stays. Part of a component.
class SignFade {
 public:
  void SetSign(const engine::SceneObject& kSign);  // once all of it is there
  bool HasSign() const { return !m_listWidget.empty(); }
  void Process(engine::World& kWorld);
  bool IsThere() const { return m_fAlpha >= 0.5f; }

 private:
  bool HidesFace(engine::World& kWorld) const;

  std::vector<engine::Ref<engine::Widget>> m_listWidget;
  float m_fAlpha = 1;
};

}  // namespace client
