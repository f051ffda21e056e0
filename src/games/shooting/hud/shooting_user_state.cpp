/*
 * Shows one player's portrait, lives, score, HP and skills. SetUIShootingUserState stores the
 * player's data, sets the pictures that depend on the hero, and then calls every Update once.
 * After that each Update reads its value from the stored data, and returns early if there is none.
 */
#include "games/shooting/hud/shooting_user_state.h"

#include <string>
#include <utility>

#include "engine/core/text.h"
#include "engine/scene/description.h"
#include "engine/ui/label.h"
#include "engine/ui/sprite_widget.h"
#include "engine/ui/tween_player.h"
#include "games/shooting/hero/shooting_player.h"
#include "games/shooting/hero/shooting_user_data.h"
#include "ui/windows/label_text.h"

namespace client {

void ShootingUserState::describe(engine::Description& d) {
  using C = ShootingUserState;
  d.child("Group_State/Group_Skill/Label_SkillOver", &C::m_labelSkillOver);
  d.child("Group_State/Label_Score", &C::m_labelScore).child("Group_State/Group_Life/Label_Count", &C::m_labelLife);
  d.child("Group_State/Portrate", &C::m_spritePortrait);
}

void ShootingUserState::onCreate() {
  constexpr float kTrailDelay = 0.5f;
  m_kPlayShow = object().get<engine::TweenPlayer>();
  m_kHP.SetDelay(kTrailDelay);
  if (const engine::SceneObject* bar = object().find("Group_State/Group_HP/HP")) m_kHP.Find(*bar);
  if (const engine::SceneObject* grid = object().find("Group_State/Group_Skill/Grid")) {
    // Inactive icons are taken too, and their order in the grid is the order in which UpdateSkill
    // lights them.
    for (auto* icon : grid->allBelow<engine::SpriteWidget>(engine::Include::Inactive)) m_spriteSkill.emplace_back(icon);
  }
  object().setActive(false);
}

void ShootingUserState::SetUIShootingUserState(const ShootingUserData* kUserData) {
  m_kUserData = kUserData;
  object().setActive(kUserData != nullptr);
  if (kUserData == nullptr) return;
  if (m_kPlayShow) m_kPlayShow->playForward();
  const std::string hero = std::to_string(static_cast<std::int32_t>(kUserData->GetHero()));
  if (m_spritePortrait) m_spritePortrait->setSprite("profile_pic_0" + hero);
  for (const auto& icon : m_spriteSkill) icon->setSprite("hud_bg_icon_skill_0" + hero);
  m_kHP.Reset(1);
  // No count from 0 up equals -1, so UpdateSkill draws the icons for the new player even if the
  // last one had as many skills.
  m_iLastSkillCount = -1;
  UpdateUserState();
}

void ShootingUserState::UpdateUserState() {
  UpdateLife();
  UpdateScore();
  UpdateHP();
  UpdateSkill();
}

void ShootingUserState::UpdateLife() {
  if (m_kUserData) SetLabelText(m_labelLife, std::to_string(m_kUserData->GetLife()));
}

void ShootingUserState::UpdateScore() {
  if (m_kUserData) SetLabelText(m_labelScore, engine::grouped(m_kUserData->GetScore()));
}

// Without a hero on the field the bar keeps what it showed last.
void ShootingUserState::UpdateHP() {
  const ShootingPlayer* hero = m_kUserData ? m_kUserData->GetPlayerUnit() : nullptr;
  if (hero) m_kHP.Show(hero->GetHPShare().AsFloat());
}

void ShootingUserState::UpdateSkill() {
  // Leaves before the count is stored, so the first call with a hero still draws it.
  if (!m_kUserData || !m_kUserData->GetPlayerUnit()) return;
  const std::int32_t count = m_kUserData->GetSkill(), icons = static_cast<std::int32_t>(m_spriteSkill.size());
  if (std::exchange(m_iLastSkillCount, count) == count) return;
  // With three icons, a count of 2 lights two and empties the label; a count of 5 lights all three
  // and the label says "+2".
  for (std::int32_t i = 0; i < icons; ++i) m_spriteSkill[static_cast<std::size_t>(i)]->setEnabled(i < count);
  SetLabelText(m_labelSkillOver, count > icons ? "+" + engine::grouped(std::int64_t{count} - icons) : std::string());
}

}  // namespace client
