#pragma once

#include <span>
#include <string_view>
#include <variant>

namespace client {

class AutoTurretGroup;
class ChunkItem;
class FXFollowChunk;
class ShootingActorBase;
class ShootingBoss;
class ShootingBullet;
class ShootingCamera;
class ShootingChargeShield;
class ShootingDeadPhase;
class ShootingEnemy;
class ShootingItem;
class ShootingLaser;
class ShootingSpawner;

// Something that a stage can show, and how to recognise it in the running game, between two game frames. The function
// is asked about every component of its class that is there and active.
struct Kind {
  template <class T>
  using IsShownBy = bool (*)(const T& component);

  std::string_view name;
  std::variant<IsShownBy<ShootingActorBase>, IsShownBy<ShootingEnemy>, IsShownBy<ShootingBoss>,
               IsShownBy<ShootingBullet>, IsShownBy<ShootingLaser>, IsShownBy<ShootingChargeShield>,
               IsShownBy<ShootingDeadPhase>, IsShownBy<ShootingItem>, IsShownBy<AutoTurretGroup>,
               IsShownBy<ShootingSpawner>, IsShownBy<ShootingCamera>, IsShownBy<ChunkItem>, IsShownBy<FXFollowChunk>>
      isShownBy;
};

std::span<const Kind> allKinds();

}  // namespace client
