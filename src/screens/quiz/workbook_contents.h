#pragma once

#include <cstdint>
#include <string>

#include "engine/scene/component.h"

namespace engine {
class Description;
class Label;
class TweenPlayer;
}  // namespace engine

namespace client {

// A page of the quiz. The first one, with the choice between solving and writing, is no more than this.
class MMOWorkbook_Contents : public engine::Component {
 public:
  virtual void OpenWorkbookContents();
  virtual void CloseWorkbookContents();
  virtual void OnButtonClose();  // also the back key
  virtual void SetUIString() {}

  static void describe(engine::Description& d);

 protected:
  virtual void Init();  // before it first shows
  // Of a scrolled list. What fits into the view stands in its middle.
  static void LayoutList(engine::SceneObject* kList);

 private:
  engine::Ref<engine::TweenPlayer> m_playPopup;
  bool m_bInit = false;
};

// A grade, language or subject to choose.
class MMOWorkbookButton : public engine::Component {
 public:
  std::int32_t m_iValue = 0;
  std::int64_t m_iStringID = 0;  // of its caption; 0: somebody else writes it

  void SetUIString();
  void SetUIString(const std::string& strCaption);
  void OnButton();  // tells the window

  static void describe(engine::Description& d);

 private:
  engine::Ref<engine::Label> m_labelCaption;
};

}  // namespace client
