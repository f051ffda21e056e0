/*
 * Takes two players from a relay connection into one room and on to the next screen. The host
 * makes a room under their own nickname and goes straight to the waiting page; the guest types
 * that name on a page in between. Both then create a lobby view, through which the host's device
 * later sends the step onward. The pages share RelayManager::ms_bMaster, which is set on the first
 * page and read on the last, and they move by way of the panel that holds them.
 */
#include "lobby/mode_select_room.h"

#include "engine/relay/relay_client.h"
#include "engine/relay/relay_message.h"
#include "engine/scene/description.h"
#include "engine/scene/routine.h"
#include "engine/ui/input_field.h"
#include "engine/ui/label.h"
#include "engine/ui/toggle.h"
#include "foundation/callbacks.h"
#include "foundation/client_front.h"
#include "lobby/lobby.h"
#include "lobby/lobby_panel.h"
#include "lobby/lobby_view.h"
#include "lobby/panel_mode_select.h"
#include "lobby/string_ids.h"
#include "lockstep/play/lockstep_manager.h"
#include "lockstep/play/relay_manager.h"
#include "net/web/recv_global_data.h"
#include "tables/string_manager.h"
#include "tables/tell_player.h"
#include "ui/windows/label_text.h"
#include "ui/windows/typed_name.h"

