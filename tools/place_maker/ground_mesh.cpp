/*
 * Builds the ground's triangles in three steps: Halving splits two large ones over the grid until
 * heights and borders fit, Cutting then splits those along each border, and at last each triangle
 * takes the colour of the last border it lies inside. One list of signed distances per border, in
 * the order of bordersOf, runs through all three. The colours are pointers into the Ground, which
 * must outlive the mesh.
 */
#include "tools/place_maker/ground_mesh.h"

#include <algorithm>
#include <array>
#include <cmath>
#include <map>

#include "tools/place_maker/ground.h"

namespace content {
namespace {

using engine::Vec2;
using engine::Vec3;
using glm::ivec2;

constexpr float kHeightFault = 0.03f;  // by which a large triangle may miss the ground
constexpr float kBorderFault = 0.05f;  // and the border between two colours

// Where a colour ends: at this distance from a brush's border.
struct PaintBorder {
  const Brush* brush;
  float offset;
  const std::string* paint;
};

// Where ways of one colour meet, no rim runs across: theirs all lie below.
std::vector<PaintBorder> bordersOf(const Ground& ground) {
  // The order decides which colour wins, as later borders go over earlier ones. Within a run of
  // strokes with the same paint the rims come first. A stroke with another paint, or with none,
  // ends the run.
  std::vector<PaintBorder> borders;
  const std::vector<Brush>& brushes = ground.brushes();
  for (auto first = brushes.begin(); first != brushes.end();) {
    const auto isOther = [first](const Brush& brush) { return brush.stroke().paint != first->stroke().paint; };
    const auto end = std::find_if(first, brushes.end(), isOther);
    for (auto brush = first; brush != end; ++brush) {
      if (!brush->stroke().rim.empty()) borders.push_back({&*brush, 0, &brush->stroke().rim});
    }
    for (auto brush = first; brush != end; ++brush) {
      const Stroke& stroke = brush->stroke();
      // The paint begins only where the rim ends. With rimWidth 0.12, a place 0.05 inside has
      // -0.05 for the rim and 0.07 for the paint, so the rim shows; 0.2 inside both are negative
      // and the paint wins.
      if (!stroke.paint.empty()) borders.push_back({&*brush, stroke.rim.empty() ? 0 : -stroke.rimWidth, &stroke.paint});
    }
    first = end;
  }
  return borders;
}

// Halves right-angled triangles until they fit. Both neighbours of an edge read the same fault at its middle, so
// they are halved together and no gap opens.
class Halving {
 public:
  // Fills in the faults from the smallest triangles up to the two largest, so that those of the
  // halves are known when the whole takes the greatest of them. A point that needs halving thus
  // forces it on the larger triangles around it as well. Two steps halve the side once: 32 cells
  // give a depth of 10. This needs a power of two, as Ground makes it.
  Halving(const Ground& ground, const std::vector<std::vector<float>>& distances, float square)
      : ground_(ground),
        distances_(distances),
        square_(square),
        faults_(distances.empty() ? count() : distances[0].size()) {
    int depth = 0;
    for (int cells = last(); cells > 1; cells /= 2) depth += 2;
    for (; depth >= 0; --depth) {
      each(depth, [this](ivec2 a, ivec2 b, ivec2 c) {
        if (tooSmall(a, b)) return;
        float& fault = faults_[at((a + b) / 2)];
        // The triangle on the other side of the edge writes to the same place, hence the old fault
        // counts too. The edges to c are the longest edges of the two halves.
        fault = std::max({fault, ownFault(a, b), faultBetween(a, c), faultBetween(b, c)});
      });
    }
  }

  template <class Take>
  void triangles(Take take) const {
    // a and b are the ends of the longest edge, c is the right angle. Both triangles share the
    // diagonal.
    const int end = last();
    split({0, 0}, {end, end}, {end, 0}, take);
    split({end, end}, {0, 0}, {0, end}, take);
  }

 private:
  std::size_t count() const {
    return static_cast<std::size_t>(ground_.points()) * static_cast<std::size_t>(ground_.points());
  }
  int last() const { return ground_.points() - 1; }
  std::size_t at(ivec2 p) const {
    return static_cast<std::size_t>(p.y) * static_cast<std::size_t>(ground_.points()) + static_cast<std::size_t>(p.x);
  }
  // Its longest edge has no grid point in the middle.
  static bool tooSmall(ivec2 a, ivec2 b) {
    // An edge from (0, 0) to (2, 0) has its middle at (1, 0); one from (0, 0) to (1, 1) has none
    // on the grid.
    return std::abs(a.x - b.x) + std::abs(a.y - b.y) < 2 || ((a + b) % 2) != ivec2(0);
  }
  float faultBetween(ivec2 a, ivec2 b) const { return tooSmall(a, b) ? 0 : faults_[at((a + b) / 2)]; }

