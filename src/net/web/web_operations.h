#pragma once

#include <algorithm>
#include <array>
#include <cstddef>
#include <initializer_list>
#include <string_view>

#include "net/web/web_results.h"

// The operations of the web game server. Client and stand-in server take names, keys and rules from here.
namespace client {

// Which results end the session.
enum class eSessionEnd {
  Never,
  Usual,   // SessionOver
  Either,  // -41000 too
  LogOut   // SessionOver, -40001 and 803, and the account is signed out
};
// Who hears of a result that the operation doesn't know.
enum class eRefused { Caller, Dialog, DialogAndCaller };
// Who hears that no readable answer came. The dialogs' button goes on to the caller.
enum class eUndelivered { Caller, Dialog, ShortDialog, CountsAsDone };

struct WebRules {
  bool bNeedsResult = false;  // a reply without "result" can't be read; else that is 0
  eSessionEnd eSession = eSessionEnd::Usual;
  eRefused eRefusal = eRefused::Caller;
  eUndelivered eGiveUp = eUndelivered::Caller;
  bool bChangesOwned = false;  // money, things, pets or clothes: without its answer they are read anew
  bool bPurchase = false;      // paid for once, however often it is pressed until an answer came
  bool bLastCounts = false;    // such an order undoes the earlier ones: they are asked for anew
  bool bReadyItems = false;    // changes what is taken into the mini-game that its first key names
};

constexpr WebRules Changing(WebRules kRules) {
  kRules.bChangesOwned = true;
  return kRules;
}
constexpr WebRules Buying(WebRules kRules) {
  kRules.bPurchase = true;
  return Changing(kRules);
}
// An item that gives the player another look or name.
constexpr WebRules Transforming(WebRules kRules) {
  kRules.bLastCounts = true;
  return Buying(kRules);
}
constexpr WebRules OfReadyItems(WebRules kRules) {
  kRules.bReadyItems = true;
  return kRules;
}

// A short list inside a row.
template <class T, std::size_t N>
class ShortList {
 public:
  constexpr ShortList(std::initializer_list<T> list) : m_uCount(list.size()) {
    std::copy(list.begin(), list.end(), m_list.begin());
  }
  constexpr const T* begin() const { return m_list.data(); }
  constexpr const T* end() const { return m_list.data() + m_uCount; }
  constexpr std::size_t size() const { return m_uCount; }
  constexpr bool empty() const { return m_uCount == 0; }

