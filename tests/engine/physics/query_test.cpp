/*
 * Asks the 3D physics questions and compares the answers with distances worked out by hand: rays,
 * lines, pushed spheres and overlaps. The fixture places colliders without bodies, and no test
 * here steps the world, so answers have to follow from the scene's state at the moment of asking.
 * Later tests cover filters, result lists that fill up, meshes with bad indices and meshes that a
 * scene file names.
 */
#include <gtest/gtest.h>

#include "engine/core/log.h"
#include "engine/physics/classes.h"
#include "engine/physics/collider.h"
#include "engine/physics/rigid_body.h"
#include "engine/scene/scene_object.h"
#include "engine/scene/shared_asset.h"
#include "engine/scene/tree_reader.h"
#include "engine/scene/world.h"

using namespace engine;

namespace {

// Starts at height 10, so a hit at height h has the distance 10 - h.
constexpr Ray kDown{{0, 10, 0}, {0, -1, 0}};

struct QueryTest : testing::Test {
  World world{Clock::Source::Manual};
  Physics& physics = Physics::of(world);

  template <class Shape>
  Shape* place(Vec3 position, int layer = 0) {
    SceneObject* object = world.create("collider");
    object->setPosition(position);
    object->setLayer(layer);
    return object->add<Shape>();
  }
  MeshCollider* ground(Vec3 position, float half = 50) {
    auto* mesh = place<MeshCollider>(position);
    // Two triangles share the diagonal from corner 0 to corner 2. Their corners run so that the
    // normals point up, and rays from below pass through.
    mesh->setMesh({{-half, 0, -half}, {-half, 0, half}, {half, 0, half}, {half, 0, -half}}, {0, 1, 2, 0, 2, 3});
    return mesh;
  }
};

TEST_F(QueryTest, RaysMeetEachShapeExactly) {
  auto* box = place<BoxCollider>({0, 0, 0});
  box->setSize({2, 4, 2});
  auto* sphere = place<SphereCollider>({10, 0, 0});
  // The largest scale counts for a sphere's radius: 0.5 * 3 = 1.5, so the ray from height 10 meets
  // it after 8.5.
  sphere->object().setLocalScale({1, 3, 1});
  auto* capsule = place<CapsuleCollider>({20, 0, 0});
  capsule->setHeight(4);
  auto* lying = place<CapsuleCollider>({30, 0, 0});
  lying->setAxis(CapsuleCollider::Z);
  auto* turned = place<BoxCollider>({40, 0, 0});
  turned->object().setLocalEuler({0, 0, 45});
  auto* mesh = ground({60, 0, 0}, 2);
  // About 0.707, which is both half the diagonal of a unit box and each part of a normal at 45
  // degrees.
  const float side = std::sqrt(0.5f);

  const struct {
    const char* name;
    const Collider* collider;
    Vec3 from, along;
    // Measured in world units whatever the length of along: the scaled sphere is asked with a
    // direction of length 2 and still answers 8.5.
    float distance;
    Vec3 normal;
  } hits[] = {
      {"box from above", box, {0.5f, 10, 0}, {0, -1, 0}, 8, {0, 1, 0}},
      {"box from afar", box, {-50000, 1, 0}, {1, 0, 0}, 49999, {-1, 0, 0}},
      {"scaled sphere", sphere, {10, 10, 0}, {0, -2, 0}, 8.5f, {0, 1, 0}},
      {"capsule's cap", capsule, {20, 10, 0}, {0, -1, 0}, 8, {0, 1, 0}},
      {"capsule's side", capsule, {20, 1.5f, -5}, {0, 0, 1}, 4.5f, {0, 0, -1}},
      {"lying capsule", lying, {30, 5, 0.25f}, {0, -1, 0}, 4.5f, {0, 1, 0}},
      {"turned box", turned, {40.1f, 5, 0}, {0, -1, 0}, 5 - side + 0.1f, {side, side, 0}},
      {"mesh", mesh, {61, 3, 1}, {0, -1, 0}, 3, {0, 1, 0}},
  };
  for (const auto& [name, collider, from, along, distance, normal] : hits) {
    const auto hit = physics.raycast({from, along});
    ASSERT_TRUE(hit) << name;
    EXPECT_EQ(hit->collider, collider) << name;
    EXPECT_NEAR(hit->distance, distance, 1e-3f) << name;
    EXPECT_NEAR(glm::distance(hit->normal, normal), 0, 1e-3f) << name;
    // The first question proves that the limit is kept, the second that nothing behind the start
    // is reported.
    EXPECT_FALSE(physics.raycast({from, along}, distance - 0.01f)) << name << ", too short";
    EXPECT_FALSE(physics.raycast({from, -along})) << name << ", away from it";
  }
  // A ray that starts inside a shape doesn't hit that shape. The ray past the cap runs 0.4 beside
  // and 0.45 above the cap's centre, about 0.6 away, so it is within the capsule's bounds but
  // outside its radius of 0.5.
  const std::pair<const char*, Ray> misses[] = {
      {"from inside the box", {{0, 1.9f, 0}, {0, 1, 0}}},          {"from inside the sphere", {{10, 0, 0}, {0, -1, 0}}},
      {"from inside the capsule", {{20, 1.8f, 0}, {0, 1, 0}}},     {"the mesh from below", {{60, -1, 0}, {0, 1, 0}}},
      {"past the capsule's cap", {{20.4f, 1.95f, -5}, {0, 0, 1}}}, {"no direction", {{0, 10, 0}, {0, 0, 0}}},
  };
  for (const auto& [name, ray] : misses) EXPECT_FALSE(physics.raycast(ray)) << name;
}

TEST_F(QueryTest, SeesTheSceneAsItIsNow) {
  auto* box = place<BoxCollider>({0, 0, 0}, 13);
  // Distances follow the top of the box: 10 - 0.5 here, 10 - 2.5 after the move, and 10 - 3.5 once
  // it is 3 high. No step comes between a change and the question about it.
  EXPECT_FLOAT_EQ(physics.raycast(kDown)->distance, 9.5f);
  box->object().setPosition({0, 2, 0});
  EXPECT_FLOAT_EQ(physics.raycast(kDown)->distance, 7.5f);
  box->setSize({1, 3, 1});
  EXPECT_FLOAT_EQ(physics.raycast(kDown)->distance, 6.5f);
  EXPECT_FALSE(physics.raycast(kDown, 100, ~layerMask(13)));
  box->object().setLayer(5);
  EXPECT_TRUE(physics.raycast(kDown, 100, ~layerMask(13)));
  EXPECT_TRUE(box->raycast(kDown)) << "one collider is asked whatever its layer";
  EXPECT_FLOAT_EQ(box->worldBounds().max.y, 3.5f);
  box->trigger = true;
  // A trigger is met by default and is left out only on request.
  EXPECT_FALSE(physics.raycast(kDown, 100, kAllLayers, Triggers::Ignore));
  EXPECT_TRUE(physics.raycast(kDown));
  box->object().setActive(false);
  EXPECT_FALSE(physics.raycast(kDown));
  EXPECT_FALSE(box->raycast(kDown));
}

TEST_F(QueryTest, ManyHitsComeNearestFirst) {
  for (const float height : {3.0f, 1.0f, 5.0f, -4.0f}) place<SphereCollider>({0, height, 0});
  const auto all = physics.raycastAll(kDown);
  std::vector<float> heights;
  for (const RayHit& hit : all) heights.push_back(hit.point.y);
  // The spheres were placed out of order. Each is met 0.5 above its centre.
  EXPECT_EQ(heights, (std::vector{5.5f, 3.5f, 1.5f, -3.5f}));
  RayHit few[2];
  // Four spheres lie on the ray, but the count is that of the entries written, not of the hits
  // there are.
  EXPECT_EQ(physics.raycastAll(kDown, 100, few), 2u);
  EXPECT_FLOAT_EQ(few[1].point.y, 3.5f) << "a full list keeps the nearest";
  // The topmost sphere reaches up to 5.5: a line down to 5 meets it, one that ends at 6 doesn't.
  EXPECT_TRUE(physics.lineHits({0, 10, 0}, {0, 5, 0}));
  EXPECT_FALSE(physics.lineHits({0, 10, 0}, {0, 6, 0}));
}

TEST_F(QueryTest, PushedBallsAndOverlaps) {
  auto* floor = ground({0, 0, 0});
  auto* box = place<BoxCollider>({0, 3, 0});
  // The box ends at x = 0.5. A ball of radius 0.1 at x = 0.9 reaches only to 0.8 and passes, one
  // of radius 0.5 reaches to 0.4 and is caught.
  const Ray down{{0.9f, 10, 0}, {0, -1, 0}};
  const auto beside = physics.sweepSphere(down, 0.1f, 20);
  ASSERT_TRUE(beside);
  EXPECT_EQ(beside->collider, floor);
  // The distance is that of the ball's centre, which stops one radius above the floor: 10 - 0.1.
  EXPECT_NEAR(beside->distance, 9.9f, 0.01f);
  const auto wider = physics.sweepSphere(down, 0.5f, 20);
  ASSERT_TRUE(wider);
  EXPECT_EQ(wider->collider, box);
  RayHit both[6];
  EXPECT_EQ(physics.sweepSphereAll(down, 0.5f, 20, both), 2u);
  EXPECT_FALSE(physics.sweepSphere({{0, 3, 0}, {0, 1, 0}}, 0.1f, 20)) << "from inside";

  EXPECT_EQ(physics.overlapSphere({0.6f, 3, 0}, 0.2f), std::vector<Collider*>{box});
  // The second argument is half the size, so this box spans heights 0.1 to 1.9, between the floor
  // and the box that begins at 2.5.
  EXPECT_EQ(physics.overlapBox({0, 1, 0}, {1, 0.9f, 1}), std::vector<Collider*>{});
  // Turned by 45 degrees it reaches (1 + 0.9) * 0.707, about 1.34, up and down from height 1. That
  // goes through the floor at 0 but ends at 2.34, below the other box.
  EXPECT_EQ(physics.overlapBox({0, 1, 0}, {1, 0.9f, 1}, fromEuler({0, 0, 45})), std::vector<Collider*>{floor});
  EXPECT_EQ(physics.overlapBox({0, 1, 0}, {1, 3, 1}).size(), 2u);
}

TEST_F(QueryTest, RefusesMeshesThatDontFit) {
  auto* mesh = place<MeshCollider>({0, 0, 0});
  EXPECT_FALSE(physics.raycast(kDown)) << "an empty mesh";
  LogCapture log;
  // Three points allow indices 0 to 2. The 3 makes the mesh unfit, which is logged and leaves a
  // collider that nothing hits.
  mesh->setMesh({{-1, 0, -1}, {0, 0, 1}, {1, 0, 0}}, {0, 1, 3});
  EXPECT_FALSE(physics.raycast(kDown));
  EXPECT_TRUE(log.contains("don't fit"));
  // The same collider has to accept a good mesh after a refused one.
  mesh->setMesh({{-1, 0, -1}, {0, 0, 1}, {1, 0, 0}}, {0, 1, 2});
  EXPECT_TRUE(physics.raycast(kDown));
  mesh->setMesh(nullptr);
  EXPECT_FALSE(physics.raycast(kDown));
}

TEST_F(QueryTest, ScenesNameTheMeshOfACollider) {
  // The reader needs the classes registered to know what the key MeshCollider in the scene text
  // means.
  registerPhysicsClasses();
  SharedAssets<SolidMesh>::setSource([](const std::string& name) {
    // The triangle lies at height 2 and its object at 1, so the hit is at 3. The ray meets it
    // exactly on its slanted edge, which counts as a hit.
    return std::make_shared<const SolidMesh>(name, std::vector<Vec3>{{-1, 2, -1}, {-1, 2, 1}, {1, 2, 1}},
                                             std::vector<std::uint32_t>{0, 1, 2});
  });
  ASSERT_TRUE(
      readScene(world, R"({"children": [{"at": [0, 1, 0], "MeshCollider": {"mesh": "rocks#Flat"}}]})", "scene"));
  const auto hit = physics.raycast(kDown);
  ASSERT_TRUE(hit);
  EXPECT_NEAR(hit->point.y, 3, 1e-5f);
  EXPECT_EQ(dynamic_cast<MeshCollider*>(hit->collider)->mesh()->name, "rocks#Flat");
}

}  // namespace