  template <class Visit>
  void each(int depth, Visit visit) const {
    const int end = last();
    descend(depth, {0, 0}, {end, end}, {end, 0}, visit);
    descend(depth, {end, end}, {0, 0}, {0, end}, visit);
  }
  template <class Visit>
  void descend(int depth, ivec2 a, ivec2 b, ivec2 c, const Visit& visit) const {
    // Visits before asking whether the triangle is too small, so the visitor must ask that itself.
    if (depth == 0) return visit(a, b, c);
    if (tooSmall(a, b)) return;
    const ivec2 middle = (a + b) / 2;
    // The corner c and one end become the new longest edge, the middle the new right angle. (0,
    // 0), (2, 2), (2, 0) gives (2, 0), (0, 0), (1, 1) and (2, 2), (2, 0), (1, 1). split() must
    // halve in the same way, or it would read faults of other edges.
    descend(depth - 1, c, a, middle, visit);
    descend(depth - 1, b, c, middle, visit);
  }
  template <class Take>
  void split(ivec2 a, ivec2 b, ivec2 c, const Take& take) const {
    if (tooSmall(a, b) || faults_[at((a + b) / 2)] <= 1) return take(a, b, c);
    const ivec2 middle = (a + b) / 2;
    split(c, a, middle, take);
    split(b, c, middle, take);
  }

  // How much is wrong in the middle of an edge that isn't halved; more than 1 is too much.
  float ownFault(ivec2 a, ivec2 b) const {
    const ivec2 middle = (a + b) / 2;
    const Vec2 way = Vec2(b - a) * ground_.cell();
    // Wider than a square: halved however even the ground is.
    if (std::max(std::abs(way.x), std::abs(way.y)) > square_) return 2;
    // Compares the straight line's middle with the real value. Ends at 0 and a middle at 0.06 miss
    // by twice kHeightFault, which gives 2 and halves the edge.
    const auto between = [&](float from, float to, float real) { return std::abs((from + to) / 2 - real); };
    float fault =
        between(ground_.heightOf(a.x, a.y), ground_.heightOf(b.x, b.y), ground_.heightOf(middle.x, middle.y)) /
        kHeightFault;
    const float length = glm::length(way);
    for (const std::vector<float>& distance : distances_) {
      const float from = distance[at(a)], to = distance[at(b)], real = distance[at(middle)];
      // A border farther from all three points than the edge is long is taken not to touch it.
      if (std::min({std::abs(from), std::abs(to), std::abs(real)}) > length) continue;
      fault = std::max(fault, between(from, to, real) / kBorderFault);
    }
    return fault;
  }

  const Ground& ground_;
  const std::vector<std::vector<float>>& distances_;
  float square_;
  std::vector<float> faults_;
};

// Cuts triangles along the borders between colours.
class Cutting {
 public:
  Cutting(const Ground& ground, std::vector<Vec3>& points) : ground_(ground), points_(points) {}

