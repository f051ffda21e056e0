#pragma once

#include <cstdint>

#include "records/mmo_user_custom_data.h"

namespace client {

enum class eMMOCharacterCreationUIPage : std::int32_t { Preset, Customizing };

// What the creation panels tell the scene that owns them.
class IMMOCharacterCreationUIEventHandler {
 public:
  virtual ~IMMOCharacterCreationUIEventHandler() = default;
  virtual void OnSetPage(eMMOCharacterCreationUIPage ePage) = 0;
  virtual void OnPresetSelected(int iPresetID) = 0;
  virtual void OnRandomizePreset() = 0;
  virtual void OnClothPreview(int iClothPresetID) = 0;
  virtual void OnCustomUndo() = 0;
  virtual void OnCustomRedo() = 0;
  virtual void OnCustomReset() = 0;
  virtual void OnCustomSave() = 0;
  virtual void OnCustomLoad() = 0;
  virtual void OnCreate() = 0;
};

// What the customising view tells its owner, and the record that it shows.
class IMMOCharacterCustomUIEventHandler {
 public:
  virtual ~IMMOCharacterCustomUIEventHandler() = default;
  virtual void OnBodyChanged(int iIndex, std::uint8_t byValue) = 0;
  virtual void OnFaceChanged(int iIndex, std::uint8_t byValue) = 0;
  virtual void OnSkinColorChanged(int iIndex, const MMOColorData& kColorData) = 0;
  virtual void OnClothSelected(int iClothID, bool bSelected, bool bRevertToOriginalColor) = 0;
  virtual void OnClothColorChanged(eMMOClothPart ePartType, int iColorIndex, const MMOColorData& kColorData) = 0;
  virtual void OnCustomBackup() = 0;  // a change is complete: worth a step of the history
  virtual const MMOUserCustomData* GetUserCustomData() const = 0;
};

}  // namespace client
