#pragma once

#include <cstdint>
#include <string>

#include "screens/bag/inventory_detail.h"
#include "screens/common/bag_window.h"
#include "screens/common/inven_category.h"
#include "screens/common/row_list.h"
#include "screens/common/server_talk.h"

namespace engine {
class Label;
}

namespace client {

class InputPopup;
class InvenListItem;
class Panel_ItemShop;

// The bag. Whom it serves decides what can be done with a thing: nobody, the item shop beside it, or a friend who gets
// a gift. What the actions do stands in panel_inventory_trade.cpp and panel_inventory_use.cpp.
class Panel_Inventory : public BagWindow {
 public:
  void OpenWindow(const WindowArguments& kArguments) override;  // iType: category, transRoot: host, funcClose
  void OnCloseWindow() override;
  void OnButtonClose() override;
  bool TakesBackKey() const override { return IsSingleInventory(); }
  bool IsSingleInventory() const { return !m_transRoot; }
  void SetSingle();  // its host has gone

  void UpdateInventory(bool bReposition) override;
  void SetGiftTarget(const std::string& strNickname) override;
  void SetTitle(std::int64_t lStringID) override;

  void OnButtonCategoryFunc(std::int32_t iCategory);
  // What the server has, where that may have changed; funcShown runs once it is to be seen.
  void LoadInventoryData(bool bReposition, const CommonCallBack& funcShown = {});
  void OpenUIItemDetail(const MMOItemObjectPtr& kStack, const Data_Item& kItem);
  void CloseUIItemDetail(bool bPlaySound = true);
  bool IsActiveDetail() const;
  InventoryDetail::Actions GetDetailActionType(const MMOItemObjectPtr& kStack, const Data_Item& kItem) const;

  // The item shop puts on what it has sold.
  bool OnItemEquip(const MMOItemObjectPtr& kStack, const Data_Item& kItem, int iPart);
  bool OnBaitEquip(const MMOItemObjectPtr& kStack, const Data_Item& kItem, int iPart);

  static void describe(engine::Description& d);
  void onCreate() override;

 private:
  InventoryDetail::Handlers GetHandlers();
  Panel_ItemShop* GetItemShop() const;  // beside it
  void SetHost(engine::SceneObject* transRoot);
  void RefreshActions();
  void SetUIListItem(bool bReposition);
  void OnSelectListItem(const InvenListItem& kRow);
  void UpdateUIInventoryCount();
  static bool IsInTank(const MMOItemObjectPtr& kStack);  // one of the water tank's, not of the bag's
  void Ask(ServerTalk::Send funcSend);                   // a refusal is told, and nothing else happens
  void OnRefused(int iResult);
  void OnUsedUp();

  bool OnItemShopSell(const MMOItemObjectPtr& kStack, const Data_Item& kItem, int iCount);
  bool OnItemGift(const MMOItemObjectPtr& kStack, const Data_Item& kItem, int iCount);
  void OnItemGiftSuccess(const std::string& strFriend);
  bool OnItemUse(const MMOItemObjectPtr& kStack, const Data_Item& kItem, int iValue);

  void UseUp(const MMOItemObjectPtr& kStack, const CommonCallBack& funcSuccess, int iAtLimit);
  bool OnInvenExtend(const MMOItemObjectPtr& kStack, const Data_Item& kItem, int iValue);
  bool OnWarehouseExtend(const MMOItemObjectPtr& kStack, const Data_Item& kItem, int iValue);
  bool OnRegWarehouse(const MMOItemObjectPtr& kStack, const Data_Item& kItem, int iValue);
  bool OnOutWarehouse(const MMOItemObjectPtr& kStack, const Data_Item& kItem, int iValue);
  bool OnTentOpen(const MMOItemObjectPtr& kStack, const Data_Item& kItem, int iValue);
  void CallbackTentTitle(std::int32_t iTentTableID, const std::string& strTitle);
  void SendTentUse(std::int32_t iTentTableID, const std::string& strTitle, const std::string& strPassword);
  bool OnUseChangeName(const MMOItemObjectPtr& kStack, const Data_Item& kItem, int iValue);
  void OnConfirmChangeNameInput(const MMOItemObjectPtr& kStack, const std::string& strName);
  void OnUseNameItemSuccess(const std::string& strOld, const std::string& strNew);

  engine::Ref<engine::Label> m_labelTitle, m_labelCount;
  engine::Ref<engine::SceneObject> m_objGroupCategory, m_objGrid, m_objSlotResource, m_objEmpty, m_objButtonClose;
  InvenCategories m_kCategorys;
  RowList<InvenListItem> m_listItem;
  engine::Ref<InventoryDetail> m_kDetail;
  engine::Ref<engine::SceneObject> m_transRoot;
  CommonCallBack m_funcOnClose;
  std::string m_strGiftTarget;
  std::int32_t m_iCategory = -1;
  ServerTalk m_kServer;
  engine::Ref<InputPopup> m_kTentInput;  // for a tent's name and password, and for a new nickname
  bool m_bSendPacket = false;            // a tent was asked for
};

}  // namespace client
