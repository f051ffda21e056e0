/*
 * Reads both tables in the constructor and answers from maps afterwards. The cache table may have
 * many rows for a hero, the hero table is meant to have one. A hero that is in neither still gets
 * an answer: the cache rows kept under None and a row of zeros.
 */
#include "games/block/block_game_data_manager.h"

#include <string>

#include "engine/core/log.h"
#include "engine/data/xml.h"
#include "tables/game_data_util.h"

namespace client {

BlockGameDataManager::BlockGameDataManager() {
  LoadCacheData();
  LoadHeroData();
}

void BlockGameDataManager::LoadCacheData() {
  GameDataUtil::EachBundleRow("BlockGameCache", [this](const engine::Xml& kNode) {
    m_dicCacheData[static_cast<eHeroDefine>(kNode.number("hero"))].push_back(CacheData::Read(kNode));
  });
}

void BlockGameDataManager::LoadHeroData() {
  GameDataUtil::EachBundleRow("BlockGameHeroData", [this](const engine::Xml& kNode) {
    const BlockHeroData row{kNode.decimal("skillrate"), kNode.decimal("skilldamage"), kNode.decimal("skillcooltime"),
                            kNode.decimal("param1"),    kNode.decimal("param2"),      kNode.decimal("param3")};
    // The first row of a hero stays, and a later one is only logged.
    if (!m_dicHeroData.emplace(static_cast<eHeroDefine>(kNode.number("type")), row).second) {
      engine::logWarning("Table BlockGameHeroData has two rows for hero " + std::string(kNode.text("type")));
    }
  });
}

std::vector<CacheData> BlockGameDataManager::GetCacheList(eHeroDefine eHero) const {
  std::vector<CacheData> list;
  for (const eHeroDefine owner : {eHero, eHeroDefine::None}) {
    // Looked up with find, so that asking for a hero without rows adds no empty list.
    const auto own = m_dicCacheData.find(owner);
    if (own != m_dicCacheData.end()) list.insert(list.end(), own->second.begin(), own->second.end());
  }
  return list;
}

const BlockHeroData& BlockGameDataManager::GetBlockHeroData(eHeroDefine eHero) const {
  // Static, because the caller gets a reference that must outlive this call.
  static const BlockHeroData kNone;
  const auto row = m_dicHeroData.find(eHero);
  return row != m_dicHeroData.end() ? row->second : kNone;
}

}  // namespace client
