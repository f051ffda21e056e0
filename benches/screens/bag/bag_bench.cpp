/*
 * Compares two ways to show 300 changed stacks in the bag window: its own UpdateInventory, and a
 * peer that destroys all rows and clones new ones from the template. FullBag loads tables and
 * strings and opens the window on a first filling. After that fill puts other items into
 * RecvGlobalData while the timer is paused, and show runs one frame and the widget update within
 * the measured time.
 */
#include <benchmark/benchmark.h>

#include "benches/ui/interface_page.h"
#include "engine/data/json.h"
#include "engine/ui/grid.h"
#include "engine/ui/widget_update.h"
#include "net/web/recv_global_data.h"
#include "screens/bag/classes.h"
#include "screens/bag/inven_list_item.h"
#include "screens/bag/panel_inventory.h"
#include "screens/common/classes.h"
#include "tables/folder_table_source.h"
#include "tables/game_table_data_util.h"
#include "tables/language.h"
#include "tables/string_manager.h"

using namespace client;

namespace {

constexpr int kStacks = 300;

// The client's own bag with things of all kinds; each filling has others in its places.
class FullBag : public InterfacePage {
 public:
  FullBag() {
    RegisterScreensCommonClasses();
    RegisterScreensBagClasses();
    tables.LoadDataTables();
    StringManager::g_eCurrLanguage = FindLanguage(eVoiceLocation::English)->iSystemNumber;
    StringManager::LoadStrings(StringManager::g_eCurrLanguage, false);
    RecvGlobalData::Instance().m_iMaxInvenCount = kStacks;
    // RecvGlobalData has its items before the window opens.
    fill();
    panel = add("windows/inventoryPopup")->get<Panel_Inventory>();
    panel->OpenWindow({});
    show();
  }

  void fill() {
    // A higher round shifts both the item row and the overlap by one. The first place has row 1
    // and overlap 2 in round 1, then row 2 and overlap 3 in round 2. Row numbers start over at the
    // end of the item table.
    ++round;
    std::string json = "[";
    const auto& items = *GameTableDataUtil::GetGameDataList<Data_Item>();
    for (int i = 0; i < kStacks; ++i) {
      const auto place = static_cast<std::size_t>(i + round) % items.Size();
      const auto& item = *static_cast<const Data_Item*>(items.RowAt(place));
      json += (i > 0 ? "," : "") + std::string(R"({"idx":)") + std::to_string(i + 1) + R"(,"id":)" +
              std::to_string(item.ID) + R"(,"overlap":)" + std::to_string(1 + (i + round) % 99) + "}";
    }
    document.parse(json + "]");
    RecvGlobalData::Instance().GetRecvMMOItemData().SetData(document.root());
    RecvGlobalData::Instance().SetNeedRefreshMMOItemData(false);
  }
  void show() {
    world.step(1 / 60.0f, 0);
    engine::WidgetUpdate::run();
  }

  FolderTableSource tables{CLIENT_CONTENT};
  Panel_Inventory* panel = nullptr;

 private:
  engine::JsonDocument document;
  int round = 0;
};

void fillAgain(benchmark::State& state) {
  FullBag bag;
  for (auto _ : state) {
    state.PauseTiming();
    bag.fill();
    state.ResumeTiming();
    bag.panel->UpdateInventory(true);
    bag.show();
  }
}
BENCHMARK(fillAgain)->Name("bag of 300 stacks filled again")->Unit(benchmark::kMillisecond);

void cloneRows(benchmark::State& state) {
  FullBag bag;
  engine::SceneObject& grid = *bag.panel->object().find("Anchor_Right/Group_Inventory/List/Grid");
  const engine::SceneObject& original = *bag.world.templates().find("windows/bag_slot");
  for (auto _ : state) {
    state.PauseTiming();
    bag.fill();
    // From here on the removal of the old rows is timed too. destroyNow shortens the list of
    // children at once, so child 0 is the next row until none is left.
    state.ResumeTiming();
    while (grid.childCount() > 0) grid.child(0)->destroyNow();
    for (const MMOItemObjectPtr& stack : RecvGlobalData::Instance().GetMMOItemDataListForCategory(0)) {
      bag.world.clone(original, &grid)->get<InvenListItem>()->SetInvenListItem(stack, {});
    }
    // Places the new rows at once, before show runs its frame.
    grid.get<engine::Grid>()->layoutNow();
    bag.show();
  }
}
BENCHMARK(cloneRows)->Name("bag of 300 stacks filled again/peer")->Unit(benchmark::kMillisecond);

}  // namespace
