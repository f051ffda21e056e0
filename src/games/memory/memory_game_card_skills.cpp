/*
 * Carries out the skill of a found pair, as routines that wait frame by frame for what they have
 * started. RunSkill picks the routine from the card's data. Attacks go from the current player to
 * the next one, skills to hold go to the current player, and the two board skills end by changing
 * the manager's state. The waits hang on AwaitedCall objects that are handed out as callbacks, so
 * a callback that never comes holds its routine.
 */
#include <memory>

#include "engine/scene/scene_object.h"
#include "foundation/awaited_call.h"
#include "foundation/sound/sound_manager.h"
#include "games/memory/memory_const.h"
#include "games/memory/memory_game_card.h"
#include "games/memory/memory_game_data_manager.h"
#include "games/memory/memory_game_manager.h"
#include "games/memory/memory_game_player.h"
#include "games/memory/memory_game_xenos.h"
#include "games/memory/memory_projectile.h"

namespace client {

// Both devices come through here; what the other one must agree to goes through Send_TCPPacket_Skill.
engine::Routine MemoryGameCard::RunSkill() {
  switch (m_kData->m_eSkill) {
    case eMemoryGameCardSkill::SKILL_DAMAGE1:
    case eMemoryGameCardSkill::SKILL_DAMAGE2:
    case eMemoryGameCardSkill::SKILL_DAMAGE3:
      return ProcessCommonAttackSkill();
    case eMemoryGameCardSkill::SKILL_ATTACK_SHUFFLE:
      return SKILL_ATTACK_SHUFFLE();
    case eMemoryGameCardSkill::SKILL_ATTACK_RESET:
      return SKILL_ATTACK_RESET();
    // NONE lands here too, and with it a card whose table row named an unknown skill.
    default:
      return ProccessCommonAddSkill();
  }
}

// --- attacks ---

engine::Routine MemoryGameCard::ProcessCommonAttackSkill() {
  const engine::Ref<MemoryGamePlayer> attacker = m_kManager->GetCurrTurnActor();
  const engine::Ref<MemoryGamePlayer> defender = m_kManager->GetNextTurnActor();
  // With either player gone the skill ends here, before the cards are hidden or a value is set.
  if (!attacker || !defender) co_return;
  m_kManager->UpdateUIUserParam(attacker->GetPlayerID(), m_kData->m_fAttack);
  const AwaitedCall hidden;
  m_kManager->SetActiveCard(false, hidden);
  while (!hidden.Came()) co_await engine::nextFrame();
  // Both answers are read once before the first blow, so a shield raised here is also lowered
  // below, whatever the blows change.
  const bool bTwice = attacker->IsReadyParamSkill(kItemSecondAttack);
  const bool bShield = defender->IsReadyParamSkill(kItemShield);
  if (bShield) defender->SetShield(true);
  co_await ProcessAttack();
  // The second blow is a full exchange with its own packet and its own wait. It is left out when
  // the first one has used up the defender's HP.
  if (bTwice && defender->GetHP() > 0) co_await ProcessAttack();
  if (bShield) defender->SetShield(false);
  m_kManager->UpdateUIUserParam(attacker->GetPlayerID(), 0);
}

engine::Routine MemoryGameCard::ProcessAttack() {
  const engine::Ref<MemoryGamePlayer> attacker = m_kManager->GetCurrTurnActor();
  const engine::Ref<MemoryGamePlayer> defender = m_kManager->GetNextTurnActor();
  const AwaitedCall finished;
  // Shared, because both the packet and the attack are given the same data.
  const auto data = std::make_shared<MemoryProjectileData>();
  data->m_kCardData = m_kData;
  data->m_transHit = defender->GetHitPoint();
  data->m_iCount = attacker->GetAttackCount();
  // The attack reports its end through this call, and the last loop of this routine waits for it.
  data->m_funcOnFinish = finished;
  m_kManager->Send_TCPPacket_Skill(data, attacker->GetPlayerID(), defender->GetPlayerID(),
                                   attacker->GetTotalDamage(m_kData->m_fAttack));

  // The skills that both hold are spent by this exchange.
  const bool bAttackSkill = attacker->HasAttackSkill(), bDefenceSkill = defender->HasDefenceSkill();
  const AwaitedCall attackShown, defenceShown;
  // Only a held skill hands out its call. The loop below therefore tests the flags first, as the
  // other call would never come.
  if (bAttackSkill) m_kManager->ShowUsedSkill(*attacker, attackShown);
  if (bDefenceSkill) m_kManager->ShowUsedSkill(*defender, defenceShown);
  while ((bAttackSkill && !attackShown.Came()) || (bDefenceSkill && !defenceShown.Came())) co_await engine::nextFrame();

  attacker->DoAttack(data);
  defender->DoDefence();
  while (!finished.Came()) co_await engine::nextFrame();
  co_await engine::waitSeconds(defender->GetHP() > 0 ? 0.3f : 2.0f);
  // Cleared after the blow, by the flags taken before it. A second blow asks anew what is held.
  if (bAttackSkill) attacker->ClearSkillData();
  if (bDefenceSkill) defender->ClearSkillData();
}

// --- skills to hold ---

engine::Routine MemoryGameCard::ProccessCommonAddSkill() {
  const engine::Ref<MemoryGamePlayer> holder = m_kManager->GetCurrTurnActor();
  if (!holder) co_return;
  MemoryProjectile* projectile = MemoryGameManager::CreateProjectile(m_kData->m_strProjectile);
  const AwaitedCall taken;
  const auto data = std::make_shared<MemoryProjectileData>();
  data->m_kCardData = m_kData;
  data->m_transHit = m_kManager->GetCurrTurnSkillIconPos();
  data->m_funcOnFinish = taken;
  // Nobody is hit, so the target and the damage are both -1.
  m_kManager->Send_TCPPacket_Skill(data, holder->GetPlayerID(), -1, -1);
  if (projectile != nullptr) {
    // Player 0 gets the angle mirrored: 30 in the table becomes -30 for player 0 and stays 30 for
    // the other.
    const float angle = holder->GetPlayerID() == 0 ? -m_kData->m_fProjectileAngle : m_kData->m_fProjectileAngle;
    projectile->object().setLayerBelow(object().layer());
    projectile->object().setPose(
        m_vCardPosition, engine::lookRotation(engine::kUp, -engine::kForward) * engine::angleAxis(angle, engine::kUp));
    projectile->Spawn(data);
  } else {
    // Without a projectile the holder gets the card at once, and Finish has to be called here, or
    // the loop below would have nothing to wait for.
    holder->AddCardData(*m_kData);
    data->Finish();
  }
  while (!taken.Came()) co_await engine::nextFrame();
  co_await engine::waitSeconds(0.5f);
}

// --- what happens to the board ---

engine::Routine MemoryGameCard::SKILL_ATTACK_SHUFFLE() {
  const AwaitedCall agreed;
  // The sound and the shuffle wait for this call, so the board does not change before it has come.
  m_kManager->Send_TCPPacket_Skill(nullptr, m_kManager->GetTurnID(), -1, -1, agreed);
  while (!agreed.Came()) co_await engine::nextFrame();
  SoundManager::PlaySFX(m_kData->m_strSound1, 0);
  m_kManager->ChangeState(eMemoryGameState::Shuffle);
}

engine::Routine MemoryGameCard::SKILL_ATTACK_RESET() {
  const AwaitedCall agreed, hidden;
  // Asked first, so that the answer can arrive while the cards hide and the monster plays. The
  // board is reset only after all three are over.
  m_kManager->Send_TCPPacket_Skill(nullptr, m_kManager->GetTurnID(), -1, -1, agreed);
  m_kManager->SetActiveCard(false, hidden);
  while (!hidden.Came()) co_await engine::nextFrame();
  const engine::Ref<MemoryGameXenos> monster = m_kManager->GetXenos();
  if (monster) monster->Spawn();
  while (monster && monster->IsActive()) co_await engine::nextFrame();
  while (!agreed.Came()) co_await engine::nextFrame();
  m_kManager->SetActiveCard(true);
  m_kManager->ChangeState(eMemoryGameState::Reset);
}

}  // namespace client
