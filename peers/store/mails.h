#pragma once

#include <cstdint>

namespace peers {

// What a mail brings.
inline constexpr std::int64_t kMailOfNothing = 0;  // only its title
inline constexpr std::int64_t kMailOfCoins = 1;
inline constexpr std::int64_t kMailOfHearts = 2;
inline constexpr std::int64_t kMailOfJewels = 3;
inline constexpr std::int64_t kMailOfItems = 11;

// Texts that stand above mails; the client has them.
namespace mail_title {
inline constexpr std::int64_t kWelcome = 22012001;
inline constexpr std::int64_t kGift = 22012002;
inline constexpr std::int64_t kNews = 22012003;
}  // namespace mail_title

}  // namespace peers
