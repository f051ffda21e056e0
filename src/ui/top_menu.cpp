/*
 * Fills the bar from RecvGlobalData and turns its buttons into calls that open panels, windows and
 * the shop. onCreate finds the labels before RefreshAll writes to them. The bar doesn't watch the
 * data for coins, jewels or mail, so whoever changes those must call a refresh or a setter. A
 * counted lock guards the buttons, except that the profile asks for the lobby instead. The frame
 * callback drives nothing but the heart countdown.
 */
#include "ui/top_menu.h"

#include <algorithm>
#include <utility>

#include "engine/core/text.h"
#include "engine/scene/routine.h"
#include "engine/ui/button.h"
#include "engine/ui/label.h"
#include "engine/ui/sprite_widget.h"
#include "foundation/client_front.h"
#include "net/web/recv_global_data.h"
#include "ui/own_portrait.h"
#include "ui/panel_changer.h"
#include "ui/show_object.h"
#include "ui/string_ids.h"
#include "ui/window_manager.h"
#include "ui/windows/label_text.h"

namespace client {
namespace {

// Grouped digits change the label's width with the amount, so the widget beside it is laid out
// anew after the text is set.
void ShowAmount(const engine::Ref<engine::Label>& label, std::int64_t lAmount,
                const engine::Ref<engine::Widget>& widgetBeside) {
  SetLabelText(label, engine::grouped(lAmount));
  if (widgetBeside) widgetBeside->layoutNow();
}

}  // namespace

// The portrait and the labels for name and coins are missing here because onCreate looks them up
// below their groups.
void TopMenu::describe(engine::Description& d) {
  d.field("m_objGroupName", &TopMenu::m_objGroupName).field("m_objGroupCoin", &TopMenu::m_objGroupCoin);
  d.field("m_labelJewel", &TopMenu::m_labelJewel).field("objPost", &TopMenu::objPost);
  d.field("objCafe", &TopMenu::objCafe).field("objFeed", &TopMenu::objFeed);
  d.field("spriteSetting", &TopMenu::spriteSetting).field("mailAlert", &TopMenu::mailAlert);
  d.field("m_kButtons", &TopMenu::m_kButtons);
  d.child("Coin/Button_Shop", &TopMenu::m_widgetButtonCoin).child("Jewel/Button_Shop", &TopMenu::m_widgetButtonJewel);
  d.child("Button_Shop/Label", &TopMenu::m_labelShop);
  d.child("Heart/Label", &TopMenu::m_labelHeart).child("Heart/Label_Timer", &TopMenu::m_labelHeartTimer);
  d.operation("OnButtonShop", &TopMenu::OnButtonShop).operation("OnButtonGold", &TopMenu::OnButtonGold);
  d.operation("OnButtonJewel", &TopMenu::OnButtonJewel).operation("OnButtonHeart", &TopMenu::OnButtonHeart);
  d.operation("OnButtonProfile", &TopMenu::OnButtonProfile).operation("OnButtonFeed", &TopMenu::OnButtonFeed);
  d.operation("OnButtonPost", &TopMenu::OnButtonPost).operation("OnButtonCafe", &TopMenu::OnButtonCafe);
  d.operation("OnButtonOption", &TopMenu::OnButtonOption);
}

void TopMenu::onCreate() {
  if (!Init()) return;
  if (m_objGroupName) {
    // Inactive objects count too, so the portrait is found even where it starts hidden.
    m_textureProfile = m_objGroupName->getBelow<engine::TextureWidget>(engine::Include::Inactive);
    m_labelName = m_objGroupName->find<engine::Label>("Label");
  }
  if (m_objGroupCoin) m_labelCoin = m_objGroupCoin->find<engine::Label>("Label");
  SetName(RecvGlobalData::Instance().m_strNickname);
  RefreshAll();
  SetUIString();
}

void TopMenu::onStart() { run(LoadOwnPortrait(m_textureProfile)); }

void TopMenu::onFrame() {
  if (m_bUpdateHeart) UpdateHeart();
}

// --- what is shown ---

void TopMenu::SetName(const std::string& strName) {
  // Without the label the group keeps its visibility. An empty name hides the group but leaves the
  // old text in the label.
  if (!m_labelName) return;
  ShowObject(m_objGroupName, !strName.empty());
  if (!strName.empty()) m_labelName->setText(strName);
}

void TopMenu::RefreshAll() {
  const RecvGlobalData& data = RecvGlobalData::Instance();
  SetCoin(data.m_iCoin);
  SetJewel(data.m_iJewel);
  // SetHeart must come before StartChargeHeart: it stops the countdown when there are more hearts
  // than icons, and would otherwise end one that has just begun.
  SetHeart(data.m_iHeart);
  StartChargeHeart();
  RefreshMailAlert();
}

void TopMenu::RefreshCoin() { SetCoin(RecvGlobalData::Instance().m_iCoin); }

void TopMenu::RefreshMailAlert() {
  const RecvGlobalData& data = RecvGlobalData::Instance();
  // Mail alone doesn't show the mark; the data must also report that the post needs a refresh.
  ShowObject(mailAlert, data.m_iMailCount > 0 && data.GetNeedRefreshPost());
}

void TopMenu::SetCoin(std::int64_t lCoin) {
  // The first amount brings the coin group into view, but only if its label was found.
  if (m_labelCoin) ShowObject(m_objGroupCoin, true);
  ShowAmount(m_labelCoin, lCoin, m_widgetButtonCoin);
}

void TopMenu::SetJewel(std::int64_t lJewel) { ShowAmount(m_labelJewel, lJewel, m_widgetButtonJewel); }

void TopMenu::SetUIString() { SetLabelText(m_labelShop, string_id::Shop); }

void TopMenu::SetGameMode(bool bGame) {
  for (const auto& button : {objCafe, objPost, objFeed}) ShowObject(button, !bGame);
  if (bGame && spriteSetting) spriteSetting->setSprite("hud_icon_pause");
}

// --- buttons ---

void TopMenu::EnableButtons(bool bEnable) {
  for (const auto& button : m_kButtons) {
    if (button) button->setEnabled(bEnable);
  }
}

// Only the step from 0 to 1 touches the buttons. With two callers the count goes 1, 2; the first
// release leaves 1 and the buttons stay off until the second.
void TopMenu::SetDisableButton() {
  if (m_iButtonDisableCount++ == 0) EnableButtons(false);
}

void TopMenu::SetEnableButton() {
  if (m_iButtonDisableCount == 1) EnableButtons(true);
  // A release without a lock stays at 0. Below that, the next SetDisableButton would not find 0
  // and would leave the buttons on.
  m_iButtonDisableCount = std::max(0, m_iButtonDisableCount - 1);
}

bool TopMenu::OpenShop(eShopCategory eCategory, OnCommonFunc funcOnClose) {
  if (!IsEnableButton()) return false;
  // SwitchShop is asked first. If it takes the category, the result is false and funcOnClose is
  // dropped without a call.
  if (ClientFront::current().SwitchShop(eCategory) || PanelChanger::Instance() == nullptr) return false;
  PanelChanger::OpenShop(eCategory, std::move(funcOnClose));
  return true;
}

void TopMenu::OnButtonShop() { OpenShop(eShopCategory::Jewel, {}); }
void TopMenu::OnButtonGold() { OpenShop(eShopCategory::Coin, {}); }
void TopMenu::OnButtonJewel() { OpenShop(eShopCategory::Jewel, {}); }
void TopMenu::OnButtonHeart() { OpenShop(eShopCategory::Heart, {}); }

void TopMenu::OnButtonProfile() {
  const RecvGlobalData& data = RecvGlobalData::Instance();
  if (ClientFront::current().IsLobby()) WindowManager::OpenProfile(data.m_lIdx, data.m_strNickname);
}

void TopMenu::OnButtonFeed() {
  if (IsEnableButton()) WindowManager::OpenMMOFeed();
}

void TopMenu::OnButtonPost() {
  if (IsEnableButton()) PanelChanger::OpenPanel(ePanelType::Panel_Post);
}

void TopMenu::OnButtonCafe() {
  if (IsEnableButton()) PanelChanger::OpenPanel(ePanelType::Panel_Cafe);
}

void TopMenu::OnButtonOption() {
  PanelChanger* panels = IsEnableButton() ? PanelChanger::Instance() : nullptr;
  if (panels == nullptr) return;
  // A second press closes the options the way the back button does, but only while they are the
  // top panel.
  if (panels->IsPanelTop(ePanelType::Panel_Option)) {
    panels->OnButtonBack();
  } else {
    panels->OpenPanel(ePanelType::Panel_Option);
  }
}

}  // namespace client
