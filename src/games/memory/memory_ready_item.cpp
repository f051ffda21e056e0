/*
 * Turns the current game's data row into what the screen shows of a ready item: icon name, name
 * and a description with its number filled in. Without a current game, Find returns a value whose
 * bExists is false and GetDesc returns the text unchanged.
 */
#include "games/memory/memory_ready_item.h"

#include <array>

#include "engine/core/find.h"
#include "engine/core/text.h"
#include "lobby/lobby.h"
#include "tables/data_manager.h"
#include "tables/string_manager.h"

namespace client {

MemoryReadyItem MemoryReadyItem::Find(std::int32_t iID) {
  const GameInfo* game = DataManager::Instance().GetGameDataNowGame();
  if (game == nullptr) return {};
  const GameReadyItem* item = engine::findBy(game->m_listReadyItemInfo, iID, &GameReadyItem::ID);
  if (item == nullptr) return {};
  const std::int32_t picture = iID + game->m_iResID;
  std::string icon = std::to_string(picture);
  // Item 3 with m_iResID 1000 and selected character 0 gives 1003-1.
  if (item->IsIconDiff) icon += "-" + std::to_string(Lobby::ms_iSelectCharacter + 1);
  return {true, item->IsConsume, icon, StringManager::GetString(item->iNameID)};
}

std::string MemoryReadyItem::GetDesc(const std::string& strText, std::int32_t iItem, std::int32_t iLevel) {
  const GameInfo* game = DataManager::Instance().GetGameDataNowGame();
  // A negative iItem becomes a huge number here, so the single test against 2 turns it away as
  // well.
  const auto place = static_cast<std::size_t>(iItem);
  if (game == nullptr || place > 2) return strText;  // the others have no levels
  const std::array factors{game->m_fHPFactor, game->m_fDamageFactor, game->m_fDefenceFactor};
  const float value = factors[place].AsFloat() * static_cast<float>(iLevel);
  return engine::fill(strText, {engine::upTo(static_cast<double>(value), 1)});
}

}  // namespace client
