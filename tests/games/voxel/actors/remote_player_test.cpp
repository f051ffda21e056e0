/*
 * Plays the messages of another player's device to a remote actor and checks what is seen of it. A
 * way starts, gets points and ends; the actor glides after them a little late, and derives
 * running, jumping and falling from how it moves. Actions such as Spawn and Die come by DoAction
 * and take precedence over ways. The last tests cover senseless messages, the local player's aim
 * and memory use.
 */
#include <algorithm>
#include <limits>

#include "games/voxel/actors/voxel_world_game_const.h"
#include "games/voxel/actors/voxel_world_game_remote_player.h"
#include "net/socket/room_values.h"
#include "tests/counted_memory/counted_memory.h"
#include "tests/games/voxel/actors/actor_scene.h"

namespace client {
namespace {

using engine::Vec3;

struct RemotePlayerTest : ActorScene {
  RemotePlayerTest() {
    other = sample.world
                .clone(*engine::readTemplate(sample.world,
                                             R"({"RigidBody": {"kinematic": true}, "CapsuleCollider": {},
                                                 "VoxelWorldGameRemotePlayer": {}, "children": [{"layer": 9,
                                                 "CapsuleCollider": {"center": [0, 0.6, 0], "trigger": true}}]})",
                                             "other"))
                ->get<VoxelWorldGameRemotePlayer>();
    other->SetIdx(2);
    other->SetSpawnPosition(kStart);
    other->SpawnActor();
    run(0.1f);
  }

  Vec3 otherPlace() const { return other->object().position(); }
  float otherYaw() const { return engine::toEuler(other->object().rotation()).y; }
  static engine::Quat turned(float fYaw) { return engine::angleAxis(fYaw, engine::kUp); }
  void acts(eVoxelWorldActor_Action eAction, message::RoomAction kAction = {}) {
    kAction.action = static_cast<std::uint8_t>(eAction);
    other->DoAction(kAction);
  }

  static constexpr Vec3 kStart{3, kGround, 3};
  static constexpr float kInterval = 0.1f, kSpeed = 2;  // of what its player's device tells
  VoxelWorldGameRemotePlayer* other = nullptr;
};

TEST_F(RemotePlayerTest, FollowsAWayThatNeverStops) {
  other->StartRecvSyncTransform(kStart, engine::kForward, turned(0));
  Vec3 real = kStart;
  float farthest = 0;
  for (int point = 1; point < 600; ++point) {
    run(kInterval);
    // Goes to and fro between 0 and 10 blocks without a pause. Point 60 is 12 blocks along: the
    // remainder by 20 is -8, so it is 8 from the start, on the way back.
    real.z = kStart.z + std::abs(std::remainder(static_cast<float>(point) * kInterval * kSpeed, 20.0f));
    other->UpdateRecvSyncPosition(real, turned(0));
    // Measured right after the new point came, when the actor is farthest behind. One interval
    // alone is 0.2 blocks.
    farthest = std::max(farthest, glm::distance(otherPlace(), real));
  }
  EXPECT_TRUE(other->IsMove());
  EXPECT_LT(farthest, 1) << "two blocks a second, a moment late";
  run(1);
  EXPECT_LT(glm::distance(otherPlace(), real), 0.01f) << "no further point came: it waits at the last one";

  const Vec3 end = real + Vec3{1, 0, 0};
  // The end is a block away. It must not be jumped to, yet it must be reached exactly, hence the
  // plain equality below.
  other->EndRecvSyncTransform(end, turned(0));
  frame();
  EXPECT_GT(glm::distance(otherPlace(), end), 0.5f) << "it glides";
  run(1);
  EXPECT_EQ(otherPlace(), end);
  EXPECT_FALSE(other->IsMove());
  EXPECT_EQ(other->GetState(), State::Idle);
}

// Points come ten times a second, and not on time; frames come more often.
TEST_F(RemotePlayerTest, RunsWithoutJerks) {
  constexpr int kFrames = 60;  // a second
  other->StartRecvSyncTransform(kStart, engine::kForward, turned(0));
  float slowest = 1, fastest = 0;
  for (int i = 0, next = 6; i < 3 * kFrames; ++i) {
    const Vec3 real = kStart + engine::kForward * (kSpeed * static_cast<float>(i) / kFrames);
    if (i == next) {
      other->UpdateRecvSyncPosition(real, turned(0));
      // The next point comes 5 to 7 frames later: from frame 6 it is 11, then 18, then 23.
      next += 5 + i % 3;
    }
    // Ending and starting anew at the same point must not show as a halt or a leap.
    if (i % 35 == 0) {  // it lands, and runs on
      other->EndRecvSyncTransform(real, turned(0));
      other->StartRecvSyncTransform(real, engine::kForward, turned(0));
    }
    const float before = otherPlace().z;
    sample.world.step(1.0f / kFrames);
    // In the first second the actor still has to fall into step, so only the later two are
    // measured.
    if (i < kFrames) continue;
    slowest = std::min(slowest, otherPlace().z - before);
    fastest = std::max(fastest, otherPlace().z - before);
  }
  // An even run makes 2 / 60, about 0.033 blocks a frame; a tenth more or less is allowed.
  EXPECT_GT(slowest, 0.9f * kSpeed / kFrames);
  EXPECT_LT(fastest, 1.1f * kSpeed / kFrames);
}

TEST_F(RemotePlayerTest, RunsWhenOnlyAPointComes) {
  // No start was told before; the point alone must make it run.
  other->UpdateRecvSyncPosition(kStart + Vec3{0.5f, 0, 0}, turned(0));
  run(0.1f);
  EXPECT_EQ(other->GetState(), State::Move);
}

