/*
 * Thins out a triangle mesh by joining the two ends of an edge into one vertex. Each vertex
 * carries the planes of the triangles that it stands for, and a join is allowed while the new
 * place stays close to all of them. Several passes raise the allowed error step by step, so cheap
 * joins come first. Joined vertices stay in the list unused until the end, when the rest is
 * renumbered.
 */
#include "tools/modeller/simplify.h"

#include <algorithm>
#include <array>

namespace content {
namespace {

using engine::Vec3;
using DVec3 = glm::dvec3;

// The sum of squared distances to some planes.
struct Planes {
  // The upper half of a symmetric 4 by 4 matrix made from (n, d), row by row. That is why at()
  // counts the mixed terms twice.
  std::array<double, 10> sums{};

  void add(const DVec3& n, double d) {
    const std::array<double, 10> own{n.x * n.x, n.x * n.y, n.x * n.z, n.x * d, n.y * n.y,
                                     n.y * n.z, n.y * d,   n.z * n.z, n.z * d, d * d};
    for (std::size_t i = 0; i < own.size(); ++i) sums[i] += own[i];
  }
  void add(const Planes& other) {
    for (std::size_t i = 0; i < sums.size(); ++i) sums[i] += other.sums[i];
  }
  // For the plane y = 1, n is (0, 1, 0) and d is -1; a point at y = 3 gives 9 - 6 + 1 = 4, its
  // distance squared.
  double at(const DVec3& p) const {
    return sums[0] * p.x * p.x + 2 * sums[1] * p.x * p.y + 2 * sums[2] * p.x * p.z + 2 * sums[3] * p.x +
           sums[4] * p.y * p.y + 2 * sums[5] * p.y * p.z + 2 * sums[6] * p.y + sums[7] * p.z * p.z + 2 * sums[8] * p.z +
           sums[9];
  }
};

class Simplifier {
 public:
  Simplifier(engine::MeshData& mesh, float tolerance, float longestEdge)
      : positions_(mesh.positions), indices_(mesh.subMeshes[0]), tolerance_(tolerance), longestEdge_(longestEdge) {
    planes_.resize(positions_.size());
    for (std::size_t i = 0; i < indices_.size(); i += 3) {
      const Vec3 a = positions_[indices_[i]], b = positions_[indices_[i + 1]], c = positions_[indices_[i + 2]];
      // A triangle without area gets a zero normal and so adds nothing to the sums.
      const DVec3 normal = engine::normalizedOrZero(glm::cross(b - a, c - a));
      for (std::size_t k = i; k < i + 3; ++k) planes_[indices_[k]].add(normal, -glm::dot(normal, DVec3(a)));
    }
  }

  void run() {
    constexpr int kPasses = 48;
    for (int pass = 1; pass <= kPasses; ++pass) {
      const double share = static_cast<double>(pass) / kPasses;
      // The limit grows with the square: pass 24 allows a quarter of the full one, pass 48 all of
      // it. An early pass may join nothing just because its limit is still small, so stopping is
      // possible only in the second half.
      if (runPass(tolerance_ * tolerance_ * share * share) == 0 && pass > kPasses / 2) break;
    }
    dropUnused();
  }

 private:
  // Joins pairs of neighbours that don't touch each other.
  int runPass(double limit) {
    around_.assign(positions_.size(), {});
    // Triangles are known by the place of their first index: 7 / 3 * 3 = 6. The lists are built
    // anew in each pass, because join() doesn't keep them up to date.
    for (std::size_t i = 0; i < indices_.size(); ++i) around_[indices_[i]].push_back(i / 3 * 3);
    touched_.assign(positions_.size(), false);
    int joined = 0;
    for (std::size_t i = 0; i < indices_.size(); ++i) {
      // The next corner of the same triangle, going back to the first after the third. Two
      // triangles that share an edge run along it in opposite directions, so a < b tries it once.
      const std::uint32_t a = indices_[i], b = indices_[i % 3 == 2 ? i - 2 : i + 1];
      if (a < b && !touched_[a] && !touched_[b] && join(a, b, limit)) ++joined;
    }
    // A join leaves triangles with two equal corners, which are dropped here. Writing never gets
    // ahead of reading, so the same list can be used.
    std::size_t kept = 0;
    for (std::size_t i = 0; i < indices_.size(); i += 3) {
      const std::uint32_t a = indices_[i], b = indices_[i + 1], c = indices_[i + 2];
      if (a == b || b == c || a == c) continue;
      for (const std::uint32_t index : {a, b, c}) indices_[kept++] = index;
    }
    indices_.resize(kept);
    return joined;
  }

