#pragma once

#include <cstdint>
#include <deque>

#include "engine/core/callbacks.h"
#include "engine/ui/tween.h"

namespace engine {
class Label;
}

namespace client {

// Counts a label up to one number after the other.
class TweenCount : public engine::Tween {
 public:
  double from = 0;  // exact for any score
  double to = 0;
  engine::CallbackList<> OnCompleteEvent;  // at the end of each number's way

  void AddCount(std::int32_t iTarget);  // goes there when those before it have been reached
  void Init();                          // back to 0, with nothing waiting
  void Reset();                         // on to the next number
  static TweenCount* Begin(engine::SceneObject& kObject, float fDuration);

  std::int64_t GetValue() const;  // that is shown
  void SetValue(double fValue);
  std::int64_t GetScore() const { return static_cast<std::int64_t>(to); }

  static void describe(engine::Description& d);

 protected:
  void apply(float factor, bool finished) override;

 private:
  engine::Label* GetLabel() const;

  engine::Ref<engine::Label> uiText;  // none: the one on this object
  std::deque<std::int32_t> scoreQueue;
};

}  // namespace client
