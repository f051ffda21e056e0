#pragma once

#include <functional>
#include <optional>

#include "engine/core/math.h"
#include "engine/core/ref.h"
#include "foundation/time_helper.h"

namespace engine {
class SceneObject;
}

namespace client {

using ParavolicCallbackFun = std::function<void()>;

// Carries an object along an arc.
class ParavolicMove {
 public:
  explicit ParavolicMove(engine::SceneObject& transTarget);

  // The arc's peak is rate x distance / 3 above the straight line; the speed counts along that line.
  void DoParabola(engine::Vec3 vTarget, float fRate, float fSpeed, ParavolicCallbackFun funcEnd = {});
  bool ProcessParabola();  // true while it goes on after this step
  bool GetIsEnd() const { return !m_bStartParabola; }

 private:
  engine::Ref<engine::SceneObject> m_kTarget;
  bool m_bStartParabola = false;
  engine::Vec3 m_vParabolaStartPos{0};
  engine::Vec3 m_vParabolaTargetPos{0};
  float m_fParabolicRate = 1;
  float m_fMaxParabolicTime = 0;
  float m_fParabolaDist = 0;
  TimeHelper m_kParabolaTimer{true};
  ParavolicCallbackFun m_funcEnd;
};

}  // namespace client
