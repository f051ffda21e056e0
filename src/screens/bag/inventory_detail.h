#pragma once

#include <cstdint>
#include <functional>
#include <map>

#include "foundation/callbacks.h"
#include "net/web/recv_mmo_item_data.h"
#include "screens/bag/inven_detail_action_button.h"
#include "screens/bag/item_pane.h"

namespace engine {
class Grid;
}

namespace client {

enum class eCountPrice : std::int32_t;

// What a stack is, and what can be done with it. The owner does that: bag, result of fishing and water tank.
class InventoryDetail : public ItemPane {
 public:
  // Tells whether it has begun. What the value means depends on the action: how many, or a part of the body.
  using OnButtonInvenAction = std::function<bool(const MMOItemObjectPtr& kStack, const Data_Item& kItem, int iValue)>;
  using Handlers = std::map<eInvenDetailActionType, OnButtonInvenAction>;
  using Actions = InvenDetailActionButtons::Actions;

  void InitDetail(Handlers dicAction);  // without any it only shows
  void SetInventoryDetail(const Actions& eActions, const MMOItemObjectPtr& kRecvItemData, const Data_Item& kItemData,
                          CommonCallBack funcOnClose = {});
  void SetActionType(const Actions& eActions);
  void OnButtonAction1();
  void OnButtonAction2();
  void OnCloseItemShopDetail();  // its owner has hidden it
  const MMOItemObjectPtr& GetRecvItemData() const { return m_kRecvItemData; }

  static void describe(engine::Description& d);

 private:
  void SetUIButton();
  void ExcuteAction(eInvenDetailActionType eAction);
  void ExcuteCounted(std::int64_t lWornMessage, eCountPrice ePriceType, std::int32_t iPrice);
  bool OnComfirmCountPopup(int iCount) override;

  engine::Ref<engine::Grid> m_gridButtons;
  InvenDetailActionButtons m_listButtonAction;
  Handlers m_dicAction;
  Actions m_eActions{};
  eInvenDetailActionType m_eSelectAction = eInvenDetailActionType::None;  // that waits for a number
  MMOItemObjectPtr m_kRecvItemData;
  CommonCallBack m_funcOnClose;
};

}  // namespace client
