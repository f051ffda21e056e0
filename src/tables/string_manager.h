#pragma once

#include <cstdint>
#include <string>
#include <string_view>

#include "tables/language.h"
#include "tables/slang_filter.h"
#include "tables/string_table.h"

namespace client {

// Every text that a player sees, by id, in the language that was chosen; and the filter that names
// and chat lines pass.
class StringManager {
 public:
  static constexpr const char* ms_strSLangFileName = "SLang{0}.txt";

  inline static std::int32_t g_eCurrLanguage = kUnknownLanguage;
  inline static bool ms_bLoadedSLangData = false;
  inline static std::string ms_strBundleVoiceStart = "korean_";  // the voice bundles of this language

  static void InitManager();
  static std::int32_t GetStringLocation();  // the system number of the language to use
  static void LoadStrings(std::int32_t iLanguage, bool bBuiltIn);

  // Id 0 and an unknown id give an empty text, the latter its digits if asked for.
  static std::string GetString(std::int64_t lID, bool bReturnIndex = false);
  static bool HasString(std::int64_t lID);  // for lists that end at the first id without a text
  static std::string GetLanguageName(eVoiceLocation eLocation);

  static bool InitSLangFilter(std::string strZip);  // false: it isn't a sound list
  static bool HasSLangWords(std::string_view strText);  // for names: they have capitals in place of blanks
  static std::string ReplaceSLangWord(std::string_view strText);

  // Keeps so many line feeds and drops the rest.
  static std::string ReplaceNewLine(std::string_view strText, int iKeepCount, bool bCollapseWhiteSpace = false);
  static std::string ReplaceWhiteSpace(std::string_view strText);

 private:
  static StringTable ms_dicStrings;
  static SlangFilter ms_kSLangFilter;
};

}  // namespace client
