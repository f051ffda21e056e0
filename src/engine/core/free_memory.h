#pragma once

namespace engine {

// Gives memory that the program has freed back to the device; false where there was none. Meanwhile other threads wait
// for theirs.
bool returnFreeMemory();

}  // namespace engine
