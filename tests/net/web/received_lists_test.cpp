// What the player owns, writes and reads.
#include "engine/core/log.h"
#include "net/web/recv_workbook_data.h"
#include "tests/net/web/store_fixture.h"

namespace client {
namespace {

using ReceivedListsTest = StoreTest;

TEST_F(ReceivedListsTest, TheBag) {
  RecvMMOItemData& bag = store().GetRecvMMOItemData();
  bag.SetData(json(R"([{"idx": 1, "id": 80, "overlap": 3, "equip": 1000}, {"idx": 2, "id": 80, "overlap": 7},
                       {"idx": 3, "id": 81, "overlap": 1, "equip": 6}, {"idx": 4, "id": 82, "overlap": 1},
                       {"idx": 5, "id": 81, "overlap": 0}])"));
  // Stacks 1 to 4 count, and the empty stack 5 does not.
  EXPECT_EQ(bag.GetCount(), 4);  // also what has no row
  // Item 82 is not in the table, so no object is made for it.
  EXPECT_EQ(bag.GetData(4, 0), nullptr);
  EXPECT_EQ(bag.GetEquipItemID(eMMOAttachableBone::Bait), 80);
  EXPECT_EQ(bag.GetEquipItemID(eMMOAttachableBone::RightHand), 81);
  // Category 0 is the whole bag with the newest first. It holds the empty stack 5 but not item 82,
  // so four entries here are not the four counted above.
  ASSERT_EQ(bag.GetDataListForCategory(0).size(), 4u);
  EXPECT_EQ(bag.GetDataListForCategory(0)[0]->m_IDX, 5);
  EXPECT_EQ(bag.GetDataListForCategory(1).size(), 2u);

  store().m_iMaxInvenCount = 6;
  // Four of six places are taken. The two free ones take ten each, and 3 more fit onto the stack
  // of 7; the room on the equipped stack of 3 is not counted.
  EXPECT_EQ(store().GetMMOItemEmptyCount(80), 3 + 10 * 2);
  // Item 81 has no stack size in the table, so each free place takes one.
  EXPECT_EQ(store().GetMMOItemEmptyCount(81), 2);
  // Fewer places than stacks count as no free place, not as a negative number, so only the room on
  // the stack remains.
  store().m_iMaxInvenCount = 3;
  EXPECT_EQ(store().GetMMOItemEmptyCount(80), 3);

  const MMOItemObjectPtr hand = bag.GetData(3, 0);
  bag.EquipItem(eMMOAttachableBone::RightHand, hand);  // what is worn stays worn
  EXPECT_EQ(hand->m_iEquip, 6);
  const MMOItemObjectPtr other = bag.GetData(2, 80);
  // A body part holds one item, so the new one takes off the old one.
  bag.EquipItem(eMMOAttachableBone::RightHand, other);
  EXPECT_EQ(hand->m_iEquip, 0);
  // The hand item is no longer worn; taking it off again must not clear the place of its
  // successor.
  bag.UnEquipItem(hand);
  EXPECT_EQ(bag.GetEquipItemID(eMMOAttachableBone::RightHand), 80);

  // Takes one piece. Stack 3 had a single one and is used up, so the second call finds nothing.
  EXPECT_TRUE(bag.SubtractItem(3, 81));
  EXPECT_FALSE(bag.SubtractItem(3, 81));
  EXPECT_TRUE(bag.SubtractItem(1, 80));
  EXPECT_EQ(bag.GetCount(), 3);
  // Stack 5 is also of item 81, but with an amount of 0 it does not count as owned.
  EXPECT_FALSE(bag.IsExist(81));
  // A reply replaces the whole bag, and what was worn goes with it.
  bag.SetData(json("[]"));
  EXPECT_EQ(bag.GetEquipItemID(eMMOAttachableBone::Bait), 0);
}

TEST_F(ReceivedListsTest, ClothesShowOnTheAvatar) {
  // Starts from a blank look, so whatever shows below comes from the wardrobe.
  store().SetUserCustomData(MMOUserCustomData());
  RecvMMOFashionData& wardrobe = store().GetRecvMMOFashionData();
  wardrobe.SetData(json(R"([{"idx": 1, "id": 70, "equip": 1, "color": ["FF0000", "00FF00", "0000FF"]},
                            {"idx": 2, "id": 71, "equip": 1}, {"idx": 3, "id": 99, "equip": 1}])"),
                   true);
  store().RefreshUserFashion();
  const MMOUserCustomData look = store().GetUserCustomData();
  EXPECT_EQ(look.Cloth(eMMOClothPart::Hat).fashionID, 70);
  // Colours are taken in pairs, so the third one sent, blue, is the base colour of the second
  // pair.
  EXPECT_EQ(look.Cloth(eMMOClothPart::Hat).colors[1].baseColor, (engine::Color{0, 0, 1, 1}));
  // Item 71 came without colours and therefore keeps its own.
  EXPECT_TRUE(look.Cloth(eMMOClothPart::Hair).useOriginalColor);
  wardrobe.SetAllUnEquip();
  // With false the rows are added to those already there, which makes four with the unknown item
  // 99. The hat is still owned but no longer worn, so the avatar loses it.
  wardrobe.SetData(json(R"([{"idx": 4, "id": 73, "equip": 1}])"), false);
  store().RefreshUserFashion();
  EXPECT_EQ(wardrobe.m_dicDatas.size(), 4u);
  EXPECT_EQ(store().GetUserCustomData().Cloth(eMMOClothPart::Hat).fashionID, 0);
}

TEST_F(ReceivedListsTest, PetsAndFishKeepLocalTimes) {
  clock.setUtcOffset(5.5 * 3600);
  RecvMMOPetData& pets = store().GetRecvMMOPetData();
  pets.SetData(json(R"([{"idx": 1, "pet_id": 90, "equip": true, "name": "Bo", "reg_date": "2021-05-01 10:00:00",
                         "feed_date": "2021-05-02 10:00:00", "grow_date": "soon"},
                        {"idx": 2, "pet_id": 99}, {"pet_id": 91}, {"idx": 3, "pet_id": 91}])"));
  // Pet 99 is counted although the table does not know it, but it gets no object. The row without
  // an idx is dropped from both.
  EXPECT_EQ(pets.GetCount(), 3);
  EXPECT_EQ(pets.m_listDatas.size(), 2u);
  const MMOPetObjectPtr bo = pets.GetData("Bo");
  EXPECT_EQ(bo->m_kFeedDate.format(), "2021-05-02 15:30:00");
  // An unreadable date falls back to the day the pet was registered: 10:00 UTC, which is 15:30 at
  // this offset.
  EXPECT_EQ(bo->m_kGrowDate.format(), "2021-05-01 15:30:00");
  pets.EquipItem(bo);
  EXPECT_TRUE(bo->m_bEquip);
  // One pet is out at a time, so this one sends Bo back.
  pets.EquipItem(pets.GetData(3));
  EXPECT_FALSE(bo->m_bEquip);
  EXPECT_EQ(store().GetEquipMMOPetID(), 91);
  // Pet 2 is the one without an object, so there is nothing to remove.
  EXPECT_FALSE(pets.RemoveData(2));

