/*
 * Tests the workbook panel, in which the player picks a set, answers its questions, reads the
 * result and can write a question of their own. The fixture sets the static switches that decide
 * which choice pages appear, and queues sets of questions as server answers. Its helpers go
 * through page(), which looks up the active page anew at each call, so they follow the panel as it
 * moves on. Messages are compared by text number, some with a filled-in value after a colon.
 */
#include "engine/graphics/texture.h"
#include "engine/ui/input_field.h"
#include "engine/ui/sprite_widget.h"
#include "engine/ui/toggle.h"
#include "net/web/recv_workbook_data.h"
#include "screens/common/classes.h"
#include "screens/quiz/classes.h"
#include "screens/quiz/panel_mmo_workbook.h"
#include "screens/quiz/workbook_answer.h"
#include "screens/quiz/workbook_contents.h"
#include "screens/quiz/workbook_exam.h"
#include "screens/quiz/workbook_solving.h"
#include "shell/server_info/server_info.h"
#include "tables/language.h"
#include "tests/screens/common/served_windows.h"
#include "ui/windows/popup_custom_button.h"

namespace client {
namespace {

constexpr int kEnglish = 10;

class QuizTest : public ServedWindows {
 protected:
  QuizTest() {
    RegisterScreensCommonClasses();
    RegisterScreensQuizClasses();
    ServerInfo::ms_iWorkbookActive = 1;
    LanguageSwitches::ms_iLanguageEnable = 3;
    // One bit for each subject: 0b101 offers the first and the third, so the subject page has two
    // buttons with a gap between their values.
    ServerInfo::ms_iWorkbookCategoryGrade4 = 0b101;
    let(false, false, false);
  }

  // Some texts have a place for a number or two.
  std::optional<std::string> LoadBuiltInText(const std::string& path) override {
    // Gives the texts that take a value a place for it, so "20100205" becomes "20100205:{0}" and a
    // test can see which number was filled in. Searching with the quotes keeps the change to whole
    // strings.
    std::optional<std::string> texts = ServedWindows::LoadBuiltInText(path);
    for (const char* id : {"20100205", "20100211", "20100213", "20100214", "20100215", "20100216", "20200176"}) {
      const std::string plain = std::string("\"") + id + "\"";
      if (texts) texts = engine::replaceAll(*texts, plain, "\"" + std::string(id) + ":{0}\"");
    }
    return texts;
  }

  static void let(bool bGrade, bool bLanguage, bool bSubject) {
    ServerInfo::ms_bEnableWorkbookGrade = bGrade;
    ServerInfo::ms_bEnableWorkbookLanguage = bLanguage;
    ServerInfo::ms_bEnableWorkbookCategory = bSubject;
  }
  // A question's number is the digit 7 followed by its place, so a set of three has 71, 72 and 73.
  // Direct calls to AnswerWorkbook use these. The comma goes before each question but the first.
  void replySet(int iQuestions) {
    std::string data;
    for (int i = 1; i <= iQuestions; ++i) {
      data += engine::fill(R"({0}{"idx": 7{1}, "title": "Question {1}", "answer1": "a", "answer2": "b", "answer3": "c",
                           "answer4": "\"d\""})",
                           {i > 1 ? "," : "", std::to_string(i)});
    }
    reply("Workbook_List", R"({"result": 1, "data": [)" + data + "]}");
  }
  void open(int iGrade = 0) {
    windows().CloseMMOWorkbook(false);
    windows().OpenMMOWorkbook(true, iGrade);
  }
  void openSet(int iQuestions) {
    open();
    replySet(iQuestions);
    panel().OnButtonSolving();
    settle();
  }

