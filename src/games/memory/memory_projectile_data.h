#pragma once

#include <cstdint>
#include <functional>
#include <memory>
#include <utility>

#include "engine/scene/scene_object.h"
#include "foundation/callbacks.h"

namespace client {

class MemoryProjectile;
struct MemoryGameCardData;

// One use of a card's skill, shared by all that flies for it: whom it is meant for and what a hit does.
struct MemoryProjectileData {
  // What a hit does, by the projectile or, where the card has none, by itself. True where it had an effect.
  using OnMemoryProjectileHit = std::function<bool(const MemoryProjectile*)>;

  const MemoryGameCardData* m_kCardData = nullptr;
  engine::Ref<engine::SceneObject> m_transHit;
  float m_fHitOffset = 0;  // so far before the target it stops
  std::int32_t m_iCount = 1;
  float m_fCountDelay = 0.1f;
  OnMemoryProjectileHit m_funcOnProjectileHitAction;  // none before both devices have agreed: nothing hits until then
  CommonCallBack m_funcOnFinish;
  std::int32_t m_iHitCount = 0;

  bool Hit(const MemoryProjectile* kProjectile) {
    ++m_iHitCount;
    return m_funcOnProjectileHitAction && m_funcOnProjectileHitAction(kProjectile);
  }
  std::int32_t GetRemainHitCount() const { return m_iCount - m_iHitCount; }
  void Finish() { Call(std::exchange(m_funcOnFinish, {})); }  // once
};

using MemoryProjectileDataPtr = std::shared_ptr<MemoryProjectileData>;

}  // namespace client
