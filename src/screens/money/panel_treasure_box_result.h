#pragma once

#include "engine/scene/routine.h"
#include "ui/windows/window_base.h"

namespace engine {
class Label;
class SpriteWidget;
class TweenPlayer;
}  // namespace engine

namespace client {

class TreasureBoxItem;

// Opens a box and shows what was in it.
class Panel_TreasureBoxResult : public WindowBase {
 public:
  void OpenWindow(const WindowArguments& kArguments) override;  // lID: item, below 1 coins; iCount, kSubject: the box
  void OnCloseWindow() override;
  void OnButtonClose() override;  // the first press only skips the opening

  static void describe(engine::Description& d);

 private:
  void PlaceBox();
  engine::Routine ProcessResult();
  void ShowReward();

  engine::Ref<TreasureBoxItem> m_kBoxItem, m_kWorldBoxItem;
  engine::Ref<engine::TweenPlayer> m_playResult;
  engine::Ref<engine::SceneObject> m_kBoxPlace, m_objGroupRewardItem, m_objGroupRewardCoin;
  engine::Ref<engine::SpriteWidget> m_spriteRewardItem;
  engine::Ref<engine::Label> m_labelResult, m_labelRewardItemName, m_labelRewardItemCount, m_labelRewardCoinCount;
  std::int64_t m_lRewardItemID = 0;
  CommonCallBackInt m_funcOnClose;
  engine::RoutineHandle m_processResult;
  bool m_bPlayResult = false;  // the reward shows
  bool m_bFinish = false;
};

}  // namespace client
