#pragma once

#include "fixed/frame_timer.h"
#include "games/shooting/actor/shooting_actor_base.h"
#include "games/shooting/data/stage_data.h"
#include "lockstep/process_base.h"

namespace client {

// Places one enemy of a group, once its time has come.
class SpawnUnit : public ProcessBase {
 public:
  struct Order {
    const UnitData& kUnit;
    const ShootingWaveData* kWave = nullptr;
    IFloat fGroupSpeed;
    bool bLandingSpawner = false;
    std::function<void(bool bSpawned)> funcOnSpawn;
    ShootingActorBase::OnShootingActorCommonFunc funcOnDespawn;
  };

  SpawnUnit(Order kOrder, std::int32_t iDistanceOffset)
      : m_kOrder(std::move(kOrder)), m_iDistanceOffset(iDistanceOffset) {}
  void OnStart() override;
  bool OnProcess() override;
  void OnEnd() override;

  static std::int32_t GetTrackDelta();  // in hundredths of a unit

 private:
  bool Place() const;

  Order m_kOrder;
  std::int32_t m_iDistanceOffset;  // how far the track had gone beyond the group's place
  FrameTimer m_kTimer;
};

}  // namespace client
