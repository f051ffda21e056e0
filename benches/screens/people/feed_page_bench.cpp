/*
 * Times lists of the people screens as they are filled: a page of 20 posts with emoji and
 * portraits, and a window with a hundred long comments. Page::turn holds two sets of posts and
 * shows them alternately through one RowList, with a widget update after each. The peers show the
 * same post messages in bare labels, and three comments instead of a hundred.
 */
#include <benchmark/benchmark.h>

#include "benches/ui/interface_page.h"
#include "engine/graphics/texture.h"
#include "engine/scene/tree_reader.h"
#include "engine/ui/label.h"
#include "engine/ui/sprite_widget.h"
#include "engine/ui/widget_update.h"
#include "net/web/recv_global_data.h"
#include "screens/common/classes.h"
#include "screens/common/long_list.h"
#include "screens/common/row_list.h"
#include "screens/people/classes.h"
#include "screens/people/feed_items.h"

using namespace client;

namespace {

constexpr std::size_t kPosts = 20;

// What a child writes: two lines with some emoji, each post its own.
std::vector<FeedObjectPtr> makePosts(int first) {
  std::vector<FeedObjectPtr> posts;
  for (int i = 0; i < static_cast<int>(kPosts); ++i) {
    auto post = std::make_shared<FeedObject>();
    // Post and user share one number. The two pages use 1 to 20 and 1001 to 1020, so no number
    // occurs twice.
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

struct Page : InterfacePage {
  Page() {
    RegisterScreensPeopleClasses();
    list = add("windows/feed_page")->find("List/Table");
    // The table was found under List/Table, so its grandparent is the page itself.
    list->parent()->parent()->setActive(true);
  }

  // One page after the other, each drawn.
  template <class Row, class Fill>
  void turn(benchmark::State& state, engine::SceneObject* resource, Fill&& fill) {
    const std::vector<FeedObjectPtr> pages[] = {makePosts(1), makePosts(1001)};
    RowList<Row> rows;
    rows.Create(resource, list);
    std::size_t round = 0;
    const auto show = [&] {
      // round is raised before it is used: the first call shows the second page, the next call the
      // first, and so on. Each showing thus brings other texts than the one before.
      const std::vector<FeedObjectPtr>& posts = pages[++round % 2];
      rows.Show(posts.size(), [&](Row& row, std::size_t i) { fill(row, posts[i]); });
      engine::WidgetUpdate::run();
    };
    // The first showing, for which there are no rows yet, is not timed.
    show();
    for (auto _ : state) show();
  }

  engine::SceneObject* list = nullptr;
};

void feedPage(benchmark::State& state) {
  Page page;
  // One texture serves all rows, so the time holds no loading of pictures.
  const auto portrait = std::make_shared<engine::Texture>(engine::Image(128, 128));
  page.turn<FeedItem>(state, page.world.templates().find("windows/feed_item"),
                      [&portrait](FeedItem& row, const FeedObjectPtr& post) {
                        row.SetFeedItem(post);
                        // Comes after SetFeedItem, so that nothing set there replaces this
                        // portrait.
                        row.object().find<engine::TextureWidget>("Texture_Portrait")->setTexture(portrait);
                      });
}
BENCHMARK(feedPage)->Name("feed page of 20 posts with emoji and portraits")->Unit(benchmark::kMillisecond);

// A hundred comments full of emoji, and as many as there is room for.
void comments(benchmark::State& state, std::size_t count) {
  InterfacePage page;
  // The classes have to be registered before a template that uses them is cloned.
  RegisterScreensCommonClasses();
  RegisterScreensPeopleClasses();
  engine::SceneObject* detail = page.add("windows/feed_detail");
  detail->setActive(true);
  auto& list = *detail->getBelow<LongList>();
  std::string text;
  // Each emoji takes four bytes in UTF-8, so the text is 4,000 bytes long.
  for (int i = 0; i < 1000; ++i) text += "😀";
  // All rows share this comment, so the two benchmarks differ in their count alone.
  const auto comment = std::make_shared<FeedCommentsObject>();
  comment->m_strMessage = text;
  for (auto _ : state) {
    list.Show<FeedCommentItem>(page.world.templates().find("windows/feed_comment_item"), count,
                               [&](FeedCommentItem& row, std::size_t) { row.SetFeedCommentItem(comment, {}); });
    engine::WidgetUpdate::run();
  }
}
BENCHMARK_CAPTURE(comments, all, 100)->Name("100 comments full of emoji")->Unit(benchmark::kMillisecond);
BENCHMARK_CAPTURE(comments, seen, 3)->Name("100 comments full of emoji/peer")->Unit(benchmark::kMillisecond);

void plainLabels(benchmark::State& state) {
  Page page;
  // The peer's row is nothing but a label, 476 wide, whose height follows its text.
  engine::SceneObject* label = engine::readTemplate(
      page.world, R"({"Label": {"overflow": "ResizeHeight", "fontSize": 20, "size": [476, 26]}})", "label");
  page.turn<engine::Label>(state, label,
                           [](engine::Label& row, const FeedObjectPtr& post) { row.setText(post->m_strMessage); });
}
BENCHMARK(plainLabels)->Name("feed page of 20 posts with emoji and portraits/peer")->Unit(benchmark::kMillisecond);

}  // namespace
