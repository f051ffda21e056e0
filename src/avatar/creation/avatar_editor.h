#pragma once

#include "avatar/creation/creation_events.h"
#include "avatar/creation/custom_history.h"

namespace client {

class MMOCustomActor;

// Does to an avatar what the customising view says, and keeps the steps of its making.
class AvatarEditor : public IMMOCharacterCustomUIEventHandler {
 public:
  void OnBodyChanged(int iIndex, std::uint8_t byValue) override;
  void OnFaceChanged(int iIndex, std::uint8_t byValue) override;
  void OnSkinColorChanged(int iIndex, const MMOColorData& kColorData) override;
  void OnClothSelected(int iFashionID, bool bSelected, bool bRevertToOriginalColor) override;
  void OnClothColorChanged(eMMOClothPart ePartType, int iColorIndex, const MMOColorData& kColorData) override;
  void OnCustomBackup() override;
  const MMOUserCustomData* GetUserCustomData() const override { return m_kHistory.Current(); }

 protected:
  virtual MMOCustomActor* GetEdited() const = 0;  // none before there is one
  virtual void RefreshDetail() = 0;               // the view shows other values than before
  virtual void SetUIButtons() = 0;

  void Undo();
  void Redo();
  void ApplyStep(const MMOUserCustomData& kRecord);  // to the avatar, as a new step

  CustomHistory m_kHistory;

 private:
  void ShowCurrent();
};

}  // namespace client
