/*
 * Drives popups by calling their methods directly and compares labels, stored preferences and a
 * log of what was heard. The callbacks made by noting() write to that log, and so do sounds, so
 * one string shows both what happened and in which order. takeHeard() returns the log and empties
 * it; tests call it just before the step that matters to drop what the opening left there.
 */
#include "engine/device/web_view.h"
#include "engine/scene/description.h"
#include "engine/ui/input_field.h"
#include "engine/ui/progress_bar.h"
#include "engine/ui/toggle.h"
#include "tests/ui/window_scene.h"
#include "ui/data_loading_popup.h"
#include "ui/windows/count_popup.h"
#include "ui/windows/input_popup.h"
#include "ui/windows/video_popup.h"
#include "ui/windows/web_page_popup.h"

namespace client {
namespace {

class PopupsTest : public WindowScene {
 protected:
  std::string count() { return textAt(eWindow::Count, "Window/Grid/Label_Count"); }
  std::string price() { return textAt(eWindow::Count, "Window/Grid/Group_Price/Label"); }
  // A count that can't be paid is told by its colour: its green part is then below 1. The window
  // has to be open, as it is used without a check.
  bool affordable() {
    return windows().GetWindow(eWindow::Count)->find<engine::Label>("Window/Grid/Label_Count")->color().g == 1;
  }
};

TEST_F(PopupsTest, CountingKeepsToItsRangeAndTellsWhatCanBePaid) {
  // With 50 jewels and a price of 20, three cost 60 and are too dear, while two cost 40 and can be
  // paid.
  RecvGlobalData::Instance().m_iJewel = 50;
  CountPopup* popup =
      windows().OpenCountPopup({.iMinCount = 1,
                                .iMaxCount = 10,
                                .iDefaultCount = 3,
                                .ePriceType = eCountPrice::Jewel,
                                .iPrice = 20,
                                .bComparePrice = true,
                                .funcOnConfirm = [this](int n) { return note(std::to_string(n)), true; },
                                .funcOnClose = noting("closed")});
  auto* slider = popup->object().find<engine::Slider>("Window/Grid/Slider");
  // The slider shows the place within the range, not the share of the maximum: (3 - 1) / (10 - 1)
  // = 2/9.
  EXPECT_NEAR(slider->value(), 2.0f / 9, 0.001f);
  EXPECT_EQ(count() + " " + price(), "3 60");
  EXPECT_FALSE(affordable());
  popup->OnButtonMinus();
  EXPECT_EQ(count() + " " + price(), "2 40");
  EXPECT_TRUE(affordable());
  // Half of the range is 1 + 0.5 * 9 = 5.5, which is cut down to 5.
  slider->setValue(0.5f);
  EXPECT_EQ(count(), "5");
  // From outside the range a step leads back into it.
  popup->SetValue(25);
  // SetValue() keeps the 25 until the step: had it been limited to 10 at once, the minus would
  // lead to 9. Now 24 is brought back to 10, and below, -5 + 1 = -4 is brought up to 1.
  popup->OnButtonMinus();
  EXPECT_EQ(count(), "10");
  popup->SetValue(-5);
  popup->OnButtonPlus();
  EXPECT_EQ(count(), "1");

  takeHeard();
  popup->OnButtonConfirm();
  // Confirming hands over the number but leaves the window there. The closing callback comes with
  // the back key, and just once.
  EXPECT_TRUE(windows().GetWindow(eWindow::Count));
  pressBack();
  EXPECT_EQ(takeHeard(), "1 closed sound1");
}

TEST_F(PopupsTest, ALargePurchaseNeverLooksCheap) {
  // 100,000 * 30,000 is 3,000,000,000, more than the 2,147,483,647 that fit into 32 signed bits.
  // Wrapped around, it would be -1,294,967,296, which any purse could pay.
  windows().OpenCountPopup({.iMaxCount = 100000,
                            .iDefaultCount = 100000,
                            .ePriceType = eCountPrice::Coin,
                            .iPrice = 30000,
                            .bComparePrice = true});
  EXPECT_EQ(price(), "3,000,000,000");
  EXPECT_FALSE(affordable());
  windows().CloseCountPopup(false);

  // Nothing to choose and nothing to pay: a full slider and no price.
  const CountPopup* popup = windows().OpenCountPopup({.ePriceType = eCountPrice::Coin});
  // Minimum and maximum are the same here, so the usual share would be a division by zero.
  EXPECT_EQ(popup->object().find<engine::Slider>("Window/Grid/Slider")->value(), 1);
  EXPECT_FALSE(popup->object().find("Window/Grid/Group_Price")->activeSelf());
}

TEST_F(PopupsTest, ALineOfTextCanBeTyped) {
  InputPopup* popup = windows().OpenInputPopup();
  // The 5 limits the length: "abc" is there already, so of "defgh" only "de" still fits.
  popup->OpenPopup(
      20200001, "abc", 20100001, 5, [this](const std::string& text) { note(text); }, noting("closed"));
  auto* field = popup->object().find<engine::InputField>("Window/Input");
  EXPECT_EQ(popup->GetValue(), "abc");
  EXPECT_TRUE(field->selected());
  EXPECT_EQ(popup->object().localPosition().y, 160);
  step();
  type("defgh");
  takeHeard();
  popup->OnButtonConfirm();
  pressBack();
  // The text is handed over before the closing is told, and the back key after the confirm doesn't
  // cause a second "closed".
  EXPECT_EQ(takeHeard(), "abcde closed sound1");
  EXPECT_FALSE(windows().GetWindow(eWindow::Input));

  popup = windows().OpenInputPopup();
  // This form takes no starting text. Its second number is the hint, which goes to the placeholder
  // and leaves the text empty.
  popup->OpenPopup(20200001, 20100003, 20100001, {});
  field = popup->object().find<engine::InputField>("Window/Input");
  EXPECT_EQ(field->text() + "/" + field->placeholder(), "/20100003");
  // Both the plain space and the wide one, U+3000, are taken off the ends.
  field->setText(" Coco\u3000 ");
  EXPECT_EQ(popup->GetValue(), "Coco") << "nobody sees the spaces that keyboards add";
}

TEST_F(PopupsTest, TheBusySignShowsAsLongAsAnybodyWaits) {
  // The sign is hidden at first, so a search among active objects alone would miss it.
  const auto* sign = world.findFirst<DataLoadingPopup>(engine::Include::Inactive);
  ASSERT_TRUE(sign);
  const auto show = [sign](bool bShow, bool bShowUI = true) {
    DataLoadingPopup::ShowLoadingIcon(bShow, bShowUI);
    EXPECT_EQ(sign->object().active(), DataLoadingPopup::GetIsShowLoadingIcon());
    return DataLoadingPopup::GetIsShowLoadingIcon();
  };
  // Hiding what nobody has shown must not count below zero, or the next caller's sign would stay
  // away. From here the number of waiting callers goes 1, 2, 1, 0, 1.
  EXPECT_FALSE(show(false));
  EXPECT_TRUE(show(true, false));
  EXPECT_TRUE(show(true));
  EXPECT_FALSE(sign->object().find("Group")->active());  // the first caller has chosen to hide it
  EXPECT_TRUE(show(false));
  EXPECT_FALSE(show(false));
  EXPECT_TRUE(show(true));
  EXPECT_TRUE(sign->object().find("Group")->active());
  // Takes back the last show, so that no caller is left waiting after the test.
  show(false);
}

TEST_F(PopupsTest, ThePolicyGoesASecondAfterTheAgreement) {
  policy = "http://127.0.0.1:1/policy";
  windows().OpenPolicyPopup(noting("agreed"));
  const engine::SceneObject* window = windows().GetWindow(eWindow::Policy);
  EXPECT_EQ(window->find<engine::WebView>("WebViewBG")->address(), "http://127.0.0.1:1/policy");
  auto* toggle = window->find<engine::Toggle>("Group_Button/Toggle_Check");
  takeHeard();
  toggle->setValue(true);
  EXPECT_EQ(preferences.getInt("Policy_"), 1);
  // Three steps make 0.75 seconds, still short of the second, so nothing may be heard yet.
  for (int i = 0; i < 3; ++i) step(0.25f);
  toggle->setValue(false);
  EXPECT_EQ(preferences.getInt("Policy_"), 0);
  EXPECT_EQ(takeHeard(), "");
  // Now 1.25 seconds have passed since the tick. Taking the tick back has set the stored answer to
  // 0, but it doesn't stop the window from closing and calling back.
  for (int i = 0; i < 2; ++i) step(0.25f);
  EXPECT_EQ(takeHeard(), "agreed");
  EXPECT_FALSE(windows().GetWindow(eWindow::Policy));
}

TEST_F(PopupsTest, AnEventCanBeHiddenForItsDay) {
  // With the offset of two hours it is 01:00 on June 2 for the player, so June 2 must be stored.
  // Reckoned in UTC it would still be June 1.
  world.clock().setUtcNow(*engine::DateTime::parse("2021-06-01 23:00:00"));
  world.clock().setUtcOffset(2 * 3600);
  // The run without hiding comes first, while nothing has been stored that could be taken for its
  // result.
  for (const bool hide : {false, true}) {
    windows().OpenEventPopup("http://127.0.0.1:1/event", noting("closed"));
    windows().GetWindow(eWindow::Event)->find<engine::Toggle>("Group_Button/Toggle_Check")->setValue(hide);
    takeHeard();
    pressBack();
    EXPECT_EQ(takeHeard(), "closed");
    EXPECT_EQ(preferences.getText("Event_"), hide ? "2021-06-02 00:00:00" : "");
  }
  // Without an address no window opens, but the callback is still called, so whoever waits for it
  // can go on.
  EXPECT_FALSE(windows().OpenEventPopup("", noting("closed")));
  EXPECT_EQ(takeHeard(), "closed");
}

TEST_F(PopupsTest, TheAnswerAboutNoticesIsKept) {
  for (const char* answer : {"OnButtonDisagree", "OnButtonAgree"}) {
    windows().OpenNotificationPopup(noting("closed"));
    takeHeard();
    windows().GetWindow(eWindow::Notification)->call(answer);
    EXPECT_EQ(takeHeard(), "closed");
    // The 5 is what comes back if nothing was stored, so a missing answer can't pass for a "no".
    EXPECT_EQ(preferences.getInt("Notification", 5), answer == std::string("OnButtonAgree") ? 1 : 0);
    EXPECT_FALSE(windows().GetWindow(eWindow::Notification));
  }
}

TEST_F(PopupsTest, AVideoTellsOfItsEndHoweverItGoes) {
  windows().OpenVideoPopup(nullptr, {}, noting("closed"));
  takeHeard();
  pressBack();
  EXPECT_TRUE(windows().GetWindow(eWindow::Video)) << "the back key does nothing behind a film";
  windows().GetWindow(eWindow::Video)->call("OnButtonOK");
  step();
  EXPECT_EQ(takeHeard(), "sound2 closed");

  // Accepts any name, so that "Next" can be loaded without a description of it. The change of
  // scene takes the window away, and its callback must be called even then.
  world.setSceneBuilder([](engine::World&, const std::string&) { return true; });
  windows().OpenVideoPopup(nullptr, {}, noting("closed"));
  takeHeard();
  world.loadScene("Next");
  step();
  EXPECT_EQ(takeHeard(), "closed");
}

TEST_F(PopupsTest, AWebPageCoversItsWidget) {
  engine::setScreenSizeWithoutWindow(720, 1280);
  step();
  auto* widget = add(R"({"Widget": {"size": [100, 100]}})")->get<engine::Widget>();
  // From 40.7, 100.4 to 680.2, 1180.6 pixels.
  const auto* camera = root->get<engine::UiCamera>();
  const engine::Vec3 low = root->toLocal(camera->screenToWorld({40.7f, 100.4f, 1}));
  const engine::Vec3 high = root->toLocal(camera->screenToWorld({680.2f, 1180.6f, 1}));
  // The widget is put in the middle between the two points and its 100 units are stretched to span
  // them, which gives it edges that lie between whole pixels.
  widget->object().setLocalPosition((low + high) / 2.0f);
  widget->object().setLocalScale({(high.x - low.x) / 100, (high.y - low.y) / 100, 1});
  // Left, top, right and bottom, all rounded down so that the page never ends inside the widget:
  // 40.7 gives 40, 1280 - 1180.6 = 99.4 gives 99, 720 - 680.2 = 39.8 gives 39, and 100.4 gives
  // 100.
  EXPECT_EQ(WebPagePopup::GetWebViewMargin(widget), (WebPagePopup::Margins{40, 99, 39, 100}));
  EXPECT_FALSE(WebPagePopup::GetWebViewMargin(nullptr));
}

}  // namespace
}  // namespace client
