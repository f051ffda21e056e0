#pragma once

#include "engine/scene/component.h"

namespace engine {
class Description;
}

namespace client {

// A vehicle's wheel, which rolls and steers.
class Wheel : public engine::Component {
 public:
  void Play() { m_bPlay = true; }
  void Stop() { m_bPlay = false; }
  void Forward();
  void Backward();
  void SetSpeed(float fSpeed);  // degrees a second
  void TurnLeft() { Steer(m_fStreer - 30); }
  void TurnRight() { Steer(m_fStreer + 30); }
  void SteerReset() { Steer(0); }

  static void describe(engine::Description& d);
  void onStart() override { SetSpeed(200); }
  void onFrame() override;

 private:
  void Steer(float fTarget);

  float speed = 100;
  bool m_bForward = true;
  bool m_bPlay = true;
  float m_fSpeed = 0;  // negative backwards
  float m_fStreer = 0;
  float m_fStreerSrc = 0;
  float m_fStreerTarget = 0;
  float m_fStreerSpeed = 0.5f;  // turns a second
  float m_fStreerTime = 0;      // of the present turn, 0..1
  float m_fRoll = 0;
};

}  // namespace client
