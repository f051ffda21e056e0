#pragma once

#include <vector>

#include "engine/scene/component.h"
#include "fixed/ifloat.h"

namespace engine {
class Description;
class ParticleSystem;
}  // namespace engine

namespace client {

// Lets an effect's particles stay behind with the track, as smoke and dust do. Where no track runs, it isn't shown.
class FXFollowChunk : public engine::Component {
 public:
  static void describe(engine::Description& d);
  void onCreate() override;
  void onStart() override;
  void onFrame() override;

 private:
  struct Entry {
    engine::Ref<engine::ParticleSystem> kParticles;
    float fMin, fMax;  // its own speed along the track
  };

  bool m_bRecusive = true;  // with the systems below it
  std::vector<Entry> m_listParticle;
  IFloat m_fLastChunkSpeed;
};

}  // namespace client
