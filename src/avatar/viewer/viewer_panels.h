/*
 * Lets a user choose categories, body and face values, clothes, items, colours and animations,
 * with one component for each kind of choice. The panels are not handed an avatar: data enters
 * through Initialize and choices leave through the std::function objects passed there, so the
 * caller decides what a choice changes. The colour panel is nested: it refers to a selector, which
 * refers to a picker, and the selector reports a bare pair while the panel reports the pair with
 * its entry number.
 */
#pragma once

#include <functional>
#include <span>
#include <string>
#include <vector>

#include "avatar/viewer/viewer_category.h"
#include "engine/scene/component.h"
#include "records/mmo_resource_rows.h"

namespace engine {
// Only named here, since the Refs and references below need no full type; a source file that calls
// into these must include their headers.
class Button;
class Description;
class PopupList;
class Slider;
class Toggle;
}  // namespace engine

// The panels of the first character viewer. Each fills its list from a template and tells what was chosen.
namespace client {

class MMOCharacterViewerColorPickerUI;

class MMOCharacterViewerCategoryUI : public engine::Component {
 public:
  void Initialize(std::function<void(eMMOCharacterViewerClothCategory)> onCategory,
                  std::function<void(bool)> onCombine);
  static void describe(engine::Description& d);

 private:
  engine::Ref<engine::SceneObject> m_kGrid;
};

// The values arrive as a mutable span, which owns nothing, so the caller's bytes must stay in
// place for as long as the panel may write to them. Rows are set as floats in SetAll but reported
// as bytes, 0 to 255.
class MMOCharacterViewerBodyUI : public engine::Component {
 public:
  // Reset writes into the values themselves.
  void Initialize(bool bFace, std::span<std::uint8_t> arrValue, std::function<void(int, std::uint8_t)> onChanged);
  static void describe(engine::Description& d);

 private:
  void SetAll(const std::function<float(std::size_t iRow)>& funcValue);

  engine::Ref<engine::SceneObject> m_kGrid;
  engine::Ref<engine::Button> m_kResetButton, m_kRandomButton, m_kPresetButton;
  std::vector<engine::Ref<engine::Slider>> m_listSlider;
};

class MMOCharacterViewerClothUI : public engine::Component {
 public:
  struct Worn {
    std::int32_t iClothID = 0;
    std::int32_t iColorIndex = 0;
  };
  using OnSelected = std::function<void(int iClothID, bool bSelected, int iColorIndex, bool bRevertToOriginalColor)>;

  // OnSelected mixes two ints with two bools, which convert into each other silently, so swapped
  // arguments still compile: keep the order cloth, selected, colour index, revert.
  void Initialize(const std::vector<std::int32_t>& listClothID, const std::vector<Worn>& listWorn,
                  OnSelected onSelected);
  static void describe(engine::Description& d);

 private:
  engine::Ref<engine::SceneObject> m_kGrid;
  engine::Ref<engine::Toggle> m_kRevertColorToggle;
};

class MMOCharacterViewerItemUI : public engine::Component {
 public:
  // The rows are borrowed through raw pointers and must outlive their use by the panel.
  void Initialize(const std::vector<const MMOItemData*>& listItem, const std::vector<std::int32_t>& listWorn,
                  std::function<void(int iItemID, bool bSelected)> onSelected);
  static void describe(engine::Description& d);

 private:
  engine::Ref<engine::SceneObject> m_kGrid;
};

// Palette and picker for one half of a pair.
class MMOCharacterViewerColorSelectorUI : public engine::Component {
 public:
  using OnPair = std::function<void(const MMOColorData&)>;
  void Initialize(eMMOColorPaletteType2 ePalette, const MMOColorData& kColorData, bool bBaseColor, OnPair onSelected);
  static void describe(engine::Description& d);

 private:
  void ShowPicker(const MMOColorData& kColorData);

  engine::Ref<engine::SceneObject> m_kPaletteGrid;
  engine::Ref<MMOCharacterViewerColorPickerUI> m_kColorPicker;
  // Held by value, so an edit here doesn't touch the caller's pair; the caller learns of it
  // through m_onSelected.
  MMOColorData m_kColorData;
  bool m_bBaseColor = true;
  OnPair m_onSelected;
};

class MMOCharacterViewerColorUI : public engine::Component {
 public:
  struct Entry {
    MMOColorData kColorData;
    eMMOColorPaletteType2 ePalette{};
  };
  // Asked at a reset: what the colours are to return to.
  using GetColors = std::function<std::vector<MMOColorData>()>;
  // The entries are taken by value and become the panel's own. The colours from getColors carry no
  // entry numbers, so only their position can tie them to the entries.
  void Initialize(std::vector<Entry> listEntry, GetColors getColors,
                  std::function<void(int, const MMOColorData&)> onChanged);
  void OnSelectColor(int iEntry, bool bBaseColor);
  static void describe(engine::Description& d);

 private:
  void Change(int iEntry, const MMOColorData& kColorData);

  engine::Ref<engine::SceneObject> m_kGrid;
  engine::Ref<engine::Button> m_kResetButton, m_kRandomButton;
  engine::Ref<MMOCharacterViewerColorSelectorUI> colorSelector;
  std::vector<Entry> m_listEntry;
  std::function<void(int, const MMOColorData&)> m_onColorChanged;
};

class MMOCharacterViewerAnimationUI : public engine::Component {
 public:
  // The span doesn't own the names, and iFirst as well as the reported int are plain numbers
  // without a range check by type.
  void Initialize(std::span<const char* const> arrName, int iFirst, std::function<void(int)> onChanged);
  static void describe(engine::Description& d);
  void onCreate() override;

 private:
  void Step(int iStep);

  engine::Ref<engine::PopupList> m_kDropdown;
  engine::Ref<engine::Button> m_kPreviousButton, m_kNextButton;
};

}  // namespace client
