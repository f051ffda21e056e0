/*
 * Puts a single fish with a tiny made-up mesh into a box-shaped tank and steps a manual clock, so
 * that minutes of swimming pass at once and repeatably. The tests watch the fish from outside,
 * through its position, scale, state and stage events. The warehouse record is shared between the
 * fixture and the fish: changing its item id stands for the server's answer that the fish has
 * grown.
 */
#include <gtest/gtest.h>

#include <cmath>
#include <set>

#include "aquarium/mmo_water_tank_fish.h"
#include "aquarium/tank_picture.h"
#include "engine/core/random.h"
#include "engine/graphics/mesh.h"
#include "engine/graphics/window.h"
#include "engine/physics/collider.h"
#include "engine/render/camera.h"
#include "engine/render/skinned_mesh_renderer.h"
#include "engine/scene/world.h"
#include "tests/records/record_fixture.h"

namespace client {
namespace {

using engine::Vec3;
using State = MMOWaterTankFish::eState;

// A tank 10 wide, 6 high and 4 deep, with a smaller place for the chosen fish.
class WaterTankFishTest : public RecordTest {
 protected:
  // The seed makes the swimming repeatable. The asset has to be in place before the resource
  // manager is made anew and initialized, and the item rows then point into it: item 80 uses
  // resource 5 at scale 0.5 and grows into item 81 with resource 6 at scale 0.8. Items 82 and 83
  // are deliberately incomplete.
  WaterTankFishTest() {
    engine::Random::shared().seed(3);
    assets["MMOItem"] = R"({"itemData": [{"id": 5, "meshPath": "Fish", "scale": 0.5, "moveSpeed": 1},
                                         {"id": 6, "meshPath": "Fish", "scale": 0.8, "moveSpeed": 1}, {"id": 7}]})";
    MMOResourceTableManager::SetInstance(nullptr);
    MMOResourceTableManager::Instance().Initialize();
    loadTable<Data_Item>(R"([{"ID": 80, "Resource": 5, "NextItemID": 81}, {"ID": 81, "Resource": 6},
                             {"ID": 82, "Resource": 7}, {"ID": 83}])");
    water.object().setLocalScale({10, 6, 4});
    front.object().setLocalScale({3, 2, 1});
    camera.object().setPosition({0, 0, -8});
  }

  engine::BoxCollider& box() { return *world.create("Bounds")->add<engine::BoxCollider>(); }
  // Each call adds another fish to the world and overwrites record and made, so these two always
  // belong to the latest one. The result of Initialize is kept in made rather than asserted,
  // because one test expects it to fail.
  MMOWaterTankFish& fish(std::int32_t item = 80) {
    engine::SceneObject* object = world.create("Fish");
    engine::SceneObject* model = world.create("Model", object);
    engine::MeshData shape;
    shape.positions = {{0, 0, 0}, {0.2f, 0.4f, 1}, {0, 0.4f, 0}};
    shape.subMeshes = {{0, 1, 2}};
    model->add<engine::SkinnedMeshRenderer>()->setSharedMesh(std::make_shared<engine::Mesh>(std::move(shape)));
    auto* swimmer = object->add<MMOWaterTankFish>();
    record = std::make_shared<MMOWarehouseItemObject>();
    record->m_iItemID = item;
    made = swimmer->Initialize(record, water, front, {}, camera);
    return *swimmer;
  }
  void run(float seconds) {
    for (int i = 0; i < std::lround(seconds * 60); ++i) world.step(1.0f / 60);
  }
  // A unit box reaches 0.5 from its middle in local space, and the margin, given in world units,
  // is divided by the scale to match. In the water, 10 wide, a margin of 1 takes 0.1 off the local
  // x, so points up to 6 from the middle pass instead of 5.
  bool isIn(const engine::BoxCollider& place, Vec3 point, float margin) const {
    const Vec3 local = glm::abs(place.object().toLocal(point)) - margin / place.object().localScale();
    return local.x <= 0.5f && local.y <= 0.5f && local.z <= 0.5f;
  }

  // Has to stay above the colliders and the camera: members are initialized in this order, and
  // box() creates its objects in this world.
  engine::World world{engine::Clock::Source::Manual};
  engine::BoxCollider& water = box();
  engine::BoxCollider& front = box();
  engine::Camera& camera = *world.create("Camera")->add<engine::Camera>();
  MMOWarehouseItemObjectPtr record;
  bool made = false;
};

