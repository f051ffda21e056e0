/*
 * Looks up where a given boss stands in one phase. The places are read from the scene once, in
 * onCreate, and the offset set for the fight is added at each question.
 */
#include "games/shooting/track/chunk_boss_pos.h"

#include "engine/core/find.h"
#include "engine/scene/description.h"

namespace client {

void BossStartPosData::describe(engine::Description& d) {
  d.field("boss", &BossStartPosData::m_iBossID).field("at", &BossStartPosData::m_transPosition);
}

void ChunkBossPos::describe(engine::Description& d) {
  d.field("m_iTargetPhase", &ChunkBossPos::m_iTargetPhase).field("m_listPosData", &ChunkBossPos::m_listPosData);
}

void ChunkBossPos::onCreate() {
  const IVector3 own = IVector3::Create(object().localPosition());
  // Both local positions are added, so the place counts from the parent of this object: 4 and 6
  // along Z make 10. An entry without a scene object keeps its default position.
  for (BossStartPosData& data : m_listPosData) {
    if (data.m_transPosition) data.m_vecPosition = own + IVector3::Create(data.m_transPosition->localPosition());
  }
}

std::optional<IVector3> ChunkBossPos::GetBossPosition(std::int32_t iBossID) const {
  const BossStartPosData* found = engine::findBy(m_listPosData, iBossID, &BossStartPosData::m_iBossID);
  // Empty tells ChunkItem to fall back to its general boss place.
  if (found == nullptr) return std::nullopt;
  return found->m_vecPosition + m_vecOffset;
}

}  // namespace client
