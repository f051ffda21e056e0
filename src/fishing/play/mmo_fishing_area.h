#pragma once

#include <cstdint>

#include "engine/core/math.h"
#include "engine/scene/component.h"

namespace engine {
class Collider;
class Description;
}  // namespace engine

namespace client {

struct Data_Skill;

// A place from which one fishes, facing ahead. Its collider lies below the feet of whoever stands there.
class MMOFishingArea : public engine::Component {
 public:
  static constexpr engine::Vec3 RAYCAST_ORIGIN_OFFSET{0, 1, 0};
  static constexpr engine::Vec3 RAYCAST_DIRECTION{0, -1, 0};
  static constexpr float RAYCAST_MAX_DISTANCE = 5;
  static void describe(engine::Description& d);

  std::int32_t skillGroupID = 0;  // what can be caught

  bool IsInArea(const engine::Vec3& vPos) const;
  engine::Vec3 GetDirection() const;
  // What that bait fishes for here: its own skill, else the one that takes any; none where there is neither.
  const Data_Skill* GetRandomSkill(std::int32_t iCostItemID) const;

  void onCreate() override;

 private:
  engine::Ref<engine::Collider> m_kCollider;
};

}  // namespace client
