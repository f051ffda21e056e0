/*
 * Checks when the kinds of singleton register, are found, are made on demand and go away. Lobby
 * stands for a manager that is placed in a scene, Sounds and Loader for those that Instance()
 * makes when there is none, and Store for a plain object without a world. changeScene pairs a load
 * with the step after which the old scene must be gone.
 */
#include "foundation/singleton.h"

#include <gtest/gtest.h>

#include "engine/scene/component.h"
#include "engine/scene/scene_object.h"

using namespace engine;
using namespace client;

namespace {

struct Lobby : SingletonMono<Lobby> {
  // Static, since it is read after the instance has gone; the fixture sets it back to zero for
  // each test.
  inline static int terminated = 0;
  void Terminate() override { ++terminated; }
};
struct Sounds : SingletonMonoDontDestroy<Sounds> {
  bool ready = false;
  void onCreate() override {
    // Init refuses a duplicate, which must then leave itself unprepared; ready makes that visible.
    if (!Init()) return;
    ready = true;
  }
};
struct Loader : SingletonMonoCreateWhenNot<Loader> {};
// Asks for the manager before that has had its own creation callback.
struct Eager : Component {
  Ref<Lobby> found;
  void onCreate() override { found = Lobby::Instance(); }
};

struct SingletonTest : testing::Test {
  SingletonTest() {
    // Whatever the name, a scene is one empty object, so the tests need no scene data.
    world.setSceneBuilder([](World& w, const std::string& name) {
      w.create(name);
      return true;
    });
    Lobby::terminated = 0;
  }
  void changeScene(const char* name) {
    world.loadScene(name);
    world.step(0.1f, 0);
  }
  World world{Clock::Source::Manual};
};

TEST_F(SingletonTest, SceneManagerLivesWithItsScene) {
  EXPECT_EQ(Lobby::Instance(), nullptr);
  auto* lobby = world.create("lobby")->add<Lobby>();
  EXPECT_EQ(Lobby::Instance(), lobby);
  changeScene("next");
  EXPECT_EQ(Lobby::Instance(), nullptr);
  EXPECT_EQ(Lobby::terminated, 1);
}

TEST_F(SingletonTest, AnEarlyLookupRegistersTheManagerThatStandsReady) {
  SceneObject* root = world.create("root");
  // Held back until both components are there, so that eager's creation callback runs while lobby
  // exists but hasn't had its own.
  root->setActive(false);
  auto* eager = world.create("eager", root)->add<Eager>();
  auto* lobby = world.create("lobby", root)->add<Lobby>();
  root->setActive(true);
  EXPECT_EQ(eager->found, lobby);
  world.step(0.1f, 0);
  EXPECT_EQ(Lobby::Instance(), lobby) << "it sees itself registered and stays";
}

TEST_F(SingletonTest, ASecondOneDestroysItsObject) {
  auto* first = world.create("first")->add<Lobby>();
  // A Ref turns empty when its object is destroyed, so it can still be asked after the step.
  Ref<SceneObject> second = world.create("second");
  second->add<Lobby>();
  world.step(0.1f, 0);
  EXPECT_FALSE(second);
  EXPECT_EQ(Lobby::Instance(), first) << "the duplicate's end unregisters nobody else";
}

TEST_F(SingletonTest, SeveralAtOnceAreReported) {
  SceneObject* root = world.create("root");
  root->setActive(false);
  auto* eager = world.create("eager", root)->add<Eager>();
  auto* first = world.create("first", root)->add<Lobby>();
  world.create("second", root)->add<Lobby>();
  LogCapture log;
  root->setActive(true);
  EXPECT_EQ(eager->found, first);
  EXPECT_TRUE(log.contains("There is more than one Lobby in the scene."));
}

TEST_F(SingletonTest, ManagersMadeOnDemandDifferInWhatTheySurvive) {
  Ref<Sounds> sounds = Sounds::Instance();
  Ref<Loader> loader = Loader::Instance();
  ASSERT_TRUE(sounds && loader);
  EXPECT_TRUE(sounds->ready);
  EXPECT_EQ(sounds->object().name(), "Sounds");
  changeScene("next");
  EXPECT_EQ(Sounds::Instance(), sounds.get());
  EXPECT_FALSE(loader);
  EXPECT_NE(Loader::Instance(), nullptr);

  // Refused at once, so ready stays false, but destroyed only with the next step.
  Ref<Sounds> copy = world.create("copy")->add<Sounds>();
  EXPECT_FALSE(copy->ready);
  world.step(0.1f, 0);
  EXPECT_FALSE(copy);
}

// The component is added to the object that bears the type's name, and no second object is made.
TEST_F(SingletonTest, AnObjectOfThatNameIsUsed) {
  SceneObject* holder = world.create("Loader");
  EXPECT_EQ(&Loader::Instance()->object(), holder);
}

TEST_F(SingletonTest, NothingIsFoundAfterTheEnd) {
  Sounds::Instance();
  // From here until another World is constructed, a lookup must give null and make nothing.
  world.quit();
  EXPECT_EQ(Sounds::Instance(), nullptr);
  World later{Clock::Source::Manual};
  EXPECT_NE(Sounds::Instance(), nullptr) << "a later world starts afresh";
}

struct Store : Singleton<Store> {
  int coins = 5;
  bool cleaned = false;
  void Clear() override {
    Singleton::Clear();
    cleaned = true;  // the old object must still stand here
  }
};

// The 7 coins become 5 again because a new Store has its initial values. Its flag is false since
// Clear sets cleaned on the old object, after the replacement.
TEST(PlainSingleton, ClearPutsAFreshObjectInItsPlace) {
  Store::Instance().coins = 7;
  Store::Instance().Clear();
  EXPECT_EQ(Store::Instance().coins, 5);
  EXPECT_FALSE(Store::Instance().cleaned);
}

}  // namespace
