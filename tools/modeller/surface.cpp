/*
 * Makes a triangle mesh from a shape that can tell its distance, negative inside. Blocks of grid
 * cells near the surface are searched, each cell that the surface runs through gets one corner,
 * and crossed grid edges then become quads between those corners. After that the mesh is evened
 * out, thinned and given normals. The order matters: joining needs all cells numbered, relaxing
 * needs the triangles, and normals have to wait until the corners have their last places.
 */
#include "tools/modeller/surface.h"

#include <algorithm>
#include <array>
#include <cmath>
#include <unordered_map>

#include "tools/modeller/shape.h"
#include "tools/modeller/simplify.h"

namespace content {
namespace {

using engine::Vec3;
using glm::ivec3;

// Puts one corner into every cell of a grid through which the surface runs, and joins neighbours.
class SurfaceMaker {
 public:
  SurfaceMaker(const Shape& shape, float edge) : shape_(shape), edge_(edge) {}

  engine::MeshData make() {
    const float block = edge_ * kBlock;
    const engine::Bounds bounds = shape_.bounds();
    // Rounded outwards to whole blocks, so that the grid always lies on multiples of the edge,
    // wherever the shape is.
    const ivec3 first(glm::floor(bounds.min / block)), last(glm::ceil(bounds.max / block));
    for (int x = first.x; x < last.x; ++x) {
      for (int y = first.y; y < last.y; ++y) {
        for (int z = first.z; z < last.z; ++z) visitBlock(ivec3(x, y, z) * kBlock);
      }
    }
    join();
    for (int i = 0; i < kRelaxations; ++i) relax();
    simplify(mesh_, edge_ * kTolerance, edge_ * kLongest);
    // Thinning may leave corners a little off the surface, so each is put back, or stays if that
    // would move it by an edge or more.
    for (Vec3& position : mesh_.positions) position = settled(position, position);
    for (const Vec3 position : mesh_.positions) mesh_.normals.push_back(shape_.normal(position));
    // Gives the mesh away, so a maker is good for one call.
    return std::move(mesh_);
  }

 private:
  static constexpr int kBlock = 8;
  static constexpr int kRelaxations = 3;
  static constexpr float kTolerance = 0.6f;  // of an edge, when corners are taken out again
  static constexpr float kLongest = 4;       // edges, so that the surface can still bend

  struct Hash {
    std::size_t operator()(const ivec3& c) const {
      return static_cast<std::size_t>(c.x) * 73856093u ^ static_cast<std::size_t>(c.y) * 19349663u ^
             static_cast<std::size_t>(c.z) * 83492791u;
    }
  };

  Vec3 place(const ivec3& corner) const { return Vec3(corner) * edge_; }

  // Up to eight cells share a grid corner and join() asks again, so each distance is worked out
  // once and kept.
  float at(const ivec3& corner) {
    const auto [entry, isNew] = distances_.try_emplace(corner, 0.0f);
    if (isNew) entry->second = shape_.distance(place(corner));
    return entry->second;
  }

  void visitBlock(const ivec3& first) {
    // From its middle, a block's corners are 1.73 times this far away; the limit of 2.4 leaves
    // room for inexact distances. With an edge of 0.01, half is 0.04 and blocks farther than 0.096
    // are skipped.
    const float half = edge_ * kBlock * 0.5f;
    // Distances are only about right, so a block is left out with a wide margin.
    if (std::abs(shape_.distance(place(first) + half)) > half * 2.4f) return;
    for (int x = 0; x < kBlock; ++x) {
      for (int y = 0; y < kBlock; ++y) {
        for (int z = 0; z < kBlock; ++z) visitCell(first + ivec3(x, y, z));
      }
    }
  }

  void visitCell(const ivec3& cell) {
    std::array<float, 8> corners;
    int inside = 0;
    for (int i = 0; i < 8; ++i) {
      // The bits of i are the steps along x, y and z: 6 is (0, 1, 1).
      corners[static_cast<std::size_t>(i)] = at(cell + ivec3(i & 1, i >> 1 & 1, i >> 2));
      // A distance of exactly 0 counts as outside, here as in the tests below and in join().
      inside += corners[static_cast<std::size_t>(i)] < 0;
    }
    if (inside == 0 || inside == 8) return;
    Vec3 sum(0);
    float count = 0;
    for (int i = 0; i < 8; ++i) {
      for (int axis = 0; axis < 3; ++axis) {
        // Where i has this bit already, k equals i and is skipped, so each of the cell's twelve
        // edges is looked at once, from its lower end.
        const int k = i | 1 << axis;
        const float from = corners[static_cast<std::size_t>(i)], to = corners[static_cast<std::size_t>(k)];
        if (k == i || (from < 0) == (to < 0)) continue;
        Vec3 crossing(i & 1, i >> 1 & 1, i >> 2);
        // Where the distance would be 0 on a straight line: from -1 to 3 that is -1 / -4 = 0.25 of
        // the edge. The signs differ, so the divisor isn't 0.
        crossing[axis] = from / (from - to);
        sum += crossing;
        ++count;
      }
    }
    numbers_[cell] = static_cast<std::uint32_t>(mesh_.positions.size());
    cells_.push_back(cell);
    mesh_.positions.push_back(shape_.onSurface(place(cell) + sum / count * edge_));
  }

