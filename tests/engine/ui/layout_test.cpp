/*
 * These tests build small interface trees from JSON, trigger a layout and compare positions and
 * sizes with numbers worked out by hand. Grids, tables and scroll views are told directly to lay
 * out or reset, while anchors, typewriters and centering also run through step(), which advances
 * the fixture's manual clock by 0.02 seconds. Letters have a fixed width here, 10 units at font
 * size 20, so label sizes can be given exactly. Y grows upwards, so later rows have negative
 * positions.
 */
#include "engine/scene/description.h"
#include "engine/ui/anchor.h"
#include "engine/ui/center_on_child.h"
#include "engine/ui/grid.h"
#include "engine/ui/label.h"
#include "engine/ui/panel.h"
#include "engine/ui/progress_bar.h"
#include "engine/ui/scroll_view.h"
#include "engine/ui/typewriter.h"
#include "tests/engine/ui/ui_scene.h"

namespace engine {
namespace {

using LayoutTest = UiScene;

TEST_F(LayoutTest, GridsPlaceActiveChildrenAtOnce) {
  SceneObject* object = add(R"({"name": "g", "Grid": {"cell": [10, 20], "lineLength": 2},
      "children": [{"name": "c"}, {"name": "x", "active": false}, {"name": "b"}, {"name": "a"}]})");
  Grid* grid = object->get<Grid>();
  grid->layoutNow();
  const auto at = [object](const char* name) { return Vec2(object->find(name)->localPosition()); };
  // Cells are 10 wide and 20 high with two to a line. The inactive x takes no cell, so b comes
  // second and a opens the next line at y -20.
  EXPECT_EQ(at("c"), Vec2(0, 0));
  EXPECT_EQ(at("b"), Vec2(10, 0));
  EXPECT_EQ(at("a"), Vec2(0, -20));
  grid->sortByName = true;
  grid->pivot = {0.5f, 0.5f};
  grid->layoutNow();
  // Sorted, the order is a, b, c. The cell positions span 10 by 20 units, so the pivot in the
  // middle shifts each one by (-5, 10): a moves from (0, 0) to (-5, 10) and c from (0, -20) to
  // (-5, -10).
  EXPECT_EQ(at("a"), Vec2(-5, 10));
  EXPECT_EQ(at("c"), Vec2(-5, -10));
  EXPECT_EQ(at("x"), Vec2(0, 0));
}

TEST_F(LayoutTest, TablesFollowTheSizesOfTheirChildren) {
  SceneObject* object = add(R"({"name": "t", "Table": {"columns": 1, "spacing": [0, 10]}, "children": [
      {"name": "a", "Widget": {"size": [50, 30]}},
      {"name": "b", "children": [{"name": "in", "at": [5, 5, 0], "Widget": {"size": [20, 20]}}]},
      {"name": "c", "Widget": {"size": [10, 10], "pivot": [0, 1]}}]})");
  Table* table = object->get<Table>();
  table->layoutNow();
  // The widest child gives the 50. The height is the rows 30 + 20 + 10 plus two gaps of 10 between
  // them, with none outside.
  EXPECT_EQ(table->contentSize(), Vec2(50, 80));
  EXPECT_EQ(Vec2(object->find("a")->localPosition()), Vec2(25, -15));
  // The second row starts at -30 - 10 = -40. The inner widget is centered on (5, 5) and 20 wide,
  // so its box reaches from -5 to 15 on both axes around b. To bring its upper left corner to (0,
  // -40), b must stand at (5, -55).
  EXPECT_EQ(Vec2(object->find("b")->localPosition()), Vec2(5, -55)) << "its box begins below its place";
  // The third row starts at -40 - 20 - 10 = -70, and c's pivot is its own upper left corner, so no
  // half size is added.
  EXPECT_EQ(Vec2(object->find("c")->localPosition()), Vec2(0, -70));
}

