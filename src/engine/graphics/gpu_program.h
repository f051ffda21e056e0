#pragma once

#include <cstdint>
#include <vector>

#include "engine/graphics/gl.h"
#include "engine/graphics/shader.h"

namespace engine {

class Material;
class Texture;

// Places where the shaders' shared blocks are bound.
inline constexpr GLuint kFrameBlock = 0;
inline constexpr GLuint kObjectBlock = 1;
inline constexpr GLuint kBoneBlock = 2;
inline constexpr int kObjectsPerCall = 64;
inline constexpr int kMaxBones = 256;
inline constexpr int kGlyphUnit = 8;  // materials use the units below
inline constexpr int kShadowUnit = 9;
inline constexpr int kDepthUnit = 10;

// One pass of a shader with its switches set, compiled.
class GpuProgram {
 public:
  // Not valid, with a log line, where the code doesn't compile.
  GpuProgram(const Shader& shader, int pass, std::uint32_t keywords, bool skinned);

  bool valid() const { return program_.valid(); }
  bool outdated() const { return generation_ != gl::generation(); }  // made for a window that has gone
  void use() const;
  // Hands over the material's settings; the program must be in use.
  void apply(const Material& material) const;
  void setClip(Vec4 clip, Vec2 softness) const;
  void setMainTexture(Texture& texture) const;  // in place of the material's

 private:
  struct Input {
    ShaderProperty property;
    GLint place = -1;
    GLint placing = -1;  // of a texture
    int unit = 0;
  };
  void applyTexture(const Input& input, const Material& material) const;

  int generation_ = gl::generation();
  gl::Program program_;
  std::vector<Input> inputs_;
  GLint clip_ = -1;
  GLint clipSoftness_ = -1;
};

}  // namespace engine
