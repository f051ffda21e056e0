/*
 * Runs one client of a script as a process: it sets up the application from the command words and
 * then answers steps that come over a ClientLine. follow() performs a step with SharingRobot,
 * whose frame() halts after each frame until the script's process lets it go on. A message ends
 * with one answer from done(), apart from kLeaveWord, which leaves with success; a broken line
 * leaves with failure.
 */
#include "tests/robot/play/client_main.h"

#include <unistd.h>

#include <cstdlib>
#include <cstring>
#include <optional>
#include <string>
#include <utility>

#include "docs/example/greeting_window.h"
#include "engine/core/clock.h"
#include "engine/core/text.h"
#include "engine/data/json.h"
#include "engine/files/files.h"
#include "engine/relay/relay_client.h"
#include "engine/render/render_system.h"
#include "engine/scene/class_info.h"
#include "engine/scene/description.h"
#include "engine/scene/tree_reader.h"
#include "engine/scene/world.h"
#include "lobby/common_game_manager_util.h"
#include "net/web/recv_global_data.h"
#include "peers/entry/room_game_entry.h"
#include "tables/table_source.h"
#include "tests/lockstep/duel/game/duel_game.h"
#include "tests/robot/play/client_line.h"
#include "tests/robot/play/device_line.h"
#include "tests/robot/robot.h"

namespace robot {
namespace {

using Silence = ClientLine::Silence;

// Thrown by frame() to leave a step from any depth; follow() turns it into an answer.
struct Stopped {};

// The duel stands with the tests, all others where the client looks for them.
bool buildScene(engine::World& world, const std::string& name) {
  const std::string folder = name == client::DuelGame::kRow.strScene ? CLIENT_ROOT "/tests/lockstep/duel/game/"
                                                                     : CLIENT_CONTENT "/builtin/scenes/";
  const auto text = engine::readFile(folder + name + ".json");
  return text && engine::readScene(world, *text, name);
}

// Tables in a folder of the tests stand before the client's own.
class OtherTables : public client::TableSource {
 public:
  OtherTables(std::string folder, client::TableSource& others) : folder_(std::move(folder)), others_(others) {}

  std::optional<std::string> LoadBundleText(const std::string& bundle, const std::string& asset) override {
    // JSON goes before XML, and a table found as neither is asked from the others; an empty folder
    // goes straight to them.
    for (const char* kind : {".json", ".xml"}) {
      if (folder_.empty()) break;
      if (const auto text = engine::readFile(CLIENT_ROOT "/" + folder_ + "/" + asset + kind)) return text;
    }
    return others_.LoadBundleText(bundle, asset);
  }
  std::optional<std::string> LoadBuiltInText(const std::string& path) override { return others_.LoadBuiltInText(path); }

 private:
  std::string folder_;
  // Only referred to, so it has to outlive this object.
  client::TableSource& others_;
};

// Shares its time with the other clients of the script.
class SharingRobot : public Robot {
 public:
  SharingRobot(client::Application& application, const std::string& pictures, const ClientLine& line)
      : Robot(application, pictures), line_(line) {}

  void frame() override {
    // Announced before the own frame, so that other clients can do theirs meanwhile. The answer is
    // awaited after it, so a stop never cuts a frame in half.
    line_.tell(kFrameWord);
    Robot::frame();
    const auto answer = line_.hear(Silence::Allowed);
    if (!answer) _exit(EXIT_FAILURE);  // the script's process is gone
    if (*answer == kStopWord) throw Stopped();
  }

 private:
  const ClientLine& line_;
};

// What the client knows of the servers' time moves on, too.
void setDate(engine::DateTime date) {
  engine::Clock::current().setUtcNow(date);
  engine::JsonDocument now;
  // The server time is taken from JSON, so the date is put in quotes and parsed; if that fails,
  // only the clock has changed.
  if (now.parse('"' + date.format() + '"')) client::RecvGlobalData::Instance().SetServerTime(now.root());
}

std::string follow(Robot& robot, const std::string& step) {
  if (step == "line off" || step == "line on") {
    cutDeviceLine(step == "line off");
    return {};
  }
  if (step.starts_with(kDateWord)) {
    // A number that can't be read counts as 0.
    const auto date = engine::parseInt(std::string_view(step).substr(std::strlen(kDateWord)));
    setDate({date.value_or(0)});
    return {};
  }
  try {
    return robot.perform(step);
  } catch (const Stopped&) {
    return "stopped";
  }
}

// Success is = alone and a stopped step =stopped. So an answer is never empty, which hear() would
// take for the other side's end.
std::string done(const std::string& fault = {}) { return kDone + fault; }

}  // namespace

int runClient(std::span<const char* const> words) {
  const ClientLine line(kLineHandle);
  const std::string pictures = words[3];
  std::string fault;
  // Five words have to stand before the options. parseLaunchOptions() has to name a fault when it
  // returns nothing, for options are used below without another check.
  const auto options = client::parseLaunchOptions(words.subspan(5), fault);
  engine::JsonDocument device;
  if (options && !device.parse(words[4])) fault = "this isn't a device: " + device.error();
  if (!fault.empty()) {
    line.tell(done(fault));
    return EXIT_FAILURE;
  }
  // Offscreen with a folder for pictures, there is a window but no sound, and drawsScreen is false
  // below.
  client::Application::Setup setup{.options = *options,
                                   .content = CLIENT_CONTENT,
                                   .serverInfo = words[0],
                                   .files = words[2],
                                   .window = !pictures.empty() || !options->offscreen,
                                   .sound = !options->offscreen,
                                   .clock = engine::Clock::Source::Manual};
  engine::readJson(setup.device, device.root(), "device");
  engine::registerClasses<client::GreetingWindow, client::DuelGame>();
  client::Application application(setup);
  if (device.root()["duel"].asBool()) {
    client::CommonGameManagerUtil::Enter(client::DuelGame::kRow, {client::eGameDefine::Shooting});
  }
  // TableSource::current() is asked before tables exists, so others_ is the source that was there
  // before.
  const OtherTables tables(std::string(device.root()["tables"].asText()), client::TableSource::current());
  application.world().setSceneBuilder(buildScene);
  engine::RelayClient::of(application.world()).settings.port = std::atoi(words[1]);
  peers::tellRoomGames(application.world(), words[0]);
  engine::RenderSystem::drawsScreen = !options->offscreen;  // but for the pictures
  SharingRobot robot(application, pictures, line);
  if (device.root()["fast"].asBool()) robot.screenFrames = 2;
  // An answer without a step, once everything is set up.
  line.tell(done());
  while (const auto message = line.hear(Silence::Allowed)) {
    if (*message == kLeaveWord) return EXIT_SUCCESS;
    // The base class's frame: the override would announce it and wait for an answer, while here
    // the script's process asked for the frame and gets done() after it.
    if (*message == kFrameWord) robot.Robot::frame();
    line.tell(done(*message == kFrameWord ? "" : follow(robot, *message)));
  }
  return EXIT_FAILURE;
}

}  // namespace robot
