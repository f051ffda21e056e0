/*
 * Tests the data side of fishing: whether a player stands in an area, which skill a bait selects
 * there, how the settings of the equipment add up and how items are described. Most cases load
 * small tables as JSON through the record fixture and then ask the game's lookups. The tables have
 * deliberate gaps, such as IDs without a row, because the lookups must get past them.
 */
#include <gtest/gtest.h>

#include "engine/physics/classes.h"
#include "engine/physics/collider.h"
#include "engine/scene/world.h"
#include "fishing/play/mmo_fishing_area.h"
#include "fishing/play/mmo_fishing_manager.h"
#include "goods/mmo_fishing_utility.h"
#include "tests/records/record_fixture.h"

namespace client {
namespace {

class FishingPlacesTest : public RecordTest {
 protected:
  engine::World world{engine::Clock::Source::Manual};

  // Each call puts one more area into the same world, so a test can ask several groups in turn.
  MMOFishingArea& area(std::int32_t group) {
    engine::SceneObject* object = world.create("Spot");
    object->add<engine::BoxCollider>()->setSize({2, 0.2f, 2});  // its top lies at 0.1
    auto* area = object->add<MMOFishingArea>();
    area->skillGroupID = group;
    return *area;
  }
};

TEST_F(FishingPlacesTest, TheColliderLiesBelowTheFeet) {
  const MMOFishingArea& spot = area(1);
  const struct {
    engine::Vec3 feet;
    bool inside;
  } kCases[] = {{{0, 0.1f, 0}, true},  {{0, 4, 0}, true},       {{0, 4.6f, 0}, false},
                {{0, -0.8f, 0}, true}, {{0, -0.95f, 0}, false}, {{1.2f, 0.1f, 0}, false}};
  // Height is judged generously and width is not: feet at 4 still count and at 4.6 no longer, -0.8
  // counts and -0.95 does not, while 1.2 to the side is already beyond the half width of 1.
  for (const auto& c : kCases) EXPECT_EQ(spot.IsInArea(c.feet), c.inside) << c.feet.x << " " << c.feet.y;
}

TEST_F(FishingPlacesTest, TheBaitChoosesTheSkill) {
  // A skill without CostItem takes any bait.
  loadTable<Data_Skill>(R"([{"ID": 1, "CostItem": 7}, {"ID": 2}, {"ID": 3, "CostItem": 8}, {"ID": 4},
                            {"ID": 5, "CostItem": 8}])");
  // Group 1 has no Skill3, and its Skill5 names a skill that does not exist. Neither may end the
  // search, since the matches for the last slots come after them.
  loadTable<Data_SkillGroup>(
      R"([{"ID": 1, "Skill1": 1, "Skill2": 2, "Skill4": 3, "Skill5": 99, "Skill6": 4, "Skill7": 5},
                                 {"ID": 2, "Skill1": 1}])");
  const auto skillOf = [this](std::int32_t group, std::int32_t bait) {
    // Null stands for no fitting skill and becomes 0, which no row uses as its ID.
    const Data_Skill* skill = area(group).GetRandomSkill(bait);
    return skill != nullptr ? skill->ID : 0;
  };
  // Skills 3 and 5 both ask for bait 8, and the earlier slot wins.
  EXPECT_EQ(skillOf(1, 8), 3);  // the first of its own
  EXPECT_EQ(skillOf(1, 9), 4);  // the last that takes any
  // The only skill of group 2 wants bait 7. Groups 3 and 0 below have no row at all.
  EXPECT_EQ(skillOf(2, 9), 0);
  EXPECT_EQ(skillOf(3, 8), 0);
  EXPECT_EQ(skillOf(0, 8), 0);
}

TEST_F(FishingPlacesTest, ACatchAddsUpRodBaitAndFish) {
  loadTable<Data_Fishing>(R"([{"ID": 1, "WaitingDuration": 4, "Damage": 0.25}, {"ID": 3, "HP": 2, "Damage": 0.5}])");
  MMOFishingGameSettings stage;
  stage.timeLimit = 40;
  // ID 2 has no row and adds nothing. The damage is 0.25 + 0.5, which floats hold exactly, so it
  // can be compared without a tolerance.
  const MMOFishingGameSettings sum = MMOFishingManager::CreateGameSettings(stage, std::array{1, 2, 3});
  EXPECT_EQ(sum.waitingDurationMax, 4);
  EXPECT_EQ(sum.damage, 0.75f);
  EXPECT_EQ(sum.hp, 2);
  EXPECT_EQ(sum.recovery, 0);  // not the stage's
  EXPECT_EQ(sum.timeLimit, 40);
}

TEST_F(FishingPlacesTest, RodsAndFishTellWhatTheyDo) {
  const std::int64_t any = 5;
  const auto line = [any](float value, float base, float factor, bool percent) {
    return MMOFishingUtility::MakeFishingDescription(any, value, base, factor, percent);
  };
  // The text shows the difference from the base: 8 against 10 gives -2.
  EXPECT_EQ(line(8, 10, 1, false), " -2\n");
  EXPECT_EQ(line(11.25f, 10, 1, false), " +1.3\n");
  // As a percentage the difference is relative to the base: 0.12 is a fifth more than 0.1.
  EXPECT_EQ(line(0.12f, 0.1f, 100, true), " +20%\n");
  // With a base of 0 there is nothing to compare with, so the value stands alone and without a
  // sign.
  EXPECT_EQ(line(0.5f, 0, 1, false), " 0.5\n");
  EXPECT_EQ(line(10, 10, 1, false), "");

  assets["MMOItem"] = R"({"itemData": [{"id": 5, "area": [3, 13]}]})";
  // The asset above has to be in place before Initialize, which reads it.
  MMOResourceTableManager::SetInstance(nullptr);
  MMOResourceTableManager::Instance().Initialize();
  loadTable<Data_Item>(R"([{"ID": 1, "Type": 4}, {"ID": 2, "Type": 4}, {"ID": 3, "Type": 8, "Resource": 5},
                           {"ID": 4, "Type": 3, "Resource": 5}])");
  loadTable<Data_Fishing>(R"([{"ID": 1, "WaitingDuration": 10, "DamageRange": 0.1, "PullVelocityBounce": 0.9},
                              {"ID": 2, "WaitingDuration": 8, "DamageRange": 0.1, "PullVelocityBounce": 0.9, "HP": 1}])");
  EXPECT_EQ(MMOFishingUtility::MakeFishingDescription(1), "");
  // WaitingDuration 8 instead of 10 gives -2, and HP, which row 1 lacks, is shown plainly as 1.
  // The last line break is dropped, unlike in the single lines above.
  EXPECT_EQ(MMOFishingUtility::MakeFishingDescription(2), " -2\n 1");
  EXPECT_EQ(MMOFishingUtility::MakeFishingDescription(3), "\n[c][33aa00](: , )");
  // Item 4 has the same Resource as item 3, but its Type is not one that gets a description.
  EXPECT_EQ(MMOFishingUtility::MakeFishingDescription(4), "");
  EXPECT_EQ(MMOFishingUtility::MakeFishingDescription(99), "");
}

}  // namespace
}  // namespace client
