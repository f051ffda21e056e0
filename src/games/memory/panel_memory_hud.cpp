/*
 * Runs the screen of the card battle by passing requests on to the parts that show them. Until the
 * match starts the waiting panel is used and the HUD group is hidden; SetHUD swaps them. During
 * the match, calls with a player id go through StripOf to that player's strip, and card calls go
 * to the card controller. A finish callback is handed to the part that plays, or called at once
 * when the strip, waiting panel or controller is missing, so that the caller isn't left waiting.
 * The leave button passes through a yes/no popup to GameEnd.
 */
#include "games/memory/panel_memory_hud.h"

#include <utility>

#include "engine/scene/description.h"
#include "engine/scene/world.h"
#include "engine/ui/label.h"
#include "engine/ui/panel.h"
#include "engine/ui/sprite_widget.h"
#include "engine/ui/tween_player.h"
#include "foundation/callbacks.h"
#include "foundation/sound/sound_manager.h"
#include "games/common/game_area.h"
#include "games/memory/memory_card_ui_controller.h"
#include "games/memory/memory_const.h"
#include "games/memory/memory_game_manager.h"
#include "games/memory/memory_user_state.h"
#include "games/memory/panel_memory_waiting.h"
#include "games/memory/string_ids.h"
#include "lobby/result_popup.h"
#include "lockstep/play/lockstep_manager.h"
#include "lockstep/play/relay_manager.h"
#include "net/socket/async_update.h"
#include "net/web/recv_global_data.h"
#include "ui/panel_changer.h"
#include "ui/show_object.h"
#include "ui/window_manager.h"
#include "ui/windows/label_text.h"

