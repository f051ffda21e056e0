/*
 * Fills the blocks of the customizing view: sliders for body and face values, toggles for fashions
 * and buttons for colour pairs. Initialize empties the grid, adds items from the context, lays
 * them out and sets the group's height, which the view reads to place the next block; when it
 * returns false, the view hides the block. Edits go to the event handler as they happen, and
 * OnCustomBackup marks the end of a slider drag or a colour choice. The colour group also keeps
 * its context and pairs, because the selector panel calls back later.
 */
#include "avatar/creation/detail_groups.h"

#include <algorithm>

#include "avatar/creation/color_selector_panel.h"
#include "avatar/creation/item_list.h"
#include "engine/scene/world.h"
#include "engine/ui/button.h"
#include "engine/ui/grid.h"
#include "engine/ui/label.h"
#include "engine/ui/progress_bar.h"
#include "engine/ui/toggle.h"
#include "foundation/callbacks.h"
#include "records/mmo_custom_utility.h"
#include "records/mmo_resource_table_manager.h"
#include "tables/game_table_data_util.h"
#include "tables/string_manager.h"

namespace client {
namespace {

using eDetailType = MMOCustomDetailMenuData::eDetailType;

constexpr float kTitleHeight = 44;

// Rounds up to whole lines and counts at least one, so an empty grid still takes room: 7 items at
// 3 a line give (7 + 2) / 3 = 3 lines. A line length below 1 is taken as 1.
float GridHeight(const engine::SceneObject* grid, int items) {
  const auto* layout = grid ? grid->get<engine::Grid>() : nullptr;
  if (layout == nullptr) return 0;
  const int line = std::max(layout->lineLength, 1);
  return layout->cellHeight() * static_cast<float>(std::max((items + line - 1) / line, 1));
}

// The colours that may be changed; none where the part is bare or its cloth has none.
std::vector<MMOColorData> ChangeablePairs(const MMOCustomDetailMenuData& detail, const MMOUserCustomData& record) {
  const auto index = static_cast<std::size_t>(detail.index);
  if (detail.type == eDetailType::SkinColor) {
    return index < record.skinColors.size() ? std::vector{record.skinColors[index]} : std::vector<MMOColorData>();
  }
  // Cloth parts count from 1 and slots from 0, so part 3 reads slot 2; index 0 wraps round to a
  // huge number and is turned away.
  if (detail.type != eDetailType::ClothColor || index - 1 >= record.clothData.size()) return {};
  const MMOUserClothData& slot = record.clothData[index - 1];
  const Data_Fashion* fashion = GameTableDataUtil::GetGameData<Data_Fashion>(slot.fashionID);
  const MMOClothData* cloth = fashion ? MMOResourceTableManager::Instance().FindClothData(fashion->Resource) : nullptr;
  std::vector<MMOColorData> pairs;
  // A missing cloth gives no channels. The result is packed: channels 0 and 2 become pairs 0 and
  // 1, and this position, not the channel, is the index used from here on.
  for (const std::uint8_t channel : cloth ? cloth->changeableColorIndices : std::vector<std::uint8_t>()) {
    if (channel < slot.colors.size()) pairs.push_back(slot.colors[channel]);
  }
  return pairs;
}

}  // namespace

void MMOCharacterCreationDetailGroup::describe(engine::Description& d) {
  using Self = MMOCharacterCreationDetailGroup;
  // The title is optional because ShowTitle does without it; sliders carry their titles on the
  // items.
  d.child("Grid", &Self::m_kGrid).optionalChild("Text_Title", &Self::m_kTitleText);
}

float MMOCharacterCreationDetailGroup::Height() const {
  const auto* widget = object().get<engine::Widget>();
  return widget ? widget->size().y : 0;
}

void MMOCharacterCreationDetailGroup::SetHeight(float fHeight) {
  if (auto* widget = object().get<engine::Widget>()) widget->setHeight(static_cast<int>(fHeight));
}

std::string MMOCharacterCreationDetailGroup::TitleOf(const MMOCustomDetailMenuData& kDetail) {
  return kDetail.nameID > 0 ? StringManager::GetString(kDetail.nameID) : kDetail.id;
}

void MMOCharacterCreationDetailGroup::ShowTitle(const MMOCustomDetailMenuData& kDetail) {
  if (m_kTitleText) m_kTitleText->setText(TitleOf(kDetail));
}

// --- sliders ---

bool MMOCharacterCreationDetailSliderGroup::Initialize(const DetailContext& kContext) {
  ItemList(m_kGrid.get()).Clear();
  return AddMenuData(kContext);
}

// Adds one slider to what the group already has and sets the height again, so the view can call it
// once for each further slider in a run.
bool MMOCharacterCreationDetailSliderGroup::AddMenuData(const DetailContext& kContext) {
  ItemList list(m_kGrid.get());
  engine::SceneObject* item = list.Add();
  auto* slider = item ? item->find<engine::Slider>("Slider") : nullptr;
  if (slider == nullptr) return false;
  const int index = kContext.kDetail->index;
  const bool body = kContext.kDetail->type == eDetailType::Body;
  const auto place = static_cast<std::size_t>(index);
  const MMOUserCustomData& record = *kContext.kRecord;
  const std::size_t count = body ? record.bodyValues.size() : record.faceValues.size();
  // A value the record lacks starts at 128, just past the middle of 0 to 255.
  const int value = place >= count ? 128 : body ? record.bodyValues[place] : record.faceValues[place];

  ShowText(*item, "Text_Title", TitleOf(*kContext.kDetail));
  // Set silently and before the handler is added, so showing the record is not told as an edit.
  // 128 becomes 128 / 255, about 0.502, and rounding in the handler brings back 128.
  slider->setValue(static_cast<float>(value) / 255, engine::Notice::Silent);
  slider->onChanged.handlers.add([slider, index, body, handler = kContext.kEventHandler] {
    const auto byte = static_cast<std::uint8_t>(engine::roundToInt(slider->value() * 255));
    if (body) {
      handler->OnBodyChanged(index, byte);
    } else {
      handler->OnFaceChanged(index, byte);
    }
  });
  // Changes are told during the drag, the backup once at its end.
  slider->onDragFinished.handlers.add([handler = kContext.kEventHandler] { handler->OnCustomBackup(); });
  list.Layout();
  SetHeight(GridHeight(m_kGrid.get(), list.Count()));
  return true;
}

// --- clothes ---

bool MMOCharacterCreationDetailClothGroup::Initialize(const DetailContext& kContext) {
  ItemList list(m_kGrid.get());
  list.Clear();
  ShowTitle(*kContext.kDetail);
  const int group = engine::Toggle::newGroup();
  if (const auto* table = GameTableDataUtil::GetGameDataList<Data_Fashion>()) {
    for (const auto& row : *table) {
      const MMOClothData* cloth = MMOResourceTableManager::Instance().FindClothData(row.Resource);
      // Both tables must name the same part; a row whose cloth is unknown or belongs elsewhere is
      // left out.
      const bool fits = row.Kind == kContext.kDetail->index && cloth != nullptr &&
                        static_cast<std::int32_t>(cloth->clothPartType) == kContext.kDetail->index;
      if (fits) AddFashion(kContext, row.ID, row.Icon, group);
    }
  }
  list.Layout();
  SetHeight(kTitleHeight + GridHeight(m_kGrid.get(), list.Count()));
  return true;
}

void MMOCharacterCreationDetailClothGroup::AddFashion(const DetailContext& kContext, int iFashionID,
                                                      const std::string& strIcon, int iToggleGroup) {
  engine::SceneObject* item = ItemList(m_kGrid.get()).Add();
  auto* toggle = item ? item->get<engine::Toggle>() : nullptr;
  if (toggle == nullptr) return;
  const auto part = static_cast<eMMOClothPart>(kContext.kDetail->index);
  ShowSprite(*item, "Background/Image", strIcon);
  toggle->setValue(kContext.kRecord->Cloth(part).fashionID == iFashionID, engine::Notice::Silent);
  // What everybody must wear can be changed but not taken off.
  toggle->setAllowsNone(!MMOCustomUtility::IsBasePart(part));
  toggle->setGroup(iToggleGroup);
  const engine::Ref<engine::Toggle> chosen(toggle);
  // A click may also take the cloth off, so the toggle's value goes along with the ID.
  toggle->onClicked.handlers.add([chosen, iFashionID, handler = kContext.kEventHandler] {
    if (chosen) handler->OnClothSelected(iFashionID, chosen->value(), true);
  });
}

// --- colours ---

bool MMOCharacterCreationDetailColorGroup::Initialize(const DetailContext& kContext) {
  // Kept for later clicks, so the detail it points to must outlive their use of it.
  m_kContext = kContext;
  ItemList list(m_kGrid.get());
  list.Clear();
  ShowTitle(*kContext.kDetail);
  m_listColorData = ChangeablePairs(*kContext.kDetail, *kContext.kRecord);
  for (int i = 0; i < static_cast<int>(m_listColorData.size()); ++i) {
    engine::SceneObject* item = list.Add();
    auto* button = item ? item->get<engine::Button>() : nullptr;
    if (button == nullptr) return false;
    ShowPair(i, m_listColorData[static_cast<std::size_t>(i)]);
    button->onClicked.handlers.add([this, i] { OnSelectColor(i, true); });
  }
  list.Layout();
  SetHeight(kTitleHeight + GridHeight(m_kGrid.get(), list.Count()));
  const int count = static_cast<int>(m_listColorData.size());
  if (kContext.kColorSelectorPanel && kContext.kColorSelectorPanel->IsOpenFor(this)) {
    if (count == 0) kContext.kColorSelectorPanel->ClosePanel();  // what it coloured was taken off
    // The pair chosen last may be gone: index 2 with 2 pairs left becomes 1. With none left it
    // becomes -1, which OnSelectColor turns away.
    OnSelectColor(std::min(m_iLastSelectedColorIndex, count - 1), false);
  }
  return count > 0;
}

// Opens the selector on one pair and remembers it, so that Initialize can choose it again after a
// refresh. bResetColorSelectorTab is true for a click and false for that repeat.
void MMOCharacterCreationDetailColorGroup::OnSelectColor(int iIndex, bool bResetColorSelectorTab) {
  const bool known = iIndex >= 0 && iIndex < static_cast<int>(m_listColorData.size());
  if (!m_kContext.kColorSelectorPanel || !known) return;
  m_iLastSelectedColorIndex = iIndex;
  const MMOCustomDetailMenuData& detail = *m_kContext.kDetail;
  const eMMOColorPaletteType2 palette =
      detail.type == eDetailType::SkinColor
          ? MMOCustomUtility::GetPaletteType2(static_cast<MMOUserCustomData::eSkinColorIndex>(detail.index))
          : MMOCustomUtility::GetPaletteType2(static_cast<eMMOClothPart>(detail.index));
  // The callback carries iIndex, so picks made later go to the pair opened here.
  m_kContext.kColorSelectorPanel->Initialize(
      palette, m_listColorData[static_cast<std::size_t>(iIndex)], this, bResetColorSelectorTab,
      IfAlive(this, &MMOCharacterCreationDetailColorGroup::OnPairChanged, iIndex));
}

void MMOCharacterCreationDetailColorGroup::ShowPair(int iIndex, const MMOColorData& kColorData) {
  if (const engine::SceneObject* item = ItemList(m_kGrid.get()).Item(iIndex)) {
    ShowColor(*item, "Image", kColorData.baseColor);
    ShowColor(*item, "Shadow", kColorData.shadowColor);
  }
}

void MMOCharacterCreationDetailColorGroup::OnPairChanged(int iIndex, const MMOColorData& kColorData, bool bComplete) {
  // The index dates from when the panel was opened, and the list may have been filled anew since.
  if (iIndex < static_cast<int>(m_listColorData.size())) {
    m_listColorData[static_cast<std::size_t>(iIndex)] = kColorData;
    ShowPair(iIndex, kColorData);
  }
  const MMOCustomDetailMenuData& detail = *m_kContext.kDetail;
  if (detail.type == eDetailType::ClothColor) {
    m_kContext.kEventHandler->OnClothColorChanged(static_cast<eMMOClothPart>(detail.index), iIndex, kColorData);
  } else {
    m_kContext.kEventHandler->OnSkinColorChanged(detail.index, kColorData);
  }
  // Comes last, so the handler has been told the new colours when the backup is asked for.
  if (bComplete) m_kContext.kEventHandler->OnCustomBackup();
}

}  // namespace client
