#include <array>
#include <map>

#include "engine/core/text.h"
#include "engine/graphics/shader.h"
#include "engine/graphics/standard_shaders.h"

namespace engine {
namespace {

ShaderSource& source() {
  static ShaderSource instance;
  return instance;
}

// By name; what couldn't be had is remembered as none.
std::map<std::string, std::shared_ptr<const Shader>, std::less<>>& shaders() {
  static std::map<std::string, std::shared_ptr<const Shader>, std::less<>> map;
  return map;
}

// Every shader has these forms. A file of such a name takes the place of a form.
struct Variant {
  std::string_view ending;
  std::string_view lines;
};
constexpr std::array kVariants{
    Variant{"(Widget Clipping)", "@stencil equal 0\n@property _StencilRef float 0\n"},
    Variant{"_TopMost", "@in-front on\n"},
};

std::optional<std::string> variantText(std::string_view name) {
  for (const auto& [ending, lines] : kVariants) {
    if (!endsWith(name, ending)) continue;
    const std::string base(name.substr(0, name.size() - ending.size()));
    if (endsWith(base, ending) || !findShader(base)) return {};
    return "@like " + base + "\n" + std::string(lines);
  }
  return {};
}

std::optional<std::string> textOf(std::string_view name) {
  if (const std::string_view own = standardShader(name); !own.empty()) return std::string(own);
  std::optional<std::string> file = shaderFile(std::string(name) + ".glsl");
  return file ? file : variantText(name);
}

}  // namespace

void setShaderSource(ShaderSource newSource) {
  source() = std::move(newSource);
  forgetMissingShaders();
}

std::optional<std::string> shaderFile(const std::string& file) { return source() ? source()(file) : std::nullopt; }

std::shared_ptr<const Shader> findShader(std::string_view name) {
  const auto known = shaders().find(name);
  if (known != shaders().end()) return known->second;
  // Entered as missing while it is read, so that a shader whose @like leads back to itself is refused.
  std::shared_ptr<const Shader>& place = shaders()[std::string(name)];
  if (const std::optional<std::string> text = textOf(name)) place = Shader::parse(name, *text);
  return place;
}

void forgetMissingShaders() {
  std::erase_if(shaders(), [](const auto& entry) { return entry.second == nullptr; });
}

void dropUnusedShaders() {
  std::erase_if(shaders(), [](const auto& entry) { return entry.second.use_count() <= 1; });
}

}  // namespace engine
