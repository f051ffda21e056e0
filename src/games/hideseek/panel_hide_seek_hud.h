/*
 * Declares the screen shown during a hide and seek match, built on the voxel world's HUD. Callers
 * reach its timer, user info, range indicator and result panel through it, and tell it which
 * controls are usable, what notice to show and what the action button stands for. A notice runs as
 * a routine held in m_processNotice, so its time passes without blocking the caller.
 */
#pragma once

#include <string_view>

#include "foundation/one_routine.h"
#include "games/voxel/actors/voxel_world_game_player.h"
#include "games/voxel/match/panel_voxel_world_hud.h"

namespace engine {
class SpriteWidget;
}

namespace client {

class HideSeekUIRangeIndicator;
class HideSeekUITimer;
class HideSeekUIUserInfo;
class Panel_HideSeekResult;

// The screen of a match.
class Panel_HideSeekHUD : public Panel_VoxelWorldHUD {
 public:
  // What of it can be used at the moment.
  struct Controls {
    // Everything starts out unusable, so a caller sets just what it allows and the rest is off.
    bool bHome = false, bRespawn = false, bInventory = false, bAction = false;
  };
  static void describe(engine::Description& d);

  // These getters dereference their references directly, so the children must be bound before the
  // first call.
  HideSeekUITimer& GetTimer() const { return *m_kTimer; }
  HideSeekUIUserInfo& GetUserInfo() const { return *m_kUserInfo; }
  HideSeekUIRangeIndicator& GetRangeIndicator() const { return *m_kRangeIndicator; }
  Panel_HideSeekResult& GetResult() const { return *m_kResult; }

  void SetControls(const Controls& kControls);
  void SetNotice(std::string_view strText, float fSeconds);  // 0: until the next one
  void SetActionButtonIcon(VoxelWorldGamePlayer::eTargetType eTarget, BlockVoxel_BlockType eBlock);
  void OnChangeCameraZoom(bool bMaxZoom);
  void SetActiveBlockInventory(bool bActive) override;

  void OnButtonShowResult();
  void OnButtonHideResult();

 private:
  engine::Routine ProcessNotice(float fSeconds);

  engine::Ref<HideSeekUITimer> m_kTimer;
  engine::Ref<HideSeekUIUserInfo> m_kUserInfo;
  engine::Ref<HideSeekUIRangeIndicator> m_kRangeIndicator;
  engine::Ref<Panel_HideSeekResult> m_kResult;
  engine::Ref<engine::Label> m_labelNotice;
  engine::Ref<engine::SceneObject> m_objButtonHome, m_objButtonRespawn, m_objButtonShowResult, m_objButtonAction;
  engine::Ref<engine::SceneObject> m_spriteActionShovel, m_spriteActionAttack;
  engine::Ref<engine::SpriteWidget> m_spriteActionCreate;
  engine::Ref<engine::SceneObject> m_objCameraZoomCheck;
  OneRoutine m_processNotice;
  bool m_bToastRaised = false;
};

}  // namespace client
