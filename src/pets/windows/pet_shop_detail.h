#pragma once

#include <functional>

#include "pets/windows/pet_pane.h"

namespace engine {
class SpriteWidget;
}

namespace client {

// A pet that can be bought, from all sides.
class PetShopDetail : public PetPane {
 public:
  using OnBuyItem = std::function<bool(const Data_Actor& kRow)>;
  static void describe(engine::Description& d);

  void SetPetShopDetail(const Data_Actor& kItemData, OnBuyItem funcOnBuyItem);
  void OnButtonBuy();

 private:
  engine::Ref<engine::Label> m_labelBuy, m_labelPrice;
  engine::Ref<engine::SpriteWidget> m_spritePrice;
  OnBuyItem m_funcOnBuyItem;
};

}  // namespace client
