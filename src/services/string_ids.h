#pragma once

#include <cstdint>

// The texts that the device's services show by themselves.
namespace client::string_id {

inline constexpr std::int64_t ProductName = 20100020;
inline constexpr std::int64_t PurchaseCancelled = 20200019;
inline constexpr std::int64_t PurchaseFailed = 20200060;
inline constexpr std::int64_t GameLoginFailed = 20200053;

}  // namespace client::string_id
