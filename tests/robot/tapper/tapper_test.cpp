/*
 * Lets a Tapper loose on a guest in the village, in the lobby and at home, for a rich and a poor
 * player each. play() signs in, goes to where the test begins, and then either replays one script
 * or plays rounds until one fails or the player has signed out. Meanwhile the log sink gathers
 * error lines, which count as a fault just as a round's own do.
 */
#include "tests/robot/tapper/tapper.h"

#include <gtest/gtest.h>

#include <cstdlib>
#include <string>
#include <string_view>

#include "engine/core/log.h"
#include "engine/core/text.h"
#include "engine/files/files.h"
#include "engine/render/render_system.h"

namespace robot {
namespace {

// The usual number also stands in where the variable is set but can't be read as a number.
int wish(const char* name, int usual) {
  const char* wanted = std::getenv(name);
  return wanted ? static_cast<int>(engine::parseInt(wanted).value_or(usual)) : usual;
}

// By hand: TAPPER_NUMBER=7 TAPPER_ROUNDS=100 plays on and on, TAPPER_SCRIPT=FILE a round that went wrong.
class TapperTest : public testing::TestWithParam<const char*> {
 protected:
  TapperTest() {
    engine::setLogSink([this](engine::LogLevel level, std::string_view line) {
      if (level == engine::LogLevel::Error) errors_.append(line).append("\n");
    });
  }
  // The sink holds this, so it has to go before errors_ does.
  ~TapperTest() override { engine::setLogSink({}); }

  void play(const char* way) {
    PlayedClient client(testing::TempDir() + "tapper_" + GetParam() + std::to_string(wish("TAPPER_NUMBER", 1)),
                        GetParam());
    engine::RenderSystem::drawsScreen = false;  // but for the pictures
    ASSERT_EQ(client.player.play("tap \"Play as guest\"\ntap \"Yes\"\nwait scene Lobby\nwait \"My room\"\nrun 0.7\n"),
              "");
    ASSERT_EQ(client.player.play(way), "");
    Tapper tapper(client, static_cast<unsigned>(wish("TAPPER_NUMBER", 1)));
    if (const char* script = std::getenv("TAPPER_SCRIPT")) {
      ASSERT_EQ(tapper.replay(engine::readFile(script).value_or("")), "");
      return;
    }
    for (int i = 0; i < wish("TAPPER_ROUNDS", 2) && tapper.isIn(); ++i) {
      const std::string fault = tapper.play(wish("TAPPER_TAPS", 25));
      // errors_ gathers from the constructor on and isn't emptied, so an error logged while
      // signing in fails the first round.
      ASSERT_EQ(fault + errors_, "") << "in round " << i << " after\n" << tapper.script();
    }
  }

 private:
  std::string errors_;
};

TEST_P(TapperTest, InTheVillage) { play("stage 0\nwait scene Village\nrun 1.5"); }
TEST_P(TapperTest, InTheLobby) { play(""); }
TEST_P(TapperTest, AtHome) { play("tap \"My room\"\nrun 0.3\ntap \"My room\"\nwait scene MyRoom\nrun 1"); }

INSTANTIATE_TEST_SUITE_P(Players, TapperTest, testing::Values("rich", "poor"),
                         [](const auto& info) { return std::string(info.param); });

}  // namespace
}  // namespace robot
