#include "avatar/avatar_assets.h"

#include "engine/graphics/material.h"
#include "engine/render/assets.h"
#include "foundation/bundle_asset.h"

namespace client::AvatarAssets {

std::shared_ptr<engine::Mesh> FindMesh(std::string_view strName) {
  return strName.empty() ? nullptr : engine::findMesh(BundlePath("mmo/character/mesh", strName));
}

std::shared_ptr<engine::Material> FindMaterial(std::string_view strName) {
  return strName.empty() ? nullptr : engine::findMaterial(BundlePath("mmo/character/material", strName));
}

std::shared_ptr<engine::Texture> FindTexture(std::string_view strName) {
  return strName.empty() ? nullptr : engine::findTexture(BundlePath("mmo/character/texture", strName));
}

std::optional<engine::Color> FindMaterialColor(const std::string& strMaterial, const std::string& strProperty) {
  const auto material = FindMaterial(strMaterial);
  if (material == nullptr || !material->hasProperty(strProperty)) return {};
  return material->getColor(strProperty);
}

}  // namespace client::AvatarAssets
