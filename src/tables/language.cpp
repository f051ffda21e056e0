/*
 * Holds two constant lists, the languages and the text categories, and looks a language up by
 * either of its numbers. The spans and pointers that it hands out refer to static data, so they
 * stay valid for the whole run.
 */
#include "tables/language.h"

#include <array>

#include "engine/core/find.h"

namespace client {
namespace {

constexpr std::array kLanguages{
    Language{eVoiceLocation::Korean, 23, "korean", "한국어", "Korean"},
    Language{eVoiceLocation::English, kEnglishLanguage, "english", "English", "English"},
    Language{eVoiceLocation::Japanese, 22, "japanese", "日本語", "Japanese"},
    Language{eVoiceLocation::Thai, 36, "thai", "Thai", "Thai"},
    Language{eVoiceLocation::Vietnamese, 39, "vietnamese", "Vietnamese", "Vietnamese"},
    Language{eVoiceLocation::Spanish, 34, "spanish", "Spanish", "Spanish"},
    Language{eVoiceLocation::Indonesian, 20, "indonesian", "Indonesian", "Indonesian"},
    Language{eVoiceLocation::French, 14, "french", "French", "French"},
    Language{eVoiceLocation::Portuguese, 28, "portuguese", "Portuguese", "Portuguese"},
    Language{eVoiceLocation::ChineseSimplified, 40, "chinesesimplified", "中国 (简体)", "ChineseSimplified"},
    Language{eVoiceLocation::ChineseTraditional, 41, "chinesetraditional", "中國 (簡體)", "ChineseTraditional"},
    Language{eVoiceLocation::German, 15, "german", "German", "German"},
    Language{eVoiceLocation::Russian, 30, "russian", "русский", "Russian"},
    Language{eVoiceLocation::Italian, 21, "italian", "Italian", "Italian"},
};

// The order decides which text wins: one from ActorDesc_ replaces the same one from UnitName_. The
// size is written out, so an added name needs a larger number to compile, while too large a number
// would leave empty names at the end.
constexpr std::array<std::string_view, 18> kCategories{
    "UnitName_",
    "Message_",
    "UI_",
    "ShopDescription_",
    "Talk_",
    "Run_",
    "Post_",
    "Customizing_",
    "MMOItemName_",
    "MMOItemDesc_",
    "MMOFashionName_",
    "MMOFashionDesc_",
    "WorkbookCategory_",
    "MMOEffectDesc_",
    "MMOFishing_",
    "MemoryGame_",
    "ActorName_",
    "ActorDesc_",
};

}  // namespace

std::span<const Language> GetLanguages() { return kLanguages; }

// System number 10 finds the English entry; kUnknownLanguage has no entry, so callers must be
// ready for a null result.
const Language* FindLanguage(std::int32_t iSystemNumber) {
  return engine::findBy(kLanguages, iSystemNumber, &Language::iSystemNumber);
}

const Language* FindLanguage(eVoiceLocation eLocation) {
  return engine::findBy(kLanguages, eLocation, &Language::eLocation);
}

std::span<const std::string_view> GetStringCategories() { return kCategories; }

}  // namespace client
