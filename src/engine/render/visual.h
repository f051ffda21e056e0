#pragma once

#include <cstdint>
#include <memory>

#include "engine/core/math.h"
#include "engine/scene/component.h"

namespace engine {

class Camera;
class DrawList;
struct CameraView;
struct PlacedVisual;

// What a camera hands to everything that it sees.
struct DrawContext {
  DrawList& list;
  const CameraView& view;
  const Camera& camera;
};

// Something that cameras see while it is on: those that show its object's layer, if its box is in view.
class Visual : public Component {
 public:
  void onEnable() override;
  void onDisable() override;

  float farthest = 0;  // from the camera; small things needn't be seen from afar. 0: always

  // Adds what is to be drawn to the camera's list.
  virtual void draw(DrawContext& context) = 0;
  // In the world; an empty box is always in view.
  virtual Bounds bounds() const { return {}; }
  // Its box only changes with its object's place, or it says so: then cameras needn't ask each time.
  virtual bool standsStill() const { return false; }

  // A camera has seen it in the last drawn picture. True where nothing draws at all.
  bool visible() const;

 protected:
  void boundsChanged();

 private:
  friend class RenderSystem;
  std::shared_ptr<PlacedVisual> placed_;  // since it was first on
  std::int64_t seenInFrame_ = -1;
};

}  // namespace engine
