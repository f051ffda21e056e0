#pragma once

#include <optional>
#include <string>

#include "engine/device/store.h"
#include "tables/game_info.h"

namespace client {

// Something to buy with real money: the row of our table and what the store says about it.
struct PurchaseData {
  IAPContents m_kGoodsData;
  std::optional<engine::StoreProduct> m_kProductData;  // none until the store has answered

  bool EnablePurchase() const { return m_kProductData && m_kProductData->available; }
  std::string GetPrice() const { return m_kProductData ? m_kProductData->priceText : "-"; }
  double GetPriceNum() const { return m_kProductData ? m_kProductData->price : 0; }
  std::string GetProductName() const;
  std::string GetProductDescription() const;

 private:
  std::vector<std::string> GetValueTexts() const;
};

}  // namespace client
