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
class TextureWidget;
}  // namespace engine

namespace client {

class PetListItem;

// The player's pets. Stands alone, or beside the pet shop, which buys them back.
class Panel_PetInventory : public WindowBase {
 public:
  static void describe(engine::Description& d);

  void OpenWindow(const WindowArguments& kArguments) override;  // transRoot: the shop that it is a part of, funcClose
  void OnCloseWindow() override;
  void OnButtonClose() override;
  bool TakesBackKey() const override { return IsSingleInventory(); }

  void UpdateInventory(bool bReposition);
  // The list as the server has it, if it has changed; else as it is. Then runs funcShown, also where the server failed.
  void LoadInventoryData(bool bReposition, const CommonCallBack& funcShown = {});
  void OnSelectListItem(const Data_Actor& kRow, const MMOPetObjectPtr& kPet);
  void CloseUIItemDetail(bool bPlaySound = true);
  bool IsActiveDetail() const;
  bool IsSingleInventory() const { return !m_transRoot; }
  void SetSingle();  // the shop has gone
  bool OnItemEquip(const MMOPetObjectPtr& kPet, bool bEquip);

  void onCreate() override;
  void onEnable() override;
  void onDisable() override;

 private:
  void SetHost(engine::SceneObject* transRoot);
  void SetUIListItem(bool bReposition);
  void UpdateUIInventoryCount();
  PetInventoryDetail::Actions GetDetailActionType(const MMOPetObject& kPet) const;
  bool OnItemShopSell(const MMOPetObjectPtr& kPet);
  void OnButtonRow(const MMOPetObjectPtr& kPet);
  void OnRefused(int iResult);
  void OnPetValueChanged(const MMOPetObjectPtr& kPet);
  void OnPetGrownUp(const MMOPetObjectPtr& kPet);
  bool IsShownInDetail(const MMOPetObject& kPet) const;
  PetListItem* FindRow(const MMOPetObject& kPet) const;

  engine::Ref<engine::SceneObject> m_objListItemResource;  // set by the scene, as the next one
  int m_iModelClippingGroup = -1;
  engine::Ref<engine::TextureWidget> m_kClippingArea;
  engine::Ref<engine::Label> m_labelTitle, m_labelCount;
  engine::Ref<engine::SceneObject> m_grid, m_objEmpty, m_objButtonClose;
  engine::Ref<PetInventoryDetail> m_kDetail;
  engine::Ref<engine::SceneObject> m_transRoot;  // the window that it is a part of
  CommonCallBack m_funcOnClose;
  RowList<PetListItem> m_listPetListItem;
  ServerTalk m_kServer;
  int m_iGrowListener = 0, m_iFriendshipListener = 0, m_iRewardListener = 0, m_iGrownUpListener = 0;
};

}  // namespace client
