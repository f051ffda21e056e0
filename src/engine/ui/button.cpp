/*
 * Pointer calls set the flags over_ and pressed_, and show() turns these into a colour for the
 * face, so a change of state is seen only once show() has run. Events go out through raise(),
 * which makes this button the current one while its handlers run.
 */
#include "engine/ui/button.h"

#include "engine/scene/description.h"
#include "engine/scene/world.h"
#include "engine/ui/sprite_widget.h"
#include "engine/ui/touch_area.h"

namespace engine {
namespace {

Ref<Button>& currentButton() {
  static Ref<Button> button;
  return button;
}

}  // namespace

Button* Button::current() { return currentButton().get(); }

void Button::describe(Description& d) {
  d.field("onClick", &Button::onClicked).field("onPress", &Button::onPressed).field("onRelease", &Button::onReleased);
  d.field("face", &Button::face_).field("looksDisabled", &Button::looksDisabled_);
  d.field("normal", &Button::normal_).field("hover", &Button::hover_);
  d.field("pressed", &Button::pressedColor_).field("disabled", &Button::disabled_);
}

void Button::onCreate() {
  object().getOrAdd<TouchArea>();
  if (!face_) face_ = object().get<Widget>();
  // Only the value is taken over and chosen stays false. It must happen before show(), which would
  // otherwise paint the face with the default colour.
  if (face_ && !normal_.chosen) normal_.value = face_->color();
  show();
}

void Button::onEnable() { show(); }

void Button::onDisable() {
  over_ = pressed_ = false;
  // Only a button that is switched off looks so, not one whose window closes.
  if (!enabled()) show();
}

void Button::setLooksDisabled(bool looksDisabled) {
  looksDisabled_ = looksDisabled;
  show();
}

void Button::setNormalColor(const Color& color) {
  normal_ = color;
  show();
}

StyleColor Button::unchosen() {
  StyleColor color;
  color.chosen = false;
  return color;
}

// Disabled wins over pressed, and pressed over hover. Without a colour of its own a state shades
// the normal one: a red of 0.5 becomes 0.47 when pressed and 0.525 under the mouse, while alpha
// stays.
Color Button::tint() const {
  const Color& n = normal_.value;
  const auto derived = [&n](const StyleColor& own, float shade) {
    return own.chosen ? own.value : Color{n.r * shade, n.g * shade, n.b * shade, n.a};
  };
  if (looksDisabled()) return disabled_.chosen ? disabled_.value : n;
  if (pressed_) return derived(pressedColor_, 0.94f);
  return over_ ? derived(hover_, 1.05f) : n;
}

void Button::show() {
  if (!face_) return;
  face_->setColor(tint());
  if (auto* sprite = dynamic_cast<SpriteWidget*>(face_.get()))
    sprite->setPushed(pressed_, looksDisabled() && !disabled_.chosen);
}

void Button::raise(SceneEvent& event) {
  // Kept and put back, so that a handler which raises another button's event finds current()
  // unchanged afterwards.
  const Ref<Button> before = currentButton();
  currentButton() = this;
  event.invoke(*this);
  currentButton() = before;
}

void Button::onHover(const Pointer&, bool over) {
  over_ = over;
  show();
}

void Button::onPress(const Pointer&) {
  pressed_ = true;
  show();
  raise(onPressed);
}

void Button::onRelease(const Pointer&) {
  // Before the event, so that its handlers already see pressed() as false.
  onForsake();
  raise(onReleased);
}

void Button::onForsake() {
  pressed_ = false;
  show();
}

void Button::onClick(const Pointer&) { raise(onClicked); }

}  // namespace engine
