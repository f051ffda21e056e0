#pragma once

#include <cstdint>
#include <map>
#include <string>
#include <vector>

#include "net/web/recv_mmo_pet_data.h"
#include "screens/common/inven_category.h"
#include "screens/common/row_list.h"
#include "screens/common/server_talk.h"
#include "ui/windows/window_base.h"

namespace client {

class Panel_PetInventory;
class PetListItem;
class PetShopDetail;
struct Data_Actor;

// Sells pets, with the player's own beside them.
class Panel_PetShop : public WindowBase {
 public:
  static void describe(engine::Description& d);

  void OpenPetShop(bool bBabyOnly, CommonCallBack funcOnClose);
  void OpenWindow(const WindowArguments& kArguments) override { OpenPetShop(kArguments.bFlag, kArguments.funcClose); }
  void OnCloseItemShop();
  void OnCloseWindow() override { OnCloseItemShop(); }
  void OnButtonClose() override;

  void OnButtonCategoryFunc(std::int32_t iTap);
  void OnSelectListItem(const Data_Actor& kRow, const MMOPetObjectPtr& kPet);
  void OpenUIItemDetail(const Data_Actor& kRow);
  void CloseUIItemDetail();
  bool OnBuyItem(const Data_Actor& kRow);
  void OnBuyInvenItemSuccess();
  void OnBuyInvenItemFail(std::int32_t iResult);
  bool AskEquipLastBoughtItem();
  bool EquipLastBoughtItem();
  void SetUIString();

 private:
  void Init();
  void SetUIListItem();
  void OnConfirmName(const Data_Actor& kRow, const std::string& strName);

  engine::Ref<engine::SceneObject> m_objListItemResource;  // set by the scene, as the next one
  int m_iModelClippingGroup = -1;
  engine::Ref<engine::SceneObject> m_grid;
  RowList<PetListItem> m_listPetListItem;
  std::map<std::int32_t, std::vector<const Data_Actor*>> m_dicItemData;  // by tab
  engine::Ref<PetShopDetail> m_kDetail;
  engine::Ref<Panel_PetInventory> m_kInventory;
  InvenCategories m_kCategorys;
  ServerTalk m_kServer;
  CommonCallBack m_funcOnClose;
  std::int32_t m_iCategory = -1;
  bool m_bBabyOnly = true;
  bool m_bInit = false;
};

}  // namespace client
