/*
 * Shows one row per difficulty of the current game and keeps a cursor on one of them. Clicks and
 * the stick both lead to MoveCursor, which applies the choice at once in a single game but only
 * sends it in a room; there TakeCursor applies what the room reports. SetCursor is where a choice
 * takes effect: it moves the marks, sets the level for the game and remembers the row under the
 * game's index. Choosing the row that already has the cursor means going on. The rows have to be
 * built for the current game before a cursor is placed.
 */
#include "lobby/panel_difficulty_select.h"

#include <cmath>
#include <utility>

#include "engine/scene/description.h"
#include "engine/scene/scene_object.h"
#include "engine/ui/grid.h"
#include "engine/ui/label.h"
#include "engine/ui/toggle.h"
#include "foundation/client_front.h"
#include "foundation/kept.h"
#include "lobby/best_score.h"
#include "lobby/common_game_manager_util.h"
#include "lobby/difficulty_item.h"
#include "lobby/lobby.h"
#include "lobby/lobby_view.h"
#include "lobby/string_ids.h"
#include "lockstep/play/lockstep_manager.h"
#include "lockstep/play/relay_manager.h"
#include "tables/string_manager.h"
#include "ui/windows/label_text.h"

namespace client {

void Panel_DifficultySelect::describe(engine::Description& d) {
  LobbyPanel::describe(d);
  using C = Panel_DifficultySelect;
  d.field("labelDecs", &C::labelDecs).field("gridHeight", &C::gridHeight).field("gridItemHeight", &C::gridItemHeight);
  d.child("Grid_Button", &C::m_kItemGrid).operation("OnClickItem", &C::OnClickItem);
}

void Panel_DifficultySelect::onCreate() {
  PanelBase::onCreate();
  Instance = this;
  if (!m_kItemGrid) return;
  for (const auto& row : m_kItemGrid->object().children()) {
    // Both lists get an entry for every child, even a null one, so that one index means the same
    // row in both and equals the difficulty. The loops over them therefore test each entry.
    m_listItem.emplace_back(row->get<DifficultyItem>());
    const engine::SceneObject* mark = row->find("Toggle_Cursor");
    m_listToggleCursor.emplace_back(mark ? mark->get<engine::Toggle>() : nullptr);
  }
  SetUIString();
  // -1 matches no row, so every mark goes off.
  ShowCursor(-1);
}

void Panel_DifficultySelect::OpenPanel(OnCommonFunc funcOnClose) {
  Show(std::move(funcOnClose));
  BuildItem();
  const GameInfo* game = DataManager::Instance().GetGameDataNowGame();
  const bool bGuest = !LockStepManager::ms_singleGame && !RelayManager::ms_bMaster;
  if (game == nullptr || bGuest) return;  // who comes into a room is told the host's last choice
  const std::string index = std::to_string(Lobby::ms_iGameIndex);
  // ClickIndex takes this for a first click because ClosePanel has put the cursor back to -1.
  ClickIndex(kept::LastDifficulty.Has(index) ? kept::LastDifficulty.Get(index) : game->m_iDefaultDifficulty);
}

void Panel_DifficultySelect::ShowTitle() {
  SetTitle(string_id::Difficulty);
  BestScore::ShowBestScore(true);
  BestScore::RefreshBestScore();
}

bool Panel_DifficultySelect::ClosePanel(bool bImmediate, bool bNotify) {
  // Without this reset, the next opening could click the row that still counts as chosen, and
  // ClickIndex would go straight on to the next screen.
  m_iCursorIndex = -1;
  return LobbyPanel::ClosePanel(bImmediate, bNotify);
}

// --- the rows ---

void Panel_DifficultySelect::BuildItem() {
  const GameInfo* game = DataManager::Instance().GetGameDataNowGame();
  if (game == nullptr || !m_kItemGrid) return;
  float shown = 0;
  for (std::size_t i = 0; i < m_listItem.size(); ++i) {
    if (!m_listItem[i]) continue;
    const bool bShow = static_cast<std::int32_t>(i) < game->m_iMaxDifficulty;
    m_listItem[i]->object().setActive(bShow);
    if (!bShow) continue;
    m_listItem[i]->Refresh();
    ++shown;
  }
  // The rows in use share the whole height: with gridHeight at 500, five rows get 100 each and
  // four get 125. The test keeps a game without rows from dividing by zero.
  if (shown > 0) m_kItemGrid->cell.y = gridHeight / shown;
  SetUIString();
  // Comes last, as the layout depends on which rows are active and on the new cell height.
  m_kItemGrid->layoutNow();
}

void Panel_DifficultySelect::SetUIString() {
  const GameInfo* game = DataManager::Instance().GetGameDataNowGame();
  if (game == nullptr) return;
  for (std::size_t i = 0; i < m_listItem.size(); ++i) {
    if (m_listItem[i]) {
      m_listItem[i]->SetName(GetDifficultyString(game->m_iMaxDifficulty, static_cast<std::int32_t>(i)));
    }
  }
  SetLabelText(labelDecs, string_id::HowToUnlock);
}

// There are names for five difficulties. Games with fewer of them use those in the middle.
std::string Panel_DifficultySelect::GetDifficultyString(std::int32_t iMax, std::int32_t iDifficulty) {
  if (iDifficulty < 0 || iDifficulty >= iMax) return {};
  // The integer division centres the names: three difficulties start at (5 - 3) / 2 = 1 and use
  // names 1 to 3, while four start at 1 / 2 = 0 and use names 0 to 3.
  return StringManager::GetString(string_id::EasiestOfFive + (5 - iMax) / 2 + iDifficulty);
}

// --- the cursor ---

void Panel_DifficultySelect::ShowCursor(std::int32_t iCursorIndex) {
  for (std::size_t i = 0; i < m_listToggleCursor.size(); ++i) {
    if (m_listToggleCursor[i]) m_listToggleCursor[i]->setValue(static_cast<std::int32_t>(i) == iCursorIndex);
  }
}

void Panel_DifficultySelect::SetCursor(std::int32_t iCursorIndex) {
  ShowCursor(iCursorIndex);
  m_iCursorIndex = iCursorIndex;
  // Rows count from 0, levels from 1: the first row gives level 1.
  CommonGameManagerUtil::ms_iDifficultyLevel = iCursorIndex + 1;
  kept::LastDifficulty.Set(iCursorIndex, std::to_string(Lobby::ms_iGameIndex));
}

void Panel_DifficultySelect::TakeCursor(std::int32_t iCursorIndex) {
  const GameInfo* game = DataManager::Instance().GetGameDataNowGame();
  // SetCursor checks no range and also stores the choice, so a bad or late index has to be stopped
  // here.
  if (m_bDecided || game == nullptr || iCursorIndex < 0 || iCursorIndex >= game->m_iMaxDifficulty) return;
  SetCursor(iCursorIndex);
}

void Panel_DifficultySelect::MoveCursor(std::int32_t iCursorIndex) {
  if (LockStepManager::ms_singleGame) return SetCursor(iCursorIndex);
  // m_iCursorIndex stays as it is until the choice comes back through TakeCursor or SetCursor.
  if (LobbyView::Instance) LobbyView::Instance->Send_SetDifficultCursor(iCursorIndex);
}

void Panel_DifficultySelect::ClickIndex(std::int32_t iNextIndex) {
  if (iNextIndex == m_iCursorIndex) return ClickAButton();
  ClientFront::current().PlayUISound(eUISound::Positive);
  MoveCursor(iNextIndex);
}

std::int32_t Panel_DifficultySelect::GetNextCursorIndex(bool bDown) const {
  const auto count = static_cast<std::int32_t>(m_listItem.size());
  if (bDown) return m_iCursorIndex > 0 ? m_iCursorIndex - 1 : count - 1;
  return m_iCursorIndex + 1 < count ? m_iCursorIndex + 1 : 0;
}

// Angles less than 90 degrees to either side of zero lower the index; the others, 90 itself
// included, raise it.
void Panel_DifficultySelect::JoystickAngle(float fAngle) { MoveCursor(GetNextCursorIndex(std::abs(fAngle) < 90)); }

// --- on and back ---

void Panel_DifficultySelect::ClickAButton() {
  if (LockStepManager::ms_singleGame) return GoTo(kPlayerSelect);
  // A guest's press, or the host's while the room still lacks a player, has no effect.
  if (RelayManager::ms_bMaster && LobbyView::IsRoomFull() && LobbyView::Instance) {
    LobbyView::Instance->Send_GoCharacterSelect();
  }
}

void Panel_DifficultySelect::ClickBButton() { LockStepManager::ms_singleGame ? GoBack() : LeaveRoom(); }

}  // namespace client
