/*
 * Declares the functions that carry out the servers' messages, grouped by the kind of server.
 * ReadMessage fills a record by the order in its Fields, so a record's layout here is also the
 * layout on the wire. Texts in a record are views into the packet, and whoever keeps one longer
 * has to copy it. The chat and card-battle handlers reach the scene through the receivers'
 * current(), so they need no object of their own.
 */
#pragma once

#include "net/socket/memory_messages.h"
#include "net/socket/room_messages.h"
#include "net/socket/village_messages.h"

// What each message from the servers does. A handler takes the message's record, or the packet
// itself where the content decides what there is to read.
namespace client {

// The card battle's keep-alive calls this one first and then adds its own step for a battle that
// has come back.
void Recv_CLIENT_KEEP_ALIVE_ACK(const message::Nothing&);

// --- village ---
void Recv_CHATTING_ACK(const message::Chatting& kChat);
void Recv_CLIENT_FIRST_INFO_ACK(const message::VillageEntry& kEntry);
void Recv_CLIENT_ROOM_CHANGE_ACK(const message::Single<std::int32_t>& kResult);
// Shares its record with the first-info message, so a change to VillageEntry alters both on the
// wire.
void Recv_CLIENT_CONNECTION_CHECK_ACK(const message::VillageEntry& kEntry);
void Recv_CLIENT_LOADING_COMPLETE_ACK(const message::StageEntry& kEntry);
void Recv_CLIENT_ROOM_IN_ACK(const message::VillageUserIn& kUser);
void Recv_CLIENT_ROOM_OUT_ACK(const message::UserIdx& kUser);
void Recv_CLIENT_ROOM_USER_LIST_ACK(const message::VillageUserList& kList);
void Recv_CLIENT_ROOM_PET_LIST_ACK(const message::VillagePetList& kList);
void Recv_CLIENT_TARGETMOVE_STOP_ACK(const message::UserIdx& kUser);
void Recv_CLIENT_MOVE_POS_ACK(const message::MovePos& kMove);
// The echo carries the thrown die besides the action, so that every client shows the same result.
void Recv_CLIENT_ACTION_ACK(const message::ActionEcho& kEcho);
void Recv_CLIENT_CATCH_PROP_ACK(const message::CatchProp& kCatch);
void Recv_CLIENT_CLICK_PROP_ACK(const message::ClickProp& kClick);
void Recv_CLIENT_PROP_PATH_ACK(const message::PropPath& kPath);
void Recv_CLIENT_EMOTICON_ACK(const message::Emoticon& kEmoticon);
void Recv_CLIENT_ITEM_EQUIP_ACK(const message::ItemEquip& kEquip);
void Recv_CLIENT_USE_CUSTOM_ITEM_ACK(Packet& kPacket);
void Recv_CLIENT_USE_FASHION_ITEM_ACK(const message::UseFashionItem& kItem);
void Recv_CLIENT_PET_EQUIP_ACK(const message::PetEquipEcho& kEquip);
void Recv_CLIENT_PET_GROW_ACK(const message::UserIdx& kUser);
void Recv_CLIENT_NAMECHANGE_ACK(const message::NameChangeEcho& kChange);
void Recv_CLIENT_DAY_CHANGE_ACK(const message::DayChange& kChange);
void Recv_CLIENT_TENT_USE_ACK(const message::Single<std::int32_t>& kItemID);
void Recv_CLIENT_TENT_CLICK_ACK(const message::TentClickResult& kResult);
void Recv_CLIENT_TENT_OUT_ACK(const message::Nothing&);
void Recv_CLIENT_TENT_ADD_ACK(const message::TentState& kTent);
void Recv_CLIENT_TENT_LIST_ACK(const message::TentList& kList);
// A tent goes by its owner's idx.
void Recv_CLIENT_TENT_DEL_ACK(const message::UserIdx& kTent);
void Recv_CLIENT_TENT_USERCOUNT_ACK(const message::TentUserCount& kCount);

// --- card battle ---
void Recv_PVP_KEEP_ALIVE_ACK(const message::Nothing& kNothing);
// A count other than 2 isn't an error: the match is then played against the device.
void Recv_PVP_MATCH_ACK(const message::MatchFound& kMatch);
// Names the user by idx, while the turn, skill and item messages name a player by slot, 0 or 1.
void Recv_PVP_USER_OUT_ACK(const message::UserIdx& kUser);
void Recv_PVP_LOADING_COMPLETE_ACK(const message::Nothing&);
void Recv_PVP_CHOISE_CARD_ACK(const message::ChoiseCard& kCard);
// The slot travels as one byte, and the handler widens it for the battle.
void Recv_PVP_TURN_CHANGE_ACK(const message::Single<std::uint8_t>& kPlayer);
void Recv_PVP_SKILL_ACK(const message::CardSkill& kSkill);
void Recv_PVP_USEITEM_ACK(const message::UseReadyItem& kItem);

// --- games in rooms ---
void Recv_MMOGame_CHATTING_ACK(const message::Chatting& kChat);
void Recv_MMOGAME_CONNECT_ACK(const message::RoomConnected& kRoom);
void Recv_MMOGAME_CONNECTION_CHECK_ACK(const message::RoomReconnected& kRoom);
void Recv_MMOGAME_ROOM_IN_ACK(const message::RoomUser& kUser);
void Recv_MMOGAME_ROOM_OUT_ACK(const message::UserIdx& kUser);
void Recv_MMOGAME_ROOM_USER_LIST_ACK(const message::RoomUserList& kList);
void Recv_MMOGAME_MOVE_START_ACK(const message::RoomMoveStart& kMove);
void Recv_MMOGAME_MOVE_STOP_ACK(const message::RoomTransform& kMove);
// Has the same record as the stop message, so both must keep the same fields in the same order.
void Recv_MMOGAME_TRANSFORM_SYNC_ACK(const message::RoomTransform& kMove);
void Recv_MMOGAME_ACTION_ACK(const message::RoomAction& kAction);
void Recv_MMOGAME_READY_ACK(const message::UserIdx& kSeeker);
// One unsigned byte on the wire; a wider type here would read past it.
void Recv_MMOGAME_PHASE_ACK(const message::Single<std::uint8_t>& kPhase);
void Recv_MMOGAME_RESULT_ACK(const message::RoomRewards& kRewards);

}  // namespace client
