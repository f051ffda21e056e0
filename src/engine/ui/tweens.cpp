#include "engine/ui/tweens.h"

#include <cmath>

#include "engine/core/text.h"
#include "engine/ui/label.h"
#include "engine/ui/panel.h"
#include "engine/ui/sprite_widget.h"

namespace engine {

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
  if (Widget* widget = object().get<Widget>()) widget->setSize({std::round(value), widget->size().y});
}

float TweenHeight::value() const {
  const Widget* widget = object().get<Widget>();
  return widget ? widget->size().y : 0;
}

void TweenHeight::setValue(const float& value) {
  if (Widget* widget = object().get<Widget>()) widget->setSize({widget->size().x, std::round(value)});
}

float TweenFill::value() const {
  const SpriteWidget* sprite = object().get<SpriteWidget>();
  return sprite ? sprite->fillAmount() : 0;
}

void TweenFill::setValue(const float& value) {
  if (SpriteWidget* sprite = object().get<SpriteWidget>()) sprite->setFillAmount(value);
}

void TweenNumber::setValue(const float& value) {
  shown_ = value;
  if (Label* label = object().get<Label>()) label->setText(grouped(static_cast<std::int64_t>(value)));
}

void TweenColor::describe(Description& d) {
  Tween::describe(d);
  d.field("from", &TweenColor::from).field("to", &TweenColor::to);
}

Color TweenColor::value() const {
  const Widget* widget = object().get<Widget>();
  return widget ? widget->color() : Color();
}

void TweenColor::setValue(const Color& value) {
  if (Widget* widget = object().get<Widget>()) widget->setColor(value);
}

void TweenColor::apply(float factor, bool) { setValue(lerp(from.value, to.value, factor)); }

}  // namespace engine
