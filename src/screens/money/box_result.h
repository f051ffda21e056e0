#pragma once

#include <string>

#include "engine/scene/routine.h"
#include "ui/windows/window_base.h"

namespace engine {
class Label;
class SpriteWidget;
class TweenPlayer;
}  // namespace engine

namespace client {

class TreasureBoxItem;

// A box opens, and there is what was in it: a thing, or coins.
class BoxResult : public WindowBase {
 public:
  void OnCloseWindow() override;
  void OnButtonClose() override;  // the first press only skips the opening

  static void describe(engine::Description& d);

 protected:
  void PlaceBox(const char* strBox);
  void SetReward(std::int64_t lItemID, std::int32_t iCount, const std::string& strTitle);  // coins below 1
  void OpenBox(float fDelay, CommonCallBackInt funcOnClose);
  // There may be a box in the world that opens, too.
  engine::Ref<TreasureBoxItem> m_kBoxItem, m_kWorldBoxItem;
  engine::Ref<engine::SceneObject> m_kBoxPlace;

 private:
  engine::Routine ProcessResult(float fDelay);
  void ShowReward();

  engine::Ref<engine::TweenPlayer> m_playResult;
  engine::Ref<engine::SceneObject> m_objGroupRewardItem, m_objGroupRewardCoin;
  engine::Ref<engine::SpriteWidget> m_spriteRewardItem;
  engine::Ref<engine::Label> m_labelResult, m_labelRewardItemName, m_labelRewardItemCount, m_labelRewardCoinCount;
  std::int64_t m_lRewardItemID = 0;
  CommonCallBackInt m_funcOnClose;  // hears what it was
  engine::RoutineHandle m_processResult;
  bool m_bPlayResult = false;  // the reward shows
  bool m_bFinish = false;
};

}  // namespace client
