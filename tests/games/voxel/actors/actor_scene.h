/*
 * Gives the actor tests a small voxel world with a player and a camera, and takes the part of the
 * game around them. The constructor loads the land, carves the hollow and puts the player into it;
 * the helpers then move him and let frames pass. What actors ask of the game arrives at the
 * overrides at the end, which change the land or the player's blocks, or keep the news in aim,
 * progress and died for a test to read.
 */
#pragma once

#include <gtest/gtest.h>

#include <algorithm>
#include <chrono>
#include <cmath>
#include <functional>
#include <optional>
#include <thread>

#include "games/voxel/actors/classes.h"
#include "games/voxel/actors/voxel_game.h"
#include "games/voxel/actors/voxel_world_camera.h"
#include "games/voxel/actors/voxel_world_game_player.h"
#include "tests/games/voxel/sample_world.h"
#include "tests/until.h"

namespace client {

// A flat floor in a hollow, with the player on it. His feet stand at kGround; the floor's blocks lie half a block
// lower.
struct ActorScene : testing::Test, VoxelGame {
  static constexpr float kFrame = 1 / 50.0f;
  static constexpr int kFloor = 20, kWaterHeight = 22;  // the water's height is the sample land's
  // A block reaches half a unit to either side of its whole coordinate, so the floor at 20 ends at
  // 20.5.
  static constexpr float kGround = kFloor + 0.5f;
  static constexpr int kLow = 1, kHigh = 14;  // the hollow, along x and z
  static constexpr engine::Vec3 kMiddle{8, kGround, 8};

  ActorScene() {
    // Comes first, since makePlayer() reads the player's components from text by their class
    // names.
    RegisterVoxelActorClasses();
    sample.tables.texts["Blocks"] = R"(<?xml version="1.0"?><blocks><atlas/>
      <block blockType="2" solid="1" collider="1" hp="1" rewardType="3" rewardCount="1"/>
      <block blockType="3" solid="1" collider="1" hp="2" rewardType="3" rewardCount="1"/>
      <block blockType="5" solid="1" collider="1" hp="3" rewardType="5" rewardCount="2"/>
      <block blockType="7" solid="1" collider="0" hp="0.5"/>
      <block blockType="9"/>
      <block blockType="11" solid="1" collider="1" hp="5"/></blocks>)";
    VoxelWorldDataManager::Init({"Blocks", {}});
    sample.land->CreateWorld(7);
    // Blocks are set only once the land is there; a chunk still loading might not keep them.
    EXPECT_TRUE(sample.RunUntil([this] { return sample.land->IsWorldCreated() && !sample.land->IsLoadingChunks(); }));
    for (int x = kLow; x <= kHigh; ++x) {
      for (int z = kLow; z <= kHigh; ++z) {
        // Stone up to 20 and air from 21 to 59, which also removes the water, whose height is 22.
        for (int y = 1; y < 60; ++y) put({x, y, z}, y <= kFloor ? Stone : Air);
      }
    }
    player = makePlayer();
    camera = sample.world.create("Camera")->add<VoxelWorldCamera>();
    // The changed blocks have to be worked off before the player is set down on them.
    settle();
    player->SetIdx(1);
    stands(kMiddle);
    camera->InitCamera(*player, 0);
    // InitCamera() turns the view down, but the tests are to start with a level one.
    player->SetCameraRotatePitch(0);
  }

  using enum BlockVoxel_BlockType;
  using State = VoxelWorldActorBase::State;

  // --- the land ---
  void put(IVec3 vCell, BlockVoxel_BlockType eType) { sample.land->SetBlock(vCell, eType); }
  BlockVoxel_BlockType at(IVec3 vCell) const { return sample.land->GetWorldData().GetBlock(vCell); }
  void settle() { EXPECT_TRUE(sample.Settle()); }

