#pragma once

#include <memory>
#include <optional>
#include <string>
#include <string_view>
#include <vector>

#include "engine/core/math.h"

namespace engine {
class Material;
class Mesh;
class Texture;
}  // namespace engine

namespace client {
struct MMOUserCustomData;
}

// The avatar's art by the names that its tables use. None where a name is empty or its file is missing.
namespace client::AvatarAssets {

inline constexpr const char* kPrefabs = "mmo/character/prefab";  // what is held, and effects of clothes
inline constexpr const char* kFish = "mmo/fish";
inline constexpr const char* kPlainUpperBody = "InnerUpper_001";
inline constexpr const char* kPlainLowerBody = "InnerLower_001";

std::shared_ptr<engine::Mesh> FindMesh(std::string_view strName);
std::shared_ptr<engine::Material> FindMaterial(std::string_view strName);
std::shared_ptr<engine::Texture> FindTexture(std::string_view strName);
std::optional<engine::Color> FindMaterialColor(const std::string& strMaterial, const std::string& strProperty);
// What an avatar with this record is made of, for those who read it before it is shown.
std::vector<std::string> GetFiles(const MMOUserCustomData& kCustomData);

}  // namespace client::AvatarAssets
