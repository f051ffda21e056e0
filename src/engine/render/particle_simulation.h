#pragma once

#include <vector>

#include "engine/core/math.h"
#include "engine/core/random.h"
#include "engine/render/particle_settings.h"

namespace engine {

struct Particle {
  Vec3 position{0};
  Vec3 velocity{0};
  Vec3 moved{0};  // what it really travels at, with the velocity over its life
  Vec3 size{1};
  float rotation = 0;  // degrees
  float age = 0;
  float lifetime = 1;
  float chance = 0;  // decides between two values, for its whole life
  Color color;
};

// Where the effect stands. Its scale is the one that counts for the settings' way of scaling.
struct ParticlePlace {
  Vec3 position{0};
  Quat rotation = kNoRotation;
  Vec3 scale{1};
};

// How far particles reach, in the settings' space.
struct ParticleReach {
  Bounds places;
  float size = 0;   // width and height of the largest
  float speed = 0;  // of the fastest, squared
  void add(const Particle& particle);
};

// The life of an effect's particles, without any drawing. Positions are those of the settings' space.
class ParticleSimulation {
 public:
  // Starts anew where it has ended; goes on where it was stopped.
  void play(const ParticleSettings& settings);
  void stop();   // living particles run out
  void clear();  // they vanish
  void emit(int count, const ParticleSettings& settings, const ParticlePlace& place);
  void step(float seconds, const ParticleSettings& settings, const ParticlePlace& place);

  bool emitting() const { return playing_; }  // more may come by itself
  bool alive() const { return playing_ || !particles_.empty(); }
  int count() const { return static_cast<int>(particles_.size()); }
  const std::vector<Particle>& particles() const { return particles_; }
  const ParticleReach& reach() const { return reach_; }

 private:
  void emitDue(float seconds, const ParticleSettings& settings, const ParticlePlace& place);
  void emitBursts(float from, float to, const ParticleSettings& settings, const ParticlePlace& place);
  Particle born(const ParticleSettings& settings, const ParticlePlace& place);
  void move(Particle& particle, float seconds, const ParticleSettings& settings, const ParticlePlace& place) const;

  std::vector<Particle> particles_;
  ParticleReach reach_;
  // Effects are only looked at: they never touch the shared generator.
  Random random_;
  float time_ = 0;
  float delay_ = 0;
  float owed_ = 0;  // part of the next particle
  bool playing_ = false;
};

}  // namespace engine
