/*
 * Compares two ways of showing 100 ranking rows anew: LongList filling its list again, and
 * destroying all rows to clone them from the template. Ranking sets up the popup and 200 entries.
 * Each pass switches between the first and the second hundred, so that the rows get different
 * contents, and runs the widget update within the measured time.
 */
#include <benchmark/benchmark.h>

#include "benches/ui/interface_page.h"
#include "engine/core/log.h"
#include "engine/ui/widget_update.h"
#include "lobby/classes.h"
#include "screens/common/classes.h"
#include "screens/common/long_list.h"
#include "screens/people/classes.h"
#include "screens/people/ranking_item.h"

using namespace client;

namespace {

constexpr std::size_t kRows = 100;

struct Ranking : InterfacePage {
  engine::LogCapture quiet;  // there are no texts here

  Ranking() {
    // The classes are registered before the popup is added, so that its components are known by
    // then.
    RegisterScreensCommonClasses();
    RegisterScreensPeopleClasses();
    RegisterLobbyClasses();
    resource = world.templates().find("windows/lobby_ranking_item");
    list = add("windows/rankingPopup")->find("Window/ScrollView/Grid");
    // Scores fall as the rank number grows: entry 0 is rank 1 with 100000, entry 199 is rank 200
    // with 100000 - 199 * 317 = 36917.
    for (std::size_t i = 0; i < 2 * kRows; ++i) {
      FriendObject& rank = ranks.emplace_back();
      rank.m_strNick = rank.m_strNick_Real = "Player" + std::to_string(i);
      rank.m_Score = static_cast<std::int64_t>(100'000 - i * 317);
      rank.m_iRank = static_cast<std::int32_t>(i + 1);
      rank.m_iCharNum = static_cast<std::int32_t>(i % 4 + 1);
      rank.m_iDifficulty = static_cast<std::int32_t>(i % 5);
    }
  }
  // The row number counts from 0 in both halves: with first at 100, row 5 shows ranks[105].
  void fill(RankingItem& row, std::size_t i) { row.SetRankItemData(i, ranks[first + i], {}); }

  engine::SceneObject* list = nullptr;
  engine::SceneObject* resource = nullptr;
  std::vector<FriendObject> ranks;
  std::size_t first = 0;  // the friends' list, then everybody's
};

void fillAgain(benchmark::State& state) {
  Ranking ranking;
  auto& rows = *ranking.list->get<LongList>();
  const auto show = [&] {
    // Switches between 0 and 100, as 100 - 0 is 100 and 100 - 100 is 0.
    ranking.first = kRows - ranking.first;
    rows.Show<RankingItem>(ranking.resource, kRows, [&](RankingItem& row, std::size_t i) { ranking.fill(row, i); });
    engine::WidgetUpdate::run();
  };
  // Shown once before the loop, so that what the first showing has to set up is not timed.
  show();
  for (auto _ : state) show();
}
BENCHMARK(fillAgain)->Name("ranking of 100 rows filled again")->Unit(benchmark::kMillisecond);

void cloneRows(benchmark::State& state) {
  Ranking ranking;
  for (auto _ : state) {
    // The loop below ends when the list has no children, so it relies on destroyNow() taking each
    // one out at once.
    ranking.first = kRows - ranking.first;
    while (!ranking.list->children().empty()) ranking.list->children().front()->destroyNow();
    for (std::size_t i = 0; i < kRows; ++i) {
      ranking.fill(*ranking.world.clone(*ranking.resource, ranking.list)->get<RankingItem>(), i);
    }
    engine::WidgetUpdate::run();
  }
}
BENCHMARK(cloneRows)->Name("ranking of 100 rows filled again/peer")->Unit(benchmark::kMillisecond);

}  // namespace
