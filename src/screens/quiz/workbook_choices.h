#pragma once

#include <cstdint>

#include "screens/common/row_list.h"
#include "screens/quiz/workbook_contents.h"

namespace client {

// What comes before a set of questions, as far as the server lets the player choose.
class MMOWorkbook_Grade : public MMOWorkbook_Contents {
 public:
  void OnButtonClose() override;
  void SetUIString() override;

  static void describe(engine::Description& d);

 private:
  engine::Ref<engine::Label> m_labelInfo;
};

class MMOWorkbook_Language : public MMOWorkbook_Contents {
 public:
  void OpenWorkbookContents() override;
  void OnButtonClose() override;
  void SetUIString() override;

  static void describe(engine::Description& d);

 protected:
  void Init() override;

 private:
  engine::Ref<engine::Label> m_labelInfo;
  engine::Ref<engine::SceneObject> m_objButtonResource, m_gridList;
  RowList<MMOWorkbookButton> m_listButtons;
};

class MMOWorkbook_Category : public MMOWorkbook_Contents {
 public:
  void OpenWorkbookContents() override;
  void OnButtonClose() override;
  void SetUIString() override;

  static void describe(engine::Description& d);

 private:
  void SetUICategory();  // which subjects a grade has, and how they are called there

  engine::Ref<engine::Label> m_labelInfo;
  engine::Ref<engine::SceneObject> m_gridList;
  std::int32_t m_iLastGrade = -2;  // for which they stand ready
};

}  // namespace client
