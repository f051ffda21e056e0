#pragma once

#include <string>
#include <string_view>

#include "tools/content_maker/atlas.h"

namespace content {

class Workshop;

// The same drawings in several looks. NAME.looks.json names the drawings, NAME.pattern.svg each, and for each look what
// it adds to their names and what stands in them for "{main}" and the like:
//
//   {"patterns": ["square"], "looks": [{"name": "_green", "main": "#5FCB72"}]}
inline constexpr std::string_view kLooksEnding = ".looks.json", kPatternEnding = ".pattern.svg";

void drawLooks(Workshop& workshop, const std::string& file, int pixels, AtlasPictures& pictures);

}  // namespace content
