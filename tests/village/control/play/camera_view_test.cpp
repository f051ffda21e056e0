/*
 * Checks that the camera which follows the avatar keeps it in sight around houses, in several
 * outdoor scenes. The fixture loads the scene named by the parameter and switches the portals off,
 * so that no walk leads out of it. Both tests then repeat one round: standAt() moves the avatar,
 * the camera gets its zoom and angles, robot.frame() lets it react, and the picture is judged. One
 * test judges single views through hidden(), the other compares the camera before and after each
 * frame of a walk.
 */
#include <gtest/gtest.h>

#include <cstdlib>

#include "engine/graphics/material.h"
#include "engine/navigation/navigation.h"
#include "engine/physics/collider.h"
#include "engine/render/camera.h"
#include "engine/render/mesh_renderer.h"
#include "tests/robot/robot.h"
#include "village/actors/mmo_actor_local_player.h"
#include "village/actors/mmo_actor_manager.h"
#include "village/actors/mmo_building.h"
#include "village/actors/target_attach_camera.h"
#include "village/props/mmo_camera_blocker.h"
#include "village/props/mmo_portal.h"

namespace client {
namespace {

using engine::Vec3;

constexpr int kWidth = 640, kHeight = 360;
constexpr float kTall = 1.2f;  // an avatar with its hair
// These are layer bits, so an object's layer number has to go through layerMask() before it is
// compared with them.
constexpr std::uint32_t kSolid = CommonActorUnitValue::g_iWallLayer | CommonActorUnitValue::g_iPropLayer;

// Places where avatars meet outdoors, without servers. Set CLIENT_PICTURES to a folder to see them.
class CameraViewTest : public testing::TestWithParam<const char*> {
 protected:
  // Declared before application and robot, because the initializers of both read it.
  const char* pictures = std::getenv("CLIENT_PICTURES");
  Application application{{.options = {.offscreen = true, .width = kWidth, .height = kHeight, .scene = GetParam()},
                           .content = CLIENT_CONTENT,
                           .files = testing::TempDir() + "camera_view_" + GetParam(),
                           .window = pictures != nullptr,
                           .clock = engine::Clock::Source::Manual}};
  robot::Robot robot{application, pictures ? pictures : ""};

