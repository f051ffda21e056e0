/*
 * Measures a wardrobe window of 200 cells: the time until a newly opened one shows its models, and
 * the longest frame while its list is scrolled from top to bottom, with the memory that this
 * takes. A peer poses the garments one by one with a single renderer. All of them build on
 * FullWardrobe, which puts a made-up fashion table in place before the window is opened. The panel
 * pointer knows one window only, so close has to come before the next open.
 */
#include <benchmark/benchmark.h>

#include <algorithm>
#include <chrono>
#include <cstdint>
#include <fstream>
#include <memory>
#include <utility>
#include <vector>

#include "avatar/avatar_assets.h"
#include "avatar/classes.h"
#include "avatar/mmo_custom_actor.h"
#include "avatar/preview/classes.h"
#include "benches/ui/interface_page.h"
#include "engine/animation/animated.h"
#include "engine/animation/classes.h"
#include "engine/content/shared_files.h"
#include "engine/graphics/mesh.h"
#include "engine/render/mesh_renderer.h"
#include "engine/render/model.h"
#include "engine/render/skinned_mesh_renderer.h"
#include "engine/ui/scroll_view.h"
#include "engine/ui/widget_update.h"
#include "net/web/recv_global_data.h"
#include "records/mmo_custom_utility.h"
#include "records/mmo_resource_table_manager.h"
#include "screens/common/avatar_preview.h"
#include "screens/common/classes.h"
#include "screens/looks/classes.h"
#include "screens/looks/panel_wardrobe.h"
#include "screens/looks/wardrobe_list_item.h"
#include "tables/folder_table_source.h"
#include "tables/game_table_data_util.h"

using namespace client;

namespace {

constexpr std::size_t kCells = 200;

// The steady clock never goes back, so differences hold even when the system time is changed.
double seconds() { return std::chrono::duration<double>(std::chrono::steady_clock::now().time_since_epoch()).count(); }

double megabytesInUse() {
  double all = 0, resident = 0;  // pages
  std::ifstream("/proc/self/statm") >> all >> resident;
  // The second number in statm counts resident pages. With pages of 4 KiB, 256 of them make a
  // megabyte: 25,600 pages are 100 MB. If the file can't be read, the result is 0.
  return resident / 256;
}

// The client's own wardrobe, with every garment of the game several times on one tab.
class FullWardrobe : public InterfacePage {
 public:
  FullWardrobe() {
    engine::registerAnimationClasses();
    RegisterAvatarClasses();
    RegisterAvatarPreviewClasses();
    RegisterScreensCommonClasses();
    RegisterScreensLooksClasses();
    engine::shareFiles(read);
    engine::useModelsAsTemplates(world);
    engine::installAnimation(world);
    tables.LoadDataTables();
    // Copies rows of the loaded fashion table, so LoadDataTables has to come first.
    fillTable();
    MMOResourceTableManager::Instance().Initialize(false, true);
    const auto& presets = MMOResourceTableManager::Instance().GetUserPresetTable().userPresetData;
    // The user wears the first preset, so the preset table must not be empty.
    RecvGlobalData::Instance().SetUserCustomData(MMOCustomUtility::ConvertToUserCustomData(presets.front()));
  }

  // Returns only when complete() finds the models of the first cells. Loading goes on in the
  // frames between the checks, so the time of an open includes them.
  void open() {
    panel = add("windows/Panel_Wardrobe")->get<Panel_Wardrobe>();
    panel->OpenPanel({});
    while (!complete()) frame();
  }
  void close() { panel->object().destroyNow(); }
  double frame() {
    const double start = seconds();
    world.step(1 / 60.0f, 0);
    engine::WidgetUpdate::run();
    return seconds() - start;
  }
  std::vector<WardrobeListItem*> cells() { return panel->object().allBelow<WardrobeListItem>(); }
  MMOCustomActor& actor() { return *panel->object().find<AvatarPreview>("Group_Preview/Preview")->GetActor(); }
  engine::ScrollView& list() { return *panel->object().find<engine::ScrollView>("Anchor_Right/Group_Inventory/List"); }

  Panel_Wardrobe* panel = nullptr;