  Panel_MMOWorkbook& panel() { return *Panel_MMOWorkbook::instance; }
  // Takes the first active page. With none active it gives the panel's own object, so a comparison
  // of names fails readably instead of on a null pointer.
  engine::SceneObject& page() {
    for (const auto& page : panel().object().find("Window/Group_Contents")->children()) {
      if (page->activeSelf()) return *page;
    }
    return panel().object();
  }
  // Gives "-" for an object that is missing or hidden, the text for a label, and "shown" for
  // anything else that is active.
  std::string shown(std::string_view path) {
    const engine::SceneObject* object = page().find(path);
    const auto* label = object ? object->get<engine::Label>() : nullptr;
    return object && object->active() ? label ? label->text() : "shown" : "-";
  }
  std::string buttons() {
    std::string all;
    for (const char* button : {"Previous", "Confirm", "Next"}) {
      if (shown("Group_Buttons/Button_" + std::string(button)) != "-") all += button[0];
    }
    return all;
  }
  // Returns right after the press, since a button can switch the page and the list of buttons
  // would then belong to the old one.
  void choose(int iValue) {
    for (MMOWorkbookButton* button : page().allBelow<MMOWorkbookButton>()) {
      if (button->m_iValue == iValue) return button->OnButton();
    }
    ADD_FAILURE() << page().name() << " has no " << iValue;
  }
  MMOWorkbookAnswer& answerRow(std::size_t uNumber) { return *page().allBelow<MMOWorkbookAnswer>()[uNumber - 1]; }
  MMOWorkbook_Solving& solving() { return *page().get<MMOWorkbook_Solving>(); }
  MMOWorkbook_Exam& exam() { return *page().get<MMOWorkbook_Exam>(); }
};

TEST_F(QuizTest, TheServerDecidesWhatCanBeChosen) {
  // strPages lists the choice pages in the order they come up. A place with a grade of its own
  // skips the grade page: with all switches on and grade 5, Language and Category are left. With
  // the grade switch off the grade stays -1, even where the place has 4.
  struct Case {
    bool bGrade, bLanguage, bSubject;
    int iGrade;  // of the place where the quiz is opened; 0: none
    const char* strPages;
    int iAsked;  // the grade in the end
  } const cases[] = {
      {false, false, true, 4, "", -1},
      {true, false, false, 0, "Grade ", 4},
      {true, true, true, 0, "Grade Language Category ", 4},
      {true, true, true, 5, "Language Category ", 5},
      {true, false, false, 5, "", 5},
  };
  // Grade 5 has just the third subject. Its value is 2, counted from 0, and grade 4 offers it as
  // well, so the loop can choose 2 for both.
  ServerInfo::ms_iWorkbookCategoryGrade5 = 0b100;
  for (const Case& c : cases) {
    let(c.bGrade, c.bLanguage, c.bSubject);
    open(c.iGrade);
    replySet(1);
    panel().OnButtonSolving();
    std::string pages;
    for (const auto& [name, value] : {std::pair("Grade", 4), {"Language", kEnglish}, {"Category", 2}}) {
      if (page().name() != std::string("Group_Select") + name) continue;
      pages += name + std::string(" ");
      choose(value);
      settle();
    }
    settle();
    EXPECT_EQ(pages, c.strPages);
    EXPECT_EQ(page().name(), "Group_Solving");
    EXPECT_EQ(panel().GetGrade(), c.iAsked);
    panel().OnButtonClose();
    EXPECT_EQ(answer(), "20200174");
  }

  // Each page leads back to the one before.
  let(true, true, true);
  open();
  panel().OnButtonSolving();
  choose(4);
  EXPECT_EQ(page().allBelow<MMOWorkbookButton>().size(), 2U) << "Korean and English";
  choose(kEnglish);
  const auto subjects = page().allBelow<MMOWorkbookButton>();
  ASSERT_EQ(subjects.size(), 2U);
  EXPECT_EQ(subjects[1]->m_iStringID, 21600033) << "by its place among all subjects of the grade";
  for (const char* name : {"Group_SelectLanguage", "Group_SelectGrade", "Group_Mode"}) {
    pressBack();
    EXPECT_EQ(page().name(), name);
  }
  pressBack();
  EXPECT_FALSE(windows().IsShown(eWindow::Workbook));
}

