/*
 * Changes the look of one avatar at random, back to plain values, or to a stored preset. Every
 * handler works on the actor given to Initialize and leaves avatars alone when there is none. Body
 * and face values are edited in the actor's own record and then pushed with an Update call, while
 * skin colours and clothes go through the actor's setters. Clothes must be settled before their
 * colours, because the colour step asks the actor what it wears.
 */
#include "avatar/viewer/viewer_random_ui.h"

#include <algorithm>

#include "avatar/creation/item_list.h"
#include "avatar/viewer/viewer_actor.h"
#include "engine/core/random.h"
#include "engine/scene/world.h"
#include "engine/ui/button.h"
#include "records/mmo_custom_utility.h"
#include "records/mmo_resource_table_manager.h"

namespace client {
namespace {

const MMOResourceTableManager& Tables() { return MMOResourceTableManager::Instance(); }

// Scans the whole cloth table on each call and keeps table order, so front() is the first matching
// row. The result is empty when no cloth fits the part.
std::vector<std::int32_t> ClothesOf(eMMOClothPart part) {
  std::vector<std::int32_t> found;
  for (const MMOClothData& cloth : Tables().GetAllClothData()) {
    if (cloth.clothPartType == part) found.push_back(cloth.id);
  }
  return found;
}

// Without a preset each value gets its own random byte; with one the values are copied. A preset
// shorter than the record leaves the rest as it was: three preset values for a record of five
// change only the first three.
template <class Values>
void FillRandom(Values& values, const MMOBodyPresetData* preset) {
  for (std::size_t i = 0; i < values.size(); ++i) {
    if (preset == nullptr) {
      // The upper bound is exclusive, so this yields 0 to 255 and the cast loses nothing.
      values[i] = static_cast<std::uint8_t>(engine::Random::shared().range(0, 256));
    } else if (i < preset->values.size()) {
      values[i] = preset->values[i];
    }
  }
}

}  // namespace

void MMOCharacterViewerRandomUI::describe(engine::Description& d) {
  using Self = MMOCharacterViewerRandomUI;
  d.child("Grid_UserPreset", &Self::m_kUserPresetGrid);
  d.operation("OnClickRandomizeAll", &Self::OnClickRandomizeAll);
  d.operation("OnClickRandomizeBody", &Self::OnClickRandomizeBody);
  d.operation("OnClickRandomizeFace", &Self::OnClickRandomizeFace);
  d.operation("OnClickRandomizeSkinColor", &Self::OnClickRandomizeSkinColor);
  d.operation("OnClickRandomizeCloth", &Self::OnClickRandomizeCloth);
  d.operation("OnClickRandomizeClothColor", &Self::OnClickRandomizeClothColor);
  d.operation("OnClickResetAll", &Self::OnClickResetAll).operation("OnClickResetBody", &Self::OnClickResetBody);
  d.operation("OnClickResetFace", &Self::OnClickResetFace);
  d.operation("OnClickResetSkinColor", &Self::OnClickResetSkinColor);
  d.operation("OnClickResetCloth", &Self::OnClickResetCloth);
  d.operation("OnClickResetClothColor", &Self::OnClickResetClothColor);
}

void MMOCharacterViewerRandomUI::Initialize(MMOCharacterViewerActor* kActor) {
  object().setActive(true);
  m_kActor = kActor;
  ItemList list(m_kUserPresetGrid.get());
  list.Clear();
  for (const MMOUserPresetData& preset : Tables().GetUserPresetTable().userPresetData) {
    // Taken before Add, so a label tells how many entries stand ahead of it.
    const int number = list.Count();
    engine::SceneObject* item = list.Add();
    auto* button = item ? item->get<engine::Button>() : nullptr;
    // Without an item or a button on it no later entry could work either, so the loop ends, but
    // the entries made so far are still laid out.
    if (button == nullptr) break;
    ShowText(*item, "Text", std::to_string(number));
    // Keeps the id instead of a reference to the row and looks it up again at the click, when the
    // actor is checked too. A preset that is no longer found does nothing.
    button->onClicked.handlers.add([this, id = preset.id] {
      const MMOUserPresetData* chosen = Tables().FindUserPresetData(id);
      if (!m_kActor || chosen == nullptr) return;
      m_kActor->Initialize(MMOCustomUtility::ConvertToUserCustomData(*chosen), false, true);
    });
  }
  list.Layout();
}

// --- random ---

void MMOCharacterViewerRandomUI::OnClickRandomizeAll(bool bWithPreset) {
  OnClickRandomizeBody(bWithPreset);
  OnClickRandomizeFace(bWithPreset);
  OnClickRandomizeSkinColor();
  OnClickRandomizeCloth();
  // Has to follow the clothes: run earlier, it would colour the old outfit by the old outfit's
  // channels.
  OnClickRandomizeClothColor();
}

// A null preset tells FillRandom to draw freely. The record is a reference into the actor, so the
// new values are already stored when Update is called with them.
void MMOCharacterViewerRandomUI::Randomize(bool bFace, bool bWithPreset) {
  if (!m_kActor) return;
  MMOUserCustomData& record = m_kActor->EditCustomData();
  if (bFace) {
    FillRandom(record.faceValues, bWithPreset ? &Tables().GetRandomFacePresetData() : nullptr);
    m_kActor->UpdateFaceValues(record.faceValues);
  } else {
    FillRandom(record.bodyValues, bWithPreset ? &Tables().GetRandomBodyPresetData() : nullptr);
    m_kActor->UpdateBodyValues(record.bodyValues);
  }
}

void MMOCharacterViewerRandomUI::OnClickRandomizeSkinColor() {
  // The actor is tested in the condition, so a missing one simply ends the loop before its first
  // round.
  for (int i = 0; m_kActor && i < static_cast<int>(MMOUserCustomData::eSkinColorIndex::Count); ++i) {
    const auto palette = MMOCustomUtility::GetPaletteType2(static_cast<MMOUserCustomData::eSkinColorIndex>(i));
    m_kActor->SetSkinColor(i, Tables().GetRandomColorData2(palette));
  }
}

void MMOCharacterViewerRandomUI::OnClickRandomizeCloth() {
  MMOCharacterViewerActor::Clothes clothes{};
  for (std::size_t i = 0; i < clothes.size(); ++i) {
    // Array places start at 0 but parts at 1: place 0 holds part 1.
    const auto part = static_cast<eMMOClothPart>(i + 1);
    const std::vector<std::int32_t> choice = ClothesOf(part);
    // A part stays at its initial value when it has no clothes or when RandomEquipCloth says no,
    // so a random outfit may leave parts out.
    if (choice.empty() || !MMOCustomUtility::RandomEquipCloth(part)) continue;
    // The exclusive upper bound makes this a valid index: with three clothes it is 0, 1 or 2. An
    // empty choice was skipped above.
    const int place = engine::Random::shared().range(0, static_cast<int>(choice.size()));
    clothes[i].clothID = choice[static_cast<std::size_t>(place)];
  }
  if (m_kActor) m_kActor->EquipCloth(clothes, 0, true, true);
}

void MMOCharacterViewerRandomUI::OnClickRandomizeClothColor() {
  for (int i = 1; m_kActor && i <= kClothSlotCount; ++i) {
    const auto part = static_cast<eMMOClothPart>(i);
    const MMOClothData* cloth = Tables().FindClothData(m_kActor->GetClothID(part));
    // No row for the worn id means there are no channels to colour.
    if (cloth == nullptr) continue;
    // Each changeable channel draws its own colour from the part's palette, so one cloth can end
    // up with several unrelated colours.
    for (const std::uint8_t channel : cloth->changeableColorIndices) {
      m_kActor->SetClothColor(part, channel, Tables().GetRandomColorData2(MMOCustomUtility::GetPaletteType2(part)));
    }
  }
}

// --- plain ---

void MMOCharacterViewerRandomUI::OnClickResetAll() {
  OnClickResetBody();
  OnClickResetFace();
  OnClickResetSkinColor();
  OnClickResetCloth();
  OnClickResetClothColor();
}

void MMOCharacterViewerRandomUI::OnClickResetBody() {
  if (!m_kActor) return;
  // 128 is the middle of the byte range and serves as the plain value; the stored record changes
  // first, then the actor is told.
  m_kActor->EditCustomData().bodyValues.fill(128);
  m_kActor->UpdateBodyValues(m_kActor->GetCustomData().bodyValues);
}

void MMOCharacterViewerRandomUI::OnClickResetFace() {
  if (!m_kActor) return;
  m_kActor->EditCustomData().faceValues.fill(128);
  m_kActor->UpdateFaceValues(m_kActor->GetCustomData().faceValues);
}

void MMOCharacterViewerRandomUI::OnClickResetSkinColor() {
  for (int i = 0; m_kActor && i < static_cast<int>(MMOUserCustomData::eSkinColorIndex::Count); ++i) {
    const auto kind = MMOCustomUtility::GetPaletteType2(static_cast<MMOUserCustomData::eSkinColorIndex>(i));
    const MMOColorPaletteData2* palette = Tables().FindColorPaletteData2(kind);
    // The first colour of the palette is the plain one. A missing or empty palette leaves the
    // present colour, and front() is never asked of an empty list.
    if (palette && !palette->colorData.empty()) m_kActor->SetSkinColor(i, palette->colorData.front());
  }
}

void MMOCharacterViewerRandomUI::OnClickResetCloth() {
  MMOCharacterViewerActor::Clothes clothes{};
  for (std::size_t i = 0; i < clothes.size(); ++i) {
    const auto part = static_cast<eMMOClothPart>(i + 1);
    const std::vector<std::int32_t> choice = ClothesOf(part);
    // Only base parts receive a cloth, the first in table order; the other places keep their
    // initial value, which takes off whatever was worn there.
    if (MMOCustomUtility::IsBasePart(part) && !choice.empty()) clothes[i].clothID = choice.front();
  }
  if (m_kActor) m_kActor->EquipCloth(clothes, 0, false, true);
}

void MMOCharacterViewerRandomUI::OnClickResetClothColor() {
  if (m_kActor) m_kActor->EquipCloth(m_kActor->GetCustomData().clothData, 0, true, true);
}

}  // namespace client
