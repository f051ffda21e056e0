/*
 * Turns the XML of the server information into the settings of several classes, all or none.
 * LoadCDNStringReal walks the table kAttributes, where the type of each target selects an overload
 * of AttributeReader; the readers check the text and only note the assignments in
 * ServerAttributes. Once attributes and regions are without fault, the notes are applied and the
 * values derived from them are set. GetVersionCheck and EventURLRefresh work on the stored values.
 */
#include "shell/server_info/server_info.h"

#include <array>
#include <optional>
#include <string_view>
#include <utility>
#include <variant>
#include <vector>

#include "engine/core/log.h"
#include "engine/core/text.h"
#include "engine/data/xml.h"
#include "engine/device/device.h"
#include "net/web/recv_global_data.h"
#include "net/web/url_define.h"
#include "net/web/web_packet_module.h"
#include "services/advertisements.h"
#include "shell/bundles/bundle_manager.h"
#include "shell/server_info/server_attributes.h"
#include "shell/server_info/server_regions.h"
#include "tables/game_table_data_loader.h"
#include "tables/string_manager.h"

namespace client {
namespace {

// An attribute that must be there, though nothing here needs it.
struct Unread {};
// Like Unread, but the text must also be a whole number, or the file is refused.
struct UnreadNumber {};
// A whole number and the place in a text such as "5000,20"; an empty text changes nothing.
struct Pair {
  std::int32_t* first;
  std::int32_t* second;
};
using Target = std::variant<std::string*, std::int32_t*, float*, bool*, Pair, Unread, UnreadNumber>;

struct Attribute {
  std::string_view strName;
  Target kTarget;
  std::string_view strLiveName = {};  // where developers have servers of their own
};

// A missing attribute refuses the whole file, even where the target is Unread. A name may occur
// twice, as "mdf" does, to set two variables from one attribute.
const Attribute kAttributes[] = {
    {"open", &ServerInfo::ms_iOpen},
    {"weakversion", &ServerInfo::m_strWeakVersion},
    {"minversion", &ServerInfo::m_strMinVersion},
    {"mdf", &GameTableDataLoader::g_iUpdateCount},
    {"mdf", &GameTableDataLoader::UPDATECOUNT},
    {"bundleinfo", &BundleManager::ms_strInfoPath},
    {"globalbundleinfo", &BundleManager::ms_strInfoPathGlobal},
    {"bundleurl", &BundleManager::ms_strURL},
    {"policyurl1", Unread()},
    {"policyurl2", &ServerInfo::ms_strPolicyURL2},
    {"globalvoice", &LanguageSwitches::ms_bGlobalVoice},
    {"lang", &LanguageSwitches::ms_iLanguageEnable},
    {"voice", &LanguageSwitches::ms_iVoiceEnable},
    {"multienable", &ServerInfo::ms_iMultiEnable},
    {"bundlestring", &LanguageSwitches::ms_bUseBundleString},
    {"usead", &Advertisements::ms_bUseAD},
    {"IntersitiPer", &Advertisements::ms_iInterstiPercent},
    {"IntersitiCount", &Advertisements::ms_iInterstiCount},
    {"defgame", &ServerInfo::ms_iDefalutGameID},
    {"gamedns", &URLDefine::g_strGameServerDomain, "realgamedns"},
    {"portraiturl", &URLDefine::g_strPortraitURL, "realportraiturl"},
    {"workbookimgurl", &ServerInfo::ms_strWorkbookImgURL, "realworkbookimgurl"},
    {"cafeurl", &ServerInfo::ms_strCafeURL, "live_cafeurl"},
    {"updateurl", &ServerInfo::ms_strApplicationURL},
    {"bannerurl", Unread()},
    {"bannerimage", Unread()},
    {"upbannerurl", Unread()},
    {"upbannerimage", Unread()},
    {"billingserver", Unread()},
    {"openmainstore", UnreadNumber()},
    {"useengineweb", &WebPacketModule::ms_bUseEngineWeb},
    {"encode", &URLDefine::g_bEncoding},
    {"compress", &WebPacketModule::ms_useCompress},
    {"debuginfo", &ServerInfo::ms_iDebugInfoLevel},
    {"restore", &ServerInfo::ms_bRestore},
    {"shopiconurl", &ServerInfo::ms_strShopIconURL},
    {"workbookactive", &ServerInfo::ms_iWorkbookActive},
    {"workbookgrade", &ServerInfo::ms_bEnableWorkbookGrade},
    {"workbooklanguage", &ServerInfo::ms_bEnableWorkbookLanguage},
    {"workbookcategory", &ServerInfo::ms_bEnableWorkbookCategory},
    {"workbookcategory1", &ServerInfo::ms_iWorkbookCategoryGrade1},
    {"workbookcategory2", &ServerInfo::ms_iWorkbookCategoryGrade2},
    {"workbookcategory3", &ServerInfo::ms_iWorkbookCategoryGrade3},
    {"workbookcategory4", &ServerInfo::ms_iWorkbookCategoryGrade4},
    {"workbookcategory5", &ServerInfo::ms_iWorkbookCategoryGrade5},
    {"workbookcategory6", &ServerInfo::ms_iWorkbookCategoryGrade6},
    {"seasontheme", &ServerInfo::ms_iSeasonTheme},
    {"chatenable", &ServerInfo::ms_iChatEnable},
    {"channelcount", &ServerInfo::ms_iChannelCount},
    {"channelgroupcount", &ServerInfo::ms_iChannelGroupCount},
    {"slangurl", &ServerInfo::ms_strSLangDataURL},
    {"eventurl", &ServerInfo::ms_strEventOriURL},
    {"itemvisible", &ServerInfo::ms_iItemVisible},
    {"declaration", &ServerInfo::ms_iDeclarationCount},
    {"blockreviveballcount", &ServerInfo::ms_iBlockGameReviveBallCount},
    {"blockreviveballmultiplecycle", &ServerInfo::ms_iBlockGameReviveBallMultipleCycle},
    {"coin99", Pair{&QuickPackages::Coin99_Count, &QuickPackages::Coin99_Jewel}},
    {"heart99", Pair{&QuickPackages::Heart99_Count, &QuickPackages::Heart99_Jewel}},
    {"shopdown", &ServerInfo::ms_bUseShopIconURL},
    {"hsplayercount", &HideSeekConst::ms_iPlayerCount},
    {"hshidetime", &HideSeekConst::ms_fHideTime},
    {"hsseektime", &HideSeekConst::ms_fSeekTime},
    {"hscreate", &HideSeekConst::ms_bEnableCreate},
    {"hsblockmax", &HideSeekConst::ms_iMaxOwnBlockCount},
};

// Reads one attribute in the form that its target asks for.
struct AttributeReader {
  // The attributes being read; within this struct the name hides the table above.
  ServerAttributes& kAttributes;
  std::string_view strName;

