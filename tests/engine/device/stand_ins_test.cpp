/*
 * Plays through store, adverts, account, device id and notices on DeviceStandIns, which answers as
 * its DeviceScript says. Calls go through the current() services, and answers come only when
 * pass() advances the manual clock and delivers. Tests can change the script while it runs. A
 * restart builds a new DeviceStandIns over the same folder, which shows what outlives the program.
 * The page tests at the end are separate and need no device.
 */
#include "engine/device/stand_ins.h"

#include <gtest/gtest.h>

#include <memory>
#include <string>
#include <utility>
#include <vector>

#include "engine/core/clock.h"
#include "engine/core/log.h"
#include "engine/data/json.h"
#include "engine/device/adverts.h"
#include "engine/device/device.h"
#include "engine/device/game_account.h"
#include "engine/device/native_connector.h"
#include "engine/device/page_words.h"
#include "engine/device/store.h"
#include "engine/files/files.h"
#include "engine/scene/description.h"

namespace engine {
namespace {

// Writes each store event into one string, so that a single comparison checks kind, order and
// number of the calls. The answer field decides how a purchase is answered: Pending leaves it open
// until confirm().
class Shopper : public StoreListener, public Tracked {
 public:
  void onStoreOpened(const std::vector<StoreProduct>& products) override {
    seen += "open" + std::to_string(products.size()) + " ";
  }
  void onStoreClosed() override { seen += "closed "; }
  PurchaseAnswer onPurchased(const StoreProduct* product) override {
    seen += "bought:" + product->id + " ";
    transaction = product->transaction;
    return answer;
  }
  void onPurchaseFailed(const StoreProduct& product, PurchaseFailure reason) override {
    seen += "failed:" + product.id + std::to_string(static_cast<int>(reason)) + " ";
  }

  PurchaseAnswer answer = PurchaseAnswer::Pending;
  std::string seen;
  std::string transaction;
};

class StandInsTest : public testing::Test {
 protected:
  StandInsTest() {
    // The folder must be emptied before the first start, or purchases left by an earlier test
    // would turn up again.
    removeFolder(folder);
    restart();
  }
  void restart() {
    // The old one has to go first. Assigning directly would build the new one while the old still
    // exists over the same folder.
    phone.reset();
    phone = std::make_unique<DeviceStandIns>(DeviceScript{}, folder);
  }
  DeviceScript& script() { return phone->stage().script; }
  // Moves in steps of 0.1 and delivers after each, so answers that lead to others get their turn.
  // Rounding makes the steps of pass(1) add up to just under 1 after ten, so an eleventh follows:
  // at least the given time passes.
  void pass(double seconds) {
    for (double passed = 0; passed < seconds; passed += 0.1) {
      clock.advance(0.1);
      phone->deliver();
    }
  }

