/*
 * Copies the cache's progress into a bar and a percent label on each frame, while Show plays the
 * tween that brings them in or out.
 */
#include "lobby/loading_ui.h"

#include <cmath>

#include "engine/scene/description.h"
#include "engine/ui/label.h"
#include "engine/ui/progress_bar.h"
#include "engine/ui/tween_player.h"
#include "foundation/effects/cache_manager.h"
#include "ui/windows/label_text.h"

namespace client {

void LoadingUI::describe(engine::Description& d) {
  d.child("LoadingBar", &LoadingUI::m_kLoadingSlider).child("LoadingBar/Label", &LoadingUI::m_kLoadingLabel);
}

void LoadingUI::onCreate() { m_kPlayShow = object().get<engine::TweenPlayer>(); }

void LoadingUI::Show(bool bShow) {
  if (m_kPlayShow) m_kPlayShow->play(bShow);
}

void LoadingUI::onFrame() {
  const CacheManager* cache = CacheManager::Instance();
  // Without a cache manager, bar and label keep their last values.
  if (cache == nullptr) return;
  if (m_kLoadingSlider) m_kLoadingSlider->setValue(cache->GetProgress(), engine::Notice::Silent);
  // Rounds to the nearest whole number, so 0.426 reads 43% and 0.996 already reads 100%.
  SetLabelText(m_kLoadingLabel, std::to_string(std::lrint(cache->GetProgress() * 100)) + "%");
}

}  // namespace client
