#pragma once

#include "engine/core/math.h"
#include "engine/scene/component.h"

namespace engine {
class BoxCollider;
}

namespace client {

// Marks a house. Its own box collider tells the room that it takes.
class MMOBuilding : public engine::Component {
 public:
  // How high the follow camera has to be there. Already beside the house this rises, so that nothing jumps.
  float GetHeightAbove(const engine::Vec3& vPos) const;
  // Before a camera there it would cover much of the picture, whether or not it hides whom that follows.
  bool IsClose(const engine::Vec3& vCamera, const engine::Vec3& vTarget) const;

  void onCreate() override;

 private:
  engine::Vec3 GetWayFromBox(const engine::Vec3& vPos) const;  // along its own axes

  engine::Ref<engine::BoxCollider> m_kBox;
};

}  // namespace client
