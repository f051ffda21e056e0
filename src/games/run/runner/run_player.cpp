/*
 * Builds a runner from the game's tables and his player's upgrades, then carries him through the
 * match. InitPlayer comes first, since the rest reads the rows it looks up. Simulate steps the
 * spawner and then the state held in m_kActorState; UpdateActive is one frame of a living runner
 * and returns false when he dies. Buttons, or the script in UpdateAutoPlay, steer him. Health
 * changes pass through SetHP, which clamps them and tells the listeners, while the methods for his
 * look keep their values here, so that either of his two models can take them over.
 */
#include "games/run/runner/run_player.h"

#include <utility>

#include "engine/animation/clip_player.h"
#include "engine/scene/scene_object.h"
#include "foundation/object_pooling_manager.h"
#include "games/run/actor/run_sounds.h"
#include "games/run/data/run_data_manager.h"
#include "games/run/runner/run_effect.h"
#include "games/run/runner/run_hero.h"
#include "games/run/runner/run_player_states.h"
#include "games/run/runner/run_skill.h"
#include "games/run/track/run_camera.h"
#include "lockstep/play/input_control.h"
#include "lockstep/play/lockstep_manager.h"
#include "lockstep/state_hash.h"

namespace client {

// The first way of moving starts with a count of 1, as if already asked for, and is the current
// one. m_kCurrentLocomotion points into this runner's own array.
RunPlayer::RunPlayer()
    : m_arrLocomotion{{{eActorAnimationDefine::ACTOR_ANI_RUN, IFloat::iOne, IFloat::Zero2, 1},
                       {eActorAnimationDefine::ACTOR_ANI_RUN, IFloat::iTwo, IFloat::Zero2},
                       {eActorAnimationDefine::ACTOR_ANI_SLIDE, IFloat::iOne, IFloat::ZeroDot1},
                       {eActorAnimationDefine::ACTOR_ANI_FLY, IFloat::iOne, IFloat::Zero2}}},
      m_kCurrentLocomotion(&m_arrLocomotion[0]) {}

// Defined here because the header only declares RunSkill, and unique_ptr needs the whole type to
// delete it.
RunPlayer::~RunPlayer() = default;

void RunPlayer::onCreate() { m_kLocalAnimation = object().get<engine::ClipPlayer>(); }

// --- into the match ---

bool RunPlayer::InitPlayer(const RunUserData& kUser, const Start& kStart) {
  RunDataManager& tables = RunDataManager::Instance();
  m_kHeroData = tables.GetHeroData(kUser.GetHero());
  m_kGlobalData = tables.GetGlobalData();
  // On false the difficulty row and the body are still unset, so the runner must not be simulated.
  if (m_kHeroData == nullptr || m_kGlobalData == nullptr) return false;
  m_iDifficulty = kStart.iDifficulty;
  m_kDifficultyData = &m_kGlobalData->DIFFICULTY_DATA.at(static_cast<std::size_t>(kStart.iDifficulty));
  m_fScoreDifficultyFactor = kStart.fScoreDifficultyFactor;
  m_fScoreCycleFactor = kStart.fScoreCycleFactor;
  m_iPlayerID = kUser.GetPlayerID();
  // Decided once: a later SetPlayerID changes the ID but not this flag.
  m_bIsMyPlayer = m_iPlayerID == LockStepManager::ms_iMyPlayerID;
  m_eHeroType = kUser.GetHero();

  using Item = eRunReadyItemIndex;
  const RunGlobalData& global = *m_kGlobalData;
  const std::int32_t health = kUser.GetParam(Item::IncreaseMaxHP), items = kUser.GetParam(Item::IncreaseItemBuff);
  m_fHP = m_fMaxHP = global.MAX_HP * m_kHeroData->maxHPMultiplier + global.READY_ITEM_INCREASE_MAX_HP * (health + 1);
  m_fRecoverHPMultiplier = m_kHeroData->recoverHPMultiplier * (1 + global.READY_ITEM_INCREASE_RECOVER_HP * (items + 1));
  m_fItemEffectDurationAddition = global.READY_ITEM_INCREASE_ITEM_DURATION * items;
  // The hero's factor scales only the base time. With a base of 10, a factor of 1.2, and two
  // levels worth 0.5 each, bonus time lasts 12 + 1 = 13.
  m_fBonusDuration = global.BONUS_DURATION * m_kHeroData->bonusDurationMultiplier +
                     global.READY_ITEM_INCREASE_BONUS_TIME * kUser.GetParam(Item::IncreaseBonusTime);
  // The body goes first: SetUpModels places the object at m_vPosition, which is set there.
  SetUpBody(kStart);
  SetUpModels();
  InitializeSkill(kUser.GetParam(Item::UpgradeSkill));

  m_iLife = kUser.GetParam(Item::Revive);
  m_bHasStartDash = kUser.GetParam(Item::StartDash) > 0;
  if (m_bIsMyPlayer && m_iLife > 0) {
    DieHandler.Add<&RunPlayer::TryUseRevivalItem>(
        *this, static_cast<std::int32_t>(eRunPlayerDeathHandlerPriority::ReadyItem_Revive), false);
  }
  m_kSpawner.Initialize(world(), m_bIsMyPlayer ? RunCamera::Instance() : nullptr, *this, kStart.bSinglePlay);
  // Set before SetStage, so that a change reported from within that call already reaches this
  // runner's own listeners.
  m_kSpawner.onStageChanged = [this](std::int32_t iStageID) { onStageChanged.run(iStageID); };
  m_kSpawner.SetStage(kStart.iStageID + kStart.iDifficulty * global.MAX_STAGE_COUNT, true);
  ChangeState(ePlayerState::Spawn);
  return true;
}

void RunPlayer::SetUpBody(const Start& kStart) {
  const RunGlobalData& global = *m_kGlobalData;
  const RunHeroData& hero = *m_kHeroData;
  m_vPosition = kStart.vPosition;
  // Whoever starts farther along is hurt more from the start: 100 from the difficulty, 50 from the
  // start and X = 30 give 180.
  m_fDistanceForDamage = m_kDifficultyData->initialDistanceForDamage + kStart.fInitialDistanceForDamage + m_vPosition.X;
  m_fDamageMultiplier = hero.hitDamageMultiplier;
  m_fDamagePerSecond = global.TIME_DAMAGE_FACTOR2 * hero.timeDamageMultiplier;
  // Velocity begins at the full move speed, so he needs no run-up. A hit later lowers m_fVelocityX
  // alone and leaves m_fMoveSpeed as it was.
  m_fMoveSpeed = m_fVelocityX = global.SPEED_DEFAULT * global.SPEED_MULTIPLIER * hero.moveSpeedMultiplier;
  m_fSpeedScale = IFloat::iOne;
  m_fGravity = global.GRAVITY_DEFAULT * global.GRAVITY_MULTIPLIER * hero.gravityMultiplier *
               m_kDifficultyData->gravityMultiplier;
  m_fHeight = global.HEIGHT_DEFAULT;
  m_fHalfWidth = global.HALF_WIDTH_DEFAULT;
}

void RunPlayer::SetUpModels() {
  if (m_kLocalAnimation) m_kLocalAnimation->play("default");
  TransformRender();
  // From the queue: the hidden one isn't free for the next runner.
  m_kHeroActor = ObjectPoolingManager::GetObjectFromQueue<RunHero>(m_kHeroData->heroResourceName);
  m_kTransformActor = ObjectPoolingManager::GetObjectFromQueue<RunHero>(m_kHeroData->transformResourceName);
  for (const auto& model : {m_kHeroActor, m_kTransformActor}) {
    if (model) model->Initialize(*this);
  }
  // Without a hero model the transformed one is shown; without either, m_kActor stays empty, which
  // is why its users check it.
  SetActiveActor(static_cast<bool>(m_kHeroActor));
  SetAlpha(1);
}

void RunPlayer::OnSpawn() {
  for (const auto& model : {m_kHeroActor, m_kTransformActor}) {
    if (model) model->OnSpawn();
  }
  SetTopmost(false);
  // InitPlayer writes health directly, without events, so the listeners get their first values
  // here. A previous value of zero makes it look like a rise from nothing.
  onHPChanged.run(m_fHP, IFloat::Zero, m_fMaxHP);
  onSPChanged.run({IFloat::Zero, IFloat::Zero, IFloat::iOne, 0, 0});
  onMoved.run(m_vPosition, GetHeight());
  RunCamera* camera = m_bIsMyPlayer ? RunCamera::Instance() : nullptr;
  if (camera) camera->SetTarget(*this);
}

// --- a game frame ---

void RunPlayer::Simulate() {
  m_kSpawner.Simulate();
  m_kActorState.Step();
  UpdateBonusTime();
  if (m_kActor) m_kActor->SetPosition(m_vPosition);
  m_kTotals.fPlayTime += RunTimer::ms_fOneFrameTick();
}

void RunPlayer::TransformRender() {
  object().setPose(m_vPosition.AsVector3(), IQuaternion::AngleAxis(kRotationY, IVector3::Up).AsQuaternion());
}

void RunPlayer::ChangeState(ePlayerState eState, bool bForce) {
  if (!bForce && eState == m_eState) return;
  // The old state is dropped while m_eState still names it; the new one is created only after
  // m_eState has changed.
  m_kActorState.Drop();
  m_eState = eState;
  m_kActorState.Start(CreateRunPlayerState(eState, *this));
}

bool RunPlayer::UpdateActive() {
  // The script acts first, so its buttons count in this same frame. The first cause of death ends
  // the frame: a runner whose health runs out neither moves nor reaches an item that might have
  // healed him.
  UpdateAutoPlay();
  UpdateSlidingAndScale();
  if (!UpdateStatus()) return Dies(eRunSFXIndex::Voice_Death_HP_Hero1, false);
  if (!UpdatePosition(true, true, true)) return Dies(eRunSFXIndex::Voice_Death_Fallen_Hero1, false);
  if (!CheckObstacleCollision()) return Dies(eRunSFXIndex::Voice_Death_Hit_Hero1, true);
  UpdateSkill();
  UpdateEffect();
  CheckItemCollision();
  m_fBlockSpeedMultiplier = GetVelocityX() / m_kGlobalData->SPEED_DEFAULT;
  m_fBlockGravityMultiplier = m_fGravity / m_kGlobalData->GRAVITY_DEFAULT * m_kDifficultyData->gravityMultiplier;
  return true;
}

bool RunPlayer::Dies(eRunSFXIndex eVoice, bool bByObstacle) {
  // Written at every death, so that an earlier hit by an obstacle doesn't linger when he falls the
  // next time.
  m_bIsKilledByObstacle = bByObstacle;
  Say(eVoice);
  return false;
}

void RunPlayer::AddState(StateHash& kHash) const {
  // Only values that are equal on every device belong here. m_bIsMyPlayer and m_fAlpha differ
  // between devices and would make equal games look different.
  kHash.Add(m_vPosition);
  for (const IFloat value : {m_fVelocityX, m_fVelocityY, m_fHP, m_fDistanceForDamage, m_fElapsedBonusTime}) {
    kHash.Add(value);
  }
  for (const std::int32_t value : {static_cast<std::int32_t>(m_eState), m_iJumpStep, m_iScore, m_iLife, GetStageID()}) {
    kHash.Add(std::int64_t{value});
  }
  EachSkill([&kHash](const RunSkill& skill) { skill.AddState(kHash); });
}

RunGameResult RunPlayer::GetGameResult() const {
  // Works on a copy, so the running totals stay untouched and it can be asked for in the middle of
  // a run.
  RunGameResult result = m_kTotals;
  result.iScore = m_iScore;
  result.iLastStage = m_kSpawner.GetLastStage();
  result.fDistance = m_vPosition.X;
  result.fMaxHP = m_fMaxHP;
  return result;
}

// --- his player ---

void RunPlayer::Action_AButton() {
  m_bIsJumpPressing = true;
  // The last button pressed wins: a jump cancels a held slide, and Action_BButton does the
  // reverse.
  m_bIsSlidePressing = false;
  if (!IsFlying()) DoJumpByInput();
}

void RunPlayer::Action_BButton() {
  m_bIsJumpPressing = false;
  m_bIsSlidePressing = true;
}

// Plays by the stage's script, one action a game frame. An action whose place he has passed already is left out.
void RunPlayer::UpdateAutoPlay() {
  if (!m_bAutoPlay) return;
  InputControl* input = InputControl::Instance();
  const std::int32_t stage = m_kSpawner.GetStage(m_vPosition.X);
  if (m_kAutoPlayData == nullptr || stage != m_iAutoPlayStageID) {
    m_kAutoPlayData = stage < 0 ? nullptr : RunDataManager::Instance().LoadAutoPlayData(stage);
    m_iAutoPlayStageID = stage;
    m_uAutoPlayActionIndex = 0;
    if (input != nullptr) input->OnReleaseBButton();  // the last script may have ended in the middle of a slide
  }
  // Autoplay turns itself off when there is no script for the stage or no input to press, and
  // stays off until SetAutoPlay is called again.
  m_bAutoPlay = m_kAutoPlayData != nullptr && input != nullptr;
  if (!m_bAutoPlay) return;
  const IFloat place = m_kSpawner.GetRelativePositionX(m_vPosition.X);
  while (m_uAutoPlayActionIndex < m_kAutoPlayData->actions.size()) {
    const RunAutoPlayActionData& action = m_kAutoPlayData->actions[m_uAutoPlayActionIndex];
    if (place < action.positionX) return;
    ++m_uAutoPlayActionIndex;
    // An action is good for one unit past its place. For one at 12, he acts at 12.4, but at 13.5
    // it is dropped and the next is looked at in the same frame.
    if (place > action.positionX + IFloat::iOne) continue;
    if (action.actionType == eRunAutoPlayAction::SlideStart) return input->OnPressBButton();
    if (action.actionType == eRunAutoPlayAction::SlideEnd) return input->OnReleaseBButton();
    if (action.actionType == eRunAutoPlayAction::Jump) {
      input->OnPressAButton();
      input->OnReleaseAButton();
    }
    return;
  }
}

// --- health ---

void RunPlayer::SetHP(IFloat fHP) {
  // Compared before clamping: healing by 20 at a full 100 still runs the event, with 100 before
  // and after. Reaching zero kills nobody here; the checks in UpdateActive notice it.
  if (fHP == m_fHP) return;
  const IFloat before = std::exchange(m_fHP, IFloat::Clamp(fHP, IFloat::Zero, m_fMaxHP));
  onHPChanged.run(m_fHP, before, m_fMaxHP);
}

void RunPlayer::LoseHP(IFloat fHP) {
  const IFloat before = m_fHP;
  DecreaseHP(fHP);
  onDamaged.run(m_fHP, before, m_fMaxHP);
}

bool RunPlayer::UpdateStatus() {
  // A count, so several effects can hold off the drain at once; it resumes when the last one lets
  // go.
  if (m_iIgnoreTimeDamage > 0) return true;
  const IFloat drain = m_fDamagePerSecond * RunTimer::ms_fOneFrameTick();
  m_kTotals.fTotalTimeDamage += drain;
  DecreaseHP(drain);
  // An exact test for zero is enough, because SetHP clamps there instead of going below.
  return !m_fHP.IsZero();
}

// --- his look ---

void RunPlayer::SetActiveActor(bool bHero) {
  const engine::Ref<RunHero>& shown = bHero ? m_kHeroActor : m_kTransformActor;
  const engine::Ref<RunHero>& hidden = bHero ? m_kTransformActor : m_kHeroActor;
  // A missing model leaves the present one on show, rather than hiding him altogether.
  if (m_kActor == shown || !shown) return;
  if (hidden) hidden->object().setActive(false);
  shown->object().setActive(true);
  shown->SetAlpha(m_fAlpha);
  shown->SetAmbientColor(m_kAmbientColor);
  shown->SetTopmost(m_iTopmost > 0);
  m_kActor = shown;
}

// The runners of other players are pale.
void RunPlayer::SetAlpha(float fAlpha) {
  // Stored already dimmed, so SetActiveActor can hand it on as it is. For another player's runner,
  // 0.5 with a factor of 0.4 is kept as 0.2.
  m_fAlpha = m_bIsMyPlayer ? fAlpha : fAlpha * m_kGlobalData->OTHER_PLAYER_ALPHA;
  if (m_kActor) m_kActor->SetAlpha(m_fAlpha);
}

void RunPlayer::SetAmbientColor(const engine::Color& kColor) {
  m_kAmbientColor = kColor;
  if (m_kActor) m_kActor->SetAmbientColor(kColor);
}

void RunPlayer::SetTopmost(bool bTopmost) {
  const bool before = m_iTopmost > 0;
  // After two requests, one release leaves a count of 1 and he stays on top. A release too many
  // stops at zero, so it can't cancel a later request.
  m_iTopmost = std::max(m_iTopmost + (bTopmost ? 1 : -1), 0);
  if (m_kActor && before != (m_iTopmost > 0)) m_kActor->SetTopmost(!before);
}

// --- sounds ---

void RunPlayer::PlaySFX(eRunSFXIndex eIndex) const { RunUtil::PlaySFX(eIndex, this); }
void RunPlayer::Say(eRunSFXIndex eFirst, std::int32_t iStep) const { PlaySFX(OfHero(eFirst, m_eHeroType, iStep)); }

}  // namespace client
