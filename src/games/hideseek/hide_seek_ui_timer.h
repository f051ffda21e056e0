#pragma once

#include "engine/scene/component.h"
#include "foundation/callbacks.h"
#include "foundation/one_routine.h"
#include "foundation/time_helper.h"

namespace engine {
class Description;
class Label;
class ProgressBar;
class Tween;
}  // namespace engine

namespace client {

// Counts the seconds of a phase down, in real time.
class HideSeekUITimer : public engine::Component {
 public:
  static void describe(engine::Description& d);

  void SetTimer(float fSeconds, CommonCallBack funcOnFinish);  // goes on showing 0
  void StopTimer();                                            // without the callback
  void Pause() { m_kTimer.Stop(); }

  void onCreate() override;

 private:
  engine::Routine ProcessTimer(float fSeconds, CommonCallBack funcOnFinish);
  void Show(float fLeft, float fSeconds);

  engine::Ref<engine::SceneObject> m_objBody;
  engine::Ref<engine::ProgressBar> m_progress;
  engine::Ref<engine::Label> m_labelTimer;
  engine::Ref<engine::Tween> m_tweenLabelTimer;  // the last seconds beat
  int m_iLastSecond = 0;
  TimeHelperReal m_kTimer{true};
  OneRoutine m_processTimer;
};

}  // namespace client
