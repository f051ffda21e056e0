/*
 * Declares the panel that closes a match. OpenResult takes the outcome and the players' results
 * together with a callback, which is kept until OnButtonOK hands control back. Between the two,
 * the opening animation reports its end through OnFinishAnimation.
 */
#pragma once

#include <cstdint>
#include <string_view>
#include <vector>

#include "engine/scene/component.h"
#include "foundation/callbacks.h"
#include "games/hideseek/hide_seek_types.h"
#include "games/hideseek/hide_seek_ui_user_info_item.h"

namespace engine {
class ClipPlayer;
class Grid;
}  // namespace engine

namespace client {

// How a match has ended, and what everybody gets.
class Panel_HideSeekResult : public engine::Component {
 public:
  static void describe(engine::Description& d);

  void SetUIString();
  void OpenResult(eHideSeekResult eResult, std::string_view strResult, const std::vector<HideSeekResultData>& listData,
                  CommonCallBack funcOnClose);
  void OnFinishAnimation();  // the opening animation has ended
  void OnButtonOK();

  void onCreate() override;

 private:
  void ShowPlayers(eHideSeekResult eResult, const std::vector<HideSeekResultData>& listData);
  engine::Routine ProcessBanner();

  engine::Ref<engine::SceneObject> m_objUserWinResource, m_objUserLoseResource;
  engine::Ref<engine::ClipPlayer> m_kAnimation;
  engine::Ref<engine::Label> m_labelResult, m_labelCoinCaption, m_labelButton;
  engine::Ref<engine::Grid> m_gridUserItem;
  // Collected once in onCreate; the place in this list pairs a row with its player's result.
  std::vector<engine::Ref<HideSeekUIUserInfoItem>> m_listUserItem;
  std::vector<HideSeekUIUserInfoItem::eOutcome> m_listOutcome;  // one for each player that is shown
  engine::Ref<engine::SceneObject> m_objMine;
  engine::Ref<TweenCount> m_tweenCoin;
  // Moved in by OpenResult and emptied when the panel closes, so one opening leads to at most one
  // call.
  CommonCallBack m_funcOnClose;
};

}  // namespace client
