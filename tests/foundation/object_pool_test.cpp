/*
 * Checks single pools and the pools kept by name. A pool hands out objects in two ways: GetObject
 * scans for one that is switched off, while GetObjectFromQueue gives only those waiting in the
 * queue and counts on AddObject to bring them back. Either may create new objects until the
 * maximum is reached, and then gives null. The named pools are shared by the process, so the
 * fixture clears them before and after each test.
 */
#include <gtest/gtest.h>

#include <set>

#include "engine/core/log.h"
#include "engine/scene/class_info.h"
#include "engine/scene/world.h"
#include "foundation/object_pooling_manager.h"

using namespace client;
using engine::SceneObject;

namespace {

struct Bullet : engine::Component {};

struct PoolTest : testing::Test {
  PoolTest() {
    original->add<Bullet>();
    ObjectPoolingManager::ClearPool();
  }
  ~PoolTest() override { ObjectPoolingManager::ClearPool(); }
  // Counts copies standing in the scene. The stored original isn't among the roots, so it doesn't
  // count.
  int standing() const {
    int count = 0;
    for (const auto& root : world.roots()) count += root->name() == "Spark";
    return count;
  }
  engine::World world{engine::Clock::Source::Manual};
  SceneObject* original = world.createStored("Spark");
};

TEST_F(PoolTest, ScanGivesTheFirstThatIsOff) {
  ObjectPool pool(*original, 2, 3);
  SceneObject* first = pool.GetObject();
  SceneObject* second = pool.GetObject();
  SceneObject* third = pool.GetObject();
  // Four members in the set mean that the three objects differ and none of them is null.
  EXPECT_EQ((std::set<SceneObject*>{first, second, third, nullptr}).size(), 4u);
  EXPECT_TRUE(first->active() && third->active());
  EXPECT_EQ(third->name(), "Spark");
  EXPECT_EQ(pool.GetObject(), nullptr) << "all busy, and the maximum is reached";
  // The third is switched off first, yet the second is given: the scan goes by place in the pool,
  // not by time of rest.
  third->setActive(false);
  second->setActive(false);
  EXPECT_EQ(pool.GetObject(), second);
}

TEST_F(PoolTest, QueueGivesTheOneThatRestedLongest) {
  ObjectPool pool(*original, 2, 3);
  SceneObject* first = pool.GetObjectFromQueue();
  SceneObject* second = pool.GetObjectFromQueue();
  // Objects from the queue come still switched off, so the caller switches them on.
  EXPECT_FALSE(first->activeSelf());
  EXPECT_TRUE(pool.GetObjectFromQueue()->activeSelf()) << "a new one comes switched on";
  EXPECT_EQ(pool.GetObjectFromQueue(), nullptr) << "though some are off: only returning counts";
  second->setActive(true);
  // Returning an object switches it off and puts it at the end, so the one returned first is the
  // next to go out.
  pool.AddObject(*second);
  pool.AddObject(*first);
  EXPECT_FALSE(second->activeSelf());
  EXPECT_EQ(pool.GetObjectFromQueue(), second);
}

TEST_F(PoolTest, ObjectsDestroyedElsewhereMakeRoom) {
  ObjectPool pool(*original, 2, 2);
  SceneObject* parent = world.create("parent");
  // Hung below another object, it is destroyed along with it and the pool isn't told.
  pool.GetObject()->setParent(parent);
  pool.GetObject();
  EXPECT_EQ(pool.GetObject(), nullptr);
  parent->destroyNow();
  // The lost object freed one place, so a single new one can be made before the maximum of 2 is
  // reached again.
  EXPECT_NE(pool.GetObject(), nullptr);
  EXPECT_EQ(pool.GetObject(), nullptr);

  ObjectPool queue(*original, 2, 2);
  queue.GetObjectFromQueue()->destroyNow();
  EXPECT_NE(queue.GetObjectFromQueue(), nullptr);
  EXPECT_NE(queue.GetObjectFromQueue(), nullptr);
  EXPECT_EQ(queue.GetObjectFromQueue(), nullptr);
}

TEST_F(PoolTest, EndsWithItsTemplate) {
  ASSERT_TRUE(ObjectPoolingManager::CreatePool(*original, 1, 1));
  // The pool goes with its template, which frees the name for a template of a later world.
  original->destroyNow();
  EXPECT_FALSE(ObjectPoolingManager::HasPool("Spark"));
  EXPECT_TRUE(ObjectPoolingManager::CreatePool(*world.createStored("Spark"), 1, 1)) << "a later scene's";
}

TEST_F(PoolTest, SizesAndClearing) {
  int reported = 0;
  // The first count wins over a lower maximum: three objects are built although only one is
  // allowed. The callback runs once for each, while it is still off.
  ObjectPool pool(*original, 3, 1, [&](SceneObject& source, SceneObject& created) {
    EXPECT_EQ(&source, original);
    EXPECT_FALSE(created.activeSelf());
    ++reported;
  });
  EXPECT_EQ(reported, 3);
  // Both arguments are added to what is there: the maximum goes from 1 to 5 and back to 1, the
  // size from 3 to 5.
  pool.Expand(0, 4);
  EXPECT_EQ(pool.GetMaxPoolSize(), 5);
  pool.Expand(2, -4);
  EXPECT_EQ(pool.GetPoolSize(), 5);
  EXPECT_EQ(pool.GetMaxPoolSize(), 1);
  pool.ClearPool();
  // A world step gives the removed objects time to leave the scene before they are counted.
  world.step(0.1f, 0);
  EXPECT_EQ(pool.GetPoolSize(), 0);
  EXPECT_EQ(standing(), 0);
}

TEST_F(PoolTest, ThePoolsByName) {
  using namespace ObjectPoolingManager;
  EXPECT_TRUE(CreatePool(*original, 1, 1));
  EXPECT_FALSE(CreatePool(*original, 5, 5)) << "the first template of a name stays";
  // The same name in another ePool is a separate pool, so the sizes of the first stay at 1.
  EXPECT_TRUE(CreatePool(*original, 2, 7, {}, ePool::ShootingBullet));
  EXPECT_EQ(GetPoolSize("Spark"), 1);
  EXPECT_EQ(GetMaxPoolSize("Spark"), 1);
  EXPECT_FALSE(HasPool("Spark", ePool::ShootingEnemy));

  Bullet* bullet = GetObjectFromQueue<Bullet>("Spark", ePool::ShootingBullet);
  ASSERT_NE(bullet, nullptr);
  bullet->object().setActive(true);
  // Given the wrong pool, the call leaves the object as it is instead of switching it off.
  DeactiveObject(bullet->object(), ePool::ShootingEnemy);
  EXPECT_TRUE(bullet->object().active()) << "no pool of that name there";
  DeactiveObject(bullet->object(), ePool::ShootingBullet);
  EXPECT_FALSE(bullet->object().active());

  engine::LogCapture log;
  EXPECT_EQ(GetObject("Smoke"), nullptr);
  EXPECT_TRUE(log.contains("Can't find pool named 'Smoke'"));
}

}  // namespace
