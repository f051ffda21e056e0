#pragma once

#include <string>

namespace content {

// A text as it stands between the quotes of an attribute.
std::string attributeText(std::string text);

}  // namespace content
