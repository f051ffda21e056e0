/*
 * Names the keys by which the settings and the account dialogs ask StringManager for their texts.
 * The numbers have to match the string table, and the names share one namespace with the other id
 * headers, so none may be defined twice.
 */
#pragma once

#include <cstdint>

#include "ui/windows/string_ids.h"

// The texts of the settings.
namespace client::string_id {

inline constexpr std::int64_t Settings = 20100006;
inline constexpr std::int64_t PersonalPolicy = 20100007;
inline constexpr std::int64_t SignIn = 20100008;
inline constexpr std::int64_t SignOut = 20100009;
inline constexpr std::int64_t OptionSound = 20100066;
inline constexpr std::int64_t OptionMusic = 20100067;
inline constexpr std::int64_t OptionFrameColor = 20100068;
inline constexpr std::int64_t OptionQuality = 20100069;
inline constexpr std::int64_t OptionNotices = 20100070;
inline constexpr std::int64_t OptionPad = 20100071;
inline constexpr std::int64_t OptionLanguage = 20100072;
inline constexpr std::int64_t DefaultColor = 20100226;
inline constexpr std::int64_t OptionVillageControl = 20100233;

inline constexpr std::int64_t LanguageChanged = 20200026;
inline constexpr std::int64_t TakeGuestAlong = 20200126;
// Told for a failed move of a guest's account that has no message of its own.
inline constexpr std::int64_t AccountNotChanged = 20200127;
inline constexpr std::int64_t LogInWithout = 20200128;
// Told when the move fails with AccountThere; LogInWithout is asked afterwards.
inline constexpr std::int64_t GameAccountHasAvatar = 20200129;
inline constexpr std::int64_t AccountChanged = 20200130;
inline constexpr std::int64_t AskSignOut = 20200132;
// Serves both a refused login and a move that was made already.
inline constexpr std::int64_t AccountHasAvatar = 20200133;

}  // namespace client::string_id