namespace client {

namespace {

constexpr int kBannerChannel = 6;
constexpr float kHidden = 1.0f / 255;  // what is wholly clear isn't drawn at all, and its effects would stop

}  // namespace

void Panel_MemoryHUD::describe(engine::Description& d) {
  PanelBase::describe(d);
  using C = Panel_MemoryHUD;
  // The paths name child objects, so renaming one in the scene needs the same change here and in
  // onCreate.
  d.child("Waiting", &C::m_kWaiting).child("HUD", &C::m_objGroupHUD).field("m_kCardController", &C::m_kCardController);
  d.child("HUD/Top/CountNumber/Label", &C::m_labelTimer);
  d.child("HUD/Group_PlayInfo/GameStart/Label", &C::m_labelGameStart);
  d.operation("OnButtonGameEnd", &C::OnButtonGameEnd);
}

void Panel_MemoryHUD::onCreate() {
  PanelBase::onCreate();
  m_panel = object().get<engine::Panel>();
  if (m_panel) FitToGameArea(*m_panel);
  // Strips are kept in the order the search yields them, and that place is the player id StripOf
  // looks up. Inactive ones are included, since leaving one out would shift the numbers of those
  // after it.
  for (auto* strip : object().allBelow<MemoryUserState>(engine::Include::Inactive)) m_listUserState.emplace_back(strip);
  m_playGameStart.Set(object().find<engine::TweenPlayer>("HUD/Group_PlayInfo/GameStart"));
  m_playTurnStart[0].Set(object().find<engine::TweenPlayer>("HUD/Group_PlayInfo/TurnStart_Left"));
  m_playTurnStart[1].Set(object().find<engine::TweenPlayer>("HUD/Group_PlayInfo/TurnStart_Right"));
  m_playGameStart.HideAtStart();
  for (TellingPlay& banner : m_playTurnStart) banner.HideAtStart();
  SetLabelText(m_labelTimer, "");
  SetActiveCard(true, {}, true);
  SetUIString();
}

// Not before the strips have found what they show.
void Panel_MemoryHUD::onStart() { ShowObject(m_objGroupHUD, false); }

// The turn banners get their texts in InitUITurnStart instead, as these depend on which user is
// the local one.
void Panel_MemoryHUD::SetUIString() {
  SetLabelText(m_labelGameStart, string_id::MemoryStart);
  if (m_kWaiting) m_kWaiting->SetUIString();
}

// --- as a screen of the stack ---

void Panel_MemoryHUD::OpenPanel(OnCommonFunc funcOnClose) {
  m_funcOnClose = std::move(funcOnClose);
  object().setActive(true);
  // Undoes the near-zero alpha that ClosePanel leaves behind.
  if (m_panel) m_panel->setAlpha(1);
  SetClosing(false);
  m_bOpen = true;
}

// With bNotify the panel doesn't close: the player is asked first, and false is returned because
// it is still open. Without it the panel closes at once, yet its object stays active here and only
// the alpha drops.
bool Panel_MemoryHUD::ClosePanel(bool, bool bNotify) {
  if (bNotify) {
    OnButtonGameEnd();
    return false;
  }
  if (m_panel) m_panel->setAlpha(kHidden);
  SetClosing(true);
  m_bOpen = false;
  return true;
}

void Panel_MemoryHUD::OnButtonGameEnd() {
  // The answer comes later, when this panel may be gone, so GameEnd is bound through IfAlive.
  WindowManager::OpenDialogPopup(ePopupType::Popup_Yesno, string_id::MemoryLeave,
                                 IfAlive(this, &Panel_MemoryHUD::GameEnd));
}

// Who leaves a match has lost it.
void Panel_MemoryHUD::GameEnd() {
  // From state 0 up, the manager is told that the local user is out and nothing else happens here.
  // Below 0 the connection is closed and the lobby opened directly.
  if (MemoryReceiver::ms_iMatchState >= 0) {
    MemoryGameManager* manager = MemoryGameManager::Instance();
    if (manager) manager->OnOutPlayer(RecvGlobalData::Instance().m_lIdx);
    return;
  }
  ++ResultPopup::ms_iResultCallCount;
  if (!LockStepManager::ms_singleGame && RelayManager::ms_bConnected) RelayManager::Instance()->DisConnectRelay();
  AsyncUpdate::DisableRealTimeNetwork(true);
  if (PanelChanger* panels = PanelChanger::Instance()) panels->GoLobby();
}

// --- until the match starts ---

void Panel_MemoryHUD::SetWaitEmpty() {
  if (m_kWaiting) m_kWaiting->SetEmpty();
}

void Panel_MemoryHUD::SetWait(std::int32_t iState) {
  ShowObject(m_objGroupHUD, false);
  if (m_kWaiting) m_kWaiting->SetWaiting(iState);
}

void Panel_MemoryHUD::SetWaitMatch(const std::vector<MemoryGameUserDataPtr>& listUser, CommonCallBack funcOnFinish) {
  ShowObject(m_objGroupHUD, false);
  if (!m_kWaiting) return Call(funcOnFinish);
  m_kWaiting->SetMatch(listUser, std::move(funcOnFinish));
}

// The waiting panel is cleared before the group appears, so the two don't overlap, and the strips
// are refreshed to show current values.
void Panel_MemoryHUD::SetHUD() {
  SetWaitEmpty();
  ShowObject(m_objGroupHUD, true);
  for (const auto& strip : m_listUserState) strip->UpdateUserState();
}

// --- the match ---

void Panel_MemoryHUD::SetTime(int iSeconds) { SetLabelText(m_labelTimer, std::to_string(iSeconds)); }

void Panel_MemoryHUD::PlayGameStart(CommonCallBack funcOnFinish) {
  SoundManager::PlaySFX("shoot_zetbooster", kBannerChannel);
  m_playGameStart.PlayFromStart(std::move(funcOnFinish));
}

void Panel_MemoryHUD::PlayTurnStart(std::int32_t iPlayerID, CommonCallBack funcOnFinish) {
  // exchange sets the flag and returns its old value, so the banners are filled in on the first
  // call only. It is left until then because the users come from the manager.
  if (!std::exchange(m_bInitUITurnStart, true)) InitUITurnStart();
  // Both are hidden first, so the other side's banner can't linger when turns change quickly.
  for (TellingPlay& banner : m_playTurnStart) banner.Hide();
  SoundManager::PlayMMOSFX("Magic1", kBannerChannel, false, 0.4f);
  // Id 0 plays the left banner and every other id the right one, which keeps the index within the
  // two entries.
  m_playTurnStart[iPlayerID == 0 ? 0 : 1].PlayFromStart(std::move(funcOnFinish));
}

void Panel_MemoryHUD::InitUITurnStart() {
  const MemoryGameManager* manager = MemoryGameManager::Instance();
  if (manager == nullptr) return;
  // Banner i belongs to player id i. A side without a user or banner is skipped, and the other is
  // still filled in.
  for (std::size_t i = 0; i < m_playTurnStart.size(); ++i) {
    const MemoryGameUserData* user = manager->GetUserData(static_cast<std::int32_t>(i));
    if (user == nullptr || m_playTurnStart[i].Get() == nullptr) continue;
    const engine::SceneObject& banner = m_playTurnStart[i].Get()->object();
    // Text and colour depend on whose client this is, not on the side: player 1 sees the "my turn"
    // version on his own banner, his opponent the other one.
    const bool bMine = user->IsMine();
    SetLabelText(banner.find<engine::Label>("Main/Label"),
                 bMine ? string_id::MemoryMyTurn : string_id::MemoryOtherTurn);
    if (auto* ground = banner.find<engine::SpriteWidget>("Main/Sprite_BG")) {
      ground->setColor(
          engine::parseColor(bMine ? MemoryGameConst::UITurnStateColor_Blue : MemoryGameConst::UITurnStateColor_Red));
    }
    // A user index of 0 or less gets no portrait, though text and colour are already set.
    if (user->GetUserIDX() <= 0) continue;
    m_kPortrait[i].Show(banner.find<engine::TextureWidget>("Main/Texture_Portrait"), user->GetUserIDX());
  }
}

engine::Grid* Panel_MemoryHUD::GetCardRoot() const {
  return m_kCardController ? m_kCardController->GetCardRoot() : nullptr;
}

void Panel_MemoryHUD::SetActiveCard(bool bActive, CommonCallBack funcOnFinish, bool bForce) {
  if (!m_kCardController) return Call(funcOnFinish);
  m_kCardController->PlayActiveCard(bActive, std::move(funcOnFinish), bForce);
}

// --- a player ---

MemoryUserState* Panel_MemoryHUD::StripOf(std::int32_t iPlayerID) const {
  // The cast turns a negative id into a huge number, so one comparison guards both ends: with two
  // strips, -1 and 2 give null, while 0 and 1 give a strip.
  const auto place = static_cast<std::size_t>(iPlayerID);
  return place < m_listUserState.size() ? m_listUserState[place].get() : nullptr;
}

void Panel_MemoryHUD::SetUIUserState(std::int32_t iPlayerID, MemoryGameUserDataPtr kUserData) {
  MemoryGameManager* manager = MemoryGameManager::Instance();
  MemoryUserState* strip = StripOf(iPlayerID);
  if (strip && manager) strip->SetUIMemoryUserState(*manager, std::move(kUserData));
}
void Panel_MemoryHUD::UpdateUserState(std::int32_t iPlayerID) {
  if (MemoryUserState* strip = StripOf(iPlayerID)) strip->UpdateUserState();
}
void Panel_MemoryHUD::UpdateHP(std::int32_t iPlayerID) {
  if (MemoryUserState* strip = StripOf(iPlayerID)) strip->UpdateHP();
}
void Panel_MemoryHUD::UpdateParams(std::int32_t iPlayerID, float fCardDamage) {
  if (MemoryUserState* strip = StripOf(iPlayerID)) strip->UpdateParams(fCardDamage);
}
void Panel_MemoryHUD::PlayDamageInfo(std::int32_t iPlayerID, eMinMaxState eState) {
  if (MemoryUserState* strip = StripOf(iPlayerID)) strip->PlayDamageInfo(eState);
}
void Panel_MemoryHUD::ChangeSkill(std::int32_t iPlayerID, const MemoryGameCardData* kNewSkill) {
  if (MemoryUserState* strip = StripOf(iPlayerID)) strip->ChangeSkill(kNewSkill);
}
void Panel_MemoryHUD::ActiveSkill(std::int32_t iPlayerID, bool bActive) {
  if (MemoryUserState* strip = StripOf(iPlayerID)) strip->ActiveSkill(bActive);
}
void Panel_MemoryHUD::PlayCastInfo(std::int32_t iPlayerID, const MemoryGameCardData& kData,
                                   CommonCallBack funcOnFinish) {
  MemoryUserState* strip = StripOf(iPlayerID);
  if (strip == nullptr) return Call(funcOnFinish);
  strip->PlayCastInfo(kData, std::move(funcOnFinish));
}
engine::SceneObject* Panel_MemoryHUD::GetSkillIconPos(std::int32_t iPlayerID) const {
  const MemoryUserState* strip = StripOf(iPlayerID);
  return strip ? strip->GetSkillIconPos() : nullptr;
}
void Panel_MemoryHUD::UpdateParamSkill(std::int32_t iPlayerID, std::int32_t iParamID) {
  if (MemoryUserState* strip = StripOf(iPlayerID)) strip->UpdateParamSkill(iParamID);
}
void Panel_MemoryHUD::PlayParamCastInfo(std::int32_t iPlayerID, std::int32_t iParamID) {
  if (MemoryUserState* strip = StripOf(iPlayerID)) strip->PlayParamCastInfo(iParamID);
}
void Panel_MemoryHUD::SetActiveParamSkill(bool bActive, std::int32_t iPlayerID) {
  // An id that has a strip changes that one alone. Any other id, such as -1 or 2 with two strips,
  // falls through to all of them, so here a wrong id isn't ignored.
  if (MemoryUserState* strip = StripOf(iPlayerID)) return strip->SetActiveParamSkill(bActive);
  for (const auto& strip : m_listUserState) strip->SetActiveParamSkill(bActive);
}
void Panel_MemoryHUD::SetActiveGroupParamSkill(bool bActive) {
  for (const auto& strip : m_listUserState) strip->SetActiveGroupParamSkill(bActive);
}

}  // namespace client
