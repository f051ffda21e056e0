#pragma once

#include <cstdint>
#include <map>
#include <memory>
#include <string>
#include <string_view>
#include <vector>

#include "engine/animation/animated.h"
#include "engine/animation/animator_controller.h"
#include "engine/animation/rig.h"
#include "engine/core/callbacks.h"
#include "engine/scene/shared_asset.h"

namespace engine {

enum class AnimatorCulling { AlwaysAnimate, OnlyWhenVisible };
inline constexpr std::array kAnimatorCullings{"AlwaysAnimate", "OnlyWhenVisible"};
inline const auto& enumNames(AnimatorCulling) { return kAnimatorCullings; }

// Moves a model by the states of its controller. Unknown states, layers and parameters do nothing.
class Animator : public Animated {
 public:
  std::vector<std::shared_ptr<const ClipSet>> clips;
  float speed = 1;  // at 0 the pose stands still but is still written
  AnimatorCulling culling = AnimatorCulling::AlwaysAnimate;

  static void describe(Description& d);
  void onCreate() override;

  const std::shared_ptr<const AnimatorController>& controller() const { return controller_; }
  void setController(std::shared_ptr<const AnimatorController> controller);
  // Looks for the bones again. States and parameters begin anew.
  void rebind();
  void resetPose();

  static constexpr int kAnyLayer = -1;  // the first that has the state
  void play(std::string_view state, int layer = kAnyLayer);
  void crossFade(std::string_view state, float seconds, int layer = 0);
  // Over a share of the length of the state that is left.
  void crossFadeByShare(std::string_view state, float share, int layer = 0);

  bool inState(std::string_view state, int layer = 0) const;
  float progress(int layer = 0) const;  // how often the layer's state has played through
  struct ClipShare {
    const Clip* clip;
    float weight;
  };
  std::vector<ClipShare> currentClips(int layer = 0) const;

  int layerCount() const { return static_cast<int>(layers_.size()); }
  float layerWeight(int layer) const;
  void setLayerWeight(int layer, float weight);
  void setFloat(std::string_view parameter, float value);
  float getFloat(std::string_view parameter) const;
  void setTrigger(std::string_view parameter);

  // Told once a frame at the most, after the pose is written. A state is left when it no longer shows.
  static std::uint32_t hashOf(std::string_view stateName);
  struct Notice {
    int layer;
    const AnimatorState* state;
    std::uint32_t hash;
  };
  CallbackList<const Notice&> stateEntered;
  CallbackList<const Notice&> stateLeft;

  void setVisible(bool visible) { visible_ = visible; }  // told by whoever draws the model

 protected:
  void animate(float seconds) override;

 private:
  struct Playing {
    const AnimatorState* state = nullptr;
    const std::vector<BoundClip>* clips = nullptr;
    double progress = 0;
    float weight = 1;
    float weightAtFade = 0;
    bool started = false;
  };
  struct Layer {
    const AnimatorLayer* source = nullptr;
    BoneMask bones;
    float weight = 0;
    std::vector<Playing> playing;  // the last one is the layer's state, the others fade out
    float fadeTime = 0;
    float fadeLength = 0;
  };
  struct Change {
    Notice notice;
    bool entered;
  };

  void start();
  void enter(Layer& layer, const AnimatorState& state, float fadeSeconds);
  const std::vector<BoundClip>& clipsOf(const AnimatorState& state);
  const Layer* layerAt(int index) const;
  Layer* layerWith(std::string_view state, int layer);
  float lengthOf(const Playing& playing) const;
  float shareOf(const Playing& playing, std::size_t clip) const;
  WrapMode wrapOf(const Playing& playing, const Clip& clip) const;

  void advance(std::size_t layer, float seconds);
  void advance(const Layer& layer, Playing& playing, float seconds);
  void fade(Layer& layer, float seconds);
  void takeExit(Layer& layer);
  void mixPose();
  void note(const Layer& layer, const AnimatorState& state, bool entered);
  void tellChanges();

  std::shared_ptr<const AnimatorController> controller_;
  std::unique_ptr<Rig> rig_;
  std::vector<Layer> layers_;
  std::vector<AnimatorParameter> parameters_;
  std::map<const AnimatorState*, std::vector<BoundClip>> clipsByState_;
  std::vector<Change> changes_;
  std::vector<Change> telling_;
  bool visible_ = true;
};

}  // namespace engine
