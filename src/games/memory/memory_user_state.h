/*
 * Declares the panel that shows one participant, with references to the widgets it fills and the
 * state of what is still moving. SetUIMemoryUserState binds the participant, and the other public
 * methods are for single changes after that. No method here runs for every frame: tweens and one
 * coroutine carry what takes time.
 */
#pragma once

#include <cstdint>
#include <string>
#include <vector>

#include "engine/scene/component.h"
#include "games/common/telling_play.h"
#include "games/memory/memory_game_user_data.h"
#include "screens/people/user_portrait.h"

namespace engine {
class Description;
class Grid;
class Label;
class ParticleSystem;
class ProgressBar;
class SpriteWidget;
class TextureWidget;
class TweenFill;
}  // namespace engine

namespace client {

class MemoryGameManager;
class MemoryUserParamSkill;
enum class eMinMaxState : std::int32_t;
struct MemoryGameCardData;

// All that the screen shows of a participant: portrait, hit points, strength, the skill that it holds, its ready items.
class MemoryUserState : public engine::Component {
 public:
  void SetUIMemoryUserState(MemoryGameManager& kManager, MemoryGameUserDataPtr kUserData);
  void UpdateUserState();
  void UpdateHP();
  // The shown attack is the actor's total damage for fCardDamage. The panel's own updates pass 0.
  void UpdateParams(float fCardDamage);
  void ChangeSkill(const MemoryGameCardData* kNewSkill);
  void ActiveSkill(bool bActive);
  void PlayCastInfo(const MemoryGameCardData& kData, CommonCallBack funcOnFinish);
  void PlayParamCastInfo(std::int32_t iParamID);
  void PlayDamageInfo(eMinMaxState eState);
  // Even with true, items that are already readied or have a count of 0 stay off.
  void SetActiveParamSkill(bool bActive);
  void UpdateParamSkill(std::int32_t iParamID);
  void SetActiveGroupParamSkill(bool bActive);
  engine::SceneObject* GetSkillIconPos() const { return m_transGroupSkill.get(); }
  void OnPressSkillTooltip();
  void OnReleaseSkillTooltip();

  static void describe(engine::Description& d);
  void onCreate() override;

 private:
  // Something that pops up with an icon and a line.
  struct Banner {
    void Set(const engine::SceneObject& kStrip, const std::string& strPath);

    TellingPlay kPlay;
    engine::Ref<engine::SpriteWidget> spriteIcon;
    engine::Ref<engine::Label> label;
  };

  // Shows the held skill's icon at once, without the plays that ChangeSkill starts.
  void UpdateSkill();
  void PlaceHPLabel(float fRate);
  void OnFinishHPEffect();
  // A duration of 0 only hides the tooltip and cancels one that is still waiting.
  void SetAutoTooltip(float fDuration, float fDelay);
  engine::Routine ProcessAutoTooltip(float fDuration, float fDelay);
  void ShowTooltip();
  void OnButtonParamSkillItemFunc(std::int32_t iParamID);

  engine::Ref<MemoryGameManager> m_kManager;
  MemoryGameUserDataPtr m_kUserData;
  engine::Ref<engine::TextureWidget> m_texturePortrait;
  UserPortrait m_kPortrait;
  engine::Ref<engine::ProgressBar> m_sliderHP;
  engine::Ref<engine::TweenFill> m_tweenHPEffect;
  engine::Ref<engine::SpriteWidget> m_spriteHPEffect;
  engine::Ref<engine::Label> m_labelHP, m_labelName, m_labelScore, m_labelAttack, m_labelDefence;
  Banner m_kDamageInfo, m_kCastInfo, m_kParamCastInfo;
  float m_fLastHPRate = 1;  // that the trailing bar has reached
  // True from the start of a run until its finish handler. Meanwhile the tween's own value, not
  // m_fLastHPRate, tells where the trailing bar is.
  bool m_bPlayHPEffect = false;
  engine::Ref<engine::Grid> m_objGroupParamSkill;
  std::vector<engine::Ref<MemoryUserParamSkill>> m_listParamSkillItem;
  engine::Ref<engine::SceneObject> m_transGroupSkill;
  engine::Ref<engine::SpriteWidget> m_spriteIcon, m_spriteLost;
  TellingPlay m_playGet, m_playLost, m_playTooltip;
  engine::Ref<engine::Label> m_labelTooltip;
  // Kept so that SetAutoTooltip can stop a tooltip that is waiting or showing.
  engine::RoutineHandle m_processAutoTooltip;
  engine::Ref<engine::ParticleSystem> m_kFXActiveSkill;
};

}  // namespace client
