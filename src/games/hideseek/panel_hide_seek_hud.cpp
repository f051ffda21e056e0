/*
 * Adds the match's own displays and buttons to the voxel world's HUD. Callers set which controls
 * are visible, the notice and the action icon; the panel keeps the dependent parts in step, such
 * as the toast's height and the button that brings the result back. A timed notice runs as a
 * routine that wipes the text.
 */
#include "games/hideseek/panel_hide_seek_hud.h"

#include <utility>

#include "engine/scene/scene_object.h"
#include "engine/ui/anchor.h"
#include "engine/ui/label.h"
#include "engine/ui/sprite_widget.h"
#include "foundation/client_front.h"
#include "games/hideseek/hide_seek_ui_range_indicator.h"
#include "games/hideseek/hide_seek_ui_timer.h"
#include "games/hideseek/hide_seek_ui_user_info.h"
#include "games/hideseek/panel_hide_seek_result.h"
#include "games/voxel/blocks/voxel_world_data_manager.h"
#include "games/voxel/match/voxel_world_block_inventory.h"
#include "ui/show_object.h"
#include "village/signs/mmo_toast.h"

namespace client {
namespace {

constexpr float kToastRise = 80;  // above the player's blocks

}  // namespace

void Panel_HideSeekHUD::describe(engine::Description& d) {
  using C = Panel_HideSeekHUD;
  // The base class binds its own fields first; without this call they would stay unbound.
  Panel_VoxelWorldHUD::describe(d);
  d.field("m_kTimer", &C::m_kTimer).field("m_kUserInfo", &C::m_kUserInfo);
  d.field("m_kRangeIndicator", &C::m_kRangeIndicator).field("m_kResult", &C::m_kResult);
  d.field("m_labelNotice", &C::m_labelNotice).field("m_objButtonHome", &C::m_objButtonHome);
  d.field("m_objButtonRespawn", &C::m_objButtonRespawn).field("m_objButtonShowResult", &C::m_objButtonShowResult);
  d.field("m_objButtonAction", &C::m_objButtonAction).field("m_spriteActionShovel", &C::m_spriteActionShovel);
  d.field("m_spriteActionCreate", &C::m_spriteActionCreate).field("m_spriteActionAttack", &C::m_spriteActionAttack);
  d.field("m_objCameraZoomCheck", &C::m_objCameraZoomCheck);
  d.operation("OnButtonShowResult", &C::OnButtonShowResult).operation("OnButtonHideResult", &C::OnButtonHideResult);
}

void Panel_HideSeekHUD::SetControls(const Controls& kControls) {
  ShowObject(m_objButtonHome, kControls.bHome);
  ShowObject(m_objButtonRespawn, kControls.bRespawn);
  ShowObject(m_objButtonAction, kControls.bAction);
  // Goes through the method rather than ShowObject, because the toast has to move with the
  // inventory.
  SetActiveBlockInventory(kControls.bInventory);
}

void Panel_HideSeekHUD::SetActiveBlockInventory(bool bActive) {
  Panel_VoxelWorldHUD::SetActiveBlockInventory(bActive);
  // An inventory that is switched on but empty takes no room, so the toast stays down.
  const bool rises = bActive && GetBlockInventory() && !GetBlockInventory()->IsEmpty();
  auto* toast = MMOToast::GetTransform() ? MMOToast::GetTransform()->get<engine::Anchor>() : nullptr;
  // The offset below is relative, so it may be applied only when the state changes: 10 becomes 90,
  // then 10 again, while a repeated call would push it to 170. The toast is tested first, so that
  // without one the flag doesn't claim a move that never happened.
  if (!toast || std::exchange(m_bToastRaised, rises) == rises) return;
  toast->setPixelOffset(toast->pixelOffset() + engine::Vec2(0, rises ? kToastRise : -kToastRise));
}

// --- the notice ---

void Panel_HideSeekHUD::SetNotice(std::string_view strText, float fSeconds) {
  // A wait left over from the former notice would wipe the new text too early.
  m_processNotice.Stop();
  if (m_labelNotice) m_labelNotice->setText(strText);
  // With 0 or less the text stays until the next notice.
  if (fSeconds > 0) m_processNotice.Start(*this, ProcessNotice(fSeconds));
}

engine::Routine Panel_HideSeekHUD::ProcessNotice(float fSeconds) {
  co_await engine::waitSeconds(fSeconds);
  if (m_labelNotice) m_labelNotice->setText({});
}

// --- buttons ---

void Panel_HideSeekHUD::SetActionButtonIcon(VoxelWorldGamePlayer::eTargetType eTarget, BlockVoxel_BlockType eBlock) {
  const bool catches = eTarget == VoxelWorldGamePlayer::eTargetType::Player;
  // One of three icons shows: a person as target means attack, whatever block is chosen. Otherwise
  // a chosen block means building, and Nothing means the shovel.
  const bool builds = !catches && eBlock != BlockVoxel_BlockType::Nothing;
  ShowObject(m_spriteActionAttack, catches);
  ShowObject(m_spriteActionShovel, !catches && !builds);
  if (!m_spriteActionCreate) return;
  m_spriteActionCreate->object().setActive(builds);
  // The sprite is changed just while building, as Nothing has no block to show.
  if (builds) m_spriteActionCreate->setSprite(GetBlockIconName(eBlock));
}

void Panel_HideSeekHUD::OnChangeCameraZoom(bool bMaxZoom) { ShowObject(m_objCameraZoomCheck, bMaxZoom); }

void Panel_HideSeekHUD::OnButtonShowResult() {
  ClientFront::current().PlayUISound(eUISound::PopupOpen);
  m_kResult->object().setActive(true);
  // The panel and this button take turns: the button is there just to bring a hidden result back.
  ShowObject(m_objButtonShowResult, false);
}

void Panel_HideSeekHUD::OnButtonHideResult() {
  ClientFront::current().PlayUISound(eUISound::PopupClose);
  m_kResult->object().setActive(false);
  // Without the button the player couldn't open the result again.
  ShowObject(m_objButtonShowResult, true);
}

}  // namespace client
