/*
 * Checks the tree of scene objects: how poses pass from parent to child, what a change of parent
 * keeps, and how objects are found and ordered. The fixture's parent and child both start at the
 * origin.
 */
#include "engine/scene/scene_object.h"

#include <gtest/gtest.h>

#include "engine/scene/world.h"

using namespace engine;

namespace {

struct SceneObjectTest : testing::Test {
  World world{Clock::Source::Manual};
  SceneObject* parent = world.create("parent");
  SceneObject* child = world.create("child", parent);
};

// Allows for rounding and prints the actual vector when it fails.
void expectNear(Vec3 a, Vec3 b) { EXPECT_LT(glm::length(a - b), 1e-4f) << a.x << " " << a.y << " " << a.z; }

TEST_F(SceneObjectTest, PosesFollowTheParent) {
  child->setLocalPosition({0, 0, 2});
  parent->setPosition({10, 0, 0});
  parent->setLocalEuler({0, 90, 0});
  parent->setLocalScale({1, 1, 3});
  // The local z of 2 is stretched by 3 to 6, turned by 90 degrees about y onto the x axis, and
  // moved by 10: 16.
  expectNear(child->position(), {16, 0, 0});
  expectNear(child->forward(), {1, 0, 0});
  child->setPosition({0, 5, 0});
  expectNear(child->position(), {0, 5, 0});
  expectNear(child->toLocal(child->toWorld({1, 2, 3})), {1, 2, 3});
  // A scale of zero can't be inverted, so no local position would give the wanted place; zero is
  // expected instead of infinities.
  parent->setLocalScale(Vec3(0));
  child->setPosition({0, 5, 0});
  expectNear(child->localPosition(), {0, 0, 0});
}

TEST_F(SceneObjectTest, ANewParentKeepsTheWorldPoseOrTheLocalValues) {
  SceneObject* other = world.create("other");
  other->setPosition({5, 5, 5});
  other->setLocalEuler({0, 180, 0});
  child->setLocalPosition({1, 0, 0});
  child->setParent(other, Keep::World);
  expectNear(child->position(), {1, 0, 0});
  // The old parent stands unmoved at the origin, hence local and world position agree again.
  child->setParent(parent, Keep::Local);
  expectNear(child->localPosition(), child->position());
  parent->setParent(child);
  EXPECT_EQ(parent->parent(), nullptr) << "nobody becomes its own descendant";
}

TEST_F(SceneObjectTest, FindsByPathOrderAndName) {
  SceneObject* second = world.create("second", parent);
  SceneObject* deep = world.create("deep", second);
  second->setActive(false);
  EXPECT_EQ(parent->find("second/deep"), deep);
  EXPECT_EQ(parent->find("second/deep/"), deep);
  // A path begins at the direct children; a bare name doesn't search deeper.
  EXPECT_EQ(parent->find("deep"), nullptr);
  // The world's search passes over objects under an inactive parent, while find() above reaches
  // them.
  EXPECT_EQ(world.findObject("deep"), nullptr);
  EXPECT_EQ(world.findObject("child"), child);
  second->setSiblingIndex(0);
  EXPECT_EQ(parent->child(0), second);
  EXPECT_EQ(child->siblingIndex(), 1);
  EXPECT_EQ(parent->child(2), nullptr);
}

}  // namespace
