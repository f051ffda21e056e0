#pragma once

#include <vector>

#include "tools/sound_maker/instrument.h"

namespace content {

inline constexpr int kSoundRate = 32000;

struct PlayedNote {
  float start = 0, length = 0;  // seconds
  float pitch = 440;
  float loudness = 1;
};

// Adds a note to the samples. What rings beyond their end begins anew at their start where they are a
// loop, and makes them longer where they aren't.
void playNote(std::vector<float>& samples, const Instrument& instrument, const PlayedNote& note, bool loop);

}  // namespace content
