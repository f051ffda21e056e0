/*
 * Takes a new player from the first login through naming, moving the account, items, clothes, the
 * fish tank and the shops. The account's balance runs through the whole table, from 1000 coins and
 * 10 jewels at sign-up, and is set anew once by give(). Several calls take keys from data that
 * earlier answers left in the client or from rows that earlier steps stored, so the order matters
 * here as well. The small functions above the table serve operations that are played more than
 * once.
 */
#include "records/mmo_custom_utility.h"
#include "tests/peers/server/played_client.h"

namespace peers {
namespace {

namespace packet = client::packet;
using client::eMMOAttachableBone;
using client::eSiteType;
using Played = PlayedClient;

// The inner SELECT sorts the ids, so the joined text doesn't depend on the order in which the
// clothes were put on.
constexpr const char* kWorn =
    "SELECT group_concat(id, ' ') FROM (SELECT id FROM fashion WHERE owner = ?1 AND equip ORDER BY id)";
constexpr const char* kTank = "SELECT item_id || ' fed ' || feed_count FROM fish WHERE owner = ?1";

// Looks up the key of the fish at every call. The first feeding raises feed_count to 1; the second
// turns 131001 into 131002 and starts again at 0.
void feed(Played& c) {
  c.api().Send_Packet_WarehouseItemFeed(c.number("SELECT idx FROM fish WHERE owner = ?1"), c.ok(), c.refused());
}

// How many packages the shop shows beside those of the table.
void jewels(Played& c) {
  client::RecvShopData& shop = *c.data().GetShopData(client::eShopCategory::Jewel);
  // Marks the list as out of date, so that the second call sees what "unpriced 1" has changed and
  // not the list from the first.
  shop.m_bNeedRefresh = true;
  const auto tell = [&] {
    const auto& known = client::DataManager::Instance().GetAllIAPData();
    // The packages from the table are subtracted from those in the shop, so "0 more" means that
    // the shop shows as many as the table has.
    c.note(std::to_string(std::ssize(shop.m_listDatas) - std::distance(known.begin(), known.end())) + " more");
  };
  c.api().Send_Packet_ShopJewelList(tell, c.failed());
}

// The login hears "yes" until the account has an avatar and "no" afterwards, also under its new
// id. The last two rows send the same order twice: the first brings 600 jewels, from 79 to 679,
// the second "got 0" and no change.
const Step kSteps[] = {
    // Without an avatar, this account isn't in the way when the child's moves there.
    {packet::Login,
     [](Played& c) { c.api().Send_Packet_Login("nia@game", eSiteType::GooglePlay, c.tells(), c.refused()); }, "yes", "",
     ""},
    {packet::Login, [](Played& c) { c.api().Send_Packet_Login("child", eSiteType::Guest, c.tells(), c.refused()); },
     "yes", "SELECT id || site_type FROM account WHERE idx = ?1", "child0"},
    {packet::Name, [](Played& c) { c.api().Send_Packet_Name("Theo", c.tells(), c.failed()); }, "no", "", ""},
    {packet::Name, [](Played& c) { c.api().Send_Packet_Name("NíaNíaNía", c.tells(), c.failed()); }, "refused", "", ""},
    {packet::Name, [](Played& c) { c.api().Send_Packet_Name("NíaNíaNí", c.tells(), c.failed()); }, "yes", "", ""},
    {packet::SignUp,
     [](Played& c) {
       // Names are measured in letters, not bytes: the eight letters of "NíaNíaNí" take 11 bytes
       // in UTF-8 and pass, while this one with nine is refused. SignUp has to check it again by
       // itself. count(name) skips NULL, so 0 means that no name was stored.
       c.api().Send_Packet_SignUp("NíaNíaNía", client::MMOCustomUtility::GetDefaultUserCustomData(), c.ok(),
                                  c.failed());
     },
     "refused", "SELECT count(name) FROM account WHERE idx = ?1", "0"},
    {packet::SignUp,
     [](Played& c) {
       c.api().Send_Packet_SignUp("Nía", client::MMOCustomUtility::GetDefaultUserCustomData(), c.ok(), c.failed());
     },
     "ok", kOwned, "1000 coins, 10 jewels"},
    {packet::MyMessage, [](Played& c) { c.api().Send_Packet_MyMessage("Say \"hi\"", c.ok(), c.refused()); }, "ok",
     "SELECT message FROM account WHERE idx = ?1", "Say \\\"hi\\\""},
    {packet::PushOnOff, [](Played& c) { c.api().Send_Packet_PushOnOff(false, c.tells(), c.failed()); }, "no",
     "SELECT push_on FROM account WHERE idx = ?1", "0"},
    {packet::IDChange,
     [](Played& c) { c.api().Send_Packet_IDChange("nia@game", "child", eSiteType::GooglePlay, c.ok(), c.refused()); },
     "ok", "SELECT id || site_type FROM account WHERE idx = ?1", "nia@game1"},
    {packet::Login,
     [](Played& c) { c.api().Send_Packet_Login("nia@game", eSiteType::GooglePlay, c.tells(), c.refused()); }, "no",
     "SELECT name FROM account WHERE idx = ?1", "Nía"},

    {packet::BuyInvenItem, [](Played& c) { c.api().Send_Packet_BuyInvenItem(110002, 20, c.ok(), c.refused()); }, "ok",
     kOwned, "800 coins, 10 jewels, 20 of 110002"},
    {packet::InvenItemList,
     [](Played& c) {
       // Counts stacks, not pieces: 20 of 110002 are 1.
       c.api().Send_Packet_InvenItemList([&c] { c.note(std::to_string(c.data().GetMMOInvenCount())); });
     },
     "1", "", ""},
    {packet::UseInvenItem,
     [](Played& c) { c.api().Send_Packet_EquipBait(c.stack(110002), 110002, true, c.ok(), c.refused()); }, "ok", kOwned,
     "800 coins, 10 jewels, 20 of 110002 at 1000"},
    {packet::UseInvenItem,
     [](Played& c) { c.api().Send_Packet_EquipBait(c.stack(110002), 110002, false, c.ok(), c.refused()); }, "ok",
     kOwned, "800 coins, 10 jewels, 20 of 110002"},
    {packet::SellInvenItem,
     [](Played& c) { c.api().Send_Packet_SellInvenItem(c.stack(110002), 20, c.ok(), c.refused()); }, "dialog, ok",
     kOwned, "900 coins, 10 jewels"},
    {packet::BuyInvenItem,
     [](Played& c) {
       // give() sets the amounts and doesn't add to them: the 900 coins from before are gone, and
       // 10 of the 100 jewels pay for the item.
       c.give(5000, 100);
       c.api().Send_Packet_BuyInvenItem(120002, 1, c.ok(), c.refused());
     },
     "ok", kOwned, "5000 coins, 90 jewels, 1 of 120002"},
    {packet::UseInvenItem,
     [](Played& c) {
       // The callback notes the new limit of the bag, and the query shows that the item itself was
       // used up.
       c.api().Send_Packet_UseInvenItem(
           c.stack(120002), 120002, eMMOAttachableBone::None,
           [&c] { c.note(std::to_string(c.data().m_iMaxInvenCount)); }, c.refused());
     },
     "40", kOwned, "5000 coins, 90 jewels"},
    {packet::BuyInvenItem, [](Played& c) { c.api().Send_Packet_BuyInvenItem(140002, 1, c.ok(), c.refused()); }, "ok",
     "", ""},
    {packet::UseNameItem,
     [](Played& c) {
       // The first two arguments don't matter here. The query appends the id of an item that is
       // left, so "Nina" alone also proves that the name item is gone.
       const auto told = [&c](auto, auto, const std::string& from, const std::string& to) { c.note(from + ">" + to); };
       c.api().Send_Packet_UseNameItem(c.stack(140002), 140002, "Nina", told, c.refused());
     },
     "Nía>Nina", "SELECT name || coalesce((SELECT id FROM item WHERE owner = ?1), '') FROM account WHERE idx = ?1",
     "Nina"},
    {packet::BuyInvenItem, [](Played& c) { c.api().Send_Packet_BuyInvenItem(140004, 1, c.ok(), c.refused()); }, "ok",
     "", ""},
    {packet::ChangeBaseBody,
     [](Played& c) {
       // Changes one value in a copy of the present look. The query finds the 77 at the same place
       // in the stored body and checks that its outer list has 13 entries.
       client::MMOUserCustomData look = c.data().GetUserCustomData();
       look.faceValues[2] = 77;
       c.api().Send_Packet_ChangeBaseBody(c.stack(140004), 140004, look, c.ok(), c.refused());
     },
     "ok", "SELECT body ->> '$[0][2]' || ' ' || json_array_length(body) FROM account WHERE idx = ?1", "77 13"},

    {packet::BuyFashion,
     [](Played& c) {
       c.api().Send_Packet_BuyFashion({500020, 600020}, c.ok(), c.refused());
     },
     "ok", kOwned, "4600 coins, 85 jewels"},
    {packet::EquipFashion,
     [](Played& c) {
       // Clothes are put on by the key of the owned piece, not by their id in the table. The
       // client knows that key only after the purchase in the step before.
       const auto owned = [&c](int id) { return c.data().GetFashionData(id)->m_IDX; };
       c.api().Send_Packet_EquipFashion({owned(500020), owned(600020)}, c.ok(), c.refused());
     },
     "ok", kWorn, "500020 600020"},
    {packet::BuyInvenItem, [](Played& c) { c.api().Send_Packet_BuyInvenItem(140005, 1, c.ok(), c.refused()); }, "ok",
     "", ""},
    {packet::ChangeFashionColor,
     [](Played& c) {
       client::MMOUserClothData cloth;
       cloth.fashionID = 500020;
       // The parts from 0 to 1 are stored as hex digits without the fourth one, so {1, 0, 0, 1}
       // becomes FF0000.
       cloth.colors[0].baseColor = {1, 0, 0, 1};
       c.api().Send_Packet_ChangeFashionColor(c.stack(140005), 140005, cloth, c.ok(), c.refused());
     },
     "ok", "SELECT color ->> '$[0]' FROM fashion WHERE owner = ?1 AND id = 500020", "FF0000"},

    {packet::BuyInvenItem, [](Played& c) { c.api().Send_Packet_BuyInvenItem(131001, 1, c.ok(), c.refused()); }, "ok",
     kOwned, "4450 coins, 85 jewels, 1 of 131001"},
    {packet::RegWarehouseItem,
     [](Played& c) { c.api().Send_Packet_RegWarehouseItem(c.stack(131001), 131001, c.ok(), c.refused()); }, "ok", kTank,
     "131001 fed 0"},
    {packet::WarehouseItemList,
     [](Played& c) { c.api().Send_Packet_WarehouseItemList(c.data().m_lIdx, c.ok(), c.refused()); }, "ok", "", ""},
    {packet::WarehouseItemFeed, feed, "ok", kTank, "131001 fed 1"},
    {packet::WarehouseItemFeed, feed, "ok", kTank, "131002 fed 0"},
    {packet::OutWarehouseItem,
     [](Played& c) {
       // Takes the first entry of the tank as the client knows it, which relies on the earlier
       // tank steps having filled it. The fish went in as 131001 and comes out as 131002.
       c.api().Send_Packet_OutWarehouseItem(c.data().m_kRecvMMOWarehouseData.m_dicDatas.begin()->first, c.ok(),
                                            c.refused());
     },
     "ok", kOwned, "4450 coins, 85 jewels, 1 of 131002"},

    {packet::ShopCoinList, [](Played& c) { c.api().Send_Packet_ShopCoinList(c.ok(), c.failed()); }, "ok", "", ""},
    {packet::BuyCoin,
     [](Played& c) {
       // Needs the list from ShopCoinList. The first pack brings 1000 coins for 5 jewels: 4450 and
       // 85 become 5450 and 80.
       const client::ShopObject& pack = c.data().GetShopData(client::eShopCategory::Coin)->m_listDatas.front();
       c.api().Send_Packet_BuyCoin(pack.m_IDX, c.bought(), c.refused());
     },
     "got 1000", kOwned, "5450 coins, 80 jewels, 1 of 131002"},
    {packet::ShopHeartList, [](Played& c) { c.api().Send_Packet_ShopHeartList(c.ok(), c.failed()); }, "ok", "", ""},
    {packet::BuyHeart, [](Played& c) { c.api().Send_Packet_BuyHeart(99, c.bought(), c.refused()); }, "got 10",
     "SELECT heart || ' ' || jewel FROM account WHERE idx = ?1", "15 79"},
    {packet::ShopJewelList, jewels, "0 more", "", ""},
    {packet::ShopJewelList,
     [](Played& c) {
       // Makes the shop show one package that the client's table lacks, so the same count now
       // gives 1.
       c.servers.command("unpriced 1");
       jewels(c);
     },
     "1 more", "", ""},
    {packet::BuyJewel,
     [](Played& c) { c.api().Send_Packet_BuyJewel("jewel_large", "sign", "order 1", c.bought(), c.refused()); },
     "got 600", "SELECT jewel FROM account WHERE idx = ?1", "679"},
    {packet::BuyJewel,
     [](Played& c) { c.api().Send_Packet_BuyJewel("jewel_large", "sign", "order 1", c.bought(), c.refused()); },
     "got 0", "SELECT jewel FROM account WHERE idx = ?1", "679"},
};

}  // namespace

// The span points into a table with static storage and can be kept.
std::span<const Step> ownSteps() { return kSteps; }

}  // namespace peers
