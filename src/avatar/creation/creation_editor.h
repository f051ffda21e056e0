#pragma once

#include <optional>

#include "avatar/creation/creation_events.h"
#include "avatar/creation/custom_history.h"
#include "engine/scene/component.h"

namespace engine {
class Description;
}

namespace client {

class MMOCharacterCreationCustomPanel;
class MMOCharacterCreationMainMenuPanel;
class MMOCharacterCreationPresetPanel;
class MMOCustomActor;
struct MMOCharacterCreationTable;

// Answers the creation panels: changes the previewed avatar and keeps the history of its making.
class CreationEditor : public engine::Component,
                       public IMMOCharacterCreationUIEventHandler,
                       public IMMOCharacterCustomUIEventHandler {
 public:
  static constexpr int DEFAULT_USER_PRESET_ID = 1;

  void OnSetPage(eMMOCharacterCreationUIPage ePage) override;
  void OnPresetSelected(int iPresetID) override;
  void OnRandomizePreset() override;
  void OnClothPreview(int iClothPresetID) override;
  void OnCustomUndo() override;
  void OnCustomRedo() override;
  void OnCustomReset() override;
  void OnCustomSave() override;
  void OnCustomLoad() override;

  void OnBodyChanged(int iIndex, std::uint8_t byValue) override;
  void OnFaceChanged(int iIndex, std::uint8_t byValue) override;
  void OnSkinColorChanged(int iIndex, const MMOColorData& kColorData) override;
  void OnClothSelected(int iFashionID, bool bSelected, bool bRevertToOriginalColor) override;
  void OnClothColorChanged(eMMOClothPart ePartType, int iColorIndex, const MMOColorData& kColorData) override;
  void OnCustomBackup() override;
  const MMOUserCustomData* GetUserCustomData() const override { return m_kHistory.Current(); }

  static void describe(engine::Description& d);

 protected:
  // Shows the avatar and the first page, on which the panel switches the chosen preset on.
  void StartEditing(int iPresetID);
  virtual const MMOCharacterCreationTable& GetTable() const;
  // Whether another preset comes in the clothes of the one before.
  virtual bool KeepsClothes() const { return true; }
  virtual void Randomize(MMOUserCustomData& kRecord) const;
  virtual void SetUIButtons();

  engine::Ref<MMOCustomActor> m_kActor;
  engine::Ref<MMOCharacterCreationMainMenuPanel> m_kMainMenuPanel;

 private:
  void ApplyStep(const MMOUserCustomData& kRecord);  // to the avatar, as a new step of the history
  void ShowCurrent();                                // after a move in the history
  void RefreshDetail();

  engine::Ref<MMOCharacterCreationPresetPanel> m_kPresetPanel;
  engine::Ref<MMOCharacterCreationCustomPanel> m_kCustomPanel;
  CustomHistory m_kHistory;
  MMOUserCustomData m_kCurrentPresetData;  // what a reset returns to
  std::optional<MMOUserCustomData> m_kSavedCustomData;
  int m_iCurrentPresetID = DEFAULT_USER_PRESET_ID;
};

}  // namespace client
