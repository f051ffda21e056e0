#pragma once

#include <optional>
#include <string>
#include <string_view>

#include "engine/core/math.h"

namespace engine {
class World;
}

namespace robot {

// Where on the screen something can be seen: a text (with the quote before it), an object by the end of its path, a
// place such as "640,360", or one of the world such as "2,0.5,-3". None where it is hidden, off the screen or not
// there.
std::optional<engine::Vec2> findPlace(const engine::World& world, const std::string& word);
std::optional<engine::Vec2> findText(const engine::World& world, std::string_view text);
// Nothing loads, and no window, dialog or screen is on its way in or out: a touch or key reaches what can be seen.
bool isCalm(const engine::World& world);

}  // namespace robot
