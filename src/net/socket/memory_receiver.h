#pragma once

#include <cstdint>
#include <string>

#include "engine/core/current.h"
#include "net/web/ready_params.h"

namespace client {

struct MemoryReadyData {
  std::int64_t lIdx = 0;
  std::string strName;
  std::int64_t lScore = 0;
  ReadyParams iParams{};
  bool bDummy = false;  // played by the device
};

// The card battle as the game socket sees it. Players are slots, 0 and 1. This one is no battle.
class MemoryReceiver : public engine::Current<MemoryReceiver> {
 public:
  virtual ~MemoryReceiver() = default;

  inline static bool ms_bTryConnected = false;     // it has asked for an opponent on this connection
  inline static std::int32_t ms_iMatchState = -1;  // 0: plays against the device, 1: against another user
  // It has come back to its match: what it missed follows, then a keep-alive.
  inline static bool ms_bReturning = false;

  virtual void SetReadyData(std::int32_t /*iPlayer*/, const MemoryReadyData& /*kData*/) {}
  virtual void InitRandom(std::int32_t /*iSeed*/) {}
  virtual void PlayGame() {}
  virtual void OnRecvCard(std::int32_t /*iIndex*/) {}
  virtual void ChangeTurn(std::int32_t /*iPlayer*/) {}
  virtual void Recv_TCPPacket_Skill(std::int32_t /*iAttacker*/, std::int32_t /*iTarget*/, float /*fDamage*/) {}
  virtual void OnRecvItem(std::int32_t /*iPlayer*/, std::int32_t /*iItem*/) {}
  virtual void OnOutPlayer(std::int64_t /*lIdx*/) {}
  virtual void OnErrorMatching() {}
  virtual void OnReturned() {}  // it knows all that it missed; what it asked itself may be lost
};

}  // namespace client
