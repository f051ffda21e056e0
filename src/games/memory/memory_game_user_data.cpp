/*
 * Joins what is known of a participant with the actor on the stage. The two may come in either
 * order: the id and the custom data are kept here and handed over once there is an actor.
 */
#include "games/memory/memory_game_user_data.h"

#include "games/memory/memory_const.h"
#include "games/memory/memory_game_player.h"
#include "net/web/recv_global_data.h"

namespace client {

bool MemoryGameUserData::IsMine() const { return m_lUserIDX == RecvGlobalData::Instance().m_lIdx; }

std::string MemoryGameUserData::GetName(bool bIsMine) const {
  return Colored(bIsMine ? MemoryGameConst::UINameColor_Blue : MemoryGameConst::UINameColor_Red, m_strName);
}

void MemoryGameUserData::SetIDX(std::int64_t lIDX) {
  m_lUserIDX = lIDX;
  if (m_kActor) m_kActor->SetIdx(lIDX);
}

bool MemoryGameUserData::IsReadyParamSkill(std::int32_t iID) const {
  return m_kActor && m_kActor->IsReadyParamSkill(iID);
}

MemoryGamePlayer* MemoryGameUserData::GetActor() const { return m_kActor.get(); }

void MemoryGameUserData::SetActor(MemoryGamePlayer* kActor) {
  // Has to be worked out before m_kActor changes. Only the first actor is dressed here, and only
  // if the data came before it.
  const bool dress = !m_kActor && m_kCustomData;
  m_kActor = kActor;
  if (kActor == nullptr) return;
  kActor->SetIdx(m_lUserIDX);
  // Needs this object to be owned by a shared_ptr already.
  kActor->SetUserData(shared_from_this());
  if (dress) kActor->SetUserCustomData(*m_kCustomData);
}

void MemoryGameUserData::SetCustomData(const MMOUserCustomData& kData) {
  // Kept even when an actor takes it at once, since NeedCustomData goes by it.
  m_kCustomData = kData;
  if (m_kActor) m_kActor->SetUserCustomData(kData);
}

void MemoryGameUserData::SpawnPlayer() {
  if (m_kActor) m_kActor->SpawnPlayer();
}

}  // namespace client
