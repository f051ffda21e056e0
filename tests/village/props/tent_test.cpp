/*
 * Clicks on a tent and looks at which windows open, and reads the plate above it. The fixture
 * places a stage, which supplies the plate's template, and one tent; the tests then set owner,
 * title and head counts. The user has the number 1, so data with owner 1 make the tent the user's
 * own and 9 makes it a stranger's.
 */
#include "engine/ui/input_field.h"
#include "tests/ui/window_scene.h"
#include "ui/windows/input_popup.h"
#include "village/actors/classes.h"
#include "village/props/classes.h"
#include "village/props/mmo_tent.h"
#include "village/signs/classes.h"
#include "village/signs/mmo_user_name.h"

namespace client {
namespace {

struct TentTest : WindowScene {
  TentTest() {
    RegisterVillageActorsClasses();
    RegisterVillagePropClasses();
    RegisterVillageSignsClasses();
    RecvGlobalData::Instance().m_lIdx = 1;
    engine::readScene(world, R"({"children": [
        {"name": "Stage", "MMOActorManager": {"actorNameTemplate": "template:ui/name_plate"}},
        {"name": "Tent", "at": [3, 0, 0], "MMOTent": {}, "children": [
          {"name": "Model", "children": [{"name": "cc_namecard", "at": [0, 2, 0]}]}]}]})",
                      "test");
    world.findObject("Stage")->get<MMOActorManager>()->setEnabled(false);
    tent = world.findObject("Tent")->get<MMOTent>();
  }

  bool isOpen(eWindow eKind) { return windows().GetWindow(eKind) != nullptr; }

  engine::Ref<MMOTent> tent;
};

// The later count of 3 replaces the 2 given with the data. The plate hangs at the name card, so
// the tent's (3, 0, 0) and the card's height of 2 give (3, 2, 0).
TEST_F(TentTest, ItsPlateTellsWhoIsInside) {
  tent->SetData(9, "Camp", 2, 8);
  tent->SetNowUserCount(3);
  step();
  const auto* plate = tent->object().getBelow<MMOUserName>();
  ASSERT_TRUE(plate);
  EXPECT_EQ(plate->GetUserName(), "(3/8)\nCamp");
  EXPECT_LT(glm::distance(plate->object().position(), engine::Vec3(3, 2, 0)), 0.001f);
}

TEST_F(TentTest, VisitorsNeedThePasswordAndAFullOneTakesNobody) {
  tent->SetData(1, "Mine", 8, 8);
  tent->ClickTent();
  EXPECT_TRUE(isOpen(eWindow::DialogueOK)) << "it refuses even its owner";
  windows().CloseDialoguePopup(false);
  step();
  // One place is free now, and the owner gets no password window.
  tent->SetNowUserCount(7);
  tent->ClickTent();
  EXPECT_FALSE(isOpen(eWindow::Input));

  tent->SetData(9, "Camp", 3, 8);
  tent->ClickTent();
  const engine::SceneObject* popup = windows().GetWindow(eWindow::Input);
  ASSERT_TRUE(popup);
  // A second click must keep the window that is open, not put another over it.
  tent->ClickTent();
  EXPECT_EQ(windows().GetWindow(eWindow::Input), popup);
  auto* field = popup->getBelow<engine::InputField>();
  // An empty field brings up a message and leaves the input open for another try; with some text
  // in it, confirming closes it.
  popup->get<InputPopup>()->OnButtonConfirm();
  EXPECT_TRUE(isOpen(eWindow::DialogueOK)) << "nothing was written";
  EXPECT_TRUE(isOpen(eWindow::Input));
  windows().CloseDialoguePopup(false);
  step();
  field->setText("secret");
  popup->get<InputPopup>()->OnButtonConfirm();
  step();
  EXPECT_FALSE(isOpen(eWindow::Input));

  tent->ClickTent();
  popup = windows().GetWindow(eWindow::Input);
  // The popup outlives the tent it asks for, so confirming has to cope with a tent that has been
  // destroyed in the meantime.
  tent->object().destroyNow();
  popup->get<InputPopup>()->OnButtonConfirm();
  step();
  EXPECT_FALSE(isOpen(eWindow::Input)) << "nobody can join what has gone";
}

}  // namespace
}  // namespace client
