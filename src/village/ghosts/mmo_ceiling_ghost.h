#pragma once

#include <vector>

#include "village/ghosts/mmo_ghost_actor.h"

namespace engine {
class Camera;
class Collider;
}  // namespace engine

namespace client {

// A ghost without a list of its own: it draws one pattern after the other, crawls over the ceiling, lurks in corners
// and surprises the player in front of the camera.
class MMOCeilingGhost : public MMOGhostActor {
 public:
  static constexpr int kPatternCount = 8;
  static void describe(engine::Description& d);

  void SetRandomPattern();
  bool SetPattern(int iPattern);  // from 1; false where there is none
  std::vector<MMOGhostActionData> CreatePatternActionData(int iPattern);

 private:
  void OnGhostAwake() override;
  void OnGhostEnable() override;
  void OnGhostDisable() override { object().setParent(nullptr); }
  void OnGhostActionEnd() override { SetRandomPattern(); }

  int GetPatternWeight(int iPattern) const;
  engine::Vec3 GetRandomCeilingPosition(bool bAboveCeiling);  // on one ceiling until the next pattern
  engine::SceneObject* GetRandomWallPosition() const;         // or one on the ground
  engine::Vec3 GetRandomSurpriseHangOffset() const;

  engine::Ref<engine::Camera> mainCamera;
  float waitingTimeMin = 0, waitingTimeMax = 0;
  std::vector<std::int32_t> patternWeight;
  float moveUpOffset = 0;
  engine::Ref<engine::SceneObject> surpriseIdlePosition, surpriseHangPosition;
  std::vector<engine::Ref<engine::SceneObject>> surpriseFlyPosition, wallPosition, groundPosition, hairFX;
  std::vector<engine::Ref<engine::Collider>> ceilingBounds;

  std::vector<engine::Bounds> m_arrCeilingBounds;
  int m_iLastCeilingIndex = -1;
};

}  // namespace client
