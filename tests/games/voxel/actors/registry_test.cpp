/*
 * Checks how the actor manager creates, finds again, watches and removes actors. The fixture
 * replaces the scene's player by one that the manager makes from a template, and comes() lets
 * remote actors enter as users of a room. The own index has to be set before the manager creates
 * its player.
 */
#include <string>

#include "games/voxel/actors/voxel_world_actor_manager.h"
#include "net/web/recv_global_data.h"
#include "tests/games/voxel/actors/actor_scene.h"

namespace client {
namespace {

struct RegistryTest : ActorScene {
  RegistryTest() {
    // The pointer dangles from here until the manager's player is stored in it below.
    player->object().destroyNow();
    RecvGlobalData::Instance().m_lIdx = 1;
    const auto add = [this](const char* strClass) {
      const std::string text = std::string(R"({"RigidBody": {}, "CapsuleCollider": {}, ")") + strClass + "\": {}}";
      sample.world.templates().add(strClass, *engine::readTemplate(sample.world, text, strClass));
    };
    add("VoxelWorldGamePlayer");
    add("VoxelWorldGameRemotePlayer");
    engine::SceneObject* stored = engine::readTemplate(sample.world, R"({"VoxelWorldActorManager": {
        "m_objPlayerActorResource": "template:VoxelWorldGamePlayer",
        "m_objRemoteActorResource": "template:VoxelWorldGameRemotePlayer"}})",
                                                       "actors");
    actors = sample.world.clone(*stored)->get<VoxelWorldActorManager>();
    actors->CreatePlayerActor(kMiddle, 0, 0);
    player = static_cast<VoxelWorldGamePlayer*>(actors->GetPlayer());
  }
  // The instance outlives the test, so the index must not stay set for the next one.
  ~RegistryTest() override { RecvGlobalData::Instance().m_lIdx = 0; }

  VoxelWorldActorBase* comes(std::int64_t lIdx, engine::Vec3 vPlace = kMiddle) {
    message::RoomUser user{.idx = lIdx, .pose = {vPlace, engine::kNoRotation}};
    user.look.record = MMOUserCustomData();
    return actors->CreateRemoteActor(user);
  }

  VoxelWorldActorManager* actors = nullptr;
};

TEST_F(RegistryTest, WhoComesBackIsTheSameActor) {
  VoxelWorldActorBase* anna = comes(2);
  EXPECT_FALSE(actors->IsActorActive(2)) << "unseen until it spawns";
  anna->SpawnActor();
  anna->StartRecvSyncTransform(kMiddle, engine::kForward, engine::kNoRotation);
  run(0.1f);
  anna->SetActiveObject(false);  // she was on her way
  // The index was seen before, so the same actor must come back, active at once and at the new
  // place.
  EXPECT_EQ(comes(2, {3, kGround, 3}), anna);
  EXPECT_TRUE(actors->IsActorActive(2));
  run(0.1f);
  // Had the old way survived, she would have left x = 3 by now.
  EXPECT_EQ(anna->object().position().x, 3);
  EXPECT_EQ(actors->GetActorList().size(), 2u);
  EXPECT_EQ(comes(1), nullptr) << "nobody else is the own player";
}

TEST_F(RegistryTest, WatchingEndsWhenTheWatchedLeaves) {
  // The watched actor leaves once by itself and once together with everybody else; the camera must
  // return to the player both times.
  for (const bool all : {false, true}) {
    comes(2)->SpawnActor();
    comes(3)->SpawnActor();
    actors->AttachCamera(2);
    EXPECT_TRUE(actors->IsWatchingOther());
    EXPECT_EQ(camera->GetParent(), actors->GetActor(2));
    // Only the watched actor's leaving may end the watching.
    actors->DeleteActor(3);
    EXPECT_TRUE(actors->IsWatchingOther());
    all ? actors->DeleteAllActor() : actors->DeleteActor(2);
    run(0.1f);
    EXPECT_FALSE(actors->IsWatchingOther());
    EXPECT_EQ(camera->GetParent(), player);
    EXPECT_EQ(actors->GetActorList().size(), 1u);
    actors->DeleteActor(1);
    EXPECT_EQ(actors->GetPlayer(), player) << "who plays stays";
  }
}

}  // namespace
}  // namespace client
