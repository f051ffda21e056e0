#pragma once

#include <cstdint>
#include <optional>
#include <string>
#include <string_view>
#include <variant>
#include <vector>

#include "engine/animation/curve.h"
#include "fixed/ivector3.h"
#include "games/shooting/data/shooting_limit.h"
#include "games/shooting/data/shooting_types.h"

// A stage: its scenery, and what comes at which distance. Distances are hundredths of a unit, durations seconds.
namespace client {

struct ChunkData {
  std::int32_t m_iStageID = 0;
  std::string m_strResource;  // its template; empty for a loop
  std::int32_t m_iBossID = 0;
  std::vector<std::string> m_listLoopResource = {};  // templates that come again and again
  std::int32_t m_iLoopCount = 0;                     // 0 or less: without an end

  bool IsLoop() const { return !m_listLoopResource.empty(); }
};

// The way that all enemies of a group fly, from where each has started.
struct ShootingWaveData {
  struct WaveAttackInfo {
    IFloat m_fAttackTimePerDuration;  // share of the duration
    std::int32_t m_iAttackIndex = 0;
    IFloat m_fAttackTime;
  };
  enum { OneCurve, Lines, Curves };  // kinds of path: Curves takes two points each

  IFloat m_fDuration;
  eShootingWaveRotationType m_eRotationType = eShootingWaveRotationType::None;
  std::int32_t m_iMultiPoint = OneCurve;
  std::vector<IVector3> m_vecPoints = {};
  std::vector<WaveAttackInfo> m_listWaveAttackInfo = {};  // by time
};

struct UnitData {
  std::int32_t m_iValidDifficulty = 0;  // from which on it comes
  IVector3 m_vecStartUnitPos;
  IFloat m_fStartUnitAngle;
  IFloat m_fMoveSpeed;
  IFloat m_fAccDuration, m_fMoveAccMin, m_fMoveAccMax;
  bool m_bMoveAccPingpong = false;
  engine::Curve m_kMoveAccCurve;  // empty: none
  IFloat m_fAngleSpeed, m_fAngleMin, m_fAngleMax;
  bool m_bAnglePingpong = false;
  engine::Curve m_kAngleCurve;
  bool m_bLanding = false;          // walks
  bool m_bHeightCollision = false;  // is met by heroes at any height
  eShootingMoveType m_eMoveType = eShootingMoveType::None;
  IFloat m_fMoveVal;
  std::string m_strResource;
  std::int32_t m_iEnemyID = 0;
  std::int32_t m_iDropItemID = 0;
  bool m_bEnableDeadPhase = false;
  IFloat m_fSpawnDelay;
  bool m_bTransformRotate = false;
};

struct UnitGroupData {
  std::int32_t m_iValidDistance = 0;
  std::int32_t m_iValidDifficulty = 0;
  bool m_bLandingSpawner = false;  // stands on the track while it waits
  std::int32_t m_iLoopCount = 0;
  IFloat m_fLoopDelay, m_fGroupMoveSpeed;
  std::int32_t m_iDropItemID = 0;  // for who shoots down all of them
  bool m_bEnableDeadPhase = false;
  std::vector<UnitData> m_listUnitDatas = {};
  std::optional<ShootingWaveData> m_kWaveData = {};
};

struct EnvironmentData {
  static constexpr IFloat kNoChange = IFloat::iMinusOne;
  struct Glide {
    IFloat fValue;
    IFloat fDuration = kNoChange;
  };

  std::int32_t m_iValidDistance = 0;
  bool m_bExecuteScale = true;  // for who lays out the stage
  IFloat m_fChangeHeight, m_fChangeHeightDuration;
  IFloat m_fChangeChunkSpeed, m_fChangeSpeedDuration;
  IFloat m_fChangeCurveDuration;
  IFloat m_fCurveUpDownSize, m_fCurveUpDownOffset, m_fCurveLeftRightSize, m_fCurveLeftRightOffset;
  std::string m_strBGM;  // "off": none; empty: as before
  Glide m_kPitch = {}, m_kYaw = {}, m_kRoll = {}, m_kZoom = {}, m_kOffsetZ = {};
  ShootingLimit m_kShootingLimit = {};
  IFloat m_fLimitDuration = kNoChange;
  bool m_bClearBullet = false;
};

// A boss that passes through.
struct WaveBossData {
  std::int32_t m_iValidDistance = 0;
  std::int32_t m_iBossID = 0;
  std::int32_t m_iPatternGroupID = 0;
  std::vector<std::int32_t> m_iPatternIDs = {};
  bool m_bFire = false;
  IVector3 m_vecStartLocalPos;
};

// What happens when the track has come so far.
struct CellData {
  std::int32_t m_iValidDistance = 0;
  std::variant<const UnitGroupData*, const EnvironmentData*, const WaveBossData*> m_kData;
};

struct StageData {
  std::int32_t m_iStageID = 0;
  std::int32_t m_iVisibleChunkCount = 2;
  float m_fScale = 1;  // to which it was stretched, for who lays it out
  IFloat m_fBulletSpeedScale = IFloat::iOne;
  std::vector<ChunkData> m_listChunkData;
  std::vector<UnitGroupData> m_listUnitGroupData;
  std::vector<EnvironmentData> m_listEnvData;
  std::vector<WaveBossData> m_listWaveBossData;

  std::vector<CellData> GetCells() const;  // by distance; of equal ones groups come first, then environments
};

std::string GetStageResourceName(std::int32_t iStageID);
// None for a stage that isn't there or can't be read; the latter is told.
std::optional<StageData> LoadStageData(std::int32_t iStageID);
std::optional<StageData> ParseStageData(std::string_view strText, const std::string& strName);

}  // namespace client
