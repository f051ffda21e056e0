#pragma once

#include <array>
#include <cstdint>
#include <memory>
#include <optional>
#include <vector>

#include "engine/graphics/camera_view.h"
#include "engine/scene/component.h"

namespace engine {

class Camera;
class Description;
class RenderTarget;
class Shader;

// Components on a camera's object that implement this are told of its pictures.
class CameraListener {
 public:
  virtual ~CameraListener() = default;
  virtual void onPreCull(Camera&) {}
  virtual void onPreRender(Camera&) {}
  virtual void onPostRender(Camera&) {}
};

// Components on a camera's object that implement this change its finished picture, in their order.
class ImageEffect {
 public:
  virtual ~ImageEffect() = default;
  // A destination of none is the window.
  virtual void onImage(RenderTarget& source, RenderTarget* destination) = 0;
};

// Looks along its object's forward direction. Screen points are pixels from the lower left corner.
class Camera : public Component {
 public:
  static void describe(Description& d);

  // The first enabled one that is marked as main; games switch it off while they load.
  static Camera* main(const World& world);
  static Camera* forLayer(const World& world, int layer);  // the last drawn one that shows the layer
  static std::vector<Camera*> all(const World& world);     // enabled ones, in drawing order

  ClearMode clear = ClearMode::Sky;
  Color background{0.75f, 0.90f, 0.98f, 1};
  std::uint32_t cullingMask = 0xffffffff;
  float depth = 0;  // higher ones are drawn later
  float near = 0.1f;
  float far = 300;
  float fieldOfView = 60;  // degrees, from bottom to top
  bool orthographic = false;
  float orthographicSize = 5;  // half the height
  Rect viewport{0, 0, 1, 1};   // share of the target
  bool mirrored = false;       // inverted face culling
  bool keepsDepth = false;     // so that water knows its shore; costs a drawing of all solid things
  std::shared_ptr<RenderTarget> target;
  std::shared_ptr<const Shader> replacementShader;  // in place of all shaders

  bool isMain() const { return main_; }
  bool shows(int layer) const { return (cullingMask >> layer & 1) != 0; }
  float aspect() const;
  Vec2 pixelSize() const;
  Vec2 pixelCorner() const;  // of the viewport, on the target

  Mat4 viewMatrix() const;
  Mat4 projection() const;
  void setViewMatrix(const Mat4& matrix) { ownView_ = matrix; }
  void setProjection(const Mat4& matrix) { ownProjection_ = matrix; }
  void resetProjection() { ownProjection_.reset(); }
  CameraView view() const;

  // x and y 0..1 in the viewport or pixels on the screen; z is the distance ahead.
  Vec3 worldToViewport(Vec3 point) const;
  Vec3 viewportToWorld(Vec3 point) const;
  Vec3 worldToScreen(Vec3 point) const;
  Vec3 screenToWorld(Vec3 point) const;
  // From the near end; as long as the camera sees.
  Ray screenRay(Vec2 point) const;
  // Lower left, upper left, upper right, lower right at that distance ahead.
  std::array<Vec3, 4> corners(float distance) const;

  // Draws one picture now, also while switched off.
  void render();

  void onEnable() override;
  void onDisable() override;

 private:
  bool main_ = false;
  std::optional<Mat4> ownView_;
  std::optional<Mat4> ownProjection_;
};

}  // namespace engine
