/*
 * Lets the player pick a channel in two steps, first a range and then a channel in it, and asks
 * the server for the change. The buttons are made once, at the first opening; choosing a range
 * only renumbers the channel buttons. m_iLastChannel is where the player is and m_iSelectChannel
 * what is marked, and confirming works only while they differ. The request's progress lies in
 * static flags, which don't depend on a panel being open: OnButtonConfirm resets them, and the
 * listener from onCreate evaluates them when the stage is kept.
 */
#include "village/hud/panel_channel.h"

#include <algorithm>
#include <utility>

#include "engine/core/text.h"
#include "engine/scene/description.h"
#include "engine/scene/world.h"
#include "engine/ui/button.h"
#include "engine/ui/grid.h"
#include "engine/ui/label.h"
#include "engine/ui/scroll_view.h"
#include "net/socket/packet_process.h"
#include "net/socket/tcp_packet_send.h"
#include "net/socket/village_receiver.h"
#include "net/web/string_ids.h"
#include "shell/server_info/server_info.h"
#include "tables/string_manager.h"
#include "tables/tell_player.h"
#include "ui/window_manager.h"
#include "ui/windows/label_text.h"
#include "village/hud/channel_items.h"
#include "village/hud/mmo_top_menu.h"
#include "village/hud/string_ids.h"

