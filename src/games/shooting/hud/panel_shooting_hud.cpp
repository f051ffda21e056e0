/*
 * Passes the match's calls on to the child blocks that draw them. onCreate gathers the blocks into
 * lists; for the player and charge blocks the place in the list is the player's number, so every
 * call with a number goes through At and does nothing if there is no block for it. The blocks keep
 * what they are given by a SetUI call, and the later Update calls just tell them to read it again.
 * Enemy bars have no number: they are lent out one by one through GetEnemyStateItem.
 */
#include "games/shooting/hud/panel_shooting_hud.h"

#include <string>

#include "engine/core/find.h"
#include "engine/scene/description.h"
#include "engine/ui/label.h"
#include "engine/ui/panel.h"
#include "games/common/game_area.h"
#include "games/common/quit_question.h"
#include "games/shooting/actor/shooting_actor_base.h"
#include "games/shooting/actor/shooting_field.h"
#include "games/shooting/enemy/shooting_enemy.h"
#include "games/shooting/hud/shooting_gauges.h"
#include "games/shooting/hud/shooting_ready.h"
#include "games/shooting/hud/shooting_user_state.h"
#include "lobby/common_game_manager_util.h"
#include "lockstep/play/lockstep_manager.h"
#include "ui/windows/label_text.h"

