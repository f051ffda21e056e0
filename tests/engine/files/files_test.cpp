/*
 * Checks the file functions, the preferences and the folders against a real file system. The
 * fixture gives each test a folder that is removed at its end, and the tests look at its listing
 * afterwards to see that failed or finished work leaves no stray files. One test changes limits of
 * the whole process and has to put them back.
 */
#include "engine/files/files.h"

#include <gtest/gtest.h>
#include <sys/resource.h>
#include <unistd.h>

#include <csignal>
#include <filesystem>
#include <limits>

#include "engine/core/log.h"
#include "engine/files/folders.h"
#include "engine/files/preferences.h"

namespace engine {
namespace {

class FilesTest : public testing::Test {
 protected:
  ~FilesTest() override { removeFolder(folder_); }

  // The process id keeps test programs that run at the same time apart. The folder isn't made
  // here: the first writeFile creates whatever folders its path needs.
  std::string folder_ =
      (std::filesystem::temp_directory_path() / ("client_files_test_" + std::to_string(::getpid()))).string();
};

TEST_F(FilesTest, WritesReadsAppendsAndLists) {
  const std::string path = folder_ + "/new/deep/a.txt";
  EXPECT_FALSE(readFile(path));
  // The length is given because a plain literal would end at the zero byte.
  EXPECT_TRUE(writeFile(path, std::string("a\0b", 3)));
  EXPECT_TRUE(appendFile(path, "c"));
  EXPECT_EQ(readFile(path), std::string("a\0bc", 4));
  EXPECT_TRUE(writeFile(path, "", Flush::Now));
  // An empty file is read as an empty text, which differs from the missing file above, where there
  // is no result at all.
  EXPECT_EQ(readFile(path), "");
  EXPECT_TRUE(appendFile(folder_ + "/new/deep/b.log", "123"));
  // The file has 3 bytes and the limit is 2: it is refused, not cut short.
  EXPECT_FALSE(readFile(folder_ + "/new/deep/b.log", 2));
  // A folder with a fitting name, which neither listing below may contain.
  createFolder(folder_ + "/new/deep/c.txt");
  EXPECT_EQ(listFiles(folder_ + "/new/deep"), (std::vector<std::string>{"a.txt", "b.log"}));  // no draft left
  EXPECT_EQ(listFiles(folder_ + "/new/deep", "?.txt"), std::vector<std::string>{"a.txt"});
  EXPECT_TRUE(listFiles(folder_ + "/none").empty());
  EXPECT_TRUE(removeFile(path));
  EXPECT_FALSE(removeFile(path));
}

TEST_F(FilesTest, OldDraftsOfKilledWritersGo) {
  // One file is an old draft, one a fresh draft and one old but no draft. Just the first may go,
  // as a fresh draft may still have a writer. The search starts a folder higher, so it must reach
  // into subfolders.
  const std::string deep = folder_ + "/anna/";
  for (const char* name : {"a.json.draft-x1Y2z3", "b.json.draft-broken", "c.json.broken"}) writeFile(deep + name, "x");
  const auto old = std::filesystem::file_time_type::clock::now() - std::chrono::hours(1);
  for (const char* name : {"a.json.draft-x1Y2z3", "c.json.broken"}) std::filesystem::last_write_time(deep + name, old);
  removeDrafts(folder_);
  EXPECT_EQ(listFiles(deep), (std::vector<std::string>{"b.json.draft-broken", "c.json.broken"}));
}

TEST_F(FilesTest, AFailedWriteLeavesTheOldContent) {
  const std::string path = folder_ + "/taken";
  createFolder(path + "/inside");
  EXPECT_FALSE(writeFile(path, "x"));  // a folder is in the way
  // Common file systems allow 255 bytes for a name, so 300 letters can't be created.
  EXPECT_FALSE(writeFile(path + "/inside/" + std::string(300, 'n'), "x"));
  EXPECT_FALSE(readFile(path));
  EXPECT_TRUE(listFiles(folder_).empty());
}

TEST_F(FilesTest, AFullDiskHasNoRoom) {
  constexpr std::size_t kLeft = 4096;
  EXPECT_TRUE(hasRoom(folder_ + "/new", 2 * kLeft));
  EXPECT_TRUE(listFiles(folder_ + "/new").empty());
  writeFile(folder_ + "/file", "x");
  EXPECT_FALSE(hasRoom(folder_ + "/file", 1)) << "no folder can be there";

  // Every write beyond the limit fails, as on a full disk.
  rlimit before{};
  ASSERT_EQ(getrlimit(RLIMIT_FSIZE, &before), 0);
  // By default this signal ends the process when a write passes the limit. Ignored, it lets the
  // write fail with an error instead.
  const auto handler = std::signal(SIGXFSZ, SIG_IGN);
  // The hard limit stays as it was, because a process without privileges can't raise it again and
  // the restore below would fail.
  const rlimit full{kLeft, before.rlim_max};
  ASSERT_EQ(setrlimit(RLIMIT_FSIZE, &full), 0);
  // The answers are kept and checked after the restore, so that messages of a failed check aren't
  // written under the limit. A file of 4096 bytes still fits, one of 4097 doesn't.
  const bool small = hasRoom(folder_, kLeft), large = hasRoom(folder_, kLeft + 1);
  setrlimit(RLIMIT_FSIZE, &before);
  std::signal(SIGXFSZ, handler);
  EXPECT_TRUE(small);
  EXPECT_FALSE(large);
  EXPECT_EQ(listFiles(folder_), std::vector<std::string>{"file"});
}

// A name is judged part by part: ".." is refused as a whole part, while "..a" is an ordinary name.
// Empty parts, ".", backslashes, colons and control characters are refused as well.
TEST(SafeJoin, NamesFromOutsideStayInside) {
  EXPECT_EQ(safeJoin("/f", "Portrait/12.jpg"), "/f/Portrait/12.jpg");
  EXPECT_EQ(safeJoin("/f", "..a"), "/f/..a");
  for (const char* name :
       {"", "/etc/passwd", "..", "../x", "a/../../x", "a//b", "./a", "a/", "a\\..\\b", "c:x", "a\nb"}) {
    EXPECT_FALSE(safeJoin("/f", name)) << name;
  }
  EXPECT_FALSE(safeJoin("/f", std::string_view("a\0b", 3)));
}

TEST_F(FilesTest, PreferencesStayFromRunToRun) {
  const std::string path = folder_ + "/preferences.json";
  {
    // Nothing calls save in this block, so the values reach the file by the time the object is
    // gone.
    Preferences preferences(path);
    EXPECT_EQ(&Preferences::current(), &preferences);
    preferences.setInt("int", std::numeric_limits<int>::min());
    preferences.setFloat("whole", 2.0f);
    preferences.setFloat("float", 0.1f);
    preferences.setText("text", "1\n\"é");
    preferences.setInt("gone", 1);
    preferences.remove("gone");
  }
  Preferences preferences(path);
  EXPECT_EQ(preferences.getInt("int"), std::numeric_limits<int>::min());
  // The default of 9 would show up if 2.0 came back as a whole number that getFloat doesn't
  // accept.
  EXPECT_EQ(preferences.getFloat("whole", 9), 2.0f);
  EXPECT_EQ(preferences.getFloat("float"), 0.1f);
  EXPECT_EQ(preferences.getText("text"), "1\n\"é");
  // A value of another kind counts as missing, so the default is returned.
  EXPECT_EQ(preferences.getInt("text", 7), 7);
  EXPECT_EQ(preferences.getText("int", "none"), "none");
  EXPECT_FALSE(preferences.has("gone"));
  EXPECT_EQ(preferences.getInt("gone", -1), -1);
  preferences.removeAll();
  EXPECT_TRUE(preferences.save());
  EXPECT_EQ(readFile(path), "{}");
}

TEST_F(FilesTest, BrokenPreferencesAreSetAside) {
  const std::string path = folder_ + "/preferences.json";
  // The first text is cut off, the second is valid JSON but no object. In the second round the
  // set-aside file of the first is replaced.
  for (const char* broken : {"{\"a\":1", "[1]"}) {
    writeFile(path, broken);
    // Must exist before the preferences, which report the broken file while they are constructed.
    LogCapture log;
    Preferences preferences(path);
    EXPECT_TRUE(log.contains(path)) << log.text();
    EXPECT_FALSE(preferences.has("a"));
    preferences.setInt("a", 2);
    EXPECT_TRUE(preferences.save());
    EXPECT_EQ(readFile(path + ".broken"), broken);
  }
}

TEST(Folders, NewestOneCounts) {
  Folders own(Folders::below("/somewhere/second"));
  EXPECT_EQ(Folders::current().cache(), "/somewhere/second/cache");
  EXPECT_EQ(Folders::current().data(), "/somewhere/second/data");
}

}  // namespace
}  // namespace engine
