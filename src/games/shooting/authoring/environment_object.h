/*
 * Holds one change along the track as plain values that can be loaded from stage data, edited,
 * stretched and written back as text. SetObject and CreateData are the two directions of that
 * path. Stretch is overridden because stretching the stage can touch more here than a place on the
 * track.
 */
#pragma once

#include "games/shooting/authoring/cell_main.h"
#include "games/shooting/data/stage_data.h"

namespace client {

// A change of track, camera, music or the players' box.
class EnvironmentObject : public CellObject {
 public:
  bool m_bExcuteScale = true;  // its speed grows when the stage is stretched
  float m_fChangeHeight = 0, m_fChangeHeightDuration = 0;
  float m_fChangeChunkSpeed = 0, m_fChangeSpeedDuration = 0;
  float m_fChangeCurveDuration = 0;
  float m_fUpDownSize = 0, m_fUpDownOffset = 0, m_fLeftRightSize = 0, m_fLeftRightOffset = 0;
  std::string m_strBGM;
  float m_fPitch = 0, m_fYaw = 0, m_fRoll = 0, m_fZoom = 0, m_fOffsetZ = 0;
  // The default has to be -1, because 0 isn't below 0 and would count as a change.
  float m_fPitchDuration = -1, m_fYawDuration = -1, m_fRollDuration = -1, m_fZoomDuration = -1,
        m_fOffsetZDuration = -1;  // below 0: stays
  float m_fLimitX = 0, m_fLimitNearZ = 0, m_fLimitFarZ = 0, m_fLimitDuration = 0;
  bool m_bClearBullet = false;

  void SetObject(const EnvironmentData& kData);
  std::string CreateData() const override;
  void Stretch(float fRatio) override;

  static void describe(engine::Description& d);

 protected:
  std::string MakeName() const override;
};

class EnvironmentMain : public CellHolder<EnvironmentObject> {};

}  // namespace client
