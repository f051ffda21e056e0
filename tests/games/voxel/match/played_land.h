/*
 * Plays the client application frame by frame, so that tests can wait for things in the block land
 * and look at them. The public constructor steps frames until the HUD object is there, and enter
 * goes on until the HUD's Loading part is no longer active. Waiting goes through until, which
 * advances by fixed frames and gives up after a number of seconds. The accessors dereference what
 * they find, so a test calls them after those steps.
 */
#pragma once

#include <gtest/gtest.h>

#include <chrono>
#include <cstdint>
#include <string>
#include <string_view>
#include <thread>

#include "app/application.h"
#include "engine/core/tasks.h"
#include "engine/scene/scene_object.h"
#include "engine/scene/world.h"
#include "engine/ui/label.h"
#include "games/voxel/actors/voxel_world_actor_manager.h"
#include "games/voxel/actors/voxel_world_game_player.h"
#include "games/voxel/match/panel_voxel_world_hud.h"
#include "games/voxel/match/voxel_world_game_manager.h"
#include "games/voxel/world/block_voxel_world.h"
#include "records/mmo_custom_utility.h"
#include "tests/client_in_scene.h"
#include "tests/until.h"

namespace client {

// The real scene of a game in the land of blocks, without servers and pictures.
class PlayedLand {
 public:
  explicit PlayedLand(int iWidth = 1280, int iHeight = 720) : PlayedLand("Sandbox", iWidth, iHeight) {
    until([this] { return world().findObject("HUD") != nullptr; });
  }

  void frame() {
    m_kApplication.frame(kFrame);
    // Pending tasks get a millisecond of real time per frame; without it the simulated frames
    // could run out before the work is done.
    if (!engine::Tasks::current().idle()) std::this_thread::sleep_for(std::chrono::milliseconds(1));
  }
  template <class Condition>
  bool until(Condition condition, float seconds = 30) {
    return happensWithin(seconds, kFrame, condition, [this] { frame(); });
  }
  void run(float seconds) {
    // The condition is never true, so until spends the full time on frames, and its false result
    // means nothing here.
    until([] { return false; }, seconds);
  }
  bool enter() {
    return until([this] { return !isLoading(); });
  }

  Application& application() { return m_kApplication; }
  engine::World& world() { return m_kApplication.world(); }
  engine::SceneObject& hud() { return *world().findObject("HUD"); }
  Panel_VoxelWorldHUD& panel() { return *hud().get<Panel_VoxelWorldHUD>(); }
  VoxelWorldGameManager& game() { return *world().findObject("Game")->get<VoxelWorldGameManager>(); }
  BlockVoxelWorld& land() { return *BlockVoxelWorld::Instance(); }
  VoxelWorldGamePlayer& me() { return static_cast<VoxelWorldGamePlayer&>(*game().GetPlayer()); }

  bool shows(std::string_view path) { return hud().find(path)->active(); }
  std::string text(std::string_view path) { return hud().find<engine::Label>(path)->text(); }
  bool isLoading() { return shows("Loading"); }
  bool isAlive() { return me().IsActive(); }

  // What the game socket would tell.
  VoxelActor* comes(std::int64_t idx, std::string_view name, std::int32_t seat = 1, bool dead = false) {
    message::RoomUser user{.idx = idx, .seat = seat, .pose = me().GetPose(), .name = name};
    user.look.record = MMOCustomUtility::GetDefaultUserCustomData();
    VoxelActor* actor = game().CreateRemoteActor(user);
    if (actor == nullptr) return nullptr;
    actor->SpawnActor();
    // Set before OnLoginPlayer, so that the game hears of an actor that is already spawned and has
    // its final state.
    actor->SetDead(dead);
    game().OnLoginPlayer(*actor);
    return actor;
  }

 protected:
  // Before its first frame.
  explicit PlayedLand(const std::string& strScene, int iWidth = 1280, int iHeight = 720)
      : m_kApplication(strScene, iWidth, iHeight) {}

 private:
  static constexpr float kFrame = 1 / 30.0f;
  ClientInScene m_kApplication;
};

}  // namespace client
