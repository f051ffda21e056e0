/*
 * Runs the window of a fish tank, the player's own or one he visits. Opening settles whose tank it
 * is and fills the water from the data at hand or after the server's answer. A tap on the water
 * feeds a hungry fish or chooses one; while the list is open the choice goes through the list,
 * which calls back into SelectFish, so that row, fish and cards agree. Closing destroys the window
 * last, when the tank has finished.
 */
#include "aquarium/window/panel_water_tank.h"

#include <utility>

#include "aquarium/mmo_water_tank.h"
#include "aquarium/mmo_water_tank_fish.h"
#include "aquarium/water_tank_effects.h"
#include "aquarium/window/mmo_water_tank_notifications.h"
#include "aquarium/window/string_ids.h"
#include "aquarium/window/water_tank_fish_detail.h"
#include "aquarium/window/water_tank_fish_list.h"
#include "engine/core/math.h"
#include "engine/core/text.h"
#include "engine/graphics/window.h"
#include "engine/scene/description.h"
#include "engine/ui/event_system.h"
#include "engine/ui/label.h"
#include "engine/ui/tween_player.h"
#include "foundation/callbacks.h"
#include "foundation/client_front.h"
#include "foundation/sound/sound_manager.h"
#include "net/web/common_web_packet_process.h"
#include "net/web/recv_global_data.h"
#include "net/web/web_results.h"
#include "screens/bag/inventory_detail.h"
#include "screens/common/purchase.h"
#include "screens/common/tell.h"
#include "tables/game_table_data_util.h"
#include "tables/string_manager.h"
#include "ui/show_object.h"
#include "ui/window_manager.h"
#include "ui/windows/label_text.h"

