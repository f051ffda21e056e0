/*
 * Plays the board in or out and reports back when that is done.
 */
#include "games/memory/memory_card_ui_controller.h"

#include <utility>

#include "engine/scene/description.h"
#include "engine/ui/grid.h"
#include "engine/ui/tween_player.h"

namespace client {

void MemoryCardUIController::describe(engine::Description& d) { d.child("Grid", &MemoryCardUIController::m_kCardRoot); }

void MemoryCardUIController::onCreate() {
  auto* player = object().get<engine::TweenPlayer>();
  if (player != nullptr) player->hidesAtEnd = false;  // a card's skill runs on behind the hidden board
  m_kPlayCard.Set(player);
}

void MemoryCardUIController::PlayActiveCard(bool bActive, CommonCallBack funcOnFinish, bool bForce) {
  // A board that already has the wanted state answers at once without playing, so a caller waiting
  // for the callback isn't left hanging; bForce plays anyway.
  if (!bForce && bActive == m_bShowCard) return Call(funcOnFinish);
  m_bShowCard = bActive;
  m_kPlayCard.Play(std::move(funcOnFinish), bActive);
}

}  // namespace client
