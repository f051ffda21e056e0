#pragma once

#include <cstdint>
#include <string>
#include <vector>

namespace engine {
class Description;
}

namespace client {

enum class eHeroDefine : std::int32_t;

// The sounds of the run game; its table and templates write the numbers. Those of heroes are told for the first hero.
enum class eRunSFXIndex : std::int32_t {
  None,
  Jump,
  Jump_Last,
  Jump_Block,
  Jump_Escape,
  Footstep_Left,
  Footstep_Right,
  Footstep_Giant_Left,
  Footstep_Giant_Right,
  Landing,
  Landing_Giant,
  Landing_HighSpeed,
  Scale_Up = 21,
  Scale_Down,
  Fly_Loop = 25,
  Slide_Loop,
  Dash_Loop,
  Magnet_Loop,
  Revival,
  Bonus,
  Item_Replace,
  Stage_Start,
  Stage_Clear,
  Game_Over,
  Use_ReadyItem,
  Get_Item_Score = 41,
  Get_Item_Score_Big,
  Get_Item_Dash,
  Get_Item_Magnet,
  Get_Item_Giant,
  Get_Item_Alphabet,
  Get_Item_Recovery,
  Get_Item_Recovery_Big,
  Get_Item_Replace_Obstacle,
  Block_Move = 61,
  Block_Jump_Up,
  Block_Jump_Down,
  Block_Scale_Up,
  Block_Scale_Down,
  Block_Land,
  Block_Throw,
  Block_Explosion,
  Block_Hit,
  Block_Falling,
  Voice_Start_Hero1 = 81,
  Voice_Hit_Hero1 = 85,
  Voice_Death_HP_Hero1 = 89,
  Voice_Death_Fallen_Hero1 = 93,
  Voice_Death_Hit_Hero1 = 97,
  Voice_Game_Start = 101,
  Voice_Revival_Step1_Hero1 = 105,  // two for each hero
  Voice_Revival_Step2_Hero1,
  Voice_Jump_Hero1_1 = 113,  // two for each hero, and a gap
  Voice_Slide_Hero1 = 125,
  Voice_Escape_Hero1 = 129,
  Voice_Skill_Hero1 = 133,
  Skill_Start_Hero1 = 201,
  Skill_End_Hero1
};

// The same sound of another hero.
inline eRunSFXIndex OfHero(eRunSFXIndex eFirst, eHeroDefine eHero, std::int32_t iStep = 1) {
  return static_cast<eRunSFXIndex>(static_cast<std::int32_t>(eFirst) + (static_cast<std::int32_t>(eHero) - 1) * iStep);
}

struct RunSFXData {
  static void describe(engine::Description& d);

  eRunSFXIndex index = eRunSFXIndex::None;
  std::int32_t channel = 0;  // of the sound manager; a new sound cuts off the channel's old one
  std::string name;          // empty: silent
  bool loop = false;
  float volume = 0;
  float delay = 0;  // seconds of the game clock
};

struct RunSoundTable {
  static void describe(engine::Description& d);

  std::vector<RunSFXData> sfxData;
};

}  // namespace client
