/*
 * Maps between a thing and a picture that holds its front and back views. place() and at() are
 * each other's reverse within a view, as both take its rectangle from viewOn(). addTo() decides
 * for each triangle which view it belongs to and rebuilds the mesh with matching picture
 * coordinates. The back isn't mirrored: a point has the same x in both views.
 */
#include "tools/modeller/view_layout.h"

#include <array>

namespace content {

using engine::Rect;
using engine::Vec2;
using engine::Vec3;

namespace {

// In units of the picture, not of the view, so a view has to be larger than 0.04 both ways.
constexpr float kMargin = 0.02f;

Rect viewOn(const ViewLayout& layout, bool back) {
  Rect view = layout.region;
  float& corner = layout.stacked ? view.y : view.x;
  float& size = layout.stacked ? view.height : view.width;
  // Worked out before "size" changes, as that refers into the view itself. For the whole picture
  // cut in half side by side, the back begins at 0.5 and with margins covers 0.52 to 0.98.
  const float front = size * layout.frontShare;
  if (back) corner += front;
  size = back ? size - front : front;
  return {view.x + kMargin, view.y + kMargin, view.width - 2 * kMargin, view.height - 2 * kMargin};
}

}  // namespace

Vec2 ViewLayout::place(Vec3 point, bool back) const {
  const Rect view = viewOn(*this, back);
  return {view.x + view.width * engine::clamp01((point.x - area.x) / area.width),
          view.y + view.height * engine::clamp01((point.y - area.y) / area.height)};
}

PaintPlace ViewLayout::at(Vec2 uv) const {
  PaintPlace result;
  result.used = region.contains(uv);
  // Cut at the border between the views, margins included. A place in a margin therefore gives a
  // point slightly outside the area, as nothing is clamped here.
  result.back = stacked ? uv.y > region.y + region.height * frontShare : uv.x > region.x + region.width * frontShare;
  const Rect view = viewOn(*this, result.back);
  result.point = {area.x + (uv.x - view.x) / view.width * area.width,
                  area.y + (uv.y - view.y) / view.height * area.height};
  return result;
}

void ViewLayout::addTo(engine::MeshData& mesh) const {
  const std::size_t count = mesh.positions.size();
  // New numbers of the old corners, one list for each view; -1 means not copied yet. A corner used
  // by both views gets two copies, as it needs two picture coordinates.
  std::array<std::vector<std::int64_t>, 2> places{std::vector<std::int64_t>(count, -1),
                                                  std::vector<std::int64_t>(count, -1)};
  engine::MeshData result;
  result.bindPoses = mesh.bindPoses;
  std::vector<Vec2>& uvs = result.uvs[0];
  for (const auto& indices : mesh.subMeshes) {
    auto& to = result.subMeshes.emplace_back();
    for (std::size_t i = 0; i < indices.size(); ++i) {
      const std::size_t first = i - i % 3;
      // One answer for all three corners, so no triangle is torn across both views. A sum of
      // exactly 0 goes to the front.
      const bool back =
          mesh.normals[indices[first]].z + mesh.normals[indices[first + 1]].z + mesh.normals[indices[first + 2]].z < 0;
      const std::uint32_t vertex = indices[i];
      std::int64_t& place = places[back][vertex];
      if (place < 0) {
        place = static_cast<std::int64_t>(result.positions.size());
        result.positions.push_back(mesh.positions[vertex]);
        result.normals.push_back(mesh.normals[vertex]);
        if (!mesh.weights.empty()) result.weights.push_back(mesh.weights[vertex]);
        uvs.push_back(this->place(mesh.positions[vertex], back));
      }
      to.push_back(static_cast<std::uint32_t>(place));
    }
  }
  mesh = std::move(result);
}

Rect ViewLayout::around(const engine::MeshData& mesh) {
  const engine::Bounds bounds = mesh.bounds();
  return {bounds.min.x, bounds.min.y, bounds.size().x, bounds.size().y};
}

}  // namespace content
