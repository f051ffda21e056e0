/*
 * Plays a player actor in a small block world and checks where it ends up, its state, its health
 * and its blocks. A test puts blocks, lets them settle, places or aims the player, then feeds
 * input while simulated time passes. Input that must last is given again each frame through
 * eachFrame, which stays set until it is cleared. The sections cover ways, water, harm and blocks,
 * and RoomTest adds closed rooms, where a body has little space to give way.
 */
#include <algorithm>
#include <cstdlib>
#include <random>

#include "engine/core/log.h"
#include "tests/games/voxel/actors/actor_scene.h"

namespace client {
namespace {

using engine::Vec3;

struct PlayerTest : ActorScene {};

// --- ways ---

TEST_F(PlayerTest, RunsWhereItLooks) {
  // The camera's yaw and the angle of the run add up: 90 and 90 make 180, which is -z, while 180
  // and -90 make 90, which is +x.
  constexpr struct {
    float fYaw;
    int iAngle;
    Vec3 vWay;
  } kCases[] = {{0, 0, {0, 0, 1}}, {0, 90, {1, 0, 0}}, {90, 0, {1, 0, 0}}, {90, 90, {0, 0, -1}}, {180, -90, {1, 0, 0}}};
  for (const auto& one : kCases) {
    stands(kMiddle);
    player->SetCameraRotateYaw(one.fYaw);
    player->SetCameraRotatePitch(70);  // doesn't slow it down
    runs(one.iAngle, 1);
    // The second of running is expected to cover two blocks.
    EXPECT_LT(glm::distance(place(), kMiddle + one.vWay * 2.0f), 0.1f) << one.fYaw << ' ' << one.iAngle;
    EXPECT_EQ(player->GetState(), State::Move);
    run(0.1f);
    EXPECT_EQ(player->GetState(), State::Idle);
  }
}

TEST_F(PlayerTest, JumpsOntoABlockStandingAndRunning) {
  // The block's near face is at x = 9.5. From 9.2 the player is already past 9.15 and jumps at
  // once from standing; from 7.5 it comes running and jumps on the way.
  for (const float start : {9.2f, 7.5f}) {
    put({10, kFloor + 1, 8}, Stone);
    settle();
    stands({start, kGround, 8});
    player->SetCameraRotateYaw(90);
    // Once set it stays set for this start, so the jump is pressed on even if the player is pushed
    // back below 9.15.
    bool jumps = false;
    eachFrame = [&] {
      player->MoveDir(0);
      if (place().x > 9.15f) jumps = true;
      if (jumps) player->Action2();
    };
    EXPECT_TRUE(until([this] { return place().y > kGround + 0.99f && place().x > 9.8f; }, 3)) << start;
    // The function refers to the local jumps, so it must be gone before the loop's body ends.
    eachFrame = {};
    player->DoMoveStop();
  }
  // The first block still lies there, so this one makes a wall of two.
  put({10, kFloor + 2, 8}, Stone);
  settle();
  stands({9, kGround, 8});
  player->SetCameraRotateYaw(90);
  eachFrame = [&] {
    player->MoveDir(0);
    player->Action2();
  };
  run(3);
  EXPECT_LT(place().x, 9.5f) << "two blocks are too high";
}

TEST_F(PlayerTest, WalksOffALedgeAndLands) {
  // The hole is one block deep and lies on the player's way along +z, which starts at z = 8.
  put({8, kFloor, 10}, Air);
  settle();
  player->MoveDir(0);
  eachFrame = [this] { player->MoveDir(0); };
  EXPECT_TRUE(until([this] { return player->GetState() == State::Drop; }, 2));
  // The input goes on during the fall, so landing must lead to Move and not to Idle.
  EXPECT_TRUE(until([this] { return player->GetState() == State::Move; }, 2));
  EXPECT_NEAR(place().y, kGround - 1, 0.02f);
}

TEST_F(PlayerTest, StaysWithinItsLimits) {
  // The function corrects the place through its reference; here x can't pass 9.
  player->SetCheckPositionLimitFunc([](Vec3& vPlace) { vPlace.x = std::min(vPlace.x, 9.0f); });
  player->SetCheckPositionLimit(true);
  runs(90, 2);
  EXPECT_NEAR(place().x, 9, 0.05f);
  player->SetCheckPositionLimit(false);
  // The function is still set, but with the flag off it must not count: a second from x = 9 leads
  // to about 11.
  runs(90, 1);
  EXPECT_GT(place().x, 10);
}

// Without a speed, other devices would take the player for standing.
TEST_F(PlayerTest, TellsHowFastItSetsOut) {
  // Keeps the body's velocity at the very moment of the message. If the message went out before
  // the velocity was set, told would stay zero and the check below would fail.
  struct Telling : VoxelWorldGamePlayer {
    void SendMoveStart() override { told = m_kRigidbody->velocity(); }
    Vec3 told{0};
  };
  constexpr const char* kBody = R"({"RigidBody": {"fixedRotation": true},
      "CapsuleCollider": {"radius": 0.2, "height": 1, "center": [0, 0.5, 0], "friction": 0}})";
  auto* telling = sample.world.clone(*engine::readTemplate(sample.world, kBody, "body"))->add<Telling>();
  telling->SetSpawnPosition({4, kGround, 4});
  telling->SpawnActor();
  run(0.3f);
  telling->MoveDir(90);
  run(0.1f);
  EXPECT_LT(glm::distance(telling->told, Vec3{2, 0, 0}), 0.1f);
}

