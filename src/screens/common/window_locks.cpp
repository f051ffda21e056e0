/*
 * Both setters act on a change alone, so a repeated call can't switch the collider twice or count
 * one window twice.
 */
#include "screens/common/window_locks.h"

#include <utility>

#include "village/actors/mmo_analog_move_handler.h"

namespace client {

void StickBlock::Set(bool bBlock) {
  if (bBlock == static_cast<bool>(m_kStick)) return;
  if (bBlock) {
    m_kStick = MMOAnalogMoveHandler::Instance();
    if (m_kStick) m_kStick->SetCollider(false);
  } else {
    m_kStick->SetCollider(true);
    m_kStick.reset();
  }
}

void PageCover::Set(bool bCover) {
  if (std::exchange(m_bCovers, bCover) == bCover) return;
  ms_iCount += bCover ? 1 : -1;
  onChanged.run();
}

}  // namespace client
