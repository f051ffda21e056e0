#pragma once

#include <cstdint>
#include <optional>
#include <vector>

#include "foundation/time_helper.h"
#include "games/memory/memory_turn_moves.h"

namespace client {

struct MemorySkill {
  std::int32_t iAttacker = -1, iTarget = -1;
  float fDamage = -1;
};

// What this device has asked the server to pass on and not heard yet. It is sent again after a broken connection, and
// when an answer takes too long: whoever hears it twice counts it once.
struct MemoryRequests {
  explicit MemoryRequests(std::int32_t iPlayer = 0) : iPlayerID(iPlayer) {}

  std::int32_t iPlayerID;  // of this device
  bool bLoading = false;
  std::vector<MemoryMove> listMove;
  std::optional<MemorySkill> kSkill;
  std::optional<std::int32_t> iNextTurn;

  void Ask(const MemoryMove& kMove);
  bool Answer(const MemoryMove& kMove);  // false: it wasn't asked
  void AnswerSkill(float fDamage);
  void AskSkill(const MemorySkill& kUsed);
  void AskNextTurn(std::int32_t iTurnID);
  void AskStart();
  void SendAgain();
  void SendLateAgain();  // for every frame

 private:
  TimeHelper m_kSentTimer{true};
};

}  // namespace client
