#pragma once

#include <cstdint>
#include <memory>
#include <span>
#include <vector>

#include "engine/core/math.h"

namespace engine {

class GpuCanvas;
class Material;
class Texture;
class TextLayout;
struct Sprite;

inline constexpr float kEverywhere = 1e9f;  // an edge that nothing reaches

// Colours of a shape's lower and upper edge.
struct Fill {
  Color bottom;
  Color top;

  Fill() = default;
  Fill(const Color& color) : bottom(color), top(color) {}
  Fill(const Color& bottomColor, const Color& topColor) : bottom(bottomColor), top(topColor) {}
};

struct BoxStyle {
  Fill fill{};
  float radius = 0;  // of the corners; as round as it can be where it is too large
  float border = 0;  // width, inside the box
  Color borderColor{};
  float softness = 0;  // width of a blurred edge, half inside and half outside
};

enum class FillDirection : std::uint8_t { None, Right, Left, Up, Down, Clockwise, CounterClockwise };

struct PictureStyle {
  Fill tint{};
  FillDirection direction = FillDirection::None;
  float amount = 1;       // of the picture that shows in that direction
  float gray = 0;         // 1: without colour
  float mask = 0;         // dissolves the picture from above; 1: gone
  float radius = 0;       // rounds the picture's corners
  bool sliced = false;    // keeps the sprite's borders at their size
  float borderScale = 1;  // units a border pixel
  bool flipX = false;
  bool flipY = false;
};

// From this character on the letters have that colour. Clear text index order.
struct TextColor {
  int textIndex = 0;
  Color color;
};

struct TextStyle {
  Fill color{};                         // multiplies the letters' own colours
  std::span<const TextColor> colors{};  // parts in other colours
  float outline = 0;                    // width around the letters
  Color outlineColor{0, 0, 0, 1};
  Vec2 shadow{0};  // offset
  Color shadowColor{0, 0, 0, 0};
  int firstIndex = 0;        // text before it isn't drawn
  int endIndex = INT32_MAX;  // nor from it on
};

struct CanvasVertex {
  Vec3 position{0};
  Vec2 uv{0};
  Color32 color;
  Vec2 local{0};  // from the middle of the box
  Vec2 half{0};   // half its size
  Vec2 edge{0};   // corner radius, width of the blurred edge
  float border = 0;
  float turn = 0;  // radial filling: 1 + amount clockwise, -1 - amount the other way, 0 none
  Color32 borderColor;
  // Gray, mask, height on the picture; a: 255 reads the letter pages in place of the texture.
  // Letters with height 255 keep to whole pixels.
  Color32 effect{0, 0, 0, 0};
};

// Flat shapes, pictures and letters that are drawn in the order of the calls, with as few draw calls as
// their textures allow. Keeps its shapes until cleared, so that what doesn't change costs nothing.
// Its space has y up; a matrix places it in the world.
class Canvas {
 public:
  Canvas();
  ~Canvas();
  Canvas(Canvas&&) noexcept;
  Canvas& operator=(Canvas&&) noexcept;

  void clear();
  bool empty() const { return indices_.empty(); }

  // These hold for all shapes that follow, until changed or cleared.
  void setMatrix(const Mat4& matrix) { matrix_ = matrix; }  // from the shapes' space to the canvas
  void setTint(const Color& tint) { tint_ = tint, tinted_ = tint != Color(); }
  void setClip(const Rect& area, Vec2 softness = Vec2(0));  // in the canvas' space
  void clearClip();
  void setMaterial(const Material* material) { material_ = material; }  // none: the usual one; must outlive the canvas
  void setQueueOffset(int offset) { queueOffset_ = offset; }            // drawn that much later than the canvas
  void setPixelsPerUnit(float pixels) { pixelsPerUnit_ = pixels; }      // how fine letters are drawn

  void box(const Rect& area, const BoxStyle& style);
  // The soft shadow of a box; softness widens it on all sides.
  void shadow(const Rect& area, float radius, float softness, const Color& color);
  void picture(const Rect& area, const Sprite& sprite, const PictureStyle& style = {});
  void picture(const Rect& area, const std::shared_ptr<Texture>& texture, const Rect& uv,
               const PictureStyle& style = {});
  void text(const TextLayout& layout, Vec2 topLeft, const TextStyle& style);
  // Free triangles; vertices are moved and tinted like everything else.
  void triangles(std::span<const CanvasVertex> vertices, std::span<const std::uint32_t> indices,
                 const std::shared_ptr<Texture>& texture);

  // Puts other corners in the place of some that stand there already, as they are.
  void replace(std::size_t firstVertex, std::span<const CanvasVertex> vertices);

  // One draw call.
  struct Range {
    std::shared_ptr<Texture> texture;  // may be none where only letters and plain boxes are drawn
    int letterPage = -1;               // -1: any
    const Material* material = nullptr;
    Vec4 clip{0, 0, kEverywhere, kEverywhere};  // middle and half size
    Vec2 clipSoftness{0};
    int queueOffset = 0;
    std::uint32_t firstIndex = 0;
    std::uint32_t indexCount = 0;
  };
  const std::vector<Range>& ranges() const { return ranges_; }
  const std::vector<CanvasVertex>& vertices() const { return vertices_; }
  const std::vector<std::uint32_t>& indices() const { return indices_; }

  // The device's copy, brought up to date; none without a window.
  const GpuCanvas* gpu() const;

 private:
  Range& rangeFor(const std::shared_ptr<Texture>& texture, int letterPage);
  // Four corners: lower left, upper left, upper right, lower right.
  void quad(const CanvasVertex (&corners)[4], const std::shared_ptr<Texture>& texture, int letterPage = -1);
  void place(CanvasVertex& vertex) const;

  std::vector<CanvasVertex> vertices_;
  std::vector<std::uint32_t> indices_;
  std::vector<Range> ranges_;
  Mat4 matrix_{1};
  Color tint_;
  bool tinted_ = false;
  Vec4 clip_{0, 0, kEverywhere, kEverywhere};
  Vec2 clipSoftness_{0};
  const Material* material_ = nullptr;
  int queueOffset_ = 0;
  float pixelsPerUnit_ = 1;
  mutable bool changed_ = true;
  mutable std::size_t replacedFrom_ = 0, replacedTo_ = 0;  // vertices that the device hasn't got yet
  mutable std::unique_ptr<GpuCanvas> gpu_;
};

}  // namespace engine
