/*
 * Turns one shop package into a row with name, icon, bonus share and price. SetUIShopListItem
 * stores the package and the buy callback, and UpdateUIShopListItem derives the labels from that
 * stored copy, so it can be called again alone when the store's products have become known. A tap
 * hands the row itself to the callback; the purchase is left to the receiver.
 */
#include "screens/money/shop_list_item.h"

#include <utility>

#include "engine/core/text.h"
#include "engine/scene/description.h"
#include "engine/ui/label.h"
#include "engine/ui/markup.h"
#include "engine/ui/sprite_widget.h"
#include "engine/ui/tween_player.h"
#include "net/web/common_web_packet_process.h"
#include "screens/money/string_ids.h"
#include "services/purchase_data.h"
#include "shell/service_manager.h"
#include "tables/string_manager.h"
#include "ui/show_object.h"
#include "ui/windows/label_text.h"
#include "village/signs/sign_tweens.h"

namespace client {
namespace {

std::int64_t NameOf(eShopCategory eGoodsType) {
  if (eGoodsType == eShopCategory::Coin) return string_id::CoinPackage;
  return eGoodsType == eShopCategory::Heart ? string_id::HeartPackage : string_id::JewelPackage;
}

const char* IconOf(eShopCategory eGoodsType) {
  if (eGoodsType == eShopCategory::Coin) return "shop_set_purchase";
  return eGoodsType == eShopCategory::Heart ? "shop_set_heart" : "shop_set_jewel";
}

}  // namespace

// Without a bonus both forms are alike: a value of 500 gives "500", not "500+0".
std::string GetName(const ShopObject& kPackage, bool bTotal) {
  const std::int64_t value = kPackage.m_iValue, bonus = kPackage.m_iBonus;
  const std::string amount =
      bTotal || bonus == 0 ? engine::grouped(value + bonus) : engine::grouped(value) + "+" + engine::grouped(bonus);
  return engine::fill(StringManager::GetString(NameOf(kPackage.m_eGoodsType)), {amount});
}

// A product ID means that the store sets the price, so no number of jewels is given. The row shows
// this "-" while GetPurchaseData finds no product.
std::string GetPriceString(const ShopObject& kPackage) {
  return kPackage.m_strProductID.empty() ? engine::grouped(std::int64_t{kPackage.m_iPrice}) : "-";
}

void ShopListItem::describe(engine::Description& d) {
  using C = ShopListItem;
  d.child("Group_Event", &C::m_objEvent).child("Group_Event/Label_Value", &C::m_labelEvent);
  d.child("Group_Event/Label_Caption", &C::m_labelEventCaption).child("Texture_Icon", &C::m_textureIcon);
  d.child("Sprite_Icon", &C::m_spriteIcon).child("Label_Name", &C::m_labelName);
  d.child("Button_Buy/Group_IAP", &C::m_objGroupPriceIAP).child("Button_Buy/Group_Jewel", &C::m_objGroupPriceJewel);
  d.child("Button_Buy/Group_IAP/Label_Price", &C::m_labelPriceIAP);
  d.child("Button_Buy/Group_Jewel/Label_Price", &C::m_labelPriceJewel);
  d.operation("OnButtonBuy", &C::OnButtonBuy);
}

// Asked anew on each call and not kept, so a later update can find a product that an earlier one
// missed. Also null without a ServiceManager, so callers check it.
const PurchaseData* ShopListItem::GetPurchaseData() const {
  const ServiceManager* services = ServiceManager::Instance();
  return services && !m_kShopData.m_strProductID.empty() ? services->GetPurchaseData(m_kShopData.m_strProductID)
                                                         : nullptr;
}

void ShopListItem::SetUIShopListItem(const ShopObject& kShopData, OnBuyItem funcBuy) {
  m_kShopData = kShopData;
  m_funcBuy = std::move(funcBuy);
  m_tweenPlay = object().get<engine::TweenPlayer>();
  if (m_tweenPlay) {
    ShowStart(*m_tweenPlay);
    m_tweenPlay->playForward();
  }
  UpdateUIShopListItem();
}

void ShopListItem::UpdateUIShopListItem() {
  // The category gives the base and m_IDX, padded to two places, the ending: coins with index 12
  // use "shop_set_purchase12".
  LoadShopIcon(IconOf(m_kShopData.m_eGoodsType) + engine::padded(m_kShopData.m_IDX, 2));
  ShowObject(m_objEvent, m_kShopData.m_iBonus > 0);
  const PurchaseData* purchase = GetPurchaseData();
  // Just one of the two price groups shows. The product found decides, not the product ID, so a
  // package of the store without a known product falls to the jewel group.
  ShowObject(m_objGroupPriceIAP, purchase != nullptr);
  ShowObject(m_objGroupPriceJewel, purchase == nullptr);
  SetLabelText(m_labelPriceIAP, purchase ? purchase->GetPrice() : std::string());
  SetLabelText(m_labelPriceJewel, GetPriceString(m_kShopData));
  SetLabelText(m_labelEvent, GetBonusText());
  SetLabelText(m_labelName, engine::stripMarkup(GetName(m_kShopData, false)));
  SetUIString();
}

void ShopListItem::SetUIString() { SetLabelText(m_labelEventCaption, string_id::Bonus); }

void ShopListItem::LoadShopIcon(const std::string& strIcon) {
  // The new name is stored and the old one compared in one step, so updating a row with the same
  // icon doesn't load it again.
  if (std::exchange(m_strLastIconName, strIcon) == strIcon) return;
  const bool bDownload = ServerInfo::ms_bUseShopIconURL;
  if (m_textureIcon) m_textureIcon->object().setActive(bDownload);
  if (m_spriteIcon) m_spriteIcon->object().setActive(!bDownload);
  if (!bDownload) {
    if (m_spriteIcon) m_spriteIcon->setSprite(strIcon);
  } else if (m_textureIcon) {
    // Emptied first, so that the former icon isn't seen beside the new package while the download
    // runs.
    m_textureIcon->setTexture(nullptr);
    m_kIconLoad.stop();  // the last one may come later than this
    m_kIconLoad = CommonWebPacketProcess::Instance()->LoadTexture(m_textureIcon.get(),
                                                                  ServerInfo::ms_strShopIconURL + "/" + strIcon, true);
  }
}

// How much cheaper each piece is with the bonus.
std::string ShopListItem::GetBonusText() const {
  // The saving per piece, cut to whole percents. Value 1000, bonus 200, price 10: 1 - 10 / (1.2 *
  // 10) is 0.166, so "16%". With a price of 0 that would divide by zero, so the plain ratio 200 /
  // 1000 gives "20%". Without a bonus or a value the text is empty.
  const auto value = static_cast<float>(m_kShopData.m_iValue), bonus = static_cast<float>(m_kShopData.m_iBonus);
  if (bonus <= 0 || value <= 0) return {};
  const PurchaseData* purchase = GetPurchaseData();
  const auto price = purchase ? static_cast<float>(purchase->GetPriceNum()) : static_cast<float>(m_kShopData.m_iPrice);
  const float share = price > 0 ? 1 - price / (((value + bonus) / value) * price) : bonus / value;
  return std::to_string(static_cast<int>(share * 100)) + "%";
}

void ShopListItem::OnButtonBuy() { Call(m_funcBuy, *this); }

}  // namespace client