  RecvMMOWarehouseData& tank = store().m_kRecvMMOWarehouseData;
  tank.SetData(json(R"([{"idx": 1, "item_id": 80, "reg_date": "2021-05-01 10:00:00", "feed_count": 2},
                        {"idx": 2, "item_id": 99}])"));
  // Without an "upd_date" the registration date stands in.
  EXPECT_EQ(tank.m_dicDatas[1]->m_kUpdateDate.format(), "2021-05-01 15:30:00");
  tank.UpdateData(json(R"({"idx": 1, "item_id": 80, "reg_date": "broken", "upd_date": "2021-05-02 10:00:00"})"));
  // A broken date in an update leaves the earlier one as it was.
  EXPECT_EQ(tank.m_dicDatas[1]->m_kRegisterDate.format(), "2021-05-01 15:30:00");
  EXPECT_EQ(tank.m_dicDatas[1]->m_kUpdateDate.format(), "2021-05-02 15:30:00");
  EXPECT_TRUE(tank.AddDummyItem(80));
  EXPECT_TRUE(tank.m_bNeedRefresh);
  EXPECT_TRUE(tank.RemoveItem(1));
  EXPECT_FALSE(tank.RemoveItem(2));
  EXPECT_EQ(tank.m_iSupply, 0);
}

