/*
 * Sets two groups of preference keys, calls ForgetAccount and checks that the first group is gone
 * and the second is still there. The call takes no argument, so the Preferences object is created
 * first and lives through it.
 */
#include "foundation/kept.h"

#include <gtest/gtest.h>

#include "engine/core/text.h"
#include "engine/files/preferences.h"

namespace client {
namespace {

TEST(Kept, ANewAccountForgetsTheOldOneButNotTheDeviceAndWhoPlaysOnIt) {
  engine::Preferences preferences;
  // Some keys carry a changing part, in front as in anna_Start_Scene or at the end as in Pos_7, so
  // matching fixed whole names wouldn't catch them.
  const auto ofAccount = engine::split(
      "anna_Start_Scene FeedReport_2021-06-01 pet_reward_item_id pet_reward_item_count Pos_7 TreasureBoxMessageDate "
      "choiseGame diffyselect2 pcselect2 Season4 SeasonSkipDate4 game_score1 game_char_num1 game_difficulty1 "
      "locked_difficulty1",
      ' ');
  const auto ofDevice = engine::split(
      "AutoLogin GuestLogin LastLoginID LastLoginSocial relayNickname Policy_ Notification Event_ Byte_1 firstper2 "
      "webviewtap CachingCleanVer BundleTryVer CachingCleanVerGlobal BundleTryVerGlobal Language Setting_Version "
      "Setting_Sound Setting_BGM Setting_Control Setting_Quality Setting_MMOControl Setting_FrameR",
      ' ');
  // Each key is set first, so one that is absent later was removed by the call.
  for (const auto& keys : {ofAccount, ofDevice}) {
    for (const std::string_view key : keys) preferences.setInt(key, 1);
  }
  ForgetAccount();
  for (const std::string_view key : ofAccount) EXPECT_FALSE(preferences.has(key)) << key;
  for (const std::string_view key : ofDevice) EXPECT_TRUE(preferences.has(key)) << key;
}

}  // namespace
}  // namespace client
