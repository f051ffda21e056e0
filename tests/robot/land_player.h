#pragma once

#include <optional>
#include <string>
#include <string_view>

#include "engine/core/math.h"
#include "games/voxel/blocks/block_type.h"
#include "tests/robot/hands.h"

namespace engine {
class World;
}

namespace robot {

// Moves, looks, digs, builds and catches in a land of blocks, with stick, buttons and a finger that turns the camera.
// Each operation does the next bit of it, and is true once it is done; lift() ends it. A column is named by x and z, or
// by the name of who stands there, with a quote before it.
class LandPlayer {
 public:
  LandPlayer(engine::World& world, Hands& hands) : world_(world), hands_(hands) {}

  bool go(const std::string& column);
  bool look(const std::string& place);
  bool dig(const std::string& block);    // a column: its highest one
  bool build(const std::string& place);  // a column: on top of it
  bool seek(const std::string& name);
  bool shows(const std::string& block, std::string_view type) const;
  void lift();

 private:
  bool run(client::IVec2 column);
  bool turnTo(engine::Vec3 place);
  void press(const std::string& button, bool down);
  std::optional<engine::Vec2> freePlace() const;
  std::optional<client::IVec3> cellOf(const std::string& word, bool above) const;
  std::optional<engine::Vec3> faceOf(client::IVec3 block, client::IVec3 side);
  std::optional<engine::Vec3> anyFaceOf(client::IVec3 block);

  engine::World& world_;
  Hands& hands_;
  std::optional<engine::Vec2> looks_;   // where the finger is that turns the camera
  std::optional<client::IVec3> works_;  // the cell that is being changed
  int pause_ = 0;                       // frames until the button is pressed again
};

}  // namespace robot
