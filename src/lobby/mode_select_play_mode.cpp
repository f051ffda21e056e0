/*
 * Lets the player choose between playing alone and with a friend, and reaches the relay for the
 * second. Playing alone goes straight to the lobby's first panel. Playing together opens a waiting
 * popup and connects; the answer comes back through callbacks, which either lead to the next page
 * or tell of the error. A measured ping decides whether a connection that stands is also good
 * enough.
 */
#include "lobby/mode_select_play_mode.h"

#include "engine/scene/description.h"
#include "engine/ui/label.h"
#include "engine/ui/sprite_widget.h"
#include "engine/ui/toggle.h"
#include "lobby/common_game_manager_util.h"
#include "lobby/lobby.h"
#include "lobby/lobby_panel.h"
#include "lobby/panel_mode_select.h"
#include "lobby/string_ids.h"
#include "lockstep/play/lockstep_manager.h"
#include "lockstep/play/relay_manager.h"
#include "shell/server_info/server_info.h"
#include "tables/data_manager.h"
#include "tables/tell_player.h"
#include "ui/window_manager.h"
#include "ui/windows/label_text.h"

namespace client {
namespace {

constexpr int kSlowestPing = 50;  // ms

// The four sprites are changed as one set, so an item never mixes the two looks.
struct Look {
  const char* strBG;
  const char* strIconBG;
  const char* strIcon;
  const char* strHighlight;
};
constexpr Look kAllowed{"common_item_bg", "common_player_bg02", "common_player2", "common_player_bg02_light"};
constexpr Look kRefused{"common_level_bg", "common_player_bg02_inactive", "common_player2_inactive",
                        "common_player_bg02_inactive_light"};

void SetSprite(const engine::Ref<engine::SpriteWidget>& sprite, const char* strName) {
  if (sprite) sprite->setSprite(strName);
}

}  // namespace

void ModeSelectItem::describe(engine::Description& d) {
  using C = ModeSelectItem;
  d.field("m_iIndex", &C::m_iIndex).child("BG", &C::BG).child("IconBG", &C::IconBG);
  d.child("Icon", &C::Icon).child("Highlight", &C::Highlight);
}

void ModeSelectItem::Refresh() {
  // Only the item for two players depends on the server; one with another index keeps the sprites
  // it has.
  if (m_iIndex != 1) return;
  const Look& look = ServerInfo::IsEnableMultiGame(Lobby::ms_iGameIndex) ? kAllowed : kRefused;
  SetSprite(BG, look.strBG);
  SetSprite(IconBG, look.strIconBG);
  SetSprite(Icon, look.strIcon);
  SetSprite(Highlight, look.strHighlight);
}

void ModeSelect_PlayMode::describe(engine::Description& d) {
  using C = ModeSelect_PlayMode;
  d.field("multiModeItem", &C::multiModeItem).child("Label_GameModeInfo", &C::m_labelGameModeInfo);
  d.child("Group_SoloPlay/Toggle_Cursor", &C::m_kCursorSolo).child("Group_SoloPlay/Label_Mode", &C::m_labelSolo);
  d.child("Group_MultiPlay/Toggle_Cursor", &C::m_kCursorMulti).child("Group_MultiPlay/Label_Mode", &C::m_labelMulti);
  d.operation("OnClickSingle", &C::OnClickSingle).operation("OnClickDouble", &C::OnClickDouble);
}

void ModeSelect_PlayMode::InitAwake() {
  // The order gives m_iCursorIndex its meaning: 0 is alone, 1 is together. The click handlers, the
  // info text and OnButtonA all count on it.
  m_listToggleCursor = {m_kCursorSolo, m_kCursorMulti};
  SetUIString();
}

void ModeSelect_PlayMode::SetUIString() {
  SetLabelText(m_labelSolo, string_id::OnePlayer);
  SetLabelText(m_labelMulti, string_id::TwoPlayers);
  SetUIString_Value();
}

void ModeSelect_PlayMode::SetUIString_Value() {
  if (m_iCursorIndex == 0) return SetLabelText(m_labelGameModeInfo, "");
  SetLabelText(m_labelGameModeInfo, string_id::TwoPlayersDesc);
}

void ModeSelect_PlayMode::OpenStep() {
  // This puts the cursor back to 0 without going through SetCursor, so the info text is brought up
  // to date by SetUIString at the end.
  ModeSelectBase::OpenStep();
  RelayManager::ms_bMaster = false;
  if (Panel_ModeSelect::Instance) Panel_ModeSelect::Instance->SetSubTitle(string_id::HowToPlay);
  if (multiModeItem) multiModeItem->Refresh();
  SetUIString();
}

void ModeSelect_PlayMode::SetCursor(std::int32_t iCursor) {
  // The index must have moved first, because the text is chosen by it.
  ModeSelectBase::SetCursor(iCursor);
  SetUIString_Value();
}

void ModeSelect_PlayMode::OnClickDouble() {
  // The check comes before OnClickChoice, so a refused tap leaves the mark where it was and only
  // explains why.
  if (ServerInfo::IsEnableMultiGame(Lobby::ms_iGameIndex)) return OnClickChoice(1);
  // Who plays a battle alone is paired with somebody as well.
  const GameInfo* game = DataManager::Instance().GetGameDataNowGame();
  TellPlayer(game && game->m_bBattle ? string_id::BattleIsForTwo : string_id::OnlyAlone, {});
}

void ModeSelect_PlayMode::OnButtonA() {
  if (m_iCursorIndex == 0) {
    CommonGameManagerUtil::SetSingleMode(true);
    return LobbyPanel::GoTo(Lobby::GetFirstPanel());
  }
  // Either condition ends the press before the waiting popup opens, so no popup is left without an
  // attempt behind it.
  if (CommonGameManagerUtil::SetSingleMode(false) || RelayManager::ms_bTryDisconnect) return;
  WindowManager::OpenWaitingPopup();
  ConnectRelay();
}

void ModeSelect_PlayMode::OnButtonB() { LobbyPanel::GoBack(); }

// --- the relay ---

void ModeSelect_PlayMode::ConnectRelay() {
  RelayManager* relay = RelayManager::Instance();
  if (relay == nullptr || RelayManager::ms_bTryDisconnect) return;
  // The answer may come after this page is destroyed or closed. The Ref covers the first and
  // active() the second; a late answer is then dropped.
  const engine::Ref<ModeSelect_PlayMode> self = this;
  const auto shown = [self] { return self && self->object().active(); };
  relay->ConnectServer(
      [self, shown] {
        if (shown()) self->Start2PStep();
      },
      [self, shown] {
        if (shown()) self->ConnectError();
      });
}

// Does nothing once the relay is connected, so a connection that stands isn't cut. Otherwise it
// takes the waiting popup away along with the attempt.
void ModeSelect_PlayMode::EndAttempt() {
  if (RelayManager::ms_bConnected || !RelayManager::Instance()) return;
  WindowManager::CloseWaitingPopup();
  RelayManager::Instance()->DisConnectRelay();
}

void ModeSelect_PlayMode::Start2PStep() {
  RelayManager* relay = RelayManager::Instance();
  // A ping of 50 still passes, 51 doesn't. The relay is let go only when the player confirms the
  // dialog, and the page stays where it is.
  if (relay->GetPing() > kSlowestPing) {
    WindowManager::OpenDialogPopup(ePopupType::Popup_OK, string_id::TooSlow, [relay] { relay->DisConnectRelay(); });
    return;
  }
  relay->PutPing();
  LockStepManager::ms_singleGame = false;
  if (Panel_ModeSelect::Instance) Panel_ModeSelect::Instance->NextPage();
}

void ModeSelect_PlayMode::ConnectError() {
  EndAttempt();  // else it could still succeed, and nobody would go on from there
  WindowManager::OpenDialogPopup(ePopupType::Popup_OK, string_id::Disconnected, {}, {}, string_id::CheckNetwork);
}

}  // namespace client
