#pragma once

#include <vector>

#include "engine/core/math.h"
#include "engine/scene/component.h"

namespace engine {
class Description;
class ParticleSystem;
}  // namespace engine

namespace client {

// Stretches an effect while something lasts, always from its own size.
class ParticleChanger : public engine::Component {
 public:
  void ChangeStart3DXYZSizeScale(const engine::Vec3& vScale);  // of systems with a size for each axis
  void Restore3DSizeScale() { ChangeStart3DXYZSizeScale(engine::Vec3(1)); }

  static void describe(engine::Description& d);
  void onCreate() override;

 private:
  bool IncludeChild = true;
  bool IgnoreFirst = false;

  struct Entry {
    engine::Ref<engine::ParticleSystem> kParticles;
    engine::Vec3 vSize{0};
  };
  std::vector<Entry> m_listParticle;
};

}  // namespace client