TEST_F(QuizTest, ASetThatDoesNotComeLeadsBack) {
  struct Case {
    const char* strReply;  // none: lost
    const char* strText;
  } const cases[] = {{R"({"result": 1, "data": []})", "20200177"},
                     {R"({"result": -99000, "workbook_time": "2000-01-02 03:04:05"})", "20200176:2000.01.02 03:04"},
                     {R"({"result": -5})", "20200031|Error : -5"},
                     {"no JSON", "20200031|Error : -1"},
                     {nullptr, "20200031|Error : -1"}};
  for (const Case& c : cases) {
    // An earlier case may have left a time before which no set is asked for. Clearing it makes
    // each case reach the server.
    store().m_dateWorkbookSolvingTime = {};
    open();
    if (c.strReply) reply("Workbook_List", c.strReply);
    panel().OnButtonSolving();
    settle();
    EXPECT_EQ(answer(), c.strText);
    EXPECT_EQ(page().name(), "Group_Mode");
  }

  store().m_dateWorkbookSolvingTime = store().GetNowTime().addSeconds(60);
  takeAsked("Workbook_List");
  panel().OnButtonSolving();
  EXPECT_TRUE(answer().starts_with("20200176:")) << "known without asking";
  EXPECT_EQ(takeAsked("Workbook_List"), 0);
}

TEST_F(QuizTest, AllQuestionsAreAnsweredBeforeTheyAreHandedIn) {
  openSet(3);
  // Next appears once the question on show is answered, Previous from the second question on, and
  // Confirm when no question is left open. At the start there is none of them.
  EXPECT_EQ(shown("Label_Count") + buttons(), "20100205:1");
  EXPECT_EQ(shown("List/Table/4/Label_Answer"), "\"d\"");
  answerRow(2).OnButtonAnswer();
  EXPECT_EQ(buttons(), "N");
  solving().OnButtonNext();
  EXPECT_EQ(shown("List/Table/Label_Q") + buttons(), "Question 2P");
  answerRow(2).OnButtonAnswer();
  solving().OnButtonNext();
  answerRow(3).OnButtonAnswer();
  EXPECT_EQ(buttons(), "PC");
  solving().OnButtonPrevious();
  answerRow(1).OnButtonAnswer();
  EXPECT_EQ(buttons(), "PCN") << "a change of mind keeps it complete";
  EXPECT_TRUE(answerRow(1).object().find<engine::Toggle>("Toggle")->value());
  EXPECT_FALSE(answerRow(2).object().find<engine::Toggle>("Toggle")->value());

  // A lost answer costs nothing; the second time it arrives.
  solving().OnButtonConfirm();
  // The first message asks whether to hand in, and answer() agrees to it; the second reports the
  // loss. The page and the answers given so far have to stay.
  EXPECT_EQ(answer(), "20200173");
  EXPECT_EQ(answer(), "20200031|Error : -1");
  EXPECT_EQ(shown("List/Table/Label_Q") + buttons(), "Question 2PCN");
  // The player chose 2, 1 and 3, and the right answers are 2, 1 and 9. Two of three make 66
  // percent, rounded down.
  reply("Workbook_Answer", R"({"result": 1, "answer_count": 2, "answer_result": [2, 1, 9], "reward": 1200,
                              "workbook_time": "2000-01-02 03:04:05"})");
  solving().OnButtonConfirm();
  answer();
  EXPECT_EQ(page().name(), "Group_Result");
  EXPECT_EQ(shown("Group_Result/Table/Label_Text1"), "20100215:66");
  EXPECT_EQ(shown("Group_Result/Table/Group_Coin/Label"), "1,200");
  EXPECT_EQ(shown("Group_Result/Table/Group_Coin/Sprite_Bonus"), "-") << "that is for schools of one grade";
  EXPECT_EQ(shown("Group_Result/Label_TimeInfo"), "20100216:2000.01.02 03:04");
  takeHeard();
  pressBack();
  EXPECT_EQ(takeHeard(), "money");
  std::string review;
  for (const auto& row : page().find("ResultAnswer/List/Table_Answer")->children()) {
    review += row->find<engine::Label>("Table/Label_Question")->text() + " " +
              row->find<engine::Label>("Table/Label_Answer")->text() + (row->find("Sprite")->active() ? "! " : "? ");
  }
  EXPECT_EQ(review, "1. Question 1 2. b! 2. Question 2 1. a! 3. Question 3 9. ? ") << "an unknown answer has no text";
  pressBack();
  EXPECT_EQ(page().name(), "Group_Mode");
}

