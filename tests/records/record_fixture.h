/*
 * Gives record tests a small, known set of tables in place of the game's. The fixture is itself
 * the table source: the manager asks it for texts, and it answers from a map that tests may change
 * before they initialize again. Fashion and item rows go straight into the global table list
 * instead. Since that list and the manager's instance are shared by the whole process, both are
 * cleared again after each test.
 */
#pragma once

#include <gtest/gtest.h>

#include <map>
#include <string>

#include "engine/scene/description.h"
#include "records/mmo_resource_table_manager.h"
#include "tables/game_table_data_util.h"
#include "tables/table_source.h"

namespace client {

// Small avatar tables: custom item 1 has one field of each kind, 2 has the clothes that every
// avatar must have, 3 has an unknown field and one with a place outside the record.
class RecordTest : public testing::Test, protected TableSource {
 protected:
  RecordTest() {
    assets = {
        {"MMOCustomDetailMenu", R"({"data": [
            {"id": "body", "type": "Body", "index": 3}, {"id": "face", "type": "Face", "index": 29},
            {"id": "skin", "type": "SkinColor", "index": 1}, {"id": "hat", "type": "Cloth", "index": 13},
            {"id": "hatColor", "type": "ClothColor", "index": 13}, {"id": "eye", "type": "Cloth", "index": 3},
            {"id": "upper", "type": "Cloth", "index": 8}, {"id": "lower", "type": "Cloth", "index": 9},
            {"id": "outside", "type": "Body", "index": 20}]})"},
        {"MMOItemCustom", R"({"data": [
            {"id": 1, "detailMenuIds": ["body", "face", "skin", "hat", "hatColor"]},
            {"id": 2, "detailMenuIds": ["eye", "upper", "lower"]},
            {"id": 3, "detailMenuIds": ["unknown", "outside", "body"]}]})"},
        {"MMOItem", R"({"itemData": [{"id": 5, "parentBone": "RightHand"}]})"},
    };
    // Kind is the part that a fashion belongs to: 70 is a hat, 71 hair. 72 names none, and 73 one
    // that doesn't exist.
    loadTable<Data_Fashion>(R"([{"ID": 70, "Kind": 13}, {"ID": 71, "Kind": 4}, {"ID": 72}, {"ID": 73, "Kind": 22}])");
    // Item 80 leads to the model with id 5 above; 81 points to a model that is missing.
    loadTable<Data_Item>(R"([{"ID": 80, "Resource": 5}, {"ID": 81, "Resource": 6}])");
    // An instance from an earlier test would keep its old tables. The assets must be filled by
    // now, because Initialize reads them.
    MMOResourceTableManager::SetInstance(nullptr);
    MMOResourceTableManager::Instance().Initialize();
  }
  ~RecordTest() override {
    MMOResourceTableManager::SetInstance(nullptr);
    for (auto& table : GameTableDataUtil::g_mapList) table.reset();
  }

  std::optional<std::string> LoadBundleText(const std::string& bundle, const std::string& asset) override {
    const auto found = assets.find(asset);
    return bundle == "table" && found != assets.end() ? std::optional(found->second) : std::nullopt;
  }

  template <class Row>
  static void loadTable(const char* json) {
    engine::JsonDocument rows;
    // A fatal assertion needs a function that returns void, and leaves only this one; the
    // constructor goes on.
    ASSERT_TRUE(rows.parse(json)) << rows.error();
    std::vector<std::int64_t> ids;
    // The table is created from all its ids at once, so they are gathered first; the rows are then
    // filled by their place in that list.
    for (std::size_t i = 0; i < rows.root().size(); ++i) ids.push_back(rows.root()[i]["ID"].asInt64());
    auto table = std::make_unique<DataTable<Row>>();
    table->Create(ids);
    for (std::size_t i = 0; i < ids.size(); ++i) {
      engine::readJson(*static_cast<Row*>(table->RowToFill(i)), rows.root()[i], "row");
    }
    GameTableDataUtil::g_mapList[static_cast<std::size_t>(Row::kType)] = std::move(table);
  }

  std::map<std::string, std::string> assets;
};

}  // namespace client