  void operator()(std::string* target) const {
    // The text is read now, so that a fault shows before Apply; the closure owns its copy.
    kAttributes.Later([target, text = kAttributes.Text(strName)] { *target = text; });
  }
  void operator()(std::int32_t* target) const { Set(target, kAttributes.Number(strName)); }
  // Read as a whole number first: "60" becomes 60.0, and a target can't get a fraction this way.
  void operator()(float* target) const { Set(target, static_cast<float>(kAttributes.Number(strName))); }
  void operator()(bool* target) const { Set(target, kAttributes.Number(strName) > 0); }
  void operator()(Pair target) const {
    const std::string text = kAttributes.Text(strName);
    // Nothing is noted, so both variables keep their values, for "coin99" at first 2000 and 10.
    if (text.empty()) return;
    const std::vector<std::string_view> parts = engine::split(text, ',');
    Set(target.first, kAttributes.ToNumber(strName, parts[0]));
    // "5000,20" gives 5000 and 20. Without a comma the second part is read as "", and parts after
    // the second are ignored.
    Set(target.second, kAttributes.ToNumber(strName, parts.size() > 1 ? parts[1] : ""));
  }
  void operator()(Unread) const { kAttributes.Text(strName); }
  void operator()(UnreadNumber) const { kAttributes.Number(strName); }

