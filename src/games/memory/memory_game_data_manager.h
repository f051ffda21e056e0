#pragma once

#include <array>
#include <cstdint>
#include <string>
#include <vector>

#include "foundation/effects/cache_manager.h"
#include "foundation/singleton.h"
#include "tables/row_map.h"

namespace client {

// What a pair of a card does.
enum class eMemoryGameCardSkill : std::int32_t {
  NONE,
  SKILL_DAMAGE1,
  SKILL_DAMAGE2,
  SKILL_DAMAGE3,
  SKILL_ATTACK_ATTACK_DOUBLE,
  SKILL_ATTACK_ATTACK_TRIPLE,
  SKILL_ATTACK_DEFENCE_DOUBLE,
  SKILL_ATTACK_DEFENCE_TRIPLE,
  SKILL_ATTACK_NODAMAGE,
  SKILL_ATTACK_SHUFFLE,
  SKILL_ATTACK_RESET,
  Count
};

// One card. Equal ids form a pair.
struct MemoryGameCardData {
  std::int32_t m_iID = 0;
  std::string m_strIconName;
  float m_fAttack = 0;   // damage, or the factor of a skill that multiplies it
  float m_fDefence = 0;  // the factor of a skill that multiplies the defence
  eMemoryGameCardSkill m_eSkill = eMemoryGameCardSkill::NONE;
  std::string m_strProjectile;
  float m_fProjectileAngle = 0;
  std::int64_t m_lNameID = 0, m_lSkillNameID = 0, m_lTooltipID = 0, m_lCastInfoID = 0;
  std::string m_strSound1, m_strSound2;
  std::int32_t m_iMinArena = 0;
};

// A board's size and cards follow from the players' ratings. Negative bounds are none.
struct MemoryGameArenaData {
  std::int32_t m_iArena = 0;
  std::int64_t m_lMinRating = 0, m_lMaxRating = 0;
  std::int32_t m_iInterpolation = 0;  // how far the device's own strength may lie from the player's
};

// The tables of the card battle, read at the first use.
class MemoryGameDataManager : public Singleton<MemoryGameDataManager> {
 public:
  static constexpr std::int32_t kArenaCount = 10;

  MemoryGameDataManager();

  std::int32_t GetArena(std::int64_t lRating1, std::int64_t lRating2) const;  // by the better player
  const MemoryGameArenaData* GetArenaData(std::int32_t iArena) const { return m_dicArenaData.Find(iArena); }
  const MemoryGameCardData* GetCardData(std::int32_t iCardID) const { return m_dicCardData.Find(iCardID); }
  const std::vector<std::int32_t>& GetValidCardList(std::int32_t iArena) const;  // none outside the arenas
  const std::vector<CacheData>& GetCacheList() const { return m_listCacheData; }

 private:
  void LoadCardData();
  void LoadCacheData();
  void LoadArenaData();

  RowMap<std::int32_t, MemoryGameArenaData> m_dicArenaData;
  std::vector<CacheData> m_listCacheData;
  RowMap<std::int32_t, MemoryGameCardData> m_dicCardData;
  std::array<std::vector<std::int32_t>, kArenaCount> m_listArenaValidCard;
};

}  // namespace client