TEST_F(QuizTest, RowsOfTheReviewHoldTheirTexts) {
  openSet(2);
  // A text of 200 letters forces the second row to grow. The loop then checks that the texts of a
  // row stay within its background and that no row reaches into the one above.
  panel().GetWorkbookData()->GetDatas()[1].m_strExam[0] = std::string(200, 'w');
  reply("Workbook_Answer", R"({"result": 1, "answer_count": 2, "answer_result": [1, 1]})");
  panel().AnswerWorkbook({71, 72}, {1, 1}, {});
  settle();
  pressBack();
  const auto& rows = page().find("ResultAnswer/List/Table_Answer")->children();
  float last = 1e9f;
  for (const auto& row : rows) {
    const auto* back = row->get<engine::Widget>();
    const engine::Bounds texts = engine::widgetBounds(*row->find("Table"), *row);
    EXPECT_TRUE(texts.min.y >= back->area().y && texts.max.y <= back->area().y + back->area().height);
    const float middle = row->localPosition().y, half = back->size().y / 2;
    EXPECT_LE(middle + half, last) << "below the one before";
    last = middle - half;
  }
  EXPECT_GT(rows[1]->get<engine::Widget>()->height(), rows[0]->get<engine::Widget>()->height());
}

// Two fingers press at once, or one presses again before the answer has come.
TEST_F(QuizTest, WhatIsOnItsWayIsNotAskedTwice) {
  open();
  // The two answers differ in size, so a set of one question shows that the first was used and no
  // second request replaced it.
  replySet(1);
  replySet(2);
  panel().OnButtonSolving();
  panel().OnButtonSolving();
  settle();
  EXPECT_EQ(takeAsked("Workbook_List"), 1);
  EXPECT_EQ(panel().GetWorkbookData()->GetDatas().size(), 1U);

  for (int i = 0; i < 2; ++i) reply("Workbook_Answer", R"({"result": 1, "answer_count": 1, "answer_result": [1]})");
  for (int i = 0; i < 2; ++i) panel().AnswerWorkbook({71}, {1}, {});
  settle();
  EXPECT_EQ(takeAsked("Workbook_Answer"), 1);

  for (int i = 0; i < 2; ++i) reply("Workbook_Add", R"({"result": 1})");
  for (int i = 0; i < 2; ++i) panel().AddWorkbook({"?", "1", "2", "3", "4"}, 1, {});
  settle();
  EXPECT_EQ(takeAsked("Workbook_Add"), 1);
}

TEST_F(QuizTest, PicturesFitThePage) {
  openSet(2);
  std::vector<WorkbookObject>& questions = panel().GetWorkbookData()->GetDatas();
  const auto* picture = page().find<engine::TextureWidget>("List/Table/Group_Pic/Texture");
  const auto* frame = page().find<engine::Widget>("List/Table/Group_Pic/Sprite_Empty");
  ASSERT_TRUE(picture && frame);
  // Brings both corners into the root's space, so that widgets with different parents can be
  // compared.
  const auto rectOf = [this](const engine::Widget& widget) {
    const auto corners = widget.worldCorners();
    const engine::Vec2 low(root->toLocal(corners[0])), high(root->toLocal(corners[2]));
    return engine::Rect{low.x, low.y, high.x - low.x, high.y - low.y};
  };
  const engine::Vec2 empty = picture->size();
  const int width = page().find<engine::Label>("List/Table/Label_Q")->width();
  // A large picture shrinks in proportion, 800 by 600 to 400 by 300, and 300 by 200 stays as it
  // is. A small one grows by width / 150: a label 300 wide would turn 100 by 50 into 200 by 100.
  // Without a picture, the size from before the first one is expected.
  for (const auto& [size, wanted] : {std::pair(engine::Vec2(800, 600), engine::Vec2(400, 300)),
                                     {{300, 200}, {300, 200}},
                                     {{100, 50}, glm::floor(engine::Vec2(100, 50) * (static_cast<float>(width) / 150))},
                                     {{0, 0}, empty}}) {  // none comes
    questions[1].m_strArtworkURL = "known.png";
    questions[1].m_textureArtwork =
        size.x > 0
            ? std::make_shared<engine::Texture>(engine::Image(static_cast<int>(size.x), static_cast<int>(size.y)))
            : nullptr;
    answerRow(1).OnButtonAnswer();
    solving().OnButtonNext();
    settle();
    EXPECT_EQ(picture->size(), wanted);
    const engine::Rect inner = rectOf(*picture), outer = rectOf(*frame);
    EXPECT_NEAR(inner.x + inner.width / 2, 0, 1) << "in the middle";
    EXPECT_TRUE(frame->object().active() && outer.width > inner.width && outer.height > inner.height);
    const engine::Rect answer = rectOf(*answerRow(1).object().get<engine::Widget>());
    EXPECT_LE(answer.y + answer.height, outer.y) << "below the frame";
    solving().OnButtonPrevious();
    EXPECT_EQ(shown("List/Table/Group_Pic"), "-");
  }
}

