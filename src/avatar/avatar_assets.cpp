#include "avatar/avatar_assets.h"

#include <string>

#include "engine/graphics/shader.h"
#include "engine/render/assets.h"
#include "foundation/bundle_asset.h"

namespace client::AvatarAssets {
namespace {

constexpr std::string_view kPainted =
#include "avatar/shaders/painted.glsl"
    ;
constexpr std::string_view kShaders[] = {
#include "avatar/shaders/part.glsl"
    ,
#include "avatar/shaders/combined.glsl"
};

}  // namespace

std::shared_ptr<engine::Mesh> FindMesh(std::string_view strName) {
  return strName.empty() ? nullptr : engine::findMesh(BundlePath("mmo/character/mesh", strName));
}

std::shared_ptr<engine::Material> FindMaterial(std::string_view strName) {
  return strName.empty() ? nullptr : engine::findMaterial(BundlePath("mmo/character/material", strName));
}

std::shared_ptr<engine::Texture> FindTexture(std::string_view strName) {
  return strName.empty() ? nullptr : engine::findTexture(BundlePath("mmo/character/texture", strName));
}

void AddShaders() {
  for (const std::string_view shader : kShaders) {
    std::string text(shader);
    const std::string start = "@fragment\n";
    text.insert(text.find(start) + start.size(), kPainted);
    engine::addShader(text);
  }
}

}  // namespace client::AvatarAssets