// --- water ---

TEST_F(PlayerTest, GetsOutOfTheWaterWhereTheBankIsABlockHighAtMost) {
  // The bank rises this many blocks above the topmost water block. With 0 and 1 the player must
  // get out, with 2 it must not.
  for (const int bank : {0, 1, 2}) {
    for (int x = 4; x <= 12; ++x) {
      for (int z = 4; z <= 10; ++z) {
        for (int y = kFloor + 1; y < kFloor + 8; ++y) {
          const bool isLake = x < 8;
          // Air is written as well, so each pass sets the whole box anew, whatever the last one
          // left in it.
          put({x, y, z}, isLake && y <= kWaterHeight ? Water : !isLake && y <= kWaterHeight + bank ? Stone : Air);
        }
      }
    }
    settle();
    stands({6, kFloor + 1, 7});
    player->SetCameraRotateYaw(90);
    eachFrame = [this] {
      player->MoveDir(0);
      player->Action2();
    };
    // Land begins with the blocks at x = 8, which end at 8.5, so beyond that the player is well
    // ashore.
    EXPECT_EQ(until([this] { return place().x > 8.5f; }, 5), bank < 2) << bank;
    eachFrame = {};
    player->DoMoveStop();
    if (bank != 0) continue;
    run(1);
    player->Action2();
    run(0.3f);
    // The beach's surface is at kWaterHeight + 0.5, so the feet must be at least 0.8 above it
    // after 0.3 seconds.
    EXPECT_GT(place().y, kWaterHeight + 1.3f) << "jumps on the beach as anywhere";
  }
}

// --- harm ---

TEST_F(PlayerTest, HighFallsHurt) {
  constexpr struct {
    float fBlocks;
    int iLost;
  } kCases[] = {{1, 0}, {2, 0}, {4, 1}, {10, 2}, {16, 3}};
  for (const auto& one : kCases) {
    stands(kMiddle);
    falls(one.fBlocks);
    // Each case counts from 10, so what an earlier fall took must be given back before the next
    // one.
    EXPECT_EQ(player->GetHP(), 10 - one.iLost) << one.fBlocks;
  }
}

