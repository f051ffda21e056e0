/*
 * Shows a card's sprite at a requested size and passes an animated mask amount on to it late in
 * the frame, only when the amount has changed.
 */
#include "games/memory/memory_game_card_fx.h"

#include "engine/scene/description.h"
#include "engine/ui/sprite_widget.h"

namespace client {

void MemoryGameCardFX::describe(engine::Description& d) {
  using C = MemoryGameCardFX;
  d.field("m_kCardImage", &C::m_kCardImage).field("m_fMaskAmount", &C::m_fMaskAmount);
}

void MemoryGameCardFX::SetCard(std::string_view strSpriteName, int iWidth, int iHeight) {
  constexpr float kDrawnSize = 100;
  constexpr int kDepth = 3;
  if (!m_kCardImage) return;
  m_kCardImage->setSprite(strSpriteName);
  // 100 counts as full size, so a width of 150 gives a scale of 1.5.
  m_kCardImage->object().setLocalScale(
      {static_cast<float>(iWidth) / kDrawnSize, static_cast<float>(iHeight) / kDrawnSize, 1});
  m_kCardImage->setDepth(kDepth);
}

void MemoryGameCardFX::onLate() {
  if (m_fMaskAmount == m_fOldAmount) return;
  m_fOldAmount = m_fMaskAmount;
  if (m_kCardImage) m_kCardImage->setMaskAmount(m_fMaskAmount);
}

}  // namespace client
