/*
 * Carries out the server's messages for the games in rooms. The handlers get records already read
 * from the packet and pass them to the current VoxelReceiver or, through WithActor, to the actor
 * of the user named. The room number is kept in PacketProcess.
 */
#include <map>

#include "net/socket/message_handlers.h"
#include "net/socket/packet_process.h"
#include "net/socket/voxel_receiver.h"

namespace client {
namespace {

VoxelReceiver& Game() { return VoxelReceiver::current(); }

// A message about a user who has no actor is dropped silently. The function runs before this
// returns, so the handlers may capture their record by reference.
template <class Function>
void WithActor(std::int64_t lIdx, Function function) {
  if (VoxelActor* actor = Game().GetActor(lIdx)) function(*actor);
}

// A newcomer stays unseen until its own spawn action comes.
void AddUser(const message::RoomUser& kUser, bool bSpawn) {
  // Without an avatar record no actor is made, and the login is not reported either.
  VoxelActor* actor = kUser.look.record ? Game().CreateRemoteActor(kUser) : nullptr;
  if (actor == nullptr) return;
  if (bSpawn) actor->SpawnActor();
  actor->SetDead(kUser.dead);
  Game().OnLoginPlayer(*actor);
}

}  // namespace

void Recv_MMOGAME_CONNECT_ACK(const message::RoomConnected& kRoom) {
  PacketProcess::g_iMMOGameRoomID = kRoom.room;
  Game().SetMyUserIndex(kRoom.seat);
}

void Recv_MMOGAME_CONNECTION_CHECK_ACK(const message::RoomReconnected& kRoom) {
  // A refusal carries no further fields, so the room would be the default -1 and must not replace
  // the stored one.
  if (!kRoom.accepted) return Game().OnRecvConnectionCheckFail();
  PacketProcess::g_iMMOGameRoomID = kRoom.room;
  Game().OnRecvConnectionCheck(kRoom.state, kRoom.param);
  Game().SetMyUserIndex(kRoom.seat);
}

void Recv_MMOGAME_ROOM_IN_ACK(const message::RoomUser& kUser) {
  AddUser(kUser, false);
  Game().OnLoginPlayerFinish();
}

void Recv_MMOGAME_ROOM_USER_LIST_ACK(const message::RoomUserList& kList) {
  for (const message::RoomUser& user : kList.items) AddUser(user, true);
  // Called once behind the whole list, and even when no actor came of it.
  Game().OnLoginPlayerFinish();
}

void Recv_MMOGAME_ROOM_OUT_ACK(const message::UserIdx& kUser) {
  // The own user's leaving is ignored here.
  if (kUser.value != PacketProcess::g_lIdx) Game().OnLogoutPlayer(kUser.value);
}

void Recv_MMOGAME_MOVE_START_ACK(const message::RoomMoveStart& kMove) {
  WithActor(kMove.idx, [&kMove](VoxelActor& actor) {
    actor.StartRecvSyncTransform(kMove.position, kMove.velocity, kMove.rotation);
  });
}

void Recv_MMOGAME_MOVE_STOP_ACK(const message::RoomTransform& kMove) {
  WithActor(kMove.idx,
            [&kMove](VoxelActor& actor) { actor.EndRecvSyncTransform(kMove.pose.position, kMove.pose.rotation); });
}

void Recv_MMOGAME_TRANSFORM_SYNC_ACK(const message::RoomTransform& kMove) {
  WithActor(kMove.idx,
            [&kMove](VoxelActor& actor) { actor.UpdateRecvSyncPosition(kMove.pose.position, kMove.pose.rotation); });
}

void Recv_MMOGAME_ACTION_ACK(const message::RoomAction& kAction) {
  WithActor(kAction.idx, [&kAction](VoxelActor& actor) { actor.DoAction(kAction); });
}

void Recv_MMOGAME_READY_ACK(const message::UserIdx& kSeeker) { Game().OnRecvReady(kSeeker.value); }
void Recv_MMOGAME_PHASE_ACK(const message::Single<std::uint8_t>& kPhase) { Game().OnRecvPhase(kPhase.value); }

void Recv_MMOGAME_RESULT_ACK(const message::RoomRewards& kRewards) {
  std::map<std::int64_t, std::int64_t> rewards;
  for (const message::RoomReward& reward : kRewards.rewards) {
    std::int64_t& sum = rewards[reward.idx];  // may wrap: the numbers come from outside
    // A user may be listed more than once: 50 and 30 add up to 80, starting from the 0 that the
    // map puts in for a new key. The sum is made unsigned because signed overflow is undefined.
    sum = static_cast<std::int64_t>(static_cast<std::uint64_t>(sum) + static_cast<std::uint64_t>(reward.amount));
  }
  Game().OnRecvResult(kRewards.result, rewards);
}

}  // namespace client
