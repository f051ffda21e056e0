#include "shell/fade_scene.h"

#include <utility>

#include "engine/scene/scene_object.h"
#include "engine/ui/touch_area.h"
#include "engine/ui/tween.h"
#include "engine/ui/tween_player.h"
#include "ui/window_manager.h"

namespace client {

void FadeScene::onCreate() {
  m_playFade = object().get<engine::TweenPlayer>();
  if (!m_playFade) return;
  m_playFade->hidesAtEnd = false;
  m_playFade->onFinished.handlers.set([this] { OnFinished(); });
  for (engine::Tween* tween : m_playFade->tweens()) {
    tween->rewind();
    tween->sample(0);
    tween->setEnabled(false);  // the curtain stays closed until a fade starts
  }
}

void FadeScene::SetFade(bool bIn, CommonCallBack funcFinish) {
  if (!m_playFade) return Call(funcFinish);
  m_listFinish.push_back(std::move(funcFinish));
  m_bIn = bIn;
  SetMoving(true);
  // A finger that comes down while it opens is meant for what lies behind.
  for (auto* area : object().allBelow<engine::TouchArea>(engine::Include::Inactive)) area->setEnabled(!bIn);
  object().setActive(true);
  m_playFade->play(bIn);
}

void FadeScene::OnFinished() {
  for (const CommonCallBack& finish : std::exchange(m_listFinish, {})) Call(finish);
  if (!m_listFinish.empty()) return;  // one of them has started the next fade
  SetMoving(false);
  if (m_bIn) object().setActive(false);
}

void FadeScene::SetMoving(bool bMoving) {
  if (std::exchange(m_bMoving, bMoving) == bMoving) return;
  bMoving ? WindowManager::DisableEscape() : WindowManager::EnableEscape();
}

}  // namespace client
