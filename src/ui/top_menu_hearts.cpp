// The hearts of the top bar, and the countdown to the next one.
#include "engine/core/text.h"
#include "engine/scene/scene_object.h"
#include "engine/ui/grid.h"
#include "foundation/callbacks.h"
#include "net/web/common_web_packet_process.h"
#include "net/web/recv_global_data.h"
#include "ui/string_ids.h"
#include "ui/top_menu.h"
#include "ui/windows/label_text.h"

namespace client {
namespace {

// As many icons as the maximum allows share the width of all.
void LayOutHearts(engine::Grid& grid, std::int64_t lMaxHeart) {
  const int count = grid.object().childCount();
  // Keeps the distance from first to last icon. Five icons with cells 40 wide span 4 * 40 = 160;
  // for a maximum of 3 the cell becomes 40 * 4 / 2 = 80, and 2 * 80 is 160 again. A maximum of 1
  // would divide by zero.
  if (lMaxHeart > 1) grid.cell.x = grid.cell.x * static_cast<float>(count - 1) / static_cast<float>(lMaxHeart - 1);
  for (int i = 0; i < count; ++i) grid.object().child(i)->setActive(i < lMaxHeart);
  grid.layoutNow();
}

}  // namespace

void TopMenu::InitHeart() {
  // Runs once: a second pass would scale the scaled cells again and add the icons twice. The
  // maximum must therefore be in the global data before the first call.
  if (m_bInitHeart) return;
  m_bInitHeart = true;
  const std::int64_t lMaxHeart = RecvGlobalData::Instance().m_iMaxHeart;
  if (auto* grid = object().find<engine::Grid>("Heart/Grid_HeartBG")) LayOutHearts(*grid, lMaxHeart);
  if (auto* grid = object().find<engine::Grid>("Heart/Grid_Heart")) {
    LayOutHearts(*grid, lMaxHeart);
    for (engine::SceneObject* icon : engine::layoutChildren(grid->object(), false)) m_listHeartIcon.emplace_back(icon);
  }
  m_iHeartIconCount = static_cast<std::int32_t>(m_listHeartIcon.size());
}

// With five icons, 7 hearts light all five and show "+2", 5 show the text for full, and 3 light
// three and clear the label.
void TopMenu::SetHeart(std::int64_t lHeart) {
  InitHeart();
  for (std::int32_t i = 0; i < m_iHeartIconCount; ++i) {
    if (const auto& icon = m_listHeartIcon[static_cast<std::size_t>(i)]) icon->setActive(i < lHeart);
  }
  if (lHeart > m_iHeartIconCount) {
    StopChargeHeart();
    SetLabelText(m_labelHeart, "+" + engine::grouped(lHeart - m_iHeartIconCount));
  } else if (lHeart == m_iHeartIconCount) {
    SetLabelText(m_labelHeart, string_id::HeartsFull);
  } else {
    SetLabelText(m_labelHeart, "");
  }
}

void TopMenu::StopChargeHeart() {
  m_bUpdateHeart = false;
  SetLabelText(m_labelHeartTimer, "");
}

void TopMenu::StartChargeHeart() {
  const RecvGlobalData& data = RecvGlobalData::Instance();
  if (!data.EnableHeartCharge()) return StopChargeHeart();
  // One second more, so that the server has the heart for certain when it is asked.
  m_fRemainSeconds = data.GetRemainTime() + 1;
  m_kChargeTimer.Reset();
  m_bUpdateHeart = true;
  // The remaining time never drops below 0, so -1 forces UpdateHeart to write the text even if the
  // same second was shown before.
  m_iLastRemainSeconds = -1;
  UpdateHeart();
}

void TopMenu::UpdateHeart() {
  const float fElapsed = m_kChargeTimer.GetElapsedTime();
  // Fractions are cut off, so 9.7 seconds show as 9, and the label changes once a second rather
  // than each frame.
  const auto iRemain = static_cast<std::int32_t>(std::max(0.0f, m_fRemainSeconds - fElapsed));
  if (iRemain != m_iLastRemainSeconds) {
    m_iLastRemainSeconds = iRemain;
    SetHeartTimer(iRemain);
  }
  // The flag holds back further requests while one is open. After a failure the time is still
  // over, so the next frame asks again.
  if (m_bCheckHeart || fElapsed <= m_fRemainSeconds) return;
  const auto success = IfAlive(this, &TopMenu::CheckHeartSuccess);
  const auto fail = IfAlive(this, &TopMenu::CheckHeartFail);
  m_bCheckHeart = CommonWebPacketProcess::Instance()->Send_Packet_CheckHeart(success, fail);
}

void TopMenu::SetHeartTimer(std::int32_t iSeconds) {
  InitHeart();
  // More hearts than icons leave the timer empty. Otherwise 125 seconds read 02:05.
  const bool bShow = iSeconds >= 0 && m_iHeartIconCount >= RecvGlobalData::Instance().m_iHeart;
  SetLabelText(m_labelHeartTimer,
               bShow ? engine::padded(iSeconds / 60, 2) + ":" + engine::padded(iSeconds % 60, 2) : "");
}

void TopMenu::CheckHeartSuccess() {
  m_bCheckHeart = false;
  // Reads the heart count from the global data, then starts the next countdown or, if charging is
  // off, clears the timer.
  SetHeart(RecvGlobalData::Instance().m_iHeart);
  StartChargeHeart();
}

}  // namespace client
