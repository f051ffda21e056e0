/*
 * Fills the viewer's panels with toggles, sliders and buttons and reports what the user does
 * through the callbacks given to each Initialize. The panels with a grid clear it, add their
 * controls and lay it out last; toggles and sliders get their first value silently, so that
 * filling a panel isn't taken for a choice. Grid items are made anew and have handlers added,
 * while fixed buttons and the dropdown remain and have theirs replaced. The colour panel works in
 * two steps: it opens the selector for one entry and passes on the pairs that come back.
 */
#include "avatar/viewer/viewer_panels.h"

#include <algorithm>
#include <map>

#include "avatar/creation/color_picker.h"
#include "avatar/creation/item_list.h"
#include "engine/core/find.h"
#include "engine/core/random.h"
#include "engine/scene/world.h"
#include "engine/ui/button.h"
#include "engine/ui/popup_list.h"
#include "engine/ui/progress_bar.h"
#include "engine/ui/toggle.h"
#include "engine/ui/widget.h"
#include "records/mmo_custom_utility.h"
#include "records/mmo_resource_table_manager.h"

namespace client {
namespace {

using engine::Notice;
using engine::Toggle;

// How opaque a category toggle is while Combine disables it.
constexpr float kOffAlpha = 0.4f;

// A labelled toggle that tells every change; none without a template.
Toggle* AddToggle(ItemList& list, const std::string& text, bool on, int group, bool allowsNone,
                  const std::function<void(bool)>& changed) {
  engine::SceneObject* item = list.Add();
  Toggle* toggle = item ? item->get<Toggle>() : nullptr;
  if (toggle == nullptr) return nullptr;
  ShowText(*item, "Text", text);
  // The handler is added after this, and it reads the value from the toggle when it runs, so one
  // handler serves both switching on and switching off.
  toggle->setValue(on, Notice::Silent);
  toggle->setAllowsNone(allowsNone);
  toggle->setGroup(group);
  toggle->onChanged.handlers.add([toggle, changed] { changed(toggle->value()); });
  return toggle;
}

// Buttons keep their object while a panel is filled again with another purpose.
void OnClick(const engine::Ref<engine::Button>& button, std::function<void()> clicked) {
  if (button) button->onClicked.handlers.set(std::move(clicked));
}

}  // namespace

// --- categories ---

void MMOCharacterViewerCategoryUI::describe(engine::Description& d) {
  d.child("Grid", &MMOCharacterViewerCategoryUI::m_kGrid);
}

void MMOCharacterViewerCategoryUI::Initialize(std::function<void(eMMOCharacterViewerClothCategory)> onCategory,
                                              std::function<void(bool)> onCombine) {
  ItemList list(m_kGrid.get());
  list.Clear();
  const int group = Toggle::newGroup();
  std::vector<engine::Ref<Toggle>> categories;
  // Starts at 1 to leave out None. The index is both the place of the label and the enum value: 5
  // is labelled Tattoo and reports Tattoo.
  for (std::size_t i = 1; i < kViewerCategoryNames.size(); ++i) {
    categories.emplace_back(AddToggle(list, kViewerCategoryNames[i], false, group, false, [onCategory, i](bool on) {
      // Choosing a category also switches the former one off, and that change is not passed on.
      if (on) onCategory(static_cast<eMMOCharacterViewerClothCategory>(i));
    }));
  }
  // A combined avatar can't be dressed.
  AddToggle(list, "Combine", false, 0, true, [onCombine, categories](bool on) {
    onCombine(on);
    for (const auto& category : categories) {
      // An entry is empty where no toggle could be made.
      if (!category) continue;
      category->setEnabled(!on);
      if (auto* item = category->object().get<engine::Widget>()) item->setAlpha(on ? kOffAlpha : 1);
    }
  });
  list.Layout();
}

// --- sliders ---

void MMOCharacterViewerBodyUI::describe(engine::Description& d) {
  using Self = MMOCharacterViewerBodyUI;
  d.child("Grid", &Self::m_kGrid).child("Grid_Button/Button_Reset", &Self::m_kResetButton);
  d.child("Grid_Button/Button_Random", &Self::m_kRandomButton);
  d.child("Grid_Button/Button_Preset", &Self::m_kPresetButton);
}

// The Reset handler keeps arrValue, so the storage behind it must live as long as the panel can be
// used with it.
void MMOCharacterViewerBodyUI::Initialize(bool bFace, std::span<std::uint8_t> arrValue,
                                          std::function<void(int, std::uint8_t)> onChanged) {
  const MMOResourceTableManager& tables = MMOResourceTableManager::Instance();
  const auto& rows = bFace ? tables.GetAllFaceCustomData() : tables.GetAllBodyCustomData();
  ItemList list(m_kGrid.get());
  list.Clear();
  m_listSlider.clear();
  for (const MMOBodyCustomData& row : rows) {
    // Row, value and slider share this index, which is the number of sliders made so far. The loop
    // therefore stops at the first row without a value or slider; passing over it would tie the
    // later rows to the wrong values.
    const std::size_t i = m_listSlider.size();
    engine::SceneObject* item = i < arrValue.size() ? list.Add() : nullptr;
    auto* slider = item ? item->find<engine::Slider>("Slider") : nullptr;
    if (slider == nullptr) break;
    ShowText(*item, "Text", row.name);
    slider->setValue(static_cast<float>(arrValue[i]) / 255, Notice::Silent);
    // A byte is shown as a fraction of 255 and rounded on the way back: 51 puts the slider at 0.2,
    // which reports 51 again.
    slider->onChanged.handlers.add([slider, i, onChanged] {
      onChanged(static_cast<int>(i), static_cast<std::uint8_t>(engine::roundToInt(slider->value() * 255)));
    });
    m_listSlider.emplace_back(slider);
  }
  list.Layout();
  OnClick(m_kResetButton, [this, arrValue] {
    // Reaches every value of the array, also those that got no slider, which SetAll can't reach.
    std::fill(arrValue.begin(), arrValue.end(), std::uint8_t{128});
    SetAll([](std::size_t) { return 0.5f; });
  });
  OnClick(m_kRandomButton, [this] { SetAll([](std::size_t) { return engine::Random::shared().unit(); }); });
  OnClick(m_kPresetButton, [this, bFace] {
    const MMOResourceTableManager& manager = MMOResourceTableManager::Instance();
    const MMOBodyPresetData& preset = bFace ? manager.GetRandomFacePresetData() : manager.GetRandomBodyPresetData();
    SetAll([&](std::size_t i) {
      // A preset may have fewer values than there are sliders; the rest keep their position.
      // SetAll asks only for sliders that still exist, so the one read here is there.
      return i < preset.values.size() ? static_cast<float>(preset.values[i]) / 255 : m_listSlider[i]->value();
    });
  });
}

// The values are not set silently, so each slider's own handler passes its value on. That is how
// Reset, Random and Preset get to the avatar.
void MMOCharacterViewerBodyUI::SetAll(const std::function<float(std::size_t iRow)>& funcValue) {
  for (std::size_t i = 0; i < m_listSlider.size(); ++i) {
    if (m_listSlider[i]) m_listSlider[i]->setValue(funcValue(i));
  }
}

// --- clothes ---

void MMOCharacterViewerClothUI::describe(engine::Description& d) {
  using Self = MMOCharacterViewerClothUI;
  d.child("Scroll View/Viewport/Grid", &Self::m_kGrid).child("Toggle_RevertColor", &Self::m_kRevertColorToggle);
}

// Makes one toggle for each colour set of a cloth. A cloth with three sets gets labels ending in
// _1 to _3, which report the indices 0 to 2; a cloth without sets gets no toggle.
void MMOCharacterViewerClothUI::Initialize(const std::vector<std::int32_t>& listClothID,
                                           const std::vector<Worn>& listWorn, OnSelected onSelected) {
  ItemList list(m_kGrid.get());
  list.Clear();
  std::map<eMMOClothPart, int> groups;
  for (const std::int32_t id : listClothID) {
    const MMOClothData* cloth = MMOResourceTableManager::Instance().FindClothData(id);
    if (cloth == nullptr) continue;
    int& group = groups[cloth->clothPartType];
    // The map gives a part it hasn't met the value 0, which here means that its group is still to
    // be made. Parts have separate groups, so that glasses and a mask can be on together.
    if (group == 0) group = Toggle::newGroup();
    for (int i = 0; i < static_cast<int>(cloth->defaultColors.size()); ++i) {
      // The colour set has to match as well as the ID, or all toggles of the worn cloth would
      // start switched on.
      const bool worn = std::any_of(listWorn.begin(), listWorn.end(),
                                    [&](const Worn& w) { return w.iClothID == id && w.iColorIndex == i; });
      // Base parts can't be left bare, so the chosen toggle of such a part can't be switched off,
      // only exchanged for another.
      AddToggle(list, cloth->name + "_" + std::to_string(i + 1), worn, group,
                !MMOCustomUtility::IsBasePart(cloth->clothPartType), [this, id, i, onSelected](bool on) {
                  // The revert choice is read at the moment of the change, and counts as off when
                  // the panel has no such toggle.
                  onSelected(id, on, i, m_kRevertColorToggle && m_kRevertColorToggle->value());
                });
    }
  }
  list.Layout();
}

// --- held things ---

void MMOCharacterViewerItemUI::describe(engine::Description& d) {
  d.child("Scroll View/Viewport/Grid", &MMOCharacterViewerItemUI::m_kGrid);
}

void MMOCharacterViewerItemUI::Initialize(const std::vector<const MMOItemData*>& listItem,
                                          const std::vector<std::int32_t>& listWorn,
                                          std::function<void(int iItemID, bool bSelected)> onSelected) {
  ItemList list(m_kGrid.get());
  list.Clear();
  std::map<eMMOAttachableBone, int> groups;
  for (const MMOItemData* item : listItem) {
    // One group for each bone: a new thing replaces the one on the same bone, and things on other
    // bones stay.
    int& group = groups[item->parentBone];
    if (group == 0) group = Toggle::newGroup();
    const bool worn = engine::contains(listWorn, item->id);
    AddToggle(list, item->name, worn, group, true, [id = item->id, onSelected](bool on) { onSelected(id, on); });
  }
  list.Layout();
}

// --- colours ---

void MMOCharacterViewerColorSelectorUI::describe(engine::Description& d) {
  using Self = MMOCharacterViewerColorSelectorUI;
  d.child("ColorPalette/Grid", &Self::m_kPaletteGrid).child("ColorPicker", &Self::m_kColorPicker);
}

void MMOCharacterViewerColorSelectorUI::Initialize(eMMOColorPaletteType2 ePalette, const MMOColorData& kColorData,
                                                   bool bBaseColor, OnPair onSelected) {
  object().setActive(true);
  // The side and the callback are stored before ShowPicker runs, since it picks the colour by that
  // side and its handler calls that callback.
  m_bBaseColor = bBaseColor;
  m_onSelected = std::move(onSelected);
  ItemList list(m_kPaletteGrid.get());
  list.Clear();
  const MMOColorPaletteData2* palette = MMOResourceTableManager::Instance().FindColorPaletteData2(ePalette);
  // An unknown palette leaves the grid empty, and the picker can still be used.
  for (const MMOColorData& pair : palette ? palette->colorData : std::vector<MMOColorData>()) {
    engine::SceneObject* item = list.Add();
    auto* button = item ? item->get<engine::Button>() : nullptr;
    if (button == nullptr) break;
    ShowColor(*item, "Image", pair.baseColor);
    ShowColor(*item, "Image_ShadowColor", pair.shadowColor);
    // A palette button replaces both colours of the pair, while the picker changes one. The picker
    // is moved to the new pair first, so that later picks start from it.
    button->onClicked.handlers.add([this, pair] {
      ShowPicker(pair);
      m_onSelected(pair);
    });
  }
  list.Layout();
  ShowPicker(kColorData);
}

void MMOCharacterViewerColorSelectorUI::ShowPicker(const MMOColorData& kColorData) {
  m_kColorData = kColorData;
  if (!m_kColorPicker) return;
  // Only one side of the kept pair is replaced and the whole pair is reported. With the base side
  // open on a red base and a brown shadow, picking blue reports blue and brown.
  m_kColorPicker->onColorChanged = [this](const engine::Color& color, bool) {
    (m_bBaseColor ? m_kColorData.baseColor : m_kColorData.shadowColor) = color;
    m_onSelected(m_kColorData);
  };
  m_kColorPicker->color = m_bBaseColor ? kColorData.baseColor : kColorData.shadowColor;
  m_kColorPicker->SetPos();
  m_kColorPicker->SetColor();
}

void MMOCharacterViewerColorUI::describe(engine::Description& d) {
  using Self = MMOCharacterViewerColorUI;
  d.child("Grid", &Self::m_kGrid).field("colorSelector", &Self::colorSelector);
  d.child("Grid_Button/Button_Reset", &Self::m_kResetButton);
  d.child("Grid_Button/Button_Random", &Self::m_kRandomButton);
}

void MMOCharacterViewerColorUI::Initialize(std::vector<Entry> listEntry, GetColors getColors,
                                           std::function<void(int, const MMOColorData&)> onChanged) {
  object().setActive(true);
  m_listEntry = std::move(listEntry);
  m_onColorChanged = std::move(onChanged);
  ItemList list(m_kGrid.get());
  list.Clear();
  const int group = Toggle::newGroup();
  for (int i = 0; i < static_cast<int>(m_listEntry.size()); ++i) {
    // Each entry takes two grid items, base before shadow. Change finds them by this order, so
    // nothing else may be added in between.
    for (const bool base : {true, false}) {
      AddToggle(list, (base ? "Base" : "Shadow") + std::to_string(i), false, group, true, [this, i, base](bool on) {
        if (on) OnSelectColor(i, base);
      });
    }
    // Paints the two new toggles with the starting colours; Change alone doesn't call the
    // callback.
    Change(i, m_listEntry[static_cast<std::size_t>(i)].kColorData);
  }
  list.Layout();
  OnClick(m_kResetButton, [this, getColors] {
    const std::vector<MMOColorData> colors = getColors();
    // The shorter list sets the limit, so a callback that returns more or fewer colours than there
    // are entries does no harm to the indexing.
    for (std::size_t i = 0; i < std::min(colors.size(), m_listEntry.size()); ++i) {
      Change(static_cast<int>(i), colors[i]);
      m_onColorChanged(static_cast<int>(i), colors[i]);
    }
  });
  OnClick(m_kRandomButton, [this] {
    for (std::size_t i = 0; i < m_listEntry.size(); ++i) {
      // Each entry draws from its own palette, as the entries need not share one.
      const auto pair = MMOResourceTableManager::Instance().GetRandomColorData2(m_listEntry[i].ePalette);
      Change(static_cast<int>(i), pair);
      m_onColorChanged(static_cast<int>(i), pair);
    }
  });
  // A selector still open would belong to an entry of the former filling.
  if (colorSelector) colorSelector->object().setActive(false);
}

void MMOCharacterViewerColorUI::Change(int iEntry, const MMOColorData& kColorData) {
  // Stored as well as shown, so that the selector later opens with the present colour. Entry 3 has
  // its base on item 6 and its shadow on item 7.
  m_listEntry[static_cast<std::size_t>(iEntry)].kColorData = kColorData;
  const ItemList list(m_kGrid.get());
  if (const auto* item = list.Item(iEntry * 2)) ShowColor(*item, "Image", kColorData.baseColor);
  if (const auto* item = list.Item(iEntry * 2 + 1)) ShowColor(*item, "Image", kColorData.shadowColor);
}

void MMOCharacterViewerColorUI::OnSelectColor(int iEntry, bool bBaseColor) {
  if (!colorSelector) return;
  // A copy, because the callback given below writes into this same element through Change.
  const Entry entry = m_listEntry[static_cast<std::size_t>(iEntry)];
  colorSelector->Initialize(entry.ePalette, entry.kColorData, bBaseColor, [this, iEntry](const MMOColorData& pair) {
    Change(iEntry, pair);
    m_onColorChanged(iEntry, pair);
  });
}

// --- animations ---

void MMOCharacterViewerAnimationUI::describe(engine::Description& d) {
  using Self = MMOCharacterViewerAnimationUI;
  d.child("Dropdown", &Self::m_kDropdown).child("Button_Prev", &Self::m_kPreviousButton);
  d.child("Button_Next", &Self::m_kNextButton);
}

// The buttons are wired once and look at the dropdown only when clicked, so they work with
// whatever list it holds then.
void MMOCharacterViewerAnimationUI::onCreate() {
  OnClick(m_kPreviousButton, [this] { Step(-1); });
  OnClick(m_kNextButton, [this] { Step(1); });
}

void MMOCharacterViewerAnimationUI::Step(int iStep) {
  const int count = m_kDropdown ? static_cast<int>(m_kDropdown->items().size()) : 0;
  // Adding the count keeps the sum from going below zero and makes the list a ring: with 20 names,
  // a step back from 0 gives 19 and a step forward from 19 gives 0.
  if (count > 0) m_kDropdown->select((m_kDropdown->selected() + iStep + count) % count);
}

void MMOCharacterViewerAnimationUI::Initialize(std::span<const char* const> arrName, int iFirst,
                                               std::function<void(int)> onChanged) {
  if (!m_kDropdown) return;
  m_kDropdown->clear();
  for (const char* name : arrName) m_kDropdown->addItem(name);
  // Selected silently, so that filling the list doesn't start an animation.
  m_kDropdown->select(iFirst, Notice::Silent);
  m_kDropdown->onChanged.handlers.set([this, onChanged] { onChanged(m_kDropdown->selected()); });
}

}  // namespace client
