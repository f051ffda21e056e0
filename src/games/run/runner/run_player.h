#pragma once

#include <array>
#include <cstdint>
#include <memory>
#include <vector>

#include "engine/core/callbacks.h"
#include "engine/core/math.h"
#include "games/run/actor/run_field.h"
#include "games/run/actor/runner_base.h"
#include "games/run/data/run_event_handler.h"
#include "games/run/data/run_global_data.h"
#include "games/run/data/run_sound_rows.h"
#include "games/run/data/run_user_data.h"
#include "games/run/track/run_spawner.h"
#include "lockstep/actor/actor_motion.h"
#include "lockstep/player_base.h"
#include "lockstep/process_slot.h"

namespace engine {
class ClipPlayer;
}

namespace client {

class RunEffect;
class RunHero;
class RunSkill;
class StateHash;
struct RunAutoPlayData;

// A way of moving, and how often it is asked for.
struct RunLocomotionInfo {
  eActorAnimationDefine m_eAnimation;
  IFloat m_fSpeed, m_fFadeLength;
  std::int32_t m_iFlag = 0;
};

// Who deals with a runner's death, in the order in which they are asked.
enum class eRunPlayerDeathHandlerPriority : std::int32_t {
  None,
  Skill_Escape,
  Skill_Revive,
  ReadyItem_Revive,
  Popup_GameOver,
  Popup_GameResult
};

// A runner. He runs by himself, each on a track of his own; his player makes him jump, slide and use his skill. All
// that decides how he fares is the same on every device.
class RunPlayer : public RunnerBase, public PlayerBase {
 public:
  static constexpr std::int32_t JUMP_STEP_BLOCK = 1001;   // thrown up by a block
  static constexpr std::int32_t JUMP_STEP_ESCAPE = 1002;  // thrown up out of a gap

  enum class ePlayerState : std::int32_t { None, Spawn, Ready, Active, Dead, Despawn, Revive, Escape };

  struct Start {
    IVector3 vPosition;
    std::int32_t iStageID = 1;
    bool bSinglePlay = true;
    std::int32_t iDifficulty = 0;  // from 0
    IFloat fScoreDifficultyFactor = IFloat::iOne, fScoreCycleFactor = IFloat::Zero;
    IFloat fInitialDistanceForDamage = IFloat::Zero;
  };
  struct Gauge {
    IFloat fCharge, fPrevious, fFull;
    std::int32_t iOverlapCount, iUIIndex;
  };
  using HPEvent = engine::CallbackList<IFloat, IFloat, IFloat>;  // now, before, at most

  RunPlayer();
  ~RunPlayer() override;

  HPEvent onHPChanged;
  HPEvent onDamaged;
  engine::CallbackList<const Gauge&> onSPChanged;
  engine::CallbackList<const IVector3&, IFloat> onMoved;  // with his height
  engine::CallbackList<std::int32_t> onScoreChanged, onLifeChanged, onStageChanged;
  engine::CallbackList<std::int32_t, float> onBonusFlagUpdated;  // a letter, and how full it is
  engine::CallbackList<RunPlayer&> onDead, onRevived;

  RunEventHandler MoveHandler;  // a handler that takes the event replaces his normal movement
  RunEventHandler DieHandler;

  // --- the match: run_player.cpp ---
  bool InitPlayer(const RunUserData& kUser, const Start& kStart);  // false: there is no such hero
  void SetParty(std::vector<RunPlayer*> arrParty) { m_arrParty = std::move(arrParty); }
  const std::vector<RunPlayer*>& GetParty() const { return m_arrParty; }  // all who run
  void Simulate();
  void TransformRender();
  void AddState(StateHash& kHash) const;
  RunGameResult GetGameResult() const;
  std::int32_t GetPlayerID() const { return m_iPlayerID; }
  std::int32_t GetStageID() const { return m_kSpawner.GetStageID(); }
  bool GoToNextStage() { return m_kSpawner.GoToNextStage(); }
  const RunDifficultyData& GetDifficultyData() const { return *m_kDifficultyData; }
  const RunGlobalData& GetGlobalData() const { return *m_kGlobalData; }