 private:
  std::array<T, N> m_list{};
  std::size_t m_uCount;
};

struct WebOperation {
  std::string_view strName;
  ShortList<std::string_view, 9> listKey;  // of the request, in this order; some are left out at times
  WebRules kRules = {};
  ShortList<int, 3> listDone = {result::Done};  // results that the operation handles; empty: all but the session's end
  bool bSession = true;                         // "idx" and "session" stand in front of the keys
};

namespace packet {

// A row an operation, laid out by hand.
// clang-format off

inline constexpr WebRules kUsual{};
inline constexpr WebRules kStrict{true};
inline constexpr WebRules kEither{false, eSessionEnd::Either};
inline constexpr WebRules kNoSession{false, eSessionEnd::Never};
inline constexpr WebRules kDialogs{true, eSessionEnd::Usual, eRefused::Dialog, eUndelivered::Dialog};
inline constexpr WebRules kShortDialogs{true, eSessionEnd::Usual, eRefused::Dialog, eUndelivered::ShortDialog};
// What a match uses up may be gone, so it acts.
inline constexpr WebRules kSpending{true, eSessionEnd::Usual, eRefused::DialogAndCaller, eUndelivered::CountsAsDone};
inline constexpr ShortList<int, 3> kAll{};

// Account
inline constexpr WebOperation Login{"Packet_Login", {"id", "site_type", "ver", "device_token", "push_on"}, kNoSession,
    {result::Done, result::NeedsCharacter, result::ClientTooOld}, false};
inline constexpr WebOperation IDChange{"Packet_IDChange", {"old_id", "new_id", "site_type"},
    {false, eSessionEnd::LogOut}, {result::Done}, false};
inline constexpr WebOperation Name{"Packet_Name", {"name"}, kNoSession, {result::Done, result::NameTaken}, false};
inline constexpr WebOperation SignUp{"Packet_SignUp",
    {"id", "site_type", "os", "name", "device_token", "body", "fashion", "push_on"}, kNoSession, {result::Done}, false};
inline constexpr WebOperation CharacterInfo{"Packet_CharacterInfo", {"user_idx"}};
inline constexpr WebOperation MyMessage{"Packet_MyMessage", {"message"}};
inline constexpr WebOperation ChangeBaseBody{"Packet_ChangeBaseBody", {"item_idx", "body"}, Transforming(kUsual)};
inline constexpr WebOperation ChangeFashionColor{"Packet_ChangeFashionColor", {"item_idx", "fashion_idx", "colors"},
    Transforming(kUsual)};
inline constexpr std::string_view FileUpload = "Packet_FileUpload";  // raw bytes, with these headers:
inline constexpr std::string_view FileUploadName = "filename";
inline constexpr std::string_view FileUploadSize = "filesize";
inline constexpr std::string_view FileUploadUser = "idx";
inline constexpr std::string_view FileUploadSession = "session";

// Feeds
inline constexpr WebOperation Feed{"Packet_Feed", {"content"}};
inline constexpr WebOperation Feed_Like{"Packet_Feed_Like", {"feed_idx"}};
inline constexpr WebOperation Feed_Delete{"Packet_Feed_Delete", {"feed_idx"}};
inline constexpr WebOperation FeedList{"Packet_FeedList", {"page", "type", "t"}};
inline constexpr WebOperation UserFeedList{"Packet_UserFeedList", {"user_idx", "page", "t"}};
inline constexpr WebOperation Feed_Comment{"Packet_Feed_Comment", {"feed_idx", "content"}};
inline constexpr WebOperation Feed_Comment_Delete{"Packet_Feed_Comment_Delete", {"comment_idx"}};
inline constexpr WebOperation Feed_CommentList{"Packet_Feed_CommentList", {"feed_idx"}};
inline constexpr WebOperation Feed_Report{"Packet_Feed_Report", {"feed_idx"}};

// Friends
inline constexpr WebOperation Friend{"Packet_Friend", {"game_num", "friend_idx"}};
inline constexpr WebOperation FriendByName{"Packet_FriendByName", {"game_num", "friend_name"},
    {false, eSessionEnd::Usual, eRefused::Caller, eUndelivered::Dialog}, kAll};
inline constexpr WebOperation FriendList{"Packet_FriendList", {"game_num", "type"}, kDialogs};
inline constexpr WebOperation GiftToFriend{"Packet_GiftToFriend", {"friend_name", "item_idx", "overlap", "coin"},
    Changing(kStrict)};
inline constexpr WebOperation FriendDel{"Packet_FriendDel", {"friend_idx"}, kStrict};

// Mail and push messages
inline constexpr WebOperation PostChoice{"Packet_PostChoice", {"post_idx"}, Changing(kUsual),
    {result::Done, result::RewardNeedsRoom}};
inline constexpr WebOperation PostChoiceAll{"Packet_PostChoiceAll", {}, Changing(kUsual), kAll};
inline constexpr WebOperation PostList{"Packet_PostList", {}, kDialogs};
inline constexpr WebOperation Push{"Packet_Push", {"name", "type", "title", "body"}, kStrict};
inline constexpr WebOperation PushOnOff{"Packet_PushOnOff", {"push_on"}, kShortDialogs};

// Pets
inline constexpr WebOperation PetList{"Packet_PetList", {}, kShortDialogs};
inline constexpr WebOperation PetBuy{"Packet_PetBuy", {"pet_id", "name"}, Buying(kStrict)};
inline constexpr WebOperation PetSell{"Packet_PetSell", {"pet_idx"}, Changing(kStrict)};
inline constexpr WebOperation PetEquip{"Packet_PetEquip", {"pet_idx"}, Changing(kStrict)};
inline constexpr WebOperation PetFeed{"Packet_PetFeed", {"pet_idx"}, Changing(kStrict)};
inline constexpr WebOperation PetGrow{"Packet_PetGrow", {"pet_idx"}, Changing(kStrict),
    {result::Done, result::NotGrownYet, 3}};
inline constexpr WebOperation PetFriendship{"Packet_PetFriendship", {"pet_idx"}, Changing(kStrict)};
inline constexpr WebOperation PetReward{"Packet_PetReward", {"pet_idx"}, Changing(kStrict)};

// Quiz
inline constexpr WebOperation Workbook_List{"Packet_Workbook_List", {"grade", "lang", "type"}, kUsual,
    {result::Done, result::TooEarly}};
inline constexpr WebOperation Workbook_Add{"Packet_Workbook_Add",
    {"grade", "lang", "type", "title", "answer1", "answer2", "answer3", "answer4", "result"}};
inline constexpr WebOperation Workbook_Answer{"Packet_Workbook_Answer", {"answers", "place"}, Buying(kUsual)};
inline constexpr int PlaceSchool = 0, PlaceElsewhere = 1;

// Mini-games
inline constexpr WebOperation GameStart{"Packet_GameStart", {"game_num"}, Buying(kStrict)};
inline constexpr WebOperation GameRestart{"Packet_GameRestart", {"game_num"}, Buying(kEither)};
inline constexpr WebOperation Score{"Packet_Score", {"game_num", "score", "char_num", "difficulty", "win"},
    Changing({true, eSessionEnd::Never}), kAll};
inline constexpr WebOperation MyRank{"Packet_MyRank", {"game_num"}, kStrict};
inline constexpr WebOperation Rank100{"Packet_Rank100", {"game_num"}, kStrict};
inline constexpr WebOperation CheckHeart{"Packet_CheckHeart", {},
    {false, eSessionEnd::Usual, eRefused::Dialog, eUndelivered::Dialog}, {0, result::Done}};
inline constexpr WebOperation GameTargetIDX{"Packet_GameTargetIDX", {"game_num", "target_idx"}, kEither};
inline constexpr WebOperation MMOGame_Result{"Packet_MMOGame_Result", {"killcount"}, Changing(kEither)};

// Game items, the daily mission and fishing
inline constexpr WebOperation UserParamListDetail{"Packet_UserParamListDetail", {"game_num"}, kStrict};
inline constexpr WebOperation BuyParam{"Packet_BuyParam", {"game_num", "param_num", "shift"},
    OfReadyItems(Buying(kStrict)), kAll};
inline constexpr WebOperation UseParam{"Packet_UseParam", {"game_num", "seed", "param_type"},
    OfReadyItems(Changing(kSpending))};
inline constexpr WebOperation UserAdParam{"Packet_UserAdParam", {"game_num", "type"},
    OfReadyItems(Changing({true, eSessionEnd::Usual, eRefused::DialogAndCaller, eUndelivered::Dialog}))};
inline constexpr WebOperation UseAdParam{UserAdParam.strName, {"game_num", "type"}, OfReadyItems(Changing(kSpending))};
inline constexpr int AdWatched = 1, AdItemUsed = 2;  // its types
inline constexpr WebOperation DailyMission{"Packet_DailyMission", {}, Changing(kUsual),
    {result::Done, result::TooEarly}};
inline constexpr WebOperation FishingStart{"Packet_FishingStart", {"skill_id"}, kEither};
inline constexpr WebOperation FishingResult{"Packet_FishingResult", {"skill_id", "success"}, Changing(kEither)};

// Bag and water tank
inline constexpr WebOperation InvenItemList{"Packet_InvenItemList", {}, kShortDialogs};
inline constexpr WebOperation BuyInvenItem{"Packet_BuyInvenItem", {"id", "count"}, Buying(kStrict)};
inline constexpr WebOperation SellInvenItem{"Packet_SellInvenItem", {"item_idx", "count"}, Changing(kStrict)};
inline constexpr WebOperation UseInvenItem{"Packet_UseInvenItem", {"item_idx", "equip"}, Changing(kStrict)};
inline constexpr WebOperation UseNameItem{"Packet_UseNameItem", {"item_idx", "name"}, Transforming(kStrict)};
inline constexpr WebOperation RegWarehouseItem{"Packet_RegWarehouseItem", {"item_idx"}, Changing(kStrict)};
inline constexpr WebOperation OutWarehouseItem{"Packet_OutWarehouseItem", {"warehouse_idx"}, Buying(kStrict)};
inline constexpr WebOperation WarehouseItemList{"Packet_WarehouseItemList", {"user_idx"}, kStrict};
inline constexpr WebOperation WarehouseItemFeed{"Packet_WarehouseItemFeed", {"warehouse_idx"}, Changing(kStrict)};

// Money and clothes
inline constexpr WebOperation ShopCoinList{"Packet_ShopCoinList", {}, kStrict};
inline constexpr WebOperation ShopHeartList{"Packet_ShopHeartList", {}, kStrict};
inline constexpr WebOperation ShopJewelList{"Packet_ShopJewelList", {}, kStrict};
inline constexpr WebOperation BuyCoin{"Packet_BuyCoin", {"shop_idx"}, Buying(kStrict)};
inline constexpr WebOperation BuyHeart{"Packet_BuyHeart", {"shop_idx"}, Buying(kStrict)};
inline constexpr WebOperation BuyJewel{"Packet_BuyJewel", {"idx", "product_id", "sign", "order_id", "session", "os"},
    Buying({false, eSessionEnd::Never}),
    {result::Done, result::CreditedBefore}, false};
inline constexpr WebOperation BuyFashion{"Packet_BuyFashion", {"fashion"}, Buying(kStrict)};
inline constexpr WebOperation EquipFashion{"Packet_EquipFashion", {"fashion"}, Changing(kStrict)};
// clang-format on

}  // namespace packet
}  // namespace client