  // --- the player ---
  VoxelWorldGamePlayer* makePlayer() {
    constexpr const char* kPlayer = R"({"layer": 0, "RigidBody": {"fixedRotation": true},
        "CapsuleCollider": {"radius": 0.22, "height": 1.1, "center": [0, 0.55, 0], "friction": 0},
        "VoxelWorldGamePlayer": {"m_kDefault": {"fRange": 3}}, "children": [{"layer": 9,
        "CapsuleCollider": {"radius": 0.2, "height": 1, "center": [0, 0.6, 0], "trigger": true}}]})";
    // The template is only a model; the player is its clone, and the world owns it.
    return sample.world.clone(*engine::readTemplate(sample.world, kPlayer, "player"))->get<VoxelWorldGamePlayer>();
  }
  void frame() {
    if (eachFrame) eachFrame();
    // There are no figures here whose jump could tell that it is over.
    jumped = player->GetState() == State::Jump ? jumped + kFrame : 0;
    if (jumped > 0.2f) player->OnFinishJumpStart();
    sample.world.step(kFrame, 1);
    // The frames here don't wait for real time, so work in the background needs a moment to keep
    // up.
    if (!sample.tasks.idle()) std::this_thread::sleep_for(std::chrono::milliseconds(2));  // a block has changed
  }
  void run(float fSeconds) {
    for (float passed = 0; passed < fSeconds; passed += kFrame) frame();
  }
  bool until(const std::function<bool()>& funcDone, float fSeconds = 10) {
    return happensWithin(fSeconds, kFrame, funcDone, [this] { frame(); });
  }
  void stands(engine::Vec3 vPlace) {
    player->SetSpawnPosition(vPlace);
    player->SpawnActor();
    run(0.2f);
  }
  void falls(float fBlocks) {
    player->SetPose({player->object().position() + engine::kUp * fBlocks, engine::kNoRotation});
    // He is still Idle when he is lifted. Without this frame the wait below could be over before
    // he falls.
    frame();
    ASSERT_TRUE(until([this] { return player->GetState() == State::Idle || player->GetState() == State::Die; }));
  }
  // The direction is given anew before each frame, and the stop comes after the last one. No frame
  // follows it, so a test that wants him at rest must run one.
  void runs(int iAngle, float fSeconds) {
    for (float passed = 0; passed < fSeconds; passed += kFrame) {
      player->MoveDir(iAngle);
      frame();
    }
    player->DoMoveStop();
  }
  void looksAt(engine::Vec3 vPlace) {
    // Measured from the eyes, not from the feet.
    const engine::Vec3 way = vPlace - player->object().position() - camera->GetTargetLocalPos();
    player->SetCameraRotateYaw(std::atan2(way.x, way.z) * engine::kRadToDeg);
    // A positive pitch looks down, hence the minus: a way of one ahead and one down gives 45. For
    // the yaw, 0 is along z and 90 along x.
    player->SetCameraRotatePitch(-std::atan2(way.y, std::hypot(way.x, way.z)) * engine::kRadToDeg);
    // Lets the camera and the aim follow the new angles.
    run(2 * kFrame);
  }
  void holdsAction(float fSeconds) {
    for (float passed = 0; passed < fSeconds; passed += kFrame) {
      player->Action1();
      frame();
    }
    // Frames without the action, so that the player notices it has ended.
    run(2 * kFrame);
  }
  engine::Vec3 place() const { return player->object().position(); }

  // --- the game ---
  BlockVoxelWorld* GetWorld() const override { return sample.land; }
  void BlockChange(IVec3 vCell, BlockVoxel_BlockType eType, VoxelWorldActorBase*) override {
    // Nothing stands for no change, so the land is left alone.
    if (eType != Nothing) put(vCell, eType);
  }
  void AddOwnBlockCount(VoxelWorldActorBase&, BlockVoxel_BlockType eType, int iCount) override {
    player->AddOwnBlockCount(eType, iCount);
  }
  void SelectCreateBlock(BlockVoxel_BlockType eType) override { player->SetSelectBlockType(eType); }
  // Copies the cell, so that aim doesn't depend on the pointer after the call; null means that
  // nothing is aimed at.
  void ShowBlockSelection(const IVec3* vCell) override { aim = vCell ? std::optional(*vCell) : std::nullopt; }
  void OnProcessPlayerAction(float fProgress) override { progress = fProgress; }
  void OnFinishActorDie(std::int64_t lIdx) override { died = lIdx; }
  // Knows only the hollow: both x and z must lie within kLow and kHigh. Elsewhere the position
  // stays as it was and the answer is false.
  bool GetSurfacePosition(engine::Vec3& vPosition, float fOffset) const override {
    const bool overFloor = std::min(vPosition.x, vPosition.z) >= kLow && std::max(vPosition.x, vPosition.z) <= kHigh;
    if (overFloor) vPosition.y = kGround + fOffset;
    return overFloor;
  }
  // Sets the pose in one step and ignores the last two arguments. The co_return is what makes this
  // a coroutine, which a Routine needs.
  engine::Routine ProcessPlayerTransform(engine::Vec3 vPosition, engine::Quat qRotation, bool, float) override {
    player->SetPose({vPosition, qRotation});
    co_return;
  }

  // Holds the world that player and camera point into; neither is owned here.
  SampleWorld sample{R"({"chunkDrawingRange": 1})"};
  VoxelWorldGamePlayer* player = nullptr;
  VoxelWorldCamera* camera = nullptr;
  // A test may set this to act at the start of each frame.
  std::function<void()> eachFrame;
  float jumped = 0;

  std::optional<IVec3> aim;
  float progress = 0;
  // The number of the last actor who died, 0 while there is none; the player has 1.
  std::int64_t died = 0;
};

}  // namespace client
