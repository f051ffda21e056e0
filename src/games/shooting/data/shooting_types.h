#pragma once

#include <cstdint>

// The kinds and states of everything that takes part in the shooting game.
namespace client {

enum class eShootingActorClassType : std::int32_t {
  None,
  Player,
  Enemy,
  Boss,
  Bullet,
  ChargeShield,
  Collider,
  DeadPhase,
  Laser
};

// What an actor counts as where two of them meet: a body, or something that a body has sent out.
enum class eActorType : std::int32_t { Actor, Bullet, ChargeShield, Laser };
inline constexpr const char* kActorTypeNames[] = {"Actor", "Bullet", "ChargeShield", "Laser"};
inline const auto& enumNames(eActorType) { return kActorTypeNames; }

enum class eCollisionShape : std::int32_t { Sphere, Hemisphere };
inline constexpr const char* kCollisionShapeNames[] = {"Sphere", "Hemisphere"};
inline const auto& enumNames(eCollisionShape) { return kCollisionShapeNames; }

enum class eActorState : std::int32_t { None, NewSpawn, Spawn, Ready, Active, Phase, Dead, Despawn, Ceremony, Escape };

// The match, from its loading to the next stage.
enum class eGameState : std::int32_t { None, Start, StartEvent, Play, BossReady, BossPlay, Event, BossDead, End };

// How an enemy moves once it has flown its group's path.
enum class eShootingMoveType : std::int32_t { None, Curve, Dash, DashToEnemy, Follow, Hovering, Stop };

// Where an actor looks on its way.
enum class eShootingWaveRotationType : std::int32_t { None, LookForward, LookNearPlayer, LookStartRotation };
inline constexpr const char* kWaveRotationNames[] = {"None", "LookForward", "LookNearPlayer", "LookStartRotation"};
inline const auto& enumNames(eShootingWaveRotationType) { return kWaveRotationNames; }

enum class eBulletMoveType : std::int32_t { Direction, LookEnemy };
inline constexpr const char* kBulletMoveNames[] = {"Direction", "LookEnemy"};
inline const auto& enumNames(eBulletMoveType) { return kBulletMoveNames; }

enum class eShootingItemType : std::int32_t { None, HP, Power, Skill, Score, Count };

// What players take into a match, from 1 on.
enum class eShootingReadyItemIndex : std::int32_t {
  None,
  IncreaseMaxHP,
  IncreaseDamage,
  IncreaseXPower,
  IncreaseSkill,
  AutoFire,
  AddLife
};

}  // namespace client
