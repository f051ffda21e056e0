/*
 * Lets a particle simulation live on a scene object. Enabling may begin it, each late update steps
 * it by the clock's time, and drawing turns its particles into squares. The flag unfinished_ joins
 * these: it is set while there is something to end, and once nothing lives any more, the end
 * action runs and the flag is cleared. Calls with children reach every system on this object and
 * below.
 */
#include "engine/render/particle_system.h"

#include <algorithm>

#include "engine/graphics/camera_view.h"
#include "engine/render/particle_drawing.h"
#include "engine/render/ribbon.h"
#include "engine/scene/description.h"
#include "engine/scene/scene_object.h"
#include "engine/scene/world.h"

namespace engine {
namespace {

// Effects come and go all the time, so this needs no list.
template <class Visit>
void eachBelow(const SceneObject& object, const Visit& visit) {
  for (const auto& component : object.components()) {
    if (auto* system = dynamic_cast<ParticleSystem*>(component.get())) visit(*system);
  }
  for (const auto& child : object.children()) eachBelow(*child, visit);
}

}  // namespace

void ParticleSystem::describe(Description& d) {
  Renderer::describe(d);
  d.field("effect", &ParticleSystem::settings_);
}

// The walk starts at this system's own object, so this one is visited with the others.
template <class Visit>
void ParticleSystem::each(WithChildren children, Visit visit) {
  if (children == WithChildren::No) return visit(*this);
  eachBelow(object(), visit);
}

void ParticleSystem::play(WithChildren children) {
  each(children, [](ParticleSystem& s) {
    // Inactive systems are passed over here, while stopping reaches them too.
    if (s.activeAndEnabled()) s.begin();
  });
}

void ParticleSystem::stop(WithChildren children) {
  each(children, [](ParticleSystem& s) { s.simulation_.stop(); });
}

void ParticleSystem::stopAndClear(WithChildren children) {
  each(children, [](ParticleSystem& s) {
    // Clearing alone would not do, as a playing simulation would go on emitting.
    s.simulation_.stop();
    s.simulation_.clear();
  });
}

void ParticleSystem::emit(int count) { simulation_.emit(count, settings_, place()); }

void ParticleSystem::simulate(float seconds) {
  constexpr float kLongestStep = 1 / 30.0f;
  begin();
  // Cut into steps of at most a thirtieth of a second, so motion and bursts come out much as in
  // play: 0.05 seconds make one step of 0.033 and one of 0.017.
  for (; seconds > 0; seconds -= kLongestStep) simulation_.step(std::min(seconds, kLongestStep), settings_, place());
}

bool ParticleSystem::alive(WithChildren children) const {
  if (children == WithChildren::No) return simulation_.alive();
  bool any = false;
  eachBelow(object(), [&any](const ParticleSystem& s) { any |= s.simulation_.alive(); });
  return any;
}

ParticlePlace ParticleSystem::place() const {
  // Shape also takes the object's own scale; the simulation then applies it to positions alone.
  const Vec3 scale = settings_.scaling == ParticleScaling::Hierarchy ? object().worldScale() : object().localScale();
  return {object().position(), object().rotation(), scale};
}

void ParticleSystem::onEnable() {
  Renderer::onEnable();
  if (settings_.playOnStart) begin();
}

void ParticleSystem::onDisable() {
  Renderer::onDisable();
  simulation_.stop();
  simulation_.clear();
  // Being disabled is not an end, so neither Deactivate nor Destroy may follow from it.
  unfinished_ = false;
}

void ParticleSystem::onLate() {
  if (simulation_.alive()) {
    // Set here as well because particles from emit live without begin, and their end counts too.
    unfinished_ = true;
    simulation_.step(world().clock().deltaTime(), settings_, place());
  }
  // Also where it was stopped while no particle lived.
  if (unfinished_ && !simulation_.alive()) finish();
}

void ParticleSystem::begin() {
  simulation_.play(settings_);
  unfinished_ = true;
}

void ParticleSystem::finish() {
  // Cleared first, so the end action runs once for each time the effect has begun.
  unfinished_ = false;
  if (settings_.end == ParticleEnd::Deactivate) object().setActive(false);
  if (settings_.end == ParticleEnd::Destroy) object().destroy();
}

void ParticleSystem::draw(DrawContext& context) {
  if (simulation_.count() == 0) return;
  buildParticles(simulation_, settings_, place(), context.view, vertices_, indices_);
  // The matrix only moves the squares to the effect's position. Rotation and scale reach
  // buildParticles through the place and would count twice if they stood here too.
  context.list.add(vertices_, indices_, ribbonMaterial(*this), composeMatrix(object().position(), kNoRotation, Vec3(1)),
                   {sortingLayer(), sortingOrder()});
}

Bounds ParticleSystem::bounds() const { return particleBounds(simulation_, settings_, place()); }

}  // namespace engine
