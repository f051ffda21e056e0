#pragma once

#include "engine/core/math.h"
#include "engine/scene/component.h"
#include "engine/scene/routine.h"

namespace engine {
class Description;
class ProgressBar;
class SpriteWidget;
}  // namespace engine

namespace client {

// Lets the bar on its object glide to its new value.
class UISmoothProgress : public engine::Component {
 public:
  void SetValue(float fValue, bool bImmediate);
  float GetValue() const;
  void SetColor(const engine::Color& color);

  static void describe(engine::Description& d);
  void onCreate() override;

 private:
  engine::Routine MoveTo(float fValue);

  float speed = 1;  // of the whole bar a second
  engine::Ref<engine::ProgressBar> m_kProgress;
  engine::Ref<engine::SpriteWidget> m_kForegroundSprite;
  engine::RoutineHandle m_kMove;
};

}  // namespace client
