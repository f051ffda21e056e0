#pragma once

#include <span>

namespace robot {

// How the script's process speaks with a client's: it sends a step, kFrameWord, kLeaveWord or kDateWord. The client
// answers with kDone and, after it, what went wrong. Within a step it announces each frame with kFrameWord and waits
// for kGoOnWord after it: meanwhile all others do one, too, and so one clock holds for all. kStopWord ends the step.
inline constexpr const char* kFrameWord = "frame";
inline constexpr const char* kLeaveWord = "leave";
inline constexpr const char* kGoOnWord = "go on";
inline constexpr const char* kStopWord = "stop";
inline constexpr const char* kDateWord = "date ";  // and the milliseconds of its clock from now on, in UTC
inline constexpr char kDone = '=';

inline constexpr const char* kClientWord = "--client";  // makes this program a client
inline constexpr int kLineHandle = 3;

// Behind kClientWord stand the server information's address, the relay's port, a folder for files, one for pictures,
// the device in JSON, and options of ./play.
int runClient(std::span<const char* const> words);

}  // namespace robot
