#pragma once

#include <cstdint>
#include <string>

#include "net/web/recv_mmo_warehouse_data.h"
#include "screens/common/server_talk.h"
#include "ui/windows/window_base.h"

namespace engine {
class Label;
class TweenPlayer;
}  // namespace engine

namespace client {

class InventoryDetail;
class MMOWaterTank;
class MMOWaterTankFish;
class WaterTankFishDetail;
class WaterTankFishList;

// The player's own aquarium, or that of somebody whom he visits.
class Panel_WaterTank : public WindowBase {
 public:
  static void describe(engine::Description& d);

  void OpenWaterTank(std::int64_t lUserIDX, const std::string& strNickname, CommonCallBack funcOnClose);
  void OpenWindow(const WindowArguments& kArguments) override {
    OpenWaterTank(kArguments.lID, kArguments.strText, kArguments.funcClose);
  }
  void OnCloseWaterTank();
  void OnCloseWindow() override { OnCloseWaterTank(); }
  void OnButtonClose() override;
  bool LeavesByItself() const override { return true; }
  bool IsClosing() const override { return m_bIsClosing; }

  void Initialize();
  void UpdateUI();
  void SelectFish(MMOWaterTankFish* kFish);  // none: no fish
  void OnClickBackground();
  void OnDoubleClickBackground();
  void OnClickFishList();
  void OnFishListItemSelected(std::int64_t lIDX);
  void OnClickTakeOutFish(const MMOWarehouseItemObjectPtr& kItem);
  void TakeOutFish(const MMOWarehouseItemObjectPtr& kItem);
  void OnButtonCloseDetail();

  void onCreate() override;
  void onDestroy() override;  // ends its sound, also where the scene is left

 private:
  engine::Ref<WaterTankFishDetail> m_kFishDetail;
  engine::Ref<InventoryDetail> m_kInventoryDetail;
  engine::Ref<engine::Label> m_kTitleLabel, m_kSupplyLabel;
  engine::Ref<engine::TweenPlayer> m_kTitleTween, m_kButtonGroupTween;
  engine::Ref<engine::SceneObject> m_kInputBlocker, m_kButtonGroup;
  engine::Ref<WaterTankFishList> m_kFishList;
  engine::Ref<MMOWaterTank> m_kWaterTank;
  ServerTalk m_kServer;
  CommonCallBack m_funcOnClose;
  bool m_bIsMine = false;
  bool m_bIsClosing = false;
};

}  // namespace client
