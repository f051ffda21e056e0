/*
 * Lets one or two players each choose a hero and then hands the choice on to the game. A cursor or
 * pick of one's own is applied directly in a single game and sent through LobbyView in a room;
 * SetCursor and SetSelect apply them to m_listPlayer and the marks. Once everybody has picked,
 * SetSelect starts the HandOver routine, which leads to PreReady and from there to the ready panel
 * or to Launch. Each change of a pick stops a running HandOver. The flags for the film and the end
 * of this screen hold back the stick and the buttons, and OpenPanel resets them.
 */
#include "lobby/panel_player_select.h"

#include <algorithm>
#include <utility>

#include "engine/core/text.h"
#include "engine/scene/description.h"
#include "engine/scene/scene_object.h"
#include "engine/ui/label.h"
#include "engine/ui/toggle.h"
#include "engine/ui/tween_player.h"
#include "engine/ui/typewriter.h"
#include "engine/video/video_player.h"
#include "foundation/client_front.h"
#include "foundation/kept.h"
#include "foundation/sound/sound_manager.h"
#include "lobby/common_game_manager_util.h"
#include "lobby/lobby.h"
#include "lobby/lobby_view.h"
#include "lobby/mini_video_player.h"
#include "lobby/string_ids.h"
#include "lockstep/play/lockstep_manager.h"
#include "shell/bundles/bundle_manager.h"
#include "tables/string_manager.h"
#include "ui/panel_changer.h"
#include "ui/show_object.h"
#include "ui/window_manager.h"
#include "ui/windows/label_text.h"