TEST_F(LayoutTest, AnchorsFollowScreenAndWidgets) {
  SceneObject* corner = add(R"({"name": "c", "Anchor": {"side": "TopRight", "offset": [-10, -20]}})");
  SceneObject* all = add(R"({"name": "all", "Widget": {}, "Anchor": {"stretch": "Both"}})");
  SceneObject* title = add(R"({"name": "t", "Label": {"text": "ab", "overflow": "ResizeFreely"}, "children": [
      {"name": "mark", "Anchor": {"side": "Right", "container": ".."}}]})");
  // The corner of a 1280 x 720 screen is at (640, 360) from the middle, and the offset is added to
  // that.
  EXPECT_EQ(Vec2(corner->localPosition()), Vec2(630, 340));
  EXPECT_EQ(all->get<Widget>()->size(), Vec2(1280, 720));
  corner->setLocalPosition({0, 0, 0});
  step();
  EXPECT_EQ(Vec2(corner->localPosition()), Vec2(0, 0)) << "others may move what an anchor has placed";
  setScreenSizeWithoutWindow(960, 720);
  step();
  // Only the new screen size makes the anchor place its object again: 960 / 2 - 10 = 470, with the
  // height unchanged.
  EXPECT_EQ(Vec2(corner->localPosition()), Vec2(470, 340));
  EXPECT_EQ(all->get<Widget>()->size(), Vec2(960, 720));

  const SceneObject* mark = title->find("mark");
  // Two letters make the label 20 wide, so its right edge is 10 from the middle. Four letters make
  // it 20.
  EXPECT_FLOAT_EQ(mark->localPosition().x, 10);
  title->get<Label>()->setText("abcd");
  mark->get<Anchor>()->update();
  EXPECT_FLOAT_EQ(mark->localPosition().x, 20);
}

TEST_F(LayoutTest, RootsTurnUnitsIntoTwoWorldUnitsOfHeight) {
  const auto corners = add(R"({"name": "w", "at": [0, 100, 0], "Widget": {"size": [720, 360], "pivot": [0, 0]}})")
                           ->get<Widget>()
                           ->worldCorners();
  // 720 units of height cover two world units, so one unit is 1/360. The corners run from the
  // lower left over the upper left and upper right to the lower right.
  EXPECT_NEAR(corners[0].y, 100 / 360.0f, 1e-5f);
  EXPECT_NEAR(corners[1].y - corners[0].y, 1, 1e-5f);
  EXPECT_NEAR(corners[2].x, 2, 1e-5f);
  EXPECT_NEAR(corners[3].y, corners[0].y, 1e-5f);
  UiRoot* ui = root->get<UiRoot>();
  ui->fitWidth = true;
  setScreenSizeWithoutWindow(720, 720);
  step();
  // With fitWidth the 1280 units must fit across the screen. On a square screen the height then
  // has 1280 units as well, and the world height of 2 is divided by that.
  EXPECT_FLOAT_EQ(ui->unit(), 2.0f / 1280);
  EXPECT_EQ(ui->viewSize(), Vec2(1280, 1280));
}

TEST_F(LayoutTest, LabelsTakeOrKeepTheirSize) {
  Label* label =
      add(R"({"name": "l", "Label": {"size": [100, 30], "text": "[ff0000]hello[-] my big world"}})")->get<Label>();
  EXPECT_EQ(label->printedText(), "hello my big world");
  // At size 20 the 18 letters need 180 units in one line or two lines of 26 in height. Neither
  // fits into 100 x 30, so the font has to shrink.
  EXPECT_LT(label->finalFontSize(), 20);
  EXPECT_LE(label->printedSize().x, 100.5f);
  // Character 6 is the m. Before it in the marked text stand 8 signs of color mark, 5 letters, 3
  // signs of closing mark and a space, which makes 17.
  EXPECT_EQ(label->characters()[6].textIndex, 17) << "counted with the marks";

  label->setOverflow(Overflow::ResizeHeight);
  EXPECT_EQ(label->finalFontSize(), 20);
  EXPECT_EQ(label->layout().lines().size(), 2u);
  EXPECT_EQ(label->height(), 52);
  label->setOverflow(Overflow::ResizeFreely);
  EXPECT_EQ(label->size(), Vec2(180, 26));
  label->setText("");
  EXPECT_EQ(label->size(), Vec2(0, 26)) << "an empty line keeps its height";
}

TEST_F(LayoutTest, NoTextLeavesItsLabel) {
  Label* label = add(R"({"Label": {"size": [100, 30]}})")->get<Label>();
  for (const char* part : {"word ", "\n", "[", "[b]x"}) {
    std::string text;
    while (text.size() < 1'000'000) text += part;
    const std::uint64_t before = lettersWorkedOn();
    label->setText(text);
    EXPECT_LE(label->printedSize().y, 30.5f) << part;
    // Fitting a text must stop once the label is full. The work may be at most a tenth of the
    // million letters, whether they are words, line breaks, lone brackets or marks, yet text()
    // still returns the whole string.
    EXPECT_LT(lettersWorkedOn() - before, text.size() / 10) << part;
    EXPECT_EQ(label->text(), text);
  }
}

