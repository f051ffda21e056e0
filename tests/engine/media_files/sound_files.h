#pragma once

#include <string>

// Files as sound programs write them: a tone of so many seconds.
std::string waveFile(float seconds, int channels, int rate, int bits);
std::string vorbisFile(float seconds, int channels, int rate);
