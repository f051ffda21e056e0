#pragma once

#include <functional>

#include "engine/scene/component.h"
#include "foundation/callbacks.h"
#include "net/web/recv_mmo_item_data.h"

namespace engine {
class Description;
class Label;
class SpriteWidget;
class Toggle;
}  // namespace engine

namespace client {

struct Data_Item;

// A stack in the bag's list.
class InvenListItem : public engine::Component {
 public:
  using OnSelectInventoryListItem = std::function<void(InvenListItem& kItem)>;

  void SetInvenListItem(const MMOItemObjectPtr& kRecvItemData, OnSelectInventoryListItem funcOnSelect);
  void UpdateUIInvenListItem();  // its count
  void SetUIEquip();             // whether it is worn
  void OnButtonItem();
  void OnButtonInfo();
  const Data_Item& GetItemData() const { return *m_kItemData; }
  const MMOItemObjectPtr& GetRecvItemData() const { return m_kRecvItemData; }

  static void describe(engine::Description& d);
  void onCreate() override;

 private:
  engine::Ref<engine::SceneObject> m_objGroupNum, m_transGroupIcon;
  engine::Ref<engine::Label> m_labelNum, m_labelID;
  engine::Ref<engine::SpriteWidget> m_spriteIcon;
  engine::Ref<engine::Toggle> m_toggleEquipment, m_toggleSelect;
  MMOItemObjectPtr m_kRecvItemData;
  const Data_Item* m_kItemData = nullptr;
  OnSelectInventoryListItem m_funcOnSelect;
};

}  // namespace client
