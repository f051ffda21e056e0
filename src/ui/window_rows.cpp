/*
 * Holds the fixed table that tells how each kind of window is treated: its template, its style,
 * its rules and its two sounds. RowOf finds a row by using the kind's number as an index, without
 * a search. That works only while the rows stand in the order of the enum, which InOrder checks
 * when the program is built.
 */
#include "ui/window_rows.h"

#include <cstddef>
#include <iterator>

namespace client {
namespace {

using enum eWindowStyle;

// Fields left out take the defaults of WindowRow: Popup style, no rules and the common popup
// sounds. Rules are bits joined with |, so kClosesSetting | kStopsBackKey is 1 + 16 = 17, and
// Has(kOwnLayer) on it gives 17 & 2 = 0, false. A new kind needs its row at the same place as in
// the enum.
constexpr WindowRow kRows[] = {
    {eWindow::Buy, "buyPopup", Popup, kClosesSetting},
    {eWindow::ItemBuy, "itemBuyPopup", Popup, kClosesSetting},
    {eWindow::Custom, "CustomPopup"},
    {eWindow::DialogueOK, "okPopup"},
    {eWindow::DialogueOK2, "okPopup2"},
    {eWindow::DialogueYesno, "yesnoPopup"},
    {eWindow::Input, "inputPopup"},
    {eWindow::Count, "countPopup"},
    {eWindow::WaterTank, "waterTankPopup", Result, kOwnLayer, eUISound::Start},
    {eWindow::Profile, "profilePopup", Screen, kOwnLayer, eUISound::BookOpen, eUISound::BookClose},
    {eWindow::Result, "resultPopup"},
    {eWindow::BattleResult, "battleResultPopup"},
    {eWindow::TreasureBoxResult, "treasureboxResultPopup", Result, kOwnLayer, eUISound::Start},
    {eWindow::PetReward, "petRewardPopup", Result, kOwnLayer, eUISound::Start},
    {eWindow::FishingResult, "fishingResultPopup", Result, kOwnLayer, eUISound::Start},
    {eWindow::FishingInfo, "fishingInfoPopup", Result, kOwnLayer, eUISound::PopupClose},
    {eWindow::Ranking, "rankingPopup"},
    {eWindow::BuyFashion, "buyFashionPopup"},
    {eWindow::Feed, "feedPopup", Screen, kOwnLayer, eUISound::BookOpen, eUISound::BookClose},
    {eWindow::Friend, "friendPopup", Screen},
    {eWindow::Post, "postPopup", Screen},
    {eWindow::Shop, "shopPopup", Screen},
    {eWindow::Option, "optionPopup", Screen, kOwnLayer},
    {eWindow::Channel, "channelPopup", Screen, kOwnLayer},
    {eWindow::Workbook, "workbookPopup", Screen, kOwnLayer},
    {eWindow::CustomItem, "customItemPopup", Screen},
    {eWindow::ItemShop, "itemShopPopup", Screen, kHeardIfNew},
    {eWindow::PetShop, "petShopPopup", Screen, kHeardIfNew},
    {eWindow::Event, "eventPopup", Popup, kClosesSetting},
    {eWindow::Inventory, "inventoryPopup", Screen, kHeardIfNew},
    {eWindow::PetInventory, "petInventoryPopup", Screen, kHeardIfNew},
    {eWindow::PetAction, "petActionPopup", Screen},
    {eWindow::Policy, "policyPopup", Popup, kClosesSetting | kStopsBackKey},
    {eWindow::Notification, "notificationPopup", Popup, kClosesSetting | kStopsBackKey},
    {eWindow::Waiting, "waitingPopup", Popup, kClosesSetting | kStopsBackKey},
    {eWindow::Continue, "continuePopup", Popup, kStopsBackKey},
    {eWindow::Setting, "settingWindow", Popup, kOwnScale | kMissedByBackKey},
    {eWindow::Video, "videoPopup", Popup, kStopsBackKey},
    {eWindow::DataLoading, "dataLoadingPopup", Popup, kMissedByBackKey},
};

// The loop catches a row that is missing or swapped in the middle; a row missing at the end passes
// the loop and is caught by the size.
constexpr bool InOrder() {
  for (std::size_t i = 0; i < std::size(kRows); ++i) {
    if (kRows[i].eKind != static_cast<eWindow>(i)) return false;
  }
  return std::size(kRows) == kWindowCount;
}
static_assert(InOrder(), "a row's place is its kind's number");

}  // namespace

// The kind must be one of the table's own, below kWindowCount. The reference stays valid for the
// whole run, as the table is static.
const WindowRow& RowOf(eWindow eKind) { return kRows[static_cast<std::size_t>(eKind)]; }

}  // namespace client
