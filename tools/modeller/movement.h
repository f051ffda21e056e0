#pragma once

#include <memory>
#include <string>
#include <vector>

#include "engine/animation/clip.h"

namespace content {

class Skeleton;

// A movement told by where the hands and feet are and how the trunk bends; arms and legs follow by
// themselves. Each list holds the time and three numbers a key; between them everything moves softly.
//
//   {"name": "Nod", "length": 1, "head": [[0, 0, 0, 0], [0.5, 20, 0, 0]]}
//
// What isn't told stays as in a relaxed stand.
struct Movement {
  static void describe(engine::Description& d);
  using Keys = std::vector<engine::Vec4>;

  // One side's arm and leg. Places are in the figure's space; hands go along with the chest.
  struct Side {
    static void describe(engine::Description& d);

    Keys hand, handTurn, elbow;  // the elbow and the knee: the way that they point
    Keys foot, footTurn, knee;
  };

  std::string name;
  float length = 1;
  bool loop = false;
  bool alternating = false;  // the left side does the same half a length later; else at the same time
  Keys hips;                 // moved by
  Keys hipsTurn, belly, chest, head;
  Side right, left;  // of the left one only what differs
  Keys pet;          // moved by
  std::vector<engine::ClipEvent> events;
};

std::shared_ptr<const engine::Clip> clipOf(const Movement& movement, const Skeleton& skeleton);

}  // namespace content
