#pragma once

#include <string>

namespace peers {

// A PNG file with so many balls to be counted.
std::string drawQuizPicture(int balls);

}  // namespace peers
