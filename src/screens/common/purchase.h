#pragma once

#include <cstdint>

#include "engine/core/ref.h"
#include "foundation/callbacks.h"
#include "net/web/recv_shop_data.h"

namespace engine {
class Label;
class SpriteWidget;
}  // namespace engine

namespace client {

// What something costs. A table row whose CostType is neither coins nor jewels can't be bought.
struct Cost {
  std::int64_t lCoin = 0;
  std::int64_t lJewel = 0;

  static Cost Of(std::int32_t iCostType, std::int64_t lValue);
  Cost& operator+=(const Cost& kOther);
};
const char* GetMoneyIcon(std::int32_t iCostType);
void ShowPrice(const engine::Ref<engine::SpriteWidget>& spriteMoney, const engine::Ref<engine::Label>& labelPrice,
               std::int32_t iCostType, std::int64_t lValue);

// What a window does while the player is away to buy money.
struct ShopVisit {
  CommonCallBack funcLeave{};
  CommonCallBack funcReturn{};
};

// Whether the player has the money. If not, he is asked whether to go to the shop for what is short, coins first.
bool CheckMoney(const Cost& kCost, const ShopVisit& kVisit);
// Whether so many more of an item fit into the bag. If not, he is told that it is full.
bool CheckBagRoom(std::int32_t iItemID, std::int32_t iCount = 1);
// The same answers where the server refused a purchase; any other result is told by its number.
void TellRefusedPurchase(int iResult, const ShopVisit& kVisit);

// An order without an answer may have changed what the player has. Windows that show any of it have it read anew as
// they open; then funcRead runs. Else nothing happens.
void ReadOwnedInDoubt(const CommonCallBack& funcRead = {});

// In the village or the lobby, whichever it is. False where it is open already, or there is none.
bool OpenMoneyShop(eShopCategory eTab, const CommonCallBack& funcClose = {});

}  // namespace client
