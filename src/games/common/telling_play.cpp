/*
 * Plays a tween and calls one stored callback when it ends, is replaced or is hidden.
 */
#include "games/common/telling_play.h"

#include "engine/scene/scene_object.h"
#include "engine/ui/tween_player.h"
#include "village/signs/sign_tweens.h"

namespace client {

void TellingPlay::Set(engine::TweenPlayer* kPlayer) {
  m_kPlayer = kPlayer;
  if (kPlayer != nullptr) kPlayer->onFinished.handlers.set([this] { Tell(); });
}

// The member is emptied before the call, so a callback may start the next play without its new
// callback being lost.
void TellingPlay::Tell() { Call(std::exchange(m_funcFinish, {})); }

void TellingPlay::Play(CommonCallBack funcFinish, bool bForward) {
  Tell();
  // With no player no end would ever come, so the caller is told at once.
  if (!m_kPlayer) return Call(funcFinish);
  m_funcFinish = std::move(funcFinish);
  m_kPlayer->play(bForward);
}

void TellingPlay::PlayFromStart(CommonCallBack funcFinish) {
  if (m_kPlayer) ShowStart(*m_kPlayer);
  Play(std::move(funcFinish));
}

void TellingPlay::HideAtStart() {
  if (m_kPlayer) client::HideAtStart(*m_kPlayer);
}

void TellingPlay::Hide() {
  if (m_kPlayer) m_kPlayer->object().setActive(false);
  Tell();
}

bool TellingPlay::IsPlaying() const { return m_kPlayer && m_kPlayer->playing(); }

}  // namespace client
