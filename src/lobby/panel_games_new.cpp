/*
 * Lists the games that are open and leads the player into the chosen one. SelectGame marks an
 * entry, and choosing the same entry again enters it. The way in is a chain in which each step
 * starts the next once it has succeeded: the bundle check, the player's details from the server,
 * then either the season or the friend list and the mode selection. Lobby::ChoiseGame sets the
 * current game at the start of that chain, and the later steps read it from there. Closing clears
 * the selection, so that the next opening only marks a game.
 */
#include "lobby/panel_games_new.h"

#include <algorithm>
#include <utility>

#include "engine/core/text.h"
#include "engine/scene/description.h"
#include "engine/ui/grid.h"
#include "engine/ui/label.h"
#include "engine/ui/panel.h"
#include "engine/ui/scroll_view.h"
#include "engine/ui/toggle.h"
#include "engine/ui/typewriter.h"
#include "foundation/client_front.h"
#include "foundation/kept.h"
#include "lobby/best_score.h"
#include "lobby/common_game_manager_util.h"
#include "lobby/game_list_item.h"
#include "lobby/lobby.h"
#include "lobby/season_popup.h"
#include "lobby/string_ids.h"
#include "net/web/common_web_packet_process.h"
#include "net/web/recv_global_data.h"
#include "screens/common/avatar_preview.h"
#include "services/advertisements.h"
#include "shell/lobby_patch_logic.h"
#include "shell/scene_changer.h"
#include "shell/server_info/server_info.h"
#include "tables/tell_player.h"
#include "ui/show_object.h"
#include "ui/top_title.h"
#include "ui/window_manager.h"
#include "ui/windows/label_text.h"
#include "village/common/my_room_entry.h"

