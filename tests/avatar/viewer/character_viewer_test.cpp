/*
 * Works the character viewer much as a user would and reads the outcome from its actor. The
 * fixture registers the component classes, reads a scene with an avatar and the viewer's panels,
 * and steps the world a few frames. Tests then choose a category and tap an entry by its text, or
 * call the actor directly, and compare cloth ids, colours, items or layer weights. Direct calls
 * pass the panels by, which matters when a tap follows them.
 */
#include "avatar/viewer/character_viewer.h"

#include <gtest/gtest.h>

#include "avatar/avatar_assets.h"
#include "avatar/creation/classes.h"
#include "avatar/viewer/classes.h"
#include "avatar/viewer/viewer_actor.h"
#include "avatar/viewer/viewer_random_ui.h"
#include "engine/animation/animator.h"
#include "engine/graphics/material.h"
#include "engine/render/mesh_renderer.h"
#include "engine/scene/tree_reader.h"
#include "engine/ui/button.h"
#include "engine/ui/classes.h"
#include "engine/ui/label.h"
#include "engine/ui/popup_list.h"
#include "engine/ui/progress_bar.h"
#include "engine/ui/toggle.h"
#include "records/mmo_resource_table_manager.h"
#include "tables/game_table_data_loader.h"
#include "tables/table_source.h"
#include "tools/avatar_studio/avatar_studio.h"
#include "ui/classes.h"

namespace client {
namespace {

using eCategory = eMMOCharacterViewerClothCategory;
using enum eMMOClothPart;

constexpr std::int32_t kShirt = 50001, kWoollyHat = 130001;

// The viewer's own panels around its avatar, which wears the first preset.
struct CharacterViewerTest : testing::Test {
  // The classes are registered before the viewer opens, as the scene text names components such as
  // MMOCharacterViewer. ms_bDone is static, so the destructor has to set it back for the tests
  // that follow.
  CharacterViewerTest() {
    engine::registerUiClasses();
    RegisterInterfaceClasses();
    RegisterAvatarCreationClasses();
    RegisterAvatarViewerClasses();
    GameTableDataLoader::ms_bDone = true;
    openViewer(false);
  }
  ~CharacterViewerTest() override { GameTableDataLoader::ms_bDone = false; }

