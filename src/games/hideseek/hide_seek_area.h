#pragma once

#include <cstdint>
#include <vector>

#include "engine/scene/component.h"
#include "net/socket/village_messages.h"

namespace client {

// A rectangle of the land that players are kept in for a while.
class HideSeekArea : public engine::Component {
 public:
  static void describe(engine::Description& d);

  // The seat's own place or, where there are none, one of so many on a circle, looking to its middle.
  message::Pose GetSpawnPos(std::int32_t iUserIndex, int iMaxCount, int iCountIndex) const;
  void GetClosetPoint(engine::Vec3& vPosition) const;  // back to its edge, at the same height
  void ShowArea(bool bShow);

 private:
  void CreateEffect();

  engine::Ref<engine::SceneObject> m_transCenter;  // of the circle; none: its own place
  float m_fDistanceFromCenter = 5;
  std::vector<engine::Ref<engine::SceneObject>> m_listSpawnPos;
  engine::Vec2 m_vecSize{10, 10};
  engine::Ref<engine::SceneObject> m_kEffect;  // the light at its edge, made when it is first shown
};

}  // namespace client
