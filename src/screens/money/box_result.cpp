/*
 * Plays the opening of a box and then shows the reward. A derived window places the box, sets the
 * reward and calls OpenBox, which starts ProcessResult; that routine ends in ShowReward, whose
 * tween sets m_bFinish. OnButtonClose jumps to the same end state if pressed earlier, and closes
 * the window once m_bFinish is set. OnCloseWindow then reports the kind of reward to the caller.
 */
#include "screens/money/box_result.h"

#include <utility>

#include "engine/core/text.h"
#include "engine/scene/description.h"
#include "engine/scene/world.h"
#include "engine/ui/label.h"
#include "engine/ui/sprite_widget.h"
#include "engine/ui/tween_player.h"
#include "foundation/bundle_asset.h"
#include "foundation/sound/sound_manager.h"
#include "screens/money/treasure_box_item.h"
#include "tables/game_table_data_util.h"
#include "ui/show_object.h"
#include "ui/widgets/ui_sprite_expansion.h"
#include "ui/windows/label_text.h"
#include "village/signs/sign_tweens.h"

namespace client {
namespace {

void PlayEffect(const char* strName, int iChannel) { SoundManager::PlayMMOSFX(strName, iChannel); }

}  // namespace

void BoxResult::describe(engine::Description& d) {
  WindowBase::describe(d);
  using C = BoxResult;
  d.child("Group_Model/Pos", &C::m_kBoxPlace).child("Group_Reward", &C::m_playResult);
  d.child("Group_Reward/Label_Result", &C::m_labelResult).child("Group_Reward/Group_Item", &C::m_objGroupRewardItem);
  d.child("Group_Reward/Group_Item/Sprite_Result", &C::m_spriteRewardItem);
  d.child("Group_Reward/Group_Item/Sprite_Result/Label_Name", &C::m_labelRewardItemName);
  d.child("Group_Reward/Group_Item/Label_Count", &C::m_labelRewardItemCount);
  d.child("Group_Reward/Group_Coin", &C::m_objGroupRewardCoin);
  d.child("Group_Reward/Group_Coin/Label_Count", &C::m_labelRewardCoinCount);
}

void BoxResult::PlaceBox(const char* strBox) {
  const engine::SceneObject* model = LoadTemplate("mmo/camping", strBox);
  // Without a model or a place m_kBoxItem stays unset; the later steps check it, so the reward
  // still shows.
  if (model == nullptr || !m_kBoxPlace) return;
  engine::SceneObject* box = world().clone(*model, m_kBoxPlace.get());
  box->setLocalPose(engine::Vec3(0), engine::kNoRotation, engine::Vec3(1));
  box->setLayerBelow(m_kBoxPlace->layer());
  m_kBoxItem = box->get<TreasureBoxItem>();
  if (m_kBoxItem) m_kBoxItem->SetTreasureBoxItem(false, {});
}

void BoxResult::SetReward(std::int64_t lItemID, std::int32_t iCount, const std::string& strTitle) {
  m_lRewardItemID = lItemID;
  SetLabelText(m_labelResult, strTitle);
  // The table lookup picks the group: an id without a row there shows the coin group.
  const auto* item = GameTableDataUtil::GetGameData<Data_Item>(lItemID);
  ShowObject(m_objGroupRewardItem, item != nullptr);
  ShowObject(m_objGroupRewardCoin, item == nullptr);
  const std::string count = engine::grouped(std::int64_t{iCount});
  SetLabelText(m_labelRewardCoinCount, count);
  if (item == nullptr) return;
  if (m_spriteRewardItem) {
    UISpriteExpansion::LoadBundleAtlas(*m_spriteRewardItem, eBundleAtlas::MMOItemIcon);
    m_spriteRewardItem->setSprite(item->Icon);
  }
  SetLabelText(m_labelRewardItemName, item->TitleID);
  SetLabelText(m_labelRewardItemCount, iCount == 0 ? "x" : "x" + count);
}

void BoxResult::OpenBox(float fDelay, CommonCallBackInt funcOnClose) {
  m_funcOnClose = std::move(funcOnClose);
  // Keeps the reward out of sight until ShowReward plays the tween forward.
  if (m_playResult) HideAtStart(*m_playResult);
  m_processResult = run(ProcessResult(fDelay));
}

// The box stays hidden during the delay. The reward follows 0.9 + 0.43 = 1.33 seconds after the
// opening starts, so a delay of 0.5 makes it 1.83 in all.
engine::Routine BoxResult::ProcessResult(float fDelay) {
  if (fDelay > 0) {
    if (m_kBoxItem) m_kBoxItem->object().setActive(false);
    co_await engine::waitSeconds(fDelay);
    if (m_kBoxItem) m_kBoxItem->object().setActive(true);
  }
  if (m_kBoxItem) m_kBoxItem->OpenBox();
  if (m_kWorldBoxItem) m_kWorldBoxItem->OpenBox();
  co_await engine::waitSeconds(0.9f);
  PlayEffect("bright2", 1);
  co_await engine::waitSeconds(0.43f);
  ShowReward();
}

void BoxResult::ShowReward() {
  m_bPlayResult = true;
  PlayEffect("gift2", 2);
  if (!m_playResult) return static_cast<void>(m_bFinish = true);
  // Handlers from an earlier run would otherwise add up.
  m_playResult->onFinished.handlers.clear();
  m_playResult->onFinished.handlers.add([this] { m_bFinish = true; });
  m_playResult->playForward();
}

void BoxResult::OnButtonClose() {
  if (m_bFinish) return static_cast<void>(CloseWindow());
  // Must come first, or the routine would go on to open the boxes and show the reward a second
  // time.
  m_processResult.stop();
  if (m_kBoxItem) {
    // The routine may have been stopped within its delay, while the box was hidden.
    m_kBoxItem->object().setActive(true);
    m_kBoxItem->SetOpenBoxFinish();
  }
  if (m_kWorldBoxItem) m_kWorldBoxItem->SetOpenBoxFinish();
  // If the reward is already on its way, its sounds aren't repeated; the tween just jumps to its
  // end.
  if (!m_bPlayResult) {
    PlayEffect("bright2", 1);
    ShowReward();
  }
  if (m_playResult) m_playResult->finish();
  m_bFinish = true;
}

void BoxResult::OnCloseWindow() {
  const int state = m_lRewardItemID <= 0 ? TreasureBoxItem::Coins : TreasureBoxItem::Item;
  // The exchange empties the callback before it runs, so it is told once.
  Call(std::exchange(m_funcOnClose, {}), state);
}

}  // namespace client
