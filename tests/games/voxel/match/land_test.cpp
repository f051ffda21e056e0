/*
 * Plays the game in its scene, with loading, HUD, camera and dialogs, and checks what a player
 * sees and where he ends up. A test builds a PlayedLand, waits with enter() or until() for a
 * state, acts through the game or the player's actor, and lets time pass before it looks again.
 * The tests for a broken line also go through the connection, which isn't part of the played land
 * and therefore has to be given up at their end. The last group looks at the HUD alone.
 */
#include <set>
#include <string>
#include <vector>

#include "engine/render/camera.h"
#include "engine/ui/button.h"
#include "engine/ui/input_field.h"
#include "engine/ui/progress_bar.h"
#include "engine/ui/sprite_widget.h"
#include "engine/ui/toggle.h"
#include "engine/ui/ui_camera.h"
#include "engine/ui/ui_root.h"
#include "games/voxel/match/voxel_world_block_inventory.h"
#include "net/socket/async_update.h"
#include "net/socket/message_handlers.h"
#include "net/web/recv_global_data.h"
#include "tests/counted_memory/counted_memory.h"
#include "tests/games/voxel/match/played_land.h"
#include "tests/robot/robot.h"
#include "tests/robot/sight.h"
#include "tests/ui/own_places.h"
#include "ui/window_manager.h"

