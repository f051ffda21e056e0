/*
 * Carries out the lines of a script on a client application in this process, with touches and keys
 * as a player would. play() passes each line to perform(), which cuts it into words, finds the
 * verb in kSteps and calls its method with the words after it; false from there becomes the fault
 * that ends the script. Steps find things by place(), touch them through hands_ and let time pass
 * through frame(), which hands_ has as a callback. Players that a step has switched on, such as
 * cards_ and foes_, act at the start of frame(), before the application does.
 */
#include "tests/robot/robot.h"

#include <algorithm>
#include <chrono>
#include <glm/geometric.hpp>
#include <memory>
#include <optional>
#include <thread>
#include <utility>

#include "engine/core/text.h"
#include "engine/data/json.h"
#include "engine/device/stand_ins.h"
#include "engine/files/files.h"
#include "engine/graphics/image.h"
#include "engine/render/render_system.h"
#include "engine/scene/description.h"
#include "engine/scene/templates.h"
#include "engine/scene/tree_reader.h"
#include "engine/scene/world.h"
#include "engine/ui/ui_root.h"
#include "tests/robot/bag_steps.h"
#include "tests/robot/village_steps.h"
#include "tests/robot/window_steps.h"

namespace robot {
namespace {

using engine::Vec2;

constexpr int kTapFrames = 2;
constexpr int kDragFrames = 10;

// Words of a line; those in quotes keep the quote before them, so that a text isn't taken for a path.
std::vector<std::string> wordsOf(std::string_view line) {
  std::vector<std::string> words;
  while (!(line = engine::trim(line)).empty()) {
    const bool quoted = line.front() == '"';
    // The line tap "Play now" Menu gives tap, "Play now and Menu: the search begins behind the
    // opening quote, and the closing one is dropped. Without a closing quote the word runs to the
    // line's end.
    const std::size_t end = quoted ? line.find('"', 1) : line.find(' ');
    words.emplace_back(line.substr(0, end));
    line = end == std::string_view::npos ? std::string_view() : line.substr(end + 1);
  }
  return words;
}

std::string textOf(const std::string& word) { return word.starts_with('"') ? word.substr(1) : word; }

}  // namespace

struct Robot::Step {
  std::string_view verb;
  std::size_t words;  // at least
  bool (Robot::*perform)(const Words& words);
  bool asks = false;  // a question: its failure is an answer, so no picture is taken
};

// The methods read as many words as their row promises without looking at the size: pinch uses
// words[2], so its row says 3. Further words are passed on, and some methods use them.
const Robot::Step Robot::kSteps[] = {
    {"wait", 1, &Robot::wait},   {"gone", 1, &Robot::gone},       {"tap", 1, &Robot::tap},
    {"drag", 2, &Robot::drag},   {"pinch", 3, &Robot::pinch},     {"hold", 1, &Robot::hold},
    {"slide", 2, &Robot::slide}, {"release", 1, &Robot::release}, {"type", 1, &Robot::type},
    {"key", 1, &Robot::key},     {"keydown", 1, &Robot::keyDown}, {"keyup", 1, &Robot::keyUp},
    {"run", 1, &Robot::run},     {"device", 1, &Robot::device},   {"opened", 1, &Robot::opened},
    {"shot", 1, &Robot::shot},   {"pitch", 3, &Robot::pitch},     {"wear", 1, &Robot::wear},
    {"walk", 1, &Robot::walk},   {"at", 2, &Robot::at},           {"stage", 1, &Robot::stage},
    {"show", 1, &Robot::show},   {"window", 1, &Robot::window},   {"poke", 1, &Robot::poke, true},
    {"in", 1, &Robot::in, true}, {"cards", 1, &Robot::cards},     {"balls", 1, &Robot::balls},
    {"foes", 1, &Robot::foes},   {"fish", 1, &Robot::fish},       {"runs", 1, &Robot::runs},
    {"go", 1, &Robot::go},       {"look", 1, &Robot::look},       {"dig", 1, &Robot::dig},
    {"build", 1, &Robot::build}, {"block", 2, &Robot::block},     {"seek", 1, &Robot::seek},
    {"reach", 2, &Robot::reach}, {"aside", 1, &Robot::aside},     {"screen", 2, &Robot::screen},
};

Robot::Robot(client::Application& application, std::string pictures)
    : application_(application),
      pictures_(std::move(pictures)),
      hands_(application.input(), [this] { frame(); }),
      land_(application.world(), hands_) {}

std::string Robot::play(std::string_view script) {
  int number = 0;
  for (const std::string_view line : engine::split(script, '\n')) {
    ++number;
    const std::string fault = perform(line);
    if (!fault.empty()) return "line " + std::to_string(number) + ": " + std::string(engine::trim(line)) + ": " + fault;
  }
  return {};
}

std::string Robot::perform(std::string_view line) {
  Words words = wordsOf(line);
  if (words.empty() || words[0].starts_with('#')) return {};
  const auto step = std::find_if(std::begin(kSteps), std::end(kSteps), [&words](const Step& candidate) {
    // words still holds the verb here: "drag A" has 2, would need more than 2 and is reported as
    // unknown, like a wrong verb.
    return candidate.verb == words[0] && words.size() > candidate.words;
  });
  if (step == std::end(kSteps)) return "this step isn't known";
  words.erase(words.begin());
  if ((this->*step->perform)(words)) return {};
  if (!step->asks) shot({"fault"});
  return "in vain, in scene " + application_.world().activeScene();
}

void Robot::frame() {
  if (cards_) cards_->act(application_.world(), application_.input());
  if (balls_) balls_->act(application_.world(), application_.input());
  if (foes_) foes_->act(application_.world(), application_.input());
  if (runs_) runs_->act(application_.world(), application_.input());
  if (fish_) fish_->act(application_.world(), application_.input());
  // However many screen frames there are, kFrame passes in all: with 2 of them, each gets half.
  for (int i = 0; i < screenFrames; ++i) application_.frame(kFrame / static_cast<float>(screenFrames));
  // Servers answer in their own time.
  std::this_thread::sleep_for(std::chrono::milliseconds(1));
}

// Within the usual time waits don't sleep. Longer ones sleep more and more, so that the servers get time.
void Robot::giveTime(float passed) {
  constexpr float kUsual = 6;
  // With 16 seconds passed, one call sleeps (16 - 6) * 0.004 = 0.04 seconds.
  if (passed > kUsual) std::this_thread::sleep_for(std::chrono::duration<float>((passed - kUsual) * 0.004f));
}

bool Robot::seesAll(const Words& words) const {
  // True without words, so that key() can wait for calm alone.
  return std::all_of(words.begin(), words.end(), [this](const std::string& word) { return place(word).has_value(); });
}

bool Robot::waitForCalm(const Words& words, float seconds) {
  constexpr int kFrames = 3;
  int calmFrames = 0;
  return waitFor(
      [&] {
        // One restless look begins the count anew; four calm ones in a row are needed, so that a
        // thing isn't touched while it still moves.
        calmFrames = seesAll(words) && isCalm(application_.world()) ? calmFrames + 1 : 0;
        return calmFrames > kFrames;
      },
      seconds);
}

bool Robot::wait(const Words& words) {
  // "wait scene" alone waits for a thing called scene; a quoted "scene" keeps its opening quote
  // and is never taken for the keyword.
  if (words[0] == "scene" && words.size() > 1) {
    return waitFor([&] { return application_.world().activeScene() == words[1]; });
  }
  return waitFor([&] { return seesAll(words); });
}

bool Robot::gone(const Words& words) {
  return waitFor([&] { return !place(words[0]); });
}

bool Robot::tap(const Words& words) {
  if (!waitForCalm(words)) return false;
  std::vector<Hands::Way> ways;
  // A way that ends where it begins is a tap; several words give several fingers at the same time.
  for (const std::string& word : words) ways.push_back({*place(word), *place(word)});
  hands_.touch(ways, kTapFrames);
  return true;
}

bool Robot::poke(const Words& words) {
  std::vector<Hands::Way> ways;
  for (const std::string& word : words) {
    if (const auto at = place(word)) ways.push_back({*at, *at});
  }
  // A frame passes even if nothing was seen, so that poking again and again moves time on.
  ways.empty() ? frame() : hands_.touch(ways, 1);
  return !ways.empty();
}

// Taps its way to a goal: a scene, a thing that is to appear, or one that is to be gone. Each
// round waits half a second for the goal and then, in calm, taps the first of the other words that
// can be seen, so their order is their rank. After 90 seconds, which are 180 rounds, it gives up.
bool Robot::reach(const Words& words) {
  constexpr float kLongest = 90;  // more than a request takes that is given up
  constexpr float kPause = 0.5f;  // between two taps
  const engine::World& world = application_.world();
  const bool isScene = words[0] == "scene", isGone = words[0] == "gone";
  const auto others = words.begin() + (isScene || isGone ? 2 : 1);
  const auto arrived = [&] {
    if (isScene) return world.activeScene() == words[1];
    // others[-1] is the goal: words[1] behind "gone", words[0] without a keyword.
    return isCalm(world) && place(others[-1]).has_value() != isGone;
  };
  for (float passed = 0; passed < kLongest; passed += kPause) {
    if (waitFor(arrived, kPause)) return true;
    const auto seen =
        std::find_if(others, words.end(), [this](const std::string& word) { return place(word).has_value(); });
    if (seen != words.end() && isCalm(world)) hands_.touch({{*place(*seen), *place(*seen)}}, kTapFrames);
  }
  return false;
}

bool Robot::in(const Words& words) {
  return application_.world().activeScene() == words[0] && seesAll({words.begin() + 1, words.end()});
}

bool Robot::drag(const Words& words) {
  const auto from = place(words[0]), to = place(words[1]);
  if (!from || !to) return false;
  hands_.touch({Hands::Way{*from, *to}}, kDragFrames);
  return true;
}

bool Robot::pinch(const Words& words) {
  const auto middle = place(words[0]);
  const auto first = engine::parseFloat(words[1]), last = engine::parseFloat(words[2]);
  if (!middle || !first || !last) return false;
  // "pinch Map 100 300" puts the fingers 50 to the left and right of the middle and moves them out
  // to 150.
  const Vec2 from(*first / 2, 0), to(*last / 2, 0);
  hands_.touch({Hands::Way{*middle - from, *middle - to}, Hands::Way{*middle + from, *middle + to}}, kDragFrames);
  return true;
}

bool Robot::hold(const Words& words) {
  if (!waitFor([&] { return seesAll(words); })) return false;
  // The word names the finger from now on: slide and release must give the same one. It stays down
  // over the steps between.
  for (const std::string& word : words) hands_.hold(word, *place(word));
  frame();
  return true;
}

bool Robot::slide(const Words& words) {
  const auto to = place(words[1]);
  return to && hands_.slide(words[0], *to, kDragFrames);
}

bool Robot::release(const Words& words) {
  const bool held =
      std::all_of(words.begin(), words.end(), [this](const std::string& word) { return hands_.release(word); });
  frame();
  return held;
}

bool Robot::type(const Words& words) {
  application_.input().add({.type = engine::InputEvent::Type::Text, .text = textOf(words[0])});
  frame();
  return true;
}

bool Robot::key(const Words& words) { return waitForCalm() && keyDown(words) && keyUp(words); }

bool Robot::keyDown(const Words& words) {
  hands_.press(words[0], true);
  frame();
  return true;
}

bool Robot::keyUp(const Words& words) {
  hands_.press(words[0], false);
  frame();
  return true;
}

bool Robot::pitch(const Words& words) {
  return pitchTent(engine::parseInt(words[0]).value_or(0), textOf(words[1]), textOf(words[2]));
}

bool Robot::wear(const Words& words) {
  // Shared with the callback, since the answer may come after the wait has given up and this
  // method's variables are gone.
  const auto worn = std::make_shared<std::optional<bool>>();
  wearItem(engine::parseInt(words[0]).value_or(0), [worn](bool done) { *worn = done; });
  return waitFor([&worn] { return worn->has_value(); }) && **worn;
}

bool Robot::show(const Words& words) {
  engine::World& world = application_.world();
  const auto text = engine::readFile(words[0]);
  const engine::SceneObject* stored =
      text ? engine::readTemplate(world, *text, words[0]) : world.templates().find(words[0]);
  const engine::UiRoot* root = engine::UiRoot::first();
  if (stored == nullptr || root == nullptr) return false;
  world.clone(*stored, &root->object())->setLayerBelow(root->object().layer());
  frame();
  return true;
}

// Pushes the stick on the screen towards the goal, anew in each turn of the wait, as the own place
// changes. Beyond 1.5 it runs, nearer it walks, and within 0.3 it has arrived; a gate that asks
// counts as arrival, too.
bool Robot::walk(const Words& words) {
  static const std::string kStick = "HUD/Stick";
  constexpr float kArrived = 0.3f, kRunFrom = 1.5f;
  constexpr float kWalkPush = 0.1f, kRunPush = 0.28f;  // of the stick's size on the screen
  const auto goal = placeOf(application_.world(), words[0]);
  const auto stick = place(kStick);
  if (!goal || !stick || !ownPlace()) return false;
  hands_.hold(kStick, *stick);
  const bool arrived = waitFor([&] {
    const auto here = ownPlace();
    if (!here) return false;
    const Vec2 way = *goal - *here;
    const float far = glm::length(way);
    if (far < kArrived || gateAsks()) return true;
    // Twice the y of the stick's middle is taken as its size: with a y of 100, the push is 200 *
    // 0.28 = 56 when running and 200 * 0.1 = 20 when walking.
    const float push = 2 * stick->y * (far > kRunFrom ? kRunPush : kWalkPush);
    hands_.slide(kStick, *stick + pushFor(application_.world(), way) * push, 1);
    return false;
  });
  // Done without arrival, too, or the finger would stay on the stick for the next steps.
  hands_.release(kStick);
  frame();
  return arrived;
}

bool Robot::at(const Words& words) {
  // Without a third word, or with one that isn't a number, less than 0.5 is near enough.
  const float near = (words.size() > 2 ? engine::parseFloat(words[2]) : std::nullopt).value_or(0.5f);
  return waitFor([&] {
    const engine::World& world = application_.world();
    const auto now = placeOf(world, words[0]), wanted = placeOf(world, words[1]);
    return now && wanted && glm::distance(*now, *wanted) < near;
  });
}

// Repeats one act frame by frame until it says that it is done, for at most 60 seconds of play.
// Whatever came of it, land_ lets go afterwards, and one more frame lets the application notice.
bool Robot::inLand(bool (LandPlayer::*act)(const std::string& goal), const Words& words) {
  constexpr float kLongest = 60;  // a way, or digging a hard stone
  bool done = false;
  for (float passed = 0; passed < kLongest && !done; passed += kFrame) {
    done = (land_.*act)(words[0]);
    frame();
  }
  land_.lift();
  frame();
  return done;
}

bool Robot::go(const Words& words) { return inLand(&LandPlayer::go, words); }
bool Robot::look(const Words& words) { return inLand(&LandPlayer::look, words); }
bool Robot::dig(const Words& words) { return inLand(&LandPlayer::dig, words); }
bool Robot::build(const Words& words) { return inLand(&LandPlayer::build, words); }
bool Robot::seek(const Words& words) { return inLand(&LandPlayer::seek, words); }

bool Robot::block(const Words& words) {
  return waitFor([&] { return land_.shows(words[0], words[1]); });
}

bool Robot::stage(const Words& words) {
  const int stage = engine::parseInt(words[0]).value_or(-1);
  return waitFor([stage] { return leaveForStage(stage); });
}

bool Robot::window(const Words& words) {
  const auto number = words.size() > 1 ? engine::parseInt(words[1]) : std::nullopt;
  const bool opened = waitFor([&] {
    return isCalm(application_.world()) && openWindow(words[0], static_cast<std::int32_t>(number.value_or(0)),
                                                      words.size() > 2 ? textOf(words[2]) : std::string());
  });
  frame();
  return opened;
}

bool Robot::cards(const Words& words) {
  if (cards_ && cards_->touches()) frame();  // the finger leaves the screen
  cards_ = words[0] == "on" ? std::optional<CardPlayer>(std::in_place) : std::nullopt;
  return true;
}

bool Robot::foes(const Words& words) {
  // Any word but "off" sets a new player, even in place of one at work, which then begins from
  // nothing. runs_ and balls_ keep the same rule, while cards_ and fish_ need "on".
  foes_ = words[0] == "off" ? std::nullopt : std::optional<FoePlayer>(std::in_place, words[0] == "tirelessly");
  return true;
}

bool Robot::runs(const Words& words) {
  runs_ = words[0] == "off" ? std::nullopt : std::optional<TrackPlayer>(std::in_place, words[0] == "tirelessly");
  return true;
}

bool Robot::balls(const Words& words) {
  balls_ = words[0] == "off" ? std::nullopt : std::optional<BallPlayer>(std::in_place, words[0] == "badly");
  return true;
}

bool Robot::fish(const Words& words) {
  fish_ = words[0] == "on" ? std::optional<FishPlayer>(std::in_place) : std::nullopt;
  return true;
}

bool Robot::run(const Words& words) {
  const auto seconds = engine::parseFloat(words[0]);
  if (!seconds) return false;
  const bool isQuick = words.size() > 1 && words[1] == "quickly";
  for (float passed = 0; passed < *seconds; passed += kFrame) {
    frame();
    if (!isQuick) giveTime(passed);
  }
  return true;
}

bool Robot::aside(const Words& words) {
  const auto seconds = engine::parseFloat(words[0]);
  if (!seconds) return false;
  engine::World& world = application_.world();
  // No frame runs between the pause and its end, so the whole time passes in one leap.
  world.pause(true);
  world.clock().advance(static_cast<double>(*seconds));
  world.pause(false);
  return true;
}

bool Robot::device(const Words& words) {
  engine::JsonDocument change;
  // An unquoted word ends at the first blank, so the JSON must hold none: {"a": 1} would arrive as
  // {"a": and fail.
  if (!change.parse(words[0])) return false;
  engine::readJson(application_.device().script, change.root(), "device");
  return true;
}

bool Robot::screen(const Words& words) {
  const auto width = engine::parseInt(words[0]), height = engine::parseInt(words[1]);
  if (!width || !height) return false;
  application_.resize(*width, *height);
  frame();
  return true;
}

bool Robot::opened(const Words& words) {
  return waitFor([&] { return application_.device().openAddress.find(words[0]) != std::string::npos; });
}

bool Robot::shot(const Words& words) {
  // Without a folder the step counts as done, so the same script runs with and without pictures.
  if (pictures_.empty()) return true;
  // Drawing may be switched off; it is on for this one frame, which capture() then takes, and gets
  // its former state back.
  const bool drew = std::exchange(engine::RenderSystem::drawsScreen, true);
  frame();
  engine::RenderSystem::drawsScreen = drew;
  return engine::writeFile(pictures_ + "/" + words[0] + ".png", engine::encodePng(application_.capture()));
}

}  // namespace robot
