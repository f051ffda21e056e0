/*
 * Holds the enums shared by the run game's rows and code, most of them with a table of names. In
 * such a table the position of a name equals the number of its value, and an overload of enumNames
 * hands the table out for its enum. Enum and table are two separate lists, so a value added, moved
 * or removed in one needs the same change in the other. Where the numbers of an enum have gaps,
 * empty strings keep the later names in place.
 */
#pragma once

#include <cstdint>

// What the run game's tables and templates name.
namespace client {

// --- the track ---

enum class eRunCollisionLayer : std::int32_t { None, Track, Roof, Wall, Obstacle, Item, Jump };
// Seven names for the values 0 to 6, so that position 4 is Obstacle as in the enum.
inline constexpr const char* kRunCollisionLayerNames[] = {"None", "Track", "Roof", "Wall", "Obstacle", "Item", "Jump"};
// The argument has no name because only its type counts: it picks the overload for this enum.
// Returning a reference to the array, not a pointer, lets the caller still see its length.
inline const auto& enumNames(eRunCollisionLayer) { return kRunCollisionLayerNames; }

// A bit for each layer, so that several may be asked for together.
enum class eRunCollisionLayerMask : std::int32_t {
  // Each value is 1 shifted left by the number of its layer: Track is layer 1 and gives 2,
  // Obstacle is layer 4 and gives 16. A layer that gets another number needs another bit here. Bit
  // 0 would belong to the layer None and stays unused.
  None = 0,
  Track = 2,
  Roof = 4,
  Wall = 8,
  Obstacle = 16,
  Item = 32,
  Jump = 64,
  // 2 | 64 is 66, so both the track and the jump layer match.
  Floor = Track | Jump  // what one lands on
};

// These numbers don't agree with those of eRunCollisionLayer, though many names do: Obstacle is 3
// here and 4 there, Roof is 6 here and 2 there. A cast from one to the other gives a wrong layer,
// so it takes a mapping.
enum class eRunBlockType : std::int32_t { None, Ground, Bridge, Obstacle, Item, Jump, Roof };
inline constexpr const char* kRunBlockTypeNames[] = {"None", "Ground", "Bridge", "Obstacle", "Item", "Jump", "Roof"};
inline const auto& enumNames(eRunBlockType) { return kRunBlockTypeNames; }

// The numbers come in groups with gaps between them: scores from 1, letters from 11, special items
// from 21. Not every number in use has an enumerator; 2, 4 and 5 and the letters 12 to 18 have
// only a name in the table below.
enum class eRunItemType : std::int32_t {
  None,
  Score_1,
  Score_3 = 3,
  Score_6 = 6,
  Bonus_1 = 11,  // the letters
  Bonus_9 = 19,
  Special_RecoverHP_1 = 21,
  Special_RecoverHP_2,
  Special_Dash,
  Special_Gaint,
  Special_Magnet,
  Special_ObstacleToItem
};
// Four empty strings fill the positions 7 to 10 and one fills 20, which puts Bonus_1 at 11 and
// Special_RecoverHP_1 at 21. Without them each later name would belong to a smaller number.
inline constexpr const char* kRunItemTypeNames[] = {"None",
                                                    "Score_1",
                                                    "Score_2",
                                                    "Score_3",
                                                    "Score_4",
                                                    "Score_5",
                                                    "Score_6",
                                                    "",
                                                    "",
                                                    "",
                                                    "",
                                                    "Bonus_1",
                                                    "Bonus_2",
                                                    "Bonus_3",
                                                    "Bonus_4",
                                                    "Bonus_5",
                                                    "Bonus_6",
                                                    "Bonus_7",
                                                    "Bonus_8",
                                                    "Bonus_9",
                                                    "",
                                                    "Special_RecoverHP_1",
                                                    "Special_RecoverHP_2",
                                                    "Special_Dash",
                                                    "Special_Gaint",
                                                    "Special_Magnet",
                                                    "Special_ObstacleToItem"};
inline const auto& enumNames(eRunItemType) { return kRunItemTypeNames; }

enum class eRunActorState : std::int32_t { None, Spawn, Active, Dead, Despawn };

// --- skills ---

enum class eRunHeroSkillUseType : std::int32_t { Automatic, Manual };
// There is no None in this enum: 0 already means Automatic.
inline constexpr const char* kRunHeroSkillUseTypeNames[] = {"Automatic", "Manual"};
inline const auto& enumNames(eRunHeroSkillUseType) { return kRunHeroSkillUseTypeNames; }

enum class eRunSkillTarget : std::int32_t { Self, Party };
// Here too 0 is a real choice, Self, and not a mark for a missing one.
inline constexpr const char* kRunSkillTargetNames[] = {"Self", "Party"};
inline const auto& enumNames(eRunSkillTarget) { return kRunSkillTargetNames; }

// What fills and empties a skill's gauge: seconds, a way, or a number of events.
enum class eRunSkillChargeMethod : std::int32_t {
  Time,
  AirTime,
  GroundTime,
  Jump,
  Damage,
  Revival,
  BreakObstacle,
  GetScoreItem,
  UseShield,
  GetItem,
  Distance,
  // Stands apart from Jump, with the number 11 against 3, and is a method of its own.
  Jump2,
  SlideTime
};
// The names run on across the rows: the first row holds the positions 0 to 6, and GetScoreItem
// opens the second at 7.
inline constexpr const char* kRunSkillChargeMethodNames[] = {
    "Time",         "AirTime",   "GroundTime", "Jump",     "Damage", "Revival",  "BreakObstacle",
    "GetScoreItem", "UseShield", "GetItem",    "Distance", "Jump2",  "SlideTime"};
inline const auto& enumNames(eRunSkillChargeMethod) { return kRunSkillChargeMethodNames; }

enum class eRunCommonSkillID : std::int32_t {
  None,
  Item_Dash,
  Item_Giant,
  Item_Magnet,
  BonusTime,
  // An ordinary entry with the number 5 and a name, in the middle of the list and not at its end.
  // Taking it out would shift all the skills after it by one.
  Invalid,
  ReadyItem_StartDash,
  Slide,
  PreventFall,
  Damage,
  Item_ReplaceObstacle,
  Item_RecoverHP1,
  Item_RecoverHP2,
  KillBlock,
  DestroyBlock,
  Revive_FX,
  ReadyItem_Shield,
  SpeedUp,
  SpeedDown,
  Shield,
  Item_Dash_Upgrade,
  Revive,
  // Equals 22, the number of values before it, as long as they run on without a gap. A new skill
  // goes right before it, with its name at the end of the table, and the existing numbers stay as
  // they are.
  Count
};
// Ends with Revive at position 21; Count is no skill and has no name.
inline constexpr const char* kRunCommonSkillNames[] = {"None",
                                                       "Item_Dash",
                                                       "Item_Giant",
                                                       "Item_Magnet",
                                                       "BonusTime",
                                                       "Invalid",
                                                       "ReadyItem_StartDash",
                                                       "Slide",
                                                       "PreventFall",
                                                       "Damage",
                                                       "Item_ReplaceObstacle",
                                                       "Item_RecoverHP1",
                                                       "Item_RecoverHP2",
                                                       "KillBlock",
                                                       "DestroyBlock",
                                                       "Revive_FX",
                                                       "ReadyItem_Shield",
                                                       "SpeedUp",
                                                       "SpeedDown",
                                                       "Shield",
                                                       "Item_Dash_Upgrade",
                                                       "Revive"};
inline const auto& enumNames(eRunCommonSkillID) { return kRunCommonSkillNames; }

enum class eRunEffectType : std::int32_t {
  None,
  Revive,
  Escape,
  Magnet,
  Giant,
  Dash,
  Transform,
  Fly,
  SpawnBlock,
  ChangeDamage,
  UpgradeScoreItem,
  ReplaceObstacle,
  RecoverHP,
  PreventFall,
  ChargeSkill,
  PlayFX,
  ChangeMoveSpeed,
  // Holds the number 17, between real effects, so a test for a valid effect can't be a mere
  // comparison with the ends of the enum.
  Invalid,
  Slide,
  FadeAmbientColor,
  Damage,
  SpawnRandomBlock,
  Shield,
  PlayCommonSkill,
  ShortDash,
  PlaySFX,
  SpawnRandomBlock2,
  ReplaceCommonSkill,
  ShowBlackBackground,
  IgnoreTimeDamage,
  Count
};
// Thirty names for the values 0 to 29, again without one for Count.
inline constexpr const char* kRunEffectTypeNames[] = {"None",
                                                      "Revive",
                                                      "Escape",
                                                      "Magnet",
                                                      "Giant",
                                                      "Dash",
                                                      "Transform",
                                                      "Fly",
                                                      "SpawnBlock",
                                                      "ChangeDamage",
                                                      "UpgradeScoreItem",
                                                      "ReplaceObstacle",
                                                      "RecoverHP",
                                                      "PreventFall",
                                                      "ChargeSkill",
                                                      "PlayFX",
                                                      "ChangeMoveSpeed",
                                                      "Invalid",
                                                      "Slide",
                                                      "FadeAmbientColor",
                                                      "Damage",
                                                      "SpawnRandomBlock",
                                                      "Shield",
                                                      "PlayCommonSkill",
                                                      "ShortDash",
                                                      "PlaySFX",
                                                      "SpawnRandomBlock2",
                                                      "ReplaceCommonSkill",
                                                      "ShowBlackBackground",
                                                      "IgnoreTimeDamage"};
inline const auto& enumNames(eRunEffectType) { return kRunEffectTypeNames; }

// Whole numbers start at 1 and fractions at 11, so the group can be told from the number.
enum class eRunEffectUpgradeValueType : std::int32_t {
  None,
  IntValue1,
  IntValue2,
  FloatValue1 = 11,
  FloatValue2,
  FloatValue3
};
// Eight empty strings take the positions 3 to 10, so that FloatValue1 lands on 11.
inline constexpr const char* kRunEffectUpgradeValueNames[] = {
    "None", "IntValue1", "IntValue2", "", "", "", "", "", "", "", "", "FloatValue1", "FloatValue2", "FloatValue3"};
inline const auto& enumNames(eRunEffectUpgradeValueType) { return kRunEffectUpgradeValueNames; }

// --- runners ---

enum class eRunLocomotionType : std::int32_t {
  Run,
  Dash,
  Slide,
  Fly,
  // With four kinds numbered from 0, this is 4 and can size an array with a place for each.
  Count
};  // a later one is shown before the others

// The numbers double as parameter numbers: RunUserData::GetParam casts an item to its number, and
// RunReady asks for its slot plus 1. The first slot is therefore IncreaseMaxHP, and None belongs
// to no slot.
enum class eRunReadyItemIndex : std::int32_t {
  None,
  IncreaseMaxHP,
  IncreaseItemBuff,
  IncreaseBonusTime,
  UpgradeSkill,
  StartDash,
  Revive
};

// A slide takes two actions, a start and an end, each with its own position in the demonstration.
enum class eRunAutoPlayAction : std::int32_t { None, Jump, SlideStart, SlideEnd };
inline constexpr const char* kRunAutoPlayActionNames[] = {"None", "Jump", "SlideStart", "SlideEnd"};
inline const auto& enumNames(eRunAutoPlayAction) { return kRunAutoPlayActionNames; }

}  // namespace client