TEST_F(PlayerTest, WaterBreaksAFall) {
  put({8, kFloor, 8}, Water);
  settle();
  // With few frames it can be at the bottom before one has seen it in the water.
  constexpr float kFrames = 12;
  // The heights differ by less than a block, so the steps of a twelfth of a second cut the fall at
  // different points around the water's surface.
  for (const float height : {20.0f, 20.4f, 20.8f, 21.2f}) {
    player->SetPose({kMiddle + engine::kUp * height, engine::kNoRotation});
    for (float passed = 0; passed < 5; passed += 1 / kFrames) sample.world.step(1 / kFrames);
    EXPECT_LT(place().y, kGround - 0.5f);
    // Health is read only after the player has come to rest on dry ground, so harm that is counted
    // late would show, too.
    player->SetPose({{4, kGround, 4}, engine::kNoRotation});  // out of it
    EXPECT_TRUE(until([this] { return player->GetState() == State::Idle; }));
    EXPECT_EQ(player->GetHP(), 10) << height;
  }
}

TEST_F(PlayerTest, MagmaBurnsEverySecondUntilItDies) {
  put({8, kFloor, 8}, Magma);
  settle();
  run(1.1f);
  const int first = player->GetHP();
  EXPECT_LE(first, 8);
  run(1);
  // Compared with the earlier value, since the first 1.1 seconds may hold more than one burn. From
  // then on a second costs exactly 2.
  EXPECT_EQ(player->GetHP(), first - 2);
  EXPECT_TRUE(until([this] { return player->GetState() == State::Die; }, 5));
  EXPECT_EQ(player->GetHP(), 0);
  // Input must neither move the dead nor change their state.
  player->MoveDir(0);
  player->Action2();
  run(0.5f);
  EXPECT_EQ(player->GetState(), State::Die);
  EXPECT_LT(glm::distance(place(), kMiddle), 0.1f);
  player->DoMoveStop();
  player->OnFinishDie();
  EXPECT_EQ(died, 1);
  // Standing it elsewhere must bring it back to life with full health, away from the magma.
  stands({4, kGround, 4});
  EXPECT_EQ(player->GetHP(), 10);
  EXPECT_EQ(player->GetState(), State::Idle);
}

TEST_F(PlayerTest, ComesBackWhenItFallsOutOfTheWorld) {
  player->SetPose({{8, 20, 60}, engine::kNoRotation});
  frame();
  // Waiting for the fall first matters: otherwise the wait for Idle could end before the player
  // has fallen at all.
  EXPECT_TRUE(until([this] { return place().y < 0; }, 5));
  EXPECT_TRUE(until([this] { return player->GetState() == State::Idle; }, 5));
  EXPECT_NEAR(place().y, kGround, 0.05f);
  EXPECT_GT(place().z, kHigh - 2) << "the nearest ground";
  EXPECT_EQ(player->GetHP(), 10) << "the fall is over";
}

// --- blocks ---

TEST_F(PlayerTest, DigsAsLongAsABlockIsHard) {
  put({8, kFloor + 3, 10}, Stone);
  put({8, kFloor + 2, 10}, Dirt);
  settle();
  looksAt({8, kFloor + 2, 9.5f});
  ASSERT_EQ(aim, (IVec3{8, kFloor + 2, 10}));
  // Dirt gives way between 1.8 and 2.2 seconds. Two holds of 1.8 would be more than enough if the
  // progress were kept in between.
  holdsAction(1.8f);
  EXPECT_EQ(at({8, kFloor + 2, 10}), Dirt);
  holdsAction(1.8f);
  EXPECT_EQ(at({8, kFloor + 2, 10}), Dirt) << "letting go begins anew";
  holdsAction(2.2f);
  EXPECT_EQ(at({8, kFloor + 2, 10}), Water) << "the water's height";
  EXPECT_EQ(player->GetOwnBlockCount(Dirt), 1);

  looksAt({8, kFloor + 3, 9.5f});
  holdsAction(3.2f);
  EXPECT_EQ(at({8, kFloor + 3, 10}), Air) << "above the water";
  // The one stone placed here is expected to count as two, while the dirt counted as one.
  EXPECT_EQ(player->GetOwnBlockCount(Stone), 2);

  looksAt({12, kGround, 8});
  EXPECT_FALSE(aim) << "out of reach";
}

