/*
 * Handles a runner's death, damage, health, items and extra skills. Revive and Escape wait in the
 * runner's DieHandler and return true once they have dealt with a death, which also ends their
 * skill. Damage, healing and charging are done in OnStart and not taken back, while damage
 * factors, blinking and replaced skills last until OnStop. The magnet works anew at every update.
 * The shield has no class of its own, as its presence is all that counts.
 */
#include <cmath>

#include "games/run/actor/run_block.h"
#include "games/run/actor/run_fx.h"
#include "games/run/actor/run_sounds.h"
#include "games/run/runner/run_effect.h"
#include "games/run/runner/run_effects.h"
#include "games/run/runner/run_hero.h"
#include "games/run/runner/run_player.h"

// Effects that decide whether a runner survives, how he scores, and what else he can do.
namespace client {
namespace {

using Priority = eRunPlayerDeathHandlerPriority;

// --- death ---

// Brings the runner back from one death, and is used up by that.
class RunEffectRevive : public RunEffect {
 protected:
  bool OnInitialize() override { return m_fFloatValue1 > IFloat::Zero; }
  bool OnStart() override {
    // The priority places this handler among the others that may answer a death. It is bound to
    // this effect, so OnStop must remove it again.
    m_kOwner->DieHandler.Add<&RunEffectRevive::HandleRevive>(*this, static_cast<std::int32_t>(Priority::Skill_Revive),
                                                             false);
    return true;
  }
  void OnStop() override { m_kOwner->DieHandler.Remove<&RunEffectRevive::HandleRevive>(*this); }

 private:
  bool HandleRevive() {
    m_kOwner->Revive(m_fFloatValue1);
    // Goes to the whole skill, so the effects that came with this one end too, and a second death
    // finds no handler of theirs. True reports the death as dealt with.
    Stop(true);
    return true;
  }
};

// The same for a fall, which costs some health.
class RunEffectEscape : public RunEffect {
 protected:
  bool OnStart() override {
    m_kOwner->DieHandler.Add<&RunEffectEscape::HandleRevive>(*this, static_cast<std::int32_t>(Priority::Skill_Escape),
                                                             false);
    return true;
  }
  void OnStop() override { m_kOwner->DieHandler.Remove<&RunEffectEscape::HandleRevive>(*this); }

