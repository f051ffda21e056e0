#pragma once

#include "engine/core/math.h"
#include "engine/scene/component.h"

namespace engine {
class Description;
class ProgressBar;
}  // namespace engine

namespace client {

// How far a block is dug, shown where it stands.
class VoxelWorldDigProcess : public engine::Component {
 public:
  static void describe(engine::Description& d);

  void StartDigProgress(engine::Vec3 vTarget);
  void Progress(float fValue);
  void EndDigProgress();

  void onCreate() override { EndDigProgress(); }
  void onLate() override { Place(); }

 private:
  void Place();

  engine::Ref<engine::ProgressBar> m_kProgress;
  engine::Vec3 m_vecTargetWorldPos{0};
};

}  // namespace client
