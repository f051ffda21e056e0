/*
 * Fills the three pages on which a player chooses grade, language and subject. Each button carries
 * a value in m_iValue, and the panel reads it when the button is pressed. Which languages and
 * subjects are on offer comes from bit masks in the settings. Closing a page goes back to the
 * nearest earlier one that can be chosen from, so these tests must match the order in which the
 * panel goes forward.
 */
#include "screens/quiz/workbook_choices.h"

#include <array>
#include <vector>

#include "engine/core/text.h"
#include "engine/scene/description.h"
#include "engine/ui/label.h"
#include "screens/quiz/panel_mmo_workbook.h"
#include "screens/quiz/string_ids.h"
#include "shell/server_info/server_info.h"
#include "tables/language.h"
#include "tables/string_manager.h"
#include "ui/windows/label_text.h"

namespace client {
namespace {

using eContents = Panel_MMOWorkbook::eMMOWorkbookContents;

// Reads the instance without a test, so call it only while the window shows.
bool CanChooseGrade() { return ServerInfo::ms_bEnableWorkbookGrade && !Panel_MMOWorkbook::instance->IsFixedGrade(); }

std::int32_t GetSubjects(std::int32_t iGrade) {
  const std::array<std::int32_t, 6> masks{
      ServerInfo::ms_iWorkbookCategoryGrade1, ServerInfo::ms_iWorkbookCategoryGrade2,
      ServerInfo::ms_iWorkbookCategoryGrade3, ServerInfo::ms_iWorkbookCategoryGrade4,
      ServerInfo::ms_iWorkbookCategoryGrade5, ServerInfo::ms_iWorkbookCategoryGrade6};
  // As an unsigned number a grade of 0 or -1 becomes huge, so the one comparison below catches
  // both ends and gives no subjects.
  const auto place = static_cast<std::size_t>(iGrade - 1);
  return place < masks.size() ? masks[place] : 0;
}

}  // namespace

// --- grades ---

void MMOWorkbook_Grade::describe(engine::Description& d) {
  MMOWorkbook_Contents::describe(d);
  d.child("Label_Info", &MMOWorkbook_Grade::m_labelInfo);
}

void MMOWorkbook_Grade::SetUIString() {
  SetLabelText(m_labelInfo, string_id::ChooseGrade);
  // Inactive buttons are labelled as well, so they read right if they are switched on later.
  for (MMOWorkbookButton* button : object().allBelow<MMOWorkbookButton>(engine::Include::Inactive)) {
    button->SetUIString(engine::fill(StringManager::GetString(string_id::Grade), {std::to_string(button->m_iValue)}));
  }
}

void MMOWorkbook_Grade::OnButtonClose() { Panel_MMOWorkbook::GoTo(eContents::Mode); }

// --- languages ---

void MMOWorkbook_Language::describe(engine::Description& d) {
  MMOWorkbook_Contents::describe(d);
  using C = MMOWorkbook_Language;
  d.field("m_objButtonResource", &C::m_objButtonResource).child("Label_Info", &C::m_labelInfo);
  d.child("List/Grid", &C::m_gridList);
}

void MMOWorkbook_Language::Init() {
  std::vector<const Language*> languages;
  for (const Language& language : GetLanguages()) {
    // Locations count from 1 and bits from 0: location 3 is offered if bit 2 is set, as in a mask
    // of 4.
    const int bit = static_cast<int>(language.eLocation) - 1;
    if ((LanguageSwitches::ms_iLanguageEnable >> bit & 1) != 0) languages.push_back(&language);
  }
  m_listButtons.Create(m_objButtonResource, m_gridList.get());
  m_listButtons.Show(languages.size(), [&languages](MMOWorkbookButton& button, std::size_t i) {
    // The value handed on is the language's system number, while its switch and its name go by
    // location.
    button.m_iValue = languages[i]->iSystemNumber;
    button.SetUIString(StringManager::GetLanguageName(languages[i]->eLocation));
  });
  MMOWorkbook_Contents::Init();
}

void MMOWorkbook_Language::OpenWorkbookContents() {
  MMOWorkbook_Contents::OpenWorkbookContents();
  m_listButtons.ScrollToStart(RowListBase::Fitting::Centered);
}

void MMOWorkbook_Language::SetUIString() { SetLabelText(m_labelInfo, string_id::ChooseLanguage); }

void MMOWorkbook_Language::OnButtonClose() {
  // A fixed or disabled grade has no page to go back to, so the way leads straight to the mode
  // page.
  Panel_MMOWorkbook::GoTo(CanChooseGrade() ? eContents::Grade : eContents::Mode);
}

// --- subjects ---

void MMOWorkbook_Category::describe(engine::Description& d) {
  MMOWorkbook_Contents::describe(d);
  using C = MMOWorkbook_Category;
  d.child("Label_Info", &C::m_labelInfo).child("List/Grid", &C::m_gridList);
}

void MMOWorkbook_Category::OpenWorkbookContents() {
  MMOWorkbook_Contents::OpenWorkbookContents();
  SetUICategory();
  // Laid out after SetUICategory, because that decides which buttons are active.
  LayoutList(m_gridList.get());
}

void MMOWorkbook_Category::SetUICategory() {
  const std::int32_t grade = Panel_MMOWorkbook::instance->GetGrade();
  // The buttons depend on the grade alone, so the same grade again leaves them as they are.
  if (grade == m_iLastGrade || !m_gridList) return;
  m_iLastGrade = grade;
  const std::int32_t subjects = GetSubjects(grade);
  // Grade 1 starts at 21600001, grade 3 at 21600021.
  std::int64_t text = string_id::FirstSubject + 10 * std::int64_t{grade - 1};
  for (MMOWorkbookButton* button : m_gridList->allBelow<MMOWorkbookButton>(engine::Include::Inactive)) {
    // Texts are dealt out by the order of the buttons, and hidden ones use up theirs too, so the
    // buttons' order in the scene must follow that of the texts.
    button->m_iStringID = text++;
    button->SetUIString();
    // A mask of 5 shows the buttons with the values 0 and 2. The test for 31 comes first, to keep
    // the shift within the mask's 32 bits.
    button->object().setActive(button->m_iValue < 31 && (subjects >> button->m_iValue & 1) != 0);
  }
}

void MMOWorkbook_Category::SetUIString() { SetLabelText(m_labelInfo, string_id::ChooseSubject); }

void MMOWorkbook_Category::OnButtonClose() {
  // Languages come right before subjects on the way forward, so they are tried first on the way
  // back.
  if (ServerInfo::ms_bEnableWorkbookLanguage) return Panel_MMOWorkbook::GoTo(eContents::Language);
  Panel_MMOWorkbook::GoTo(CanChooseGrade() ? eContents::Grade : eContents::Mode);
}

}  // namespace client
