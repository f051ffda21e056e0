/*
 * Changes the title bar on behalf of the screens. The static methods find the instance themselves
 * and do nothing without one, so a screen may call them in a scene that has no bar. The title and
 * the visibility of the game's name have one slot each for keeping, so a second keep replaces the
 * first. Home goes through PanelChanger, while the tabs and the end of a game are handed to
 * ClientFront.
 */
#include "ui/top_title.h"

#include "engine/ui/grid.h"
#include "engine/ui/label.h"
#include "fixed/frame_timer.h"
#include "foundation/callbacks.h"
#include "foundation/client_front.h"
#include "net/web/common_web_packet_process.h"
#include "tables/data_manager.h"
#include "tables/string_manager.h"
#include "ui/panel_changer.h"
#include "ui/show_object.h"
#include "ui/string_ids.h"
#include "ui/window_manager.h"
#include "ui/windows/label_text.h"

namespace client {
namespace {

constexpr engine::Color kMenuColor1{0, 19 / 255.0f, 66 / 255.0f, 1};
constexpr engine::Color kMenuColor2{1, 1, 0, 1};  // of the chosen tab

}  // namespace

void TopTitle::describe(engine::Description& d) {
  d.field("gameNameRoot", &TopTitle::gameNameRoot).field("gameOverRoot", &TopTitle::gameOverRoot);
  d.field("labelUITitle", &TopTitle::labelUITitle).field("m_tableGroupName", &TopTitle::m_tableGroupName);
  d.field("labelNowGame", &TopTitle::labelNowGame).field("objSeasonRoot", &TopTitle::objSeasonRoot);
  d.field("labelSeason", &TopTitle::labelSeason).field("labelSeasonCount", &TopTitle::labelSeasonCount);
  d.field("m_objButtonHome", &TopTitle::m_objButtonHome).field("m_labelButtonHome", &TopTitle::m_labelButtonHome);
  d.field("m_widgetNameRootAnchorTarget", &TopTitle::m_widgetNameRootAnchorTarget);
  d.field("labelGameOver", &TopTitle::labelGameOver).field("objWebViewMenu", &TopTitle::objWebViewMenu);
  d.field("labelMenus", &TopTitle::labelMenus).field("objChoises", &TopTitle::objChoises);
  d.operation("OnButtonHome", &TopTitle::OnButtonHome).operation("OnEndGame", &TopTitle::OnEndGame);
  d.operation("OnClick_Menu1", &TopTitle::OnClick_Menu1).operation("OnClick_Menu2", &TopTitle::OnClick_Menu2);
  d.operation("OnClick_Menu3", &TopTitle::OnClick_Menu3);
}

void TopTitle::onStart() {
  SetLabelText(m_labelButtonHome, string_id::Home);
  SetLabelText(labelGameOver, string_id::GameOver);
  for (std::size_t i = 0; i < labelMenus.size(); ++i) {
    // Ids run on from the first tab: the third label gets CafeTab + 2, 20100087. The list's order
    // must match that of the strings, and also the indices used by the OnClick_Menu methods and
    // MenuChoise.
    SetLabelText(labelMenus[i], string_id::CafeTab + static_cast<std::int64_t>(i));
  }
  // No mark shows until MenuChoise selects a tab.
  for (const auto& mark : objChoises) ShowObject(mark, false);
}

void TopTitle::SetTitleText(std::int64_t lID) {
  if (const TopTitle* self = Instance()) SetLabelText(self->labelUITitle, lID);
}

void TopTitle::SetTitleText(const std::string& strText) {
  if (const TopTitle* self = Instance()) SetLabelText(self->labelUITitle, strText);
}

void TopTitle::KeepTitleString() {
  TopTitle* self = Instance();
  // Keeps the text as shown, not its id, so titles set either way can come back.
  if (self && self->labelUITitle) self->m_strKeepTitle = self->labelUITitle->text();
}

void TopTitle::RestoreTitleString() {
  const TopTitle* self = Instance();
  // An empty slot means that there is nothing to bring back, and the current title stays. The slot
  // isn't cleared, so a second restore gives the same title.
  if (self && !self->m_strKeepTitle.empty()) SetTitleText(self->m_strKeepTitle);
}

// --- the game's name ---

void TopTitle::RefreshGameName() {
  const GameInfo* game = DataManager::Instance().GetGameDataNowGame();
  if (labelNowGame) {
    labelNowGame->setText(game ? StringManager::GetString(game->m_iTitleID) : "");
    // The name's own size must be settled before LayOutNames places the widgets that stand beside
    // it.
    labelNowGame->layoutNow();
  }
  // Without a chosen game the name is emptied, but the season's objects stay as they were.
  if (game == nullptr) return;
  ShowObject(objSeasonRoot, game->m_bIsSeason);
  SetLabelText(labelSeason, string_id::Season);
  SetLabelText(labelSeasonCount, std::to_string(game->m_iSeasonCount));
  if (IsShowGameName()) LayOutNames();
}

void TopTitle::LayOutNames() {
  for (const auto& widget : m_widgetNameRootAnchorTarget) {
    if (widget) widget->layoutNow();
  }
  if (m_tableGroupName) m_tableGroupName->layoutNow();
}

void TopTitle::ShowGameName(bool bShow) {
  if (const TopTitle* self = Instance()) ShowObject(self->gameNameRoot, bShow);
}

bool TopTitle::IsShowGameName() const { return gameNameRoot && gameNameRoot->active(); }

void TopTitle::KeepShowGameName() {
  if (TopTitle* self = Instance()) self->m_bKeepShowGameName = self->IsShowGameName();
}

void TopTitle::RestoreShowGameName() {
  // The slot starts as false, so a restore without an earlier keep hides the name.
  if (const TopTitle* self = Instance()) ShowGameName(self->m_bKeepShowGameName);
}

// --- buttons and marks ---

void TopTitle::ShowButtonHome(bool bShow) {
  const TopTitle* self = Instance();
  if (self == nullptr) return;
  ShowObject(self->m_objButtonHome, bShow);
  // The table is laid out after the button has changed, so that it goes by the new visibility.
  if (self->m_tableGroupName) self->m_tableGroupName->layoutNow();
}

void TopTitle::OnButtonHome() {
  // A disabled panel stack makes the home button do nothing.
  if (!PanelChanger::GetEnable()) return;
  // Closing comes first; in the other order the game selection could be closed along with the
  // rest.
  PanelChanger::CloseAll({}, false, true);
  PanelChanger::OpenPanel(ePanelType::Panel_GameSelect);
}

void TopTitle::ShowGameOver(bool bShow) {
  if (const TopTitle* self = Instance()) ShowObject(self->gameOverRoot, bShow);
}

void TopTitle::ShowWebviewMenu(bool bShow) {
  if (const TopTitle* self = Instance()) ShowObject(self->objWebViewMenu, bShow);
}

void TopTitle::OnClick_Menu1() { ClientFront::current().OpenCafeTab(0); }
void TopTitle::OnClick_Menu2() { ClientFront::current().OpenCafeTab(1); }
void TopTitle::OnClick_Menu3() { ClientFront::current().OpenCafeTab(2); }

void TopTitle::MenuChoise(std::int32_t iTab, bool bSelected) {
  const TopTitle* self = Instance();
  // A negative index turns into a huge unsigned one and fails both range checks below. Labels and
  // marks are checked apart, since the two lists may differ in length.
  const auto tab = static_cast<std::size_t>(iTab);
  if (self == nullptr) return;
  const auto& labels = self->labelMenus;
  // Only the given tab changes, so the caller must also pass the former tab with false.
  if (tab < labels.size() && labels[tab]) labels[tab]->setColor(bSelected ? kMenuColor2 : kMenuColor1);
  if (tab < self->objChoises.size()) ShowObject(self->objChoises[tab], bSelected);
}

// --- the end of a running game ---

void TopTitle::OnEndGame() {
  // Nothing ends here yet: SendEndGame is handed to the dialog as its callback.
  WindowManager::OpenDialogPopup(ePopupType::Popup_Yesno, string_id::AskEndGame, IfAlive(this, &TopTitle::SendEndGame));
}

void TopTitle::SendEndGame() {
  // Going back comes before the check, so the top panel is left even if g_bSendScore keeps EndGame
  // from being called.
  if (PanelChanger* panels = PanelChanger::Instance()) panels->OnButtonBack();
  if (CommonWebPacketProcess::g_bSendScore) return;
  ClientFront::current().EndGame();
  if (ClientFront::current().IsSingleGame()) FrameTimer::PauseFrame();  // a friend plays on
}

}  // namespace client