  // --- his state ---
  ePlayerState GetState() const { return m_eState; }
  void ChangeState(ePlayerState eState, bool bForce = false);
  void OnSpawn();
  bool UpdateActive();  // false: he dies
  bool IsReady() const override { return m_eState == ePlayerState::Ready; }
  bool IsDead() const { return m_eState >= ePlayerState::Dead; }

  // --- his player ---
  void SetPlayerID(int iPlayerID) override { m_iPlayerID = iPlayerID; }
  void Action_AButton() override;
  void Action_AButtonRelease() override { m_bIsJumpPressing = false; }
  void Action_BButton() override;
  void Action_BButtonRelease() override { m_bIsSlidePressing = false; }
  void Action_CButton() override { StartHeroSkill(0, false); }
  bool IsJumpButtonPressing() const { return m_bIsJumpPressing; }
  bool IsSlideButtonPressing() const { return m_bIsSlidePressing; }
  void SetAutoPlay(bool bAutoPlay) { m_bAutoPlay = bAutoPlay; }  // by the stage's script
  bool IsAutoPlay() const { return m_bAutoPlay; }

  // --- health ---
  IFloat GetHP() const { return m_fHP; }
  IFloat GetMaxHP() const { return m_fMaxHP; }
  void SetHP(IFloat fHP);
  void DecreaseHP(IFloat fHP) { SetHP(m_fHP - fHP); }
  void IncreaseHP(IFloat fHP) { SetHP(m_fHP + fHP); }
  void LoseHP(IFloat fHP);  // to be seen as damage
  IFloat GetRecoverHPMultiplier() const { return m_fRecoverHPMultiplier; }
  void IgnoreTimeDamage(bool bIgnore) { m_iIgnoreTimeDamage += bIgnore ? 1 : -1; }
  void SetDamageMultiplier(IFloat fFactor) { m_fDamageMultiplier *= fFactor; }

  // --- his look ---
  RunHero* GetActor() const { return m_kActor.get(); }
  void SetActiveActor(bool bHero);  // else the one that he turns into
  void SetAlpha(float fAlpha);
  void SetAmbientColor(const engine::Color& kColor);
  void SetTopmost(bool bTopmost);                           // counted: each true needs a false later
  static constexpr IFloat kRotationY = IFloat::RightAngle;  // along the track

  // --- movement: run_player_movement.cpp ---
  bool UpdatePosition(bool bCheckFloor, bool bCheckWall, bool bMoveForward);  // false: he has fallen too deep
  void UpdateSlidingAndScale();
  bool DoJumpByInput();
  void DoJumpByBlock();
  void DoJumpEscape(bool bRevival);
  void DoJump(std::int32_t iStep, IFloat fVelocity, bool bPlayAnimation);
  void DoFall() { DoJump(0, IFloat::Zero, true); }
  IFloat GetVelocityX() const override;
  IFloat GetVelocity() const { return m_fVelocityY; }
  void SetPositionY(IFloat fPositionY) { m_vPosition.Y = fPositionY; }
  void SetMoveSpeed(IFloat fFactor, bool bResetVelocity);
  void SetSpeedScale(IFloat fFactor) { m_fSpeedScale *= fFactor; }
  void SetHeight(IFloat fFactor) { m_fHeight *= fFactor; }
  void EnableGravity(bool bEnable) { m_bEnableGravity = bEnable; }
  IFloat GetHeight() const { return m_fHeight * GetBodyScale(); }
  std::int32_t GetJumpStep() const { return m_iJumpStep; }
  std::int32_t GetMaxJumpStep() const { return m_kHeroData->maxJumpStep; }
  bool IsJumping() const { return m_iJumpStep > 0; }
  bool IsFalling() const { return m_bIsFalling; }  // in the air

  // --- what he meets: run_player_collisions.cpp ---
  bool CheckObstacleCollision();  // false: it was his last one
  void CheckItemCollision();
  IFloat CalculateObstacleDamage() const;

  // --- score and bonus time: run_player_score.cpp ---
  std::int32_t GetScore() const { return m_iScore; }
  std::int32_t CalculateScore(std::int32_t iBaseScore) const;
  void AddScore(std::int32_t iScore);
  bool SetBonusFlag(std::int32_t iLetter, bool bAutoStartBonusTime);
  bool StartBonusTime();
  bool EndBonusTime();
  bool IsBonusTime() const { return m_bIsBonusTime; }

