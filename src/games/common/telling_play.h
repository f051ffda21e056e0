#pragma once

#include "engine/core/ref.h"
#include "foundation/callbacks.h"

namespace engine {
class TweenPlayer;
}

namespace client {

// An animation whose callers wait for its end. Each hears once: at the end, or when a later play cuts theirs off.
class TellingPlay {
 public:
  void Set(engine::TweenPlayer* kPlayer);
  void Play(CommonCallBack funcFinish, bool bForward = true);  // goes on from where it stands
  void PlayFromStart(CommonCallBack funcFinish);
  void HideAtStart();
  void Hide();  // tells, too
  bool IsPlaying() const;
  engine::TweenPlayer* Get() const { return m_kPlayer.get(); }

 private:
  void Tell();

  engine::Ref<engine::TweenPlayer> m_kPlayer;
  CommonCallBack m_funcFinish;
};

}  // namespace client
