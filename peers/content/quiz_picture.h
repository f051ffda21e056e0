#pragma once

#include <string>

namespace peers {

inline constexpr int kMostBalls = 20;

// A PNG file with so many balls to be counted.
std::string drawQuizPicture(int balls);

}  // namespace peers
