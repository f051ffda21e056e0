/*
 * Turns what the block game reports into labels, sprites, animations and sounds. onCreate() looks
 * up the parts once and keeps references to them; the setters then write to those, and many of
 * them skip a part that the scene lacks. The panel remembers only what it needs to notice a
 * change, namely the last ball counts and whether the last score was a record. Control flows back
 * through callbacks: the end of the game, the HUD being shown or hidden, the end of a bonus
 * animation, and the use-item buttons.
 */
#include "games/block/panel_block_hud.h"

#include <utility>

#include "engine/core/find.h"
#include "engine/core/text.h"
#include "engine/scene/description.h"
#include "engine/scene/world.h"
#include "engine/ui/grid.h"
#include "engine/ui/label.h"
#include "engine/ui/panel.h"
#include "engine/ui/sprite_widget.h"
#include "engine/ui/tween_player.h"
#include "engine/ui/tweens.h"
#include "foundation/bundle_asset.h"
#include "foundation/effects/game_fx_player.h"
#include "foundation/scene/render_queue_modifier.h"
#include "foundation/sound/sound_manager.h"
#include "games/block/still_ball.h"
#include "games/block/string_ids.h"
#include "games/common/game_area.h"
#include "ui/panel_changer.h"
#include "ui/show_object.h"
#include "ui/widgets/tween_count.h"
#include "ui/window_manager.h"
#include "ui/windows/label_text.h"

