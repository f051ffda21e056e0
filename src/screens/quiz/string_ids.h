#pragma once

#include <cstdint>

#include "screens/common/string_ids.h"

// The texts of the quiz.
namespace client::string_id {

inline constexpr std::int64_t WriteQuestion = 20100191;
inline constexpr std::int64_t ChooseLanguage = 20100193;
inline constexpr std::int64_t ChooseSubject = 20100194;
inline constexpr std::int64_t ChooseGrade = 20100221;
inline constexpr std::int64_t Grade = 20100222;         // {0}: its number
inline constexpr std::int64_t FirstSubject = 21600001;  // of grade 1; the next grades follow, ten apart

inline constexpr std::int64_t QuestionNumber = 20100205;  // {0}: which, {1}: of how many
inline constexpr std::int64_t AskHandIn = 20200173;
inline constexpr std::int64_t AskStopSolving = 20200174;
inline constexpr std::int64_t NoQuestions = 20200177;

inline constexpr std::int64_t ThankYou = 20100206;
inline constexpr std::int64_t QuestionSent = 20100207;

inline constexpr std::int64_t QuestionMissing = 20100210;
inline constexpr std::int64_t AnswerMissing = 20100211;  // {0}: its number; also stands in the empty field
inline constexpr std::int64_t SendQuestion = 20100204;
inline constexpr std::int64_t AskWriteQuestion = 20200246;
inline constexpr std::int64_t AskStopWriting = 20200175;

}  // namespace client::string_id
