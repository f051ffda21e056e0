#pragma once

#include <array>
#include <cstdint>
#include <memory>
#include <string>
#include <string_view>
#include <vector>

namespace engine {
class Description;
class Json;
}  // namespace engine

namespace client {

enum class eFriendListType : std::int32_t { None = -1, Friend, Follower, Count };

// A player with a score in one game, as friend lists, rankings and profiles show it.
struct FriendObject {
  static void describe(engine::Description& d);

  std::int64_t m_IDX = 0;
  std::string m_strNick;       // for labels: with its colour, and a mark at the player's own
  std::string m_strNick_Real;  // the plain name
  std::int64_t m_Score = 0;
  bool m_isMe = false;
  std::int32_t m_iCharNum = 0;
  std::int32_t m_iDifficulty = -1;
  std::int32_t m_iRank = -1;
  std::int32_t m_iGameNum = -1;  // in profiles only
};
using FriendObjectPtr = std::shared_ptr<FriendObject>;  // a profile shows rows of the rankings

// Players and their scores in one game. The player's own row always shows the score kept on the device.
class RecvFriendData {
 public:
  using List = std::vector<FriendObjectPtr>;

  explicit RecvFriendData(std::int32_t iGameNum) : m_iGameNum(iGameNum) {}

  bool m_bNeedRefresh = true;
  std::int32_t m_iGameNum;

  void SetData(eFriendListType eType, const engine::Json& objReply, std::string_view strKey, bool _bNeedMyRanking,
               bool bSortDisable);
  List& GetFriendDataList(eFriendListType eType = eFriendListType::Friend) { return m_listFriends[PlaceOf(eType)]; }
  bool IsExist(eFriendListType eType, std::int64_t lIDX) const;
  bool IsExist(eFriendListType eType, std::string_view strNick) const;

  static void SortFromScoreHigh(List& listFriend, bool _bSetRank);  // false: by the ranks that are there
  void SortFromScoreHigh(bool _bSetRank) { SortFromScoreHigh(GetFriendDataList(), _bSetRank); }
  void UpdateMeScore(std::int64_t lScore, std::int32_t iHero, std::int32_t iDifficulty);
  const FriendObjectPtr& GetMyRank() const { return m_kMeData; }
  void AddFriend(const FriendObjectPtr& kFriend) { GetFriendDataList().push_back(kFriend); }
  void RemoveFriend(const FriendObjectPtr& kFriend) { std::erase(GetFriendDataList(), kFriend); }

 private:
  static std::size_t PlaceOf(eFriendListType eType) { return eType == eFriendListType::Follower ? 1 : 0; }
  FriendObjectPtr ReadRow(const engine::Json& objRow) const;
  FriendObjectPtr MakeMe(std::int64_t lScore, std::int32_t iHero, std::int32_t iDifficulty) const;

  std::array<List, static_cast<std::size_t>(eFriendListType::Count)> m_listFriends;
  FriendObjectPtr m_kMeData;
};

}  // namespace client
