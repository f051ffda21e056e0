#pragma once

#include "engine/core/math.h"
#include "engine/scene/scene_object.h"
#include "foundation/time_helper.h"

namespace engine {
class Description;
}

namespace client {

// What swings between two places of the world, one way in 1 / Speed seconds.
class ModelSwing : public engine::Component {
 public:
  static void describe(engine::Description& d);

 protected:
  engine::Vec3 Swing();

 private:
  engine::Vec3 Up{0, 0.1f, 0};
  engine::Vec3 Down{0};
  float Speed = 1;
  TimeHelper m_kTimer{true};
  bool m_bDir = true;
};

class ModelUpDown : public ModelSwing {
 public:
  void onFrame() override { object().setPosition(Swing()); }
};

// Only the height, after whatever else moves the object.
class ModelUpDown2 : public ModelSwing {
 public:
  static constexpr int kLateOrder = 60;
  void onLate() override;
};

// Walks to and fro along its own axes.
class ModelLeftRight : public engine::Component {
 public:
  static void describe(engine::Description& d);
  void Play() { m_bPlay = true; }
  void Stop() { m_bPlay = false; }
  void onStart() override { m_kTimer.Reset(); }
  void onFrame() override;

 private:
  float speed = 1;
  float tick = 10;  // seconds one way
  bool m_bPlay = true;
  TimeHelper m_kTimer{true};
  engine::Vec3 m_vDir{-1, 0, 0};
};

// Turns about the up axis.
class ModelRotate : public engine::Component {
 public:
  static void describe(engine::Description& d);
  void Play() { m_bPlay = true; }
  void Stop() { m_bPlay = false; }
  void onFrame() override;

 private:
  float speed = 100;  // degrees a second
  bool local = true;  // the object's own axis, else the world's
  bool m_bPlay = true;
};

class SimpleRotater : public engine::Component {
 public:
  static void describe(engine::Description& d);
  void onFrame() override;

 private:
  engine::Vec3 speed{0};  // degrees a second about each of its own axes
};

}  // namespace client