  // --- skills and their effects: run_player_skills.cpp ---
  bool StartCommonSkill(eRunCommonSkillID eID);  // one that runs begins anew
  bool StopCommonSkill(eRunCommonSkillID eID);
  void ReplaceCommonSkill(eRunCommonSkillID eSource, eRunCommonSkillID eTarget);
  void SetInvalid();  // nothing hurts him for a moment, if he lives
  void SetPreventFall() { StartCommonSkill(eRunCommonSkillID::PreventFall); }
  bool StartHeroSkill(std::int32_t iIndex, bool bReset);
  void ChargeSkill(eRunSkillChargeMethod eMethod, IFloat fValue);
  bool ChargeHeroSkill(std::int32_t iIndex, IFloat fValue);
  void EndAllSkill(bool bKeepRevivalSkill);
  bool HasManualSkill() const { return m_bHasManualSkill; }

  void OnEffectStart(RunEffect& kEffect, eRunEffectType eType);
  void OnEffectStop(RunEffect& kEffect, eRunEffectType eType);
  void UpdateEffect();
  bool HasEffect(eRunEffectType eType) const { return !Effects(eType).empty(); }
  bool IsSliding() const { return HasEffect(eRunEffectType::Slide); }
  bool IsFlying() const { return HasEffect(eRunEffectType::Fly); }
  bool IsDashing() const { return HasEffect(eRunEffectType::Dash) || HasEffect(eRunEffectType::ShortDash); }
  bool IsGiant() const { return HasEffect(eRunEffectType::Giant); }
  bool IsMagnet() const { return HasEffect(eRunEffectType::Magnet); }
  bool IsInvalid() const { return HasEffect(eRunEffectType::Invalid); }
  bool IsTransforming() const { return HasEffect(eRunEffectType::Transform); }
  bool CanBreakObstacle() const { return IsDashing() || IsTransforming() || IsFlying() || IsGiant(); }
  bool CanShortDash() const { return true; }

  void SetLocomotion(eRunLocomotionType eType, bool bSet);  // counted: each true needs a false later
  const RunLocomotionInfo& GetLocomotion() const { return *m_kCurrentLocomotion; }

  // --- death and what comes after: run_player_death.cpp ---
  void OnDead();
  bool UpdateDead();                   // false: he lies, or has fallen too deep
  bool UpdateEscape();                 // false: he is up
  void Revive(IFloat fRecoverAmount);  // with that share of his health
  IFloat GetRevivalHP() const { return m_fRevivalHP; }
  void UseReadyItem(eRunReadyItemIndex eItem, bool bSuccess);
  void Continue();  // he has paid for it
  std::int32_t GetLife() const { return m_iLife; }
  bool IsKilledByObstacle() const { return m_bIsKilledByObstacle; }

  static void describe(engine::Description&) {}
  void onCreate() override;

 private:
  using EffectList = std::vector<RunEffect*>;
  using Corners = std::array<IVector2, 4>;
  static constexpr std::size_t kCommonSkills = static_cast<std::size_t>(eRunCommonSkillID::Count);

  bool Dies(eRunSFXIndex eVoice, bool bByObstacle);
  void PlaySFX(eRunSFXIndex eIndex) const;
  void Say(eRunSFXIndex eFirst, std::int32_t iStep = 1) const;  // in his own voice
  void SetUpBody(const Start& kStart);
  void SetUpModels();
  bool UpdateStatus();
  void UpdateAutoPlay();

  void MoveForward(IFloat fTick, bool bMoveForward);
  bool StopAtWall();
  bool MoveInAir(IVector2 vBefore, IFloat fTick, bool bCheckFloor, bool bStopped);
  void Land(const RunBlock& kFloor);
  void FollowFloor(bool bStopped);
  RunBlock* FindFloor(IVector2 vFrom, IVector2 vTo, eRunCollisionLayerMask eLayerMask) const;
  void JumpFrom(RunBlock& kBlock);
  IFloat GetJumpVelocity() const;
  IFloat GetBodyScale() const;
  IFloat GetHalfWidth() const { return m_fHalfWidth * GetBodyScale(); }
  IFloat GetVisibleHeight() const { return m_kGlobalData->VISIBLE_HEIGHT * GetBodyScale(); }
  IVector2 GetObstacleCollisionCheckOffset() const;
  Corners GetCollisionPoints(bool bCheckWall) const;

