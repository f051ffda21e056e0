/*
 * Builds a device program from one shader pass and feeds it with material settings. The source is
 * put together from a header, switches, shared code and generated uniform declarations; both
 * stages are compiled and linked, and then the surviving uniforms are looked up and kept as
 * inputs. Drawing calls use first, since the uniform calls write to the program in use, then
 * apply, which walks the inputs. Values come from the material, then from the global settings,
 * then from the property's default.
 */
#include "engine/graphics/gpu_program.h"

#include <algorithm>
#include <array>
#include <string>

#include "engine/core/log.h"
#include "engine/graphics/gpu_texture.h"
#include "engine/graphics/material.h"
#include "engine/graphics/standard_shaders.h"

namespace engine {
namespace {

// Arrays share the name of their element type; declaration adds the length. Vectors and vector
// arrays take the default.
std::string_view typeName(PropertyType type) {
  switch (type) {
    case PropertyType::Float:
    case PropertyType::FloatArray:
      return "float";
    case PropertyType::Texture:
      return "sampler2D";
    default:
      return "vec4";
  }
}

// Used both to declare the uniform and to look it up, so the two can't drift apart.
std::string placingName(const ShaderProperty& property) { return property.id.name() + "_Placing"; }

// A float array u_x of 4 becomes "uniform float u_x[4];". A texture brings a second uniform, a
// vec4 for its placing.
std::string declaration(const ShaderProperty& property) {
  std::string text = "uniform ";
  text.append(typeName(property.type)).append(" ").append(property.id.name());
  if (property.count > 1) text.append("[").append(std::to_string(property.count)).append("]");
  text.append(";\n");
  if (property.type == PropertyType::Texture) text.append("uniform vec4 ").append(placingName(property)).append(";\n");
  return text;
}

std::string codeOf(const Shader& shader, const std::string& code, std::uint32_t keywords, bool skinned, bool vertex) {
  // The version has to be on the very first line of GLSL code, and the switches must be defined
  // before the shared code and the pass that may test them.
  std::string text = "#version 300 es\nprecision highp float;\nprecision highp int;\n";
  text.append(vertex ? "#define VERTEX\n" : "#define FRAGMENT\n");
  if (skinned) text.append("#define SKINNED\n");
  for (std::size_t i = 0; i < shader.keywords().size(); ++i) {
    // Bit i switches on keyword i: a mask of 5 defines the first and the third. The mask has room
    // for 32.
    if ((keywords >> i & 1) != 0) text.append("#define ").append(shader.keywords()[i]).append("\n");
  }
  text.append(commonShaderCode());
  for (const ShaderProperty& property : shader.properties()) text.append(declaration(property));
  return text.append(code);
}

// Returns the shader even when it failed. Linking then fails too, and that's where the constructor
// gives up.
GLuint compile(GLenum kind, const std::string& code, const std::string& shaderName) {
  const GLuint id = glCreateShader(kind);
  const char* text = code.c_str();
  glShaderSource(id, 1, &text, nullptr);
  glCompileShader(id);
  GLint done = GL_FALSE;
  glGetShaderiv(id, GL_COMPILE_STATUS, &done);
  if (done != GL_TRUE) {
    std::array<char, 1000> reason{};
    glGetShaderInfoLog(id, static_cast<GLsizei>(reason.size()), nullptr, reason.data());
    logWarning("shader " + shaderName + " doesn't compile: " + reason.data());
  }
  return id;
}

Texture& plainTexture(Vec4 color) {
  static const std::array<std::pair<Vec4, std::shared_ptr<Texture>>, 4> kTextures = [] {
    const auto make = [](Vec4 c) {
      return std::pair(c,
                       std::make_shared<Texture>(Image(1, 1, toColor32({c.r, c.g, c.b, c.a})), TextureFilter::Point));
    };
    return std::array{make(Vec4(1)), make(Vec4(0, 0, 0, 1)), make(Vec4(0)), make(Vec4(0.5f, 0.5f, 0.5f, 1))};
  }();
  for (const auto& [known, texture] : kTextures) {
    if (known == color) return *texture;
  }
  return *kTextures[0].second;
}

}  // namespace

GpuProgram::GpuProgram(const Shader& shader, int pass, std::uint32_t keywords, bool skinned) {
  const ShaderPass& source = shader.passes()[static_cast<std::size_t>(pass)];
  // Held locally until linking succeeds. On failure the early return frees it and leaves program_
  // empty, so valid() says no.
  gl::Program program(glCreateProgram());
  for (const auto& [kind, code] :
       {std::pair(GL_VERTEX_SHADER, &source.vertex), {GL_FRAGMENT_SHADER, &source.fragment}}) {
    const GLuint part = compile(static_cast<GLenum>(kind),
                                codeOf(shader, *code, keywords, skinned, kind == GL_VERTEX_SHADER), shader.name());
    glAttachShader(program.id(), part);
    // This merely marks the shader for deletion; it lives on while it's attached to the program.
    glDeleteShader(part);
  }
  glLinkProgram(program.id());
  GLint done = GL_FALSE;
  glGetProgramiv(program.id(), GL_LINK_STATUS, &done);
  if (done != GL_TRUE) {
    std::array<char, 1000> reason{};
    glGetProgramInfoLog(program.id(), static_cast<GLsizei>(reason.size()), nullptr, reason.data());
    logWarning("shader " + shader.name() + " can't be used: " + reason.data());
    return;
  }
  program_ = std::move(program);

  const GLuint id = program_.id();
  for (const auto& [name, place] :
       {std::pair("Frame", kFrameBlock), {"Objects", kObjectBlock}, {"Bones", kBoneBlock}}) {
    const GLuint block = glGetUniformBlockIndex(id, name);
    // A block that the shader doesn't use has no index and is passed over.
    if (block != GL_INVALID_INDEX) glUniformBlockBinding(id, block, place);
  }
  clip_ = glGetUniformLocation(id, "u_clip");
  clipSoftness_ = glGetUniformLocation(id, "u_clipSoftness");
  // Sampler units are uniforms and stay with the program, so setting them once here is enough.
  // Places of missing uniforms are -1, which the device ignores.
  glUseProgram(id);
  glUniform1i(glGetUniformLocation(id, "u_glyphs"), kGlyphUnit);
  glUniform1i(glGetUniformLocation(id, "u_shadow"), kShadowUnit);
  glUniform1i(glGetUniformLocation(id, "u_depth"), kDepthUnit);
  int unit = 0;
  for (const ShaderProperty& property : shader.properties()) {
    Input input{property, glGetUniformLocation(id, property.id.name().c_str())};
    // The linker drops uniforms that don't affect the result. Skipping them before a unit is
    // handed out keeps units dense: if the second of three textures is dropped, the others get 0
    // and 1. The count has to stay below kGlyphUnit.
    if (input.place < 0) continue;
    if (property.type == PropertyType::Texture) {
      input.unit = unit++;
      input.placing = glGetUniformLocation(id, placingName(property).c_str());
      glUniform1i(input.place, input.unit);
    }
    inputs_.push_back(input);
  }
}

void GpuProgram::use() const { glUseProgram(program_.id()); }

// The program must be in use. Shaders without these uniforms have places of -1, so nothing happens
// for them.
void GpuProgram::setClip(Vec4 clip, Vec2 softness) const {
  glUniform4f(clip_, clip.x, clip.y, clip.z, clip.w);
  glUniform2f(clipSoftness_, softness.x, softness.y);
}

// Has to follow apply, which would bind the material's own texture again. The placing sent by
// apply stays, and a texture without a device copy changes nothing.
void GpuProgram::setMainTexture(Texture& texture) const {
  for (const Input& input : inputs_) {
    GpuTexture* gpu = input.property.id == Material::mainTexture() ? texture.gpu() : nullptr;
    if (gpu != nullptr) gpu->bind(input.unit, texture.filter(), texture.wrap());
  }
}

void GpuProgram::apply(const Material& material) const {
  for (const Input& input : inputs_) {
    if (input.property.type == PropertyType::Texture) {
      applyTexture(input, material);
      continue;
    }
    const Material::Setting* setting = material.setting(input.property.id);
    if (setting == nullptr) setting = globalSettings().setting(input.property.id);
    // Uniforms keep their values between draws, so a default is sent too; otherwise the previous
    // material's value would remain.
    const Vec4 value = setting != nullptr ? setting->value : input.property.value;
    switch (input.property.type) {
      case PropertyType::Float:
        glUniform1f(input.place, value.x);
        break;
      case PropertyType::FloatArray:
      case PropertyType::VectorArray:
        for (int i = 0; i < input.property.count; ++i) {
          // Entries beyond the list are sent as zero. With a count of 4 and a list of 2, the last
          // two are cleared; with no setting at all, the whole array is.
          const bool known = setting != nullptr && static_cast<std::size_t>(i) < setting->list.size();
          const Vec4 entry = known ? setting->list[static_cast<std::size_t>(i)] : Vec4(0);
          if (input.property.type == PropertyType::FloatArray) {
            glUniform1f(input.place + i, entry.x);
          } else {
            glUniform4f(input.place + i, entry.x, entry.y, entry.z, entry.w);
          }
        }
        break;
      default:
        glUniform4f(input.place, value.x, value.y, value.z, value.w);
        break;
    }
  }
}

void GpuProgram::applyTexture(const Input& input, const Material& material) const {
  const Material::Setting* setting = material.setting(input.property.id);
  Texture* texture = setting != nullptr ? setting->texture.get() : nullptr;
  // A setting may be there without a texture. The search then goes on to the global one, while the
  // placing below still comes from the material's setting.
  if (texture == nullptr) {
    const Material::Setting* global = globalSettings().setting(input.property.id);
    if (global != nullptr) texture = global->texture.get();
  }
  GpuTexture* gpu = texture != nullptr ? texture->gpu() : nullptr;
  // Covers both no texture found and a texture without a device copy, so the sampler doesn't read
  // what an earlier draw left on the unit.
  if (gpu == nullptr) {
    texture = &plainTexture(input.property.value);
    gpu = texture->gpu();
  }
  gpu->bind(input.unit, texture->filter(), texture->wrap());
  const Vec4 placing = setting != nullptr ? setting->placing : Vec4(1, 1, 0, 0);
  if (input.placing >= 0) glUniform4f(input.placing, placing.x, placing.y, placing.z, placing.w);
}

}  // namespace engine
