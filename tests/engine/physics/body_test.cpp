/*
 * Drops, pushes and moves rigid bodies in a small world and checks where they end up and how fast
 * they go. The fixture builds a fresh world on a manual clock, so time passes only through
 * world.step, which run calls in ticks of 0.02 seconds. Tests put a body in place, change it
 * between steps and then read its position and velocity back from the same objects. Expected
 * values come from plain mechanics, with tolerances wide enough for stepwise integration.
 */
#include <gtest/gtest.h>

#include "engine/physics/collider.h"
#include "engine/physics/rigid_body.h"
#include "engine/scene/class_info.h"
#include "engine/scene/scene_object.h"
#include "engine/scene/world.h"

using namespace engine;

namespace {

// Keeps contacts in the order they are told, so front is the landing and back is the latest one.
struct Listener : Component, ContactListener {
  std::vector<Contact> contacts;
  void onContact(const Contact& contact) override { contacts.push_back(contact); }
};

struct BodyTest : testing::Test {
  World world{Clock::Source::Manual};
  // Declared after world because it is initialised from it.
  Physics& physics = Physics::of(world);

  // Many triangles, as a terrain has them.
  MeshCollider* ground() {
    // Gives 41 by 41 points one unit apart from -20 to 20 in x and z, and 3200 triangles. A body
    // that walks further than 20 from the middle leaves the ground.
    constexpr int kCells = 40;
    std::vector<Vec3> points;
    std::vector<std::uint32_t> triangles;
    for (int z = 0; z <= kCells; ++z) {
      for (int x = 0; x <= kCells; ++x) points.push_back({x - kCells / 2, 0, z - kCells / 2});
    }
    for (std::uint32_t z = 0; z < kCells; ++z) {
      for (std::uint32_t x = 0; x < kCells; ++x) {
        // a and b are neighbours in z, one row of 41 points apart. The order a, b, b + 1 makes the
        // triangle's normal point up, the side bodies land on.
        const std::uint32_t a = z * (kCells + 1) + x, b = a + kCells + 1;
        triangles.insert(triangles.end(), {a, b, b + 1, a, b + 1, a + 1});
      }
    }
    auto* mesh = world.create("ground")->add<MeshCollider>();
    mesh->setMesh(points, triangles);
    return mesh;
  }
  template <class Shape>
  RigidBody* body(Vec3 position) {
    SceneObject* object = world.create("body");
    object->setPosition(position);
    object->add<Shape>();
    // The shape is already on the object when the body is added, and the caller reaches it through
    // object().
    return object->add<RigidBody>();
  }
  void run(float seconds) {
    // The count is cut to whole steps: 0.5 seconds make 25 steps, 3 seconds make 150.
    for (int i = 0; i < static_cast<int>(seconds / 0.02f); ++i) world.step(0.02f, 1);
  }
};

TEST_F(BodyTest, FallsAndComesToRest) {
  ground();
  physics.setGravity({0, -20, 0});
  RigidBody* box = body<BoxCollider>({0, 5, 0});
  RigidBody* ball = body<SphereCollider>({3, 5, 0});
  RigidBody* floating = body<SphereCollider>({6, 5, 0});
  floating->useGravity = false;
  run(0.5f);
  // Half a second at 20 units/s² falls 0.5 * 20 * 0.25 = 2.5 units from height 5 and reaches a
  // speed of 10. Adding up 25 steps can differ from that by about 0.1, hence the tolerance.
  EXPECT_NEAR(box->object().position().y, 2.5f, 0.15f);
  EXPECT_NEAR(box->velocity().y, -10, 0.3f);
  run(3);
  // Box and ball both reach 0.5 below their centre, so that is their height at rest.
  EXPECT_NEAR(box->object().position().y, 0.5f, 0.01f);
  EXPECT_NEAR(ball->object().position().y, 0.5f, 0.01f);
  EXPECT_EQ(floating->object().position(), Vec3(6, 5, 0));
}

TEST_F(BodyTest, ForcesByMode) {
  const struct {
    ForceMode mode;
    // The speed after one step for a push of 10 on mass 2: Force gives 10 / 2 * 0.02 = 0.1,
    // Impulse 10 / 2 = 5, Acceleration 10 * 0.02 = 0.2 and VelocityChange the full 10.
    float speed;
  } cases[] = {{ForceMode::Force, 0.1f},
               {ForceMode::Impulse, 5},
               {ForceMode::Acceleration, 0.2f},
               {ForceMode::VelocityChange, 10}};
  for (const auto& [mode, speed] : cases) {
    RigidBody* ball = body<SphereCollider>({0, 50, 0});
    ball->useGravity = false;
    ball->mass = 2;
    ball->addForce({10, 0, 0}, mode);
    world.step(0.02f, 1);
    EXPECT_NEAR(ball->velocity().x, speed, 1e-4f) << static_cast<int>(mode);
    // A force that was not cleared after its step would raise the speed again here, for example
    // from 0.1 to 0.2.
    world.step(0.02f, 1);
    EXPECT_NEAR(ball->velocity().x, speed, 1e-4f) << "it counts once";
    // The next case starts at the same place and would collide with a ball left there.
    ball->object().destroyNow();
  }
}

TEST_F(BodyTest, WalksOverTrianglesWithoutBumps) {
  ground();
  RigidBody* walker = body<CapsuleCollider>({-15, 1.2f, 0.3f});
  walker->fixedRotation = true;
  run(1);
  const float height = walker->object().position().y;
  float lowest = height, highest = height;
  for (int i = 0; i < 300; ++i) {
    // Only the sideways speed is forced. Passing the vertical speed through leaves gravity and the
    // ground in charge of the height, which is what is measured.
    walker->setVelocity({4, walker->velocity().y, 0.7f});
    world.step(0.02f, 1);
    lowest = std::min(lowest, walker->object().position().y);
    highest = std::max(highest, walker->object().position().y);
  }
  // 300 steps of 0.02 seconds at speed 4 cover 24 units, from -15 to 9. With the drift in z the
  // path crosses both cell borders and diagonals.
  EXPECT_NEAR(walker->object().position().x, -15 + 300 * 0.02f * 4, 0.5f);
  EXPECT_LT(highest - lowest, 0.004f);
}

TEST_F(BodyTest, AWrittenPositionMovesTheBodyAndBuildsUpNoSpeed) {
  RigidBody* remote = body<CapsuleCollider>({0, 5, 0});
  for (int i = 0; i < 100; ++i) {
    // One unit per step would be 50 units per second if the jump were turned into velocity. Height
    // is written too, so the fall must not build up either.
    remote->object().setPosition({static_cast<float>(i), 5, 0});
    world.step(0.02f, 1);
  }
  EXPECT_LT(glm::length(remote->velocity()), 0.5f);
  EXPECT_NEAR(remote->object().position().x, 99, 0.1f);

  RigidBody* limited = body<CapsuleCollider>({0, 50, 0});
  for (int i = 0; i < 50; ++i) {
    limited->setVelocity({3, limited->velocity().y, 0});
    const Vec3 position = limited->object().position();
    // Once x passes 1, each write takes back about 0.06 units of sideways travel, while y is
    // written back unchanged. The fall must therefore go on and reach 9.81 after 50 steps, which
    // is one second.
    limited->object().setPosition({std::min(position.x, 1.0f), position.y, 0});
    world.step(0.02f, 1);
  }
  EXPECT_NEAR(limited->velocity().y, -9.81f, 0.2f) << "a side limit doesn't stop the fall";
}

TEST_F(BodyTest, TellsContactsWithTheirImpulse) {
  MeshCollider* floor = ground();
  floor->object().setLayer(13);
  RigidBody* faller = body<CapsuleCollider>({0, 4, 0});
  auto* listener = faller->object().add<Listener>();
  auto* floorListener = floor->object().add<Listener>();
  run(2);
  ASSERT_FALSE(listener->contacts.empty());
  const Contact& landing = listener->contacts.front();
  EXPECT_TRUE(landing.began);
  EXPECT_EQ(landing.other->object().layer(), 13);
  EXPECT_GT(landing.normal.y, 0.99f);
  // The capsule reaches 1 below its centre, so it drops 3 units from height 4 and lands at sqrt(2
  // * 9.81 * 3), about 7.7. With a mass of 1 the impulse that stops it has the same size.
  EXPECT_NEAR(landing.impulse.y, std::sqrt(2 * 9.81f * 3), 0.5f);
  EXPECT_FALSE(listener->contacts.back().began);
  ASSERT_FALSE(floorListener->contacts.empty());
  // Each side gets the normal from its own point of view, so the floor sees it pointing down.
  EXPECT_LT(floorListener->contacts.front().normal.y, -0.99f);
}

TEST_F(BodyTest, TriggersLetPass) {
  ground();
  RigidBody* ghost = body<SphereCollider>({3, 2, 0});
  ghost->object().get<Collider>()->trigger = true;
  RigidBody* solid = body<SphereCollider>({6, 2, 0});
  run(1.5f);
  EXPECT_LT(ghost->object().position().y, -3);
  EXPECT_GT(solid->object().position().y, 0.4f);
}

TEST_F(BodyTest, SwitchingPartsWhileItRuns) {
  MeshCollider* floor = ground();
  RigidBody* ball = body<SphereCollider>({0, 0.5f, 0});
  run(0.5f);
  ball->setKinematic(true);
  floor->setEnabled(false);
  run(0.5f);
  // With the floor gone, half a second of gravity would have taken a dynamic ball down by more
  // than a unit.
  EXPECT_NEAR(ball->object().position().y, 0.5f, 0.01f) << "only code moves it now";
  ball->setKinematic(false);
  run(0.5f);
  EXPECT_LT(ball->object().position().y, -0.5f);
  ball->sleep();
  const float height = ball->object().position().y;
  // Switching off a part must not wake the sleeping body, and the height is compared exactly to
  // show it.
  ball->object().get<Collider>()->setEnabled(false);
  run(0.5f);
  EXPECT_EQ(ball->object().position().y, height) << "asleep";
  ball->wakeUp();
  run(0.1f);
  EXPECT_LT(ball->object().position().y, height);
  ball->object().destroyNow();
  // Stepping has to go on after the body was destroyed between two steps.
  run(0.1f);
}

TEST_F(BodyTest, AMeshBecomesSolidAgain) {
  MeshCollider* floor = ground();
  RigidBody* ball = body<SphereCollider>({0, 0.5f, 0});
  run(0.1f);
  floor->trigger = true;
  // The step lets the simulation run once with the mesh as a trigger. Without it the two writes
  // would cancel out unseen.
  world.step(0.02f, 1);
  floor->trigger = false;
  ball->object().setPosition({0.3f, 2, 0.3f});
  run(2);
  EXPECT_NEAR(ball->object().position().y, 0.5f, 0.01f);
}

TEST_F(BodyTest, PartsStayInPlaceWhenOneGoesDuringAMove) {
  ground();
  RigidBody* cart = body<BoxCollider>({0, 0.5f, 0});
  auto* flag = cart->object().add<SphereCollider>();
  run(0.1f);
  cart->object().setPosition({5, 3, 0});
  // The move and the loss of a part fall between the same two steps. The box that remains has to
  // keep its place relative to the body, or the cart would rest at another height.
  flag->setEnabled(false);
  run(3);
  EXPECT_NEAR(cart->object().position().y, 0.5f, 0.05f);
}

TEST_F(BodyTest, MovedCollidersPushWhatRests) {
  ground();
  RigidBody* ball = body<SphereCollider>({0, 0.5f, 0});
  run(4);
  EXPECT_TRUE(ball->sleeping());
  SceneObject* avatar = world.create("avatar");
  avatar->setPosition({-3, 1, 0});
  avatar->add<CapsuleCollider>();
  avatar->add<RigidBody>()->setKinematic(true);
  for (int i = 0; i < 100; ++i) {
    // The avatar goes from -3 to 1 at 2 units per second. Both shapes have a radius of 0.5, so it
    // meets the sleeping ball at x = -1 and must wake it and push it ahead to about 2.
    avatar->setPosition(avatar->position() + Vec3(0.04f, 0, 0));
    world.step(0.02f, 1);
  }
  EXPECT_GT(ball->object().position().x, 1);
}

}  // namespace
