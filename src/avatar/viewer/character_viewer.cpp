/*
 * Runs the viewer screen: it loads the tables, dresses one actor with the default record, and
 * fills panels whose callbacks change that actor. Load wires up the category panel last but one,
 * after the actor is ready, and from then on a chosen category decides which panel is hidden,
 * filled and shown. The panels get their starting values from the actor's record, so a panel
 * opened again shows what the avatar wears by then. Colours of a cloth are a second step, offered
 * once the cloth has been put on.
 */
#include "avatar/viewer/character_viewer.h"

#include "avatar/avatar_assets.h"
#include "avatar/viewer/viewer_actor.h"
#include "avatar/viewer/viewer_random_ui.h"
#include "engine/scene/description.h"
#include "engine/scene/scene_object.h"
#include "engine/scene/world.h"
#include "records/mmo_custom_utility.h"
#include "records/mmo_resource_table_manager.h"
#include "shell/bundles/bundle_manager.h"
#include "tables/game_table_data_loader.h"

namespace client {
namespace {

using eCategory = eMMOCharacterViewerClothCategory;
using ePart = eMMOClothPart;

// The dropdown reports a place in this list and Load uses it as an index, so the order here is
// also the order shown. The first name is the one selected at the start.
constexpr const char* kAnimations[] = {
    "Idle",           "Walk",          "Run",           "Fishing_Throw", "Fishing_Pull",
    "Fishing_Miss",   "Fishing_Catch", "Action_Hi",     "Action_Sit",    "Action_Lie",
    "Action_StandUp", "Action_Dice",   "Action_Dance1", "Action_Dance2", "Action_Dance3",
    "Action_Dance4",  "Action_Dance5", "Emotion_Happy", "Swim_Idle",     "Swim"};

struct ClothCategory {
  eCategory category;
  std::vector<ePart> parts;
};

// The parts that each cloth category lists in the cloth panel. Body, Face, SkinColor, Item and
// Random have no row because OnCategorySelected gives them a branch of their own; a category with
// neither a row nor a branch just hides the panels.
const ClothCategory kClothCategories[] = {
    {eCategory::Eye, {ePart::Eye}},
    {eCategory::Tattoo, {ePart::Tattoo_Lip, ePart::Tattoo_Eyes, ePart::Tattoo_Cheek}},
    {eCategory::Hair, {ePart::Hair}},
    {eCategory::Inner, {ePart::InnerUpper, ePart::InnerLower, ePart::Socks}},
    {eCategory::Upper, {ePart::Upper}},
    {eCategory::Lower, {ePart::Lower}},
    {eCategory::Onepiece, {ePart::Onepiece}},
    {eCategory::Gloves, {ePart::Gloves}},
    {eCategory::Shoes, {ePart::Shoes}},
    {eCategory::Hat, {ePart::Hat}},
    {eCategory::Accessory, {ePart::Glasses, ePart::Mask}},
    {eCategory::Back, {ePart::Back}},
    {eCategory::Pet, {ePart::Pet}},
};

const MMOResourceTableManager& Tables() { return MMOResourceTableManager::Instance(); }

}  // namespace

void MMOCharacterViewer::describe(engine::Description& d) {
  using Self = MMOCharacterViewer;
  d.field("viewerActor", &Self::viewerActor).field("useOldClothTable", &Self::useOldClothTable);
  d.child("Custom_Category", &Self::m_kCategoryUI).child("Custom_Random", &Self::m_kRandomUI);
  d.child("Custom_Body", &Self::m_kBodyUI).child("Custom_Cloth", &Self::m_kClothUI);
  d.child("Custom_Item", &Self::m_kItemUI).child("Custom_Color", &Self::m_kColorUI);
  d.child("Custom_Animation", &Self::m_kAnimationUI).child("ColorSelector", &Self::m_kColorSelector);
}

void MMOCharacterViewer::onStart() { run(Load()); }

engine::Routine MMOCharacterViewer::Load() {
  HidePanels();
  // The callbacks made further down use viewerActor without checking it, so nothing is loaded or
  // wired up when there is none.
  if (!viewerActor) co_return;
  viewerActor->object().setActive(false);
  co_await BundleManager::Initialize();
  // Loading goes on over several frames, so the routine looks at the done flag once a frame. The
  // resource tables are initialised only after it is set.
  GameTableDataLoader::Instance().RealStart();
  while (!GameTableDataLoader::ms_bDone) co_await engine::nextFrame();
  MMOResourceTableManager::Instance().Initialize(useOldClothTable, false, AvatarAssets::FindMaterialColor);
  viewerActor->object().setActive(true);
  // Not combined at first, which agrees with the Combine toggle that the category panel creates
  // switched off.
  viewerActor->Initialize(MMOCustomUtility::GetDefaultUserCustomData(), false, true);

  if (m_kCategoryUI) {
    m_kCategoryUI->Initialize([this](eCategory category) { OnCategorySelected(category); },
                              [this](bool combine) { combine ? viewerActor->Combine() : viewerActor->Uncombine(); });
  }
  if (m_kAnimationUI) {
    m_kAnimationUI->Initialize(kAnimations, 0, [this](int i) {
      // A negative place, meaning no selection, would read before the first name.
      if (i >= 0) viewerActor->PlayAnimation(kAnimations[i], 0.05f);
    });
  }
}

// Leaves out the category and animation panels, which serve whatever category is chosen. The
// others differ in type, so they are converted to plain component references to fit in one list.
void MMOCharacterViewer::HidePanels() {
  for (const engine::Ref<engine::Component> panel :
       {engine::Ref<engine::Component>(m_kRandomUI), engine::Ref<engine::Component>(m_kBodyUI),
        engine::Ref<engine::Component>(m_kClothUI), engine::Ref<engine::Component>(m_kItemUI),
        engine::Ref<engine::Component>(m_kColorUI), engine::Ref<engine::Component>(m_kColorSelector)}) {
    if (panel) panel->object().setActive(false);
  }
}

// Hiding comes first, so that nothing of the former category stays open beside the new panel, such
// as the colours of a cloth.
void MMOCharacterViewer::OnCategorySelected(eCategory category) {
  HidePanels();
  if (category == eCategory::Body || category == eCategory::Face) InitializeBodyUI(category == eCategory::Face);
  if (category == eCategory::SkinColor) InitializeSkinColorUI();
  if (category == eCategory::Item) InitializeItemUI();
  if (category == eCategory::Random && m_kRandomUI) m_kRandomUI->Initialize(viewerActor.get());
  for (const ClothCategory& clothes : kClothCategories) {
    if (clothes.category == category) InitializeClothUI(clothes.parts);
  }
}

// The panel gets a view into the actor's record and not a copy, so its Reset button writes
// straight into the record. The explicit span gives both branches one type even if the arrays
// differ in length.
void MMOCharacterViewer::InitializeBodyUI(bool bFace) {
  if (!m_kBodyUI) return;
  m_kBodyUI->object().setActive(true);
  MMOUserCustomData& record = viewerActor->EditCustomData();
  const std::span<std::uint8_t> values = bFace ? std::span<std::uint8_t>(record.faceValues) : record.bodyValues;
  m_kBodyUI->Initialize(bFace, values, [this, bFace](int i, std::uint8_t value) {
    bFace ? viewerActor->UpdateFaceValue(i, value) : viewerActor->UpdateBodyValue(i, value);
  });
}

// Entry i of the panel is skin colour i of the record, so the index the panel reports goes back to
// SetSkinColor unchanged. The panel is not activated here because its Initialize does that.
void MMOCharacterViewer::InitializeSkinColorUI() {
  if (!m_kColorUI) return;
  const auto& colors = viewerActor->GetSkinColor();
  std::vector<MMOCharacterViewerColorUI::Entry> entries;
  for (std::size_t i = 0; i < colors.size(); ++i) {
    const auto index = static_cast<MMOUserCustomData::eSkinColorIndex>(i);
    entries.push_back({colors[i], MMOCustomUtility::GetPaletteType2(index)});
  }
  m_kColorUI->Initialize(
      entries, [this] { return std::vector(viewerActor->GetSkinColor().begin(), viewerActor->GetSkinColor().end()); },
      [this](int i, const MMOColorData& pair) { viewerActor->SetSkinColor(i, pair); });
}

// Goes through the parts in the given order, so Accessory lists all glasses before the masks. The
// worn list can hold one entry for each part, as with a lip and a cheek tattoo together.
void MMOCharacterViewer::InitializeClothUI(std::span<const ePart> arrPart) {
  if (!m_kClothUI) return;
  m_kClothUI->object().setActive(true);
  std::vector<std::int32_t> all;
  std::vector<MMOCharacterViewerClothUI::Worn> worn;
  for (const ePart part : arrPart) {
    for (const MMOClothData& cloth : Tables().GetAllClothData()) {
      if (cloth.clothPartType == part) all.push_back(cloth.id);
    }
    // An ID of zero means that the part is bare, and then no toggle starts switched on for it.
    const std::int32_t id = viewerActor->GetClothID(part);
    if (id > 0) worn.push_back({id, viewerActor->GetClothColorIndex(part)});
  }
  m_kClothUI->Initialize(all, worn,
                         [this](int id, bool on, int color, bool revert) { OnClothSelected(id, on, color, revert); });
}

void MMOCharacterViewer::InitializeItemUI() {
  if (!m_kItemUI) return;
  m_kItemUI->object().setActive(true);
  std::vector<const MMOItemData*> all;
  for (const MMOItemData& item : Tables().GetAllItemData()) {
    // Things without a bone can't be put in the avatar's hands or anywhere else on it, so they are
    // not offered.
    if (item.parentBone != eMMOAttachableBone::None) all.push_back(&item);
  }
  const auto& held = viewerActor->GetCustomData().equipItemID;
  m_kItemUI->Initialize(all, {held.begin(), held.end()}, [this](int id, bool on) {
    on ? viewerActor->EquipItem_ForViewer(id) : viewerActor->UnequipItem_ForViewer(id);
  });
}

// Switching off also hides the colour panel, whose entries belonged to that cloth. When EquipCloth
// returns false, for an unknown row or for the same cloth in the same colour set, the colour panel
// is left as it was.
void MMOCharacterViewer::OnClothSelected(int iClothID, bool bSelected, int iClothColorIndex,
                                         bool bRevertToOriginalColor) {
  if (!bSelected) {
    viewerActor->UnequipCloth(iClothID, true);
    if (m_kColorUI) m_kColorUI->object().setActive(false);
    return;
  }
  if (!viewerActor->EquipCloth(iClothID, iClothColorIndex, bRevertToOriginalColor, true, true)) return;
  const MMOClothData* cloth = Tables().FindClothData(iClothID);
  if (cloth && !cloth->changeableColorIndices.empty()) ShowClothColors(*cloth);
}

// Entry i stands for the channel at place i of changeableColorIndices: with the indices 0 and 2,
// entry 1 changes channel 2. The list called before is copied into the Reset callback, so Reset
// returns to the colours at this moment, however often they have been changed since.
void MMOCharacterViewer::ShowClothColors(const MMOClothData& kCloth) {
  if (!m_kColorUI) return;
  const ePart part = kCloth.clothPartType;
  std::vector<MMOCharacterViewerColorUI::Entry> entries;
  std::vector<MMOColorData> before;
  for (const std::uint8_t channel : kCloth.changeableColorIndices) {
    before.push_back(viewerActor->GetClothColor(part)[channel]);
    entries.push_back({before.back(), MMOCustomUtility::GetPaletteType2(part)});
  }
  m_kColorUI->Initialize(
      entries, [before] { return before; },
      [this, part](int i, const MMOColorData& pair) {
        // The part may wear another cloth by the time a colour is picked, so the channel is looked
        // up anew from what is worn now. With nothing worn, or with fewer channels than the entry
        // needs, the change is dropped.
        const MMOClothData* worn = Tables().FindClothData(viewerActor->GetClothID(part));
        const auto place = static_cast<std::size_t>(i);
        if (worn == nullptr || place >= worn->changeableColorIndices.size()) return;
        viewerActor->SetClothColor(part, worn->changeableColorIndices[place], pair);
      });
}

}  // namespace client
