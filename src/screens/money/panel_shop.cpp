/*
 * Shows the shop's tabs and lists and carries out purchases, for jewels through the web server or
 * for money through ServiceManager. A tab goes through OnButtonTabFunc, CheckList and ShowList,
 * waiting on the way for the store to start or for a fresh list. The open tab is kept in the
 * static g_eShopCategory, so it outlasts the panel and Panel_MMOShop can set it before opening.
 * Results of purchases reach static functions, which find the shop through instance if it still
 * shows. Panel_MMOShop wraps the panel in a village window that offers jewels and coins.
 */
#include "screens/money/panel_shop.h"

#include <utility>

#include "engine/core/text.h"
#include "engine/device/device.h"
#include "engine/render/camera.h"
#include "engine/scene/description.h"
#include "engine/ui/grid.h"
#include "engine/ui/label.h"
#include "engine/ui/toggle.h"
#include "fixed/frame_timer.h"
#include "foundation/callbacks.h"
#include "foundation/client_front.h"
#include "net/web/common_web_packet_process.h"
#include "net/web/recv_global_data.h"
#include "screens/common/purchase.h"
#include "screens/common/tell.h"
#include "screens/money/shop_list_item.h"
#include "screens/money/string_ids.h"
#include "services/purchase_data.h"
#include "shell/service_manager.h"
#include "tables/language.h"
#include "tables/string_manager.h"
#include "ui/panel_changer.h"
#include "ui/show_object.h"
#include "ui/top_title.h"
#include "ui/window_manager.h"
#include "ui/windows/label_text.h"

