#pragma once

#include <optional>

#include "avatar/creation/avatar_editor.h"
#include "engine/scene/component.h"

namespace engine {
class Description;
}

namespace client {

class MMOCharacterCreationCustomPanel;
class MMOCharacterCreationMainMenuPanel;
class MMOCharacterCreationPresetPanel;
class MMOCharacterViewerCameraController;
class MMOCustomActor;
struct MMOCharacterCreationTable;

// Answers the creation panels: changes the previewed avatar and keeps the history of its making.
class CreationEditor : public engine::Component, public IMMOCharacterCreationUIEventHandler, public AvatarEditor {
 public:
  static constexpr int DEFAULT_USER_PRESET_ID = 1;

  void OnSetPage(eMMOCharacterCreationUIPage ePage) override;
  void OnPresetSelected(int iPresetID) override;
  void OnRandomizePreset() override;
  void OnClothPreview(int iClothPresetID) override;
  void OnCustomUndo() override { Undo(); }
  void OnCustomRedo() override { Redo(); }
  void OnCustomReset() override;
  void OnCustomSave() override;
  void OnCustomLoad() override;

  static void describe(engine::Description& d);
  static constexpr int kLateOrder = 10;  // the avatar stands as it will be seen; the camera moves afterwards
  void onLate() override;

 protected:
  // Shows the avatar and the first page, on which the panel switches the chosen preset on.
  void StartEditing(int iPresetID);
  virtual const MMOCharacterCreationTable& GetTable() const;
  // Whether another preset comes in the clothes of the one before.
  virtual bool KeepsClothes() const { return true; }
  virtual void Randomize(MMOUserCustomData& kRecord) const;
  void SetUIButtons() override;

  engine::Ref<MMOCustomActor> m_kActor;
  engine::Ref<MMOCharacterCreationMainMenuPanel> m_kMainMenuPanel;

 private:
  MMOCustomActor* GetEdited() const override { return m_kActor.get(); }
  void RefreshDetail() override;

  engine::Ref<MMOCharacterViewerCameraController> m_kCamera;
  engine::Ref<MMOCharacterCreationPresetPanel> m_kPresetPanel;
  engine::Ref<MMOCharacterCreationCustomPanel> m_kCustomPanel;
  MMOUserCustomData m_kCurrentPresetData;  // what a reset returns to
  std::optional<MMOUserCustomData> m_kSavedCustomData;
  int m_iCurrentPresetID = DEFAULT_USER_PRESET_ID;
};

}  // namespace client