 private:
  template <class T>
  void Set(T* target, T value) const {
    kAttributes.Later([target, value] { *target = value; });
  }
};

using Version = std::array<std::int64_t, 3>;

// Accepts exactly three whole numbers: "1.10.0" gives {1, 10, 0}, "1.10" gives nothing. Arrays
// compare number by number from the left, so 1.10.0 is newer than 1.9.9, which a comparison of the
// texts would get wrong.
std::optional<Version> ReadVersion(const std::string& strText) {
  const std::vector<std::string_view> parts = engine::split(strText, '.');
  Version version{};
  if (parts.size() != version.size()) return {};
  for (std::size_t i = 0; i < parts.size(); ++i) {
    const auto number = engine::parseInt(parts[i]);
    if (!number) return {};
    version[i] = *number;
  }
  return version;
}

}  // namespace

bool ServerInfo::LoadCDNStringReal(const std::string& strXml) {
  engine::XmlDocument document;
  std::string fault = document.parse(strXml) ? "" : document.error();
  // After a parse error the readers run on an empty element; what they miss there doesn't matter,
  // because the parser's message is already in fault.
  const engine::Xml root = fault.empty() ? document.dataRoot() : engine::Xml();
  ServerAttributes attributes(root);
  const bool dev = attributes.Number("dev") > 0;
  for (const Attribute& row : kAttributes) {
    // This is why "dev" is read before the table: with 1, "gamedns" is looked up, with 0
    // "realgamedns". Only the chosen name has to be there.
    const std::string_view name = dev || row.strLiveName.empty() ? row.strName : row.strLiveName;
    std::visit(AttributeReader{attributes, name}, row.kTarget);
  }
  if (fault.empty()) fault = attributes.GetFault();
  std::vector<ClientElement> regions;
  // The regions go into a local list, so that a fault in them leaves ClientInfo::ms_listRegion as
  // it was.
  if (fault.empty()) fault = ReadServerRegions(root, dev, regions);
  if (!fault.empty()) {
    engine::logWarning("Server information refused: " + fault);
    return false;
  }
  // From here on nothing refuses the file. Apply comes first, because FILE_URL needs the new
  // ms_strURL and EventURLRefresh the new ms_strEventOriURL.
  attributes.Apply();
  RecvGlobalData::Instance().m_bIsDev = dev;
  ClientInfo::ms_listRegion = std::move(regions);
  GameTableDataLoader::FILE_URL = BundleManager::ms_strURL + (dev ? "/table_dev/" : "/table/");
  EventURLRefresh();
  return true;
}

std::int32_t ServerInfo::GetVersionCheck() {
  const auto own = ReadVersion(engine::Device::current().version());
  const auto least = ReadVersion(m_strMinVersion), newest = ReadVersion(m_strWeakVersion);
  // An own or least version that can't be read counts as up to date.
  if (!own || !least) return 0;
  if (*own < *least) return 1;
  // Own 1.2.0 with least 1.3.0 has already given 1; own 1.9.9 with least 1.0.0 and newest 1.10.0
  // gives 2. An unreadable newest version gives 0.
  return newest && *own < *newest ? 2 : 0;
}

void ServerInfo::EventURLRefresh() {
  // Starting from the original each time, a second call for another language replaces the folder
  // instead of adding one.
  ms_strEventURL = ms_strEventOriURL;
  // An address with "html" anywhere in it is kept as it is, and so is a blank one.
  if (engine::trim(ms_strEventOriURL).empty() || ms_strEventOriURL.find("html") != std::string::npos) return;
  const Language* language = FindLanguage(StringManager::g_eCurrLanguage);
  // No slash is put before the name, so the base must end in one: "events/" becomes
  // "events/English/index.html" if the language isn't found.
  ms_strEventURL += std::string(language != nullptr ? language->strSystemName : "English") + "/index.html";
}

}  // namespace client