namespace client {
namespace {

std::string GetConnected() { return StringManager::GetString(string_id::Connected); }

Panel_ModeSelect* GetPanel() { return Panel_ModeSelect::Instance.get(); }

// A guest comes in only by the host's exact name, with the same game chosen.
std::string RoomName(const std::string& strHost) { return "Game{" + std::to_string(Lobby::ms_iGameIndex) + strHost; }

void Tell(std::int64_t lMessage, std::int64_t lSubMessage) {
  TellPlayer(lMessage, {}, StringManager::GetString(lSubMessage));
}

}  // namespace

// --- making a room or entering one ---

void ModeSelect_MultiMode::describe(engine::Description& d) {
  using C = ModeSelect_MultiMode;
  d.child("Group_Master/Toggle_Cursor", &C::m_kCursorMaster).child("Group_Master/Label_Mode", &C::m_labelMaster);
  d.child("Group_Member/Toggle_Cursor", &C::m_kCursorMember).child("Group_Member/Label_Mode", &C::m_labelMember);
  d.operation("OnClickMaster", &C::OnClickMaster).operation("OnClickGuest", &C::OnClickGuest);
}

void ModeSelect_MultiMode::InitAwake() {
  // OnButtonA takes the first mark for the host's role, so the order matters.
  m_listToggleCursor = {m_kCursorMaster, m_kCursorMember};
  SetUIString();
}

void ModeSelect_MultiMode::SetUIString() {
  SetLabelText(m_labelMaster, string_id::MakeRoom);
  SetLabelText(m_labelMember, string_id::JoinRoom);
}

void ModeSelect_MultiMode::OpenStep() {
  ModeSelectBase::OpenStep();
  // A role from an earlier room is forgotten here, along with both slots' texts; the waiting page
  // gives out the number anew.
  LockStepManager::ms_iMyPlayerID = 0;
  GetPanel()->SetIPString(0, {});
  GetPanel()->SetIPString(1, {});
  GetPanel()->SetSubTitle(string_id::MakeOrJoin);
}

void ModeSelect_MultiMode::OnButtonA() {
  // Set before either way is taken, because the waiting page derives the player's number from it.
  RelayManager::ms_bMaster = m_iCursorIndex == 0;
  if (RelayManager::ms_bMaster) return CreateRoom();
  GetPanel()->NextPage();
}

void ModeSelect_MultiMode::CreateRoom() {
  // The name is built from game index and nickname: index 2 and the nickname Ann give "Game{2Ann".
  // The guest's device must arrive at the same string in OnButtonA of the join page.
  RelayManager::Instance()->CreateRoom(RoomName(RecvGlobalData::Instance().m_strNickname),
                                       IfAlive(this, &ModeSelect_MultiMode::Success_CreateRoom), Fail_CreateRoom);
}

void ModeSelect_MultiMode::Success_CreateRoom() {
  GetPanel()->SetIPString(0, GetConnected());
  // Goes to the page by its number, as NextPage is the guest's way to the name entry.
  GetPanel()->SetPage(Panel_ModeSelect::kWaitingRoom);
  RelayManager::Instance()->CreateLobbyView();
}

// A name already in use gets its own message; every other code is told as a room that couldn't be
// reached.
void ModeSelect_MultiMode::Fail_CreateRoom(std::int16_t iCode) {
  Tell(iCode == engine::RelayMessage::kNameExists ? string_id::RoomExists : string_id::RoomNotReached,
       string_id::TryLater);
}

void ModeSelect_MultiMode::OnButtonB() {
  // The page before this one connects afresh when two players are chosen, so going back gives up
  // the connection and not just a room.
  if (RelayManager::ms_bConnected) RelayManager::Instance()->DisConnectRelay();
  GetPanel()->PrevPage();
}

// --- the host's name ---

void ModeSelect_Join::describe(engine::Description& d) {
  d.child("Input", &ModeSelect_Join::m_kInput).child("Label_JoinInfo", &ModeSelect_Join::m_labelJoinInfo);
}

void ModeSelect_Join::InitAwake() {
  if (m_kInput) m_kInput->setText({}, engine::Notice::Silent);
  SetUIString();
}

void ModeSelect_Join::SetUIString() {
  if (m_kInput) m_kInput->setPlaceholder(StringManager::GetString(string_id::Nickname));
  SetLabelText(m_labelJoinInfo, string_id::JoinDesc);
}

void ModeSelect_Join::OpenStep() {
  ModeSelectBase::OpenStep();
  GetPanel()->SetSubTitle(string_id::EnterRoom);
  // With friends in the list beside it, a tap there is quicker than typing.
  RecvFriendData* friends = RecvGlobalData::Instance().GetRecvFriendDataNowGame();
  // A list of none or one gives the input the focus. With two or more, or with no list there yet,
  // it is left alone.
  if (m_kInput && friends && friends->GetFriendDataList().size() <= 1) m_kInput->setSelected(true);
}

void ModeSelect_Join::SetInputString(const std::string& strText) {
  if (m_kInput) m_kInput->setText(strText);
}

void ModeSelect_Join::OnButtonA() {
  const std::string name = GetTypedName(m_kInput);
  // An empty name stops here, before a room name made of the game index alone could be asked for.
  if (name.empty()) return Tell(string_id::NameNotSent, string_id::JoinDesc);
  // The failure handler is static and touches no page, so it needs none to be there when the
  // answer comes.
  RelayManager::Instance()->JoinRoom(RoomName(name), IfAlive(this, &ModeSelect_Join::Success_JoinRoom), Fail_JoinRoom);
  ClientFront::current().PlayUISound(eUISound::Positive);
}

void ModeSelect_Join::Success_JoinRoom() {
  // Slot 0 is the host's and slot 1 the guest's. A device that isn't the room's master marks both,
  // since the host was there before it.
  if (!engine::RelayClient::of(world()).isMaster()) GetPanel()->SetIPString(0, GetConnected());
  GetPanel()->SetIPString(1, GetConnected());
  GetPanel()->NextPage();
  RelayManager::Instance()->CreateLobbyView();
}

void ModeSelect_Join::Fail_JoinRoom() { Tell(string_id::RoomNotReached, string_id::CheckName); }

void ModeSelect_Join::OnButtonB() { GetPanel()->PrevPage(); }

// --- the room ---

void ModeSelect_WaitingRoom::describe(engine::Description& d) {
  using C = ModeSelect_WaitingRoom;
  d.child("Group_Info/Group_Master/Label_IP", &C::m_labelIPMaster);
  d.child("Group_Info/Group_Master/Label_Name", &C::m_labelNameMaster);
  d.child("Group_Info/Group_Master/Label_Title", &C::m_labelTitleMaster);
  d.child("Group_Info/Group_Member/Label_IP", &C::m_labelIPMember);
  d.child("Group_Info/Group_Member/Label_Name", &C::m_labelNameMember);
  d.child("Group_Info/Group_Member/Label_Title", &C::m_labelTitleMember);
  d.child("Label_Info", &C::m_labelInfo);
}

void ModeSelect_WaitingRoom::SetUIString() {
  SetLabelText(m_labelTitleMaster, string_id::Host);
  SetLabelText(m_labelTitleMember, string_id::Guest);
}

void ModeSelect_WaitingRoom::OpenStep() {
  ModeSelectBase::OpenStep();
  // The same numbering as the slots of SetJoin: the host is player 0, the guest player 1.
  LockStepManager::ms_iMyPlayerID = RelayManager::ms_bMaster ? 0 : 1;
  GetPanel()->SetSubTitle(string_id::Room);
  SetLabelText(m_labelInfo, string_id::WaitingForFriend);
}

void ModeSelect_WaitingRoom::SetJoin(std::int32_t iSlot, const std::string& strText, std::string strName) {
  if (iSlot != 0 && iSlot != 1) return;
  if (strName.empty() && !strText.empty()) strName = std::to_string(iSlot + 1) + "P";
  SetLabelText(iSlot == 0 ? m_labelIPMaster : m_labelIPMember, strText);
  SetLabelText(iSlot == 0 ? m_labelNameMaster : m_labelNameMember, strName);
  // Any call may be the one that completes the room, so the host checks after each.
  if (RelayManager::ms_bMaster && LobbyView::IsRoomFull()) Lobby::LeadOn(AutoNext());
}

// The pause lets the filled room be seen. OnButtonA then tests everything again, as the friend may
// have left or the host gone back meanwhile.
engine::Routine ModeSelect_WaitingRoom::AutoNext() {
  co_await engine::waitSeconds(0.5f);
  OnButtonA();
}

void ModeSelect_WaitingRoom::OnButtonA() {
  LobbyView* view = LobbyView::Instance.get();
  if (!RelayManager::ms_bMaster || !LobbyView::IsRoomFull() || view == nullptr) return;
  // The button and AutoNext can both arrive here; HasGoneOn keeps the second from sending the step
  // again.
  if (GetPanel()->GetPage() != Panel_ModeSelect::kWaitingRoom || GetPanel()->HasGoneOn()) return;
  if (Lobby::ms_bNeedDifficultySelect) return view->Send_GoDifficultySelect();
  view->Send_GoCharacterSelect();
}

void ModeSelect_WaitingRoom::OnButtonB() {
  GetPanel()->SetPage(Panel_ModeSelect::kMultiMode);
  // Only the room is left and the relay stays connected, so another room can be made or joined
  // from the page now shown.
  RelayManager::Instance()->LeaveRoom();
}

}  // namespace client
