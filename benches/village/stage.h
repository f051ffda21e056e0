/*
 * Sets up a running client in a chosen scene for benchmarks that draw it. Building a Stage runs
 * frames until the local player exists. After that addCrowd() puts dressed avatars around him, and
 * lookAtMost() turns the camera to the yaw with the most draw calls, so it belongs after the
 * crowd. Time passes only through run(), in steps of a sixtieth of a second, whatever the real
 * clock says.
 */
#pragma once

#include <cmath>
#include <numbers>

#include "app/application.h"
#include "avatar/mmo_custom_actor.h"
#include "engine/core/log.h"
#include "engine/render/camera.h"
#include "engine/render/render_system.h"
#include "engine/scene/scene_object.h"
#include "engine/scene/world.h"
#include "records/mmo_custom_utility.h"
#include "records/mmo_resource_table_manager.h"
#include "tests/own_folder.h"
#include "village/actors/mmo_actor_local_player.h"
#include "village/actors/mmo_actor_manager.h"
#include "village/actors/target_attach_camera.h"

namespace client {

inline constexpr int kCrowd = 20;

// A client that stands in a stage, drawn into a window that nobody sees.
class Stage {
 public:
  explicit Stage(const char* scene)
      : application_({.options = {.offscreen = true, .width = 1280, .height = 720, .scene = scene},
                      .content = CLIENT_CONTENT,
                      .files = files_.path,
                      .sound = false,
                      .clock = engine::Clock::Source::Manual}) {
    while (!MMOActorManager::ms_kLocalPlayer) run(1);
    // A few frames more, as the player has only just come into being.
    run(5);
  }

  engine::World& world() { return application_.world(); }
  void run(int frames) {
    for (int i = 0; i < frames; ++i) application_.frame(1 / 60.0f);
  }

  // Around the player, all dressed.
  void addCrowd() {
    const auto& looks = MMOResourceTableManager::Instance().GetUserPresetTable().userPresetData;
    for (int i = 1; i <= kCrowd; ++i) {
      // Spreads the crowd evenly on a circle: number 5 of 20 is a quarter turn round, which puts
      // it 1.8 to the side along x.
      const float angle = 2 * std::numbers::pi_v<float> * static_cast<float>(i) / kCrowd;
      const engine::Vec3 aside{std::sin(angle) * 1.8f, 0.3f, std::cos(angle) * 1.8f};
      message::VillageUser user{
          .idx = i, .pose = {player().GetRenderPos() + aside, engine::kNoRotation}, .name = "Ben"};
      user.look.record = MMOCustomUtility::ConvertToUserCustomData(looks[static_cast<std::size_t>(i) % looks.size()]);
      MMOActorManager::Instance()->CreatePlayerActor({user, true, 0, {}});
    }
    const auto dressed = [](int i) {
      const MMOActorPlayer* other = MMOActorManager::GetMMOActorPlayer(i);
      return other != nullptr && other->GetViewActor()->IsCombined();
    };
    // The index moves on by 1 when that avatar is dressed and by 0 when it isn't, so frames go by
    // until the last one is ready.
    for (int i = 1; i <= kCrowd; i += dressed(i)) run(1);
  }

  // Turns the camera to where most is to be drawn.
  void lookAtMost() {
    int most = 0;
    float fullest = 0;
    for (float yaw = 0; yaw < 360; yaw += 45) {
      look(yaw);
      const int calls = countDrawn(false).calls;
      // On a tie the earlier yaw stays. Eight directions are tried, from 0 to 315.
      if (calls <= most) continue;
      most = calls;
      fullest = yaw;
    }
    // The loop leaves the camera at the last yaw it tried, so it has to be turned back to the
    // fullest.
    look(fullest);
  }

  engine::DrawCounts countDrawn(bool withMirror) {
    // A render system of its own keeps these counts apart from those of the caller's system.
    engine::RenderSystem counter(world());
    counter.drawAll();
    // Needs a scene with a mirrored camera, since mirror() returns null where there is none.
    if (withMirror) counter.draw(*mirror());
    return counter.counts();
  }

  engine::Camera* mirror() {
    // Inactive cameras are searched too, so a mirror that is switched off is found.
    for (auto* camera : world().findAll<engine::Camera>(engine::Include::Inactive)) {
      if (camera->mirrored) return camera;
    }
    return nullptr;
  }

 private:
  static MMOActorLocalPlayer& player() { return *MMOActorManager::ms_kLocalPlayer; }
  void look(float yaw) {
    TargetAttachCamera& camera = *TargetAttachCamera::Instance();
    camera.SetImmZoom(9, 12);
    camera.SetYawPitch(yaw, 20);
    camera.StartAfresh();
    run(2);
  }

  // The order matters: application_ is built with the path in files_, so files_ must come first.
  // It also goes last, after the application is gone.
  const engine::LogCapture quiet_;
  OwnFolder files_;
  Application application_;
};

}  // namespace client