namespace client {
namespace {

constexpr int kWaterChannel = 1;

void StopWater() { SoundManager::StopSFX(kWaterChannel); }

// Plays out only what is shown: in the own tank the title is switched off, so closing leaves its
// tween alone.
void PlayTween(const engine::Ref<engine::TweenPlayer>& kTween, bool bForward) {
  if (kTween && (bForward || kTween->object().activeSelf())) kTween->play(bForward);
}

}  // namespace

void Panel_WaterTank::describe(engine::Description& d) {
  WindowBase::describe(d);
  using C = Panel_WaterTank;
  d.child("WaterTank_FishDetail", &C::m_kFishDetail).child("Anchor_Right/InventoryDetail", &C::m_kInventoryDetail);
  d.child("Anchor_Top/Label_Title", &C::m_kTitleLabel).child("Anchor_Top/Label_Title", &C::m_kTitleTween);
  d.child("Anchor_TopRight/Label_Supply", &C::m_kSupplyLabel).child("InputBlocker", &C::m_kInputBlocker);
  d.child("Anchor_Right/ButtonGroup", &C::m_kButtonGroup).child("Anchor_Right/ButtonGroup", &C::m_kButtonGroupTween);
  d.child("Anchor_Right/WaterTank_FishList", &C::m_kFishList);
  d.child("Group_Preview/Group_Model/WaterTank", &C::m_kWaterTank);
  d.operation("OnClickBackground", &C::OnClickBackground).operation("OnClickFishList", &C::OnClickFishList);
  d.operation("OnButtonCloseDetail", &C::OnButtonCloseDetail);
}

void Panel_WaterTank::onCreate() {
  if (m_kFishDetail) {
    m_kFishDetail->onClickOut.add([this](const MMOWarehouseItemObjectPtr& kItem) { OnClickTakeOutFish(kItem); });
    m_kFishDetail->object().setActive(false);
  }
  if (m_kInventoryDetail) {
    m_kInventoryDetail->InitDetail({});
    m_kInventoryDetail->object().setActive(false);
  }
  if (m_kFishList) m_kFishList->object().setActive(false);
}

// A closed window has stopped its sound before; stopping again would silence one that has opened since.
void Panel_WaterTank::onDestroy() {
  if (!m_bIsClosing) StopWater();
}

// --- opening and closing ---

void Panel_WaterTank::OpenWindow(const WindowArguments& kArguments) {
  m_lUserIDX = kArguments.lID;
  m_funcOnClose = kArguments.funcClose;
  m_bIsMine = m_lUserIDX == RecvGlobalData::Instance().m_lIdx;
  if (m_kTitleLabel) m_kTitleLabel->object().setActive(!m_bIsMine);
  if (m_kSupplyLabel) m_kSupplyLabel->object().setActive(m_bIsMine);
  ShowObject(m_kButtonGroup, m_bIsMine);
  ShowObject(m_kInputBlocker, false);
  if (m_bIsMine) {
    PlayTween(m_kButtonGroupTween, true);
  } else {
    SetLabelText(m_kTitleLabel, engine::fill(StringManager::GetString(string_id::TankOf), {kArguments.strText}));
    PlayTween(m_kTitleTween, true);
  }
  // Own data that need no refresh are drawn at once; a visited tank is asked for at each opening.
  if (m_bIsMine && !RecvGlobalData::Instance().m_kRecvMMOWarehouseData.m_bNeedRefresh) {
    Initialize();
  } else {
    m_kServer.Ask(
        [this, lUserIDX = m_lUserIDX](CommonWebPacketProcess& web, const ServerTalk::Answer& answer) {
          web.Send_Packet_WarehouseItemList(lUserIDX, answer([this] { Initialize(); }), answer.Failure());
        },
        [this](int iResult) {
          // Drawn even after a failure: the own tank then shows the data at hand, a visited one is
          // filled only if the data kept are those of the same user.
          Initialize();
          TellFailure(iResult);
        });
  }
  ReadOwnedInDoubt(IfAlive(this, &Panel_WaterTank::UpdateSupply));
  MMOWaterTankNotifications::ClearNotifications();
  SoundManager::PlayMMOSFX("Underwater LOOP", kWaterChannel, false, 1, true);
}

void Panel_WaterTank::OnCloseWindow() {
  // Set before the list is closed below: its closing callback runs at once and would otherwise
  // play the button group in again.
  m_bIsClosing = true;
  StopWater();
  m_kServer.HangUp();
  SelectFish(nullptr);
  ShowObject(m_kInputBlocker, true);
  if (IsListOpen()) m_kFishList->Close();
  PlayTween(m_kTitleTween, false);
  PlayTween(m_kButtonGroupTween, false);
  if (m_bIsMine) MMOWaterTankNotifications::SendNotifications();
  Call(std::exchange(m_funcOnClose, {}));
  if (!m_kWaterTank) return object().destroy();
  // The window lives on until the tank reports that it has closed. The reference to itself is
  // tested then, because the window may have been destroyed in the meantime.
  m_kWaterTank->Close([self = engine::Ref(this)] {
    if (self) self->object().destroy();
  });
}

void Panel_WaterTank::Initialize() {
  const RecvGlobalData& player = RecvGlobalData::Instance();
  const RecvMMOWarehouseData& tank = m_bIsMine ? player.m_kRecvMMOWarehouseData : player.m_kRecvMMOFriendWarehouseData;
  // One store serves all visits: if it holds the tank of user 7 while this window is for user 8,
  // nothing is filled in.
  const bool bKnown = m_bIsMine || tank.m_lUserIDX == m_lUserIDX;  // not that of an earlier visit
  if (m_kWaterTank && bKnown) m_kWaterTank->Initialize(tank.m_dicDatas, m_bIsMine);
  UpdateUI();
}

void Panel_WaterTank::UpdateUI() {
  UpdateSupply();
  // Rebuilt with no row ticked and without a word to the window, so whoever needs the fish let go
  // must do that first, as taking out does.
  if (m_kFishList) m_kFishList->RefreshList(0);
}

void Panel_WaterTank::UpdateSupply() {
  const RecvMMOWarehouseData& tank = RecvGlobalData::Instance().m_kRecvMMOWarehouseData;
  SetLabelText(m_kSupplyLabel, std::to_string(tank.m_iSupply) + " / " + std::to_string(tank.m_iMaxSupply));
}

// --- choosing a fish ---

void Panel_WaterTank::SelectFish(MMOWaterTankFish* kFish) {
  if (m_kWaterTank) m_kWaterTank->SetSelectedFish(kFish);
  if (kFish == nullptr) {
    // Close tells whether a card was showing, so letting go of nothing makes no sound.
    if (m_kFishDetail && m_kFishDetail->Close()) ClientFront::current().PlayUISound(eUISound::Back);
    if (m_kInventoryDetail) m_kInventoryDetail->object().setActive(false);
    return;
  }
  if (m_kFishDetail) m_kFishDetail->Open(*kFish, m_bIsMine);
  const MMOWarehouseItemObjectPtr item = kFish->GetItemObject();
  const auto* const row = GameTableDataUtil::GetGameData<Data_Item>(item->m_iItemID);
  // The item card is for visitors and needs the item's row; in the own tank the name card stands
  // alone.
  if (m_bIsMine || row == nullptr || !m_kInventoryDetail) return;
  m_kInventoryDetail->object().setActive(true);
  m_kInventoryDetail->SetInventoryDetail({}, item, *row);
}

void Panel_WaterTank::OnButtonCloseDetail() {
  if (m_kFishDetail && m_kFishDetail->object().activeSelf()) ClientFront::current().PlayUISound(eUISound::PopupClose);
  SelectFish(nullptr);
}

bool Panel_WaterTank::IsListOpen() const { return m_kFishList && m_kFishList->IsOpen(); }

// Two taps at one place: who feeds many fish in a hurry chases none of them away.
bool Panel_WaterTank::IsDoubleTap() {
  // On a screen 1000 pixels high the second tap must come within 0.35 seconds and less than 100
  // pixels away.
  constexpr float kQuick = 0.35f, kNear = 0.1f;  // of the screen's height
  const engine::Vec2 place = engine::EventSystem::current().pointer().position;
  const bool bDouble = m_kLastTap && m_kLastTap->kTime.GetElapsedTime() < kQuick &&
                       glm::distance(m_kLastTap->vPlace, place) < kNear * engine::screenSize().y;
  // A pair uses up its first tap: of three quick taps the first two count as double and the third
  // begins anew.
  m_kLastTap = bDouble ? std::nullopt : std::optional(Tap{TimeHelperReal(true), place});
  return bDouble;
}

void Panel_WaterTank::OnClickBackground() {
  if (!m_kWaterTank || m_bIsClosing) return;
  // Markers come before fish. A tap that feeds returns before IsDoubleTap and so is not remembered
  // as the first of a pair.
  const MMOWaterTankHungryFX* const marker = m_bIsMine ? m_kWaterTank->OnClickHungryFX() : nullptr;
  if (marker != nullptr) return FeedFish(*marker->GetFish());
  ChooseFish();
  if (IsDoubleTap()) m_kWaterTank->OnDoubleClick();  // all fish flee, also the one that this tap chose
}

void Panel_WaterTank::ChooseFish() {
  MMOWaterTankFish* const fish = m_kWaterTank->OnClickFish();
  // The list moves its tick and calls SelectFish itself. ID 0 stands for empty water: the row is
  // unticked at once and the fish let go in a later onFrame.
  if (IsListOpen()) {
    m_kFishList->SelectItem(fish != nullptr ? fish->GetItemObject()->m_IDX : 0);
  } else {
    SelectFish(fish);
  }
}

void Panel_WaterTank::OnClickFishList() {
  if (!m_kFishList || !m_kWaterTank || m_bIsClosing) return;
  PlayTween(m_kButtonGroupTween, false);
  const MMOWaterTankFish* const chosen = m_kWaterTank->GetSelectedFish();
  // Opens with the row of the chosen fish ticked, which is not reported back; later choices arrive
  // as an ID, 0 meaning none.
  m_kFishList->Open(
      chosen != nullptr ? chosen->GetItemObject()->m_IDX : 0,
      [this](std::int64_t lIDX) { SelectFish(lIDX != 0 ? m_kWaterTank->FindFish(lIDX) : nullptr); },
      [this] {
        if (!m_bIsClosing) PlayTween(m_kButtonGroupTween, true);
      });
}

// --- feeding and taking out ---

// It eats what is thrown in, but each fish is fed only once until the server has counted it.
void Panel_WaterTank::FeedFish(MMOWaterTankFish& kFish) {
  const std::int64_t lIDX = kFish.GetItemObject()->m_IDX;
  // The ID stays in the set until the answer, so another tap on the same fish in that time neither
  // throws in food nor sends a request.
  if (!m_setFed.insert(lIDX).second) return;
  if (!IsListOpen()) {
    SelectFish(&kFish);
  } else {
    m_kFishList->SelectItem(lIDX);
  }
  SoundManager::PlayMMOSFX("gift", 0);
  m_kWaterTank->Feed(kFish);
  m_kServer.Ask(
      [this, lIDX](CommonWebPacketProcess& web, const ServerTalk::Answer& answer) {
        const auto fed = [this, lIDX] {
          m_setFed.erase(lIDX);
          UpdateSupply();  // what has grown takes more room
          // Redraws the one row in place; RefreshList would scroll back to the start and drop the
          // tick.
          if (m_kFishList) m_kFishList->RefreshItem(lIDX);
        };
        web.Send_Packet_WarehouseItemFeed(lIDX, answer(fed), answer.Failure());
      },
      [this, lIDX](int) { m_setFed.erase(lIDX); });
}

void Panel_WaterTank::OnClickTakeOutFish(const MMOWarehouseItemObjectPtr& kItem) {
  const auto* const row = kItem ? GameTableDataUtil::GetGameData<Data_Item>(kItem->m_iItemID) : nullptr;
  if (row == nullptr) return;
  // A row with a next item belongs to a fish that can still grow: NextItemID 0 asks the question
  // for grown fish, 1 or more the one for young fish.
  WindowManager::OpenDialogPopup(ePopupType::Popup_Yesno,
                                 row->NextItemID >= 1 ? string_id::AskTakeOutYoung : string_id::AskTakeOutGrown,
                                 IfAlive(this, &Panel_WaterTank::TakeOutFish, kItem->m_IDX));
}

void Panel_WaterTank::TakeOutFish(std::int64_t lIDX) {
  const auto taken = [this, lIDX] {
    // The card must stop following the fish before the tank deletes it; the supply and the list
    // are redrawn last.
    SelectFish(nullptr);
    m_kWaterTank->DeleteFish(lIDX);
    UpdateUI();
  };
  m_kServer.Ask(
      [=](CommonWebPacketProcess& web, const ServerTalk::Answer& answer) {
        web.Send_Packet_OutWarehouseItem(lIDX, answer(taken), answer.Failure());
      },
      [](int iResult) {
        if (iResult != result::NoRoomInBag) return TellError(iResult);
        WindowManager::OpenNeedBagExtend();
      });
}

}  // namespace client
