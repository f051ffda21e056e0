/*
 * Passes the card battle's messages on to the current MemoryReceiver. The answer to a search for
 * an opponent takes a longer way: two users fill both slots from the message, and any other count
 * leads to a match against the device. Names and device opponents come from the web server through
 * AskTarget, which may have to wait for another request, so a slot can be filled long after the
 * handler has returned.
 */
#include <string>
#include <utility>

#include "engine/core/random.h"
#include "foundation/client_front.h"
#include "net/socket/async_update.h"
#include "net/socket/memory_receiver.h"
#include "net/socket/message_handlers.h"
#include "net/socket/packet_process.h"
#include "net/socket/string_ids.h"
#include "net/web/common_web_packet_process.h"
#include "net/web/recv_global_data.h"
#include "tables/string_manager.h"

namespace client {
namespace {

MemoryReceiver& Memory() { return MemoryReceiver::current(); }

void SetTarget(const TargetIDXData& kTarget) {
  Memory().SetReadyData(kTarget.m_iPlayerID, {kTarget.m_lUserIDX, kTarget.m_strName, kTarget.m_iScore,
                                              kTarget.m_kParams, kTarget.m_bIsDummy});
}

// The web server knows the opponent's name, and opponents for the device to play when given no user.
void AskTarget(std::int32_t iPlayer, std::int64_t lIdx, const OnGameTarget& funcSuccess,
               const CommonCallBack& funcFail) {
  // Captured by copy, since the request may start after the caller's arguments are gone.
  AsyncUpdate::CallWhenWebIsFree([=] {
    if (CommonWebPacketProcess* web = CommonWebPacketProcess::Instance()) {
      web->Send_Packet_GameTargetIDX(iPlayer, lIdx, funcSuccess, [funcFail](int) { funcFail(); });
    }
  });
}

void OpenNoOpponentPopup() {
  ClientFront::current().OpenDialogPopup(StringManager::GetString(string_id::NoOpponent), {},
                                         [] { Memory().OnErrorMatching(); });
}

void PlayAgainstUser(const message::MatchFound& kMatch) {
  const RecvGlobalData& data = RecvGlobalData::Instance();
  for (std::size_t i = 0; i < kMatch.users.size(); ++i) {
    const message::MatchUser& user = kMatch.users[i];
    const auto slot = static_cast<std::int32_t>(i);
    // Both devices go by these numbers. The web server only adds the name.
    MemoryReadyData ready{user.idx, data.m_strNickname, user.rating, user.params, false};
    // The user's own slot needs nothing from the web and is ready at once.
    if (user.idx == data.m_lIdx) {
      Memory().SetReadyData(slot, ready);
      continue;
    }
    // The record was built with the user's own nickname. Cleared here, it can't appear as the
    // opponent's when the web request fails and this record is used as it is.
    ready.strName.clear();
    AskTarget(
        slot, user.idx,
        [slot, ready](const TargetIDXData& kTarget) {
          // What the lambda captured is const, so the name goes into another copy.
          MemoryReadyData named = ready;
          named.strName = kTarget.m_strName;
          Memory().SetReadyData(slot, named);
        },
        [slot, ready] { Memory().SetReadyData(slot, ready); });
  }
  Memory().InitRandom(kMatch.seed);
  PacketProcess::g_iPVPRoomID = kMatch.room;
  MemoryReceiver::ms_iMatchState = 1;
}

void PlayAgainstDevice() {
  MemoryReceiver::ms_iMatchState = 0;
  RecvGlobalData& data = RecvGlobalData::Instance();
  const RecvGameData* game = data.GetRecvGameDataNowGame();
  if (game == nullptr) return OpenNoOpponentPopup();
  // The slot is 0 or 1, and the opponent gets the other: 1 - 0 = 1 or 1 - 1 = 0.
  const int slot = engine::Random::shared().range(0, 2);
  const MemoryReadyData me{data.m_lIdx, data.m_strNickname, data.GetNowGameScore(), game->GetReadyParams(), false};
  AskTarget(
      1 - slot, -1,
      [slot, me](const TargetIDXData& kTarget) {
        // Both slots are filled together once an opponent is known; a failed request leaves them
        // alone and opens the popup.
        Memory().SetReadyData(slot, me);
        SetTarget(kTarget);
      },
      OpenNoOpponentPopup);
}

}  // namespace

void Recv_PVP_KEEP_ALIVE_ACK(const message::Nothing& kNothing) {
  Recv_CLIENT_KEEP_ALIVE_ACK(kNothing);
  // The flag is cleared before the call, so a return is reported once and the next keep-alive is
  // an ordinary one again.
  if (std::exchange(MemoryReceiver::ms_bReturning, false)) Memory().OnReturned();
}

void Recv_PVP_MATCH_ACK(const message::MatchFound& kMatch) {
  // With another count the message ends there: users, seed and room still have their defaults and
  // mean nothing.
  if (kMatch.userCount == kMatch.users.size()) {
    PlayAgainstUser(kMatch);
  } else {
    PlayAgainstDevice();
  }
}

void Recv_PVP_USER_OUT_ACK(const message::UserIdx& kUser) { Memory().OnOutPlayer(kUser.value); }
void Recv_PVP_LOADING_COMPLETE_ACK(const message::Nothing&) { Memory().PlayGame(); }
// The idx in the message isn't passed on; the battle learns just the card.
void Recv_PVP_CHOISE_CARD_ACK(const message::ChoiseCard& kCard) { Memory().OnRecvCard(kCard.card); }
void Recv_PVP_TURN_CHANGE_ACK(const message::Single<std::uint8_t>& kPlayer) { Memory().ChangeTurn(kPlayer.value); }
void Recv_PVP_SKILL_ACK(const message::CardSkill& kSkill) {
  Memory().Recv_TCPPacket_Skill(kSkill.attacker, kSkill.target, kSkill.damage);
}
void Recv_PVP_USEITEM_ACK(const message::UseReadyItem& kItem) { Memory().OnRecvItem(kItem.player, kItem.item); }

}  // namespace client