  // Splits the triangles that border `by` runs through. Each list in values holds one number per
  // point, so a new point must be added to all of them. Afterwards no triangle has corners on both
  // sides of this border, and later cuts keep that, since they only mix values along edges.
  void cut(std::vector<std::array<std::uint32_t, 3>>& triangles, std::vector<std::vector<float>>& values,
           std::size_t by) {
    std::map<std::pair<std::uint32_t, std::uint32_t>, std::uint32_t> cuts;  // by the edge's ends
    const auto cutEdge = [&](std::uint32_t a, std::uint32_t b) {
      // The neighbour over the same edge gets the same point, so no gap opens.
      const auto [entry, isNew] = cuts.try_emplace(std::minmax(a, b), static_cast<std::uint32_t>(points_.size()));
      if (!isNew) return entry->second;
      // With 0.3 at a and -0.1 at b the cut lies at 0.3 / 0.4, three quarters of the way to b.
      const float share = values[by][a] / (values[by][a] - values[by][b]);
      points_.push_back(engine::lerp(points_[a], points_[b], share));
      // A border that follows a slope lies even, as a shore must.
      points_.back().y = ground_.exactHeight({points_.back().x, points_.back().z});
      for (std::vector<float>& list : values) list.push_back(engine::lerp(list[a], list[b], share));
      // Exactly 0, without rounding, so that the point counts as lying on the border.
      values[by].back() = 0;
      return entry->second;
    };
    std::vector<std::array<std::uint32_t, 3>> result;
    for (const auto& triangle : triangles) {
      const auto onBorder = [&](std::uint32_t corner) { return values[by][corner] == 0; };
      // Such a triangle would go to both sides and be there twice.
      if (std::all_of(triangle.begin(), triangle.end(), onBorder)) {
        result.push_back(triangle);
        continue;
      }
      std::array<std::vector<std::uint32_t>, 2> sides;  // outside and inside
      for (std::size_t i = 0; i < 3; ++i) {
        const std::uint32_t corner = triangle[i], next = triangle[(i + 1) % 3];
        const float own = values[by][corner], other = values[by][next];
        if (own >= 0) sides[0].push_back(corner);
        if (own <= 0) sides[1].push_back(corner);
        if ((own < 0 && other > 0) || (own > 0 && other < 0)) {
          const std::uint32_t middle = cutEdge(corner, next);
          for (auto& side : sides) side.push_back(middle);
        }
      }
      for (const auto& side : sides) {
        // With values 1, -1, -1 the outside has three corners and makes one triangle, the inside
        // has four and makes two. A side with fewer than three makes none. The corners keep their
        // order and so their facing.
        for (std::size_t i = 2; i < side.size(); ++i) result.push_back({side[0], side[i - 1], side[i]});
      }
    }
    triangles = std::move(result);
  }

 private:
  const Ground& ground_;
  std::vector<Vec3>& points_;
};

}  // namespace

GroundMesh::GroundMesh(const Ground& ground, float square) {
  if (ground.empty()) return;
  const std::vector<PaintBorder> borders = bordersOf(ground);
  std::vector<std::vector<float>> distances(borders.size());
  for (std::size_t i = 0; i < borders.size(); ++i) {
    for (int z = 0; z < ground.points(); ++z) {
      for (int x = 0; x < ground.points(); ++x) {
        const float distance = borders[i].brush->distance(ground.place(x, z)) - borders[i].offset;
        // A border that only just misses a corner would leave slivers.
        distances[i].push_back(std::abs(distance) < 0.03f ? 0 : distance);
      }
    }
  }

  std::vector<std::array<std::uint32_t, 3>> cornersOf;
  std::map<std::pair<int, int>, std::uint32_t> numbers;
  std::vector<std::vector<float>> values(borders.size());
  const auto numberOf = [&](ivec2 p) {
    // Grid points are numbered when a triangle first uses them, so points and values grow
    // together.
    const auto [entry, isNew] = numbers.try_emplace({p.x, p.y}, static_cast<std::uint32_t>(points.size()));
    if (isNew) {
      const Vec2 place = ground.place(p.x, p.y);
      points.emplace_back(place.x, ground.heightOf(p.x, p.y), place.y);
      const auto grid = static_cast<std::size_t>(p.y * ground.points() + p.x);
      for (std::size_t i = 0; i < values.size(); ++i) values[i].push_back(distances[i][grid]);
    }
    return entry->second;
  };
  Halving(ground, distances, square).triangles([&](ivec2 a, ivec2 b, ivec2 c) {
    std::array<std::uint32_t, 3> triangle{numberOf(a), numberOf(b), numberOf(c)};
    const Vec3 facing =
        glm::cross(points[triangle[1]] - points[triangle[0]], points[triangle[2]] - points[triangle[0]]);
    // Triangles must face upwards.
    if (facing.y < 0) std::swap(triangle[1], triangle[2]);
    cornersOf.push_back(triangle);
  });

  Cutting cutting(ground, points);
  for (std::size_t i = 0; i < borders.size(); ++i) cutting.cut(cornersOf, values, i);
  for (const auto& corners : cornersOf) {
    const std::string* paint = &ground.basePaint();
    for (std::size_t i = 0; i < borders.size(); ++i) {
      // The cuts left no mixed signs, so the sum tells the side; a triangle wholly on the border
      // counts as outside.
      const float sum = values[i][corners[0]] + values[i][corners[1]] + values[i][corners[2]];
      if (sum < 0) paint = borders[i].paint;
    }
    if (*paint != "none") triangles.push_back({corners, paint});
  }
}

}  // namespace content
