/*
 * Steps a sprite widget through a list of sprite names at a steady rate. Init, called by other
 * code or else by onCreate, keeps the names that the atlas knows. onFrame then shows one of them
 * each time the timer is due and begins again after the last.
 */
#include "ui/widgets/canvas_sprite_animation.h"

#include <algorithm>
#include <utility>

#include "engine/render/assets.h"
#include "engine/scene/scene_object.h"
#include "engine/ui/sprite_widget.h"

namespace client {

void CanvasSpriteAnimation::describe(engine::Description& d) {
  d.field("m_kAtlas", &CanvasSpriteAnimation::m_kAtlas);
  d.field("m_strAniSpriteName", &CanvasSpriteAnimation::m_strAniSpriteName);
  d.field("m_iAniFrameRate", &CanvasSpriteAnimation::m_iAniFrameRate);
}

void CanvasSpriteAnimation::onCreate() {
  // An atlas given to Init earlier is not replaced by the one from the scene data.
  if (!m_bInit) Init(m_kAtlas);
}

void CanvasSpriteAnimation::Init(std::shared_ptr<engine::SpriteAtlas> kAtlas) {
  m_bInit = true;
  m_kImage = object().get<engine::SpriteWidget>();
  m_listAniSprites.clear();
  m_iAniIndex = 0;
  m_kTimer.Reset();
  if (!m_kImage || !kAtlas) return;
  // The names have to be checked before the atlas is moved into the widget, as kAtlas is empty
  // after that.
  std::copy_if(m_strAniSpriteName.begin(), m_strAniSpriteName.end(), std::back_inserter(m_listAniSprites),
               [&kAtlas](const std::string& name) { return kAtlas->has(name); });
  m_kImage->setAtlas(std::move(kAtlas));
}

void CanvasSpriteAnimation::onFrame() {
  // A rate of 0 or less counts as 1, so nothing is divided by zero. A rate of 10 gives 0.1 seconds
  // a sprite.
  const float delay = 1.0f / static_cast<float>(std::max(m_iAniFrameRate, 1));
  // The list must not be empty for the index and the remainder below.
  if (m_listAniSprites.empty() || !m_kImage || !Every(delay, m_kTimer)) return;
  m_kImage->setSprite(m_listAniSprites[m_iAniIndex]);
  m_iAniIndex = (m_iAniIndex + 1) % m_listAniSprites.size();
}

}  // namespace client
