/*
 * Checks what the match shows: the places on the ground, the range indicator, the list of players,
 * the camera, the toasts and the result. The fixture starts a full match for each test, and most
 * checks call a part of the screen directly and then read the widgets by their paths. An entry in
 * the list is named after the seat plus one, so Ben is 1, the player 2 and Cat 3.
 */
#include <gtest/gtest.h>

#include <limits>

#include "engine/ui/sprite_widget.h"
#include "games/hideseek/hide_seek_area.h"
#include "games/hideseek/hide_seek_ui_range_indicator.h"
#include "games/hideseek/hide_seek_ui_user_info.h"
#include "games/hideseek/hide_seek_ui_user_info_item.h"
#include "games/hideseek/panel_hide_seek_hud.h"
#include "tests/games/hideseek/played_match.h"
#include "village/signs/mmo_toast.h"

namespace client {
namespace {

using engine::Vec3;

struct HideSeekScreen : testing::Test {
  HideSeekUIUserInfo& players() { return play.game().GetHUD()->GetUserInfo(); }
  std::string sign(const std::string& entry) {
    return play.hud().find<engine::SpriteWidget>("Players/Grid/" + entry + "/Sprite_State")->sprite();
  }
  const HideSeekArea& area(std::string_view name) { return *play.find("Areas")->find<HideSeekArea>(name); }
  PlayedMatch play;
};

TEST_F(HideSeekScreen, AreasHaveAPlaceForEachSeatAndKeepPlayersInside) {
  for (const char* name : {"WaitPlayer", "SelectSeeker"}) {
    const HideSeekArea& ground = area(name);
    std::vector<Vec3> places;
    // Six seats, each more than 1 away from the others. A place must already lie inside its area,
    // or the player would be pushed as soon as he stands there.
    for (std::int32_t seat = 0; seat < 6; ++seat) {
      const Vec3 place = ground.GetSpawnPos(seat, 2, 0).position;
      for (const Vec3& other : places) EXPECT_GT(glm::distance(place, other), 1) << name << seat;
      places.push_back(place);
      Vec3 kept = place;
      ground.GetClosetPoint(kept);
      EXPECT_EQ(kept, place);
    }
    // Seats beyond the sixth start again from the first: 7 - 6 = 1.
    EXPECT_EQ(ground.GetSpawnPos(7, 2, 0).position, places[1]);
  }
  const HideSeekArea& ground = area("Play");
  const message::Pose second = ground.GetSpawnPos(0, 4, 1);
  EXPECT_NEAR(second.position.x, 9, 0.001f);
  EXPECT_NEAR(engine::wrapAngle(engine::toEuler(second.rotation).y), -90, 0.01f) << "to the middle";
  // Only x is outside, so it is drawn to the edge at 44, while height and z stay as they are.
  Vec3 outside(100, 3, -8);
  ground.GetClosetPoint(outside);
  EXPECT_EQ(outside, Vec3(44, 3, -8));
}

TEST_F(HideSeekScreen, TheIndicatorGrowsAsTheOtherOneComesNearer) {
  HideSeekUIRangeIndicator& range = play.game().GetHUD()->GetRangeIndicator();
  range.SetActiveRangeIndicator(true, true);
  const auto size = [this] {
    // A hidden icon counts as size 0, so the table below covers hiding and scaling alike.
    return play.shows("Range/Sprite_Icon") ? play.hud().find("Range/Sprite_Icon")->localScale().x : 0;
  };
  constexpr float kFar = std::numeric_limits<float>::max();
  // Up to 3 the icon keeps its full size, at 15 it is down to a ninth, and just beyond that it is
  // gone. The largest float must also be taken as too far.
  for (const auto& [distance, wanted] :
       {std::pair(1.0f, 1.0f), {3.0f, 1.0f}, {15.0f, 0.111f}, {15.01f, 0.0f}, {kFar, 0.0f}}) {
    range.SetRange(distance, 1);
    EXPECT_NEAR(size(), wanted, 0.001f) << distance;
    // The sign for being near has its own limit, below 2, so at 3 the icon is full but this sign
    // is off.
    EXPECT_EQ(play.shows("Range/Group_Near"), distance < 2);
    EXPECT_EQ(play.shows("Range/Sprite_UpDown"), wanted > 0);
  }
}

TEST_F(HideSeekScreen, TheListShowsRolesAndFates) {
  players().SetUISeeker(PlayedMatch::kCat);
  play.frame();
  // The leading zero sorts the seeker before 1 and 2.
  EXPECT_TRUE(play.hud().find("Players/Grid/03")) << "the seeker stands first";
  EXPECT_EQ(sign("03"), "hideseek_state_seeker");
  players().SetUIOut(PlayedMatch::kBen);
  EXPECT_EQ(sign("1"), "hideseek_state_lose");
  players().SetActiveViewSelect(true, false);
  EXPECT_TRUE(play.shows("Players/Grid/1/Group_View"));
  EXPECT_TRUE(play.shows("Players/Grid/2/Group_View/Toggle/On")) << "the camera follows the player";
  EXPECT_FALSE(play.shows("Players/Grid/03/Group_View")) << "one watches one's own side";
  // Adding somebody again clears the role, so the entry loses its zero.
  players().AddUser(PlayedMatch::kCat, "Cat", 2);
  EXPECT_TRUE(play.hud().find("Players/Grid/3"));
  // With a new seat the same player moves, and the old entry must not stay behind.
  players().AddUser(PlayedMatch::kCat, "Cat", 5);
  EXPECT_FALSE(play.shows("Players/Grid/3"));
  // Seat 6 would need a seventh entry. Nothing is expected but that the call does no harm.
  players().AddUser(99, "Too many", 6);
}

TEST_F(HideSeekScreen, OnceItIsOverThePlayerIsSeenFromBehind) {
  const auto fromBehind = [this] { return play.game().GetZoomValue() > 0; };
  play.play(PlayedMatch::State::Seek, PlayedMatch::kMe);
  // This press chooses the view through the player's own eyes.
  play.game().OnButtonCameraZoom();
  EXPECT_FALSE(fromBehind());
  EXPECT_FALSE(play.shows("BottomRight/Actions/Button_Zoom/On"));
  play.ends(eHideSeekResult::Draw, {});
  // After the end a press must change neither the view nor the choice: the camera stays behind and
  // the button stays off.
  play.game().OnButtonCameraZoom();
  EXPECT_TRUE(fromBehind());
  EXPECT_FALSE(play.shows("BottomRight/Actions/Button_Zoom/On")) << "his choice holds again later";
}

TEST_F(HideSeekScreen, ToastsDontHideTheBlocks) {
  const auto height = [this] { return play.hud().find("Toast")->localPosition().y; };
  play.play(PlayedMatch::State::Hide, PlayedMatch::kMe);
  MMOToast::Toast("Somebody was caught", 9);
  // The height is read while hiding, so that it can be compared with the one while seeking, where
  // the toast stands 80 higher.
  play.frame();
  const float plain = height();
  play.phase(2);
  EXPECT_EQ(height(), plain + 80);
}

TEST_F(HideSeekScreen, TheResultTellsEverybodysPart) {
  using enum eHideSeekResult;
  using Outcome = HideSeekUIUserInfoItem::eOutcome;
  struct Case {
    eHideSeekResult result;
    bool seeker, alive, connected;
    Outcome outcome;
    const char* sign;
  };
  // Nobody sits on the sixth seat, so the entry is free for made-up players. It is used for all
  // cases, so each result must replace the sign of the one before.
  auto& item = *play.hud().find("Players/Grid/6")->get<HideSeekUIUserInfoItem>();
  // The sign for being out goes before the others, as whoever lost the line sees no other sign. He
  // also loses with the hiders who win, though he was never caught; only a draw is a draw for him
  // too. A caught hider loses even when the seeker is out.
  for (const Case& c :
       {Case{TimeOver, true, false, true, Outcome::Lose, "seeker_lose"},
        Case{TimeOver, false, true, true, Outcome::Win, "default"},
        Case{SeekerOut, false, false, true, Outcome::Lose, "lose"},
        Case{TimeOver, false, true, false, Outcome::Lose, "out"},
        Case{AllCaught, true, false, true, Outcome::Win, "seeker"},
        Case{AllCaught, false, false, true, Outcome::Lose, "lose"},
        Case{AllCaught, false, false, false, Outcome::Lose, "out"},
        Case{Draw, true, false, true, Outcome::Draw, "seeker"}, Case{Draw, false, true, true, Outcome::Draw, "default"},
        Case{Draw, false, true, false, Outcome::Draw, "out"}}) {
    const HideSeekResultData data{
        .m_lIdx = 9, .m_strName = "Dan", .m_bSeeker = c.seeker, .m_bAlive = c.alive, .m_bConnected = c.connected};
    // The outcome is returned and the sign is set by the same call, so both are checked together.
    EXPECT_EQ(item.SetUIResult(c.result, data), c.outcome) << c.sign;
    EXPECT_EQ(sign("6"), std::string("hideseek_state_") + c.sign);
  }
}

}  // namespace
}  // namespace client
