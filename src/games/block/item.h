#pragma once

#include <cstdint>

#include "engine/scene/component.h"

namespace engine {
class Description;
class SpriteWidget;
}  // namespace engine

namespace client {

enum class ItemType : std::int32_t { None, Ball, Spread, HorizontalDamage, VerticalDamage, Bomb, Clone, Count };
inline constexpr const char* kItemTypeNames[] = {"None",           "Ball", "Spread", "HorizontalDamage",
                                                 "VerticalDamage", "Bomb", "Clone",  "Count"};
inline const auto& enumNames(ItemType) { return kItemTypeNames; }

// Something on the board that balls pass through, to their advantage.
class Item : public engine::Component {
 public:
  ItemType GetItemType() const { return itemType; }
  void Destroy();  // back to its pool

  static void describe(engine::Description& d);
  void onCreate() override;

 private:
  ItemType itemType = ItemType::None;
  engine::Ref<engine::SpriteWidget> m_kIcon, m_kBackground;
};

}  // namespace client
