#include "engine/graphics/material.h"
#include "engine/graphics/mesh.h"
#include "engine/graphics/texture.h"
#include "engine/render/assets.h"
#include "engine/render/material_json.h"

namespace engine {
namespace {

template <class T>
void writeName(const std::shared_ptr<T>& value, JsonWriter& writer) {
  if (value) {
    writer.value(std::string_view(value->name));
  } else {
    writer.null();
  }
}

std::string_view pathIn(Json json, const BindContext& context) {
  if (!json.isText() && !json.isNull()) context.problem("a path is expected");
  return json.asText();
}

}  // namespace

using TextureValue = ValueTraits<std::shared_ptr<Texture>>;
void TextureValue::read(std::shared_ptr<Texture>& value, Json json, const BindContext& context) {
  value = findTexture(pathIn(json, context));
}
void TextureValue::write(const std::shared_ptr<Texture>& value, JsonWriter& writer) { writeName(value, writer); }

using MaterialValue = ValueTraits<std::shared_ptr<Material>>;
void MaterialValue::read(std::shared_ptr<Material>& value, Json json, const BindContext& context) {
  value = readMaterial(json, context);
}
void MaterialValue::write(const std::shared_ptr<Material>& value, JsonWriter& writer) { writeName(value, writer); }

using MeshValue = ValueTraits<std::shared_ptr<Mesh>>;
void MeshValue::read(std::shared_ptr<Mesh>& value, Json json, const BindContext& context) {
  value = json.isObject() ? readShape(json, context) : findMesh(pathIn(json, context));
}
void MeshValue::write(const std::shared_ptr<Mesh>& value, JsonWriter& writer) { writeName(value, writer); }

using AtlasValue = ValueTraits<std::shared_ptr<SpriteAtlas>>;
void AtlasValue::read(std::shared_ptr<SpriteAtlas>& value, Json json, const BindContext& context) {
  value = findAtlas(pathIn(json, context));
}
void AtlasValue::write(const std::shared_ptr<SpriteAtlas>& value, JsonWriter& writer) { writeName(value, writer); }

void ValueTraits<Sprite>::read(Sprite& value, Json json, const BindContext& context) {
  value = findSprite(pathIn(json, context));
}
void ValueTraits<Sprite>::write(const Sprite& value, JsonWriter& writer) { writer.value(std::string_view(value.name)); }

void ValueTraits<Rect>::read(Rect& value, Json json, const BindContext& context) {
  if (!json.isArray() || json.size() != 4) return context.problem("four numbers are expected");
  value = {json[0].asFloat(), json[1].asFloat(), json[2].asFloat(), json[3].asFloat()};
}
void ValueTraits<Rect>::write(const Rect& value, JsonWriter& writer) {
  writer.beginArray().value(value.x).value(value.y).value(value.width).value(value.height).endArray();
}

}  // namespace engine
