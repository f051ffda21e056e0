#pragma once

#include <vector>

#include "foundation/singleton.h"
#include "foundation/time_helper.h"

namespace engine {
class Collider;
}

namespace client {

// Ground on which no tent may stand.
class MMOCampingArea : public engine::Component {
 public:
  static void describe(engine::Description& d);
  bool IsInArea(const engine::Vec3& vPos) const;
  void PlayNoArea();  // shows its marker for a while
  void onCreate() override;

 private:
  engine::Ref<engine::Collider> m_kCollider;
  engine::Ref<engine::SceneObject> m_kNoAreaObj;
};

// Knows in which of the areas below it the player stands.
class MMOCampingManager : public SingletonMono<MMOCampingManager> {
 public:
  static constexpr float AREA_CHECK_CYCLE = 0.3f;
  inline static engine::Ref<MMOCampingArea> ms_kCurCampingArea;

  bool PlayNoArea();  // false without areas

  void onCreate() override;
  void onLate() override;
  void Terminate() override { ms_kCurCampingArea.reset(); }

 private:
  std::vector<engine::Ref<MMOCampingArea>> m_arrCampingArea;
  TimeHelper m_kAreaCheckTimer{true};
};

}  // namespace client
