/*
 * Asks whether to buy one piece of an item and sends the purchase. OpenWindow looks up the item
 * and fills the window; OnButtonYes checks bag room and money before it asks the server. The
 * answer comes to static functions that need no popup object, close the window and tell the player
 * how it went. Missing money, found here or by the server, leads to the same messages.
 */
#include "screens/bag/item_buy_popup.h"

#include <utility>

#include "engine/core/text.h"
#include "engine/scene/description.h"
#include "engine/ui/label.h"
#include "engine/ui/sprite_widget.h"
#include "foundation/client_front.h"
#include "net/web/common_web_packet_process.h"
#include "net/web/recv_global_data.h"
#include "net/web/web_results.h"
#include "screens/bag/string_ids.h"
#include "screens/common/purchase.h"
#include "screens/common/server_talk.h"
#include "tables/game_table_data_util.h"
#include "tables/string_manager.h"
#include "tables/tell_player.h"
#include "ui/widgets/ui_sprite_expansion.h"
#include "ui/window_manager.h"
#include "ui/windows/label_text.h"

namespace client {
namespace {

// The money shop opens from the message's callback, on the category of the currency that is short.
void TellNoCoins() {
  TellPlayer(string_id::NoCoinsLeft, [] { OpenMoneyShop(eShopCategory::Coin); });
}
void TellNoJewels() {
  TellPlayer(string_id::NotEnoughJewel, [] { OpenMoneyShop(eShopCategory::Jewel); });
}

}  // namespace

void ItemBuyPopup::describe(engine::Description& d) {
  WindowBase::describe(d);
  using C = ItemBuyPopup;
  d.field("titleIcon", &C::titleIcon).field("mainIcon", &C::mainIcon).field("buttonIcon", &C::buttonIcon);
  d.field("titleLabel", &C::titleLabel).child("Window/Desc", &C::m_labelDesc);
  d.child("Window/Button_Yes/Price", &C::m_labelYes).child("Window/Button_No/Price", &C::m_labelNo);
  d.operation("OnButtonYes", &C::OnButtonYes).operation("OnButtonNo", &C::OnButtonNo);
}

void ItemBuyPopup::onCreate() {
  for (const auto& icon : {titleIcon, mainIcon}) {
    // These two show item icons, which come from a bundle atlas; buttonIcon shows a currency and
    // isn't included.
    if (icon) UISpriteExpansion::LoadBundleAtlas(*icon, eBundleAtlas::MMOItemIcon);
  }
}

void ItemBuyPopup::OpenWindow(const WindowArguments& kArguments) {
  m_kItemData = GameTableDataUtil::GetGameData<Data_Item>(kArguments.lID);
  // For an unknown id the pointer stays null, and OnButtonYes then does nothing.
  if (m_kItemData == nullptr) return;
  for (const auto& icon : {titleIcon, mainIcon}) {
    if (icon) icon->setSprite(m_kItemData->Icon);
  }
  if (buttonIcon) buttonIcon->setSprite(GetMoneyIcon(m_kItemData->CostType));
  SetLabelText(titleLabel, engine::fill(StringManager::GetString(string_id::AskBuyItem),
                                        {StringManager::GetString(m_kItemData->TitleID)}));
  SetLabelText(m_labelDesc, string_id::ItemNeeded);
  SetLabelText(m_labelYes, std::to_string(m_kItemData->CostValue));
  SetLabelText(m_labelNo, string_id::Cancel);
}

void ItemBuyPopup::OnButtonYes() {
  // m_bSendPacket keeps a second press from buying the item twice. The room in the bag is checked
  // before the money.
  if (m_kItemData == nullptr || m_bSendPacket || !CheckBagRoom(m_kItemData->ID)) return;
  const RecvGlobalData& player = RecvGlobalData::Instance();
  const Cost cost = Cost::Of(m_kItemData->CostType, m_kItemData->CostValue);
  // Either amount being short is enough. With a price of 30 jewels and 20 in hand, 20 < 30 ends
  // the purchase here and no request goes out.
  if (player.m_iCoin < cost.lCoin || player.m_iJewel < cost.lJewel) {
    WindowManager::CloseItemBuyPopup();
    // Uses only the local cost, so nothing of the popup is needed after it has been closed.
    return cost.lCoin > 0 ? TellNoCoins() : TellNoJewels();
  }
  m_bSendPacket = true;
  ClientFront::current().PlayUISound(eUISound::Positive);
  WindowManager::CloseInventory(false);
  if (cost.lCoin + cost.lJewel <= 0) return;
  static ServerTalk purchases;  // the player is told also where the popup has gone
  purchases.Ask(
      [iItemID = m_kItemData->ID](CommonWebPacketProcess& web, const ServerTalk::Answer& answer) {
        web.Send_Packet_BuyInvenItem(iItemID, 1, answer(Success_Packet), answer.Failure());
      },
      Failed_Packet);
}

void ItemBuyPopup::OnButtonNo() {
  ClientFront::current().PlayUISound(eUISound::Negative);
  WindowManager::CloseItemBuyPopup();
}

void ItemBuyPopup::Success_Packet() {
  WindowManager::CloseItemBuyPopup();
  constexpr std::int32_t kToolsCategory = 1;
  // Opens the bag, at the category of the constant above, from the message's callback and not at
  // once.
  TellPlayer(string_id::Bought, [] { WindowManager::OpenInventory(kToolsCategory); });
}

void ItemBuyPopup::Failed_Packet(int iResult) {
  WindowManager::CloseItemBuyPopup();
  switch (iResult) {
    // The server decides by its own figures, so money or room can still be short after the checks
    // in OnButtonYes have passed.
    case result::CoinsShort:
      return TellNoCoins();
    case result::JewelsShort:
      return TellNoJewels();
    case result::BagFull:
      return TellPlayer(string_id::BagFull, {});
    default:
      return TellPlayer(string_id::CouldntBuy, {});
  }
}

}  // namespace client
