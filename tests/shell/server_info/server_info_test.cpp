/*
 * Feeds small XML texts to ServerInfo::LoadCDNStringReal and checks which values reach the static
 * members of other classes. The fixture fills two attribute maps with a set that loads; a test
 * changes single entries, and load() writes both maps out as one info element with one region
 * inside. The targets are static and outlive a test, so a test has to load whatever it wants to
 * compare. The version test needs no XML: it sets the two version strings itself and calls
 * GetVersionCheck.
 */
#include "shell/server_info/server_info.h"

#include <gtest/gtest.h>

#include <map>
#include <string>

#include "engine/core/log.h"
#include "engine/device/device.h"
#include "net/socket/client_info.h"
#include "net/web/url_define.h"
#include "services/advertisements.h"
#include "shell/bundles/bundle_manager.h"
#include "tables/game_table_data_loader.h"
#include "tables/string_manager.h"

namespace client {
namespace {

using Attributes = std::map<std::string, std::string>;

// Begins each pair with a space, so that the result can follow an element name directly. Values go
// in unescaped: a test value must not contain a double quote, an ampersand or a less-than sign.
std::string write(const Attributes& attributes) {
  std::string text;
  for (const auto& [name, value] : attributes) text += " " + name + "=\"" + value + "\"";
  return text;
}

class ServerInfoTest : public testing::Test {
 protected:
  ServerInfoTest() {
    for (const char* number : {"mdf",
                               "dev",
                               "globalvoice",
                               "lang",
                               "voice",
                               "multienable",
                               "bundlestring",
                               "usead",
                               "IntersitiPer",
                               "IntersitiCount",
                               "defgame",
                               "openmainstore",
                               "useengineweb",
                               "encode",
                               "compress",
                               "debuginfo",
                               "restore",
                               "workbookactive",
                               "workbookgrade",
                               "workbooklanguage",
                               "workbookcategory",
                               "workbookcategory1",
                               "workbookcategory2",
                               "workbookcategory3",
                               "workbookcategory4",
                               "workbookcategory5",
                               "workbookcategory6",
                               "seasontheme",
                               "chatenable",
                               "channelcount",
                               "channelgroupcount",
                               "itemvisible",
                               "declaration",
                               "blockreviveballcount",
                               "blockreviveballmultiplecycle",
                               "shopdown",
                               "hsplayercount",
                               "hshidetime",
                               "hsseektime",
                               "hscreate",
                               "hsblockmax"}) {
      // A value that parses as a number for all of these, so that a refused load points to the
      // entry a test has changed.
      root[number] = "1";
    }
    // coin99 and heart99 stand among the texts because their value is a pair such as 5000,20; a
    // single number is refused, as the fault test shows for coin99.
    for (const char* text : {"bundleinfo",
                             "globalbundleinfo",
                             "bundleurl",
                             "policyurl1",
                             "policyurl2",
                             "gamedns",
                             "realgamedns",
                             "portraiturl",
                             "realportraiturl",
                             "workbookimgurl",
                             "realworkbookimgurl",
                             "cafeurl",
                             "live_cafeurl",
                             "updateurl",
                             "bannerurl",
                             "bannerimage",
                             "upbannerurl",
                             "upbannerimage",
                             "billingserver",
                             "shopiconurl",
                             "slangurl",
                             "eventurl",
                             "coin99",
                             "heart99"}) {
      root[text] = "";
    }
    root["open"] = "1";
    root["minversion"] = root["weakversion"] = "1.0.0";
    // chatcount 2 calls for chatip1 and chatip2 with their ports, and pvpcount 0 for no such
    // entries at all. The live_ addresses differ from the plain ones, so a check can tell which
    // set was taken.
    region = {
        {"chatRoomcount", "1"},          {"pvpRoomcount", "1"},    {"realtimedns", "0"}, {"realtimeip", "10.0.0.1"},
        {"live_realtimeip", "10.1.0.1"}, {"realtimeport", "1"},    {"chatcount", "2"},   {"chatdns", "1"},
        {"live_chatip1", "127.0.0.1"},   {"chatip1", "127.0.0.2"}, {"chatport1", "11"},  {"live_chatip2", "127.0.0.3"},
        {"chatip2", "127.0.0.4"},        {"chatport2", "12"},      {"pvpcount", "0"},    {"pvpdns", "0"},
        {"mmogamecount", "0"},           {"mmogamedns", "0"}};
  }
  // Writes the maps anew at each call, so that changes made since the last load count. The remark
  // before the region would show up as a wrong number of regions if the loader took it for one.
  bool load() {
    return ServerInfo::LoadCDNStringReal("<?xml version=\"1.0\"?><info" + write(root) + "><!-- one region --><region" +
                                         write(region) + "/></info>");
  }

