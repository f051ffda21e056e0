/*
 * Makes the word list from the project's content, loads it into the client's filter and tests that
 * filter from both sides. Harmless text must come back unchanged and unreported, while abuse must
 * be masked or reported even when it is spaced out, dotted or hidden in a name. The list is loaded
 * once into the static state of StringManager, and all tests of the suite rely on it.
 */
#include <gtest/gtest.h>

#include <filesystem>

#include "engine/core/text.h"
#include "engine/files/files.h"
#include "tables/string_manager.h"
#include "tools/content_maker/content_maker.h"
#include "tools/content_maker/workshop.h"

namespace content {
namespace {

const std::string kContent = CLIENT_ROOT "/content/";

class WordListTest : public testing::Test {
 protected:
  // Runs once, before the first test of the suite. The zip is read into memory before the folder
  // is removed, so nothing made here stays on disk.
  static void SetUpTestSuite() {
    const std::string made = testing::TempDir() + "word_list_made";
    Workshop workshop(kContent, made);
    makeWordList(workshop);
    EXPECT_TRUE(client::StringManager::InitSLangFilter(*engine::readFile(made + "/published/slang.zip")));
    engine::removeFolder(made);
  }

  // Checks line by line, so that a failure shows the line it is about and no word can form across
  // a line break. Masking and reporting are asked separately, since both must leave the line
  // alone. Answers how many lines it has checked.
  static int passes(std::string_view text) {
    const std::vector<std::string_view> lines = engine::split(text, '\n');
    for (const std::string_view line : lines) {
      EXPECT_EQ(client::StringManager::ReplaceSLangWord(line), line);
      EXPECT_FALSE(client::StringManager::HasSLangWords(line)) << line;
    }
    return static_cast<int>(lines.size());
  }
};

TEST_F(WordListTest, WhatTheClientItselfSaysPasses) {
  int lines = 0;
  for (const char* folder : {"strings", "tables", "pages"}) {
    for (const auto& entry : std::filesystem::recursive_directory_iterator(kContent + folder)) {
      // The text that was read lives until the end of this statement, long enough for the views
      // that passes takes of it.
      if (entry.is_regular_file()) lines += passes(*engine::readFile(entry.path().string()));
    }
  }
  // Without a lower bound, folders with hardly any text would pass as well.
  EXPECT_GT(lines, 1000);
}

// Each of these holds the letters of a listed word.
TEST_F(WordListTest, EverydayWordsNamesAndSentencesPass) {
  passes(R"(Push it! Isn't it fun? That's hit again.
My class sits in the grass and eats grapes, assorted.
Come closer, the door is closed.
An assistant assembles the scrapbook. Assess the massage!
Cassie, Dickson, Hancock, Bonner, Cummings, Wogan
Essex, Sussex, Middlesex, Scunthorpe, Milford
Fukuoka, Phuket, Niger, Nigeria, Pakistan, Japan
a cock-a-doodle-doo, a blue tit, a Maine coon, a sperm whale
shiitake with cucumber and spices
He laughed at the therapist. The rapper wrapped it.
A pedometer counts steps, a canal has locks, poorness hurts.
The hoe is in the shed. Santa says ho ho ho!
sixteen sextants, a dumbbell, an oxymoron, a fire-retardant title
Is the shop shut? Upstairs is open. Shut the door!
Get Jack off the swing! The white power ranger wins, the loser begins. Did you prick your finger?
xxx, lol, wow, omg)");
  // The same for Korean, where the letters may meet inside a longer word, across a blank or where
  // an ending joins a noun.
  passes(R"(이미 친구야. 다시 발견했어! 또다시 발표해.
보지 마, 먹어보지 그래. 늦게 자지 마!
이 새끼 고양이 귀여워. 고양이 새끼야? 새끼손가락 걸고 약속
전염병 조심해. 번개같이 달려왔어. 무지개같은 색
불이 꺼져 있어. 촛불이 꺼져 버렸어.
물고기 하나가 죽어 있어. 가방을 뒤져 봐. 누나가 뒤져 봤어.
엄마를 졸라서 샀어. 엿 먹자. 껌을 씹어 먹어.
3개년 계획, 이 년 동안, 몇 년도야? 8등신
도시락 싸가지고 와. 과자살래? 비싸가지고 못 샀어.
아저씨 발 조심하세요. 아저씨빨리 오세요!
자, 위를 봐! 노른자위, 왼쪽발이 아파
개, 새, 고양이 다 좋아. 검둥이는 우리 개야.
만족까지, 가족까지, 조까지 먹었어
카페도 가자. 메갈로돈, 색소폰, 무지개색기차
곤충의 변태, 한강간다, 이불알아, 공부랄까
어머니거야. 어머니미안해. 니가 먼저 가.
좀비야 죽어라 얍! 못난이 만두 먹자. 모자 벗은 사진이야. 똥남아있어.
ㅋㅋㅋ ㅎㅎ ㅠㅠ ㅇㅇ ㅅㄱ ㄱㅅ ㅈㅅ 오ㅗㅗㅗ)");
}

TEST_F(WordListTest, AbuseIsMaskedHoweverItIsWritten) {
  // Each masked character becomes one asterisk, and the signs between the letters count too: the
  // dotted word has 8 letters and 3 dots, so 11 asterisks, and its exclamation mark stays. Korean
  // is counted by characters rather than bytes, so a word of two syllables gives two.
  const std::pair<const char*, const char*> cases[] = {
      {"you are stupid!", "you are ******!"},
      {"what s h i t", "what *******"},
      {"ss.hh.ii.tt!", "***********!"},
      {"Nice ass", "Nice ***"},
      {"SHUT  UP", "********"},
      {"f_u_c_k", "*******"},
      {"send me (nudes)", "send me (*****)"},
      {"fu-ck a$$hole", "***** *******"},
      {"바 보야", "바 보야"},
      {"이 바보야", "이 **야"},
      {"시 발, 시발ㅋㅋㅋ", "***, *****"},
      {"개새끼들, 개1새끼", "***들, ****"},
      {"보지 빨아! 강간한다", "*****! ****"},
  };
  for (const auto& [text, masked] : cases) EXPECT_EQ(client::StringManager::ReplaceSLangWord(text), masked);
}

TEST_F(WordListTest, NamesHideNoWordBehindACapital) {
  // Names have no blanks, so a capital may mark where a word begins. One name is listed with a
  // small letter at that place too, and it must be caught all the same.
  for (const char* name : {"BigDick", "MrShit", "xNigger", "xnigger", "MiMoron", "TeamHitler"}) {
    EXPECT_TRUE(client::StringManager::HasSLangWords(name)) << name;
  }
  // Names of the same build that must pass, among them one whose neighbouring words would form a
  // listed word if the capitals were ignored.
  passes("EssexGirl\nCassieAnn\nDickson\nMcDonald\nPushItNow\nBigDuck");
}

}  // namespace
}  // namespace content
