#pragma once

#include <functional>
#include <map>
#include <string>
#include <utility>
#include <vector>

#include "engine/core/math.h"
#include "engine/input/input.h"

namespace robot {

// The fingers and keys of a robot. What is held stays down while other steps go on.
class Hands {
 public:
  struct Way {
    engine::Vec2 from{0}, to{0};
  };

  Hands(engine::Input& input, std::function<void()> frame) : input_(input), frame_(std::move(frame)) {}

  // A free finger for each way: all come down, move and leave together.
  void touch(const std::vector<Way>& ways, int frames);
  void hold(const std::string& name, engine::Vec2 place);  // counts with the next frame
  // False where nothing of that name is held.
  bool slide(const std::string& name, engine::Vec2 place, int frames);
  bool release(const std::string& name);
  bool holds(const std::string& name) const { return fingers_.contains(name); }
  void press(const std::string& key, bool down);

 private:
  struct Finger {
    int id = 0;
    engine::Vec2 place{0};
  };

  void put(const std::string& name, engine::Vec2 place);
  void lift(const std::string& name);
  void move(const std::map<std::string, Way>& ways, int frames);

  engine::Input& input_;
  std::function<void()> frame_;
  std::map<std::string, Finger> fingers_;  // that are down
};

}  // namespace robot
