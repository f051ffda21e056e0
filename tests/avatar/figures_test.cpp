/*
 * Plays the movements of pets, fish, monsters, heroes and block players on clones of their
 * templates. The first tests watch the figures over many steps: the mesh has to move, looping
 * clips have to go on and pets have to reach their end state. The last one instead looks into the
 * clips for the events that tell the game a movement is over. Figures are driven either by an
 * Animator with states or by a ClipPlayer, and play hides the difference.
 */
#include <gtest/gtest.h>

#include <algorithm>

#include "engine/animation/animator.h"
#include "engine/animation/clip_player.h"
#include "engine/graphics/material.h"
#include "engine/render/skinned_mesh_renderer.h"
#include "engine/scene/scene_object.h"
#include "engine/scene/templates.h"
#include "tools/avatar_studio/avatar_studio.h"

namespace client {
namespace {

struct FigureCase {
  const char* name;
  std::vector<const char*> movements;
};

// Prefers an animator and falls back to a clip player, which the figure must then have. An unknown
// movement fails the test here but doesn't end it.
void play(engine::SceneObject& figure, const char* movement) {
  if (auto* animator = figure.getBelow<engine::Animator>()) {
    animator->play(movement);
    EXPECT_TRUE(animator->inState(movement)) << movement;
  } else {
    EXPECT_TRUE(figure.getBelow<engine::ClipPlayer>()->play(movement)) << movement;
  }
}

TEST(Figures, MoveInTheirColours) {
  const std::vector<const char*> pets{"Idle",          "Walk",        "Run",         "Eat",        "Stroke",
                                      "Action_Sit",    "Action_Lie",  "Jump_Start",  "Swim_Idle",  "Swim",
                                      "Fishing_Catch", "Idle_Hungry", "Walk_Hungry", "Run_Hungry", "Ride_Seesaw"};
  const FigureCase cases[] = {{"mmo/pet/template/Cat", pets},
                              {"mmo/pet/template/Dog_Baby", pets},
                              {"mmo/fish/Fish_Koi", {"Idle", "Flop"}},
                              {"shoot/unit/Muffel", {"idle_01", "run", "attack1", "dead"}},
                              {"hero/Zunder", {"idle_01", "run", "jump_start", "attack", "damage", "dead"}}};
  AvatarStudio studio(CLIENT_CONTENT);
  for (const auto& [name, movements] : cases) {
    // The original stays untouched as the template; only its clone is animated.
    const engine::SceneObject* original = studio.world().templates().find(name);
    ASSERT_NE(original, nullptr) << name;
    engine::SceneObject& figure = *studio.world().clone(*original);
    const auto* body = figure.getBelow<engine::SkinnedMeshRenderer>();
    ASSERT_TRUE(body != nullptr && body->sharedMesh() != nullptr && body->sharedMaterial() != nullptr) << name;
    EXPECT_NE(body->sharedMaterial()->getTexture("_MainTex"), nullptr) << name;
    // Vertex positions after skinning, so a clip that runs without moving the mesh is noticed.
    std::vector<engine::Vec3> before = body->bake().positions;
    for (const char* movement : movements) {
      play(figure, movement);
      // 15 steps make 0.3 seconds, enough for a movement to show.
      for (int i = 0; i < 15; ++i) studio.world().step(0.02f);
      std::vector<engine::Vec3> after = body->bake().positions;
      EXPECT_NE(after, before) << name << " " << movement;
      // The next movement is compared with the last pose of this one, not with the pose at rest,
      // so it has to look different from what came before.
      before = std::move(after);
    }
  }
}

TEST(Figures, RunUntilTheyAreStopped) {
  AvatarStudio studio(CLIENT_CONTENT);
  engine::SceneObject& hero = *studio.world().clone(*studio.world().templates().find("hero/Zunder"));
  auto* player = hero.getBelow<engine::ClipPlayer>();
  // GoOn lets clips run side by side; the damage must not stop the run that was started before it.
  for (const char* movement : {"run", "damage"}) player->play(movement, engine::ClipPlayer::Others::GoOn);
  // Three seconds outlast the damage clip, which ends by itself, while the run repeats.
  for (int i = 0; i < 150; ++i) studio.world().step(0.02f);
  EXPECT_TRUE(player->playing("run"));
  EXPECT_FALSE(player->playing("damage"));
}

// Whoever watches a pet eat waits for its end.
TEST(Figures, PetsComeBackFromWhatTheyDo) {
  AvatarStudio studio(CLIENT_CONTENT);
  for (const char* name : {"Cat", "Cat_Baby", "Dog", "Dog_Baby", "_Fallback", "_Fallback_Baby"}) {
    const engine::SceneObject* original = studio.world().templates().find(std::string("mmo/pet/template/") + name);
    ASSERT_NE(original, nullptr) << name;
    engine::SceneObject& pet = *studio.world().clone(*original);
    // Every pet needs an object of this name below it, the fallbacks included.
    ASSERT_NE(pet.find("eat"), nullptr) << name;
    auto* animator = pet.get<engine::Animator>();
    ASSERT_NE(animator, nullptr) << name;
    for (const char* state : {"Eat", "Stroke", "Fishing_Catch"}) {
      animator->play(state);
      // Leaves the loop as soon as the end state is reached and waits at most three seconds for
      // it.
      for (int i = 0; i < 150 && !animator->inState("Action_End"); ++i) studio.world().step(0.02f);
      EXPECT_TRUE(animator->inState("Action_End")) << name << " " << state;
    }
  }
}

// Who digs, jumps or dies in the land of blocks waits for the movement to tell its end.
TEST(Figures, BlockPlayersTellWhenTheyAreDone) {
  // Each movement has a layer of its own to play on, and the state and its clips have to be asked
  // for on that same layer.
  constexpr struct {
    int layer;
    const char* state;
    const char* end;
  } kMovements[] = {
      {0, "Jump_Start", "OnFinishJumpStart"}, {0, "Die", "OnFinishDie"},       {4, "Pick", "OnFinishPick"},
      {5, "Shoveling", "OnFinishShoveling"},  {6, "Attack", "OnFinishAttack"}, {8, "Damage", "OnFinishDamage"}};
  AvatarStudio studio(CLIENT_CONTENT);
  const engine::SceneObject* original = studio.world().templates().find("things/voxel_actor");
  ASSERT_NE(original, nullptr);
  auto* animator = studio.world().clone(*original)->getBelow<engine::Animator>();
  ASSERT_NE(animator, nullptr);
  for (const auto& [layer, state, end] : kMovements) {
    animator->play(state, layer);
    // Read right after play, without a step, since only the clip's data matters here and no event
    // has to fire.
    const auto clips = animator->currentClips(layer);
    ASSERT_TRUE(animator->inState(state, layer) && !clips.empty()) << state;
    const engine::Clip& clip = *clips.front().clip;
    EXPECT_TRUE(std::ranges::any_of(clip.events, [&](const engine::ClipEvent& event) {
      // The time has to lie before the clip's length: in a clip of 1 second an event at 0.9
      // counts, one at 1 doesn't.
      return event.function == end && event.time < clip.length;
    })) << state;
  }
}

}  // namespace
}  // namespace client
