#include "games/memory/memory_ready_item.h"

#include <algorithm>
#include <array>

#include "engine/core/text.h"
#include "lobby/lobby.h"
#include "tables/data_manager.h"
#include "tables/string_manager.h"

namespace client {

MemoryReadyItem MemoryReadyItem::Find(std::int32_t iID) {
  const GameInfo* game = DataManager::Instance().GetGameDataNowGame();
  if (game == nullptr) return {};
  const auto& items = game->m_listReadyItemInfo;
  const auto item =
      std::find_if(items.begin(), items.end(), [iID](const GameReadyItem& kItem) { return kItem.ID == iID; });
  if (item == items.end()) return {};
  const std::int32_t picture = iID + game->m_iResID;
  std::string icon = std::to_string(picture);
  if (item->IsIconDiff) icon += "-" + std::to_string(Lobby::ms_iSelectCharacter + 1);
  return {true, item->IsConsume, icon, StringManager::GetString(item->iNameID)};
}

std::string MemoryReadyItem::GetDesc(const std::string& strText, std::int32_t iItem, std::int32_t iLevel) {
  const GameInfo* game = DataManager::Instance().GetGameDataNowGame();
  const auto place = static_cast<std::size_t>(iItem);
  if (game == nullptr || place > 2) return strText;  // the others have no levels
  const std::array factors{game->m_fHPFactor, game->m_fDamageFactor, game->m_fDefenceFactor};
  const float value = factors[place].AsFloat() * static_cast<float>(iLevel);
  return engine::fill(strText, {engine::upTo(static_cast<double>(value), 1)});
}

}  // namespace client
