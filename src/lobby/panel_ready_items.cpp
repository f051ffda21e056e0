// What a player takes into a game, and what it costs to have more of it.
#include <algorithm>
#include <cmath>
#include <string>
#include <utility>

#include "engine/core/text.h"
#include "engine/ui/button.h"
#include "engine/ui/grid.h"
#include "engine/ui/label.h"
#include "engine/ui/sprite_widget.h"
#include "foundation/client_front.h"
#include "lobby/common_game_manager_util.h"
#include "lobby/lobby.h"
#include "lobby/panel_ready.h"
#include "lobby/ready_item.h"
#include "lobby/string_ids.h"
#include "net/web/common_web_packet_process.h"
#include "net/web/recv_global_data.h"
#include "net/web/web_results.h"
#include "screens/common/purchase.h"
#include "screens/money/buy_popup.h"
#include "tables/data_manager.h"
#include "tables/string_manager.h"
#include "tables/tell_player.h"
#include "ui/panel_changer.h"
#include "ui/window_manager.h"
#include "ui/windows/label_text.h"

namespace client {
namespace {

void OfferCoins() { WindowManager::OpenBuyPopup(static_cast<std::int32_t>(eBuyPopupType::BuyPopup_Coin)); }

}  // namespace

// The table and the server's data can differ in length. With 5 table rows and 4 params the count
// is 4, so an index below it is valid in both.
std::size_t Panel_Ready::Game::ItemCount() const {
  return std::min(kRow->m_listReadyItemInfo.size(), kData->m_kParams.size());
}

// uItem must be within m_kParams, but may lie beyond the table: Begin asks for every param, and
// one without a table row gives its common value. Items with IsShift have a value for each hero,
// so the result depends on the selected one.
std::int32_t Panel_Ready::GetValue(const Game& kGame, std::size_t uItem) {
  const auto& rows = kGame.kRow->m_listReadyItemInfo;
  const RecvGameData_Param& param = kGame.kData->m_kParams[uItem];
  return uItem < rows.size() && rows[uItem].IsShift ? param.GetParam(Lobby::ms_iSelectCharacter) : param.m_iParam;
}

// The price of the next step, so it is worked out for the value plus one. With value 2, Const1
// 100, Init 50 and Const2 2, that is 100 * 3 + 50 + 3^2 = 359. A discount of 10 takes off 35.9,
// cut to 35, and leaves 324.
std::int64_t Panel_Ready::GetPrice(const Game& kGame, std::size_t uItem) {
  const RecvGameData_Param& param = kGame.kData->m_kParams[uItem];
  const float level = static_cast<float>(GetValue(kGame, uItem)) + 1;
  const double price = static_cast<double>(param.m_iParam_BuyCoin_Const1) * static_cast<double>(level) +
                       param.m_iParam_BuyCoin_Init +
                       static_cast<double>(std::pow(level, param.m_iParam_BuyCoin_Const2));
  const auto full = static_cast<std::int64_t>(price);
  // Below 1 there is no discount, and the full price stands.
  if (param.m_iParam_BuyCoin_Discount < 1) return full;
  return full - static_cast<std::int64_t>(static_cast<double>(full) * param.m_iParam_BuyCoin_Discount / 100.0);
}

void Panel_Ready::RefreshUI() {
  const Game game = GetGame();
  if (!game) return;
  readyItems.Show(game.ItemCount(), [&](ReadyItem& item, std::size_t uItem) {
    item.ItemIndex = static_cast<std::int32_t>(uItem);
    item.object().setName(std::to_string(uItem));
    item.object().setSiblingIndex(static_cast<int>(uItem));  // the adverts' gift comes last
    // The row is hidden but keeps its index, so the numbers of the other items still match the
    // table and the params.
    item.object().setActive(uItem != ReadyParams::kAdItem);
    item.RefreshItem(GetValue(game, uItem), game.kRow->m_listReadyItemInfo[uItem]);
    // This clears the selected item's mark too. Whoever refreshes has to select again, as
    // ShowItems and OpenPanel do.
    item.ToggleItem(false);
    if (auto* button = item.object().get<engine::Button>()) {
      button->onClicked.handlers.set([this, &item] { SelectItem(item.ItemIndex); });
    }
  });
  if (m_kItemAD) m_kItemAD->Refresh();
}

void Panel_Ready::ShowItems() {
  RefreshUI();
  // Selecting the same index twice means buying, so the selection is emptied first and then made
  // anew, which also renews the price. If nothing was selected, -1 meets -1 and OnLevelUpButton is
  // called, but it returns because that index is out of range.
  SelectItem(std::exchange(m_iSelectItem, -1));
}

void Panel_Ready::ReadWhatIsInDoubt() {
  const std::int32_t game = Lobby::GetNowGameID();
  const RecvGlobalData& store = RecvGlobalData::Instance();
  if (store.m_bSessionOver) return;
  // While a list is on its way no second one is asked for. OnLevelUpButton and OnReadyButton wait
  // for it as well, so they don't act on values about to change.
  if (store.GetNeedRefresh(game) && !m_kItemList.IsWaiting()) {
    m_kItemList.Ask([this, game](CommonWebPacketProcess& web, const ServerTalk::Answer& answer) {
      const auto show = [this, game] {
        // The player may have changed to another game before the answer came; its items mustn't be
        // redrawn for this one.
        if (Lobby::GetNowGameID() == game) ShowItems();
      };
      web.Send_Packet_UserParamListDetail(game, answer(show), answer.Failure());
    });
  }
  ReadOwnedInDoubt();
}

// A long row is drawn smaller, from the same left edge on.
void Panel_Ready::FitItems() const {
  // With 8 items the scale is 6 / 8 = 0.75. With cells 100 wide and a former scale of 1, the row
  // moves by 50 * (0.75 - 1) = -12.5, which makes up for the narrower first cell.
  constexpr float kFitting = 6;
  if (!m_kItemGrid) return;
  engine::SceneObject& items = m_kItemGrid->object();
  const auto count = static_cast<float>(engine::layoutChildren(items, false).size());
  // Six items or fewer keep full size. An empty row divides by zero, which in float gives
  // infinity, and the limit turns that into 1.
  const float scale = std::min(kFitting / count, 1.0f);
  // Measured from the present scale, so fitting an unchanged row again moves it by 0.
  const float shift = m_kItemGrid->cellWidth() / 2 * (scale - items.localScale().x);
  items.setLocalPosition(items.localPosition() + engine::Vec3(shift, 0, 0));
  items.setLocalScale(engine::Vec3(scale));
  m_kItemGrid->layoutNow();
}

void Panel_Ready::SelectItem(int iIndex) {
  if (iIndex == m_iSelectItem) return OnLevelUpButton();
  // A negative index becomes a huge number here, so the one test against ItemCount covers both
  // ends.
  const auto place = static_cast<std::size_t>(iIndex);
  const Game game = GetGame();
  if (!game || place >= game.ItemCount()) return;
  m_iSelectItem = iIndex;
  for (std::size_t i = 0; i < readyItems.Count(); ++i) readyItems.At(i)->ToggleItem(i == place);
  ShowItem(game);
}

// Needs a valid m_iSelectItem; SelectItem has checked and set it just before.
void Panel_Ready::ShowItem(const Game& kGame) {
  const auto place = static_cast<std::size_t>(m_iSelectItem);
  const GameReadyItem& row = kGame.kRow->m_listReadyItemInfo[place];
  const std::int32_t value = GetValue(kGame, place);
  if (const ReadyItem* item = readyItems.At(place)) SetIcon(spriteChoiseItem, item->GetSpriteName());
  std::string name = StringManager::GetString(row.iNameID);
  // Only an item that is neither kept by hero nor has a shift type gets the addition.
  if (!row.IsShift && row.iShiftType == 0) name += " " + StringManager::GetString(string_id::ForAllHeroes);
  SetLabelText(labelChoiseItem, name);
  // What is used up shows how many there are; what is upgraded shows its next level.
  if (labelChoiseItemNextLevel) labelChoiseItemNextLevel->object().setActive(!row.IsConsume);
  if (labelChoiseItemCounter) labelChoiseItemCounter->object().setActive(row.IsConsume);
  SetLabelText(labelChoiseItemCounter, std::to_string(value));
  // The value counts from 0 and the shown level from 1, so value 0 announces level 2. The sum is
  // made in 64 bits so that it can't overflow.
  SetLabelText(labelChoiseItemNextLevel,
               engine::fill(StringManager::GetString(string_id::NextLevel), {std::to_string(std::int64_t{value} + 2)}));
  SetLabelText(labelBuyItemButton, row.IsConsume ? string_id::BuyItem : string_id::Upgrade);
  // Kept, because OnLevelUpButton compares the player's coins with this very price.
  m_iTargetCoin = GetPrice(kGame, place);
  SetLabelText(labelChoiseItemCoin, std::to_string(m_iTargetCoin));
  SetLabelText(labelChoiseItemDesc, CommonGameManagerUtil::GetNowGameReadyItemDesc(m_iSelectItem, value));
}

void Panel_Ready::OnLevelUpButton() {
  const Game game = GetGame();
  const auto place = static_cast<std::size_t>(m_iSelectItem);
  if (m_bSendLevelup || m_kItemList.IsWaiting() || !game || place >= game.ItemCount()) return;
  const GameReadyItem& row = game.kRow->m_listReadyItemInfo[place];
  // An item shared by all heroes is ordered under hero 0, whoever is selected.
  const std::int32_t hero = row.IsShift ? Lobby::ms_iSelectCharacter : 0;
  // An earlier order without an answer may already have taken the coins. Then a low balance is no
  // reason to refuse, and the order goes out again.
  const bool bMayBePaid = CommonWebPacketProcess::Instance()->IsBuyParamUnanswered(m_iSelectItem, hero);
  if (!bMayBePaid && RecvGlobalData::Instance().m_iCoin < m_iTargetCoin) return OfferCoins();
  if (GetValue(game, place) >= game.kData->m_kParams[place].m_iParam_Max) {
    return TellPlayer(row.IsConsume ? string_id::EnoughOfIt : string_id::FullyUpgraded, {});
  }
  m_bSendLevelup = true;
  m_kServer.Ask(
      [this, iItem = m_iSelectItem, hero, iGame = Lobby::GetNowGameID()](CommonWebPacketProcess& web,
                                                                         const ServerTalk::Answer& answer) {
        if (Lobby::GetNowGameID() == iGame)
          web.Send_Packet_BuyParam(iItem, hero, answer([this] { LevelupSuccess(); }), answer.Failure());
      },
      [this](int iResult) { LevelupError(iResult); });
}

void Panel_Ready::LevelupSuccess() {
  // Released before redrawing, so the next purchase is possible at the new price.
  m_bSendLevelup = false;
  ShowItems();
  ClientFront::current().PlayUISound(eUISound::Pay);
}

void Panel_Ready::LevelupError(int iResult) {
  m_bSendLevelup = false;
  const Game game = GetGame();
  const auto place = static_cast<std::size_t>(m_iSelectItem);
  if (game && iResult == result::ReadyItemTooDear) OfferCoins();
  if (game && iResult == result::ReadyItemAtMaximum && place < game.kRow->m_listReadyItemInfo.size()) {
    TellPlayer(game.kRow->m_listReadyItemInfo[place].IsConsume ? string_id::EnoughOfIt : string_id::FullyUpgraded, {});
  }
  ClientFront::current().PlayUISound(eUISound::PopupClose);
  // After a failure the shown values may be out of date, so items and money are read again where
  // the store asks for it.
  ReadWhatIsInDoubt();
}

void Panel_Ready::OpenShopPanel_Coin() { PanelChanger::OpenShop(eShopCategory::Coin); }

}  // namespace client
