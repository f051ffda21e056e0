#pragma once

#include <string>
#include <vector>

#include "tools/sound_maker/sound.h"

namespace content {

class Workshop;

inline constexpr const char* kInstrumentFile = "sounds/instruments.json";
inline constexpr float kSoundQuality = 0.1f;

std::vector<Instrument> readInstruments(Workshop& workshop);

// What the instruments play together in a sound.
std::vector<Part> readParts(Workshop& workshop, const std::string& place, const Sound& sound,
                            const std::vector<Instrument>& instruments);

}  // namespace content
