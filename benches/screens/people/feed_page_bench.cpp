#include <benchmark/benchmark.h>

#include "engine/files/files.h"
#include "engine/graphics/texture.h"
#include "engine/graphics/window.h"
#include "engine/input/input.h"
#include "engine/render/assets.h"
#include "engine/render/render_system.h"
#include "engine/scene/templates.h"
#include "engine/scene/tree_reader.h"
#include "engine/scene/world.h"
#include "engine/ui/classes.h"
#include "engine/ui/event_system.h"
#include "engine/ui/label.h"
#include "engine/ui/sprite_widget.h"
#include "engine/ui/style.h"
#include "engine/ui/ui_camera.h"
#include "engine/ui/ui_root.h"
#include "engine/ui/widget_update.h"
#include "net/web/recv_global_data.h"
#include "screens/common/row_list.h"
#include "screens/people/classes.h"
#include "screens/people/feed_items.h"
#include "ui/classes.h"

using namespace client;

namespace {

constexpr std::size_t kPosts = 20;

// What a child writes: two lines with some emoji, each post its own.
std::vector<FeedObjectPtr> makePosts(int first) {
  std::vector<FeedObjectPtr> posts;
  for (int i = 0; i < static_cast<int>(kPosts); ++i) {
    auto post = std::make_shared<FeedObject>();
    post->m_IDX = post->m_lUserIDX = first + i;
    post->m_strName = "Player" + std::to_string(first + i);
    post->m_strMessage =
        "We found " + std::to_string(first + i) +
        " shells at the beach 🐚🐚 and one of them was singing! Who wants to hear it? 🎶 Come to my tent 🏕";
    post->m_iLikeCount = first + i;
    posts.push_back(std::move(post));
  }
  return posts;
}

struct Page {
  Page() {
    engine::RenderSystem::registerComponents();
    engine::registerUiClasses();
    registerInterfaceClasses();
    RegisterScreensPeopleClasses();
    engine::attachInterface(world);
    engine::setAssetSource([](const std::string& path) { return engine::readFile(CLIENT_CONTENT "/builtin/" + path); });
    world.templates().setSource(
        [](const std::string& name) { return engine::readFile(CLIENT_ROOT "/content/" + name + ".json"); });
    root->setLayer(engine::UiCamera::kLayer);
    root->add<engine::UiRoot>();
    root->add<engine::UiCamera>();
    list = world.clone(*world.templates().find("windows/feed_page"), root)->find("List/Table");
    list->parent()->parent()->setActive(true);
  }
  ~Page() {
    engine::dropAllAssets();
    engine::setAssetSource({});
  }

  // One page after the other, each drawn.
  template <class Row, class Fill>
  void turn(benchmark::State& state, engine::SceneObject* resource, Fill&& fill) {
    const std::vector<FeedObjectPtr> pages[] = {makePosts(1), makePosts(1001)};
    RowList<Row> rows;
    rows.Create(resource, list);
    std::size_t round = 0;
    const auto show = [&] {
      const std::vector<FeedObjectPtr>& posts = pages[++round % 2];
      rows.Show(posts.size(), [&](Row& row, std::size_t i) { fill(row, posts[i]); });
      engine::WidgetUpdate::run();
    };
    show();
    for (auto _ : state) show();
  }

  std::unique_ptr<engine::Window> window = engine::Window::open({.offscreen = true});
  engine::World world{engine::Clock::Source::Manual};
  engine::Input input;
  engine::EventSystem events;
  engine::Style style{*engine::readFile(CLIENT_ROOT "/content/ui/style.json")};
  engine::SceneObject* root = world.create("UI");
  engine::SceneObject* list = nullptr;
};

void feedPage(benchmark::State& state) {
  Page page;
  const auto portrait = std::make_shared<engine::Texture>(engine::Image(128, 128));
  page.turn<FeedItem>(state, page.world.templates().find("windows/feed_item"),
                      [&portrait](FeedItem& row, const FeedObjectPtr& post) {
                        row.SetFeedItem(post);
                        row.object().find<engine::TextureWidget>("Texture_Portrait")->setTexture(portrait);
                      });
}
BENCHMARK(feedPage)->Name("feed page of 20 posts with emoji and portraits")->Unit(benchmark::kMillisecond);

void plainLabels(benchmark::State& state) {
  Page page;
  engine::SceneObject* label = engine::readTemplate(
      page.world, R"({"Label": {"overflow": "ResizeHeight", "fontSize": 20, "size": [476, 26]}})", "label");
  page.turn<engine::Label>(state, label,
                           [](engine::Label& row, const FeedObjectPtr& post) { row.setText(post->m_strMessage); });
}
BENCHMARK(plainLabels)->Name("feed page of 20 posts with emoji and portraits/peer")->Unit(benchmark::kMillisecond);

}  // namespace
