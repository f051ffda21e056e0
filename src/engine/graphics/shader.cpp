/*
 * Turns shader text into a Shader and builds its programs when they are first asked for.
 * ShaderReader does the reading; program() keeps one program for each mix of pass, keywords and
 * skinning, and replaces it once it is outdated.
 */
#include "engine/graphics/shader.h"

#include <unordered_map>

#include "engine/core/find.h"
#include "engine/core/log.h"
#include "engine/graphics/gpu_program.h"
#include "engine/graphics/shader_reader.h"

namespace engine {

struct Shader::Programs {
  std::unordered_map<std::uint32_t, GpuProgram> byVariant;
};

Shader::Shader() : programs_(std::make_unique<Programs>()) {}
Shader::~Shader() = default;

std::shared_ptr<Shader> Shader::make() {
  // make_shared needs a public constructor, which Shader lacks.
  struct Open : Shader {};
  return std::make_shared<Open>();
}

std::shared_ptr<const Shader> Shader::parse(std::string_view name, std::string_view text) {
  ShaderReader reader(name, text);
  std::shared_ptr<const Shader> shader = reader.read();
  if (!shader) logWarning("shader " + std::string(name) + ": " + reader.error());
  return shader;
}

const ShaderProperty* Shader::property(PropertyId id) const { return findBy(properties_, id, &ShaderProperty::id); }

const GpuProgram* Shader::program(int pass, std::uint32_t keywords, bool skinned) const {
  if (!gl::ready() || pass < 0 || pass >= static_cast<int>(passes_.size())) return nullptr;
  // Bits 0 to 15 hold the keywords, bit 16 the skinning, and the pass sits above: pass 1, keywords
  // 5, skinned gives 5 + 65536 + 131072 = 196613.
  const std::uint32_t variant = keywords | (skinned ? 1u << 16 : 0u) | static_cast<std::uint32_t>(pass) << 17;
  auto found = programs_->byVariant.find(variant);
  if (found == programs_->byVariant.end()) {
    found = programs_->byVariant.try_emplace(variant, *this, pass, keywords, skinned).first;
  } else if (found->second.outdated()) {
    found->second = GpuProgram(*this, pass, keywords, skinned);
  }
  // A program that failed stays in the map, so it isn't built again at each call.
  return found->second.valid() ? &found->second : nullptr;
}

}  // namespace engine
