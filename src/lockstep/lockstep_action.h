#pragma once

#include <cstdint>

#include "fixed/ifloat.h"

namespace client {

class ByteArrayGenerator;
class LockStepSimulator;
class PlayerBase;

// The values travel between devices. A plain button kind is a tap, Press a hold,
// WithPress a tap and a hold that fell into the same turn.
enum class eLockStepAction : std::uint8_t {
  NoAction,
  StickAction,
  StickStopAction,
  AButtonAction,
  BButtonAction,
  StickAButtonAction,
  StickBButtonAction,
  AButtonPressAction,
  AButtonReleaseAction,
  StickAButtonPressAction,
  StickAButtonReleaseAction,
  StickBButtonPressAction,
  StickBButtonReleaseAction,
  BButtonPressAction,
  BButtonReleaseAction,
  AButtonWithPressAction,
  StickAButtonWithPressAction,
  BButtonWithPressAction,
  StickBButtonWithPressAction,
  UseReadyItemAction,
  GameOverContinueAction,
  CButtonAction,
  Count
};

// One unit of a player's input, executed by all devices in the same turn.
struct LockStepAction {
  eLockStepAction id = eLockStepAction::NoAction;
  bool m_bSuccess = false;        // whether the server let the ready item be used
  std::uint8_t m_iItemIndex = 0;  // which ready item
  IFloat m_iAngle{};              // of the stick, in degrees

  bool CarriesAngle() const;

  // A hero or game that isn't there is passed over.
  void ProcessAction(int iPlayerID, PlayerBase* kPlayer, LockStepSimulator* kGame) const;

  // The payload behind the id. There is no length: both ends must know every kind.
  void GenMyData(ByteArrayGenerator& writer) const;
  void SetFromByte(ByteArrayGenerator& reader);
};

}  // namespace client
