#pragma once

#include <string>

#include "engine/scene/templates.h"

namespace engine {

struct ClassInfo;

// A template for a window that nobody has drawn yet, as text: whatever the class describes stands in readable
// columns on a window frame, and every operation has a button. Also a start for whoever draws the real one.
std::string plainTemplate(const ClassInfo& info);

// Gives a plain template where the source has none and the name's last part is a registered class.
Templates::Source withPlainTemplates(Templates::Source source);

}  // namespace engine
