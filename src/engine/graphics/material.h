#pragma once

#include <cstdint>
#include <memory>
#include <span>
#include <string>
#include <string_view>
#include <vector>

#include "engine/core/math.h"
#include "engine/graphics/property_id.h"
#include "engine/graphics/render_state.h"

namespace engine {

class Shader;
class Texture;

// How a surface looks: a shader and its settings. Plain state; a copy is independent.
// Settings that the shader doesn't know are kept for the next shader.
class Material {
 public:
  Material() = default;
  explicit Material(std::string_view shaderName);  // an unknown shader draws nothing
  explicit Material(std::shared_ptr<const Shader> shader) : shader_(std::move(shader)) {}

  std::string name;

  const std::shared_ptr<const Shader>& shader() const { return shader_; }
  void setShader(std::shared_ptr<const Shader> shader) { shader_ = std::move(shader); }
  bool setShader(std::string_view shaderName);  // an unknown name changes nothing

  int renderQueue() const;  // the shader's unless set
  void setRenderQueue(int queue) { renderQueue_ = queue; }

  bool hasProperty(PropertyId id) const;  // the shader knows it

  // What was never set reads as the shader's default, else as zero or none.
  float getFloat(PropertyId id) const { return getVector(id).x; }
  Vec4 getVector(PropertyId id) const;
  Color getColor(PropertyId id) const;
  std::shared_ptr<Texture> getTexture(PropertyId id) const;
  Vec2 textureOffset(PropertyId id = mainTexture()) const;

  void setFloat(PropertyId id, float value) { setVector(id, Vec4(value, 0, 0, 0)); }
  void setVector(PropertyId id, Vec4 value);
  void setColor(PropertyId id, const Color& color) { setVector(id, {color.r, color.g, color.b, color.a}); }
  void setTexture(PropertyId id, std::shared_ptr<Texture> texture);
  void setTextureOffset(PropertyId id, Vec2 offset);
  void setTextureScale(PropertyId id, Vec2 scale);
  void setFloats(PropertyId id, std::span<const float> values);
  void setVectors(PropertyId id, std::span<const Vec4> values);

  static PropertyId mainTexture();  // "_MainTex"
  static PropertyId mainColor();    // "_Color"

  void setKeyword(std::string_view keyword, bool on);
  bool keyword(std::string_view keyword) const;
  // The keywords that a shader knows, as its bits.
  std::uint32_t keywordBits(const Shader& shader) const;
  // The state of a shader's pass with this material's own settings.
  RenderState state(const Shader& shader, int pass) const;

  struct Setting {
    PropertyId id;
    Vec4 value{0};
    std::shared_ptr<Texture> texture;
    Vec4 placing{1, 1, 0, 0};  // scale and offset of the texture
    std::vector<Vec4> list;
  };
  const Setting* setting(PropertyId id) const;

 private:
  Setting& change(PropertyId id);

  std::shared_ptr<const Shader> shader_;
  int renderQueue_ = -1;
  std::vector<Setting> settings_;
  std::vector<std::string> keywords_;
};

// Properties of that name in every material that hasn't set its own.
void setGlobalTexture(PropertyId id, std::shared_ptr<Texture> texture);
void setGlobalVector(PropertyId id, Vec4 value);
const Material& globalSettings();

}  // namespace engine
