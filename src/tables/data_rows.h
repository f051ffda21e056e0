#pragma once

#include <array>
#include <cstdint>
#include <string>

#include "tables/game_data_type.h"

namespace engine {
class Description;
}

// The rows of the published tables, columns in the order of their files. TitleID and DescID are
// string ids, Icon names a sprite. An absent text is empty.
namespace client {

// The numbers in CostType. What costs anything else isn't for sale.
enum : std::int32_t { kCostsCoins = 1, kCostsJewels = 2 };
// What the shop gives for a thing that had that price.
constexpr std::int32_t GetSalePrice(std::int32_t iCostValue) { return iCostValue / 2; }

// Groups the items and fashions of shops, bag and wardrobe.
enum class eMMOUICategory : std::int32_t {
  None,
  Upper,
  Lower,
  Inner,
  OnePiece,
  Shoes,
  HeadGear,
  Accessory,
  Lifting,
  MakeUp,
  Fishing,
  Balloon,
  Snack,
  Dyeing,
  Pet,
  Toy,
  Count
};

// Pets and other actors.
struct Data_Actor {
  static constexpr GameDataType kType = GameDataType::GAMEDATA_TYPE_Data_Actor;
  static void describe(engine::Description& d);

  std::int32_t ID = 0;
  std::string Resource, Resource2;
  std::int32_t Type = 0, TitleID = 0, DescID = 0, Effect = 0, Tap = 0, UISortOrder = 0;
  float FeedCycle = 0;
  std::int32_t GrowCycle = 0, GrowMax = 0, GrowNeedFeedValue = 0, FriendshipCycle = 0, FriendshipMax = 0,
               FriendshipNeedFeedValue = 0, NextPetID = 0, RewardGroupID = 0, CostType = 0, CostValue = 0;
  float Scale = 0, UIScale = 0;
  std::int32_t Stature = 0, UIVisible = 0;
};

// What a fashion or an item does to its owner.
struct Data_Effect {
  static constexpr GameDataType kType = GameDataType::GAMEDATA_TYPE_Data_Effect;
  static void describe(engine::Description& d);

  std::int32_t ID = 0;
  std::string Icon;
  std::int32_t Type = 0;
  float Value = 0;
  std::int32_t TitleID = 0, DescID = 0;
};

// Clothes, face paint and hair.
struct Data_Fashion {
  static constexpr GameDataType kType = GameDataType::GAMEDATA_TYPE_Data_Fashion;
  static void describe(engine::Description& d);

  std::int32_t ID = 0, Resource = 0;
  std::string Icon;
  std::int32_t Kind = 0, TitleID = 0, DescID = 0, CostType = 0, CostValue = 0, Effect = 0, ColorIndex = 0,
               UICategory = 0, UISortOrder = 0, UIVisible = 0, Effect2 = 0;
};

// Fishing values of a rod, a bait or a fish; a catch adds them up.
struct Data_Fishing {
  static constexpr GameDataType kType = GameDataType::GAMEDATA_TYPE_Data_Fishing;
  static void describe(engine::Description& d);

  std::int32_t ID = 0, Type = 0;
  float WaitingDuration = 0, HookTouchLimit = 0, HP = 0, StartDamage = 0, Damage = 0, Recovery = 0, DamageRange = 0,
        PullVelocityBounce = 0, FishSpeed = 0, FishMoveRangeMin = 0, FishMoveRangeMax = 0, FishSpeed2 = 0,
        FishMoveRangeMin2 = 0, FishMoveRangeMax2 = 0, FishPattern2Rate = 0, FishMoveCycleMin = 0, FishMoveCycleMax = 0;
};

// Everything that fits into a bag.
struct Data_Item {
  static constexpr GameDataType kType = GameDataType::GAMEDATA_TYPE_Data_Item;
  // Some of the numbers in Type. What comes out of the water beside fish does so without a fight.
  enum : std::int32_t {
    kBait = 3,
    kRod = 4,
    kFish = 8,
    kOtherCatch = 9,
    kBagExtension = 11,
    kTankExtension = 12,
    kToy = 13,
    kNewName = 14
  };
  // The numbers in Use: what one does with it. Fish can be held, too.
  enum : std::int32_t { kHold, kPutOn, kKeepInTank, kHook, kUseUp, kPitch };
  bool CanBeHeld() const { return Use == kHold || Use == kKeepInTank; }
  static void describe(engine::Description& d);

