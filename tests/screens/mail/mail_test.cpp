/*
 * Checks the post window and the cafe's pages against answers prepared in the test. A test queues
 * answers by operation, opens a window or presses a button, lets settle() carry the requests
 * through, and then compares rows, dialog texts and numbers of requests. Answers therefore have to
 * be queued before the press that needs them, and a request that finds none counts as lost. The
 * item table and the bag decide whether a mail may be taken.
 */
#include "engine/device/web_view.h"
#include "engine/ui/sprite_widget.h"
#include "foundation/kept.h"
#include "screens/common/classes.h"
#include "screens/common/window_locks.h"
#include "screens/mail/classes.h"
#include "screens/mail/panel_cafe.h"
#include "screens/mail/panel_post.h"
#include "screens/mail/post_item.h"
#include "shell/server_info/server_info.h"
#include "tests/records/record_fixture.h"
#include "tests/screens/common/served_windows.h"

namespace client {
namespace {

// The using makes loadTable public in this struct, so MailTest can call it without deriving from
// RecordTest.
struct Tables : RecordTest {
  using RecordTest::loadTable;
};

class MailTest : public ServedWindows {
 protected:
  MailTest() {
    RegisterScreensCommonClasses();
    RegisterScreensMailClasses();
    Tables::loadTable<Data_Item>(
        R"([{"ID": 1, "TitleID": 1, "Icon": "snack", "Overlap": 5}, {"ID": 2, "TitleID": 2}])");
    store().SetNeedRefreshMMOItemData(false);
  }
  // The tables are global and would otherwise stay for the tests that follow.
  ~MailTest() override { GameTableDataUtil::g_mapList = {}; }

  // Closes the window first, so that opening it asks for the list again; the answer must be queued
  // by then.
  void open(const char* mails) {
    windows().CloseMMOPost(false);
    replyMails(mails);
    windows().OpenMMOPost();
    settle();
  }
  // After an answer that was lost, the bag is asked for as well.
  void replyMails(const std::string& mails) {
    if (store().IsOwnedInDoubt()) reply("InvenItemList", R"({"result": 1, "item": )" + bag + "}");
    reply("PostList", R"({"result": 1, "data": [)" + mails + "]}");
  }
  std::vector<PostItem*> rows() { return Panel_Post::Instance->object().allBelow<PostItem>(); }
  // Writes each row as its visible icons, title and count. Empty parts leave their spaces: three
  // of item 1 without a title read "snack  x3| ".
  std::string mails() {
    std::string all;
    for (const PostItem* row : rows()) {
      const engine::SceneObject& object = row->object();
      for (const char* icon : {"Icon", "ItemIcon"}) {
        if (object.find(icon)->active()) all += object.find<engine::SpriteWidget>(icon)->sprite() + " ";
      }
      all += object.find<engine::Label>("Label_Title")->text() + " " +
             object.find<engine::Label>("Label_Count")->text() + "| ";
    }
    return all;
  }
  // One stack of five, of which so many are there.
  void fillBag(int iCount) {
    engine::JsonDocument items;
    // The text fills the store now and is kept in bag, so that replyMails can serve the same
    // contents later.
    items.parse(bag = R"([{"idx": 1, "id": 1, "overlap": )" + std::to_string(iCount) + "}]");
    store().GetRecvMMOItemData().SetData(items.root());
    store().m_iMaxInvenCount = 1;
  }

