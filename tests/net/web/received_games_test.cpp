// Mini-games: what the server keeps, best scores, seasons and rankings.
#include "tables/string_manager.h"
#include "tests/net/web/store_fixture.h"

namespace client {
namespace {

// Supplies one built-in text, whatever the path: the pattern that turns the name Mina into "Mina
// (me)" in the player's own row of a ranking.
class ReceivedGamesTest : public StoreTest {
 protected:
  ReceivedGamesTest() { StringManager::g_eCurrLanguage = kUnknownLanguage; }
  std::optional<std::string> LoadBuiltInText(const std::string&) override {
    // The extra dash in the delimiters is needed, since the text itself holds a bracket followed
    // by a quote, which would end a plain raw string.
    return R"-(<?xml version="1.0"?><texts s20100413="{0} (me)"/>)-";
  }
};

TEST_F(ReceivedGamesTest, ReadyItemsCountByHero) {
  // In the last case the low byte 0xff grows to 0x100, but that bit is already set in 0x00020100,
  // so the OR changes nothing and the second byte stays 1 instead of reaching 2.
  const std::pair<std::int32_t, std::int32_t> cases[] = {
      {0x00020001, 0x00020002}, {0x000200ff, 0x00020100}, {0x000201ff, 0x00020100}};  // the carry is ORed in
  for (const auto& [before, after] : cases) {
    RecvGameData_Param param;
    param.m_iParam = before;
    param.AddOne(0);
    EXPECT_EQ(param.m_iParam, after);
  }
  RecvGameData_Param param;
  param.m_iParam = static_cast<std::int32_t>(0xff00aa00);
  // Index 5 gives the byte in bits 8 to 15, the same as index 1 would: the index wraps after the
  // four bytes.
  EXPECT_EQ(param.GetParam(5), 0xaa);
  // The top byte goes from 0xff to 0x100, which no longer fits into 32 bits, so it becomes 0 and
  // the other bytes stay.
  param.AddOne(3);
  EXPECT_EQ(param.m_iParam, 0xaa00);
}

TEST_F(ReceivedGamesTest, ReadsGameData) {
  ChosenGame::ms_iGameIndex = 4;  // the reply is about the game that was asked for, not the chosen one
  // Games are numbered from 1 here but from 0 in the fixture's table: number 1 is the game with id
  // 0, number 3 the one with the season.
  RecvGameData& data = *store().GetRecvGameData(1);
  data.SetData(json(R"({"param1": 3, "param1_const2": 1.5, "param5_max_param": 9, "param6": 2, "score": 350,
                        "season_idx": 4, "restart_count": 5, "char_num": 2, "difficulty": 1})"));
  EXPECT_FALSE(store().GetNeedRefresh(1));
  EXPECT_EQ(data.m_kParams[0].m_iParam, 3);
  EXPECT_EQ(data.m_kParams[0].m_iParam_BuyCoin_Const2, 1.5f);
  EXPECT_EQ(data.m_kParams[4].m_iParam_Max, 9);
  EXPECT_EQ(data.Get_AdItemCount(), 2);
  EXPECT_EQ(data.m_kParams[5].m_iParam_Max, 3);
  EXPECT_EQ(store().GetMaxContinueCount(1), 5);
  // The table starts the lock at 1; 350 passes both 100 and 300, so it moves two steps.
  EXPECT_EQ(data.m_iLockedDifficulty, 3);
  EXPECT_EQ(store().GetScore(1), 350);
  EXPECT_EQ(store().GetScoreCharNum(1), 2);
  EXPECT_EQ(store().GetScore(5), 0);
  // Difficulties opened by a score from the server are not announced as new.
  EXPECT_FALSE(data.IsNewDifficultyUnlocked());
}

TEST_F(ReceivedGamesTest, ScoresUnlockDifficultiesInARow) {
  RecvGameData& data = *store().GetRecvGameData(1);
  // Locked difficulty, score, and the lock afterwards. The limits are inclusive, 100 being enough
  // for the first, and one score may pass several at once. A lock of 0 means that nothing is
  // locked, and no score moves it.
  const std::tuple<std::int32_t, std::int64_t, std::int32_t> cases[] = {
      {1, 99, 1}, {1, 100, 2}, {1, 300, 3}, {0, 300, 0}};
  for (const auto& [locked, score, after] : cases) {
    // Set by hand for each case, because the scores before it have already moved the lock.
    data.m_iLockedDifficulty = locked;
    store().SaveScore(1, score, 1, 0);
    EXPECT_EQ(data.m_iLockedDifficulty, after) << score;
  }
  store().SaveScore(1, 1234567, 1, 0);
  EXPECT_EQ(store().GetScoreString(1), "1,234,567");
  // Nothing was saved for game 2: its difficulty reads -1, while a missing score reads 0.
  EXPECT_EQ(store().GetScoreDifficulty(2), -1);
}

TEST_F(ReceivedGamesTest, ComparesTheSeasonWithTheServers) {
  EXPECT_EQ(store().CheckSeasonState(0), 0);  // has none
  // It is noon, the very second the season begins by the table, but the store has no season number
  // from the server yet. State 3 also marks the game's data as old, as the next line checks.
  EXPECT_EQ(store().CheckSeasonState(2), 3);  // runs here but not there
  EXPECT_TRUE(store().GetNeedRefresh(3));
  // Server time, the server's season number and the state: -1 before the season, 0 while it runs,
  // 1 after it, 3 when table and server disagree. The table's 21:00 is 12:00 in server time. The
  // first second belongs to the season and the end does not: on June 2 it still runs at 11:59:59
  // and is over at 12:00:00.
  const std::tuple<const char*, std::int32_t, std::int32_t> cases[] = {
      {"2021-06-01 11:59:59", 0, -1}, {"2021-06-01 11:59:59", 1, 3}, {"2021-06-01 12:00:00", 1, 0},
      {"2021-06-02 11:59:59", 0, 3},  {"2021-06-02 12:00:00", 0, 1}, {"2021-06-02 12:00:00", 1, 3}};
  // The device's time zone must not shift the season.
  for (const double zone : {0.0, 5.5, -3.5}) {
    clock.setUtcOffset(zone * 3600);
    for (const auto& [now, season, state] : cases) {
      store().SetServerTime(json(std::string("\"") + now + "\""));
      store().GetRecvGameData(3)->m_iSeasonIdx = season;
      EXPECT_EQ(store().CheckSeasonState(2), state) << now << " " << season;
    }
  }
  // The table has no game with id 6.
  EXPECT_EQ(store().CheckSeasonState(6), 2);
}

// "7:900:1 8:500:2": user, score and rank of each row.
std::string rows(const std::vector<FriendObjectPtr>& list) {
  std::string text;
  for (const auto& row : list) {
    text += (text.empty() ? "" : " ") + std::to_string(row->m_IDX) + ":" + std::to_string(row->m_Score) + ":" +
            std::to_string(row->m_iRank);
  }
  return text;
}

TEST_F(ReceivedGamesTest, RankingsShowTheDevicesOwnScore) {
  store().SaveScore(1, 1000, 3, 2);
  // One reply and the rows it must give, written as rows() does. The player's saved score for game
  // 1 is 1000; game number 0 has no saved score, so the player's row there shows 0 and rank -1.
  struct Case {
    std::int32_t iGameNum;
    bool bNeedMine;
    const char* strReply;
    const char* strRows;
  } const cases[] = {
      {1, true, "{}", "7:1000:1"},
      {0, true, R"({"ranks": []})", "7:0:-1"},
      {1, false, R"({"ranks": []})", ""},
      // The server's row is the one that is kept here, and its ranks hold.
      {1, false, R"({"ranks": [{"idx": 8, "score": 1, "rank": 0}, {"idx": 7, "score": 1000, "rank": 9},
                               {"idx": 9, "score": 5000, "rank": 2}]})",
       "9:5000:2 7:1000:9 8:1:0"},
      // It is older: a row made here replaces it, and all ranks are made here, too.
      {1, false, R"({"ranks": [{"idx": 7, "score": 900, "rank": 1}, {"idx": 8, "score": 1000, "rank": 2},
                               {"idx": 9, "score": 300, "rank": 3}, {"idx": 10, "score": -5, "rank": 4}, 4]})",
       "8:1000:1 7:1000:1 9:300:3 10:0:-1"},
  };
  // In the last case 8 and 7 both have 1000 and share rank 1, so 9 comes third. The score of -5
  // becomes 0 with rank -1, and the bare 4 in the list gives no row.
  for (const Case& c : cases) {
    RecvFriendData list(c.iGameNum);
    list.SetData(eFriendListType::Friend, json(c.strReply), "ranks", c.bNeedMine, c.iGameNum == 0);
    EXPECT_EQ(rows(list.GetFriendDataList()), c.strRows) << c.strReply;
  }
  RecvFriendData list(1);
  list.SetData(eFriendListType::Friend, json(R"({"f": [{"idx": 8, "name": "TWluYQ=="}]})"), "f", true, false);
  EXPECT_EQ(list.GetFriendDataList()[0]->m_strNick, "[FFA000]Mina (me)[-]");
  EXPECT_EQ(list.GetFriendDataList()[1]->m_strNick, "[587099]Mina[-]");
  // The search takes the plain name, although the rows keep it wrapped in colour tags, and it
  // looks only at lists of the given type.
  EXPECT_TRUE(list.IsExist(eFriendListType::Friend, "Mina"));
  EXPECT_FALSE(list.IsExist(eFriendListType::Follower, "Mina"));
}

