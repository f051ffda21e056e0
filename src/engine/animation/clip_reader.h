#pragma once

#include <memory>
#include <string_view>

namespace engine {

struct ClipSet;

// Clips as JSON, short enough to write by hand:
//
//   {"Wave": {"length": 1, "wrap": "Loop", "join": "Smooth",
//             "turn": {"root/arm.r": [[0, 0, 0, 0], [0.5, 0, 0, 90], [1, 0, 0, 0]]},
//             "values": [{"object": "Icon", "component": "Image", "field": "fill", "curve": [[0, 0], [1, 1]]}],
//             "events": [{"time": 0.5, "function": "PlaySFX", "number": 3}]}}
//
// "move", "turn" (Euler angles) and "size" hold keys by bone: the time and three numbers.
// None where the text is broken; the log line names the place.
std::shared_ptr<const ClipSet> readClips(std::string_view text, std::string_view name);

}  // namespace engine
