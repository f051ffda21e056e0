#pragma once

#include "engine/scene/component.h"
#include "foundation/callbacks.h"

namespace engine {
class Description;
class Label;
class SpriteWidget;
class Toggle;
}  // namespace engine

namespace client {

struct Data_Item;

// A thing in a list: its icon and name. Classes above this one add how many there are, or what it costs.
class ItemRow : public engine::Component {
 public:
  void OnButtonItem();
  void OnButtonInfo();
  const Data_Item& GetItemData() const { return *m_kItemData; }

  static void describe(engine::Description& d);
  void onCreate() override;

 protected:
  void ShowItem(const Data_Item& kItemData, CommonCallBack funcOnSelect);

  const Data_Item* m_kItemData = nullptr;

 private:
  engine::Ref<engine::Label> m_labelID;
  engine::Ref<engine::SpriteWidget> m_spriteIcon;
  engine::Ref<engine::Toggle> m_toggleSelect;
  CommonCallBack m_funcOnSelect;
};

}  // namespace client
