#pragma once

#include <cstdint>
#include <memory>
#include <optional>
#include <string>
#include <string_view>

#include "engine/core/callbacks.h"
#include "engine/navigation/nav_mesh.h"
#include "engine/scene/component.h"
#include "village/actors/paravolic_move.h"
#include "village/common/actor_values.h"

namespace engine {
class Animator;
}

namespace client {

class MMOAnimatorStateEventHandler;
class MMOCustomActor;
struct MMOUserCustomData;

// Everything that lives in the village. The object's own node carries its place, the first child, the model, its turn
// and its animation. Logic changes a render pose as often as it likes; RenderUnit shows it once a frame.
class MMOActorBase : public engine::Component {
 public:
  engine::CallbackList<eMMOActorAnimationState, eMMOActorAnimationState> onAniStateChanged;  // new, previous

  // --- identity ---
  void SetIdx(std::int64_t lIdx) { m_lIdx = lIdx; }
  std::int64_t GetIdx() const { return m_lIdx; }
  void SetDestroyFlag(bool bDestroy) { m_bDestroyFlag = bDestroy; }
  bool GetDestroyFlag() const { return m_bDestroyFlag; }
  virtual void SetViewActor(MMOCustomActor* kView);
  MMOCustomActor* GetViewActor() const;
  engine::SceneObject& GetViewTransform() const;  // the model, or the object itself
  virtual void SetUserCustomData(const MMOUserCustomData& kData);

  // --- the render pose: shown by RenderUnit (Imm), the node's alone at once (Imm2), both at once (Imm3) ---
  void SetPosImm(const engine::Vec3& vPos);
  void SetPosImm2(const engine::Vec3& vPos);
  void SetPosImm3(const engine::Vec3& vPos);
  void AddPosImm(const engine::Vec3& vDelta);
  void SetHeight(float fHeight);
  void SetRotImm(const engine::Quat& qRot);
  void SetRotImm2(const engine::Quat& qRot);
  void SetRotImm3(const engine::Quat& qRot);
  engine::Vec3 GetRenderPos() const { return m_vRenderPos; }
  engine::Quat GetRenderRot() const { return m_qRenderRot; }
  engine::Vec3 GetForward() const;  // of the model, as the next one
  engine::Quat GetRotation() const;
  void RenderUnit();

  // --- smooth moves ---
  void SetTargetPos(const engine::Vec3& vPos, float fSpeed);  // 0 keeps the speed
  engine::Vec3 GetTargetPos() const { return m_vTargetPos; }
  void SetTargetRot(const engine::Quat& qRot);
  engine::Quat GetTargetRot() const { return m_qTargetRotation; }
  bool GetRotationProcess() const { return m_bRotationProcess; }
  void DoParabola(const engine::Vec3& vTarget, float fRate, float fSpeed, ParavolicCallbackFun funcEnd = {});
  bool IsParabolaEnd() const { return !m_kParavola || m_kParavola->GetIsEnd(); }

  // --- ground and walls ---
  void GroundCheckProcess();
  bool GetPropCollisionCheck(const engine::Vec3& vPos) const;

  // --- animation ---
  void ChangeAniState(eMMOActorAnimationState eState, bool bPlay);
  eMMOActorAnimationState GetCurAniState() const { return m_eCurAniState; }
  virtual void ChangeIdle(bool bPlay) { ChangeAniState(MMO_ACTOR_ANISTATE_IDLE, bPlay); }
  static bool IsIdleAniState(eMMOActorAnimationState eState);
  void PlayAnimation(std::string_view strState, float fFade);
  void SetAnimatorParameter(const std::string& strName, float fValue);

  // --- paths ---
  bool FindPath(const engine::Vec3& vTarget);
  void StopFindPath();
  bool IsPathAlive() const { return m_bAlivePath; }
  const engine::NavPath& GetNowNavPath() const { return m_kNowNavPath; }  // the last one, where none is alive

  void onCreate() override { InitUnit(); }
  void onStart() override { OnFirstUpdate(); }
  void onDestroy() override { Terminate(); }

 protected:
  virtual void InitUnit();  // those of subclasses call it first
  virtual void Terminate() {}
  virtual void OnFirstUpdate() {}
  virtual void OnCheckGround(engine::SceneObject* /*transHit*/) {}  // none: nothing below
  virtual void OnActionEnd() { ChangeIdle(true); }
  virtual void TransformUpdate(float fDelta);
  virtual std::uint32_t GetGroundArea() const { return CommonActorUnitValue::GroundArea; }

  bool TransformUpdate_TargetPosition(float fDelta);  // true once, when it arrives
  void TransformUpdate_TargetRotation(float fDelta);
  void TakeModel(engine::SceneObject& transModel);  // as the view, with its animator and its notices
  virtual engine::NavPath GetWayTo(const engine::Vec3& vTarget) const;
  bool TakePath(const engine::Vec3& vTarget);
  engine::Vec3 GetLevelDirection(const engine::Vec3& vPos) const;  // from where it stands; zero straight above or below

  // How far above and below its feet an actor finds ground.
  static constexpr float kGroundAbove = 1, kGroundBelow = 0.1f;

  bool m_bDestroyFlag = false;
  std::int64_t m_lIdx = 0;
  engine::Ref<engine::SceneObject> m_viewTransform;
  engine::Ref<MMOCustomActor> m_viewActor;
  engine::Ref<engine::Animator> m_animator;  // where there is no view actor

  bool m_bMarkPos = false;
  bool m_bMarkRot = false;
  engine::Vec3 m_vRenderPos{0};
  engine::Quat m_qRenderRot = engine::kNoRotation;

  engine::Vec3 m_vTargetPos{0};
  engine::Vec3 m_vTargetPosStart{0};
  float m_fTargetPosPer = 0;
  float m_fTargetPosSpeed = 2;  // shares of the way a second
  bool m_bTargetPosProcess = false;
  engine::Quat m_qTargetRotation = engine::kNoRotation;
  engine::Quat m_qTargetRotationStart = engine::kNoRotation;
  float m_fRotationPer = 0;
  float m_fRotationSpeed = 6;
  bool m_bRotationProcess = false;
  std::optional<ParavolicMove> m_kParavola;

  bool m_bOnGround = true;
  bool m_bChangeGround = false;  // by the last look
  float m_fGroundHeight = 0;
  engine::Vec3 m_vCollisionBoxHalfLength{0.2f};

  eMMOActorAnimationState m_eCurAniState = MMO_ACTOR_ANISTATE_NONE;

  engine::NavPath m_kNowNavPath;
  bool m_bAlivePath = false;
  engine::Vec3 m_vPathDir{0};  // level, towards the corner
  int m_iCurPathIndex = -1;
};

}  // namespace client