TEST_F(QuizTest, AQuestionIsWrittenCompletely) {
  const auto write = [this](std::size_t uField, const std::string& text) {
    auto inputs = page().allBelow<engine::InputField>();
    inputs[uField]->setSelected(true);
    inputs[uField]->setText(text);
    inputs[uField]->setSelected(false);
  };
  // The exam button opens a popup, whose second button leads to grade 6, as checked below. The
  // frames stepped afterwards give the page time to change.
  const auto begin = [this] {
    panel().OnButtonExam();
    const auto buttons = windows().GetWindow(eWindow::Custom)->allBelow<PopupCustomButton>();
    buttons[1]->OnButtonAction();
    for (int i = 0; i < 60; ++i) step();
  };
  open();
  begin();
  ASSERT_EQ(page().name(), "Group_Exam");
  EXPECT_EQ(panel().GetGrade(), 6);
  // Each round expects one complaint and then fills the field it names. The first text has eight
  // characters, so missing[8] is the terminator and field 0, the question, is meant; in
  // "20100211:3" the character at index 9 gives field 3. A single blank counts as filled.
  for (const char* missing : {"20100210", "20100211:1", "20100211:2", "20100211:3", "20100211:4"}) {
    exam().OnButtonApply();
    EXPECT_EQ(answer(), missing);
    write(missing[8] == 0 ? 0 : static_cast<std::size_t>(missing[9] - '0'), " ");
  }
  EXPECT_EQ(takeAsked("Workbook_Add"), 0);

  // What the server finds wanting, or never gets, stays on the page.
  answerRow(4).OnButtonAnswer();
  // Results 803 and 807 lead to the same messages as the checks made before sending, for the
  // question and the fourth answer. 808 has no message of its own here and is reported by number.
  for (const auto& [result, text] :
       {std::pair("803", "20100210"), {"807", "20100211:4"}, {"808", "20200031|Error : 808"}}) {
    reply("Workbook_Add", R"({"result": )" + std::string(result) + "}");
    exam().OnButtonApply();
    settle();
    EXPECT_EQ(answer(), text);
  }
  exam().OnButtonApply();
  settle();
  EXPECT_EQ(answer(), "20200031|Error : -1");
  panel().OnButtonClose();
  // answer(false) declines to leave, so the page and its texts must still be there.
  EXPECT_EQ(answer(false), "20200175");
  EXPECT_EQ(page().allBelow<engine::InputField>()[1]->text(), " ");

  reply("Workbook_Add", R"({"result": 1})");
  exam().OnButtonApply();
  settle();
  EXPECT_EQ(shown("Label_Info") + " " + shown("Group_Result/Table/Label_Text1"), "20100206 20100207");
  pressBack();
  EXPECT_EQ(page().name(), "Group_Mode") << "nothing to look at again";
  begin();
  // A new start must not show the earlier question: the field is empty and the first answer is
  // marked, though the fourth was chosen before.
  EXPECT_EQ(page().allBelow<engine::InputField>()[1]->text(), "");
  EXPECT_TRUE(answerRow(1).object().find<engine::Toggle>("Toggle")->value());
}

}  // namespace
}  // namespace client