TEST_F(ReceivedListsTest, FishGetHungryAndGrow) {
  loadTable<Data_Item>(R"([{"ID": 1, "NextItemID": 2, "FeedCycle": 10, "FeedMaxCount": 4, "Supply": 10},
                           {"ID": 2, "FeedCycle": 10, "FeedMaxCount": 4, "Supply": 30},
                           {"ID": 3, "NextItemID": 1, "FeedCycle": 10}])");
  RecvMMOWarehouseData& tank = store().m_kRecvMMOWarehouseData;
  // The fish are dated to this very second, so the waiting time below can be tested to the second.
  const std::string now = clock.utcNow().format();
  tank.SetData(json(R"([{"idx": 1, "item_id": 1, "feed_count": 3, "reg_date": ")" + now + R"("},
                        {"idx": 2, "item_id": 2, "reg_date": "2021-01-01 00:00:00"},
                        {"idx": 3, "item_id": 3, "reg_date": ")" +
                    now + R"("},
                        {"idx": 4, "item_id": 99, "reg_date": "2021-01-01 00:00:00"}])"));
  // This reference is used again after UpdateData, which has to change the object in place and not
  // put a new one into the map.
  const MMOWarehouseItemObject& small = *tank.m_dicDatas[1];
  // Fed 3 times out of the 4 that the table asks for.
  EXPECT_FLOAT_EQ(small.GetGrowthProgress(), 0.75f);
  // Fish that cannot grow count as complete: 2 has no next item, 3 has no feed count in the table,
  // and 4 is not in the table.
  for (const int grown : {2, 3, 4}) EXPECT_EQ(tank.m_dicDatas[grown]->GetGrowthProgress(), 1) << grown;
  // FeedCycle is in minutes: after exactly 600 seconds the fish is still content, one second later
  // it is hungry.
  clock.advance(600);
  EXPECT_FALSE(small.IsHungry());
  clock.advance(1);
  EXPECT_TRUE(small.IsHungry());
  EXPECT_TRUE(tank.m_dicDatas[3]->IsHungry());
  // Fish 2 is fully grown and fish 4 unknown, so neither gets hungry, however old their dates are.
  for (const int never : {2, 4}) EXPECT_FALSE(tank.m_dicDatas[never]->IsHungry()) << never;

  tank.m_iSupply = 50;
  tank.UpdateData(json(R"({"idx": 1, "item_id": 2, "feed_count": 0})"));
  // The fish changes from item 1 to item 2, so its supply of 10 is taken off and 30 added: 50 - 10
  // + 30.
  EXPECT_EQ(tank.m_iSupply, 70);
  EXPECT_EQ(small.m_iItemID, 2);  // whoever holds it sees it grow
}

