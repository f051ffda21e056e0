/*
 * Tests the parts that several screens share: row lists, the borrowed bag, locks with more than
 * one holder, and the check for money. The tests don't depend on each other. Most outcomes are
 * gathered as text and compared as a whole, so the order of events is checked along with the
 * events. For the bag, a small class takes the place of the inventory window and writes down what
 * it is told.
 */
#include "engine/ui/grid.h"
#include "engine/ui/panel.h"
#include "engine/ui/scroll_view.h"
#include "engine/ui/touch_area.h"
#include "screens/common/bag_window.h"
#include "screens/common/gift_picker.h"
#include "screens/common/purchase.h"
#include "screens/common/row_list.h"
#include "screens/common/window_locks.h"
#include "tests/ui/window_scene.h"
#include "village/actors/mmo_analog_move_handler.h"

namespace client {
namespace {

// Global, because the bag is built from a template and has no link to the fixture. The fixture
// clears it for each test.
std::string g_bagHears;

// Notes how it is used, and keeps the promise of the real one: whoever has it hears when he loses it.
class NotedBag : public BagWindow {
 public:
  void OpenWindow(const WindowArguments& kArguments) override {
    // The holder before hears of his loss first, and only then is the new callback stored.
    OnCloseWindow();
    funcClose = kArguments.funcClose;
  }
  // The callback is emptied before it is called, so closing again, even from within it, can't call
  // it twice.
  void OnCloseWindow() override { Call(std::exchange(funcClose, {})); }
  void UpdateInventory(bool) override {}
  void SetGiftTarget(const std::string& strNickname) override { g_bagHears += "for[" + strNickname + "]"; }
  void SetTitle(std::int64_t lStringID) override { g_bagHears += std::to_string(lStringID) + " "; }
  static void describe(engine::Description& d) { WindowBase::describe(d); }

  CommonCallBack funcClose;
};

class SharedPartsTest : public WindowScene {
 protected:
  SharedPartsTest() {
    engine::registerClasses<NotedBag, MMOAnalogMoveHandler>();
    // Only the inventory template is replaced; the others come from the content folder.
    world.templates().setSource([](const std::string& name) -> std::optional<std::string> {
      if (name == "windows/inventoryPopup") return R"({"NotedBag": {}, "Panel": {}})";
      return engine::readFile(CLIENT_ROOT "/content/" + name + ".json");
    });
    g_bagHears.clear();
  }
  bool OpenDialogPopup(const std::string& strMessage, const std::string& strSub, const CommonCallBack&) override {
    note("[" + strMessage + "|" + strSub + "]");
    return true;
  }
  std::string bagHears() { return std::exchange(g_bagHears, {}); }
  engine::SceneObject* bag() { return windows().GetWindow(eWindow::Inventory); }
};

TEST_F(SharedPartsTest, RowsAreKeptAndFilledAgain) {
  engine::SceneObject* view = add(R"({"Panel": {"clipSize": [100, 100]}, "ScrollView": {}, "children": [
      {"name": "Grid", "Grid": {"cell": [100, 40], "lineLength": 1}}]})");
  engine::SceneObject* original = add(R"({"Label": {"size": [100, 40]}})");
  RowList<engine::Label> list;
  list.Create(original, view->find("Grid"));
  const auto show = [&list](std::vector<std::string> texts) {
    list.Show(texts.size(), [&texts](engine::Label& row, std::size_t i) { row.setText(texts[i]); });
  };
  // Lists the rows in view with their distance from the top, so a label b one cell down reads
  // "b40".
  const auto shown = [view] {
    std::string texts;
    for (const engine::Label* label : view->allBelow<engine::Label>()) {
      texts += label->text() + std::to_string(static_cast<int>(-label->object().localPosition().y)) + " ";
    }
    return texts;
  };
  show({"a", "b", "c"});
  EXPECT_EQ(shown(), "a0 b40 c80 ");
  // The row below moves up to fill the gap, so c goes from 80 to 40.
  list.Hide(*list.Find([](const engine::Label& row) { return row.text() == "b"; }));
  EXPECT_EQ(shown(), "a0 c40 ");
  show({"x", "y"});
  EXPECT_EQ(shown(), "x0 y40 ");
  // Two texts were shown, so there is no third row to get, though three had been made before.
  EXPECT_FALSE(list.At(2));
  show({"p", "q", "r", "s"});
  EXPECT_EQ(shown(), "p0 q40 r80 s120 ");
  // Seven rows and more were asked for in all, yet the grid holds just 4: earlier ones are used
  // again, hidden ones included.
  EXPECT_EQ(view->find("Grid")->childCount(), 4);

