/*
 * Holds the one RenderSettings object that all worlds share, and the components that feed it or
 * the drawing from a scene. SceneLook writes its fields into the settings when it is switched on.
 * A Light only joins the list of active lights, and the lighting for a picture is worked out from
 * the first one of that world.
 */
#include "engine/render/render_settings.h"

#include "engine/graphics/material.h"
#include "engine/render/registry.h"
#include "engine/scene/description.h"

namespace engine {

RenderSettings& renderSettings() {
  static RenderSettings settings;
  return settings;
}

void RenderSettings::setQuality(int level) {
  if (level == quality_) return;
  quality_ = level;
  // Runs after the new level is stored, so listeners that ask for quality() get the new one.
  qualityChanged.run();
}

void SceneLook::describe(Description& d) {
  d.field("ambientSky", &SceneLook::ambientSky_).field("ambientEquator", &SceneLook::ambientEquator_);
  d.field("ambientGround", &SceneLook::ambientGround_);
  d.field("fog", &SceneLook::fog_).field("fogColor", &SceneLook::fogColor_);
  d.field("fogStart", &SceneLook::fogStart_).field("fogEnd", &SceneLook::fogEnd_);
  d.field("skybox", &SceneLook::skybox_);
}

void SceneLook::apply() {
  RenderSettings& settings = renderSettings();
  // Starts from a fresh Lighting, so that values SceneLook has no field for, such as the bend,
  // don't stay behind from the scene before.
  settings.lighting = Lighting();
  settings.lighting.ambientSky = ambientSky_;
  settings.lighting.ambientEquator = ambientEquator_;
  settings.lighting.ambientGround = ambientGround_;
  settings.lighting.fog = {fog_, fogColor_, fogStart_, fogEnd_};
  settings.skybox = skybox_;
}

ActiveList<Light>& activeLights() {
  static ActiveList<Light> list;
  return list;
}

void Light::describe(Description& d) { d.field("color", &Light::color_).field("intensity", &Light::intensity_); }
void Light::onEnable() { activeLights().join(*this); }
void Light::onDisable() { activeLights().leave(*this); }

Light* Light::first(const World& world) {
  return activeLights().first([&world](const Light& light) { return &light.world() == &world; });
}

}  // namespace engine
