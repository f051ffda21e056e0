/*
 * Tests the stack of lobby screens with small ones built from JSON. The fixture is also the
 * ClientFront, so it hears the interface sounds and decides whether this is the lobby. openPanel()
 * and close() act and then let 0.3 seconds pass, enough for the closing animation; tests that look
 * at a screen while it closes call the PanelChanger directly. shown() sums up what is visible, and
 * closed collects the letters of the screens whose functions have run.
 */
#include "ui/panel_changer.h"

#include "engine/ui/touch_area.h"
#include "engine/ui/tween_player.h"
#include "foundation/client_front.h"
#include "tests/engine/ui/ui_scene.h"
#include "ui/classes.h"
#include "ui/top_title.h"

namespace client {
namespace {

// Screens A to D, of which C doesn't wait below others, and E, which never closes. Closing takes 0.2 seconds.
class PanelChangerTest : public engine::UiScene, protected ClientFront {
 protected:
  PanelChangerTest() {
    RegisterInterfaceClasses();
    open(1280);
  }
  // The screen size outlives the fixture, and one test makes it narrow.
  ~PanelChangerTest() override { engine::setScreenSizeWithoutWindow(1280, 720); }
  void PlayUISound(eUISound eSound) override { sounds += std::to_string(static_cast<int>(eSound)); }
  bool IsLobby() override { return lobby; }
  void open(int width) {
    engine::setScreenSizeWithoutWindow(width, 720);
    // Gives a screen with a 0.2 second fade and a touch area. more is put right behind the type,
    // so it has to start with a comma.
    const auto panel = [](const std::string& name, const std::string& type, const std::string& more) {
      return R"({"name": ")" + name +
             R"(", "TweenPlayer": {}, "TweenAlpha": {"duration": 0.2}, "Widget": {}, "TouchArea": {},
                 "PanelBase": {"m_eType": ")" +
             type + '"' + more + "}}, ";
    };
    object = add(R"({"name": "Screens", "PanelChanger": {"m_iBackButtonVisibleDepth": 1, "m_objBackButton": "Back",
        "m_listWindow": ["A", "B", "C", "D", null, "E"], "decoLeft": "Deco"}, "children": [)" +
                 panel("A", "Panel_GameSelect", "") + panel("B", "Panel_ModeSelect", "") +
                 panel("C", "Panel_Shop", R"(, "m_bCloseOnOpenOtherPanel": true)") + panel("D", "Panel_Ready", "") +
                 R"({"name": "E", "Panel_Empty": {"m_eType": "IngameHUD"}}, {"name": "Back"}, {"name": "Deco"}]})");
    panels = object->get<PanelChanger>();
    step();
  }
  bool openPanel(char name) {
    const bool opened = panels->OpenPanel(name - 'A', [this, name] { closed += name; });
    step(0.3f);
    return opened;
  }
  bool close(int index = -1) {
    const bool done = panels->ClosePanel(index);
    step(0.3f);
    return done;
  }
  // The screens that show and the back button, then the top one.
  std::string shown() const {
    std::string names;
    for (const char* name : {"A", "B", "C", "D", "E", "Back"}) {
      if (object->find(name)->active()) names += name;
    }
    const PanelBase* top = panels->GetCurPanel();
    return names + "/" + (top ? top->object().name() : "");
  }

