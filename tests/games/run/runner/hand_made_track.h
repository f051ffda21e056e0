#pragma once

#include <gtest/gtest.h>

#include <array>
#include <map>
#include <string>
#include <utility>
#include <vector>

#include "engine/scene/world.h"
#include "tests/games/run/test_match.h"
#include "tests/until.h"

// Real runners on tracks made by hand: even ground, with gaps and blocks where a test puts them.
namespace client {

using Skill = eRunCommonSkillID;
using PlayerState = RunPlayer::ePlayerState;

struct RunnerTest : testing::Test {
  RunnerTest();
  ~RunnerTest() override;

  // Before the first runner comes: what is special about Zunder, Tobbel and so on.
  void heroes(const std::vector<std::string>& fields);
  void heroSkills(const std::string& rows) { heroes({R"("skill": [)" + rows + "]"}); }
  void gap(int from, int to) { gaps.emplace_back(from, to); }  // multiples of 4

  struct Who {
    eHeroDefine hero = eHeroDefine::Zunder;
    ReadyParams readyItems{};
    RunPlayer::Start start{};
  };
  RunPlayer& runner(const Who& who);  // one more; runs from the next frame on
  RunPlayer& runner() { return runner({}); }
  RunBlock& put(const char* block, float x, float y, RunPlayer* owner = nullptr);  // none: the first one's

  void frame();
  void frames(int count) {
    for (int i = 0; i < count; ++i) frame();
  }
  void seconds(float time) { frames(static_cast<int>(time * 50)); }
  template <class Condition>
  bool until(Condition condition, float time) {
    return happensWithin(time, 1 / 50.0f, condition, [this] { frame(); });
  }
  bool becomes(const RunPlayer& who, PlayerState state, float time = 5) {
    return until([&] { return who.GetState() == state; }, time);
  }
  std::size_t count(const char* block) const;  // of the present ones

  engine::World world{engine::Clock::Source::Manual};
  RunTables tables;
  RunTestMatch* match = nullptr;
  std::vector<RunPlayer*> party;

 private:
  void layGround(RunPlayer& who, int& next);

  std::vector<std::pair<int, int>> gaps;
  std::map<RunPlayer*, int> ground;  // laid up to there
};

inline float x(const RunPlayer& who) { return who.GetPosition().X.AsFloat(); }
inline float y(const RunPlayer& who) { return who.GetPosition().Y.AsFloat(); }
inline float hp(const RunPlayer& who) { return who.GetHP().AsFloat(); }

}  // namespace client