  void Break(RunBlock& kBlock, IVector2 vPlace);
  void Take(RunBlock& kItem);
  void UseItem(eRunItemType eItem);

  IFloat GetScoreMultiplier() const;
  void UpdateBonusTime();

  void InitializeSkill(std::int32_t iUpgradeLevel);
  IFloat GetCommonSkillDuration(const RunCommonSkillData& kData) const;
  RunSkill* GetCommonSkill(eRunCommonSkillID eID) const;
  void UpdateSkill();
  template <class Visit>
  void EachSkill(Visit visit) const {
    for (const auto& skill : m_arrHeroSkill) visit(*skill);
    for (const auto& skill : m_arrCommonSkill) {
      if (skill) visit(*skill);
    }
  }
  const EffectList& Effects(eRunEffectType eType) const { return m_arrEffects[static_cast<std::size_t>(eType)]; }

  bool TryUseRevivalItem();

  const RunGlobalData* m_kGlobalData = nullptr;
  const RunHeroData* m_kHeroData = nullptr;
  const RunDifficultyData* m_kDifficultyData = nullptr;
  std::int32_t m_iPlayerID = -1;
  std::int32_t m_iDifficulty = 0;
  std::vector<RunPlayer*> m_arrParty;
  RunSpawner m_kSpawner;
  ePlayerState m_eState = ePlayerState::None;
  ProcessSlot m_kActorState;
  bool m_bIsJumpPressing = false, m_bIsSlidePressing = false;

  IFloat m_fHP, m_fMaxHP, m_fRevivalHP, m_fRecoverHPMultiplier, m_fDamageMultiplier, m_fDamagePerSecond;
  IFloat m_fDistanceForDamage;  // the farther, the more everything hurts
  std::int32_t m_iIgnoreTimeDamage = 0;

  IFloat m_fMoveSpeed, m_fSpeedScale, m_fGravity;
  IFloat m_fVelocityX, m_fVelocityY;
  IFloat m_fHeight, m_fHalfWidth;
  bool m_bEnableGravity = true, m_bIsFalling = false;
  std::int32_t m_iJumpStep = 0;
  std::int32_t m_iJumpVoiceIndex = 0;

  engine::Ref<RunHero> m_kActor, m_kHeroActor, m_kTransformActor;
  engine::Ref<engine::ClipPlayer> m_kLocalAnimation;  // of his size
  std::int32_t m_iTopmost = 0;
  float m_fAlpha = 1;
  engine::Color m_kAmbientColor{0, 0, 0, 1};

  std::int32_t m_iScore = 0;
  IFloat m_fScoreDifficultyFactor, m_fScoreCycleFactor;
  std::array<bool, 9> m_arrBonusFlags{};  // the letters that he has
  bool m_bIsBonusTime = false;
  IFloat m_fElapsedBonusTime, m_fBonusDuration;

  std::vector<std::unique_ptr<RunSkill>> m_arrHeroSkill;
  std::array<std::unique_ptr<RunSkill>, kCommonSkills> m_arrCommonSkill;
  std::array<eRunCommonSkillID, kCommonSkills> m_arrReplacedCommonSkillID{};  // the skill that is used in its place
  std::array<EffectList, static_cast<std::size_t>(eRunEffectType::Count)> m_arrEffects;
  std::array<RunLocomotionInfo, static_cast<std::size_t>(eRunLocomotionType::Count)> m_arrLocomotion;
  const RunLocomotionInfo* m_kCurrentLocomotion;
  IFloat m_fItemEffectDurationAddition;
  bool m_bHasManualSkill = false;

  std::int32_t m_iLife = 0;  // revivals that he has brought along
  bool m_bHasStartDash = false;
  bool m_bIsKilledByObstacle = false;
  std::int32_t m_iRevivalRequest = 0;  // the server may answer one twice

  RunField::Blocks m_listFound;
  bool m_bAutoPlay = false;
  const RunAutoPlayData* m_kAutoPlayData = nullptr;
  std::int32_t m_iAutoPlayStageID = 0;
  std::size_t m_uAutoPlayActionIndex = 0;

  RunGameResult m_kTotals;
};

}  // namespace client
