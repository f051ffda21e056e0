/*
 * Plays the game with two simulated thumbs by adding finger events to the application's input.
 * Move counts frames, and both the steering and the button presses are timed by that count, not by
 * seconds. Put and Lift keep each thumb's state, so that a touch goes down once, then moves, then
 * goes up.
 */
#include "tests/lockstep/duel/play/hands.h"

#include <cmath>
#include <iterator>

#include "app/application.h"
#include "engine/input/input.h"
#include "engine/scene/scene_object.h"
#include "engine/scene/world.h"
#include "engine/ui/ui_camera.h"

namespace client {

using engine::InputEvent;
using engine::Vec2;

void Hands::Move() {
  ++m_iFrame;
  Steer();
  PressButtons();
}

void Hands::Steer() {
  constexpr int kWhile = 80;
  // Frames 1 to 79 steer, 80 to 159 rest, 160 to 239 steer again.
  if (m_iFrame / kWhile % 2 == 1) return Lift(m_kLeft);
  const Vec2 middle = PlaceOf("Pad/Anchor/AnalogStick");
  // The first touch lands on the stick's middle, and the circling starts a frame later.
  if (!m_kLeft.bDown) return Put(m_kLeft, middle);
  const float way = static_cast<float>(m_iFrame) * 0.05f;
  // A circle of radius 70 at 0.05 radians a frame, so a full round would take about 126 frames.
  Put(m_kLeft, middle + 70.0f * Vec2(std::cos(way), std::sin(way)));
}

void Hands::PressButtons() {
  struct Press {
    const char* button;
    int frames;
  };
  constexpr Press kPresses[] = {{"Pad/Buttons/A", 1},  {"Pad/Buttons/A", 14}, {"Pad/Buttons/B", 1},
                                {"Pad/Buttons/B", 14}, {"Pad/Buttons/C", 2},  {"More/Item", 2},
                                {"More/Continue", 2}};
  constexpr int kPause = 3;
  if (m_kRight.bDown) {
    if (m_iFrame >= m_iPressEnd) Lift(m_kRight);
    return;
  }
  // A press of 2 frames begun in frame 10 is lifted in frame 12, and the next begins in frame 15.
  if (m_iFrame < m_iPressEnd + kPause) return;
  const Press& next = kPresses[static_cast<std::size_t>(m_iPress++) % std::size(kPresses)];
  Put(m_kRight, PlaceOf(next.button));
  m_iPressEnd = m_iFrame + next.frames;
}

void Hands::Rest() {
  Lift(m_kLeft);
  Lift(m_kRight);
}

Vec2 Hands::PlaceOf(const std::string& strPath) const {
  // The interface, the path in it and a UI camera have to exist by now.
  const engine::SceneObject* object = m_kApplication.world().findObject("Interface")->find(strPath);
  return Vec2(engine::UiCamera::first()->worldToScreen(object->position()));
}

void Hands::Put(Thumb& kThumb, Vec2 vPlace) {
  const bool wasDown = std::exchange(kThumb.bDown, true);
  kThumb.vPlace = vPlace;
  m_kApplication.input().add(
      {wasDown ? InputEvent::Type::FingerMove : InputEvent::Type::FingerDown, kThumb.iFinger, vPlace});
}

void Hands::Lift(Thumb& kThumb) {
  // A thumb that is already up adds no event, so Rest may be called at any moment.
  if (!std::exchange(kThumb.bDown, false)) return;
  m_kApplication.input().add({InputEvent::Type::FingerUp, kThumb.iFinger, kThumb.vPlace});
}

}  // namespace client
