/*
 * Registers the component classes of the quiz with the engine: the window, its pages, and the
 * buttons and answers that stand on them.
 */
#include "screens/quiz/classes.h"

#include "engine/scene/class_info.h"
#include "screens/quiz/panel_mmo_workbook.h"
#include "screens/quiz/workbook_answer.h"
#include "screens/quiz/workbook_choices.h"
#include "screens/quiz/workbook_contents.h"
#include "screens/quiz/workbook_exam.h"
#include "screens/quiz/workbook_result.h"
#include "screens/quiz/workbook_solving.h"

namespace client {

void RegisterScreensQuizClasses() {
  // MMOWorkbook_Contents is registered beside the pages derived from it; the mode page has no
  // class of its own in these lists.
  engine::registerClasses<Panel_MMOWorkbook, MMOWorkbook_Contents, MMOWorkbookButton, MMOWorkbookAnswer>();
  engine::registerClasses<MMOWorkbook_Grade, MMOWorkbook_Language, MMOWorkbook_Category, MMOWorkbook_Solving>();
  engine::registerClasses<MMOWorkbook_Exam, MMOWorkbook_Result, MMOWorkbookResultAnswerItem>();
}

}  // namespace client
