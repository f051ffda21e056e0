#pragma once

#include <cstdint>
#include <optional>
#include <set>

#include "engine/core/math.h"
#include "foundation/time_helper.h"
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

  void OpenWindow(const WindowArguments& kArguments) override;  // lID, strText: whose it is; funcClose
  void OnCloseWindow() override;
  bool LeavesByItself() const override { return true; }
  bool IsClosing() const override { return m_bIsClosing; }

  void SelectFish(MMOWaterTankFish* kFish);  // none: no fish
  void OnClickBackground();                  // a tap on the water
  void OnClickFishList();
  void OnClickTakeOutFish(const MMOWarehouseItemObjectPtr& kItem);
  void OnButtonCloseDetail();

  void onCreate() override;
  void onDestroy() override;  // ends its sound, where the scene is left

 private:
  struct Tap {
    TimeHelperReal kTime;
    engine::Vec2 vPlace;
  };

  void Initialize();
  void UpdateUI();
  void UpdateSupply();
  bool IsListOpen() const;
  bool IsDoubleTap();
  void ChooseFish();  // the one that was tapped
  void FeedFish(MMOWaterTankFish& kFish);
  void TakeOutFish(std::int64_t lIDX);

  engine::Ref<WaterTankFishDetail> m_kFishDetail;
  engine::Ref<InventoryDetail> m_kInventoryDetail;
  engine::Ref<engine::Label> m_kTitleLabel, m_kSupplyLabel;
  engine::Ref<engine::TweenPlayer> m_kTitleTween, m_kButtonGroupTween;
  engine::Ref<engine::SceneObject> m_kInputBlocker, m_kButtonGroup;
  engine::Ref<WaterTankFishList> m_kFishList;
  engine::Ref<MMOWaterTank> m_kWaterTank;
  ServerTalk m_kServer;
  CommonCallBack m_funcOnClose;
  std::set<std::int64_t> m_setFed;  // until the server has answered
  std::optional<Tap> m_kLastTap;
  std::int64_t m_lUserIDX = 0;  // whose it is
  bool m_bIsMine = false;
  bool m_bIsClosing = false;
};

}  // namespace client
