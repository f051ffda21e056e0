/*
 * Plays one side of a match in an offscreen application and reports the result as the exit code,
 * so two such processes make up a match. main registers the game class, sets the role and the
 * relay port, and then lets an Evening run frames until its conditions hold or time runs out. The
 * creator plays for a while and disconnects; the joiner waits for that and goes on alone. Both
 * leave a picture in the given folder.
 */
#include <chrono>
#include <cstdlib>
#include <functional>
#include <iostream>
#include <string>
#include <thread>

#include "app/application.h"
#include "engine/files/files.h"
#include "engine/graphics/image.h"
#include "engine/input/input.h"
#include "engine/relay/relay_client.h"
#include "engine/scene/class_info.h"
#include "engine/scene/tree_reader.h"
#include "engine/scene/world.h"
#include "lockstep/play/pad_root.h"
#include "lockstep/play/relay_manager.h"
#include "tests/lockstep/duel/game/duel_game.h"
#include "tests/lockstep/duel/play/hands.h"

using namespace client;

namespace {

// One player's evening: waits for the friend, plays, and leaves first or goes on alone.
class Evening {
 public:
  explicit Evening(const std::string& folder)
      : folder_(folder),
        application_({.options = {.offscreen = true, .width = 800, .height = 450, .scene = "duel"},
                      .content = CLIENT_CONTENT,
                      .files = folder}) {
    application_.input().setTouchDevice(true);
    PadRoot::SetUseAnalogStick(true);
    // The scene's name picks the JSON file. A missing file or one that can't be read into the
    // world gives false.
    application_.world().setSceneBuilder([](engine::World& world, const std::string& name) {
      const auto text = engine::readFile(std::string(CLIENT_ROOT "/tests/lockstep/duel/game/") + name + ".json");
      return text && engine::readScene(world, *text, name);
    });
  }

  engine::World& world() { return application_.world(); }

  bool play(bool leavesFirst) {
    // game() is null until the scene has loaded, so it is tested first.
    if (!waitFor([this] { return game() && game()->IsPlaying(); })) return fail("The friend didn't come");
    if (!leavesFirst) {
      // The first one may take 180 seconds on a busy machine.
      if (!playFor(200, [this] { return !game()->IsPlaying(); })) return fail("The friend never left");
      // IsPlaying also turns false when the match itself stops, and only IsAlone tells that from
      // the friend's leaving.
      if (!game()->IsAlone()) return fail("The game has ended");
      // This condition never holds, so the hands play on for the full four seconds.
      playFor(4, [] { return false; });
      picture("alone");
      return true;
    }
    const double begin = world().clock().preciseTime();
    // Both have to be reached: 16 seconds, and enough frames for the hands to go through their
    // presses.
    playFor(60, [&] { return world().clock().preciseTime() > begin + 16 && hands_.HaveDoneAll(); });
    picture("together");
    hands_.Rest();
    const auto now = world().clock().preciseTime();
    // Another 1.5 seconds of frames take in the lifted thumbs before the connection ends.
    waitFor([this, now] { return world().clock().preciseTime() > now + 1.5; });
    RelayManager::Instance()->DisConnectRelay();
    return waitFor([] { return !RelayManager::ms_bTryDisconnect; }) || fail("The disconnection didn't end");
  }

 private:
  DuelGame* game() { return world().findFirst<DuelGame>(); }

  void frame() {
    application_.frame();
    std::this_thread::sleep_for(std::chrono::milliseconds(2));
  }
  bool waitFor(const std::function<bool()>& condition, double seconds = 60) {
    // The limit goes by real time, so it also ends a wait in which the game's time stands still.
    const double end = world().clock().preciseRealTime() + seconds;
    while (!condition() && world().clock().preciseRealTime() < end) frame();
    // Asked once more after the loop, so a condition that comes true in the last frame still
    // counts.
    return condition();
  }
  bool playFor(double seconds, const std::function<bool()>& condition) {
    // The comma moves the hands before each check and returns only the condition's result.
    return waitFor([&] { return hands_.Move(), condition(); }, seconds);
  }
  void picture(const std::string& name) {
    engine::writeFile(folder_ + "/" + name + ".png", engine::encodePng(application_.capture()));
  }
  static bool fail(const char* why) {
    std::cerr << why << "\n";
    return false;
  }

  std::string folder_;
  Application application_;
  // Takes a reference to application_, so it has to be declared after it.
  Hands hands_{application_};
};

}  // namespace

int main(int argc, char** argv) {
  if (argc < 4) {
    std::cerr << "Usage: lockstep_duel create|join PORT FOLDER\n";
    return 2;
  }
  // Comes before the scene is read, which has to find DuelGame by its registration.
  engine::registerClasses<DuelGame>();
  const bool creates = std::string(argv[1]) == "create";
  DuelGame::ms_eMeeting = creates ? DuelGame::eMeeting::Creates : DuelGame::eMeeting::Joins;
  Evening evening(argv[3]);
  // Set before the first frame, since the game connects once its scene runs.
  engine::RelayClient::of(evening.world()).settings.port = std::atoi(argv[2]);
  return evening.play(creates) ? 0 : 1;
}
