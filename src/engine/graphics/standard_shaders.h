#pragma once

#include <span>
#include <string_view>

namespace engine {

// What every shader's code can use.
std::string_view commonShaderCode();
// The texts of the library's own shaders; a later one may be like an earlier one.
std::span<const std::string_view> standardShaders();

}  // namespace engine