  void openViewer(bool oldClothes) {
    const std::string scene = std::string(R"({"children": [
      {"name": "Avatar", "MMOCharacterViewerActor": {}, "children": [{"name": "Model", "include": "models/avatar.glb",
        "Animator": {"controller": "models/avatar", "clips": ["models/avatar"]}}]},
      {"name": "Viewer", "include": "windows/viewer_panels",
        "MMOCharacterViewer": {"viewerActor": "/Avatar", "useOldClothTable": )") +
                              (oldClothes ? "true" : "false") + "}}]}";
    EXPECT_TRUE(engine::readScene(studio.world(), scene, "viewer"));
    viewer = studio.world().findFirst<MMOCharacterViewer>();
    actor = studio.world().findFirst<MMOCharacterViewerActor>();
    for (int i = 0; i < 5; ++i) studio.world().step(0.02f);
  }
  engine::SceneObject& at(const char* path) { return *viewer->object().find(path); }
  // As a finger does.
  void tap(const char* panel, std::string_view text) {
    // The text must match exactly. A toggle above the label is taken before a button, and a label
    // with neither is passed over, so the same words may also stand in a mere caption. The test
    // fails if nothing can be tapped.
    for (engine::Label* label : at(panel).allBelow<engine::Label>()) {
      if (label->text() != text) continue;
      if (auto* toggle = label->object().getAbove<engine::Toggle>()) return toggle->onClick({});
      if (auto* button = label->object().getAbove<engine::Button>()) return button->onClick({});
    }
    ADD_FAILURE() << panel << " shows no " << text;
  }

  AvatarStudio studio{CLIENT_CONTENT};
  MMOCharacterViewer* viewer = nullptr;
  MMOCharacterViewerActor* actor = nullptr;
};

TEST_F(CharacterViewerTest, AClothComesInAnyOfItsColours) {
  const auto& sets = MMOResourceTableManager::Instance().FindClothData(kWoollyHat)->defaultColors;
  ASSERT_GE(sets.size(), 2u);
  viewer->OnCategorySelected(eCategory::Hat);
  // The number behind the name is the colour set counted from 1, so _2 leads to index 1.
  tap("Custom_Cloth", "Woolly hat_1");
  EXPECT_EQ(actor->GetClothColor(Hat), sets[0].colors);
  tap("Custom_Cloth", "Woolly hat_2");
  EXPECT_EQ(actor->GetClothID(Hat), kWoollyHat);
  EXPECT_EQ(actor->GetClothColorIndex(Hat), 1);
  EXPECT_EQ(actor->GetClothColor(Hat), sets[1].colors);

  // The edited colour tells the two cases apart: the same cloth in the same index is refused and
  // keeps the edit, while index 0 is accepted and brings its own set.
  actor->SetClothColor(Hat, 0, {});
  EXPECT_FALSE(actor->EquipCloth(kWoollyHat, 1, true, true, true)) << "worn in that colour: it stays as it is";
  EXPECT_EQ(actor->GetClothColor(Hat)[0], MMOColorData{});
  EXPECT_TRUE(actor->EquipCloth(kWoollyHat, 0, true, true, true));
  EXPECT_EQ(actor->GetClothColor(Hat), sets[0].colors);
  // This was also the entry tapped last, and the calls in between went to the actor and not
  // through the panel. So it counts as a second tap and takes the hat off, though it is worn in
  // colour 0.
  tap("Custom_Cloth", "Woolly hat_2");
  EXPECT_EQ(actor->GetClothID(Hat), 0) << "a hat can be taken off";

  viewer->OnCategorySelected(eCategory::Eye);
  tap("Custom_Cloth", "Round eyes_1");
  EXPECT_GT(actor->GetClothID(Eye), 0) << "eyes can only be changed";
}

// The tables that stand already, and a cloth table of the older kind.
struct OldClothes : TableSource {
  explicit OldClothes(TableSource& others) : others(others) {}
  // Answers for the cloth table alone and passes other requests on to the earlier source, which is
  // held by reference and must outlive this one.
  std::optional<std::string> LoadBundleText(const std::string& bundle, const std::string& asset) override {
    if (asset != "MMOCloth") return others.LoadBundleText(bundle, asset);
    return R"({"clothData": [{"id": 7, "clothPartType": "Hat", "materialPath": "Rod_01"}]})";
  }
  TableSource& others;
};

TEST_F(CharacterViewerTest, ClothesOfTheOlderTableHaveTheirMaterialsColours) {
  const OldClothes tables(TableSource::current());
  // Drops the manager that the first viewer used, so that the next one reads its tables anew and
  // finds cloth 7.
  MMOResourceTableManager::SetInstance(nullptr);
  openViewer(true);
  const engine::Color color = AvatarAssets::FindMaterial("Rod_01")->getColor("_Color0Base");
  // Otherwise an unset colour on both sides would pass as equal.
  EXPECT_NE(color, engine::Color());
  const MMOClothData* cloth = MMOResourceTableManager::Instance().FindClothData(7);
  ASSERT_NE(cloth, nullptr);
  EXPECT_EQ(cloth->defaultColors.at(0).colors[0].baseColor, color);
}

TEST_F(CharacterViewerTest, ASplitAvatarReturnsToTheFirstColoursButKeepsEditedOnes) {
  // Index 1, so that the return to 0 after the split can be seen.
  actor->EquipCloth(kShirt, 1, true, true, true);
  const MMOColorData edited{{0.1f, 0.2f, 0.3f, 1}, {0, 0, 0.1f, 1}};
  actor->SetClothColor(Upper, 0, edited);
  tap("Custom_Category", "Combine");
  ASSERT_TRUE(actor->IsCombined());
  EXPECT_FALSE(at("Custom_Category").getBelow<engine::Toggle>()->enabled());
  EXPECT_FALSE(actor->EquipCloth(kWoollyHat, 0, true, true, true));
  tap("Custom_Category", "Combine");
  EXPECT_FALSE(actor->IsCombined());
  EXPECT_EQ(actor->GetClothID(Upper), kShirt);
  EXPECT_EQ(actor->GetClothColorIndex(Upper), 0);
  EXPECT_EQ(actor->GetClothColor(Upper)[0], edited);
}

TEST_F(CharacterViewerTest, SlidersWriteIntoTheRecord) {
  viewer->OnCategorySelected(eCategory::Face);
  auto* slider = at("Custom_Body").getBelow<engine::Slider>();
  slider->setValue(1);
  EXPECT_EQ(actor->GetCustomData().faceValues[0], 255);
  tap("Custom_Body", "Reset");
  EXPECT_EQ(actor->GetCustomData().faceValues[0], 128);
  // 128 / 255 would be 0.502 and fail here, so Reset must put the slider itself in the middle.
  EXPECT_FLOAT_EQ(slider->value(), 0.5f);
}

TEST_F(CharacterViewerTest, PresetsRandomAndPlainLooks) {
  viewer->OnCategorySelected(eCategory::Item);
  tap("Custom_Item", "Balloon");
  EXPECT_NE(actor->GetEquipItemObject(eMMOAttachableBone::LeftHand), nullptr);
  viewer->OnCategorySelected(eCategory::Random);
  // The grid's labels count from 0 and preset ids from 1, so the entry "2" is preset 3.
  tap("Custom_Random/Grid_UserPreset", "2");
  const MMOUserPresetData* third = MMOResourceTableManager::Instance().FindUserPresetData(3);
  EXPECT_EQ(actor->GetFashionID(Hair), third->clothData[3].fashionID);
  EXPECT_EQ(actor->GetEquipItemObject(eMMOAttachableBone::LeftHand), nullptr);
  auto& random = *at("Custom_Random").get<MMOCharacterViewerRandomUI>();
  for (int i = 0; i < 5; ++i) random.OnClickRandomizeAll(true);
  EXPECT_GT(actor->GetClothID(Eye), 0);
  random.OnClickResetAll();
  for (int i = 1; i <= kClothSlotCount; ++i) {
    const auto part = static_cast<eMMOClothPart>(i);
    // A slot must be filled exactly if it is for eyes or one of the two inner pieces; after the
    // reset the others are empty.
    EXPECT_EQ(actor->GetClothID(part) > 0, part == Eye || part == InnerUpper || part == InnerLower) << i;
  }
}

TEST_F(CharacterViewerTest, HoldsWhatWasFishedInBothArms) {
  const auto hand = eMMOAttachableBone::RightHand;
  const auto armsWeight = [this] {
    return actor->GetAnimator()->layerWeight(static_cast<int>(MMOCustomActor::AnimatorLayer::BothArms));
  };
  viewer->OnCategorySelected(eCategory::Item);
  // The boot takes the fish's place without a tap to put the fish away. A second tap on the boot
  // then empties the hand and brings the arms' layer back to 0.
  for (const char* caught : {"Fish_Goldfish1", "Trash_Boot"}) {
    tap("Custom_Item", caught);
    ASSERT_NE(actor->GetEquipItemObject(hand), nullptr) << caught;
    EXPECT_EQ(actor->GetEquipItemObject(hand)->allBelow<engine::Renderer>().size(), 1u) << caught;
    EXPECT_EQ(armsWeight(), 1) << caught;
  }
  tap("Custom_Item", "Trash_Boot");
  EXPECT_EQ(actor->GetEquipItemObject(hand), nullptr);
  EXPECT_EQ(armsWeight(), 0);
}

TEST_F(CharacterViewerTest, AnimationsGoRound) {
  auto* list = at("Custom_Animation").getBelow<engine::PopupList>();
  at("Custom_Animation/Button_Prev").get<engine::Button>()->onClick({});
  // One back from the first entry leads to the last, number 19 of 20; adding or removing an
  // animation changes this number.
  EXPECT_EQ(list->selected(), 19);
  at("Custom_Animation/Button_Next").get<engine::Button>()->onClick({});
  EXPECT_EQ(list->selected(), 0);
}

}  // namespace
}  // namespace client
