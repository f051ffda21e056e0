#pragma once

#include <cstdint>
#include <optional>

#include "foundation/singleton.h"
#include "tables/game_info.h"
#include "tables/row_map.h"

namespace client {

// The mini-game chosen in the lobby. It stands here because tables are looked up by it.
struct ChosenGame {
  inline static std::int32_t ms_iGameIndex = 0;
};

// The tables of mini-games and store products, each read when first asked for and kept from then on.
class DataManager : public Singleton<DataManager> {
 public:
  void LoadGameData();                             // so that the first question doesn't wait
  GameInfo* GetGameData(std::int32_t iGameIndex);  // nothing for an unknown game, here and below
  GameInfo* GetGameDataNowGame() { return GetGameData(ChosenGame::ms_iGameIndex); }
  const RowMap<std::int32_t, GameInfo>& GetAllGameData();

  const IAPContents* GetIAPData(std::int32_t iIndex) { return GetAllIAPData().Find(iIndex); }
  const RowMap<std::int32_t, IAPContents>& GetAllIAPData();

 private:
  std::optional<RowMap<std::int32_t, GameInfo>> m_dicGameData;
  std::optional<RowMap<std::int32_t, IAPContents>> m_dicIAPData;
};

}  // namespace client
