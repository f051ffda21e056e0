/*
 * Drives the friend, feed, profile and ranking screens through their button handlers, with the
 * server's answers scripted by the tests. A test that needs the server queues an answer with
 * reply() under the operation's name, triggers the request and calls settle() before it looks at
 * the widgets. A request without a queued answer counts as lost, which is how failures are tested.
 * Afterwards takeAsked() tells how many requests went out, and answer() which message the player
 * got, "nothing" if none.
 */
#include <map>
#include <optional>

#include "engine/data/json.h"
#include "engine/ui/input_field.h"
#include "engine/ui/scroll_view.h"
#include "engine/ui/sprite_widget.h"
#include "net/socket/client.h"
#include "screens/common/classes.h"
#include "screens/people/classes.h"
#include "screens/people/feed_detail.h"
#include "screens/people/feed_input.h"
#include "screens/people/feed_items.h"
#include "screens/people/feed_lists.h"
#include "screens/people/friendship.h"
#include "screens/people/mmo_friend_list_item.h"
#include "screens/people/panel_mmo_feed.h"
#include "screens/people/panel_mmo_friend.h"
#include "screens/people/panel_profile.h"
#include "screens/people/ranking_item.h"
#include "tests/screens/common/served_windows.h"
#include "village/hud/mmo_screen_shot_viewer.h"

namespace client {
namespace {

// Registers the component classes before a test builds its rows and windows, and makes the player
// user 8. Posts, comments and profiles with that number are therefore the player's own.
class PeopleTest : public ServedWindows {
 protected:
  PeopleTest() {
    RegisterScreensCommonClasses();
    RegisterScreensPeopleClasses();
    store().m_lIdx = 8;
  }
  engine::SceneObject* make(const char* name) { return world.clone(*world.templates().find(name), root); }
  static std::string spriteAt(const engine::SceneObject& object, std::string_view path) {
    const auto* sprite = object.find<engine::SpriteWidget>(path);
    return sprite->object().activeSelf() ? sprite->sprite() : "-";
  }
  static std::string textAt(const engine::SceneObject& object, std::string_view path) {
    const auto* label = object.find<engine::Label>(path);
    return label->object().activeSelf() ? label->text() : "hidden";
  }

  // Fills the store directly with friends numbered from 1 to iCount, so Friend2 has the number 2.
  // Clearing m_bNeedRefresh marks the list as current, so a window uses these rows and no
  // FriendList answer has to be queued.
  static void befriend(int iCount) {
    RecvFriendData& friends = *store().GetRecvFriendData(0);
    friends.m_bNeedRefresh = false;
    for (int i = 1; i <= iCount; ++i) {
      auto row = std::make_shared<FriendObject>();
      row->m_IDX = i;
      row->m_strNick = row->m_strNick_Real = "Friend" + std::to_string(i);
      friends.AddFriend(row);
    }
  }
  void openFriends() {
    reply("FriendList", R"({"result": 1, "friend": [{"idx": 1, "name": "RnJpZW5kMQ=="},
                                                    {"idx": 2, "name": "RnJpZW5kMg=="}]})");
    windows().OpenMMOFriend();
    settle();
  }
};

TEST_F(PeopleTest, ARankingRowShowsWhatItsGameHas) {
  struct Case {
    std::int32_t iRank, iHero, iDifficulty;
    RankingItem::Shown kShown;
    // Ranks 1 and 3 get a medal in place of the number, 4 and 0 get the number, and -1 gets
    // neither. Difficulties count from 0 but their icons from 1, so 2 gives common_icon_level3.
    // One row serves all cases, so the medal of rank 3 must be gone again for rank 4.
    const char* strShown;
  } const cases[] = {
      {1, 2, 0, {}, "common_icon_medal_gold hidden profile_pic_02 common_icon_level1"},
      {3, 4, 2, {false, true}, "common_icon_medal_bronze hidden - common_icon_level3"},
      {4, 5, 1, {true, false}, "- 4 - -"},
      {0, 0, -1, {}, "- 0 - -"},
      {-1, 1, 0, {}, "- - profile_pic_01 common_icon_level1"},
  };
  engine::SceneObject* row = make("windows/profile_ranking_item");
  for (const Case& c : cases) {
    FriendObject rank;
    rank.m_iRank = c.iRank;
    rank.m_iCharNum = c.iHero;
    rank.m_iDifficulty = c.iDifficulty;
    rank.m_Score = 1234567;
    row->get<RankingItem>()->SetRankItemData(0, rank, c.kShown);
    EXPECT_EQ(spriteAt(*row, "Sprite_Medal") + " " + textAt(*row, "Label_Rank") + " " + spriteAt(*row, "Sprite_Hero") +
                  " " + spriteAt(*row, "Sprite_Difficulty"),
              c.strShown);
  }
  EXPECT_EQ(textAt(*row, "Label_Score"), "1,234,567");
}

