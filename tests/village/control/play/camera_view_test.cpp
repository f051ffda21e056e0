#include <gtest/gtest.h>

#include <cstdlib>

#include "engine/navigation/navigation.h"
#include "engine/physics/collider.h"
#include "engine/render/camera.h"
#include "tests/robot/robot.h"
#include "village/actors/mmo_actor_local_player.h"
#include "village/actors/mmo_actor_manager.h"
#include "village/actors/mmo_building.h"
#include "village/props/mmo_portal.h"

namespace client {
namespace {

using engine::Vec3;

constexpr float kTall = 1.2f;  // an avatar with its hair
constexpr std::uint32_t kSolid = CommonActorUnitValue::g_iWallLayer | CommonActorUnitValue::g_iPropLayer;

// Places where avatars meet outdoors, without servers. Set CLIENT_PICTURES to a folder to see them.
class CameraViewTest : public testing::TestWithParam<const char*> {
 protected:
  const char* pictures = std::getenv("CLIENT_PICTURES");
  Application application{{.options = {.offscreen = true, .scene = GetParam()},
                           .content = CLIENT_CONTENT,
                           .files = testing::TempDir() + "camera_view_" + GetParam(),
                           .window = pictures != nullptr,
                           .clock = engine::Clock::Source::Manual}};
  robot::Robot robot{application, pictures ? pictures : ""};

  static MMOActorLocalPlayer& player() { return *MMOActorManager::ms_kLocalPlayer; }
  static engine::Bounds boundsOf(const MMOBuilding& house) {
    engine::Bounds bounds;
    for (const auto* wall : house.object().allBelow<engine::Collider>()) bounds.add(wall->worldBounds());
    return bounds;
  }
  void expectWhole(const std::string& where, bool free) {
    const engine::Camera& camera = *engine::Camera::main(application.world());
    for (const float height : {0.1f, kTall}) {
      const Vec3 part = player().object().position() + height * engine::kUp;
      const Vec3 seen = camera.worldToScreen(part);
      EXPECT_TRUE(seen.x > 0 && seen.x < 1280 && seen.y > 0 && seen.y < 720) << where << " at " << height;
      if (!free) continue;
      const Vec3 way = camera.object().position() - part;
      for (const engine::RayHit& hit :
           engine::Physics::of(application.world()).raycastAll({part, glm::normalize(way)}, glm::length(way), kSolid)) {
        EXPECT_FALSE(hit.collider->object().getAbove<MMOBuilding>()) << where << " at " << height;
      }
    }
  }
};

TEST_P(CameraViewTest, BehindEachHouseTheWholeAvatarShows) {
  ASSERT_EQ(robot.play(std::string("wait scene ") + GetParam() + "\nrun 4"), "");
  const auto houses = application.world().findAll<MMOBuilding>();
  ASSERT_FALSE(houses.empty());
  for (const MMOBuilding* house : houses) {
    const engine::Bounds bounds = boundsOf(*house);
    for (const float gap : {0.4f, 1.5f, 3.0f}) {  // beside the wall one looks down past the edge of the roof
      const Vec3 behind(bounds.center().x, player().GetRenderPos().y, bounds.max.z + gap);
      const auto place = engine::Navigation::of(application.world()).nearest(behind, 3);
      if (!place) continue;
      player().DoMoveStopAndStopPathFind();
      player().SetPosImm3(*place);
      const std::string name =
          std::string(GetParam()) + "_" + house->object().name() + "_" + std::to_string(gap).substr(0, 3);
      EXPECT_EQ(robot.play("run 3\nshot " + name), "");
      expectWhole(name, gap > 1);
    }
  }
}

// Right beside the walls, where one gets to, and at every moment of the way.
TEST_P(CameraViewTest, WalkingAroundAHouseNobodyLooksOutOfIt) {
  ASSERT_EQ(robot.play(std::string("wait scene ") + GetParam() + "\nrun 4"), "");
  for (MMOPortal* way : application.world().findAll<MMOPortal>()) way->setEnabled(false);  // home's door is one
  constexpr int kSteps = 80;
  const engine::Camera& camera = *engine::Camera::main(application.world());
  for (const MMOBuilding* house : application.world().findAll<MMOBuilding>()) {
    const engine::Bounds bounds = boundsOf(*house);
    auto walls = house->object().allBelow<engine::Collider>();
    std::erase_if(walls, [](const auto* wall) { return !(engine::layerMask(wall->object().layer()) & kSolid); });
    int inside = 0;
    for (int step = 0; step < kSteps * 3 / 2; ++step) {  // the first half only leads the camera there
      const float turn = 360.0f * static_cast<float>(step) / kSteps;
      const Vec3 way = engine::angleAxis(turn, engine::kUp) * engine::kForward;
      const Vec3 beside = glm::clamp(bounds.center() + way * glm::length(bounds.size()), bounds.min, bounds.max);
      const Vec3 place(beside.x, player().GetRenderPos().y, beside.z);
      const auto ground = engine::Navigation::of(application.world()).nearest(place, 3);
      if (ground) player().SetPosImm3(*ground);
      for (int i = 0; i < 2; ++i) robot.frame();
      const engine::Ray down{camera.object().position() + 9.0f * engine::kUp, -engine::kUp};
      if (step < kSteps / 2) continue;
      inside += std::ranges::any_of(walls, [&](const auto* wall) { return wall->raycast(down, 9).has_value(); });
    }
    EXPECT_EQ(inside, 0) << GetParam() << ", " << house->object().name() << ": there is a roof above the camera";
  }
}

INSTANTIATE_TEST_SUITE_P(Outdoors, CameraViewTest,
                         testing::Values("Village", "BigForest", "SchoolPlayground", "FishingArea", "VillageYard"));

}  // namespace
}  // namespace client
