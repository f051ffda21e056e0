#pragma once

#include <cstdint>
#include <memory>
#include <vector>

#include "foundation/singleton.h"

namespace engine {
class Description;
class TextureWidget;
class TweenAlpha;
struct VideoClip;
class VideoPlayer;
}  // namespace engine

namespace client {

// Plays the lobby's own short films over the whole screen.
class MiniVideoPlayer : public SingletonMono<MiniVideoPlayer> {
 public:
  void Play(std::int32_t iIndex, bool bTween);
  void ShowTexture(bool bShow);                          // false ends the film, too
  bool IsEnd() const { return m_bEnd; }                  // nothing plays
  void SetEnable(bool bEnable) { m_bEnable = bEnable; }  // off, every film ends at once
  bool GetEnable() const { return m_bEnable; }

  static void describe(engine::Description& d);
  void onCreate() override;

 private:
  void Appear(bool bFade);
  engine::Routine Leave();

  std::vector<std::shared_ptr<const engine::VideoClip>> Clips;
  bool PlayAtCreation = false;
  engine::Ref<engine::VideoPlayer> m_kPlayer;
  engine::Ref<engine::TextureWidget> m_kTexture;
  engine::Ref<engine::TweenAlpha> m_kTweenStart, m_kTweenEnd;
  engine::RoutineHandle m_kLeaving;
  bool m_bEnd = true;
  bool m_bEnable = true;
};

}  // namespace client
