/*
 * Lists the fashions that an outfit lacks, adds up their cost and buys them with one request.
 * OpenWindow() fills the rows and the total; OnButtonBuy() checks the money, asks the server and
 * ends in OnBuySuccess() or in the refusal's handler. While the player visits the shop the popup
 * is hidden, and it shows the money anew on return. m_bSend is shared by both buttons, so that a
 * purchase and a cancellation can't overlap.
 */
#include "screens/looks/fashion_item_buy_popup.h"

#include <utility>

#include "avatar/mmo_custom_actor.h"
#include "engine/core/text.h"
#include "engine/graphics/material.h"
#include "engine/scene/description.h"
#include "engine/ui/grid.h"
#include "engine/ui/label.h"
#include "engine/ui/sprite_widget.h"
#include "net/web/common_web_packet_process.h"
#include "net/web/recv_global_data.h"
#include "screens/common/window_model.h"
#include "screens/looks/string_ids.h"
#include "screens/looks/wardrobe_list_item.h"
#include "tables/game_table_data_util.h"
#include "ui/windows/label_text.h"

namespace client {
namespace {

constexpr engine::Color kEnough{0.27f, 0.25f, 0.42f, 1}, kShort{0.9f, 0.2f, 0.25f, 1};

// A currency that costs nothing is hidden along with its group, the label's parent. Exactly enough
// is enough: a price of 300 turns to kShort with 299 owned, but not with 300.
void ShowPrice(const engine::Ref<engine::Label>& label, std::int64_t lPrice, std::int64_t lOwn) {
  if (!label) return;
  label->object().parent()->setActive(lPrice > 0);
  label->setText(engine::grouped(lPrice));
  label->setColor(lOwn < lPrice ? kShort : kEnough);
}

}  // namespace

void FashionItemBuyPopup::describe(engine::Description& d) {
  WindowBase::describe(d);
  using C = FashionItemBuyPopup;
  d.field("m_objListItemResource", &C::m_objListItemResource).field("m_iModelClippingGroup", &C::m_iModelClippingGroup);
  d.child("Window/Texture_ClippingArea", &C::m_kClippingArea)
      .child("Window/Texture_ClippingArea/List/Grid", &C::m_grid);
  d.child("Window/Group_Price/Grid", &C::m_gridPrice)
      .child("Window/Group_Price/Grid/Group_Coin/Label", &C::m_labelCoin);
  d.child("Window/Group_Price/Grid/Group_Jewel/Label", &C::m_labelJewel).child("Window/Title/Label", &C::m_labelTitle);
  d.child("Window/Sprite_ScrollArea/Label_ListCaption", &C::m_labelList);
  d.child("Window/Group_Price/Label_Caption", &C::m_labelPrice).child("Window/Button_Buy/Label", &C::m_labelBuy);
  d.child("Window/Button_Cancel/Label", &C::m_labelCancel);
  d.operation("OnButtonBuy", &C::OnButtonBuy).operation("OnButtonCancel", &C::OnButtonCancel);
}

void FashionItemBuyPopup::OpenWindow(const WindowArguments& kArguments) {
  SetLabelText(m_labelTitle, string_id::BuyTheseToo);
  SetLabelText(m_labelList, string_id::NotYetYours);
  SetLabelText(m_labelPrice, string_id::PriceOfAll);
  SetLabelText(m_labelBuy, string_id::Buy);
  SetLabelText(m_labelCancel, string_id::Cancel);
  SetClippingGroup(m_kClippingArea.get(), m_iModelClippingGroup);
  m_listTargetFashionID = kArguments.listID;
  m_funcOnSuccess = kArguments.funcSuccess;
  m_funcOnCancel = kArguments.funcClose;

  std::vector<const Data_Fashion*> fashions;
  for (const std::int64_t id : m_listTargetFashionID) {
    const auto* fashion = GameTableDataUtil::GetGameData<Data_Fashion>(static_cast<std::int32_t>(id));
    // An id without a table row gets no place in the list and adds nothing to the price.
    if (fashion == nullptr) continue;
    fashions.push_back(fashion);
    m_kCost += Cost::Of(fashion->CostType, fashion->CostValue);
  }
  // Null where the subject is no such actor.
  auto* actor = dynamic_cast<MMOCustomActor*>(kArguments.kSubject.get());
  m_listItem.Create(m_objListItemResource, m_grid.get());
  m_listItem.Show(fashions.size(), [&](WardrobeListItem& row, std::size_t i) {
    // The rows get no callback for a choice, and they are all marked, since the fashions are sold
    // together.
    row.SetWardrobeListItem(*fashions[i], actor, {}, m_iModelClippingGroup, WardrobeListItem::Marks::Free);
    row.SetSelect(true);
  });
  m_listItem.ScrollToStart(RowListBase::Fitting::Centered);
  UpdatePrice();
}

void FashionItemBuyPopup::UpdatePrice() {
  const RecvGlobalData& store = RecvGlobalData::Instance();
  ShowPrice(m_labelCoin, m_kCost.lCoin, store.m_iCoin);
  ShowPrice(m_labelJewel, m_kCost.lJewel, store.m_iJewel);
  // Has to come after ShowPrice(), which switches the currencies' groups on or off.
  if (auto* grid = m_gridPrice ? m_gridPrice->get<engine::Grid>() : nullptr) grid->layoutNow();
}

ShopVisit FashionItemBuyPopup::GetShopVisit() {
  // The visit may outlast the popup, so both callbacks hold a reference and look whether it is
  // still there.
  const engine::Ref<FashionItemBuyPopup> self = this;
  return {.funcLeave =
              [self] {
                if (self) self->object().setActive(false);
              },
          .funcReturn =
              [self] {
                if (!self) return;
                self->object().setActive(true);
                // The money may have changed in the shop.
                self->UpdatePrice();
              }};
}

void FashionItemBuyPopup::OnButtonBuy() {
  // The order matters: m_bSend is looked at first, so a second press during a request doesn't even
  // check the money.
  if (m_bSend || !CheckMoney(m_kCost, GetShopVisit())) return;
  m_bSend = true;
  m_kServer.Ask(
      [this, wanted = m_listTargetFashionID](CommonWebPacketProcess& web, const ServerTalk::Answer& answer) {
        web.Send_Packet_BuyFashion(wanted, answer([this] { OnBuySuccess(); }), answer.Failure());
      },
      [this](int iResult) {
        // The refused purchase can be tried again or cancelled. After a success the flag stays
        // set, as the popup closes.
        m_bSend = false;
        TellRefusedPurchase(iResult, GetShopVisit());
      });
}

void FashionItemBuyPopup::OnBuySuccess() {
  // Moved into a local before closing, so that the call afterwards doesn't depend on the popup's
  // members.
  const CommonCallBack success = std::exchange(m_funcOnSuccess, {});
  CloseWindow(false);
  Call(success);
}

// Two fingers may press both buttons at once: the first one counts.
void FashionItemBuyPopup::OnButtonCancel() {
  // OnButtonBuy() sets the same flag, so cancelling is ignored while a purchase awaits its answer.
  if (std::exchange(m_bSend, true)) return;
  const CommonCallBack cancel = std::exchange(m_funcOnCancel, {});
  CloseWindow();
  Call(cancel);
}

}  // namespace client
