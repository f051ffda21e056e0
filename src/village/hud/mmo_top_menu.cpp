/*
 * Keeps the village's top bar in step with the player's data and turns its buttons into calls of
 * WindowManager. The refreshing methods are static: each asks Instance() for the bar and shows
 * nothing without one, so other code may call them whether or not the bar exists. They read the
 * figures at the moment of the call, so whoever changes a figure has to call the matching method
 * afterwards. One counter, shared by SetDisableButton, SetEnableButton and OpenShop, decides
 * whether the buttons work.
 */
#include "village/hud/mmo_top_menu.h"

#include <algorithm>
#include <utility>

#include "engine/core/text.h"
#include "engine/scene/description.h"
#include "engine/ui/button.h"
#include "engine/ui/label.h"
#include "engine/ui/sprite_widget.h"
#include "foundation/client_front.h"
#include "net/socket/packet_process.h"
#include "net/web/recv_global_data.h"
#include "tables/string_manager.h"
#include "ui/own_portrait.h"
#include "ui/show_object.h"
#include "ui/window_manager.h"
#include "ui/windows/label_text.h"
#include "village/hud/string_ids.h"

namespace client {

void MMOTopMenu::describe(engine::Description& d) {
  d.child("Anchor_TopLeft/Texture_Portrait", &MMOTopMenu::m_texturePortrait);
  d.child("Anchor_TopLeft/Jewel/Label", &MMOTopMenu::m_labelJewel);
  d.child("Anchor_TopLeft/Coin/Label", &MMOTopMenu::m_labelCoin);
  d.field("m_objPostAlert", &MMOTopMenu::m_objPostAlert).field("m_labelChannel", &MMOTopMenu::m_labelChannel);
  d.field("m_kButtons", &MMOTopMenu::m_kButtons);
  d.operation("OnButtonProfile", &MMOTopMenu::OnButtonProfile);
  d.operation("OnButtonSetting", &MMOTopMenu::OnButtonSetting).operation("OnButtonFriend", &MMOTopMenu::OnButtonFriend);
  d.operation("OnButtonFeed", &MMOTopMenu::OnButtonFeed).operation("OnButtonPost", &MMOTopMenu::OnButtonPost);
  d.operation("OnButtonChannel", &MMOTopMenu::OnButtonChannel).operation("OnButtonJewel", &MMOTopMenu::OnButtonJewel);
  d.operation("OnButtonCoin", &MMOTopMenu::OnButtonCoin);
}

void MMOTopMenu::onCreate() {
  // An object for which Init() fails leaves the labels alone.
  if (Init()) RefreshAll();
}

// --- what is shown ---

void MMOTopMenu::RefreshAll() {
  UpdateJewel();
  UpdateCoin();
  RefreshMailAlert();
  RefreshChannel();
}

void MMOTopMenu::UpdateJewel() {
  const MMOTopMenu* self = Instance();
  if (self) SetLabelText(self->m_labelJewel, engine::grouped(RecvGlobalData::Instance().m_iJewel));
}

void MMOTopMenu::UpdateCoin() {
  const MMOTopMenu* self = Instance();
  if (self) SetLabelText(self->m_labelCoin, engine::grouped(RecvGlobalData::Instance().m_iCoin));
}

void MMOTopMenu::RefreshMailAlert() {
  const MMOTopMenu* self = Instance();
  const RecvGlobalData& data = RecvGlobalData::Instance();
  // A mail count above 0 alone doesn't show the mark; GetNeedRefreshPost() has to hold as well.
  if (self) ShowObject(self->m_objPostAlert, data.m_iMailCount > 0 && data.GetNeedRefreshPost());
}

// The server counts from 0.
void MMOTopMenu::RefreshChannel() {
  // Channel 0 reads as 1 and channel 4 as 5; only the text is shifted, g_iChannel stays as it is.
  const std::string number = std::to_string(PacketProcess::g_iChannel + 1);
  const std::string text = engine::fill(StringManager::GetString(string_id::Channel), {number});
  if (const MMOTopMenu* self = Instance()) SetLabelText(self->m_labelChannel, text);
}

void MMOTopMenu::onStart() { run(LoadOwnPortrait(m_texturePortrait)); }

void MMOTopMenu::UpdateUIPortrait() {
  if (const MMOTopMenu* self = Instance()) ShowOwnPortrait(self->m_texturePortrait);
}

// --- buttons ---

void MMOTopMenu::EnableButtons(bool bEnable) {
  for (const auto& button : m_kButtons) {
    if (button) button->setEnabled(bEnable);
  }
}

// Only the step from 0 to 1 switches the buttons off. With two callers the count goes to 2; the
// first SetEnableButton brings it to 1, where they stay off until the second.
void MMOTopMenu::SetDisableButton() {
  if (m_iButtonDisableCount++ == 0) EnableButtons(false);
}

void MMOTopMenu::SetEnableButton() {
  // The floor at 0 keeps an extra call from leaving -1, after which the next SetDisableButton
  // wouldn't find 0 and would leave the buttons on.
  m_iButtonDisableCount = std::max(0, m_iButtonDisableCount - 1);
  if (m_iButtonDisableCount == 0) EnableButtons(true);
}

bool MMOTopMenu::OpenShop(eShopCategory eCategory, OnCommonFunc funcOnClose) {
  // The counter is checked here too, since OpenShop can be called without a button. Where
  // SwitchShop() has done the work, funcOnClose is dropped without being called.
  if (m_iButtonDisableCount > 0 || ClientFront::current().SwitchShop(eCategory)) return false;
  return WindowManager::OpenMMOShop(eCategory, std::move(funcOnClose));
}

void MMOTopMenu::OnButtonJewel() { OpenShop(eShopCategory::Jewel, {}); }
void MMOTopMenu::OnButtonCoin() { OpenShop(eShopCategory::Coin, {}); }

void MMOTopMenu::OnButtonProfile() {
  const RecvGlobalData& data = RecvGlobalData::Instance();
  WindowManager::OpenProfile(data.m_lIdx, data.m_strNickname);
}

void MMOTopMenu::OnButtonSetting() { WindowManager::OpenMMOOption(); }

void MMOTopMenu::OnButtonFriend() { WindowManager::OpenMMOFriend(); }

void MMOTopMenu::OnButtonFeed() { WindowManager::OpenMMOFeed(); }

void MMOTopMenu::OnButtonPost() { WindowManager::OpenMMOPost(); }

void MMOTopMenu::OnButtonChannel() { WindowManager::OpenChannel(); }

}  // namespace client
