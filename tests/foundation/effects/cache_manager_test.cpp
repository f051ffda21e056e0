/*
 * Fills object pools from lists of cache entries and checks what gets pooled, in which pool and
 * when. CacheAsync starts a list and world steps carry it on, while CreatePool handles a single
 * entry at once. The cache, the pools and the effect player are shared by the whole process, so
 * the fixture clears what it touched around each test. Templates are stored under bundle and name,
 * but pools are asked for by the name alone.
 */
#include "foundation/effects/cache_manager.h"

#include <gtest/gtest.h>

#include <array>
#include <atomic>
#include <thread>

#include "engine/core/tasks.h"
#include "engine/graphics/image.h"
#include "engine/render/assets.h"
#include "engine/render/render_system.h"
#include "engine/scene/templates.h"
#include "foundation/client_front.h"
#include "foundation/effects/fx_one_shot_emitter.h"
#include "foundation/effects/game_fx_player.h"
#include "foundation/object_pooling_manager.h"
#include "tests/until.h"

using namespace client;

namespace {

struct CacheTest : testing::Test, ClientFront {
  // The members below are initialised before this body runs, so the world already exists when the
  // templates are added.
  CacheTest() {
    addTemplate("blocks/unit", "Brick");
    addTemplate("blocks/unit", "Ball");
    addTemplate("blocks/fx", "Spark")->add<FXOneShotEmitter>();
    addTemplate("blocks/fx", "Smoke");
    ObjectPoolingManager::ClearPool();
  }
  // Runs before the world member is destroyed, so the pools and the player let go while the scene
  // objects are still there.
  ~CacheTest() override {
    ObjectPoolingManager::ClearPool();
    GameFXPlayer::Instance().Clear();
  }
  bool AddShootingEmitter(const std::string&) override { return true; }
  engine::SceneObject* addTemplate(const std::string& bundle, const std::string& name) {
    engine::SceneObject* stored = world.createStored(name);
    world.templates().add(bundle + "/" + name, *stored);
    return stored;
  }
  engine::World world{engine::Clock::Source::Manual};
  CacheManager& cache = *CacheManager::Instance();
};

TEST_F(CacheTest, OneEntryAFrame) {
  using ObjectPoolingManager::HasPool;
  // The first entry is handled inside this call, so Brick has its pool before any step while Ball
  // still waits.
  cache.CacheAsync({{"blocks/unit", "Brick", 2, 4}, {"blocks/unit", "Gone", 1, 1}, {"blocks/unit", "Ball", 1, 1}});
  EXPECT_TRUE(HasPool("Brick"));
  EXPECT_FALSE(HasPool("Ball"));
  // Three entries make thirds. Gone has no template, yet it takes its turn like the others and
  // can't hold the list back.
  const std::array<float, 3> progress{1 / 3.0f, 2 / 3.0f, 1.0f};
  for (float expected : progress) {
    EXPECT_FALSE(cache.IsDone());
    world.step(0.1f, 0);
    EXPECT_FLOAT_EQ(cache.GetProgress(), expected);
  }
  EXPECT_TRUE(cache.IsDone());
  EXPECT_TRUE(HasPool("Ball"));

  // An empty list is done at once, and starting it still clears the pools of the list before.
  cache.CacheAsync({});
  EXPECT_TRUE(cache.IsDone());
  EXPECT_FALSE(HasPool("Brick")) << "a new game begins without pools";
}

TEST(CacheManagerTest, WorkersReadWhatThePoolsAreMadeOf) {
  engine::RenderSystem::registerComponents();
  const std::string lamp = R"({"MeshRenderer": {"materials": [{"shader": "Unlit", "_MainTex": "pictures/glow"}]}})";
  // Atomic, because the asset source below may be called from a worker and from the main thread.
  std::atomic<int> byWorkers = 0, byMain = 0;
  engine::setAssetSource([&, main = std::this_thread::get_id()](const std::string& path) -> std::optional<std::string> {
    if (path == "blocks/unit/Lamp.json") return lamp;
    if (path != "pictures/glow.png") return std::nullopt;
    // The conditional yields the counter itself and not a copy, so the increment lands in the
    // chosen one.
    ++(std::this_thread::get_id() == main ? byMain : byWorkers);
    return engine::encodePng(engine::Image(2, 2));
  });
  engine::Tasks tasks{1};
  engine::World world;
  world.templates().setSource([&lamp](const std::string&) { return lamp; });
  CacheManager& cache = *CacheManager::Instance();
  cache.CacheAsync({{"blocks/unit", "Lamp", 0, 0}});
  // Workers finish in their own time, so the world is stepped until the list is done instead of a
  // fixed number of times.
  EXPECT_TRUE(happens([&cache] { return cache.IsDone(); }, [&world] { world.step(0.01f, 0); }));
  EXPECT_TRUE(engine::findTexture("pictures/glow"));
  EXPECT_EQ(byWorkers, 1);
  EXPECT_EQ(byMain, 0);
  EXPECT_FALSE(ObjectPoolingManager::HasPool("Lamp")) << "none was wanted";
  // The asset source holds references to this test's locals, so it has to be replaced before they
  // go out of scope.
  engine::dropAllAssets();
  engine::setAssetSource({});
}

TEST_F(CacheTest, PoolsAreToppedUp) {
  struct Case {
    int init, max;
    bool changed;
    int size, maxSize;
  };
  // The cases work on one pool in turn. The first makes it, {3, 6} lies below both numbers and
  // changes nothing, and {8, 6} raises the size to 8 but takes the maximum down to 6.
  const Case cases[] = {{5, 10, true, 5, 10}, {3, 6, false, 5, 10}, {8, 6, true, 8, 6}};
  for (const Case& c : cases) {
    EXPECT_EQ(cache.CreatePool({"blocks/unit", "Brick", c.init, c.max}), c.changed);
    EXPECT_EQ(ObjectPoolingManager::GetPoolSize("Brick"), c.size);
    EXPECT_EQ(ObjectPoolingManager::GetMaxPoolSize("Brick"), c.maxSize);
  }
}

TEST_F(CacheTest, EffectsThatOneEmitterCanPlayNeedNoPool) {
  struct Case {
    CacheData data;
    bool pooled;
  };
  // Dust and Leaf both carry an emitter and differ only in the last field. Hit and Boom carry none
  // and differ only in the second count.
  const Case cases[] = {
      {{"blocks/fx", "Spark", 1, 1}, false},     {{"blocks/fx", "Smoke", 1, 1}, true},  // carries no emitter
      {{"voxel/fx", "Dust", 3, 3, true}, false}, {{"voxel/fx", "Leaf", 3, 3}, true},
      {{"shoot/fx", "Hit", 1, 1}, false},        {{"shoot/fx", "Boom", 1, 2}, true},
  };
  for (const char* name : {"Dust", "Leaf"}) addTemplate("voxel/fx", name)->add<FXOneShotEmitter>();
  for (const char* name : {"Hit", "Boom"}) addTemplate("shoot/fx", name);
  for (const Case& c : cases) {
    EXPECT_EQ(cache.CreatePool(c.data), c.pooled) << c.data.m_strResource;
    EXPECT_EQ(ObjectPoolingManager::HasPool(c.data.m_strResource), c.pooled) << c.data.m_strResource;
  }
}

TEST_F(CacheTest, TheShootingGamesPools) {
  struct Case {
    const char *path, *name;
    ePool pool;
  };
  // Path and name choose the pool together: Bat and Boss_1 share a path but end up in different
  // pools.
  const Case cases[] = {
      {"run/block", "Bullet_1", ePool::ShootingBullet}, {"shoot/unit", "DeadPhase_1", ePool::ShootingDeadPhase},
      {"shoot/unit", "Bat", ePool::ShootingEnemy},      {"shoot/unit", "Boss_1", ePool::General},
      {"shoot/chunk", "Coin", ePool::ShootingChunk},
  };
  for (const Case& c : cases) {
    addTemplate(c.path, c.name);
    EXPECT_TRUE(cache.CreatePool({c.path, c.name, 1, 1}));
    EXPECT_TRUE(ObjectPoolingManager::HasPool(c.name, c.pool)) << c.name;
  }
  // Handled again, such a pool grows by the full count.
  EXPECT_TRUE(cache.CreatePool({"shoot/unit", "Bat", 1, 1}));
  // One object from the loop and one from the second call make two, and the third request finds
  // none.
  for (int i = 0; i < 2; ++i) EXPECT_NE(ObjectPoolingManager::GetObject("Bat", ePool::ShootingEnemy), nullptr);
  EXPECT_EQ(ObjectPoolingManager::GetObject("Bat", ePool::ShootingEnemy), nullptr);
}

}  // namespace