 private:
  bool HandleRevive() {
    // Without health left he didn't die by falling alone, and this effect leaves the death to
    // others.
    if (m_kOwner->GetHP() <= IFloat::Zero) return false;
    // Still above the depth at which a fall kills, so the death has another cause.
    if (m_kOwner->GetPosition().Y > m_kOwner->GetGlobalData().DEATH_Y) return false;
    if (m_fFloatValue1 > IFloat::Zero) {
      // A share of the full health, not of what is left: with a maximum of 200, a value of 0.1 and
      // a multiplier of 1.5 the fall costs 30. A value of zero makes the escape free.
      m_kOwner->LoseHP(m_kOwner->GetMaxHP() * m_fFloatValue1 * m_kOwner->GetDifficultyData().fallDamageMultiplier);
      // The cost itself can take the last health. Then the death stands, and the effect isn't used
      // up.
      if (m_kOwner->GetHP() <= IFloat::Zero) return false;
    }
    // Comes before Stop, because effects of the same skill may ask for the state in their OnStop,
    // as RunEffectFly does.
    m_kOwner->ChangeState(RunPlayer::ePlayerState::Escape);
    Stop(true);
    return true;
  }
};

// --- damage and health ---

// One hit.
class RunEffectDamage : public RunEffect {
 protected:
  bool OnStart() override {
    m_kOwner->LoseHP(m_kOwner->CalculateObstacleDamage());
    // Tested after the loss: only a survivor flinches, gets SetInvalid and charges his skill by
    // one. The sounds below are played for a deadly hit as well.
    if (m_kOwner->GetHP() > IFloat::Zero) {
      if (RunHero* model = m_kOwner->GetActor()) model->DoAnimationState(eActorAnimationState::ACTOR_ANISTATE_DAMAGE);
      m_kOwner->SetInvalid();
      m_kOwner->ChargeSkill(eRunSkillChargeMethod::Damage, IFloat::iOne);
    }
    RunUtil::PlaySFX(OfHero(eRunSFXIndex::Voice_Hit_Hero1, m_kOwner->GetHeroType()), m_kOwner);
    RunUtil::PlaySFX(eRunSFXIndex::Block_Hit, m_kOwner);
    return true;
  }
};

class RunEffectChangeDamage : public RunEffect {
 protected:
  // Must be above zero, as OnStop takes the factor back by its reciprocal: 0.5 is undone by 2.
  bool OnInitialize() override { return m_fFloatValue1 > IFloat::Zero; }
  bool OnStart() override {
    m_kOwner->SetDamageMultiplier(m_fFloatValue1);
    return true;
  }
  void OnStop() override { m_kOwner->SetDamageMultiplier(IFloat::iOne / m_fFloatValue1); }
};

// Nothing hurts him, and he blinks.
class RunEffectInvalid : public RunEffect {
 protected:
  bool OnStart() override {
    m_kOwner->SetTopmost(true);
    return true;
  }
  void OnUpdate() override {
    constexpr float kPalest = 0.4f, kSpan = 0.6f;
    const float time = GetElapsedTime().AsFloat() * static_cast<float>(m_iIntValue1) + 1;
    // Alpha swings evenly between 0.4 and 1, once in 1.2 / m_iIntValue1 of elapsed time. The 1
    // added to the time makes it start at 0.6, sink to 0.4 and then rise, so the change shows at
    // once.
    m_kOwner->SetAlpha(kPalest + kSpan - std::abs(std::fmod(time, 2 * kSpan) - kSpan));
  }
  void OnStop() override {
    // The blinking can stop at any alpha, so he is made fully opaque here.
    m_kOwner->SetAlpha(1);
    m_kOwner->SetTopmost(false);
  }
};

class RunEffectIgnoreTimeDamage : public RunEffect {
 protected:
  bool OnStart() override {
    m_kOwner->IgnoreTimeDamage(true);
    return true;
  }
  void OnStop() override { m_kOwner->IgnoreTimeDamage(false); }
};

class RunEffectRecoverHP : public RunEffect {
 protected:
  bool OnInitialize() override { return m_fFloatValue1 > IFloat::Zero; }
  bool OnStart() override {
    const bool isShare = Data().boolValue1;
    const IFloat health = m_fFloatValue1 * m_kOwner->GetRecoverHPMultiplier();
    // With the flag the value is a share of the maximum: 0.2 with a multiplier of 1.5 and a
    // maximum of 200 heals 60. Without it the value is the health itself, so 20 heals 30.
    m_kOwner->IncreaseHP(isShare ? health * m_kOwner->GetMaxHP() : health);
    return true;
  }
};

// --- items ---

class RunEffectMagnet : public RunEffect {
 protected:
  bool OnStart() override {
    constexpr std::size_t kMany = 64;
    m_listItem.reserve(kMany);  // its frames take no memory
    RunUtil::PlaySFX(eRunSFXIndex::Magnet_Loop, m_kOwner);
    return true;
  }
  void OnStop() override { RunUtil::StopSFX(eRunSFXIndex::Magnet_Loop, m_kOwner); }
  void OnUpdate() override {
    // While he is in another state, such as Escape, the items stay where they are, though the
    // effect goes on.
    if (m_kOwner->GetState() != RunPlayer::ePlayerState::Active) return;
    // Searched afresh every frame, so no pointer is kept to an item that may have been taken
    // meanwhile.
    m_listItem.clear();
    const IVector2 center = m_kOwner->GetCenter();
    RunField::current().FindBlocksInRange(eRunBlockType::Item, center, m_fFloatValue1, false, m_kOwner, false,
                                          m_listItem);
    for (RunBlock* item : m_listItem) {
      const IVector3& place = item->GetPosition();
      // Every item in range comes one step nearer to the runner's centre; the step depends on the
      // row's speed and on where the item is along the track.
      item->SetPosition(
          IVector3::MoveTowards(place, center.ToIVector3(), m_kOwner->GetMagnetStep(m_fFloatValue2, place.X)));
    }
  }

