/*
 * Keeps a list of boss places for one phase, and an offset that ChunkItem hands to all its phases
 * together.
 */
#pragma once

#include <cstdint>
#include <optional>
#include <vector>

#include "engine/scene/component.h"
#include "fixed/ivector3.h"

namespace engine {
class Description;
}

namespace client {

struct BossStartPosData {
  std::int32_t m_iBossID = 0;
  engine::Ref<engine::SceneObject> m_transPosition;
  // Worked out in onCreate from the scene object, without the offset.
  IVector3 m_vecPosition;

  static void describe(engine::Description& d);
};

// Where bosses stand in one phase of their fight.
class ChunkBossPos : public engine::Component {
 public:
  std::int32_t GetTargetPhase() const { return m_iTargetPhase; }
  void SetBossStartPosOffset(const IVector3& vOffset) { m_vecOffset = vOffset; }
  std::optional<IVector3> GetBossPosition(std::int32_t iBossID) const;

  static void describe(engine::Description& d);
  void onCreate() override;

 private:
  std::int32_t m_iTargetPhase = 0;
  std::vector<BossStartPosData> m_listPosData;
  // Kept apart from the places, so that a new offset replaces the old one and doesn't add to it.
  IVector3 m_vecOffset;
};

}  // namespace client
