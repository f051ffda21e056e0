/*
 * Checks how StringManager picks a language, loads its texts, chooses a voice prefix, filters
 * words and trims line feeds. The manager keeps its state in statics, so the fixture sets the
 * language, the voice prefix and the switches anew before each test, and it serves a few texts
 * from memory. The first GetString chooses and loads a language by itself; LoadStrings and
 * InitManager can also be called outright.
 */
#include "tables/string_manager.h"

#include <gtest/gtest.h>

#include <map>

#include "engine/data/zip.h"
#include "engine/files/preferences.h"
#include "tables/table_source.h"

namespace client {
namespace {

// Serves both kinds of text from one map: a bundle's under bundle:asset, a built-in one under its
// path. The map holds just the attributes, which find wraps into a whole document.
class Texts final : public TableSource {
 public:
  std::optional<std::string> LoadBundleText(const std::string& bundle, const std::string& asset) override {
    return find(bundle + ":" + asset);
  }
  std::optional<std::string> LoadBuiltInText(const std::string& path) override { return find(path); }

  std::map<std::string, std::string> files;

 private:
  std::optional<std::string> find(const std::string& name) const {
    const auto file = files.find(name);
    return file != files.end() ? std::optional("<?xml version=\"1.0\"?><texts " + file->second + "/>") : std::nullopt;
  }
};

class StringManagerTest : public testing::Test {
 protected:
  StringManagerTest() {
    // With no language known, the first GetString has to choose one.
    StringManager::g_eCurrLanguage = kUnknownLanguage;
    StringManager::ms_strBundleVoiceStart = "korean_";
    DeviceLanguage::ms_iSystemNumber = 23;
    setSwitches(4099, 0, false);
    texts.files = {{"Strings/korean/UI_korean", "s1=\"확인\" s2=\"둘\""},
                   {"Strings/korean/UnitName_korean", "s1=\"old\" s3=\"a&#10;b &amp; c\""},
                   {"Strings/english/UI_english", "s1=\"OK\""},
                   {"strings:UI_korean", "s1=\"새 글\""}};
  }
  ~StringManagerTest() override { setSwitches(4099, 0, false); }

  static void setSwitches(int languages, int voices, bool globalVoice) {
    LanguageSwitches::ms_iLanguageEnable = languages;
    LanguageSwitches::ms_iVoiceEnable = voices;
    LanguageSwitches::ms_bGlobalVoice = globalVoice;
  }

  engine::Preferences preferences;
  Texts texts;
};

TEST_F(StringManagerTest, TheFirstQuestionLoadsTheDevicesLanguage) {
  EXPECT_EQ(StringManager::GetString(1), "확인");  // the later category wins
  EXPECT_EQ(StringManager::GetString(3), "a\nb & c");
  EXPECT_EQ(StringManager::GetString(0, true), "");
  EXPECT_EQ(StringManager::GetString(99), "");
  EXPECT_EQ(StringManager::GetString(99, true), "99");
  EXPECT_EQ(preferences.getInt("Language"), 23);

  // s1 now comes from the bundle, and s2, which only the built-in file has, is gone: a load
  // doesn't add to the texts before it.
  StringManager::LoadStrings(23, false);
  EXPECT_EQ(StringManager::GetString(1), "새 글");
  EXPECT_EQ(StringManager::GetString(2), "");
}

TEST_F(StringManagerTest, ChoosesAmongTheServersLanguages) {
  struct Case {
    int stored, device, mask, expected;
  };
  // What is stored goes before the device's language, and 10 stands in when the choice isn't
  // allowed: a stored 40 passes with mask 512, but with 4099 it gives 10 and not the device's 23.
  const Case cases[] = {
      {0, 23, 4099, 23}, {0, 23, 2, 10},     {1, 1, 4099, 10},  // Arabic isn't among the languages
      {40, 23, 512, 40}, {40, 23, 4099, 10}, {30, 23, 4099, 30},
  };
  for (const Case& c : cases) {
    // InitManager may store its choice, which the next case would take for its own stored one.
    preferences.removeAll();
    if (c.stored != 0) preferences.setInt("Language", c.stored);
    DeviceLanguage::ms_iSystemNumber = c.device;
    LanguageSwitches::ms_iLanguageEnable = c.mask;
    StringManager::InitManager();
    EXPECT_EQ(StringManager::g_eCurrLanguage, c.expected) << c.stored << " " << c.device << " " << c.mask;
  }
}

TEST_F(StringManagerTest, VoicesFollowWhereTheyAreRecorded) {
  StringManager::LoadStrings(40, true);
  EXPECT_EQ(StringManager::ms_strBundleVoiceStart, "korean_");
  setSwitches(4099, 1 << 10, true);
  StringManager::LoadStrings(40, true);
  EXPECT_EQ(StringManager::ms_strBundleVoiceStart, "chinesesimplified_");
  StringManager::LoadStrings(23, true);
  EXPECT_EQ(StringManager::ms_strBundleVoiceStart, "english_");
}

TEST_F(StringManagerTest, TheWordListIsOneTextInParts) {
  StringManager::InitSLangFilter("no archive");
  EXPECT_FALSE(StringManager::HasSLangWords("evil"));
  // Parts are joined with nothing between them, so ev and il make evil. Counting stops at the
  // missing SLang3, which is why ok is no word.
  StringManager::InitSLangFilter(
      *engine::writeZip({{"SLang1.txt", "bad|ev"}, {"SLang2.txt", "il"}, {"SLang4.txt", "|ok"}}));
  EXPECT_TRUE(StringManager::HasSLangWords("e v i l"));
  EXPECT_FALSE(StringManager::HasSLangWords("ok"));
  EXPECT_EQ(StringManager::ReplaceSLangWord("not BAD"), "not ***");

  // A list with a bad part changes nothing; one without words is a list, too.
  std::string damaged = *engine::writeZip({{"SLang1.txt", "worse"}, {"SLang2.txt", "much later"}});
  // The first hit is the entry itself, and 12 is past its name of 10 characters. The flipped bit
  // spoils the second part only, so worse would get in if parts were taken over before all were
  // read.
  damaged[damaged.find("SLang2.txt") + 12] ^= 1;
  for (const std::string& bad :
       {damaged, std::string(), *engine::writeZip({{"SLang2.txt", "worse"}}),
        *engine::writeZip({{"SLang1.txt", "worse|"}, {"SLang2.txt", std::string(5 << 20, '|')}})}) {
    EXPECT_FALSE(StringManager::InitSLangFilter(bad));
    EXPECT_FALSE(StringManager::HasSLangWords("worse"));
    EXPECT_TRUE(StringManager::HasSLangWords("bad"));
  }
  EXPECT_TRUE(StringManager::InitSLangFilter(*engine::writeZip({{"SLang1.txt", ""}})));
  EXPECT_FALSE(StringManager::HasSLangWords("bad"));
}

TEST_F(StringManagerTest, KeepsTheFirstLineFeeds) {
  EXPECT_EQ(StringManager::ReplaceNewLine("a\nb\nc\n", 1), "a\nbc");
  EXPECT_EQ(StringManager::ReplaceNewLine("a\nb\nc", 0), "abc");
  EXPECT_EQ(StringManager::ReplaceNewLine("a\nb\nc", 2), "a\nb\nc");
  // With the last argument true, blanks at both ends go and the long gap shrinks to two.
  EXPECT_EQ(StringManager::ReplaceNewLine("  a      b ", 1, true), "a  b");
}

}  // namespace
}  // namespace client
