#include "engine/graphics/shader.h"

#include <algorithm>
#include <map>
#include <unordered_map>

#include "engine/core/log.h"
#include "engine/graphics/gpu_program.h"
#include "engine/graphics/shader_reader.h"
#include "engine/graphics/standard_shaders.h"

namespace engine {

struct Shader::Programs {
  std::unordered_map<std::uint32_t, GpuProgram> byVariant;
};

Shader::Shader() : programs_(std::make_unique<Programs>()) {}
Shader::~Shader() = default;

std::shared_ptr<Shader> Shader::make() {
  struct Open : Shader {};
  return std::make_shared<Open>();
}

std::shared_ptr<const Shader> Shader::parse(std::string_view text) {
  ShaderReader reader(text);
  std::shared_ptr<const Shader> shader = reader.read();
  if (!shader) logWarning("shader refused: " + reader.error());
  return shader;
}

const ShaderProperty* Shader::property(PropertyId id) const {
  const auto found =
      std::find_if(properties_.begin(), properties_.end(), [id](const ShaderProperty& p) { return p.id == id; });
  return found == properties_.end() ? nullptr : &*found;
}

const GpuProgram* Shader::program(int pass, std::uint32_t keywords, bool skinned) const {
  if (!gl::ready() || pass < 0 || pass >= static_cast<int>(passes_.size())) return nullptr;
  const std::uint32_t variant = keywords | (skinned ? 1u << 16 : 0u) | static_cast<std::uint32_t>(pass) << 17;
  auto found = programs_->byVariant.find(variant);
  if (found == programs_->byVariant.end()) {
    found = programs_->byVariant.try_emplace(variant, *this, pass, keywords, skinned).first;
  } else if (found->second.outdated()) {
    found->second = GpuProgram(*this, pass, keywords, skinned);
  }
  return found->second.valid() ? &found->second : nullptr;
}

namespace {

using ShaderMap = std::map<std::string, std::shared_ptr<const Shader>, std::less<>>;

ShaderMap& shaders() {
  static ShaderMap map;
  return map;
}

// The library's own shaders are read at the first look-up of any.
void readStandardShaders() {
  static bool read = false;
  if (read) return;
  read = true;
  for (const std::string_view text : standardShaders()) addShader(text);
}

}  // namespace

std::shared_ptr<const Shader> findShader(std::string_view name) {
  readStandardShaders();
  const auto found = shaders().find(name);
  return found == shaders().end() ? nullptr : found->second;
}

bool addShader(std::string_view text) {
  readStandardShaders();
  std::shared_ptr<const Shader> shader = Shader::parse(text);
  if (!shader) return false;
  shaders()[shader->name()] = std::move(shader);
  return true;
}

}  // namespace engine
