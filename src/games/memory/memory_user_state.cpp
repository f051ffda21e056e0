/*
 * Keeps one participant's panel in step with its actor. onCreate finds the parts and hides the
 * panel, SetUIMemoryUserState binds the manager and the user data and shows it, and from then on
 * the update methods read the actor anew at each call. Some things run on by themselves, such as
 * the trailing hit point bar and the tooltip's coroutine. Presses on ready items go to the
 * manager, with the buttons switched off first.
 */
#include "games/memory/memory_user_state.h"

#include <algorithm>
#include <utility>

#include "engine/core/text.h"
#include "engine/render/particle_system.h"
#include "engine/scene/description.h"
#include "engine/ui/grid.h"
#include "engine/ui/label.h"
#include "engine/ui/progress_bar.h"
#include "engine/ui/sprite_widget.h"
#include "engine/ui/tween_player.h"
#include "engine/ui/tweens.h"
#include "games/memory/memory_game_data_manager.h"
#include "games/memory/memory_game_manager.h"
#include "games/memory/memory_game_player.h"
#include "games/memory/memory_ready_item.h"
#include "games/memory/memory_user_param_skill.h"
#include "games/memory/string_ids.h"
#include "lobby/ready_item.h"
#include "ui/show_object.h"
#include "ui/windows/label_text.h"

