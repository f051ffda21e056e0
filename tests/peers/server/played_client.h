#pragma once

#include <gtest/gtest.h>

#include <memory>
#include <span>
#include <string>

#include "engine/core/text.h"
#include "engine/data/zip.h"
#include "engine/files/preferences.h"
#include "engine/net/http.h"
#include "engine/scene/world.h"
#include "foundation/client_front.h"
#include "net/web/common_web_packet_process.h"
#include "net/web/recv_global_data.h"
#include "net/web/recv_workbook_data.h"
#include "net/web/url_define.h"
#include "net/web/web_operations.h"
#include "net/web/web_packet_module.h"
#include "peers/server/local_servers.h"
#include "peers/store/store.h"
#include "records/mmo_resource_table_manager.h"
#include "shell/server_info/server_info.h"
#include "tables/data_manager.h"
#include "tables/folder_table_source.h"
#include "tests/net/web/requests_end.h"

namespace peers {

// A client without a window, beside local servers of its own. It knows them only from their server
// information. What its callers and the player hear is noted; dialogs are confirmed at once.
class PlayedClient : public client::ClientFront {
 public:
  explicit PlayedClient(bool enciphered = false, const std::string& content = CLIENT_CONTENT)
      : servers{{.content = content, .cipherKey = kKey, .ports = LocalServers::kFreePorts}} {
    client::URLDefine::g_strKey = kKey;
    if (enciphered) servers.command("info encode 1");
    client::CommonWebPacketProcess::g_bSendScore = false;
    client::ChosenGame::ms_iGameIndex = 0;
    tables.LoadDataTables();
    forget();
    client::MMOResourceTableManager::Instance().Initialize();
    readServerInfo();
  }
  ~PlayedClient() override { forget(); }

  static client::CommonWebPacketProcess& api() { return *client::CommonWebPacketProcess::Instance(); }
  static client::RecvGlobalData& data() { return client::RecvGlobalData::Instance(); }

  // --- what is heard ---
  void note(const std::string& what) { journal += (journal.empty() ? "" : ", ") + what; }
  client::CommonCallBack ok() {
    return [this] { note("ok"); };
  }
  client::CommonCallBackInt refused() {
    return [this](int code) { note("refused " + std::to_string(code)); };
  }
  client::CommonCallBack failed() {
    return [this] { note("refused"); };
  }
  client::CommonCallBackBool tells() {
    return [this](bool value) { note(value ? "yes" : "no"); };
  }
  client::OnBuySuccess bought() {
    return [this](client::eShopCategory, std::int64_t gained) { note("got " + std::to_string(gained)); };
  }
  // Until nothing is on its way or waiting any more.
  std::string heard() {
    client::requestsEnd([this] { world.step(0.05f, 0); });
    return std::exchange(journal, {});
  }
  void frame() {
    engine::HttpClient::deliver();
    world.step(0.05f, 0);
  }

  bool OpenDialogPopup(const std::string&, const std::string&, const client::CommonCallBack& ok) override {
    note("dialog");
    client::Call(ok);
    return true;
  }
  bool OpenRewardPopup(const std::string& message, const client::CommonCallBack& ok) override {
    return OpenDialogPopup(message, {}, ok);
  }
  void OpenDialogPopup_SessionError() override { note("session over"); }
  void LogOut() override { note("log out"); }

  // --- what the servers have stored ---
  // The first value that the query gives. ?1 is the player.
  std::string stored(std::string_view query) {
    std::string value;
    servers.look([&](Store& store) {
      const bool asksForPlayer = query.find("?1") != std::string_view::npos;
      Statement row = asksForPlayer ? store.database.query(query, data().m_lIdx) : store.database.query(query);
      if (row.next()) value = row.get<std::string>(0);
    });
    return value;
  }
  std::int64_t number(std::string_view query) { return engine::parseInt(stored(query)).value_or(0); }
  std::int64_t user(const std::string& name) { return number("SELECT idx FROM account WHERE name = '" + name + "'"); }
  std::int64_t stack(int item) {
    return number("SELECT idx FROM item WHERE owner = ?1 AND id = " + std::to_string(item));
  }
  // More money than the player had, as if it had been there at the login.
  void give(std::int64_t coins, std::int64_t jewels) {
    const std::string idx = std::to_string(data().m_lIdx);
    servers.command("coins " + idx + " " + std::to_string(data().m_iCoin = coins));
    servers.command("jewels " + idx + " " + std::to_string(data().m_iJewel = jewels));
  }

  inline static const std::string kKey = engine::base64Encode("a key of thirty-two letters here");

  LocalServers servers;
  client::FolderTableSource tables{CLIENT_CONTENT};
  engine::World world{engine::Clock::Source::Manual};
  engine::HttpClient http;
  engine::Preferences preferences;
  std::string journal;
  std::shared_ptr<client::RecvWorkbookData> quiz;  // that is being solved

 private:
  void readServerInfo() {
    const std::string name = "vexo_mmo_info_android14";
    engine::HttpRequest request;
    request.url = servers.serverInfo() + name + ".zip";
    const engine::HttpTransferPtr transfer = http.send(std::move(request));
    while (!transfer->done()) frame();
    engine::ZipArchive archive;
    ASSERT_TRUE(archive.openBytes(transfer->takeBody()));
    ASSERT_TRUE(client::ServerInfo::LoadCDNStringReal(archive.read(name + ".xml").value_or("")));
  }
  static void forget() {
    client::RecvGlobalData::SetInstance(nullptr);
    client::DataManager::SetInstance(nullptr);
    client::MMOResourceTableManager::SetInstance(nullptr);
  }
};

// One thing that the player does, what he hears of it, and what the servers know afterwards.
struct Step {
  const client::WebOperation& operation;
  void (*play)(PlayedClient& c);
  std::string heard;
  std::string query;
  std::string stored;
};

std::span<const Step> ownSteps();     // account, shops, bag, clothes and water tank
std::span<const Step> socialSteps();  // friends, mail and posts
std::span<const Step> gameSteps();    // pets, quiz, fishing and mini-games
std::span<const Step> refusedSteps();

// What a player owns.
inline constexpr const char* kOwned =
    "SELECT coin || ' coins, ' || jewel || ' jewels' || coalesce((SELECT group_concat(', ' || overlap || ' of ' || id "
    "|| "
    "iif(equip, ' at ' || equip, ''), '') FROM item WHERE owner = ?1), '') FROM account WHERE idx = ?1";

}  // namespace peers