 private:
  RunField::Blocks m_listItem;
};

class RunEffectUpgradeScoreItem : public RunEffect {
 protected:
  bool OnInitialize() override {
    return m_fFloatValue1 > IFloat::Zero && m_fFloatValue2 > IFloat::Zero && m_iIntValue1 > 0;
  }
  bool OnStart() override {
    RunField::Blocks items;
    RunField::current().FindBlocksInRange(eRunBlockType::Item, m_kOwner->GetCenter(), m_fFloatValue1, true, m_kOwner,
                                          false, items);
    bool any = false;
    for (RunBlock* item : items) {
      // Only the lowest score items are raised; others in range stay as they are.
      if (item->GetItemType() != eRunItemType::Score_1) continue;
      // An item can refuse the upgrade, and then it brings neither particles nor sound.
      if (!item->UpgradeItem(m_iIntValue1, m_fFloatValue2.AsFloat())) continue;
      any = true;
      if (m_kOwner->IsMyPlayer()) RunUtil::PlayFX(Data().stringValue1, item->GetPosition().AsVector3());
    }
    // One sound for the whole lot, however many items changed. With none changed it is silent, but
    // the effect still counts as started.
    if (any) RunUtil::PlaySFX(eRunSFXIndex::Item_Replace, m_kOwner);
    return true;
  }
};

// --- other skills ---

class RunEffectChargeSkill : public RunEffect {
 protected:
  bool OnInitialize() override { return m_fFloatValue1 > IFloat::Zero; }
  bool OnStart() override {
    m_kOwner->ChargeHeroSkill(m_iIntValue1, m_fFloatValue1);
    return true;
  }
};

// Accepts 1 up to Count - 1, so 0, negative numbers and Count itself are refused before they are
// cast to the enum.
bool IsCommonSkill(std::int32_t iID) { return iID > 0 && iID < static_cast<std::int32_t>(eRunCommonSkillID::Count); }

class RunEffectPlayCommonSkill : public RunEffect {
 protected:
  // Reads the row's own value and not m_iIntValue1, since an upgrade would turn one ID into
  // another.
  bool OnInitialize() override { return IsCommonSkill(Data().intValue1); }
  bool OnStart() override {
    m_kOwner->StartCommonSkill(static_cast<eRunCommonSkillID>(Data().intValue1));
    return true;
  }
};

class RunEffectReplaceCommonSkill : public RunEffect {
 protected:
  bool OnInitialize() override { return IsCommonSkill(Data().intValue1) && IsCommonSkill(Data().intValue2); }
  bool OnStart() override {
    m_kOwner->ReplaceCommonSkill(GetSource(), static_cast<eRunCommonSkillID>(Data().intValue2));
    return true;
  }
  // Replacing a skill by itself puts the original back.
  void OnStop() override { m_kOwner->ReplaceCommonSkill(GetSource(), GetSource()); }

 private:
  eRunCommonSkillID GetSource() const { return static_cast<eRunCommonSkillID>(Data().intValue1); }
};

}  // namespace

std::unique_ptr<RunEffect> RunEffectUtil::CreateSurvivalEffect(eRunEffectType eType) {
  switch (eType) {
    case eRunEffectType::Revive:
      return std::make_unique<RunEffectRevive>();
    case eRunEffectType::Escape:
      return std::make_unique<RunEffectEscape>();
    case eRunEffectType::Damage:
      return std::make_unique<RunEffectDamage>();
    case eRunEffectType::ChangeDamage:
      return std::make_unique<RunEffectChangeDamage>();
    case eRunEffectType::Invalid:
      return std::make_unique<RunEffectInvalid>();
    case eRunEffectType::Shield:  // takes the next hit, as long as it is there
      // The bare base class: its hooks do nothing, but Start and Stop still tell the runner that
      // it has come or gone.
      return std::make_unique<RunEffect>();
    case eRunEffectType::IgnoreTimeDamage:
      return std::make_unique<RunEffectIgnoreTimeDamage>();
    case eRunEffectType::RecoverHP:
      return std::make_unique<RunEffectRecoverHP>();
    case eRunEffectType::Magnet:
      return std::make_unique<RunEffectMagnet>();
    case eRunEffectType::UpgradeScoreItem:
      return std::make_unique<RunEffectUpgradeScoreItem>();
    case eRunEffectType::ChargeSkill:
      return std::make_unique<RunEffectChargeSkill>();
    case eRunEffectType::PlayCommonSkill:
      return std::make_unique<RunEffectPlayCommonSkill>();
    case eRunEffectType::ReplaceCommonSkill:
      return std::make_unique<RunEffectReplaceCommonSkill>();
    default:
      return nullptr;
  }
}

}  // namespace client
