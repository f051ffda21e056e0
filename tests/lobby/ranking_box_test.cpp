/*
 * Opens the ranking box, asks for its lists by Refresh() or a toggle, and counts the active rows.
 * The reply of a list is served before the request, and settle() lets it arrive; a count before
 * settle() sees the box still waiting.
 */
#include "engine/scene/scene_object.h"
#include "engine/ui/toggle.h"
#include "lobby/classes.h"
#include "lobby/raking_popup.h"
#include "screens/common/classes.h"
#include "screens/people/classes.h"
#include "screens/people/ranking_item.h"
#include "tests/screens/common/served_windows.h"

namespace client {
namespace {

TEST_F(ServedWindows, ARankingNeverShowsAnotherOnesRows) {
  RegisterScreensCommonClasses();
  RegisterScreensPeopleClasses();
  RegisterLobbyClasses();
  engine::SceneObject* box = add(R"({"name": "Ranking", "include": "windows/lobby_ranking"})");
  const auto rows = [box] {
    return std::ranges::count_if(box->allBelow<RankingItem>(), [](auto* row) { return row->object().active(); });
  };
  reply("FriendList", R"({"result": 1, "friend": [{"idx": 2, "score": 5, "rank": 1}, {"idx": 3, "rank": 2}]})");
  box->get<RakingPopup>()->Refresh();
  settle();
  EXPECT_EQ(rows(), 3) << "with the player's own";

  // Of a list that can't be had the player reads once, and sees his friends again.
  box->find<engine::Toggle>("Tab2")->setValue(true);
  settle();
  EXPECT_EQ(answer(), "20200015");
  EXPECT_EQ(answer(), "nothing");
  EXPECT_EQ(rows(), 3);

  reply("Rank100", R"({"result": 1, "ranks": [{"idx": 4, "score": 9, "rank": 1}]})");
  // The failed list has led back to the friends, so the same tab is turned on anew. Their three
  // rows go at once, before the one row of the new list arrives.
  box->find<engine::Toggle>("Tab2")->setValue(true);
  EXPECT_EQ(rows(), 0) << "not asked for";
  settle();
  EXPECT_EQ(rows(), 1);
}

}  // namespace
}  // namespace client
