/*
 * Turns the names used in the avatar's tables into bundle paths and looks up the mesh, material or
 * texture there. GetFiles builds the same paths for a whole record without loading anything
 * itself.
 */
#include "avatar/avatar_assets.h"

#include "engine/graphics/material.h"
#include "engine/render/assets.h"
#include "foundation/bundle_asset.h"
#include "records/mmo_resource_table_manager.h"
#include "records/mmo_user_custom_data.h"
#include "tables/game_table_data_util.h"

namespace client::AvatarAssets {
namespace {

constexpr const char* kMeshes = "mmo/character/mesh";
constexpr const char* kMaterials = "mmo/character/material";
constexpr const char* kTextures = "mmo/character/texture";

}  // namespace

std::shared_ptr<engine::Mesh> FindMesh(std::string_view strName) {
  return strName.empty() ? nullptr : engine::findMesh(BundlePath(kMeshes, strName));
}

std::shared_ptr<engine::Material> FindMaterial(std::string_view strName) {
  return strName.empty() ? nullptr : engine::findMaterial(BundlePath(kMaterials, strName));
}

std::shared_ptr<engine::Texture> FindTexture(std::string_view strName) {
  return strName.empty() ? nullptr : engine::findTexture(BundlePath(kTextures, strName));
}

std::optional<engine::Color> FindMaterialColor(const std::string& strMaterial, const std::string& strProperty) {
  const auto material = FindMaterial(strMaterial);
  // An empty result lets the caller tell a missing material or property from a real colour.
  if (material == nullptr || !material->hasProperty(strProperty)) return {};
  return material->getColor(strProperty);
}

std::vector<std::string> GetFiles(const MMOUserCustomData& kCustomData) {
  std::vector<std::string> files;
  const auto add = [&files](const char* strBundle, std::string_view strName) {
    if (!strName.empty()) files.push_back(BundlePath(strBundle, strName));
  };
  // The head, the face and the plain body are listed for every record, whatever it wears.
  add(kMeshes, "Head");
  for (const char* material : {"Face", "Face_Element", kPlainUpperBody, kPlainLowerBody}) add(kMaterials, material);
  for (const MMOUserClothData& worn : kCustomData.clothData) {
    const Data_Fashion* fashion = nullptr;
    // It takes two lookups to get from a worn item to its files: the ID gives the fashion row,
    // whose Resource gives the cloth row. An item that fails at either is left out, and the rest
    // are still listed.
    if (worn.fashionID <= 0 || !GameTableDataUtil::Get_Data_Fashion(worn.fashionID, fashion)) continue;
    const MMOClothData* cloth = MMOResourceTableManager::Instance().FindClothData(fashion->Resource);
    if (cloth == nullptr) continue;
    add(kMeshes, cloth->meshPath);
    add(kMaterials, cloth->materialPath);
    add(kTextures, cloth->texturePath);
  }
  // Paths are not compared, so items that share a file list it more than once.
  return files;
}

}  // namespace client::AvatarAssets
