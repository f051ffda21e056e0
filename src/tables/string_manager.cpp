/*
 * Chooses a language, loads its text files into one shared table and answers look-ups by id from
 * it; beside that it holds the word filter and tidies typed text. The look-ups load the built-in
 * texts by themselves while no language is set, so they need no earlier InitManager. LoadStrings
 * empties the table before it reads, whereas a new word list replaces the old one after all its
 * parts were read.
 */
#include "tables/string_manager.h"

#include <algorithm>
#include <optional>
#include <utility>

#include "engine/core/log.h"
#include "engine/core/text.h"
#include "engine/data/zip.h"
#include "foundation/kept.h"
#include "tables/game_data_util.h"

namespace client {
namespace {

// All parts together. Each letter takes many times its size in the filter.
constexpr std::size_t kLargestWordList = 4u << 20;

}  // namespace

StringTable StringManager::ms_dicStrings;
SlangFilter StringManager::ms_kSLangFilter;

void StringManager::InitManager() {
  constexpr int kLeastChoice = 2;  // smaller numbers count as no choice
  if (kept::Language.Get() < kLeastChoice) kept::Language.Set(DeviceLanguage::ms_iSystemNumber);
  LoadStrings(GetStringLocation(), true);
}

std::int32_t StringManager::GetStringLocation() {
  const int chosen = kept::Language.Has() ? kept::Language.Get() : DeviceLanguage::ms_iSystemNumber;
  const Language* language = FindLanguage(chosen);
  if (language == nullptr) return kEnglishLanguage;
  // The language switches count from location 1: location 3 is tested at bit 2. The voice switches
  // in LoadStrings use the location number unshifted.
  const int bit = static_cast<int>(language->eLocation) - 1;
  return (LanguageSwitches::ms_iLanguageEnable >> bit & 1) != 0 ? chosen : kEnglishLanguage;
}

void StringManager::LoadStrings(std::int32_t iLanguage, bool bBuiltIn) {
  // Set even where the language isn't listed or no file can be read, so that the look-ups don't
  // start the loading anew at each call.
  g_eCurrLanguage = iLanguage;
  const Language* language = FindLanguage(iLanguage);
  if (LanguageSwitches::ms_bGlobalVoice) {
    const int bit = language != nullptr ? static_cast<int>(language->eLocation) : 0;
    const bool recorded = language != nullptr && (LanguageSwitches::ms_iVoiceEnable >> bit & 1) != 0;
    // A language without recorded voices borrows the English ones, with the prefix "english_".
    ms_strBundleVoiceStart = std::string(recorded ? language->strWord : "english") + "_";
  }
  ms_dicStrings = {};
  if (language == nullptr) return;
  const std::string word(language->strWord);
  for (const std::string_view category : GetStringCategories()) {
    const std::string file = std::string(category) + word;
    const std::optional<std::string> text = bBuiltIn ? GameDataUtil::LoadTable("Strings/" + word + "/" + file)
                                                     : GameDataUtil::LoadBundleTable("strings", file);
    // A category whose file is absent is passed over. Where two categories hold the same id, the
    // later one wins.
    if (text) ms_dicStrings.Add(*text, file);
  }
}

bool StringManager::HasString(std::int64_t lID) {
  if (g_eCurrLanguage == kUnknownLanguage) InitManager();
  const std::string* text = ms_dicStrings.Find(lID);
  return text && !text->empty();
}

std::string StringManager::GetString(std::int64_t lID, bool bReturnIndex) {
  if (g_eCurrLanguage == kUnknownLanguage) InitManager();
  if (lID == 0) return {};
  // An id that is listed with an empty text ends here: it isn't logged and doesn't give its
  // digits, though HasString denies it.
  if (const std::string* text = ms_dicStrings.Find(lID)) return *text;
  engine::logInfo("None StringTable ID : " + std::to_string(lID));
  return bReturnIndex ? std::to_string(lID) : std::string();
}

std::string StringManager::GetLanguageName(eVoiceLocation eLocation) {
  const Language* language = FindLanguage(eLocation);
  return language != nullptr ? std::string(language->strName) : std::to_string(static_cast<int>(eLocation));
}

// One part that can't be read spoils the list: the one before stays in force.
bool StringManager::InitSLangFilter(std::string strZip) {
  engine::ZipArchive archive;
  if (!archive.openBytes(std::move(strZip))) {
    engine::logWarning("Word list refused: " + archive.error());
    return false;
  }
  std::string words;
  for (int i = 1;; ++i) {
    const std::string name = engine::fill(ms_strSLangFileName, {std::to_string(i)});
    // Parts are numbered from 1 without gaps, and the first absent number ends the list. Part 1 is
    // exempt, so an archive without it fails at the read below instead of passing as an empty
    // list.
    if (i > 1 && !archive.has(name)) break;
    const auto part = archive.read(name, kLargestWordList - words.size());
    if (!part) {
      engine::logWarning("Word list refused: " + name + " is missing, damaged or too long");
      return false;
    }
    words += *part;
  }
  ms_kSLangFilter = {};
  ms_kSLangFilter.Add(words);
  ms_bLoadedSLangData = true;
  return true;
}

bool StringManager::HasSLangWords(std::string_view strText) {
  // Entries that count only as whole words need gaps around them, and a name shows its gaps only
  // once it is split at its capitals.
  return ms_kSLangFilter.Finds(strText) || ms_kSLangFilter.Finds(engine::splitAtCapitals(strText));
}

std::string StringManager::ReplaceSLangWord(std::string_view strText) { return ms_kSLangFilter.Mask(strText); }

std::string StringManager::ReplaceNewLine(std::string_view strText, int iKeepCount, bool bCollapseWhiteSpace) {
  std::string text = bCollapseWhiteSpace ? ReplaceWhiteSpace(strText) : std::string(strText);
  // The count goes down at line feeds alone, as && skips it for other characters. With iKeepCount
  // 1, "a\nb\nc" becomes "a\nbc": the first feed compares 1 and leaves 0, the second compares 0
  // and goes.
  std::erase_if(text, [&iKeepCount](char c) { return c == '\n' && iKeepCount-- <= 0; });
  return text;
}

std::string StringManager::ReplaceWhiteSpace(std::string_view strText) {
  return engine::replaceAll(std::string(engine::trim(strText)), "   ", " ");
}

}  // namespace client
