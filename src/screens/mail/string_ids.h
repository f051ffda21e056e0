#pragma once

#include <cstdint>

#include "screens/common/string_ids.h"

// The texts of the mail box and of the community's pages.
namespace client::string_id {

inline constexpr std::int64_t Community = 20100082;
inline constexpr std::int64_t Mail = 20100083;
inline constexpr std::int64_t TakeMail = 20100084;
inline constexpr std::int64_t MailIsKept = 20100148;
inline constexpr std::int64_t TakeAllMail = 20100173;
inline constexpr std::int64_t MailNotTaken = 20200110;
inline constexpr std::int64_t NothingToTake = 20200163;
inline constexpr std::int64_t NoMail = 20900001;

}  // namespace client::string_id
