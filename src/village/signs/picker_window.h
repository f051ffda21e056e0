#pragma once

#include "engine/scene/description.h"
#include "engine/scene/routine.h"
#include "engine/ui/toggle.h"
#include "engine/ui/tween_player.h"
#include "foundation/time_helper.h"

namespace client {

// What all pickers of the village have in common: a list that slides open, lets something be chosen once a second and
// closes by itself. Part of a component.
class PickerWindow {
 public:
  inline static float ms_fAutoCloseTime = 3;  // seconds after the last choice; 0: at each choice

  // Unless forced, only where it changes something. What makes room for it plays the other way.
  void ActiveBox(bool bShow, bool bForce, bool bPlayReverseActiveTarget);
  bool IsActive() const { return m_bActive; }
  void OnButtonClose() { ActiveBox(false, false, true); }

 protected:
  ~PickerWindow() = default;

  template <class T>
  static void DescribePicker(engine::Description& d) {
    using Button = engine::Ref<engine::Toggle> T::*;
    using Target = engine::Ref<engine::TweenPlayer> T::*;
    d.field("m_toggleActiveButton", static_cast<Button>(&PickerWindow::m_toggleActiveButton));
    d.field("m_playReverseActiveTarget", static_cast<Target>(&PickerWindow::m_playReverseActiveTarget));
    d.operation("OnButtonClose", static_cast<void (T::*)()>(&PickerWindow::OnButtonClose));
  }

  void Create(engine::SceneObject& kObject);
  engine::Routine Fill();
  virtual void CreateItems(engine::SceneObject& kGrid) = 0;
  void Process(float fDelta);

  void RestartCloseTimer();
  bool TakeTurn();  // false while the last choice is younger than a second

  // A copy of an item's template, with the item; none where there is no such template.
  template <class Item>
  static Item* CreateItem(const engine::Ref<engine::SceneObject>& kResource, engine::SceneObject& kParent,
                          std::int32_t iNumber) {
    engine::SceneObject* item = kResource ? Place(*kResource, kParent, iNumber) : nullptr;
    return item ? item->get<Item>() : nullptr;
  }

 private:
  static engine::SceneObject* Place(const engine::SceneObject& kResource, engine::SceneObject& kParent,
                                    std::int32_t iNumber);
  bool IsTouched() const;

  engine::Ref<engine::Toggle> m_toggleActiveButton;            // the button that opens it
  engine::Ref<engine::TweenPlayer> m_playReverseActiveTarget;  // what makes room for it
  engine::Ref<engine::TweenPlayer> m_playWindow;
  engine::Ref<engine::SceneObject> m_object;
  bool m_bActive = false;
  float m_fRemainTime = 0;  // until the next choice counts
  TimeHelper m_kCloseTimer{true};
  bool m_bCloseTimer = false;
};

}  // namespace client
