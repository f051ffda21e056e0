#pragma once

#include <cstdint>
#include <memory>

#include "engine/core/math.h"
#include "engine/scene/component.h"

namespace engine {
class Description;
class Texture;
}  // namespace engine

namespace client {

class MMOActorPlayer;

// What one treads on. A painted quad over the scene tells it; it is never drawn.
class MMOAreaIndexChecker : public engine::Component {
 public:
  enum eGround { None = -1, Sand, Grass, Swamp, Dirt, Water };

  static void describe(engine::Description& d);
  void Init();  // from now on this is the scene's map
  static int GetAreaIndex(const engine::Vec3& vPos, const MMOActorPlayer& kPlayer);

  void onDestroy() override;

 private:
  int ReadColor(const engine::Vec3& vPos) const;

  std::int32_t m_iColorType = 1;  // 1: exact colours, else their strongest part
  engine::Vec2 m_vecRenderSize{0};
  engine::Vec2 m_vecCorner{0};  // its least x and z
  std::shared_ptr<engine::Texture> m_kTexture;
};

}  // namespace client
