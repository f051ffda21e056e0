#pragma once

#include <functional>
#include <memory>
#include <optional>
#include <string>
#include <string_view>

#include "engine/graphics/sprite.h"
#include "engine/scene/value_type.h"

namespace engine {

class Material;
class Mesh;
class Texture;
struct Clip;
struct Model;

// Pictures, materials, meshes and models by the path of their file, each read once and shared by all
// who ask for it. What is missing is none, with one log line.
//
//   texture   "pictures/grass.png"; ".png" may be left out. "pictures/grass.png.json" beside it may describe it:
//             {"wrap": "Repeat", "filter": "Point"}; see picture_description.h
//   material  "materials/grass.json", or in a scene file the material itself:
//             {"shader": "Toon", "_Color": "#88cc66", "_MainTex": "pictures/grass", "queue": 3000, "keywords":
//             ["WAVES"]}
//   shader    "Toon" for "shaders/Toon.glsl"; its form is described in shader.h
//   mesh      "models/tree.glb#Crown", or a shape: {"shape": "box", "size": [1, 2, 1], "round": 0.1}
//   sprite    "atlases/village.json#coin", or a whole picture
//   atlas     "atlases/village.json": {"sprites": [{"name": "coin", "picture": "icons/coin.png",
//             "border": [8, 8, 8, 8]}]}; with "pages": ["icons.png"], a sprite may be a part of one of them instead:
//             {"name": "coin", "page": 0, "at": [x, y, width, height]}, in pixels from the upper left corner
std::shared_ptr<Texture> findTexture(std::string_view path);
std::shared_ptr<Material> findMaterial(std::string_view path);
std::shared_ptr<Mesh> findMesh(std::string_view path);
std::shared_ptr<SpriteAtlas> findAtlas(std::string_view path);
Sprite findSprite(std::string_view path);
std::shared_ptr<const Model> findModel(std::string_view path);

// Gives the bytes of a file, or nothing.
using AssetSource = std::function<std::optional<std::string>(const std::string& path)>;
// Gives what reads a file on any thread, or nothing.
using AssetFinder = std::function<std::function<std::optional<std::string>()>(const std::string& path)>;
// Workers read files, too. Where only the main thread knows what there is, it is asked second.
void setAssetSource(AssetSource files, AssetFinder ofMainThread = {});
void dropUnusedAssets();
void forgetMissingAssets();  // so that they are looked for again
void dropAllAssets();        // things that still use them keep them

template <>
struct ValueTraits<std::shared_ptr<Texture>> {
  static constexpr ValueKind kind = ValueKind::Other;
  static void read(std::shared_ptr<Texture>& value, Json json, const BindContext& context);
  static void write(const std::shared_ptr<Texture>& value, JsonWriter& writer);
};

template <>
struct ValueTraits<std::shared_ptr<Material>> {
  static constexpr ValueKind kind = ValueKind::Other;
  static void read(std::shared_ptr<Material>& value, Json json, const BindContext& context);
  static void write(const std::shared_ptr<Material>& value, JsonWriter& writer);
};

template <>
struct ValueTraits<std::shared_ptr<Mesh>> {
  static constexpr ValueKind kind = ValueKind::Other;
  static void read(std::shared_ptr<Mesh>& value, Json json, const BindContext& context);
  static void write(const std::shared_ptr<Mesh>& value, JsonWriter& writer);
};

template <>
struct ValueTraits<std::shared_ptr<SpriteAtlas>> {
  static constexpr ValueKind kind = ValueKind::Other;
  static void read(std::shared_ptr<SpriteAtlas>& value, Json json, const BindContext& context);
  static void write(const std::shared_ptr<SpriteAtlas>& value, JsonWriter& writer);
};

// x, y, width, height
template <>
struct ValueTraits<Rect> {
  static constexpr ValueKind kind = ValueKind::Other;
  static void read(Rect& value, Json json, const BindContext& context);
  static void write(const Rect& value, JsonWriter& writer);
};

template <>
struct ValueTraits<Sprite> {
  static constexpr ValueKind kind = ValueKind::Other;
  static void read(Sprite& value, Json json, const BindContext& context);
  static void write(const Sprite& value, JsonWriter& writer);
};

}  // namespace engine