  // What fits may stand in the middle; what doesn't begins at its start.
  const auto top = [&] {
    step();
    return static_cast<int>(std::lround(root->toLocal(list.At(0)->object().position()).y));
  };
  list.ScrollToStart(RowListBase::Fitting::Centered);
  // Four rows of 40 don't fit into 100, so the first touches the upper edge at 50 and its middle
  // is at 30. A single row does fit and is centered at 0.
  EXPECT_EQ(top(), 30);
  show({"alone"});
  list.ScrollToStart(RowListBase::Fitting::Centered);
  EXPECT_EQ(top(), 0);
}

// Whatever is left of a list can be seen, also where it was scrolled down or still glides.
TEST_F(SharedPartsTest, AShorterListComesBackIntoView) {
  engine::SceneObject* view = add(R"({"Panel": {"clipSize": [100, 100]}, "ScrollView": {}, "children": [
      {"name": "Grid", "at": [0, 30, 0], "Grid": {"cell": [100, 40], "lineLength": 1}}]})");
  engine::SceneObject* original = add(R"({"Label": {"size": [100, 40]}})");
  RowList<engine::Label> list;
  list.Create(original, view->find("Grid"));
  auto* scroll = view->get<engine::ScrollView>();
  const auto topOf = [&](std::size_t uRow) {
    return static_cast<int>(std::lround(root->toLocal(list.At(uRow)->object().position()).y));
  };
  const auto show = [&list](std::size_t uCount) { list.Show(uCount, [](engine::Label&, std::size_t) {}); };
  for (const bool glides : {false, true}) {
    show(10);
    list.ScrollToStart();
    scroll->setPlace({0, 1});
    // The spring aims 50 further, so the list is still moving when it is cut short.
    if (glides) scroll->springTo(engine::Vec2(view->localPosition()) + engine::Vec2(0, 50));
    // Scrolled to the end, the last row touches the lower edge at -50, which puts its middle at
    // -30.
    EXPECT_EQ(topOf(9), -30);
    show(4);
    // Enough steps for the movement to come to rest.
    for (int i = 0; i < 50; ++i) step();
    EXPECT_EQ(topOf(3), -30) << "no gap below the last one";
    list.Hide(*list.At(0));
    list.Hide(*list.At(1));
    // Two rows take 80 of the 100, so the list goes back to its start, and row 2 is now the first
    // one visible.
    EXPECT_EQ(topOf(2), 30) << "what fits stands at the top";
  }
}

TEST_F(SharedPartsTest, TheBagIsLentForAGiftAndGivenBack) {
  // Both places start inactive, so the test can see the picker switch them on and off.
  engine::SceneObject* place = add(R"({"name": "Place", "active": false})");
  engine::SceneObject* other = add(R"({"name": "Other", "active": false})");
  GiftPicker picker, second;
  picker.Open(*place, "Ben", noting("closed"));
  EXPECT_EQ(bagHears(), "for[Ben]20100172 ");
  EXPECT_TRUE(picker.IsOpen() && place->active() && bag()->parent() == place);
  pressBack();
  EXPECT_EQ(takeHeard(), "sound0 closed sound1");
  // Giving the bag back clears the recipient and sets the title to 0 again.
  EXPECT_EQ(bagHears(), "for[]0 ");
  EXPECT_TRUE(!picker.IsOpen() && !place->activeSelf() && bag()->parent() == windows().GetContentsRoot());

  // Another window takes it, then its own one leaves.
  picker.Open(*place, "Ben", noting("lost"));
  // There is a single bag, so opening the second picker takes it from the first. The first hears
  // "lost" and clears its recipient before Cleo is set.
  second.Open(*other, "Cleo", noting("left"));
  EXPECT_TRUE(!picker.IsOpen() && second.IsOpen() && bag()->parent() == other);
  second.Close();
  EXPECT_EQ(takeHeard(), "sound0 lost left");
  EXPECT_EQ(bagHears(), "for[Ben]20100172 for[]0 for[Cleo]20100172 for[]0 ");
  windows().OpenInventory();
  EXPECT_TRUE(windows().IsShown(eWindow::Inventory));
}