namespace client {
namespace {

// None for a player without one.
template <class Block>
Block* At(const std::vector<engine::Ref<Block>>& list, std::int32_t iPlayerID) {
  // A negative number turns into a huge unsigned one, so a single comparison covers both ends.
  // With two blocks, 0 and 1 find one, while -1 and 2 give null.
  const auto place = static_cast<std::size_t>(iPlayerID);
  return place < list.size() ? list[place].get() : nullptr;
}

template <class Block>
void FindAll(const engine::SceneObject& kParent, std::vector<engine::Ref<Block>>& list) {
  // Inactive blocks must be found too, since these blocks switch their own objects off in onCreate
  // and would otherwise be missed. The order found becomes the index.
  for (Block* block : kParent.allBelow<Block>(engine::Include::Inactive)) list.emplace_back(block);
}

}  // namespace

void Panel_ShootingHUD::describe(engine::Description& d) {
  PanelBase::describe(d);
  using C = Panel_ShootingHUD;
  d.field("m_objGroupEnemyState", &C::m_objGroupEnemyState).child("BossState", &C::m_kBossState);
  d.child("Label_Stage", &C::m_labelStage).child("Label_Ping", &C::m_labelPing).child("Ready", &C::m_kReady);
}

void Panel_ShootingHUD::onCreate() {
  PanelBase::onCreate();
  FindAll(object(), m_listUserState);
  FindAll(object(), m_kChargeState);
  // Enemy bars are looked for below their group alone. Without the group the list stays empty, and
  // GetEnemyStateItem has nothing to lend.
  if (m_objGroupEnemyState) FindAll(*m_objGroupEnemyState, m_kEnemyStateItem);
  if (m_labelPing) m_labelPing->object().setActive(!LockStepManager::ms_singleGame);
  SetLabelText(m_labelStage, std::string());
  if (auto* panel = object().get<engine::Panel>()) FitToGameArea(*panel);
}

void Panel_ShootingHUD::onFrame() {
  constexpr float kUpdateTime = 0.1f;
  // Limits the ping text to about ten updates a second instead of one each frame.
  if (!Every(kUpdateTime, m_kUpdateTimer)) return;
  if (!LockStepManager::ms_singleGame) SetLabelText(m_labelPing, CommonGameManagerUtil::GetPingViewString());
}

// --- the players ---

void Panel_ShootingHUD::SetUIUserState(std::int32_t iPlayerID, const ShootingUserData* kUserData) {
  // Null is passed on as well: it hides the block of a number that has no player any more.
  if (auto* block = At(m_listUserState, iPlayerID)) block->SetUIShootingUserState(kUserData);
}
void Panel_ShootingHUD::UpdateUserState(std::int32_t iPlayerID) {
  if (auto* block = At(m_listUserState, iPlayerID)) block->UpdateUserState();
}
void Panel_ShootingHUD::UpdateHP(std::int32_t iPlayerID) {
  if (auto* block = At(m_listUserState, iPlayerID)) block->UpdateHP();
}
void Panel_ShootingHUD::UpdateSkill(std::int32_t iPlayerID) {
  if (auto* block = At(m_listUserState, iPlayerID)) block->UpdateSkill();
}
void Panel_ShootingHUD::UpdateLife(std::int32_t iPlayerID) {
  if (auto* block = At(m_listUserState, iPlayerID)) block->UpdateLife();
}
void Panel_ShootingHUD::UpdateScore(std::int32_t iPlayerID) {
  if (auto* block = At(m_listUserState, iPlayerID)) block->UpdateScore();
}
void Panel_ShootingHUD::SetUIChargeState(std::int32_t iPlayerID, ShootingActorBase* kShield) {
  if (auto* block = At(m_kChargeState, iPlayerID)) block->SetUIShootingChargeState(kShield);
}
void Panel_ShootingHUD::UpdateChargeHP(std::int32_t iPlayerID) {
  if (auto* block = At(m_kChargeState, iPlayerID)) block->UpdateChargeHP();
}
void Panel_ShootingHUD::UpdateChargePosition(std::int32_t iPlayerID) {
  if (auto* block = At(m_kChargeState, iPlayerID)) block->UpdateChargePosition();
}

void Panel_ShootingHUD::ShowShootingReadyItem(ShootingActorBase* kPlayer) {
  if (!m_kReady || kPlayer == nullptr) return;
  m_kReady->Initialize();
  m_kReady->UseItem(kPlayer->object());
}

// --- the match ---

void Panel_ShootingHUD::UpdateLabelStage() {
  // Difficulty 2 and stage 3 give "2-3".
  SetLabelText(m_labelStage, std::to_string(ShootingField::ms_iDifficulty) + "-" +
                                 std::to_string(ShootingField::current().GetStageID()));
}

void Panel_ShootingHUD::SetUIBossState() {
  if (m_kBossState) m_kBossState->SetUIShootingBossState();
}

void Panel_ShootingHUD::UpdateBossHP() {
  if (m_kBossState) m_kBossState->UpdateBossHP();
}

// Lends out the first bar whose object is switched off. That flag is the whole record of what is
// in use: filling a bar switches it on, and its Release switches it off again. If all bars are
// taken the result is null, so the caller has to check it.
ShootingGauge* Panel_ShootingHUD::GetEnemyStateItem(ShootingActorBase& kEnemy) {
  const auto isFree = [](const auto& bar) { return !bar->object().activeSelf(); };
  ShootingEnemyState* bar = engine::findWhere(m_kEnemyStateItem, isFree);
  // The cast is unchecked, so kEnemy must really be a ShootingEnemy.
  if (bar) bar->SetUIShootingEnemyState(static_cast<ShootingEnemy&>(kEnemy));
  return bar;
}

// --- as a screen of the stack ---

void Panel_ShootingHUD::OpenPanel(OnCommonFunc funcOnClose) {
  PanelBase::OpenPanel(std::move(funcOnClose));
  // Brings the blocks up to date on opening. Those without a player's data skip the update
  // themselves.
  for (const auto& block : m_listUserState) block->UpdateUserState();
}

// With bNotify the panel stays open, asks the player, and returns false. Without it the base
// closes the panel, so code that really wants it gone must pass false.
bool Panel_ShootingHUD::ClosePanel(bool bImmediate, bool bNotify) {
  if (!bNotify) return PanelBase::ClosePanel(bImmediate, bNotify);
  AskToEndGame();
  return false;
}

}  // namespace client
