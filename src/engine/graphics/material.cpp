/*
 * Keeps a material's settings beside its shader and works out what a drawing needs from both.
 * Reads look for the material's own entry first and fall back to the shader's default or to zero;
 * writes go through change, which finds or creates the entry. keywordBits and state translate the
 * settings for one shader and pass. The global settings are simply one more Material, without a
 * shader, that the whole program shares.
 */
#include "engine/graphics/material.h"

#include <algorithm>

#include "engine/core/find.h"
#include "engine/graphics/shader.h"
#include "engine/graphics/texture.h"

namespace engine {
namespace {

constexpr int kUsualQueue = 2000;

Material& globals() {
  static Material settings;
  return settings;
}

}  // namespace

Material::Material(std::string_view shaderName) : shader_(findShader(shaderName)) {}

bool Material::setShader(std::string_view shaderName) {
  std::shared_ptr<const Shader> found = findShader(shaderName);
  if (!found) return false;
  shader_ = std::move(found);
  return true;
}

int Material::renderQueue() const {
  // A negative queue means that none was set, so 0 is a queue like any other.
  if (renderQueue_ >= 0) return renderQueue_;
  return shader_ ? shader_->renderQueue() : kUsualQueue;
}

bool Material::hasProperty(PropertyId id) const { return shader_ && shader_->property(id) != nullptr; }

const Material::Setting* Material::setting(PropertyId id) const { return findBy(settings_, id, &Setting::id); }

// The reference lasts only until another entry is added, which may move the list; the setters use
// it at once.
Material::Setting& Material::change(PropertyId id) {
  for (Setting& setting : settings_) {
    if (setting.id == id) return setting;
  }
  Setting& setting = settings_.emplace_back();
  setting.id = id;
  const ShaderProperty* property = shader_ ? shader_->property(id) : nullptr;
  // One entry holds value, texture, placing and list together. Starting from the shader's default
  // keeps getVector right when only the texture is set. The default is copied once and doesn't
  // follow a later change of shader.
  if (property != nullptr) setting.value = property->value;
  return setting;
}

Vec4 Material::getVector(PropertyId id) const {
  if (const Setting* own = setting(id)) return own->value;
  const ShaderProperty* property = shader_ ? shader_->property(id) : nullptr;
  return property != nullptr ? property->value : Vec4(0);
}

Color Material::getColor(PropertyId id) const {
  const Vec4 v = getVector(id);
  return {v.r, v.g, v.b, v.a};
}

std::shared_ptr<Texture> Material::getTexture(PropertyId id) const {
  const Setting* own = setting(id);
  return own != nullptr ? own->texture : nullptr;
}

Vec2 Material::textureOffset(PropertyId id) const {
  const Setting* own = setting(id);
  return own != nullptr ? Vec2(own->placing.z, own->placing.w) : Vec2(0);
}

void Material::setVector(PropertyId id, Vec4 value) { change(id).value = value; }
void Material::setTexture(PropertyId id, std::shared_ptr<Texture> texture) { change(id).texture = std::move(texture); }

void Material::setTextureOffset(PropertyId id, Vec2 offset) {
  Vec4& placing = change(id).placing;
  // Scale lies in x and y, offset in z and w; each setter has to carry the other half over.
  placing = {placing.x, placing.y, offset.x, offset.y};
}

void Material::setTextureScale(PropertyId id, Vec2 scale) {
  Vec4& placing = change(id).placing;
  placing = {scale.x, scale.y, placing.z, placing.w};
}

// Each number takes a Vec4 of its own, in x. The list is apart from the single value, so getFloat
// doesn't see it.
void Material::setFloats(PropertyId id, std::span<const float> values) {
  std::vector<Vec4>& list = change(id).list;
  list.clear();
  for (const float value : values) list.emplace_back(value, 0, 0, 0);
}

void Material::setVectors(PropertyId id, std::span<const Vec4> values) {
  change(id).list.assign(values.begin(), values.end());
}

PropertyId Material::mainTexture() {
  static const PropertyId id("_MainTex");
  return id;
}

PropertyId Material::mainColor() {
  static const PropertyId id("_Color");
  return id;
}

void Material::setKeyword(std::string_view keyword, bool on) {
  const auto found = std::find(keywords_.begin(), keywords_.end(), keyword);
  // A keyword is added only when missing, so there are no duplicates and erasing one entry turns
  // it off.
  if (on && found == keywords_.end()) keywords_.emplace_back(keyword);
  if (!on && found != keywords_.end()) keywords_.erase(found);
}

bool Material::keyword(std::string_view keyword) const { return contains(keywords_, keyword); }

std::uint32_t Material::keywordBits(const Shader& shader) const {
  if (keywords_.empty()) return 0;
  std::uint32_t bits = 0;
  const auto& known = shader.keywords();
  for (std::size_t i = 0; i < known.size(); ++i) {
    // Bit i stands for the shader's keyword i: with A, B and C known, and B and C on, the result
    // is 6. There is room for 32 keywords.
    if (keyword(known[i])) bits |= 1u << i;
  }
  return bits;
}

// Starts from the pass's state and overrides only what this material has set itself; shader
// defaults for these names aren't looked at. The pass must be one that the shader has.
RenderState Material::state(const Shader& shader, int pass) const {
  static const PropertyId kDepthTest("_ZTest"), kCull("_Cull"), kStencil("_StencilRef");
  RenderState state = shader.passes()[static_cast<std::size_t>(pass)].state;
  // Numbers as content has them: 0 no test, 4 less or equal; 0 both sides, 1 without fronts, 2 without backs.
  if (const Setting* own = setting(kDepthTest)) {
    const bool over = own->value.x == 0;
    // With 0 set, a pass that writes depth keeps its test and is marked inFront instead, while one
    // that doesn't write depth loses the test. Other numbers all mean less or equal.
    state.inFront = over && state.depthWrite;  // solid things would be drawn inside out without a test
    state.depthTest = over && !state.inFront ? Compare::Off : Compare::LessEqual;
  }
  if (const Setting* own = setting(kCull)) {
    state.cull = own->value.x == 0 ? Cull::Off : own->value.x == 1 ? Cull::Front : Cull::Back;
  }
  if (const Setting* own = setting(kStencil)) state.stencilRef = static_cast<std::uint16_t>(own->value.x);
  return state;
}

void setGlobalTexture(PropertyId id, std::shared_ptr<Texture> texture) { globals().setTexture(id, std::move(texture)); }
void setGlobalVector(PropertyId id, Vec4 value) { globals().setVector(id, value); }
const Material& globalSettings() { return globals(); }

}  // namespace engine
