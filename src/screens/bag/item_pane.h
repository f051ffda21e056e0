#pragma once

#include "engine/scene/component.h"

namespace engine {
class Description;
class Label;
}  // namespace engine

namespace client {

class CountPopup;
class MMOItemModelViewer;
struct CountPopupData;
struct Data_Item;

// What a thing is: a model that turns, its name and description. Classes above this one add what can be done with it.
class ItemPane : public engine::Component {
 public:
  const Data_Item* GetItemData() const { return m_kItemData; }

  static void describe(engine::Description& d);

 protected:
  void ShowItem(const Data_Item& kItem);
  // Asks how many, and tells OnComfirmCountPopup. The question stays open until the pane closes.
  void OpenCountPopup(CountPopupData kData);
  void CloseCountPopup();
  virtual bool OnComfirmCountPopup(int iCount) = 0;

  const Data_Item* m_kItemData = nullptr;
  engine::Ref<CountPopup> m_kCountPopup;

 private:
  engine::Ref<MMOItemModelViewer> m_kModelViewer;
  engine::Ref<engine::Label> m_labelName, m_labelDescription, m_labelSupply;
};

}  // namespace client
