/*
 * Puts blocks on a small track and checks where they lie, whom they stop, how they are found and
 * scored, and how they come from a pool and go back to it. A test first names a template with
 * block(), then spawns it with put() or RunUtil::SpawnBlock(), and lets time pass with frames() of
 * 0.02 s each. The expected numbers follow from this step, so 0.5 s takes 25 frames. Raw
 * fixed-point values have 16 bits of fraction: 65536 is 1.
 */
#include <array>

#include "engine/animation/clip_player.h"
#include "engine/animation/clip_reader.h"
#include "engine/scene/class_info.h"
#include "games/run/actor/run_actor_process_base.h"
#include "games/run/actor/run_block.h"
#include "games/run/actor/run_field.h"
#include "games/run/actor/run_score_effect.h"
#include "games/run/collision/run_collider.h"
#include "lockstep/actor/animation_controller.h"
#include "lockstep/state_hash.h"
#include "tests/games/run/track/track_test.h"

namespace client {
namespace {

constexpr IVector2 at(float x, float y) { return {IFloat::Create(x), IFloat::Create(y)}; }

// A plank of 2 by 1, ground from 0 down, and a ball
constexpr const char* kShapes = R"({"ids": ["plank", "ground", "ball"], "datas": [
  {"center": [1, 0.5, 0], "maxBound": [2, 1], "cellPositions": [[0.5, 0.5, 0]],
   "polygonColliders": [{"layer": "Wall", "points": [[0, 0], [2, 0], [2, 1], [0, 1]]}]},
  {"minBound": [0, -1], "maxBound": [4, 0],
   "polygonColliders": [{"layer": "Track", "points": [[0, -1], [4, -1], [4, 0], [0, 0]]}]},
  {"minBound": [-0.3, -0.3], "maxBound": [0.3, 0.3], "circleColliders": [{"layer": "Item", "radius": 0.3}]}]})";

struct RunBlocks : TrackTest {
  RunBlocks() { tables.texts["RunBlockExtra"] = kShapes; }
  static RunActorProcessBase& process(const RunBlock& block) { return *block.object().get<RunActorProcessBase>(); }
  // Looks straight down from a point, 5 far. Mask 10 has to take in Track, the ground's layer, for
  // the hits below. Without a who, the fixture's runner asks.
  bool hit(IVector2 from, bool ignoreLeft = true, const RunnerBase* who = nullptr) const {
    RunRaycastHit found;
    constexpr auto kSolid = static_cast<eRunCollisionLayerMask>(10);
    return match->Raycast(from, IVector2::Down, IFloat::iFive, kSolid, found, who ? who : runner, ignoreLeft);
  }
};

TEST_F(RunBlocks, TurnAboutTheirPlace) {
  block("plank", "");
  struct Row {
    float turn;
    std::array<std::int64_t, 4> bounds;  // from the place; two devices must agree on every bit
  };
  // Turns go against the clock: at 90 the corner (2, 0) comes to (0, 2) and (0, 1) to (-1, 0), so
  // the bounds are -1 to 0 and 0 to 2. At -30 the low y is -66524 / 65536 = -1.015 and not the
  // exact -1; what counts is the fixed-point result.
  for (const Row& row : {Row{0, {0, 0, 2 << 16, 1 << 16}}, Row{90, {-65536, 0, 0, 131072}},
                         Row{180, {-131072, -65536, 0, 0}}, Row{-30, {0, -66524, 146198, 56468}}}) {
    const RunBlock& plank = put("plank", 10, 3, row.turn);
    const IVector2 low = plank.GetMinBound() - at(10, 3), high = plank.GetMaxBound() - at(10, 3);
    EXPECT_EQ((std::array{low.X.Value, low.Y.Value, high.X.Value, high.Y.Value}), row.bounds) << row.turn;
    // The middle isn't turned along: it is 10 + 1 and 3 + 0.5 in each row.
    EXPECT_EQ(plank.GetCenter(), IVector3::Create(11, 3.5f, 0));
  }
}

