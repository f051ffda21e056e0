/*
 * Recognizes, in a running game, which kinds of moves, weapons, bosses, items and track changes
 * are happening right now. Each row of the table pairs a name with a condition on one component,
 * and allKinds() hands the table out. The conditions look at the live state more than at the data
 * alone: an actor has to be alive, a group active, a phase reached. What a class keeps to itself
 * is read through Authored, which finds the field by name in the class's description. Nothing here
 * changes the game or remembers anything between two questions.
 */
#include "tests/games/shooting/kinds/kinds.h"

#include <algorithm>
#include <cassert>
#include <string>
#include <vector>

#include "engine/animation/clip_player.h"
#include "engine/render/particle_system.h"
#include "engine/render/render_settings.h"
#include "engine/scene/description.h"
#include "games/shooting/actor/fx_follow_chunk.h"
#include "games/shooting/actor/shooting_camera.h"
#include "games/shooting/actor/shooting_collider.h"
#include "games/shooting/actor/shooting_field.h"
#include "games/shooting/enemy/shooting_boss.h"
#include "games/shooting/enemy/shooting_enemy.h"
#include "games/shooting/hero/shooting_item.h"
#include "games/shooting/match/shooting_spawner.h"
#include "games/shooting/track/chunk_item.h"
#include "games/shooting/track/track_motion.h"
#include "games/shooting/weapon/auto_turret_group.h"
#include "games/shooting/weapon/auto_turret_group_item.h"
#include "games/shooting/weapon/shooting_bullet.h"
#include "games/shooting/weapon/shooting_charge_shield.h"
#include "games/shooting/weapon/shooting_dead_phase.h"
#include "games/shooting/weapon/shooting_laser.h"

namespace client {
namespace {

using Move = eShootingMoveType;
using Look = eShootingWaveRotationType;
using Step = PatternData::eActionType;

// A field that templates set and that the class keeps to itself, read by the name that templates use.
template <class T, class M>
class Authored {
 public:
  // The name is looked up once, when the constant is built. With assertions on, a renamed field or
  // one of another type stops the program there, before any condition is asked.
  explicit Authored(std::string_view name) : field_(engine::descriptionOf<T>().findField(name)) {
    assert(field_ && field_->type == &engine::valueTypeOf<M>());
  }
  // The cast holds because the constructor compared the field's type with M. An object of a
  // derived class is first converted to T, so the address fits the description of T.
  const M& of(const T& component) const { return *static_cast<const M*>(field_->in(&component)); }

