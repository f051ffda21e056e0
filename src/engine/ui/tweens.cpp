/*
 * Connects three float tweens to what they move: opacity, width and fill share. Each reads and
 * writes through a component on the tween's own object; where that isn't there, reading gives a
 * fixed number and writing does nothing.
 */
#include "engine/ui/tweens.h"

#include <cmath>

#include "engine/ui/panel.h"
#include "engine/ui/sprite_widget.h"

namespace engine {

// A panel wins over a widget, and the find is kept for later calls.
bool TweenAlpha::find() const {
  if (panel_ || widget_) return true;
  panel_ = object().get<Panel>();
  if (!panel_) widget_ = object().get<Widget>();
  return panel_ || widget_;
}

float TweenAlpha::value() const {
  if (!find()) return 1;
  return panel_ ? panel_->alpha() : widget_->alpha();
}

void TweenAlpha::setValue(const float& value) {
  if (!find()) return;
  if (panel_) {
    panel_->setAlpha(value);
  } else {
    widget_->setAlpha(value);
  }
}

float TweenWidth::value() const {
  const Widget* widget = object().get<Widget>();
  return widget ? widget->size().x : 0;
}

void TweenWidth::setValue(const float& value) {
  // setSize() rounds down, so a width of 99.7 would become 99 without this rounding, not 100.
  if (Widget* widget = object().get<Widget>()) widget->setSize({std::round(value), widget->size().y});
}

float TweenFill::value() const {
  const SpriteWidget* sprite = object().get<SpriteWidget>();
  return sprite ? sprite->fillAmount() : 0;
}

void TweenFill::setValue(const float& value) {
  if (SpriteWidget* sprite = object().get<SpriteWidget>()) sprite->setFillAmount(value);
}

}  // namespace engine
