#include "games/memory/memory_requests.h"

#include <algorithm>

#include "net/socket/memory_receiver.h"
#include "net/socket/tcp_packet_send.h"

namespace client {

namespace {

void Send(const MemoryMove& kMove, std::int32_t iPlayerID) {
  if (kMove.bItem) return TcpPacketSend::Send_PVP_USEITEM_REQ(iPlayerID, kMove.iValue);
  TcpPacketSend::Send_PVP_CHOISE_CARD_REQ(kMove.iValue);
}

void Send(const MemorySkill& kSkill) {
  TcpPacketSend::Send_PVP_SKILL_REQ(kSkill.iAttacker, kSkill.iTarget, kSkill.fDamage);
}

}  // namespace

// While this device comes back into the match, the server repeats earlier moves. One of them may look like the move
// that is asked for now, so nothing counts as answered until that is over.
bool MemoryRequests::Answer(const MemoryMove& kMove) {
  const auto asked = std::find(listMove.begin(), listMove.end(), kMove);
  if (asked == listMove.end()) return false;
  if (!MemoryReceiver::ms_bReturning) listMove.erase(asked);
  return true;
}

void MemoryRequests::AnswerSkill(float fDamage) {
  if (kSkill && kSkill->fDamage == fDamage && !MemoryReceiver::ms_bReturning) kSkill.reset();
}

void MemoryRequests::Ask(const MemoryMove& kMove) {
  listMove.push_back(kMove);
  m_kSentTimer.Reset();
  Send(kMove, iPlayerID);
}

void MemoryRequests::AskSkill(const MemorySkill& kUsed) {
  kSkill = kUsed;
  m_kSentTimer.Reset();
  Send(kUsed);
}

void MemoryRequests::AskNextTurn(std::int32_t iTurnID) {
  if (iNextTurn == iTurnID) return;
  iNextTurn = iTurnID;
  m_kSentTimer.Reset();
  TcpPacketSend::Send_PVP_TURN_CHANGE_REQ(iTurnID);
}

void MemoryRequests::AskStart() {
  bLoading = true;
  m_kSentTimer.Reset();
  TcpPacketSend::Send_PVP_LOADING_COMPLETE_REQ();
}

void MemoryRequests::SendLateAgain() {
  constexpr float kPatience = 5;
  if (m_kSentTimer.GetElapsedTime() > kPatience) SendAgain();
}

void MemoryRequests::SendAgain() {
  m_kSentTimer.Reset();
  if (bLoading) TcpPacketSend::Send_PVP_LOADING_COMPLETE_REQ();
  for (const MemoryMove& move : listMove) Send(move, iPlayerID);
  if (kSkill) Send(*kSkill);
  if (iNextTurn) TcpPacketSend::Send_PVP_TURN_CHANGE_REQ(*iNextTurn);
}

}  // namespace client