namespace client {

void Panel_GamesNew::describe(engine::Description& d) {
  LobbyPanel::describe(d);
  using C = Panel_GamesNew;
  d.field("gameDesc", &C::gameDesc).field("popupSeason", &C::popupSeason).field("myRoomTitle", &C::myRoomTitle);
  d.field("m_objListArrowUp", &C::m_objListArrowUp).field("m_objListArrowDown", &C::m_objListArrowDown);
  d.field("m_kPreview", &C::m_kPreview).child("LobbyPatchLogic", &C::m_kPatchLogic);
  d.child("List_Page", &C::m_scList).child("List_Page/Page", &C::m_uiGrid);
  d.child("Button_MyRoom/Toggle_Select", &C::m_toggleButtonMyRoom);
  d.operation("OnClickPage", &C::OnClickPage).operation("OnButtonMyRoom", &C::OnButtonMyRoom);
  d.operation("OnButtonChoiceGame", &C::OnButtonChoiceGame);
}

void Panel_GamesNew::onCreate() {
  PanelBase::onCreate();
  if (gameDesc) m_kDescEffect = gameDesc->object().get<engine::Typewriter>();
  if (m_uiGrid) {
    for (const auto& row : m_uiGrid->object().children()) {
      // Children without a GameListItem are left out, so the list holds no null entries and later
      // loops need no test.
      if (auto* item = row->get<GameListItem>()) m_listGameItem.emplace_back(item);
    }
    SortGames();
  }
  SetUIString();
}

void Panel_GamesNew::SortGames() {
  const auto order = [](const engine::Ref<GameListItem>& item) {
    const GameInfo* game = item->GetLocalGameInfo();
    // Equal orders fall back on the game's index, and a game without data counts as order 0. The
    // keys (2, 5), (1, 9) and (1, 3) thus come out as games 3, 9, 5.
    return std::pair(game ? game->m_iUIOrder : 0, item->GameIndex);
  };
  std::ranges::sort(m_listGameItem, {}, order);
  // The grid's children have to follow the sorted list, because CheckScrollCenter takes the first
  // and last list entries for the ends of what is seen.
  for (std::size_t i = 0; i < m_listGameItem.size(); ++i)
    m_listGameItem[i]->object().setSiblingIndex(static_cast<int>(i));
}

void Panel_GamesNew::SetUIString() { SetLabelText(myRoomTitle, string_id::MyRoom); }

// --- opening and closing ---

void Panel_GamesNew::OpenPanel(OnCommonFunc funcOnClose) {
  Show(std::move(funcOnClose));
  if (std::exchange(m_bFirst, false)) {
    // ClosePanel takes an active popup for one the player has open, so it must start hidden.
    if (popupSeason) popupSeason->object().setActive(false);
    ShowPlayer();
    Advertisements::current().Load_RewardAd();
  }
  ShowGames();
  // The remembered game may have been closed since. SelectGame then returns false without changing
  // anything, and the default game is tried.
  if (!SelectGame(kept::LastGame.Has() ? kept::LastGame.Get() : ServerInfo::ms_iDefalutGameID, true)) {
    SelectGame(ServerInfo::ms_iDefalutGameID, true);
  }
}

void Panel_GamesNew::ShowTitle() {
  TopTitle::ShowGameName(false);
  TopTitle::SetTitleText(string_id::Games);
  TopTitle::ShowButtonHome(false);
  BestScore::ShowBestScore(false);
}

void Panel_GamesNew::ShowPlayer() {
  const RecvGlobalData& store = RecvGlobalData::Instance();
  if (m_kPreview) m_kPreview->ShowPreview(store.GetUserCustomData(), store.GetEquipMMOPetID());
}

// It is the last one: going back from here leaves the game, unless a season's popup stands before it.
bool Panel_GamesNew::ClosePanel(bool bImmediate, bool bNotify) {
  // A request to go back ends in here and leaves the panel open. Only a close without bNotify, or
  // one already under way, reaches the base class.
  if (bNotify && !IsClosing()) {
    if (popupSeason && popupSeason->object().active()) {
      popupSeason->Click_Close();
    } else {
      WindowManager::QuitApplication();
    }
    return false;
  }
  // With the old selection still in place, selecting the same game at the next opening would count
  // as a second tap and enter it.
  m_iSelectGame = kNothing;
  return LobbyPanel::ClosePanel(bImmediate, bNotify);
}

// --- the list ---

void Panel_GamesNew::ShowGames() {
  m_listValidGameItem.clear();
  for (const auto& item : m_listGameItem) {
    const bool bOpen = item->Refresh();
    item->object().setActive(bOpen);
    if (bOpen) m_listValidGameItem.push_back(item);
  }
  if (m_uiGrid) m_uiGrid->layoutNow();
  if (!m_scList) return;
  // The rows have just been shown, hidden and laid out anew, so the old bounds no longer fit; this
  // comes before the question whether the list scrolls.
  m_scList->invalidateBounds();
  // A list short enough not to scroll gets 0.5, the middle, instead of 1.
  m_scList->contentPivot.y = m_scList->canScrollVertically() ? 1 : 0.5f;
  m_scList->resetPosition();
}

void Panel_GamesNew::onFrame() {
  if (!m_scList) return;
  const bool bScrolls = m_scList->canScrollVertically();
  const float place = bScrolls ? m_scList->place().y : 0;
  // At place 0 only the down arrow shows, at 1 only the up arrow, and at 0.5 both. The margin of
  // 0.01 keeps small rounding errors at the ends from showing an arrow that leads nowhere.
  ShowObject(m_objListArrowUp, bScrolls && place > 0.01f);
  ShowObject(m_objListArrowDown, bScrolls && place < 0.99f);
}

bool Panel_GamesNew::SelectGame(std::int32_t iGame, bool bOnCenter) {
  // Negative values stand for the own room or for no selection and have no game data to look up.
  if (iGame >= 0) {
    const GameInfo* game = DataManager::Instance().GetGameData(iGame);
    if (game == nullptr || !game->m_bIsOpen) return false;
  }
  // Tested only after the check above, so a game that has closed in the meantime can't be entered
  // by a second tap.
  if (iGame == m_iSelectGame) {
    OnButtonChoiceGame();
    return true;
  }
  m_iSelectGame = iGame;
  for (const auto& item : m_listValidGameItem) {
    item->Select(item->GameIndex == iGame);
    if (item->GameIndex == iGame) bOnCenter ? CheckScrollCenter(*item) : CheckScroll(*item);
  }
  // Silent, as the toggle only follows a selection made here and must not report it as a new one.
  if (m_toggleButtonMyRoom) m_toggleButtonMyRoom->setValue(iGame == kMyRoom, engine::Notice::Silent);
  // The description ids lie two apart: game 3 uses GameDesc + 6. The index is widened first, so
  // the product is computed in 64 bits.
  SetLabelText(gameDesc, iGame == kMyRoom ? string_id::MyRoomDesc : string_id::GameDesc + 2 * std::int64_t{iGame});
  if (m_kDescEffect) m_kDescEffect->restart();
  return true;
}

void Panel_GamesNew::CheckScroll(const GameListItem& kItem) {
  const auto* panel = m_scList ? m_scList->object().get<engine::Panel>() : nullptr;
  if (panel == nullptr || !m_scList->canScrollVertically()) return;
  const engine::Bounds row = engine::widgetBounds(kItem.object(), m_scList->object());
  // Clip edges and row bounds are both measured in the scroll view's own space, with y growing
  // upwards. A clip centred on 0 and 600 high has its top at 300 and its bottom at -300.
  const float top = panel->clipCenter().y + panel->clipOffset().y + panel->clipSize().y / 2;
  const float bottom = top - panel->clipSize().y;
  constexpr float kAir = 20;
  float move = 0;
  // A row reaching up to 340 under a top of 300 gives 300 - 340 - 20 = -60, so the content goes
  // down and leaves 20 of air. A row down to -350 gives 50 and ends flush with the bottom. If a
  // row sticks out at both ends, the bottom wins, since it is tested last.
  if (row.max.y > top) move = top - row.max.y - kAir;
  if (row.min.y < bottom) move = bottom - row.min.y;
  const engine::Vec3 now = m_scList->object().localPosition();
  if (move != 0) m_scList->springTo({now.x, now.y + move});
}

void Panel_GamesNew::CheckScrollCenter(const GameListItem& kItem) {
  if (!m_scList) return;
  // Centring an end row would open a gap beyond it, so these are only brought into view. They are
  // recognised by address, so kItem must be the list's own item, and the list must not be empty;
  // SelectGame calls this from within its loop over that list.
  if (&kItem == m_listValidGameItem.front().get() || &kItem == m_listValidGameItem.back().get()) {
    return CheckScroll(kItem);
  }
  m_scList->springTo(m_scList->positionCentering(kItem.object()));
}

void Panel_GamesNew::OnClickPage(int iGameIndex) {
  SelectGame(iGameIndex, false);
  ClientFront::current().PlayUISound(eUISound::Positive);
}

void Panel_GamesNew::OnButtonMyRoom() {
  SelectGame(kMyRoom, false);
  ClientFront::current().PlayUISound(eUISound::Positive);
}

// --- the way in ---

void Panel_GamesNew::OnButtonChoiceGame() {
  // While the files are being checked, further taps must not start a second chain.
  if (m_bCheckBundle || m_iSelectGame == kNothing) return;
  if (m_iSelectGame == kMyRoom) {
    MyRoomEntry::g_strFromScene = "Lobby";
    return SceneChanger::ChangeScene("MyRoom");
  }
  // Has to come before the test below and before CheckBundle, as everything that follows asks for
  // the current game.
  Lobby::ChoiseGame(m_iSelectGame);
  if (CommonGameManagerUtil::HasNowGame()) return CheckBundle();
  TellPlayer(string_id::OpensSoon, {});
}

void Panel_GamesNew::CheckBundle() {
  if (!m_kPatchLogic) return AskDetails();
  // Set before the check starts, so that an answer given at once can still clear it.
  m_bCheckBundle = true;
  m_kPatchLogic->object().setActive(true);
  m_kPatchLogic->CheckBundle([this](bool bDone) {
    m_kPatchLogic->object().setActive(false);
    // Cleared on failure too; otherwise the player couldn't try again after the message.
    m_bCheckBundle = false;
    bDone ? AskDetails() : WindowManager::OpenDialogPopup_Internet({});
  });
}

void Panel_GamesNew::AskDetails() {
  const std::int32_t game = Lobby::GetNowGameID();
  // Details that need no refresh are used as they are, without asking the server.
  if (!RecvGlobalData::Instance().GetNeedRefresh(game)) return Success_DetailList();
  m_kServer.Ask(
      [this, game](CommonWebPacketProcess& web, const ServerTalk::Answer& answer) {
        web.Send_Packet_UserParamListDetail(game, answer([this] { Success_DetailList(); }), answer.Failure());
      },
      [](int) { WindowManager::OpenDialogPopup_Internet({}); });
}

void Panel_GamesNew::Success_DetailList() {
  const GameInfo* game = DataManager::Instance().GetGameDataNowGame();
  // The way in ends here without a message if either the game's table entry or the player's data
  // for it is absent.
  if (game == nullptr || RecvGlobalData::Instance().GetRecvGameDataNowGame() == nullptr) return;
  game->m_bIsSeason ? EnterSeason() : AskFriends();
}

void Panel_GamesNew::AskFriends() {
  const std::int32_t game = Lobby::GetNowGameID();
  // Shared by both ways on: it runs at once when the friend list needs no refresh, otherwise it is
  // handed over as the answer to the request.
  const auto next = [] { GoTo(kModeSelect); };
  if (!RecvGlobalData::Instance().GetNeedFriendRefresh(game)) return next();
  m_kServer.Ask([game, next](CommonWebPacketProcess& web, const ServerTalk::Answer& answer) {
    web.Send_Packet_FriendList(game, eFriendListType::Friend, answer(next), answer.Failure());
  });
}

// A season is played alone, whatever was played before.
void Panel_GamesNew::EnterSeason() {
  CommonGameManagerUtil::SetSingleMode(true);
  if (!popupSeason || SeasonPopup::IsSkippedToday(std::to_string(Lobby::ms_iGameIndex))) {
    return SeasonPopup::EnterSeason();
  }
  // The popup serves every season game, so its contents are brought up to date before it is seen.
  popupSeason->Refresh();
  popupSeason->OpenPopup();
}

}  // namespace client
