#pragma once

#include "engine/scene/scene_object.h"
#include "engine/ui/tween.h"

namespace engine {

class Panel;
class SpriteWidget;
class Widget;

// A tween between two values of a type.
template <class V>
class ValueTween : public Tween {
 public:
  V from{};
  V to{};

  virtual V value() const = 0;  // the present one
  virtual void setValue(const V& value) = 0;

 protected:
  static void describeEnds(Description& d) {
    Tween::describe(d);
    d.field("from", &ValueTween::from).field("to", &ValueTween::to);
  }
  void apply(float factor, bool) override { setValue(from + (to - from) * factor); }
};

class TweenPosition : public ValueTween<Vec3> {
 public:
  Vec3 value() const override { return object().localPosition(); }
  void setValue(const Vec3& value) override { object().setLocalPosition(value); }
  static void describe(Description& d) { describeEnds(d); }
};

class TweenScale : public ValueTween<Vec3> {
 public:
  Vec3 value() const override { return object().localScale(); }
  void setValue(const Vec3& value) override { object().setLocalScale(value); }
  static void describe(Description& d) { describeEnds(d); }
};

class TweenRotation : public ValueTween<Vec3> {
 public:
  Vec3 value() const override { return object().localEuler(); }
  void setValue(const Vec3& value) override { object().setLocalEuler(value); }
  static void describe(Description& d) { describeEnds(d); }
};

// Of the panel on its object, else of its widget.
class TweenAlpha : public ValueTween<float> {
 public:
  float value() const override;
  void setValue(const float& value) override;
  static void describe(Description& d) { describeEnds(d); }

 private:
  mutable Ref<Panel> panel_;
  mutable Ref<Widget> widget_;
  bool find() const;
};

class TweenWidth : public ValueTween<float> {
 public:
  float value() const override;
  void setValue(const float& value) override;  // whole units
  static void describe(Description& d) { describeEnds(d); }
};

class TweenFill : public ValueTween<float> {
 public:
  float value() const override;
  void setValue(const float& value) override;
  static void describe(Description& d) { describeEnds(d); }
};

// Leads an object's value from what it is to a goal, with the tween of that kind on it or a new one.
// Without a duration it is there at once.
template <class T, class V>
T* startTween(SceneObject& object, float duration, const V& to) {
  T* tween = object.get<T>();
  if (tween == nullptr) tween = object.add<T>();
  tween->from = tween->value();
  tween->to = to;
  tween->setDuration(duration);
  tween->play(true);
  tween->rewind();
  if (duration <= 0) {
    tween->sample(1, true);
    tween->setEnabled(false);
  }
  return tween;
}

}  // namespace engine
