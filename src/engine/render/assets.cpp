#include "engine/render/assets.h"

#include <map>
#include <memory>
#include <vector>

#include "engine/animation/clip.h"
#include "engine/core/log.h"
#include "engine/core/text.h"
#include "engine/graphics/image.h"
#include "engine/graphics/material.h"
#include "engine/graphics/mesh.h"
#include "engine/graphics/shader.h"
#include "engine/graphics/texture.h"
#include "engine/render/kept_assets.h"
#include "engine/render/material_json.h"
#include "engine/scene/description.h"

namespace engine {
namespace {

AssetFiles& source() {
  static AssetFiles instance;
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

  // Each kind before those that it is made of.
  template <class Visit>
  void each(Visit visit) {
    visit(models.assets);
    visit(atlases.assets);
    visit(materials.assets);
    visit(textures.assets);
  }
};

Shelves& shelves() {
  static Shelves instance;
  return instance;
}

std::vector<std::weak_ptr<Texture>>& waitingForDevice() {
  static std::vector<std::weak_ptr<Texture>> instance;
  return instance;
}

std::optional<std::string> bytesOf(const std::string& path) {
  std::optional<std::string> bytes = source().read(path);
  if (!bytes) logWarning("missing: " + path);
  return bytes;
}

std::string withEnding(std::string path, std::string_view ending) {
  const std::size_t name = path.rfind('/') == std::string::npos ? 0 : path.rfind('/');
  return path.find('.', name) == std::string::npos ? path.append(ending) : path;
}

// Templates ask for it with the ending, clips without.
std::string modelFile(std::string_view path) {
  return path.empty() ? std::string() : withEnding(std::string(path), ".glb");
}

Image loadImage(const std::string& path) {
  const std::string file = withEnding(path, ".png");
  const std::optional<std::string> bytes = bytesOf(file);
  if (!bytes) return {};
  DecodedImage decoded = decodeImage(*bytes);
  if (!decoded) logWarning(file + ": " + decoded.error);
  return std::move(decoded.image);
}

std::shared_ptr<Texture> textureFrom(const std::string& path, PictureDraft picture) {
  auto texture =
      std::make_shared<Texture>(std::move(picture.image), picture.description.filter, picture.description.wrap);
  texture->name = path;
  return texture;
}

std::shared_ptr<Texture> loadTexture(const std::string& path) {
  const std::string file = withEnding(path, ".png");
  const std::optional<std::string> bytes = bytesOf(file);
  if (!bytes) return nullptr;
  PictureDraft picture = readPicture(file, *bytes, [](const std::string& beside) { return source().read(beside); });
  if (picture.fault.empty()) return textureFrom(path, std::move(picture));
  logWarning(file + ": " + picture.fault);
  return nullptr;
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

// A sprite that already stands on a page with others.
Sprite spriteOn(std::shared_ptr<Texture> page, Json at) {
  Sprite sprite = wholeTexture(std::move(page));
  const Vec2 scale = 1.0f / glm::max(sprite.size, Vec2(1));
  const float height = sprite.size.y;
  sprite.size = {at[2].asFloat(), at[3].asFloat()};
  sprite.uv = {at[0].asFloat() * scale.x, (height - at[1].asFloat() - sprite.size.y) * scale.y, sprite.size.x * scale.x,
               sprite.size.y * scale.y};
  return sprite;
}

std::shared_ptr<SpriteAtlas> loadAtlas(const std::string& path) {
  const std::string file = withEnding(path, ".json");
  JsonDocument json;
  if (!parseFile(file, json)) return nullptr;
  auto atlas = std::make_shared<SpriteAtlas>();
  atlas->name = path;
  atlas->setMaterial(std::make_shared<Material>("Interface"));
  const Json sprites = json.root()["sprites"], pages = json.root()["pages"];
  for (std::size_t i = 0; i < sprites.size(); ++i) {
    const Json entry = sprites[i], border = entry["border"];
    const Vec4 edges(border[0].asFloat(), border[1].asFloat(), border[2].asFloat(), border[3].asFloat());
    if (entry["at"].exists()) {
      Sprite sprite = spriteOn(findTexture(pages[entry["page"].asInt()].asText()), entry["at"]);
      sprite.name = entry["name"].asText();
      sprite.border = edges;
      if (sprite) atlas->add(std::move(sprite));
    } else if (Image image = loadImage(std::string(entry["picture"].asText())); !image.empty()) {
      atlas->add(entry["name"].asText(), std::move(image), edges);
    }
  }
  return atlas;
}

std::shared_ptr<const Model> loadModel(const std::string& file) {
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

void setAssetSource(AssetSource files, AssetFinder ofMainThread) {
  source() = {std::move(files), std::move(ofMainThread)};
  setShaderSource([](const std::string& file) { return source().read("shaders/" + file); });
}

const AssetFiles& assetFiles() { return source(); }

std::optional<std::string> AssetFiles::read(const std::string& path) const {
  std::optional<std::string> bytes = ofAnyThread ? ofAnyThread(path) : std::nullopt;
  if (bytes || !ofMainThread) return bytes;
  const auto more = ofMainThread(path);
  return more ? more() : std::nullopt;
}

PictureDraft readPicture(const std::string& file, const std::string& bytes, const AssetSource& files) {
  DecodedImage decoded = decodeImage(bytes);
  PictureDraft picture{std::move(decoded.image), {}, std::move(decoded.error), {}};
  const std::string beside = file + ".json";
  const std::optional<std::string> text = picture.fault.empty() && files ? files(beside) : std::nullopt;
  JsonDocument json;
  if (text && !json.parse(*text)) logWarning(beside + ": " + json.error());
  if (json.root().exists()) readJson(picture.description, json.root(), beside);
  return picture;
}

void PictureDraft::makeSmaller() {
  constexpr std::size_t kLarge = 1 << 20;
  if (image.pixels.size() < kLarge || description.filter != TextureFilter::Mipmaps) return;
  for (const Image* last = &image; last->width > 1 || last->height > 1; last = &smaller.back()) {
    smaller.push_back(last->halved());
  }
}

std::shared_ptr<const void> keepPicture(const std::string& path, PictureDraft picture) {
  std::shared_ptr<Texture>& kept = shelves().textures.assets[path];
  if (kept) return kept;
  std::vector<Image> smaller = std::move(picture.smaller);
  kept = textureFrom(path, std::move(picture));
  if (!smaller.empty()) {
    kept->setSmaller(std::move(smaller));
    waitingForDevice().push_back(kept);
  }
  return kept;
}

void sendKeptPictures() {
  int pixels = 1 << 18;
  std::vector<std::weak_ptr<Texture>>& waiting = waitingForDevice();
  while (!waiting.empty()) {
    const std::shared_ptr<Texture> texture = waiting.back().lock();
    if (texture && !texture->send(pixels)) return;
    waiting.pop_back();
  }
}

std::shared_ptr<const void> keepModel(const std::string& path, ModelDraft draft) {
  std::shared_ptr<const Model>& kept = shelves().models.assets[modelFile(path)];
  if (!kept) kept = std::make_shared<const Model>(finishModel(std::move(draft)));
  return kept;
}

std::shared_ptr<const void> keptAsset(const std::string& path) {
  if (const auto texture = shelves().textures.assets.find(path); texture != shelves().textures.assets.end()) {
    return texture->second;
  }
  const auto model = shelves().models.assets.find(path);
  return model != shelves().models.assets.end() ? model->second : nullptr;
}

std::shared_ptr<Texture> findTexture(std::string_view path) { return shelves().textures.find(path, loadTexture); }
std::shared_ptr<Material> findMaterial(std::string_view path) { return shelves().materials.find(path, loadMaterial); }
std::shared_ptr<SpriteAtlas> findAtlas(std::string_view path) { return shelves().atlases.find(path, loadAtlas); }
std::shared_ptr<const Model> findModel(std::string_view path) {
  return shelves().models.find(modelFile(path), loadModel);
}

std::shared_ptr<Mesh> findMesh(std::string_view path) {
  const auto [file, part] = splitPart(path);
  const std::shared_ptr<const Model> model = findModel(file);
  return model ? partNamed(model->meshes, part, path) : nullptr;
}

Sprite findSprite(std::string_view path) {
  const auto [file, part] = splitPart(path);
  if (part.empty()) return wholeTexture(findTexture(file));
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
  forgetMissingShaders();
}

void dropAllAssets() {
  shelves().each([](auto& assets) { assets.clear(); });
}

}  // namespace engine
