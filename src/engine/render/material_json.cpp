/*
 * Makes materials and simple meshes from JSON. A material is either found by name or built from an
 * object: its shader is set first, then each remaining key is read, and the shader's own
 * properties decide whether a value means a texture or something else. Faults go to the context
 * and don't stop the reading of a material, while an unknown shape gives no mesh.
 */
#include "engine/render/material_json.h"

#include <algorithm>
#include <string>

#include "engine/core/text.h"
#include "engine/graphics/material.h"
#include "engine/graphics/mesh.h"
#include "engine/graphics/shader.h"
#include "engine/graphics/shapes.h"
#include "engine/render/assets.h"

namespace engine {
namespace {

void readProperty(Material& material, std::string_view name, Json json, const BindContext& context) {
  const PropertyId id(name);
  // Without a shader, or with a name it doesn't declare, the property is null: text is then read
  // as a color and an array as a plain vector.
  const ShaderProperty* property = material.shader() ? material.shader()->property(id) : nullptr;
  const bool texture = property != nullptr && property->type == PropertyType::Texture;
  if (json.isText() && texture) {
    material.setTexture(id, findTexture(json.asText()));
  } else if (json.isText()) {
    material.setColor(id, parseColor(json.asText()));
  } else if (json.isArray() && texture) {
    // Scale and offset of the texture.
    material.setTextureScale(id, {json[0].asFloat(), json[1].asFloat()});
    // For a texture, [2, 2, 0.5, 0] repeats the picture twice each way and moves it by 0.5 along
    // the first axis.
    material.setTextureOffset(id, {json[2].asFloat(), json[3].asFloat()});
  } else if (json.isArray()) {
    material.setVector(id, {json[0].asFloat(), json[1].asFloat(), json[2].asFloat(), json[3].asFloat()});
  } else if (json.isNumber()) {
    material.setFloat(id, json.asFloat());
  } else {
    context.problem("the material's \"" + std::string(name) + "\" isn't understood");
  }
}

float numberOr(Json json, float fallback) { return json.isNumber() ? json.asFloat() : fallback; }

MeshData shapeNamed(std::string_view shape, Json json) {
  const Json size = json["size"];
  // A single number counts for all three axes: "size": 2 gives (2, 2, 2). Without a size each side
  // is 1.
  const Vec3 extent = size.isNumber()  ? Vec3(size.asFloat())
                      : size.isArray() ? Vec3(size[0].asFloat(), size[1].asFloat(), size[2].asFloat())
                                       : Vec3(1);
  // The height falls back on the size but the radius doesn't: a capsule with only "size": 2 is 2
  // high and still has radius 0.5.
  const float radius = numberOr(json["radius"], 0.5f), height = numberOr(json["height"], extent.y);
  // A value of 2 becomes 3 and 500 becomes 128, which bounds the number of vertices.
  const int parts = std::clamp(static_cast<int>(numberOr(json["parts"], 16)), 3, 128);
  if (shape == "box") return boxShape(extent, json["round"].asFloat());
  if (shape == "sphere") return sphereShape(radius, parts);
  if (shape == "capsule") return capsuleShape(radius, height, parts);
  if (shape == "cylinder") return coneShape(radius, radius, height, parts);
  if (shape == "cone") return coneShape(radius, json["top"].asFloat(), height, parts);
  // The common default of 16 isn't used for a plane: without "parts" it has just 1.
  if (shape == "plane") return planeShape({extent.x, extent.z}, json["parts"].isNumber() ? parts : 1);
  if (shape == "quad") return quadShape({extent.x, extent.y});
  // Empty data tells readShape that the name is unknown.
  return {};
}

}  // namespace

std::shared_ptr<Material> readMaterial(Json json, const BindContext& context) {
  // Text refers to a material by name, so what comes back may be shared with others.
  if (json.isText()) return findMaterial(json.asText());
  if (!json.isObject()) {
    // Null quietly means no material; only other kinds of value are reported.
    if (!json.isNull()) context.problem("a material is expected");
    return nullptr;
  }
  const std::string_view shader = json["shader"].asText();
  auto material = std::make_shared<Material>();
  // Must come before the loop, as readProperty asks the shader for the type of each property,
  // wherever "shader" stands among the keys.
  if (!material->setShader(shader)) context.problem("there is no shader \"" + std::string(shader) + "\"");
  for (std::size_t i = 0; i < json.size(); ++i) {
    const std::string_view key = json.key(i);
    const Json value = json.member(i);
    if (key == "name") {
      material->name = value.asText();
    } else if (key == "queue") {
      material->setRenderQueue(value.asInt());
    } else if (key == "keywords") {
      for (std::size_t k = 0; k < value.size(); ++k) material->setKeyword(value[k].asText(), true);
    } else if (key != "shader") {
      // Any key not handled above is taken for a property's name.
      readProperty(*material, key, value, context);
    }
  }
  return material;
}

std::shared_ptr<Mesh> readShape(Json json, const BindContext& context) {
  const std::string_view shape = json["shape"].asText();
  MeshData data = shapeNamed(shape, json);
  if (data.positions.empty()) {
    context.problem("there is no shape \"" + std::string(shape) + "\"");
    return nullptr;
  }
  auto mesh = std::make_shared<Mesh>(std::move(data));
  mesh->name = shape;
  return mesh;
}

}  // namespace engine
