/*
 * Lays blocks around a runner who goes only where a test sends him, and steps the match by hand.
 * Blocks are described as JSON and kept as templates in the static pool, from which they are
 * spawned later. In a frame the clock advances first, then the runner moves, then the match
 * simulates, so blocks meet him at his new place.
 */
#include "tests/games/run/track/track_test.h"

#include "engine/scene/class_info.h"
#include "engine/scene/tree_reader.h"
#include "foundation/object_pooling_manager.h"
#include "games/run/classes.h"
#include "games/run/data/run_data_manager.h"

namespace client {

TrackTest::TrackTest() {
  RegisterRunGame();
  engine::registerClasses<RunTestMatch, Passer>();
  FrameTimer::InitFrame();
  FrameTimer::ms_fOneFrameTick = IFloat::MultiStepTick;
  RunTimer::ms_fGameSpeed = IFloat::iOne;
  tables.texts["RunGlobal"] = "{}";
  match = world.create("Match")->add<RunTestMatch>();
  runner = world.create("Runner")->add<Passer>();
}

TrackTest::~TrackTest() {
  // Both are static and would reach into the next test. The world is still there at this point,
  // since members are destroyed after this body.
  ObjectPoolingManager::ClearPool();
  RunDataManager::SetInstance(nullptr);
}

void TrackTest::block(const std::string& name, const std::string& fields, const std::string& components, int most) {
  const std::string text = R"({"name": ")" + name + R"(", "RunBlock": {)" + fields + "}" +
                           (components.empty() ? "" : ", " + components) + "}";
  ObjectPoolingManager::CreatePool(*engine::readTemplate(world, text, name), 0, most);
}

RunBlock& TrackTest::put(const std::string& name, float x, float y, float turn) {
  RunBlock* made = RunUtil::SpawnBlock(name, IVector3::Create(x, y, 0), IFloat::Create(turn), nullptr, runner);
  match->Simulate();
  return *made;
}

void TrackTest::frame() {
  FrameTimer::UpdateFrame();
  IVector2 place = runner->GetPosition().ToIVector2();
  place.X += runner->speed * RunTimer::ms_fOneFrameTick();
  runner->place(place);
  match->Simulate();
}

}  // namespace client
