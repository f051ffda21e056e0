/*
 * Declares the pet shop's window, which holds the offer, its detail pane and a reference to the
 * window with the player's pets. OpenWindow sets the filter and picks a category, which fills the
 * rows; a row opens the pane, and the pane starts a purchase. The private steps of buying run in
 * the order in which they are declared, from OnConfirmName on.
 */
#pragma once

#include <cstdint>
#include <string>
#include <vector>

#include "net/web/recv_mmo_pet_data.h"
#include "screens/common/inven_category.h"
#include "screens/common/row_list.h"
#include "ui/windows/window_base.h"

namespace engine {
class Label;
class TextureWidget;
}  // namespace engine

namespace client {

class InputPopup;
class Panel_PetInventory;
class PetListItem;
class PetShopDetail;
struct Data_Actor;

// Sells pets, with the player's own beside them.
class Panel_PetShop : public WindowBase {
 public:
  static void describe(engine::Description& d);

  void OpenWindow(const WindowArguments& kArguments) override;  // bFlag: only young ones; funcClose
  void OnCloseWindow() override;
  void OnButtonClose() override;

  void OnButtonCategoryFunc(std::int32_t iTap);
  void OpenUIItemDetail(const Data_Actor& kRow);
  void CloseUIItemDetail(bool bPlaySound = true);
  // True means that the popup for the name has opened, not that the pet is bought.
  bool OnBuyItem(const Data_Actor& kRow);

  void onCreate() override;

 private:
  // The pointers lead into the game table itself, so they hold no longer than its rows.
  std::vector<const Data_Actor*> FindOffer() const;
  bool IsActiveDetail() const;
  void SetUIListItem();
  void OnConfirmName(InputPopup& kPopup, std::int32_t iPetID, const std::string& strName);
  void SendPurchase(std::int32_t iPetID, const std::string& strName);
  void AfterPurchase(const std::string& strName);
  engine::Routine AskEquipLastBoughtItem(std::string strName);

  engine::Ref<engine::SceneObject> m_objListItemResource;  // set by the scene, as the next one
  int m_iModelClippingGroup = -1;
  engine::Ref<engine::TextureWidget> m_kClippingArea;
  engine::Ref<engine::Label> m_labelTitle;
  engine::Ref<engine::SceneObject> m_grid, m_objGroupCategory;
  RowList<PetListItem> m_listPetListItem;
  engine::Ref<PetShopDetail> m_kDetail;
  engine::Ref<Panel_PetInventory> m_kInventory;  // while the shop is open
  InvenCategories m_kCategorys;
  CommonCallBack m_funcOnClose;
  // With -1 none is chosen yet, so the next choice builds the list in any case.
  std::int32_t m_iCategory = -1;  // 0: all
  bool m_bBabyOnly = true;
};

}  // namespace client
