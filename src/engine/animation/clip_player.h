#pragma once

#include <cstddef>
#include <memory>
#include <string>
#include <string_view>
#include <vector>

#include "engine/animation/animated.h"
#include "engine/animation/clip.h"
#include "engine/animation/rig.h"
#include "engine/scene/shared_asset.h"

namespace engine {

enum class ClipBlend { Blend = 0, Additive = 1 };

// One clip of a player and how it takes part in the pose. Its name may differ from the clip's.
struct ClipState {
  std::string name;
  std::shared_ptr<const Clip> clip;
  bool enabled = false;
  double time = 0;  // runs on beyond the length where the clip repeats
  float speed = 1;
  float weight = 0;
  int layer = 0;  // higher ones cover lower ones
  ClipBlend blend = ClipBlend::Blend;
  WrapMode wrap = WrapMode::Default;
  BoneMask bones;  // that it moves

  float length() const { return clip ? clip->length : 0; }

 private:
  friend class ClipPlayer;
  BoundClip bound_;
  float fadeSpeed_ = 0;  // weight a second; a clip that fades out ends at 0
  bool started_ = false;
};

// Plays the clips of a model: by itself with the frame time, or driven by hand. A missing clip plays nothing.
class ClipPlayer : public Animated {
 public:
  std::vector<std::shared_ptr<const ClipSet>> clips;
  std::string defaultClip;  // empty: the first one
  bool playsAtStart = true;
  bool addsToRest = false;  // the clips turn and move the model from where it stands

  static void describe(Description& d);

  void onEnable() override;

  const std::vector<std::unique_ptr<ClipState>>& states();  // in the order of the clips
  ClipState* state(std::string_view name);
  ClipState* addClip(std::shared_ptr<const Clip> clip, std::string_view name = {});
  bool hasClip(std::string_view name) { return state(name) != nullptr; }

  enum class Others { Stop, GoOn };
  bool play() { return play(defaultClip); }
  bool play(std::string_view name, Others others = Others::Stop);  // from its beginning
  bool crossFade(std::string_view name, float seconds = 0.3f);
  void queueCrossFade(std::string_view name, float seconds = 0.3f);  // after the clip that runs now
  void stop();
  void stop(std::string_view name);
  void jumpToEnd();  // and show that pose at once
  // A clip that is held at its end still plays.
  bool playing() const;
  bool playing(std::string_view name);

  // Without it nothing moves but by sample(), and no events happen.
  void setAutomatic(bool automatic) { automatic_ = automatic; }
  // Shows the pose of the enabled states as they stand.
  void sample();

 protected:
  void animate(float seconds) override;

 private:
  void advance(ClipState& state, float seconds);
  void playAtStart();
  void playQueued();
  void mixLayer(int layer);

  std::vector<std::unique_ptr<ClipState>> states_;
  std::unique_ptr<Rig> rig_;
  struct Queued {
    std::string name;
    float seconds;
  };
  std::vector<Queued> queue_;
  ClipState* current_ = nullptr;
  bool automatic_ = true;
  bool startPending_ = false;
  std::size_t setsTaken_ = 0;
};

}  // namespace engine
