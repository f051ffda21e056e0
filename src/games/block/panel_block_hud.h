/*
 * Shows the state of a running block game and hands the player's wishes back to it. The game sets
 * the callbacks, names the hero and then pushes each change through the setters, since the panel
 * fetches none of this itself. The parts are found in onCreate(), so the setters have something to
 * write to only after that.
 */
#pragma once

#include <array>
#include <cstdint>
#include <string>
#include <vector>

#include "games/block/block_game_const.h"
#include "games/block/block_use_item.h"
#include "games/common/telling_play.h"
#include "net/web/chosen_play.h"
#include "ui/panel_base.h"

namespace engine {
class Grid;
class Panel;
class SpriteWidget;
class TweenScale;
}  // namespace engine

namespace client {

class TweenCount;

// A hero's colour on the labels that take it.
class BlockHeroOutline : public engine::Component {
 public:
  void SetColor(const engine::Color& kColor);
};

// The screen of the block game. It knows no rules: the game tells it all that it shows.
class Panel_BlockHUD : public PanelBase {
 public:
  void SetFuncOnGameEnd(CommonCallBack func) { m_funcOnGameEnd = std::move(func); }
  void SetFuncOnHudActive(CommonCallBackBool func) { m_funcOnHudActive = std::move(func); }
  // Asks the player first; m_funcOnGameEnd is called from the answer, not from here.
  void OnButtonGameEnd();

  void SetHero(eHeroDefine eHero, const std::string& strBall);
  void SetLevel(int iLevel);
  void SetScore(int iScore, bool bNewRecord);
  // funcOnFinish is also called when a newer bonus cuts this one short.
  void PlayClearBonus(int iBonus, CommonCallBack funcOnFinish);
  void SetBallRemainCount(int iCount);             // of the volley; 0 hides it
  void SetBallRemainCountPosition(float fWorldX);  // above the avatar
  void SetBallCount(BallType eType, int iCount);
  void PlaySkill(const engine::Vec3& vPos);
  void SetSkillCoolTime(float fShare, int iSeconds);  // below 0: ready
  void SetSkillRate(float fRate);
  void SetLife(bool bOn);
  void PlayRevive();
  engine::Vec3 GetLifePos() const;
  engine::Vec3 GetEffectPos() const;

  void SetUseItemFunc(const BlockUseItem::OnUseItem& funcOnUse);
  BlockUseItem* GetUseItem(eBlockUseItemType eType) const;
  void RepositionItem();

  void OpenPanel(OnCommonFunc funcOnClose) override;
  // False means that the panel is still open and the player is being asked.
  bool ClosePanel(bool bImmediate, bool bNotify) override;
  void SetUIString() override;

  static void describe(engine::Description& d);
  void onCreate() override;

 private:
  // How many balls of a type the player has.
  struct BallInfo {
    engine::Ref<engine::SceneObject> kCell;
    engine::Ref<engine::Label> m_labelBallCount;
    engine::Ref<engine::TweenScale> m_kTween;
    // Compared with the next count, so that the tween restarts only on a rise; starting at 0, the
    // first balls of a type count as one.
    int m_iLastCount = 0;
  };

  void FindParts();
  void ShowGroups(bool bShow);

  engine::Ref<engine::Panel> m_panel;
  CommonCallBack m_funcOnGameEnd;
  CommonCallBackBool m_funcOnHudActive;
  engine::Ref<engine::Label> m_labelBallRemainCount, m_labelCooltime, m_labelSkillRate, m_labelRound, m_labelBonusScore;
  engine::Ref<engine::SpriteWidget> m_spriteCooltime;
  engine::Ref<engine::SceneObject> m_objGroupBallInfo, m_objGroupUseItem, m_objLife, m_objGroupRevive;
  TellingPlay m_playSkill, m_playRevive, m_playNewRecord, m_playNewRecordLabel, m_playClearBonus;
  engine::Ref<TweenCount> m_kScoreTween;
  // Whether the last SetScore() was a record, so that the fanfare plays once per run of records.
  bool m_bLastNew = false;
  // Indexed by BallType; the extra element makes BallType::Count itself a valid index.
  std::array<BallInfo, static_cast<std::size_t>(BallType::Count) + 1> m_dicBallInfo;
  engine::Ref<engine::Grid> m_grid;
  // Filled once in onCreate(), so buttons added to the panel later are not in it.
  std::vector<engine::Ref<BlockUseItem>> m_listUseItem;
};

}  // namespace client
