#pragma once

#include <cstdint>

#include "ui/windows/string_ids.h"

// The texts of the village's screen.
namespace client::string_id {

inline constexpr std::int64_t Channels = 20100179;
inline constexpr std::int64_t ChooseChannel = 20100180;
inline constexpr std::int64_t ChannelNow = 20100181;     // {0}: its number
inline constexpr std::int64_t ChannelChosen = 20100182;  // {0}: its number
inline constexpr std::int64_t Channel = 20100224;        // {0}: its number
inline constexpr std::int64_t WriteHere = 20200156;
inline constexpr std::int64_t AskChangeChannel = 20200165;  // {0}: from, {1}: to
inline constexpr std::int64_t ChannelChanged = 20200166;
inline constexpr std::int64_t AskGoHome = 20200220;

}  // namespace client::string_id