TEST_F(PeopleTest, FriendsComeInPagesWithoutThePlayer) {
  befriend(32);  // the eighth is the player
  windows().OpenMMOFriend();
  const engine::SceneObject* window = windows().GetWindow(eWindow::Friend);
  const auto shown = [window] {
    int iRows = 0;
    for (const auto& row : window->find("Window/List/Grid")->children()) iRows += row->activeSelf() ? 1 : 0;
    return textAt(*window, "Window/Group_Page/Label_Page") + ": " + std::to_string(iRows);
  };
  auto& panel = *window->get<Panel_MMOFriend>();
  // Of the 32 friends the player's own entry is left out, which leaves 31: two pages of 15 and a
  // last one with a single row.
  EXPECT_EQ(shown(), "1 / 3: 15");
  panel.OnButtonNext();
  panel.OnButtonNext();
  EXPECT_EQ(shown(), "3 / 3: 1");
  EXPECT_FALSE(window->find("Window/Group_Page/Button_Next")->activeSelf());
  EXPECT_FALSE(window->find("Window/List/Grid")->child(0)->find("Button_Push")->activeSelf()) << "nobody hears it";

  // The last one of a page takes it along.
  store().RemoveFriend(32);
  // RemoveFriend leaves the list marked for a refresh. Taking the mark back lets SetCategory
  // rebuild from the store: 30 friends are left, page 3 no longer exists, and the panel has to
  // fall back to page 2.
  store().SetNeedRefreshFriendList(0, false, true);
  panel.SetCategory(eFriendListType::Friend, true);
  EXPECT_EQ(shown(), "2 / 2: 15");
}

TEST_F(PeopleTest, WhoIsNoFriendAnyMoreCanBecomeOneAgain) {
  befriend(2);
  store().GetRecvFriendDataNowGame()->GetFriendDataList() = store().GetRecvFriendData(0)->GetFriendDataList();
  EXPECT_TRUE(IsFriend("Friend2"));
  store().RemoveFriend(2);
  EXPECT_FALSE(IsFriend("Friend2"));
  EXPECT_TRUE(IsFriend("Friend1") && store().GetNeedFriendRefresh(0));
  TakeFriend(2, "Friend2");
  EXPECT_TRUE(IsFriend("Friend2"));
}

TEST_F(PeopleTest, CountsStaySmall) {
  // Numbers up to 999 are written out, 1000 is the first to become 999+, and 0 or less gives no
  // text. The first entry spells out std::pair, which settles the type of the braced ones after
  // it.
  for (const auto& [count, text] : {std::pair(-1, ""), {0, ""}, {7, "7"}, {999, "999"}, {1000, "999+"}}) {
    EXPECT_EQ(FeedItem::GetCountString(count), text);
  }
}

