#include "tests/robot/play/client_main.h"

#include <unistd.h>

#include <cstdlib>
#include <string>

#include "docs/example/greeting_window.h"
#include "engine/data/json.h"
#include "engine/relay/relay_client.h"
#include "engine/render/render_system.h"
#include "engine/scene/class_info.h"
#include "engine/scene/description.h"
#include "lobby/common_game_manager_util.h"
#include "tests/robot/play/client_line.h"
#include "tests/robot/play/device_line.h"
#include "tests/robot/robot.h"

namespace robot {
namespace {

using Silence = ClientLine::Silence;

struct Stopped {};

// What the lobby's own screens are tried with. Nothing is played in it.
constexpr client::MiniGame kSampleGame{
    .strScene = "TestBed",
    .GetReadyItemDesc = [](int item, int level) { return std::to_string(item) + " at level " + std::to_string(level); },
    .GetScore = [] { return std::int64_t{1500}; },
    .GetHeroType = [] { return client::eHeroDefine::Korrin; }};

// Shares its time with the other clients of the script.
class SharingRobot : public Robot {
 public:
  SharingRobot(client::Application& application, const std::string& pictures, const ClientLine& line)
      : Robot(application, pictures), line_(line) {}

  void frame() override {
    line_.tell(kFrameWord);
    Robot::frame();
    const auto answer = line_.hear(Silence::Allowed);
    if (!answer) _exit(EXIT_FAILURE);  // the script's process is gone
    if (*answer == kStopWord) throw Stopped();
  }

 private:
  const ClientLine& line_;
};

std::string follow(Robot& robot, const std::string& step) {
  if (step == "line off" || step == "line on") {
    cutDeviceLine(step == "line off");
    return {};
  }
  try {
    return robot.perform(step);
  } catch (const Stopped&) {
    return "stopped";
  }
}

std::string done(const std::string& fault = {}) { return kDone + fault; }

}  // namespace

int runClient(std::span<const char* const> words) {
  const ClientLine line(kLineHandle);
  const std::string pictures = words[3];
  std::string fault;
  const auto options = client::parseLaunchOptions(words.subspan(5), fault);
  engine::JsonDocument device;
  if (options && !device.parse(words[4])) fault = "this isn't a device: " + device.error();
  if (!fault.empty()) {
    line.tell(done(fault));
    return EXIT_FAILURE;
  }
  client::Application::Setup setup{.options = *options,
                                   .content = CLIENT_CONTENT,
                                   .serverInfo = words[0],
                                   .files = words[2],
                                   .window = !pictures.empty() || !options->offscreen,
                                   .sound = !options->offscreen,
                                   .clock = engine::Clock::Source::Manual};
  engine::readJson(setup.device, device.root(), "device");
  engine::registerClasses<client::GreetingWindow>();
  client::CommonGameManagerUtil::Enter(
      kSampleGame, {client::eGameDefine::Shooting, client::eGameDefine::Run_Season, client::eGameDefine::Block});
  client::Application application(setup);
  engine::RelayClient::of(application.world()).settings.port = std::atoi(words[1]);
  engine::RenderSystem::drawsScreen = !options->offscreen;  // but for the pictures
  SharingRobot robot(application, pictures, line);
  line.tell(done());
  while (const auto message = line.hear(Silence::Allowed)) {
    if (*message == kLeaveWord) return EXIT_SUCCESS;
    if (*message == kFrameWord) robot.Robot::frame();
    line.tell(done(*message == kFrameWord ? "" : follow(robot, *message)));
  }
  return EXIT_FAILURE;
}

}  // namespace robot
