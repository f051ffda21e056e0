/*
 * Finds out whether a purchase can go ahead and tells the player why not: CheckMoney and
 * CheckBagRoom look at the player's data before an order, and TellRefusedPurchase turns the
 * server's refusal into the same dialogs. Cost holds coins and jewels side by side, so that
 * several prices can be added up and checked at once.
 */
#include "screens/common/purchase.h"

#include "engine/core/text.h"
#include "engine/ui/sprite_widget.h"
#include "foundation/client_front.h"
#include "net/web/common_web_packet_process.h"
#include "net/web/recv_global_data.h"
#include "net/web/web_results.h"
#include "screens/common/server_talk.h"
#include "screens/common/tell.h"
#include "tables/data_rows.h"
#include "ui/panel_changer.h"
#include "ui/window_manager.h"
#include "ui/windows/label_text.h"

namespace client {
Cost Cost::Of(std::int32_t iCostType, std::int64_t lValue) {
  // A jewel price of 30 becomes 0 coins and 30 jewels; a type that is neither gives 0 for both.
  return {iCostType == kCostsCoins ? lValue : 0, iCostType == kCostsJewels ? lValue : 0};
}

Cost& Cost::operator+=(const Cost& kOther) {
  lCoin += kOther.lCoin;
  lJewel += kOther.lJewel;
  return *this;
}

const char* GetMoneyIcon(std::int32_t iCostType) {
  return iCostType == kCostsJewels ? "common_icon_jewel2" : "common_icon_coin2";
}

void ShowPrice(const engine::Ref<engine::SpriteWidget>& spriteMoney, const engine::Ref<engine::Label>& labelPrice,
               std::int32_t iCostType, std::int64_t lValue) {
  if (spriteMoney) spriteMoney->setSprite(GetMoneyIcon(iCostType));
  SetLabelText(labelPrice, engine::grouped(lValue));
}

bool CheckMoney(const Cost& kCost, const ShopVisit& kVisit) {
  const RecvGlobalData& player = RecvGlobalData::Instance();
  if (player.m_iCoin < kCost.lCoin) {
    WindowManager::NotEnoughCoin(kVisit.funcLeave, kVisit.funcReturn);
    // Ends here, so a player who is short of both is asked about coins alone.
    return false;
  }
  if (player.m_iJewel < kCost.lJewel) {
    WindowManager::NotEnoughJewel(kVisit.funcLeave, kVisit.funcReturn);
    return false;
  }
  return true;
}

bool CheckBagRoom(std::int32_t iItemID, std::int32_t iCount) {
  if (RecvGlobalData::Instance().GetMMOItemEmptyCount(iItemID) >= iCount) return true;
  WindowManager::OpenNeedBagExtend();
  return false;
}

void TellRefusedPurchase(int iResult, const ShopVisit& kVisit) {
  switch (iResult) {
    case result::BagFull:
      return WindowManager::OpenNeedBagExtend();
    case result::JewelsShort:
      return WindowManager::NotEnoughJewel(kVisit.funcLeave, kVisit.funcReturn);
    case result::CoinsShort:
      return WindowManager::NotEnoughCoin(kVisit.funcLeave, kVisit.funcReturn);
    default:
      return TellError(iResult);
  }
}

void ReadOwnedInDoubt(const CommonCallBack& funcRead) {
  // One talk for the whole program: while it waits, a further call sends nothing and its funcRead
  // doesn't run. Nobody hangs it up, so funcRead may come after the window that asked has gone and
  // must allow for that.
  static ServerTalk lists;
  if (!RecvGlobalData::Instance().IsOwnedInDoubt() || lists.IsWaiting()) return;
  lists.Ask([funcRead](CommonWebPacketProcess& web, const ServerTalk::Answer& answer) {
    web.Send_Packet_InvenItemList(answer([funcRead] { Call(funcRead); }), true);
  });
}

bool OpenMoneyShop(eShopCategory eTab, const CommonCallBack& funcClose) {
  // The village has the first try; the panel changer is asked only if that answers false.
  if (ClientFront::current().OpenVillageShop(eTab, funcClose)) return true;
  return PanelChanger::OpenShop(eTab, funcClose);
}

}  // namespace client
