/*
 * Runs GameTableDataLoader against a host whose replies are released by hand, one round at a time.
 * RealStart() queues the requests, answerRound() replies to those waiting, and during these
 * replies the loader asks again for what failed, which makes up the next round. Finished tables
 * land in the static GameTableDataUtil::g_mapList; the address is static too, so the fixture sets
 * both up before each test.
 */
#include "tables/game_table_data_loader.h"

#include <gtest/gtest.h>

#include <deque>
#include <set>

#include "tables/data_table_file.h"
#include "tables/game_table_data_util.h"

namespace client {
namespace {

// The file as the host would deliver it, with a single row whose id is 7.
std::string fileOf(GameDataType type) {
  auto table = FindDataTableInfo(type)->create();
  const std::int64_t ids[] = {7};
  table->Create(ids);
  *static_cast<std::int32_t*>(table->RowToFill(0)) = 7;  // every row begins with its id
  return WriteDataTable(*table);
}

// A content host whose answers wait until they are called for.
class Host final : public TableDownload {
 public:
  void Get(const std::string& url, float pause, std::function<void(const TableReply&)> onReply) override {
    lastPause = pause;
    waiting_.push_back({url, std::move(onReply)});
  }
  void SetMaxConnectionPerServer(int count) override { connections = count; }

  // Answers everything that is waiting now; the names in broken get this reply instead.
  std::vector<std::string> answerRound(const std::set<std::string>& broken = {}, const TableReply& reply = {}) {
    std::vector<std::string> asked;
    // The number is taken before the first reply: requests that the loader adds while it is being
    // answered wait for the next round.
    for (std::size_t left = waiting_.size(); left > 0; --left) {
      // Moved out and removed before the call, because onReply may append to the same queue.
      const auto [url, onReply] = std::move(waiting_.front());
      waiting_.pop_front();
      const std::string name = url.substr(url.rfind('/') + 1, url.rfind('.') - url.rfind('/') - 1);
      asked.push_back(name);
      onReply(broken.contains(name) ? reply : TableReply{.iStatus = 200, .strBody = bodyOf(name)});
    }
    return asked;
  }
  const std::string& firstAddress() const { return waiting_.front().first; }
  std::size_t waiting() const { return waiting_.size(); }

  int connections = 0;
  float lastPause = 0;  // seconds before the newest request
  std::string swapped;  // this file has the fashion table in it

 private:
  std::string bodyOf(const std::string& name) const {
    for (int i = 1; i < kGameDataTypeCount; ++i) {
      const auto type = static_cast<GameDataType>(i);
      if (FindDataTableInfo(type)->strName == name) {
        return fileOf(name == swapped ? GameDataType::GAMEDATA_TYPE_Data_Fashion : type);
      }
    }
    return {};
  }

  std::deque<std::pair<std::string, std::function<void(const TableReply&)>>> waiting_;
};

class TableDownloadTest : public testing::Test {
 protected:
  TableDownloadTest() {
    loader.InitGameDataLoader();
    loader.SetDownload(&host);
    GameTableDataLoader::FILE_URL = "http://host/table/";
    for (auto& table : GameTableDataUtil::g_mapList) table.reset();
  }

  // Declared before the loader, so that it outlives the loader that holds its address.
  Host host;
  GameTableDataLoader loader;
};

TEST_F(TableDownloadTest, LoadsAllTablesOnce) {
  EXPECT_EQ(GameTableDataUtil::GetGameDataList<Data_Item>(), nullptr);
  loader.RealStart();
  EXPECT_EQ(host.firstAddress(), "http://host/table/4/Data_Actor.mdf");
  EXPECT_EQ(host.connections, 2);
  loader.RealStart();  // a second scene asks meanwhile
  EXPECT_EQ(host.answerRound().size(), 9u);
  EXPECT_TRUE(GameTableDataLoader::ms_bDone);
  // Two connections are allowed while tables are loading, and one again when all are there.
  EXPECT_EQ(host.connections, 1);

  const Data_Item* item = nullptr;
  EXPECT_TRUE(GameTableDataUtil::Get_Data_Item(7, item));
  EXPECT_EQ(item->ID, 7);
  // An unknown id returns false, yet item then points to a row with ID 0, so a caller can still
  // read through it.
  EXPECT_FALSE(GameTableDataUtil::Get_Data_Item(8, item));
  EXPECT_EQ(item->ID, 0);
  loader.RealStart();
  EXPECT_EQ(host.waiting(), 0u);
}

TEST_F(TableDownloadTest, AsksAgainForWhatFailed) {
  float done = 0;
  loader.RealStart([&done](float fraction, const std::string&) { done = fraction; });
  // A reply with status 200 is a failure as well if its body is no table.
  const TableReply failures[] = {{.iStatus = 404}, {.iStatus = 200, .strBody = "junk"}};
  const std::vector<std::string> both{"Data_Fashion", "Data_Skill"};
  EXPECT_EQ(host.lastPause, 0);
  EXPECT_EQ(host.answerRound({both[0], both[1]}, {.iStatus = 0}).size(), 9u);
  EXPECT_EQ(host.lastPause, 0.5f);
  EXPECT_FLOAT_EQ(done, 7.0f / 9.0f);
  for (const TableReply& failure : failures) EXPECT_EQ(host.answerRound({both[0], both[1]}, failure), both);
  // The pause grows with the failures: none before the first request, half a second after one
  // failed round, five seconds after three.
  EXPECT_EQ(host.lastPause, 5);
  EXPECT_FALSE(GameTableDataLoader::ms_bDone);
  EXPECT_EQ(host.answerRound(), both);
  EXPECT_TRUE(GameTableDataLoader::ms_bDone);
  EXPECT_EQ(done, 1.0f);
}

TEST_F(TableDownloadTest, ThreeRoundsWithoutATableMeanThatNewerOnesLieElsewhere) {
  loader.RealStart();
  std::string told;
  // Only 404 counts. The first, fourth and fifth rounds make three, while 0 and 500 in between
  // neither add to the count nor reset it. Two files absent in the same round don't count twice.
  for (const int status : {404, 0, 500, 404, 404}) {
    host.answerRound({"Data_Skill", "Data_Item"}, {.iStatus = status});
    told += loader.IsOutdated() ? '1' : '0';
  }
  EXPECT_EQ(told, "00001");

  // A new beginning takes the new address, and hears nothing of the old one.
  loader.InitGameDataLoader();
  // These are good replies to requests of the earlier start, and they must not complete the new
  // one.
  host.answerRound();
  EXPECT_FALSE(loader.IsOutdated() || GameTableDataLoader::ms_bDone);
  GameTableDataLoader::FILE_URL = "http://host/new/";
  loader.RealStart();
  EXPECT_EQ(host.firstAddress(), "http://host/new/4/Data_Actor.mdf");
}

TEST_F(TableDownloadTest, TheFileSaysWhichTableItIs) {
  loader.RealStart();
  host.swapped = "Data_Item";
  host.answerRound();
  EXPECT_NE(GameTableDataUtil::GetGameDataList<Data_Fashion>(), nullptr);
  // The fashion table has arrived twice and Data_Item not at all, so Data_Item is the one file
  // that is asked for again.
  EXPECT_EQ(GameTableDataUtil::GetGameDataList<Data_Item>(), nullptr);
  host.swapped.clear();
  EXPECT_EQ(host.answerRound(), std::vector<std::string>{"Data_Item"});
  EXPECT_TRUE(GameTableDataLoader::ms_bDone);
}

}  // namespace
}  // namespace client
