#include <utility>

#include "games/run/runner/run_hero.h"
#include "games/run/runner/run_player.h"
#include "lockstep/play/lockstep_manager.h"
#include "net/web/common_web_packet_process.h"
#include "net/web/web_operations.h"

// How a runner dies and comes back. What the server or his player decides goes through the exchanged actions, so that
// it happens on all devices in the same game frame.
namespace client {

void RunPlayer::OnDead() {
  if (IsJumping()) {
    m_iJumpStep = 0;
    m_bIsFalling = true;
  }
  m_fVelocityX = IFloat::Min(m_fVelocityX, IFloat::Zero);
  SetTopmost(false);
  EndAllSkill(true);
  // Now that he has his own shape again
  if (m_kActor) m_kActor->DoAnimationState(eActorAnimationState::ACTOR_ANISTATE_DEAD);
}

bool RunPlayer::UpdateDead() {
  UpdateSlidingAndScale();
  UpdateEffect();
  if (m_bIsFalling) return UpdatePosition(true, true, true);
  UpdatePosition(true, true, false);
  return m_kActor && !m_kActor->IsCurClipOver();
}

bool RunPlayer::UpdateEscape() {
  UpdatePosition(false, false, false);
  UpdateEffect();
  return m_fVelocityY > IFloat::Zero;
}

void RunPlayer::Revive(IFloat fRecoverAmount) {
  m_fRevivalHP = m_fMaxHP * fRecoverAmount;
  ChangeState(ePlayerState::Revive);
  m_fDistanceForDamage = IFloat::Max(m_fDistanceForDamage - m_kGlobalData->REVIVAL_DAMAGE_DISTANCE_FACTOR,
                                     m_kDifficultyData->initialDistanceForDamage);
  m_kTotals.fTotalRecoverAmount += m_fRevivalHP;
}

// The other device may claim anything: only who lies there comes back.
void RunPlayer::Continue() {
  if (m_eState == ePlayerState::Despawn) Revive(IFloat::iOne);
}

// --- ready items ---

// Once the score is on its way, no item is spent any more.
bool RunPlayer::TryUseRevivalItem() {
  constexpr auto kRevive = static_cast<std::uint8_t>(eRunReadyItemIndex::Revive) - 1;
  if (CommonWebPacketProcess::g_bSendScore) return false;
  const auto tell = [self = engine::Ref(this), request = ++m_iRevivalRequest](bool bSuccess) {
    if (!self || self->m_iRevivalRequest != request || !LockStepManager::Instance) return;
    ++self->m_iRevivalRequest;
    LockStepManager::Instance->AddUseReadyItemAction(kRevive, bSuccess);
  };
  if (RunField::g_bTestPlay) {
    tell(true);
  } else {
    CommonWebPacketProcess::Instance()->Send_Packet_UserAdParam(
        packet::AdItemUsed, [tell] { tell(true); }, [tell] { tell(false); });
  }
  return true;
}

void RunPlayer::UseReadyItem(eRunReadyItemIndex eItem, bool bSuccess) {
  if (eItem == eRunReadyItemIndex::StartDash && std::exchange(m_bHasStartDash, false)) {
    StartCommonSkill(eRunCommonSkillID::ReadyItem_StartDash);
  }
  if (eItem != eRunReadyItemIndex::Revive || m_eState != ePlayerState::Despawn || m_iLife <= 0) return;
  if (bSuccess) onLifeChanged.run(--m_iLife);
  if (!bSuccess || m_iLife == 0) DieHandler.Remove<&RunPlayer::TryUseRevivalItem>(*this);
  if (bSuccess) {
    Revive(IFloat::iOne);
  } else {
    DieHandler.Handle();
  }
}

}  // namespace client
