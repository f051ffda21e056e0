/*
 * Shows the result of a match: the outcome text, one row for each player, the coins won and a
 * banner. Opening fills the rows and starts the opening animation; when that ends,
 * OnFinishAnimation adds the effects and starts the counting, using the outcomes stored while the
 * rows were filled. Closing hides the panel and then calls back whoever opened it.
 */
#include "games/hideseek/panel_hide_seek_result.h"

#include <algorithm>
#include <utility>

#include "engine/animation/clip_player.h"
#include "engine/scene/description.h"
#include "engine/ui/grid.h"
#include "engine/ui/label.h"
#include "foundation/callbacks.h"
#include "foundation/client_front.h"
#include "foundation/sound/sound_manager.h"
#include "games/hideseek/string_ids.h"
#include "net/web/recv_global_data.h"
#include "services/advertisements.h"
#include "tables/string_manager.h"
#include "ui/show_object.h"
#include "ui/widgets/tween_count.h"
#include "ui/window_manager.h"
#include "village/hud/mmo_top_menu.h"

namespace client {

void Panel_HideSeekResult::describe(engine::Description& d) {
  using C = Panel_HideSeekResult;
  // The two effects are fields and the rest are children found by path, so renaming a node in the
  // scene breaks its binding here.
  d.field("m_objUserWinResource", &C::m_objUserWinResource).field("m_objUserLoseResource", &C::m_objUserLoseResource);
  d.child("Label_Result", &C::m_labelResult).child("Window/Group_User/Grid_User", &C::m_gridUserItem);
  d.child("Window/Group_User/Mine", &C::m_objMine);
  d.child("Window/Group_Reward/CoinLabelBG/Label_GetCoin", &C::m_tweenCoin);
  d.child("Window/Group_Reward/CoinLabelBG/Label_Caption2", &C::m_labelCoinCaption);
  d.child("Window/Button_OK/Label", &C::m_labelButton);
  d.operation("OnFinishAnimation", &C::OnFinishAnimation).operation("OnButtonOK", &C::OnButtonOK);
}

void Panel_HideSeekResult::onCreate() {
  m_kAnimation = object().get<engine::ClipPlayer>();
  if (m_gridUserItem) {
    // The rows are taken once, in the order in which they stand below the grid; that order decides
    // which player lands in which row.
    for (auto* item : m_gridUserItem->object().allBelow<HideSeekUIUserInfoItem>()) m_listUserItem.emplace_back(item);
  }
  SetUIString();
  // Hidden last, after the rows have been collected; OpenResult shows it again.
  object().setActive(false);
}

void Panel_HideSeekResult::SetUIString() {
  if (m_labelCoinCaption) m_labelCoinCaption->setText(StringManager::GetString(string_id::Coins));
  if (m_labelButton) m_labelButton->setText(StringManager::GetString(string_id::CloseResult));
}

void Panel_HideSeekResult::OpenResult(eHideSeekResult eResult, std::string_view strResult,
                                      const std::vector<HideSeekResultData>& listData, CommonCallBack funcOnClose) {
  m_funcOnClose = std::move(funcOnClose);
  SoundManager::PlayUISound(eUISound::GameOver, true);
  object().setActive(true);
  if (m_labelResult) m_labelResult->setText(strResult);
  ShowPlayers(eResult, listData);
  MMOTopMenu::RefreshAll();
  if (m_kAnimation) m_kAnimation->play();
  run(ProcessBanner());
  // The escape key does the same as the OK button, and IfAlive keeps the call from reaching a
  // panel that is gone.
  WindowManager::SetEscapeFunc(IfAlive(this, &Panel_HideSeekResult::OnButtonOK));
}

// Row i shows entry i. With 8 rows and 5 entries, rows 0 to 4 are filled and 5 to 7 released;
// entries beyond the last row aren't shown. Since the filled rows come first, m_listOutcome[i]
// belongs to m_listUserItem[i], which OnFinishAnimation relies on.
void Panel_HideSeekResult::ShowPlayers(eHideSeekResult eResult, const std::vector<HideSeekResultData>& listData) {
  if (m_tweenCoin) m_tweenCoin->Init();
  // Hidden first, so that no mark is left over from an earlier match if the own player isn't in
  // the list.
  ShowObject(m_objMine, false);
  m_listOutcome.clear();
  for (std::size_t i = 0; i < m_listUserItem.size(); ++i) {
    HideSeekUIUserInfoItem& item = *m_listUserItem[i];
    if (i >= listData.size()) {
      item.ReleaseUserInfo();
      continue;
    }
    m_listOutcome.push_back(item.SetUIResult(eResult, listData[i]));
    if (listData[i].m_lIdx != RecvGlobalData::Instance().m_lIdx) continue;
    item.TakeMark(m_objMine);
    // Sets just the target; the count itself starts with the restart in OnFinishAnimation.
    if (m_tweenCoin) m_tweenCoin->to = static_cast<double>(listData[i].m_lRewardCount);
  }
  if (m_gridUserItem) m_gridUserItem->layoutNow();
}

engine::Routine Panel_HideSeekResult::ProcessBanner() {
  co_await engine::waitSeconds(1);
  Advertisements::current().JustShow_Banner();
}

void Panel_HideSeekResult::OnFinishAnimation() {
  using enum HideSeekUIUserInfoItem::eOutcome;
  if (m_tweenCoin) m_tweenCoin->restart();
  for (std::size_t i = 0; i < m_listOutcome.size(); ++i) {
    const auto& effect = m_listOutcome[i] == Win ? m_objUserWinResource : m_objUserLoseResource;
    // A draw would pick the losing effect above, so it is excluded here and gets none.
    if (m_listOutcome[i] != Draw && effect) m_listUserItem[i]->AttachFX(*effect);
    m_listUserItem[i]->PlayRewardCount();
  }
}

void Panel_HideSeekResult::OnButtonOK() {
  ClientFront::current().PlayUISound(eUISound::Confirm);
  Advertisements::current().Hide_Banner();
  WindowManager::SetEscapeFunc({});
  object().setActive(false);
  // The member is emptied before the call, so a callback that opens the panel again can store a
  // new one without losing it.
  Call(std::exchange(m_funcOnClose, {}));
}

}  // namespace client
