#pragma once

#include <array>
#include <cstdint>
#include <functional>
#include <map>
#include <vector>

#include "engine/scene/component.h"
#include "foundation/callbacks.h"
#include "net/web/recv_mmo_pet_data.h"
#include "screens/bag/inven_detail_action_button.h"

namespace engine {
class Description;
class Grid;
class Label;
class SpriteWidget;
class Widget;
}  // namespace engine

namespace client {

class MMOPetModelViewer;
class UISmoothProgress;
enum class eInvenDetailActionType : std::int32_t;
struct Data_Actor;

// One of the player's pets: how it is, and what can be done with it.
class PetInventoryDetail : public engine::Component {
 public:
  using OnButtonInvenAction = std::function<bool(const MMOPetObjectPtr& kPet, bool bFlag)>;
  using Handlers = std::map<eInvenDetailActionType, OnButtonInvenAction>;
  using Actions = std::array<eInvenDetailActionType, 2>;  // one a button
  static void describe(engine::Description& d);

  void InitDetail(Handlers dicAction);
  void SetInventoryDetail(const Actions& eActions, MMOPetObjectPtr kRecvItemData, const Data_Actor& kItemData,
                          CommonCallBack funcOnClose);
  void SetActionType(const Actions& eActions);
  void UpdateUIInventoryDetail();
  void UpdateUIProgress(bool bImmediate);
  void SetUIButton();
  void OnButtonAction1();
  void OnButtonAction2();
  void ExcuteAction(eInvenDetailActionType eAction);
  void OnCloseItemShopDetail();
  void SetUIString();
  const MMOPetObjectPtr& GetRecvItemData() const { return m_kRecvItemData; }
  const Data_Actor* GetItemData() const { return m_kItemData; }

  void onFrame() override;

 private:
  engine::Ref<engine::Widget> m_kWidgetAnchor;  // set by the scene
  engine::Ref<MMOPetModelViewer> m_kModelViewer;
  engine::Ref<engine::Label> m_labelName, m_labelDescription;
  engine::Ref<engine::Grid> m_gridProgress, m_gridButtons;
  engine::Ref<UISmoothProgress> m_progressGrowth, m_progressFriendship;
  engine::Ref<engine::SpriteWidget> m_spriteGrowth, m_spriteFriendship;  // fill until the next check
  engine::Ref<engine::SpriteWidget> m_spriteReward;
  std::vector<InvenDetailActionButton> m_listButtonAction;
  Handlers m_dicAction;
  Actions m_eActions{};
  eInvenDetailActionType m_eSelectAction{};
  MMOPetObjectPtr m_kRecvItemData;
  const Data_Actor* m_kItemData = nullptr;
  CommonCallBack m_funcOnClose;
};

}  // namespace client
