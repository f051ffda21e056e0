#pragma once

#include <functional>

#include "engine/scene/component.h"
#include "foundation/callbacks.h"

namespace engine {
class Description;
class Label;
class SpriteWidget;
class Widget;
}  // namespace engine

namespace client {

class MMOPetModelViewer;
struct Data_Actor;

// A pet that can be bought, from all sides.
class PetShopDetail : public engine::Component {
 public:
  using OnBuyItem = std::function<bool(const Data_Actor& kRow)>;
  static void describe(engine::Description& d);

  void SetPetShopDetail(const Data_Actor& kItemData, OnBuyItem funcOnBuyItem, CommonCallBack funcOnClose);
  void UpdateUIInventoryDetail();
  void SetUIPrice();
  void OnButtonBuy();
  void OnClosePetShopDetail();
  void SetUIString();

 private:
  engine::Ref<engine::Widget> m_kWidgetAnchor;  // set by the scene
  engine::Ref<MMOPetModelViewer> m_kModelViewer;
  engine::Ref<engine::Label> m_labelName, m_labelDescription, m_labelPrice;
  engine::Ref<engine::SpriteWidget> m_spritePriceBG, m_spritePrice;
  const Data_Actor* m_kItemData = nullptr;
  OnBuyItem m_funcOnBuyItem;
  CommonCallBack m_funcOnClose;
  bool m_bInit = false;
};

}  // namespace client