TEST_F(ReceivedListsTest, FeedsKeepPagesAndShareComments) {
  RecvFeedData& feeds = store().GetRecvFeedData(eFeedType::New);
  feeds.SetData(json(R"({"next": 1, "data": [{"idx": 5, "content": "a\\nb \\\"c\\\" \\d", "isLike": 1, "like": 3,
                         "body": {"pet": {"pet_id": 90}}}]})"),
                0);
  clock.advance(60);
  // Still the time at which the first page was read, not the present one.
  EXPECT_EQ(feeds.GetTargetTime(), "2021-06-01 12:00:00");
  EXPECT_EQ(feeds.GetNextPage(), 1);
  feeds.SetData(json(R"({"next": 0, "data": []})"), 1);
  // An empty page leaves the page number where it was.
  EXPECT_EQ(feeds.GetNextPage(), 1);
  EXPECT_EQ(feeds.GetFeedData(1), nullptr);
  // Reads page 0 again, this time without "isLike". The like below is therefore a new one and
  // takes the count from 3 to 4.
  feeds.SetData(json(R"({"next": 1, "data": [{"idx": 5, "like": 3}]})"), 0);
  // The same post in a second feed; the changes below name only the post and must reach both
  // copies.
  store().GetRecvFeedData(eFeedType::Friend).SetData(json(R"({"data": [{"idx": 5, "like": 3}]})"), 0);

  store().SetFeedLike(5, true);
  store().SetFeedCommentData(5, json(R"([{"idx": 1}, {"idx": 2}])"));
  store().RemoveFeedCommentData(5, 1);
  store().SetFeedReport(5, 8);
  store().SetFeedReport(6, 1);  // a post that is in no feed
  for (const eFeedType type : {eFeedType::New, eFeedType::Friend}) {
    const FeedObjectPtr feed = store().GetRecvFeedData(type).GetData(5);
    EXPECT_EQ(feed->m_iLikeCount, 4);
    EXPECT_EQ(feed->m_iComment, 1);
    EXPECT_EQ(feed->m_iReportCount, 8);
  }
  // Counts the posts this player reported, 5 and 6, and not the 8 reports that post 5 has in
  // total.
  EXPECT_EQ(store().GetFeedReportCount(), 2);
  EXPECT_TRUE(store().IsFeedReportByMe(6));
  // The store's time moves from 12:01 to 00:01 of the next day, and the count starts again.
  clock.advance(12 * 3600);
  EXPECT_EQ(store().GetFeedReportCount(), 0);
}

TEST_F(ReceivedListsTest, TypedTextsLoseTheirBackslashes) {
  RecvFeedData& feeds = store().GetRecvFeedData(eFeedType::New);
  feeds.SetData(json(R"({"data": [{"idx": 5, "content": "a\\nb \\\"c\\\" \\d"}]})"), 0);
  // An escaped line break and escaped quotes are resolved; an unknown escape like \d keeps its
  // backslash.
  EXPECT_EQ(feeds.GetData(5)->m_strMessage, "a\nb \"c\" \\d");
  const RecvWorkbookData quiz(json(R"({"data": [{"idx": 1, "title": "a\\nb \"c\"", "answer4": "\"d\""}]})"));
  // The quiz does the reverse with quotes: they arrive plain and gain a backslash, while line
  // breaks are resolved as above. The title is entry 0 and "answer4" entry 4.
  EXPECT_EQ(quiz.GetDatas()[0].m_strExam[0], "a\nb \\\"c\\\"");
  EXPECT_EQ(quiz.GetDatas()[0].m_strExam[4], "\\\"d\\\"");
}

// More than any input takes; names stay whole, since gifts are sent by them.
TEST_F(ReceivedListsTest, TypedTextsEndAtAThousandCharacters) {
  const auto repeated = [](std::string_view part, int count) {
    std::string text;
    for (int i = 0; i < count; ++i) text += part;
    return text;
  };
  const std::string text = "\"" + repeated("é", 900) + repeated("\\\\u0041", 200) + "\"";  // escapes of the typed text
  const std::string name = repeated("n", 3000);
  RecvFeedData& feeds = store().GetRecvFeedData(eFeedType::New);
  feeds.SetData(json(R"({"data": [{"idx": 1, "name": ")" + name + R"(", "content": )" + text + "}]}"), 0);
  // Of the thousand characters, 900 are letters and 100 are escapes. An escape counts as one
  // character and is never cut in half, though the feed keeps it as six.
  EXPECT_EQ(feeds.GetData(1)->m_strMessage, repeated("é", 900) + repeated("\\u0041", 100));
  EXPECT_EQ(feeds.GetData(1)->m_strName, name);

  RecvCharacterInfoData& profile = store().m_kRecvCharacterInfoData;
  profile.SetData(9, json(R"({"name": ")" + name + R"(", "message": )" + text + "}"));
  // The profile resolves the same escapes, so each becomes an A.
  EXPECT_EQ(profile.m_strMessage, repeated("é", 900) + repeated("A", 100));
  EXPECT_EQ(profile.m_strName, name);

  store().GetRecvPostData().SetData(json(R"({"data": [{"idx": 1, "name": ")" + name + "\"}]}"), "data");
  // The sender's name on a mail is cut, unlike the names above.
  EXPECT_EQ(store().GetRecvPostData().m_listDatas[0].m_strNick.size(), 1000u);

  const std::string question = "\"" + repeated("é", 2000) + "\"";
  const RecvWorkbookData quiz(json(R"({"data": [{"title": )" + question + R"(, "answer2": )" + question + "}]}"));
  // The limit counts characters and not bytes: each of these letters takes two bytes in UTF-8.
  EXPECT_EQ(quiz.GetDatas()[0].m_strExam[0], repeated("é", 1000));
  EXPECT_EQ(quiz.GetDatas()[0].m_strExam[2], repeated("é", 1000));
}

