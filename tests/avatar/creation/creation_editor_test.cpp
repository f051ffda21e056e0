/*
 * Drives the avatar editor through its panels and handlers, as a player's clicks and drags would.
 * The fixture reads a small scene with a room, an avatar and the panels, and starts editing with
 * preset 1. Two states are compared throughout: what the actor shows at the moment, and the
 * editor's record, which undo and redo move through. While a slider or colour is being dragged
 * only the actor changes; the record follows when the drag ends.
 */
#include "avatar/creation/creation_editor.h"

#include <gtest/gtest.h>

#include "avatar/avatar_frame.h"
#include "avatar/creation/classes.h"
#include "avatar/creation/color_picker.h"
#include "avatar/creation/creation_custom_panel.h"
#include "avatar/creation/detail_groups.h"
#include "avatar/creation/random_avatar.h"
#include "avatar/mmo_custom_actor.h"
#include "avatar/preview/classes.h"
#include "engine/core/random.h"
#include "engine/render/camera.h"
#include "engine/scene/class_info.h"
#include "engine/scene/tree_reader.h"
#include "engine/ui/button.h"
#include "engine/ui/classes.h"
#include "engine/ui/label.h"
#include "engine/ui/progress_bar.h"
#include "engine/ui/scroll_view.h"
#include "engine/ui/toggle.h"
#include "tools/avatar_studio/avatar_studio.h"
#include "ui/classes.h"

namespace client {
namespace {

// The real panels around the real avatar, without an account behind them.
struct TestEditor : CreationEditor {
  // Left empty so that the base's own start doesn't run; the fixture calls Start once the scene
  // has been read.
  void OnCreate() override {}
  void Start(int iPresetID) { StartEditing(iPresetID); }
  MMOCustomActor& Actor() { return *m_kActor; }
  // Hands on the base's fields, so that the scene can set m_kActor and m_kCamera on a TestEditor.
  static void describe(engine::Description& d) { CreationEditor::describe(d); }
};

// Registers the classes before it reads the scene, because the scene's text names them. The studio
// is a member with an initializer and therefore exists before the constructor's body uses its
// world.
struct CreationEditorTest : testing::Test {
  CreationEditorTest() {
    engine::registerUiClasses();
    RegisterInterfaceClasses();
    RegisterAvatarCreationClasses();
    RegisterAvatarPreviewClasses();
    engine::registerClasses<TestEditor>();
    // A fixed seed makes the random looks the same in every run.
    engine::Random::shared().seed(7);
    const std::string scene = R"({"children": [
      {"name": "Room", "include": "things/dressing_room", "children": [
        {"name": "Camera", "MMOCharacterViewerCameraController": {"target": "/Avatar"}}]},
      {"name": "Avatar", "include": "things/avatar"},
      {"name": "Creation", "include": "windows/creation_panels",
        "TestEditor": {"m_kActor": "/Avatar", "m_kCamera": "/Room/Camera"}}]})";
    EXPECT_TRUE(engine::readScene(studio.world(), scene, "creation"));
    editor = studio.world().findFirst<TestEditor>();
    editor->Start(1);
  }
  // Refers to the editor's present record, so a test that wants to compare with an earlier state
  // has to copy it first. The pointer behind it isn't checked here.
  const MMOUserCustomData& record() { return *editor->GetUserCustomData(); }
  engine::SceneObject& at(const char* path) { return *editor->object().find(path); }

  AvatarStudio studio{CLIENT_CONTENT};
  TestEditor* editor = nullptr;
};

TEST_F(CreationEditorTest, TheFirstPresetIsPutOnByItsToggle) {
  ASSERT_NE(editor->GetUserCustomData(), nullptr);
  EXPECT_EQ(record(), editor->Actor().GetCustomData());
  EXPECT_GT(record().Cloth(eMMOClothPart::Eye).fashionID, 0);
  EXPECT_FALSE(at("Panel_MainMenu/Grid_TopButton/Button_Undo").get<engine::Button>()->enabled());
}

