#pragma once

#include <string>

namespace content {

// Pictures and sound in one file, so that both can be played while it is read. Rates: pictures and samples a second.
std::string joinFilm(const std::string& pictures, int pictureRate, const std::string& sound, int soundRate);

}  // namespace content
