#pragma once

#include <cstdint>

#include "engine/scene/component.h"
#include "foundation/time_helper.h"

namespace engine {
class Description;
class SpriteWidget;
}  // namespace engine

namespace client {

class MMOActorPlayer;
struct Data_Item;
enum class eMMOFishingState : std::int32_t;

// The large buttons below the thumb: jump, a picture, fishing where there are fish, and the toy in the hand.
class MMOActionButton : public engine::Component {
 public:
  static void describe(engine::Description& d);

  void OnClickMMOActionButton();
  void OnClickSnapshot();
  void OnClickFishing();
  void OnClickFire();

  void onCreate() override;
  void onEnable() override;
  void onDisable() override;
  void onDestroy() override;

 private:
  void OnLocalPlayerCreated(MMOActorPlayer& kPlayer);
  void OnEquipItem(std::int32_t iItemID);
  void OnFishingState(eMMOFishingState eState);
  void ShowFire();

  engine::Ref<engine::SceneObject> m_kFishingButton, m_kFireButton;
  engine::Ref<engine::SpriteWidget> m_kFireIcon;
  TimeHelper m_kTimer{true};                // since the last shot
  const Data_Item* m_kEquipItem = nullptr;  // a toy that shoots, or none
  int m_iFishingState = 0, m_iPlayerCreated = 0;
};

}  // namespace client
