/*
 * Emits and moves the particles of one effect. A step first moves those that live, then removes
 * the expired, and then emits what has become due, so a newborn particle first moves in the
 * following step. Emission by itself needs play before it, while emit also works on an effect that
 * is stopped. Chance comes from the simulation's own generator, and reach_ follows along for
 * whoever needs the extent.
 */
#include "engine/render/particle_simulation.h"

#include <algorithm>
#include <cmath>

namespace engine {
namespace {

constexpr float kGravity = 9.81f;

struct Start {
  Vec3 position{0};
  Vec3 direction{0, 0, 1};
};

// Equal slices of height cover equal areas of a sphere, so an even height and an even angle spread
// the directions evenly. The max keeps rounding from handing a negative number to the root.
Vec3 onSphere(Random& random) {
  const float height = random.range(-1.0f, 1.0f), angle = random.range(0.0f, 2 * kPi);
  const float radius = std::sqrt(std::max(0.0f, 1 - height * height));
  return {radius * std::cos(angle), radius * std::sin(angle), height};
}

// Shapes open along z.
Start startOn(const ParticleSettings& s, Random& random) {
  Start start;
  const auto side = [&random] { return random.range(-0.5f, 0.5f); };
  switch (s.shape) {
    case ParticleShape::Point:
      break;
    case ParticleShape::Sphere:
    case ParticleShape::Hemisphere: {
      start.direction = onSphere(random);
      if (s.shape == ParticleShape::Hemisphere) start.direction.z = std::abs(start.direction.z);
      // The cube root spreads the places evenly through the volume: a draw of 0.125 lands at half
      // the radius, inside which lies an eighth of the ball.
      start.position = start.direction * (s.shapeRadius * std::cbrt(random.unit()));
      break;
    }
    case ParticleShape::Cone:
    case ParticleShape::Circle: {
      // The square root does the same for the area of a disc: a draw of 0.25 gives a share of 0.5.
      const float angle = random.range(0.0f, 2 * kPi), share = std::sqrt(random.unit());
      const Vec3 outward(std::cos(angle), std::sin(angle), 0);
      start.position = outward * (s.shapeRadius * share);
      // A cone's particles lean further the further out they start: with an angle of 25 degrees,
      // share 0.5 leans 12.5 degrees and the centre flies straight along z. Those of a circle fly
      // flat outward.
      const float tilt = s.shape == ParticleShape::Circle ? kPi / 2 : s.shapeAngle * kDegToRad * share;
      start.direction = outward * std::sin(tilt) + Vec3(0, 0, std::cos(tilt));
      break;
    }
    case ParticleShape::Box:
      start.position = {side(), side(), side()};
      break;
  }
  const Quat turn = fromEuler(s.shapeRotation);
  // Scaled first, then turned, then shifted, so the scale acts along the shape's own axes. The
  // direction is only turned, which leaves the start speed independent of the shape's scale.
  start.position = s.shapePosition + turn * (start.position * s.shapeScale);
  start.direction = turn * start.direction;
  return start;
}

Vec3 noiseAt(Vec3 p, float chance) {
  // The shift gives particles at the same place different noise, and a particle keeps its own
  // because its chance never changes.
  const float shift = chance * 57;
  const auto along = [&](float a, float b) { return smoothNoise(a + shift, b) * 2 - 1; };
  return {along(p.y, p.z), along(p.z + 31, p.x), along(p.x + 67, p.y)};
}

}  // namespace

void ParticleReach::add(const Particle& p) {
  places.min = glm::min(places.min, p.position);
  places.max = glm::max(places.max, p.position);
  // Width plus height is never less than the diagonal, so it covers a square at any turn.
  size = std::max(size, std::abs(p.size.x) + std::abs(p.size.y));
  speed = std::max(speed, glm::dot(p.moved, p.moved));
}

void ParticleSimulation::play(const ParticleSettings& settings) {
  if (playing_) return;
  playing_ = true;
  // A stopped effect with living particles and time left goes on with its old time and delay.
  // Otherwise it begins again and draws a new delay.
  if (time_ >= settings.duration || particles_.empty()) {
    time_ = 0;
    owed_ = 0;
    delay_ = settings.startDelay.at(0, random_.unit());
  }
}

void ParticleSimulation::stop() { playing_ = false; }

// Leaves playing_ as it is: an effect that is cleared while it plays goes on emitting.
void ParticleSimulation::clear() {
  particles_.clear();
  reach_ = {};
  time_ = 0;
}

void ParticleSimulation::emit(int count, const ParticleSettings& settings, const ParticlePlace& place) {
  for (int i = 0; i < count && this->count() < settings.maxParticles; ++i) {
    particles_.push_back(born(settings, place));
    reach_.add(particles_.back());
  }
}

Particle ParticleSimulation::born(const ParticleSettings& s, const ParticlePlace& place) {
  // Start values with curves run over the effect's duration, not over a particle's life.
  const float share = s.duration > 0 ? std::min(time_ / s.duration, 1.0f) : 0;
  const auto draw = [&](const ParticleValue& value) { return value.at(share, random_.unit()); };
  const Start start = startOn(s, random_);
  Particle p;
  p.chance = random_.unit();
  // The lower limit keeps the division by the lifetime in move away from zero.
  p.lifetime = std::max(draw(s.startLifetime), 0.001f);
  p.position = start.position;
  p.velocity = start.direction * draw(s.startSpeed);
  p.rotation = draw(s.startRotation);
  const float size = draw(s.startSize);
  p.size = s.sizePerAxis ? Vec3(size, draw(s.startSizeY), draw(s.startSizeZ)) : Vec3(size);
  p.color = s.startColorTo.a > 0 ? lerp(s.startColor, s.startColorTo, random_.unit()) : s.startColor;
  // In world space the place counts only at birth, so these particles stay behind when the effect
  // moves on. With Shape, the scale spreads the positions but changes neither speed nor size.
  if (s.space == ParticleSpace::World) {
    p.position = place.position + place.rotation * (p.position * place.scale);
    p.velocity = place.rotation * (p.velocity * (s.scaling == ParticleScaling::Shape ? Vec3(1) : place.scale));
    if (s.scaling != ParticleScaling::Shape) p.size *= place.scale;
  }
  return p;
}

void ParticleSimulation::step(float seconds, const ParticleSettings& settings, const ParticlePlace& place) {
  if (seconds <= 0) return;
  ParticleReach reach;
  for (Particle& particle : particles_) {
    move(particle, seconds, settings, place);
    reach.add(particle);
  }
  // Taken before the expired are removed, so it still includes their last places. Particles
  // emitted below add themselves.
  reach_ = reach;
  std::erase_if(particles_, [](const Particle& p) { return p.age >= p.lifetime; });
  if (!playing_) return;
  // Only what is left of the step after the delay counts for emission: a delay of 0.05 in a step
  // of 0.2 leaves 0.15.
  const float waited = std::min(delay_, seconds);
  delay_ -= waited;
  if (waited < seconds || waited == 0) emitDue(seconds - waited, settings, place);
}

void ParticleSimulation::emitDue(float seconds, const ParticleSettings& settings, const ParticlePlace& place) {
  const float from = time_;
  const float end = settings.duration;
  time_ += seconds;
  emitBursts(from, std::min(time_, end), settings, place);
  // Without a loop, only the part of the step before the end earns particles.
  const float active = settings.loop ? seconds : std::clamp(end - from, 0.0f, seconds);
  if (settings.emission) owed_ += active * settings.rate.at(end > 0 ? std::min(from / end, 1.0f) : 0, random_.unit());
  // Fractions carry over to later steps: 0.7 owed and 0.5 earned emit one particle and leave 0.2.
  // Without this, a low rate at short steps would never emit.
  const float whole = std::floor(owed_);
  owed_ -= whole;
  // The cap comes before the cast, since a float too large for an int has no defined result.
  emit(static_cast<int>(std::min(whole, 1e6f)), settings, place);
  if (time_ < end) return;
  if (!settings.loop) {
    playing_ = false;
  } else if (end > 0) {
    // The rest of the step belongs to the next round: with a duration of 5, a time of 5.1 becomes
    // 0.1, and bursts from 0 up to there are due at once.
    time_ = std::fmod(time_, end);
    emitBursts(0, time_, settings, place);
  }
}

// A burst belongs to the step in which its time begins.
void ParticleSimulation::emitBursts(float from, float to, const ParticleSettings& settings,
                                    const ParticlePlace& place) {
  if (!settings.emission) return;
  for (const ParticleBurst& burst : settings.bursts) {
    const float time = std::max(burst.time, 0.0f);
    // The start is included and the end is not, so a burst at a border between two steps comes
    // once, in the later one.
    if (time >= from && time < to) emit(static_cast<int>(burst.count.at(0, random_.unit())), settings, place);
  }
}

void ParticleSimulation::move(Particle& p, float seconds, const ParticleSettings& s, const ParticlePlace& place) const {
  p.age += seconds;
  const float life = std::min(p.age / p.lifetime, 1.0f);
  const bool local = s.space == ParticleSpace::Local;
  // Local velocities turn with the effect, so down is turned back by the inverse rotation to stay
  // down in the world.
  const Vec3 down = local ? glm::conjugate(place.rotation) * Vec3(0, -1, 0) : Vec3(0, -1, 0);
  p.velocity += down * (kGravity * s.gravity.at(life, p.chance) * seconds);
  if (s.force.on) p.velocity += s.force.at(life, p.chance) * seconds;
  // Limits the lasting velocity only; the velocity over life and the noise come on top afterwards
  // and may exceed it. The abs keeps the lower bound of the clamp below the upper one.
  if (s.velocityLimit.on) {
    const Vec3 most = glm::abs(s.velocityLimit.at(life, p.chance)) * s.velocityLimitMultiplier;
    p.velocity = glm::clamp(p.velocity, -most, most);
  }
  // Kept apart from velocity, so that what is added here acts for this step and does not build up.
  p.moved = p.velocity;
  if (s.velocity.on) p.moved += s.velocity.at(life, p.chance);
  if (s.noise) p.moved += noiseAt(p.position * s.noiseFrequency, p.chance) * s.noiseStrength;
  p.position += p.moved * seconds;
  p.rotation += s.spin.at(life, p.chance) * seconds;
}

}  // namespace engine
