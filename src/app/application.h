#pragma once

#include <memory>
#include <string>

#include "app/launch_options.h"
#include "engine/core/clock.h"
#include "engine/device/device_script.h"

namespace engine {
class DeviceStage;
struct Image;
class Input;
class Window;
class World;
}  // namespace engine

namespace client {

// The whole client: makes all services, connects them and runs the frames.
class Application {
 public:
  struct Setup {
    LaunchOptions options{};
    std::string content;       // folder that the content maker filled
    std::string serverInfo{};  // address of the folder with the server information
    std::string files{};       // for settings and caches; empty: the user's usual places
    bool window = true;        // none: everything runs, nothing is drawn
    bool sound = true;
    engine::Clock::Source clock = engine::Clock::Source::System;
    engine::DeviceScript device{};  // how the services of a phone behave
  };

  explicit Application(const Setup& setup);
  ~Application();

  bool running() const;
  void frame();               // as long as the clock says
  void frame(float seconds);  // for tests
  // Until the player quits or the time is over; false where the picture that was asked for can't be written.
  bool run();

  engine::World& world();
  engine::Input& input();
  engine::DeviceStage& device();
  void resize(int width, int height);  // the window, as players do
  engine::Image capture() const;       // an empty picture without a window

 private:
  struct Parts;
  std::unique_ptr<Parts> parts_;
};

}  // namespace client
