/*
 * Checks which word list is in force after Restore(), in folders of its own. The list in the
 * content folder is the fallback; one accepted by Take() is kept in the data folder and goes
 * before it.
 */
#include "shell/word_list.h"

#include <gtest/gtest.h>

#include "engine/data/zip.h"
#include "engine/files/files.h"
#include "engine/files/folders.h"
#include "tables/string_manager.h"

namespace client {
namespace {

std::string listOf(const std::string& words) { return *engine::writeZip({{"SLang1.txt", words}}); }

TEST(WordListTest, TheLastGoodListStaysInForceFromStartToStart) {
  const std::string place = testing::TempDir() + "word_list";
  engine::removeFolder(place);
  const engine::Folders folders({place + "/cache", place + "/data", place + "/content"});
  ASSERT_TRUE(engine::writeFile(folders.content() + "/slang.zip", listOf("own")));
  // Names both words if both are filtered, so an exact comparison also proves that the other list
  // is not in force.
  const auto inForce = [] {
    return std::string(StringManager::HasSLangWords("own") ? "own " : "") +
           (StringManager::HasSLangWords("new") ? "new" : "");
  };
  WordList::Restore();
  EXPECT_EQ(inForce(), "own ");
  EXPECT_FALSE(StringManager::ms_bLoadedSLangData) << "the server isn't asked any more";

  EXPECT_TRUE(WordList::Take(listOf("new")));
  EXPECT_FALSE(WordList::Take("no list"));
  // Replaces the filter in memory, so that "new" can only come back from what Take() kept.
  StringManager::InitSLangFilter(listOf(""));
  WordList::Restore();
  EXPECT_EQ(inForce(), "new");

  // A disk can fail, too.
  for (const char* kept : {"broken", ""}) {
    ASSERT_TRUE(engine::writeFile(folders.data() + "/slang.zip", kept));
    StringManager::InitSLangFilter(listOf(""));
    WordList::Restore();
    EXPECT_EQ(inForce(), "own ") << kept;
  }
}

}  // namespace
}  // namespace client
