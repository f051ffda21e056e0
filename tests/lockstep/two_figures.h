/*
 * Supplies a small game for lockstep tests, in which a lost, late or doubled input changes the
 * state. ActionQueue entries made by PressSomething come back as Action_ calls, which set the
 * fields of a Figure, and Simulate turns these into movement and power step by step. AddState
 * feeds the result into a hash, so that two runs can be compared. The Input_ calls just count in
 * shown, which stays out of the hash because it belongs to one device.
 */
#pragma once

#include <array>
#include <cstdint>
#include <random>

#include "engine/core/ref.h"
#include "fixed/delphi_random.h"
#include "fixed/frame_timer.h"
#include "fixed/iquaternion.h"
#include "lockstep/action_queue.h"
#include "lockstep/lockstep_simulator.h"
#include "lockstep/player_base.h"
#include "lockstep/state_hash.h"

namespace client {

// A hero for tests, on whose way every kind of input leaves its mark.
struct Figure : engine::Tracked, PlayerBase {
  IVector3 position;
  IFloat angle, speed, power;
  int held = 0;  // buttons, as bits
  int life = 3;
  std::array<int, 3> taps{};
  FrameTimer sinceTap;
  // The fixed seed gives equal figures equal draws. Step draws only while bit 0 of held is set, so
  // a press or release that comes a step off also shifts the later draws.
  DelphiRandom random{127};
  int shown = 0;  // what this device's own touches did; no part of the game

  void Step() {
    const IVector3 ahead = IQuaternion::Euler(IFloat::Zero, angle, IFloat::Zero) * IVector3::Forward;
    position += ahead * (speed * FrameTimer::ms_fOneFrameTick);
    if ((held & 1) != 0) power += FrameTimer::ms_fOneFrameTick * random.RandomInRangeF(IFloat::Zero1, IFloat::iOne);
    if ((held & 2) != 0) position.Y = IFloat::Sin(sinceTap.GetElapsedTime());
    // Keeps the numbers small: beyond a distance of ten the position falls back to length one in
    // the same direction.
    if (position.Magnitude() > IFloat::iTen) position.Normalize();
  }
  void AddState(StateHash& hash) const {
    hash.Add(position);
    for (const IFloat value : {angle, speed, power, sinceTap.GetElapsedTime()}) hash.Add(value);
    for (const int value : {held, life, taps[0], taps[1], taps[2]}) hash.Add(std::int64_t{value});
  }
  // button is 0, 1 or 2 for A, B and C, and it indexes taps directly. The reset restarts the sine
  // that Step uses for the height while B is held.
  void Tap(int button) {
    ++taps[static_cast<std::size_t>(button)];
    sinceTap.Reset();
  }

  void SetPlayerID(int) override {}
  void Action_JoyStickAngle(IFloat iAngle) override {
    angle = iAngle;
    speed = IFloat::iThree;
  }
  void Action_JoyStickStop() override { speed = IFloat::Zero; }
  void Action_AButton() override { Tap(0); }
  void Action_AButtonPress() override { held |= 1; }
  void Action_AButtonRelease() override { held &= ~1; }
  void Action_BButton() override { Tap(1); }
  void Action_BButtonPress() override { held |= 2; }
  void Action_BButtonRelease() override { held &= ~2; }
  void Action_CButton() override { Tap(2); }
  void Input_JoyStickAngle(IFloat) override { ++shown; }
  void Input_JoyStickStop() override { ++shown; }
  void Input_AButtonPress() override { ++shown; }
  void Input_AButtonLongPress() override { ++shown; }
  void Input_AButtonRelease() override { ++shown; }
  void Input_BButtonPress() override { ++shown; }
  void Input_BButtonLongPress() override { ++shown; }
  void Input_BButtonRelease() override { ++shown; }
  void Input_CButtonPress() override { ++shown; }
  void Input_CButtonRelease() override { ++shown; }
};

struct TwoFigures : LockStepSimulator {
  std::array<Figure, 2> figures;
  int firstPlayer = 0;  // 1 after the other one has left

  // Maps a player to a figure. After player 0 has left, firstPlayer is 1 and the remaining player,
  // now asked for as 0, gets figures[1], the figure it had before.
  Figure& Of(int iPlayerID) { return figures[static_cast<std::size_t>(iPlayerID + firstPlayer) % 2]; }
  void Simulate() override {
    for (Figure& figure : figures) figure.Step();
  }
  void UseReadyItem(int iPlayerID, int iItemIndex, bool bSuccess) override {
    if (bSuccess) Of(iPlayerID).power += IFloat::Create(iItemIndex);
  }
  void GameOverContinue(int iPlayerID) override { ++Of(iPlayerID).life; }
  // Gives 1 when player 0 leaves and 0 when player 1 leaves. Both figures are still stepped and
  // hashed afterwards.
  void DeletePlayer(int iPlayerID) override { firstPlayer = 1 - iPlayerID; }
  void AddState(StateHash& hash) const override {
    for (const Figure& figure : figures) figure.AddState(hash);
  }
};

// Plays like a child: anything at any time.
inline void PressSomething(ActionQueue& queue, std::mt19937& random) {
  // Each draw in a line of its own: within one call compilers choose their order.
  const auto angle = IFloat::Create(static_cast<std::int32_t>(random() % 360) - 180);
  // The angle, from -180 to 179, is drawn before this even if it goes unused, so the order of
  // draws is fixed. Three of the 30 results turn the stick, and the 17 from 13 to 29 press
  // nothing.
  switch (random() % 30) {
    case 0:
      return queue.AddAButtonAction();
    case 1:
      return queue.AddAButtonPressAction();
    case 2:
      return queue.AddAButtonReleaseAction();
    case 3:
      return queue.AddBButtonAction();
    case 4:
      return queue.AddBButtonPressAction();
    case 5:
      return queue.AddBButtonReleaseAction();
    case 6:
      return queue.AddCButtonAction();
    case 7: {
      const bool success = random() % 2 == 0;
      return queue.AddUseReadyItemAction(static_cast<std::uint8_t>(random() % 6), success);
    }
    case 8:
      return queue.AddGameOverContinue();
    case 9:
      return queue.AddAngleStop();
    case 10:
    case 11:
    case 12:
      return queue.AddAngleAction(angle);
    default:
      return;
  }
}

}  // namespace client
