/*
 * Declares an object that the village's clients share and that is either a ball or a boat,
 * depending on ePropType. VillageNetProp is the side on which messages arrive, with stations as
 * bytes; inside they are ints, so that -1 can mean none. The scene supplies the stations, the
 * collider and the events through describe. The drive's private fields hold one journey at a time.
 */
#pragma once

#include <optional>
#include <vector>

#include "engine/scene/scene_event.h"
#include "net/socket/village_receiver.h"
#include "net/socket/village_values.h"
#include "village/actors/mmo_actor_base.h"

namespace engine {
class Collider;
class RigidBody;
enum class ForceMode;
}  // namespace engine

namespace client {

class SoundObject;

enum class eMMONetProp : std::int32_t { MMO_NET_PROP_BALL, MMO_NET_PROP_VEHICLE };
// The names stand in the order of the enumerators, so a new kind needs its name at the same index.
inline constexpr std::array kNetPropKinds{"MMO_NET_PROP_BALL", "MMO_NET_PROP_VEHICLE"};
inline const auto& enumNames(eMMONetProp) { return kNetPropKinds; }

// A ball, which physics moves, or a boat, which drives between its stations: all clients see it at the same place.
class MMOActorNetProp : public MMOActorBase, public VillageNetProp {
 public:
  // A full drive runs through these in order and returns to None; one that skips leaving begins
  // with Moving.
  enum class eDriveState : std::int32_t { None, Leaving, Moving, Entering };
  // Both speeds are per second: DriveProcess multiplies them by the frame's time.
  static constexpr float MOVE_SPEED = kBoatSpeed;
  static constexpr float ROTATE_SPEED = 45;

  static void describe(engine::Description& d);

  bool IsVehicle() const override { return ePropType == eMMONetProp::MMO_NET_PROP_VEHICLE; }
  bool Drive(int iStation, bool bSkipLeaving);
  void Drive(std::uint8_t byStation) override { Drive(byStation, false); }
  bool IsDriving() const { return m_eDriveState != eDriveState::None; }
  int GetStationCount() const { return static_cast<int>(stations.size()); }
  // Null for a number outside the list, so callers must check before they use it.
  engine::SceneObject* GetStationPoint(int iStation) const;
  std::optional<message::Pose> GetStation(std::uint8_t byStation) const override;
  void SetStation(std::uint8_t byStation) override;
  // Just notes the number, as the rider may not exist yet. UpdateReservedPassenger looks the
  // avatars up and empties the list.
  void ReservePassenger(std::int64_t lIdx) override { m_listReservedPassengerIdx.push_back(lIdx); }
  void UpdateReservedPassenger();
  void SetPosImm2(const engine::Vec3& vPos) override;  // of a ball

  void DoForce(const engine::Vec3& vForce, engine::ForceMode eMode);
  void ResetFromLocalTR(bool bSameRoom);
  enum eSound { kCastOff, kCruise, kLand };  // the order of its object's sounds
  void PlaySound(eSound eKind, bool bLoop);
  void StopSound();

  void onFrame() override;

  std::int64_t Idx = kUsualNetProp;  // under which the server knows it
  eMMONetProp ePropType = eMMONetProp::MMO_NET_PROP_BALL;
  float radius = 0.2f;

 private:
  void InitUnit() override;
  void BringBackLostBall();
  bool IsInReach(const engine::Vec3& vPos) const;
  void PutAt(const engine::Vec3& vPos);
  std::optional<engine::Vec3> GetDeckAt(const engine::Vec3& vPos) const;
  void StopDrive();
  void ChangeDriveState(eDriveState eState);
  void DriveProcess(float fDelta);

  // May be null, for an object without a body; such an object is moved by its targets alone.
  engine::Ref<engine::RigidBody> m_kRigidbody;
  // Where the object stood in InitUnit. It is both the place to which a reset returns it and the
  // centre from which IsInReach measures.
  engine::Vec3 m_vLocalInitPos{0};
  engine::Quat m_qLocalInitRot = engine::kNoRotation;
  engine::Ref<SoundObject> m_kSoundObj;
  engine::Ref<engine::Collider> vehicleCollider;
  float dockOffset = kBoatDockOffset;
  std::vector<engine::Ref<engine::SceneObject>> stations;
  engine::SceneEvent onVehicleDriveStart, onVehicleDriveEnd;

  eDriveState m_eDriveState = eDriveState::None;
  // The last station named, which stays set after arrival; IsDriving() tells whether the boat is
  // still under way.
  int m_iTargetStationID = -1;
  // The first is the berth at the end of the journey, the second the goal of the current state.
  // They are equal while the boat enters.
  engine::Vec3 m_vTargetStationPos{0}, m_vDriveTargetPos{0};
  engine::Quat m_qTargetStationRot = engine::kNoRotation, m_qDriveTargetRot = engine::kNoRotation;
  std::vector<std::int64_t> m_listReservedPassengerIdx;
};

}  // namespace client
