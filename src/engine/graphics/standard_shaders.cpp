/*
 * Holds the shader sources inside the program and hands them out by name, so nothing has to be
 * read from disk at run time.
 */
#include "engine/graphics/standard_shaders.h"

namespace engine {
namespace {

// Each file is one raw text literal, so that the shaders are always at hand.
constexpr std::string_view kCommon =
#include "engine/graphics/shaders/common.glsl"
    ;

struct StandardShader {
  std::string_view name;
  std::string_view text;
};
// Each included file is a string literal that fills the second field of its entry, so the views
// handed out stay valid as long as the program runs.
constexpr StandardShader kShaders[] = {
    {
        "Unlit",
#include "engine/graphics/shaders/unlit.glsl"
    },
    {
        "UnlitTransparent",
#include "engine/graphics/shaders/unlit_transparent.glsl"
    },
    {
        "Sprite",
#include "engine/graphics/shaders/sprite.glsl"
    },
    {
        "Particle",
#include "engine/graphics/shaders/particle.glsl"
    },
    {
        "Interface",
#include "engine/graphics/shaders/interface.glsl"
    },
    {
        "InterfaceInWorld",
#include "engine/graphics/shaders/interface_in_world.glsl"
    },
    {
        "Shadow",
#include "engine/graphics/shaders/shadow.glsl"
    },
    {
        "Copy",
#include "engine/graphics/shaders/copy.glsl"
    },
};

}  // namespace

std::string_view commonShaderCode() { return kCommon; }

// Names must match exactly, capitals included.
std::string_view standardShader(std::string_view name) {
  for (const StandardShader& shader : kShaders) {
    if (shader.name == name) return shader.text;
  }
  return {};
}

}  // namespace engine