  // Around every edge of the grid that the surface crosses stand four cells.
  void join() {
    mesh_.subMeshes.emplace_back();
    for (const ivec3& cell : cells_) {
      for (int axis = 0; axis < 3; ++axis) {
        // Only the three edges that start at the cell's lowest corner, so that no edge of the grid
        // gets two quads. u and v lead to the cells around the edge.
        ivec3 next(0), u(0), v(0);
        next[axis] = 1;
        u[(axis + 1) % 3] = 1;
        v[(axis + 2) % 3] = 1;
        const bool inside = at(cell) < 0;
        if (inside == (at(cell + next) < 0)) continue;
        std::array<std::uint32_t, 4> corners;
        int found = 0;
        // In a ring around the edge, since addQuad takes neighbours in order. If one of the four
        // has no corner, the quad is left out.
        for (const ivec3& c : {cell, cell - u, cell - u - v, cell - v}) {
          const auto entry = numbers_.find(c);
          if (entry == numbers_.end()) break;
          corners[static_cast<std::size_t>(found++)] = entry->second;
        }
        if (found == 4) addQuad(corners, inside);
      }
    }
  }

  void addQuad(const std::array<std::uint32_t, 4>& c, bool forward) {
    const auto length = [this](std::uint32_t a, std::uint32_t b) {
      return glm::distance(mesh_.positions[a], mesh_.positions[b]);
    };
    // Cuts along the shorter diagonal, which gives less pointed triangles.
    const bool turned = length(c[0], c[2]) > length(c[1], c[3]);
    const std::array<std::array<int, 3>, 2> triangles = turned ? std::array{std::array{0, 1, 3}, std::array{1, 2, 3}}
                                                               : std::array{std::array{0, 1, 2}, std::array{0, 2, 3}};
    for (const auto& t : triangles) {
      const auto corner = [&](int i) { return c[static_cast<std::size_t>(t[static_cast<std::size_t>(i)])]; };
      // Swapping the last two corners turns the triangle over, so that it faces from inside to
      // outside.
      for (const int i : {0, forward ? 1 : 2, forward ? 2 : 1}) mesh_.subMeshes[0].push_back(corner(i));
    }
  }

  // Evens out the triangles; the corners stay on the surface.
  void relax() {
    // All sums are complete before any corner moves, so the order of the corners has no influence.
    std::vector<Vec3> sums(mesh_.positions.size(), Vec3(0));
    std::vector<float> counts(mesh_.positions.size(), 0);
    const auto& indices = mesh_.subMeshes[0];
    for (std::size_t i = 0; i < indices.size(); ++i) {
      // The next corner of the same triangle: 3 leads to 4, 4 to 5 and 5 back to 3.
      const std::uint32_t from = indices[i], to = indices[i % 3 == 2 ? i - 2 : i + 1];
      sums[from] += mesh_.positions[to];
      sums[to] += mesh_.positions[from];
      ++counts[from];
      ++counts[to];
    }
    for (std::size_t i = 0; i < sums.size(); ++i) {
      if (counts[i] == 0) continue;
      Vec3& position = mesh_.positions[i];
      position = settled(engine::lerp(position, sums[i] / counts[i], 0.5f), position);
    }
  }

  // At sharp edges the way back to the surface may lead astray.
  Vec3 settled(Vec3 point, Vec3 otherwise) const {
    const Vec3 moved = shape_.onSurface(point);
    return glm::distance(moved, otherwise) < edge_ ? moved : otherwise;
  }

  // Only referred to, so the shape has to outlive the maker.
  const Shape& shape_;
  float edge_;
  engine::MeshData mesh_;
  std::vector<ivec3> cells_;
  std::unordered_map<ivec3, std::uint32_t, Hash> numbers_;
  std::unordered_map<ivec3, float, Hash> distances_;
};

}  // namespace

engine::MeshData surfaceOf(const Shape& shape, float edge) { return SurfaceMaker(shape, edge).make(); }

}  // namespace content
