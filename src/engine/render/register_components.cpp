/*
 * Hands the component classes of rendering to registerClasses in a single call, as template
 * arguments. The function is static and touches no member, so it needs neither a World nor a
 * living RenderSystem.
 */
#include "engine/render/camera.h"
#include "engine/render/line_renderer.h"
#include "engine/render/mesh_renderer.h"
#include "engine/render/particle_system.h"
#include "engine/render/render_settings.h"
#include "engine/render/render_system.h"
#include "engine/render/skinned_mesh_renderer.h"
#include "engine/render/sprite_renderer.h"
#include "engine/render/text_mesh.h"
#include "engine/render/trail_renderer.h"
#include "engine/scene/class_info.h"

namespace engine {

void RenderSystem::registerComponents() {
  registerClasses<Camera, Light, LineRenderer, MeshRenderer, ParticleSystem, SceneLook, SkinnedMeshRenderer,
                  SpriteRenderer, TextMesh, TrailRenderer>();
}

}  // namespace engine
