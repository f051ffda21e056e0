/*
 * Gathers shapes as vertices and indices in two shared arrays and divides the indices into ranges,
 * one for each draw call. A shape first asks rangeFor() for a range that suits its texture and the
 * current settings, then appends its corners, which place() moves and tints at once. Later changes
 * of matrix or tint therefore leave earlier shapes alone. The device's copy is brought up to date
 * in gpu(), as a whole after new shapes, or just the touched span after replace().
 */
#include "engine/graphics/canvas.h"

#include <algorithm>
#include <cassert>
#include <cmath>

#include "engine/graphics/gpu_canvas.h"
#include "engine/graphics/letters.h"
#include "engine/graphics/texture.h"

namespace engine {
namespace {

// Rounds to the nearest byte: 255 * 0.5 + 0.5 gives 128. The clamp comes before the cast, since a
// float beyond the byte's range has no defined result there.
Color32 multiplied(Color32 a, const Color& b) {
  const auto channel = [](std::uint8_t x, float y) {
    return static_cast<std::uint8_t>(std::clamp(static_cast<float>(x) * y + 0.5f, 0.0f, 255.0f));
  };
  return {channel(a.r, b.r), channel(a.g, b.g), channel(a.b, b.b), channel(a.a, b.a)};
}

}  // namespace

Canvas::Canvas() = default;
Canvas::~Canvas() = default;
Canvas::Canvas(Canvas&&) noexcept = default;
Canvas& Canvas::operator=(Canvas&&) noexcept = default;

// Pixels per unit stay as they were; the other settings go back to their defaults.
void Canvas::clear() {
  vertices_.clear();
  indices_.clear();
  ranges_.clear();
  matrix_ = Mat4(1);
  setTint({});
  material_ = nullptr;
  queueOffset_ = 0;
  changed_ = true;
  clearClip();
}

void Canvas::setClip(const Rect& area, Vec2 softness) {
  // Kept as middle and half size: x 10 and width 20 become 20 and 10.
  clip_ = {area.x + area.width / 2, area.y + area.height / 2, area.width / 2, area.height / 2};
  clipSoftness_ = softness;
}

void Canvas::clearClip() {
  clip_ = {0, 0, kEverywhere, kEverywhere};
  clipSoftness_ = Vec2(0);
}

// Looks at the last range alone, since joining an earlier one would change the drawing order. Call
// it before adding indices, because a new range starts at their current count. The reference holds
// until the next range is added.
Canvas::Range& Canvas::rangeFor(const std::shared_ptr<Texture>& texture, int letterPage) {
  if (!ranges_.empty()) {
    Range& last = ranges_.back();
    const bool sameTexture = !texture || !last.texture || texture == last.texture;
    const bool samePage = letterPage < 0 || last.letterPage < 0 || letterPage == last.letterPage;
    if (sameTexture && samePage && last.material == material_ && last.clip == clip_ &&
        last.clipSoftness == clipSoftness_ && last.queueOffset == queueOffset_) {
      // A range without a texture takes that of the first picture to join it. A plain box, a
      // letter and a picture can so share one call, while a second texture starts another.
      if (texture) last.texture = texture;
      last.letterPage = std::max(last.letterPage, letterPage);
      return last;
    }
  }
  Range& range = ranges_.emplace_back();
  range.texture = texture;
  range.letterPage = letterPage;
  range.material = material_;
  range.clip = clip_;
  range.clipSoftness = clipSoftness_;
  range.queueOffset = queueOffset_;
  range.firstIndex = static_cast<std::uint32_t>(indices_.size());
  return range;
}

// Leaves local, half and edge alone, so the shape's measures stay in its own units however the
// matrix scales it.
void Canvas::place(CanvasVertex& vertex) const {
  const Vec3 p = vertex.position;
  vertex.position = Vec3(matrix_[0]) * p.x + Vec3(matrix_[1]) * p.y + Vec3(matrix_[2]) * p.z + Vec3(matrix_[3]);
  if (!tinted_) return;
  vertex.color = multiplied(vertex.color, tint_);
  vertex.borderColor = multiplied(vertex.borderColor, tint_);
}

void Canvas::quad(const CanvasVertex (&corners)[4], const std::shared_ptr<Texture>& texture, int letterPage) {
  constexpr std::uint32_t kIndices[] = {0, 1, 2, 0, 2, 3};
  Range& range = rangeFor(texture, letterPage);
  const auto first = static_cast<std::uint32_t>(vertices_.size());
  vertices_.insert(vertices_.end(), std::begin(corners), std::end(corners));
  for (std::uint32_t i = first; i < first + 4; ++i) place(vertices_[i]);
  for (const std::uint32_t index : kIndices) indices_.push_back(first + index);
  range.indexCount += 6;
  changed_ = true;
}

void Canvas::replace(std::size_t firstVertex, std::span<const CanvasVertex> vertices) {
  assert(firstVertex + vertices.size() <= vertices_.size());
  std::copy(vertices.begin(), vertices.end(), vertices_.begin() + static_cast<std::ptrdiff_t>(firstVertex));
  const bool first = replacedTo_ == 0;
  // One span covers all waiting changes: vertices 10 to 14 and 40 to 44 are sent as 10 to 44. An
  // end of 0 means that nothing waits.
  replacedFrom_ = first ? firstVertex : std::min(replacedFrom_, firstVertex);
  replacedTo_ = std::max(replacedTo_, firstVertex + vertices.size());
}

void Canvas::triangles(std::span<const CanvasVertex> vertices, std::span<const std::uint32_t> indices,
                       const std::shared_ptr<Texture>& texture) {
  if (indices.empty()) return;
  Range& range = rangeFor(texture, -1);
  const auto first = static_cast<std::uint32_t>(vertices_.size());
  for (CanvasVertex vertex : vertices) {
    // A half size of zero counts as not given; taken as it is, it would be a box without extent.
    if (vertex.half == Vec2(0)) vertex.half = Vec2(kEverywhere);
    if (!texture) {
      vertex.uv = whiteSpot();
      vertex.effect.a = 255;
    }
    vertices_.push_back(vertex);
    place(vertices_.back());
  }
  for (const std::uint32_t index : indices) indices_.push_back(first + index);
  range.indexCount += static_cast<std::uint32_t>(indices.size());
  changed_ = true;
}

void Canvas::box(const Rect& area, const BoxStyle& style) {
  const Vec2 half(area.width / 2, area.height / 2);
  const Vec2 middle(area.x + half.x, area.y + half.y);
  // Room for the blurred edge, or for the one pixel that smooths a sharp one.
  const Vec2 outer = half + std::max(style.softness / 2, 1 / pixelsPerUnit_);
  CanvasVertex corners[4];
  constexpr Vec2 kSides[] = {{-1, -1}, {-1, 1}, {1, 1}, {1, -1}};
  for (int i = 0; i < 4; ++i) {
    CanvasVertex& v = corners[i];
    // Reaches beyond half to hold the soft edge: a half width of 50 with softness 8 gives 54.
    v.local = outer * kSides[i];
    v.position = Vec3(middle + v.local, 0);
    v.uv = whiteSpot();
    v.color = toColor32(kSides[i].y < 0 ? style.fill.bottom : style.fill.top);
    v.half = half;
    // A box of 100 by 20 gets a radius of at most 10.
    v.edge = {std::min({style.radius, half.x, half.y}), style.softness};
    v.border = style.border;
    v.borderColor = toColor32(style.borderColor);
    v.effect.a = 255;
  }
  quad(corners, nullptr);
}

void Canvas::shadow(const Rect& area, float radius, float softness, const Color& color) {
  BoxStyle style;
  style.fill = color;
  style.radius = radius + softness / 2;
  style.softness = softness;
  box(area, style);
}

const GpuCanvas* Canvas::gpu() const {
  if (!gl::ready()) return nullptr;
  if (!gpu_ || !gpu_->valid()) {
    gpu_ = std::make_unique<GpuCanvas>();
    // A new device copy holds nothing yet, so a replaced span alone wouldn't do.
    changed_ = true;
  }
  if (changed_) {
    gpu_->upload(vertices_, indices_);
  } else if (replacedTo_ > 0) {
    gpu_->replace(replacedFrom_, std::span(vertices_).subspan(replacedFrom_, replacedTo_ - replacedFrom_));
  }
  changed_ = false;
  replacedFrom_ = replacedTo_ = 0;
  return gpu_.get();
}

}  // namespace engine
