#pragma once

#include <array>
#include <cstdint>

#include "ui/windows/window_base.h"
#include "village/common/actor_values.h"

namespace engine {
class SpriteWidget;
class TweenPlayer;
}  // namespace engine

namespace client {

class MMOActorPet;

// What the player can do with his pet, as a ring around it.
class Panel_PetAction : public WindowBase {
 public:
  static constexpr int kLateOrder = 400;  // when the pet has moved and the camera has followed
  static void describe(engine::Description& d);

  void OpenWindow(const WindowArguments& kArguments) override;  // kSubject: the pet
  void OnCloseWindow() override;
  bool LeavesByItself() const override { return true; }
  bool IsClosing() const override { return m_bIsClosing; }
  void OnButtonAction(std::int32_t iPetAction);  // an eMMOActorPetAction

  void onCreate() override;
  void onLate() override;
  void onDestroy() override;

 private:
  void UpdateSprites();
  void UpdatePosition();
  void OnPetAniStateChanged(eMMOActorAnimationState eState, eMMOActorAnimationState ePrevState);

  engine::Ref<engine::TweenPlayer> m_kPlayTween;
  std::array<engine::Ref<engine::SpriteWidget>, 4> m_arrIconSprite;  // sit, feed, lie, stroke
  engine::Ref<MMOActorPet> m_kPetActor;                              // stays when the ring closes: the meal goes on
  bool m_bIsClosing = false;
  double m_fOpenTime = 0;  // real seconds
  int m_iListener = 0;
};

}  // namespace client