namespace client {
namespace {

using Type = BlockVoxel_BlockType;
using engine::Vec3;

// --- the way in and out ---

TEST(LandGame, TellsWhatItLoadsAndOpensWithThePlayerOnTheGround) {
  PlayedLand play;
  std::vector<std::string> titles;
  float last = 0;
  // The condition is also used to watch: it notes title and bar each time it is asked and returns
  // true only when loading is over.
  ASSERT_TRUE(play.until([&] {
    if (!play.isLoading()) return true;
    const std::string title = play.text("Loading/Title");
    const float progress = play.hud().find<engine::ProgressBar>("Loading/Bar")->value();
    // The bar may start again with a new title, so it is compared only with its last value under
    // the same one.
    if (titles.empty() || titles.back() != title) {
      titles.push_back(title);
    } else {
      EXPECT_GE(progress, last) << title;
    }
    last = progress;
    return false;
  }));
  std::erase(titles, "");
  EXPECT_EQ(titles, (std::vector<std::string>{"Loading...", "Making the world..."}));

  play.run(2);
  EXPECT_FALSE(play.shows("Curtain"));
  EXPECT_EQ(play.text("Position"), "0, 0");
  EXPECT_EQ(play.me().GetState(), VoxelWorldActorBase::State::Idle);
  EXPECT_GT(play.game().GetZoomValue(), 1) << "one sees oneself";
}

TEST(LandGame, ADialogCanBeReadAndAnsweredWhileItLoads) {
  PlayedLand play;
  ASSERT_TRUE(play.isLoading());
  int answers = 0;
  const auto ask = [&answers] {
    return WindowManager::OpenDialogPopup(ePopupType::Popup_OK, "It broke.", {}, [&answers] { ++answers; });
  };
  // Asks again until a dialog could be opened, and stops at the first that was, so there is one to
  // answer.
  ASSERT_TRUE(play.until(ask, 0.2f));
  robot::Robot robot(play.application(), "");
  EXPECT_EQ(robot.play("wait \"It broke.\""), "");
  EXPECT_TRUE(play.isLoading());
  // Lets a moment pass before it presses the button. An empty string from the robot means that
  // nothing went wrong.
  EXPECT_EQ(robot.play("run 0.3\npoke \"OK\""), "");
  EXPECT_EQ(answers, 1);
  EXPECT_TRUE(play.enter());
}

TEST(LandGame, WhoseLineBreaksWhileItLoadsKeepsThePlaceWhereHeCameToTheLand) {
  PlayedLand play;
  ASSERT_TRUE(play.isLoading());
  // The line breaks while there is no place yet. The place is noted only after entering, and
  // connecting again mustn't bring back an older one.
  AsyncUpdate::EnableRealTimeNetwork(eConnectTarget::MMOGame);
  AsyncUpdate::Instance()->OpenReConnectPopup(false);
  ASSERT_TRUE(play.enter());
  play.run(1);
  const Vec3 place = play.me().GetPose().position;
  AsyncUpdate::Instance()->RetryConnect();
  EXPECT_EQ(play.me().GetPose().position, place);
  AsyncUpdate::GiveUp();
}

// With an account it waits for a room, and no server has one.
class LandWithoutRoom : public PlayedLand {
 public:
  LandWithoutRoom() : PlayedLand("Sandbox") {
    // Set before the wait below, so that the session is known while the scene comes up.
    RecvGlobalData::Instance().m_lSession = 1;
    until([this] { return world().findObject("HUD") != nullptr; });
  }
  // Runs before the played land itself is taken down. The session is global and would otherwise
  // make the next test wait for a room as well.
  ~LandWithoutRoom() {
    AsyncUpdate::GiveUp();
    RecvGlobalData::Instance().InitData();
  }
  // True as soon as another scene is active, false when the time runs out in Sandbox.
  bool leaves(float seconds) {
    return until([this] { return world().activeScene() != "Sandbox"; }, seconds);
  }
};

TEST(LandGame, WhoFindsNoRoomIsLedOut) {
  LandWithoutRoom play;
  EXPECT_FALSE(play.leaves(2));
  // One step of 60 seconds mustn't use up the player's patience: he stays for another 8 seconds
  // after it.
  play.world().step(60);  // the device was put aside
  EXPECT_FALSE(play.leaves(8));
  play.game().OnDisconnect();  // once more in vain
  // After that call he is still there for 3.5 seconds and has to be out within the 4 that follow,
  // so 7.5 at the latest.
  EXPECT_FALSE(play.leaves(3.5f));
  EXPECT_TRUE(play.leaves(4));
}

TEST(LandGame, WhoHasFoundOneAfterAllStaysAlsoWhenItsLineBreaks) {
  LandWithoutRoom play;
  play.run(10);
  // Calls the handler directly, as if a server had answered with a room.
  Recv_MMOGAME_CONNECT_ACK({.room = 1, .seat = 1});
  ASSERT_TRUE(play.enter());
  play.run(2);
  play.game().OnDisconnect();
  // Twice the 7.5 seconds in which somebody without a room is led out.
  EXPECT_FALSE(play.leaves(15));
}

TEST(LandGame, WhoComesBackToLifeWhileTheLineIsBrokenStaysThere) {
  PlayedLand play;
  ASSERT_TRUE(play.enter());
  play.run(1);
  const Vec3 home = play.me().GetPose().position;
  // Three blocks aside, so that the place of his death and that of his return can be told apart by
  // the check at the end.
  play.me().SetPose({home + Vec3(3, 1, 0), engine::kNoRotation});
  play.me().DoDamage(100);
  AsyncUpdate::EnableRealTimeNetwork(eConnectTarget::MMOGame);
  AsyncUpdate::Instance()->OpenReConnectPopup(false);
  // He dies before the line breaks and comes back while the popup is open. Connecting again
  // mustn't put him back to where he was when it broke.
  play.game().OnFinishActorDie(play.me().GetIdx());
  ASSERT_TRUE(play.until([&] { return play.isAlive(); }, 4));
  AsyncUpdate::Instance()->RetryConnect();
  EXPECT_LT(glm::distance(play.me().GetPose().position, home), 1);
  AsyncUpdate::GiveUp();
}

TEST(LandGame, AsksBeforeOneLeaves) {
  PlayedLand play;
  ASSERT_TRUE(play.enter());
  play.game().OnButtonExit();
  play.run(1);
  EXPECT_TRUE(robot::findText(play.world(), "Leave the game?"));
  EXPECT_FALSE(play.shows("Curtain"));
  // A second press while the question is open leaves the game without an answer to it.
  play.game().OnButtonExit();  // the question is open already
  play.run(1);
  EXPECT_TRUE(play.shows("Curtain"));
}

// --- others ---

TEST(LandGame, TellsWhoComesAndWhoLeaves) {
  PlayedLand play;
  ASSERT_TRUE(play.enter());
  const std::int64_t own = play.me().GetIdx();
  const auto toast = [&play] { return play.text("Toast/Label_Message"); };
  // One's own number is refused: no second actor comes, and no message either.
  EXPECT_EQ(play.comes(own, "Me"), nullptr);
  EXPECT_FALSE(play.shows("Toast"));

  ASSERT_TRUE(play.comes(own + 1, "Ben"));
  EXPECT_EQ(toast(), "Ben joined.");
  play.game().OnLogoutPlayer(own + 2);  // whom nobody knows
  play.game().OnLogoutPlayer(own + 1);
  // Only the beginning is compared, as more text may follow it.
  EXPECT_TRUE(toast().starts_with("Ben left.")) << toast();
  // The actor is looked for only after a frame has passed.
  play.frame();
  EXPECT_EQ(play.game().GetActor(own + 1), nullptr);
  EXPECT_TRUE(play.isAlive());
}

// --- the player's life ---

TEST(LandGame, WhoDiesComesBackOnceAndWhole) {
  PlayedLand play;
  ASSERT_TRUE(play.enter());
  play.run(1);
  const Vec3 home = play.me().GetSpawnPosition();
  const int hp = play.me().GetHP();
  const Vec3 eye = play.me().GetEyePosition();
  play.me().SetPose({home + Vec3(2, 1, 0), engine::kNoRotation});
  play.me().DoDamage(hp);
  EXPECT_FALSE(play.isAlive());
  // The end of the dying may be reported more than once, but one return has to come of it. That
  // takes more than 2.8 and at most 3.8 seconds.
  for (int i = 0; i < 3; ++i) play.game().OnFinishActorDie(play.me().GetIdx());
  play.run(2.8f);
  EXPECT_FALSE(play.isAlive());
  EXPECT_EQ(play.me().GetEyePosition(), eye) << "a camera that comes to it now doesn't lie down, too";
  ASSERT_TRUE(play.until([&] { return play.isAlive(); }, 1));
  EXPECT_EQ(play.me().GetHP(), hp);
  EXPECT_LT(glm::distance(play.me().GetPose().position, home), 0.5f);

  // Walks away and waits 4 seconds, longer than a return takes. One left over from the repeated
  // reports would carry him home in that time.
  play.me().SetPose({home + Vec3(2, 1, 0), engine::kNoRotation});
  play.run(4);
  EXPECT_GT(glm::distance(play.me().GetPose().position, home), 1) << "it was taken back again";
}

TEST(LandGame, WhoComesBackToAPlaceThatWasBuiltOverStandsOnTop) {
  PlayedLand play;
  ASSERT_TRUE(play.enter());
  const IVec3 home = GetStandingBlock(play.me().GetSpawnPosition());
  // Goes aside first, so that the blocks aren't put where he stands.
  play.me().SetPose({Vec3(home) + Vec3(3, 1, 0), engine::kNoRotation});
  // Four blocks on top of the one he stood on, so the highest, at home + 4, has to carry him
  // afterwards.
  for (int y = 1; y <= 4; ++y) play.game().BlockChange(home + IVec3(0, y, 0), Type::Dirt, nullptr);
  play.me().DoDamage(100);
  play.game().OnFinishActorDie(play.me().GetIdx());
  ASSERT_TRUE(play.until([&] { return play.isAlive(); }, 4));
  play.run(1);
  EXPECT_EQ(GetStandingBlock(play.me().GetPose().position), home + IVec3(0, 4, 0));
}

TEST(LandGame, FarAwayOnesLandOnDrawnGroundAndNoSoonerThanTheyShall) {
  PlayedLand play;
  ASSERT_TRUE(play.enter());
  const Vec3 far(400, 0, -300);
  ASSERT_FALSE(play.land().IsDrawn(IVec3(far)));
  const double begin = play.world().clock().preciseRealTime();
  // The last argument is the time that has to pass at least, which is checked against the clock
  // below. The start is read before, so that nothing of it is lost.
  play.game().run(play.game().ProcessPlayerTransform(far, engine::kNoRotation, false, 1));
  // The factor takes the height out, as far has none of its own that could be compared.
  const auto isThere = [&] { return glm::distance(Vec3(play.me().GetPose().position * Vec3(1, 0, 1)), far) < 2; };
  ASSERT_TRUE(play.until(isThere));
  EXPECT_GE(play.world().clock().preciseRealTime() - begin, 1);
  EXPECT_TRUE(play.land().IsDrawn(IVec3(far)));
  Vec3 ground = far;
  // Puts the height of the ground into the place it is given.
  EXPECT_TRUE(play.game().GetSurfacePosition(ground, 0));
  EXPECT_NEAR(play.me().GetPose().position.y, ground.y, 1);
}

TEST(LandGame, TheLandFollowsWhoWalks) {
  PlayedLand play;
  ASSERT_TRUE(play.enter());
  const IVec3 ahead(0, 0, 16 * 10);  // beyond what is drawn from the start
  ASSERT_FALSE(play.land().IsDrawn(ahead));
  // From here the chunk ahead is 160 - 48 = 112 blocks away instead of 160.
  Vec3 place(0, 0, 16 * 3);
  play.game().GetSurfacePosition(place, 1);
  play.me().SetPose({place, engine::kNoRotation});
  EXPECT_TRUE(play.until([&] { return play.land().IsDrawn(ahead); }, 3));
  // The loading has to come to an end too, and not go on for as long as he stands there.
  EXPECT_TRUE(play.until([&] { return !play.land().IsLoadingChunks(); }, 1));
}

TEST(LandGame, LookingAtItTakesNoMemory) {
  PlayedLand play;
  ASSERT_TRUE(play.enter());
  // What is still being made after entering gets time to finish, as it would be counted otherwise.
  play.run(3);
  startCountingAllocations();
  // Nothing but frames may stand between start and stop, since a check in the loop could take
  // memory itself.
  for (int i = 0; i < 60; ++i) play.frame();
  EXPECT_EQ(stopCountingAllocations(), 0u);
}

// --- the screen ---

TEST(LandScreen, EverythingHasItsOwnPlaceOnEachDevice) {
  struct Case {
    int iWidth, iHeight, iUnits;  // the last ones fill its height
  };
  // The narrower the screen, the more units fill its height, and the smaller things are drawn. At
  // 960 x 720 there are 850 units on 720 pixels, so 85 units take 72 pixels and 1133 fit across.
  for (const Case& row : {Case{1280, 720, 720}, {2400, 1000, 720}, {960, 720, 850}, {1280, 800, 772}}) {
    PlayedLand play(row.iWidth, row.iHeight);
    ASSERT_TRUE(play.enter());
    play.run(1);
    EXPECT_EQ(play.hud().get<engine::UiRoot>()->manualHeight, row.iUnits);
    std::vector<engine::Component*> parts{play.hud().find<engine::InputField>("ChatBox/Input"),
                                          play.hud().find<engine::Widget>("Stick")};
    for (engine::Button* button : play.hud().allBelow<engine::Button>()) parts.push_back(button);
    // The two named parts and at least 13 buttons. If the search found none, the next check would
    // have nothing to compare and would pass.
    EXPECT_GT(parts.size(), 14u);
    EXPECT_EQ(WithoutOwnPlace(parts), "") << row.iWidth << " x " << row.iHeight;
  }
}

TEST(LandScreen, OneEntryForEachKindThatDiggingYields) {
  PlayedLand play;
  ASSERT_TRUE(play.enter());
  // A set, because several blocks may yield the same kind and then share one entry. Blocks that
  // aren't solid or yield nothing are left out.
  std::set<Type> kinds;
  for (const BlockInfo& block : VoxelWorldDataManager::Instance()->GetAllBlockInfoData()) {
    if (block.isSolid && block.m_eRewardType != Type::Nothing) kinds.insert(block.m_eRewardType);
  }
  const engine::SceneObject& grid = *play.hud().find("Inventory/Grid_BlockItem");
  const auto items = grid.allBelow<VoxelWorld_BlockInventoryListItem>();
  ASSERT_EQ(items.size(), kinds.size());
  for (const auto* item : items) {
    const auto* icon = item->object().find<engine::SpriteWidget>("Sprite_Icon");
    // A name alone isn't enough; the widget must also have a sprite of that name.
    EXPECT_TRUE(icon->hasSprite(icon->sprite())) << icon->sprite();
  }

  // What is dug is counted there; a kind that one has can be chosen, and chosen again it isn't any more.
  const auto count = [&] { return play.text("Inventory/Grid_BlockItem/Dirt/Label_Count"); };
  const auto isOn = [&] { return grid.find<engine::Toggle>("Dirt/Toggle")->value(); };
  // He has no Dirt yet, so choosing it does nothing.
  play.game().SelectCreateBlock(Type::Dirt);
  EXPECT_FALSE(isOn());
  play.game().AddOwnBlockCount(play.me(), Type::Dirt, 1234);
  EXPECT_EQ(count(), "1,234");
  play.game().SelectCreateBlock(Type::Dirt);
  EXPECT_TRUE(isOn());
  play.game().SelectCreateBlock(Type::Dirt);
  EXPECT_FALSE(isOn());
}

TEST(LandScreen, ACountThatIsFullIsRed) {
  PlayedLand play;
  ASSERT_TRUE(play.enter());
  auto* item = play.hud().getBelow<VoxelWorld_BlockInventoryListItem>();
  ASSERT_TRUE(item);
  struct Case {
    int iCount, iMaxCount;
    const char* strText;
  };
  // A maximum of 0 means no limit, and the count stands alone. Otherwise it turns red once it
  // reaches the maximum, and stays so beyond it, as with 1,001 of 1,000.
  for (const Case& row : {Case{0, 0, "0"},
                          {12345, 0, "12,345"},
                          {2, 3, "2/3"},
                          {3, 3, "[ff5555]3[-]/3"},
                          {1001, 1000, "[ff5555]1,001[-]/1,000"}}) {
    // The same item serves all the rows, so both values are set anew each time before its text is
    // read.
    item->SetMaxCount(row.iMaxCount);
    item->SetBlockCount(row.iCount);
    EXPECT_EQ(item->object().find<engine::Label>("Label_Count")->text(), row.strText);
  }
}

TEST(LandScreen, TheBarStaysOverItsBlockWhileOneLooksAround) {
  PlayedLand play;
  ASSERT_TRUE(play.enter());
  play.run(1);
  const IVec3 cell = GetStandingBlock(play.me().GetPose().position + Vec3(0, 0, 3));
  play.game().OnStartPlayerAction(cell);
  play.game().OnProcessPlayerAction(0.4f);
  EXPECT_FLOAT_EQ(play.hud().find<engine::ProgressBar>("Dig/Bar")->value(), 0.4f);
  std::set<int> places;
  for (const float yaw : {0.0f, 10.0f, -15.0f}) {
    play.me().SetCameraRotateYaw(yaw);
    // Gives the camera time to follow before the places are compared.
    play.run(0.5f);
    // The block and the bar are seen by different cameras. Only on the screen can they be
    // compared, where they may be less than 2 pixels apart.
    const Vec3 block = engine::Camera::main(play.world())->worldToScreen(Vec3(cell));
    const Vec3 bar = engine::UiCamera::first()->worldToScreen(play.hud().find("Dig")->position());
    EXPECT_LT(glm::distance(engine::Vec2(bar), engine::Vec2(block)), 2) << yaw;
    places.insert(static_cast<int>(bar.x));
  }
  // Shows that the view really turned. A bar and a block that both stood still would pass the
  // check in the loop.
  EXPECT_EQ(places.size(), 3u);
  play.game().OnEndPlayerAction();
  EXPECT_FALSE(play.shows("Dig"));
}

}  // namespace
}  // namespace client
