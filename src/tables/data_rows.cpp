/*
 * Binds the members of the table rows to columns of the same name. Each describe function sets Row
 * to its own type and then chains one COLUMN per member onto the description. The macro makes both
 * the text and the member pointer from a single word, so renaming a member also renames the column
 * that it stands for.
 */
#include "tables/data_rows.h"

#include "engine/scene/description.h"

// Each function below names the columns of its Row once, in the order of the published file.
#define COLUMN(name) .field(#name, &Row::name)

namespace client {

void Data_Actor::describe(engine::Description& d) {
  using Row = Data_Actor;
  // The first step becomes d.field("ID", &Data_Actor::ID), and each further COLUMN calls field on
  // what the one before returned. That is why no dots or commas stand between them.
  d COLUMN(ID) COLUMN(Resource) COLUMN(Resource2) COLUMN(Type) COLUMN(TitleID) COLUMN(DescID) COLUMN(Effect) COLUMN(Tap)
      COLUMN(UISortOrder) COLUMN(FeedCycle) COLUMN(GrowCycle) COLUMN(GrowMax) COLUMN(GrowNeedFeedValue)
          COLUMN(FriendshipCycle) COLUMN(FriendshipMax) COLUMN(FriendshipNeedFeedValue) COLUMN(NextPetID)
              COLUMN(RewardGroupID) COLUMN(CostType) COLUMN(CostValue) COLUMN(Scale) COLUMN(UIScale) COLUMN(Stature)
                  COLUMN(UIVisible);
}

void Data_Effect::describe(engine::Description& d) {
  using Row = Data_Effect;
  d COLUMN(ID) COLUMN(Icon) COLUMN(Type) COLUMN(Value) COLUMN(TitleID) COLUMN(DescID);
}

void Data_Fashion::describe(engine::Description& d) {
  using Row = Data_Fashion;
  // Effect2 stands last, far from Effect, because the list follows the file and not the meaning.
  d COLUMN(ID) COLUMN(Resource) COLUMN(Icon) COLUMN(Kind) COLUMN(TitleID) COLUMN(DescID) COLUMN(CostType)
      COLUMN(CostValue) COLUMN(Effect) COLUMN(ColorIndex) COLUMN(UICategory) COLUMN(UISortOrder) COLUMN(UIVisible)
          COLUMN(Effect2);
}

void Data_Fishing::describe(engine::Description& d) {
  using Row = Data_Fishing;
  // The second set of speed and range ends in 2, while the first has no number. The cycle columns
  // exist only once.
  d COLUMN(ID) COLUMN(Type) COLUMN(WaitingDuration) COLUMN(HookTouchLimit) COLUMN(HP) COLUMN(StartDamage) COLUMN(Damage)
      COLUMN(Recovery) COLUMN(DamageRange) COLUMN(PullVelocityBounce) COLUMN(FishSpeed) COLUMN(FishMoveRangeMin)
          COLUMN(FishMoveRangeMax) COLUMN(FishSpeed2) COLUMN(FishMoveRangeMin2) COLUMN(FishMoveRangeMax2)
              COLUMN(FishPattern2Rate) COLUMN(FishMoveCycleMin) COLUMN(FishMoveCycleMax);
}

void Data_Item::describe(engine::Description& d) {
  using Row = Data_Item;
  // Resource2 is again apart from Resource.
  d COLUMN(ID) COLUMN(Resource) COLUMN(Icon) COLUMN(Type) COLUMN(Use) COLUMN(TitleID) COLUMN(DescID) COLUMN(Overlap)
      COLUMN(CostType) COLUMN(CostValue) COLUMN(LinkType) COLUMN(FashionType) COLUMN(Effect) COLUMN(UICategory)
          COLUMN(UIVisible) COLUMN(Value) COLUMN(Resource2) COLUMN(Tap) COLUMN(UISortOrder) COLUMN(FeedMaxCount)
              COLUMN(FeedCycle) COLUMN(NextItemID) COLUMN(Supply);
}

void Data_Reward::describe(engine::Description& d) {
  using Row = Data_Reward;
  // Each item is spread over three columns: Item3 and Item3Fact stand together, but Item3Count
  // comes only after all five pairs.
  d COLUMN(ID) COLUMN(NeedItem) COLUMN(NeedCount) COLUMN(Type) COLUMN(DiceCount) COLUMN(Item1) COLUMN(Item1Fact)
      COLUMN(Item2) COLUMN(Item2Fact) COLUMN(Item3) COLUMN(Item3Fact) COLUMN(Item4) COLUMN(Item4Fact) COLUMN(Item5)
          COLUMN(Item5Fact) COLUMN(Item1Count) COLUMN(Item2Count) COLUMN(Item3Count) COLUMN(Item4Count)
              COLUMN(Item5Count);
}

void Data_RewardGroup::describe(engine::Description& d) {
  using Row = Data_RewardGroup;
  // Ten pairs without counts. DiceCount and Type close the list here, whereas in Data_Reward they
  // stand before the items.
  d COLUMN(ID) COLUMN(Reward1) COLUMN(Reward1Fact) COLUMN(Reward2) COLUMN(Reward2Fact) COLUMN(Reward3)
      COLUMN(Reward3Fact) COLUMN(Reward4) COLUMN(Reward4Fact) COLUMN(Reward5) COLUMN(Reward5Fact) COLUMN(Reward6)
          COLUMN(Reward6Fact) COLUMN(Reward7) COLUMN(Reward7Fact) COLUMN(Reward8) COLUMN(Reward8Fact) COLUMN(Reward9)
              COLUMN(Reward9Fact) COLUMN(Reward10) COLUMN(Reward10Fact) COLUMN(DiceCount) COLUMN(Type);
}

void Data_Skill::describe(engine::Description& d) {
  using Row = Data_Skill;
  // The cost is named by CostItem and CostItemCount here, not by CostType and CostValue as in the
  // actors, fashions and items.
  d COLUMN(ID) COLUMN(Resource) COLUMN(Icon) COLUMN(Type) COLUMN(Value) COLUMN(TitleID) COLUMN(DescID) COLUMN(NeedItem)
      COLUMN(CostItem) COLUMN(CostItemCount) COLUMN(RewardGroup) COLUMN(ChangeSkill);
}

void Data_SkillGroup::describe(engine::Description& d) {
  using Row = Data_SkillGroup;
  // The sixteen skills are separate members and not an array, so a seventeenth would need both a
  // member and a COLUMN here.
  d COLUMN(ID) COLUMN(Skill1) COLUMN(Skill2) COLUMN(Skill3) COLUMN(Skill4) COLUMN(Skill5) COLUMN(Skill6) COLUMN(Skill7)
      COLUMN(Skill8) COLUMN(Skill9) COLUMN(Skill10) COLUMN(Skill11) COLUMN(Skill12) COLUMN(Skill13) COLUMN(Skill14)
          COLUMN(Skill15) COLUMN(Skill16);
}

}  // namespace client
