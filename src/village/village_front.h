/*
 * Implements the receiver through which socket code reaches the scene, so that the socket code
 * needs none of the scene's classes. The calls fall into lookups, arrivals and departures, the
 * player's own movement and what shows. The class has no fields: whatever a call changes lives in
 * the classes behind it.
 */
#pragma once

#include <string>

#include "net/socket/village_receiver.h"

namespace client {

// Leads what the game socket tells to the scene's own classes. Where a scene lacks one, nothing happens.
class VillageFront : public VillageReceiver {
 public:
  // Null as long as there is no local player, so callers test it.
  VillageActor* GetLocalPlayer() override;
  VillageActor* GetMMOActorPlayer(std::int64_t lIdx) override;
  VillageNetProp* GetMMOActorNetProp(std::int64_t lIdx) override;
  MMOLocalProp* GetMMOLocalProp(std::int32_t iIdx) override;
  bool IsCreateNameUI() override;

  void CreateLocalPlayerActor(std::int64_t lIdx) override;
  void CreatePlayerActor(const MMOPlayerCreateInfo& kInfo) override;
  void DeletePlayer(std::int64_t lIdx) override;
  void DeleteAll() override;
  void Reset_MMOActorNetProp(bool bSameRoom) override;
  void UpdateReservedVehiclePassenger() override;

  void CreateTent(const message::TentState& kTent, bool bFirst) override;
  void DeleteTent(std::int64_t lSeq) override;
  void SetTentUserCount(std::int64_t lSeq, std::uint8_t byCount) override;

  // Prefers the pose given to SetSpawnPos, then the manager's, then an empty one.
  message::Pose GetSpawnPos() override;
  void SetSpawnPos(const message::Pose& kPose) override;
  void TargetPos(const engine::Vec3& vPos) override;
  void EnableController() override;
  void KeepPosition() override;
  void SendLoadingComplete() override;
  void FadeToScene(const std::string& strScene, float fDelay) override;
  void GoHome(bool bTell) override;
  std::string GetStageName(std::int32_t iStage) override;

  // Changes the sky and the music together.
  void ChangeDay(bool bDay, std::uint8_t byWeather) override;
  void CallDice(std::int32_t iKind, std::int32_t iValue, const message::Pose& kPose) override;
  // Ends a pending channel change, with the panel open or not.
  void OnChannelChanged(std::int32_t iChannel) override;
  void RefreshChannel() override;
};

}  // namespace client
