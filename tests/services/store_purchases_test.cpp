/*
 * Follows a purchase from the shop through the store and the server to the store's confirmation. A
 * test sets the server's reply or the store's behaviour, lets buy() or its own steps run, then
 * compares the notes, the requests sent and the calls made to the store. The main rule is that a
 * payment is confirmed at the store after the server has accepted it, so one that isn't credited
 * yet can come up again. Other tests cover the store's refusals, product texts, a store that won't
 * open and the reading of receipts.
 */
#include <algorithm>

#include "engine/device/device.h"
#include "engine/device/store.h"
#include "net/web/recv_shop_data.h"
#include "net/web/web_packet_module.h"
#include "services/store_receipt.h"
#include "tests/services/services_fixture.h"

namespace client {
namespace {

class StorePurchasesTest : public ServicesTest {
 protected:
  StorePurchasesTest() {
    host.InitIAP();
    pass(1);
  }
  void buy(const std::string& product) {
    host.StartPurchase(
        product, [this](eShopCategory, std::int64_t gained) { note("gained" + std::to_string(gained)); },
        saysCode("failed"));
    // The store has to answer first, since the request to the server is made from its receipt.
    pass(1);
    finish();
    // Holds for a failed purchase as well: whatever covered the shop must be gone again.
    EXPECT_EQ(loadingIcons, 0);
  }
  bool confirmed() const { return phone.asked("store confirm small"); }
};

TEST_F(StorePurchasesTest, WhatTheServerCreditsIsConfirmed) {
  reply(R"({"result": 1, "jewel": 1600})");
  // The server sends the new total and not the gain, so 1600 less the 100 held before gives 1500.
  store().m_iJewel = 100;
  buy("small");
  EXPECT_EQ(seen(), "gained1500");
  EXPECT_TRUE(confirmed());
  const std::string request = sent();
  EXPECT_NE(request.find(R"("product_id":"small")"), std::string::npos) << request;
  EXPECT_NE(request.find(R"("sign":"token-)"), std::string::npos) << request;
}

TEST_F(StorePurchasesTest, WhatTheServerRefusesIsOfferedAgain) {
  reply(R"({"result": 5})");
  buy("small");
  EXPECT_EQ(seen(), "failed5");
  EXPECT_FALSE(confirmed());
  // An answer without a result reads as 0, which reaches the caller as -1.
  reply("{}");
  buy("small");
  EXPECT_EQ(seen(), "failed-1") << "the shop tells nothing of a 0";
  // The store remembers the payment; the server knows it by now.
  reply(R"({"result": 20000})");
  // Result 20000 ends the purchase like a success with a gain of 0, so the store may forget the
  // payment.
  buy("small");
  EXPECT_EQ(seen(), "gained0");
  EXPECT_TRUE(confirmed());
}

// Screens ask the store again as they open.
TEST_F(StorePurchasesTest, WhatIsPaidButNotCreditedIsAskedForUntilItIs) {
  // The payment itself still goes through; it is the request to the server that isn't made.
  script().online = false;
  buy("small");
  EXPECT_EQ(seen(), "failed-1");
  EXPECT_EQ(sent(), "");
  script().online = true;
  const auto openScreen = [this] {
    host.InitIAP();
    pass(1);
    finish();
    return seen();
  };
  EXPECT_EQ(openScreen(), "") << "nobody has pressed anything: the receipt is lost in silence";
  EXPECT_FALSE(confirmed());
  store().m_iJewel = 100;
  reply(R"({"result": 1, "jewel": 1600})");
  openScreen();
  EXPECT_TRUE(confirmed());
  EXPECT_EQ(store().m_iJewel, 1600);
  // Reading the requests also clears them, so the check below sees just those of the last opening.
  sent();
  openScreen();
  EXPECT_EQ(sent(), "");
  // The fixture opened the store once and the first two screens once each; the third screen adds
  // no call.
  EXPECT_EQ(std::ranges::count(phone.stage().calls, "store open"), 3) << "nothing is left to ask for";
}

// A receipt that is on its way isn't sent a second time.
TEST_F(StorePurchasesTest, AScreenThatOpensMeanwhileDoesntAskAgain) {
  reply(R"({"result": 1, "jewel": 1600})");
  host.StartPurchase("small", {}, saysCode("failed"));
  // Stops as soon as the flag shows a request without its answer. The device is served after the
  // step here, unlike in pass(), so the loop can end before the world moves on. The limit of 20
  // rounds keeps a failure from hanging the test.
  for (int i = 0; i < 20 && WebPacketModule::ms_bCallCallback; ++i) {
    world.step(0.1f, 0);
    phone.deliver();
  }
  ASSERT_FALSE(WebPacketModule::ms_bCallCallback);
  host.InitIAP();
  pass(1);
  finish();
  EXPECT_EQ(std::ranges::count(phone.stage().calls, "store open"), 1);
  EXPECT_TRUE(confirmed());
}

// As when a parent has to allow it first.
TEST_F(StorePurchasesTest, AnAnswerThatTakesLongCoversTheShopForAMinuteAndIsCredited) {
  // The waits below add up to 59 + 2 + 40 = 101, just past this, so the answer comes after the
  // loading icon has gone.
  script().store.buysAfter = 100;
  host.StartPurchase(
      "small", [this](eShopCategory, std::int64_t) { note("gained"); }, saysCode("failed"));
  pass(59);
  EXPECT_EQ(loadingIcons, 1);
  pass(2);
  EXPECT_EQ(loadingIcons, 0);
  // Set only now, as the request leaves when the store has answered at last.
  reply(R"({"result": 1, "jewel": 1600})");
  pass(40);
  finish();
  EXPECT_EQ(seen(), "gained");
  EXPECT_TRUE(confirmed());
  EXPECT_EQ(loadingIcons, 0);
}

TEST_F(StorePurchasesTest, RefusalsOfTheStore) {
  // Both failures reach the caller with code 0, so the text alone tells them apart. For 5 the
  // store's own reason follows the bar.
  script().store.failure = 4;
  buy("small");
  EXPECT_EQ(seen(), "failed0 [cancelled]");
  script().store.failure = 5;
  buy("small");
  EXPECT_EQ(seen(), "failed0 [not bought|The payment was declined]");
}

TEST_F(StorePurchasesTest, ProductsShowTheTableAndTheStore) {
  const PurchaseData* large = host.GetPurchaseData("large");
  ASSERT_NE(large, nullptr);
  EXPECT_EQ(large->GetPrice(), "$4.99") << "a product that comes twice is offered once";
  // The name is the table's word for jewels followed by the product's parts, 5000 and 10, with
  // thousands grouped.
  EXPECT_EQ(large->GetProductName(), "jewels 5,000 + 10");
  EXPECT_EQ(large->GetProductDescription(), "5,000 and 10");
  EXPECT_EQ(host.GetPurchaseData("other"), nullptr);
}

TEST_F(ServicesTest, AStoreThatNeverOpensIsGivenUp) {
  // Takes the place of the device's store just by being constructed. It reports closed before
  // open() returns, so the repeated attempts all happen within the one call of InitIAP.
  struct ClosedStore : engine::Store {
    void open(const std::vector<std::string>&, engine::StoreListener& listener) override {
      ++tries;
      listener.onStoreClosed();
    }
    int tries = 0;
  } closed;
  host.onInitIAPComplete.add(says("no store"));
  host.InitIAP();
  // One attempt and three repeats, after which whoever waits for the store is told.
  EXPECT_EQ(closed.tries, 4);
  EXPECT_EQ(seen(), "no store");
  host.StartPurchase("small", {}, saysCode("failed"));
  EXPECT_EQ(seen(), "failed-1");
  // The product is still known from the table; a dash stands in for the price that the store would
  // have given.
  EXPECT_EQ(host.GetPurchaseData("small")->GetPrice(), "-");
}

TEST(StoreReceiptTest, OrdersInTextsWithinTexts) {
  // Pairs of a receipt and the order ID and signature expected from it, parted by a space. Google
  // Play's payload is JSON kept as text inside JSON, so backslashes pile up with each level. For
  // Apple's store the transaction serves as the ID and the payload as the signature.
  const std::pair<const char*, const char*> kCases[] = {
      {R"({"Store":"GooglePlay","Payload":"{\"json\":\"{\\\"orderId\\\":\\\"A 1\\\",\\\"purchaseToken\\\":\\\"T\\\"}\"}"})",
       "A 1 T"},
      // One level of escapes too many.
      {R"({"Store":"GooglePlay","Payload":"{\\\"json\\\":{\\\"orderId\\\":\\\"A\\\",\\\"purchaseToken\\\":\\\"T\\\"}}"})",
       "A T"},
      // A quote that belongs to the order's own text.
      {R"({"Store":"GooglePlay","Payload":"{\"json\":\"{\\\"orderId\\\":\\\"A\\\\\\\"1\\\",\\\"purchaseToken\\\":\\\"T\\\"}\"}"})",
       "A\"1 T"},
      {R"({"Store":"AppleAppStore","Payload":"signed"})", "transaction signed"},
      {R"({"Store":"Corner shop","Payload":"x"})", " "},
      {R"({"Store":"GooglePlay","Payload":"{broken"})", "unreadable"},
      {"", "unreadable"},
  };
  for (const auto& [text, expected] : kCases) {
    engine::StoreProduct product;
    product.transaction = "transaction";
    product.receipt = text;
    // An unknown store still gives a receipt, with both fields empty and so a lone space, whereas
    // broken text gives no receipt.
    const auto receipt = ReadReceipt(product);
    EXPECT_EQ(receipt ? receipt->m_strOrderID + " " + receipt->m_strSign : "unreadable", expected) << text;
  }
}

}  // namespace
}  // namespace client
