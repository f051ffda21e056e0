/*
 * Runs a script line by line against local servers and an offscreen client, and stops at the first
 * step that fails. The verbs start, servers and opened are handled here; other lines go to the
 * robot that drives the current client. Servers exist from the constructor on, client and robot
 * only after a start, so opened needs a start before it. Each start replaces both but keeps the
 * folder.
 */
#include "tests/play_through/story.h"

#include <algorithm>
#include <utility>

#include "engine/core/text.h"
#include "engine/data/json.h"
#include "engine/device/stand_ins.h"
#include "engine/files/files.h"
#include "engine/scene/description.h"

namespace client {

Story::Story(const std::string& folder, std::string pictures) : folder_(folder), pictures_(std::move(pictures)) {
  engine::removeFolder(folder_);
  engine::createFolder(folder_);
  openServers();
}

// Members go in reverse order of declaration: the robot, the client it was built on, then the
// servers.
Story::~Story() = default;

std::string Story::play(std::string_view script) {
  int number = 0;
  for (const std::string_view line : engine::split(script, '\n')) {
    ++number;
    const std::string_view step = engine::trim(line);
    // A step of one word has no space and find gives npos; capped to the size, the whole step
    // becomes the verb and the words stay empty.
    const std::size_t end = std::min(step.find(' '), step.size());
    const std::string verb(step.substr(0, end)), words(engine::trim(step.substr(end)));
    std::string fault;
    if (verb == "start") {
      if (!start(words)) fault = "this isn't a device";
    } else if (verb == "servers") {
      if (!order(words)) fault = "the servers don't know this";
    } else if (verb == "opened") {
      if (!opened(words)) fault = "it opened \"" + client_->device().openAddress + "\"";
    } else if (robot_) {
      // Until the first start there is no robot, and lines with other verbs are passed over.
      fault = robot_->play(step);
    }
    if (!fault.empty()) return "line " + std::to_string(number) + ", " + std::string(step) + ": " + fault;
  }
  return {};
}

bool Story::start(const std::string& device) {
  // The robot was built on the client, so it goes first. Both go before the next client gets the
  // same folder.
  robot_.reset();
  client_.reset();
  engine::DeviceScript script;
  engine::JsonDocument description;
  if (!device.empty()) {
    if (!description.parse(device)) return false;
    engine::readJson(script, description.root(), "device");
  }
  client_ = std::make_unique<Application>(Application::Setup{.options = {.offscreen = true},
                                                             .content = CLIENT_CONTENT,
                                                             .serverInfo = address_,
                                                             .files = folder_ + "/client",
                                                             .window = !pictures_.empty(),
                                                             .sound = false,
                                                             .clock = engine::Clock::Source::Manual,
                                                             .device = script});
  robot_ = std::make_unique<robot::Robot>(*client_, pictures_);
  return true;
}

bool Story::order(const std::string& words) {
  if (words == "down") {
    servers_.reset();
    return true;
  }
  if (words == "up") {
    openServers();
    return servers_->running();
  }
  return servers_->command(words) == "ok";
}

bool Story::opened(const std::string& address) const {
  return robot_->waitFor([&] { return client_->device().openAddress.find(address) != std::string::npos; });
}

void Story::openServers() {
  servers_ = std::make_unique<peers::LocalServers>(
      peers::LocalServers::Setup{.content = CLIENT_CONTENT, .file = folder_ + "/accounts.db", .ports = ports_});
  // The first opening asks for free ports. Keeping those it got lets a later one ask for them
  // again, so that a running client can find the servers at the address it knows.
  ports_ = servers_->ports();
  address_ = servers_->serverInfo();
}

}  // namespace client