namespace client {
namespace {

std::string Filled(std::int64_t lStringID, std::int32_t iChannel) {
  return engine::fill(StringManager::GetString(lStringID), {ChannelNumber(iChannel)});
}

// A copy of the template in the list.
engine::SceneObject& AddButton(const engine::SceneObject& kResource, engine::SceneObject& kGrid) {
  engine::SceneObject* button = kGrid.world().clone(kResource, &kGrid);
  button->setLayerBelow(kGrid.layer());
  return *button;
}

void LayOut(const engine::Ref<engine::Grid>& kGrid, const engine::Ref<engine::ScrollView>& kList) {
  if (kGrid) kGrid->layoutNow();
  if (kList) kList->resetPosition();
}

}  // namespace

void Panel_Channel::describe(engine::Description& d) {
  WindowBase::describe(d);
  using C = Panel_Channel;
  d.field("m_objButtonChannelGroupResource", &C::m_objButtonChannelGroupResource);
  d.field("m_objButtonChannelResource", &C::m_objButtonChannelResource);
  d.child("Window/Group_Channel/List", &C::m_scChannelGroup);
  d.child("Window/Group_Channel/List/Grid", &C::m_gridChannelGroup);
  d.child("Window/Group_ChannelItem/List", &C::m_scChannel);
  d.child("Window/Group_ChannelItem/List/Grid", &C::m_gridChannel);
  d.child("Window/Label_Title", &C::m_labelTitle).child("Window/Label_Desc", &C::m_labelDesc);
  d.child("Window/Label_LastChannel", &C::m_labelLastChannel);
  d.child("Window/Label_SelectChannel", &C::m_labelSelectChannel);
  d.child("Window/Button_Confirm", &C::m_buttonConfirm).child("Window/Button_Confirm/Label", &C::m_labelConfirm);
  d.operation("OnButtonConfirm", &C::OnButtonConfirm);
}

// It hears also of a change that the server has refused.
void Panel_Channel::onCreate() {
  // Added here and removed in onDestroy, so it also listens while the panel is disabled. It
  // captures nothing and uses static flags only.
  m_iStageKept = VillageReceiver::ms_onStageKept.add([] {
    // The order matters. An agreed change uses up ms_bChangeAllowed and stops there, leaving
    // ms_bChangeComplete untouched. Otherwise ms_bChangeComplete becomes true again, and the
    // player is told of a failure only if it was false, that is, if a request was pending.
    if (std::exchange(ms_bChangeAllowed, false) || std::exchange(ms_bChangeComplete, true)) return;
    TellPlayer(string_id::Failed, {});
  });
}

void Panel_Channel::onDestroy() { VillageReceiver::ms_onStageKept.remove(m_iStageKept); }

void Panel_Channel::onEnable() {
  if (!instance) instance = this;
}

void Panel_Channel::onDisable() {
  // Only the panel that is registered clears the entry; another one being disabled leaves it.
  if (instance == this) instance.reset();
}

// --- opening ---

void Panel_Channel::Init() {
  // OpenWindow comes here each time, but a second run would add all the buttons again.
  if (std::exchange(m_bInit, true)) return;
  CreateGroups();
  SetLabelText(m_labelTitle, string_id::Channels);
  SetLabelText(m_labelDesc, string_id::ChooseChannel);
  SetLabelText(m_labelConfirm, string_id::Ok);
}

void Panel_Channel::CreateGroups() {
  if (!m_objButtonChannelGroupResource || !m_gridChannelGroup) return;
  const std::int32_t iCount = std::max(ServerInfo::ms_iChannelCount, 0);
  // Without a size there is one range of all.
  const std::int32_t iGroupCount = ServerInfo::ms_iChannelGroupCount;
  // With 25 channels and a size of 10 the ranges are 0-9, 10-19 and 20-24; with a size of 0 there
  // is just 0-24. The size is 0 only when there are no channels, and then the loop below doesn't
  // run, so it can't stand still.
  const std::int32_t iSize = iGroupCount > 0 ? std::min(iGroupCount, iCount) : iCount;
  for (std::int32_t low = 0; low < iCount; low += iSize) {
    auto* item = AddButton(*m_objButtonChannelGroupResource, m_gridChannelGroup->object()).get<ChannelGroupItem>();
    if (item == nullptr) return;
    item->SetChannelItem(low, std::min(low + iSize, iCount) - 1,
                         [this](std::int32_t iLow, std::int32_t iHigh) { OnSelectChannelGroup(iLow, iHigh); });
    m_listChannelGroup.emplace_back(item);
  }
  LayOut(m_gridChannelGroup, m_scChannelGroup);
  // The first range is as large as any, so iSize buttons serve them all.
  CreateChannels(iSize);
}

void Panel_Channel::CreateChannels(std::int32_t iCount) {
  if (!m_objButtonChannelResource || !m_gridChannel) return;
  for (std::int32_t i = 0; i < iCount; ++i) {
    engine::SceneObject& button = AddButton(*m_objButtonChannelResource, m_gridChannel->object());
    // Hidden until OnSelectChannelGroup gives it a number.
    button.setActive(false);
    if (auto* item = button.get<ChannelItem>()) m_listChannel.emplace_back(item);
  }
  LayOut(m_gridChannel, m_scChannel);
}

void Panel_Channel::OpenWindow(const WindowArguments& kArguments) {
  Init();
  m_funcOnClose = kArguments.funcClose;
  // Has to be set before a range is chosen, because OnSelectChannelGroup marks the button of
  // m_iSelectChannel.
  m_iLastChannel = m_iSelectChannel = PacketProcess::g_iChannel;
  const auto group = std::find_if(m_listChannelGroup.begin(), m_listChannelGroup.end(),
                                  [this](const auto& item) { return item->CheckChannel(m_iLastChannel); });
  // Opens the range that holds the current channel, as if its button had been pressed. If none
  // holds it, no range is chosen here.
  if (group != m_listChannelGroup.end()) (*group)->OnButtonChannelGroup();
  ShowLast();
  ShowChoice();
}

void Panel_Channel::OnCloseWindow() {
  // Taken out before the call, so that a second close doesn't call it again and a callback stored
  // during the call isn't wiped.
  const CommonCallBack func = std::exchange(m_funcOnClose, {});
  Call(func);
}

// --- choosing ---

void Panel_Channel::OnSelectChannelGroup(std::int32_t iLow, std::int32_t iHigh) {
  for (const auto& group : m_listChannelGroup) group->Selection(iLow, iHigh);
  std::int32_t channel = iLow;
  for (const auto& item : m_listChannel) {
    // For the range 20-24 and ten buttons, the first five show 20 to 24; the others are numbered
    // on to 29 but hidden. The mark follows m_iSelectChannel, so looking through ranges doesn't
    // change the choice.
    item->object().setActive(channel <= iHigh);
    item->SetChannelItem(channel++, [this](int iChannel) { OnSelectChannel(iChannel); });
    item->Selection(m_iSelectChannel);
  }
  LayOut(m_gridChannel, m_scChannel);
}

void Panel_Channel::OnSelectChannel(std::int32_t iChannel) {
  m_iSelectChannel = iChannel;
  for (const auto& item : m_listChannel) item->Selection(iChannel);
  ShowChoice();
}

void Panel_Channel::ShowLast() { SetLabelText(m_labelLastChannel, Filled(string_id::ChannelNow, m_iLastChannel)); }

void Panel_Channel::ShowChoice() {
  SetLabelText(m_labelSelectChannel, Filled(string_id::ChannelChosen, m_iSelectChannel));
  if (m_buttonConfirm) m_buttonConfirm->setEnabled(m_iLastChannel != m_iSelectChannel);
}

// --- changing ---

void Panel_Channel::OnButtonConfirm() {
  if (!ms_bChangeComplete || m_iSelectChannel == m_iLastChannel) return;
  const std::string question = engine::fill(StringManager::GetString(string_id::AskChangeChannel),
                                            {ChannelNumber(m_iLastChannel), ChannelNumber(m_iSelectChannel)});
  // The channel is captured by value, so the request names the one in the question even if the
  // choice has changed since. Without a pointer to the panel, the callback doesn't need it to be
  // alive.
  WindowManager::OpenDialogPopup(ePopupType::Popup_Yesno, question, {}, [iChannel = m_iSelectChannel] {
    // Cleared only when the question is answered with the callback, and before sending, so that a
    // reply finds the request marked as pending.
    ms_bChangeComplete = ms_bChangeAllowed = false;
    TcpPacketSend::Send_CLIENT_ROOM_CHANGE_REQ(VillageReceiver::ms_iNowStage, iChannel);
  });
}

// Both numbers become the new channel, which makes ShowChoice disable the confirm button until
// another one is chosen.
void Panel_Channel::OnChangeSuccess(std::int32_t iChannel) {
  m_iLastChannel = m_iSelectChannel = iChannel;
  ShowLast();
  ShowChoice();
  WindowManager::OpenDialogPopup(ePopupType::Popup_OK, string_id::ChannelChanged);
  MMOTopMenu::RefreshChannel();
}

}  // namespace client