  engine::SceneObject* object = nullptr;
  PanelChanger* panels = nullptr;
  std::string sounds;
  bool lobby = true;
  std::string closed;  // whose functions have run
};

TEST_F(PanelChangerTest, OneScreenShowsAndTheOthersWaitBelow) {
  EXPECT_EQ(shown(), "/");
  EXPECT_TRUE(openPanel('A'));
  EXPECT_TRUE(openPanel('A'));  // is there already
  EXPECT_EQ(shown(), "A/A");
  openPanel('B');
  openPanel('D');
  EXPECT_EQ(shown(), "DBack/D");
  openPanel('B');  // which lies right below: back to it
  EXPECT_EQ(shown(), "BBack/B");
  EXPECT_EQ(closed, "D");
  openPanel('D');
  // A lies at the bottom and not right below D, so this doesn't lead back to it: the stack becomes
  // A, B, D, A. The function belongs to the screen and not to its place in the stack, so closing
  // the upper A uses it up and the lower one has none left.
  openPanel('A');  // once more, on top of all
  EXPECT_EQ(shown(), "ABack/A");
  close();
  close();
  EXPECT_EQ(shown(), "BBack/B");
  EXPECT_EQ(closed, "DAD");
  close();
  close();
  EXPECT_EQ(shown(), "/");
  EXPECT_EQ(closed, "DADB");  // hidden screens kept their functions; A's has run
  sounds.clear();
  EXPECT_FALSE(close());
  // With nothing left to close there is only a sound.
  EXPECT_EQ(sounds, "1");
}

TEST_F(PanelChangerTest, SomeScreensDontWaitBelowOthers) {
  openPanel('A');
  openPanel('C');
  EXPECT_TRUE(panels->OpenPanel(ePanelType::Panel_Ready));
  EXPECT_TRUE(object->find("C")->active());  // its closing still shows
  step(0.3f);
  EXPECT_EQ(shown(), "DBack/D");
  close();
  EXPECT_EQ(shown(), "A/A");
  // C was opened with a function, but making way for another screen doesn't call it.
  EXPECT_EQ(closed, "");
}

// Touches end as soon as the closing begins, not when the screen is gone. A closing A is no longer
// the top one, so B may open. B is closed through the panel itself and remains on top until its
// animation ends, which blocks the stack.
TEST_F(PanelChangerTest, AClosingScreenTakesNoTouches) {
  const auto* area = object->find<engine::TouchArea>("A");
  openPanel('A');
  panels->ClosePanel();
  EXPECT_FALSE(area->enabled());
  openPanel('B');
  EXPECT_FALSE(panels->GetCurPanel()->IsClosing());
  panels->GetCurPanel()->ClosePanel(false, false);
  EXPECT_FALSE(panels->OpenPanel(ePanelType::Panel_Shop));  // not while the top one closes
  step(0.3f);
  EXPECT_TRUE(openPanel('A'));
  EXPECT_TRUE(area->enabled());
}

TEST_F(PanelChangerTest, RefusesWhileItIsOff) {
  openPanel('A');
  // Switching off is counted: two times off need two times on. Surplus calls to switch on aren't
  // saved up, so after one too many a single off still works.
  panels->SetEnable(false);
  panels->SetEnable(false);
  panels->SetEnable(true);
  EXPECT_FALSE(openPanel('B'));
  EXPECT_FALSE(close());
  panels->OnButtonBack();
  panels->SetEnable(true);
  panels->SetEnable(true);  // once too often
  panels->SetEnable(false);
  EXPECT_FALSE(panels->GetEnable());
  add(R"({"name": "Bar", "TopTitle": {}})")->get<TopTitle>()->OnButtonHome();
  panels->SetEnable(true);
  EXPECT_EQ(shown(), "A/A");

  // This is E, whose number is 5 because of the null in the list.
  openPanel('E' + 1);
  EXPECT_FALSE(close());  // it refuses
  EXPECT_EQ(shown(), "EBack/E");
  EXPECT_FALSE(panels->OpenPanel(ePanelType::Panel_Friend));  // isn't there
}

TEST_F(PanelChangerTest, AllCloseAtOnceOrOneWithItsEnd) {
  openPanel('A');
  openPanel('B');
  panels->CloseAll([this] { closed += "!"; }, true, true);
  EXPECT_EQ(shown(), "/");
  // Only the top screen's function runs, then the one given here. A was hidden, and its function
  // is passed over.
  EXPECT_EQ(closed, "B!");

  openPanel('D');
  // This one takes its time. The stack is off until the closing has ended, and the given function
  // comes only then. D's own isn't called.
  panels->run(panels->ProcessCloseAll(
      3, [this] { closed += "."; }, false));
  step(0.1f);
  EXPECT_FALSE(panels->GetEnable());
  EXPECT_EQ(closed, "B!");
  for (int i = 0; i < 3; ++i) step(0.1f);
  EXPECT_TRUE(panels->GetEnable());
  EXPECT_EQ(closed, "B!.");
}

TEST_F(PanelChangerTest, BackLeadsThroughAGameAndThenOut) {
  lobby = false;
  openPanel('A');
  openPanel('B');
  panels->OnButtonBack();
  step(0.3f);
  EXPECT_EQ(shown(), "A/A");
  panels->OnButtonBack();  // would ask whether to quit
  EXPECT_EQ(shown(), "A/A");
}

TEST_F(PanelChangerTest, NarrowScreensHaveNoRoomBesideTheirScreens) {
  EXPECT_TRUE(object->find("Deco")->active());
  // The old screens must go before the new ones are built for the narrow size, or two sets would
  // exist side by side.
  object->destroyNow();
  open(960);
  EXPECT_FALSE(object->find("Deco")->active());
}

}  // namespace
}  // namespace client
