/*
 * Plays one film out of a list on a texture and fades that texture in and out. Play starts the
 * clip and lets the texture appear, while ShowTexture(false) runs Leave, which stops the clip,
 * fades out and then hides the object. Both ways share the two tweens and the handle of the
 * leaving routine.
 */
#include "lobby/mini_video_player.h"

#include "engine/scene/description.h"
#include "engine/ui/sprite_widget.h"
#include "engine/ui/tweens.h"
#include "engine/video/video_player.h"

namespace client {
namespace {

engine::TweenAlpha* AddFade(engine::SceneObject& kObject, float fFrom, float fTo, float fSeconds) {
  auto* fade = kObject.add<engine::TweenAlpha>();
  fade->from = fFrom;
  fade->to = fTo;
  fade->setDuration(fSeconds);
  fade->setEnabled(false);
  return fade;
}

}  // namespace

void MiniVideoPlayer::describe(engine::Description& d) {
  using C = MiniVideoPlayer;
  d.field("Clips", &C::Clips).field("PlayAtCreation", &C::PlayAtCreation).child("Texture", &C::m_kTexture);
}

void MiniVideoPlayer::onCreate() {
  if (!Init()) return;
  m_kPlayer = object().getOrAdd<engine::VideoPlayer>();
  m_kPlayer->onEnd.handlers.add([this] { m_bEnd = true; });
  if (!m_kTexture) return;
  m_kTexture->setTexture(m_kPlayer->texture());
  m_kTweenStart = AddFade(m_kTexture->object(), 0, 1, 0.4f);
  m_kTweenEnd = AddFade(m_kTexture->object(), 1, 0, 0.5f);
  m_kTexture->object().setActive(false);
  if (PlayAtCreation) Play(0, false);
}

void MiniVideoPlayer::Play(std::int32_t iIndex, bool bTween) {
  // A negative index turns into a huge unsigned number, so the one comparison refuses -1 as well
  // as Clips.size().
  const auto place = static_cast<std::size_t>(iIndex);
  if (place >= Clips.size()) return;
  m_bEnd = !m_bEnable;
  if (m_bEnd) return;
  m_kPlayer->clip = Clips[place];
  m_kPlayer->play();
  if (m_kTexture) Appear(bTween);
}

void MiniVideoPlayer::Appear(bool bFade) {
  // A Leave still waiting would otherwise hide the texture under the new film and report it as
  // ended.
  m_kLeaving.stop();
  m_kTweenEnd->setEnabled(false);
  m_kTexture->object().setActive(true);
  m_kTweenStart->restart();
  if (!bFade) m_kTweenStart->finish();
}

void MiniVideoPlayer::ShowTexture(bool bShow) {
  if (!m_kTexture) return;
  if (bShow) return Appear(false);
  if (m_kTexture->object().activeSelf() && !m_kLeaving.running()) m_kLeaving = run(Leave());
}

engine::Routine MiniVideoPlayer::Leave() {
  m_kPlayer->stop();
  m_kTweenStart->setEnabled(false);
  m_kTweenEnd->restart();
  // Longer than the fade of 0.5 s, so the texture is fully faded before it is hidden.
  co_await engine::waitSeconds(1);
  m_kTexture->object().setActive(false);
  m_bEnd = true;
}

}  // namespace client
