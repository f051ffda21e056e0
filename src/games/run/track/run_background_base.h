#pragma once

#include "engine/scene/component.h"

namespace client {

// What lies far behind a stage. It hangs on the camera, and what its parts do against the camera's way gives them
// depth.
class RunBackgroundBase : public engine::Component {
 public:
  virtual void FadeIn(bool bResetAlpha) = 0;
  virtual void FadeOut(bool bResetAlpha) = 0;  // back to its pool

  static float FadeStep(float fSpeed);  // of this frame

 protected:
  // How far the camera has come since this was first seen; the first call begins.
  float GetWay();
  void BeginWay() { m_bFirstTick = true; }
  bool IsNew() const { return m_bFirstTick; }

 private:
  float m_fStartPositionX = 0;
  bool m_bFirstTick = true;
};

}  // namespace client
