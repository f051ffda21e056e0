#pragma once

#include <cstdint>
#include <map>
#include <memory>
#include <optional>
#include <string>
#include <string_view>
#include <unordered_set>
#include <vector>

#include "engine/core/date_time.h"
#include "foundation/singleton.h"
#include "net/web/portrait_data.h"
#include "net/web/recv_character_info_data.h"
#include "net/web/recv_feed_data.h"
#include "net/web/recv_friend_data.h"
#include "net/web/recv_game_data.h"
#include "net/web/recv_mmo_fashion_data.h"
#include "net/web/recv_mmo_item_data.h"
#include "net/web/recv_mmo_pet_data.h"
#include "net/web/recv_mmo_warehouse_data.h"
#include "net/web/recv_post_data.h"
#include "net/web/recv_shop_data.h"
#include "records/mmo_user_custom_data.h"

namespace client {

enum class eSiteType : std::int32_t { Guest, GooglePlay, GameCenter };

// What ends with the account's session. Game number 0 is the village, all others a mini-game's id + 1.
struct RecvSessionData {
  RecvSessionData();

  std::int64_t m_lIdx = 0;  // the user's number; 0 or less: not logged in
  std::int64_t m_lSession = 0;
  bool m_bSessionOver = false;  // the server has ended it, and the player has been told
  eSiteType m_eLoginSiteType = eSiteType::Guest;
  std::string m_strID;  // the account's; empty before the login
  std::string m_strNickname;
  std::int64_t m_iCoin = 0;
  engine::DateTime m_dateWorkbookSolvingTime;  // when the next set may be solved
  std::int32_t m_iMissionCount = 0;

  std::map<std::int32_t, RecvGameData> m_kRecvGameData;
  std::map<std::int32_t, RecvFriendData> m_kRecvFriendsData;
  std::map<std::int32_t, RecvFriendData> m_kRecvRankData;          // the best players
  std::map<std::int32_t, RecvFriendData> m_kRecvRankDataByMyRank;  // the players around the user
  RecvPostData m_kRecvPostData;
  std::map<eShopCategory, RecvShopData> m_kRecvShopData;
  bool m_bOwnedInDoubt = false;
  RecvMMOItemData m_kRecvMMOItemData;
  RecvMMOPetData m_kRecvMMOPetData;
  RecvMMOFashionData m_kRecvMMOFashionData;
  RecvMMOWarehouseData m_kRecvMMOWarehouseData;
  RecvMMOWarehouseData m_kRecvMMOFriendWarehouseData;  // the tank that is visited
  std::map<eFeedType, RecvFeedData> m_dicRecvFeedData;
  RecvCharacterInfoData m_kRecvCharacterInfoData;
  std::map<std::int64_t, PortraitDataPtr> m_dicPortraitData;
  std::optional<MMOUserCustomData> m_kUserCustomData;  // the user's own look
};

// Everything that the web server has told: web replies write it, all others read. Pointers that it
// gives hold until the next InitData.
class RecvGlobalData : public Singleton<RecvGlobalData>, public RecvSessionData {
 public:
  bool m_bIsDev = true;
  std::int64_t m_iJewel = 0;
  std::int64_t m_iHeart = 0;  // purchases may lift it above the maximum
  std::int64_t m_iMaxHeart = 0;
  std::int64_t m_iHeartChargeSeconds = 0;
  std::int64_t m_iHeartRemaining = 0;
  engine::DateTime m_dateLastHeart;     // the last refill, server time
  std::int64_t m_iLimitInvenCount = 0;  // how large the bag can become
  std::int64_t m_iMaxInvenCount = 0;    // how large it is
  std::int64_t m_iMaxStoreCount = 0;
  std::int64_t m_iMaxPetInvenCount = kMostPets;
  std::int32_t m_iMailCount = 0;
  std::int64_t m_iMailTotalCount = 0;
  std::int32_t m_iRecvFishingRewardItemID = 0;

  // The play that was reported last.
  std::int64_t m_iInstancePlayScore = 0;
  std::int64_t m_iRecvAddCoin = 0;
  std::int64_t m_iRecvScore = 0;
  bool m_bNewScore = false;

  inline static std::string ms_strDeviceToken;  // for push messages
  inline static std::string ms_strDeviceKey;    // what the platform tells this device by
  inline static std::int32_t ms_iWarehouseSupplyMax = 500;

  void InitData() { static_cast<RecvSessionData&>(*this) = RecvSessionData(); }
  static const std::string& GetDeviceKey() { return ms_strDeviceKey; }

  // --- money, hearts, server time and the daily mission ---
  void TakeMoney(const engine::Json& objReply);  // the new totals of coins and jewels that it names
  void SetServerTime(const engine::Json& kNow);  // the server's "now" of a reply
  engine::DateTime GetNowTime() const;           // UTC, estimated
  engine::DateTime GetNowLocalTime() const;      // moved by whole hours only, as season times are
  bool EnableHeartCharge() const { return m_iHeart < m_iMaxHeart; }
  engine::DateTime GetNextChargeTime() const;
  float GetRemainTime() const;   // seconds to the next heart; negative once it is due
  float GetElapsedTime() const;  // seconds since the last
  bool EnableMission() const { return GetNowTime() >= m_dateNextMissionTime; }
  void SetNextMissionTime(engine::DateTime dateCompleted) { m_dateNextMissionTime = dateCompleted.addDays(1); }

