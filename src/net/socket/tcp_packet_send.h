/*
 * Declares free functions that turn plain arguments into messages for the server. Those that
 * return bool tell the caller whether to ask again; the others give no sign when a message was
 * dropped. In the village an entry request comes first, then movement and actions. A change of
 * room is asked for, answered, and closed by the loading complete message once the stage stands.
 * Own index and nickname are mostly not parameters but come from shared client state.
 */
#pragma once

#include <cstdint>
#include <string_view>

#include "engine/core/math.h"

// Sends the client's messages, one operation a message. Without a connection nothing happens.
namespace client {

// Taken by reference only, so these declarations are enough here. A source that fills one needs
// its full definition.
struct MMOUserClothData;
struct MMOUserCustomData;

namespace TcpPacketSend {

using engine::Quat;
using engine::Vec3;

void Send_CLIENT_KEEP_ALIVE_REQ();
// bAll picks one of two message kinds; the content is the same.
void Send_CHATTING_REQ(bool bAll, std::string_view strText);

// --- village: a place, with channel and tent -1 for none ---
void Send_CLIENT_FIRST_INFO_REQ(const Vec3& vSpawnPos, const Quat& qSpawnRot, std::int32_t iStage,
                                std::int32_t iWantChannel, std::int64_t lTentSeq);
void Send_CLIENT_CONNECTION_CHECK_REQ(const Vec3& vSpawnPos, const Quat& qSpawnRot, std::int32_t iStage,
                                      std::int32_t iWantChannel, std::int64_t lTentSeq);
// From the own tent, which is pitched again.
void Send_CLIENT_CONNECTION_CHECK_REQ(const Vec3& vSpawnPos, const Quat& qSpawnRot, std::int32_t iStage,
                                      std::int32_t iWantChannel, std::int64_t lTentSeq, std::int32_t iTentTableID,
                                      const Vec3& vTentPos, std::string_view strTitle, std::string_view strPW);
// The stage travels as 8 bits and the channel as 16, so a stage of 256 would arrive as 0. A
// channel of -1 is left out of the message.
void Send_CLIENT_ROOM_CHANGE_REQ(std::int32_t iStageID, std::int32_t iWantChannel);
// The answer gives the controls back to the user, so they wait for this call after a stage was
// loaded.
void Send_CLIENT_LOADING_COMPLETE_REQ(const Vec3& vSpawnPos, const Quat& qSpawnRot);

// --- village: movement and actions ---
void Send_CLIENT_TARGETMOVE_STOP_REQ();
// A negative iAniState means that no state is told.
void Send_CLIENT_MOVE_STOP_REQ(const Vec3& vPos, const Quat& qRot, std::int32_t iAniState);
void Send_CLIENT_MOVE_POS_REQ(const Vec3& vTargetPos, bool bRun);
void Send_CLIENT_ACTION_REQ(std::uint8_t eAction, const Vec3& vStartPos, const Quat& qRot, const Vec3& vDir,
                            std::int32_t iIntParam);
void Send_CLIENT_CATCH_PROP_REQ(std::int64_t lTargetIdx, const Vec3& vTargetStartPos, const Vec3& vForceDir,
                                bool bShot);
void Send_CLIENT_PROP_POS_REQ(std::int64_t lTargetIdx, const Vec3& vTargetPos);
// iTargetIdx names a local prop of the scene, while catching and PROP_POS take the 64-bit index of
// a net prop.
void Send_CLIENT_CLICK_PROP_REQ(std::int32_t iTargetIdx, std::uint8_t iPlayPos, const Vec3& vStartPos,
                                bool bCheckRange);
void Send_CLIENT_PROP_ADDUSER_REQ(std::int32_t iTargetNetPropIdx, const Vec3& vPropPos);
void Send_CLIENT_PROP_DELUSER_REQ(std::int32_t iTargetNetPropIdx);
// The caller names the user here, as in the item equip message; the sender's own index isn't put
// in.
void Send_CLIENT_EMOTICON_REQ(std::int64_t lIdx, std::int32_t iEmoticon);

// --- village: looks, pets and names, once the web server has changed them ---
void Send_CLIENT_ITEM_EQUIP_REQ(std::int64_t lIDX, std::uint8_t eParts, std::int32_t iItemID);
// The item must be in the item table, and the data must have the values that its link type asks
// for, or nothing is sent.
void Send_CLIENT_USE_CUSTOM_ITEM_REQ(std::int32_t iItemID, const MMOUserCustomData& kUserCustomData);
// The cloth's colours go as pairs, four at most.
void Send_CLIENT_USE_FASHION_ITEM_REQ(std::int32_t iFashionItemID, const MMOUserClothData& kClothData);
void Send_CLIENT_PET_EQUIP_REQ(std::int32_t iPetID, std::string_view strPetName);  // 0: none
void Send_CLIENT_PET_GROW_REQ();
void Send_CLIENT_NAMECHANGE_REQ(std::string_view strName);

// --- village: tents ---
void Send_CLIENT_TENT_USE_REQ(std::int32_t iTentTableID, const Vec3& vPos, std::string_view strTitle,
                              std::string_view strPW);
// iTentSeq is the number of one pitched tent, not the item ID that tents of a kind share.
void Send_CLIENT_TENT_CLICK_REQ(std::int64_t iTentSeq, std::string_view strPW);

// --- card battle ---
bool Send_PVP_CONNECT_REQ();  // false: ask again later
void Send_PVP_LOADING_COMPLETE_REQ();
void Send_PVP_CHOISE_CARD_REQ(std::int32_t iIndex);
void Send_PVP_TURN_CHANGE_REQ(std::int32_t iTurn);
// Both player numbers travel as single bytes, so they must lie between 0 and 255.
void Send_PVP_SKILL_REQ(std::int32_t iPlayerID1, std::int32_t iPlayerID2, float fDamage);
void Send_PVP_USEITEM_REQ(std::int32_t iPlayerID1, std::int32_t iItem);
void Send_PVP_RECONNECT_REQ();

// --- games in rooms ---
// False: ask again later.
bool Send_MMOGAME_CONNECT_REQ(const Vec3& vSpawnPos, const Quat& qSpawnRot, std::int32_t iStage);
void Send_MMOGAME_CONNECTION_CHECK_REQ(const Vec3& vSpawnPos, const Quat& qSpawnRot, std::int32_t iRoom);
void Send_MMOGAME_MOVE_START_REQ(const Vec3& vPos, const Vec3& vVel, const Quat& qRot);
void Send_MMOGAME_MOVE_STOP_REQ(const Vec3& vPos, const Quat& qRot, std::int32_t iAniState);
void Send_MMOGAME_TRANSFORM_SYNC_REQ(const Vec3& vPos, const Quat& qRot);
void Send_MMOGAME_ACTION_REQ(std::uint8_t iAction, const Vec3& vStartPos, const Quat& qRot, const Vec3& vDir,
                             std::int32_t iIntParam1, std::int32_t iIntParam2, std::int32_t iIntParam3,
                             std::int32_t iIntParam4, std::int64_t lLongParam1);
void Send_MMOGAME_READY_REQ(bool bReady);
void Send_MMOGAME_PHASE_REQ(std::uint8_t iPhase);
void Send_MMOGAME_RESULT_REQ(std::uint8_t iResult);
// lKilledActor is the index of the victim.
void Send_MMOGAME_KILL_REQ(std::int64_t lKilledActor);

}  // namespace TcpPacketSend
}  // namespace client
