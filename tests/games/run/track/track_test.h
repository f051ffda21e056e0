#pragma once

#include <gtest/gtest.h>

#include <string>

#include "engine/scene/world.h"
#include "tests/games/run/test_match.h"

// Tracks without a real runner on them: somebody who only goes where a test sends him.
namespace client {

struct Passer : RunnerBase {
  IFloat GetVelocityX() const override { return speed; }
  bool IsReady() const override { return ready; }
  void place(IVector2 to) {
    m_vPosition = to.ToIVector3();
    m_vCenter = to;
  }
  void pace(float blocks) { m_fBlockSpeedMultiplier = m_fBlockGravityMultiplier = IFloat::Create(blocks); }
  void setMine(bool mine) { m_bIsMyPlayer = mine; }
  static void describe(engine::Description&) {}

  IFloat speed;  // a second
  bool ready = false;
};

class TrackTest : public testing::Test {
 protected:
  TrackTest();
  ~TrackTest() override;

  // A template, with more of what it consists of
  void block(const std::string& name, const std::string& fields, const std::string& components = "", int most = 100);
  RunBlock& put(const std::string& name, float x, float y, float turn = 0);  // touched from the next frame on

  void frame();  // everybody runs
  void frames(int count) {
    for (int i = 0; i < count; ++i) frame();
  }

  engine::World world{engine::Clock::Source::Manual};
  RunTables tables;
  RunTestMatch* match = nullptr;
  Passer* runner = nullptr;
};

}  // namespace client
