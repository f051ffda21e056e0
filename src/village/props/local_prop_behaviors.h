#pragma once

#include <string>

#include "engine/scene/scene_event.h"
#include "village/actors/mmo_local_prop.h"

namespace engine {
class ClipPlayer;
}

namespace client {

// The pose in which one uses the prop, also after each action there.
class MMOLocalPropBehavior_ChangeActorAniState : public MMOLocalPropBehavior {
 public:
  static void describe(engine::Description& d);
  void OnActorAttach(MMOActorPlayer& kActor, engine::SceneObject& kPlayPos, bool bFirstActor) override;
  void OnActorEndAction(MMOActorPlayer& kActor) override;

 private:
  eMMOActorAnimationState aniState = MMO_ACTOR_ANISTATE_NONE;
};

// Throws whoever takes a seat to where that looks.
class MMOLocalPropBehavior_DoForce : public MMOLocalPropBehavior {
 public:
  static void describe(engine::Description& d);
  void OnActorAttach(MMOActorPlayer& kActor, engine::SceneObject& kPlayPos, bool bFirstActor) override;

 private:
  float pitch = 0, power = 0, dragPower = 0;
  bool useGravity = false;
};

// A mark for content: shoes don't lift who sits here.
class MMOLocalPropBehavior_IgnoreActorRootOffset : public MMOLocalPropBehavior {};

// Keeps avatars on seats that move.
class MMOLocalPropBehavior_PlaceActor : public MMOLocalPropBehavior {
 public:
  static void describe(engine::Description& d);
  void onLate() override;

 private:
  bool applyRotation = false;
  float rotationSpeed = 0;  // shares of the rest a second; 0: at once
};

// The prop's own movement from the first rider to the last.
class MMOLocalPropBehavior_PlayAnimation : public MMOLocalPropBehavior {
 public:
  static void describe(engine::Description& d);
  void OnActorAttach(MMOActorPlayer& kActor, engine::SceneObject& kPlayPos, bool bFirstActor) override;
  void OnActorDetach(MMOActorPlayer& kActor, bool bLastActor) override;

 private:
  engine::Ref<engine::ClipPlayer> animation;
  float fadeLength = 0.5f;
  std::string idleClip = "Idle", playClip = "Play", endClip = "End";
};

// Gets up speed with the first rider and runs out after the last.
class MMOLocalPropBehavior_Rotate : public MMOLocalPropBehavior {
 public:
  enum class State { None, Playing, Stopping };

  static void describe(engine::Description& d);
  void OnActorAttach(MMOActorPlayer& kActor, engine::SceneObject& kPlayPos, bool bFirstActor) override;
  void OnActorDetach(MMOActorPlayer& kActor, bool bLastActor) override;
  void onCreate() override;
  void onFrame() override;

 private:
  engine::Ref<engine::SceneObject> target;
  float maxSpeed = 100;  // degrees a second
  float accel = 10;
  float m_fSpeed = 0;
  State m_eState = State::None;
};

// Turns the avatars on their seats.
class MMOLocalPropBehavior_RotateActor : public MMOLocalPropBehavior {
 public:
  static void describe(engine::Description& d);
  void OnActorAttach(MMOActorPlayer& kActor, engine::SceneObject& kPlayPos, bool bFirstActor) override;
  void OnActorDetach(MMOActorPlayer& kActor, bool bLastActor) override;
  void OnActorStartAction(MMOActorPlayer& kActor) override;
  void onLate() override;

 private:
  engine::Vec3 speed{0};  // degrees a second
  bool pauseWhileActorPlayingAction = false;
};

// Tells the scene of the first rider and the last.
class MMOLocalPropBehavior_TriggerEvent : public MMOLocalPropBehavior {
 public:
  static void describe(engine::Description& d);
  void OnActorAttach(MMOActorPlayer& kActor, engine::SceneObject& kPlayPos, bool bFirstActor) override;
  void OnActorDetach(MMOActorPlayer& kActor, bool bLastActor) override;

 private:
  engine::SceneEvent onPlay, onStop;
};

}  // namespace client
