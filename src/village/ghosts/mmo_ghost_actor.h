#pragma once

#include <deque>
#include <memory>
#include <string_view>
#include <vector>

#include "engine/scene/scene_object.h"
#include "village/common/figure_sounds.h"
#include "village/ghosts/mmo_ghost_action.h"

namespace engine {
class Animator;
class Renderer;
}  // namespace engine

namespace client {

// A ghost that comes at night and does what its list says, step by step. Only this device knows of it.
class MMOGhostActor : public engine::Component {
 public:
  static void describe(engine::Description& d);

  void InitializeAction(const std::vector<MMOGhostActionData>& listData);
  void StartFirstAction();

  void SetAlpha(float fAlpha);
  float GetAlpha() const { return m_fAlpha; }
  engine::Vec3 GetPosition() const { return object().localPosition(); }
  void SetPosition(const engine::Vec3& vPos) { object().setLocalPosition(vPos); }
  void SetDirection(const engine::Vec3& vDir);
  engine::Vec3 GetCenterPosition() const { return object().position() + center; }
  void PlayAnimation(std::string_view strName, bool bImmediate, float fSpeed);
  void Play3DAudio(std::string_view strSFX, int iChannel, bool bPlayReturn);

  void SetFlag(std::int32_t iFlagID, std::int32_t iValue);
  void AddFlag(std::int32_t iFlagID, std::int32_t iValue);
  bool CheckFlag(std::int32_t iFlagID, std::int32_t iValue, MMOGhostBlackboard::eFlagOperator eOperator) const;

  // The player is near (0: at any distance), and each sees the other. Looked at now and then only.
  bool EncounterPlayer(float fCheckDistance);
  bool CheckActive() const;  // whether now is its time; chance decides anew each time

  void onCreate() override;
  void onEnable() override;
  void onDisable() override { OnGhostDisable(); }
  void onFrame() override;
  void onDestroy() override;

  float speed = 2;          // units a second
  float rotateSpeed = 360;  // degrees a second

 protected:
  virtual void OnGhostAwake() {}
  virtual void OnGhostEnable() {}
  virtual void OnGhostDisable() {}
  virtual void OnGhostActionEnd() { object().setActive(false); }

  engine::Vec3 center{0, 0.5f, 0};
  float defaultAlpha = 0.8f;

 private:
  bool SeesPlayer(const engine::Vec3& vPlayer, float fCheckDistance) const;
  void OnDayChanged();
  void OnFlagChanged();

  engine::Ref<MMOGhostBlackboard> blackboard;
  std::int32_t audioSourceCount = 0;
  float activeChance = 1;
  std::int32_t activeFlagID = 0;
  std::int32_t activeFlagValue = 0;
  MMOGhostBlackboard::eFlagOperator activeFlagOperator = MMOGhostBlackboard::eFlagOperator::Disabled;
  std::vector<MMOGhostActionData> actionData;

  engine::Ref<engine::Animator> m_kAnimator;
  engine::Ref<engine::Renderer> m_kRenderer;
  std::deque<std::unique_ptr<MMOGhostAction>> m_listAction;  // the first one runs
  float m_fAlpha = 1;
  bool m_bOnceEnabled = false;
  engine::Vec3 m_vOriginalPosition{0};
  engine::Quat m_vOriginalRotation = engine::kNoRotation;
  double m_fLastPlayerEncounterCheckTime = 0;
  bool m_bLastPlayerEncountered = false;
  FigureSounds m_kSounds;
  int m_iDayChange = 0, m_iFlagChange = 0;
};

}  // namespace client
