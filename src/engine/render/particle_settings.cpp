/*
 * Ties the settings of a particle effect to the names they have in content. Each enum has a table
 * of names, found through an enumNames overload that is picked by the type of its unnamed
 * argument. The describe methods pair a name with a pointer to a member, so one list of fields
 * serves whatever the Description does with them.
 */
#include "engine/render/particle_settings.h"

#include "engine/scene/description.h"

namespace engine {

// These tables follow the order of the enumerators: World has the value 1 and is the second name.
// A new enumerator needs its name at the same place.
constexpr const char* kSpaceNames[] = {"Local", "World"};
constexpr const char* kScalingNames[] = {"Hierarchy", "Local", "Shape"};
constexpr const char* kEndNames[] = {"Stay", "Deactivate", "Destroy"};
constexpr const char* kShapeNames[] = {"Point", "Sphere", "Hemisphere", "Cone", "Box", "Circle"};
constexpr const char* kFacingNames[] = {"View", "Upright", "Flat", "Along", "Object"};
const auto& enumNames(ParticleSpace) { return kSpaceNames; }
const auto& enumNames(ParticleScaling) { return kScalingNames; }
const auto& enumNames(ParticleEnd) { return kEndNames; }
const auto& enumNames(ParticleShape) { return kShapeNames; }
const auto& enumNames(ParticleFacing) { return kFacingNames; }

void ParticleBurst::describe(Description& d) {
  d.field("time", &ParticleBurst::time).field("count", &ParticleBurst::count);
}

void ParticleMotion::describe(Description& d) {
  d.field("on", &ParticleMotion::on);
  d.field("x", &ParticleMotion::x).field("y", &ParticleMotion::y).field("z", &ParticleMotion::z);
}

// Works on all three axes even while the motion is off, so switching it on later gives scaled
// values. With a factor of 2, an axis between 1 and 3 becomes one between 2 and 6.
void ParticleMotion::scale(float factor) {
  for (ParticleValue* value : {&x, &y, &z}) *value = value->scaled(factor);
}

void ParticleTint::describe(Description& d) {
  d.field("time", &ParticleTint::time).field("color", &ParticleTint::color);
}

// The names here are what content is written with, so renaming a member is harmless, while
// renaming its text is not.
void ParticleSettings::describe(Description& d) {
  using S = ParticleSettings;
  d.field("duration", &S::duration).field("loop", &S::loop).field("playOnStart", &S::playOnStart);
  d.field("space", &S::space)
      .field("scaling", &S::scaling)
      .field("maxParticles", &S::maxParticles)
      .field("end", &S::end);
  d.field("startDelay", &S::startDelay).field("startLifetime", &S::startLifetime).field("startSpeed", &S::startSpeed);
  d.field("sizePerAxis", &S::sizePerAxis).field("startSize", &S::startSize);
  d.field("startSizeY", &S::startSizeY).field("startSizeZ", &S::startSizeZ).field("startRotation", &S::startRotation);
  d.field("startColor", &S::startColor).field("startColorTo", &S::startColorTo).field("gravity", &S::gravity);
  d.field("emission", &S::emission).field("rate", &S::rate).field("bursts", &S::bursts);
  d.field("shape", &S::shape).field("shapeAngle", &S::shapeAngle).field("shapeRadius", &S::shapeRadius);
  d.field("shapePosition", &S::shapePosition)
      .field("shapeRotation", &S::shapeRotation)
      .field("shapeScale", &S::shapeScale);
  d.field("velocity", &S::velocity).field("velocityLimit", &S::velocityLimit).field("force", &S::force);
  d.field("velocityLimitMultiplier", &S::velocityLimitMultiplier);
  d.field("noise", &S::noise).field("noiseStrength", &S::noiseStrength).field("noiseFrequency", &S::noiseFrequency);
  d.field("spin", &S::spin).field("sizeOverLife", &S::sizeOverLife).field("tints", &S::tints);
  d.field("facing", &S::facing).field("pivot", &S::pivot).field("stretch", &S::stretch);
  d.field("sheetColumns", &S::sheetColumns).field("sheetRows", &S::sheetRows).field("custom", &S::custom);
}

}  // namespace engine
