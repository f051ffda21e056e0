#pragma once

#include <cstdint>
#include <functional>

#include "engine/scene/component.h"
#include "foundation/callbacks.h"
#include "net/web/recv_mmo_warehouse_data.h"
#include "screens/common/row_list.h"

namespace engine {
class Description;
class Label;
class ProgressBar;
class ScrollView;
class SpriteWidget;
class Toggle;
class TweenPlayer;
}  // namespace engine

namespace client {

// A fish in the list.
class WaterTankFishListItem : public engine::Component {
 public:
  using OnSelected = std::function<void(std::int64_t lIDX, bool bSelected)>;
  static void describe(engine::Description& d);

  void Initialize(MMOWarehouseItemObjectPtr kItemObject, bool bSelected, OnSelected funcOnSelected);
  void UpdateUI();
  void OnItemSelected(bool bSelected);
  void SelectItem(bool bSelect);
  const MMOWarehouseItemObjectPtr& GetItemObject() const { return m_kItemObject; }

  void onCreate() override;

 private:
  // Set by the template.
  engine::Ref<engine::Toggle> toggle;
  engine::Ref<engine::SpriteWidget> iconSprite;
  engine::Ref<engine::Label> nameLabel, priceLabel, supplyLabel;
  engine::Ref<engine::ProgressBar> progressProgress;

  OnSelected m_funcOnSelected;
  MMOWarehouseItemObjectPtr m_kItemObject;
};

// All fish of the own tank; the one that is chosen there is ticked here.
class WaterTankFishList : public engine::Component {
 public:
  using OnSelected = std::function<void(std::int64_t lIDX)>;  // 0: none
  static void describe(engine::Description& d);

  void Open(std::int64_t lSelectedIDX, OnSelected funcOnItemSelected, CommonCallBack funcOnClose);
  void RefreshList(std::int64_t lSelectedIDX);
  void Close();
  bool IsOpen() const { return m_bOpen; }
  bool SelectItem(std::int64_t lIDX);  // false where nothing changes
  void RefreshItem(std::int64_t lIDX);
  void OnListItemSelected(std::int64_t lIDX, bool bSelected);

  void onCreate() override;
  void onFrame() override;

 private:
  WaterTankFishListItem* FindItem(std::int64_t lIDX) const;
  void CenterOn(WaterTankFishListItem& kItem);

  // Set by the template.
  engine::Ref<engine::SceneObject> listItemTemplate;
  engine::Ref<engine::TweenPlayer> playTween;
  engine::Ref<engine::ScrollView> scrollView;
  engine::Ref<engine::SceneObject> grid;

  OnSelected m_funcOnItemSelected;
  CommonCallBack m_funcOnClose;
  RowList<WaterTankFishListItem> m_listItem;
  std::int64_t m_lLastSelectedIDX = 0;
  bool m_bOpen = false;
  bool m_bReserveUnselect = false;  // a row was left, and no other one chosen yet
};

}  // namespace client