namespace client {
namespace {

// Whatever is neither coins nor hearts is announced as jewels.
std::int64_t TextOf(eShopCategory eGoodsType) {
  if (eGoodsType == eShopCategory::Coin) return string_id::GotCoins;
  return eGoodsType == eShopCategory::Heart ? string_id::GotHearts : string_id::GotJewels;
}

}  // namespace

void Panel_Shop::describe(engine::Description& d) {
  PanelBase::describe(d);
  using C = Panel_Shop;
  d.field("m_objListItemResource", &C::m_objListItemResource).child("Group_Tab", &C::m_kTabs);
  d.child("Group_List/List_ShopItem/Grid", &C::m_objGrid).child("Group_Waiting", &C::m_objGroupWaiting);
  d.child("Label_RefundInfo", &C::m_objRefundInfo).child("Group_ButtonRestore/RestoreButton", &C::m_objButtonRestore);
  d.child("Group_Title/Label", &C::m_labelTitle).child("Group_Waiting/Label", &C::m_labelWaiting);
  d.child("Group_ButtonRestore/RestoreButton/Label", &C::m_labelRestore);
  d.operation("OnButtonTab", &C::OnButtonTab).operation("OnButtonRefundInfoDetail", &C::OnButtonRefundInfoDetail);
}

// Runs once, from whichever comes first: SetCategoryBit, OpenPanel or OnButtonTabFunc.
// SetCategoryBit can come before the first opening, as in Panel_MMOShop::onCreate.
void Panel_Shop::Init() {
  if (std::exchange(m_bInit, true)) return;
  constexpr std::pair<eShopCategory, const char*> kTabNames[] = {{eShopCategory::Coin, "Button_Coin/Toggle"},
                                                                 {eShopCategory::Heart, "Button_Heart/Toggle"},
                                                                 {eShopCategory::Jewel, "Button_Jewel/Toggle"}};
  for (const auto& [category, path] : kTabNames) {
    auto* toggle = m_kTabs ? m_kTabs->find<engine::Toggle>(path) : nullptr;
    // A tab missing from the layout is left out of the map, and the loops over the map then pass
    // it by.
    if (toggle) m_dicToggleTab[category] = toggle;
  }
  if (m_objGrid) m_listShopItem.Create(m_objListItemResource, m_objGrid.get());
  ShowObject(m_objGroupWaiting, false);
  if (!ServerInfo::ms_bRestore) {
    ShowObject(m_objButtonRestore, false);
    // Dropping the reference keeps OnButtonTabFunc from showing the button again on the jewel tab.
    m_objButtonRestore.reset();
  }
  // Comes after the tabs are collected, since it finds their labels through the map.
  SetUIString();
}

void Panel_Shop::SetUIString() {
  SetLabelText(m_labelTitle, string_id::Shop);
  SetLabelText(m_labelWaiting, string_id::Loading);
  SetLabelText(m_labelRestore, string_id::RestorePurchases);
  constexpr std::pair<eShopCategory, std::int64_t> kTabTexts[] = {{eShopCategory::Coin, string_id::CoinTab},
                                                                  {eShopCategory::Heart, string_id::HeartTab},
                                                                  {eShopCategory::Jewel, string_id::JewelTab}};
  for (const auto& [category, text] : kTabTexts) {
    const auto tab = m_dicToggleTab.find(category);
    if (tab != m_dicToggleTab.end())
      SetLabelText(engine::Ref(tab->second->object().find<engine::Label>("Label")), text);
  }
}

// --- opening and closing ---

void Panel_Shop::onEnable() {
  instance = this;
  ServiceManager* services = ServiceManager::Instance();
  // The handler's id is kept for onDisable; the handler captures this and must not outlast the
  // time the panel is enabled.
  if (services) m_iInitHandler = services->onInitIAPComplete.add([this] { OnInitIAPComplete(); });
}

void Panel_Shop::onDisable() {
  // Another shop may have been enabled in the meantime, and its entry must stay.
  if (instance == this) instance.reset();
  if (ServiceManager* services = ServiceManager::Instance()) services->onInitIAPComplete.remove(m_iInitHandler);
}

void Panel_Shop::OpenPanel(OnCommonFunc funcOnClose) {
  Init();
  PanelBase::OpenPanel(std::move(funcOnClose));
  ReadOwnedInDoubt();
  // The old title has to be kept before the next line replaces it, so that ClosePanel can bring it
  // back.
  TopTitle::KeepTitleString();
  TopTitle::SetTitleText(string_id::Shop);
  if (!ClientFront::current().IsMiniGame()) ClientFront::current().SetEnablePad(false);
  SetGameBehind(true);
  // Opens the tab used last, or Jewel if that one isn't offered: after Heart elsewhere, the
  // village shop starts on Jewel. It is forced because the category often equals g_eShopCategory
  // already, and the list would then not load.
  OnButtonTabFunc(IsOffered(g_eShopCategory) ? g_eShopCategory : eShopCategory::Jewel, true);
  const std::int32_t korean = FindLanguage(eVoiceLocation::Korean)->iSystemNumber;
  // The refund note needs both the device and the game to be set to Korean.
  ShowObject(m_objRefundInfo, DeviceLanguage::ms_iSystemNumber == korean && StringManager::g_eCurrLanguage == korean);
}

// It is also told to close whenever another screen opens.
bool Panel_Shop::ClosePanel(bool bImmediate, bool bNotify) {
  // A shop that isn't open has kept no title and no camera depth, so restoring them would
  // overwrite the current ones with old values.
  if (IsOpen()) {
    TopTitle::RestoreTitleString();
    SetGameBehind(false);
  }
  return PanelBase::ClosePanel(bImmediate, bNotify);
}

// Over a running game the shop stands in front of its camera, and the game waits.
void Panel_Shop::SetGameBehind(bool bBehind) {
  // The calls go in pairs, true on opening and false on closing. A camera at depth 0 is saved as
  // 0, drawn at -1 while the shop shows, and put back to 0. A second true in between would save
  // the -1.
  if (ClientFront::current().IsMiniGame()) {
    if (engine::Camera* camera = engine::Camera::main(world())) {
      if (bBehind) m_fLastCameraDepth = camera->depth;
      camera->depth = bBehind ? -1.0f : m_fLastCameraDepth;
    }
    TopTitle::SetActive(bBehind);
  }
  // Other kinds of game keep running behind the shop.
  if (!ClientFront::current().IsSingleGame()) return;
  bBehind ? FrameTimer::PauseFrame() : FrameTimer::ResumeFrame();
}

void Panel_Shop::ClickBButton() { PanelChanger::ClosePanel(); }

// --- tabs and lists ---

void Panel_Shop::SetCategoryBit(std::initializer_list<eShopCategory> listCategory) {
  // Fills m_dicToggleTab, which the loop below needs even before the first opening.
  Init();
  m_iValidCategoryBit = 0;
  // One bit for each category: a value of 2 sets 1 << 2, which is 4. An empty list leaves 0, which
  // IsOffered reads as no restriction.
  for (const eShopCategory category : listCategory) m_iValidCategoryBit |= 1 << static_cast<int>(category);
  // The toggle sits inside its button, so the parent is what has to disappear.
  for (const auto& [category, toggle] : m_dicToggleTab) toggle->object().parent()->setActive(IsOffered(category));
  // Closes the gaps that hidden buttons leave.
  if (auto* grid = m_kTabs ? m_kTabs->get<engine::Grid>() : nullptr) grid->layoutNow();
}

bool Panel_Shop::IsOffered(eShopCategory eCategory) const {
  // With a mask of 6, value 1 gives 6 >> 1 = 3, whose lowest bit is set, so it is offered; value 0
  // gives 6, whose lowest bit is clear, so it isn't.
  return m_iValidCategoryBit == 0 || (m_iValidCategoryBit >> static_cast<int>(eCategory) & 1) != 0;
}

void Panel_Shop::OnButtonTab() {
  const engine::Toggle* toggle = engine::Toggle::current();
  const bool bWaits = m_objGroupWaiting && m_objGroupWaiting->active();
  for (const auto& [category, tab] : m_dicToggleTab) {
    // The value test picks the toggle that was switched on. While the waiting sign shows, the
    // press is dropped and ShowTab below puts the toggles back.
    if (tab == toggle && toggle->value() && !bWaits) OnButtonTabFunc(category, false);
  }
  ShowTab();  // the touch has switched the toggle already, so show the tab that is really open
}

void Panel_Shop::ShowTab() {
  // Silent, so that setting the toggles doesn't lead back into OnButtonTab.
  for (const auto& [category, tab] : m_dicToggleTab) tab->setValue(category == g_eShopCategory, engine::Notice::Silent);
}

// Returns false for a tab that isn't offered, and true if the tab is open afterwards, including
// when it was open before. bForce loads the list again even then.
bool Panel_Shop::OnButtonTabFunc(eShopCategory eCategory, bool bForce) {
  Init();
  if (!IsOffered(eCategory)) return false;
  if (eCategory == g_eShopCategory && !bForce) return true;
  g_eShopCategory = eCategory;
  ShowTab();
  // Clears the rows of the previous tab, so they can't be pressed while the new list is on its
  // way.
  m_listShopItem.Show(0, [](ShopListItem&, std::size_t) {});
  ShowObject(m_objButtonRestore, eCategory == eShopCategory::Jewel);
  // A late answer for the previous tab must not act on this one.
  m_kServer.HangUp();
  ServiceManager* services = ServiceManager::Instance();
  // The jewel list needs the store to be ready. The work goes on in OnInitIAPComplete, which calls
  // CheckList.
  if (eCategory == eShopCategory::Jewel && services && !services->IsInitIAP()) {
    ShowObject(m_objGroupWaiting, true);  // until the store has answered
    services->InitIAP();
  } else {
    CheckList();
  }
  return true;
}

void Panel_Shop::OnInitIAPComplete() {
  // The other tabs load without the store, so its answer matters only while Jewel is open.
  if (g_eShopCategory == eShopCategory::Jewel) CheckList();
}

void Panel_Shop::CheckList() {
  // A list that is still current is shown at once, without a request.
  if (!RecvGlobalData::Instance().GetNeedShopDataRefresh(g_eShopCategory)) return ShowList();
  ShowObject(m_objGroupWaiting, true);
  const auto show = [this] { ShowList(); };
  m_kServer.Ask(
      [show, eCategory = g_eShopCategory](CommonWebPacketProcess& web, const ServerTalk::Answer& answer) {
        if (eCategory == eShopCategory::Coin) {
          web.Send_Packet_ShopCoinList(answer(show), answer.Failure());
        } else if (eCategory == eShopCategory::Heart) {
          web.Send_Packet_ShopHeartList(answer(show), answer.Failure());
        } else {
          web.Send_Packet_ShopJewelList(answer(show), answer.Failure());
        }
      },
      [show](int iResult) {
        // Comes first, to remove the waiting sign and show whatever list is held; the message then
        // lies on top.
        show();
        TellFailure(iResult);
      });
}

void Panel_Shop::ShowList() {
  ShowObject(m_objGroupWaiting, false);
  const RecvShopData* data = RecvGlobalData::Instance().GetShopData(g_eShopCategory);
  // With no data for this category the rows stay as they are, which after OnButtonTabFunc means
  // empty.
  if (data == nullptr) return;
  m_listShopItem.Show(data->m_listDatas.size(), [&](ShopListItem& row, std::size_t i) {
    row.SetUIShopListItem(data->m_listDatas[i], [this](ShopListItem& item) { OnButtonBuy(item); });
  });
  m_listShopItem.ScrollToStart(RowListBase::Fitting::Centered);
}

// --- buying ---

void Panel_Shop::OnButtonBuy(ShopListItem& kItem) {
  // Remembered so that OnBuyComplete can refresh this row when the result arrives.
  m_kTargetListItem = &kItem;
  // Purchase data marks a row that the store sells for money; the others cost jewels.
  kItem.GetPurchaseData() ? BuyForMoney(kItem) : BuyForJewels(kItem);
}

void Panel_Shop::BuyForMoney(ShopListItem& kItem) {
  // The question is still open while its answer is carried out.
  const auto tell = [](std::int64_t lMessage) {
    WindowManager::OpenWaitingDialog(StringManager::GetString(lMessage), {});
  };
  if (!kItem.GetPurchaseData()->EnablePurchase()) return tell(string_id::NotForSale);
  // The product id is copied, since the row may hold another package by the time the player
  // answers.
  const auto buy = [tell, product = kItem.GetShopData().m_strProductID] {
    // Checked on the Yes rather than when the question opens, as the connection may drop in
    // between.
    if (!engine::Device::current().online()) return tell(string_id::ConnectionLost);
    // The results go to the same two functions as those of jewel purchases.
    ServiceManager::Instance()->StartPurchase(product, OnBuySuccess, OnBuyFail);
  };
  WindowManager::OpenDialogPopup(ePopupType::Popup_Yesno, GetQuestion(kItem), {}, buy);
}

std::string Panel_Shop::GetQuestion(const ShopListItem& kItem) {
  return engine::fill(StringManager::GetString(string_id::AskBuyPackage), {GetName(kItem.GetShopData(), false)});
}

void Panel_Shop::BuyForJewels(ShopListItem& kItem) {
  const ShopObject& package = kItem.GetShopData();
  // With 50 jewels, a price of 80 leads to the question about the jewel tab, while a price of 50
  // goes through. IfAlive covers a shop that has gone before the answer.
  if (RecvGlobalData::Instance().m_iJewel < package.m_iPrice) {
    WindowManager::OpenDialogPopup(ePopupType::Popup_Yesno, string_id::NotEnoughJewel,
                                   IfAlive(this, &Panel_Shop::OnButtonTabFunc, eShopCategory::Jewel, false));
    return;
  }
  // Index and category are copied, so the purchase depends neither on the row nor on the panel.
  const auto buy = [idx = package.m_IDX, eGoods = package.m_eGoodsType] {
    static ServerTalk purchases;  // outlives the shop, so that purchases still get their answer
    purchases.Ask(
        [=](CommonWebPacketProcess& web, const ServerTalk::Answer& answer) {
          if (eGoods == eShopCategory::Coin) web.Send_Packet_BuyCoin(idx, answer(OnBuySuccess), answer.Failure());
          if (eGoods == eShopCategory::Heart) web.Send_Packet_BuyHeart(idx, answer(OnBuySuccess), answer.Failure());
        },
        OnBuyFail);
  };
  if (!WindowManager::OpenDialogPopup(ePopupType::Popup_Yesno, GetQuestion(kItem), {}, buy)) buy();
}

void Panel_Shop::OnBuySuccess(eShopCategory eGoodsType, std::int64_t lAmount) {
  if (lAmount == 0) {  // credited earlier, perhaps with an answer that was lost
    ReadOwnedInDoubt();
    return OnBuyComplete();
  }
  const std::string message = engine::fill(StringManager::GetString(TextOf(eGoodsType)), {std::to_string(lAmount)});
  // The row is refreshed once the player has closed the message, or right away if no dialog opens.
  if (!WindowManager::OpenDialogPopup(ePopupType::Popup_OK_2, message, {}, OnBuyComplete)) OnBuyComplete();
  ClientFront::current().PlayUISound(eUISound::Coins);
}

void Panel_Shop::OnBuyComplete() {
  // Does nothing if the shop has closed meanwhile. The exchange clears the target, so a further
  // call doesn't refresh the row again.
  if (instance && instance->m_kTargetListItem) std::exchange(instance->m_kTargetListItem, {})->UpdateUIShopListItem();
}

void Panel_Shop::OnBuyFail(int iResult) {
  // The row is refreshed on failure too, and the target cleared, before any message opens.
  OnBuyComplete();
  // It may have been paid for; then it comes later, or with the next press.
  if (iResult == ServerTalk::kLost) return WindowManager::OpenDialogPopup_Internet({});
  // A result of 0 ends without a message.
  if (iResult != 0) TellError(iResult, {}, string_id::PurchaseFailed);
}

void Panel_Shop::OnButtonRefundInfoDetail() { ServiceManager::OpenURL(nullptr, ServerInfo::ms_strPolicyURL2, {}); }

// --- in the village ---

void Panel_MMOShop::describe(engine::Description& d) {
  WindowBase::describe(d);
  d.field("m_kShop", &Panel_MMOShop::m_kShop);
}

// The restriction has to be set before the first OpenPanel, which picks its tab by it. The panel
// stays inactive until the window opens.
void Panel_MMOShop::onCreate() {
  if (!m_kShop) return;
  m_kShop->SetCategoryBit({eShopCategory::Jewel, eShopCategory::Coin});
  m_kShop->object().setActive(false);
}

void Panel_MMOShop::OpenWindow(const WindowArguments& kArguments) {
  m_funcOnClose = kArguments.funcClose;
  const auto category = static_cast<eShopCategory>(kArguments.iType);
  // Hearts have no tab here, so a request for them keeps the tab used last; if that was Heart as
  // well, OpenPanel turns to Jewel.
  if (category != eShopCategory::Heart) Panel_Shop::g_eShopCategory = category;
  if (m_kShop) m_kShop->OpenPanel({});
}

// The panel was opened without a callback and closes without notice, so the window's caller hears
// of it here, once, as the exchange empties m_funcOnClose first.
void Panel_MMOShop::OnCloseWindow() {
  if (m_kShop) m_kShop->ClosePanel(true, false);
  Call(std::exchange(m_funcOnClose, {}));
}

}  // namespace client
