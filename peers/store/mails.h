#pragma once

#include <cstdint>

namespace peers {

// Texts that stand above mails; the client has them.
namespace mail_title {
inline constexpr std::int64_t kWelcome = 22012001;
inline constexpr std::int64_t kGift = 22012002;
inline constexpr std::int64_t kNews = 22012003;
}  // namespace mail_title

}  // namespace peers
