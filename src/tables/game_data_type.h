#pragma once

#include <cstdint>

namespace client {

// The published tables. The number stands in each file and decides which table its rows fill.
enum class GameDataType : std::int32_t {
  GAMEDATA_TYPE_NONE = 0,
  GAMEDATA_TYPE_Data_Actor,
  GAMEDATA_TYPE_Data_Effect,
  GAMEDATA_TYPE_Data_Fashion,
  GAMEDATA_TYPE_Data_Fishing,
  GAMEDATA_TYPE_Data_Item,
  GAMEDATA_TYPE_Data_Reward,
  GAMEDATA_TYPE_Data_RewardGroup,
  GAMEDATA_TYPE_Data_Skill,
  GAMEDATA_TYPE_Data_SkillGroup,
  GAMEDATA_TYPE_MAX,
};

inline constexpr int kGameDataTypeCount = static_cast<int>(GameDataType::GAMEDATA_TYPE_MAX);

}  // namespace client
