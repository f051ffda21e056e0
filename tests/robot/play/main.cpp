/*
 * Runs as one of two things: as the script's process, which checks the command line and plays the
 * script, or as a client. The first word kClientWord decides for the client; this is how
 * ClientProcess starts the same program. For a script the result is 0 when it went through, 1 for
 * a fault in it and 2 where it couldn't begin.
 */
#include <cstdlib>
#include <iostream>
#include <string_view>

#include "app/launch_options.h"
#include "engine/files/files.h"
#include "tests/own_folder.h"
#include "tests/robot/play/client_main.h"
#include "tests/robot/play/story.h"

namespace {

constexpr const char* kHelp = R"(robot_play SCRIPT [PICTURES] [OPTION...]  plays a script on servers of its own

The steps are listed in tests/robot/robot.h and tests/robot/play/story.h. "shot" writes into the folder PICTURES; without
it the variable CLIENT_PICTURES names one. The options are those of ./play: with --offscreen no window opens.
)";

int play(const std::string& file, robot::Story::Setup setup) {
  const auto script = engine::readFile(file);
  if (!script) {
    std::cerr << "There is no script " << file << "\n";
    return 2;
  }
  const std::string fault = robot::Story(std::move(setup)).play(*script);
  if (!fault.empty()) std::cerr << file << ", " << fault << "\n";
  return fault.empty() ? 0 : 1;
}

}  // namespace

int main(int argc, char** argv) {
  const std::vector<const char*> words(argv + 1, argv + argc);
  if (!words.empty() && std::string_view(words[0]) == robot::kClientWord) {
    return robot::runClient(std::span(words).subspan(1));
  }
  if (words.empty() || std::string_view(words[0]).starts_with("--")) {
    std::cerr << kHelp;
    return 2;
  }
  const char* pictures = std::getenv("CLIENT_PICTURES");
  std::size_t options = 1;
  // options becomes the index of the first option: 1 for "a.txt --offscreen", 2 for "a.txt shots
  // --offscreen".
  if (words.size() > 1 && !std::string_view(words[1]).starts_with("--")) pictures = words[options++];
  std::string fault;
  // A wrong option is told here, before servers and clients are started.
  if (!client::parseLaunchOptions(std::span(words).subspan(options), fault)) {
    std::cerr << fault << "\n";
    return 2;
  }
  const OwnFolder folder;
  return play(words[0], {.files = folder.path,
                         .pictures = pictures != nullptr ? pictures : "",
                         .options = {words.begin() + static_cast<std::ptrdiff_t>(options), words.end()}});
}
