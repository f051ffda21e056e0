/*
 * Runs the actor's states in two rhythms. Each physics step measures the height, decides between
 * standing, moving and falling, and asks for the fitting motion; each frame looks up the block at
 * the feet, the direction of the way and the effects. The two share m_eCurrFootBlockType and
 * m_fDirectionAngle, written per frame and read in the step, and m_bMove, which holds the wish to
 * move. States change through ChangeState, which also calls the hooks that tell the room.
 */
#include <algorithm>
#include <cmath>
#include <iterator>

#include "avatar/mmo_custom_actor.h"
#include "engine/animation/animator.h"
#include "engine/physics/collider.h"
#include "engine/physics/rigid_body.h"
#include "engine/scene/scene_object.h"
#include "foundation/effects/game_fx_player.h"
#include "games/voxel/actors/voxel_game.h"
#include "games/voxel/actors/voxel_world_actor_base.h"
#include "ui/show_object.h"

// How an actor stands, runs, falls and swims.
namespace client {
namespace {

using enum BlockVoxel_BlockType;

// The index is the value of eMotion, so the order has to match the enum; the assertion below
// notices a wrong count but not two swapped names.
constexpr const char* kMotionNames[] = {"None",
                                        "Idle",
                                        "Swim_Idle",
                                        "Run_Forward",
                                        "Run_RightForward",
                                        "Run_Right",
                                        "Run_RightBackward",
                                        "Run_Backward",
                                        "Run_LeftBackward",
                                        "Run_Left",
                                        "Run_LeftForward",
                                        "Swim",
                                        "Jump_Start",
                                        "Jump_Loop",
                                        "Die",
                                        "Win",
                                        "Lose"};
static_assert(std::size(kMotionNames) == static_cast<std::size_t>(eMotion::Count));

constexpr float kIdleFade = 0.1f, kMoveFade = 0.25f, kRunFade = 0.2f;

}  // namespace

// --- life ---

void VoxelWorldActorBase::SpawnActor() {
  object().setPose(m_vecSpawnPosition, engine::angleAxis(m_fRotateYaw, engine::kUp));
  // Both are set to the spawn point, or the leap from the old place would be taken for a way
  // walked and a change of height.
  m_vecLastPosition = m_vecSpawnPosition;
  m_fLastPositionY = m_vecSpawnPosition.y;
  for (const eAnimatorLayer layer :
       {eAnimatorLayer::Pick, eAnimatorLayer::Shoveling, eAnimatorLayer::JumpEnd, eAnimatorLayer::Damage}) {
    m_kLayers.Set(layer, 0, GetAnimator());
  }
  // Looked up a little higher, so that a point exactly on a block's upper face does not read the
  // block beneath. Setting the flags directly spares the splash of CrossSurface.
  const BlockVoxel_BlockType block = VoxelGame::current().GetBlockType(m_vecSpawnPosition + engine::Vec3(0, 0.1f, 0));
  m_bOnWater = block == Water;
  m_bOnMagma = block == Magma;
  object().setActive(true);
  SetParamStats(m_kParam);
  ChangeState(State::Idle, true);
}

void VoxelWorldActorBase::SetActiveObject(bool bActive) {
  if (!bActive) ChangeState(State::None, true);
  object().setActive(bActive);
  if (bActive) ChangeState(State::Idle);
}

void VoxelWorldActorBase::UsePhysics(bool bUse) {
  if (m_kCollider) m_kCollider->setEnabled(bUse);
  if (m_kRigidbody) bUse ? m_kRigidbody->wakeUp() : m_kRigidbody->sleep();
}

// --- states ---

void VoxelWorldActorBase::ChangeState(State eState, bool bForce) {
  if (m_eState == eState && !bForce) return;
  m_eState = eState;
  // Read before m_bAir changes: a jump that turns into a fall has sent its start already, while a
  // step off an edge still has to.
  const bool wasInAir = m_bAir;
  m_bAir = eState == State::Jump || eState == State::Drop;
  m_kMoveEffects.Play(m_bMove || m_bAir);
  switch (eState) {
    case State::None:
      return;
    case State::Idle:
      return SendMoveStop();
    case State::Move:
      return SendMoveStart();
    case State::Jump:
      SendMoveStart();
      return PlayMotion(eMotion::Jump_Start, 0, true);  // when the movement ends, the fall begins
    case State::Drop:
      if (!wasInAir) SendMoveStart();
      return;
    case State::Die:
      return PlayMotion(eMotion::Die, 0);
  }
}

void VoxelWorldActorBase::onFixedStep() {
  MeasureHeight();
  UpdateState();
}

void VoxelWorldActorBase::MeasureHeight() {
  const float height = object().position().y;
  // Rounded because CheckOnGround asks for exactly zero: a shift of 0.004 becomes 0 and counts as
  // rest, one of 0.006 becomes 0.01 and does not.
  m_fPositionYDelta = std::nearbyint((height - m_fLastPositionY) * 100) / 100;
  m_fLastPositionY = height;
}

void VoxelWorldActorBase::UpdateState() {
  // Landing leads to Idle, and the next check may turn that into Move within the same step. Jump
  // stands in neither check and gives way to Drop through OnFinishJumpStart.
  if (m_eState == State::Drop && CheckOnGround()) Land();
  if (m_eState == State::Idle || m_eState == State::Move) {
    ChangeState(!CheckOnGround() ? State::Drop : m_bMove ? State::Move : State::Idle);
  }
  const bool swims = m_eCurrFootBlockType == Water;
  switch (m_eState) {
    case State::Idle:
      return PlayMotion(swims ? eMotion::Swim_Idle : eMotion::Idle, kIdleFade);
    case State::Move:
      SendTransform();
      // Faster actors blend faster: a total speed of 2 gives 0.2 / 2 = 0.1, one of 4 gives 0.05.
      return PlayMotion(GetRunMotion(), kRunFade / (m_kDefault.fSpeed + m_kParam.fSpeed));
    case State::Drop:
      SendTransform();
      // Since water carries nobody, a swimmer stays in Drop and gets the swimming motions here.
      return PlayMotion(!swims ? eMotion::Jump_Loop : m_bMove ? eMotion::Swim : eMotion::Swim_Idle, kMoveFade);
    case State::Jump:
      return SendTransform();
    case State::None:
    case State::Die:
      return;
  }
}

// Leaves and water carry nobody.
bool VoxelWorldActorBase::CheckOnGround() const {
  const bool carries =
      m_eCurrFootBlockType > Air && m_eCurrFootBlockType != Water && m_eCurrFootBlockType != TreeLeafesTransparent;
  return carries && m_fPositionYDelta == 0;
}

void VoxelWorldActorBase::Land() {
  PlayStep("Jump", kBody);
  OnDropDamage();
  // OnDropDamage may have killed the actor, and Idle would bring it back to life.
  if (m_eState != State::Die) ChangeState(State::Idle);
}

eMotion VoxelWorldActorBase::GetRunMotion() const {
  constexpr struct {
    float fUpTo;
    eMotion eRun;
  } kRuns[] = {{22.5f, eMotion::Run_Forward},   {67.5f, eMotion::Run_RightForward},
               {112.5f, eMotion::Run_Right},    {157.5f, eMotion::Run_RightBackward},
               {202.5f, eMotion::Run_Backward}, {247.5f, eMotion::Run_LeftBackward},
               {295.5f, eMotion::Run_Left},     {337.5f, eMotion::Run_LeftForward}};
  // The first row whose bound is not passed wins, so the rows must ascend: 45 gives
  // Run_RightForward, 270 gives Run_Left, and 350 passes every bound and is forward again.
  for (const auto& run : kRuns) {
    if (m_fDirectionAngle <= run.fUpTo) return run.eRun;
  }
  return eMotion::Run_Forward;
}

void VoxelWorldActorBase::PlayMotion(eMotion eWanted, float fCrossFade, bool bForce) {
  if (m_eMotion == eWanted && !bForce) return;
  m_eMotion = eWanted;
  if (m_kCustomActor) m_kCustomActor->PlayAnimation(kMotionNames[static_cast<std::size_t>(eWanted)], fCrossFade);
}

// --- each frame ---

void VoxelWorldActorBase::onFrame() {
  m_kLayers.Advance(world().clock().deltaTime(), GetAnimator());
  ShowObject(m_objShovel, m_kLayers.Get(eAnimatorLayer::Shoveling) > 0);
  if (IsActive()) TransformUpdate();
}

void VoxelWorldActorBase::TransformUpdate() {
  const engine::Vec3 position = object().position();
  const engine::Vec3 way = engine::flat(position - m_vecLastPosition);
  // A frame without a shift keeps the last direction, for physics moves the body in steps. A way
  // to the left, -90, is stored as 270, as GetRunMotion expects.
  if (m_bMove && way != engine::Vec3(0)) {
    const float angle = engine::signedAngle(object().forward(), way, engine::kUp);
    m_fDirectionAngle = angle < 0 ? angle + 360 : angle;
  }
  m_vecLastPosition = position;
  m_eCurrFootBlockType = VoxelGame::current().GetBlockType(position);
  // Entering takes Water and leaving takes Air, so a solid block met in between does not count as
  // a crossing.
  if (m_bOnWater ? m_eCurrFootBlockType == Air : m_eCurrFootBlockType == Water) {
    CrossSurface(!m_bOnWater);
  }
  // Who swims hangs down from the surface, but stretches no leg into the ground.
  if (engine::Animator* animator = m_bOnWater ? GetAnimator() : nullptr) {
    animator->setFloat("Depth", VoxelGame::current().GetWaterPositionY(position) - position.y);
  }
  m_bOnMagma = m_eCurrFootBlockType == Magma;
  m_kMoveEffects.Enter(object(), VoxelGame::current().GetBlockType(position + engine::kUp), m_bMove || m_bAir);
}

void VoxelWorldActorBase::CrossSurface(bool bIntoWater) {
  m_bOnWater = bIntoWater;
  Play3DAudio(bIntoWater ? "Footstep_Water_1" : "Footstep_Water_0", kBody);
  GameFXPlayer::Instance().PlayFX("FX_VoxelWorld_WaterDiving", object().position(), engine::kNoRotation);
}

void VoxelWorldActorBase::DoMove() {
  // Notes just the wish; the state follows in the next physics step, if the ground carries the
  // actor.
  m_bMove = true;
  m_kMoveEffects.Play(true);
}

void VoxelWorldActorBase::DoMoveStop() {
  m_bMove = false;
  m_kMoveEffects.Play(m_bAir);
}

void VoxelWorldActorBase::SetCameraRotatePitch(float fPitch) {
  m_fCameraPitch = std::clamp(fPitch, ms_fMinPitch, ms_fMaxPitch);
}

}  // namespace client
