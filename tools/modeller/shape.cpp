/*
 * Describes solids as distance fields, negative inside, built from steps that are applied in their
 * order. The constructor prepares each step with its inverse turn, the shape it refers to and a
 * ball around it. Asking for a distance then runs through the steps, skips those too far away to
 * matter and blends the others into the result so far. Normals and surface points are found from
 * that distance alone.
 */
#include "tools/modeller/shape.h"

#include <algorithm>
#include <cmath>

#include "engine/scene/description.h"

namespace content {

using engine::Vec3;
using Form = ShapeStep::Form;

void ShapeStep::describe(engine::Description& d) {
  d.field("add", &ShapeStep::add).field("cut", &ShapeStep::cut).field("keep", &ShapeStep::keep);
  d.field("at", &ShapeStep::at).field("turn", &ShapeStep::turn).field("size", &ShapeStep::size);
  d.field("round", &ShapeStep::round).field("through", &ShapeStep::through).field("radius", &ShapeStep::radius);
  d.field("blend", &ShapeStep::blend).field("grow", &ShapeStep::grow).field("mirror", &ShapeStep::mirror);
  d.field("like", &ShapeStep::like);
}

const std::array<const char*, 6>& enumNames(ShapeStep::Form) {
  static constexpr std::array<const char*, 6> kNames{"None", "Ball", "Box", "Tube", "Ring", "Like"};
  return kNames;
}

namespace {

constexpr float kFar = 1e3f;

float ball(Vec3 p, Vec3 size) {
  const float outer = glm::length(p / size), inner = glm::length(p / (size * size));
  return inner > 1e-6f ? outer * (outer - 1) / inner : -std::min({size.x, size.y, size.z});
}

float box(Vec3 p, Vec3 size, float round) {
  // The box is first made smaller by the rounding, which is then added all around, so its outer
  // size stays the same.
  const Vec3 q = glm::abs(p) - size + round;
  return glm::length(glm::max(q, Vec3(0))) + std::min(std::max({q.x, q.y, q.z}), 0.0f) - round;
}

// Lies flat around the y axis; size.z has no effect.
float ring(Vec3 p, Vec3 size) {
  const float aside = std::hypot(p.x, p.z) - size.x;
  return std::hypot(aside, p.y) - size.y;
}

float tube(Vec3 p, const std::vector<Vec3>& way, const std::vector<float>& radius) {
  const auto radiusAt = [&radius](std::size_t i) {
    return radius.empty() ? 0.05f : radius[std::min(i, radius.size() - 1)];
  };
  float nearest = kFar;
  for (std::size_t i = 0; i + 1 < way.size(); ++i) {
    const Vec3 along = way[i + 1] - way[i];
    // The nearest place on this stretch, from 0 at its start to 1 at its end. The lower bound
    // keeps two equal points from dividing by zero. Radii of 0.05 and 0.03 give 0.04 halfway.
    const float share = engine::clamp01(glm::dot(p - way[i], along) / std::max(glm::dot(along, along), 1e-9f));
    const float distance = glm::length(p - way[i] - along * share) - engine::lerp(radiusAt(i), radiusAt(i + 1), share);
    nearest = std::min(nearest, distance);
  }
  // A way with fewer than two points has no stretch and stays far away.
  return nearest;
}

// The smaller one, rounded where both are alike.
float softMin(float a, float b, float blend) {
  if (blend <= 0) return std::min(a, b);
  // Where both are equal the result is lower by a quarter of the blend, 0.0125 for 0.05. Once they
  // differ by the blend or more, it is the plain minimum.
  const float share = std::max(blend - std::abs(a - b), 0.0f) / blend;
  return std::min(a, b) - share * share * blend * 0.25f;
}

}  // namespace

Shape::Shape(const std::vector<ShapeStep>& steps, const FindShape& findShape) {
  for (const ShapeStep& step : steps) {
    // If a step names several forms, add goes before cut and cut before keep.
    const Form form = step.add != Form::None ? step.add : step.cut != Form::None ? step.cut : step.keep;
    Part part{step, form, glm::conjugate(engine::fromEuler(step.turn)), nullptr, {}};
    if (form == Form::Like) part.like = findShape(step.like);
    if (form == Form::Like && !part.like) missing_ = step.like;
    part.around = around(part);
    parts_.push_back(std::move(part));
  }
  engine::Bounds bounds;
  for (const Part& part : parts_) {
    // Cutting and keeping only take away, so they can't make the solid larger.
    if (part.step.add == Form::None) continue;
    const float radius = part.around.radius + part.step.blend;
    for (const float side : {1.0f, part.step.mirror ? -1.0f : 1.0f}) {
      const Vec3 center = part.around.center * Vec3(side, 1, 1);
      bounds.add(center - radius);
      bounds.add(center + radius);
    }
  }
  around_ = {bounds.center(), glm::length(bounds.size()) * 0.5f};
}

Shape::Around Shape::around(const Part& part) {
  const ShapeStep& step = part.step;
  const float longest = std::max({step.size.x, step.size.y, step.size.z});
  switch (part.form) {
    case Form::Tube: {
      engine::Bounds bounds;
      for (const Vec3 point : step.through) bounds.add(point);
      const float thickest = step.radius.empty() ? 0.05f : *std::max_element(step.radius.begin(), step.radius.end());
      return {bounds.center(), glm::length(bounds.size()) * 0.5f + thickest + step.grow};
    }
    case Form::Ball:
      return {step.at, longest + step.grow};
    case Form::Ring:
      return {step.at, step.size.x + step.size.y + step.grow};
    case Form::Like:
      if (!part.like) return {};
      // The other shape's middle is given in its own space, so it is turned and moved into this
      // one.
      return {step.at + glm::conjugate(part.unturn) * part.like->around_.center, part.like->around_.radius + step.grow};
    default:
      return {step.at, glm::length(step.size) + step.grow};
  }
}

float Shape::distance(const Part& part, Vec3 p) {
  const ShapeStep& step = part.step;
  // Only the half with x above 0 counts and shows on both sides, so a mirrored step has to be
  // placed there.
  if (step.mirror) p.x = std::abs(p.x);
  // A tube's points are already in the shape's space; at and turn do nothing for it.
  if (part.form == Form::Tube) return tube(p, step.through, step.radius) - step.grow;
  p = part.unturn * (p - step.at);
  switch (part.form) {
    case Form::Ball:
      return ball(p, step.size) - step.grow;
    case Form::Box:
      return box(p, step.size, step.round) - step.grow;
    case Form::Ring:
      return ring(p, step.size) - step.grow;
    case Form::Like:
      return part.like ? part.like->distance(p) - step.grow : kFar;
    default:
      return kFar;
  }
}

float Shape::distance(Vec3 point) const {
  float result = kFar;
  for (const Part& part : parts_) {
    // What is far away changes nothing.
    const Vec3 mirrored(part.step.mirror ? std::abs(point.x) : point.x, point.y, point.z);
    const float least = glm::distance(mirrored, part.around.center) - part.around.radius - part.step.blend;
    // With a result of 0.1, an added part whose ball is 0.2 away and whose blend is 0.05 is
    // skipped, as 0.15 > 0.1. For a cut the result's sign is turned, as below. A keep is never
    // skipped, because being far from it is what removes the point.
    if (part.step.keep == Form::None && least > (part.step.add != Form::None ? result : -result)) continue;
    const float own = distance(part, point);
    if (part.step.add != Form::None) {
      result = softMin(result, own, part.step.blend);
    } else {
      // Both are a maximum, written as a minimum with the signs turned. A point at -0.3 that lies
      // 0.1 deep in a cut gets -min(0.3, -0.1) = 0.1 and is outside.
      result = -softMin(-result, part.step.cut != Form::None ? own : -own, part.step.blend);
    }
  }
  return result;
}

Vec3 Shape::normal(Vec3 point) const {
  constexpr float kStep = 0.0015f;
  Vec3 slope(0);
  for (int i = 0; i < 3; ++i) {
    Vec3 aside(0);
    aside[i] = kStep;
    // The differences aren't divided by the step, since only their direction is needed.
    slope[i] = distance(point + aside) - distance(point - aside);
  }
  return engine::normalizedOrZero(slope);
}

engine::Bounds Shape::bounds() const { return {around_.center - around_.radius, around_.center + around_.radius}; }

Vec3 Shape::onSurface(Vec3 point) const {
  // Blended and stretched forms give no exact distances, so it goes only 0.9 of the way and
  // measures again. With exact ones, four rounds leave a ten-thousandth of the way.
  for (int i = 0; i < 4; ++i) point -= normal(point) * distance(point) * 0.9f;
  return point;
}

}  // namespace content
