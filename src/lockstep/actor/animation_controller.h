#pragma once

#include <memory>
#include <string_view>
#include <vector>

#include "lockstep/actor/animation_state_controller.h"

namespace engine {
class Visual;
}

namespace client {

// Plays the clips of its model on the game clock, so that all devices show, and can ask for, the same at the same time.
// Without a clip player on its object it does nothing.
class AnimationController : public engine::Component {
 public:
  static constexpr IFloat DefaultFadeLength{19661};  // 0.3 s

  void Simulate();                // once a game frame
  bool Sample(bool forceSample);  // shows the pose, if it has changed
  void Pause() { isPaused = true; }
  void Resume() { isPaused = false; }
  void SetRendererCheck(bool bCheck) { m_rendererCheck = bCheck; }  // unseen models needn't be posed

  // None where the model lacks the clip. What is asked of none has no effect.
  AnimationStateController* GetAnimationState(std::string_view strClip);
  AnimationStateController* GetCurrentController() const { return currentState; }
  int GetClipCount() const { return static_cast<int>(m_listAnimationStates.size()); }

  bool Play(std::string_view strClip) { return Play(GetAnimationState(strClip)); }
  bool Play(AnimationStateController* kState);  // from its beginning; ends all others
  bool CrossFade(std::string_view strClip, IFloat fFadeLength = DefaultFadeLength) {
    return CrossFade(GetAnimationState(strClip), fFadeLength);
  }
  bool CrossFade(AnimationStateController* kState, IFloat fFadeLength = DefaultFadeLength);
  bool IsPlaying(std::string_view strClip);

  void onCreate() override;
  void onEnable() override;

 private:
  engine::Ref<engine::ClipPlayer> animation;
  engine::Ref<engine::Visual> renderer;
  std::vector<std::unique_ptr<AnimationStateController>> m_listAnimationStates;  // in the order of the clips
  AnimationStateController* currentState = nullptr;
  bool isPaused = false;
  bool m_rendererCheck = false;
};

}  // namespace client
