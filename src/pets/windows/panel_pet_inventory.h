#pragma once

#include <cstdint>
#include <vector>

#include "net/web/recv_mmo_pet_data.h"
#include "pets/windows/pet_inventory_detail.h"
#include "screens/common/row_list.h"
#include "screens/common/server_talk.h"
#include "ui/windows/window_base.h"

namespace engine {
class Label;
class Panel;
}  // namespace engine

namespace client {

class PetListItem;

// The player's pets. Stands alone, or beside the pet shop, which buys them back.
class Panel_PetInventory : public WindowBase {
 public:
  static void describe(engine::Description& d);

  void OpenInventory(engine::SceneObject* transRoot, CommonCallBack funcOnClose);
  void OpenWindow(const WindowArguments& kArguments) override {
    OpenInventory(kArguments.transRoot.get(), kArguments.funcClose);
  }
  void OnCloseInventory();
  void OnCloseWindow() override { OnCloseInventory(); }
  void OnButtonClose() override;
  bool TakesBackKey() const override { return IsSingleInventory(); }

  void UpdateInventory(bool bReposition);
  void LoadInventoryData(bool bReposition);
  void UpdateUIInventoryCount();
  void SetUIListItem(bool bReposition);
  void CloseUIItemDetail();
  void OnSelectListItem(const Data_Actor& kRow, const MMOPetObjectPtr& kPet);
  PetInventoryDetail::Actions GetDetailActionType(const MMOPetObject& kPet, const Data_Actor& kRow) const;
  bool IsActiveDetail() const;
  bool IsSingleInventory() const { return !m_transRoot; }
  void SetSingle();
  void SetTitle(std::int64_t lStringID);  // 0: its own
  void SetListDepth(int iAddDepth);
  void SetUIString();

  bool OnItemShopSell(const MMOPetObjectPtr& kPet, bool bFlag);
  void OnShopSellSuccess();
  void OnShopSellFail(std::int32_t iResult);
  bool OnItemEquip(const MMOPetObjectPtr& kPet, bool bEquip);
  void OnPetValueChanged(const MMOPetObjectPtr& kPet);
  void OnPetGrownUp(const MMOPetObjectPtr& kPet);

  void onEnable() override;
  void onDisable() override;

 private:
  struct PanelDepth {
    engine::Ref<engine::Panel> kPanel;
    int iDefaultDepth = 0;
  };
  void Init();

  engine::Ref<engine::SceneObject> m_objListItemResource;  // set by the scene, as the next one
  int m_iModelClippingGroup = -1;
  engine::Ref<engine::Label> m_labelTitle, m_labelCount;
  engine::Ref<engine::SceneObject> m_grid;
  engine::Ref<engine::SceneObject> m_objEmpty;
  engine::Ref<PetInventoryDetail> m_kDetail;
  engine::Ref<engine::SceneObject> m_transRoot;  // the window that it is a part of
  CommonCallBack m_funcOnClose;
  std::int64_t m_iTitleStringID = 0;
  std::vector<PanelDepth> m_panels;
  int m_iAddListDepth = 0;
  RowList<PetListItem> m_listPetListItem;
  ServerTalk m_kServer;
  std::vector<int> m_listListener;
  bool m_bInit = false;
};

}  // namespace client
