#pragma once

#include <cstdint>

namespace client {

// Every window that the window manager opens, in the order in which the back key closes them.
enum class eWindow : std::uint8_t {
  Buy,
  ItemBuy,
  Custom,
  DialogueOK,
  DialogueOK2,
  DialogueYesno,
  Input,
  Count,
  WaterTank,  // it and the profile open above windows and results, but questions stand above them
  Profile,
  Result,
  BattleResult,
  TreasureBoxResult,
  PetReward,
  FishingResult,
  FishingInfo,
  Ranking,
  BuyFashion,
  Feed,
  Friend,
  Post,
  Shop,
  Option,
  Channel,
  Workbook,
  CustomItem,
  ItemShop,
  PetShop,
  Event,
  Inventory,
  PetInventory,
  PetAction,
  Policy,
  Notification,
  Waiting,
  Continue,
  Setting,
  Video,
  DataLoading,
  End
};
inline constexpr int kWindowCount = static_cast<int>(eWindow::End);

}  // namespace client
