/*
 * Sends touches and keys through the real interface and checks what the player does. The fixture
 * builds a screen with a stick and a button over the actor scene and ties the controller to the
 * player. tells() only adds an event to the input, and a frame has to follow before the controller
 * acts on it. Several events before one frame therefore count as simultaneous, which some tests
 * rely on.
 */
#include "engine/graphics/window.h"
#include "engine/input/input.h"
#include "engine/ui/classes.h"
#include "engine/ui/event_system.h"
#include "engine/ui/style.h"
#include "engine/ui/ui_camera.h"
#include "engine/ui/ui_root.h"
#include "games/voxel/actors/voxel_world_actor_controller.h"
#include "net/web/recv_global_data.h"
#include "tests/games/voxel/actors/actor_scene.h"

namespace client {
namespace {

using engine::Vec2;
using Event = engine::InputEvent::Type;

// The widgets are placed from the middle of the screen: 640 - 490 and 360 - 210 give the stick's
// 150, 150, and 640 + 490 the button's 1130. kFree lies on neither.
constexpr Vec2 kStick{150, 150}, kButton{1130, 150}, kFree{640, 400};

// The stick at the lower left, a button at the lower right, on a screen of 1280 x 720.
struct ControllerTest : ActorScene {
  ControllerTest() {
    // Has to come before the template is read, which names these classes.
    engine::registerUiClasses();
    engine::setScreenSizeWithoutWindow(1280, 720);
    engine::attachInterface(sample.world);
    // The same number as the player's, which makes him the own player for the controller.
    RecvGlobalData::Instance().m_lIdx = 1;
    engine::SceneObject* stored = engine::readTemplate(sample.world, R"({"name": "Screen", "layer": 5, "UiRoot": {},
        "UiCamera": {}, "VoxelWorldActorController": {"m_kAnalogController": "Stick", "m_objGroupMyButtons": "Act"},
        "children": [
          {"name": "Stick", "layer": 5, "at": [-490, -210, 0], "Widget": {"size": [250, 250]},
           "VoxelWorld_AnalogMovehandler": {}, "children": [{"name": "MoveObject", "children": [{"name": "Arrow"}]}]},
          {"name": "Act", "layer": 5, "at": [490, -210, 0], "Widget": {"size": [100, 100]}, "TouchArea": {},
           "Button": {"onPress": "OnButtonA_Press", "onRelease": "OnButtonA_Release"}}]})",
                                                       "screen");
    screen = sample.world.clone(*stored);
    controller = screen->get<VoxelWorldActorController>();
    controller->SetPlayer(player);
    controller->EnableControlExecute(true);
    frame();
  }
  // The instance is shared and outlives this test.
  ~ControllerTest() override { RecvGlobalData::Instance().m_lIdx = 0; }

  void tells(Event eType, int iFinger, Vec2 vPlace) { input.add({.type = eType, .id = iFinger, .position = vPlace}); }
  void tells(Event eType, const char* strKey) { input.add({.type = eType, .text = strKey}); }
  // The finger first has to land on the stick in a frame of its own; only then does its move of 50
  // upwards push the stick ahead.
  void steers(int iFinger) {
    tells(Event::FingerDown, iFinger, kStick);
    frame();
    tells(Event::FingerMove, iFinger, kStick + Vec2{0, 50});
    run(0.1f);
  }
  bool digs() {
    // progress keeps its last value, so it is cleared to see whether digging is reported from now
    // on.
    progress = 0;
    run(0.2f);
    return progress > 0;
  }

  engine::Input input;
  engine::EventSystem events;
  engine::Style style{R"({"colors": {}, "shapes": {}, "texts": {}})"};
  engine::SceneObject* screen = nullptr;
  VoxelWorldActorController* controller = nullptr;
};

TEST_F(ControllerTest, OneFingerSteersWhileAnotherTurns) {
  steers(4);
  EXPECT_TRUE(player->IsMove());
  tells(Event::FingerDown, 7, kFree);
  frame();
  tells(Event::FingerMove, 7, kFree + Vec2{160, -40});
  tells(Event::FingerDown, 8, kFree);  // a third one means nothing
  frame();
  tells(Event::FingerMove, 8, kFree + Vec2{0, 300});
  frame();
  // Four pixels make one degree: 160 to the right give 40, and 40 down give 10. Had the third
  // finger counted, its 300 upwards would have changed the pitch.
  EXPECT_NEAR(player->GetCameraRotateYaw(), 40, 0.1f);
  EXPECT_NEAR(player->GetCameraRotatePitch(), 10, 0.1f);
  EXPECT_TRUE(player->IsMove());
  tells(Event::FingerMove, 4, kStick + Vec2{0, 2});
  frame();
  EXPECT_FALSE(player->IsMove()) << "hardly pushed";
}

TEST_F(ControllerTest, AFingerThatLeavesLetsGoWhileAnotherTaps) {
  steers(0);
  // Both events fall into the same frame; the new finger must not hide that the old one has left.
  tells(Event::FingerUp, 0, kStick);
  tells(Event::FingerDown, 1, kButton);
  run(0.1f);
  EXPECT_FALSE(player->IsMove());
}

