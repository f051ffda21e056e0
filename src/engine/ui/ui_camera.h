#pragma once

#include <optional>

#include "engine/core/active_list.h"
#include "engine/render/camera.h"

namespace engine {

class Description;

// Sees the interface without perspective and leads touches to it. Stands on or below the interface root.
class UiCamera : public Camera {
 public:
  static constexpr int kLayer = 5;  // of the interface, unless content says otherwise

  UiCamera();

  static const ActiveList<UiCamera>& allOn();  // in drawing order
  static UiCamera* first();
  static UiCamera* forLayer(int layer);

  // Where a touch meets an object's own plane, in its space; none where it looks at the edge.
  std::optional<Vec2> pointOn(const SceneObject& plane, Vec2 pixels) const { return pointOn(plane, screenRay(pixels)); }
  static std::optional<Vec2> pointOn(const SceneObject& plane, const Ray& ray);

  bool touchable = true;

  static void describe(Description& d);
  void onEnable() override;
  void onDisable() override;
};

}  // namespace engine
