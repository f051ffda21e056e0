/*
 * Builds the client's outgoing messages and passes them to Client. A sender fills a record from
 * its arguments, often with the user's own index from Me(), and gives it to Send, which checks the
 * connection, writes the fields into a Packet and has SendPacket seal it. Entry requests go
 * through SendEntry, which also starts the check timer that the answering handlers stop. The
 * custom item request builds its packet by hand, and a pitched tent is remembered in
 * PacketProcess. Index and nickname are read from shared state at the moment of sending, so they
 * have to be set before.
 */
#include "net/socket/tcp_packet_send.h"

#include <string>

#include "engine/core/log.h"
#include "engine/core/text.h"
#include "foundation/game_util.h"
#include "net/socket/async_update.h"
#include "net/socket/client.h"
#include "net/socket/memory_messages.h"
#include "net/socket/memory_receiver.h"
#include "net/socket/packet_process.h"
#include "net/socket/protocol.h"
#include "net/socket/room_messages.h"
#include "net/socket/village_messages.h"
#include "net/web/recv_global_data.h"
#include "records/user_custom_packet.h"
#include "tables/game_table_data_util.h"

namespace client::TcpPacketSend {
namespace {

using namespace message;
using enum Protocol;

// The last step for a packet, so its fields must be complete here. An overfull one is dropped with
// a warning and counts as not sent; otherwise the result is what SendAsync reports.
bool SendPacket(Packet& kPacket) {
  if (!kPacket.IsOverfull()) return Client::SendAsync(kPacket.Seal());
  engine::logWarning("Message " + std::to_string(static_cast<int>(kPacket.GetID())) + " is too long to be sent");
  return false;
}

// False without a connection, for an overfull packet, or when SendAsync says so. Callers that keep
// state or start a timer for a message go by this result.
template <class Message>
bool Send(Protocol eProtocol, const Message& kMessage) {
  if (!Client::IsConnected()) return false;
  Packet packet(eProtocol);
  WriteMessage(packet, kMessage);
  return SendPacket(packet);
}

// Who enters can do nothing before the answer. A server that never gives it counts as gone.
template <class Message>
void SendEntry(Protocol eProtocol, const Message& kMessage) {
  if (!Client::IsConnected()) return;
  Send(eProtocol, kMessage);
  AsyncUpdate::StartActionCheckTime();
}

// Read anew at each call, so a message carries the index that PacketProcess holds at that moment.
std::int64_t Me() { return PacketProcess::g_lIdx; }
std::string_view MyName() { return RecvGlobalData::Instance().m_strNickname; }
// Spaces alone are no password.
std::string_view Password(std::string_view strPW) { return engine::trim(strPW).empty() ? std::string_view() : strPW; }

// The own tent stays empty here, and then a channel or tent of -1 isn't written at all. The
// channel is narrowed to 16 bits, so it has to lie between -32768 and 32767.
EnterVillage Place(const Vec3& vPos, const Quat& qRot, std::int32_t iStage, std::int32_t iChannel, std::int64_t lTent) {
  return {Me(), MyName(), {vPos, qRot}, iStage, static_cast<std::int16_t>(iChannel), lTent, {}};
}

}  // namespace

// Recv_CLIENT_KEEP_ALIVE_ACK calls this for each answer, so one first call keeps the exchange
// going for as long as answers come.
void Send_CLIENT_KEEP_ALIVE_REQ() { Send(CLIENT_KEEP_ALIVE_REQ, Single<std::uint8_t>{1}); }

void Send_CHATTING_REQ(bool bAll, std::string_view strText) {
  // The index comes from RecvGlobalData here, not from Me() as in the messages about movement.
  Send(bAll ? CLIENT_ALL_CHATTING_REQ : CLIENT_CHATTING_REQ,
       Chatting{MyName(), strText, RecvGlobalData::Instance().m_lIdx});
}

void Send_CLIENT_FIRST_INFO_REQ(const Vec3& vSpawnPos, const Quat& qSpawnRot, std::int32_t iStage,
                                std::int32_t iWantChannel, std::int64_t lTentSeq) {
  // The answer, Recv_CLIENT_FIRST_INFO_ACK, stops the timer and walks the user to the spawn point.
  // The answer to a connection check enters the village without that walk.
  SendEntry(CLIENT_FIRST_INFO_REQ, Place(vSpawnPos, qSpawnRot, iStage, iWantChannel, lTentSeq));
}

void Send_CLIENT_CONNECTION_CHECK_REQ(const Vec3& vSpawnPos, const Quat& qSpawnRot, std::int32_t iStage,
                                      std::int32_t iWantChannel, std::int64_t lTentSeq) {
  SendEntry(CLIENT_CONNECTION_CHECK_REQ, Place(vSpawnPos, qSpawnRot, iStage, iWantChannel, lTentSeq));
}

void Send_CLIENT_CONNECTION_CHECK_REQ(const Vec3& vSpawnPos, const Quat& qSpawnRot, std::int32_t iStage,
                                      std::int32_t iWantChannel, std::int64_t lTentSeq, std::int32_t iTentTableID,
                                      const Vec3& vTentPos, std::string_view strTitle, std::string_view strPW) {
  EnterVillage place = Place(vSpawnPos, qSpawnRot, iStage, iWantChannel, lTentSeq);
  // With a tent set, channel and tent number are written even when they are -1. For example, -1
  // and -1 are both left out by the other overload, but both sent here ahead of the tent.
  place.ownTent = {iTentTableID, vTentPos, strTitle, Password(strPW)};
  SendEntry(CLIENT_CONNECTION_CHECK_REQ, place);
}

// The stage isn't kept here: Recv_CLIENT_ROOM_CHANGE_ACK takes the scene to load from
// PacketProcess::g_iNextScene, so that has to be set before the answer comes.
void Send_CLIENT_ROOM_CHANGE_REQ(std::int32_t iStageID, std::int32_t iWantChannel) {
  Send(CLIENT_ROOM_CHANGE_REQ,
       RoomChange{static_cast<std::uint8_t>(iStageID), static_cast<std::int16_t>(iWantChannel)});
}

void Send_CLIENT_LOADING_COMPLETE_REQ(const Vec3& vSpawnPos, const Quat& qSpawnRot) {
  SendEntry(CLIENT_LOADING_COMPLETE_REQ, Pose{vSpawnPos, qSpawnRot});
}

void Send_CLIENT_TARGETMOVE_STOP_REQ() { Send(CLIENT_TARGETMOVE_STOP_REQ, UserIdx{Me()}); }

void Send_CLIENT_MOVE_STOP_REQ(const Vec3& vPos, const Quat& qRot, std::int32_t iAniState) {
  Send(CLIENT_MOVE_STOP_REQ, MoveStop{Me(), {vPos, qRot}, iAniState});
}

void Send_CLIENT_MOVE_POS_REQ(const Vec3& vTargetPos, bool bRun) {
  // The timer starts only for a walk that was sent. Without a request no answer would come to stop
  // it. Recv_CLIENT_MOVE_POS_ACK stops it when the echo carries the user's own index.
  if (Send(CLIENT_MOVE_POS_REQ, MovePos{Me(), vTargetPos, bRun})) AsyncUpdate::StartActionCheckTime();
}

void Send_CLIENT_ACTION_REQ(std::uint8_t eAction, const Vec3& vStartPos, const Quat& qRot, const Vec3& vDir,
                            std::int32_t iIntParam) {
  Send(CLIENT_ACTION_REQ, Action{Me(), eAction, {vStartPos, qRot}, vDir, iIntParam});
}

void Send_CLIENT_CATCH_PROP_REQ(std::int64_t lTargetIdx, const Vec3& vTargetStartPos, const Vec3& vForceDir,
                                bool bShot) {
  // The echo has the same fields: Recv_CLIENT_CATCH_PROP_ACK first puts the prop at this position,
  // then lets the user's avatar shoot it in this direction.
  Send(CLIENT_CATCH_PROP_REQ, CatchProp{Me(), lTargetIdx, vTargetStartPos, vForceDir, bShot});
}

void Send_CLIENT_PROP_POS_REQ(std::int64_t lTargetIdx, const Vec3& vTargetPos) {
  Send(CLIENT_PROP_POS_REQ, PropPos{lTargetIdx, vTargetPos});
}

void Send_CLIENT_CLICK_PROP_REQ(std::int32_t iTargetIdx, std::uint8_t iPlayPos, const Vec3& vStartPos,
                                bool bCheckRange) {
  Send(CLIENT_CLICK_PROP_REQ, ClickProp{Me(), iTargetIdx, iPlayPos, vStartPos, bCheckRange});
}

void Send_CLIENT_PROP_ADDUSER_REQ(std::int32_t iTargetNetPropIdx, const Vec3& vPropPos) {
  Send(CLIENT_PROP_ADDUSER_REQ, PropAddUser{iTargetNetPropIdx, vPropPos});
}

void Send_CLIENT_PROP_DELUSER_REQ(std::int32_t iTargetNetPropIdx) {
  Send(CLIENT_PROP_DELUSER_REQ, Single<std::int32_t>{iTargetNetPropIdx});
}

void Send_CLIENT_EMOTICON_REQ(std::int64_t lIdx, std::int32_t iEmoticon) {
  Send(CLIENT_EMOTICON_REQ, Emoticon{lIdx, iEmoticon});
}

void Send_CLIENT_ITEM_EQUIP_REQ(std::int64_t lIDX, std::uint8_t eParts, std::int32_t iItemID) {
  Send(CLIENT_ITEM_EQUIP_REQ, ItemEquip{lIDX, eParts, iItemID});
}

void Send_CLIENT_USE_CUSTOM_ITEM_REQ(std::int32_t iItemID, const MMOUserCustomData& kUserCustomData) {
  const Data_Item* item = nullptr;
  // The item's row is needed for its LinkType, which decides which values follow the fixed fields.
  // An unknown item sends nothing.
  if (!Client::IsConnected() || !GameTableDataUtil::Get_Data_Item(iItemID, item)) return;
  Packet packet(CLIENT_USE_CUSTOM_ITEM_REQ);
  WriteMessage(packet, UseCustomItem{Me(), static_cast<std::uint8_t>(item->LinkType)});
  // The values go into the same packet, right behind the record, because the receiver reads the
  // record first and needs its link type to read the rest. That is why Send, which writes a single
  // record, isn't used.
  PacketRecordWriter values(packet);
  // If the values can't be written for this link type, the half-filled packet is dropped.
  if (WriteUseCustomItemPacket(values, item->LinkType, kUserCustomData)) SendPacket(packet);
}

void Send_CLIENT_USE_FASHION_ITEM_REQ(std::int32_t iFashionItemID, const MMOUserClothData& kClothData) {
  const auto word = [](const engine::Color& color) {
    return static_cast<std::int32_t>(GameUtil::Color32ToUInt(engine::toColor32(color)));
  };
  UseFashionItem item{Me(), iFashionItemID, {}};
  // Base and shadow take turns: pair 0 fills words 0 and 1, pair 3 fills words 6 and 7. The
  // message has room for eight words, so the cloth may have no more than four pairs.
  // Recv_CLIENT_USE_FASHION_ITEM_ACK unpacks them in the same order.
  std::size_t i = 0;
  for (const MMOColorData& pair : kClothData.colors) {
    item.colors[i++] = word(pair.baseColor);
    item.colors[i++] = word(pair.shadowColor);
  }
  Send(CLIENT_USE_FASHION_ITEM_REQ, item);
}

void Send_CLIENT_PET_EQUIP_REQ(std::int32_t iPetID, std::string_view strPetName) {
  Send(CLIENT_PET_EQUIP_REQ, PetEquip{iPetID, strPetName});
}

void Send_CLIENT_PET_GROW_REQ() { Send(CLIENT_PET_GROW_REQ, Nothing{}); }

void Send_CLIENT_NAMECHANGE_REQ(std::string_view strName) {
  Send(CLIENT_NAMECHANGE_REQ, Single<std::string_view>{strName});
}

void Send_CLIENT_TENT_USE_REQ(std::int32_t iTentTableID, const Vec3& vPos, std::string_view strTitle,
                              std::string_view strPW) {
  // The tent is remembered only once its message is on the way, so a failed send leaves the values
  // of the tent before.
  if (!Send(CLIENT_TENT_USE_REQ, TentUse{vPos, iTentTableID, strTitle, Password(strPW)})) return;
  PacketProcess::ms_iMyTentID = iTentTableID;
  PacketProcess::ms_vMyTentPos = vPos;
  PacketProcess::ms_strMyTentTitle = strTitle;
  // Kept as it was typed, even if it is only spaces. Password() turns those into no password again
  // when the tent is sent once more.
  PacketProcess::ms_strMyTentPW = strPW;
}

void Send_CLIENT_TENT_CLICK_REQ(std::int64_t iTentSeq, std::string_view strPW) {
  Send(CLIENT_TENT_CLICK_REQ, TentClick{iTentSeq, Password(strPW)});
}

bool Send_PVP_CONNECT_REQ() {
  if (!Client::IsConnected()) return false;
  RecvGlobalData& data = RecvGlobalData::Instance();
  const RecvGameData* game = data.GetRecvGameDataNowGame();
  // Without a current game there is nothing to join. The result is true all the same, so the
  // caller doesn't ask again.
  if (game == nullptr) return true;
  return Send(PVP_CONNECT_REQ,
              MatchUser{Me(), static_cast<std::int32_t>(data.GetNowGameScore()), game->GetReadyParams()});
}

void Send_PVP_LOADING_COMPLETE_REQ() { Send(PVP_LOADING_COMPLETE_REQ, Nothing{}); }

void Send_PVP_CHOISE_CARD_REQ(std::int32_t iIndex) { Send(PVP_CHOISE_CARD_REQ, ChoiseCard{Me(), iIndex}); }

void Send_PVP_TURN_CHANGE_REQ(std::int32_t iTurn) {
  // The turn travels as one byte, so 256 would arrive as 0.
  Send(PVP_TURN_CHANGE_REQ, Single<std::uint8_t>{static_cast<std::uint8_t>(iTurn)});
}

void Send_PVP_SKILL_REQ(std::int32_t iPlayerID1, std::int32_t iPlayerID2, float fDamage) {
  Send(PVP_SKILL_REQ, CardSkill{static_cast<std::uint8_t>(iPlayerID1), static_cast<std::uint8_t>(iPlayerID2), fDamage});
}

void Send_PVP_USEITEM_REQ(std::int32_t iPlayerID1, std::int32_t iItem) {
  Send(PVP_USEITEM_REQ, UseReadyItem{static_cast<std::uint8_t>(iPlayerID1), static_cast<std::uint8_t>(iItem)});
}

// Names the match by the room number in PacketProcess, which must still be that of the lost match.
void Send_PVP_RECONNECT_REQ() { Send(PVP_RECONNECT_REQ, MatchReconnect{Me(), PacketProcess::g_iPVPRoomID}); }

bool Send_MMOGAME_CONNECT_REQ(const Vec3& vSpawnPos, const Quat& qSpawnRot, std::int32_t iStage) {
  return Send(MMOGAME_CONNECT_REQ, RoomConnect{Me(), MyName(), {vSpawnPos, qSpawnRot}, iStage});
}

void Send_MMOGAME_CONNECTION_CHECK_REQ(const Vec3& vSpawnPos, const Quat& qSpawnRot, std::int32_t iRoom) {
  // The same record as for the first connection, but its last field carries the room here and the
  // stage there.
  Send(MMOGAME_CONNECTION_CHECK_REQ, RoomConnect{Me(), MyName(), {vSpawnPos, qSpawnRot}, iRoom});
}

void Send_MMOGAME_MOVE_START_REQ(const Vec3& vPos, const Vec3& vVel, const Quat& qRot) {
  Send(MMOGAME_MOVE_START_REQ, RoomMoveStart{Me(), vPos, vVel, qRot});
}

void Send_MMOGAME_MOVE_STOP_REQ(const Vec3& vPos, const Quat& qRot, std::int32_t iAniState) {
  // Shares the village's MoveStop record, which leaves a negative animation state out of the
  // message.
  Send(MMOGAME_MOVE_STOP_REQ, MoveStop{Me(), {vPos, qRot}, iAniState});
}

void Send_MMOGAME_TRANSFORM_SYNC_REQ(const Vec3& vPos, const Quat& qRot) {
  Send(MMOGAME_TRANSFORM_SYNC_REQ, RoomTransform{Me(), {vPos, qRot}});
}

void Send_MMOGAME_ACTION_REQ(std::uint8_t iAction, const Vec3& vStartPos, const Quat& qRot, const Vec3& vDir,
                             std::int32_t iIntParam1, std::int32_t iIntParam2, std::int32_t iIntParam3,
                             std::int32_t iIntParam4, std::int64_t lLongParam1) {
  Send(MMOGAME_ACTION_REQ,
       RoomAction{
           Me(), iAction, {vStartPos, qRot}, vDir, {iIntParam1, iIntParam2, iIntParam3, iIntParam4}, lLongParam1});
}

void Send_MMOGAME_READY_REQ(bool bReady) { Send(MMOGAME_READY_REQ, Single<bool>{bReady}); }
void Send_MMOGAME_PHASE_REQ(std::uint8_t iPhase) { Send(MMOGAME_PHASE_REQ, Single<std::uint8_t>{iPhase}); }
void Send_MMOGAME_RESULT_REQ(std::uint8_t iResult) { Send(MMOGAME_RESULT_REQ, Single<std::uint8_t>{iResult}); }
// The index is that of the actor who was killed, not the sender's.
void Send_MMOGAME_KILL_REQ(std::int64_t lKilledActor) { Send(MMOGAME_KILL_REQ, UserIdx{lKilledActor}); }

}  // namespace client::TcpPacketSend
