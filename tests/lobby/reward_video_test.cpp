/*
 * Has an offer show adverts through a scripted advert service and notes how each one ends. Watch()
 * starts an advert and its callback writes the ending down, while pass() moves the time on. An
 * advert that has not opened is given up after a while, but one that has opened is not.
 */
#include "lobby/reward_video.h"

#include "tests/services/services_fixture.h"

namespace client {
namespace {

class RewardVideoTest : public ServicesTest {
 protected:
  RewardVideoTest() {
    host.Init_Ad();
    pass(0.2f);
  }
  void watch() {
    video.Watch([this](RewardVideo::eEnd end) {
      // The ending is the index, so the names keep the order of eEnd.
      constexpr const char* kNames[] = {"missing", "closed", "rewarded"};
      note(kNames[static_cast<int>(end)]);
    });
  }

  RewardVideo& video = *world.create("Offer")->add<RewardVideo>();
};

TEST_F(RewardVideoTest, OneThatDoesNotOpenIsGivenUpAndTheNextOneOpens) {
  script().adverts.refusesToShow = true;
  watch();
  pass(1);
  EXPECT_EQ(loadingIcons, 1) << "the player sees that something is on its way";
  world.pause(true);  // as many services do to show one
  world.clock().advance(100);
  world.pause(false);
  // The hundred seconds of the pause don't count. The wait stands at 5.5 seconds here and at 7
  // after the next step, when it is over.
  pass(4.5f);
  EXPECT_EQ(seen(), "");
  pass(1.5f);
  EXPECT_EQ(seen(), "missing");
  EXPECT_EQ(loadingIcons, 0);

  script().adverts.refusesToShow = false;
  watch();
  pass(2);
  EXPECT_EQ(seen(), "rewarded");
}

TEST_F(RewardVideoTest, OneThatHasOpenedMayTakeItsTime) {
  script().adverts.runsFor = 100;
  watch();
  pass(60);
  EXPECT_EQ(seen(), "");
  EXPECT_EQ(loadingIcons, 0);
  pass(42);
  EXPECT_EQ(seen(), "rewarded");
}

// The offer went while its advert was about to open: nobody hears how that one ends.
TEST_F(RewardVideoTest, AnotherOfferDoesNotWaitForAForgottenOne) {
  script().adverts.refusesToShow = true;
  watch();
  pass(1);
  video.object().setActive(false);
  EXPECT_EQ(loadingIcons, 0);
  video.object().setActive(true);
  script().adverts.refusesToShow = false;
  watch();
  pass(2);
  EXPECT_EQ(seen(), "rewarded");
}

}  // namespace
}  // namespace client
