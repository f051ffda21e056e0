/*
 * Plays one combatant: derives its strength from the user's params, attacks, takes hits and holds
 * a card skill. An attack goes from DoAttack, which stores its data and starts the animation, to
 * FireProjectile, which takes the data out and launches the shots, or lands the hits directly
 * where there is no projectile. DoDamage is the receiving end: it subtracts the defence, limits
 * the loss and picks the reaction. The manager supplies the state of the match and is told of
 * changes to health and skill, so SetManager has to come before any of this.
 */
#include "games/memory/memory_game_player.h"

#include <algorithm>
#include <utility>

#include "avatar/mmo_custom_actor.h"
#include "engine/animation/animator.h"
#include "engine/render/particle_system.h"
#include "engine/render/skinned_mesh_renderer.h"
#include "engine/scene/description.h"
#include "foundation/game_util.h"
#include "foundation/sound/sound_manager.h"
#include "games/memory/memory_const.h"
#include "games/memory/memory_game_data_manager.h"
#include "games/memory/memory_game_dummy.h"
#include "games/memory/memory_game_manager.h"
#include "games/memory/memory_projectile.h"
#include "games/memory/memory_shield.h"
#include "lobby/mini_game.h"
#include "records/mmo_custom_utility.h"
#include "tables/data_manager.h"

