#include "games/common/ready_strip.h"

#include "engine/render/camera.h"
#include "engine/scene/scene_object.h"
#include "engine/ui/grid.h"
#include "engine/ui/tween_player.h"
#include "engine/ui/tweens.h"
#include "games/common/place_on_screen.h"
#include "games/common/run_ready_item.h"
#include "lockstep/play/lockstep_manager.h"
#include "net/web/common_web_packet_process.h"
#include "tables/data_manager.h"

namespace client {

void ReadyStrip::onCreate() {
  for (RunReadyItem* item : object().allBelow<RunReadyItem>(engine::Include::Inactive)) {
    Slot& slot = m_arrReadyItems.emplace_back();
    slot.kItem = item;
    slot.kFlight = item->object().getBelow<engine::TweenPosition>(engine::Include::Inactive);
    slot.kPlay.Set(item->object().get<engine::TweenPlayer>());
  }
  object().setActive(false);
}

bool ReadyStrip::IsShown(std::size_t uSlot) const { return m_arrReadyItems[uSlot].kItem->object().activeSelf(); }

void ReadyStrip::Initialize() {
  const GameInfo* game = DataManager::Instance().GetGameDataNowGame();
  if (game == nullptr) return;
  m_iReservedItem = -1;
  m_kOpenTime.Reset();
  object().setActive(true);
  for (std::size_t i = 0; i < m_arrReadyItems.size(); ++i) {
    const bool consumed = i < game->m_listReadyItemInfo.size() && game->m_listReadyItemInfo[i].IsConsume;
    const bool shown = consumed && GetParam(static_cast<std::int32_t>(i)) > 0;
    m_arrReadyItems[i].kItem->object().setActive(shown);
    if (shown) m_arrReadyItems[i].kItem->RefreshItem();
  }
  if (auto* grid = object().get<engine::Grid>()) grid->layoutNow();
}

bool ReadyStrip::UseItem(engine::SceneObject& kHero) {
  for (std::size_t i = 0; i < m_arrReadyItems.size(); ++i) {
    if (!IsShown(i)) continue;
    m_kTarget = &kHero;
    m_iReservedItem = static_cast<std::int32_t>(i);
    LeadToHero();
    m_arrReadyItems[i].kPlay.PlayFromStart([this, i] { Spend(i); });
    return true;
  }
  return false;
}

void ReadyStrip::Spend(std::size_t uSlot) {
  PlayUseSound();
  const auto take = [this, uSlot] {
    m_arrReadyItems[uSlot].kItem->object().setActive(false);
    m_iReservedItem = -1;
    if (LockStepManager::Instance) {
      LockStepManager::Instance->AddUseReadyItemAction(static_cast<std::uint8_t>(uSlot), true);
    }
  };
  if (CostsNothing()) return take();
  m_kServer.Ask(
      [take, uSlot](CommonWebPacketProcess& kWeb, const ServerTalk::Answer& kAnswer) {
        kWeb.Send_Packet_UseParam(static_cast<std::int32_t>(uSlot), kAnswer(take), kAnswer.Failure(), false);
      },
      [this](int) { m_iReservedItem = -1; });
}

void ReadyStrip::LeadToHero() const {
  const engine::Camera* camera = engine::Camera::main(world());
  const Slot& slot = m_arrReadyItems[static_cast<std::size_t>(m_iReservedItem)];
  if (!m_kTarget || !slot.kFlight || camera == nullptr) return;
  const engine::SceneObject* parent = slot.kFlight->object().parent();
  const engine::Vec2 pixels(camera->worldToScreen(m_kTarget->position()));
  if (const auto place = PlaceOnScreen(*parent, pixels)) slot.kFlight->to = *place;
}

void ReadyStrip::onFrame() {
  constexpr float OPEN_DURATION = 3;
  if (m_iReservedItem >= 0) LeadToHero();
  if (m_kOpenTime.GetElapsedTime() > OPEN_DURATION) object().setActive(false);
}

}  // namespace client
