#include "engine/graphics/standard_shaders.h"

#include <array>

namespace engine {
namespace {

// Each file is one raw text literal, so that the shaders are always at hand.
constexpr std::string_view kCommon =
#include "engine/graphics/shaders/common.glsl"
    ;

constexpr std::string_view kShaders[] = {
#include "engine/graphics/shaders/unlit.glsl"
    ,
#include "engine/graphics/shaders/unlit_transparent.glsl"
    ,
#include "engine/graphics/shaders/sprite.glsl"
    ,
#include "engine/graphics/shaders/toon.glsl"
    ,
#include "engine/graphics/shaders/toon_transparent.glsl"
    ,
#include "engine/graphics/shaders/particle.glsl"
    ,
#include "engine/graphics/shaders/particle_add.glsl"
    ,
#include "engine/graphics/shaders/interface.glsl"
    ,
#include "engine/graphics/shaders/interface_in_world.glsl"
    ,
#include "engine/graphics/shaders/shadow.glsl"
    ,
#include "engine/graphics/shaders/sky.glsl"
    ,
#include "engine/graphics/shaders/water.glsl"
    ,
#include "engine/graphics/shaders/copy.glsl"
    ,
#include "engine/graphics/shaders/dilate.glsl"
};

}  // namespace

std::string_view commonShaderCode() { return kCommon; }
std::span<const std::string_view> standardShaders() { return kShaders; }

}  // namespace engine
