/*
 * Declares the block for one player. It reads the match's data through a bare pointer and
 * remembers just what it needs to draw changes: the HP trail and the last skill count.
 */
#pragma once

#include <cstdint>
#include <vector>

#include "engine/scene/component.h"
#include "games/shooting/hud/hp_trail.h"

namespace engine {
class Description;
class Label;
class SpriteWidget;
class TweenPlayer;
}  // namespace engine

namespace client {

class ShootingUserData;

// What the screen shows of a player.
class ShootingUserState : public engine::Component {
 public:
  void SetUIShootingUserState(const ShootingUserData* kUserData);  // none hides it
  void UpdateUserState();
  void UpdateLife();
  void UpdateScore();
  void UpdateHP();
  void UpdateSkill();

  static void describe(engine::Description& d);
  void onCreate() override;
  // The trail is stepped each frame, apart from UpdateHP, which merely sets a new rate.
  void onFrame() override { m_kHP.Step(); }

 private:
  engine::Ref<engine::TweenPlayer> m_kPlayShow;
  std::vector<engine::Ref<engine::SpriteWidget>> m_spriteSkill;
  engine::Ref<engine::Label> m_labelSkillOver, m_labelScore, m_labelLife;
  engine::Ref<engine::SpriteWidget> m_spritePortrait;
  HPTrail m_kHP;
  // The count the icons show now; -1 forces the next drawing.
  std::int32_t m_iLastSkillCount = -1;
  const ShootingUserData* m_kUserData = nullptr;  // the match's
};

}  // namespace client
