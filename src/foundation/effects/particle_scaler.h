#pragma once

#include "engine/render/particle_system.h"

namespace client {

struct ParticleScalerOptions {
  bool shape = true;
  bool velocity = true;
  bool clampVelocity = true;
  bool force = true;
};

// Makes particle effects larger or smaller, all in proportion. Only systems that are switched on count.
namespace ParticleScaler {

// By the scale of the systems' objects: times the present one, or set.
void ScaleByTransform(engine::SceneObject& root, float scale, bool includeChildren);
void ScaleByTransformJustSet(engine::SceneObject& root, float scale, bool includeChildren);

// By the systems' own sizes, speeds and forces. The children's places move along.
void Scale(engine::ParticleSystem& particles, float scale, bool includeChildren,
           const ParticleScalerOptions& options = {});
void ScaleSystem(engine::ParticleSystem& particles, float scale, bool scalePosition,
                 const ParticleScalerOptions& options = {});

}  // namespace ParticleScaler

namespace GameUtil {

void ParticleScale(engine::SceneObject& kRoot, float fScale, bool bRootScale, bool bScalePosition = true);

}  // namespace GameUtil
}  // namespace client
