#pragma once

#include <cstdint>
#include <string>
#include <vector>

#include "net/web/ready_params.h"

namespace engine {
class Description;
class Json;
}  // namespace engine

namespace client {

// One ready item of a mini-game: how many there are and what the next one costs.
struct RecvGameData_Param {
  std::int32_t m_iParam = 0;  // a count; for items counted by hero one byte a hero
  std::int32_t m_iParam_BuyCoin_Init = 0;
  float m_iParam_BuyCoin_Const1 = 0;           // price factor a level
  float m_iParam_BuyCoin_Const2 = 0;           // price exponent
  std::int32_t m_iParam_BuyCoin_Discount = 0;  // percent
  std::int32_t m_iParam_Max = 0;

  std::int32_t GetParam(std::int32_t iShift) const;
  void AddOne(std::int32_t iShift);
};

// What the server keeps of the player for one mini-game.
class RecvGameData {
 public:
  explicit RecvGameData(std::int32_t iGameNum) : m_iGameNum(iGameNum) {}

  bool m_bNeedRefresh = true;
  bool m_bItemsInDoubt = false;  // by an order without an answer, or a refused one; all else of it still holds
  std::int32_t m_iGameNum;
  std::vector<RecvGameData_Param> m_kParams = std::vector<RecvGameData_Param>(ReadyParams::kLeast);
  std::int32_t m_iLockedDifficulty = 0;  // the first one that is still locked; 0 = none is
  std::int64_t m_ilFirstRecvScore = 0;   // the server's best
  std::int32_t m_iSeasonIdx = 0;         // 0 or less: no season runs
  std::int32_t m_iMaxContinueCount = 0;

  void SetData(const engine::Json& objReply);

  void InitLockedDifficulty();
  void SaveLockedDifficulty() const;
  std::int32_t GetSavedLockedDifficulty() const;
  void UnlockDifficulty(std::int32_t iDifficulty);
  bool IsNewDifficultyUnlocked() const { return m_iLockedDifficulty != GetSavedLockedDifficulty(); }

  std::int32_t GetSeasonIdx() const { return m_iSeasonIdx; }
  std::int32_t GetMaxContinueCount() const { return m_iMaxContinueCount; }
  std::int32_t Get_AdItemCount() const { return m_kParams[ReadyParams::kAdItem].m_iParam; }
  ReadyParams GetReadyParams() const;
};

// What a reply tells as "param1", "param2" and so on.
ReadyParams ReadReadyParams(const engine::Json& objReply);

// The opponent drawn for a play.
struct TargetIDXData {
  static void describe(engine::Description& d);

  std::int32_t m_iPlayerID = 0;
  std::int64_t m_lUserIDX = 0;
  ReadyParams m_kParams;
  std::string m_strName;
  std::int32_t m_iScore = 0;
  bool m_bIsDummy = false;  // played by the device
};

}  // namespace client
