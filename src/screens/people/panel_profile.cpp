/*
 * Shows the profile of one player, which may be the user's own. Opening starts a chain of
 * requests: own ranks game by game if the profile is his own, then the character info, then the
 * friends if that list is needed. The window stays hidden until the character info has come. From
 * then on the methods read it from the global store through Shown(). Invitations run on
 * m_kFriendship, apart from the loading on m_kServer, so they go on when another profile opens.
 */
#include "screens/people/panel_profile.h"

#include <utility>

#include "engine/scene/description.h"
#include "engine/ui/grid.h"
#include "engine/ui/input_field.h"
#include "engine/ui/label.h"
#include "foundation/callbacks.h"
#include "net/web/common_web_packet_process.h"
#include "net/web/recv_global_data.h"
#include "screens/common/avatar_preview.h"
#include "screens/common/tell.h"
#include "screens/people/friendship.h"
#include "screens/people/push_message.h"
#include "screens/people/ranking_item.h"
#include "screens/people/string_ids.h"
#include "screens/people/typed_text.h"
#include "services/advertisements.h"
#include "tables/data_manager.h"
#include "tables/string_manager.h"
#include "tables/tell_player.h"
#include "ui/show_object.h"
#include "ui/widgets/emoji_label.h"
#include "ui/window_manager.h"
#include "ui/windows/label_text.h"
#include "village/hud/mmo_screen_shot_viewer.h"