TEST_F(RunBlocks, AreSolidFromTheSecondFrameOnForTheirOwnRunner) {
  block("ground", "");
  Passer& other = *world.create("Other")->add<Passer>();
  RunBlock& ground = *RunUtil::SpawnBlock("ground", IVector3::Zero, IFloat::Zero, nullptr, runner);
  // Asked before each frame: no after 0 and 1 frames, yes after 2.
  for (const bool solid : {false, false, true}) {
    EXPECT_EQ(hit(at(1, 2)), solid);
    frame();
  }
  EXPECT_FALSE(hit(at(1, 2), true, &other));
  EXPECT_TRUE(hit(at(4, 2)));  // with its very edge
  // A ray meets the lines of a side, not what lies behind the one who asks
  EXPECT_FALSE(hit(at(4.1f, 2)));
  ground.SetPlayer(nullptr);
  EXPECT_TRUE(hit(at(1, 2), true, &other));
  ground.ChangeState(eRunActorState::Dead);  // it has no death to show
  EXPECT_EQ(ground.GetState(), eRunActorState::Despawn);
  EXPECT_FALSE(hit(at(1, 2)));
}

TEST_F(RunBlocks, AreFoundByWhereTheyStand) {
  block("ball", R"("m_eBlockType": "Item")");
  block("plank", R"("m_eBlockType": "Item")");
  RunBlock &low = put("ball", 2, 1), &high = put("ball", 2, 4), &plank = put("plank", -2, 1);
  frame();
  const auto find = [this](float range, bool ignoreLeft, bool onlyX) {
    RunField::Blocks found;
    match->FindBlocksInRange(eRunBlockType::Item, at(1, 1), IFloat::Create(range), ignoreLeft, runner, onlyX, found);
    return found;
  };
  // Seen from (1, 1), low is exactly 1 away, and the limit itself still counts. With onlyX the
  // height drops out, and high joins, also 1 away in x. The plank is 3 to the left and comes only
  // when the left isn't ignored.
  EXPECT_EQ(find(1, true, false), RunField::Blocks{&low});
  EXPECT_EQ(find(1, true, true), (RunField::Blocks{&low, &high}));
  EXPECT_EQ(find(3, true, true), (RunField::Blocks{&low, &high}));
  EXPECT_EQ(find(3, false, true), (RunField::Blocks{&low, &high, &plank}));
  // The plank reaches down to y = 1. A point at 0 is 1 below it and just within the margin, one at
  // -0.1 is 1.1 below and out.
  EXPECT_TRUE(plank.IsInBound(IVector3::Create(-1, 0, 0), IFloat::iOne));
  EXPECT_FALSE(plank.IsInBound(IVector3::Create(-1, -0.1f, 0), IFloat::iOne));
}

TEST_F(RunBlocks, AreWorthWhatTheirKindIs) {
  using Item = eRunItemType;
  const auto item = [](int number) { return static_cast<Item>(number); };
  // The type goes before the kind: an obstacle that names Score_1 still gives 50, while an item of
  // that kind gives 5.
  for (const auto& [type, kind, score] : {std::tuple{eRunBlockType::Obstacle, Item::None, 50},
                                          {eRunBlockType::Obstacle, Item::Score_1, 50},
                                          {eRunBlockType::Item, Item::None, 50},
                                          {eRunBlockType::Item, Item::Score_1, 5},
                                          {eRunBlockType::Item, item(4), 30},
                                          {eRunBlockType::Item, Item::Score_6, 100},
                                          {eRunBlockType::Item, item(7), 50},
                                          {eRunBlockType::Item, item(13), 30},
                                          {eRunBlockType::Item, item(20), 50},
                                          {eRunBlockType::Item, Item::Special_Dash, 30},
                                          {eRunBlockType::Item, item(27), 50}}) {
    EXPECT_EQ(RunUtil::GetScoreByType(type, kind), score) << static_cast<int>(type) << " " << static_cast<int>(kind);
  }
}

// --- their lives ---

