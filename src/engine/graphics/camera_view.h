#pragma once

#include "engine/core/math.h"

namespace engine {

class RenderTarget;
class Shader;

enum class ClearMode { Sky, Color, Depth, Nothing };

// One look at the scene, as plain values.
struct CameraView {
  Mat4 view{1};               // world to camera; the camera looks along +z
  Mat4 projection{1};         // camera to clip space, -1..1
  Rect viewport{0, 0, 1, 1};  // share of the target, from the lower left corner
  ClearMode clear = ClearMode::Color;
  Color background{0, 0, 0, 1};
  RenderTarget* target = nullptr;       // none: the window
  bool mirrored = false;                // turns culling round, for reflections
  const Shader* replacement = nullptr;  // draws everything in place of the materials' shaders

  Vec3 position() const;
  Vec2 pixelSize() const;  // of the viewport
};

Mat4 perspective(float fieldOfView, float aspect, float near, float far);  // degrees, from bottom to top
Mat4 orthographic(float halfHeight, float aspect, float near, float far);
Mat4 viewMatrix(Vec3 position, const Quat& rotation);

// Tells boxes that can't be seen.
class Frustum {
 public:
  explicit Frustum(const Mat4& viewProjection);
  bool sees(const Bounds& worldBounds) const;

 private:
  Vec4 planes_[6];
};

// The box around a moved box.
Bounds moved(const Bounds& bounds, const Mat4& matrix);
Bounds grown(Bounds bounds, float reach);  // on all sides

}  // namespace engine