// A post of the player and one of somebody else on each page.
TEST_F(PeopleTest, PostsComeInPagesAndGoOneByOne) {
  RecvFeedData& feeds = store().GetRecvFeedData(eFeedType::New);
  for (int i = 0; i < 2; ++i) {
    engine::JsonDocument reply;
    // The page number is filled in within longer numbers too, so the posts are 10 and 20 on the
    // first page and 11 and 21 on the second. The removals below rely on this.
    reply.parse(engine::fill(R"([{"next": {0}, "data": [
        {"idx": 1{0}, "user_idx": 8, "name": "Ann{0}", "content": "[FF0000]Hello", "like": 1200, "isLike": 1},
        {"idx": 2{0}, "user_idx": 9, "name": "Ben{0}", "content": "Bye"}]}])",
                             {std::to_string(i)}));
    feeds.SetData(reply.root()[0], i);
  }
  // Post 20 is second in this ranking, hence the silver medal beside Ben0. Post 7 is on neither
  // page.
  RecvFeedData::SetTopRank({7, 20});
  engine::SceneObject* page = add(R"({"include": "windows/feed_page", "MMOFeedContents_FeedList": {
      "m_playPopup": ".", "m_objFeedItemResource": "template:windows/feed_item"}})");
  auto& list = *page->get<MMOFeedContents_FeedList>();
  const auto shown = [page] {
    std::string strShown = textAt(*page, "Group_Page/Label_Page");
    for (const auto& row : page->find("List/Table")->children()) {
      if (row->activeSelf()) strShown += " " + textAt(*row, "Label_Name") + spriteAt(*row, "Sprite_Medal");
    }
    return strShown;
  };
  list.OpenFeedList(eFeedType::New, false);
  EXPECT_EQ(shown(), "1 Ann0- Ben0common_icon_medal_silver");
  const engine::SceneObject& own = *page->find("List/Table")->child(0);
  EXPECT_EQ(textAt(own, "Label_Message"), "[FF0000]Hello");
  EXPECT_EQ(own.find<engine::Label>("Label_Message")->printedText(), "[FF0000]Hello") << "no colours of others";
  EXPECT_EQ(textAt(own, "Group_Contents/Button_Like/Label_Count"), "999+");
  EXPECT_TRUE(own.find("Group_Contents/Group_Buttons")->activeSelf()) << "the player may delete it";

  // Going back from the first page has to do nothing, so one step forward ends on page 2. A
  // counter that had dropped below the first page would not get there.
  list.OnButtonPrevious();
  list.OnButtonNext();
  EXPECT_EQ(shown(), "2 Ann1- Ben1-");
  // own still refers to the first row, which now shows Ann1, another post of the player. Rows are
  // reused from page to page.
  EXPECT_FALSE(own.find("Group_Contents/Button_AddFriend")->activeSelf());
  list.RemoveFeedItem(11);
  EXPECT_EQ(shown(), "2 Ben1-");
  EXPECT_FALSE(page->find("Empty")->activeSelf());
  list.RemoveFeedItem(21);
  EXPECT_TRUE(page->find("Empty")->activeSelf());
  list.OnButtonPrevious();
  EXPECT_EQ(shown(), "1 Ann0- Ben0common_icon_medal_silver");
}

// Long and short ones in turn.
TEST_F(PeopleTest, CommentsAreMadeOnceTheyAreSeen) {
  constexpr int kCount = 300;
  auto post = std::make_shared<FeedObject>();
  post->m_listComments = std::make_shared<std::vector<FeedCommentsObjectPtr>>();
  post->m_dateLastCommentsLoadTime = world.clock().utcNow();
  for (int i = 0; i < kCount; ++i) {
    const auto& comment = post->m_listComments->emplace_back(std::make_shared<FeedCommentsObject>());
    comment->m_IDX = i;
    comment->m_lUserIDX = 8;
    comment->m_strName = std::to_string(i);
    // Messages run from none to four sentences, so rows differ in height and a row's place can't
    // be worked out from its number alone.
    for (int k = 0; k < i % 5; ++k) comment->m_strMessage += "What a long text this is, over several lines. ";
  }
  auto& page = *make("windows/feed_detail")->get<MMOFeedContents_Detail>();
  page.object().setActive(true);
  page.OpenFeedDetail(post, {});
  auto& view = *page.object().getBelow<engine::ScrollView>();
  // Steps one frame, then lists the names of the rows from top to bottom; y grows upwards, so the
  // negated y as key puts the highest first. It also checks that neighbours lie 6 apart, give or
  // take 1: after a row that ends at -100, the next has to start near -106.
  const auto seen = [&] {
    step();
    std::map<float, const FeedCommentItem*> rows;  // from top to bottom
    for (const FeedCommentItem* row : page.object().allBelow<FeedCommentItem>()) {
      rows[-row->object().localPosition().y] = row;
    }
    std::string names;
    std::optional<float> fEnd;
    for (const auto& [fPlace, row] : rows) {
      names += textAt(row->object(), "Label_Name") + " ";
      const engine::Bounds box = engine::widgetBounds(row->object(), *row->object().parent());
      EXPECT_NEAR(box.max.y, fEnd.value_or(box.max.y + 6) - 6, 1) << names;
      fEnd = box.min.y;
    }
    return names;
  };
  EXPECT_EQ(seen(), "0 1 2 ");
  // Counts hidden rows too, so that rows merely switched off don't slip past the limits. At the
  // start three are seen, and at most four may exist for the 300 comments.
  const auto made = [&page] { return page.object().allBelow<FeedCommentItem>(engine::Include::Inactive).size(); };
  EXPECT_LE(made(), 4u);
  view.moveBy({0, 200});
  const std::string names = seen();
  reply("Feed_Comment_Delete", R"({"result": 1})");
  page.object().getBelow<FeedCommentItem>()->OnButtonDelete();
  settle();
  EXPECT_NE(seen(), names) << "the others have moved up";

  // To the end at once, and back to what nobody has seen yet.
  view.setPlace({0, 1});
  EXPECT_NE(seen().find("299"), std::string::npos);
  EXPECT_LE(made(), 20u);
  for (int i = 0; i < 20; ++i) {
    // The first three characters are the number of the topmost row, such as 295 out of "295 296 ".
    // Rows of differing height come into being above it as the view moves up, and they must not
    // push it out of sight within 60 units.
    const std::string last = seen();
    view.moveBy({0, -60});
    EXPECT_NE(seen().find(last.substr(0, 3)), std::string::npos) << "what was seen stays near";
  }

  // Who writes one sees the list's end, where it stands, and so again.
  view.setPlace({0, 0});
  for (const char* text : {"Hello", "Hello again", "Bye"}) {
    // Sending a comment takes three requests: the comment, a push and a fresh list. The last
    // answer carries no comments, yet those at hand have to stay, 299 among them.
    for (const char* operation : {"Feed_Comment", "Push", "Feed_CommentList"}) reply(operation, R"({"result": 1})");
    page.object().getBelow<engine::InputField>()->setText(text);
    page.OnButtonConfirmComment();
    settle();
    EXPECT_NE(seen().find("299"), std::string::npos);
    EXPECT_NEAR(view.place().y, 1, 0.001f);
  }
}

