#pragma once

#include <random>
#include <string>
#include <string_view>
#include <vector>

#include "tests/robot/played_client.h"

namespace robot {

// Opens one window after the other, taps, drags, pinches and types there as chance has it, while the web's answers come
// late, broken, refused or never. The same number gives the same steps, as far as what can be seen is the same.
class Tapper {
 public:
  Tapper(PlayedClient& client, unsigned number) : client_(client), random_(number) {}

  // A window, and what follows. Empty where all is well in the end; else what isn't.
  std::string play(int taps);
  bool isIn() const;                            // the player hasn't signed out
  std::string replay(std::string_view script);  // what such a round has done
  // What was done in the last round, as a script for robot_play.
  const std::string& script() const { return script_; }

 private:
  int draw(int count) { return static_cast<int>(random_() % static_cast<unsigned>(count)); }
  template <class List>
  const auto& oneOf(const List& list) {
    return list[static_cast<std::size_t>(draw(static_cast<int>(std::size(list))))];
  }

  bool step(const std::string& words);
  void order(const std::string& words);
  void open();
  void spoil();
  void act();
  void touch();
  std::string place();
  std::string check();
  std::string leave();
  std::string openBags();
  std::string compare();

  PlayedClient& client_;
  std::mt19937 random_;
  std::string script_;
  std::string named_;  // what the step touches
};

}  // namespace robot
