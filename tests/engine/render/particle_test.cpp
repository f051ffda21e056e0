/*
 * Checks the particle system by counting and locating particles after a known time. The fixture
 * puts one silent system into a world with a manual clock, each test changes the settings through
 * a reference to the live system, and run() moves time on in steps of 0.05 seconds. The last test
 * looks at ParticleValue alone.
 */
#include <gtest/gtest.h>

#include "engine/render/particle_system.h"
#include "engine/scene/scene_object.h"
#include "engine/scene/tree_reader.h"
#include "engine/scene/world.h"

namespace engine {
namespace {

struct ParticleTest : testing::Test {
  // The order of these members matters: the system is created in the world, and the settings
  // belong to the system.
  World world{Clock::Source::Manual};
  ParticleSystem& system = *world.create("effect")->add<ParticleSystem>();
  ParticleSettings& settings = system.settings();

  ParticleTest() {
    system.stopAndClear();
    settings.rate = 0;
    settings.startLifetime = 1;
    settings.duration = 2;
    settings.loop = false;
  }
  void run(float seconds) {
    // Adding a half rounds to the nearest number of steps, so a product just below a whole number
    // loses none: 1.1 seconds are 22 steps.
    for (int i = 0; i < static_cast<int>(seconds * 20 + 0.5f); ++i) world.step(0.05f, 0);
  }
};

TEST_F(ParticleTest, EmitsByRateAndBurstsUntilItsEnd) {
  settings.rate = 20;
  settings.bursts = {{0, 5}, {1.5f, 7}};
  system.play();
  run(0.5f);
  EXPECT_NEAR(system.particleCount(), 5 + 10, 1);
  run(1.1f);
  // At 1.6 seconds the first burst has died at the age of 1. What is left are the 20 particles of
  // the last second and the 7 from 1.5.
  EXPECT_NEAR(system.particleCount(), 7 + 20, 1);
  run(0.5f);
  EXPECT_FALSE(system.emitting());
  EXPECT_TRUE(system.alive());
  // Emission ends at 2 and the last particle lives until 3, so 3.1 is past both.
  run(1);
  EXPECT_FALSE(system.alive());
}

TEST_F(ParticleTest, AnswersForItselfAndForItsSubEffects) {
  auto& sub = *world.create("sub", &system.object())->add<ParticleSystem>();
  sub.settings() = settings;
  sub.stopAndClear();
  system.emit(3);
  // The longer life has to be set before emit(): at 1.1 seconds the parent's particles are gone
  // while this one lives on.
  sub.settings().startLifetime = 3;
  sub.emit(1);
  run(1.1f);
  EXPECT_FALSE(system.alive(WithChildren::No));
  EXPECT_TRUE(system.alive());
  system.play();
  EXPECT_TRUE(sub.emitting());
  system.stop(WithChildren::No);
  EXPECT_TRUE(sub.emitting());
  system.stopAndClear();
  EXPECT_FALSE(system.alive());
}

TEST_F(ParticleTest, VanishesWithItsObjectAndPlaysAgain) {
  settings.bursts = {{0, 5}};
  settings.end = ParticleEnd::Deactivate;
  system.object().setActive(false);
  EXPECT_EQ(system.particleCount(), 0);
  system.object().setActive(true);
  run(0.1f);
  // Switching the object on starts the effect anew, although the fixture had stopped it.
  EXPECT_EQ(system.particleCount(), 5);
  run(2.1f);
  EXPECT_FALSE(system.object().activeSelf());

  system.object().setActive(true);
  system.stopAndClear();
  run(0.05f);
  EXPECT_FALSE(system.object().activeSelf()) << "stopped without a particle it has ended, too";
}

TEST_F(ParticleTest, AdvancedAtOnceItShowsWhatPlayingWould) {
  settings.loop = true;
  settings.rate = 10;
  settings.startLifetime = 9;
  system.stopAndClear();
  system.simulate(1);
  // play() goes on from the simulated second and doesn't start over, so one more second makes 20.
  // A life of 9 keeps any from dying meanwhile.
  system.play();
  EXPECT_NEAR(system.particleCount(), 10, 1);
  run(1);
  EXPECT_NEAR(system.particleCount(), 20, 1);
}

TEST_F(ParticleTest, MovesInTheSpaceThatWasChosen) {
  settings.shape = ParticleShape::Point;
  settings.startSpeed = 2;
  settings.startLifetime = 9;
  for (const ParticleSpace space : {ParticleSpace::Local, ParticleSpace::World}) {
    settings.space = space;
    system.stopAndClear();
    system.object().setPose({5, 0, 0}, fromEuler({0, 90, 0}));
    system.emit(1);
    system.simulate(1);
    const Vec3 place = system.simulation().particles()[0].position;
    // Speed 2 for one second goes 2 along z. The turn by 90 degrees makes that x in the world, and
    // 5 + 2 = 7; local places don't contain the pose.
    const Vec3 wanted = space == ParticleSpace::Local ? Vec3(0, 0, 2) : Vec3(7, 0, 0);
    EXPECT_LT(glm::distance(place, wanted), 0.01f) << place.x << " " << place.z;
  }
}

TEST(ParticleValue, ScalesNumbersAndNeverKeys) {
  ParticleValue value(2, 4);
  EXPECT_EQ(value.at(0, 0.5f), 3);
  EXPECT_EQ(value.scaled(2).at(0, 1), 8);
  value.mode = ParticleValue::OneCurve;
  value.curveMax = Curve::lines({{0, 1}, {1, 3}});
  // The first argument is the place on the curve, where the line ends at 3, and twice 3 is 6. The
  // factor is kept beside the curve, whose keys stay equal.
  EXPECT_EQ(value.scaled(2).at(1, 0), 6);
  EXPECT_EQ(value.scaled(2).curveMax, value.curveMax);
}

}  // namespace
}  // namespace engine
