/*
 * Opens the store with the products of the table and leads a purchase from the store's answer over
 * the server's credit to the confirmation. StartPurchase reaches the store only after
 * onStoreOpened. The caller's callbacks wait in members until the store answers, then move on with
 * the receipt. A receipt that fails sets m_bUncredited, which lets InitIAP open the store again.
 */
#include "services/store_purchases.h"

#include <optional>
#include <utility>

#include "engine/core/find.h"
#include "engine/core/log.h"
#include "engine/device/device.h"
#include "engine/scene/component.h"
#include "foundation/client_front.h"
#include "net/web/common_web_packet_process.h"
#include "net/web/recv_shop_data.h"
#include "services/store_receipt.h"
#include "services/string_ids.h"
#include "tables/data_manager.h"
#include "tables/tell_player.h"

namespace client {

using engine::PurchaseAnswer;
using engine::PurchaseFailure;
using engine::StoreProduct;

void StorePurchases::InitIAP() {
  // An opening under way is never started twice, and an open store is opened again only where
  // something is uncredited.
  if (m_bProcessInit || (m_bInitIAP && !m_bUncredited)) return;
  m_bProcessInit = true;
  // Until the store answers, StartPurchase now fails with -1.
  m_bInitIAP = m_bUncredited = false;
  m_listPurchaseData.clear();
  std::vector<std::string> products;
  for (const IAPContents& row : DataManager::Instance().GetAllIAPData()) {
    m_listPurchaseData.push_back({row, std::nullopt});
    // Rows may share a product: each keeps its entry, but the store is asked for the id once.
    if (!engine::contains(products, row.m_strProductID)) {
      products.push_back(row.m_strProductID);
    }
  }
  engine::Store::current().open(products, *this);
}

// The result points into m_listPurchaseData, so it must not be kept across InitIAP, which clears
// the list.
const PurchaseData* StorePurchases::GetPurchaseData(std::string_view strProductID) const {
  return engine::findWhere(m_listPurchaseData,
                           [=](const PurchaseData& data) { return data.m_kGoodsData.m_strProductID == strProductID; });
}

void StorePurchases::StartPurchase(const std::string& strProductID, OnBuySuccess funcSuccess,
                                   CommonCallBackInt funcFail) {
  if (!m_bInitIAP) return Call(funcFail, -1);
  m_funcSuccess = std::move(funcSuccess);
  m_funcFail = std::move(funcFail);
  // Comes before buy: if the store answered during that call, a sign set afterwards would stay
  // until WaitForStore ends it.
  ShowBusy(true);
  engine::Store::current().buy(strProductID);
}

// As long as the store works. The request to our server has a sign of its own, which ends where a dialog asks the
// player to try again.
void StorePurchases::ShowBusy(bool bBusy) {
  if (std::exchange(m_bBusy, bBusy) != bBusy) ClientFront::current().ShowLoadingIcon(bBusy);
  // Stopped on each call, so a new purchase gets the full time and not the rest of an earlier one.
  m_kPatience.stop();
  // The object must be a Component as well; otherwise this cast of a reference throws
  // std::bad_cast.
  if (bBusy) m_kPatience = dynamic_cast<engine::Component&>(*this).run(WaitForStore());
}

// The answer may take days, where a parent has to allow the purchase first.
engine::Routine StorePurchases::WaitForStore() {
  constexpr float kLongestSign = 60;
  co_await engine::waitRealSeconds(kLongestSign);
  // Only the sign goes. The callbacks stay for an answer that comes later.
  ShowBusy(false);
}

void StorePurchases::onStoreOpened(const std::vector<StoreProduct>& listProduct) {
  m_bProcessInit = false;
  m_bInitIAP = true;
  for (PurchaseData& data : m_listPurchaseData) {
    // A row that the store doesn't list keeps no product data: its price reads "-" and it can't be
    // bought.
    for (const StoreProduct& product : listProduct) {
      if (product.id == data.m_kGoodsData.m_strProductID) data.m_kProductData = product;
    }
  }
  onInitIAPComplete.run();
}

void StorePurchases::onStoreClosed() {
  m_bProcessInit = false;
  m_bInitIAP = false;
  // Starting from 3, the store is tried up to four times before the listeners hear of the failure.
  // They are called on success too, so they have to ask IsInitIAP.
  if (m_iRemainRetryInitCount == 0) return onInitIAPComplete.run();
  --m_iRemainRetryInitCount;
  InitIAP();
}

PurchaseAnswer StorePurchases::onPurchased(const StoreProduct* kProduct) {
  ShowBusy(false);
  // Taken out first, so that a callback can start the next purchase and store its own.
  const OnBuySuccess success = std::exchange(m_funcSuccess, nullptr);
  const CommonCallBackInt fail = std::exchange(m_funcFail, nullptr);
  if (kProduct != nullptr) return Send_Receipt(*kProduct, success, fail);
  // Without a product there is no receipt to send, so this ends at once with a gain of 0.
  Call(success, eShopCategory::Jewel, 0);
  return PurchaseAnswer::Complete;
}

void StorePurchases::onPurchaseFailed(const StoreProduct& kProduct, PurchaseFailure eReason) {
  ShowBusy(false);
  const OnBuySuccess success = std::exchange(m_funcSuccess, nullptr);
  const CommonCallBackInt fail = std::exchange(m_funcFail, nullptr);
  if (eReason == PurchaseFailure::PurchasePending || eReason == PurchaseFailure::Duplicate) {
    // Paid for earlier: the server knows whether it has been credited.
    Send_Receipt(kProduct, success, fail);
    return;
  }
  // 0 because the player is told the reason right below.
  Call(fail, 0);
  if (eReason == PurchaseFailure::Cancelled) return TellPlayer(string_id::PurchaseCancelled, {});
  TellPlayer(string_id::PurchaseFailed, {}, enumNames(eReason)[static_cast<int>(eReason)]);
}

PurchaseAnswer StorePurchases::Send_Receipt(const StoreProduct& kProduct, const OnBuySuccess& funcSuccess,
                                            const CommonCallBackInt& funcFail) {
  // The server may answer after this object is gone, so the flag is set only while it lives; the
  // caller's callback runs either way.
  const auto failed = [self = engine::Ref(this), funcFail](int iResult) {
    if (self) self->m_bUncredited = true;
    Call(funcFail, iResult == 0 ? -1 : iResult);  // the server said nothing, and with 0 nobody would tell the player
  };
  CommonWebPacketProcess* web = CommonWebPacketProcess::Instance();
  if (web == nullptr || !engine::Device::current().online()) {
    failed(-1);
    return PurchaseAnswer::Pending;
  }
  const std::optional<StoreReceipt> receipt = ReadReceipt(kProduct);
  if (!receipt) {
    engine::logWarning("The store's receipt for " + kProduct.id + " can't be read");
    failed(-1);
    return PurchaseAnswer::Pending;
  }
  // Keeps a copy of the id and doesn't use this object, so a late credit is still confirmed.
  // Without a callback, as for a purchase that the store reports by itself, ClientFront tells the
  // player.
  const auto credited = [id = kProduct.id, funcSuccess](eShopCategory eCategory, std::int64_t lGained) {
    engine::Store::current().confirm(id);
    funcSuccess ? funcSuccess(eCategory, lGained) : ClientFront::current().TellPurchase(eCategory, lGained);
  };
  web->Send_Packet_BuyJewel(kProduct.id, receipt->m_strSign, receipt->m_strOrderID, credited, failed);
  // The server hasn't answered yet; credited confirms the purchase later.
  return PurchaseAnswer::Pending;
}

}  // namespace client