namespace client {

namespace {

constexpr float kHidden = 1.0f / 255;  // an alpha that nobody sees, but that keeps it drawn
// Indexed by the number of the hero, like the sprite names in SetHero(), so a new hero needs an
// entry here.
constexpr std::array kHeroColors{"000000", "00A0FF", "FF9090", "EFAC1D", "FF83D4"};

struct Caption {
  const char* strPath;
  std::int64_t lText;
};

// Labels whose text stays the same during play, as paths below the panel; SetUIString() fills
// them.
constexpr Caption kCaptions[] = {
    {"PlaySkill/Label", string_id::BlockSkill},
    {"Group_Round/Label_Caption", string_id::BlockRound},
    {"Group_Score/Label_Caption", string_id::BlockScore},
    {"Group_Score/Group_NewRecord/Label", string_id::BlockNewRecord},
    {"Group_Score/PlayClearBonus/Label_Caption", string_id::BlockClearBonus},
    {"Group_BallInfo/Grid/Ball_Count/Label_Caption", string_id::BlockAllBalls},
};

}  // namespace

void BlockHeroOutline::SetColor(const engine::Color& kColor) {
  // The label's present outline is passed back in, so only its colour changes.
  if (auto* label = object().get<engine::Label>()) label->setOutline(label->outline(), kColor);
}

void Panel_BlockHUD::describe(engine::Description& d) {
  PanelBase::describe(d);
  using C = Panel_BlockHUD;
  d.child("Label_BallRemainCount", &C::m_labelBallRemainCount);
  d.child("Sprite_Cooltime/Sprite_Progress", &C::m_spriteCooltime);
  d.child("Sprite_Cooltime/Label_Time", &C::m_labelCooltime).child("Sprite_Cooltime/Label_Rate", &C::m_labelSkillRate);
  d.child("Group_BallInfo", &C::m_objGroupBallInfo).child("Group_Revive", &C::m_objGroupRevive);
  d.child("Group_Revive/Sprite_Life", &C::m_objLife).child("Group_Round/Label_Round", &C::m_labelRound);
  d.child("Group_Score/Label_Score", &C::m_kScoreTween);
  d.child("Group_Score/PlayClearBonus/Label_Score", &C::m_labelBonusScore);
  d.child("Group_Item", &C::m_objGroupUseItem).child("Group_Item/Grid", &C::m_grid);
  d.operation("OnButtonGameEnd", &C::OnButtonGameEnd);
}

void Panel_BlockHUD::onCreate() {
  PanelBase::onCreate();
  m_panel = object().get<engine::Panel>();
  if (m_panel) FitToGameArea(*m_panel);
  FindParts();
  // Hides the label until the first volley is reported.
  SetBallRemainCount(0);
  SetUIString();
}

void Panel_BlockHUD::FindParts() {
  const auto hidden = [this](TellingPlay& play, const char* strPath) {
    play.Set(object().find<engine::TweenPlayer>(strPath));
    play.HideAtStart();
  };
  hidden(m_playSkill, "PlaySkill");
  hidden(m_playRevive, "Group_Revive/Group_ReviveEffect");
  hidden(m_playNewRecord, "Group_Score/Group_NewRecord");
  hidden(m_playClearBonus, "Group_Score/PlayClearBonus");
  m_playNewRecordLabel.Set(object().find<engine::TweenPlayer>("Group_Score/Group_NewRecord/Label"));
  // Slot 0 is left out, so the slots can be indexed by the ball type itself.
  for (std::size_t type = 1; type < m_dicBallInfo.size(); ++type) {
    engine::SceneObject* cell = object().find(std::string("Group_BallInfo/Grid/Ball_") + kBallTypeNames[type]);
    // A type without a cell keeps an empty kCell, which SetHero() tests before it draws a ball
    // there.
    if (cell == nullptr) continue;
    BallInfo& info = m_dicBallInfo[type];
    info.kCell = cell;
    info.m_labelBallCount = cell->find<engine::Label>("Label_Count");
    if (info.m_labelBallCount) info.m_kTween = info.m_labelBallCount->object().get<engine::TweenScale>();
    const int attack = AttackPointOf(static_cast<BallType>(type));
    // A type without attack points keeps the text that its damage label has in the scene.
    if (attack > 0) SetLabelText(cell->find<engine::Label>("Label_Damage"), std::to_string(attack));
  }
  // Inactive buttons are included because an upgrade that can't be paid is switched off, yet still
  // has to receive its icon, callback and counts.
  for (auto* item : object().allBelow<BlockUseItem>(engine::Include::Inactive)) m_listUseItem.emplace_back(item);
}

void Panel_BlockHUD::SetUIString() {
  for (const Caption& caption : kCaptions) SetLabelText(object().find<engine::Label>(caption.strPath), caption.lText);
}

// --- as a screen of the stack ---

void Panel_BlockHUD::ShowGroups(bool bShow) {
  ShowObject(m_objGroupUseItem, bShow);
  ShowObject(m_objGroupBallInfo, bShow);
  m_bOpen = bShow;
  SetClosing(!bShow);
  // Closing makes the panel all but transparent rather than inactive; only the two groups above
  // are switched off.
  if (m_panel) m_panel->setAlpha(bShow ? 1 : kHidden);
  // Told last, so the listener finds the groups and the open state already changed.
  Call(m_funcOnHudActive, bShow);
}

void Panel_BlockHUD::OpenPanel(OnCommonFunc) {
  object().setActive(true);
  ShowGroups(true);
}

bool Panel_BlockHUD::ClosePanel(bool, bool bNotify) {
  // A close request that notifies only asks the player and returns false, with the HUD still open.
  // Hiding it takes a call with bNotify false.
  if (bNotify) {
    OnButtonGameEnd();
    return false;
  }
  ShowGroups(false);
  return true;
}

void Panel_BlockHUD::OnButtonGameEnd() {
  // The answer may come after the panel is gone, so the callback holds a reference and tests it
  // instead of relying on a bare pointer.
  WindowManager::OpenDialogPopup(ePopupType::Popup_Yesno, string_id::BlockEnd, [self = engine::Ref(this)] {
    if (self) Call(self->m_funcOnGameEnd);
  });
}

// --- the hero ---

void Panel_BlockHUD::SetHero(eHeroDefine eHero, const std::string& strBall) {
  // Without a template the ball icons stay as they are, but the colours and sprites of the hero
  // are still set below.
  if (const engine::SceneObject* ball = LoadTemplate("blocks/ball", strBall)) {
    for (std::size_t type = 1; type < m_dicBallInfo.size(); ++type) {
      const auto& cell = m_dicBallInfo[type].kCell;
      if (cell) ShowStillBall(cell->find<RenderQueueModifier>("Group_Ball"), *ball, static_cast<BallType>(type));
    }
    for (const auto& item : m_listUseItem) item->InitUseItemBallIcon(*ball);
  }
  // The number of the hero picks both looks: 2 gives the outline colour "FF9090" and the sprite
  // "02".
  const auto hero = static_cast<std::size_t>(eHero);
  for (auto* outline : object().allBelow<BlockHeroOutline>(engine::Include::Inactive)) {
    outline->SetColor(engine::parseColor(kHeroColors[hero]));
  }
  for (const char* path : {"PlaySkill/Sprite", "Sprite_Cooltime", "Sprite_Cooltime/Sprite_Progress"}) {
    if (auto* sprite = object().find<engine::SpriteWidget>(path)) sprite->setSprite("0" + std::to_string(hero));
  }
}

void Panel_BlockHUD::PlaySkill(const engine::Vec3& vPos) {
  if (m_playSkill.Get() == nullptr) return;
  // Hidden before it is moved, so an effect that is still showing is not seen jumping to the new
  // place.
  m_playSkill.Hide();
  m_playSkill.Get()->object().setPosition(vPos);
  m_playSkill.PlayFromStart({});
}

void Panel_BlockHUD::SetSkillCoolTime(float fShare, int iSeconds) {
  if (m_spriteCooltime) m_spriteCooltime->setFillAmount(fShare);
  // Only a negative number clears the text; 0 is still written as "0".
  SetLabelText(m_labelCooltime, iSeconds < 0 ? std::string() : std::to_string(iSeconds));
}

void Panel_BlockHUD::SetSkillRate(float fRate) {
  // The rate comes as a share of one, so 0.25 is turned into 25 before the percent sign is added.
  SetLabelText(m_labelSkillRate, engine::upTo(static_cast<double>(fRate) * 100, 1) + "%");
}

// --- level and score ---

void Panel_BlockHUD::SetLevel(int iLevel) { SetLabelText(m_labelRound, std::to_string(iLevel)); }

void Panel_BlockHUD::SetScore(int iScore, bool bNewRecord) {
  if (m_kScoreTween) m_kScoreTween->AddCount(iScore);
  // The sound and the banner start only when the record begins. For the calls false, true, true,
  // false they start at the second, the label plays at the second and third, and the fourth hides
  // the banner, so a later record announces itself again.
  if (bNewRecord && !m_bLastNew) {
    SoundManager::PlaySFX("run_stage_start", 13);
    m_playNewRecord.PlayFromStart({});
  }
  if (bNewRecord) {
    m_playNewRecordLabel.PlayFromStart({});
  } else {
    m_playNewRecord.Hide();
  }
  m_bLastNew = bNewRecord;
}

void Panel_BlockHUD::PlayClearBonus(int iBonus, CommonCallBack funcOnFinish) {
  m_playClearBonus.Hide();  // an earlier bonus ends first, and its caller is told
  SetLabelText(m_labelBonusScore, std::to_string(iBonus));
  m_playClearBonus.PlayFromStart([this, funcOnFinish = std::move(funcOnFinish)] {
    // Switched off before the caller is told; the other way round, this would hide a bonus that
    // the caller starts from within funcOnFinish.
    if (m_playClearBonus.Get()) m_playClearBonus.Get()->object().setActive(false);
    Call(funcOnFinish);
  });
}

// --- balls ---

void Panel_BlockHUD::SetBallRemainCount(int iCount) {
  if (!m_labelBallRemainCount) return;
  m_labelBallRemainCount->object().setActive(iCount > 0);
  m_labelBallRemainCount->setText(iCount > 0 ? "X" + std::to_string(iCount) : "");
}

void Panel_BlockHUD::SetBallRemainCountPosition(float fWorldX) {
  if (!m_labelBallRemainCount) return;
  engine::SceneObject& label = m_labelBallRemainCount->object();
  // Only x follows the given world position; the height and depth come from the label itself.
  label.setPosition({fWorldX, label.position().y, label.position().z});
}

void Panel_BlockHUD::SetBallCount(BallType eType, int iCount) {
  BallInfo& info = m_dicBallInfo[static_cast<std::size_t>(eType)];
  SetLabelText(info.m_labelBallCount, "x" + std::to_string(iCount));
  // The label pops only when the count grows: from 3 to 5 it does, from 5 to 4 it does not. The
  // exchange stands first in the condition so that the new count is stored in both cases.
  if (std::exchange(info.m_iLastCount, iCount) < iCount && info.m_kTween) info.m_kTween->restart();
}

// --- the ticket ---

void Panel_BlockHUD::SetLife(bool bOn) { ShowObject(m_objLife, bOn); }

void Panel_BlockHUD::PlayRevive() {
  m_playRevive.PlayFromStart({});
  GameFXPlayer::Instance().PlayFX("FX_Block_ReviveUI", GetEffectPos(), engine::kNoRotation);
}

engine::Vec3 Panel_BlockHUD::GetLifePos() const { return m_objLife ? m_objLife->position() : engine::Vec3(0); }
engine::Vec3 Panel_BlockHUD::GetEffectPos() const {
  return m_objGroupRevive ? m_objGroupRevive->position() : engine::Vec3(0);
}

// --- buttons ---

void Panel_BlockHUD::SetUseItemFunc(const BlockUseItem::OnUseItem& funcOnUse) {
  // The buttons share one function, which tells them apart by the item it is given.
  for (const auto& item : m_listUseItem) item->SetUseItemFunc(funcOnUse);
}

BlockUseItem* Panel_BlockHUD::GetUseItem(eBlockUseItemType eType) const {
  return engine::findBy(m_listUseItem, eType, &BlockUseItem::GetItemType);
}

void Panel_BlockHUD::RepositionItem() {
  // UpdateItemCount() switches upgrade buttons on and off without touching the grid, so call this
  // after the counts have been updated.
  if (m_grid) m_grid->layoutNow();
}

}  // namespace client
