#pragma once

#include <span>
#include <vector>

#include "engine/core/math.h"
#include "engine/scene/scene_object.h"

namespace client {

// Lets a chain of objects hang and swing from its first one.
class FishingRope {
 public:
  void Initialize(std::span<const engine::Ref<engine::SceneObject>> listLink);  // as long as they are apart now
  void Follow();             // somebody else moves the links: from here it would swing on
  void Swing(float fDelta);  // only computes; GetPosition tells where each link would be
  const engine::Vec3& GetPosition(std::size_t i) const { return m_listLink[i].vPosition; }

 private:
  struct Link {
    engine::Ref<engine::SceneObject> kObject;
    float fLength = 0;  // from the one before
    engine::Vec3 vPosition{0}, vLast{0};
  };
  void Step(float fDelta);

  std::vector<Link> m_listLink;
};

}  // namespace client