TEST_F(RunBlocks, ComeOutOfThePoolAsNewOnes) {
  block("ball", R"("m_eBlockType": "Item", "m_eItemType": "Score_1")",
        R"("RunActorProcessRotate": {"TargetRotation": 90, "RotateDuration": 0.5, "RotateType": "PingPong"})", 1);
  RunBlock& first = put("ball", 1, 1);
  frame();
  const KeptBlock kept(&first);
  EXPECT_EQ(kept.Get(), &first);
  EXPECT_TRUE(first.UpgradeItem(3, 2));
  EXPECT_FALSE(first.UpgradeItem(3, 2));
  // 5 for Score_1 times 3; the refused second upgrade didn't multiply again.
  EXPECT_EQ(first.GetScore(), 15);
  frames(30);                                                                                      // it turns back
  EXPECT_EQ(RunUtil::SpawnBlock("ball", IVector3::Zero, IFloat::Zero, nullptr, runner), nullptr);  // there is one only

  first.ChangeState(eRunActorState::Despawn);
  EXPECT_FALSE(first.object().active() || process(first).IsProcessing());
  ASSERT_EQ(RunUtil::SpawnBlock("ball", IVector3::Zero, IFloat::Zero, nullptr, runner), &first);  // in the same frame
  frames(3);
  // Despawned and spawned within one frame, it must stand in the list once, neither twice nor
  // missing.
  EXPECT_EQ(match->GetBlocks(), RunField::Blocks{&first});
  EXPECT_EQ(first.GetState(), eRunActorState::Active);
  // The handle belongs to the ball's first life and lets go, though the object behind it is the
  // same.
  EXPECT_EQ(kept.Get(), nullptr);
  EXPECT_EQ(first.GetScore(), 5);
  EXPECT_EQ(first.object().localScale(), engine::Vec3(1));
  // 90 degrees in 0.5 s are 180 a second, and 3 frames are 0.06 s: 10.8 degrees. So it turns
  // forward from 0 again, though its first life ended on the way back.
  EXPECT_NEAR(first.GetRotationZ().AsFloat(), 180 * 0.06f, 0.1f);
}

TEST_F(RunBlocks, ShowTheirDeathBeforeTheyGo) {
  engine::registerClasses<AnimationController, engine::ClipPlayer>();
  engine::installAnimation(world);
  engine::SharedAssets<engine::ClipSet>::setSource([](const std::string& name) {
    return engine::readClips(R"({"idle_01": {"length": 1, "wrap": "Loop", "turn": {"Head": [[0, 0, 0, 0]]}},
        "run": {"length": 1, "wrap": "Loop"}, "shake": {"length": 0.2, "wrap": "Once"},
        "dead": {"length": 0.5, "wrap": "ClampForever", "turn": {"Head": [[0, 0, 0, 0], [0.5, 0, 0, 90]]}}})",
                             name);
  });
  // The Model object is left open after its ClipPlayer: the ball adds an AnimationController
  // before closing it, the plank closes it at once.
  const std::string model =
      R"("children": [{"name": "Model", "children": [{"name": "Head"}], "ClipPlayer": {"clips": ["moves"]})";
  block("ball", "",
        R"("RunActorProcessDoAnimationState": {"Delay": 0.1}, )" + model + R"(, "AnimationController": {}}])");
  RunBlock& ball = put("ball", 1, 1);
  EXPECT_EQ(ball.GetCurAniStateEnum(), eActorAnimationState::ACTOR_ANISTATE_IDLE);
  frames(5);
  EXPECT_EQ(ball.GetCurAniStateEnum(), eActorAnimationState::ACTOR_ANISTATE_LOCOMOTION);
  ball.ChangeState(eRunActorState::Dead);
  // The death lasts 0.5 s, which is 25 frames. After 24 the head is at about 86 of its 90 degrees,
  // and the block has to stay Dead until the clip is through.
  frames(24);
  EXPECT_EQ(ball.GetState(), eRunActorState::Dead);
  const engine::SceneObject& head = *ball.object().find("Model/Head");
  EXPECT_GT(head.localEuler().z, 80);
  frames(2);
  EXPECT_EQ(ball.GetState(), eRunActorState::Despawn);
  EXPECT_NEAR(head.localEuler().z, 0, 0.1f) << "the next time it comes unharmed";

  block("plank", "",
        R"("RunActorProcessPlayAnimation": {"Delay": 0.1, "Animation": "Model", "AnimationName": "shake"}, )" + model +
            "}]");
  RunBlock& plank = put("plank", 1, 1);
  frames(6);
  EXPECT_TRUE(process(plank).IsProcessing());
  // The shake lasts 0.2 s, so a single step of 0.3 s carries it past its end.
  world.step(0.3f, 0);
  frames(1);
  EXPECT_FALSE(process(plank).IsProcessing());
  // The source is shared and would outlive this test.
  engine::SharedAssets<engine::ClipSet>::setSource(nullptr);
}