TEST_F(RemotePlayerTest, TurnsTheShortWay) {
  other->EndRecvSyncTransform(kStart, turned(350));
  run(2);
  EXPECT_NEAR(otherYaw(), 350, 1);
  other->EndRecvSyncTransform(kStart, turned(10));
  // From 350 to 10 the short way is 20 degrees across zero, so the yaw stays within 10 of it, plus
  // a little room. The long way would pass 180.
  eachFrame = [this] { EXPECT_LT(std::abs(std::remainder(otherYaw(), 360.0f)), 12); };
  run(2);
  EXPECT_NEAR(otherYaw(), 10, 1);
}

TEST_F(RemotePlayerTest, IsSeenToJumpAndFall) {
  other->StartRecvSyncTransform(kStart, engine::kForward, turned(0));
  run(0.05f);
  // No message says that it jumps: an end one block higher must be enough.
  other->EndRecvSyncTransform(kStart + engine::kUp, turned(0));
  EXPECT_TRUE(until([this] { return other->GetState() == State::Jump; }, 1));
  // Called by hand, so that the jump's start is over before the actor comes down.
  other->OnFinishJumpStart();
  other->EndRecvSyncTransform(kStart, turned(0));
  EXPECT_TRUE(until([this] { return other->GetState() == State::Drop; }, 1));
  EXPECT_TRUE(until([this] { return other->GetState() == State::Idle; }, 1));
}

TEST_F(RemotePlayerTest, DoesWhatItsPlayerDid) {
  using enum eVoxelWorldActor_Action;
  const Vec3 place{10, kGround, 10};
  // The parameters are the block's x, y and z, then its type.
  acts(ChangeBlock, {.params = {3, kFloor, 4, static_cast<int>(Dirt)}});
  EXPECT_EQ(at({3, kFloor, 4}), Dirt);

  acts(Die);
  other->StartRecvSyncTransform(kStart, Vec3(0), turned(0));
  other->EndRecvSyncTransform(kStart + engine::kUp, turned(0));
  run(1);
  EXPECT_EQ(other->GetState(), State::Die) << "the dead don't walk";
  // Spawning brings it back to life and places it without waiting for a frame. The place is
  // checked again later, since an earlier goal might still pull it away.
  acts(Spawn, {.pose = {place, turned(90)}});
  EXPECT_EQ(otherPlace(), place) << "at once";
  run(0.5f);
  EXPECT_EQ(otherPlace(), place);
  EXPECT_EQ(other->GetState(), State::Idle);
}

TEST_F(RemotePlayerTest, NoMessageHarmsAnybody) {
  constexpr int kFar = std::numeric_limits<int>::max();
  for (const bool unseen : {false, true}) {
    other->SetActiveObject(!unseen);
    // The action is sent as one byte, so these are all its values, whether or not an action
    // belongs to them.
    for (int action = 0; action < 256; ++action) {
      // Minus one and the two far ends fit neither a count nor a block in the world.
      for (const int number : {-1, 0, kFar, -kFar}) {
        other->DoAction({.action = static_cast<std::uint8_t>(action),
                         .pose = {Vec3(1e5f, -1e5f, 1e5f), turned(90)},
                         .params = {number, number, number, number}});
        other->HitBlock();
        other->UpdateRecvSyncPosition(Vec3(0), turned(0));
        other->StartRecvSyncTransform(Vec3(-1e5f), Vec3(1e5f), turned(0));
      }
      frame();
    }
  }
  // After all that, one proper message must put the actor right, and the local player must not
  // have been touched.
  acts(eVoxelWorldActor_Action::Spawn, {.pose = {kStart, turned(0)}});
  run(0.5f);
  EXPECT_EQ(otherPlace(), kStart);
  EXPECT_EQ(player->GetState(), State::Idle);
  EXPECT_LT(glm::distance(place(), kMiddle), 0.1f);
}

TEST_F(RemotePlayerTest, HidesWhatLiesBehindIt) {
  put({8, kFloor + 1, 10}, Stone);
  settle();
  looksAt({8, kFloor + 1, 9.5f});
  EXPECT_TRUE(aim);
  // It stands between the player at z = 8 and the stone at z = 10, so the look ends at it and
  // finds no block.
  acts(eVoxelWorldActor_Action::Spawn, {.pose = {{8, kGround, 9}, turned(0)}});
  run(0.1f);
  EXPECT_FALSE(aim);
  EXPECT_EQ(player->GetTargetType(), VoxelWorldGamePlayer::eTargetType::None);
}

TEST_F(RemotePlayerTest, AFrameAllocatesNothing) {
  player->AddOwnBlockCount(Dirt, 1);
  looksAt({8, 0, 9});
  const auto moves = [this](int iPoint) {
    player->MoveDir(iPoint % 50 < 25 ? 0 : 180);
    // A point comes every fifth frame and jumps back to the start after fifty, so the actor never
    // comes to rest.
    if (iPoint % 5 == 0) other->UpdateRecvSyncPosition(kStart + engine::kForward * (iPoint % 50 * 0.1f), turned(0));
  };
  // Once with nothing selected and once with a block to build, as the player's aim may take
  // different ways through the code.
  for (const BlockVoxel_BlockType type : {Nothing, Dirt}) {
    if (type != Nothing) player->SetSelectBlockType(type);
    // Lets whatever grows with use reach its size first, so that only what a usual frame needs is
    // counted.
    for (int i = 0; i < 600; ++i) {
      moves(i);
      sample.world.step(kFrame, 1);
    }
    startCountingAllocations();
    for (int i = 0; i < 50; ++i) {
      moves(i);
      sample.world.step(kFrame, 1);
    }
    EXPECT_EQ(stopCountingAllocations(), 0u) << static_cast<int>(type);
  }
}

}  // namespace
}  // namespace client
