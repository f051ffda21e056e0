#pragma once

#include <cstdint>
#include <map>

#include "engine/core/current.h"
#include "net/socket/room_messages.h"

// The games in rooms as the game socket sees them.
namespace client {

// A player's actor. Only remote ones follow what is relayed.
class VoxelActor {
 public:
  virtual message::Pose GetPose() const = 0;
  virtual void SetPose(const message::Pose& kPose) = 0;
  virtual void SetCameraRotateYaw(float fDegrees) = 0;

  virtual void SpawnActor() = 0;
  virtual void SetDead(bool bDead) = 0;
  virtual void StartRecvSyncTransform(const engine::Vec3& vPos, const engine::Vec3& vVel, const engine::Quat& qRot) = 0;
  virtual void UpdateRecvSyncPosition(const engine::Vec3& vPos, const engine::Quat& qRot) = 0;
  virtual void EndRecvSyncTransform(const engine::Vec3& vPos, const engine::Quat& qRot) = 0;
  virtual void DoAction(const message::RoomAction& kAction) = 0;

 protected:
  ~VoxelActor() = default;
};

// The scene's game and its actors. This one is no game.
class VoxelReceiver : public engine::Current<VoxelReceiver> {
 public:
  virtual ~VoxelReceiver() = default;

  inline static bool ms_bTryConnected = false;  // it has asked for a room on this connection

  virtual VoxelActor* GetPlayer() { return nullptr; }
  virtual VoxelActor* GetActor(std::int64_t /*lIdx*/) { return nullptr; }
  virtual VoxelActor* CreateRemoteActor(const message::RoomUser& /*kUser*/) { return nullptr; }  // not spawned yet
  virtual void DeleteAllActor() {}  // but for the own player

  virtual void SetMyUserIndex(std::int32_t /*iIndex*/) {}
  virtual void OnRecvConnectionCheck(std::int32_t /*iServerState*/, std::int64_t /*lParam*/) {}
  virtual void OnRecvConnectionCheckFail() {}
  virtual void OnLoginPlayer(VoxelActor& /*kActor*/) {}
  virtual void OnLoginPlayerFinish() {}
  virtual void OnLogoutPlayer(std::int64_t /*lIdx*/) {}
  virtual void OnRecvReady(std::int64_t /*lSeekerIdx*/) {}
  virtual void OnRecvPhase(std::uint8_t /*byPhase*/) {}
  virtual void OnRecvResult(std::uint8_t /*byResult*/, const std::map<std::int64_t, std::int64_t>& /*dicRewards*/) {}
  virtual void OnDisconnect() {}
};

}  // namespace client
