// Everything that the web API can ask for, with the real client's code against the local servers.
#include "peers/web/operations.h"

#include <filesystem>
#include <optional>
#include <set>

#include "net/web/chosen_play.h"
#include "tests/own_folder.h"
#include "tests/peers/server/kept_ports.h"
#include "tests/peers/server/played_client.h"

namespace peers {
namespace {

// Plays the steps in order on one client and doesn't stop at a failed one, so a first failure can
// cause others after it. The index in the message is needed because an operation can occur several
// times. After every step the client's own coins and jewels must equal the account's, even if the
// step has no query.
void play(PlayedClient& c, std::span<const Step> steps) {
  for (const Step& step : steps) {
    const std::string place = std::string(step.operation.strName) + " at step " + std::to_string(&step - steps.data());
    step.play(c);
    EXPECT_EQ(c.heard(), step.heard) << place;
    if (!step.query.empty()) {
      EXPECT_EQ(c.stored(step.query), step.stored) << place;
    }
    EXPECT_EQ(std::to_string(c.data().m_iCoin) + " " + std::to_string(c.data().m_iJewel),
              c.stored("SELECT coin || ' ' || jewel FROM account WHERE idx = ?1"))
        << place;
  }
}

class OperationsTest : public testing::TestWithParam<bool> {};

// One client goes through the three tables in this order. The names played are collected and
// compared with allOperations(), so an operation that is added without a step fails here.
TEST_P(OperationsTest, AllDoWhatTheyPromise) {
  PlayedClient client(GetParam());
  std::set<std::string_view> played;
  for (const auto& steps : {ownSteps(), socialSteps(), gameSteps()}) {
    play(client, steps);
    for (const Step& step : steps) played.insert(step.operation.strName);
  }
  for (const auto& [name, operation] : allOperations()) EXPECT_TRUE(played.contains(name)) << name;
}

INSTANTIATE_TEST_SUITE_P(PlainAndEnciphered, OperationsTest, testing::Bool());

TEST(RefusedOperationsTest, ChangeNothing) {
  PlayedClient client;
  play(client, refusedSteps());
}

TEST(RefusedOperationsTest, ASeasonThatIsOverCostsNoHeart) {
  namespace fs = std::filesystem;
  // Declared before the client, so the folder outlives the servers that read from it.
  const OwnFolder content;
  // The target is made absolute because a relative one would be resolved from the folder of the
  // link.
  fs::create_directory_symlink(fs::absolute(CLIENT_CONTENT) / "published", content.path + "/published");
  fs::create_directories(content.path + "/bundles/globaltable");
  const std::string games = "/bundles/globaltable/Game.xml";
  const std::string rows = engine::readFile(CLIENT_CONTENT + games).value_or("");
  // Only seasons whose end starts with 2099 are moved into the past; the rest of the table stays
  // as it is.
  engine::writeFile(content.path + games, engine::replaceAll(rows, "seasonend=\"2099", "seasonend=\"2024"));
  PlayedClient client(false, content.path);
  client.api().Send_Packet_Login("rich", client::eSiteType::Guest, {}, {});
  client.heard();
  // The start with index 1 shows that games can still be started with this content. It is also the
  // only one of the three that may cost a heart.
  for (const auto& [index, heard] : {std::pair(2, "refused -98000"), {3, "refused -98000"}, {1, "ok"}}) {
    client::ChosenGame::ms_iGameIndex = index;
    client.api().Send_Packet_GameStart(client.ok(), client.refused());
    EXPECT_EQ(client.heard(), heard) << index;
  }
  EXPECT_EQ(client.stored("SELECT heart FROM account WHERE idx = ?1"), "98");
}

// Whatever happens to the answer, the client asks again, and what was booked is booked once.
TEST(LostAnswersTest, NeitherReceiptsNorScoresCountTwice) {
  PlayedClient client;
  const auto logIn = [&] { client.api().Send_Packet_Login("climber", client::eSiteType::Guest, {}, {}); };
  logIn();
  client.heard();
  int order = 0;
  // The # stands for the operation, so the same mishap first hits the purchase and then the score.
  for (const std::string mishap :
       {"status # 500", "garble #", "breakoff # 4", "breakoff # 0", "never #", "late # 12"}) {
    const std::int64_t coins = client.number("SELECT coin FROM account WHERE idx = ?1");
    const std::int64_t jewels = client.number("SELECT jewel FROM account WHERE idx = ?1");
    client.servers.command(engine::replaceAll(mishap, "#", "Packet_BuyJewel"));
    // A new order number each round makes this a new receipt. A repeated request that was booked
    // twice would give 100 jewels instead of 50.
    client.api().Send_Packet_BuyJewel("jewel_small", "sign", std::to_string(++order), client.bought(),
                                      client.refused());
    EXPECT_EQ(client.heard(), "got 50") << mishap;
    EXPECT_EQ(client.number("SELECT jewel FROM account WHERE idx = ?1"), jewels + 50) << mishap;

    // The game is started before the mishap is set, so only the answer to the score is disturbed.
    // Its 3000 points are worth 30 coins.
    client.api().Send_Packet_GameStart({}, {});
    client.heard();
    client.servers.command(engine::replaceAll(mishap, "#", "Packet_Score"));
    client.api().Send_Packet_Score(3000, client::eHeroDefine::Korrin, client.ok(), client.failed());
    EXPECT_EQ(client.heard(), "ok") << mishap;
    EXPECT_EQ(client.number("SELECT coin FROM account WHERE idx = ?1"), coins + 30) << mishap;
    EXPECT_EQ(client.data().m_iCoin, coins + 30) << mishap;
    // Every round starts a game and takes a heart; without the refill, 5 hearts wouldn't last for
    // six rounds.
    client.servers.command("hearts " + std::to_string(client.data().m_lIdx) + " 5");
  }
}

// All answers are lost, something else is bought, the servers end and come back, and the player presses again.
TEST(LostAnswersTest, APurchasePressedAgainMuchLaterIsPaidOnce) {
  const std::string folder = testing::TempDir() + "lost_answers/";
  std::filesystem::remove_all(folder);
  std::filesystem::create_directories(folder);
  const KeptPorts kept;
  const LocalServers::Setup setup{.content = CLIENT_CONTENT, .file = folder + "accounts.db", .ports = kept.ports()};
  // The accounts lie in a file and the ports are kept, so a second LocalServers with the same
  // setup carries on where the first ended.
  std::optional<LocalServers> servers(setup);
  PlayedClient client;
  // Leads the client away from the servers it brought along to the ones above. From here on the
  // database has to be read with the local stored(), since client.stored() would look at the
  // client's own servers.
  client::URLDefine::g_strGameServerDomain = "http://127.0.0.1:" + std::to_string(setup.ports.web) + "/api/";
  const auto logIn = [&] {
    client.api().Send_Packet_Login("climber", client::eSiteType::Guest, client.tells(), client.refused());
    return client.heard();
  };
  const auto buy = [&](int count) {
    client.api().Send_Packet_BuyInvenItem(110002, count, client.ok(), client.refused());
    return client.heard();
  };
  const auto stored = [&](const char* query) {
    std::string value;
    servers->look([&](Store& store) {
      Statement row = store.database.query(query, client.data().m_lIdx);
      if (row.next()) value = row.get<std::string>(0);
    });
    return value;
  };

  EXPECT_EQ(logIn(), "no");
  // Each command spoils one answer. Four use up all the client's tries for buy(20), and none is
  // left over for buy(5).
  for (int i = 0; i < 4; ++i) servers->command("breakoff Packet_BuyInvenItem 3");
  EXPECT_EQ(buy(20), "refused -1");
  EXPECT_EQ(buy(5), "ok");
  client.api().Send_Packet_InvenItemList({});
  client.heard();
  // Both purchases are remembered, the lost one too, while reading the item list adds no entry.
  EXPECT_EQ(stored("SELECT count(*) FROM answered_order WHERE owner = ?1"), "2") << "who only reads may read again";
  servers.reset();
  servers.emplace(setup);
  // The same purchase again gets the remembered answer: 20 and 5 make 25 items, not 45, and 250 of
  // the 1000 coins are gone.
  EXPECT_EQ(buy(20), "ok");
  EXPECT_EQ(stored(kOwned), "750 coins, 10 jewels, 25 of 110002");
  // Right after the first purchase 800 coins were left, and the client must not fall back to that.
  EXPECT_EQ(client.data().m_iCoin, 750) << "not what was left before the other purchase";
  EXPECT_EQ(buy(20), "ok");
  EXPECT_EQ(stored(kOwned), "550 coins, 10 jewels, 45 of 110002") << "the next one is a new one";
  // Logging in again clears the remembered answers.
  EXPECT_EQ(logIn(), "no");
  EXPECT_EQ(stored("SELECT count(*) FROM answered_order WHERE owner = ?1"), "0");
}

}  // namespace
}  // namespace peers