namespace client {

namespace {

enum class eSkillKind : std::uint8_t { Other, Attack, Defence };

// The kind decides which skills compete in AddCardData and which of them raise damage or defence.
// The one that lets no damage through counts as defence.
eSkillKind KindOf(eMemoryGameCardSkill eSkill) {
  switch (eSkill) {
    case eMemoryGameCardSkill::SKILL_ATTACK_ATTACK_DOUBLE:
    case eMemoryGameCardSkill::SKILL_ATTACK_ATTACK_TRIPLE:
      return eSkillKind::Attack;
    case eMemoryGameCardSkill::SKILL_ATTACK_DEFENCE_DOUBLE:
    case eMemoryGameCardSkill::SKILL_ATTACK_DEFENCE_TRIPLE:
    case eMemoryGameCardSkill::SKILL_ATTACK_NODAMAGE:
      return eSkillKind::Defence;
    default:
      return eSkillKind::Other;
  }
}

// False for null, so once HasAttackSkill or HasDefenceSkill is true, m_kSkillData can be
// dereferenced without another check.
bool Is(const MemoryGameCardData* kData, eSkillKind eKind) { return kData && KindOf(kData->m_eSkill) == eKind; }

}  // namespace

void MemoryGamePlayer::describe(engine::Description& d) {
  using C = MemoryGamePlayer;
  d.field("m_transFirePos", &C::m_transFirePos).field("m_kShield", &C::m_kShield);
  d.field("m_kFXSpawn", &C::m_kFXSpawn).child("Body", &C::m_kAnimator);
}

void MemoryGamePlayer::SetManager(MemoryGameManager& kManager) { m_kManager = &kManager; }

void MemoryGamePlayer::onCreate() {
  MMOActorBase::onCreate();
  m_transHitPoint = GameUtil::FindChildByName("cc_chest.x", &object(), true);
  // Stays off until SpawnPlayer switches it on, so the effect doesn't show before the combatant
  // does.
  if (m_kFXSpawn) m_kFXSpawn->object().setActive(false);
}

// Falls back to the combatant's own object where the chest bone wasn't found, so callers always
// get a place.
engine::SceneObject* MemoryGamePlayer::GetHitPoint() const {
  return m_transHitPoint ? m_transHitPoint.get() : &object();
}

MemoryGameDummy* MemoryGamePlayer::GetDummyLogic() const { return m_kDummyLogic.get(); }

// --- the participant ---

void MemoryGamePlayer::SetUserData(MemoryGameUserDataPtr kUserData) {
  m_kUserData = std::move(kUserData);
  UpdateUserData();
  // The second condition keeps a repeated call from adding another dummy component. The user data
  // must not be null here, although UpdateUserData would accept that.
  if (!m_kUserData->GetIsDummy() || m_kDummyLogic) return;
  m_kDummyLogic = object().add<MemoryGameDummy>();
  m_kDummyLogic->InitState(*m_kManager, m_kUserData);
}

// Each value is a table factor times one of the user's params: with a health factor of 10 and
// param 1 at 3, the maximum is 30 above the default. Health is set to full as well, so a call in
// the middle of a fight would heal. Without user data or a game record the old values stay.
void MemoryGamePlayer::UpdateUserData() {
  const GameInfo* game = DataManager::Instance().GetGameData(static_cast<std::int32_t>(eGameDefine::Memory));
  if (!m_kUserData || game == nullptr) return;
  const auto level = [this](std::int32_t iParam) { return static_cast<float>(m_kUserData->GetParam(iParam)); };
  m_fMaxHP = m_fHP = ms_fDefaultHP + game->m_fHPFactor.AsFloat() * level(1);
  m_fParamAttack = game->m_fDamageFactor.AsFloat() * level(2);
  m_fParamDefence = game->m_fDefenceFactor.AsFloat() * level(3) + 0.5f;
}

void MemoryGamePlayer::SetUserCustomData(const MMOUserCustomData& kData) {
  // The look comes first because CheckHeight measures the head that belongs to it; the shield is
  // handed the player last, when the height is settled.
  if (m_viewActor) m_viewActor->Initialize(kData, false, true);
  CheckHeight();
  if (m_kShield) m_kShield->Init(*this);
}

void MemoryGamePlayer::CheckHeight() {
  const engine::SkinnedMeshRenderer* head = m_viewActor ? m_viewActor->GetHeadRenderer() : nullptr;
  // Height is the top of the head above the object's own position: 3.7 over 2.0 gives 1.7. With no
  // head or empty bounds the previous height is kept.
  if (head != nullptr && !head->bounds().empty()) m_fActorHeight = head->bounds().max.y - object().position().y;
}

void MemoryGamePlayer::SpawnPlayer() {
  m_bDead = false;
  // Relies on UpdateUserData having set the maximum already.
  m_fHP = m_fMaxHP;
  m_kSkillData = nullptr;
  object().setActive(true);
  if (!m_kFXSpawn) return;
  m_kFXSpawn->object().setActive(true);
  // Cleared before playing, so that a second spawn starts the effect from its beginning.
  m_kFXSpawn->stopAndClear();
  m_kFXSpawn->play();
}

// Forced, the state starts again even if it is already running, so that each of several quick hits
// is seen. Unforced, it blends in, and a state that is already running goes on undisturbed.
void MemoryGamePlayer::PlayAnimation(std::string_view strState, bool bForce) {
  constexpr float kFade = 0.2f;
  if (!m_kAnimator) return;
  if (bForce) {
    m_kAnimator->resetPose();
    m_kAnimator->play(strState);
  } else if (!m_kAnimator->inState(strState)) {
    m_kAnimator->crossFade(strState, kFade);
  }
}

// --- attacking ---

void MemoryGamePlayer::DoAttack(MemoryProjectileDataPtr kData) {
  m_kAttackData = std::move(kData);
  // The number of the enum value is part of the state's name: value 2 plays "Attack2". Renumbering
  // the enum therefore selects other animations.
  const auto skill = static_cast<std::int32_t>(m_kAttackData->m_kCardData->m_eSkill);
  PlayAnimation("Attack" + std::to_string(skill), true);
}

// Tries the place set for this attack, then the right hand, then the object itself, so the result
// is never null. A negative id turns into a huge index and ends up at the hand.
engine::SceneObject* MemoryGamePlayer::GetFirePos(std::int32_t iAttackID) const {
  const auto place = static_cast<std::size_t>(iAttackID);
  if (place < m_transFirePos.size() && m_transFirePos[place]) return m_transFirePos[place].get();
  const std::string_view hand = MMOCustomUtility::GetBoneName(eMMOAttachableBone::RightHand);
  engine::SceneObject* bone = GameUtil::FindChildByName(hand, &object(), true);
  return bone ? bone : &object();
}

void MemoryGamePlayer::FireProjectile(std::int32_t iAttackID) {
  // Taking the data out means that a second call for the same attack does nothing, and that a new
  // DoAttack can't change what the running routine works with.
  if (m_kAttackData) run(ProcessFire(iAttackID, std::exchange(m_kAttackData, nullptr)));
}

engine::Routine MemoryGamePlayer::ProcessFire(std::int32_t iAttackID, MemoryProjectileDataPtr kData) {
  const MemoryGameCardData& card = *kData->m_kCardData;
  // The first projectile is made before the loop because its type decides the number of shots; the
  // loop uses it for shot 0 and makes a new one for each later shot. With a count of 3 and a delay
  // of 0.2 s, they leave at about 0, 0.2 and 0.4 s.
  MemoryProjectile* projectile = MemoryGameManager::CreateProjectile(card.m_strProjectile);
  if (projectile == nullptr) co_return static_cast<void>(run(HitWithoutProjectile(std::move(kData))));
  // A laser makes all of its hits itself.
  const std::int32_t shots = projectile->GetType() == eMemoryProjectileType::Laser ? 1 : kData->m_iCount;
  // The attacker has the current turn, so the defender is whoever is next. The radius of an active
  // shield is put into the data before the first shot, and all shots share that data.
  const MemoryGamePlayer* defender = m_kManager->GetNextTurnActor();
  if (defender && defender->m_kShield && defender->m_kShield->IsActive()) {
    kData->m_fHitOffset = defender->m_kShield->GetRadius();
  }
  const engine::Ref<engine::SceneObject> muzzle = GetFirePos(iAttackID);
  for (std::int32_t shot = 0; shot < shots; ++shot) {
    if (shot > 0) {
      co_await engine::waitSeconds(kData->m_fCountDelay);
      projectile = MemoryGameManager::CreateProjectile(card.m_strProjectile);
    }
    // Checked for each shot, since frames pass between them and the pool may have nothing to give.
    // Only the shot concerned is left out.
    if (projectile == nullptr || !muzzle) continue;
    // The tilt is multiplied on the right, so it turns about the muzzle's own right axis and not
    // the world's. At angle 0 the shot faces straight along the muzzle.
    projectile->object().setPose(muzzle->position(), engine::lookRotation(muzzle->forward()) *
                                                         engine::angleAxis(card.m_fProjectileAngle, engine::kRight));
    projectile->Spawn(kData);
  }
}

// Waits until the data has its hit action, because before that a hit would have no effect to carry
// out. Then all remaining hits land within one frame, and the loop depends on Hit lowering the
// remaining count.
engine::Routine MemoryGamePlayer::HitWithoutProjectile(MemoryProjectileDataPtr kData) {
  while (!kData->m_funcOnProjectileHitAction) co_await engine::nextFrame();
  while (kData->GetRemainHitCount() > 0) kData->Hit(nullptr);
  kData->Finish();
}

float MemoryGamePlayer::GetTotalDamage(float fCardDamage) const {
  // The factor applies to the sum, not just to the card: attack 10 and card 5 with a factor of 2
  // make 30.
  const float factor = HasAttackSkill() ? m_kSkillData->m_fAttack : 1;
  return (m_fParamAttack + fCardDamage) * factor;
}

// --- defending ---

void MemoryGamePlayer::DoDefence() {
  if (!HasDefenceSkill()) return;
  if (m_kSkillData->m_eSkill == eMemoryGameCardSkill::SKILL_ATTACK_NODAMAGE) return SetShield(true);
  PlayAnimation("DefenceStart", false);
}

void MemoryGamePlayer::SetShield(bool bSpawn) {
  if (!m_kShield) return;
  if (!bSpawn) return m_kShield->Despawn();
  // Moved before each spawn, so the shield appears where the hit point is now.
  m_kShield->object().setPosition(GetHitPoint()->position());
  m_kShield->Spawn();
}

// The result is what DoDamage subtracts, so returning the damage itself blocks the hit entirely.
// The shield item is asked first and works whatever card skill is held. Otherwise a defence skill
// multiplies the base value: 4 with a factor of 2 gives 8.
float MemoryGamePlayer::GetTotalDefence(float fDamage) const {
  if (IsReadyParamSkill(kItemShield)) return fDamage;
  if (!HasDefenceSkill()) return m_fParamDefence;
  if (m_kSkillData->m_eSkill == eMemoryGameCardSkill::SKILL_ATTACK_NODAMAGE) return fDamage;
  return m_fParamDefence * m_kSkillData->m_fDefence;
}

// Returns whether health was lost. Say the maximum is 100 and the limits are 5% and 40%: a hit of
// 30 against defence 28 leaves 2 and is raised to 5, while 60 against 10 leaves 50 and is cut to
// 40. Outside TurnPlay a hit is dropped without any effect.
bool MemoryGamePlayer::DoDamage(float fDamage, std::int32_t iRemainCount, const engine::SceneObject* transProjectile,
                                bool bIgnoreDefenceEffect) {
  if (m_kManager->GetState() != eMemoryGameState::TurnPlay) return false;
  const float defence = bIgnoreDefenceEffect ? 0 : GetTotalDefence(fDamage);
  float damage = std::max(fDamage - defence, 0.0f);
  const float least = m_fMaxHP * ms_fMinDamagePer, most = m_fMaxHP * ms_fMaxDamagePer;
  const bool bShield = m_kShield && m_kShield->IsActive();
  eMinMaxState eBound = eMinMaxState::None;
  // No limits behind an active shield, as the lower one would turn a blocked hit into a loss. A
  // hit that ignores defence keeps its exact amount as well.
  if (!bIgnoreDefenceEffect && !bShield) {
    if (damage < least) eBound = eMinMaxState::Min;
    if (damage > most) eBound = eMinMaxState::Max;
    damage = std::clamp(damage, least, most);
  }
  // May fall below zero, which is why ShowDamage tests for zero or less. It is lowered before the
  // manager is told and before the reaction is chosen.
  m_fHP -= damage;
  m_kManager->OnActorDamage(GetPlayerID(), eBound);
  if (damage > 0) {
    // Defence exceeds the base value only when a skill or item has raised it: 8 over 4 shows
    // "Defence", while 4 against 4 shows "Damage".
    const char* state = bIgnoreDefenceEffect ? "Knuckback" : defence > m_fParamDefence ? "Defence" : "Damage";
    ShowDamage(iRemainCount <= 0, state);
  } else {
    ShowBlocked(iRemainCount <= 0, transProjectile);
  }
  return damage > 0;
}

void MemoryGamePlayer::ShowDamage(bool bLast, const char* strState) {
  // Death waits for the last hit. If health runs out on the first of three, the first two still
  // play the normal reaction and the third plays "Die".
  if (bLast && m_fHP <= 0) {
    PlayVoice("run_voice_death_hit_hero1");
    PlayAnimation("Die", false);
  } else {
    PlayAnimation(strState, true);
    PlayVoice("run_voice_hit_hero1");
  }
}

void MemoryGamePlayer::ShowBlocked(bool bLast, const engine::SceneObject* transProjectile) {
  if (!m_kShield || !m_kShield->IsActive()) return PlayAnimation("Defence", true);
  // A hit without a projectile passes null, and the effect then appears at the shield's own
  // position.
  m_kShield->OnHit((transProjectile ? *transProjectile : m_kShield->object()).position());
  // A shield from a card goes down after the last hit of the attack. One from an item stays, since
  // its life is counted in turns.
  if (bLast && !IsReadyParamSkill(kItemShield)) m_kShield->Despawn();
}

void MemoryGamePlayer::PlayVoice(const char* strSound) const { SoundManager::PlaySFX(strSound, 1); }

// --- skills ---

bool MemoryGamePlayer::HasAttackSkill() const { return Is(m_kSkillData, eSkillKind::Attack); }
bool MemoryGamePlayer::HasDefenceSkill() const { return Is(m_kSkillData, eSkillKind::Defence); }

bool MemoryGamePlayer::AddCardData(const MemoryGameCardData& kData) {
  const MemoryGameCardData* old = m_kSkillData;
  const bool bTake =
      old == nullptr || KindOf(old->m_eSkill) != KindOf(kData.m_eSkill) || old->m_eSkill <= kData.m_eSkill;
  // Only the address is kept, so the card data has to outlive its use here.
  if (bTake) m_kSkillData = &kData;
  m_kManager->OnChangeSkill(GetPlayerID(), &kData);
  if (!bTake) m_kManager->OnChangeSkill(GetPlayerID(), old);  // shows the new skill, then the kept one again
  return bTake;
}

void MemoryGamePlayer::ClearSkillData() {
  // Cleared before the manager is told, so that anything asking this player during those calls
  // finds no skill.
  m_kSkillData = nullptr;
  m_kManager->OnActiveSkill(GetPlayerID(), false);
  m_kManager->OnChangeSkill(GetPlayerID(), nullptr);
}

bool MemoryGamePlayer::IsReadyParamSkill(std::int32_t iID) const {
  const auto item = m_dicUseParamSkill.find(iID);
  // The stored number is the last total turn in which the item still works: with 7 it is ready in
  // turn 7 and no longer in turn 8. Entries that have run out can therefore stay in the map
  // without effect.
  return item != m_dicUseParamSkill.end() && item->second >= m_kManager->GetTotalTurn();
}

}  // namespace client
