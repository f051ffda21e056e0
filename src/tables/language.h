#pragma once

#include <cstdint>
#include <span>
#include <string_view>

namespace client {

// The languages with texts, as the server's masks and the settings count them.
enum class eVoiceLocation : std::int32_t {
  Korean = 1,
  English,
  Japanese,
  Thai,
  Vietnamese,
  Spanish,
  Indonesian,
  French,
  Portuguese,
  ChineseSimplified,
  ChineseTraditional,
  German,
  Russian,
  Italian
};

struct Language {
  eVoiceLocation eLocation;
  std::int32_t iSystemNumber;      // the platform's number, which is stored and current
  std::string_view strWord;        // of folders and file names, and of the voice bundles
  std::string_view strName;        // what the settings show
  std::string_view strSystemName;  // the platform's, as in addresses and topics
};

inline constexpr std::int32_t kUnknownLanguage = 42;
inline constexpr std::int32_t kEnglishLanguage = 10;

std::span<const Language> GetLanguages();
const Language* FindLanguage(std::int32_t iSystemNumber);  // none when it isn't one of them
const Language* FindLanguage(eVoiceLocation eLocation);

// The text files of a language in the order of loading: a later one replaces an earlier one's texts.
std::span<const std::string_view> GetStringCategories();

// The device's own language, a system number; start-up sets it.
struct DeviceLanguage {
  inline static std::int32_t ms_iSystemNumber = kEnglishLanguage;
};

// What the server says about languages; these values hold until it has spoken.
struct LanguageSwitches {
  inline static std::int32_t ms_iLanguageEnable = 4099;  // bit number - 1: the language is offered
  inline static std::int32_t ms_iVoiceEnable = 0;        // bit number: voices are recorded in it
  inline static bool ms_bGlobalVoice = false;            // voices follow the language
  inline static bool ms_bUseBundleString = false;        // texts come from their bundle once it is there
};

}  // namespace client
