/*
 * Turns a world's cameras into pictures, one after the other, in the world's Draw phase. For each
 * camera, draw() tells the listeners, collects what is in view into list_, renders the shadow and
 * depth maps if they are wanted, draws the list and sends the result through the camera's image
 * effects. The lists, inView_ and both maps are reused from camera to camera, so a camera's
 * picture has to be finished with them before the next one is collected. Without graphics the
 * collecting and the calls to listeners still take place.
 */
#include "engine/render/render_system.h"

#include <algorithm>
#include <array>
#include <cmath>
#include <span>

#include "engine/graphics/material.h"
#include "engine/graphics/mesh.h"
#include "engine/graphics/render_target.h"
#include "engine/graphics/shapes.h"
#include "engine/graphics/window.h"
#include "engine/render/camera.h"
#include "engine/render/kept_assets.h"
#include "engine/render/registry.h"
#include "engine/render/render_settings.h"
#include "engine/render/renderer.h"
#include "engine/render/visual.h"
#include "engine/render/visual_field.h"
#include "engine/scene/scene_object.h"

namespace engine {
namespace {

// The living systems of all worlds; the static drawNow() searches them for the one that belongs to
// a camera's world.
std::vector<RenderSystem*>& systems() {
  static std::vector<RenderSystem*> list;
  return list;
}

// The components of a camera that take part in its drawing. More than these aren't told.
template <class T>
using Partners = std::array<T*, 8>;

// Components may switch themselves off while they are told, so this is a copy.
template <class T>
std::span<T* const> partners(const Camera& camera, Partners<T>& room) {
  std::size_t count = 0;
  for (const auto& component : camera.object().components()) {
    T* partner = dynamic_cast<T*>(component.get());
    if (partner && component->activeAndEnabled() && count < room.size()) room[count++] = partner;
  }
  // The span points into the caller's room, which therefore has to outlive it.
  return {room.data(), count};
}

const Mesh& skyMesh() {
  static const Mesh mesh(sphereShape(1, 24));
  return mesh;
}

float distanceTo(const Bounds& bounds, Vec3 point) {
  // Clamping gives the nearest point of the box, so the distance is 0 inside it. For a box from 0
  // to 2 on each axis, the point (5, 1, 1) is clamped to (2, 1, 1) and is 3 away.
  return glm::distance(point, glm::clamp(point, bounds.min, bounds.max));
}

}  // namespace

RenderSystem::RenderSystem(World& world) : world_(world), alive_(std::make_shared<bool>(true)) {
  systems().push_back(this);
  world.addPhase(Phase::Draw, [this, alive = std::weak_ptr(alive_)] {
    // The weak pointer expires together with alive_, and it is asked before any member is touched,
    // since `this` may be gone by then.
    if (!alive.expired()) drawAll();
  });
  // Many scenes draw no shadows.
  world.sceneOpened.add([this, alive = std::weak_ptr(alive_)] {
    if (alive.expired()) return;
    shadowMap_.release();
    depthMap_.release();
  });
}

RenderSystem::~RenderSystem() { std::erase(systems(), this); }

bool RenderSystem::drawing() { return !systems().empty(); }

void RenderSystem::drawNow(Camera& camera) {
  for (RenderSystem* system : systems()) {
    if (&system->world_ == &camera.world()) return system->draw(camera);
  }
}

void RenderSystem::drawAll() {
  // Each draw() adds to these counts, those that come through drawNow() included, so they start
  // again from zero here.
  counts_ = {};
  camerasInOrder(world_, cameras_);
  for (Camera* camera : cameras_) draw(*camera);
  sendKeptPictures();
}

void RenderSystem::draw(Camera& camera) {
  Partners<CameraListener> room;
  const auto listeners = partners(camera, room);
  // Before the list is filled: listeners may have other cameras draw.
  for (CameraListener* listener : listeners) listener->onPreCull(camera);
  for (CameraListener* listener : listeners) listener->onPreRender(camera);
  // Asked for only after both rounds of calls, so that it can take in what the listeners changed
  // about the camera.
  CameraView view = camera.view();
  collect(camera, view);
  if (graphicsReady() && (drawsScreen || view.target != nullptr)) {
    Partners<ImageEffect> effects;
    const bool changed = !partners(camera, effects).empty();
    std::shared_ptr<RenderTarget> picture;
    if (changed) {
      // The borrowed picture is only as large as the camera's part of its target, so the camera
      // fills it whole; runEffects() puts the result where the camera's viewport lies.
      const Vec2 size = camera.pixelSize();
      picture = takeTarget(static_cast<int>(std::lround(size.x)), static_cast<int>(std::lround(size.y)));
      view.target = picture.get();
      view.viewport = {0, 0, 1, 1};
    }
    Lighting light = lighting();
    const bool fine = renderSettings().quality() == 0;
    // Both passes below fill inView_ anew. That does no harm, as collect() has already turned its
    // entries into list_.
    if (camera.isMain() && renderSettings().shadowReach > 0 && fine) drawShadows(camera, light);
    if (camera.keepsDepth && !camera.orthographic && fine) {
      drawDepth(camera, view, depthMap_);
      light.depth = &depthMap_;
    }
    list_.draw(view, light);
    // Only the list of the picture itself is counted, not what the shadow and depth passes draw.
    counts_.calls += list_.counts().calls;
    counts_.items += list_.counts().items;
    counts_.triangles += list_.counts().triangles;
    if (changed) runEffects(camera, std::move(picture));
  }
  for (CameraListener* listener : listeners) listener->onPostRender(camera);
}

void RenderSystem::collect(Camera& camera, const CameraView& view) {
  list_.clear();
  const Frustum frustum(view.projection * view.view);
  // A bent world shows things elsewhere than they stand.
  const bool bent = renderSettings().lighting.bend != Vec4(0);
  const Vec3 eye = view.position();
  DrawContext context{list_, view, camera};
  const std::int64_t frame = world_.clock().frame();
  const auto shown = [&](const Visual& visual) {
    return &visual.world() == &world_ && camera.shows(visual.object().layer());
  };
  VisualField::instance().find(bent ? nullptr : &frustum, shown, inView_);
  for (const auto& [bounds, placed] : inView_) {
    Visual& visual = *placed->visual;
    // A farthest of 0 means no limit. The distance goes to the nearest point of the bounds, so a
    // large thing stays until its closest side is too far away.
    if (visual.farthest > 0 && distanceTo(bounds, eye) > visual.farthest) continue;
    // Marked after the test for distance, so that what was left out doesn't count as seen.
    visual.seenInFrame_ = frame;
    visual.draw(context);
  }
  if (camera.clear == ClearMode::Sky) addSky();
}

void RenderSystem::addSky() {
  static Material plainSky;
  // The material is static, so this is tried again with each sky until it has a shader.
  if (!plainSky.shader()) plainSky.setShader("Sky");  // which comes with the content
  const Material* own = renderSettings().skybox.get();
  list_.add(skyMesh(), 0, own != nullptr ? *own : plainSky, Mat4(1));
}

// The sun sees a square of the world ahead of the camera.
void RenderSystem::drawShadows(Camera& camera, Lighting& light) {
  const float reach = renderSettings().shadowReach;
  const Quat turn = lookRotation(light.sunDirection);
  // With a reach of 22 the square is 44 wide and its middle lies 16.5 ahead of the camera, so most
  // of it is spent on what is in front.
  const Vec3 ahead = camera.object().position() + camera.object().forward() * (reach * 0.75f);
  // The square moves by whole points of the map, or the shadows' edges would crawl.
  const float point = 2 * reach / static_cast<float>(shadowMap_.size());
  // Turns the place into the sun's own axes, rounds it there to whole points and turns it back.
  // With points 0.04 wide, 1.03 along an axis is 25.75 points, becomes 26 and so 1.04.
  const Vec3 middle = turn * (glm::round(glm::conjugate(turn) * ahead / point) * point);
  const float depth = reach * 3;
  CameraView sun;
  // The sun's eye stands back from the middle by depth, and the range is twice that, so the middle
  // lies halfway: with a reach of 22, things up to 66 towards the sun still get into the map.
  sun.view = viewMatrix(middle - turn * kForward * depth, turn);
  sun.projection = orthographic(reach, 1, 0, depth * 2);

  drawDepth(camera, sun, shadowMap_);
  light.shadow = &shadowMap_;
  light.toShadow = sun.projection * sun.view;
}

// What the camera shows, seen from there.
void RenderSystem::drawDepth(Camera& camera, const CameraView& view, ShadowMap& map) {
  depthList_.clear();
  const Frustum frustum(view.projection * view.view);
  DrawContext context{depthList_, view, camera};
  const auto thrown = [&](const Visual& visual) {
    if (&visual.world() != &world_ || !camera.shows(visual.object().layer())) return false;
    const auto* renderer = dynamic_cast<const Renderer*>(&visual);
    // Whether something casts a shadow matters only for the shadow map; the map of distances takes
    // in meshes that cast none, too.
    if (renderer == nullptr || (map.use() == ShadowMap::Use::Shadows && !renderer->castsShadow())) return false;
    return renderer->kind() == RendererKind::Mesh || renderer->kind() == RendererKind::Skinned;
  };
  VisualField::instance().find(&frustum, thrown, inView_);
  // Doesn't touch seenInFrame_: what merely throws its shadow into the picture isn't in view
  // itself.
  for (const VisualField::Entry& entry : inView_) entry.placed->visual->draw(context);
  depthList_.drawDepth(map, view);
}

Lighting RenderSystem::lighting() const {
  // A copy, since the time and sun of this world must not get into the settings that all worlds
  // share.
  Lighting result = renderSettings().lighting;
  result.time = world_.clock().time();
  if (const Light* sun = Light::first(world_)) {
    const Color& c = sun->color();
    const float strength = sun->intensity();
    result.sunDirection = sun->object().forward();
    result.sunColor = {c.r * strength, c.g * strength, c.b * strength, 1};
  }
  return result;
}

// Passes the picture from effect to effect through borrowed targets. With two effects and a full
// viewport, the first draws into a second target and the last straight into the camera's own. With
// a viewport half as wide, both draw into borrowed targets and copyInto() places the result.
void RenderSystem::runEffects(Camera& camera, std::shared_ptr<RenderTarget> picture) {
  Partners<ImageEffect> room;
  const auto effects = partners(camera, room);
  for (std::size_t i = 0; i < effects.size(); ++i) {
    // Only a camera that fills its target can hand it to the last effect.
    const bool last = i + 1 == effects.size() && camera.viewport.width >= 1 && camera.viewport.height >= 1;
    if (last) {
      effects[i]->onImage(*picture, camera.target.get());
      giveBack(std::move(picture));
      return;
    }
    std::shared_ptr<RenderTarget> next = takeTarget(picture->width(), picture->height());
    effects[i]->onImage(*picture, next.get());
    // The picture just read goes back only after the effect is done with it, and the new one
    // becomes the input of the next.
    giveBack(std::exchange(picture, std::move(next)));
  }
  copyInto(*picture, camera.target.get(), camera.viewport);
  giveBack(std::move(picture));
}

}  // namespace engine