 private:
  // Repeats the fitting garments until there are 200 and puts them into a new table that takes the
  // place of the loaded one.
  static void fillTable() {
    std::vector<Data_Fashion> rows;
    const auto& all = *GameTableDataUtil::GetGameDataList<Data_Fashion>();
    while (rows.size() < kCells) {
      for (const Data_Fashion& row : all) {
        // Leaves out rows without a cost and those of kind 19 or below 5. At least one row has to
        // fit, or the outer loop would not end. The last test stops a pass from going beyond 200.
        if (row.CostValue == 0 || row.Kind < 5 || row.Kind == 19 || rows.size() == kCells) continue;
        rows.push_back(row);
        // The same garment comes in several times, so each copy needs an id of its own. The size
        // is read after the push, which gives 1 to 200.
        rows.back().ID = static_cast<std::int32_t>(rows.size());
        rows.back().UICategory = static_cast<std::int32_t>(eMMOUICategory::OnePiece);
      }
    }
    std::vector<std::int64_t> ids;
    for (const Data_Fashion& row : rows) ids.push_back(row.ID);
    auto table = std::make_unique<DataTable<Data_Fashion>>();
    // Create makes the rows from the ids alone; the loop below copies their contents in.
    table->Create(ids);
    for (std::size_t i = 0; i < rows.size(); ++i) *static_cast<Data_Fashion*>(table->RowToFill(i)) = rows[i];
    GameTableDataUtil::g_mapList[static_cast<std::size_t>(Data_Fashion::kType)] = std::move(table);
  }
  // The models that can be seen are there.
  bool complete() {
    const auto shown = cells();
    // Looks at the first eight cells only, so the window must have at least that many. A cell is
    // ready once its renderer has a mesh.
    for (std::size_t i = 0; i < 8; ++i) {
      if (!shown[i]->object().getBelow<engine::MeshRenderer>()->sharedMesh()) return false;
    }
    return true;
  }

  FolderTableSource tables{CLIENT_CONTENT};
};

void openWardrobe(benchmark::State& state) {
  FullWardrobe wardrobe;
  wardrobe.open();  // everything is loaded
  for (auto _ : state) {
    wardrobe.close();
    // The clock starts after the old window is gone, so closing it is not part of the time.
    const double start = seconds();
    wardrobe.open();
    state.SetIterationTime(seconds() - start);
    if (wardrobe.cells().size() != kCells) state.SkipWithError("some cells are missing");
  }
}
BENCHMARK(openWardrobe)->Name("wardrobe of 200 cells opened")->UseManualTime()->Unit(benchmark::kMillisecond);

// The longest frame on the way down, on which all models are made.
void scrollWardrobe(benchmark::State& state) {
  FullWardrobe wardrobe;
  wardrobe.open();
  double memory = 0, bare = 0;
  for (auto _ : state) {
    wardrobe.close();
    // Read while no window is open, so that the difference covers all that the new one takes.
    const double before = megabytesInUse();
    wardrobe.open();
    double longest = 0;
    for (int i = 0; i <= 600; ++i) {
      // Goes through 601 places from 0 to 1; at i = 300 the list is in the middle.
      wardrobe.list().setPlace({0, static_cast<float>(i) / 600});
      longest = std::max(longest, wardrobe.frame());
    }
    state.SetIterationTime(longest);
    memory = std::max(memory, megabytesInUse() - before);
  }
  for (const WardrobeListItem* cell : wardrobe.cells()) {
    const auto mesh = cell->object().getBelow<engine::MeshRenderer>()->sharedMesh();
    // Counts 36 bytes for each position, so a mesh with 1,000 positions adds 36,000. Cells without
    // a mesh add nothing.
    if (mesh) bare += static_cast<double>(mesh->data().positions.size() * 36);
  }
  state.counters["MB"] = memory;
  state.counters["peer_MB"] = bare / (1 << 20);
}
BENCHMARK(scrollWardrobe)
    ->Name("wardrobe of 200 cells scrolled: longest frame")
    ->UseManualTime()
    ->Iterations(5)
    ->Unit(benchmark::kMillisecond);

// All 200 garments posed, one after the other.
void bakeMeshes(benchmark::State& state) {
  FullWardrobe wardrobe;
  wardrobe.open();
  engine::SceneObject* poser = wardrobe.world.create("Poser", wardrobe.actor().GetModel());
  auto* renderer = poser->add<engine::SkinnedMeshRenderer>();
  // The renderer uses the bones of the previewed avatar. The window stays open during all
  // iterations, so that avatar remains.
  renderer->setBones(wardrobe.actor().GetSharedSkeleton().arrBones);
  for (auto _ : state) {
    for (const WardrobeListItem* cell : wardrobe.cells()) {
      const MMOClothData* cloth = MMOResourceTableManager::Instance().FindClothData(cell->GetFashionData().Resource);
      const auto mesh = AvatarAssets::FindMesh(cloth->meshPath);
      // Only a skinned mesh can be posed by bones, so other garments are passed over.
      if (mesh == nullptr || !mesh->skinned()) continue;
      renderer->setSharedMesh(mesh);
      benchmark::DoNotOptimize(renderer->bake());
    }
  }
}
BENCHMARK(bakeMeshes)->Name("wardrobe of 200 cells opened/peer")->Unit(benchmark::kMillisecond);

}  // namespace
