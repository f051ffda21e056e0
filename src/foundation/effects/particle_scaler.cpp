/*
 * Resizes particle effects in two ways. The ScaleByTransform pair changes the scale of the
 * systems' objects, while Scale and ParticleScale multiply the systems' own settings through
 * ScaleSystem. Settings are changed in place and no original is kept, so two calls with 2 make
 * them four times as large.
 */
#include "foundation/effects/particle_scaler.h"

#include "engine/scene/scene_object.h"

namespace client {

using engine::ParticleSettings;
using engine::ParticleSystem;
using engine::ParticleValue;

namespace {

void ScaleObject(ParticleSystem& particles, float scale, bool justSet) {
  // Under local scaling a system heeds its own object's scale and not its parents', so each object
  // gets the factor itself.
  particles.settings().scaling = engine::ParticleScaling::Local;
  const engine::Vec3 before = justSet ? engine::Vec3(1) : particles.object().localScale();
  particles.object().setLocalScale(before * scale);
  particles.settings().gravity = particles.settings().gravity.scaled(scale);
}

void ScaleObjects(engine::SceneObject& root, float scale, bool includeChildren, bool justSet) {
  for (ParticleSystem* particles : root.allBelow<ParticleSystem>()) {
    // The list holds the root's own system too; without includeChildren it is the only one that
    // passes.
    if (includeChildren || &particles->object() == &root) ScaleObject(*particles, scale, justSet);
  }
}

}  // namespace

void ParticleScaler::ScaleByTransform(engine::SceneObject& root, float scale, bool includeChildren) {
  ScaleObjects(root, scale, includeChildren, false);
}

void ParticleScaler::ScaleByTransformJustSet(engine::SceneObject& root, float scale, bool includeChildren) {
  ScaleObjects(root, scale, includeChildren, true);
}

void ParticleScaler::Scale(ParticleSystem& particles, float scale, bool includeChildren,
                           const ParticleScalerOptions& options) {
  // The effect's own place stays, so it grows around where it stands; only the systems below are
  // moved.
  ScaleSystem(particles, scale, false, options);
  if (!includeChildren) return;
  for (ParticleSystem* below : particles.object().allBelow<ParticleSystem>()) {
    // Already scaled above: a second pass with 2 would make it four times as large.
    if (below != &particles) ScaleSystem(*below, scale, true, options);
  }
}

void ParticleScaler::ScaleSystem(ParticleSystem& particles, float scale, bool scalePosition,
                                 const ParticleScalerOptions& options) {
  engine::SceneObject& object = particles.object();
  if (scalePosition) object.setLocalPosition(object.localPosition() * scale);
  ParticleSettings& settings = particles.settings();
  for (ParticleValue* value : {&settings.startSize, &settings.gravity, &settings.startSpeed}) {
    *value = value->scaled(scale);
  }
  if (options.shape) {
    settings.shapeRadius *= scale;
    settings.shapeScale *= scale;
  }
  if (settings.space == engine::ParticleSpace::World) {
    settings.noiseStrength *= scale;
    // A noise pattern twice as large repeats half as often: at a scale of 2 a frequency of 0.5
    // becomes 0.25. A scale of 0 leaves it alone, as there is nothing to divide by.
    if (scale != 0) settings.noiseFrequency /= scale;
    settings.velocityLimitMultiplier *= scale;
  }
  if (options.velocity) {
    // The multipliers count twice: here, and with the whole values below.
    for (ParticleValue* value : {&settings.velocity.x, &settings.velocity.y, &settings.velocity.z}) {
      value->multiplier *= scale;
    }
    settings.velocity.scale(scale);
  }
  if (options.clampVelocity) settings.velocityLimit.scale(scale);
  if (options.force) settings.force.scale(scale);
}

void GameUtil::ParticleScale(engine::SceneObject& kRoot, float fScale, bool bRootScale, bool bScalePosition) {
  if (bRootScale) kRoot.setLocalScale(engine::Vec3(fScale));
  for (ParticleSystem* particles : kRoot.allBelow<ParticleSystem>()) {
    // Unlike Scale, this makes no exception for the root's own system: bScalePosition moves it as
    // well. The default options apply, so shape, velocity, its limit and force are all scaled.
    ParticleScaler::ScaleSystem(*particles, fScale, bScalePosition);
  }
}

}  // namespace client