TEST_F(PeopleTest, AProfileOffersWhatFits) {
  befriend(2);
  Panel_Profile* profile = nullptr;
  // Gives the first letters of the buttons on offer, so "IG" is invite and gift. With a null
  // strReply the request stays unanswered. Each call also renews profile, which edit uses further
  // down.
  const auto open = [&](int iUser, const char* strReply) {
    if (strReply) reply("CharacterInfo", strReply);
    windows().OpenProfile(iUser, "Somebody");
    settle();
    profile = windows().GetWindow(eWindow::Profile)->get<Panel_Profile>();
    std::string buttons;
    for (const char* button : {"Invite", "Gift", "Edit"}) {
      const bool shown = profile->object().find("Window/Grid_Button/Button_" + std::string(button))->active();
      if (shown) buttons += button[0];
    }
    return buttons;
  };
  EXPECT_EQ(open(2, R"({"result": 1, "name": "Friend2", "message": "Hi"})"), "G");
  EXPECT_EQ(open(9, R"({"result": 1, "name": "Stranger"})"), "IG");
  const engine::SceneObject* camera = profile->object().find("Window/Button_ScreenShot");
  EXPECT_FALSE(camera->activeSelf()) << "not every scene takes pictures";
  world.create("Viewer")->add<MMOScreenShotViewer>();
  EXPECT_EQ(open(8, R"({"result": 1, "name": "Me", "message": "Hi"})"), "E");
  EXPECT_TRUE(camera->activeSelf());

  // The own message: never empty, and as before where the server doesn't take it.
  auto* input = profile->object().find<engine::InputField>("Window/Input_Message");
  // The edit button opens the field, and pressed again it submits the text. The first press is
  // left out while the field is still open, as it is after the refused empty text.
  const auto edit = [&](const char* strText) {
    if (!input->object().activeSelf()) profile->OnButtonEdit();
    input->setText(strText);
    profile->OnButtonEdit();
    settle();
    return std::string(input->object().activeSelf() ? "writing" : textAt(profile->object(), "Window/Label_Message"));
  };
  EXPECT_EQ(edit(""), "writing");
  EXPECT_EQ(answer(), "20200156");
  EXPECT_EQ(edit("Hi"), "Hi");
  EXPECT_EQ(takeAsked("MyMessage"), 0) << "nothing new";
  // Without an answer the new text is dropped and the label returns to the last one that held.
  EXPECT_EQ(edit("Hello"), "Hi") << "lost";
  reply("MyMessage", R"({"result": 1})");
  EXPECT_EQ(edit("Hello"), "Hello");

  open(9, nullptr);
  EXPECT_FALSE(windows().IsShown(eWindow::Profile)) << "what can't be had doesn't stay open unseen";
  EXPECT_EQ(answer(), "20200015");
}

TEST_F(PeopleTest, PostsThatCantBeHadAreToldOnce) {
  windows().OpenMMOFeed();  // asks for friends, medals and posts
  settle();
  EXPECT_EQ(answer(), "20200015");
  EXPECT_EQ(answer(), "nothing");
}

