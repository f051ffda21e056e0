/*
 * Gives each test a fresh store with a known player, small tables and a clock that moves only when
 * told to. The constructor loads the tables, drops the shared instances of DataManager and
 * RecvGlobalData, and then fills in the player and the server time; the destructor drops them
 * again, so nothing carries over to the next test. Replies are written as JSON text and handed to
 * the store's readers directly, without any network.
 */
#pragma once

#include "engine/core/clock.h"
#include "engine/data/json.h"
#include "engine/files/preferences.h"
#include "net/web/recv_global_data.h"
#include "tables/data_manager.h"
#include "tests/records/record_fixture.h"

namespace client {

// An empty store of user 7 with small tables: items 80 (a stack of 10), 81 and 83 (a bigger tank), pets 90 and 91, and
// mini-games 0 (locked from difficulty 1), 2 (with a season in 2021) and 5 (closed).
class StoreTest : public RecordTest {
 protected:
  StoreTest() {
    loadTable<Data_Item>(R"([{"ID": 80, "Resource": 5, "Overlap": 10, "Tap": 1, "Supply": 3, "LinkType": 2,
                              "TitleID": 1}, {"ID": 81, "Tap": 2, "Use": 1},
                             {"ID": 83, "Use": 4, "Type": 12, "Value": 40}])");
    loadTable<Data_Actor>(R"([{"ID": 90}, {"ID": 91}])");
    DataManager::SetInstance(nullptr);
    RecvGlobalData::SetInstance(nullptr);
    ChosenGame::ms_iGameIndex = 0;
    clock.setUtcNow(*engine::DateTime::parse("2021-06-01 12:00:00"));
    store().m_lIdx = 7;
    store().m_strNickname = "Mina";
    store().SetServerTime(json("\"2021-06-01 12:00:00\""));
  }
  ~StoreTest() override {
    DataManager::SetInstance(nullptr);
    RecvGlobalData::SetInstance(nullptr);
  }

  // Replaces only the asset "Game"; other requests go on to RecordTest.
  std::optional<std::string> LoadBundleText(const std::string& bundle, const std::string& asset) override {
    if (asset != "Game") return RecordTest::LoadBundleText(bundle, asset);
    return R"(<?xml version="1.0"?><games>
        <game id="0" open="1" maxlife="3" locked_difficulty="1" diffscore1="100" diffscore2="300">
          <item id="1"/><item id="2" shift="1"/></game>
        <game id="2" open="1" season="1" seasonstart="2021-06-01 21:00:00" seasonend="2021-06-02 21:00:00"/>
        <game id="5"/></games>)";
  }

  static RecvGlobalData& store() { return RecvGlobalData::Instance(); }

  // Each call parses into the same document_, so use a result before asking for the next. Text
  // that does not parse fails the test.
  engine::Json json(const std::string& text) {
    EXPECT_TRUE(document_.parse(text)) << document_.error();
    return document_.root();
  }

  engine::Clock clock{engine::Clock::Source::Manual};
  engine::Preferences preferences;

 private:
  engine::JsonDocument document_;
};

}  // namespace client
