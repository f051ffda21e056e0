#pragma once

#include <vector>

#include "engine/core/math.h"
#include "engine/render/particle_value.h"

namespace engine {

class Description;

enum class ParticleSpace { Local, World };
// What makes an effect larger: all scales above it, its own object's, or that one for the shape alone.
enum class ParticleScaling { Hierarchy, Local, Shape };
enum class ParticleEnd { Stay, Deactivate, Destroy };
enum class ParticleShape { Point, Sphere, Hemisphere, Cone, Box, Circle };
enum class ParticleFacing { View, Upright, Flat, Along, Object };  // Along: stretched in the direction of flight

struct ParticleBurst {
  float time = 0;
  ParticleValue count{10};
  static void describe(Description& d);
};

// Three values that belong together and can be off.
struct ParticleMotion {
  bool on = false;
  ParticleValue x, y, z;
  static void describe(Description& d);
  Vec3 at(float time, float chance) const { return {x.at(time, chance), y.at(time, chance), z.at(time, chance)}; }
  void scale(float factor);
};

struct ParticleTint {
  float time = 0;  // of a particle's life, 0..1
  Color color;
  static void describe(Description& d);
};

// Everything that describes a particle effect. May be changed while it plays.
struct ParticleSettings {
  float duration = 5;
  bool loop = true;
  bool playOnStart = true;
  ParticleSpace space = ParticleSpace::Local;
  ParticleScaling scaling = ParticleScaling::Local;
  int maxParticles = 1000;
  ParticleEnd end = ParticleEnd::Stay;  // when it has finished by itself

  ParticleValue startDelay{0};
  ParticleValue startLifetime{5};
  ParticleValue startSpeed{5};
  bool sizePerAxis = false;
  ParticleValue startSize{1};  // x where sizes differ
  ParticleValue startSizeY{1};
  ParticleValue startSizeZ{1};
  ParticleValue startRotation{0};  // degrees
  Color startColor;
  Color startColorTo{0, 0, 0, 0};  // clear: no second colour
  ParticleValue gravity{0};        // share of 9.81

  bool emission = true;
  ParticleValue rate{10};  // a second
  std::vector<ParticleBurst> bursts;

  ParticleShape shape = ParticleShape::Cone;
  float shapeAngle = 25;
  float shapeRadius = 1;
  Vec3 shapePosition{0};
  Vec3 shapeRotation{0};
  Vec3 shapeScale{1};

  ParticleMotion velocity;       // added over a particle's life
  ParticleMotion velocityLimit;  // the highest speed along each axis
  float velocityLimitMultiplier = 1;
  ParticleMotion force;
  bool noise = false;
  float noiseStrength = 1;
  float noiseFrequency = 0.5f;
  ParticleValue spin{0};            // degrees a second
  Curve sizeOverLife;               // none: unchanged
  std::vector<ParticleTint> tints;  // over a particle's life; none: unchanged

  ParticleFacing facing = ParticleFacing::View;
  Vec3 pivot{0};         // in sizes
  float stretch = 0;     // seconds of flight that a particle's length shows
  int sheetColumns = 1;  // pictures on the texture, shown over a particle's life
  int sheetRows = 1;
  Vec4 custom{0};  // handed to the shader with every corner

  static void describe(Description& d);
};

}  // namespace engine
