#pragma once

#include <vector>

namespace content {

// Echoes of a small room. Those of a loop's end are heard at its start.
void addRoom(std::vector<float>& samples, float share, bool loop);

}  // namespace content