TEST_F(ReceivedGamesTest, AChangeAmongFriendsMakesListsOld) {
  const auto flags = [this] {
    std::string text;
    // The first character stands for game -1, so game n is at position n + 1.
    for (std::int32_t game = -1; game <= 6; ++game) text += store().GetNeedFriendRefresh(game) ? '1' : '0';
    return text;
  };
  // Game 0 stands for the list over all games. A change there makes every list old, a change in
  // game 3 makes 3 and 0 old, and with the flag set only the named list is touched.
  const std::tuple<std::int32_t, bool, const char*> cases[] = {
      {0, false, "11111111"}, {3, false, "01001000"}, {3, true, "00001000"}, {0, true, "01000000"}};
  for (const auto& [game, only, expected] : cases) {
    // Clears the flags one by one, so that no case inherits the marks of the one before.
    for (std::int32_t i = -1; i <= 6; ++i) store().SetNeedRefreshFriendList(i, false, true);
    store().SetNeedRefreshFriendList(game, true, only);
    EXPECT_EQ(flags(), expected);
  }
}

TEST_F(ReceivedGamesTest, AProfileHasARowForEveryOpenGame) {
  RecvFriendData& around = *store().GetRecvRankDataByMyRank(1);
  store().SaveScore(1, 1200, 1, 0);
  // Puts the player's own row with 1200 and rank 1 into this list; the first case below expects
  // that rank.
  around.SetData(eFriendListType::Friend, json("{}"), "ranks", true, false);
  // For the player the better score wins: 1200 saved here beats the server's 1000 and brings rank
  // 1, but 1300 from the server keeps the server's rank 4. Another user's row stays as sent. The
  // second row is the open game without an entry; the closed game gets none.
  const std::tuple<std::int64_t, std::int64_t, const char*> cases[] = {
      {7, 1000, "7:1200:1 7:0:-1"}, {7, 1300, "7:1300:4 7:0:-1"}, {8, 1000, "8:1000:4 8:0:-1"}};
  for (const auto& [user, score, expected] : cases) {
    store().m_kRecvCharacterInfoData.SetData(
        user, json(R"({"name": "A", "message": "say \\\"hi\\\" \\ud83d\\ude00", "pet": [{"pet_id": 90}],
                       "rank_info": [{"game_num": 1, "rank": 4, "score": )" +
                   std::to_string(score) + "}]}"));
    EXPECT_EQ(rows(store().m_kRecvCharacterInfoData.m_listRankDatas), expected);
  }
  // The message is escaped twice: parsing the JSON leaves backslashes before the quotes and in the
  // surrogate pair, and the reader resolves those itself.
  EXPECT_EQ(store().m_kRecvCharacterInfoData.m_strMessage, "say \"hi\" \U0001F600");
  EXPECT_EQ(store().m_kRecvCharacterInfoData.m_iPetID, 90);
}

}  // namespace
}  // namespace client
