#include "app/sample_player.h"

#include "net/web/recv_global_data.h"

namespace client {

void useSamplePlayer() {
  RecvGlobalData& player = RecvGlobalData::Instance();
  player.m_strID = "sample";  // known, so that a portrait is made
  player.m_strNickname = "Mina";
  player.m_iCoin = 12500;
  player.m_iJewel = 48;
  player.m_iHeart = 3;
  player.m_iMaxHeart = 5;
  player.m_iHeartChargeSeconds = 300;
  player.m_dateLastHeart = player.GetNowTime();
  player.m_iMailCount = 2;
}

}  // namespace client
