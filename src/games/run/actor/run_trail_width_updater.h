#pragma once

#include "engine/scene/component.h"

namespace engine {
class TrailRenderer;
}

namespace client {

// Keeps a trail in proportion to whom it follows.
class RunTrailWidthUpdater : public engine::Component {
 public:
  void SetScaler(engine::SceneObject& kScaler) { m_kScaler = &kScaler; }
  void UpdateWidth() const;

  void onCreate() override;
  void onFrame() override { UpdateWidth(); }
  void onDisable() override;

 private:
  engine::Ref<engine::TrailRenderer> m_kTrail;
  engine::Ref<engine::SceneObject> m_kScaler;
  float m_fStartWidth = 0, m_fEndWidth = 0;
};

}  // namespace client