TEST_F(PlayerTest, DigsStraightDownAndFallsInto) {
  looksAt({8, 0, 8});
  holdsAction(8);
  // Both cells lie below the water's height, so digging leaves water in them and not air.
  EXPECT_EQ(at({8, kFloor, 8}), Water);
  EXPECT_EQ(at({8, kFloor - 1, 8}), Water);
  EXPECT_LT(place().y, kGround - 1);
}

TEST_F(PlayerTest, OwnsNoMoreBlocksThanAllowed) {
  player->SetBlockOwnMaxCount(2);
  put({8, kFloor + 1, 9}, Stone);
  put({8, kFloor + 1, 10}, Stone);
  settle();
  looksAt({8, kFloor + 1, 9});
  // Seven seconds would do for both stones at about three each. The first already fills the limit
  // of two, so the second must stay.
  holdsAction(7);
  EXPECT_EQ(player->GetOwnBlockCount(Stone), 2);
  EXPECT_EQ(at({8, kFloor + 1, 10}), Stone);
}

TEST_F(PlayerTest, BuildsAgainstAFaceOncePerPress) {
  player->AddOwnBlockCount(Dirt, 2);
  put({8, kFloor + 1, 11}, Stone);
  settle();
  EXPECT_EQ(player->SetSelectBlockType(Stone), Nothing) << "it has none";
  EXPECT_EQ(player->SetSelectBlockType(Dirt), Dirt);
  // The point lies on the near face of the stone at z = 11, so the new block belongs in the cell
  // before it, z = 10.
  looksAt({8, kFloor + 1, 10.5f});
  // Holding on for a whole second must still use up only one block; the next one needs a new
  // press.
  holdsAction(1);
  EXPECT_EQ(at({8, kFloor + 1, 10}), Dirt);
  EXPECT_EQ(player->GetOwnBlockCount(Dirt), 1);
  holdsAction(1);
  EXPECT_EQ(player->GetOwnBlockCount(Dirt), 0);
  EXPECT_EQ(player->GetSelectBlockType(), Nothing) << "none is left";
}

// Looking at the block under one's feet, one builds ahead, whatever side that is.
TEST_F(PlayerTest, BuildsABridgeToEverySide) {
  for (int x = kLow; x <= kHigh; ++x) {
    // Only the block under the player is left, so no other floor can be aimed at or built against.
    for (int z = kLow; z <= kHigh; ++z) put({x, kFloor, z}, x == 8 && z == 8 ? Stone : Air);
  }
  settle();
  player->AddOwnBlockCount(Dirt, 10);
  for (const IVec3 side : {IVec3{0, 0, 1}, {1, 0, 0}, {0, 0, -1}, {-1, 0, 0}}) {
    stands(kMiddle);
    player->SetSelectBlockType(Dirt);
    looksAt(kMiddle + Vec3(side) * 0.2f);
    holdsAction(0.2f);
    // Selecting the same type again drops the selection, so the next side starts with none and its
    // first call selects.
    player->SetSelectBlockType(Dirt);
    EXPECT_EQ(at(IVec3{8, kFloor, 8} + side), Dirt) << side.x << ' ' << side.z;
  }
}

// --- without room ---

