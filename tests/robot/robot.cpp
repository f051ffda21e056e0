#include "tests/robot/robot.h"

#include <chrono>
#include <thread>

#include "engine/core/text.h"
#include "engine/data/json.h"
#include "engine/device/stand_ins.h"
#include "engine/files/files.h"
#include "engine/graphics/image.h"
#include "engine/graphics/window.h"
#include "engine/input/input.h"
#include "engine/scene/description.h"
#include "engine/scene/world.h"
#include "engine/ui/label.h"
#include "engine/ui/panel.h"
#include "engine/ui/ui_camera.h"

namespace robot {
namespace {

using engine::InputEvent;
using engine::Vec2;

// Words of a line; those in quotes keep the quote before them, so that a text isn't taken for a path.
std::vector<std::string> wordsOf(std::string_view line) {
  std::vector<std::string> words;
  while (!(line = engine::trim(line)).empty()) {
    const bool quoted = line.front() == '"';
    const std::size_t end = quoted ? line.find('"', 1) : line.find(' ');
    words.emplace_back(line.substr(0, end));
    line = end == std::string_view::npos ? std::string_view() : line.substr(end + 1);
  }
  return words;
}

bool isText(const std::string& word) { return word.starts_with('"'); }
std::string textOf(const std::string& word) { return isText(word) ? word.substr(1) : word; }

std::optional<Vec2> screenPlace(const engine::Widget& widget) {
  const engine::UiCamera* camera = engine::UiCamera::forLayer(widget.object().layer());
  if (camera == nullptr || widget.visibleAlpha() < 0.05f) return {};
  const auto corners = widget.worldCorners();
  const engine::Vec3 middle = (corners[0] + corners[2]) * 0.5f;
  if (widget.panel() && !widget.panel()->shows(middle)) return {};
  const Vec2 place(camera->worldToScreen(middle));
  const Vec2 screen = engine::screenSize();
  const bool inside = place.x >= 0 && place.y >= 0 && place.x < screen.x && place.y < screen.y;
  return inside ? std::optional(place) : std::nullopt;
}

}  // namespace

struct Robot::Step {
  std::string_view verb;
  std::size_t words;  // at least
  bool (Robot::*perform)(const Words& words);
};

const Robot::Step Robot::kSteps[] = {
    {"wait", 1, &Robot::wait}, {"gone", 1, &Robot::gone}, {"tap", 1, &Robot::tap}, {"drag", 2, &Robot::drag},
    {"type", 1, &Robot::type}, {"key", 1, &Robot::key},   {"run", 1, &Robot::run}, {"shot", 1, &Robot::shot},
    {"device", 1, &Robot::device},
};

std::string Robot::play(std::string_view script) {
  int number = 0;
  for (const std::string_view line : engine::split(script, '\n')) {
    ++number;
    Words words = wordsOf(line);
    if (words.empty() || words[0].starts_with('#')) continue;
    const std::string place = "line " + std::to_string(number) + ": " + std::string(engine::trim(line));
    const Step* step = nullptr;
    for (const Step& candidate : kSteps) {
      if (candidate.verb == words[0] && words.size() > candidate.words) step = &candidate;
    }
    words.erase(words.begin());
    if (step == nullptr) return place + " (this step isn't known)";
    if (!(this->*step->perform)(words)) {
      shot({"fault"});
      return place + " (scene " + application_.world().activeScene() + ")";
    }
  }
  return {};
}

void Robot::frame() {
  application_.frame(kFrame);
  // Servers answer in their own time.
  std::this_thread::sleep_for(std::chrono::milliseconds(1));
}

// What comes in the usual time costs none. Who waits longer waits more and more in earnest.
void Robot::giveTime(float passed) {
  constexpr float kUsual = 6;
  if (passed > kUsual) std::this_thread::sleep_for(std::chrono::duration<float>((passed - kUsual) * 0.004f));
}

bool Robot::wait(const Words& words) {
  if (words[0] == "scene" && words.size() > 1) {
    return waitFor([&] { return application_.world().activeScene() == words[1]; });
  }
  return waitFor([&] { return place(words[0]).has_value(); });
}

bool Robot::gone(const Words& words) {
  return waitFor([&] { return !place(words[0]); });
}

bool Robot::tap(const Words& words) {
  if (!waitFor([&] { return place(words[0]).has_value(); })) return false;
  const Vec2 there = *place(words[0]);
  finger(there, there, 2);
  return true;
}

bool Robot::drag(const Words& words) {
  const auto from = place(words[0]), to = place(words[1]);
  if (!from || !to) return false;
  finger(*from, *to, 10);
  return true;
}

bool Robot::type(const Words& words) {
  application_.input().add({.type = InputEvent::Type::Text, .text = textOf(words[0])});
  frame();
  return true;
}

bool Robot::key(const Words& words) {
  application_.input().add({.type = InputEvent::Type::KeyDown, .text = words[0]});
  frame();
  application_.input().add({.type = InputEvent::Type::KeyUp, .text = words[0]});
  frame();
  return true;
}

bool Robot::run(const Words& words) {
  const auto seconds = engine::parseFloat(words[0]);
  if (!seconds) return false;
  waitFor([] { return false; }, *seconds);
  return true;
}

bool Robot::device(const Words& words) {
  engine::JsonDocument change;
  if (!change.parse(words[0])) return false;
  engine::readJson(application_.device().script, change.root(), "device");
  return true;
}

bool Robot::shot(const Words& words) {
  if (pictures_.empty()) return true;
  frame();
  return engine::writeFile(pictures_ + "/" + words[0] + ".png", engine::encodePng(application_.capture()));
}

std::optional<Vec2> Robot::place(const std::string& word) const {
  if (isText(word)) return findText(textOf(word));
  const std::vector<std::string_view> numbers = engine::split(word, ',');
  if (numbers.size() == 2) {
    const auto x = engine::parseFloat(numbers[0]), y = engine::parseFloat(numbers[1]);
    if (x && y) return Vec2(*x, *y);
  }
  return findObject(word);
}

std::optional<Vec2> Robot::findText(std::string_view text) const {
  for (const engine::Label* label : application_.world().findAll<engine::Label>()) {
    if (!label->enabled() || label->text().find(text) == std::string::npos) continue;
    if (const auto place = screenPlace(*label)) return place;
  }
  return {};
}

std::optional<Vec2> Robot::findObject(std::string_view path) const {
  for (const engine::Widget* widget : application_.world().findAll<engine::Widget>()) {
    if (!("/" + widget->object().path()).ends_with("/" + std::string(path))) continue;
    if (const auto place = screenPlace(*widget)) return place;
  }
  return {};
}

void Robot::finger(Vec2 from, Vec2 to, int frames) {
  engine::Input& input = application_.input();
  input.setTouchDevice(true);
  input.add({.type = InputEvent::Type::FingerDown, .position = from});
  frame();
  for (int i = 1; i <= frames; ++i) {
    const Vec2 place = from + (to - from) * (static_cast<float>(i) / static_cast<float>(frames));
    input.add({.type = InputEvent::Type::FingerMove, .position = place});
    frame();
  }
  input.add({.type = InputEvent::Type::FingerUp, .position = to});
  frame();
  frame();
}

}  // namespace robot