namespace client {
namespace {

void ShowMark(const engine::Ref<engine::Toggle>& mark, bool bOn) {
  // Silent, because the marks only show a state that has been set elsewhere.
  if (mark) mark->setValue(bOn, engine::Notice::Silent);
}

std::string GetGameIndex() { return std::to_string(Lobby::ms_iGameIndex); }

}  // namespace

void Panel_PlayerSelect::describe(engine::Description& d) {
  LobbyPanel::describe(d);
  using C = Panel_PlayerSelect;
  d.child("Grid_Button", &C::m_kHeroRow).child("Group_Title/Label_Title", &C::m_labelTitle);
  d.child("DescBG/Label_Title", &C::m_labelDescCaption).child("DescBG/Desc", &C::m_labelDesc);
  d.child("DescBG/Desc", &C::m_kDescEffect);
  d.operation("OnClickZunder", &C::OnClickZunder).operation("OnClickTobbel", &C::OnClickTobbel);
  d.operation("OnClickKorrin", &C::OnClickKorrin).operation("OnClickPemma", &C::OnClickPemma);
  d.operation("OnClickVideo", &C::OnClickVideo);
}

void Panel_PlayerSelect::onCreate() {
  PanelBase::onCreate();
  Instance = this;
  if (!m_kHeroRow) return;
  for (const auto& hero : m_kHeroRow->children()) {
    // Every child gets an entry, even if it has no toggles, so the index is the hero's number.
    // Within it, place 0 belongs to the first player and place 1 to the second.
    Marks& marks = m_listMark.emplace_back();
    marks.cursor = {hero->find<engine::Toggle>("Toggle_Cursor"), hero->find<engine::Toggle>("Toggle_Cursor2")};
    marks.select = {hero->find<engine::Toggle>("Toggle_Select"), hero->find<engine::Toggle>("Toggle_Select2")};
  }
  SetUIString();
}

void Panel_PlayerSelect::SetUIString() {
  SetLabelText(m_labelTitle, string_id::ChooseHero);
  if (!m_kHeroRow) return;
  for (std::size_t i = 0; i < m_kHeroRow->children().size(); ++i) {
    const engine::Ref<engine::Label> name = m_kHeroRow->children()[i]->find<engine::Label>("Label_Name");
    // The name ids follow each other in the order of the row: the third hero uses HeroName + 2.
    SetLabelText(name, string_id::HeroName + static_cast<std::int64_t>(i));
  }
}

void Panel_PlayerSelect::OpenPanel(OnCommonFunc funcOnClose) {
  Show(std::move(funcOnClose));
  // A HandOver left from the last opening would otherwise go on and leave this screen again.
  m_kHandOver.stop();
  m_bStartMovie = m_bOpeningEnd = m_bSendPacket = false;
  // After ReturnWithPick, players, picks and marks stay as they were. The exchange limits this to
  // one opening.
  if (std::exchange(m_bKeepPicks, false)) return;
  if (LockStepManager::ms_singleGame) {
    m_listPlayer = {{kept::LastHero.Get(GetGameIndex())}};
    m_iPlayerID = 0;
  } else {
    // The two cursors start on different heroes.
    m_listPlayer = {{0}, {1}};
    // There are just two entries, so any higher id is brought down to 1 and stays a valid index.
    m_iPlayerID = std::min<std::int32_t>(LockStepManager::ms_iMyPlayerID, 1);
  }
  for (const Marks& marks : m_listMark) {
    // Both players' marks are cleared even for a single game, or the second player's would remain
    // from an earlier room.
    for (const std::size_t player : {0, 1}) {
      ShowMark(marks.cursor[player], false);
      ShowMark(marks.select[player], false);
    }
  }
  for (std::size_t i = 0; i < m_listPlayer.size(); ++i) {
    SetCursor(static_cast<std::int32_t>(i), m_listPlayer[i].iCursor);
  }
}

void Panel_PlayerSelect::ShowTitle() { SetTitle(string_id::ChooseHero); }

bool Panel_PlayerSelect::ClosePanel(bool bImmediate, bool bNotify) {
  // Once the film has begun, a close with bNotify is refused, so going back can't interrupt the
  // start; one without it still passes.
  return !(bNotify && m_bStartMovie) && LobbyPanel::ClosePanel(bImmediate, bNotify);
}

// --- cursors ---

void Panel_PlayerSelect::SetCursor(std::int32_t iPlayerID, std::int32_t iIndex) {
  const auto player = static_cast<std::size_t>(iPlayerID);
  // A negative player id has become a huge number through the cast, so it fails the first test.
  if (player >= m_listPlayer.size() || iIndex < 0 || iIndex >= kHeroes) return;
  m_listPlayer[player].iCursor = iIndex;
  for (std::size_t i = 0; i < m_listMark.size(); ++i) {
    ShowMark(m_listMark[i].cursor[player], static_cast<std::int32_t>(i) == iIndex);
  }
  ClientFront::current().PlayUISound(eUISound::Positive);
  // The text beside the heroes follows this player's cursor, not the friend's.
  if (iPlayerID == m_iPlayerID) SetUIDescription(iIndex);
}

void Panel_PlayerSelect::MoveCursor(std::int32_t iIndex) {
  if (LockStepManager::ms_singleGame) return SetCursor(m_iPlayerID, iIndex);
  if (LobbyView::Instance) LobbyView::Instance->Send_SetCursor(m_iPlayerID, iIndex);
}

// Never onto a friend's cursor.
std::int32_t Panel_PlayerSelect::GetNextCursorIndex(std::int32_t iPlayerID, bool bRight) const {
  // Adding kHeroes - 1 steps left without going below zero: with four heroes, 0 becomes (0 + 3) %
  // 4 = 3.
  const auto next = [bRight](std::int32_t iIndex) { return (iIndex + (bRight ? 1 : kHeroes - 1)) % kHeroes; };
  std::int32_t index = next(m_listPlayer[static_cast<std::size_t>(iPlayerID)].iCursor);
  for (std::size_t i = 0; i < m_listPlayer.size(); ++i) {
    // With the own cursor on 1 and the friend's on 2, a step to the right lands on 3.
    if (static_cast<std::int32_t>(i) != iPlayerID && m_listPlayer[i].iCursor == index) index = next(index);
  }
  return index;
}

void Panel_PlayerSelect::JoystickAngle(float fAngle) {
  // After a pick the cursor stays put until the pick is given up.
  if (m_bStartMovie || m_listPlayer.empty() || Me().iSelect >= 0) return;
  MoveCursor(GetNextCursorIndex(m_iPlayerID, fAngle >= 0));
}

// --- picks ---

bool Panel_PlayerSelect::IsFree(std::int32_t iIndex) const {
  for (std::size_t i = 0; i < m_listPlayer.size(); ++i) {
    // The player's own pick doesn't count against him, only those of others.
    if (static_cast<std::int32_t>(i) != m_iPlayerID && m_listPlayer[i].iSelect == iIndex) return false;
  }
  return true;
}

void Panel_PlayerSelect::Pick(std::int32_t iIndex) {
  if (LockStepManager::ms_singleGame) {
    kept::LastHero.Set(iIndex, GetGameIndex());
    SetSelect(m_iPlayerID, iIndex);
  } else if (LobbyView::Instance) {
    LobbyView::Instance->Send_SetSelect(m_iPlayerID, iIndex);
  }
  // Noted at once, even in a room, where the pick itself only shows when SetSelect is called.
  Lobby::ms_iSelectCharacter = iIndex;
  // This needs the heroes' calls to follow each other in eUISound, in the same order as the row.
  const int iCall = static_cast<int>(eUISound::HeroCall1) + iIndex;
  SoundManager::PlayUISound(static_cast<eUISound>(iCall), true);
}

void Panel_PlayerSelect::ClickAButton() {
  if (m_bStartMovie || m_bOpeningEnd || m_listPlayer.empty() || Me().iSelect >= 0) return;
  if (IsJustOpened() || !IsFree(Me().iCursor)) return;
  Pick(Me().iCursor);
}

void Panel_PlayerSelect::ClickChar(std::int32_t iIndex) {
  if (m_listPlayer.empty() || !IsFree(iIndex)) return;
  // The first tap on a hero only moves the cursor; a tap on the hero under it picks.
  if (iIndex != Me().iCursor) return MoveCursor(iIndex);
  if (std::exchange(m_bSendPacket, true)) return;
  Pick(iIndex);
}

void Panel_PlayerSelect::ClickBButton() {
  if (m_bStartMovie || m_bOpeningEnd || m_listPlayer.empty()) return;
  // Back first gives up the pick and keeps the screen; only without a pick does it leave.
  if (Me().iSelect >= 0) {
    if (LockStepManager::ms_singleGame) return SetSelect(m_iPlayerID, -1);
    if (LobbyView::Instance) LobbyView::Instance->Send_SetSelect(m_iPlayerID, -1);
    return;
  }
  if (LockStepManager::ms_singleGame) return GoBack();
  // In a room the way back leads to the difficulty. Where the game has none, the press does
  // nothing.
  if (Lobby::ms_bNeedDifficultySelect && LobbyView::Instance) LobbyView::Instance->Send_GoDifficultySelect();
}

void Panel_PlayerSelect::SetSelect(std::int32_t iPlayerID, std::int32_t iIndex) {
  const auto player = static_cast<std::size_t>(iPlayerID);
  // -1 is allowed and means that the pick is given up; it matches no hero, so all of the player's
  // marks go off.
  if (player >= m_listPlayer.size() || iIndex < -1 || iIndex >= kHeroes) return;
  m_listPlayer[player].iSelect = iIndex;
  for (std::size_t i = 0; i < m_listMark.size(); ++i) {
    ShowMark(m_listMark[i].select[player], static_cast<std::int32_t>(i) == iIndex);
  }
  // Picks of 2 and -1 are not complete, 2 and 0 are, as hero 0 is a real choice.
  const bool bComplete = std::ranges::none_of(m_listPlayer, [](const Player& p) { return p.iSelect < 0; });
  // Stopped before anything is decided anew: a pick withdrawn during the wait must not lead on,
  // and a second routine must not run beside the first.
  m_kHandOver.stop();
  if (bComplete) {
    m_kHandOver = Lobby::LeadOn(HandOver());
  } else if (m_bOpeningEnd && iIndex < 0) {
    ReturnWithPick();
  }
}

// When the friend gave up a hero, this device had gone on already. It comes back, or each would wait for the other.
void Panel_PlayerSelect::ReturnWithPick() {
  if (!Lobby::ms_bNeedReadyPanel) return;
  // Set before GoTo, as OpenPanel reads it.
  m_bKeepPicks = true;
  GoTo(kPlayerSelect);
}

// --- on ---

engine::Routine Panel_PlayerSelect::HandOver() {
  if (Lobby::ms_bNeedReadyPanel) {
    // Neither flag is set during this wait, so the B button can still take the pick back, and
    // SetSelect then stops this routine.
    co_await engine::waitSeconds(0.6f);
  } else {
    // From here on the stick and both buttons are ignored.
    m_bStartMovie = true;
    if (m_playPopup) m_playPopup->playBackward();
    if (Lobby::ms_bNeedTransformVideo) co_await ShowTransformVideo();
  }
  // Lets SetSelect recognise later that this device had already gone on when a pick was given up.
  m_bOpeningEnd = true;
  PreReady();
}

engine::Routine Panel_PlayerSelect::ShowTransformVideo() {
  ClientFront::current().PlayUISound(eUISound::Confirm);
  SoundManager::StopBGM(true);
  const engine::Ref<MiniVideoPlayer> player = MiniVideoPlayer::Instance();
  // Without a player the film is skipped and HandOver simply goes on.
  if (!player) co_return;
  // The wait below also ends if the reference becomes empty, so a player that has gone can't hold
  // up the start.
  player->Play(0, true);
  while (player && !player->IsEnd()) co_await engine::nextFrame();
}

void Panel_PlayerSelect::PreReady() {
  HeroMap& heroes = CommonGameManagerUtil::ms_dicPlayerSelect;
  // A single game fills only entry 0, so a second hero from an earlier room has to be removed.
  heroes.clear();
  for (std::size_t i = 0; i < m_listPlayer.size(); ++i) {
    // Picks count from 0, while the values stored here start at 1: pick 2 is stored as 3. A
    // missing pick of -1 is raised to 0 and stored as 1.
    heroes[static_cast<std::int32_t>(i)] = static_cast<eHeroDefine>(std::max(0, m_listPlayer[i].iSelect) + 1);
  }
  if (Lobby::ms_bNeedReadyPanel) return GoTo(kReady);
  CommonGameManagerUtil::ReserveUserData();
  PanelChanger::CloseAll([this] { Launch(); }, true, false);
}

void Panel_PlayerSelect::Launch() {
  // A single game starts right here; in a room this device only reports that it is ready.
  if (LockStepManager::ms_singleGame) return CommonGameManagerUtil::GoGameReal();
  if (LobbyView::Instance) LobbyView::Instance->Send_ReadyLobby(m_iPlayerID);
}

// --- about the hero ---

void Panel_PlayerSelect::SetUIDescription(std::int32_t iIndex) {
  const GameInfo* game = DataManager::Instance().GetGameDataNowGame();
  if (game == nullptr) return;
  // The caption names the hero's film, so it is hidden for games that have none.
  if (m_labelDescCaption) m_labelDescCaption->object().setActive(game->m_bPlayMovie);
  const std::string name = StringManager::GetString(string_id::HeroName + iIndex);
  SetLabelText(m_labelDescCaption, engine::fill(StringManager::GetString(string_id::HeroFilm), {name}));
  // The texts lie one after another from the game's own first id: if that were 500, hero 2 would
  // use 502.
  SetLabelText(m_labelDesc, std::int64_t{game->m_iPlayerDescID} + iIndex);
  // Comes after the new text is set, so that the effect runs over that text.
  if (m_kDescEffect) m_kDescEffect->restart();
}

void Panel_PlayerSelect::OnClickVideo() {
  const GameInfo* game = DataManager::Instance().GetGameDataNowGame();
  if (game == nullptr || !game->m_bPlayMovie || m_listPlayer.empty()) return;
  // The films are numbered from 1, so the hero at cursor 0 has "1.mp4".
  const std::string film = std::to_string(Me().iCursor + 1) + ".mp4";
  WindowManager::OpenVideoPopup({}, BundleManager::ms_strURL + CommonGameManagerUtil::GetNowGame().strVideo + film, {});
}

}  // namespace client
