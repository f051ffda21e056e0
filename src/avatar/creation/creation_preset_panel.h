/*
 * Offers preset avatars, a random one, a cloth preview and the way on to customizing. The panel
 * does not record the choice: clicks go straight to the event handler, which Initialize must set
 * before one arrives. AddPreset and ShowChosen are inner steps of Initialize.
 */
#pragma once

#include <span>

#include "avatar/creation/creation_events.h"
#include "engine/scene/component.h"

namespace engine {
class Description;
class Label;
class Toggle;
}  // namespace engine

namespace client {

// The ready-made avatars, and outfits to see them in.
class MMOCharacterCreationPresetPanel : public engine::Component {
 public:
  // The IDs are copied out, so the span need not outlive the call.
  void Initialize(IMMOCharacterCreationUIEventHandler* kEventHandler, std::span<const std::int32_t> arrPresetID,
                  int iSelectedID, bool bShowRealID);

  void OnClickRandom() { m_kEventHandler->OnRandomizePreset(); }
  void OnClickCustomizing() { m_kEventHandler->OnSetPage(eMMOCharacterCreationUIPage::Customizing); }
  void OnClothPreviewValueChanged();
  void OnClickClothPreview(int iClothPresetID) { m_kEventHandler->OnClothPreview(iClothPresetID); }

  static void describe(engine::Description& d);
  void onCreate() override;

 private:
  // iNumber picks the thumbnail; iShownNumber is what the name says and may be the real ID.
  void AddPreset(int iPresetID, int iNumber, int iShownNumber, bool bSelected);
  void ShowChosen();  // scrolls there

  IMMOCharacterCreationUIEventHandler* m_kEventHandler = nullptr;
  engine::Ref<engine::SceneObject> m_kGrid;
  int m_iToggleGroup = 0;
  engine::Ref<engine::Toggle> m_kClothPreviewToggle;
  engine::Ref<engine::SceneObject> m_kClothPreviewGroup;
  engine::Ref<engine::Label> m_kRandomText;
};

}  // namespace client