TEST_F(PeopleTest, AFriendIsAddedByName) {
  openFriends();
  engine::SceneObject& window = *windows().GetWindow(eWindow::Friend);
  auto* input = window.find<engine::InputField>("Window/Group_Search/Input");
  const auto add = [&](const char* strName) {
    input->setText(strName);
    window.get<Panel_MMOFriend>()->OnButtonFriendAdd();
    settle();
    return answer();
  };
  // A blank name, one with a space inside and one that is a friend already are each refused with a
  // message of their own. The count of 0 below shows that none of them reached the server.
  EXPECT_EQ(add(" "), "20200073");
  EXPECT_EQ(add("Ben Ny"), "20200074");
  EXPECT_EQ(add("Friend2"), "20200139");
  EXPECT_EQ(takeAsked("FriendByName"), 0);
  reply("FriendByName", R"({"result": -5})");
  EXPECT_EQ(add("Benny"), "20200138");

  // Nobody has to hear of it.
  reply("FriendByName", R"({"result": 1})");
  reply("FriendList", R"({"result": 1, "friend": [{"idx": 5, "name": "Benny"}]})");
  EXPECT_EQ(add("Benny"), "nothing");
  EXPECT_EQ(input->text(), "");
  EXPECT_EQ(textAt(*window.find("Window/List/Grid")->child(0), "Label_Name"), "Benny");
}

TEST_F(PeopleTest, APostIsPublishedOnce) {
  store().GetRecvFriendData(0)->m_bNeedRefresh = false;
  // Opening the feed asks for medals as well as posts, which uses up two FeedList answers. The
  // friend list is marked as current and needs none.
  reply("FeedList", R"({"result": 1, "data": []})");
  reply("FeedList", R"({"result": 1, "data": []})");
  windows().OpenMMOFeed();
  settle();
  bool published = false;
  Panel_MMOFeed::instance->OpenFeedInput({}, [&published](bool bPublished) { published = bPublished; });
  auto* editor = Panel_MMOFeed::instance->object().getBelow<MMOFeedContents_Input>();
  auto* input = editor->object().getBelow<engine::InputField>();
  const auto confirm = [&](const char* strText) {
    input->setText(strText);
    // Confirms twice before an answer can come. The second press must not send the post again.
    editor->OnButtonConfirm();
    editor->OnButtonConfirm();
    settle();
    return answer();
  };
  EXPECT_EQ(confirm("  "), "20200156");
  EXPECT_EQ(input->text(), "");
  EXPECT_EQ(confirm("Hello"), "20200031|Error : -1");
  EXPECT_EQ(input->text(), "Hello");
  // Discards the count of the lost attempt, so the check below sees the last round alone.
  takeAsked("Feed");
  reply("Feed", R"({"result": 1})");
  EXPECT_EQ(confirm("Hello"), "20200159") << "whether anybody was told or not";
  EXPECT_EQ(takeAsked("Feed"), 1);
  EXPECT_TRUE(published);
  pressBack();
  EXPECT_FALSE(windows().IsShown(eWindow::Feed));
}

// Who presses and confirms again before the answer has come hears of no fault. Without a network, it is told once.
TEST_F(PeopleTest, WhatIsRemovedIsRemovedOnce) {
  const auto confirm = [this] {
    engine::SceneObject* question = windows().GetWindow(eWindow::DialogueYesno);
    if (question) question->get<DialoguePopup>()->OnButtonYes();
  };
  const auto remove = [&] {
    windows()
        .GetWindow(eWindow::Friend)
        ->find("Window/List/Grid")
        ->child(0)
        ->get<MMOFriendListItem>()
        ->OnButtonDelete();
    confirm();
  };
  openFriends();
  remove();
  settle();
  EXPECT_EQ(answer(), "20200015");
  settle();
  EXPECT_EQ(answer(), "nothing");
  takeAsked("FriendDel");
  reply("FriendDel", R"({"result": 1})");
  // Both removals come before settle(), so the second meets a request that is still on its way.
  for (int i = 0; i < 2; ++i) remove();
  settle();
  EXPECT_EQ(takeAsked("FriendDel"), 1);
  EXPECT_EQ(answer(), "nothing");

  reply("FriendList", R"({"result": 1, "friend": []})");
  reply("FeedList", R"({"result": 1, "data": []})");
  reply("FeedList", R"({"result": 1, "data": []})");
  windows().OpenMMOFeed();
  settle();
  reply("Feed_Delete", R"({"result": 1})");
  for (int i = 0; i < 2; ++i) Panel_MMOFeed::instance->DeleteFeed(7);
  settle();
  EXPECT_EQ(takeAsked("Feed_Delete"), 1);
  EXPECT_EQ(answer(), "nothing");
}

}  // namespace
}  // namespace client