  // --- mini-games ---
  static std::int32_t GetNowGameID();  // the number of the game that was chosen in the lobby
  RecvGameData* GetRecvGameData(std::int32_t iGameNum);
  RecvGameData* GetRecvGameDataNowGame() { return GetRecvGameData(GetNowGameID()); }
  void SetNeedRefresh(std::int32_t iGameNum, bool bValue);
  bool GetNeedRefresh(std::int32_t iGameNum) const;  // also while its ready items are in doubt
  void SetNeedRefreshAll();
  std::int32_t GetMaxContinueCount(std::int32_t iGameNum) const;
  // -1 before the season, 0 in it or without seasons, 1 after it, 2 unknown, 3 the game data is out of date.
  std::int32_t CheckSeasonState(std::int32_t iGameIndex);

  // --- friends and rankings ---
  RecvFriendData* GetRecvFriendData(std::int32_t iGameNum);
  RecvFriendData* GetRecvFriendDataNowGame() { return GetRecvFriendData(GetNowGameID()); }
  bool ExistFriendData(std::int32_t iGameNum, eFriendListType eType, std::string_view strNick) const;
  // When friends change in one game, the village's list is out of date, too, and after a change in the village those of
  // all games. With bOnly no other list is touched.
  void SetNeedRefreshFriendList(std::int32_t iGameNum, bool bValue, bool bOnly);
  void SetNeedRefreshFriendListNowGame(bool bValue) { SetNeedRefreshFriendList(GetNowGameID(), bValue, true); }
  bool GetNeedFriendRefresh(std::int32_t iGameNum) const;
  void AddTempFriend(std::int32_t iGameNum, const FriendObjectPtr& kFriend);
  void RemoveFriend(std::int64_t lUserIDX);  // at once; the lists are loaded again when they are needed
  RecvFriendData* GetRecvRankData(std::int32_t iGameNum);
  RecvFriendData* GetRecvRankDataNowGame() { return GetRecvRankData(GetNowGameID()); }
  void SetNeedRefreshRankList(std::int32_t iGameNum, bool bValue);
  bool GetNeedRankRefresh(std::int32_t iGameNum) const;
  RecvFriendData* GetRecvRankDataByMyRank(std::int32_t iGameNum);
  const RecvFriendData* GetRecvRankDataByMyRank(std::int32_t iGameNum) const;
  RecvFriendData* GetRecvRankDataByMyRankNowGame() { return GetRecvRankDataByMyRank(GetNowGameID()); }
  void SetNeedRefreshRankByMyRankList(std::int32_t iGameNum, bool bValue);
  bool GetNeedRankByMyRankRefresh(std::int32_t iGameNum) const;
  FriendObjectPtr GetMyRank() const;

  // --- best scores, kept on the device ---
  void SaveNowGameScore(std::int64_t lScore, std::int32_t iHero, std::int32_t iDifficulty);
  void SaveScore(std::int32_t iGameNum, std::int64_t lScore, std::int32_t iHero, std::int32_t iDifficulty);
  std::int64_t GetScore(std::int32_t iGameNum) const;
  std::int32_t GetScoreCharNum(std::int32_t iGameNum) const;
  std::int32_t GetScoreDifficulty(std::int32_t iGameNum) const;
  std::int64_t GetNowGameScore() const { return GetScore(GetNowGameID()); }
  std::string GetScoreString(std::int32_t iGameNum) const;
  std::string GetNowGameScoreString() const { return GetScoreString(GetNowGameID()); }

  // --- mail and shop ---
  RecvPostData& GetRecvPostData() { return m_kRecvPostData; }
  std::int32_t GetPostCount() const { return static_cast<std::int32_t>(m_kRecvPostData.m_listDatas.size()); }
  void SetNeedRefreshPost(bool bValue) { m_kRecvPostData.m_bNeedRefresh = bValue; }
  bool GetNeedRefreshPost() const { return m_kRecvPostData.m_bNeedRefresh; }
  RecvShopData* GetShopData(eShopCategory eCategory);
  void SetNeedRefreshShopData(eShopCategory eCategory, bool bValue);
  bool GetNeedShopDataRefresh(eShopCategory eCategory) const;