  bool join(std::uint32_t a, std::uint32_t b, double limit) {
    Planes planes = planes_[a];
    planes.add(planes_[b]);
    // The middle is taken unless one of the ends lies closer to the planes.
    Vec3 best = (positions_[a] + positions_[b]) * 0.5f;
    for (const Vec3 candidate : {positions_[a], positions_[b]}) {
      if (planes.at(candidate) < planes.at(best)) best = candidate;
    }
    // The cheap test comes first. Both ends move to the new place, so the triangles around each of
    // them have to fit.
    if (planes.at(best) > limit || neighboursOfBoth(a, b) != 2 || !fits(a, b, best) || !fits(b, a, best)) return false;
    // From here on the lists around these corners are out of date, so none of them may be joined
    // again in this pass.
    for (const std::uint32_t corner : {a, b}) {
      for (const std::size_t triangle : around_[corner]) {
        for (std::size_t k = triangle; k < triangle + 3; ++k) touched_[indices_[k]] = true;
      }
    }
    positions_[a] = best;
    // The sum stays with the vertex, so errors are measured against the first surface and don't
    // creep up from pass to pass.
    planes_[a] = planes;
    for (const std::size_t triangle : around_[b]) {
      std::replace(indices_.begin() + static_cast<std::ptrdiff_t>(triangle),
                   indices_.begin() + static_cast<std::ptrdiff_t>(triangle) + 3, b, a);
    }
    return true;
  }

  // More than two mean that the surface would be pinched together.
  int neighboursOfBoth(std::uint32_t a, std::uint32_t b) const {
    const auto neighbours = [this](std::uint32_t corner) {
      std::vector<std::uint32_t> list;
      for (const std::size_t triangle : around_[corner]) {
        for (std::size_t k = triangle; k < triangle + 3; ++k) {
          if (indices_[k] != corner) list.push_back(indices_[k]);
        }
      }
      // set_intersection needs sorted lists, and a neighbour shared by two triangles must count
      // once.
      std::sort(list.begin(), list.end());
      list.erase(std::unique(list.begin(), list.end()), list.end());
      return list;
    };
    const auto ofA = neighbours(a), ofB = neighbours(b);
    std::vector<std::uint32_t> both;
    std::set_intersection(ofA.begin(), ofA.end(), ofB.begin(), ofB.end(), std::back_inserter(both));
    return static_cast<int>(both.size());
  }

  // No triangle of the corner is turned over or drawn out when it moves.
  bool fits(std::uint32_t corner, std::uint32_t other, Vec3 position) const {
    for (const std::size_t triangle : around_[corner]) {
      std::array<Vec3, 3> before, after;
      bool vanishes = false;
      for (std::size_t k = 0; k < 3; ++k) {
        const std::uint32_t index = indices_[triangle + k];
        vanishes |= index == other;
        before[k] = positions_[index];
        after[k] = index == corner ? position : before[k];
        // This also holds for triangles that are about to vanish, so it comes before they are
        // passed over.
        if (index != corner && glm::distance(positions_[index], position) > longestEdge_) return false;
      }
      // A triangle with both ends of the edge disappears in the join, so its shape doesn't matter.
      if (vanishes) continue;
      const Vec3 was = engine::normalizedOrZero(glm::cross(before[1] - before[0], before[2] - before[0]));
      const Vec3 is = glm::cross(after[1] - after[0], after[2] - after[0]);
      const float longest = std::max(
          {glm::distance(after[0], after[1]), glm::distance(after[1], after[2]), glm::distance(after[2], after[0])});
      // The cross product's length is twice the area, so this is the height over the longest side.
      const float height = glm::length(is) / std::max(longest, 1e-9f);
      // 0.8 allows a turn of about 37 degrees. A longest side of 0.02 needs a height of at least
      // 0.003, which keeps out slivers.
      if (glm::dot(was, engine::normalizedOrZero(is)) < 0.8f || height < longest * 0.15f) return false;
    }
    return true;
  }

  void dropUnused() {
    std::vector<std::int64_t> places(positions_.size(), -1);
    std::vector<Vec3> kept;
    for (std::uint32_t& index : indices_) {
      // -1 means no new place yet. Vertices are numbered in the order in which the triangles first
      // use them.
      if (places[index] < 0) {
        places[index] = static_cast<std::int64_t>(kept.size());
        kept.push_back(positions_[index]);
      }
      index = static_cast<std::uint32_t>(places[index]);
    }
    positions_ = std::move(kept);
  }

  // References into the caller's mesh, so the work is done in place.
  std::vector<Vec3>& positions_;
  std::vector<std::uint32_t>& indices_;
  double tolerance_;
  float longestEdge_;
  std::vector<Planes> planes_;
  std::vector<std::vector<std::size_t>> around_;
  std::vector<bool> touched_;
};

}  // namespace

// Needs a first sub-mesh and renumbers only positions and that sub-mesh's indices. Other lists per
// vertex have to be made afterwards.
void simplify(engine::MeshData& mesh, float tolerance, float longestEdge) {
  Simplifier(mesh, tolerance, longestEdge).run();
}

}  // namespace content
