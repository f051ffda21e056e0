#pragma once

#include "fixed/ifloat.h"

namespace client {

// A hero that a player steers. Action_ calls come from exchanged actions, on every device in
// the same frame. Input_ calls come from this device's own touches at once: they may show
// something, but must leave the simulation alone. Heroes answer to what they know.
class PlayerBase {
 public:
  virtual ~PlayerBase() = default;

  virtual void SetPlayerID(int /*iPlayerID*/) {}

  virtual void Action_JoyStickAngle(IFloat /*iAngle*/) {}
  virtual void Action_JoyStickStop() {}
  virtual void Action_AButton() {}
  virtual void Action_AButtonPress() {}
  virtual void Action_AButtonRelease() {}
  virtual void Action_BButton() {}
  virtual void Action_BButtonPress() {}
  virtual void Action_BButtonRelease() {}
  virtual void Action_CButton() {}

  virtual void Input_JoyStickAngle(IFloat /*iAngle*/) {}
  virtual void Input_JoyStickStop() {}
  virtual void Input_AButtonPress() {}
  virtual void Input_AButtonLongPress() {}
  virtual void Input_AButtonRelease() {}
  virtual void Input_BButtonPress() {}
  virtual void Input_BButtonLongPress() {}
  virtual void Input_BButtonRelease() {}
  virtual void Input_CButtonPress() {}
  virtual void Input_CButtonRelease() {}
};

}  // namespace client