TEST_F(WaterTankFishTest, SwimsToAndFroWithinTheTank) {
  MMOWaterTankFish& swimmer = fish();
  ASSERT_TRUE(made);
  EXPECT_FLOAT_EQ(swimmer.GetRadius(), 0.06f);
  float left = 0, right = 0;
  std::set<State> seen;
  // 3600 steps of a sixtieth make one minute, long enough to visit both halves of the tank.
  for (int i = 0; i < 60 * 60; ++i) {
    world.step(1.0f / 60);
    const Vec3 place = swimmer.object().position();
    ASSERT_TRUE(isIn(water, place, 1)) << place.x << " " << place.y << " " << place.z;
    ASSERT_LT(std::abs(swimmer.object().forward().y), 0.2f);  // lies level
    left = std::min(left, place.x);
    right = std::max(right, place.x);
    seen.insert(swimmer.GetState());
  }
  EXPECT_LT(left, -2);
  EXPECT_GT(right, 2);
  // The sets must be equal, so an undisturbed fish has to both rest and wander, and may enter no
  // other state.
  EXPECT_EQ(seen, (std::set{State::Idle, State::Wander}));
}

TEST_F(WaterTankFishTest, TheChosenOneStaysInFront) {
  MMOWaterTankFish& swimmer = fish();
  swimmer.SetSelected(true);
  // Gives it time to swim to the front; only from then on is its place checked, once a second.
  run(20);
  for (int i = 0; i < 20; ++i) {
    run(1);
    EXPECT_TRUE(isIn(front, swimmer.object().position(), 1));
  }
}

TEST_F(WaterTankFishTest, FleesFromWhatIsNearAsSeenFromTheFront) {
  MMOWaterTankFish& swimmer = fish();
  const Vec3 place = swimmer.object().position();
  // The two distances enclose the limit: 1.51 to the side is too far to scare it, 1.49 is near
  // enough. The second point also lies 30 away in depth, which must not count.
  EXPECT_FALSE(swimmer.Flee(place + Vec3(1.51f, 0, 0), 6, 0.5f));
  EXPECT_EQ(swimmer.GetState(), State::Wander);
  EXPECT_TRUE(swimmer.Flee(place + Vec3(1.49f, 0, 30), 6, 0.5f));
  EXPECT_NEAR(glm::distance(swimmer.GetTargetPosition(), place), 1.6f, 0.001f);
  EXPECT_LT(swimmer.GetTargetPosition().x, place.x);
  run(0.6f);
  EXPECT_EQ(swimmer.GetState(), State::Idle);
  // Here there is no direction to flee in, as the distance is zero. The steps that follow must
  // cope with that.
  EXPECT_TRUE(swimmer.Flee(swimmer.object().position(), 6, 0.5f));  // right on it: it stays where it is
  run(0.1f);
}

TEST_F(WaterTankFishTest, EatsAndThenShowsThatItHasGrown) {
  MMOWaterTankFish& swimmer = fish();
  std::vector<State> states;
  // Added after fish() has initialized it, so the state it starts in isn't in the list.
  swimmer.onStageChanged.add([&](State state, State) { states.push_back(state); });
  swimmer.Eat(swimmer.object().position());
  run(0.6f);
  EXPECT_EQ(states, std::vector{State::Eat});
  record->m_iItemID = 81;  // as the server's answer says
  run(2.5f);
  EXPECT_FLOAT_EQ(swimmer.object().localScale().x, 0.8f);
  EXPECT_EQ(states, (std::vector{State::Eat, State::Grow, State::Wander}));
}

// It was chased away from its meal, or the server took its time.
TEST_F(WaterTankFishTest, GrowsAlsoWhenTheNewsComesLate) {
  MMOWaterTankFish& swimmer = fish();
  swimmer.Eat(swimmer.object().position());
  // Longer than the whole meal, which ends with the old item id still in the record. The growth
  // must then come from a later look at the record.
  run(5);
  record->m_iItemID = 81;
  run(20);
  EXPECT_FLOAT_EQ(swimmer.object().localScale().x, 0.8f);
}

TEST_F(WaterTankFishTest, WhatHasNoModelIsNoFish) {
  // Each fails at another step: 82 has a resource without a mesh path, 83 names no resource, and
  // 99 has no row at all.
  for (const std::int32_t item : {82, 83, 99}) {
    fish(item);
    EXPECT_FALSE(made) << item;
  }
}

TEST_F(WaterTankFishTest, ThePictureFillsTheScreensHeight) {
  engine::setScreenSizeWithoutWindow(1600, 720);
  // The middle of the screen must become the middle of the camera's picture, whatever the
  // picture's size, with the depth of 5 untouched both ways.
  const Vec3 point{800, 360, 5};
  const Vec3 there = TankPicture::FromScreen(camera, point);
  EXPECT_EQ(there, Vec3(camera.pixelSize() * 0.5f, 5));
  EXPECT_EQ(TankPicture::ToScreen(camera, there), point);
}

}  // namespace
}  // namespace client
