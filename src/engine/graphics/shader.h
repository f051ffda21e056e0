#pragma once

#include <cstdint>
#include <functional>
#include <memory>
#include <optional>
#include <string>
#include <string_view>
#include <vector>

#include "engine/core/math.h"
#include "engine/graphics/property_id.h"
#include "engine/graphics/render_state.h"

namespace engine {

class GpuProgram;

enum class PropertyType { Float, Color, Vector, Texture, FloatArray, VectorArray };

struct ShaderProperty {
  PropertyId id;
  PropertyType type = PropertyType::Float;
  Vec4 value{0};  // what a material that never set it reads
  int count = 1;  // of an array
};

struct ShaderPass {
  RenderState state;
  std::string vertex;
  std::string fragment;
};

// Draws materials. Written as one text of lines that start with "@", and the code between them:
//
//   @like Unlit               takes over everything of another shader; what follows changes it
//   @queue 3000               place in the drawing order; 3000 and above is see-through
//   @property _Color color 1 1 1 1      float, color, vector, texture (white, black, clear), floats N, vectors N
//   @keywords WAVES FOAM      switches of a material that reach the code as defines
//   @pass                     begins a further pass
//   @blend alpha              off, alpha, add, multiply, premultiplied
//   @cull back                off, front, back
//   @depth less-equal         off, less, less-equal, equal, greater-equal, always
//   @depth-write on   @color-write on   @stencil off|write|equal N
//   @in-front on              covers all that is drawn with depth, before it or after
//   @vertex, @fragment        the code follows; the properties and the helpers of common.glsl are at hand
//   @include Sea/waves        within the code: all of the file Sea/waves.inc.glsl
//
// The material properties _ZTest, _Cull and _StencilRef change the state where a shader has them.
class Shader {
 public:
  // None, with a log line that names the line, where the text can't be read.
  static std::shared_ptr<const Shader> parse(std::string_view name, std::string_view text);
  ~Shader();

  const std::string& name() const { return name_; }
  int renderQueue() const { return renderQueue_; }
  const std::vector<ShaderProperty>& properties() const { return properties_; }
  const ShaderProperty* property(PropertyId id) const;
  const std::vector<std::string>& keywords() const { return keywords_; }
  const std::vector<ShaderPass>& passes() const { return passes_; }

  // The compiled program of a pass; none without a window or where the code doesn't compile (one log line).
  // Bit n of the keywords switches on the shader's keyword n.
  const GpuProgram* program(int pass, std::uint32_t keywords, bool skinned) const;

 private:
  friend class ShaderReader;
  Shader();
  static std::shared_ptr<Shader> make();

  struct Programs;
  std::string name_;
  int renderQueue_ = 2000;
  std::vector<ShaderProperty> properties_;
  std::vector<std::string> keywords_;
  std::vector<ShaderPass> passes_;
  std::unique_ptr<Programs> programs_;
};

// By name: one of the library's own, or of the content's file NAME.glsl. Any shader X also has the forms
// "X(Widget Clipping)", drawn only where the stencil holds the material's _StencilRef, and "X_TopMost", drawn over
// everything. None where there is no such shader.
std::shared_ptr<const Shader> findShader(std::string_view name);

// Gives the text of a shader file, or nothing.
using ShaderSource = std::function<std::optional<std::string>(const std::string& file)>;
void setShaderSource(ShaderSource source);
std::optional<std::string> shaderFile(const std::string& file);
void forgetMissingShaders();  // so that they are looked for again
void dropUnusedShaders();     // their programs, too

}  // namespace engine
