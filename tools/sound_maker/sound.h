#pragma once

#include <string>
#include <vector>

#include "tools/sound_maker/instrument.h"
#include "tools/sound_maker/score.h"

namespace content {

// A sound as content writes it.
struct Sound {
  static void describe(engine::Description& d);

  std::vector<std::string> names{};  // one sound may stand for several
  std::vector<std::string> play{};   // parts that sound together
  float beat = 0.1f;                 // seconds
  float room = 0.2f;                 // how much of it echoes
  float loudness = 1;
  bool loop = false;
};

// Its samples, equally loud for all and without clipping.
std::vector<float> playSound(const Sound& sound, const std::vector<Part>& parts,
                             const std::vector<Instrument>& instruments);

}  // namespace content
