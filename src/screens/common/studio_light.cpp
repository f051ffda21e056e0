/*
 * Swaps the lighting for fixed colours just before its camera draws and puts the old one back
 * right after, so that other cameras keep the light outside. The two calls have to come in pairs,
 * as there is room for one saved state.
 */
#include "screens/common/studio_light.h"

#include "engine/render/render_settings.h"

namespace client {
namespace {

constexpr engine::Color kSky{0.66f, 0.74f, 0.84f, 1};
constexpr engine::Color kAround{0.70f, 0.65f, 0.61f, 1};
constexpr engine::Color kGround{0.55f, 0.52f, 0.45f, 1};
constexpr engine::Color kSun{0.70f, 0.66f, 0.59f, 1};

}  // namespace

void StudioLight::onPreCull(engine::Camera&) {
  engine::Lighting& lighting = engine::renderSettings().lighting;
  m_kOutside = lighting;
  lighting.ambientSky = kSky;
  lighting.ambientEquator = kAround;
  lighting.ambientGround = kGround;
  lighting.fog = {};
  if (engine::Light* sun = engine::Light::first(world())) {
    m_kSunColor = sun->color();
    // Divides the intensity out, so that the sun has the same effect at different strengths: at
    // 1.4, red 0.70 becomes 0.5, and 0.5 times 1.4 is 0.70 again. At intensity 0 the colour turns
    // black instead of dividing by zero.
    const float strength = sun->intensity() > 0 ? 1 / sun->intensity() : 0;
    sun->setColor({kSun.r * strength, kSun.g * strength, kSun.b * strength, 1});
  }
}

void StudioLight::onPostRender(engine::Camera&) {
  engine::renderSettings().lighting = m_kOutside;
  if (engine::Light* sun = engine::Light::first(world())) sun->setColor(m_kSunColor);
}

}  // namespace client
