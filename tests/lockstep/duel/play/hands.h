#pragma once

#include <string>

#include "engine/core/math.h"

namespace client {

class Application;

// Two thumbs on the pad. For some seconds the left one steers, then it rests; the right one goes from button to button,
// with short and long presses. So every kind of input comes about.
class Hands {
 public:
  explicit Hands(Application& application) : m_kApplication(application) {}

  void Move();  // once a frame
  void Rest();
  bool HaveDoneAll() const { return m_iFrame > 320; }  // a slow machine has few frames in a second

 private:
  struct Thumb {
    int iFinger;
    bool bDown = false;
    engine::Vec2 vPlace{0};
  };

  void Steer();
  void PressButtons();
  engine::Vec2 PlaceOf(const std::string& strPath) const;
  void Put(Thumb& kThumb, engine::Vec2 vPlace);
  void Lift(Thumb& kThumb);

  Application& m_kApplication;
  int m_iFrame = 0;
  int m_iPress = 0;
  int m_iPressEnd = 0;
  Thumb m_kLeft{0}, m_kRight{1};
};

}  // namespace client
