#pragma once

#include <vector>

#include "net/web/recv_mmo_pet_data.h"
#include "ui/windows/window_base.h"

namespace engine {
class Animator;
class Label;
class SpriteWidget;
class Tween;
class TweenPlayer;
}  // namespace engine

namespace client {

class TreasureBoxItem;

// A pet brings a gift: the box opens, and there it is.
class Panel_PetReward : public WindowBase {
 public:
  static void describe(engine::Description& d);

  void OpenPetReward(MMOPetObjectPtr kPetObject, CommonCallBackInt funcOnClose);
  void OpenWindow(const WindowArguments& kArguments) override {
    OpenPetReward(kArguments.kPet, kArguments.funcCloseResult);
  }
  void OnClosePetReward();
  void OnCloseWindow() override { OnClosePetReward(); }
  void OnButtonClose() override;  // first shows all at once

  void OnFinishPlayResult();
  void OnFinishPetPosTween();
  void SetUIString();

 private:
  void Init();
  engine::Routine ProcessResult();

  engine::Ref<TreasureBoxItem> m_kBoxItem;
  engine::Ref<engine::SceneObject> m_kPetPos;
  engine::Ref<engine::Animator> m_kPet;
  engine::Ref<engine::TweenPlayer> m_playResult;
  std::vector<engine::Ref<engine::Tween>> m_listTweenerResult;
  engine::Ref<engine::SceneObject> m_objGroupRewardItem, m_objGroupRewardCoin;
  engine::Ref<engine::SpriteWidget> m_spriteRewardItem;
  engine::Ref<engine::Label> m_labelRewardItemName, m_labelRewardItemCount, m_labelRewardCoinCount;
  MMOPetObjectPtr m_kPetObject;
  CommonCallBackInt m_funcOnClose;  // 1: a thing, 2: coins
  engine::RoutineHandle m_processResult;
  bool m_bPlayResult = false;
  bool m_bFinish = false;
  bool m_bInit = false;
};

}  // namespace client
