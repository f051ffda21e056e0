#pragma once

#include "fixed/ivector3.h"

namespace client {

// How the track runs. Only the track itself writes it; without one it stands still at height 0.
struct TrackMotion {
  static constexpr IVector3 kDirection{IFloat::Zero, IFloat::Zero, IFloat::iMinusOne};

  IFloat m_fHeight;        // 0: heroes walk, else they fly
  IFloat m_fSpeed;         // units a second
  IFloat m_fMoveDelta;     // the way in this game frame
  IFloat m_fMoveDistance;  // since the stage began, in hundredths of a unit

  IFloat GetPositionY() const { return -m_fHeight; }
  bool IsOnGround() const { return m_fHeight.IsZero(); }

  static const TrackMotion& Now() { return ms_kNow; }

 private:
  friend class ChunkPlayer;
  static TrackMotion ms_kNow;
};

inline TrackMotion TrackMotion::ms_kNow;

}  // namespace client
