/*
 * Builds the squares that show particles, and the box that encloses them. For each particle
 * buildParticles finds its place, picks the directions of its sides, turns and scales them, and
 * then writes corners with a tinted color and a part of the texture. particleBounds estimates the
 * reach from the simulation's totals, so it has to follow the same rules for space, scale and
 * stretch as the drawing does.
 */
#include "engine/render/particle_drawing.h"

#include <algorithm>
#include <cmath>

#include "engine/graphics/camera_view.h"
#include "engine/render/quad_indices.h"

namespace engine {
namespace {

struct Sides {
  Vec3 right;
  Vec3 up;
};

// The directions of a square's sides before its own turn.
Sides sidesFor(const ParticleSettings& s, const Particle& p, const Quat& turn, Vec3 direction, const Quat& camera) {
  const Vec3 right = camera * kRight, forward = camera * kForward;
  switch (s.facing) {
    case ParticleFacing::Upright:
      // The square turns with the camera only around the vertical axis.
      return {flatDirection(right), kUp};
    case ParticleFacing::Flat:
      return {kRight, kForward};
    case ParticleFacing::Object:
      return {turn * kRight, turn * kUp};
    case ParticleFacing::Along: {
      const Vec3 up = normalizedOrZero(direction);
      const Vec3 side = normalizedOrZero(glm::cross(up, forward));
      // With size 2, stretch 0.5 and a direction of length 4 this is 1 + 0.5 * 4 / 2 = 2, so the
      // side grows from 2 to 4: the tail added is stretch times speed, whatever the size. The
      // lower limit keeps a size of 0 from dividing by zero.
      const float length = 1 + s.stretch * glm::length(direction) / std::max(p.size.y, 1e-4f);
      // There is no side when the particle rests or moves straight along the view; it then faces
      // the camera like the default.
      if (side != Vec3(0)) return {side, up * length};
      break;
    }
    default:
      break;
  }
  return {right, camera * kUp};
}

Color tintAt(const std::vector<ParticleTint>& tints, float life) {
  if (tints.empty()) return {};
  // Finds the first tint later than this age; the tints are expected in order of time. The one
  // before it is then never later than life, so the two times below always differ and the blend
  // can't divide by zero.
  const auto next = std::find_if(tints.begin(), tints.end(), [life](const ParticleTint& t) { return t.time > life; });
  if (next == tints.begin()) return next->color;
  if (next == tints.end()) return tints.back().color;
  const ParticleTint& last = *(next - 1);
  return lerp(last.color, next->color, inverseLerp(last.time, next->time, life));
}

// The corner of the texture's picture that a particle of that age shows.
Rect pictureAt(const ParticleSettings& s, float life) {
  constexpr int kMost = 256;
  const int columns = std::clamp(s.sheetColumns, 1, kMost), rows = std::clamp(s.sheetRows, 1, kMost);
  const int count = columns * rows;
  // At life 1 a sheet of 4 by 2 would give number 8; the limit keeps it at 7, the last picture.
  const int number = std::min(static_cast<int>(life * static_cast<float>(count)), count - 1);
  const float width = 1.0f / static_cast<float>(columns), height = 1.0f / static_cast<float>(rows);
  // Rows count down from the top, where y is 1. In a sheet of 4 by 2, number 5 is column 1 of the
  // second row: x = 0.25, y = 1 - 2 * 0.5 = 0.
  return {static_cast<float>(number % columns) * width, 1 - static_cast<float>(number / columns + 1) * height, width,
          height};
}

float largestOf(const Curve& curve) {
  constexpr int kSteps = 16;
  // An empty curve counts as 1, just as buildParticles leaves the size alone without one.
  float largest = curve.empty() ? 1.0f : 0.0f;
  for (int i = 0; i <= kSteps && !curve.empty(); ++i) {
    // A negative size mirrors the square but reaches as far, hence the absolute value.
    largest = std::max(largest, std::abs(curve.evaluate(static_cast<float>(i) / kSteps)));
  }
  return largest;
}

float largestOf(Vec3 v) { return std::max({std::abs(v.x), std::abs(v.y), std::abs(v.z)}); }

// What a particle's size is multiplied by where it is drawn.
Vec3 sizeScale(const ParticleSettings& s, const ParticlePlace& place) {
  // Particles in world space don't take the object's scale, and with Shape scaling the size
  // doesn't either.
  return s.space == ParticleSpace::Local && s.scaling != ParticleScaling::Shape ? place.scale : Vec3(1);
}

}  // namespace

Bounds particleBounds(const ParticleSimulation& simulation, const ParticleSettings& s, const ParticlePlace& place) {
  const auto& [box, size, speed] = simulation.reach();
  if (simulation.count() == 0) return {};
  const bool local = s.space == ParticleSpace::Local;
  // Matches the stretch in sidesFor, which lengthens only particles that face along their
  // movement.
  const float tail = s.facing == ParticleFacing::Along ? std::abs(s.stretch) * std::sqrt(speed) : 0;
  const float length = (size + tail) * largestOf(sizeScale(s, place)) * largestOf(s.sizeOverLife);
  return grown(local ? moved(box, composeMatrix(place.position, place.rotation, place.scale)) : box,
               length * (0.5f + largestOf(s.pivot)));
}

void buildParticles(const ParticleSimulation& simulation, const ParticleSettings& s, const ParticlePlace& place,
                    const CameraView& view, std::vector<StreamVertex>& vertices, std::vector<std::uint32_t>& indices) {
  // The view matrix turns the world into the camera's space; the conjugate is the opposite turn
  // and gives the camera's own rotation.
  const Quat camera = glm::conjugate(glm::quat_cast(glm::mat3(view.view)));
  const bool local = s.space == ParticleSpace::Local;
  const Vec3 scale = sizeScale(s, place);
  vertices.clear();
  indices.clear();
  for (const Particle& p : simulation.particles()) {
    const float life = std::min(p.age / p.lifetime, 1.0f);
    // In both spaces the center is relative to place.position, so the matrix used for drawing has
    // to add that position back.
    const Vec3 center = local ? place.rotation * (p.position * place.scale) : p.position - place.position;
    const Vec3 direction = local ? place.rotation * p.moved : p.moved;
    const Vec3 size = p.size * scale * (s.sizeOverLife.empty() ? 1.0f : s.sizeOverLife.evaluate(life));
    const Sides sides = sidesFor(s, p, place.rotation, direction, camera);
    const float angle = p.rotation * kDegToRad, sine = std::sin(angle), cosine = std::cos(angle);
    // The square turns within its own plane. At 90 degrees right becomes -up and up becomes right.
    // Size is applied after the turn, so width and height stay with the turned sides.
    const Vec3 right = (sides.right * cosine - sides.up * sine) * size.x;
    const Vec3 up = (sides.right * sine + sides.up * cosine) * size.y;
    const Color tint = tintAt(s.tints, life);
    const Color32 color = toColor32({p.color.r * tint.r, p.color.g * tint.g, p.color.b * tint.b, p.color.a * tint.a});
    const Rect picture = pictureAt(s, life);
    // The shared indices count from 0 within one square, so they are shifted by the number of
    // vertices already written.
    const auto first = static_cast<std::uint32_t>(vertices.size());
    for (const Vec2 corner : kQuadCorners) {
      // Corners run from 0 to 1 and are centered here. A pivot of 0.5 in x moves the range from
      // -0.5..0.5 to 0..1, which puts the particle's position on the square's edge.
      const Vec2 side = corner - 0.5f + Vec2(s.pivot);
      vertices.push_back({center + right * side.x + up * side.y,
                          {picture.x + picture.width * corner.x, picture.y + picture.height * corner.y},
                          color,
                          s.custom});
    }
    for (const std::uint32_t index : kQuadIndices) indices.push_back(first + index);
  }
}

}  // namespace engine