  CameraViewTest() {
    EXPECT_EQ(robot.play(std::string("wait scene ") + GetParam() + "\nrun 4"), "");
    for (MMOPortal* way : application.world().findAll<MMOPortal>()) way->setEnabled(false);  // home's door is one
    // Without a house the loops of both tests would run zero times and pass.
    EXPECT_FALSE(application.world().findAll<MMOBuilding>().empty());
  }
  static MMOActorLocalPlayer& player() { return *MMOActorManager::ms_kLocalPlayer; }
  // Joins the bounds of all colliders below the house into one box along the world's axes. The
  // tests clamp points to that box to find places at the walls.
  static engine::Bounds boundsOf(const MMOBuilding& house) {
    engine::Bounds bounds;
    for (const auto* wall : house.object().allBelow<engine::Collider>()) bounds.add(wall->worldBounds());
    return bounds;
  }
  // Goes up from the house to the blocker and down again to a mesh renderer, whose material stands
  // for the whole building.
  static float alphaOf(const MMOBuilding& house) {
    const auto* whole = house.object().getAbove<MMOCameraBlocker>();  // it may be a part of one
    return whole->object().getBelow<engine::MeshRenderer>()->sharedMaterial()->getFloat("_Alpha");
  }
  // Looks for walkable ground within 3 of the place, at the avatar's present height, so the y that
  // is handed in doesn't matter. Where there is no such ground the avatar stays where it was. A
  // path it still follows is ended first, or it could walk on from the new place.
  void standAt(Vec3 place) {
    place.y = player().GetRenderPos().y;
    const auto ground = engine::Navigation::of(application.world()).nearest(place, 3);
    if (!ground) return;
    player().DoMoveStopAndStopPathFind();
    player().SetPosImm3(*ground);
  }
  // The parts of the avatar that are out of the picture, or behind something that isn't open.
  std::string hidden() {
    const TargetAttachCamera& follow = *TargetAttachCamera::Instance();
    const engine::Camera& camera = *engine::Camera::main(application.world());
    const Vec3 eye = camera.object().position();
    std::string parts;
    // The parts are points straight above the avatar's place. One is named when either its line of
    // sight or its place on the screen fails, so an empty result means that all four are seen.
    for (const auto& [name, height] : {std::pair("feet ", 0.1f), {"legs ", 0.3f}, {"body ", 0.6f}, {"head ", kTall}}) {
      const Vec3 part = player().object().position() + height * engine::kUp, place = camera.worldToScreen(part);
      // All hits are needed, not just the first, since a wall that is seen through may stand
      // before one that isn't. The ray ends at the avatar, so what is behind it doesn't count.
      const auto before = engine::Physics::of(application.world())
                              .raycastAll({eye, glm::normalize(part - eye)}, glm::distance(part, eye), kSolid);
      const bool open =
          std::ranges::all_of(before, [&](const engine::RayHit& hit) { return follow.SeesThrough(hit.point); });
      const bool shown = place.x > 0 && place.x < kWidth && place.y > 0 && place.y < kHeight;
      if (!open || !shown) parts += name;
    }
    return parts;
  }
};

// Right at the walls and corners, and wherever the player has turned the view.
TEST_P(CameraViewTest, AtEachHouseTheAvatarIsInClearView) {
  TargetAttachCamera& follow = *TargetAttachCamera::Instance();
  const engine::Camera& camera = *engine::Camera::main(application.world());
  for (const MMOBuilding* house : application.world().findAll<MMOBuilding>()) {
    const engine::Bounds bounds = boundsOf(*house);
    // Eight sides, three zooms and eight turns make 192 views of each house.
    for (int side = 0; side < 8; ++side) {
      const Vec3 way = engine::angleAxis(45.0f * static_cast<float>(side), engine::kUp) * engine::kForward;
      // Goes out from the middle by the box's whole diagonal and clamps back, which ends on a face
      // or a corner. A box of 4 by 3 by 2 has a diagonal of 5.4; at 45 degrees that is 3.8 along
      // both flat axes, beyond the half sizes 2 and 1, so it gives a corner.
      standAt(glm::clamp(bounds.center() + way * glm::length(bounds.size()), bounds.min, bounds.max));
      for (const float zoom : {3.0f, 5.0f, 12.0f}) {
        for (int turn = 0; turn < 8; ++turn) {
          follow.SetImmZoom(zoom, 12);
          follow.SetYawPitch(45.0f * static_cast<float>(turn), zoom < 5 ? 25 : 32);
          // Each view is judged after a single frame, so the camera must not still be on its way
          // from the view before.
          follow.StartAfresh();
          robot.frame();
          const std::string where = house->object().path() + ", side " + std::to_string(side) + ", turn " +
                                    std::to_string(turn) + ", zoom " + std::to_string(zoom);
          EXPECT_EQ(hidden(), "") << where;
          // The pitch set above is at most 32, so the camera may tilt less than 18 degrees further
          // to get past a wall.
          EXPECT_LT(engine::toEuler(camera.object().rotation()).x, 50) << where << ": one sees hair alone";
        }
      }
    }
    // A roof that veils the picture is gone soon.
    standAt({bounds.center().x, 0, bounds.max.z});
    follow.SetImmZoom(5, 12);
    follow.SetYawPitch(0, 32);
    follow.StartAfresh();
    EXPECT_EQ(robot.play(std::string("run 1.2\nshot ") + GetParam() + "_" + house->object().name()), "");
    // The roof fades over time, so its alpha is read only after the script has run for 1.2
    // seconds.
    EXPECT_LT(alphaOf(*house), 0.2f) << house->object().path();
  }
}

// At every moment of the way around a house, from near and far.
TEST_P(CameraViewTest, WalkingAroundAHouseNobodyLooksOutOfItAndTheViewStaysCalm) {
  struct Walk {
    // The gap is the distance kept from the house's box; 0 walks right along it.
    float gap, zoom, turn;  // of the view, in degrees a second
  };
  constexpr float kSpeed = 3;
  TargetAttachCamera& follow = *TargetAttachCamera::Instance();
  const engine::Camera& camera = *engine::Camera::main(application.world());
  const auto tilt = [&] { return engine::toEuler(camera.object().rotation()).x; };
  for (const MMOBuilding* house : application.world().findAll<MMOBuilding>()) {
    const engine::Bounds bounds = boundsOf(*house);
    auto walls = house->object().allBelow<engine::Collider>();
    // Keeps the colliders on the layers that hidden() counts too, so that others are not taken for
    // a roof.
    std::erase_if(walls, [](const auto* wall) { return !(engine::layerMask(wall->object().layer()) & kSolid); });
    for (const Walk walk : {Walk{0, 3, 0}, Walk{0, 5, 90}, Walk{2, 3, 0}, Walk{2, 5, 90}}) {
      follow.SetImmZoom(walk.zoom, 12);
      int inside = 0, veiled = 0;
      float sharpest = 0;  // turn for a unit of its way
      Vec3 place(0);
      // Of the 540 degrees the first 180 are not judged, which leaves one full round.
      for (float angle = 0; angle < 540; angle += 0.5f) {  // the first half round only leads the camera there
        const Vec3 way = engine::angleAxis(angle, engine::kUp) * engine::kForward;
        const Vec3 wall = glm::clamp(bounds.center() + way * glm::length(bounds.size()), bounds.min, bounds.max);
        const Vec3 next = wall + way * walk.gap;
        // Passes over angles until the next place is a frame's walk away, which keeps the speed
        // even. With a frame of 0.02 seconds that would be 0.06. Along the box itself many angles
        // clamp to the same corner, and they are passed over too.
        if (glm::distance(place, next) < kSpeed * robot::Robot::kFrame) continue;
        place = next;
        standAt(place);
        const float before = tilt();
        const Vec3 from = camera.object().position();
        follow.SetYawPitch(follow.GetYaw() + walk.turn * robot::Robot::kFrame, follow.GetPitch());
        robot.frame();
        if (angle < 180) continue;
        const float moved = glm::distance(from, camera.object().position());
        // Degrees of tilt for the way the camera moved. One degree over 0.07 gives 1 / 0.1 = 10,
        // which is under the limit of 14; the same degree with the camera at rest gives 33 and
        // fails. The 0.03 also prevents a division by zero.
        sharpest = std::max(sharpest, std::abs(tilt() - before) / (moved + 0.03f));
        // Starts 9 above the camera and ends at it, so any hit is a wall or roof overhead.
        const engine::Ray down{camera.object().position() + 9.0f * engine::kUp, -engine::kUp};
        inside += std::ranges::any_of(walls, [&](const auto* wall) { return wall->raycast(down, 9).has_value(); });
        const engine::Ray below{camera.object().position(), -engine::kUp};
        const bool over =
            std::ranges::any_of(walls, [&](const auto* wall) { return wall->raycast(below, 1.5f).has_value(); });
        // Counted only in walks without a turning view, when the house is at most 1.5 below the
        // camera and still more than 0.6 opaque.
        veiled += walk.turn == 0 && over && alphaOf(*house) > 0.6f;
      }
      const std::string where = house->object().path() + " from " + std::to_string(walk.gap);
      EXPECT_EQ(inside, 0) << where << ": there is a roof above the camera";
      EXPECT_EQ(veiled, 0) << where << ": a solid roof covers the picture";
      EXPECT_LT(sharpest, 14) << where << ": the view jumps";
    }
  }
}

// Each name is the scene to load and also part of the names of files and pictures, so the scenes
// don't share a folder.
INSTANTIATE_TEST_SUITE_P(Outdoors, CameraViewTest,
                         testing::Values("Village", "BigForest", "SchoolPlayground", "FishingArea", "VillageYard"));

}  // namespace
}  // namespace client
