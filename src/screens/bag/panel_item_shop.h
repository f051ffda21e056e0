/*
 * Declares the shop window, which keeps its list of goods, its detail pane and the bag beside it,
 * and takes a purchase from the question through to wearing the new thing.
 */
#pragma once

#include <cstdint>
#include <vector>

#include "screens/common/row_list.h"
#include "ui/windows/window_base.h"

namespace engine {
class Label;
}

namespace client {

class ItemShopDetail;
class ItemShopListItem;
class Panel_Inventory;
struct Data_Item;

// All is -1, so the shops after it count from 0: LiftingScroll is 0 and Dyeing is 5.
// WindowArguments carries these values as plain integers.
enum class eItemShopType : std::int32_t { All = -1, LiftingScroll, MakeUpBrush, Fishing, Toy, Snack, Dyeing };

// A shop of the village, with the bag beside it to sell from.
class Panel_ItemShop : public WindowBase {
 public:
  void OpenWindow(const WindowArguments& kArguments) override;  // iType: an eItemShopType, funcClose
  void OnCloseWindow() override;
  void OnButtonClose() override;

  void OpenUIItemDetail(const Data_Item& kItem);
  void CloseUIItemDetail(bool bPlaySound = true);
  // False if the money doesn't suffice; otherwise what opening the question returned. Nothing is
  // bought yet at that point.
  bool OnBuyItem(const Data_Item& kItem, int iCount);

  static void describe(engine::Description& d);
  void onCreate() override;

 private:
  static std::vector<const Data_Item*> FindOffer(std::uint32_t uCategories);
  void ShowOffer(const std::vector<const Data_Item*>& listItem);
  void SendPurchase(const Data_Item& kItem, int iCount);
  void AfterPurchase(const Data_Item& kItem);
  bool IsActiveDetail() const;
  engine::Routine AskEquipLastBoughtItem(const Data_Item& kItem);
  void EquipLastBoughtItem(const Data_Item& kItem);

  engine::Ref<engine::SceneObject> m_objListItemResource, m_objGrid;
  engine::Ref<engine::Label> m_labelTitle;
  RowList<ItemShopListItem> m_listItem;
  engine::Ref<ItemShopDetail> m_kDetail;
  engine::Ref<Panel_Inventory> m_kInventory;  // while the shop is open
  // From the arguments of OpenWindow; emptied when the window closes, just before it is called.
  CommonCallBack m_funcOnClose;
};

}  // namespace client
