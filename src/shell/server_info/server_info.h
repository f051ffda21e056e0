#pragma once

#include <cstdint>
#include <string>

namespace client {

// Sizes and prices of the small packages in the buy popup.
struct QuickPackages {
  inline static std::int32_t Coin99_Count = 2000;
  inline static std::int32_t Coin99_Jewel = 10;
  inline static std::int32_t Heart99_Count = 10;
  inline static std::int32_t Heart99_Jewel = 1;
};

// What the server decides about hide-and-seek.
struct HideSeekConst {
  inline static std::int32_t ms_iPlayerCount = 6;
  inline static float ms_fHideTime = 60;
  inline static float ms_fSeekTime = 180;
  inline static bool ms_bEnableCreate = false;  // blocks may be made
  inline static std::int32_t ms_iMaxOwnBlockCount = 3;
};

// The server information: one small archive, read at the start, tells whether the service is open, which clients are
// too old, where all other servers are, and how the game is tuned. The values below hold until it has been read.
// Others of its values lie with those who use them: Advertisements, LanguageSwitches, URLDefine, BundleManager ...
class ServerInfo {
 public:
  inline static bool ms_bCDNLoaded = false;
  inline static std::int32_t ms_iVersionCheck = -1;  // 0 up to date, 1 too old, 2 a newer one exists, -1 not known yet
  inline static std::int32_t ms_iOpen = 1;           // 0 closed, 100 closed with a notice
  inline static std::string m_strMinVersion = "1.0.0";
  inline static std::string m_strWeakVersion = "1.0.0";

  inline static std::string ms_strPolicyURL2;
  inline static std::string ms_strApplicationURL;  // where a newer client is to be had
  inline static std::string ms_strCafeURL;         // the community's pages
  inline static std::string ms_strEventURL, ms_strEventOriURL;
  inline static std::string ms_strSLangDataURL;  // words that nobody may write
  inline static std::string ms_strShopIconURL;
  inline static std::string ms_strWorkbookImgURL;
  inline static bool ms_bUseShopIconURL = false;

  inline static std::int32_t ms_iDebugInfoLevel = 0;
  inline static std::int32_t ms_iMultiEnable = 0;  // bit (game id & 31): for two players, too
  inline static std::int32_t ms_iDefalutGameID = 0;
  inline static bool ms_bRestore = true;
  inline static std::int32_t ms_iWorkbookActive = 1;
  inline static bool ms_bEnableWorkbookGrade = false;
  inline static bool ms_bEnableWorkbookLanguage = false;
  inline static bool ms_bEnableWorkbookCategory = false;
  // Bit (subject): the grade has it
  inline static std::int32_t ms_iWorkbookCategoryGrade1 = 0, ms_iWorkbookCategoryGrade2 = 0;
  inline static std::int32_t ms_iWorkbookCategoryGrade3 = 0, ms_iWorkbookCategoryGrade4 = 0;
  inline static std::int32_t ms_iWorkbookCategoryGrade5 = 0, ms_iWorkbookCategoryGrade6 = 0;
  inline static std::int32_t ms_iSeasonTheme = 0;
  inline static std::int32_t ms_iChatEnable = 0;  // 1 everywhere, 2 nowhere, else in tents
  inline static std::int32_t ms_iChannelCount = 100;
  inline static std::int32_t ms_iChannelGroupCount = 10;
  inline static std::int32_t ms_iItemVisible = 0;       // bit (group & 31): shops show items of the group
  inline static std::int32_t ms_iDeclarationCount = 3;  // posts that a user may report
  inline static std::int32_t ms_iBlockGameReviveBallCount = 1;
  inline static std::int32_t ms_iBlockGameReviveBallMultipleCycle = 100;

  // Takes all values of the file over, or, where one is missing or isn't right, none; the log then tells which.
  static bool LoadCDNStringReal(const std::string& strXml);
  static std::int32_t GetVersionCheck();  // as ms_iVersionCheck; needs the values
  static void EventURLRefresh();          // for the language of the texts
  static bool IsItemVisible(std::int32_t iGroup) { return iGroup <= 0 || (ms_iItemVisible >> (iGroup & 31) & 1) != 0; }
  static bool IsEnableMultiGame(std::int32_t iGameID) { return (ms_iMultiEnable >> (iGameID & 31) & 1) != 0; }
};

}  // namespace client