TEST_F(ReceivedListsTest, MailsAndProducts) {
  store().m_iMailCount = 5;
  store().GetRecvPostData().SetData(json(R"({"data": []})"), "data");
  // An empty list does not touch the count, whereas the two mails below replace it.
  EXPECT_EQ(store().m_iMailCount, 5);
  EXPECT_FALSE(store().GetNeedRefreshPost());
  store().GetRecvPostData().SetData(json(R"({"data": [{"idx": 3, "type": 11, "item_id": 80}, {"idx": 4}]})"), "data");
  EXPECT_EQ(store().m_iMailCount, 2);
  store().GetRecvPostData().DeletePost(3);
  EXPECT_FALSE(store().GetRecvPostData().IsExist(3));

  RecvShopData& shop = *store().GetShopData(eShopCategory::Coin);
  shop.SetData(json(R"({"data": [{"idx": 1, "heart": 5, "coin": 9, "bonus": 1, "jewel": 3},
                                 {"idx": 2, "coin": 9, "jewel": 4}, {"idx": 3, "jewel": 100, "shop_product_id": "j"},
                                 {"idx": 4}]})"),
               "data");
  // Each product is written as type:value+bonus/price and product id. Hearts go before coins, so
  // the first one sells 5 hearts and its 9 coins are ignored. Jewels are the price when something
  // else is sold, and the goods when they stand alone.
  std::string products;
  for (const ShopObject& p : shop.m_listDatas) {
    products += std::to_string(static_cast<int>(p.m_eGoodsType)) + ":" + std::to_string(p.m_iValue) + "+" +
                std::to_string(p.m_iBonus) + "/" + std::to_string(p.m_iPrice) + p.m_strProductID + " ";
  }
  EXPECT_EQ(products, "2:5+1/3 1:9+0/4 3:100+0/0j 0:0+0/0 ");
}

TEST_F(ReceivedListsTest, ServerTimeRunsOnRealTime) {
  store().SetServerTime(json("\"2021-01-01 00:00:00\""));
  clock.advance(90);
  // Moving the device's clock must not move the server's time, which goes on from the 90 seconds
  // that really passed.
  clock.setUtcNow(*engine::DateTime::parse("1999-01-01 00:00:00"));
  engine::LogCapture log;
  store().SetServerTime(json("\"yesterday\""));
  // An unreadable time is logged, and the running one stays.
  EXPECT_TRUE(log.contains("yesterday"));
  EXPECT_EQ(store().GetNowTime().format(), "2021-01-01 00:01:30");
  store().m_dateLastHeart = *engine::DateTime::parse("2021-01-01 00:00:00");
  store().m_iHeartChargeSeconds = 300;
  // A heart takes 300 seconds, and 90 have passed since the last one.
  EXPECT_EQ(store().GetRemainTime(), 210);
  store().InitData();
  // After InitData no server time is left, and the device's clock counts again.
  EXPECT_EQ(store().GetNowTime().format("yyyy"), "1999");
}

}  // namespace
}  // namespace client