TEST_F(ControllerTest, AFingerOnAButtonBelongsToIt) {
  // Down at the floor, so that there is something to dig.
  looksAt({8, 0, 8});
  const float yaw = player->GetCameraRotateYaw();
  tells(Event::FingerDown, 0, kButton);
  frame();
  EXPECT_TRUE(digs());
  tells(Event::FingerMove, 0, kFree);
  frame();
  // The finger has moved far, but it began on the button and so doesn't turn the view.
  EXPECT_EQ(player->GetCameraRotateYaw(), yaw);
  // Lifted away from the button, it still lets go of it.
  tells(Event::FingerUp, 0, kFree);
  frame();
  EXPECT_FALSE(digs());
}

TEST_F(ControllerTest, AQuickTapBuilds) {
  // Building takes a block that the player owns and has selected.
  player->AddOwnBlockCount(Dirt, 1);
  player->SetSelectBlockType(Dirt);
  looksAt({8, kFloor, 9.5f});
  ASSERT_TRUE(aim);
  // Copied, since the aim moves on once the block stands there.
  const IVec3 place = *aim;
  tells(Event::FingerDown, 0, kButton);
  // Pressed and lifted before any frame has run, so the tap must not get lost.
  tells(Event::FingerUp, 0, kButton);
  run(0.1f);
  EXPECT_EQ(at(place), Dirt);
}

TEST_F(ControllerTest, LetsGoOfEverything) {
  const std::function<void()> kReasons[] = {
      [this] { input.releaseAll(); },  // the window has lost its focus
      [this] { controller->EnableControlExecute(false); },
  };
  looksAt({8, 0, 8});
  for (const auto& reason : kReasons) {
    controller->EnableControlExecute(true);
    tells(Event::FingerDown, 1, kButton);
    frame();
    EXPECT_TRUE(digs());
    tells(Event::KeyDown, "Space");
    steers(0);
    EXPECT_TRUE(player->IsMove());
    reason();
    // Long enough for the jump that Space began to come to its end.
    run(1.5f);
    EXPECT_FALSE(player->IsMove());
    EXPECT_FALSE(digs());
    EXPECT_EQ(player->GetState(), State::Idle) << "it doesn't jump on, either";
    // After the second reason the fingers and the key are still down in the input and would reach
    // into what follows.
    input.releaseAll();
    run(0.1f);
  }
}

TEST_F(ControllerTest, KeysSteerToEightSides) {
  constexpr struct {
    const char *strFirst, *strSecond;
    // Where one second leads, in halves of the two blocks he runs. Two sides together are no
    // faster, hence about 0.7 each, and opposite keys cancel out. A key named twice stands for
    // that key alone.
    engine::Vec3 vWay;
  } kCases[] = {{"W", "W", {0, 0, 1}}, {"D", "D", {1, 0, 0}}, {"S", "A", {-0.7f, 0, -0.7f}}, {"W", "S", {0, 0, 0}}};
  for (const auto& one : kCases) {
    stands(kMiddle);
    for (const char* key : {one.strFirst, one.strSecond}) tells(Event::KeyDown, key);
    run(1);
    EXPECT_LT(glm::distance(place(), kMiddle + one.vWay * 2.0f), 0.2f) << one.strFirst << one.strSecond;
    for (const char* key : {one.strFirst, one.strSecond}) tells(Event::KeyUp, key);
    run(0.1f);
    EXPECT_FALSE(player->IsMove());
  }
}

TEST_F(ControllerTest, WhoWritesDoesNothingElse) {
  looksAt({8, 0, 8});
  tells(Event::KeyDown, "W");
  run(0.1f);
  EXPECT_TRUE(player->IsMove());
  // W is still down, yet from here on it no longer moves him.
  input.wantText(true);
  for (const char* key : {"F", "Space"}) tells(Event::KeyDown, key);
  run(0.1f);
  EXPECT_FALSE(player->IsMove());
  EXPECT_FALSE(digs());
  EXPECT_EQ(player->GetState(), State::Idle);
  input.wantText(false);
  // F has been held all the while, so digging starts without a new press.
  EXPECT_TRUE(digs());
}

TEST_F(ControllerTest, OnlyTheOwnPlayerIsSteered) {
  player->SetIdx(2);
  // Set again, so that the controller compares the changed number with the own one.
  controller->SetPlayer(player);
  EXPECT_FALSE(screen->find("Stick")->active());
  EXPECT_FALSE(screen->find("Act")->active());
  tells(Event::FingerDown, 0, kStick);
  frame();
  tells(Event::FingerMove, 0, kStick + Vec2{160, 0});
  tells(Event::KeyDown, "W");
  run(0.1f);
  EXPECT_FALSE(player->IsMove());
  // The stick is hidden, so a finger at its place turns the view like any other: 160 pixels are 40
  // degrees.
  EXPECT_NEAR(player->GetCameraRotateYaw(), 40, 0.1f) << "but one can look around";
}

}  // namespace
}  // namespace client
