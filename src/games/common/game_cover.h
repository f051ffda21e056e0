#pragma once

#include <vector>

#include "engine/core/ref.h"
#include "engine/scene/routine.h"

namespace engine {
class Camera;
class SceneObject;
class World;
}  // namespace engine

namespace client {

class LoadingUI;
struct CacheData;

// What hides a game's scene while it makes what it needs.
class GameCover {
 public:
  void Show(engine::World& kWorld, engine::SceneObject* kCover);
  static engine::Routine MakePools(std::vector<CacheData> listCacheData);
  void Hide(LoadingUI* kLoadingUI);

 private:
  engine::Ref<engine::Camera> m_kCamera;
  engine::Ref<engine::SceneObject> m_kCover;
};

}  // namespace client
