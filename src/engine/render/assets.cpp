#include "engine/render/assets.h"

#include <map>

#include "engine/animation/clip.h"
#include "engine/core/log.h"
#include "engine/core/text.h"
#include "engine/graphics/image.h"
#include "engine/graphics/material.h"
#include "engine/graphics/mesh.h"
#include "engine/graphics/texture.h"
#include "engine/render/material_json.h"
#include "engine/render/model.h"

namespace engine {
namespace {

AssetSource& source() {
  static AssetSource instance;
  return instance;
}

// One kind of asset by path; what couldn't be had is remembered as none.
template <class T>
struct Shelf {
  std::map<std::string, std::shared_ptr<T>, std::less<>> assets;

  template <class Load>
  std::shared_ptr<T> find(std::string_view path, Load load) {
    if (path.empty()) return nullptr;
    const auto known = assets.find(path);
    if (known != assets.end()) return known->second;
    std::shared_ptr<T> asset = load(std::string(path));
    assets.emplace(path, asset);
    return asset;
  }
};

struct Shelves {
  Shelf<Texture> textures;
  Shelf<Material> materials;
  Shelf<SpriteAtlas> atlases;
  Shelf<const Model> models;

  template <class Visit>
  void each(Visit visit) {
    visit(textures.assets);
    visit(materials.assets);
    visit(atlases.assets);
    visit(models.assets);
  }
};

Shelves& shelves() {
  static Shelves instance;
  return instance;
}

std::optional<std::string> bytesOf(const std::string& path) {
  std::optional<std::string> bytes = source() ? source()(path) : std::nullopt;
  if (!bytes) logWarning("missing: " + path);
  return bytes;
}

std::string withEnding(std::string path, std::string_view ending) {
  const std::size_t name = path.rfind('/') == std::string::npos ? 0 : path.rfind('/');
  return path.find('.', name) == std::string::npos ? path.append(ending) : path;
}

Image loadImage(const std::string& path) {
  const std::string file = withEnding(path, ".png");
  const std::optional<std::string> bytes = bytesOf(file);
  if (!bytes) return {};
  DecodedImage decoded = decodeImage(*bytes);
  if (!decoded) logWarning(file + ": " + decoded.error);
  return std::move(decoded.image);
}

std::shared_ptr<Texture> loadTexture(const std::string& path) {
  Image image = loadImage(path);
  if (image.empty()) return nullptr;
  auto texture = std::make_shared<Texture>(std::move(image), TextureFilter::Mipmaps, TextureWrap::Repeat);
  texture->name = path;
  return texture;
}

bool parseFile(const std::string& file, JsonDocument& json) {
  const std::optional<std::string> bytes = bytesOf(file);
  if (!bytes) return false;
  if (json.parse(*bytes)) return true;
  logWarning(file + ": " + json.error());
  return false;
}

std::shared_ptr<Material> loadMaterial(const std::string& path) {
  const std::string file = withEnding(path, ".json");
  JsonDocument json;
  if (!parseFile(file, json)) return nullptr;
  BindContext context;
  context.place = file;
  std::shared_ptr<Material> material = readMaterial(json.root(), context);
  if (material && material->name.empty()) material->name = path;
  return material;
}

std::shared_ptr<SpriteAtlas> loadAtlas(const std::string& path) {
  const std::string file = withEnding(path, ".json");
  JsonDocument json;
  if (!parseFile(file, json)) return nullptr;
  auto atlas = std::make_shared<SpriteAtlas>();
  atlas->name = path;
  atlas->setMaterial(std::make_shared<Material>("Interface"));
  const Json sprites = json.root()["sprites"];
  for (std::size_t i = 0; i < sprites.size(); ++i) {
    const Json border = sprites[i]["border"];
    Image image = loadImage(std::string(sprites[i]["picture"].asText()));
    if (image.empty()) continue;
    atlas->add(sprites[i]["name"].asText(), std::move(image),
               {border[0].asFloat(), border[1].asFloat(), border[2].asFloat(), border[3].asFloat()});
  }
  return atlas;
}

std::shared_ptr<const Model> loadModel(const std::string& path) {
  const std::string file = withEnding(path, ".glb");
  const std::optional<std::string> bytes = bytesOf(file);
  if (!bytes) return nullptr;
  const std::string folder = file.substr(0, file.rfind('/') + 1);
  auto model = std::make_shared<Model>();
  const std::string fault = readModel(
      *bytes, [&folder](const std::string& name) { return bytesOf(folder + name); }, *model);
  if (fault.empty()) return model;
  logWarning(file + ": " + fault);
  return nullptr;
}

// "file#part"
std::pair<std::string_view, std::string_view> splitPart(std::string_view path) {
  const std::size_t mark = path.find('#');
  if (mark == std::string_view::npos) return {path, {}};
  return {path.substr(0, mark), path.substr(mark + 1)};
}

// An empty name means the first one.
template <class T>
std::shared_ptr<T> partNamed(const std::vector<std::shared_ptr<T>>& parts, std::string_view name,
                             std::string_view path) {
  for (const auto& part : parts) {
    if (name.empty() || part->name == name) return part;
  }
  logWarning("missing: " + std::string(path));
  return nullptr;
}

}  // namespace

void setAssetSource(AssetSource newSource) { source() = std::move(newSource); }

std::shared_ptr<Texture> findTexture(std::string_view path) { return shelves().textures.find(path, loadTexture); }
std::shared_ptr<Material> findMaterial(std::string_view path) { return shelves().materials.find(path, loadMaterial); }
std::shared_ptr<SpriteAtlas> findAtlas(std::string_view path) { return shelves().atlases.find(path, loadAtlas); }
std::shared_ptr<const Model> findModel(std::string_view path) { return shelves().models.find(path, loadModel); }

std::shared_ptr<Mesh> findMesh(std::string_view path) {
  const auto [file, part] = splitPart(path);
  const std::shared_ptr<const Model> model = findModel(file);
  return model ? partNamed(model->meshes, part, path) : nullptr;
}

std::shared_ptr<const Clip> findModelClip(std::string_view path) {
  const auto [file, part] = splitPart(path);
  const std::shared_ptr<const Model> model = findModel(file);
  return model ? partNamed(model->clips, part, path) : nullptr;
}

Sprite findSprite(std::string_view path) {
  const auto [file, part] = splitPart(path);
  if (part.empty()) {
    const std::shared_ptr<Texture> picture = findTexture(file);
    if (picture) picture->setWrap(TextureWrap::Clamp);  // or a scaled picture shows its lower edge at its upper one
    return wholeTexture(picture);
  }
  const std::shared_ptr<SpriteAtlas> atlas = findAtlas(file);
  const Sprite* sprite = atlas ? atlas->find(part) : nullptr;
  return sprite != nullptr ? *sprite : Sprite();
}

void dropUnusedAssets() {
  shelves().each(
      [](auto& assets) { std::erase_if(assets, [](const auto& entry) { return entry.second.use_count() <= 1; }); });
}

void forgetMissingAssets() {
  shelves().each(
      [](auto& assets) { std::erase_if(assets, [](const auto& entry) { return entry.second == nullptr; }); });
}

void dropAllAssets() {
  shelves().each([](auto& assets) { assets.clear(); });
}

}  // namespace engine