TEST_F(CreationEditorTest, AnotherPresetComesInTheSameClothes) {
  const MMOUserCustomData first = record();
  editor->OnPresetSelected(2);
  for (std::size_t i = 0; i < first.clothData.size(); ++i) {
    // Face slots come from the preset and may differ; the clothes in all other slots have to stay.
    if (IsFaceSlot(i)) continue;
    EXPECT_EQ(record().clothData[i].fashionID, first.clothData[i].fashionID) << i;
  }
  EXPECT_NE(record(), first);
  editor->OnCustomUndo();
  EXPECT_EQ(record(), first);
  editor->OnCustomRedo();
  EXPECT_NE(record(), first);
}

TEST_F(CreationEditorTest, RandomLooksKeepTheClothesAndResetReturnsToThePreset) {
  const MMOUserCustomData preset = record();
  // 25 rounds are meant to fill the history, so that its limit shows in the number of undos below.
  for (int i = 0; i < 25; ++i) {
    editor->OnRandomizePreset();
    EXPECT_GT(record().Cloth(eMMOClothPart::Eye).fashionID, 0) << "nobody goes without eyes";
    EXPECT_EQ(record().Cloth(eMMOClothPart::Upper), preset.Cloth(eMMOClothPart::Upper));
  }
  int steps = 0;
  while (at("Panel_MainMenu/Grid_TopButton/Button_Undo").get<engine::Button>()->enabled()) {
    editor->OnCustomUndo();
    ++steps;
  }
  // The present look takes one of the MAX_UNDO places, which leaves one step fewer to go back.
  EXPECT_EQ(steps, CustomHistory::MAX_UNDO - 1);
  // Reset has to find the preset by itself, whatever look the undos ended at.
  editor->OnCustomReset();
  EXPECT_EQ(record(), preset);
}

TEST_F(CreationEditorTest, SavedLooksCanBeLoaded) {
  EXPECT_FALSE(at("Panel_MainMenu/Grid_TopButton/Button_Load").get<engine::Button>()->enabled());
  const MMOUserCustomData saved = record();
  editor->OnCustomSave();
  editor->OnRandomizePreset();
  editor->OnCustomLoad();
  EXPECT_EQ(record(), saved);
}

TEST_F(CreationEditorTest, ASliderChangesTheAvatarAndAsksForOneStepAtItsEnd) {
  editor->OnSetPage(eMMOCharacterCreationUIPage::Customizing);
  auto* slider = at("Panel_Custom").getBelow<engine::Slider>();
  ASSERT_NE(slider, nullptr);
  // A Ref turns false once its object is gone, so it shows later whether undo rebuilt the groups
  // or kept them.
  const engine::Ref<engine::SceneObject> group = slider->object().parent()->parent()->parent();
  const MMOUserCustomData before = record();
  slider->setValue(1);
  slider->setValue(0.5f);
  // Half of 255 is 127.5, which lies between 127 and 128 and becomes 128.
  EXPECT_EQ(editor->Actor().GetCustomData().faceValues[0], 128) << "halves go to the even number";
  slider->setValue(0);
  EXPECT_EQ(record(), before) << "no step while the finger moves";
  // Setting a value only moves the slider. The end of the drag has to be announced by hand, and
  // that is what puts the 0 into the record.
  slider->onDragFinished.invoke(*slider);
  EXPECT_EQ(record().faceValues[0], 0);
  editor->OnCustomUndo();
  EXPECT_TRUE(group) << "the groups stay and show the older record";
  // The tolerance tells the record's 128 from a slider left at one half: 128 / 255 is about 0.502,
  // which is more than 0.001 away from 0.5.
  EXPECT_NEAR(at("Panel_Custom").getBelow<engine::Slider>()->value(), 128 / 255.0f, 0.001f);
}

TEST_F(CreationEditorTest, TheTallestAvatarStaysBelowTheButtonsAboveIt) {
  constexpr float kButtons = 0.88f;  // of the picture's height
  constexpr std::int32_t kWoollyHat = 1300010;
  const engine::Camera& camera = *engine::Camera::main(studio.world());
  // Height of the avatar's highest point in the picture, as a share from 0 to 1.
  const auto top = [&] { return camera.worldToViewport({0, FindTop(editor->Actor()), 0}).y; };
  const auto wait = [&] {
    // 100 steps of 0.02 make two seconds, in which the camera comes to rest at its new distance.
    for (int i = 0; i < 100; ++i) studio.world().step(0.02f);
  };
  wait();
  const float distance = camera.object().position().z;
  auto greatest = record().bodyValues;
  greatest.fill(255);
  // Goes to the actor directly and past the editor, so the record keeps the old body and can
  // restore it below.
  editor->Actor().UpdateBodyValues(greatest);
  editor->Actor().EquipFashion(kWoollyHat, true);
  wait();
  EXPECT_LT(top(), kButtons);
  editor->Actor().SetCustomData(record());
  wait();
  EXPECT_NEAR(camera.object().position().z, distance, 0.01f);
}

