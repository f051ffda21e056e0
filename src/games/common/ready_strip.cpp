/*
 * Lists the ready items that the player holds, flies the first one to the hero and then spends it.
 * Initialize fills the rows and opens the strip for three seconds; UseItem takes its item from
 * these rows, so it has to come later. While the strip runs, each frame aims the flight at the
 * hero again. When the animation ends, Spend asks the server first, unless the item costs nothing,
 * and then hands the action to the lockstep manager.
 */
#include "games/common/ready_strip.h"

#include <vector>

#include "engine/render/camera.h"
#include "engine/scene/scene_object.h"
#include "engine/ui/tweens.h"
#include "games/common/place_on_screen.h"
#include "lockstep/play/lockstep_manager.h"
#include "net/web/common_web_packet_process.h"
#include "tables/data_manager.h"

namespace client {

void ReadyStrip::onCreate() {
  if (object().childCount() > 0) m_arrReadyItems.Create(object().child(0), &object());
  object().setActive(false);
}

void ReadyStrip::Initialize() {
  const GameInfo* game = DataManager::Instance().GetGameDataNowGame();
  if (game == nullptr) return;
  std::vector<std::int32_t> listHeld;
  for (std::size_t i = 0; i < game->m_listReadyItemInfo.size(); ++i) {
    const auto index = static_cast<std::int32_t>(i);
    // Rows and item indices differ once an item is skipped: holding items 0 and 2 gives listHeld
    // {0, 2}, so row 1 shows item 2.
    if (game->m_listReadyItemInfo[i].IsConsume && GetParam(index) > 0) listHeld.push_back(index);
  }
  m_iReservedItem = -1;
  m_kOpenTime.Reset();
  object().setActive(true);
  m_arrReadyItems.Show(listHeld.size(),
                       [&](RunReadyItem& kItem, std::size_t uPlace) { kItem.RefreshItem(listHeld[uPlace]); });
}

bool ReadyStrip::UseItem(engine::SceneObject& kHero) {
  RunReadyItem* item = m_arrReadyItems.At(0);
  if (item == nullptr) return false;
  m_kTarget = &kHero;
  m_iReservedItem = 0;
  // The flight gets its goal before it starts, not a frame later.
  LeadToHero();
  item->Play([this, item] { Spend(*item); });
  return true;
}

void ReadyStrip::Spend(RunReadyItem& kItem) {
  PlayUseSound();
  const std::int32_t index = kItem.GetItemIndex();
  // The server's answer may come after the row is gone, so the index is copied and the item is
  // held by a Ref that is checked.
  const auto take = [this, index, item = engine::Ref(&kItem)] {
    if (item) item->object().setActive(false);
    m_iReservedItem = -1;
    if (LockStepManager::Instance) {
      LockStepManager::Instance->AddUseReadyItemAction(static_cast<std::uint8_t>(index), true);
    }
  };
  if (CostsNothing()) return take();
  m_kServer.Ask(
      [take, index](CommonWebPacketProcess& kWeb, const ServerTalk::Answer& kAnswer) {
        kWeb.Send_Packet_UseParam(index, kAnswer(take), kAnswer.Failure(), false);
      },
      [this](int) { m_iReservedItem = -1; });
}

void ReadyStrip::LeadToHero() const {
  const RunReadyItem* item = m_arrReadyItems.At(static_cast<std::size_t>(m_iReservedItem));
  engine::TweenPosition* flight = item ? item->GetFlight() : nullptr;
  const engine::Camera* camera = engine::Camera::main(world());
  if (!m_kTarget || flight == nullptr || camera == nullptr) return;
  // The hero stands in the main camera's world, the flight in its parent's space; screen pixels
  // are the step between the two.
  const engine::Vec2 pixels(camera->worldToScreen(m_kTarget->position()));
  if (const auto place = PlaceOnScreen(*flight->object().parent(), pixels)) flight->to = *place;
}

void ReadyStrip::onFrame() {
  constexpr float OPEN_DURATION = 3;
  LeadToHero();
  if (m_kOpenTime.GetElapsedTime() > OPEN_DURATION) object().setActive(false);
}

}  // namespace client
