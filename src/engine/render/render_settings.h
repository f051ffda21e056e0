#pragma once

#include <memory>

#include "engine/core/callbacks.h"
#include "engine/graphics/lighting.h"
#include "engine/render/assets.h"
#include "engine/scene/component.h"

namespace engine {

class Material;

// What all cameras share: light from around, fog, sky and quality.
struct RenderSettings {
  Lighting lighting;  // a Light in the scene replaces its sun
  std::shared_ptr<Material> skybox;
  float shadowReach = 22;  // around what the main camera looks at; 0: no shadows

  int quality() const { return quality_; }  // 0: the full picture; 1: a simple one for slow devices
  void setQuality(int level);
  CallbackList<> qualityChanged;

 private:
  int quality_ = 0;
};

RenderSettings& renderSettings();

// Gives the scene that it stands in its light and sky.
class SceneLook : public Component {
 public:
  static void describe(Description& d);
  void onEnable() override { apply(); }
  void apply();

 private:
  Color ambientSky_ = Lighting().ambientSky;
  Color ambientEquator_ = Lighting().ambientEquator;
  Color ambientGround_ = Lighting().ambientGround;
  bool fog_ = false;
  Color fogColor_ = Fog().color;
  float fogStart_ = Fog().start;
  float fogEnd_ = Fog().end;
  std::shared_ptr<Material> skybox_;
};

// The scene's sun. The first one that is on counts.
class Light : public Component {
 public:
  static void describe(Description& d);
  static Light* first(const World& world);

  const Color& color() const { return color_; }
  void setColor(const Color& color) { color_ = color; }
  float intensity() const { return intensity_; }

  void onEnable() override;
  void onDisable() override;

 private:
  Color color_ = Lighting().sunColor;
  float intensity_ = 1;
};

}  // namespace engine