// --- what they do by themselves ---

TEST_F(RunBlocks, DoWhatTheirTemplatesSay) {
  struct Row {
    const char* process;
    float pace;  // of the runner who comes along at 5 a second
    int frames;
    float x, y, turn;  // from (3, 1), upright
    bool goesOn;
  };
  // At half pace kSlide needs 52 frames instead of 26. kAlong waits until the runner is level with
  // it at x = 3, goes with him for its FollowDistance of 2 and ends at 5.
  constexpr const char *kSlide = R"("Move": {"StartOffset": [0, 2, 0], "MoveDuration": 0.5})",
                       *kSwing = R"("Rotate": {"StartRotation": 30, "TargetRotation": -60, "RotateDuration": 1,
                                               "RotateType": "PingPong"})",
                       *kHop = R"("Jump": {"Velocity": 4, "Gravity": -20, "GroundOffset": 1, "Repeat": true})",
                       *kDrop = R"("Jump": {"Falling": true, "StartOffset": 3, "GroundOffset": -3, "Gravity": -20})",
                       *kAlong = R"("Follow": {"FollowDistance": 2})",
                       *kThrown = R"("Gravity": {"VelocityXMin": 2, "VelocityXMax": 2, "VelocityYMin": 4,
                                     "VelocityYMax": 4, "Gravity": -20, "CheckGround": true, "Radius": 0.3})",
                       *kDrawn = R"("Magnet": {"Range": 2, "FollowSpeed": 2, "Duration": 0.9})";
  // One frame of kSlide covers 0.04 of its way: 1 + 2 * 0.96 = 2.92. kHop adds gravity to its
  // speed before it moves, so 10 frames give 0.8 - 0.44 = 0.36, and after 19 it is back on the
  // ground. kThrown stops in its 26th frame at y = 0.27, the first time it is less than its Radius
  // of 0.3 above the ground, having gone 26 * 0.04 = 1.04 in x.
  constexpr Row kRows[] = {
      {kSlide, 1, 1, 3, 2.92f, 0, true},
      {kSlide, 1, 26, 3, 1, 0, false},
      {kSlide, 0.5f, 26, 3, 1.99f, 0, true},
      {kSlide, 0.5f, 52, 3, 1, 0, false},
      {R"("Move": {"Delay": 0.1, "StartOffset": [0, 2, 0], "MoveDuration": 0.5})", 1, 4, 3, 3, 0, true},
      {R"("Move": {"Delay": 0.1, "StartOffset": [0, 2, 0], "MoveDuration": 0.5})", 1, 5, 3, 2.92f, 0, true},
      {R"("Move": {"StartOffset": [0, 2, 0], "MoveDuration": 0.5, "MoveType": "PingPong"})", 1, 30, 3, 1.32f, 0, true},
      {R"("Move": {"StartOffset": [0, 2, 0], "MoveDuration": 0.5, "MoveType": "Endless"})", 1, 50, 3, -1, 0, true},
      {R"("Move": {"StartOffset": [0, 2, 0]})", 1, 25, 3, 2.5f, 0, true},
      {kSwing, 1, 25, 3, 1, -15, true},
      {kSwing, 1, 60, 3, 1, -42, true},
      {R"("Rotate": {"TargetRotation": 90, "RotateDuration": 1})", 2, 25, 3, 1, 90, false},
      {R"("Rotate": {"TargetRotation": -90, "RotateDuration": 1, "RotateType": "Endless"})", 1, 60, 3, 1, -108, true},
      {R"("Rotate": {"StartRotation": 9, "TargetRotation": 9, "RotateType": "Endless"})", 1, 60, 3, 1, 9, true},
      {kHop, 1, 10, 3, 1.36f, 0, true},
      {kHop, 1, 19, 3, 1, 0, true},
      {kHop, 1, 29, 3, 1.36f, 0, true},
      {kDrop, 1, 20, 3, 2.32f, 0, true},
      {kDrop, 1, 30, 3, 1, 0, false},
      {kAlong, 1, 29, 3, 1, 0, true},
      {kAlong, 1, 40, 4, 1, 0, true},
      {kAlong, 1, 60, 5, 1, 0, false},
      {kThrown, 1, 10, 3.4f, 1.36f, 0, true},
      {kThrown, 1, 40, 4.04f, 0.27f, 0, false},
      {kDrawn, 1, 5, 3, 1, 0, true},
      {kDrawn, 1, 40, 4, 0, 0, true},
      {kDrawn, 1, 60, 4.4f, 0, 0, false},
  };
  block("ground", "");
  // It covers x from 2 to 6 with its top at 0, so kThrown has something to land on.
  put("ground", 2, 0);
  StateHash everything;
  int number = 0;
  for (const Row& row : kRows) {
    const std::string name = "trial" + std::to_string(number++);
    // Goes in behind the opening quote, so "Move" becomes "RunActorProcessMove".
    block(name, "", std::string(row.process).insert(1, "RunActorProcess"));
    // The rows count on a runner who starts at 0 and covers 0.1 a frame, so he is put back and
    // stands still until the block is there.
    runner->speed = IFloat::Zero;
    runner->place(IVector2::Zero);
    runner->pace(row.pace);
    RunBlock& trial = put(name, 3, 1);
    runner->speed = IFloat::iFive;
    frames(row.frames);
    EXPECT_NEAR(trial.GetPosition().X.AsFloat(), row.x, 0.02f) << row.process << row.frames;
    EXPECT_NEAR(trial.GetPosition().Y.AsFloat(), row.y, 0.02f) << row.process << row.frames;
    EXPECT_NEAR(trial.GetRotationZ().AsFloat(), row.turn, 0.1f) << row.process << row.frames;
    EXPECT_EQ(process(trial).IsProcessing(), row.goesOn) << row.process << row.frames;
    // The checks above allow 0.02; the hash over all trials demands the same bits. It belongs to
    // these rows, so a changed row needs a new number.
    trial.AddState(everything);
    trial.ChangeState(eRunActorState::Despawn);
  }
  EXPECT_EQ(everything.GetValue(), 4368344042260664550u) << "another device would come to something else";
}

TEST_F(RunBlocks, GoWhenTheirRunnerIsFarAway) {
  block("plank", "");
  block("ball", "", R"("RunActorProcessAutoDestroy": {"Delay": 0.5})");
  const auto there = [this] { return match->GetBlocks().size(); };
  // The planks stand at the limits: a block goes when it is more than 5 behind its runner or more
  // than 30 ahead. A runner at 10.1 loses the one at 5, a runner at -0.1 the one at 30.
  for (const float x : {5.0f, 30.0f}) put("plank", x, 0);
  EXPECT_EQ(there(), 2u);
  runner->place(at(10, 0));
  frame();
  EXPECT_EQ(there(), 2u);
  runner->place(at(10.1f, 0));
  frame();
  EXPECT_EQ(there(), 1u);
  runner->place(at(-0.1f, 0));
  frame();
  EXPECT_EQ(there(), 0u);

  put("ball", 0, 0);
  // A plank 20 behind would be gone at once, but a ball with AutoDestroy stays until its own 0.5 s
  // are over.
  runner->place(at(20, 0));
  frames(24);
  EXPECT_EQ(there(), 1u);
  frames(2);
  EXPECT_EQ(there(), 0u);
}

}  // namespace
}  // namespace client
