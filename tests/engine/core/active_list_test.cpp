/*
 * Tests a list whose members may join and leave while someone walks through it. The fixture puts
 * in the first four of five numbers and keeps the fifth for a late joiner.
 */
#include "engine/core/active_list.h"

#include <gtest/gtest.h>

#include <array>
#include <vector>

namespace {

struct ActiveListTest : testing::Test {
  std::array<int, 5> things{0, 1, 2, 3, 4};
  engine::ActiveList<int> list;

  std::vector<int> members() const {
    std::vector<int> found;
    for (const int& thing : list) found.push_back(thing);
    return found;
  }
  void SetUp() override {
    for (int i = 0; i < 4; ++i) list.join(things[static_cast<std::size_t>(i)]);
  }
};

TEST_F(ActiveListTest, WhoLeavesGetsNoTurnAndWhoJoinsGetsOneInTheSameRound) {
  std::vector<int> turns;
  for (const int& thing : list) {
    turns.push_back(thing);
    // All changes happen during the turn of 1. It removes a member that had its turn, itself, and
    // the one that would be next, and adds a new one at the end. The walk must go on with 3 and
    // then reach 4.
    if (thing != 1) continue;
    EXPECT_EQ(members(), (std::vector{0, 1, 2, 3}));  // a round within a round
    list.leave(things[0]);
    list.leave(things[1]);
    list.leave(things[2]);
    list.join(things[4]);
    EXPECT_EQ(*list.first(), 3);
  }
  EXPECT_EQ(turns, (std::vector{0, 1, 3, 4}));
  EXPECT_EQ(members(), (std::vector{3, 4}));
}

TEST_F(ActiveListTest, FindsAndSortsWhoIsLeft) {
  list.leave(things[3]);
  list.leave(things[4]);  // who isn't in it may leave, too
  EXPECT_EQ(*list.last(), 2);
  // The first member that meets the condition: 0 comes earlier but doesn't.
  EXPECT_EQ(*list.first([](int thing) { return thing > 0; }), 1);
  list.sort([](int a, int b) { return a > b; });
  EXPECT_EQ(members(), (std::vector{2, 1, 0}));
  // Each member leaves in its own turn, which must still bring the walk to every other one.
  for (int& thing : list) list.leave(thing);
  EXPECT_EQ(list.first(), nullptr);
  EXPECT_EQ(list.last(), nullptr);
}

}  // namespace
