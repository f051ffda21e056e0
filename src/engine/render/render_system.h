#pragma once

#include <memory>
#include <vector>

#include "engine/graphics/draw_list.h"
#include "engine/graphics/lighting.h"
#include "engine/graphics/shadow_map.h"
#include "engine/render/visual_field.h"
#include "engine/scene/world.h"

namespace engine {

class Camera;
class RenderTarget;
struct CameraView;

// Draws a world's cameras at the end of each frame. Without a window it still tells what is visible.
class RenderSystem {
 public:
  explicit RenderSystem(World& world);
  ~RenderSystem();
  RenderSystem(const RenderSystem&) = delete;
  RenderSystem& operator=(const RenderSystem&) = delete;

  // All components of this library by their names, for content.
  static void registerComponents();
  static bool drawing();  // any system is alive
  // Off: nobody sees the screen now. What cameras draw into pictures of their own still comes about.
  inline static bool drawsScreen = true;

  // Draws one picture of a camera with the system of its world, if it has one.
  static void drawNow(Camera& camera);

  void drawAll();
  void draw(Camera& camera);
  const DrawCounts& counts() const { return counts_; }  // of the last frame

 private:
  Lighting lighting() const;
  void collect(Camera& camera, const CameraView& view);
  void drawShadows(Camera& camera, Lighting& lighting);
  void drawDepth(Camera& camera, const CameraView& view, ShadowMap& map);
  void addSky();
  void runEffects(Camera& camera, std::shared_ptr<RenderTarget> picture);

  World& world_;
  std::shared_ptr<bool> alive_;  // the world's frame may outlive this
  DrawList list_;
  DrawList depthList_;
  ShadowMap shadowMap_{ShadowMap::Use::Shadows};
  ShadowMap depthMap_{ShadowMap::Use::Distances};
  std::vector<Camera*> cameras_;
  std::vector<VisualField::Entry> inView_;
  DrawCounts counts_;
};

}  // namespace engine
