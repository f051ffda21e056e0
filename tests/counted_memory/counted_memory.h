#pragma once

#include <cstddef>

// How often this thread asks for memory between the two calls.
void startCountingAllocations();
std::size_t stopCountingAllocations();
