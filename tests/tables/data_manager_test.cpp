/*
 * Lets DataManager read game and purchase tables from texts and checks the parsed fields, the
 * fallback and the season times. Tables is never handed to a manager: being alive is enough, so it
 * has to exist and be filled before a manager is asked.
 */
#include "tables/data_manager.h"

#include <gtest/gtest.h>

#include "engine/core/clock.h"
#include "engine/core/log.h"
#include "tables/table_source.h"

namespace client {
namespace {

class Tables final : public TableSource {
 public:
  std::optional<std::string> LoadBundleText(const std::string& bundle, const std::string& asset) override {
    return bundle == "globaltable" && asset == "Game" ? inBundle : std::nullopt;
  }
  std::optional<std::string> LoadBuiltInText(const std::string& path) override {
    // Both paths give the same text, so one table can serve as games and as purchases in the
    // fallback test.
    return path == "Table/Game" || path == "Table/IAP" ? builtIn : std::nullopt;
  }
  std::optional<std::string> inBundle, builtIn;
};

TEST(DataManager, ReadsGames) {
  Tables tables;
  tables.inBundle = R"(<?xml version="1.0"?>
    <games><!-- a remark is no game -->
      <game id="3" icon="i" bg="b" resid="20" season="3" open="2" ready="1" scorefactor1="1.5" diffscore4="5000000000"
            seasonstart="2021-01-01 00:00:00" seasonend="soon">
        <item id="1" shift="2" consume="1"/><item id="2" shift="1" nameid="7" descid="8"/>
      </game>
      <game id="1"/>
    </games>)";
  DataManager manager;
  ASSERT_EQ(manager.GetAllGameData().size(), 2u);
  EXPECT_EQ(manager.GetAllGameData().begin()->m_iIndex, 3);
  const GameInfo& game = *manager.GetGameData(3);
  EXPECT_TRUE(game.m_bIsSeason);
  EXPECT_EQ(game.m_iSeasonCount, 3);
  // open is 2, which doesn't count as open, while ready 1 counts as ready.
  EXPECT_FALSE(game.m_bIsOpen);
  EXPECT_TRUE(game.m_bNeedReady);
  // Fixed point with 16 bits for the fraction: 1.5 * 65536 = 98304. A factor that isn't given is
  // 0.
  EXPECT_EQ(game.m_fScoreFactor1.Value, 98304);
  EXPECT_EQ(game.m_fHPFactor.Value, 0);
  // Needs more than 32 bits.
  EXPECT_EQ(game.m_iDifficultScore[4], 5000000000);
  ASSERT_EQ(game.m_listReadyItemInfo.size(), 2u);
  EXPECT_FALSE(game.m_listReadyItemInfo[0].IsShift);
  EXPECT_EQ(game.m_listReadyItemInfo[0].iShiftType, 2);
  EXPECT_TRUE(game.m_listReadyItemInfo[1].IsShift);
  EXPECT_EQ(game.m_listReadyItemInfo[1].iDescID, 8);
  EXPECT_EQ(game.m_listReadyItemInfo[0].iNameID, 20400031) << "by its place, as its picture";
  EXPECT_EQ(game.m_strSeasonEnd, "soon");
  EXPECT_EQ(manager.GetGameData(2), nullptr);

  engine::Clock clock(engine::Clock::Source::Manual);
  // The table's time is nine hours ahead of UTC, hence 15:00 of the day before at offset 0. Only
  // whole hours of the offset are added: 5.5 gives 15 + 5 = 20:00.
  const std::pair<double, const char*> zones[] = {
      {0, "2020-12-31 15:00:00"}, {1, "2020-12-31 16:00:00"}, {5.5, "2020-12-31 20:00:00"}, {9, "2021-01-01 00:00:00"}};
  for (const auto& [hours, local] : zones) {
    clock.setUtcOffset(hours * 3600);
    EXPECT_EQ(game.GetSeasonStartLocalTime().format(), local);
  }
}

TEST(DataManager, FallsBackToTheBuiltInTable) {
  Tables tables;
  tables.builtIn = R"(<?xml version="1.0"?><rows>
    <row id="5" android_pid="p" icon="i"><v value="100"/><v value="20"/><v value="5"/></row></rows>)";
  DataManager manager;
  EXPECT_NE(manager.GetGameData(5), nullptr);
  // The sum of the three v entries: 100 + 20 + 5.
  EXPECT_EQ(manager.GetIAPData(5)->m_iTotalValue, 125);

  engine::LogCapture log;
  // An element that is never closed: the manager stays usable, with no games and a message in the
  // log.
  tables.builtIn = "<rows>";
  DataManager broken;
  EXPECT_TRUE(broken.GetAllGameData().empty());
  EXPECT_TRUE(log.contains("Game refused"));
}

}  // namespace
}  // namespace client