  std::int32_t ID = 0, Resource = 0;
  std::string Icon;
  std::int32_t Type = 0, Use = 0, TitleID = 0, DescID = 0, Overlap = 0, CostType = 0, CostValue = 0, LinkType = 0,
               FashionType = 0, Effect = 0, UICategory = 0, UIVisible = 0, Value = 0;
  std::string Resource2;
  std::int32_t Tap = 0, UISortOrder = 0, FeedMaxCount = 0, FeedCycle = 0, NextItemID = 0, Supply = 0;
};

// What one draw may give.
struct Data_Reward {
  static constexpr GameDataType kType = GameDataType::GAMEDATA_TYPE_Data_Reward;
  static void describe(engine::Description& d);

  std::int32_t ID = 0, NeedItem = 0, NeedCount = 0, Type = 0, DiceCount = 0, Item1 = 0, Item1Fact = 0, Item2 = 0,
               Item2Fact = 0, Item3 = 0, Item3Fact = 0, Item4 = 0, Item4Fact = 0, Item5 = 0, Item5Fact = 0,
               Item1Count = 0, Item2Count = 0, Item3Count = 0, Item4Count = 0, Item5Count = 0;

  std::array<std::int32_t, 5> Items() const { return {Item1, Item2, Item3, Item4, Item5}; }
};

// Rewards that are drawn from together.
struct Data_RewardGroup {
  static constexpr GameDataType kType = GameDataType::GAMEDATA_TYPE_Data_RewardGroup;
  static void describe(engine::Description& d);

  std::int32_t ID = 0, Reward1 = 0, Reward1Fact = 0, Reward2 = 0, Reward2Fact = 0, Reward3 = 0, Reward3Fact = 0,
               Reward4 = 0, Reward4Fact = 0, Reward5 = 0, Reward5Fact = 0, Reward6 = 0, Reward6Fact = 0, Reward7 = 0,
               Reward7Fact = 0, Reward8 = 0, Reward8Fact = 0, Reward9 = 0, Reward9Fact = 0, Reward10 = 0,
               Reward10Fact = 0, DiceCount = 0, Type = 0;

  std::array<std::int32_t, 10> Rewards() const {
    return {Reward1, Reward2, Reward3, Reward4, Reward5, Reward6, Reward7, Reward8, Reward9, Reward10};
  }
};

struct Data_Skill {
  static constexpr GameDataType kType = GameDataType::GAMEDATA_TYPE_Data_Skill;
  static void describe(engine::Description& d);

  std::int32_t ID = 0, Resource = 0;
  std::string Icon;
  std::int32_t Type = 0, Value = 0, TitleID = 0, DescID = 0, NeedItem = 0, CostItem = 0, CostItemCount = 0,
               RewardGroup = 0, ChangeSkill = 0;
};

struct Data_SkillGroup {
  static constexpr GameDataType kType = GameDataType::GAMEDATA_TYPE_Data_SkillGroup;
  static void describe(engine::Description& d);

  std::int32_t ID = 0, Skill1 = 0, Skill2 = 0, Skill3 = 0, Skill4 = 0, Skill5 = 0, Skill6 = 0, Skill7 = 0, Skill8 = 0,
               Skill9 = 0, Skill10 = 0, Skill11 = 0, Skill12 = 0, Skill13 = 0, Skill14 = 0, Skill15 = 0, Skill16 = 0;

  std::array<std::int32_t, 16> Skills() const {
    return {Skill1, Skill2,  Skill3,  Skill4,  Skill5,  Skill6,  Skill7,  Skill8,
            Skill9, Skill10, Skill11, Skill12, Skill13, Skill14, Skill15, Skill16};
  }
};

}  // namespace client
