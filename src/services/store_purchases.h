#pragma once

#include <string>
#include <string_view>
#include <vector>

#include "engine/core/callbacks.h"
#include "engine/device/store.h"
#include "engine/scene/routine.h"
#include "net/web/web_callbacks.h"
#include "services/purchase_data.h"

namespace client {

// Buys jewels with real money. A purchase is confirmed with the store only when our server has credited it;
// until then the store reports it again whenever it is opened. Part of a component.
class StorePurchases : public engine::StoreListener {
 public:
  virtual ~StorePurchases() = default;

  void InitIAP();  // again where something paid for hasn't been credited
  bool IsProcessInit() const { return m_bProcessInit; }
  bool IsInitIAP() const { return m_bInitIAP; }
  const std::vector<PurchaseData>& GetPurchaseDataList() const { return m_listPurchaseData; }
  const PurchaseData* GetPurchaseData(std::string_view strProductID) const;

  // Failures: the server's result, -1 when the store or the network isn't there, 0 when the store refused.
  void StartPurchase(const std::string& strProductID, OnBuySuccess funcSuccess, CommonCallBackInt funcFail);

  engine::CallbackList<> onInitIAPComplete;  // the store has opened, or won't

  void onStoreOpened(const std::vector<engine::StoreProduct>& listProduct) override;
  void onStoreClosed() override;
  engine::PurchaseAnswer onPurchased(const engine::StoreProduct* kProduct) override;
  void onPurchaseFailed(const engine::StoreProduct& kProduct, engine::PurchaseFailure eReason) override;

 private:
  void ShowBusy(bool bBusy);
  engine::Routine WaitForStore();
  engine::PurchaseAnswer Send_Receipt(const engine::StoreProduct& kProduct, const OnBuySuccess& funcSuccess,
                                      const CommonCallBackInt& funcFail);

  std::vector<PurchaseData> m_listPurchaseData;  // as in the table
  OnBuySuccess m_funcSuccess;                    // of the purchase that the store works on
  CommonCallBackInt m_funcFail;
  int m_iRemainRetryInitCount = 3;
  bool m_bProcessInit = false;
  bool m_bInitIAP = false;
  bool m_bUncredited = false;         // the server hasn't taken a receipt since the store was opened
  bool m_bBusy = false;               // the sign for waiting shows
  engine::RoutineHandle m_kPatience;  // takes it away
};

}  // namespace client
