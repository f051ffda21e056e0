/*
 * Names the numbers of texts, so that code such as GiftPicker can pass Give as a title. A number
 * changed here changes the text wherever its name is used.
 */
#pragma once

#include <cstdint>

#include "avatar/creation/string_ids.h"
#include "ui/windows/string_ids.h"

// The texts that several screens show.
namespace client::string_id {

inline constexpr std::int64_t AddFriend = 20100152;
inline constexpr std::int64_t Use = 20100154;
inline constexpr std::int64_t Buy = 20100159;
inline constexpr std::int64_t Give = 20100172;
inline constexpr std::int64_t Bought = 20200020;
inline constexpr std::int64_t NoCoinsLeft = 20200085;
inline constexpr std::int64_t CouldntBuy = 20200098;
inline constexpr std::int64_t AskLeaveUnsaved = 20200183;

}  // namespace client::string_id
