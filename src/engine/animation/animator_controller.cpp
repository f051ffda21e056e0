/*
 * Turns JSON text into a controller that animators can share unchanged. The describe functions
 * name the fields, readJson fills them, and readAnimatorController then puts the result in the
 * form the Animator counts on before handing it out as const. Lookups of states go by name within
 * one layer.
 */
#include "engine/animation/animator_controller.h"

#include <algorithm>

#include "engine/core/find.h"
#include "engine/core/log.h"
#include "engine/scene/description.h"

namespace engine {

void AnimatorExit::describe(Description& d) {
  d.field("to", &AnimatorExit::to).field("trigger", &AnimatorExit::trigger);
  d.field("after", &AnimatorExit::after).field("fade", &AnimatorExit::fade);
}

void AnimatorBlend::describe(Description& d) { d.field("at", &AnimatorBlend::at).field("clip", &AnimatorBlend::clip); }

void AnimatorState::describe(Description& d) {
  d.field("name", &AnimatorState::name).field("clip", &AnimatorState::clip).field("wrap", &AnimatorState::wrap);
  d.field("speed", &AnimatorState::speed).field("speedBy", &AnimatorState::speedBy);
  d.field("blendBy", &AnimatorState::blendBy).field("blend", &AnimatorState::blend);
  d.field("exits", &AnimatorState::exits).field("behaviours", &AnimatorState::behaviours);
}

void AnimatorLayer::describe(Description& d) {
  d.field("name", &AnimatorLayer::name).field("weight", &AnimatorLayer::weight);
  d.field("bones", &AnimatorLayer::bones).field("states", &AnimatorLayer::states);
}

void AnimatorParameter::describe(Description& d) {
  d.field("name", &AnimatorParameter::name).field("value", &AnimatorParameter::value);
  d.field("trigger", &AnimatorParameter::trigger);
}

void AnimatorController::describe(Description& d) {
  d.field("parameters", &AnimatorController::parameters).field("layers", &AnimatorController::layers);
}

const AnimatorState* AnimatorLayer::find(std::string_view state) const {
  return findBy(states, state, &AnimatorState::name);
}

std::shared_ptr<const AnimatorController> readAnimatorController(std::string_view text, std::string_view name) {
  JsonDocument document;
  // Broken text gives a warning with the given name and a null result, which an Animator accepts
  // as having no controller.
  if (!document.parse(text)) {
    logWarning("Animator \"" + std::string(name) + "\": " + document.error());
    return nullptr;
  }
  auto controller = std::make_shared<AnimatorController>();
  controller->name = name;
  readJson(*controller, document.root(), name);
  for (AnimatorLayer& layer : controller->layers) {
    for (AnimatorState& state : layer.states) {
      // Animator::shareOf takes the first and last points as bounds and mixes neighbours, so they
      // must ascend: 4, 0, 2 becomes 0, 2, 4. The stable sort keeps equal points in their written
      // order.
      std::stable_sort(state.blend.begin(), state.blend.end(),
                       [](const AnimatorBlend& a, const AnimatorBlend& b) { return a.at < b.at; });
      // A state named "walk" without a clip plays the clip "walk". The Animator uses this name
      // only when the state has no blend.
      if (state.clip.empty()) state.clip = state.name;
    }
  }
  return controller;
}

}  // namespace engine
