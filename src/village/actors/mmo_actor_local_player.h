#pragma once

#include <memory>
#include <string>

#include "foundation/time_helper.h"
#include "village/actors/mmo_actor_player.h"

namespace engine {
class Material;
class Renderer;
}  // namespace engine

namespace client {

// The avatar of the player on this device. It tells the server where it stops, which seat it wants, what it boards and
// where a ball that it pushed came to rest. Without a connection it does at once what it would ask for.
class MMOActorLocalPlayer : public MMOActorPlayer {
 public:
  // Its look flows into a point, or out of it once it was made ready.
  void DoWarpIn(float fDuration, float fDelay, bool bFreeze, const engine::Vec3& vTarget, CommonCallBack funcEnd = {});
  void DoWarpOutReady(const engine::Vec3& vTarget);
  void DoWarpOut(float fDuration, CommonCallBack funcEnd = {});
  // After the delay it gets dark, then the scene changes.
  void ChangeScene(const std::string& strScene, float fDelay);

  bool MayAct() override { return true; }
  void DoLocalPropPlay(MMOLocalProp& kProp, std::uint8_t bySeat, bool bCheckRange) override;
  bool OnRideNetProp(MMOActorNetProp* kProp) override;
  bool OnUnrideNetProp() override;
  void DoNetPropShoot(std::int64_t lPropIdx, const engine::Vec3& vDir, bool bShoot) override;
  void TellSeat();  // to somebody who has just come

  void onFrame() override;

 protected:
  void InitPlayer() override;
  void OnNavAgentStop() override;
  void OnArriveTargetLocalProp(MMOLocalProp& kProp, std::uint8_t bySeat, bool bCheckRange) override;
  void SyncNowPos() override;
  void SyncTargetPos(const engine::Vec3& vPos, const engine::Quat& qRot) override;

 private:
  eMMOActorAnimationState GetIdleState() const;
  void StayBeside(const MMOLocalProp& kProp, int iSeat);
  void ReportControlledProp();
  engine::Routine ProcessChangeScene(std::string strScene, float fDelay);
  engine::Routine ProcessWarpIn(float fDuration, float fDelay, engine::Vec3 vTarget, CommonCallBack funcEnd);
  engine::Routine ProcessWarpOut(float fDuration, CommonCallBack funcEnd);
  engine::Routine Warp(float fDuration, float fFrom, float fTo, bool bHideParts);
  engine::Renderer* GetBodyRenderer() const;
  void WearWarp(const engine::Vec3& vTarget, float fOffset);
  void TakeOffWarp();
  void HideParts(bool bHide);

  TimeHelper m_kPropSyncSendTimer{true}, m_kSeatTimer{true};
  std::int64_t m_lControlProp = 0;  // a ball whose resting place is still to be told
  float m_fSyncTargetTime = 1;
  std::shared_ptr<engine::Material> m_matOrigin, m_matWarp;  // while a warp shows
};

}  // namespace client
