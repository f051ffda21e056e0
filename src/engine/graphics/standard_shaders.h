#pragma once

#include <string_view>

namespace engine {

// What every shader's code can use.
std::string_view commonShaderCode();
// The text of one of the library's own shaders, which it needs before there is any content; else empty.
std::string_view standardShader(std::string_view name);

}  // namespace engine
