#pragma once

#include <cstdint>
#include <string>
#include <vector>

#include "net/web/recv_friend_data.h"
#include "records/mmo_user_custom_data.h"

namespace client {

// The profile that was looked at last.
class RecvCharacterInfoData {
 public:
  std::int64_t m_lIdx = 0;
  std::string m_strName;
  std::string m_strMessage;
  std::int32_t m_iPetID = 0;
  MMOUserCustomData m_kUserCustomData;
  std::vector<FriendObjectPtr> m_listRankDatas;  // one a mini-game, by game number

  void SetData(std::int64_t lIdx, const engine::Json& objReply);

 private:
  void CompleteRanks();
};

}  // namespace client
