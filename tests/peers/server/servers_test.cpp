// The servers together: one store behind all of them, and the way that a client finds them.
#include <filesystem>

#include "engine/graphics/image.h"
#include "engine/graphics/texture.h"
#include "net/socket/memory_messages.h"
#include "net/socket/server_connect.h"
#include "net/socket/tcp_packet_send.h"
#include "net/web/chosen_play.h"
#include "peers/store/account.h"
#include "peers/store/schema.h"
#include "peers/web/game_rows.h"
#include "shell/bundles/bundle_manager.h"
#include "tests/net/socket/village_fixture.h"
#include "tests/peers/game/guest.h"
#include "tests/peers/server/kept_ports.h"
#include "tests/peers/server/played_client.h"
#include "tests/until.h"

namespace peers {
namespace {

using client::Protocol;

template <class Condition>
bool runUntil(PlayedClient& c, Condition holds) {
  return happens(holds, [&c] { c.frame(); });
}

std::string get(PlayedClient& c, const std::string& path) {
  engine::HttpRequest request;
  request.url = engine::replaceAll(c.servers.serverInfo(), "/cdn/", "") + path;
  const engine::HttpTransferPtr transfer = c.http.send(std::move(request));
  while (!transfer->done()) c.frame();
  return std::to_string(transfer->response().status) + " " + transfer->takeBody().substr(0, 15);
}

TEST(LocalServersTest, OthersAppearInTheVillageAsTheWebServerKnowsThem) {
  PlayedClient c;
  client::FakeVillage village;
  c.api().Send_Packet_Login("mina", client::eSiteType::Guest, {}, {});
  c.heard();
  const std::int64_t theo = c.user("Theo");
  c.api().Send_Packet_CharacterInfo(theo, {}, {});
  c.heard();

  c.world.create("ServerConnect")->add<client::ServerConnect>();
  ASSERT_TRUE(runUntil(c, [&] { return village.scene == "Village"; }));
  client::AsyncUpdate::ms_bUpdatePause = false;
  client::TcpPacketSend::Send_CLIENT_FIRST_INFO_REQ({1, 2, 3}, engine::kNoRotation, 0, -1, -1);
  Guest guest(c.servers.ports().village);
  guest.send(Protocol::CLIENT_FIRST_INFO_REQ, client::message::EnterVillage{.idx = theo, .name = "anybody"});
  ASSERT_TRUE(runUntil(c, [&] { return village.actors.contains(theo); }));
  EXPECT_EQ(village.actors[theo].name, "Theo");
  const client::MMOUserCustomData& known = c.data().m_kRecvCharacterInfoData.m_kUserCustomData;
  EXPECT_EQ(village.actors[theo].look.bodyValues, known.bodyValues);
  EXPECT_EQ(village.actors[theo].look.skinColors, known.skinColors);
  for (std::size_t i = 0; i < known.clothData.size(); ++i) {
    EXPECT_EQ(village.actors[theo].look.clothData[i].fashionID, known.clothData[i].fashionID) << i;
  }
  client::AsyncUpdate::DisableRealTimeNetwork(true);
}

TEST(LocalServersTest, WhoNeverTellsOfALostCardBattleLosesItOnce) {
  PlayedClient c;
  c.api().Send_Packet_Login("theo", client::eSiteType::Guest, {}, {});
  c.heard();
  const auto rating = [&c] { return c.number("SELECT score FROM game WHERE owner = ?1 AND game_num = 5"); };
  const auto start = [&c] {
    client::ChosenGame::ms_iGameIndex = 4;
    c.api().Send_Packet_GameStart(c.ok(), c.refused());
    return c.heard();
  };
  ASSERT_EQ(start(), "ok");
  c.servers.look([](Store& store) { store.database.run("UPDATE game SET score = 100 WHERE game_num = 5"); });
  Guest theo(c.servers.ports().cardBattle), mina(c.servers.ports().cardBattle);
  const std::array players{std::pair(&theo, c.data().m_lIdx), std::pair(&mina, c.user("Mina"))};
  for (const auto& [guest, idx] : players) {
    guest->send(Protocol::PVP_CONNECT_REQ, client::message::MatchUser{idx, 100, {}});
  }
  for (const auto& [guest, idx] : players) {
    guest->expect<client::message::MatchFound>(Protocol::PVP_MATCH_ACK);
    guest->send(Protocol::PVP_LOADING_COMPLETE_REQ, client::message::Nothing{});
  }
  mina.expect<client::message::Nothing>(Protocol::PVP_LOADING_COMPLETE_ACK);

  ASSERT_EQ(start(), "ok");  // his device has been restarted
  EXPECT_EQ(rating(), 90);
  EXPECT_EQ(mina.expect<client::message::UserIdx>(Protocol::PVP_USER_OUT_ACK).value, c.data().m_lIdx);
  c.api().Send_Packet_Score(0, client::eHeroDefine::None, c.ok(), c.failed(), 1);
  EXPECT_EQ(c.heard(), "ok");
  EXPECT_EQ(rating(), 110) << "the next one was his own";
  c.servers.look([&c](Store& store) { endCardBattleInDefeat(store, c.data().m_lIdx); });
  EXPECT_EQ(rating(), 110);
}

TEST(LocalServersTest, ServeContentAndUploads) {
  PlayedClient c;
  const std::string picture = *client::WebPacketModule::CompressToByte(engine::encodePng(engine::Image(3, 2)));
  c.api().Send_Packet_Login("theo", client::eSiteType::Guest, {}, {});
  c.heard();
  c.api().Send_Packet_FileUpload({"Portrait", "7.jpg", picture, c.ok()});
  EXPECT_EQ(c.heard(), "ok");
  const auto widthOf = [&c](std::int64_t idx) {
    int width = -1;
    c.api().LoadPortrait(client::URLDefine::g_strPortraitURL + "/" + std::to_string(idx) + ".jpg",
                         [&width](const auto& texture) { width = texture ? texture->width() : 0; });
    EXPECT_TRUE(runUntil(c, [&width] { return width >= 0; }));
    return width;
  };
  EXPECT_EQ(widthOf(7), 3);
  EXPECT_EQ(widthOf(kNeighbours + 1), 128) << "who was there from the start has a portrait, too";

  EXPECT_EQ(get(c, "/cdn/portrait/99.jpg"), "404 ");
  EXPECT_EQ(get(c, "/cdn/page/policy.html"), "200 <!DOCTYPE html>");
  EXPECT_TRUE(get(c, "/cdn/workbook/7.png").starts_with("200 \x89PNG"));
  EXPECT_EQ(get(c, "/cdn/workbook/many.png"), "404 ");
  EXPECT_EQ(get(c, "/cdn/%2e%2e/servers/looks.json"), "404 ");
  EXPECT_EQ(get(c, "/anything"), "404 ");
  for (const std::string& file : {client::BundleManager::ms_strInfoPath, client::BundleManager::ms_strInfoPathGlobal}) {
    EXPECT_TRUE(get(c, file.substr(file.find("/cdn/"))).starts_with("200 <?xml")) << file;
  }
}

TEST(LocalServersTest, AccountsInAFileOutliveTheServers) {
  const std::string folder = testing::TempDir() + "village_store/";
  std::filesystem::remove_all(folder);
  std::filesystem::create_directories(folder);
  const std::string file = folder + "accounts.db";
  const KeptPorts kept;
  LocalServers::Setup setup{.content = CLIENT_CONTENT, .file = file, .ports = kept.ports()};
  {
    LocalServers servers(setup);
    EXPECT_TRUE(servers.running());
    EXPECT_EQ(servers.command("coins 1 77"), "ok");
    EXPECT_FALSE(LocalServers(setup).running()) << "the ports are taken";
  }
  LocalServers servers(setup);
  EXPECT_TRUE(servers.running());
  servers.look([](Store& store) {
    EXPECT_EQ(store.database.find<int>("SELECT coin FROM account WHERE idx = 1"), 77);
    EXPECT_EQ(store.database.find<int>("SELECT count(*) FROM account"), 44);
  });
  // What was taken into games had columns of its own in the form of before.
  servers.look([](Store& store) {
    for (int i = 1; i <= 6; ++i) {
      store.database.run("ALTER TABLE game ADD COLUMN param" + std::to_string(i) + " INTEGER NOT NULL DEFAULT 0");
    }
    store.database.run("UPDATE game SET param4 = 256 WHERE owner = 1 AND game_num = 1");
    store.database.run("DROP TABLE ready_item");
    store.database.run("PRAGMA user_version = " + std::to_string(kFormBefore));
  });
  setup.ports = LocalServers::kFreePorts;
  LocalServers next(setup);
  next.look([](Store& store) {
    EXPECT_EQ(store.database.find<int>("SELECT coin FROM account WHERE idx = 1"), 77);
    EXPECT_EQ(store.database.find<int>("SELECT param FROM ready_item WHERE owner = 1 AND number = 4"), 256);
  });
  // A table that is new comes by itself; one that is made otherwise now doesn't.
  next.look([](Store& store) {
    store.database.run("DROP TABLE push");
    store.database.run("PRAGMA user_version = 3");
  });
  setup.ports = LocalServers::kFreePorts;
  LocalServers later(setup);
  later.look([](Store& store) {
    EXPECT_EQ(store.database.find<int>("SELECT coin FROM account WHERE idx = 1"), 77);
    store.database.run("ALTER TABLE push ADD COLUMN seen INTEGER");
    store.database.run("PRAGMA user_version = 3");
  });
  setup.ports = LocalServers::kFreePorts;
  LocalServers newer(setup);
  EXPECT_TRUE(newer.running() && std::filesystem::exists(file + ".3"));
  EXPECT_EQ(newer.command("coins 1 5"), "ok") << "with accounts of its own";

  setup.file = "/";
  setup.ports = LocalServers::kFreePorts;
  EXPECT_FALSE(LocalServers(setup).running());
}

TEST(LocalServersTest, ExplainTheirOrders) {
  LocalServers servers({.content = CLIENT_CONTENT, .ports = LocalServers::kFreePorts});
  EXPECT_TRUE(servers.command("help").find("coins IDX NUMBER") != std::string::npos);
  EXPECT_EQ(servers.command("coins 1"), "a word is missing");
  EXPECT_EQ(servers.command("coins 1 many"), "not a number: many");
  EXPECT_EQ(servers.command("item 3 999 1"), "no such item, or no room");
  EXPECT_EQ(servers.command("day 1"), "ok");
  EXPECT_EQ(servers.command("relay delay 5"), "ok");
}

}  // namespace
}  // namespace peers
