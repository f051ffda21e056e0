/*
 * Lets two client processes play a match through a relay server inside the test, then compares the
 * logs they leave. The server has to listen before the clients start, as they are given its port.
 * Both clients must have ended before their logs are read.
 */
#include <gtest/gtest.h>
#include <spawn.h>
#include <sys/wait.h>

#include <cstdlib>
#include <fstream>
#include <future>
#include <set>
#include <string>

#include "engine/files/files.h"
#include "engine/net/io_thread.h"
#include "lockstep/action_generator.h"
#include "lockstep/lockstep_simulator.h"
#include "lockstep/match_log.h"
#include "lockstep/player_base.h"
#include "peers/relay/relay_server.h"
#include "tests/own_folder.h"

extern char** environ;

namespace client {
namespace {

// A client in a process of its own. Set CLIENT_PICTURES to a folder to look at the screens, too.
class Player {
 public:
  Player(std::string role, int port) {
    const char* pictures = std::getenv("CLIENT_PICTURES");
    folder = (pictures ? pictures : own_.path) + "/duel_" + role;
    // A log left from an earlier run would otherwise pass for this one's.
    engine::removeFolder(folder);
    engine::createFolder(folder);
    std::string program = DUEL_PROGRAM, number = std::to_string(port);
    // The new process takes its arguments as writable text with a null pointer at the end, so the
    // strings are held in variables until it is started.
    char* const words[] = {program.data(), role.data(), number.data(), folder.data(), nullptr};
    EXPECT_EQ(posix_spawn(&process_, program.c_str(), nullptr, nullptr, words, environ), 0);
  }
  int wait() const {
    int state = -1;
    waitpid(process_, &state, 0);
    // This is the raw state from the system, which is zero only after a normal exit with code
    // zero; a crash gives another value.
    return state;
  }

  std::string folder;

 private:
  const OwnFolder own_;
  pid_t process_ = -1;
};

std::ifstream logOf(const Player& player) { return std::ifstream(player.folder + "/data/Logs/match.log"); }

// Notes which of a player's inputs arrive. How they are merged on their way depends on how many frames a busy machine
// manages.
struct Witness : PlayerBase, LockStepSimulator {
  std::set<std::string> inputs;

  explicit Witness(std::istream& log) {
    ActionGenerator generator;
    for (std::string word; log >> word;) {
      if (word == "bundle" && log >> word) generator.GenActions(ReadLoggedBundle(word))->ProcessAction(this, this);
    }
  }
  void Simulate() override {}
  void Action_JoyStickAngle(IFloat) override { inputs.insert("stick"); }
  void Action_JoyStickStop() override { inputs.insert("stop"); }
  void Action_AButton() override { inputs.insert("A"); }
  void Action_AButtonPress() override { inputs.insert("A held"); }
  void Action_AButtonRelease() override { inputs.insert("A up"); }
  void Action_BButton() override { inputs.insert("B"); }
  void Action_BButtonPress() override { inputs.insert("B held"); }
  void Action_BButtonRelease() override { inputs.insert("B up"); }
  void Action_CButton() override { inputs.insert("C"); }
  void UseReadyItem(int, int, bool) override { inputs.insert("item"); }
  void GameOverContinue(int) override { inputs.insert("continue"); }
};

TEST(Duel, TwoClientsPlayTogetherAndOneGoesOnAlone) {
  const auto thread = std::make_shared<engine::IoThread>();
  std::promise<peers::RelayServer*> made;
  thread->post([&] {
    // Port 0 lets the system choose a free one. The server is made on the network thread, and the
    // promise hands it over once it is ready.
    auto* server = new peers::RelayServer(thread, 0);
    // Late and uneven messages make the clients prove that they stay in step.
    server->command("delay 60");
    server->command("jitter 40");
    made.set_value(server);
  });
  const std::unique_ptr<peers::RelayServer> server(made.get_future().get());
  const Player first("create", server->port()), second("join", server->port());
  EXPECT_EQ(first.wait(), 0);
  EXPECT_EQ(second.wait(), 0);
  // The thread stops first, so nothing uses the server any more when it is destroyed at the end.
  thread->stop();

  std::ifstream log = logOf(first), otherLog = logOf(second);
  EXPECT_EQ(FindFirstDifference(log, otherLog), std::nullopt);
  // The comparison has read the other stream, so the log is opened anew.
  std::ifstream again = logOf(second);
  // Eleven is the number of different inputs that Witness can note, so each of them must have
  // arrived at least once.
  EXPECT_EQ(Witness(again).inputs.size(), 11u);
}

}  // namespace
}  // namespace client
