#pragma once

#include <array>
#include <cstdint>
#include <string>
#include <vector>

#include "engine/core/date_time.h"
#include "fixed/ifloat.h"

namespace engine {
class Xml;
}

namespace client {

// One thing that may be taken into a mini-game.
struct GameReadyItem {
  std::int32_t ID = 0;
  bool IsConsume = false;
  bool IsShift = false;  // counted for each hero
  std::int32_t iShiftType = 0;
  bool IsIconDiff = false;
  std::int32_t iIconID = 0;
  std::int32_t iNameID = 0, iDescID = 0;  // texts; the second has places for what the next level brings
};

// One mini-game of the game table.
struct GameInfo {
  static constexpr int kTableUtcOffset = 9;  // hours by which its dates are ahead of UTC

  std::int32_t m_iIndex = 0;
  std::string m_strIcon, m_strIconBG;
  bool m_bIsSeason = false;
  std::int32_t m_iSeasonCount = 0;
  bool m_bIsOpen = false, m_bNeedReady = false, m_bTransVideo = false, m_bNeedDifficulty = false;
  std::int32_t m_iTitleID = 0, m_iPlayerDescID = 0, m_iResID = 0;
  std::int32_t m_iMaxDifficulty = 0, m_iDefaultDifficulty = 0, m_iLockedDifficulty = 0, m_iMaxStageID = 0;
  IFloat m_fScoreFactor1, m_fScoreFactor2;
  std::int32_t m_iContinueTime = 0, m_iContinueJewel = 0;
  IFloat m_fHPFactor, m_fDamageFactor, m_fDefenceFactor;
  std::int32_t m_iMaxLife = 0, m_iPatchSize = 0;
  bool m_bBattle = false;
  std::int32_t m_iUIOrder = 0;
  bool m_bPlayMovie = false;
  std::string m_strSeasonStart, m_strSeasonEnd;
  engine::DateTime m_dateSeasonStart, m_dateSeasonEnd;
  std::int32_t m_iSeasonTotalJewel = 0;
  std::array<std::int64_t, 5> m_iDifficultScore{};
  std::vector<GameReadyItem> m_listReadyItemInfo;

  engine::DateTime GetSeasonStartLocalTime() const;
  engine::DateTime GetSeasonEndLocalTime() const;
};

// One product of the store.
struct IAPContents {
  std::int32_t m_iIdx = 0;
  std::string m_strProductID;  // the store's own name
  bool m_bUseMeta = false;     // name and description come from the store
  std::int32_t m_iNameStringID = 0, m_iDescriptionID = 0;
  std::string m_strIconName;
  std::vector<std::int32_t> m_iValues;
  std::int32_t m_iTotalValue = 0;
};

GameInfo ReadGameInfo(const engine::Xml& kNode);
IAPContents ReadIAPContents(const engine::Xml& kNode);

}  // namespace client
