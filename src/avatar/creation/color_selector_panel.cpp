/*
 * Keeps one pair of base and shadow colours and lets it be changed from palette buttons, a random
 * button or two free pickers. These routes all build a whole pair and meet in OnColorChanged,
 * which stores it, brings visible pickers into line and calls the owner's callback. The controls
 * are wired once in onCreate, while Initialize points the panel at an owner, a palette and a
 * starting pair each time it is opened. Closing just hides the panel, so its last state remains.
 */
#include "avatar/creation/color_selector_panel.h"

#include "avatar/creation/color_picker.h"
#include "avatar/creation/item_list.h"
#include "avatar/creation/string_ids.h"
#include "engine/scene/world.h"
#include "engine/ui/button.h"
#include "engine/ui/label.h"
#include "engine/ui/toggle.h"
#include "records/mmo_resource_table_manager.h"
#include "tables/string_manager.h"

namespace client {
namespace {

// Indexed by eColorTab, so the order has to match that enum; the picker texts below follow the
// order base, shadow.
constexpr std::int64_t kTabTexts[] = {string_id::Preset, string_id::Detail};
constexpr std::int64_t kPickerTexts[] = {string_id::BaseColor, string_id::ShadowColor};
constexpr engine::Color kChosenTab{0.28f, 0.6f, 0.7f, 1};
constexpr engine::Color kOtherTab{0.9f, 0.9f, 0.9f, 1};

}  // namespace

void MMOCharacterCreationColorSelectorPanel::describe(engine::Description& d) {
  using Self = MMOCharacterCreationColorSelectorPanel;
  d.child("Group_Contents/Group_ColorPalette", &Self::m_kColorPalette);
  d.child("Group_Contents/Group_ColorPicker", &Self::m_kColorPicker);
  d.child("Button_Random", &Self::m_kRandomButton).child("Button_Random/Text", &Self::m_kRandomText);
  d.child("Button_Close", &Self::m_kCloseButton);
}

void MMOCharacterCreationColorSelectorPanel::onCreate() {
  const int group = engine::Toggle::newGroup();
  const engine::SceneObject* tabs = object().find("Group_Tab/Grid");
  for (int i = 0; i < 2; ++i) {
    const engine::SceneObject* tab = tabs ? tabs->child(i) : nullptr;
    m_arrTabItem[i] = tab ? tab->get<engine::Toggle>() : nullptr;
    if (m_arrTabItem[i]) {
      // Switched off silently before the listener is added, so that no selection is reported here
      // and the setValue(true) in Initialize is a real change.
      m_arrTabItem[i]->setValue(false, engine::Notice::Silent);
      ListenToChoice(*m_arrTabItem[i], [this, i] { OnTabSelected(static_cast<eColorTab>(i)); });
      m_arrTabItem[i]->setGroup(group);
    }
    // Pickers are found by position: child 0 edits the base colour, child 1 the shadow colour.
    const engine::SceneObject* picker = m_kColorPicker ? m_kColorPicker->child(i) : nullptr;
    m_arrColorPicker[i] = picker ? picker->get<MMOCharacterViewerColorPickerUI>() : nullptr;
    if (!m_arrColorPicker[i]) continue;
    ShowText(*picker, "Text_Title", StringManager::GetString(kPickerTexts[i]));
    m_arrColorPicker[i]->onColorChanged = [this, i](const engine::Color& color, bool complete) {
      // A picker knows just its own colour, so the other half comes from the current pair: picker
      // 1 replaces shadowColor and leaves baseColor alone.
      MMOColorData pair = m_kColorData;
      (i == 0 ? pair.baseColor : pair.shadowColor) = color;
      OnColorChanged(pair, complete);
    };
  }
  if (m_kRandomText) m_kRandomText->setText(StringManager::GetString(string_id::Random));
  if (m_kCloseButton) m_kCloseButton->onClicked.handlers.add([this] { ClosePanel(); });
  if (m_kRandomButton) {
    // m_ePalette is read at the click, so the button follows the palette of the latest Initialize.
    // A random pair counts as a complete change.
    m_kRandomButton->onClicked.handlers.add(
        [this] { OnColorChanged(MMOResourceTableManager::Instance().GetRandomColorData2(m_ePalette), true); });
  }
}

void MMOCharacterCreationColorSelectorPanel::Initialize(eMMOColorPaletteType2 ePalette, const MMOColorData& kColorData,
                                                        const engine::Component* kOwner, bool bResetTab,
                                                        OnPairChanged onColorChanged) {
  object().setActive(true);
  m_onColorChanged = std::move(onColorChanged);
  m_kOwner = kOwner;
  m_ePalette = ePalette;
  m_kColorData = kColorData;
  // Selecting the tab can run OnTabSelected, which shows m_kColorData, so the new pair has to be
  // stored before this. Without bResetTab the tab used last stays open.
  if (bResetTab && m_arrTabItem[0]) m_arrTabItem[0]->setValue(true);
  for (int i = 0; i < 2; ++i) {
    if (m_arrTabItem[i]) {
      ShowText(m_arrTabItem[i]->object(), "Background/Text", StringManager::GetString(kTabTexts[i]));
    }
  }
  FillPalette(ePalette);
  // Needed even after the tab reset: if the tab was already on or isn't reset, OnTabSelected may
  // not have run for the new pair.
  ShowPair();
}

// Old buttons go first, so an unknown palette leaves an empty grid and not the colours of the one
// before.
void MMOCharacterCreationColorSelectorPanel::FillPalette(eMMOColorPaletteType2 ePalette) {
  ItemList list(m_kColorPalette ? m_kColorPalette->find("Grid") : nullptr);
  list.Clear();
  const MMOColorPaletteData2* palette = MMOResourceTableManager::Instance().FindColorPaletteData2(ePalette);
  if (palette == nullptr) return;
  for (const MMOColorData& pair : palette->colorData) {
    engine::SceneObject* item = list.Add();
    auto* button = item ? item->get<engine::Button>() : nullptr;
    if (button == nullptr) return;
    ShowColor(*item, "Image", pair.baseColor);
    ShowColor(*item, "Image_ShadowColor", pair.shadowColor);
    // The pair is captured by value, so the button doesn't depend on the palette data later.
    button->onClicked.handlers.add([this, pair] { OnColorChanged(pair, true); });
  }
  list.Layout();
}

void MMOCharacterCreationColorSelectorPanel::OnTabSelected(eColorTab eTab) {
  if (m_kColorPalette) m_kColorPalette->setActive(eTab == eColorTab::Preset);
  if (m_kColorPicker) m_kColorPicker->setActive(eTab == eColorTab::Detail);
  // While the pickers are hidden, OnColorChanged doesn't update them; this catches up when the
  // Detail tab opens.
  ShowPair();
  for (int i = 0; i < 2; ++i) {
    if (!m_arrTabItem[i]) continue;
    ShowColor(m_arrTabItem[i]->object(), "Background/Text", i == static_cast<int>(eTab) ? kChosenTab : kOtherTab);
  }
}

void MMOCharacterCreationColorSelectorPanel::OnColorChanged(const MMOColorData& kColorData, bool bComplete) {
  m_kColorData = kColorData;
  // This can't loop: the picker that reported already holds the colour and is skipped by ShowPair,
  // and SetPos on the other makes no report.
  if (m_kColorPicker && m_kColorPicker->active()) ShowPair();
  if (m_onColorChanged) m_onColorChanged(kColorData, bComplete);
}

void MMOCharacterCreationColorSelectorPanel::ShowPair() {
  for (int i = 0; i < 2; ++i) {
    const engine::Color& color = i == 0 ? m_kColorData.baseColor : m_kColorData.shadowColor;
    // A picker that shows the colour already keeps its hue, which grey colours don't tell.
    if (!m_arrColorPicker[i] || m_arrColorPicker[i]->color == color) continue;
    m_arrColorPicker[i]->color = color;
    m_arrColorPicker[i]->SetPos();
  }
}

void MMOCharacterCreationColorSelectorPanel::ClosePanel() { object().setActive(false); }

// Both tests are needed, since ClosePanel leaves m_kOwner set: a closed panel still remembers whom
// it served.
bool MMOCharacterCreationColorSelectorPanel::IsOpenFor(const engine::Component* kOwner) const {
  return object().active() && m_kOwner == kOwner;
}

}  // namespace client