 private:
  // Belongs to the class's description, which has to outlast this.
  const engine::Field* field_;
};

template <class T>
using Refs = std::vector<engine::Ref<T>>;

// These names must match the described fields letter by letter, and the second type must be the
// field's exact type: the compiler checks neither.
const Authored<ShootingActorBase, Refs<engine::ClipPlayer>> kEffectAnimations("m_kEffectAnimations");
const Authored<ShootingActorBase, float> kLimitDamage("m_fLimitDamageFromAttack");
const Authored<ShootingEnemy, std::vector<EnemyAttackInfo>> kAttacks("m_listAttackInfo");
const Authored<ShootingBoss, engine::Ref<engine::SceneObject>> kWeapon("WeaponObj"), kOtherHand("WeaponPos2");
const Authored<ShootingBullet, Refs<AutoTurretGroup>> kCarriedTurrets("m_listTurret");
const Authored<ShootingBullet, bool> kBurstsWhenKilled("m_bPlayDeadPhaseOnKilled");
const Authored<ShootingDeadPhase, bool> kMagnet("m_bBulletMagnet"), kReversed("m_bReverseTeam");
const Authored<AutoTurretGroup, eTurretRotation> kGroupRotation("m_eRotationType");
const Authored<AutoTurretGroup, std::int32_t> kGroupDifficulty("m_iValidDifficulty");
const Authored<AutoTurretGroupItem, eTurretBaseRotation> kTurretRotation("m_eTurretRotationType");
const Authored<AutoTurretGroupItem, bool> kIgnoresStage("m_bIgnoreBulletSpeedScale");
const Authored<TurretBase, std::int32_t> kTurretDifficulty("m_iValidDifficulty");

// --- foes ---

bool lives(const ShootingActorBase& actor) { return actor.IsState(eActorState::Active) && !actor.GetIsHpZero(); }

// Its group's path is behind it.
template <Move kMove>
bool moves(const ShootingEnemy& foe) {
  // As long as a foe follows its group's path, the path moves it and its own move type doesn't
  // show yet. A foe without a path counts at once.
  return lives(foe) && foe.GetMoveType() == kMove && (!foe.GetWave() || foe.GetWave().IsOver());
}

template <Look kLook>
bool looksOnPath(const ShootingEnemy& foe) {
  // This type belongs to the path and not to the foe, so a foe without a path has none to compare.
  return lives(foe) && foe.GetWave() && foe.GetWave().GetRotationType() == kLook;
}

bool isFasterThanAtFirst(const ShootingEnemy& foe) {
  // Read before lives() is asked, so even a dead foe has to have its unit data here.
  const UnitData& unit = *foe.GetUnitData();
  // Both values of the acceleration must be positive, so a foe that is fast for some other reason
  // doesn't count. On a path the speed isn't the foe's own, hence no wave.
  return lives(foe) && !foe.GetWave() && unit.m_fAccDuration > IFloat::Zero && unit.m_fMoveAccMax > IFloat::Zero &&
         foe.GetSpeed(true) > foe.GetDefaultMoveSpeed();
}

bool attacksOnlyWhereItIsHarder(const ShootingEnemy& foe) {
  return lives(foe) && std::ranges::any_of(kAttacks.of(foe), [](const EnemyAttackInfo& attack) {
           // Difficulty 1 is the easiest, so an attack marked 2 or more is missing there. One of
           // its two weapons has to be active, whichever fits the foe's height.
           return attack.m_iDifficulty > 1 &&
                  (attack.m_kLandingAttackWeapon.IsActive() || attack.m_kFlyingAttackWeapon.IsActive());
         });
}

bool isMetAtAnotherHeight(const ShootingEnemy& foe) {
  const ShootingActorBase* hero = ShootingField::current().FindNearUserActor(foe.GetPosition(), 0);
  // One of the two is on the ground and the other in the air. With no hero to be found, the answer
  // is no.
  return lives(foe) && foe.HeightCollision() && hero && hero->IsLanding() != foe.IsLanding();
}

bool losesItsBalloon(const ShootingEnemy& foe) {
  // Asks for no HP instead of lives(), since the clip plays after the foe was shot. Empty
  // references in the list are skipped.
  return foe.GetIsHpZero() && std::ranges::any_of(kEffectAnimations.of(foe),
                                                  [](const auto& player) { return player && player->playing("fall"); });
}

bool takesBulletsAlong(const ShootingEnemy& foe) {
  // Judged by place and time: the foe is dead, and an enemy bullet within its radius, edge
  // included, is just despawning. A radius of zero means that the foe takes none along.
  return foe.IsState(eActorState::Dead) && foe.GetClearBulletRadius() > IFloat::Zero &&
         std::ranges::any_of(ShootingField::current().GetSpawnBullet(eTeam::Enemy), [&foe](const auto* bullet) {
           return bullet->IsState(eActorState::Despawn) &&
                  IVector3::Distance(bullet->GetPosition(), foe.GetPosition()) <= foe.GetClearBulletRadius();
         });
}

// --- turrets and bullets ---

bool isOpponents(const engine::Component& component) {
  // A turret or its group has no team of its own, so the actor above it in the scene's tree
  // answers. Without such an actor it is nobody's.
  const auto* owner = component.object().getAbove<ShootingActorBase>();
  return owner && owner->GetTeam() == eTeam::Enemy;
}

bool isOpponentsBullet(const ShootingBullet& bullet) { return bullet.GetTeam() == eTeam::Enemy; }

template <eTurretRotation kRotation>
bool turnsItsGroup(const AutoTurretGroup& group) {
  return group.IsActive() && kGroupRotation.of(group) == kRotation && isOpponents(group);
}

template <class Condition>
bool hasTurret(const AutoTurretGroup& group, Condition condition) {
  return group.IsActive() && isOpponents(group) &&
         std::ranges::any_of(group.object().children(), [&condition](const auto& child) {
           // Looks at the group's direct children. Those that aren't turrets are passed over.
           const auto* turret = child->template get<AutoTurretGroupItem>();
           return turret && condition(*turret);
         });
}

template <eTurretBaseRotation kRotation>
bool turnsItsTurret(const AutoTurretGroup& group) {
  return hasTurret(group, [](const auto& turret) { return kTurretRotation.of(turret) == kRotation; });
}

bool firesOnlyWhereItIsHarder(const AutoTurretGroup& group) {
  const std::int32_t now = ShootingField::ms_iDeployDifficulty;
  // An active group marked 2 or more is proof enough by itself. A turret can sit in an active
  // group without firing, so its mark is also compared with the current difficulty: one marked 3
  // doesn't count at 2, but does at 3.
  return (group.IsActive() && kGroupDifficulty.of(group) > 1 && isOpponents(group)) ||
         hasTurret(group, [now](const auto& turret) {
           return kTurretDifficulty.of(turret) > 1 && kTurretDifficulty.of(turret) <= now;
         });
}

// --- bosses ---

const BossPhaseInfo* phaseOf(const ShootingBoss& boss) {
  const auto& phases = boss.GetBossData().m_listPhaseInfo;
  // A negative phase becomes a huge number here, so the one comparison below turns away both -1
  // and a phase past the end.
  const auto place = static_cast<std::size_t>(boss.GetCurrPhase());
  // Points into the boss's own data and is null for a dead boss or one without a valid phase, so
  // callers have to check it.
  return lives(boss) && place < phases.size() ? &phases[place] : nullptr;
}

template <Step kStep>
bool does(const ShootingBoss& boss) {
  // Three things can be missing: the phase, its steps and the current step. Each of them leads to
  // null and so to no.
  const PatternData* step = phaseOf(boss) && boss.GetPhaseSteps() ? boss.GetPhaseSteps()->GetPattern() : nullptr;
  return step && step->m_ePatternType == kStep;
}

const ShootingBossMoveData* moveOf(const ShootingBoss& boss) {
  // Null while the boss is doing something other than moving, which is why the rows below ask
  // twice.
  return lives(boss) && boss.GetPhaseSteps() ? boss.GetPhaseSteps()->GetMove() : nullptr;
}

bool hasItsWeaponInTheOtherHand(const ShootingBoss& boss) {
  const auto &weapon = kWeapon.of(boss), &hand = kOtherHand.of(boss);
  // Compares the weapon's present parent in the scene with the other hand, so it is true for as
  // long as the weapon hangs there.
  return lives(boss) && weapon && hand && weapon->parent() == hand.get();
}

// Something of the heroes that reaches the stage's boss, or their skill.
bool breaksArmor(const ShootingActorBase& actor) {
  // The cheap questions come first, as most actors fail them and the boss needn't be looked up.
  if (!actor.IsArmorBreaker() || actor.GetTeam() != eTeam::Player) return false;
  const auto* boss = static_cast<const ShootingBoss*>(ShootingField::current().GetBoss());
  const BossPhaseInfo* phase = boss ? phaseOf(*boss) : nullptr;
  // Without armour in the current phase there is nothing to break.
  if (phase == nullptr || phase->m_fArmor <= IFloat::Zero) return false;
  const std::int32_t player = actor.GetPlayerID();
  // The mask has one bit for each player: player 0 is 1, player 2 is 4. The number is checked
  // first because shifting by a negative one is undefined.
  const bool casts = player >= 0 && (ShootingField::ms_iPlaySkill & 1 << player) != 0;
  const IFloat distance = IVector3::Distance(actor.GetCollisionPos(), boss->GetCollisionPos());
  // A skill counts at any distance. Otherwise the two circles must touch: radii of 0.5 and 3 reach
  // each other up to 3.5.
  return casts || distance <= actor.GetRadius() + boss->GetRadius();
}

// --- items ---

template <eShootingItemType kType>
bool gives(const ShootingItem& item) {
  return item.GetItemData().m_eItemType == kType;
}

// --- the track, on the way to its boss ---

bool isOnItsWay() { return ShootingField::current().GetGameState() == eGameState::Play; }

// The part is a template argument, so that each row can name a plain function without a lambda.
template <ShootingCamera::Part kPart>
bool hasMoved(const ShootingCamera& camera) {
  return isOnItsWay() && !camera.GetOffset(kPart).IsZero();
}

// What a stage sets at its very beginning doesn't count.
bool changesTheHeroesRoom(const ShootingSpawner& spawner) {
  constexpr IFloat kBeginning = IFloat::Create(1000);
  // The limits must be changing at this moment, and the track must have run further than the
  // beginning.
  return isOnItsWay() && spawner.IsPlayerLimitChanging() && TrackMotion::Now().m_fMoveDistance > kBeginning;
}

// Only particles that don't belong to their object do.
bool ridesAlong(const FXFollowChunk& effect) {
  return !TrackMotion::Now().m_fSpeed.IsZero() &&
         std::ranges::any_of(effect.object().allBelow<engine::ParticleSystem>(), [](const auto* particles) {
           // Particles in world space stay behind when their object moves, so they are the ones
           // that have to be carried. An effect that has none in the air just now doesn't count.
           return particles->settings().space == engine::ParticleSpace::World && particles->particleCount() > 0;
         });
}

// The type of the parameter says which component a row is about. Rows that ask for something
// global, such as the arena or the track's height, leave the parameter without a name and don't
// look at it. One component can fit several rows at once.
const Kind kKinds[] = {
    {"move: none", &moves<Move::None>},
    {"move: curve", &moves<Move::Curve>},
    {"move: dash", &moves<Move::Dash>},
    {"move: dash to a hero", &moves<Move::DashToEnemy>},
    {"move: follow", &moves<Move::Follow>},
    {"move: hovering", &moves<Move::Hovering>},
    {"move: stop", &moves<Move::Stop>},
    {"move: growing speed", &isFasterThanAtFirst},
    {"move: speed of the group",
     [](const ShootingEnemy& foe) {
       // The speed in use differs from the one in the unit's data, so it was set from outside.
       return lives(foe) && foe.GetDefaultMoveSpeed() != foe.GetUnitData()->m_fMoveSpeed;
     }},
    {"path: looks nowhere", &looksOnPath<Look::None>},
    {"path: looks forward", &looksOnPath<Look::LookForward>},
    {"path: looks at a hero", &looksOnPath<Look::LookNearPlayer>},
    {"path: looks as at first", &looksOnPath<Look::LookStartRotation>},
    {"foe: walks", [](const ShootingEnemy& foe) { return lives(foe) && foe.IsLanding(); }},
    {"foe: comes only where it is harder",
     [](const ShootingEnemy& foe) { return lives(foe) && foe.GetUnitData()->m_iValidDifficulty > 1; }},
    {"foe: attacks so only where it is harder", &attacksOnlyWhereItIsHarder},
    {"foe: second HP phase", [](const ShootingEnemy& foe) { return lives(foe) && foe.GetCurrPhase() > 0; }},
    {"foe: met at another height", &isMetAtAnotherHeight},
    {"foe: loses its balloon", &losesItsBalloon},
    {"foe: takes bullets along", &takesBulletsAlong},

    {"turret: group looks at a hero", &turnsItsGroup<eTurretRotation::LookOtherTeam>},
    {"turret: group turns", &turnsItsGroup<eTurretRotation::RotationY>},
    {"turret: group swings", &turnsItsGroup<eTurretRotation::PingpongY>},
    {"turret: group is fixed", &turnsItsGroup<eTurretRotation::Fixed>},
    {"turret: looks at a hero from its group", &turnsItsTurret<eTurretBaseRotation::LookOtherTeam_Group>},
    {"turret: looks at a hero", &turnsItsTurret<eTurretBaseRotation::LookOtherTeam_Turret>},
    {"turret: turns", &turnsItsTurret<eTurretBaseRotation::RotationY>},
    {"turret: swings", &turnsItsTurret<eTurretBaseRotation::PingpongY>},
    {"turret: is fixed", &turnsItsTurret<eTurretBaseRotation::Fixed>},
    {"turret: fires only where it is harder", &firesOnlyWhereItIsHarder},
    {"turret: as fast as the stage",
     [](const AutoTurretGroup& group) {
       // With a scale of one a turret that follows the stage fires just like one that ignores it,
       // so there would be nothing to see.
       return ShootingField::ms_fBulletSpeedScale != IFloat::iOne &&
              hasTurret(group, [](const auto& turret) { return !kIgnoresStage.of(turret); });
     }},
    {"bullet: follows a hero",
     [](const ShootingBullet& bullet) {
       return isOpponentsBullet(bullet) && bullet.GetBulletData().m_eBulletMoveType == eBulletMoveType::LookEnemy;
     }},
    {"bullet: changes its speed",
     [](const ShootingBullet& bullet) {
       return isOpponentsBullet(bullet) && !bullet.GetBulletData().m_fSpeedAcc.IsZero();
     }},
    {"bullet: flies a bend",
     [](const ShootingBullet& bullet) {
       return isOpponentsBullet(bullet) && !bullet.GetBulletData().m_fAngleAcc.IsZero();
     }},
    {"bullet: shot down",
     [](const ShootingBullet& bullet) {
       // Needs HP at its spawn, so a bullet that can't be shot down isn't mistaken for one that
       // was.
       return isOpponentsBullet(bullet) && bullet.GetSpawnMaxHP() > IFloat::Zero && bullet.IsKilled();
     }},
    {"bullet: shot down, and bursts",
     [](const ShootingBullet& bullet) {
       return isOpponentsBullet(bullet) && bullet.IsKilled() && kBurstsWhenKilled.of(bullet);
     }},
    {"bullet: carries turrets",
     [](const ShootingBullet& bullet) {
       return isOpponentsBullet(bullet) && std::ranges::any_of(kCarriedTurrets.of(bullet), &AutoTurretGroup::IsActive);
     }},
    {"laser", [](const ShootingLaser& laser) { return laser.GetTeam() == eTeam::Enemy; }},
    {"shield", [](const ShootingChargeShield& shield) { return shield.GetTeam() == eTeam::Enemy; }},
    {"burst: of a foe", [](const ShootingDeadPhase& burst) { return burst.GetTeam() == eTeam::Enemy; }},
    {"burst: for the hero", [](const ShootingDeadPhase& burst) { return kReversed.of(burst); }},
    {"burst: pulls bullets in",
     [](const ShootingDeadPhase& burst) {
       // A magnet with no bullets of its team around has nothing to pull.
       return kMagnet.of(burst) && !ShootingField::current().GetSpawnBullet(burst.GetTeam()).empty();
     }},

    {"boss: passes through", [](const ShootingBoss& boss) { return lives(boss) && boss.IsWaveBoss(); }},
    {"boss: called by another",
     [](const ShootingBoss& boss) { return lives(boss) && !boss.IsWaveBoss() && !boss.IsStageBoss(); }},
    {"boss: arena", [](const ShootingSpawner&) { return ShootingLimits::m_bUseBossLimit; }},
    {"boss: further bodies",
     [](const ShootingActorBase& actor) {
       // These bodies are colliders that pass for a boss, not ShootingBoss components, so the row
       // has to ask all actors.
       return actor.GetClassType() == eShootingActorClassType::Collider && actor.IsBoss() && lives(actor);
     }},
    {"boss: weapon in its other hand", &hasItsWeaponInTheOtherHand},
    {"boss: limited damage of a hit",
     [](const ShootingBoss& boss) { return lives(boss) && kLimitDamage.of(boss) > 0; }},
    {"boss: hit through its armour", &breaksArmor},
    {"boss phase: second one", [](const ShootingBoss& boss) { return phaseOf(boss) && boss.GetCurrPhase() > 0; }},
    {"boss phase: landed, or taken off",
     [](const ShootingBoss& boss) { return phaseOf(boss) && boss.IsLanding() == boss.GetBossData().m_bFly; }},
    {"boss phase: speed of the track",
     [](const ShootingBoss& boss) {
       // Compared exactly: while the track is still on its way to the phase's speed, this isn't
       // true yet.
       return phaseOf(boss) && phaseOf(boss)->m_fChunkSpeed == TrackMotion::Now().m_fSpeed;
     }},
    {"boss phase: armour",
     [](const ShootingBoss& boss) { return phaseOf(boss) && phaseOf(boss)->m_fArmor > IFloat::Zero; }},
    {"boss phase: music", [](const ShootingBoss& boss) { return phaseOf(boss) && !phaseOf(boss)->m_strBGM.empty(); }},
    {"boss phase: music after a while",
     [](const ShootingBoss& boss) {
       return phaseOf(boss) && !phaseOf(boss)->m_strBGM.empty() && phaseOf(boss)->m_fBGMDelay > IFloat::Zero;
     }},
    {"boss phase: without music",
     [](const ShootingBoss& boss) { return phaseOf(boss) && phaseOf(boss)->m_strBGM == "off"; }},
    {"boss step: move", &does<Step::Move>},
    {"boss step: attack", &does<Step::Attack>},
    {"boss step: wait", &does<Step::Wait>},
    {"boss step: pauses its weapon",
     [](const AutoTurretGroup& group) { return group.IsActive() && group.IsPaused() && isOpponents(group); }},
    {"boss move: looks forward",
     [](const ShootingBoss& boss) { return moveOf(boss) && moveOf(boss)->m_eRotationType == Look::LookForward; }},
    {"boss move: headings",
     [](const ShootingBoss& boss) { return moveOf(boss) && !moveOf(boss)->m_listRotation.empty(); }},

    {"item: HP", &gives<eShootingItemType::HP>},
    {"item: power", &gives<eShootingItemType::Power>},
    {"item: skill", &gives<eShootingItemType::Skill>},
    {"item: score", &gives<eShootingItemType::Score>},
    {"item: falls to the ground", [](const ShootingItem& item) { return item.GetItemData().m_bLanding; }},
    {"item: isn't drawn to the hero", [](const ShootingItem& item) { return !item.GetItemData().m_bMagnet; }},

    {"track: pitch", &hasMoved<ShootingCamera::Pitch>},
    {"track: yaw", &hasMoved<ShootingCamera::Yaw>},
    {"track: roll", &hasMoved<ShootingCamera::Roll>},
    {"track: zoom", &hasMoved<ShootingCamera::Zoom>},
    {"track: offsetz", &hasMoved<ShootingCamera::OffsetZ>},
    {"track: in the air", [](const ShootingSpawner&) { return !TrackMotion::Now().IsOnGround(); }},
    {"track: bend", [](const ShootingSpawner&) { return engine::renderSettings().lighting.bend != engine::Vec4(0); }},
    {"track: narrow air", &changesTheHeroesRoom},
    {"track: runs backwards", [](const ShootingSpawner&) { return TrackMotion::Now().m_fSpeed < IFloat::Zero; }},
    {"track: loop with an end",
     [](const ChunkItem& chunk) {
       // Both counts are needed: the data must set a number of loops above zero, and the count
       // kept for this piece of track mustn't be negative.
       return chunk.GetOrigin().iLoopCount >= 0 && chunk.GetOrigin().kChunkData->m_iLoopCount > 0;
     }},
    {"track: effect that rides along", &ridesAlong},
};

}  // namespace

// Views the static table without copying it, so the span can be kept for as long as the program
// runs.
std::span<const Kind> allKinds() { return kKinds; }

}  // namespace client