struct RoomTest : ActorScene {
  // Walls, and a ceiling so many blocks above the floor.
  void closeRoom(int iHeight) {
    for (int x = kLow; x <= kHigh; ++x) {
      for (int z = kLow; z <= kHigh; ++z) {
        // Leaves five by five cells free, 6 to 10 in x and z. The layer at iHeight + 1 is the
        // ceiling.
        const bool wall = std::abs(x - 8) > 2 || std::abs(z - 8) > 2;
        for (int y = 1; y <= iHeight + 1; ++y) put({x, kFloor + y, z}, wall || y > iHeight ? Stone : Air);
      }
    }
    settle();
    stands(kMiddle);
  }
  bool isFree() const {
    // Looks half a block and a whole block above the feet; only stone counts as being stuck.
    return at(GetStandingBlock(place() + engine::kUp * 0.5f)) != Stone &&
           at(GetStandingBlock(place() + engine::kUp)) != Stone;
  }
};

TEST_F(RoomTest, BlocksFromElsewhereMakeItStepAside) {
  closeRoom(2);
  // One cell is at the feet, the other right above it, so the body is hit from both heights.
  for (const IVec3 cell : {IVec3{8, kFloor + 1, 8}, {8, kFloor + 2, 8}}) {
    stands(kMiddle);
    put(cell, Stone);
    run(0.5f);
    EXPECT_TRUE(isFree());
    EXPECT_NEAR(place().y, kGround, 0.02f);
    EXPECT_LT(glm::distance(place(), kMiddle), 0.9f) << "not farther than it must";
    put(cell, Air);
    settle();
  }
}

TEST_F(RoomTest, BuildsUnderItsFeetOnlyWhereItHasRoom) {
  for (const int height : {2, 5}) {
    closeRoom(height);
    player->AddOwnBlockCount(Dirt, 20);
    // Dirt may still be selected from the last room, and selecting it again would drop it.
    if (player->GetSelectBlockType() != Dirt) player->SetSelectBlockType(Dirt);
    player->SetCameraRotatePitch(80);
    for (int i = 0; i < 100; ++i) {
      player->Action2();
      // Acting in every other frame makes each one a new press, as a held one builds just once.
      // The jump is asked for in every frame.
      if (i % 2 == 0) player->Action1();
      frame();
    }
    EXPECT_EQ(at({8, kFloor + 1, 8}), height > 2 ? Dirt : Air);
  }
}

TEST_F(RoomTest, NobodyIsHurtByBuildingUnderALowCeiling) {
  const engine::LogCapture quiet;
  for (const int height : {2, 3}) {
    for (unsigned seed = 1; seed <= 4; ++seed) {
      closeRoom(height);
      std::mt19937 random(seed);
      // Gives 0 to iCount - 1. The standard fixes the generator's numbers but not those of its
      // distributions, so a plain remainder is used.
      const auto below = [&random](int iCount) { return static_cast<int>(random() % static_cast<unsigned>(iCount)); };
      for (int turn = 0; turn < 60; ++turn) {
        player->AddOwnBlockCount(Stone, 5);
        if (player->GetSelectBlockType() != Stone) player->SetSelectBlockType(Stone);
        // In about a quarter of the turns this drops the selection made above.
        if (below(4) == 0) player->SetSelectBlockType(Stone);  // digs
        player->SetCameraRotateYaw(static_cast<float>(below(360)));
        player->SetCameraRotatePitch(static_cast<float>(below(150) - 70));
        const bool walks = below(2) == 0, jumps = below(3) != 0;
        // The action begins at this frame, 0 to 11, and is then held to the end of the turn, so it
        // meets the jump at different moments.
        const int acts = below(12);
        for (int i = 0; i < 25; ++i) {
          if (walks) player->MoveDir(0);
          if (jumps) player->Action2();
          if (i >= acts) player->Action1();
          frame();
        }
        player->DoMoveStop();
        // Others build and dig, too.
        put({6 + below(5), kFloor + 1 + below(height), 6 + below(5)}, below(3) == 0 ? Stone : Air);
        // Stops at the first loss; the room's height, the seed and the turn tell where to look.
        ASSERT_EQ(player->GetHP(), 10) << height << ' ' << seed << ' ' << turn;
      }
    }
  }
}

}  // namespace
}  // namespace client
