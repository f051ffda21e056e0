#pragma once

#include <cstdint>

#include "engine/scene/component.h"
#include "ui/panel_base.h"

namespace engine {
class ClipPlayer;
}

namespace client {

// A wardrobe door with a screen behind it. The stick rests while it is open.
class MMOPropOpenPanel : public engine::Component {
 public:
  static void describe(engine::Description& d);
  void OpenPanel();
  void onCreate() override;

 private:
  void PlayOpenDoor();
  void PlayCloseDoor();
  engine::Routine ProcessOpenPanel();
  engine::Routine ProcessCloseDoor();

  ePanelType m_ePanelType = ePanelType::Panel_None;
  engine::Ref<engine::ClipPlayer> m_kAnimation;
  bool m_bOpen = false;
};

// What buttons of the scene open.
class MMOPropOpenPopup : public engine::Component {
 public:
  static void describe(engine::Description& d);

  void OpenInventory();
  void OpenPetInventory();
  void OpenItemShop(std::int32_t iItemShopType);
  void OpenPetShop();
  void OpenWorkbook(std::int32_t iGrade);  // 0: the choice of a grade
  void OpenMMOFeed();
  void OpenFishingInfo(std::int32_t iArea);
  void OpenWaterTank();

 private:
  template <std::int32_t kType>
  void OpenShopOf() {
    OpenItemShop(kType);
  }
  template <std::int32_t kGrade>
  void OpenGrade() {
    OpenWorkbook(kGrade);
  }
};

}  // namespace client
