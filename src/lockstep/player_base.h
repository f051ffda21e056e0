#pragma once

#include "lockstep/ifloat.h"

namespace client {

// A hero that a player steers. Action_ calls come from exchanged actions, on every device in
// the same frame. Input_ calls come from this device's own touches at once: they may show
// something, but must leave the simulation alone.
class PlayerBase {
 public:
  virtual ~PlayerBase() = default;

  virtual void SetPlayerID(int iPlayerID) = 0;

  virtual void Action_JoyStickAngle(IFloat iAngle) = 0;
  virtual void Action_JoyStickStop() = 0;
  virtual void Action_AButton() = 0;
  virtual void Action_AButtonPress() = 0;
  virtual void Action_AButtonRelease() = 0;
  virtual void Action_BButton() = 0;
  virtual void Action_BButtonPress() = 0;
  virtual void Action_BButtonRelease() = 0;
  virtual void Action_CButton() = 0;

  virtual void Input_JoyStickAngle(IFloat iAngle) = 0;
  virtual void Input_JoyStickStop() = 0;
  virtual void Input_AButtonPress() = 0;
  virtual void Input_AButtonLongPress() = 0;
  virtual void Input_AButtonRelease() = 0;
  virtual void Input_BButtonPress() = 0;
  virtual void Input_BButtonLongPress() = 0;
  virtual void Input_BButtonRelease() = 0;
  virtual void Input_CButtonPress() = 0;
  virtual void Input_CButtonRelease() = 0;
};

}  // namespace client
