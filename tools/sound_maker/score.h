#pragma once

#include <string>
#include <string_view>
#include <vector>

#include "tools/sound_maker/instrument.h"

namespace content {

// One note of a sound.
struct Note {
  float start = 0, length = 1;  // beats
  float pitch = 440;            // Hz
};

// What one instrument plays.
struct Part {
  std::string instrument;
  float loudness = 1;
  std::vector<Note> notes;
  float length = 0;   // beats
  std::string fault;  // what can't be read
};

// "marimba@0.5 c5 e5+g5 . c6:2 (d5 e5)3": after the instrument and its loudness the notes, one beat each
// or as many as follow the colon; "+" sounds them together, "." is silence, brackets are repeated.
Part readPart(std::string_view text);

}  // namespace content
