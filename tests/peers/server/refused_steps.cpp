#include "net/web/reply_reader.h"
#include "tests/peers/server/played_client.h"

namespace peers {
namespace {

namespace packet = client::packet;
using Played = PlayedClient;

template <const char* Id>
void logIn(Played& c) {
  c.api().Send_Packet_Login(Id, client::eSiteType::Guest, c.tells(), c.refused());
}
constexpr char kPoor[] = "poor", kPacked[] = "packed", kTired[] = "tired", kRich[] = "rich";

std::int64_t ofTheo(Played& c, const std::string& table) {
  return c.number("SELECT min(idx) FROM " + table + " WHERE owner = " + std::to_string(c.user("Theo")));
}
const std::string kTooLong(client::kLongestTyped + 1, 'x');
constexpr const char* kPackedBag = "SELECT count(*) || group_concat(DISTINCT id) FROM item WHERE owner = ?1";

const Step kSteps[] = {
    {packet::Login, logIn<kPoor>, "no", kOwned, "0 coins, 0 jewels"},
    {packet::BuyInvenItem, [](Played& c) { c.api().Send_Packet_BuyInvenItem(110002, 1, c.ok(), c.refused()); },
     "refused -97000", kOwned, "0 coins, 0 jewels"},
    {packet::BuyInvenItem, [](Played& c) { c.api().Send_Packet_BuyInvenItem(110002, -5, c.ok(), c.refused()); },
     "refused -90000", kOwned, "0 coins, 0 jewels"},
    {packet::PetBuy, [](Played& c) { c.api().Send_Packet_PetBuy(201, "Momo", c.ok(), c.refused()); }, "refused -97000",
     "SELECT count(*) FROM pet WHERE owner = ?1", "0"},
    {packet::BuyCoin, [](Played& c) { c.api().Send_Packet_BuyCoin(1, c.bought(), c.refused()); }, "refused -98000",
     kOwned, "0 coins, 0 jewels"},
    {packet::GiftToFriend, [](Played& c) { c.api().Send_Packet_GiftToFriend("Theo", 0, 5, c.ok(), c.refused()); },
     "refused -97000", "", ""},
    {packet::BuyParam, [](Played& c) { c.api().Send_Packet_BuyParam(0, 0, c.ok(), c.refused()); }, "refused -99000", "",
     ""},
    {packet::GameRestart, [](Played& c) { c.api().Send_Packet_GameRestart(c.ok(), c.refused()); }, "refused 20", "",
     ""},
    {packet::UseParam, [](Played& c) { c.api().Send_Packet_UseParam(0, c.ok(), c.failed()); },
     "dialog, refused, refused", "SELECT count(*) FROM ready_item WHERE owner = ?1", "0"},
    {packet::FriendByName, [](Played& c) { c.api().Send_Packet_FriendByName("x' OR '1'='1", 0, {}, c.failed()); },
     "dialog, refused, refused", "SELECT count(*) FROM friend WHERE owner = ?1", "0"},
    // Nothing was bought yet, so the wardrobe is as it was; the first of the two could be paid.
    {packet::BuyFashion,
     [](Played& c) {
       c.give(150, 0);
       c.api().Send_Packet_BuyFashion({500020, 600020}, c.ok(), c.refused());
     },
     "refused -97000", "SELECT count(*) FROM fashion WHERE owner = ?1 AND id IN (500020, 600020) AND NOT equip", "0"},

    {packet::Login, logIn<kPacked>, "no", kPackedBag, "30140008"},
    {packet::BuyInvenItem, [](Played& c) { c.api().Send_Packet_BuyInvenItem(110002, 1, c.ok(), c.refused()); },
     "refused -910000", kPackedBag, "30140008"},
    {packet::RegWarehouseItem,
     [](Played& c) { c.api().Send_Packet_RegWarehouseItem(c.stack(140008), 140008, c.ok(), c.refused()); },
     "refused -90000", kPackedBag, "30140008"},  // it is no fish
    {packet::FishingStart, [](Played& c) { c.api().Send_Packet_FishingStart(501, c.ok(), c.refused()); }, "ok", "", ""},
    {packet::FishingResult, [](Played& c) { c.api().Send_Packet_FishingResult(501, true, c.ok(), c.refused()); },
     "refused 91000", kPackedBag, "30140008"},
    {packet::FishingStart, [](Played& c) { c.api().Send_Packet_FishingStart(502, c.ok(), c.refused()); },
     "refused -97000", "", ""},  // without bait

    {packet::Login, logIn<kTired>, "no", "", ""},
    {packet::GameStart, [](Played& c) { c.api().Send_Packet_GameStart(c.ok(), c.refused()); }, "refused -97000", "",
     ""},

    {packet::Login, logIn<kRich>, "no", "", ""},
    {packet::SellInvenItem,
     [](Played& c) { c.api().Send_Packet_SellInvenItem(c.stack(110002), 100, c.ok(), c.refused()); }, "refused -90000",
     "SELECT overlap FROM item WHERE owner = ?1 AND id = 110002", "99"},
    {packet::SellInvenItem,
     [](Played& c) { c.api().Send_Packet_SellInvenItem(c.stack(140007), 1, c.ok(), c.refused()); }, "refused -90000",
     "SELECT count(*) FROM item WHERE owner = ?1 AND id = 140007", "1"},  // was paid in jewels
    {packet::SellInvenItem,
     [](Played& c) { c.api().Send_Packet_SellInvenItem(ofTheo(c, "item"), 1, c.ok(), c.refused()); }, "refused -90000",
     "", ""},
    {packet::OutWarehouseItem,
     [](Played& c) { c.api().Send_Packet_OutWarehouseItem(ofTheo(c, "fish"), c.ok(), c.refused()); }, "refused -90000",
     "", ""},
    {packet::Feed_Delete, [](Played& c) { c.api().Send_Packet_Feed_Delete(ofTheo(c, "post"), c.ok(), c.refused()); },
     "refused -90000", "SELECT count(*) FROM post JOIN account ON account.idx = owner WHERE name = 'Theo'", "1"},
    {packet::UseNameItem,
     [](Played& c) { c.api().Send_Packet_UseNameItem(c.stack(140002), 140002, "Theo", {}, c.refused()); },
     "refused -91000", "SELECT name FROM account WHERE idx = ?1", "Goldie"},
    {packet::Feed, [](Played& c) { c.api().Send_Packet_Feed(kTooLong, c.ok(), c.refused()); }, "refused -90000",
     "SELECT count(*) FROM post WHERE owner = ?1", "0"},
    {packet::Feed_Comment,
     [](Played& c) { c.api().Send_Packet_Feed_Comment(ofTheo(c, "post"), kTooLong, c.ok(), c.refused()); },
     "refused -90000", "SELECT count(*) FROM comment WHERE owner = ?1", "0"},
    {packet::CharacterInfo,
     [](Played& c) {
       c.servers.look([](Store& store) { store.database.run("UPDATE account SET session_seq = session_seq + 1"); });
       c.api().Send_Packet_CharacterInfo(1, c.ok(), c.refused());
     },
     "session over", "", ""},  // another device has logged in
};

}  // namespace

std::span<const Step> refusedSteps() { return kSteps; }

}  // namespace peers
