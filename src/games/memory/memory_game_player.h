#pragma once

#include <cstdint>
#include <map>
#include <string_view>
#include <vector>

#include "games/memory/memory_game_user_data.h"
#include "games/memory/memory_projectile_data.h"
#include "village/actors/mmo_actor_base.h"

namespace engine {
class ParticleSystem;
}

namespace client {

enum class eMemoryGameCardSkill : std::int32_t;
class MemoryGameDummy;
class MemoryGameManager;
class MemoryShield;

enum class eMinMaxState : std::int32_t { None, Min, Max };  // how a hit was bounded

// A participant's avatar on the stage, with its hit points, its strength, and the one skill that it holds.
class MemoryGamePlayer : public MMOActorBase {
 public:
  static constexpr float ms_fDefaultHP = 10;
  static constexpr std::int32_t ms_iDefaultAttackCount = 1;
  static constexpr float ms_fMinDamagePer = 0.1f, ms_fMaxDamagePer = 0.4f;  // of a hit, as shares of all hit points

  void SetManager(MemoryGameManager& kManager);
  void SetUserData(MemoryGameUserDataPtr kUserData);
  void UpdateUserData();  // after a change of the participant's levels
  void SetUserCustomData(const MMOUserCustomData& kData) override;
  void SpawnPlayer();
  void PlayAnimation(std::string_view strState, bool bForce);

  // --- fighting ---
  void DoAttack(MemoryProjectileDataPtr kData);
  void FireProjectile(std::int32_t iAttackID);  // the attack's movement has come that far
  void DoDefence();
  void SetShield(bool bSpawn);
  // True where it hurt. A hit without a projectile has none to show.
  bool DoDamage(float fDamage, std::int32_t iRemainCount, const engine::SceneObject* transProjectile,
                bool bIgnoreDefenceEffect);
  void DoCeremony() { PlayAnimation("Ceremony", false); }
  float GetTotalDamage(float fCardDamage) const;
  float GetTotalDefence(float fDamage) const;

  // --- skills ---
  bool AddCardData(const MemoryGameCardData& kData);  // false where it keeps a better one
  void ClearSkillData();
  const MemoryGameCardData* GetSkillData() const { return m_kSkillData; }
  bool HasAttackSkill() const;
  bool HasDefenceSkill() const;
  void SetReadyParamSkill(std::int32_t iID, std::int32_t iValidTurn) { m_dicUseParamSkill[iID] = iValidTurn; }
  bool IsReadyParamSkill(std::int32_t iID) const;

  std::int32_t GetPlayerID() const { return m_kUserData ? m_kUserData->GetPlayerID() : -1; }
  float GetHP() const { return m_fHP; }
  float GetMaxHP() const { return m_fMaxHP; }
  float GetDamage() const { return m_fParamAttack; }
  float GetDefence() const { return m_fParamDefence; }
  std::int32_t GetAttackCount() const { return ms_iDefaultAttackCount; }
  float GetActorHeight() const { return m_fActorHeight; }
  engine::SceneObject* GetHitPoint() const;
  MemoryGameDummy* GetDummyLogic() const;
  void SetDead(bool bDead) { m_bDead = bDead; }
  bool IsDead() const { return m_bDead; }

  static void describe(engine::Description& d);
  void onCreate() override;

 private:
  void CheckHeight();
  engine::Routine ProcessFire(std::int32_t iAttackID, MemoryProjectileDataPtr kData);
  engine::Routine HitWithoutProjectile(MemoryProjectileDataPtr kData);
  engine::SceneObject* GetFirePos(std::int32_t iAttackID) const;
  void ShowDamage(bool bLast, const char* strState);
  void ShowBlocked(bool bLast, const engine::SceneObject* transProjectile);
  void PlayVoice(const char* strSound) const;

  std::vector<engine::Ref<engine::SceneObject>> m_transFirePos;  // by attack
  engine::Ref<MemoryShield> m_kShield;
  engine::Ref<engine::ParticleSystem> m_kFXSpawn;
  engine::Ref<MemoryGameManager> m_kManager;
  float m_fMaxHP = 0, m_fHP = 0;
  float m_fParamAttack = 0, m_fParamDefence = 0;
  float m_fActorHeight = 1;
  bool m_bDead = false;  // has fallen
  MemoryGameUserDataPtr m_kUserData;
  MemoryProjectileDataPtr m_kAttackData;
  const MemoryGameCardData* m_kSkillData = nullptr;
  std::map<std::int32_t, std::int32_t> m_dicUseParamSkill;  // the last turn in which an item counts
  engine::Ref<MemoryGameDummy> m_kDummyLogic;
  engine::Ref<engine::Animator> m_kAnimator;
  engine::Ref<engine::SceneObject> m_transHitPoint;
};

}  // namespace client