TEST_F(CreationEditorTest, ColoursAskForOneStepAtTheirEndAndFollowWhatIsWorn) {
  editor->OnSetPage(eMMOCharacterCreationUIPage::Customizing);
  auto* panel = at("Panel_Custom").get<MMOCharacterCreationCustomPanel>();
  panel->SelectMainMenu(3);  // clothes: the shirt and its colours come first
  auto* colors = at("Panel_Custom").getBelow<MMOCharacterCreationDetailColorGroup>();
  ASSERT_NE(colors, nullptr);
  const engine::SceneObject& selector = at("Panel_Custom/ColorSelector");
  // Opens the selector for channel 1, the same index that is read from the colours below.
  colors->OnSelectColor(1, true);
  ASSERT_TRUE(selector.active());

  const MMOColorData before = record().Cloth(eMMOClothPart::Upper).colors[1];
  // Inactive objects are searched as well, so the picker is found even if it isn't showing.
  auto* picker = selector.getBelow<MMOCharacterViewerColorPickerUI>(engine::Include::Inactive);
  const engine::Color blue{0, 0, 1, 1};
  // The second argument says whether the drag has ended: false changes only the actor, true also
  // makes the step in the record.
  picker->onColorChanged(blue, false);
  EXPECT_EQ(editor->Actor().GetClothColor(eMMOClothPart::Upper)[1].baseColor, blue);
  EXPECT_EQ(record().Cloth(eMMOClothPart::Upper).colors[1], before) << "no step while the finger moves";
  picker->onColorChanged(blue, true);
  EXPECT_EQ(record().Cloth(eMMOClothPart::Upper).colors[1].baseColor, blue);
  editor->OnCustomUndo();
  EXPECT_EQ(record().Cloth(eMMOClothPart::Upper).colors[1], before);
  EXPECT_TRUE(selector.active());

  // Choosing what is already worn takes it off, and the colours lose the piece they belonged to.
  editor->OnClothSelected(editor->Actor().GetFashionID(eMMOClothPart::Upper), false, true);
  EXPECT_FALSE(selector.active()) << "what it coloured was taken off";
}

TEST_F(CreationEditorTest, AShorterPageComesBackIntoView) {
  editor->OnSetPage(eMMOCharacterCreationUIPage::Customizing);
  at("Panel_Custom").get<MMOCharacterCreationCustomPanel>()->SelectMainMenu(3);
  auto* view =
      at("Panel_Custom").getBelow<MMOCharacterCreationDetailColorGroup>()->object().getAbove<engine::ScrollView>();
  ASSERT_TRUE(view && view->canScrollVertically());
  // Scrolls to the end of the page while the shirt's colours still make it long.
  view->setPlace({0, 1});
  const float end = view->object().localPosition().y;
  editor->OnClothSelected(editor->Actor().GetFashionID(eMMOClothPart::Upper), false, true);
  const float shown = view->object().localPosition().y;
  EXPECT_LT(shown, end) << "its colours have gone";
  // Going to the end again must not move anything, which shows that the view already stood at the
  // end of the shorter page.
  view->setPlace({0, 1});
  EXPECT_EQ(shown, view->object().localPosition().y);
}

TEST_F(CreationEditorTest, OutfitsStayWithTheNextPresetAndAfterAReset) {
  editor->OnClothPreview(2);
  // A copy, since the record changes with the reset and the preset that follow.
  const auto worn = record().Cloth(eMMOClothPart::Onepiece);
  EXPECT_GT(worn.fashionID, 0);
  editor->OnCustomReset();
  editor->OnPresetSelected(4);
  EXPECT_EQ(record().Cloth(eMMOClothPart::Onepiece).fashionID, worn.fashionID);
}

}  // namespace
}  // namespace client