  Clock clock{Clock::Source::Manual};
  std::string folder = testing::TempDir() + "stand_ins";
  // Declared last, so it is destroyed first, while the clock still exists.
  std::unique_ptr<DeviceStandIns> phone;
};

TEST_F(StandInsTest, AnUnconfirmedPurchaseOutlivesTheProgram) {
  Shopper shopper;
  Store::current().open({"gem", "sword"}, shopper);
  pass(1);
  Store::current().buy("gem");
  EXPECT_EQ(shopper.seen, "open2 ") << "answers never come inside the call";
  pass(1);
  const std::string first = shopper.transaction;
  // The first purchase is still open, so buying the same product again fails with reason 1.
  Store::current().buy("gem");
  pass(1);
  EXPECT_EQ(shopper.seen, "open2 bought:gem failed:gem1 ");

  restart();
  Shopper later;
  Store::current().open({"gem", "sword"}, later);
  // Opening the store brings up the open purchase without a new buy(), under its old transaction.
  pass(1);
  EXPECT_EQ(later.seen, "open2 bought:gem ");
  EXPECT_EQ(later.transaction, first);
  // This closes the purchase. After the next restart each "bought" therefore comes from a buy()
  // made there.
  Store::current().confirm("gem");

  restart();
  Shopper last;
  last.answer = PurchaseAnswer::Complete;
  Store::current().open({"gem"}, last);
  pass(1);
  Store::current().buy("gem");
  pass(1);
  Store::current().buy("gem");
  pass(1);
  EXPECT_EQ(last.seen, "open1 bought:gem bought:gem ") << "a completed purchase can be made again";
}

TEST_F(StandInsTest, TheStoreFailsAsTheScriptSaysAndForgetsWhoIsGone) {
  Shopper shopper;
  JsonDocument change;
  ASSERT_TRUE(change.parse(R"({"store": {"failure": 4, "buysAfter": 0}})"));
  readJson(script(), change.root(), "test");
  Store::current().open({"gem"}, shopper);
  pass(1);
  Store::current().buy("gem");
  // An unknown product fails with its own reason, 2, whatever failure the script sets.
  Store::current().buy("unheard of");
  pass(0.1);
  EXPECT_EQ(shopper.seen, "open1 failed:gem4 failed:unheard of2 ");
  {
    Shopper gone;
    // The listener dies before the store answers, so the store has to notice that and must not
    // call it.
    Store::current().open({"gem"}, gone);
  }
  pass(1);

  // A negative delay means the store never answers, not even after a minute.
  script().store.opensAfter = -1;
  Shopper waiting;
  Store::current().open({"gem"}, waiting);
  pass(60);
  EXPECT_EQ(waiting.seen, "");
}

TEST_F(StandInsTest, ADamagedPurchaseFileIsReportedAndDoesNotStopTheStore) {
  writeFile(folder + "/purchases.json", "{\"gem\": ");
  LogCapture log;
  restart();
  EXPECT_TRUE(log.contains("open purchases can't be read"));
  Shopper shopper;
  Store::current().open({"gem"}, shopper);
  pass(1);
  EXPECT_EQ(shopper.seen, "open1 ");
}

TEST_F(StandInsTest, AVideoEarnsItsRewardBeforeItCloses) {
  std::string seen;
  const auto listen = [&seen](AdvertEvent event) { seen += std::to_string(static_cast<int>(event)); };
  std::unique_ptr<Advert> video = Adverts::current().make(AdvertKind::Rewarded, "unit", listen);
  video->show();
  pass(2);
  EXPECT_EQ(seen, "") << "nothing was loaded";
  video->load();
  pass(1);
  video->show();
  pass(2);
  // The 0 came with the load, and 2, 3 and 4 with the show.
  EXPECT_EQ(seen, "0234");

  script().adverts.earned = false;
  script().adverts.loadFails = true;
  video->load();
  pass(1);
  video->show();
  pass(2);
  // The failed load adds only the 1, and showing the video after it adds nothing.
  EXPECT_EQ(seen, "02341");
  video->load();
  // Destroyed between the load and its answer, the advert must no longer call the listener.
  video.reset();
  pass(1);
  EXPECT_EQ(seen, "02341") << "a destroyed advert says nothing more";
}

TEST_F(StandInsTest, TheDeviceKeepsItsIdAndItsAccount) {
  const std::string id = Device::current().id();
  restart();
  EXPECT_EQ(Device::current().id(), id);
  // A refusal text makes signing in fail with that message. Once it is cleared, signing in
  // succeeds.
  script().account.refusal = "no thanks";
  std::string said;
  const auto answered = [&said](bool ok, const std::string& message) { said = ok ? "welcome" : message; };
  GameAccount::current().signIn(answered);
  pass(1);
  EXPECT_EQ(said, "no thanks");
  EXPECT_EQ(GameAccount::current().userId(), "");
  script().account.refusal.clear();
  GameAccount::current().signIn(answered);
  pass(1);
  EXPECT_EQ(said, "welcome");
  EXPECT_EQ(GameAccount::current().userId(), "game-" + id);
}

TEST_F(StandInsTest, ANoticeWithItsOwnIdReplacesTheEarlierOne) {
  LocalNotices& notices = LocalNotices::current();
  // Notices with id 0 each stay on their own, while the second 7 replaces the first: two and one
  // make three.
  for (const int id : {0, 7, 0, 7}) notices.send("c", {"title", "text", {}, id});
  EXPECT_EQ(phone->stage().notices.size(), 3u);
  notices.cancel(7);
  EXPECT_EQ(phone->stage().notices.size(), 2u);
  notices.cancelAll();
  EXPECT_TRUE(phone->stage().notices.empty());
}

TEST(PageWordsTest, WordsWithoutMarks) {
  // Title, style and script are left out, line breaks inside a paragraph become one space, and
  // blocks start a new line. A tag or script that never closes swallows the rest.
  const std::pair<const char*, const char*> kCases[] = {
      {"<html><head><title>Policy</title><style>p{}</style></head><body><h1>Hello</h1><p>Be\n  kind &amp; fair.</p>",
       "Hello\nBe kind & fair."},
      {"plain", "plain"},
      {"cut <b off", "cut"},
      {"<script>never ends", ""},
      {"", ""},
  };
  for (const auto& [page, words] : kCases) EXPECT_EQ(wordsOfPage(page), words);

  const std::string page =
      R"(<p>Read on:</p><a href="fair.html">The <b>fair</b></a> <a href="http://b/c">Else</a><a href="cut)";
  // Words inside links are left to linksOfPage(), so they don't appear here.
  EXPECT_EQ(wordsOfPage(page), "Read on:");
  // A relative address replaces what follows the last slash of the path. The slashes behind the
  // question mark don't count, so fair.html lands in /cafe/. The link that is cut off is dropped.
  const std::vector<PageLink> links = linksOfPage(page, "http://a/cafe/view?back=/x/");
  ASSERT_EQ(links.size(), 2u);
  EXPECT_EQ(links[0].words + " " + links[0].address, "The fair http://a/cafe/fair.html");
  EXPECT_EQ(links[1].address, "http://b/c");
}

}  // namespace
}  // namespace engine
