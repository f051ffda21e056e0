#pragma once

#include "engine/core/callbacks.h"
#include "fishing/play/mmo_fishing_game_settings.h"

namespace client {

// The tug at the line: the player keeps a window over a fish that darts along a track. It tires within the window and
// recovers outside. Knows nothing of the screen; used again for every catch.
class MMOFishingGame {
 public:
  static constexpr float FISH_POSITION_MIN = 0.05f, FISH_POSITION_MAX = 0.95f;
  static constexpr float PATTERN_CHANGE_TIME_MIN = 1;

  engine::CallbackList<bool, float> onGameEnd;      // won or lost, after so many seconds; again with each update
  engine::CallbackList<float> onTimeChanged;        // seconds that are left
  engine::CallbackList<float, float> onHPChanged;   // the fish's strength, and its full one
  engine::CallbackList<float> onMyPositionChanged;  // the window's middle
  engine::CallbackList<float> onFishPositionChanged;
  engine::CallbackList<bool> onFishPatternChanged;  // false: it has turned wild

  void Initialize(const MMOFishingGameSettings& kSettings);
  void Update(float fDelta);
  void StartPulling();
  void EndPulling() { m_bPulling = false; }

  void SetPullVelocity(float fVelocity);
  void SetHP(float fHP);
  void SetFishPosition(float fPosition);
  void SetMyPosition(float fPosition);
  void SetPlayTime(float fSeconds);
  void UpdateFishPosition(float fDelta);

  const MMOFishingGameSettings& GetSettings() const { return m_kSettings; }
  float GetHP() const { return m_fHP; }
  float GetFishPosition() const { return m_fFishPosition; }
  float GetMyPosition() const { return m_fMyPosition; }
  float GetPullVelocity() const { return m_fPullVelocity; }
  bool IsPulling() const { return m_bPulling; }

 private:
  enum ePattern { kNormal, kWild };

  void Fight(float fDelta);
  void StartFishMove();
  void DrawPattern();
  float DrawFishTarget() const;

  MMOFishingGameSettings m_kSettings;
  float m_fPlayTime = 0;
  float m_fHP = 0;
  float m_fFishPosition = FISH_POSITION_MIN;
  float m_fMyPosition = 0;
  bool m_bPulling = false;
  float m_fPullVelocity = 0;
  float m_fFishStartPosition = 0;
  float m_fFishTargetPosition = 0;
  float m_fFishMoveCycle = 0;  // after which it turns to a new target at the latest
  float m_fFishMoveTime = 0;
  float m_fFishSpeed = 0;  // moves a second
  ePattern m_iLastPattern = kNormal;
  float m_fLastPatternElapsedTime = 0;
};

}  // namespace client
