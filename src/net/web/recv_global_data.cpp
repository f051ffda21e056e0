/*
 * Keeps what the server has told about the player and the lists around them: money, hearts,
 * mini-games, friends, rankings, shop, belongings and portraits. Most lists carry a refresh mark;
 * callers ask for it, load the data and fill the list, and actions that make it outdated set the
 * mark again. The lists by game exist from the start, so null from a getter means an unknown
 * number, not data still to come. Server time is kept as a pair of the last time received and the
 * local moment it came. The player's look is assembled from a body, fashions and worn items.
 */
#include "net/web/recv_global_data.h"

#include <algorithm>
#include <type_traits>

#include "engine/core/clock.h"
#include "engine/core/find.h"
#include "foundation/client_front.h"
#include "foundation/game_util.h"
#include "net/web/reply_reader.h"
#include "records/mmo_custom_utility.h"
#include "records/user_custom_json.h"
#include "tables/data_manager.h"
#include "tables/game_table_data_util.h"

namespace client {

using engine::findKey;

namespace {

// Friend lists run from -1 to 6, the other lists by game from 1 to 6. List 0 is refreshed along
// with any other game's, see SetNeedRefreshFriendList.
constexpr std::int32_t kFirstFriendList = -1;
constexpr std::int32_t kGameCount = 6;  // games of which the server keeps data

template <class Data>
std::map<std::int32_t, Data> MakeLists(std::int32_t iFirst) {
  std::map<std::int32_t, Data> lists;
  for (std::int32_t gameNum = iFirst; gameNum <= kGameCount; ++gameNum) lists.emplace(gameNum, Data(gameNum));
  return lists;
}

template <class Map, class Key>
void SetRefresh(Map& kMap, const Key& kKey, bool bValue) {
  // An unknown key is passed over, not added.
  if (auto* data = findKey(kMap, kKey)) data->m_bNeedRefresh = bValue;
}

template <class Map, class Key>
bool NeedsRefresh(const Map& kMap, const Key& kKey) {
  const auto* data = findKey(kMap, kKey);
  // False for an unknown key, as there is no list that a refresh could fill.
  return data != nullptr && data->m_bNeedRefresh;
}

}  // namespace

RecvSessionData::RecvSessionData()
    : m_kRecvGameData(MakeLists<RecvGameData>(1)),
      m_kRecvFriendsData(MakeLists<RecvFriendData>(kFirstFriendList)),
      m_kRecvRankData(MakeLists<RecvFriendData>(1)),
      m_kRecvRankDataByMyRank(MakeLists<RecvFriendData>(1)) {
  for (const auto category : {eShopCategory::Coin, eShopCategory::Heart, eShopCategory::Jewel}) {
    m_kRecvShopData.emplace(category, RecvShopData(category));
  }
}

// --- money, hearts, server time and the daily mission ---

void RecvGlobalData::TakeMoney(const engine::Json& objReply) {
  // A reply may carry one kind of money or none; what it leaves out keeps its value.
  if (objReply["coin"].exists()) m_iCoin = objReply["coin"].asInt64();
  if (objReply["jewel"].exists()) m_iJewel = objReply["jewel"].asInt64();
  ClientFront::current().RefreshMoney(eMoneyDisplay::All);
}

void RecvGlobalData::SetServerTime(const engine::Json& kNow) {
  // The two values belong together, so the local moment is noted only if a date could be read.
  // Otherwise the time passed would be added to the wrong start.
  if (ReadDate(m_dateLastCheckTime, kNow)) m_fLocalLastCheckRealTime = engine::Clock::current().preciseRealTime();
}

engine::DateTime RecvGlobalData::GetNowTime() const {
  const engine::Clock& clock = engine::Clock::current();
  // Without a logged-in user the device's clock has to do.
  if (m_lIdx <= 0) return clock.utcNow();
  // If the server said 12:00:00 at local second 50, then at local second 80 it is 12:00:30.
  return m_dateLastCheckTime.addSeconds(clock.preciseRealTime() - m_fLocalLastCheckRealTime);
}

engine::DateTime RecvGlobalData::GetNowLocalTime() const {
  return GetNowTime().addHours(engine::Clock::current().utcOffsetHours());
}

engine::DateTime RecvGlobalData::GetNextChargeTime() const {
  return m_dateLastHeart.addSeconds(static_cast<double>(m_iHeartChargeSeconds));
}

float RecvGlobalData::GetRemainTime() const {
  // Negative once the next heart is due. With 600 seconds a heart and the last one 200 seconds
  // ago, 400 remain.
  return static_cast<float>(GetNextChargeTime().secondsSince(GetNowTime()));
}

float RecvGlobalData::GetElapsedTime() const { return static_cast<float>(GetNowTime().secondsSince(m_dateLastHeart)); }

// --- mini-games ---

std::int32_t RecvGlobalData::GetNowGameID() { return ChosenGame::ms_iGameIndex + 1; }
RecvGameData* RecvGlobalData::GetRecvGameData(std::int32_t iGameNum) { return findKey(m_kRecvGameData, iGameNum); }
void RecvGlobalData::SetNeedRefresh(std::int32_t iGameNum, bool bValue) {
  SetRefresh(m_kRecvGameData, iGameNum, bValue);
}
bool RecvGlobalData::GetNeedRefresh(std::int32_t iGameNum) const {
  const RecvGameData* data = findKey(m_kRecvGameData, iGameNum);
  // Items in doubt ask for a refresh too. SetNeedRefresh with false doesn't end the doubt;
  // RecvGameData::SetData does.
  return data != nullptr && (data->m_bNeedRefresh || data->m_bItemsInDoubt);
}

void RecvGlobalData::SetNeedRefreshAll() {
  for (auto& [gameNum, data] : m_kRecvGameData) data.m_bNeedRefresh = true;
}

std::int32_t RecvGlobalData::GetMaxContinueCount(std::int32_t iGameNum) const {
  const RecvGameData* data = findKey(m_kRecvGameData, iGameNum);
  return data != nullptr ? data->m_iMaxContinueCount : 0;
}

// Takes the index from 0, while the data goes by number from 1. Returns -1 before the season, 0
// while it runs or if the game has none, 1 after it, 2 for an unknown game and 3 if the server's
// data contradicts the dates.
std::int32_t RecvGlobalData::CheckSeasonState(std::int32_t iGameIndex) {
  const GameInfo* game = DataManager::Instance().GetGameData(iGameIndex);
  RecvGameData* data = GetRecvGameData(iGameIndex + 1);
  if (game == nullptr || data == nullptr) return 2;
  if (!game->m_bIsSeason) return 0;
  const engine::DateTime now = GetNowLocalTime();
  // The start belongs to the season, the end no longer does.
  const int here = now < game->GetSeasonStartLocalTime() ? -1 : now < game->GetSeasonEndLocalTime() ? 0 : 1;
  const bool runsThere = data->m_iSeasonIdx > 0;
  // Both sides agree if both say it runs or both say it doesn't. If the dates say it runs but the
  // season number is 0, the data is marked for a refresh and the caller gets 3.
  if (runsThere == (here == 0)) return here;
  data->m_bNeedRefresh = true;
  return 3;
}

// --- friends and rankings ---

RecvFriendData* RecvGlobalData::GetRecvFriendData(std::int32_t iGameNum) {
  return findKey(m_kRecvFriendsData, iGameNum);
}

bool RecvGlobalData::ExistFriendData(std::int32_t iGameNum, eFriendListType eType, std::string_view strNick) const {
  const RecvFriendData* data = findKey(m_kRecvFriendsData, iGameNum);
  return data != nullptr && data->IsExist(eType, strNick);
}

void RecvGlobalData::SetNeedRefreshFriendList(std::int32_t iGameNum, bool bValue, bool bOnly) {
  if (bValue && !bOnly) {
    for (auto& [gameNum, data] : m_kRecvFriendsData) {
      // Number 3 marks lists 3 and 0; number 0 marks them all. With bOnly, or when a mark is
      // cleared, just the named list changes.
      if (iGameNum == 0 || gameNum == 0) data.m_bNeedRefresh = true;
    }
  }
  SetRefresh(m_kRecvFriendsData, iGameNum, bValue);
}

bool RecvGlobalData::GetNeedFriendRefresh(std::int32_t iGameNum) const {
  return NeedsRefresh(m_kRecvFriendsData, iGameNum);
}

void RecvGlobalData::AddTempFriend(std::int32_t iGameNum, const FriendObjectPtr& kFriend) {
  // The row lasts until the next SetData, which clears the list.
  if (RecvFriendData* data = GetRecvFriendData(iGameNum)) data->AddFriend(kFriend);
}

void RecvGlobalData::RemoveFriend(std::int64_t lUserIDX) {
  for (auto& [gameNum, data] : m_kRecvFriendsData) {
    // Taken out of every game's friend list at once, so that it is gone before the refresh;
    // follower lists keep it.
    std::erase_if(data.GetFriendDataList(), [lUserIDX](const auto& row) { return row->m_IDX == lUserIDX; });
  }
  SetNeedRefreshFriendList(0, true, false);
}

RecvFriendData* RecvGlobalData::GetRecvRankData(std::int32_t iGameNum) { return findKey(m_kRecvRankData, iGameNum); }
void RecvGlobalData::SetNeedRefreshRankList(std::int32_t iGameNum, bool bValue) {
  SetRefresh(m_kRecvRankData, iGameNum, bValue);
}
bool RecvGlobalData::GetNeedRankRefresh(std::int32_t iGameNum) const { return NeedsRefresh(m_kRecvRankData, iGameNum); }

RecvFriendData* RecvGlobalData::GetRecvRankDataByMyRank(std::int32_t iGameNum) {
  return findKey(m_kRecvRankDataByMyRank, iGameNum);
}
const RecvFriendData* RecvGlobalData::GetRecvRankDataByMyRank(std::int32_t iGameNum) const {
  return findKey(m_kRecvRankDataByMyRank, iGameNum);
}
void RecvGlobalData::SetNeedRefreshRankByMyRankList(std::int32_t iGameNum, bool bValue) {
  SetRefresh(m_kRecvRankDataByMyRank, iGameNum, bValue);
}
bool RecvGlobalData::GetNeedRankByMyRankRefresh(std::int32_t iGameNum) const {
  return NeedsRefresh(m_kRecvRankDataByMyRank, iGameNum);
}

FriendObjectPtr RecvGlobalData::GetMyRank() const {
  const RecvFriendData* data = GetRecvRankDataByMyRank(GetNowGameID());
  // Null also if the ranking has no own row yet.
  return data != nullptr ? data->GetMyRank() : nullptr;
}

// --- shop and bag ---

RecvShopData* RecvGlobalData::GetShopData(eShopCategory eCategory) { return findKey(m_kRecvShopData, eCategory); }
void RecvGlobalData::SetNeedRefreshShopData(eShopCategory eCategory, bool bValue) {
  SetRefresh(m_kRecvShopData, eCategory, bValue);
}
bool RecvGlobalData::GetNeedShopDataRefresh(eShopCategory eCategory) const {
  return NeedsRefresh(m_kRecvShopData, eCategory);
}

void RecvGlobalData::SetNeedRefreshOwned() {
  SetNeedRefreshMMOItemData(true);
  SetNeedRefreshMMOPetData(true);
  m_kRecvMMOWarehouseData.m_bNeedRefresh = true;
  // TakeOwned clears this and the mark of the items; the marks of pets and warehouse stay set
  // there.
  m_bOwnedInDoubt = true;
}

void RecvGlobalData::TakeOwned(const engine::Json& objReply) {
  const auto take = [&objReply](auto& iTarget, const char* strKey) {
    using Number = std::remove_reference_t<decltype(iTarget)>;
    // A missing key leaves the value alone. The number is read with 64 bits and cut to the
    // target's type.
    if (objReply[strKey].exists()) iTarget = static_cast<Number>(objReply[strKey].asInt64());
  };
  take(m_iHeart, "heart");
  // Also redraws the money display, even if the reply has none.
  TakeMoney(objReply);
  take(m_iMaxInvenCount, "max_inven_count");
  take(m_kRecvMMOWarehouseData.m_iSupply, "warehouse_supply");
  take(m_kRecvMMOWarehouseData.m_iMaxSupply, "warehouse_supply_limit");
  const std::string_view name = objReply["name"].asText();
  // An empty or missing name keeps the present one.
  if (!name.empty()) m_strNickname = GameUtil::Base64Decoding(name);
  const engine::Json body = objReply["body"];
  // The look is created when the first body parts arrive; until then GetUserCustomData gives the
  // default.
  if (body.size() > 0 && !m_kUserCustomData) m_kUserCustomData.emplace(true);
  for (std::size_t i = 0; i < body.size(); ++i) {
    // The parts are numbered from 1, the array from 0.
    FromCustomJSON(static_cast<std::int32_t>(i) + 1, body[i], *m_kUserCustomData);
  }
  if (objReply["fashion"].exists()) m_kRecvMMOFashionData.SetData(objReply["fashion"], true);
  // Unlike the fashions, the items are taken over without asking whether the reply has them.
  m_kRecvMMOItemData.SetData(objReply["item"]);
  SetNeedRefreshMMOItemData(false);
  m_bOwnedInDoubt = false;
  // Comes after body, fashions and items, because both steps copy from them into the look.
  RefreshUserFashion();
  RefreshUserEquipItem();
}

// Tells how many more of an item fit into the bag; 0 for one that isn't in the table.
std::int32_t RecvGlobalData::GetMMOItemEmptyCount(std::int32_t iItemID) const {
  const Data_Item* row = nullptr;
  if (!GameTableDataUtil::Get_Data_Item(iItemID, row)) return 0;
  // A bag that holds more than its limit counts as full, not as negative.
  const auto freeSlots = std::clamp<std::int64_t>(m_iMaxInvenCount - GetMMOInvenCount(), 0, INT32_MAX);
  // Items that don't stack need a slot each.
  if (row->Overlap < 2) return static_cast<std::int32_t>(freeSlots);
  const RecvMMOItemData::List* stacks = GetMMOItemDataList(iItemID);
  // Room is looked for in the last stack alone; the earlier ones are taken as full.
  const std::int64_t roomInLast = stacks != nullptr && !stacks->empty() ? row->Overlap - stacks->back()->m_iCount : 0;
  // With 2 free slots, stacks of 10 and 7 in the last one, 2 * 10 + 3 = 23 fit. The sum has 64
  // bits and is capped before it is narrowed.
  return static_cast<std::int32_t>(std::min<std::int64_t>(row->Overlap * freeSlots + roomInLast, INT32_MAX));
}

// --- the user's own look ---

MMOUserCustomData RecvGlobalData::GetUserCustomData() const {
  return m_kUserCustomData ? *m_kUserCustomData : MMOCustomUtility::GetDefaultUserCustomData();
}

void RecvGlobalData::RefreshUserFashion() {
  if (!m_kUserCustomData) return;
  for (std::int32_t part = 1; part <= kClothSlotCount; ++part) {
    const auto clothPart = static_cast<eMMOClothPart>(part);
    // Cleared first, since the loop below sets only what is worn; a piece taken off would
    // otherwise stay on. Parts that don't come from the server's fashions are left as they are.
    if (MMOCustomUtility::IsServerFashionPart(clothPart)) m_kUserCustomData->Cloth(clothPart).fashionID = 0;
  }
  for (const auto& [id, fashion] : m_kRecvMMOFashionData.m_dicDatas) {
    if (fashion->m_iEquip > 0) SetUserFasion(*fashion);
  }
}

void RecvGlobalData::SetUserFasion(const MMOFashionObject& kFashion) {
  const Data_Fashion* row = nullptr;
  if (!m_kUserCustomData || !GameTableDataUtil::Get_Data_Fashion(kFashion.m_iFashionID, row)) return;
  // Kind picks the cloth slot, so a number outside the slots is refused before the cast.
  if (row->Kind < 1 || row->Kind > kClothSlotCount) return;
  MMOUserClothData& cloth = m_kUserCustomData->Cloth(static_cast<eMMOClothPart>(row->Kind));
  cloth.fashionID = kFashion.m_iFashionID;
  // Without a colour of its own the piece shows the original one, and the stored colours stay
  // unused.
  cloth.useOriginalColor = !kFashion.m_color;
  if (kFashion.m_color) cloth.colors = *kFashion.m_color;
}

void RecvGlobalData::RefreshUserEquipItem() {
  if (!m_kUserCustomData) return;
  for (std::size_t slot = 0; slot < m_kUserCustomData->equipItemID.size(); ++slot) {
    const MMOItemObjectPtr item = m_kRecvMMOItemData.GetEquipItemData(slot);
    // An empty slot gets 0, which also removes an item worn before.
    m_kUserCustomData->equipItemID[slot] = item != nullptr ? item->m_iItemID : 0;
  }
}

void RecvGlobalData::SetUserItem(eMMOAttachableBone ePart, const MMOItemObject& kItem, bool bEquip) {
  // Bait is kept in the slot of None.
  const auto slot = static_cast<std::size_t>(ePart == eMMOAttachableBone::Bait ? eMMOAttachableBone::None : ePart);
  // A part without a slot in the look is ignored, as is any call before the look exists.
  if (m_kUserCustomData && slot < m_kUserCustomData->equipItemID.size()) {
    m_kUserCustomData->equipItemID[slot] = bEquip ? kItem.m_iItemID : 0;
  }
}

// --- portraits ---

PortraitDataPtr RecvGlobalData::GetPortraitData(std::int64_t lUserIDX) {
  // The lookup adds an empty entry for a new user, which is filled at once. Later calls get the
  // same object, so they share its texture and its download.
  PortraitDataPtr& portrait = m_dicPortraitData[lUserIDX];
  // Made as a shared_ptr because LoadTexture takes one from the object itself.
  if (portrait == nullptr) portrait = std::make_shared<PortraitData>(lUserIDX);
  return portrait;
}

void RecvGlobalData::SetPortraitTexture(std::int64_t lUserIDX, const std::shared_ptr<engine::Texture>& kTexture) {
  GetPortraitData(lUserIDX)->SetTexture(kTexture);
}

}  // namespace client
