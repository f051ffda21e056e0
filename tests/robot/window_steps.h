#pragma once

#include <cstdint>
#include <string>

namespace robot {

// Opens a window without the way to it. The number is what it asks for: a tab, a kind of shop, an item, a user, a
// grade. False where there is no such name, or it is refused.
bool openWindow(const std::string& name, std::int32_t number, const std::string& text);

}  // namespace robot
