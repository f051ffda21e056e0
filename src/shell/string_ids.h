/*
 * Names the string table's keys for the steps up to the login. Title uses them together with those
 * of the settings, in the same namespace, so a name may stand in only one of the two headers.
 */
#pragma once

#include <cstdint>

#include "net/web/string_ids.h"
#include "services/string_ids.h"

// The texts of the way from the start to the login.
namespace client::string_id {

inline constexpr std::int64_t ServiceClosed = 20200021;
inline constexpr std::int64_t ServiceClosedNotice = 20200022;
inline constexpr std::int64_t UpdateOffered = 20200024;
inline constexpr std::int64_t UpdateNow = 20200025;
inline constexpr std::int64_t GettingContent = 20200035;
inline constexpr std::int64_t GameDownload = 20200051;  // {0}: megabytes
// Asked after each press of the guest button.
inline constexpr std::int64_t AskGuestLogin = 20200125;
inline constexpr std::int64_t CheckingDownloads = 20100410;
inline constexpr std::int64_t Retry = 20100411;
inline constexpr std::int64_t NothingCanBeSaved = 20200254;

}  // namespace client::string_id
