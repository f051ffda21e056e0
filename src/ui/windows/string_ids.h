/*
 * Numbers that stand for texts. SetLabelText takes either one of these or a finished string, so a
 * window can name its fixed texts without holding the words.
 */
#pragma once

#include <cstdint>

#include "net/web/string_ids.h"

// The texts that windows show by themselves.
namespace client::string_id {

// Also names a custom popup's button that brings no name of its own.
inline constexpr std::int64_t Ok = 20100001;
inline constexpr std::int64_t Cancel = 20100002;
inline constexpr std::int64_t Yes = 20100003;
inline constexpr std::int64_t No = 20100004;
inline constexpr std::int64_t Close = 20100031;
inline constexpr std::int64_t NotAgainToday = 20100125;
inline constexpr std::int64_t SolveQuiz = 20100192;
inline constexpr std::int64_t AskQuit = 20200001;
inline constexpr std::int64_t Loading = 20200011;
inline constexpr std::int64_t CheckNetwork = 20200015;
inline constexpr std::int64_t NotEnoughCoin = 20200086;
inline constexpr std::int64_t SessionEnded = 20200093;
inline constexpr std::int64_t NotEnoughJewel = 20200097;
inline constexpr std::int64_t AskNotices = 20200106;
inline constexpr std::int64_t HowMany = 20200147;
inline constexpr std::int64_t NextQuizAt = 20200176;  // {0}: the time
inline constexpr std::int64_t QuizReady = 20200189;
// This id and the next have six digits, unlike the eight of those above, so the ids share no
// common range.
inline constexpr std::int64_t PolicyRead = 210346;
inline constexpr std::int64_t Agree = 240159;

}  // namespace client::string_id
