// Everything that the web API can ask for, with the real client's code against the local servers.
#include "peers/web/operations.h"

#include <set>

#include "net/web/chosen_play.h"
#include "tests/peers/server/played_client.h"

namespace peers {
namespace {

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

// Whatever happens to the answer, the client asks again, and what was booked is booked once.
TEST(LostAnswersTest, NeitherReceiptsNorScoresCountTwice) {
  PlayedClient client;
  const auto logIn = [&] { client.api().Send_Packet_Login("climber", client::eSiteType::Guest, {}, {}); };
  logIn();
  client.heard();
  int order = 0;
  for (const std::string mishap :
       {"status # 500", "garble #", "breakoff # 4", "breakoff # 0", "never #", "late # 12"}) {
    const std::int64_t coins = client.number("SELECT coin FROM account WHERE idx = ?1");
    const std::int64_t jewels = client.number("SELECT jewel FROM account WHERE idx = ?1");
    client.servers.command(engine::replaceAll(mishap, "#", "Packet_BuyJewel"));
    client.api().Send_Packet_BuyJewel("jewel_small", "sign", std::to_string(++order), client.bought(),
                                      client.refused());
    EXPECT_TRUE(client.heard().starts_with("got ")) << mishap;
    EXPECT_EQ(client.number("SELECT jewel FROM account WHERE idx = ?1"), jewels + 50) << mishap;

    client.api().Send_Packet_GameStart({}, {});
    client.heard();
    client.servers.command(engine::replaceAll(mishap, "#", "Packet_Score"));
    client.api().Send_Packet_Score(3000, client::eHeroDefine::Korrin, client.ok(), client.failed());
    EXPECT_EQ(client.heard(), "ok") << mishap;
    EXPECT_EQ(client.number("SELECT coin FROM account WHERE idx = ?1"), coins + 30) << mishap;
    EXPECT_EQ(client.data().m_iCoin, coins + 30) << mishap;
    client.servers.command("hearts " + std::to_string(client.data().m_lIdx) + " 5");
  }
}

}  // namespace
}  // namespace peers