namespace client {

namespace {

// Wraps a raised value in label tags that colour it light green, closed in reverse order.
std::string Value(float fValue, bool bRaised) {
  const std::string text = engine::grouped(static_cast<double>(fValue), 1);
  return bRaised ? "[55ff55][c]" + text + "[/c][-]" : text;
}

}  // namespace

void MemoryUserState::describe(engine::Description& d) {
  using C = MemoryUserState;
  d.child("Character", &C::m_texturePortrait).child("GroupHP", &C::m_sliderHP);
  // The same child is bound twice: its tween moves the trailing bar, and its sprite gives
  // PlaceHPLabel the width and the fill direction.
  d.child("GroupHP/Sprite_Effect", &C::m_tweenHPEffect).child("GroupHP/Sprite_Effect", &C::m_spriteHPEffect);
  d.child("GroupHP/Label", &C::m_labelHP).child("Label_Name", &C::m_labelName).child("Rating/Label", &C::m_labelScore);
  d.child("Params/Group_Attack/Label", &C::m_labelAttack).child("Params/Group_Defence/Label", &C::m_labelDefence);
  d.child("Group_ParamSkill", &C::m_objGroupParamSkill).child("Group_Skill", &C::m_transGroupSkill);
  d.child("Group_Skill/Sprite_Icon", &C::m_spriteIcon).child("Group_Skill/Sprite_Lost", &C::m_spriteLost);
  d.child("Group_Skill/Group_Tooltip/Label", &C::m_labelTooltip);
  d.child("Group_Skill/FX_Active", &C::m_kFXActiveSkill);
  d.operation("OnPressSkillTooltip", &C::OnPressSkillTooltip);
  d.operation("OnReleaseSkillTooltip", &C::OnReleaseSkillTooltip);
}

void MemoryUserState::Banner::Set(const engine::SceneObject& kStrip, const std::string& strPath) {
  kPlay.Set(kStrip.find<engine::TweenPlayer>(strPath));
  spriteIcon = kStrip.find<engine::SpriteWidget>(strPath + "/Pivot/Sprite_Icon");
  label = kStrip.find<engine::Label>(strPath + "/Pivot/Label_SkillInfo");
  kPlay.HideAtStart();
}

void MemoryUserState::onCreate() {
  m_kDamageInfo.Set(object(), "GroupHP/DamageInfo");
  // This strip keeps its text under another name than the one that Set looks for. The line has to
  // come after Set, which would otherwise overwrite the label.
  m_kDamageInfo.label = object().find<engine::Label>("GroupHP/DamageInfo/Pivot/Label_DamageInfo");
  m_kCastInfo.Set(object(), "Group_Skill/SkillCastingInfo");
  m_kParamCastInfo.Set(object(), "ParamSkillCastingInfo");
  m_playGet.Set(object().find<engine::TweenPlayer>("Group_Skill/Sprite_Icon"));
  m_playLost.Set(object().find<engine::TweenPlayer>("Group_Skill/Sprite_Lost"));
  m_playTooltip.Set(object().find<engine::TweenPlayer>("Group_Skill/Group_Tooltip"));
  for (TellingPlay* play : {&m_playGet, &m_playLost, &m_playTooltip}) play->HideAtStart();
  ActiveSkill(false);
  if (m_tweenHPEffect) m_tweenHPEffect->onFinished.handlers.set([this] { OnFinishHPEffect(); });
  if (m_objGroupParamSkill) {
    // Hidden buttons are collected too, since SetMemoryUserParamSkill decides later which of them
    // show.
    for (auto* item : m_objGroupParamSkill->object().allBelow<MemoryUserParamSkill>(engine::Include::Inactive)) {
      m_listParamSkillItem.emplace_back(item);
    }
  }
  object().setActive(false);
}

void MemoryUserState::SetUIMemoryUserState(MemoryGameManager& kManager, MemoryGameUserDataPtr kUserData) {
  m_kManager = &kManager;
  m_kUserData = std::move(kUserData);
  object().setActive(true);
  if (auto* show = object().get<engine::TweenPlayer>()) show->playForward();
  SetLabelText(m_labelName, m_kUserData->GetName(m_kUserData->IsMine()));
  SetLabelText(m_labelScore, engine::grouped(m_kUserData->GetRating()));
  if (m_kUserData->GetUserIDX() > 0) m_kPortrait.Show(m_texturePortrait, m_kUserData->GetUserIDX());
  // The trailing bar counts as full here. Unless a run is still under way, a participant bound
  // with 60 of 100 hit points gets one from 1 to 0.6 out of UpdateUserState.
  m_fLastHPRate = 1;
  UpdateUserState();
  for (const auto& item : m_listParamSkillItem) {
    // This ends in SetCount, so the buttons start switched off and wait for SetActiveParamSkill.
    item->SetMemoryUserParamSkill(m_kUserData->GetParam(item->GetParamID()),
                                  [this](int iParamID) { OnButtonParamSkillItemFunc(iParamID); });
  }
  // Laid out after the loop, because the loop decides which buttons take up a place.
  if (m_objGroupParamSkill) m_objGroupParamSkill->layoutNow();
}

void MemoryUserState::UpdateUserState() {
  if (!m_kUserData || m_kUserData->GetActor() == nullptr) return;
  UpdateHP();
  UpdateParams(0);
  UpdateSkill();
}

// --- hit points ---

void MemoryUserState::UpdateHP() {
  const MemoryGamePlayer* actor = m_kUserData ? m_kUserData->GetActor() : nullptr;
  // A maximum of 0 or less gives no usable rate, so the panel keeps what it shows.
  if (actor == nullptr || actor->GetMaxHP() <= 0) return;
  const float left = std::max(actor->GetHP(), 0.0f), rate = left / actor->GetMaxHP();
  if (m_sliderHP) m_sliderHP->setValue(rate, engine::Notice::Silent);
  if (rate != m_fLastHPRate && m_tweenHPEffect) {
    // A new hit during a run starts from where the trailing bar is now. If it is at 0.8 on its way
    // from 1 to 0.7 and the rate falls to 0.5, the next run goes from 0.8 to 0.5 without a jump.
    if (m_bPlayHPEffect) m_fLastHPRate = m_tweenHPEffect->value();
    m_tweenHPEffect->from = m_fLastHPRate;
    m_tweenHPEffect->to = rate;
    m_tweenHPEffect->restart();
    m_bPlayHPEffect = true;
  }
  // Fractions are cut, so 12.7 shows as 12, but 0.4 shows as 1: a 0 appears only when nothing is
  // left.
  SetLabelText(m_labelHP, engine::grouped(static_cast<std::int64_t>(left > 0 ? std::max(left, 1.0f) : 0)));
  PlaceHPLabel(rate);
}

void MemoryUserState::OnFinishHPEffect() {
  m_bPlayHPEffect = false;
  // The end of this run is what UpdateHP compares the next rate with.
  m_fLastHPRate = m_tweenHPEffect->to;
}

// In the middle of what is left, but never past the bar's beginning.
void MemoryUserState::PlaceHPLabel(float fRate) {
  if (!m_labelHP || !m_spriteHPEffect) return;
  const float half = static_cast<float>(m_labelHP->width()) / 2;
  // With a label 80 wide and a bar 400 wide, a rate of 0.5 gives 100. A rate of 0.1 would give 20
  // and is raised to 40, half the label.
  const float place = std::max(half, fRate * static_cast<float>(m_spriteHPEffect->width()) / 2);
  const engine::FillDirection fill = m_spriteHPEffect->fill();
  // A bar that fills to the left mirrors the offset, and other directions than these two leave the
  // label at 0.
  const float side = fill == engine::FillDirection::Right ? 1 : fill == engine::FillDirection::Left ? -1 : 0;
  m_labelHP->object().setLocalPosition({side * place, 0, 0});
}

void MemoryUserState::PlayDamageInfo(eMinMaxState eState) {
  SetLabelText(m_kDamageInfo.label,
               eState == eMinMaxState::Min ? string_id::MemoryLeastDamage : string_id::MemoryMostDamage);
  m_kDamageInfo.kPlay.PlayFromStart({});
}

// --- strength ---

void MemoryUserState::UpdateParams(float fCardDamage) {
  const MemoryGamePlayer* actor = m_kUserData ? m_kUserData->GetActor() : nullptr;
  if (actor == nullptr) return;
  const MemoryGameCardData* held = actor->GetSkillData();
  const bool bShield = held && held->m_eSkill == eMemoryGameCardSkill::SKILL_ATTACK_NODAMAGE;
  // The no-damage skill changes neither the number nor its colour. A defence of 10 with an
  // m_fDefence of 1.5 shows as a raised 15, but under that skill as a plain 10.
  const bool bDefence = actor->HasDefenceSkill() && !bShield;
  // The factor is read through held, so HasDefenceSkill must be true only while the actor has
  // skill data.
  const float defence = actor->GetDefence() * (bDefence ? held->m_fDefence : 1);
  SetLabelText(m_labelAttack, Value(actor->GetTotalDamage(fCardDamage), actor->HasAttackSkill()));
  SetLabelText(m_labelDefence, Value(defence, bDefence));
}

// --- the skill that it holds ---

void MemoryUserState::UpdateSkill() {
  // Neither the user data nor the actor is tested here: UpdateUserState has done so before the
  // call.
  const MemoryGameCardData* held = m_kUserData->GetActor()->GetSkillData();
  if (m_spriteIcon) {
    m_spriteIcon->object().setActive(held != nullptr);
    if (held) m_spriteIcon->setSprite(held->m_strIconName);
  }
  m_playLost.Hide();
  SetAutoTooltip(0, 0);
}

void MemoryUserState::ChangeSkill(const MemoryGameCardData* kNewSkill) {
  constexpr float kTooltipSeconds = 2, kTooltipDelay = 0.5f;
  if (m_spriteIcon && m_spriteIcon->object().activeSelf()) {
    // The icon still has the old skill's sprite at this point. Setting the new one first would
    // show the new skill as the lost one.
    if (m_spriteLost) m_spriteLost->setSprite(m_spriteIcon->sprite());
    m_playLost.PlayFromStart({});
  }
  if (kNewSkill) {
    if (m_spriteIcon) m_spriteIcon->setSprite(kNewSkill->m_strIconName);
    m_playGet.PlayFromStart({});
  } else {
    m_playGet.Hide();
  }
  // Strength and tooltip read the skill from the actor, not from kNewSkill, so the actor must
  // already hold the new one when ChangeSkill is called.
  UpdateParams(0);
  // This also runs when the skill is gone: ShowTooltip then finds none and shows nothing.
  SetAutoTooltip(kTooltipSeconds, kTooltipDelay);
}

void MemoryUserState::ActiveSkill(bool bActive) {
  if (!m_kFXActiveSkill) return;
  m_kFXActiveSkill->object().setActive(bActive);
  if (bActive) m_kFXActiveSkill->play();
}

void MemoryUserState::PlayCastInfo(const MemoryGameCardData& kData, CommonCallBack funcOnFinish) {
  if (m_kCastInfo.spriteIcon) m_kCastInfo.spriteIcon->setSprite(kData.m_strIconName);
  SetLabelText(m_kCastInfo.label, kData.m_lCastInfoID);
  m_kCastInfo.kPlay.PlayFromStart(std::move(funcOnFinish));
}

// --- its tooltip ---

void MemoryUserState::OnPressSkillTooltip() {
  // Stops an automatic tooltip first, whose timer would otherwise hide the one that the press
  // opens.
  SetAutoTooltip(0, 0);
  ShowTooltip();
}

void MemoryUserState::OnReleaseSkillTooltip() { m_playTooltip.Hide(); }

void MemoryUserState::ShowTooltip() {
  const MemoryGamePlayer* actor = m_kUserData ? m_kUserData->GetActor() : nullptr;
  if (actor == nullptr || actor->GetSkillData() == nullptr) return;
  // The manager is bound together with the user data, so it was given wherever an actor is found.
  SetLabelText(m_labelTooltip, m_kManager->GetSkillTooltip(*actor, *actor->GetSkillData()));
  m_playTooltip.PlayFromStart({});
}

void MemoryUserState::SetAutoTooltip(float fDuration, float fDelay) {
  m_playTooltip.Hide();
  // The old coroutine ends before another starts, so an earlier call can't hide a later tooltip.
  // With a duration of 2 and a delay of 0.5, the tooltip is up from 0.5 to 2.5 seconds.
  m_processAutoTooltip.stop();
  if (fDuration > 0) m_processAutoTooltip = run(ProcessAutoTooltip(fDuration, fDelay));
}

engine::Routine MemoryUserState::ProcessAutoTooltip(float fDuration, float fDelay) {
  co_await engine::waitSeconds(fDelay);
  ShowTooltip();
  co_await engine::waitSeconds(fDuration);
  m_playTooltip.Hide();
}

// --- ready items ---

void MemoryUserState::SetActiveParamSkill(bool bActive) {
  const MemoryGamePlayer* actor = m_kUserData ? m_kUserData->GetActor() : nullptr;
  for (const auto& item : m_listParamSkillItem) {
    item->SetActive(bActive && actor && !actor->IsReadyParamSkill(item->GetParamID()));
  }
}

void MemoryUserState::UpdateParamSkill(std::int32_t iParamID) {
  const MemoryGamePlayer* actor = m_kUserData ? m_kUserData->GetActor() : nullptr;
  for (const auto& item : m_listParamSkillItem) {
    if (actor == nullptr || item->GetParamID() != iParamID) continue;
    // SetCount also switches the button off, and it stays off until the next SetActiveParamSkill.
    item->SetCount(m_kUserData->GetParam(iParamID));
    item->SetToggle(actor->IsReadyParamSkill(iParamID));
  }
}

void MemoryUserState::SetActiveGroupParamSkill(bool bActive) {
  if (m_objGroupParamSkill) m_objGroupParamSkill->object().setActive(bActive);
}

void MemoryUserState::PlayParamCastInfo(std::int32_t iParamID) {
  const MemoryReadyItem item = MemoryReadyItem::Find(iParamID);
  if (!item.bExists) return;
  SetIcon(m_kParamCastInfo.spriteIcon, item.strIcon);
  SetLabelText(m_kParamCastInfo.label, item.strName);
  m_kParamCastInfo.kPlay.PlayFromStart({});
}

void MemoryUserState::OnButtonParamSkillItemFunc(std::int32_t iParamID) {
  const MemoryGamePlayer* actor = m_kUserData->GetActor();
  if (actor == nullptr || actor->IsReadyParamSkill(iParamID)) return;
  // All buttons go off before the manager is asked, so a second press can't spend another item
  // meanwhile. The callback given to SpendItem switches them on again.
  SetActiveParamSkill(false);
  if (!m_kUserData->IsMine() || !m_kManager->CanUseItem()) return;
  m_kManager->SpendItem(iParamID, [this] { SetActiveParamSkill(true); });
}

}  // namespace client
