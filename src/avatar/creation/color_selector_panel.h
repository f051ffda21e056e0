#pragma once

#include <functional>

#include "engine/scene/component.h"
#include "records/mmo_resource_rows.h"

namespace engine {
class Button;
class Description;
class Label;
class Toggle;
}  // namespace engine

namespace client {

class MMOCharacterViewerColorPickerUI;

// Edits one pair of colours, from a palette or freely.
class MMOCharacterCreationColorSelectorPanel : public engine::Component {
 public:
  enum class eColorTab : std::int32_t { Preset, Detail };
  using OnPairChanged = std::function<void(const MMOColorData& kColorData, bool bComplete)>;

  // The owner is asked again when its buttons are rebuilt while this is open.
  void Initialize(eMMOColorPaletteType2 ePalette, const MMOColorData& kColorData, const engine::Component* kOwner,
                  bool bResetTab, OnPairChanged onColorChanged);
  void ClosePanel();
  bool IsOpenFor(const engine::Component* kOwner) const;

  static void describe(engine::Description& d);
  void onCreate() override;

 private:
  void OnTabSelected(eColorTab eTab);
  void OnColorChanged(const MMOColorData& kColorData, bool bComplete);
  void FillPalette(eMMOColorPaletteType2 ePalette);
  void ShowPair();

  engine::Ref<engine::Toggle> m_arrTabItem[2];
  engine::Ref<engine::SceneObject> m_kColorPalette, m_kColorPicker;
  engine::Ref<MMOCharacterViewerColorPickerUI> m_arrColorPicker[2];  // base, shadow
  engine::Ref<engine::Button> m_kRandomButton, m_kCloseButton;
  engine::Ref<engine::Label> m_kRandomText;
  eMMOColorPaletteType2 m_ePalette{};
  MMOColorData m_kColorData;
  OnPairChanged m_onColorChanged;
  engine::Ref<const engine::Component> m_kOwner;
};

}  // namespace client