  // No test clears it, so each reason that the fault test looks for names an attribute of its own;
  // a repeated one could be met by an older message.
  engine::LogCapture log;
  Attributes root, region;
};

TEST_F(ServerInfoTest, ValuesReachThoseWhoUseThem) {
  root["bundleurl"] = "http://cdn";
  root["mdf"] = "7";
  root["gamedns"] = "dev";
  root["realgamedns"] = "live";
  root["coin99"] = "5000,20";
  root["heart99"] = "";
  root["multienable"] = "2";
  root["eventurl"] = "http://event/";
  root["dev"] = "0";
  // Static as well, and part of the expected event address below, so it must be set before the
  // load.
  StringManager::g_eCurrLanguage = kEnglishLanguage;
  ASSERT_TRUE(load()) << log.text();
  EXPECT_EQ(GameTableDataLoader::FILE_URL + GameTableDataLoader::UPDATECOUNT, "http://cdn/table/7");
  EXPECT_EQ(URLDefine::g_strGameServerDomain, "live");
  EXPECT_TRUE(Advertisements::ms_bUseAD);
  EXPECT_EQ(QuickPackages::Coin99_Count, 5000);
  EXPECT_EQ(QuickPackages::Coin99_Jewel, 20);
  EXPECT_EQ(QuickPackages::Heart99_Count, 10);
  EXPECT_EQ(HideSeekConst::ms_fSeekTime, 1);
  // multienable is read as bits: 2 has only bit 1 set, so game 1 is on and game 2 is off. Game 33
  // is on too, which fits a bit number taken modulo 32, as 33 % 32 is 1.
  EXPECT_TRUE(ServerInfo::IsEnableMultiGame(1) && ServerInfo::IsEnableMultiGame(33));
  EXPECT_FALSE(ServerInfo::IsEnableMultiGame(2));
  // An address that ends in a slash is completed with the current language and index.html; one
  // that names a page, as in the second load, stays as it is.
  EXPECT_EQ(ServerInfo::ms_strEventURL, "http://event/English/index.html");

  // Loaded again, the regions are these and not more.
  root["dev"] = "1";
  root["eventurl"] = "http://event/today.html";
  ASSERT_TRUE(load());
  EXPECT_EQ(GameTableDataLoader::FILE_URL, "http://cdn/table_dev/");
  EXPECT_EQ(URLDefine::g_strGameServerDomain, "dev");
  EXPECT_EQ(ServerInfo::ms_strEventURL, "http://event/today.html");
  ASSERT_EQ(ClientInfo::ms_listRegion.size(), 1u);
  const ClientElement& element = ClientInfo::ms_listRegion[0];
  EXPECT_EQ(element.m_kRealTimeServer.m_strHost, "10.0.0.1");
  // realtimedns is 0 and leaves m_kAddress unset; the chat servers, under chatdns 1, have one.
  EXPECT_FALSE(element.m_kRealTimeServer.m_kAddress);
  ASSERT_EQ(element.m_listChatServer.size(), 2u);
  // The attributes count from 1 and the list from 0, so entry 1 comes from chatip2 and chatport2.
  // With dev 1 it is the plain address, not live_chatip2.
  EXPECT_EQ(element.m_listChatServer[1].m_strHost, "127.0.0.4");
  EXPECT_EQ(element.m_listChatServer[1].m_iPort, 12);
  EXPECT_TRUE(element.m_listChatServer[1].m_kAddress);
  EXPECT_TRUE(element.m_listPVPServer.empty());
}

TEST_F(ServerInfoTest, AFaultLeavesEverythingAsItWas) {
  root["bundleurl"] = "http://good";
  ASSERT_TRUE(load());
  root["bundleurl"] = "http://bad";
  const Attributes goodRoot = root, goodRegion = region;
  const auto refuses = [&](const std::string& reason) {
    EXPECT_FALSE(load()) << reason;
    EXPECT_TRUE(log.contains(reason)) << log.text();
    EXPECT_EQ(BundleManager::ms_strURL, "http://good") << reason;
    EXPECT_EQ(ClientInfo::ms_listRegion.size(), 1u);
    root = goodRoot;
    region = goodRegion;
  };
  root.erase("hsblockmax");
  refuses("\"hsblockmax\" is missing");
  root["open"] = "yes";
  refuses("\"open\" is no number");
  // Digits only, but more than the 2147483647 that fits into 32 bits.
  root["channelcount"] = "99999999999";
  refuses("\"channelcount\" is no number");
  root["coin99"] = "5000";
  refuses("\"coin99\" is no number");
  // The count is followed only as far as there are attributes: chatip1 and chatip2 exist, chatip3
  // doesn't, and the load ends there. The message counts regions from 1.
  region["chatcount"] = "2000000000";
  refuses("region 1: \"chatip3\" is missing");
  // Only the refusal is checked here, as more than one reason may apply: the second text has
  // neither a declaration nor attributes.
  for (const char* text : {"", "<info/>", "<?xml version=\"1.0\"?>", "<?xml version=\"1.0\"?><info/>"}) {
    EXPECT_FALSE(ServerInfo::LoadCDNStringReal(text)) << text;
  }
}

TEST_F(ServerInfoTest, VersionsAreComparedAsNumbers) {
  // phone is never passed on. Being alive is enough for GetVersionCheck to see its version(), so
  // it must stay in scope during the loop.
  struct Phone : engine::Device {
    std::string own;
    std::string version() const override { return own; }
  } phone;
  // The expected result is 1 when own lies below least, 2 when it reaches least but lies below
  // newest, and 0 otherwise or when a version can't be compared.
  struct Case {
    const char* own;
    const char* least;
    const char* newest;
    int result;
  };
  // The first row tells numbers from text: as text, 1.2.9 would come after 1.2.10. The last three
  // rows have a version without exactly three parts, in own, least and newest in turn, and give 0
  // although 1.0 is below 2.0.0.
  for (const auto& [own, least, newest, result] : {
           Case{"1.2.9", "1.2.10", "1.2.10", 1},
           Case{"1.3.0", "1.2.10", "1.3.0", 0},
           Case{"2.0.0", "1.9.9", "2.0.1", 2},
           Case{"1.0.0", "1.0.0", "1.0.0", 0},
           Case{"1.0", "2.0.0", "2.0.0", 0},
           Case{"1.0.0", "2.0.0.0", "2.0.0", 0},
           Case{"1.0.0", "1.0.0", "2.0", 0},
       }) {
    phone.own = own;
    ServerInfo::m_strMinVersion = least;
    ServerInfo::m_strWeakVersion = newest;
    EXPECT_EQ(ServerInfo::GetVersionCheck(), result) << own << " " << least << " " << newest;
  }
}

}  // namespace
}  // namespace client
