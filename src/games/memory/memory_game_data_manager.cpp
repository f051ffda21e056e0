/*
 * Reads the card battle's three tables when the manager is constructed and answers lookups from
 * them. Cards are kept by id and also listed by arena, so that a board can ask which ids fit it.
 * Arenas are found by rating. Of rows with equal ids in the card and arena tables the first one
 * stays, while the pool rows are kept as they come.
 */
#include "games/memory/memory_game_data_manager.h"

#include <algorithm>

#include "engine/core/log.h"
#include "engine/data/xml.h"
#include "tables/game_data_util.h"

namespace client {

namespace {

constexpr const char* kCards = "MemoryGameCardTable";
constexpr const char* kPools = "MemoryGameCache";
constexpr const char* kArenas = "MemoryGameArena";

// The first of two rows with one id counts: others may have been told of it already.
template <class Row>
bool Add(RowMap<std::int32_t, Row>& dicRow, std::int32_t iID, Row kRow, const char* strTable) {
  // False tells the caller that the row was not taken, so that it can leave out whatever else it
  // would do with it.
  if (dicRow.Find(iID) == nullptr) return dicRow.Set(iID, std::move(kRow));
  engine::logWarning(std::string("Table ") + strTable + " has two rows with id " + std::to_string(iID));
  return false;
}

MemoryGameCardData ReadCard(const engine::Xml& kNode) {
  const int skill = kNode.number("skill");
  // Count is 11, so 10 is the last number that may be cast; 11 or -1 is logged and read as NONE.
  const bool known = skill >= 0 && skill < static_cast<int>(eMemoryGameCardSkill::Count);
  if (!known) engine::logWarning(std::string(kCards) + " names an unknown skill " + std::to_string(skill));
  return {.m_iID = kNode.number("id"),
          .m_strIconName = std::string(kNode.text("icon")),
          .m_fAttack = kNode.decimal("attack"),
          .m_fDefence = kNode.decimal("defence"),
          .m_eSkill = known ? static_cast<eMemoryGameCardSkill>(skill) : eMemoryGameCardSkill::NONE,
          .m_strProjectile = std::string(kNode.text("projectile")),
          .m_fProjectileAngle = kNode.decimal("angle"),
          .m_lNameID = GameDataUtil::GetLong(kNode, "name"),
          .m_lSkillNameID = GameDataUtil::GetLong(kNode, "skillname"),
          .m_lTooltipID = GameDataUtil::GetLong(kNode, "tooltip"),
          .m_lCastInfoID = GameDataUtil::GetLong(kNode, "castinfo"),
          .m_strSound1 = std::string(kNode.text("sound1")),
          .m_strSound2 = std::string(kNode.text("sound2")),
          .m_iMinArena = kNode.number("minarena")};
}

}  // namespace

MemoryGameDataManager::MemoryGameDataManager() {
  LoadCardData();
  LoadCacheData();
  LoadArenaData();
}

void MemoryGameDataManager::LoadCardData() {
  GameDataUtil::EachBundleRow(kCards, [this](const engine::Xml& kNode) {
    const MemoryGameCardData card = ReadCard(kNode);
    // A repeated id must stop here, or the arena lists would name the card twice.
    if (!Add(m_dicCardData, card.m_iID, card, kCards)) return;
    // A lowest arena of 7 puts the card into the lists 7, 8 and 9, and a negative one counts as 0.
    // With 10 or more it is in no list, though GetCardData still finds it.
    for (std::int32_t arena = std::max(card.m_iMinArena, 0); arena < kArenaCount; ++arena) {
      m_listArenaValidCard[static_cast<std::size_t>(arena)].push_back(card.m_iID);
    }
  });
}

void MemoryGameDataManager::LoadCacheData() {
  GameDataUtil::EachBundleRow(kPools,
                              [this](const engine::Xml& kNode) { m_listCacheData.push_back(CacheData::Read(kNode)); });
}

void MemoryGameDataManager::LoadArenaData() {
  GameDataUtil::EachBundleRow(kArenas, [this](const engine::Xml& kNode) {
    const MemoryGameArenaData arena{kNode.number("id"), GameDataUtil::GetLong(kNode, "minrating"),
                                    GameDataUtil::GetLong(kNode, "maxrating"), kNode.number("interpolation")};
    Add(m_dicArenaData, arena.m_iArena, arena, kArenas);
  });
}

std::int32_t MemoryGameDataManager::GetArena(std::int64_t lRating1, std::int64_t lRating2) const {
  const std::int64_t rating = std::max(lRating1, lRating2);
  const auto holds = [rating](const MemoryGameArenaData& kArena) {
    // The lower bound belongs to the arena and the upper one does not: 1000 to 2000 holds 1000 and
    // 1999, but not 2000. Neighbouring rows can thus share a bound.
    return (kArena.m_lMinRating < 0 || rating >= kArena.m_lMinRating) &&
           (kArena.m_lMaxRating < 0 || rating < kArena.m_lMaxRating);
  };
  const auto found = std::find_if(m_dicArenaData.begin(), m_dicArenaData.end(), holds);
  // A rating that no row holds plays in arena 1.
  return found != m_dicArenaData.end() ? found->m_iArena : 1;
}

const std::vector<std::int32_t>& MemoryGameDataManager::GetValidCardList(std::int32_t iArena) const {
  // Static, because the caller gets a reference that must outlive this call.
  static const std::vector<std::int32_t> kNone;
  return iArena >= 0 && iArena < kArenaCount ? m_listArenaValidCard[static_cast<std::size_t>(iArena)] : kNone;
}

}  // namespace client
