#pragma once

#include <span>
#include <string>

// An Ogg Vorbis file of samples from -1 to 1, those of all channels in turn. Quality: -0.1 to 1.
std::string writeVorbis(std::span<const float> samples, int channels, int rate, float quality);
