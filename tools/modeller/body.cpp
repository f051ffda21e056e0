/*
 * Builds a creature's mesh from closed shapes and colours it through a one-row palette instead of
 * a painted texture. Each part becomes a surface, its paint layers cut it into sub-meshes, and
 * these are joined into one mesh whose uvs point at palette entries. The numbering in numberOf()
 * and the picture from paletteOf() have to agree: the body's own colours count from the front,
 * fixed ones from the end.
 */
#include "tools/modeller/body.h"

#include <algorithm>

#include "engine/scene/description.h"
#include "tools/modeller/mesh_parts.h"
#include "tools/modeller/surface.h"

namespace content {

using engine::MeshData;
using engine::Vec3;

void BodyPart::describe(engine::Description& d) {
  d.field("shape", &BodyPart::shape).field("channel", &BodyPart::channel).field("color", &BodyPart::color);
  d.field("paint", &BodyPart::paint).field("edge", &BodyPart::edge);
  d.field("bones", &BodyPart::bones).field("soft", &BodyPart::soft);
}

void Body::describe(engine::Description& d) {
  d.field("parts", &Body::parts).field("colors", &Body::colors).field("looks", &Body::looks);
  d.field("places", &Body::places);
}

namespace {

constexpr int kMostColors = 32;
constexpr float kBorderEdge = 0.7f;  // of a part's edge, where colours meet

class BodyMaker {
 public:
  BodyMaker(const Body& body, const Skeleton& skeleton, const FindShape& findShape)
      : body_(body), skeleton_(skeleton), findShape_(findShape) {}

  MadeBody make() {
    for (const BodyPart& part : body_.parts) addPart(part);
    return std::move(made_);
  }

 private:
  // The first fixed colour gets number 31, the second 30, and a colour that is already known gets
  // its old number again. The number is worked out before push_back, which may make the iterator
  // invalid.
  std::size_t numberOf(int channel, const engine::Color& color) {
    if (channel >= 0) return static_cast<std::size_t>(channel);
    auto& fixed = made_.fixedColors;
    const auto known = std::find(fixed.begin(), fixed.end(), color);
    const std::size_t number = kMostColors - 1 - static_cast<std::size_t>(known - fixed.begin());
    if (known == fixed.end()) fixed.push_back(color);
    return number;
  }

  void addPart(const BodyPart& part) {
    MeshData mesh = surfaceOf(Shape(part.shape, findShape_), part.edge);
    // Runs parallel to the mesh's sub-meshes: the surface brings the first, and each call of
    // paint() adds exactly one.
    std::vector<std::size_t> colors{numberOf(part.channel, part.color)};  // of the sub-meshes
    for (const PaintLayer& layer : part.paint) {
      paint(mesh, Shape(layer.shape, findShape_), part.edge * kBorderEdge);
      colors.push_back(numberOf(layer.channel, layer.color));
    }
    // Weights come after the painting, since that adds vertices along the borders, and before the
    // parts are taken out of the mesh.
    skeleton_.addWeights(mesh, {part.bones, part.soft});
    for (std::size_t i = 0; i < colors.size(); ++i) {
      MeshData own = partOf(mesh, mesh.subMeshes[i]);
      // Points at the middle of a palette pixel, so that neighbouring colours don't bleed in:
      // number 31 gives 31.5 / 32, about 0.984.
      own.uvs[0].assign(own.positions.size(), {(static_cast<float>(colors[i]) + 0.5f) / kMostColors, 0.5f});
      append(made_.mesh, own, 0);
    }
    made_.mesh.bindPoses = mesh.bindPoses;
  }

  // What lies inside the area becomes a sub-mesh of its own.
  static void paint(MeshData& mesh, const Shape& area, float edge) {
    const Border border = [&area](Vec3 point) { return area.distance(point); };
    refineAlong(mesh, border, edge);
    splitAlong(mesh, border);
    std::vector<std::uint32_t> inside;
    // Takes triangles from all earlier sub-meshes, so where layers overlap the later one wins.
    for (std::vector<std::uint32_t>& indices : mesh.subMeshes) {
      std::vector<std::uint32_t> outside;
      for (std::size_t i = 0; i < indices.size(); i += 3) {
        // After the split no triangle should cross the border, so its middle tells the side for
        // all of it.
        const Vec3 middle =
            (mesh.positions[indices[i]] + mesh.positions[indices[i + 1]] + mesh.positions[indices[i + 2]]) / 3.0f;
        std::vector<std::uint32_t>& to = area.distance(middle) < 0 ? inside : outside;
        to.insert(to.end(), {indices[i], indices[i + 1], indices[i + 2]});
      }
      indices = std::move(outside);
    }
    // Added even when it is empty, or the colours in addPart() would no longer match their
    // sub-meshes.
    mesh.subMeshes.push_back(std::move(inside));
  }

  const Body& body_;
  const Skeleton& skeleton_;
  const FindShape& findShape_;
  MadeBody made_;
};

}  // namespace

MadeBody makeBody(const Body& body, const Skeleton& skeleton, const FindShape& findShape) {
  return BodyMaker(body, skeleton, findShape).make();
}

engine::Image paletteOf(const std::vector<engine::Color>& own, const std::vector<engine::Color>& fixed) {
  engine::Image picture(kMostColors, 1);
  for (int i = 0; i < kMostColors; ++i) {
    const auto place = static_cast<std::size_t>(i), fromEnd = static_cast<std::size_t>(kMostColors - 1 - i);
    if (place < own.size()) picture.at(i, 0) = engine::toColor32(own[place]);
    // Written second, so a fixed colour wins if the two lists together exceed 32 and meet.
    if (fromEnd < fixed.size()) picture.at(i, 0) = engine::toColor32(fixed[fromEnd]);
  }
  return picture;
}

}  // namespace content
