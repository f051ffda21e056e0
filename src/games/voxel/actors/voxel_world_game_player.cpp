/*
 * Drives the player's own figure at two paces. In each frame onFrame smooths what is shown and,
 * while the figure is active, reports a new cell and sees to target, magma and action. In each
 * step of physics onFixedStep gives the body the velocity that MoveDir stored, keeps it within the
 * land and notes the highest point of a jump or drop. A landing passes from onContact through
 * m_fDropForce to OnDropDamage, and harm ends in DoDamageFunc with a Damage or a Die message.
 * Messages go out only while the network is connected.
 */
#include "games/voxel/actors/voxel_world_game_player.h"

#include <algorithm>
#include <cmath>
#include <utility>

#include "engine/physics/collider.h"
#include "engine/scene/scene_object.h"
#include "games/voxel/actors/voxel_game.h"
#include "games/voxel/actors/voxel_world_camera.h"
#include "games/voxel/actors/voxel_world_game_const.h"
#include "games/voxel/world/block_voxel_world.h"
#include "net/socket/async_update.h"
#include "net/socket/room_values.h"
#include "net/socket/tcp_packet_send.h"

// How the player moves, is hurt and comes back.
namespace client {
namespace {

using engine::Vec3;

constexpr int kWholeHP = 10;
constexpr float kWaterDrag = 10;
constexpr float kTurnSpeed = 10;  // a second
constexpr float kLowest = -10;    // below the world's ground one falls for ever

}  // namespace

void VoxelWorldGamePlayer::SpawnActor() {
  VoxelWorldActorBase::SpawnActor();
  m_iHP = kWholeHP;
  // No real cell equals this one, so the next UpdatePosition reports the place even if the player
  // comes back in the cell it left.
  m_vLastCell = IVec2(std::numeric_limits<int>::max());
  m_bOnDamage = m_bOnTargetPosition = false;
  m_vecVelocity = Vec3(0);
  m_fDropForce = 0;
  if (m_kRigidbody) m_kRigidbody->setVelocity(Vec3(0));
  StopAction();
  SetTargetType(eTargetType::None);
  VoxelGame::current().OnSpawnPlayer(*this);
  if (AsyncUpdate* pump = AsyncUpdate::Instance()) pump->ForgetPlace();
  SendAction(eVoxelWorldActor_Action::Spawn);
}

// --- each frame ---

void VoxelWorldGamePlayer::onFrame() {
  VoxelWorldActorBase::onFrame();
  ShowBetweenSteps();
  // An inactive figure is still shown smoothly, but the rest of the frame is not for it.
  if (!IsActive()) return;
  UpdatePosition();
  UpdateTarget();
  if (IsHurtByBlocks()) UpdateMagmaDamage();
  UpdateAction();
}

// Physics and frames don't keep step: shown where physics has put it, it would run jerkily, and the land with it.
void VoxelWorldGamePlayer::ShowBetweenSteps() {
  constexpr float kFastest = 1;  // farther in one step it didn't run
  const Vec3 back = m_vecStepStart - object().position();
  // The figure is drawn between the start of the last step and where the body is now. With the
  // body 0.2 farther on and a share of 0.25 it is shown 0.15 behind. A longer jump, such as a
  // change of place, is shown without any offset.
  ShowAside(glm::length(back) < kFastest ? back * (1 - world().clock().fixedShare()) : Vec3(0));
}

void VoxelWorldGamePlayer::TransformUpdate() {
  VoxelWorldActorBase::TransformUpdate();
  // While it neither moves nor acts, the body keeps its rotation even if the wanted yaw changes.
  if (m_bMove || m_bActionOld) {
    const engine::Quat wanted = engine::angleAxis(m_fRotateYaw, engine::kUp);
    object().setRotation(engine::slerp(object().rotation(), wanted, world().clock().deltaTime() * kTurnSpeed));
  }
  if (!m_bOnTargetPosition) RescueFromFall();
}

void VoxelWorldGamePlayer::UpdatePosition() {
  const IVec3 cell = GetStandingBlock(object().position());
  // Height is left out, so climbing or digging straight down reports nothing.
  if (m_vLastCell == IVec2{cell.x, cell.z}) return;
  m_vLastCell = {cell.x, cell.z};
  VoxelGame::current().OnChangePlayerPosition(cell.x, cell.z);
}

// Back to the nearest ground on the way to where it came from.
void VoxelWorldGamePlayer::RescueFromFall() {
  const Vec3 position = object().position();
  if (position.y >= kLowest || !VoxelGame::current().GetWorld()) return;
  const Vec3 way = GetSpawnPosition() - position;
  const float length = glm::length(way);
  // Places are tried one unit apart, the nearest to the fall first. When the spawn place is no
  // farther than 1 the loop doesn't run, so a length of zero is never divided by.
  for (float gone = 1; gone < length; ++gone) {
    Vec3 place = position + way / length * gone;
    if (VoxelGame::current().GetSurfacePosition(place, VoxelWorldGameConst::ms_fSpawnHeight)) {
      run(ProcessRescue(place));
      return;
    }
  }
  run(ProcessRescue(GetSpawnPosition()));
}

engine::Routine VoxelWorldGamePlayer::ProcessRescue(Vec3 vPosition) {
  // Until this is cleared, TransformUpdate starts no second rescue, though the figure may still be
  // below the limit.
  m_bOnTargetPosition = true;
  co_await VoxelGame::current().ProcessPlayerTransform(vPosition, object().rotation(), m_bCheckPositionLimit, 0);
  if (VoxelWorldCamera* camera = VoxelWorldCamera::Instance()) camera->SetFollow(1);
  m_bOnTargetPosition = false;
}

// --- ways ---

void VoxelWorldGamePlayer::onFixedStep() {
  // Giving way comes before the start of the step is noted, so that ShowBetweenSteps doesn't take
  // the shift for a part of the run.
  if (IsActive() && IsWalledIn()) GiveWay();
  m_vecStepStart = object().position();
  MeasureHeight();
  const bool inAir = m_eState == State::Jump || m_eState == State::Drop;
  // On the ground this goes along with the height, in the air it can only rise. A jump from 5 that
  // reaches 6 and ends at 2 therefore counts as a fall of 4.
  m_fHighest = inAir ? std::max(m_fHighest, m_vecStepStart.y) : m_vecStepStart.y;
  if (m_kRigidbody) MoveBody();
  UpdateState();  // others are told how fast it sets out
}

void VoxelWorldGamePlayer::MoveBody() {
  // Only x and z follow the player's will. The vertical speed stays with physics, or falls and
  // jumps would be wiped out in each step.
  m_kRigidbody->setVelocity({m_vecVelocity.x, m_kRigidbody->velocity().y, m_vecVelocity.z});
  m_kRigidbody->drag = m_bOnWater ? kWaterDrag : 0;
  if (m_bOnWater) {
    const Vec3 gravity = engine::Physics::of(world()).gravity();
    // As an acceleration this takes back half of gravity whatever the mass, so the figure sinks
    // slowly instead of floating.
    m_kRigidbody->addForce({0, glm::length(gravity) / 2, 0}, engine::ForceMode::Acceleration);
  }
  CheckLimitPosition();
}

void VoxelWorldGamePlayer::CheckLimitPosition() {
  const BlockVoxelWorld* land = VoxelGame::current().GetWorld();
  if (!m_bCheckPositionLimit || !land) return;
  Vec3 position = object().position();
  // The game's own limit comes first and the edge of the land last, so the former can't lead
  // outside. A land 64 long reaches from -32 to 32, as its middle is at zero.
  if (m_funcCheckPositionLimit) m_funcCheckPositionLimit(position);
  const float halfX = static_cast<float>(land->m_kArea.m_iMaxLengthX) / 2;
  const float halfZ = static_cast<float>(land->m_kArea.m_iMaxLengthZ) / 2;
  position.x = std::clamp(position.x, -halfX, halfX);
  position.z = std::clamp(position.z, -halfZ, halfZ);
  if (position != object().position()) object().setPosition(position);
}

void VoxelWorldGamePlayer::MoveDir(int iAngle) {
  DoMove();
  if (m_eState == State::Die) return;
  // The angle counts from the current yaw: 90 at a yaw of 30 heads for 120. The result is only
  // stored, and MoveBody hands it to the body in the next step.
  const Vec3 way = engine::angleAxis(m_fRotateYaw + static_cast<float>(iAngle), engine::kUp) * engine::kForward;
  m_vecVelocity = way * (m_kDefault.fSpeed + m_kParam.fSpeed);
}

void VoxelWorldGamePlayer::DoMoveStop() {
  VoxelWorldActorBase::DoMoveStop();
  m_vecVelocity = Vec3(0);
}

void VoxelWorldGamePlayer::Action2() {
  if (m_eState == State::Die || m_eState == State::None || !m_kRigidbody) return;
  if (m_bOnWater && IsAshore()) CrossSurface(false);
  // The flag is read again because CrossSurface may have changed it, and then an ordinary jump can
  // follow.
  if (m_bOnWater) return SwimUp();
  const bool stands = m_eState == State::Idle || m_eState == State::Move;
  // The comparison relies on the order of the block types: whatever stands at or before Air gives
  // no foothold, and neither do these leaves.
  if (!stands || m_eCurrFootBlockType <= BlockVoxel_BlockType::Air ||
      m_eCurrFootBlockType == BlockVoxel_BlockType::TreeLeafesTransparent) {
    return;
  }
  LeapUp();
  DoJump();
}

void VoxelWorldGamePlayer::LeapUp() {
  const Vec3 velocity = m_kRigidbody->velocity();
  // The vertical speed is replaced, not added to, so a leap is equally strong whatever the speed
  // before it.
  m_kRigidbody->setVelocity({velocity.x, m_kDefault.fJump + m_kParam.fJump, velocity.z});
}

void VoxelWorldGamePlayer::SetCameraRotateYaw(float fYaw) {
  VoxelWorldActorBase::SetCameraRotateYaw(fYaw);
  // The heading turns with the camera, so the angles given to MoveDir count from the view.
  SetRotateYaw(fYaw);
}

// --- harm ---

void VoxelWorldGamePlayer::onContact(const engine::Contact& kContact) {
  const bool ground = kContact.other->object().layer() == VoxelWorldGameConst::ms_iGroundLayer;
  if (ground && IsHurtByBlocks() && m_eState == State::Drop) {
    // One landing may touch several blocks: the strongest push counts, but none above what the
    // height of the fall allows.
    m_fDropForce = std::max(m_fDropForce, std::min(kContact.impulse.y, GetFallForce()));
  }
}

// Blocks that squeeze somebody push harder than any fall from there could.
float VoxelWorldGamePlayer::GetFallForce() const {
  constexpr float kMore = 1.1f;  // steps aren't exact
  const float height = std::max(m_fHighest - object().position().y, 0.0f);
  // This is mass times landing speed, the root of 2gh. With mass 1, gravity 10 and a height of 5
  // the speed is 10 and the limit 11.
  return kMore * m_kRigidbody->mass * std::sqrt(2 * glm::length(engine::Physics::of(world()).gravity()) * height);
}

void VoxelWorldGamePlayer::OnDropDamage() {
  // Emptied before the check for water, so a soft landing leaves nothing over for the next one.
  const float force = std::exchange(m_fDropForce, 0.0f);
  if (m_bOnWater || IsWading()) return;  // it may reach a pond's ground before a frame has seen it in the water
  // A force of 13 gives (13 - 5) * 0.25 = 2. A force of 6 gives 0.25, which rounds to 0 and does
  // no harm.
  const float damage = (force - VoxelWorldGameConst::ms_fDropDamageForceY) * VoxelWorldGameConst::ms_fDropDamageMul;
  if (const int whole = engine::roundToInt(damage); whole > 0) DoDamage(whole);
}

void VoxelWorldGamePlayer::UpdateMagmaDamage() {
  if (!m_bOnMagma || !Every(VoxelWorldGameConst::ms_fMagmaDamageTime, m_kMagmaDamageTimer)) return;
  DoDamage(VoxelWorldGameConst::ms_iMagmaDamage);
}

void VoxelWorldGamePlayer::DoDamage(int iDamage) {
  VoxelWorldActorBase::DoDamage(iDamage);
  DoDamageFunc(iDamage);
}

void VoxelWorldGamePlayer::DoDamageFunc(int iDamage) {
  m_iHP -= iDamage;
  if (m_iHP > 0) {
    // Stays set until OnFinishDamage or a new spawn clears it.
    m_bOnDamage = true;
    return SendAction(eVoxelWorldActor_Action::Damage);
  }
  m_iHP = 0;
  // The damage layer is set to 0 first, so that being hurt doesn't lie over the dying. The others
  // get only the Die message for this blow.
  m_kLayers.Set(eAnimatorLayer::Damage, 0, GetAnimator());
  DoDie();
}

void VoxelWorldGamePlayer::OnFinishDamage() {
  VoxelWorldActorBase::OnFinishDamage();
  m_bOnDamage = false;
}

void VoxelWorldGamePlayer::DoDie() {
  // Action and target are given up before the base class lets the figure die, and the others are
  // told last.
  StopAction();
  SetTargetType(eTargetType::None);
  VoxelWorldActorBase::DoDie();
  DoDieFunc();
  SendAction(eVoxelWorldActor_Action::Die);
}

// --- to the others ---

void VoxelWorldGamePlayer::SendMoveStart() {
  // A start or stop carries the place itself, so the interval of SendTransform begins anew with
  // it.
  m_kPacketTimer.Reset();
  if (!VoxelGame::current().IsNetworkConnect()) return;
  const Vec3 velocity = m_kRigidbody ? m_kRigidbody->velocity() : Vec3(0);
  TcpPacketSend::Send_MMOGAME_MOVE_START_REQ(object().position(), velocity, object().rotation());
}

void VoxelWorldGamePlayer::SendMoveStop() {
  m_kPacketTimer.Reset();
  if (!VoxelGame::current().IsNetworkConnect()) return;
  TcpPacketSend::Send_MMOGAME_MOVE_STOP_REQ(object().position(), object().rotation(), -1);
}

void VoxelWorldGamePlayer::SendTransform() {
  if (!Every(VoxelWorldGameConst::ms_fPacketSendTime, m_kPacketTimer)) return;
  if (!VoxelGame::current().IsNetworkConnect()) return;
  TcpPacketSend::Send_MMOGAME_TRANSFORM_SYNC_REQ(object().position(), object().rotation());
}

void VoxelWorldGamePlayer::SendActionCode(std::uint8_t byAction, IVec3 vCell, int iBlock, std::int64_t lParam) const {
  if (!VoxelGame::current().IsNetworkConnect()) return;
  TcpPacketSend::Send_MMOGAME_ACTION_REQ(byAction, object().position(), object().rotation(), object().forward(),
                                         vCell.x, vCell.y, vCell.z, iBlock, lParam);
}

}  // namespace client
