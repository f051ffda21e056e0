#include "ui/window_rows.h"

#include <algorithm>

namespace client {
namespace {

using enum eWindowStyle;

constexpr WindowRow kRows[] = {
    {eWindow::WaterTank, "waterTankPopup", Result, kOwnLayer, 10},
    {eWindow::Profile, "profilePopup", Screen, kOwnLayer, 19, 20},
    {eWindow::Buy, "buyPopup", Popup, kClosesSetting},
    {eWindow::ItemBuy, "itemBuyPopup", Popup, kClosesSetting},
    {eWindow::Custom, "CustomPopup"},
    {eWindow::DialogueOK, "okPopup"},
    {eWindow::DialogueOK2, "okPopup2"},
    {eWindow::DialogueYesno, "yesnoPopup"},
    {eWindow::Result, "resultPopup"},
    {eWindow::BattleResult, "battleResultPopup"},
    {eWindow::TreasureBoxResult, "treasureboxResultPopup", Result, kOwnLayer, 10},
    {eWindow::PetReward, "petRewardPopup", Result, kOwnLayer, 10},
    {eWindow::FishingResult, "fishingResultPopup", Result, kOwnLayer, 10},
    {eWindow::FishingInfo, "fishingInfoPopup", Result, kOwnLayer, 1},
    {eWindow::Ranking, "rankingPopup"},
    {eWindow::Input, "inputPopup"},
    {eWindow::Count, "countPopup"},
    {eWindow::BuyFashion, "buyFashionPopup"},
    {eWindow::Feed, "feedPopup", Screen, kOwnLayer, 19, 20},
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
    {eWindow::Inventory, "inventoryPopup", Screen, kHeardIfHidden},
    {eWindow::PetInventory, "petInventoryPopup", Screen, kHeardIfHidden},
    {eWindow::PetAction, "petActionPopup", Screen},
    {eWindow::Policy, "policyPopup", Popup, kClosesSetting},
    {eWindow::Notification, "notificationPopup", Popup, kClosesSetting},
    {eWindow::Waiting, "waitingPopup", Popup, kClosesSetting},
    {eWindow::Continue, "continuePopup"},
    {eWindow::Setting, "settingWindow", Popup, kOwnScale},
    {eWindow::Video, "videoPopup"},
    {eWindow::DataLoading, "dataLoadingPopup"},
};

constexpr bool InOrder() {
  for (std::size_t i = 0; i < std::size(kRows); ++i) {
    if (kRows[i].eKind != static_cast<eWindow>(i)) return false;
  }
  return std::size(kRows) == kWindowCount;
}
static_assert(InOrder(), "a row's place is its kind's number");

}  // namespace

const WindowRow& RowOf(eWindow eKind) { return kRows[static_cast<std::size_t>(eKind)]; }

}  // namespace client

void engine::ValueTraits<client::WindowTemplates>::read(client::WindowTemplates& templates, Json json,
                                                        const BindContext& context) {
  for (std::size_t i = 0; i < json.size(); ++i) {
    const auto row = std::find_if(std::begin(client::kRows), std::end(client::kRows),
                                  [&](const client::WindowRow& r) { return json.key(i) == r.strField; });
    if (row == std::end(client::kRows)) {
      context.problem("there is no window kind \"" + std::string(json.key(i)) + "\"");
    } else {
      templates[row->eKind] = json.member(i).asText();
    }
  }
}

void engine::ValueTraits<client::WindowTemplates>::write(const client::WindowTemplates& templates,
                                                         JsonWriter& writer) {
  writer.beginObject();
  for (const client::WindowRow& row : client::kRows) {
    const std::string& name = templates.strNames[static_cast<std::size_t>(row.eKind)];
    if (!name.empty()) writer.member(row.strField, std::string_view(name));
  }
  writer.endObject();
}
