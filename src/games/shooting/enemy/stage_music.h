#pragma once

#include <string>

namespace client {

// What a stage or a boss's phase names: "off" stops the music, and no name changes nothing.
void PlayStageMusic(const std::string& strBGM);

}  // namespace client
