#pragma once

#include <string>
#include <vector>

#include "engine/core/math.h"

namespace engine {
class Description;
}

namespace content {

// How its notes sound: tones at multiples of the pitch, and noise around it.
struct Instrument {
  static void describe(engine::Description& d);

  std::string name;
  std::vector<engine::Vec2> tones{{1, 1}};  // pitch and loudness
  float attack = 0.003f;                    // seconds, as all times here
  float decay = 0.3f;                       // until a third is left
  float damping = 0.6f;                     // how much sooner the higher tones fade
  float hold = 0;                           // this much of it lasts as long as the note; 0 rings on after it
  float release = 0.08f;                    // of a held note's end
  float noise = 0;
  float noiseDecay = 0;              // 0: as the tones
  float noiseWidth = 1;              // 0.1 whistles, 2 hisses
  float vibrato = 0;                 // semitones
  std::vector<engine::Vec2> bend{};  // at this share of the note so many semitones higher
};

}  // namespace content
