#pragma once

#include <bitset>
#include <cstdint>
#include <optional>
#include <vector>

#include "engine/physics/physics.h"
#include "foundation/singleton.h"
#include "foundation/time_helper.h"
#include "options/stored_options.h"
#include "village/common/actor_values.h"

namespace engine {
class Camera;
class Collider;
class Panel;
}  // namespace engine

namespace client {

class MMOActorPlayer;
class MMOLocalProp;
class MMOPropButton;
class TargetAttachCamera;

// Why the player can't steer for a while.
enum class eControlLock : std::uint8_t { Passage, Freeze, Fishing, PetMeal, Shop, Count };

// A name plate of the world that takes taps: a component beside its collider.
class TapPlate {
 public:
  virtual bool IsThere() const = 0;  // else taps go on to what stands behind
  virtual bool OnButtonNPCName() = 0;

 protected:
  ~TapPlate() = default;
};

// A thing of the place that isn't drawn whole while it stands before the avatar.
class Fading {
 public:
  virtual bool IsFaded() const = 0;

 protected:
  ~Fading() = default;
};

// Turns touches, stick and buttons into wishes of the player's avatar. While there is a connection the server is asked,
// and its echo moves the avatar on every client.
class MMOActorController : public SingletonMono<MMOActorController> {
 public:
  static constexpr int kLateOrder = 100;  // the camera follows when all have moved
  // Taps move the avatar, else the stick.
  inline static bool& ms_bTouchMoveMode = StoredOptions::ms_bTouchMoveMode;
  inline static engine::Ref<MMOActorPlayer> ms_kTargetPlayer;
  inline static engine::Ref<TargetAttachCamera> ms_kCamera;  // enters itself
  static void describe(engine::Description& d);

  static void SetPlayer(MMOActorPlayer* kPlayer);

  void TargetPos(const engine::Vec3& vPos, bool bRun, bool bCheckNav);
  void TargetPropButton(MMOPropButton* kButton);
  void ClickLocalProp(MMOLocalProp& kProp, std::uint8_t byPlayPos);
  bool LocalPropForActionButton(bool bClick);  // one below the avatar
  void MoveStop();
  void MoveDir_UseTargetPos(float fAngle, bool bRun);  // degrees from where the camera looks
  void Jump(engine::Vec3 vDir = engine::Vec3(0));
  void JustAction(eMMOActorAction eAction, std::int32_t iParam);
  void GetOffLocalProp();

  // Each kind of lock is lifted by itself. All of them end with the scene.
  static void SetLock(eControlLock eLock, bool bLocked);
  static void SetEnable(bool bEnable) { SetLock(eControlLock::Passage, !bEnable); }  // off while he leaves the stage
  bool GetEnable() const;                                                            // touches of the world count
  bool IsStickEnabled() const { return m_kLocks.none(); }
  void SetFreezing(bool bFreezing);
  void NameUIPanelAlpha(float fAlpha);

  void onStart() override;
  void onFrame() override;
  void onLate() override;
  void Terminate() override;

 private:
  using Hit = std::optional<engine::RayHit>;

  // --- touches ---
  bool GetTouchPos(engine::Vec2& vPos, bool& bOnStick);
  engine::Camera* GetCamera() const;
  Hit RayHitAt(std::uint32_t iLayers) const;  // below the last touch
  std::vector<engine::RayHit> GetHitsInView(std::uint32_t iLayers) const;
  Hit GetActorHit() const;
  Hit FindTapped() const;
  void OnInputPress();
  void OnInputRelease();
  void HoldProcess();
  static bool IsOwnPet(const engine::SceneObject& kObject);
  void TapThing();
  bool ReleaseOnActor(const engine::RayHit& kHit);
  engine::Routine OpenProfile(std::int64_t lIdx, std::string strName);

  // --- wishes ---
  bool IsReadyToMove() const;
  void MeasureEcho();
  float GetSteerDistance(bool bRun) const;
  std::optional<engine::Vec3> GetPlaceAhead(float fDistance) const;  // none where no straight way leads there
  void TargetPosJustJump(const engine::Vec3& vPos);
  engine::Vec3 BeginTarget(const engine::Vec3& vPos);  // answers the level direction to it
  bool DoubleTapJump(const engine::Vec3& vDir);
  void RequestMove(const engine::Vec3& vPos, bool bRun);
  void RequestAction(eMMOActorAction eAction, std::int32_t iParam, const engine::Vec3& vDir);
  bool GetOffForMove();  // false: the avatar leaves its seat in its own way, and does nothing else
  void DymamicPropPush(bool bShoot, engine::Vec3 vDir);
  engine::Vec3 OnNavMesh(const engine::Vec3& vPos, float fRadius) const;  // the place itself where there is none near
  void ShowTarget(const engine::Vec3& vPos);
  void ShowStick();

  engine::Ref<engine::SceneObject> templateTargetPosFX, m_kTargetPosFX;
  engine::Ref<engine::Panel> m_kNameUIPanel;
  std::optional<TimeHelper> m_kGetOffTimer;  // since the last wish to get off
  std::optional<TimeHelper> m_kJumpTimer;    // since the last press, from the first tap on
  TimeHelper m_kRunDelayTimer{true}, m_kRunCheckTimer{true}, m_kPressingTimer{true}, m_kFreezingTimer{true};
  bool m_bOldTouch = false;
  engine::Vec2 m_vecLastScreenPos{0};
  bool m_bOnStick = false;                 // the last touch was
  bool m_bPinched = false;                 // until all fingers have left the screen
  engine::Ref<engine::Collider> m_kThing;  // that the finger came down on, as long as it may be a tap
  engine::Vec3 m_vThingPos{0};             // where it did
  float m_fJumpPower = 0;                  // of the last double tap
  float m_fLastPressingTime = -1;
  std::bitset<static_cast<std::size_t>(eControlLock::Count)> m_kLocks;
  std::optional<bool> m_bStickShown;
  engine::Vec3 m_vKeepDir{0};
  TimeHelper m_kEchoTimer{true};  // since the stick's last wish
  bool m_bAwaitsEcho = false;
  float m_fEchoTime = 0;  // that the last ones took
};

}  // namespace client
