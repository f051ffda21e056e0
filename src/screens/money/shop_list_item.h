/*
 * Declares a shop row that keeps its own copy of a package, and two text helpers that need nothing
 * but the package. The owner calls SetUIShopListItem first; later updates and the buy callback
 * work on what it stored.
 */
#pragma once

#include <functional>
#include <string>

#include "engine/scene/component.h"
#include "engine/scene/routine.h"
#include "net/web/recv_shop_data.h"

namespace engine {
class Description;
class Label;
class SpriteWidget;
class TextureWidget;
class TweenPlayer;
}  // namespace engine

namespace client {

struct PurchaseData;

std::string GetName(const ShopObject& kPackage, bool bTotal);  // "1,000+200 coins", in total "1,200 coins"
std::string GetPriceString(const ShopObject& kPackage);        // in jewels

// A package of money in the currency shop.
class ShopListItem : public engine::Component {
 public:
  using OnBuyItem = std::function<void(ShopListItem& kItem)>;

  void SetUIShopListItem(const ShopObject& kShopData, OnBuyItem funcBuy);
  void UpdateUIShopListItem();
  void SetUIString();
  void OnButtonBuy();
  // Refers to the row's own copy, which the next SetUIShopListItem overwrites.
  const ShopObject& GetShopData() const { return m_kShopData; }
  const PurchaseData* GetPurchaseData() const;  // the store's product; none where jewels pay, or it is unknown

  static void describe(engine::Description& d);

 private:
  void LoadShopIcon(const std::string& strIcon);
  std::string GetBonusText() const;

  engine::Ref<engine::SceneObject> m_objEvent, m_objGroupPriceIAP, m_objGroupPriceJewel;
  engine::Ref<engine::Label> m_labelEvent, m_labelEventCaption, m_labelName, m_labelPriceIAP, m_labelPriceJewel;
  engine::Ref<engine::TextureWidget> m_textureIcon;
  engine::Ref<engine::SpriteWidget> m_spriteIcon;
  engine::Ref<engine::TweenPlayer> m_tweenPlay;
  ShopObject m_kShopData;
  OnBuyItem m_funcBuy;
  // The icon asked for last, compared to skip needless loads.
  std::string m_strLastIconName;
  // The running download, stopped before the next one starts.
  engine::RoutineHandle m_kIconLoad;
};

}  // namespace client