  // --- bag, pets and wardrobe ---
  // All that a lost or refused order may have changed. It stays in doubt until the bag's list has come.
  void SetNeedRefreshOwned();
  bool IsOwnedInDoubt() const { return m_bOwnedInDoubt; }
  // What comes with the bag's list: money, sizes, name, look, clothes and things. What a server leaves out stays.
  void TakeOwned(const engine::Json& objReply);
  RecvMMOItemData& GetRecvMMOItemData() { return m_kRecvMMOItemData; }
  void SetNeedRefreshMMOItemData(bool bValue) { m_kRecvMMOItemData.m_bNeedRefresh = bValue; }
  bool GetNeedRefresMMOItemData() const { return m_kRecvMMOItemData.m_bNeedRefresh; }
  const RecvMMOItemData::List* GetMMOItemDataList(std::int32_t iItemID) const {
    return m_kRecvMMOItemData.GetDataList(iItemID);
  }
  RecvMMOItemData::List GetMMOItemDataListForCategory(std::int32_t iCategory) const {
    return m_kRecvMMOItemData.GetDataListForCategory(iCategory);
  }
  MMOItemObjectPtr GetMMOItemData(std::int64_t lIDX, std::int32_t iItemID) const {
    return m_kRecvMMOItemData.GetData(lIDX, iItemID);
  }
  std::int32_t GetMMOInvenCount() const { return m_kRecvMMOItemData.GetCount(); }
  std::int32_t GetMMOItemEmptyCount(std::int32_t iItemID) const;  // how many more of it fit in
  RecvMMOPetData& GetRecvMMOPetData() { return m_kRecvMMOPetData; }
  void SetNeedRefreshMMOPetData(bool bValue) { m_kRecvMMOPetData.m_bNeedRefresh = bValue; }
  bool GetNeedRefresMMOPetData() const { return m_kRecvMMOPetData.m_bNeedRefresh; }
  const std::vector<MMOPetObjectPtr>& GetMMOPetDataList() const { return m_kRecvMMOPetData.m_listDatas; }
  MMOPetObjectPtr GetMMOPetData(std::int64_t lIDX) const { return m_kRecvMMOPetData.GetData(lIDX); }
  MMOPetObjectPtr GetMMOPetData(std::string_view strName) const { return m_kRecvMMOPetData.GetData(strName); }
  const MMOPetObjectPtr& GetEquipMMOPetData() const { return m_kRecvMMOPetData.GetEquipItemData(); }
  std::int32_t GetEquipMMOPetID() const { return m_kRecvMMOPetData.GetEquipItemID(); }
  std::int32_t GetMMOPetInvenCount() const { return m_kRecvMMOPetData.GetCount(); }
  RecvMMOFashionData& GetRecvMMOFashionData() { return m_kRecvMMOFashionData; }
  void SetNeedRefreshMMOFashionData(bool bValue) { m_kRecvMMOFashionData.m_bNeedRefresh = bValue; }
  bool GetNeedRefresMMOFashionData() const { return m_kRecvMMOFashionData.m_bNeedRefresh; }
  MMOFashionObjectPtr GetFashionData(std::int64_t lFashionID) const {
    return m_kRecvMMOFashionData.GetData(lFashionID);
  }

  // --- the user's own look ---
  void SetUserCustomData(const MMOUserCustomData& kData) { m_kUserCustomData = kData; }
  MMOUserCustomData GetUserCustomData() const;  // the default one before the login
  void RefreshUserFashion();
  void SetUserFasion(const MMOFashionObject& kFashion);
  void RefreshUserEquipItem();
  void SetUserItem(eMMOAttachableBone ePart, const MMOItemObject& kItem, bool bEquip);

  // --- feeds: each keeps its own copies of the posts ---
  RecvFeedData& GetRecvFeedData(eFeedType eType) { return m_dicRecvFeedData[eType]; }
  const RecvFeedData::Page* GetFeedDataList(eFeedType eType, std::int32_t iPage);
  std::int32_t GetNextPage(eFeedType eType) { return GetRecvFeedData(eType).GetNextPage(); }
  std::string GetTargetTime(eFeedType eType) { return GetRecvFeedData(eType).GetTargetTime(); }
  void SetFeedLike(std::int64_t lFeedIDX, bool bLike);
  void SetFeedCommentData(std::int64_t lFeedIDX, const engine::Json& arrComment);
  void RemoveFeedCommentData(std::int64_t lFeedIDX, std::int64_t lCommentIDX);
  void SetFeedReport(std::int64_t lFeedIDX, std::int32_t iReportCount);
  bool IsFeedReportByMe(std::int64_t lFeedIDX) const { return m_dicFeedReportedByMe.contains(lFeedIDX); }
  std::int32_t GetFeedReportCount() const;  // by the user, today
  void IncreaseFeedReportCount();

  // --- portraits ---
  PortraitDataPtr GetPortraitData(std::int64_t lUserIDX);
  void SetPortraitTexture(std::int64_t lUserIDX, const std::shared_ptr<engine::Texture>& kTexture);

 private:
  template <class Change>
  void ChangeFeeds(std::int64_t lFeedIDX, Change&& change);

  // The server's clock when it was last heard of, and the real time then.
  engine::DateTime m_dateLastCheckTime;
  double m_fLocalLastCheckRealTime = 0;
  engine::DateTime m_dateNextMissionTime;
  std::unordered_set<std::int64_t> m_dicFeedReportedByMe;  // since the program's start
};

}  // namespace client
