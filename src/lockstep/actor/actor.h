#pragma once

#include <cstdint>
#include <memory>
#include <string>
#include <string_view>
#include <vector>

#include "engine/scene/component.h"
#include "fixed/delphi_random.h"
#include "fixed/iquaternion.h"
#include "lockstep/actor/actor_ani_state_base.h"

namespace engine {
class Description;
}

namespace client {

class StateHash;

enum class eTeam : std::int32_t { Player, Enemy };
inline constexpr const char* kTeamNames[] = {"Player", "Enemy"};
inline const auto& enumNames(eTeam) { return kTeamNames; }

// A clip that may lie over others, and the bones that it moves then.
struct BlendMixingBody {
  engine::Ref<engine::SceneObject> m_transMixingBody;
  bool m_bRecusive = true;  // with the bone's children
  static void describe(engine::Description& d);
};
struct BlendMixingData {
  std::string m_strAniClip;
  std::int32_t m_iBlendLayer = 1;
  std::vector<BlendMixingBody> m_listMixingBodyInfo;
  static void describe(engine::Description& d);
};

// Everything that moves in a lockstep game. Its place is a matter of fixed-point numbers; the scene's object only shows
// it and is never read.
class Actor : public engine::Component {
 public:
  static void describe(engine::Description& d);
  void onCreate() override;

  virtual void Init();
  virtual void LogicInit(const IVector3& vCreatePos, IFloat fCreateRotY);
  virtual void SpawnInit() {}
  virtual void TransformRender();
  virtual void Simulate() {}  // once a game frame
  virtual void InitAnimationState(bool bInitState);
  virtual void AddState(StateHash& kHash) const;

  const IVector3& GetPosition() const { return m_vPosition; }
  virtual void SetPosition(const IVector3& vPosition) { m_vPosition = vPosition; }
  IFloat GetRotationY() const { return m_fRotationY; }
  void SetRotationY(IFloat fRotation) { m_fRotationY = fRotation; }
  IFloat GetRotationZ() const { return m_fRotationZ; }
  virtual void SetRotationZ(IFloat fRotation) { m_fRotationZ = fRotation; }
  IQuaternion GetRotation() const { return IQuaternion::Euler(IFloat::Zero, m_fRotationY, m_fRotationZ); }
  static IQuaternion GetRotation(IFloat fYaw) { return IQuaternion::AngleAxis(fYaw, IVector3::Up); }
  IQuaternion GetRotationYZ() const;
  void SetRotation(const IQuaternion& qRotation);
  IVector3 GetForward() const { return GetRotation() * IVector3::Forward; }

  std::int32_t RandomInRange(std::int32_t iMin, std::int32_t iMax) { return m_kRandom.RandomInRange(iMin, iMax); }
  float RandomInRange(float fMin, float fMax) { return m_kRandom.RandomInRangeF(fMin, fMax); }
  IFloat RandomInRange(IFloat fMin, IFloat fMax) { return m_kRandom.RandomInRangeF(fMin, fMax); }

  // What it is seen doing: a stack, whose top is processed once a game frame.
  bool DoAnimationState(eActorAnimationState eState);  // false where it can't, or the state refuses
  void UpdateAnimationState();
  bool ClearCurrentAniState(bool bCallEnd);  // false for the dead; the last state stays
  ActorAniStateBase* GetCurAniState() const { return stackAniState.empty() ? nullptr : stackAniState.back().get(); }
  eActorAnimationState GetCurAniStateEnum() const;
  void DoAnimationLocomotion(bool bLocomotion);
  void DoAnimationLocomotionSpeed(IFloat fSpeed);
  bool DoCeremonyAnimationState(bool bIsWin);

  AnimationController* GetAnimation() const { return m_animation.get(); }
  ActorAniStateGlobalProperty* GetAniProperty() const { return aniProperty.get(); }
  const BlendMixingData* GetBlendMixingData(std::string_view strClip) const;  // none where it can't be laid over others

 protected:
  // A new state for each call; none for what this actor can't do.
  virtual std::unique_ptr<ActorAniStateBase> GetAniStateBase(eActorAnimationState eState);
  // For subclasses: the properties that all states share, made when they are missing.
  template <class Property>
  void PrepareAniProperty() {
    if (!aniProperty) aniProperty = std::make_unique<Property>();
    aniProperty->_kParentActor = this;
    aniProperty->_kAni = m_animation.get();
  }

  eTeam m_eTeam = eTeam::Player;
  IVector3 m_vPosition;
  IFloat m_fRotationY, m_fRotationZ;  // degrees
  engine::Ref<AnimationController> m_animation;
  DelphiRandom m_kRandom{127};
  std::unique_ptr<ActorAniStateGlobalProperty> aniProperty;

 private:
  void SetBlendMixing();
  void Remove(std::size_t iState);

  std::vector<BlendMixingData> m_listAnimationBlendMixingData;
  bool m_bSetBlendMixingData = false;
  std::vector<std::unique_ptr<ActorAniStateBase>> stackAniState;
  std::vector<std::unique_ptr<ActorAniStateBase>> m_listGoneState;  // until the next frame: one may be running
};

}  // namespace client