namespace client {
namespace {

// The one record in the global store, not a copy. Callbacks that need the person they began with
// have to keep his name or number themselves.
RecvCharacterInfoData& Shown() { return RecvGlobalData::Instance().m_kRecvCharacterInfoData; }

// Goes by the record received, not by m_lUserIdx, so it has a meaning only after the character
// info has arrived.
bool IsMine() { return Shown().m_lIdx == RecvGlobalData::Instance().m_lIdx; }

}  // namespace

void Panel_Profile::describe(engine::Description& d) {
  WindowBase::describe(d);
  using C = Panel_Profile;
  d.field("window", &C::window).field("m_objRankingItemResource", &C::m_objRankingItemResource);
  d.field("rankingGrid", &C::rankingGrid).field("panelGiftInvenPos", &C::panelGiftInvenPos);
  d.field("inviteButton", &C::inviteButton).field("giftButton", &C::giftButton).field("editButton", &C::editButton);
  d.field("screenShotButton", &C::screenShotButton);
  d.field("buttonGrid", &C::buttonGrid).field("nameLabel", &C::nameLabel).field("messageInput", &C::messageInput);
  d.field("m_kEmojiInput", &C::m_kEmojiInput).field("m_kEmojiMessage", &C::m_kEmojiMessage);
  d.field("m_kPreview", &C::m_kPreview);
  d.operation("OnButtonInvite", &C::OnButtonInvite).operation("OnButtonGift", &C::OnButtonGift);
  d.operation("OnButtonEdit", &C::OnButtonEdit).operation("OnButtonFeed", &C::OnButtonFeed);
  d.operation("OnButtonWaterTank", &C::OnButtonWaterTank).operation("OnButtonScreenShot", &C::OnButtonScreenShot);
  d.operation("OnInputChange", &C::OnInputChange);
}

// Another profile may be open, or wait behind somebody's posts.
void Panel_Profile::OpenWindow(const WindowArguments& kArguments) {
  // m_kFriendship is left alone here, so an invitation under way still gets its answer.
  m_kServer.HangUp();
  m_kGift.Close();
  m_bBehindFeed = false;
  // The opener of the profile that was open before is told that it has ended.
  Call(std::exchange(m_funcOnClose, kArguments.funcClose));
  m_lUserIdx = kArguments.lID;
  m_strUserNickReal = kArguments.strText;
  m_listRankingItem.Create(m_objRankingItemResource, rankingGrid.get());
  if (messageInput) messageInput->setPlaceholder(StringManager::GetString(string_id::WriteHere));
  m_kPageCover.Set(true);
  m_kStickBlock.Set(true);
  Advertisements::current().JustShow_Banner();
  // Hides what the last profile left behind until OnRecvCharacterInfoSuccess has filled everything
  // anew.
  ShowObject(window, false);
  ShowObject(screenShotButton, MMOScreenShotViewer::Instance() != nullptr);  // the lobby has none

  // Stays empty for somebody else, and RequestRank then goes straight on to the character info.
  m_listRemainRecvRank.clear();
  if (m_lUserIdx == RecvGlobalData::Instance().m_lIdx) {
    for (const GameInfo& game : DataManager::Instance().GetAllGameData()) {
      // Game numbers count from 1 and indices from 0: index 0 is asked for as game 1.
      // RefreshRanking goes the other way.
      if (game.m_bIsOpen) m_listRemainRecvRank.push_back(game.m_iIndex + 1);
    }
  }
  RequestRank();
}

void Panel_Profile::OnCloseWindow() {
  m_kServer.HangUp();
  m_kGift.Close();
  // Should the posts close after this, ReturnFromFeed must not bring the closed window back.
  m_bBehindFeed = false;
  m_kPageCover.Set(false);
  m_kStickBlock.Set(false);
  Advertisements::current().Hide_Banner();
  Call(std::exchange(m_funcOnClose, {}));
}

void Panel_Profile::OnButtonClose() {
  if (m_kGift.IsOpen()) return m_kGift.OnButtonClose();
  CloseWindow();
}

// --- loading ---

// The own newest scores first, one game after the other; the profile shows them.
void Panel_Profile::RequestRank() {
  const RecvGlobalData& store = RecvGlobalData::Instance();
  // Checked again on each round. With games 1, 2 and 3 left and only 2 up to date, it asks for 1,
  // then for 3, then for the character info.
  std::erase_if(m_listRemainRecvRank, [&store](std::int32_t game) { return !store.GetNeedRankByMyRankRefresh(game); });
  if (m_listRemainRecvRank.empty()) return RequestCharacterInfo();
  const std::int32_t iGameNum = m_listRemainRecvRank.front();
  // Taken out before the request, so a game that fails isn't asked for again and the chain comes
  // to an end.
  m_listRemainRecvRank.erase(m_listRemainRecvRank.begin());
  // Success and failure both go on with the next game: a missing rank must not keep the profile
  // from opening.
  m_kServer.Ask(
      [this, iGameNum](CommonWebPacketProcess& web, const ServerTalk::Answer& answer) {
        web.Send_Packet_MyRank(iGameNum, answer([this] { RequestRank(); }), answer.Failure());
      },
      [this](int) { RequestRank(); });
}

void Panel_Profile::RequestCharacterInfo() {
  m_kServer.Ask(
      [this, lUserIDX = m_lUserIdx](CommonWebPacketProcess& web, const ServerTalk::Answer& answer) {
        web.Send_Packet_CharacterInfo(lUserIDX, answer([this] { OnRecvCharacterInfoSuccess(); }), answer.Failure());
      },
      [this](int iResult) {
        // Without the record the window would stay hidden while its page cover and stick block
        // remain set, so it is closed before the failure is told.
        OnButtonClose();
        TellFailure(iResult);
      });
}

void Panel_Profile::OnRecvCharacterInfoSuccess() {
  m_strUserNickReal = Shown().m_strName;  // who opened it may know an old one
  ShowObject(window, true);
  SetLabelText(nameLabel, Shown().m_strName);
  // Also ends an edit that was left open in the profile before.
  ShowMessage();
  RefreshButtons();
  RefreshRanking();
  if (m_kPreview) m_kPreview->ShowPreview(Shown().m_kUserCustomData, Shown().m_iPetID);
  RequestFriends();
}

// Whether they are friends isn't known before the first list of friends.
void Panel_Profile::RequestFriends() {
  // Until this list has come, the invite button may show for someone who is a friend already; the
  // answer refreshes the buttons.
  if (IsMine() || !RecvGlobalData::Instance().GetNeedFriendRefresh(kVillage)) return;
  m_kServer.Ask([this](CommonWebPacketProcess& web, const ServerTalk::Answer& answer) {
    web.Send_Packet_FriendList(kVillage, eFriendListType::Friend, answer([this] { RefreshButtons(); }),
                               answer.Failure());
  });
}

void Panel_Profile::RefreshButtons() {
  ShowObject(inviteButton, !IsMine() && !IsFriend(Shown().m_strName));
  ShowObject(giftButton, !IsMine());
  ShowObject(editButton, IsMine());
  // Buttons have just come or gone, so the grid places the rest anew.
  if (buttonGrid) buttonGrid->layoutNow();
}

// All rows show the same columns: those of the first one's game.
void Panel_Profile::RefreshRanking() {
  const std::vector<FriendObjectPtr>& ranks = Shown().m_listRankDatas;
  // Null without ranks, and possibly for an unknown game.
  const GameInfo* game = ranks.empty() ? nullptr : DataManager::Instance().GetGameData(ranks.front()->m_iGameNum - 1);
  // Both columns show when the game isn't known. Otherwise the first needs a description ID above
  // 0 and the second a game with difficulties.
  const RankingItem::Shown shown{!game || game->m_iPlayerDescID > 0, !game || game->m_bNeedDifficulty};
  m_listRankingItem.Show(ranks.size(),
                         [&](RankingItem& row, std::size_t i) { row.SetRankItemData(i, *ranks[i], shown); });
  m_listRankingItem.ScrollToStart();
}

// --- the message ---

void Panel_Profile::ShowMessage() {
  // Field and label take turns. OnButtonEdit tells from the field's active state whether the
  // player is writing, so both have to be switched together.
  if (messageInput) messageInput->object().setActive(false);
  if (!m_kEmojiMessage) return;
  m_kEmojiMessage->object().setActive(true);
  const std::string& message = Shown().m_strMessage;
  m_kEmojiMessage->SetLabelText(message.empty() ? StringManager::GetString(string_id::NoMessage) : message);
}

void Panel_Profile::OnButtonEdit() {
  // One button for two steps: the first press opens the field with the current message, the next
  // one sends what was written. While a request runs it does nothing.
  if (!messageInput || m_kServer.IsWaiting()) return;
  if (!messageInput->object().activeSelf()) {
    messageInput->object().setActive(true);
    if (m_kEmojiMessage) m_kEmojiMessage->object().setActive(false);
    messageInput->setText(Shown().m_strMessage);
    messageInput->setSelected(true);
    // Brings m_kEmojiInput in line with the text just set.
    return OnInputChange();
  }
  const std::string text = messageInput->text();
  // The field stays open, so the player can go on writing.
  if (text.empty()) return TellPlayer(string_id::WriteHere, {});
  // Nothing changed, so it only ends the edit, without a request.
  if (text == Shown().m_strMessage) return ShowMessage();
  // The stored message changes only once the server has taken the new one. Until then the field
  // stays open.
  const auto saved = [this, text] {
    Shown().m_strMessage = text;
    ShowMessage();
  };
  // After a failure the old message shows again, and the next edit starts from that one, not from
  // the text that failed.
  m_kServer.Ask(
      [text, saved](CommonWebPacketProcess& web, const ServerTalk::Answer& answer) {
        web.Send_Packet_MyMessage(text, answer(saved), answer.Failure());
      },
      [this](int) { ShowMessage(); });
}

void Panel_Profile::OnInputChange() { ShowTypedText(messageInput, m_kEmojiInput); }

// --- together ---

void Panel_Profile::OnButtonInvite() {
  if (m_kFriendship.IsWaiting()) return;
  // A copy, because the record may belong to another profile by the time the request ends.
  const std::string name = Shown().m_strName;
  // The button can be out of date, so this looks again, and hides it if they are friends by now.
  if (IsFriend(name)) {
    TellPlayer(string_id::FriendAlready, {});
    return RefreshButtons();
  }
  // Keeps the number of the person invited; Shown() may be somebody else when the answer comes.
  const auto added = [this, lUserIDX = Shown().m_lIdx](const std::string& strNickname) {
    OnFriendAddSuccess(lUserIDX, strNickname);
  };
  m_kFriendship.Ask([name, added](CommonWebPacketProcess& web, const ServerTalk::Answer& answer) {
    web.Send_Packet_FriendByName(name, kVillage, answer(added), answer.Failure());
  });
}

void Panel_Profile::OnFriendAddSuccess(std::int64_t lUserIDX, const std::string& strNickname) {
  // Comes before RefreshButtons, which asks IsFriend whether to hide the invite button.
  TakeFriend(lUserIDX, strNickname);
  RefreshButtons();
  TellPlayer(string_id::FriendAdded, {});
  // Nothing waits for the push, as the player has already been told of his new friend.
  SendPush(m_kFriendship, strNickname, StringManager::GetString(string_id::TellAdded));
}

void Panel_Profile::OnButtonGift() {
  // The name is the opener's at first, and the server's once the character info has come.
  if (panelGiftInvenPos) m_kGift.Open(*panelGiftInvenPos, m_strUserNickReal);
}

// --- elsewhere ---

void Panel_Profile::OnButtonFeed() {
  const auto closed = IfAlive(this, &Panel_Profile::ReturnFromFeed);
  m_kGift.Close();
  // If the posts don't open, the profile stays in view with its stick block.
  if (!WindowManager::OpenMMOFeed(Shown().m_lIdx, closed)) return;
  m_bBehindFeed = true;
  // Only hidden, not closed: m_funcOnClose isn't called, and the contents are still there on
  // return.
  object().setActive(false);
  m_kStickBlock.Set(false);
}

void Panel_Profile::ReturnFromFeed() {
  // Clears the flag as it reads it. If the profile was closed or opened anew meanwhile, the flag
  // is already false and nothing happens.
  if (!std::exchange(m_bBehindFeed, false)) return;
  object().setActive(true);
  m_kStickBlock.Set(true);
}

void Panel_Profile::OnButtonWaterTank() {
  // Holds no reference to the window, so the banner comes back even if the profile has gone by
  // then.
  const auto closed = [] { Advertisements::current().JustShow_Banner(); };
  if (WindowManager::OpenWaterTank(m_lUserIdx, m_strUserNickReal, closed)) Advertisements::current().Hide_Banner();
}

void Panel_Profile::OnButtonScreenShot() { MMOScreenShotViewer::Snapshot(false); }

}  // namespace client
