#pragma once

#include <cstdint>
#include <vector>

#include "engine/scene/component.h"
#include "engine/scene/scene_event.h"
#include "village/common/actor_values.h"

namespace client {

class MMOActorPlayer;
class MMOLocalProp;
class SoundObject;

enum class eGetOffType : std::int32_t { Default, Jump, Swing, Pole };
inline constexpr std::array kGetOffTypes{"Default", "Jump", "Swing", "Pole"};
inline const auto& enumNames(eGetOffType) { return kGetOffTypes; }

// What a prop does with who uses it. It begins with the first who does.
class MMOLocalPropBehavior : public engine::Component {
 public:
  virtual void OnActorAttach(MMOActorPlayer& /*kActor*/, engine::SceneObject& /*kPlayPos*/, bool /*bFirstActor*/) {}
  virtual void OnActorDetach(MMOActorPlayer& /*kActor*/, bool /*bLastActor*/) {}
  virtual void OnActorStartAction(MMOActorPlayer& /*kActor*/) {}
  virtual void OnActorEndAction(MMOActorPlayer& /*kActor*/) {}

  void onCreate() override;

 protected:
  engine::Ref<MMOLocalProp> m_kProp;
};

// A swing, a bench, a pole: something with places for avatars.
class MMOLocalProp : public engine::Component {
 public:
  struct Seat {
    engine::Ref<MMOActorPlayer> kActor;
    engine::Ref<engine::SceneObject> transPlayPos;
  };

  static void describe(engine::Description& d);

  void AttachPlayer(MMOActorPlayer& kActor, engine::SceneObject& kPlayPos);
  void DetachPlayer(MMOActorPlayer& kActor, bool bJump = true);
  void OnActorStartAction(MMOActorPlayer& kActor);
  void OnActorEndAction(MMOActorPlayer& kActor);
  void OnSelect() { onSelect.invoke(*this); }

  int GetPlayPosCount() const { return static_cast<int>(playPos.size()); }
  engine::SceneObject* GetPlayPos(int iIndex) const;  // none outside the list
  // -1 without places; of equal ones the first. For an actor those that nobody else has; pets make room for people.
  int GetNearPlayPos(const engine::Vec3& vPos, const MMOActorPlayer* kActor = nullptr) const;
  // The chosen one, or the nearest free one to it; -1: there is none. A pet may share its owner's.
  int GetFreePlayPos(int iChosen, const MMOActorPlayer& kActor) const;
  const std::vector<Seat>& GetActors() const { return m_listActor; }  // in the order in which they came
  engine::SceneObject* GetSeatOf(const MMOActorPlayer& kActor) const;
  int GetPlayPosOf(const MMOActorPlayer& kActor) const;  // -1: it has none

  enum eSound { kGetOn, kTurning };  // the order of its object's sounds
  void PlaySound(eSound eKind, bool bLoop);
  void StopSound();

  void onCreate() override;

  std::int32_t Idx = 80000001;  // under which the server knows it
  std::int32_t group = -1;      // those of one group can stand in for each other
  bool usePlayPosRotation = false;
  eGetOffType getOffType = eGetOffType::Default;
  float getOffPower = 0;
  eMMOActorAnimationState getOffAnimation = MMO_ACTOR_ANISTATE_NONE;
  bool canGetOffWithJump = false;
  float petGetOffDistance = 2;

 private:
  bool IsTaken(const engine::SceneObject& transSeat, const MMOActorPlayer& kActor) const;
  void ClearOfPets(const engine::SceneObject& transSeat) const;
  void JumpOff(MMOActorPlayer& kActor, const engine::SceneObject& transSeat) const;
  engine::Routine ExcuteOnActorAttach();

  std::vector<engine::Ref<engine::SceneObject>> playPos;
  float m_fExcuteDelay = 0;
  engine::SceneEvent m_funcOnActorAttach;  // for the player's own avatar alone
  engine::RoutineHandle m_processExcuteOnActorAttach;
  engine::SceneEvent onSelect, onAttach, onDetach;
  std::vector<Seat> m_listActor;
  std::vector<engine::Ref<MMOLocalPropBehavior>> m_arrBehavior;
  engine::Ref<SoundObject> m_kSoundObj;
};

}  // namespace client