// A lock belongs to its holder: setting it twice counts once, and lifting it leaves those of
// others in place. The second holder still blocks the stick after the first has let go, until its
// destructor lifts the block at the end of the inner scope.
TEST_F(SharedPartsTest, AWindowLiftsOnlyItsOwnLocks) {
  engine::SceneObject* object = add(R"({"name": "Stick", "Widget": {}, "TouchArea": {}, "MMOAnalogMoveHandler": {}})");
  const auto free = [object] { return object->get<engine::TouchArea>()->enabled(); };
  StickBlock first;
  {
    StickBlock second;
    first.Set(true);
    first.Set(true);
    second.Set(true);
    first.Set(false);
    first.Set(false);
    EXPECT_FALSE(free());
  }
  EXPECT_TRUE(free());
  first.Set(true);
  object->destroyNow();
  // The stick is already gone here, and letting go must cope with that.
  first.Set(false);

  PageCover profile, feed;
  const int id = PageCover::onChanged.add([this] { note(PageCover::IsCovered() ? "covered" : "free"); });
  feed.Set(true);
  profile.Set(true);
  profile.Set(false);
  feed.Set(false);
  // The list of listeners is static and this one captures the test, so it has to be removed before
  // the test ends.
  PageCover::onChanged.remove(id);
  // One note for each of the four changes. After the profile lets go the feed still covers the
  // page, hence the third "covered".
  EXPECT_EQ(takeHeard(), "covered covered covered free");
}

TEST_F(SharedPartsTest, WhoIsShortOfMoneyIsAskedToTheShop) {
  // With 1200 coins and 5 jewels, a price of 1200 is just met and 1201 is one too many, as are 6
  // jewels. Where both are short, the question is the one about coins.
  RecvGlobalData::Instance().m_iCoin = 1200;
  RecvGlobalData::Instance().m_iJewel = 5;
  struct Case {
    Cost kCost;
    bool bPays;
    const char* strQuestion;
  } const cases[] = {
      {Cost::Of(1, 1200), true, "nothing"}, {Cost::Of(1, 1201), false, "20200086"}, {Cost::Of(2, 6), false, "20200097"},
      {{9999, 9999}, false, "20200086"},    {Cost::Of(3, 9999), true, "nothing"},
  };
  for (const auto& [cost, pays, question] : cases) {
    EXPECT_EQ(CheckMoney(cost, {}), pays);
    EXPECT_EQ(textAt(eWindow::DialogueYesno, "Window/MainDesc"), question);
    windows().CloseDialoguePopup(false);
    // Lets the dialog go away, so the next case can't read the text of this one.
    step();
  }
  // Two of the server's refusals lead to the same questions as the check above; the first only
  // informs.
  for (const auto& [result, kind, message] :
       {std::tuple{-910000, eWindow::DialogueOK, "20200161"}, std::tuple{-98000, eWindow::DialogueYesno, "20200097"},
        std::tuple{-97000, eWindow::DialogueYesno, "20200086"}}) {
    TellRefusedPurchase(result, {});
    EXPECT_EQ(textAt(kind, "Window/MainDesc"), message);
    windows().CloseDialoguePopup(false);
    step();
  }
  // Drops what was noted so far, so that only the last refusal is compared. An unlisted code is
  // shown as a number.
  takeHeard();
  TellRefusedPurchase(-1, {});
  EXPECT_EQ(takeHeard(), "[20200031|Error : -1]");
}

}  // namespace
}  // namespace client
