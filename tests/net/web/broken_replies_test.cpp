// Replies that were damaged on the way, or by somebody: they may be refused or half read, nothing worse.
#include "engine/core/log.h"
#include "net/web/recv_workbook_data.h"
#include "net/web/session_reply.h"
#include "net/web/web_body.h"
#include "tests/engine/data/mutations.h"
#include "tests/net/web/store_fixture.h"

namespace client {
namespace {

using BrokenRepliesTest = StoreTest;

// Answers every reader below at once and holds values at the edges of their types: "overlap" is
// 9999999999, past 32 bits, "like" is the largest 32-bit number and one "score" the largest 64-bit
// one.
constexpr const char* kReply = R"({"result":1,"idx":7,"session_seq":9,"name":"TWluYQ==","coin":10,"heart":3,
    "heart_charge_time":300,"max_inven_count":30,"warehouse_supply":6,"now":"2021-06-01 11:01:00",
    "complete_date":"2021-05-31 11:01:30","body":[[9,1,["FF0000","00FF00"],70,["112233"]],[1,2,3]],
    "fashion":[{"idx":1,"id":70,"equip":1,"color":["FF0000"]}],"param1":3,"score":350,"next":1,"type":1,
    "item":[{"idx":2,"id":80,"item_id":80,"overlap":9999999999,"equip":6,"upd_date":"2021-05-31 11:01:30"}],
    "pet":[{"idx":3,"pet_id":90,"equip":true,"reg_date":"2021-05-31 11:01:30"}],
    "data":[{"idx":3,"content":"a\\n \\ud83d\\ude00","reg_date":"2021-05-31 11:01:30","like":2147483647,
             "body":{"pet":{"pet_id":90}},"coin":5,"jewel":3,"title":"t","answer1":"a"}],
    "ranks":[{"idx":7,"score":9,"rank":1},{"idx":8,"score":9223372036854775807,"name":"QQ==","game_num":1}]})";

TEST_F(BrokenRepliesTest, HurtNobody) {
  const engine::LogCapture quiet;
  int read = 0;
  engine::forMutations(kReply, 20000, [&](const std::string& text) {
    engine::JsonDocument document;
    // Damage that leaves no valid JSON ends here; the readers only meet texts that still parse but
    // have wrong types, values or missing parts.
    if (!document.parse(text)) return;
    ++read;
    const engine::Json reply = document.root();
    TakeAccount(reply);
    TakeCharacter(reply);
    // The test does not rebuild the store between rounds, so a reply also lands on what the
    // earlier ones left.
    store().GetRecvGameData(1)->SetData(reply);
    for (const bool mine : {true, false}) {
      store().GetRecvRankData(1)->SetData(eFriendListType::Friend, reply, "ranks", mine, false);
    }
    // The page comes out of the damaged text as well, so odd page numbers are tried too.
    store().GetRecvFeedData(eFeedType::New).SetData(reply, reply["type"].asInt());
    // Post 3 is the row in "data", so comments and the like find it whenever that row survives.
    store().SetFeedCommentData(3, reply["data"]);
    store().SetFeedLike(3, true);
    store().GetRecvPostData().SetData(reply, "data");
    store().GetShopData(eShopCategory::Coin)->SetData(reply, "data");
    store().m_kRecvMMOWarehouseData.SetData(reply["item"]);
    store().m_kRecvMMOWarehouseData.AddDummyItem(80);
    store().m_kRecvCharacterInfoData.SetData(7, reply);
    store().GetMMOItemEmptyCount(80);
    store().GetNowTime().format();
    RecvWorkbookData{reply};
  });
  // Without this floor the test could pass with nearly every text stopped at the parser.
  EXPECT_GT(read, 1000);
}

TEST_F(BrokenRepliesTest, AreNoTextsOrSmallOnes) {
  for (const bool encipher : {false, true}) {
    const WebBodyForm form{true, encipher, "0123456789abcdef0123456789abcdef"};
    // The good reply is packed first and the packed bytes are damaged, so unpacking meets the
    // damage before any JSON is read.
    engine::forMutations(*PackWebBody(kReply, form), 5000, [&](const std::string& body) {
      const auto text = UnpackWebBody(body, form);
      // A refused body counts as empty and passes; one that still unpacks may hold wrong text, but
      // no more than kLargestReply bytes.
      EXPECT_LE(text.value_or("").size(), kLargestReply);
    });
  }
}

}  // namespace
}  // namespace client