  std::string bag = "[]";
};

constexpr const char* kCoins = R"({"idx": 1, "str_type": 22012001, "type": 1, "value": 1500})";

// A name follows the title after a colon, and 1500 is written as 1,500. Item 99 isn't in the
// table, so its row falls back to the plain mail icon and shows no count, as type 7 does further
// down.
TEST_F(MailTest, AMailShowsWhatItBrings) {
  open(R"({"idx": 1, "str_type": 22012001, "type": 1, "value": 1500},
          {"idx": 2, "str_type": 22012002, "type": 2, "value": 1, "name": "Ben"}, {"idx": 3, "type": 3, "value": 2},
          {"idx": 4, "type": 11, "value": 3, "item_id": 1}, {"idx": 5, "type": 11, "value": 1, "item_id": 99})");
  EXPECT_EQ(mails(),
            "common_icon_coin2 22012001 x1,500| common_icon_heart 22012002:Ben | common_icon_jewel2  x2| snack  x3| "
            "common_icon_mail  | ");
  open(R"({"idx": 4, "type": 11, "value": 3, "item_id": 1}, {"idx": 6, "type": 7})");
  EXPECT_EQ(mails(), "snack  x3| common_icon_mail  | ") << "a row that was used before shows nothing old";
  open("");
  EXPECT_EQ(textAt(eWindow::Post, "Post/Empty/Label"), "20900001");
  EXPECT_FALSE(Panel_Post::Instance->object().find("BG/Button_GetAll")->active());
  Panel_Post::Instance->OnButtonGetAll();
  EXPECT_EQ(answer(), "20200163");
}

// Whatever became of the taking, one dialog tells it and the list is then fetched again. Two
// presses make one request; only a lost answer leads to four, the first and three repeats.
TEST_F(MailTest, AMailIsTakenOnceAndTheListComesAnew) {
  struct Case {
    const char* strReply;  // none: every answer is lost
    const char* strEnd;
  } const cases[] = {{R"({"result": 1, "type": 1, "value": 1500})", "20200107:1500"},
                     {R"({"result": -5})", "20200110"},
                     {"no JSON", "20200110"},
                     {nullptr, "20200110"}};
  for (const Case& c : cases) {
    store().m_iCoin = 0;
    open(kCoins);
    if (c.strReply) reply("PostChoice", c.strReply);
    rows()[0]->OnRecvButton();
    rows()[0]->OnRecvButton();
    settle();
    EXPECT_EQ(takeAsked("PostChoice"), c.strReply ? 1 : 4) << c.strEnd;
    // takeAsked also clears the count, so the check after the dialog sees only what was asked for
    // from here on.
    takeAsked("PostList");
    replyMails(R"({"idx": 2, "type": 2, "value": 1})");
    EXPECT_EQ(answer(), c.strEnd);
    EXPECT_EQ(takeAsked("PostList"), 1);
    EXPECT_EQ(mails(), "common_icon_heart  | ");
  }

  // Who has read of a failure doesn't read that the new list can't be had, either.
  for (const bool all : {false, true}) {
    open(kCoins);
    all ? Panel_Post::Instance->OnButtonGetAll() : rows()[0]->OnRecvButton();
    settle();
    EXPECT_EQ(answer(), all ? "20200031|Error : -1" : "20200110");
    EXPECT_EQ(answer(), "nothing");
  }

  // Two fingers take two mails; the second finds no room for its dialog, and none of them stays in the list.
  open(R"({"idx": 1, "type": 1, "value": 5}, {"idx": 2, "type": 1, "value": 7}, {"idx": 3, "type": 3, "value": 2})");
  // The value is the new total, not the gain: the store must end at 1512, the number in the second
  // answer, and not at the sum of both.
  reply("PostChoice", R"({"result": 1, "type": 1, "value": 1505})");
  reply("PostChoice", R"({"result": 1, "type": 1, "value": 1512})");
  for (int i = 0; i < 2; ++i) replyMails(R"({"idx": 3, "type": 3, "value": 2})");
  rows()[0]->OnRecvButton();
  rows()[1]->OnRecvButton();
  settle();
  answer();
  EXPECT_EQ(mails(), "common_icon_jewel2  x2| ");
  EXPECT_EQ(store().m_iCoin, 1512);
}

TEST_F(MailTest, WhileAllIsTakenNothingIsTakenTwice) {
  open(kCoins);
  reply("PostChoiceAll", R"({"result": 1})");
  replyMails("");
  for (int i = 0; i < 2; ++i) Panel_Post::Instance->OnButtonGetAll();
  rows()[0]->OnRecvButton();
  settle();
  EXPECT_EQ(takeAsked("PostChoiceAll"), 1);
  EXPECT_EQ(takeAsked("PostChoice"), 0);
  EXPECT_NE(answer(), "20200110") << "it was taken";
}

TEST_F(MailTest, OnlyWhatFitsIsTaken) {
  // The bag's only place holds iInBag pieces of item 1. Two more make 3 into 5, which fits alone
  // but not for taking all; 2 into 4, which fits both ways; and 4 into 6, which fits neither way.
  // Item 2 would need a second place. In the last case the coins still let taking all be sent.
  struct Case {
    const char* strMails;
    int iInBag;  // of five
    bool bSentAlone, bSentAll;
  } const cases[] = {
      {R"({"idx": 1, "type": 11, "value": 2, "item_id": 1})", 3, true, false},  // all at once want room to spare
      {R"({"idx": 1, "type": 11, "value": 2, "item_id": 1})", 2, true, true},
      {R"({"idx": 1, "type": 11, "value": 2, "item_id": 1})", 4, false, false},
      {R"({"idx": 1, "type": 11, "value": 1, "item_id": 2})", 1, false, false},
      {R"({"idx": 1, "type": 11, "value": 1, "item_id": 2}, {"idx": 2, "type": 1, "value": 1})", 5, false, true},
  };
  for (const Case& c : cases) {
    fillBag(c.iInBag);
    open(c.strMails);
    rows()[0]->OnRecvButton();
    settle();
    // No answer is queued for the taking, so one that was sent ends in a failure's text, and one
    // that was held back ends in 20200161.
    EXPECT_EQ(takeAsked("PostChoice") > 0, c.bSentAlone) << c.strMails << c.iInBag;
    if (c.bSentAlone) replyMails(c.strMails);
    EXPECT_EQ(answer(), c.bSentAlone ? "20200110" : "20200161");
    open(c.strMails);
    Panel_Post::Instance->OnButtonGetAll();
    settle();
    EXPECT_EQ(takeAsked("PostChoiceAll") > 0, c.bSentAll) << c.strMails << c.iInBag;
    if (c.bSentAll) replyMails(c.strMails);
    EXPECT_EQ(answer(), c.bSentAll ? "20200031|Error : -1" : "20200161");
  }

  // What is in the bag is asked for first where that may have changed.
  fillBag(1);
  open(R"({"idx": 1, "type": 11, "value": 4, "item_id": 1})");
  // The client believes in one piece, and 1 + 4 = 5 would fit. The server reports five, and 5 + 4
  // = 9 doesn't, so the old count must not decide.
  store().SetNeedRefreshMMOItemData(true);
  takeAsked("InvenItemList");
  reply("InvenItemList", R"({"result": 1, "item": [{"idx": 1, "id": 1, "overlap": 5}]})");
  rows()[0]->OnRecvButton();
  settle();
  EXPECT_EQ(answer(), "20200161");
  EXPECT_EQ(takeAsked("InvenItemList"), 1);
  rows()[0]->OnRecvButton();
  settle();
  EXPECT_EQ(answer(), "20200161") << "the button still works";
}

TEST_F(MailTest, ThePageOfATabKnowsThePlayer) {
  ServerInfo::ms_strCafeURL = "http://127.0.0.1:1/cafe/";
  store().m_lSession = 1234567;
  store().m_lIdx = 8;
  auto* cafe = add(*engine::readFile(CLIENT_ROOT "/content/windows/cafe_screen.json"))->get<Panel_Cafe>();
  // Gives the visible pages by name and query. Their addresses need a '?', since substr throws
  // when find has found none.
  const auto shown = [cafe] {
    std::string pages;
    for (const engine::WebView* page : cafe->object().allBelow<engine::WebView>()) {
      if (page->visible()) pages += page->object().name() + page->address().substr(page->address().find('?'));
    }
    return pages;
  };
  const std::string lang = "&lang=" + std::to_string(StringManager::g_eCurrLanguage);
  cafe->OpenPanel({});
  EXPECT_EQ(shown(), "1?sessionId=1234567&idx=8&type=1" + lang) << "the first time";
  // Nobody is there, and the player may read that, but not the session's number.
  const auto printed = [cafe] {
    const auto* words = cafe->object().find<engine::Label>("1/Page/Words");
    return words ? words->text() : std::string();
  };
  // The failed load shows up in its own time; the limit keeps the test from hanging if the words
  // don't come.
  for (int i = 0; i < 1000 && printed().empty(); ++i) settle();
  EXPECT_EQ(printed(), "http://127.0.0.1:1/cafe/view");
  cafe->OpenTab(2);
  EXPECT_EQ(shown(), "2?sessionId=1234567&idx=8&type=2" + lang);
  EXPECT_EQ(kept::CafeTab.Get(), 2);

  // Within a page, "back" goes back.
  auto* page = cafe->object().find<engine::WebView>("2");
  // Leads the page away from its first address. Back must return to it and leave the panel open.
  page->load("http://127.0.0.1:1/cafe/?next");
  cafe->ClickBButton();
  EXPECT_EQ(shown(), "2?sessionId=1234567&idx=8&type=2" + lang);

  PageCover feed;
  feed.Set(true);
  EXPECT_EQ(shown(), "");
  // The choice of a tab is taken in even under the cover: once that is lifted, page 0 shows and
  // not page 2.
  cafe->OpenTab(0);
  EXPECT_EQ(shown(), "") << "covered, it stays hidden";
  feed.Set(false);
  EXPECT_EQ(shown(), "0?sessionId=1234567&idx=8&type=0" + lang);
  cafe->ClosePanel(true, false);
  EXPECT_EQ(shown(), "");
}

}  // namespace
}  // namespace client
