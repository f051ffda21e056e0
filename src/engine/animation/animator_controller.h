#pragma once

#include <memory>
#include <string>
#include <string_view>
#include <vector>

#include "engine/animation/clip.h"

namespace engine {

// Leaves a state by itself.
struct AnimatorExit {
  std::string to;
  std::string trigger;  // as soon as it is set; without one, when the state has played
  float after = 1;      // so often, where it needs no trigger
  float fade = 0.1f;    // seconds

  static void describe(Description& d);
};

// One of several clips that a parameter mixes: alone at its value, blended between two.
struct AnimatorBlend {
  float at = 0;
  std::string clip;

  static void describe(Description& d);
};

struct AnimatorState {
  std::string name;
  std::string clip;                   // empty: named like the state
  WrapMode wrap = WrapMode::Default;  // the clip's own
  float speed = 1;
  std::string speedBy;  // a parameter that speed is multiplied with
  std::string blendBy;
  std::vector<AnimatorBlend> blend;
  std::vector<AnimatorExit> exits;
  std::vector<std::string> behaviours;  // for those who listen to states

  static void describe(Description& d);
};

struct AnimatorLayer {
  std::string name;
  float weight = 0;                   // at the start; the first layer always counts fully
  std::vector<std::string> bones;     // paths below the animated object; with their children; empty: all
  std::vector<AnimatorState> states;  // begins with the first

  const AnimatorState* find(std::string_view state) const;
  static void describe(Description& d);
};

struct AnimatorParameter {
  std::string name;
  float value = 0;
  bool trigger = false;  // falls back when a state has left by it

  static void describe(Description& d);
};

// The states of a model, the clips they show and the ways between them. Shared by all animators that use it.
struct AnimatorController {
  static constexpr bool kSharedAsset = true;

  std::string name;
  std::vector<AnimatorParameter> parameters;
  std::vector<AnimatorLayer> layers;

  static void describe(Description& d);
};

// {"layers": [{"name": "Base", "states": [{"name": "Idle", "wrap": "Loop"}, ...]}]}; none where the text is broken.
std::shared_ptr<const AnimatorController> readAnimatorController(std::string_view text, std::string_view name);

}  // namespace engine