TEST_F(LayoutTest, MarksThatAreNoneArePrinted) {
  // Only complete marks disappear. A color may have six or eight hex digits, and a mark that is
  // never closed is still removed. Brackets around other words, around a wrong digit or around
  // nothing stay as they are.
  const std::pair<const char*, const char*> cases[] = {
      {"a[ff0000]b[-]c[-]d", "abcd"},
      {"[c][00ff0080]x[/c]", "x"},
      {"[b]bold", "bold"},
      {"[ok] [12345g] [", "[ok] [12345g] ["},
      {"[]]", "[]]"},
  };
  for (const auto& [marked, printed] : cases) EXPECT_EQ(stripMarkup(marked), printed);
}

TEST_F(LayoutTest, TypewritersShowOneLetterAfterTheOther) {
  SceneObject* object = add(R"({"name": "l", "Label": {"text": "[ff0000]abc"},
      "Typewriter": {"charactersPerSecond": 10, "enabled": false}})");
  Typewriter* typewriter = object->get<Typewriter>();
  int finished = 0;
  typewriter->onFinished.handlers.add([&] { ++finished; });
  typewriter->setEnabled(true);
  // Three printed letters at ten a second take 0.3 seconds, as the color mark costs no time. 14
  // steps reach 0.28 and 16 reach 0.32. The test leaves out the fifteenth, which would fall right
  // on the limit.
  for (int i = 0; i < 14; ++i) step();
  EXPECT_TRUE(typewriter->typing());
  for (int i = 0; i < 2; ++i) step();
  EXPECT_FALSE(typewriter->typing());
  typewriter->restart();
  typewriter->finish();
  // A second finish() on a text that is already complete must not call the handlers again, so the
  // total is one for the typed run and one for the restarted one.
  typewriter->finish();
  EXPECT_EQ(finished, 2);
}

TEST_F(LayoutTest, ScrollViewsResetFollowTheirBarsAndCenterRows) {
  add(R"({"name": "Bar", "SpriteWidget": {"size": [10, 100]}, "ScrollBar": {"direction": "Down"},
      "children": [{"name": "Foreground", "SpriteWidget": {}}]})");
  SceneObject* list = add(R"({"name": "list", "Panel": {"clipSize": [100, 100]}, "ScrollView": {}, "children": [
      {"name": "Rows", "Grid": {"cell": [100, 50], "lineLength": 1}, "CenterOnChild": {"enabled": false}}]})");
  SceneObject* rows = list->find("Rows");
  for (int i = 0; i < 10; ++i) add(R"({"name": "row", "Widget": {"size": [100, 50]}})", rows);
  // The rows need their places before the view measures its content. They end up 50 apart, from y
  // 0 down to -450.
  rows->get<Grid>()->layoutNow();
  ScrollView* view = list->get<ScrollView>();
  view->resetPosition();
  EXPECT_TRUE(view->canScrollVertically());
  // The first row is centered on 0 and its upper edge is at 25, while the view's upper edge is at
  // 50. The list therefore has to rise by 25.
  EXPECT_FLOAT_EQ(list->localPosition().y, 25) << "the first row's upper edge stands at the view's";
  view->scroll(-1);
  EXPECT_FLOAT_EQ(list->localPosition().y, 85);
  view->scroll(100);
  EXPECT_FLOAT_EQ(view->place().y, 0);

  CenterOnChild* center = rows->get<CenterOnChild>();
  int finished = 0;
  center->onFinished.handlers.add([&] { ++finished; });
  // Row 4 lies at -200, so the list rises by 200 to center it. Row 9 would need 450, but the
  // content ends at -475 and the view's lower edge is at -50, which stops the list at 425.
  for (const auto& [row, y] : {std::pair(4, 200.0f), std::pair(9, 425.0f)}) {
    center->row = rows->child(row);
    center->setEnabled(true);
    for (int i = 0; i < 100; ++i) step();
    EXPECT_NEAR(list->localPosition().y, y, 0.01f) << "the last row stops at the list's end";
  }
  EXPECT_EQ(finished, 2);
}

}  // namespace
}  // namespace engine
