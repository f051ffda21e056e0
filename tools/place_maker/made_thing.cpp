/*
 * Makes things out of their described parts: triangles to be seen, and bare corners for what is
 * solid. ThingShelf::find makes a thing at its first request and keeps it; addPart builds each
 * part once, then sets a moved copy at each of its places. A part may be another thing, for which
 * addPart goes back to find, so making can nest.
 */
#include "tools/place_maker/made_thing.h"

#include <algorithm>

#include "tools/modeller/surface.h"
#include "tools/place_maker/forms.h"

namespace content {

using engine::Mat4;
using engine::MeshData;
using engine::Vec3;

namespace {

// The first form that is told wins, in this order. None at all gives an empty mesh, which addPart
// reports.
MeshData formOf(const Part& part) {
  if (part.box != Vec3(0)) return boxForm(part.box, part.edge);
  if (part.ball != Vec3(0)) return ballForm(part.ball, part.sides);
  if (!part.turned.empty()) return turnedForm(part.turned, part.sides);
  if (!part.outline.empty()) return outlineForm(part.outline, part.depth);
  if (!part.tube.empty()) return tubeForm(part.tube, part.radius, part.sides);
  if (part.soft.empty()) return {};
  return surfaceOf(Shape(part.soft, [](const std::string&) { return nullptr; }), part.edge);
}

// Where each of a repeated part stands.
std::vector<Mat4> placesOf(const Part& part) {
  std::vector<Mat4> places;
  // Size and turn act first, around the part's own origin; then at and step shift it, and last it
  // turns around the thing's upright axis. In another order a ring's parts would not stand away
  // from the middle.
  const Mat4 own = engine::composeMatrix(Vec3(0), engine::fromEuler(part.turn), part.size);
  for (int i = 0; i < std::max(part.repeat, 1); ++i) {
    const Mat4 shift = engine::composeMatrix(part.at + part.step * static_cast<float>(i), engine::kNoRotation, Vec3(1));
    // Four around stand at 0, 90, 180 and 270 degrees.
    const float angle = part.around ? 360.0f * static_cast<float>(i) / static_cast<float>(part.repeat) : 0;
    places.push_back(engine::composeMatrix(Vec3(0), engine::fromEuler({0, angle, 0}), Vec3(1)) * shift * own);
    // Mirrored across the thing's middle, not the part's, so each place becomes two.
    if (part.mirror) places.push_back(engine::composeMatrix(Vec3(0), engine::kNoRotation, {-1, 1, 1}) * places.back());
  }
  return places;
}

// Writes out three corners a triangle, as Corners needs them. The mesh must have a first submesh.
void addSolid(Corners& to, const MeshData& mesh) {
  for (const std::uint32_t index : mesh.subMeshes[0]) to.push_back(mesh.positions[index]);
}

}  // namespace

void move(MeshData& mesh, const Mat4& matrix) {
  // Normals need the inverse transposed, or an uneven size would tilt them off their surface.
  const glm::mat3 turn = glm::transpose(glm::inverse(glm::mat3(matrix)));
  for (Vec3& position : mesh.positions) position = engine::transformPoint(matrix, position);
  for (Vec3& normal : mesh.normals) normal = engine::normalizedOrZero(turn * normal);
  // A mirroring matrix turns the triangles inside out; swapping two corners turns them back.
  if (glm::determinant(glm::mat3(matrix)) > 0) return;
  for (auto& indices : mesh.subMeshes) {
    for (std::size_t i = 0; i + 2 < indices.size(); i += 3) std::swap(indices[i + 1], indices[i + 2]);
  }
}

// The lists must be two different ones, as the loop runs to the end of `from` while `to` grows.
void addCorners(Corners& to, const Corners& from, const Mat4& matrix) {
  const bool mirrored = glm::determinant(glm::mat3(matrix)) < 0;
  for (std::size_t i = 0; i + 2 < from.size(); i += 3) {
    for (const std::size_t k : {i, mirrored ? i + 2 : i + 1, mirrored ? i + 1 : i + 2}) {
      to.push_back(engine::transformPoint(matrix, from[k]));
    }
  }
}

// Measured from the thing's origin, over its visible parts; a solid without a colour doesn't
// count.
float MadeThing::radius() const {
  float widest = 0;
  for (const MadePart& part : parts) {
    for (const Vec3 p : part.mesh.positions) widest = std::max(widest, std::hypot(p.x, p.z));
  }
  return widest;
}

// The pointer stays good while the shelf lives, because a map doesn't move its entries when others
// are added.
const MadeThing* ThingShelf::find(const std::string& name) {
  if (const auto made = made_.find(name); made != made_.end()) return &made->second;
  const auto source = things_.find(name);
  if (source == things_.end()) return nullptr;
  // If a holds b and b holds a, the second request for a ends here, and b is made without that
  // part.
  if (std::find(beingMade_.begin(), beingMade_.end(), name) != beingMade_.end()) {
    fault_(name, "it is a part of itself");
    return nullptr;
  }
  beingMade_.push_back(name);
  MadeThing thing = make(name, source->second);
  beingMade_.pop_back();
  return &made_.emplace(name, std::move(thing)).first->second;
}

MadeThing ThingShelf::make(const std::string& name, const Thing& source) {
  MadeThing thing;
  thing.colors = source.colors;
  thing.detail = source.detail;
  for (const Part& part : source.parts) addPart(thing, name, source, part);
  return thing;
}

void ThingShelf::addPart(MadeThing& to, const std::string& name, const Thing& thing, const Part& part) {
  MadeThing own;
  if (!part.thing.empty()) {
    const MadeThing* other = find(part.thing);
    if (other == nullptr) return fault_(name, "there is no thing \"" + part.thing + "\"");
    // A copy, as its colours change here while the shelf's own must stay. The other's solids come
    // along.
    own = *other;
    // The other's own colours: as told here, else its first choice.
    const auto told = [&](std::string& color) {
      if (const auto here = part.colors.find(color); here != part.colors.end()) {
        color = here->second;
      } else if (const auto there = other->colors.find(color); there != other->colors.end()) {
        // A name found in neither list stays as it is, to be looked up when the thing is coloured.
        color = wordsOf(there->second).at(0);
      }
    };
    for (MadePart& piece : own.parts) {
      told(piece.color);
      told(piece.top);
    }
  } else {
    MeshData mesh = formOf(part);
    if (mesh.positions.empty()) return fault_(name, "a part has no form");
    // Must come before the mesh is moved away below. A part without a colour is then solid but
    // unseen.
    if (part.solid != Solid::None) addSolid(own.solids[static_cast<std::size_t>(part.solid)], mesh);
    if (!part.color.empty()) {
      own.parts.push_back({std::move(mesh), part.color, part.top, part.glow, part.light, thing.wall});
    }
  }
  for (const Mat4& place : placesOf(part)) {
    for (const MadePart& piece : own.parts) move(to.parts.emplace_back(piece).mesh, place);
    for (std::size_t kind = 0; kind < kSolidKinds; ++kind) addCorners(to.solids[kind], own.solids[kind], place);
  }
}

}  // namespace content
