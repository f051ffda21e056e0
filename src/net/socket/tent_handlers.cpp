/*
 * Handles the server's answers about tents. Going inside, whether into the own tent or a clicked
 * one, runs through GoInside, which marks the state in PacketProcess and changes the scene. Coming
 * out clears that state and asks for a room change back to the stage in g_iNextScene. The
 * remaining handlers keep the tents that stand in the village up to date through VillageReceiver.
 */
#include <string>

#include "foundation/client_front.h"
#include "net/socket/client.h"
#include "net/socket/message_handlers.h"
#include "net/socket/packet_process.h"
#include "net/socket/string_ids.h"
#include "net/socket/tcp_packet_send.h"
#include "net/socket/village_receiver.h"
#include "net/web/recv_global_data.h"
#include "tables/game_table_data_util.h"
#include "tables/string_manager.h"

namespace client {
namespace {

VillageReceiver& Village() { return VillageReceiver::current(); }

// A tent's inside is a scene of its own.
bool GoInside(std::int32_t iItemID, std::int64_t lTentSeq) {
  const Data_Item* item = nullptr;
  // An unknown item ends here, before any state is touched, so the user stays outside.
  if (!GameTableDataUtil::Get_Data_Item(iItemID, item)) return false;
  PacketProcess::ms_bInTent = true;
  PacketProcess::ms_lTentSeq = lTentSeq;
  Village().KeepPosition();
  // The fade needs a local player; without one the scene changes at once.
  if (Village().GetLocalPlayer() != nullptr) {
    Village().FadeToScene(item->Resource2, 0.6f);
  } else {
    ClientFront::current().ChangeScene(item->Resource2);
  }
  return true;
}

void ShowMessage(std::int64_t lStringID) {
  ClientFront::current().OpenDialogPopup(StringManager::GetString(lStringID), {}, {});
}

}  // namespace

void Recv_CLIENT_TENT_USE_ACK(const message::Single<std::int32_t>& kItemID) {
  // The own tent goes by the user's own index as its number. Its item is remembered only if the
  // inside could be entered.
  if (GoInside(kItemID.value, RecvGlobalData::Instance().m_lIdx)) PacketProcess::ms_iMyTentID = kItemID.value;
}

void Recv_CLIENT_TENT_CLICK_ACK(const message::TentClickResult& kResult) {
  // Item and tent are in the message only for Entered, so the other cases must not use them. A
  // result outside the enum does nothing.
  switch (static_cast<message::eTentResult>(kResult.result)) {
    case message::eTentResult::Full:
      return ShowMessage(string_id::TentFull);
    case message::eTentResult::Refused:
      return ShowMessage(string_id::TentRefused);
    case message::eTentResult::Entered:
      GoInside(kResult.itemID, kResult.tent);
      return;
  }
}

void Recv_CLIENT_TENT_OUT_ACK(const message::Nothing&) {
  // Without a connection the way out couldn't be asked for, so the user still counts as inside.
  if (!Client::m_RealTimeConnected) return;
  PacketProcess::ms_bInTent = false;
  PacketProcess::ms_lTentSeq = 0;
  TcpPacketSend::Send_CLIENT_ROOM_CHANGE_REQ(PacketProcess::g_iNextScene, PacketProcess::g_iChannel);
}

// The flag is true for a tent that is added now and false for those of the list.
void Recv_CLIENT_TENT_ADD_ACK(const message::TentState& kTent) { Village().CreateTent(kTent, true); }

void Recv_CLIENT_TENT_LIST_ACK(const message::TentList& kList) {
  for (const message::TentState& tent : kList.items) Village().CreateTent(tent, false);
}

void Recv_CLIENT_TENT_DEL_ACK(const message::UserIdx& kTent) { Village().DeleteTent(kTent.value); }

void Recv_CLIENT_TENT_USERCOUNT_ACK(const message::TentUserCount& kCount) {
  Village().SetTentUserCount(kCount.tent, kCount.users);
}

}  // namespace client
