/*
 * A list row that keeps the stack it was filled with, so its count and worn mark can be read again
 * later.
 */
#pragma once

#include <functional>

#include "net/web/recv_mmo_item_data.h"
#include "screens/bag/item_row.h"

namespace client {

// A stack in the bag's list.
class InvenListItem : public ItemRow {
 public:
  using OnSelectInventoryListItem = std::function<void(InvenListItem& kItem)>;

  void SetInvenListItem(const MMOItemObjectPtr& kRecvItemData, OnSelectInventoryListItem funcOnSelect);
  // Like SetUIEquip it reads the stack that SetInvenListItem has stored, so that call comes first.
  void UpdateUIInvenListItem();  // its count
  void SetUIEquip();             // whether it is worn
  const MMOItemObjectPtr& GetRecvItemData() const { return m_kRecvItemData; }

  static void describe(engine::Description& d);

 private:
  engine::Ref<engine::SceneObject> m_objGroupNum, m_transGroupIcon;
  engine::Ref<engine::Label> m_labelNum;
  engine::Ref<engine::Toggle> m_toggleEquipment;
  MMOItemObjectPtr m_kRecvItemData;
};

}  // namespace client
