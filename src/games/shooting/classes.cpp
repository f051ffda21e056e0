/*
 * Makes the shooting game known to the rest of the program. It registers the game's component
 * classes with the engine, then enters one row, with the game's scene, its video folder and the
 * functions for its data, for the common game manager to use.
 */
#include "games/shooting/classes.h"

#include "engine/scene/class_info.h"
#include "games/shooting/actor/fx_follow_chunk.h"
#include "games/shooting/actor/shooting_camera.h"
#include "games/shooting/actor/shooting_collider.h"
#include "games/shooting/actor/simple_material_control.h"
#include "games/shooting/enemy/opponent_animation_events.h"
#include "games/shooting/enemy/shooting_boss.h"
#include "games/shooting/enemy/shooting_enemy.h"
#include "games/shooting/hero/particle_changer.h"
#include "games/shooting/hero/shooting_item.h"
#include "games/shooting/hero/shooting_player.h"
#include "games/shooting/hero/shooting_player_animation_event.h"
#include "games/shooting/hero/shooting_weapon.h"
#include "games/shooting/hud/panel_shooting_hud.h"
#include "games/shooting/hud/shooting_gauges.h"
#include "games/shooting/hud/shooting_ready.h"
#include "games/shooting/hud/shooting_user_state.h"
#include "games/shooting/match/shooting_manager.h"
#include "games/shooting/match/shooting_spawner.h"
#include "games/shooting/ready_item_texts.h"
#include "games/shooting/track/chunk_boss_pos.h"
#include "games/shooting/track/chunk_player.h"
#include "games/shooting/weapon/auto_turret_group.h"
#include "games/shooting/weapon/auto_turret_group_item.h"
#include "games/shooting/weapon/shooting_bullet.h"
#include "games/shooting/weapon/shooting_charge_shield.h"
#include "games/shooting/weapon/shooting_dead_phase.h"
#include "games/shooting/weapon/shooting_laser.h"
#include "games/shooting/weapon/turret_group.h"
#include "games/shooting/weapon/turret_group_item.h"
#include "lobby/common_game_manager_util.h"

namespace client {

// The classes are split over several calls by subject: match and track, the player, enemies,
// shots, turrets and the display. A new component class belongs in the list that fits it, with its
// header included above.
void RegisterShootingGame() {
  engine::registerClasses<ShootingManager, ShootingSpawner, ShootingCamera, ChunkPlayer, ChunkItem, ChunkBossPos>();
  engine::registerClasses<ShootingPlayer, ShootingPlayerAnimationEvent, ShootingWeapon, ParticleChanger,
                          ShootingItem>();
  engine::registerClasses<ShootingEnemy, ShootingEnemyAnimationEvent, ShootingBoss, ShootingBossAnimationEvent,
                          ShootingBossMove, ShootingCollider, SimpleMaterialControl, FXFollowChunk>();
  engine::registerClasses<ShootingBullet, ShootingLaser, ShootingDeadPhase, ShootingChargeShield>();
  engine::registerClasses<TurretGroup, TurretGroupItem, LaserTurretItem, ShieldTurretItem, AutoTurretGroup,
                          AutoTurretGroupItem>();
  engine::registerClasses<Panel_ShootingHUD, ShootingUserState, ShootingBossState, ShootingEnemyState,
                          ShootingChargeState, ShootingReady>();
  // Being static, the row is built on the first call and stays in place after the function
  // returns, so a reference or pointer to it remains good. ReserveUserData and SetReadyData are
  // static functions of the manager and can be named directly. The score and the hero type come
  // from member functions that need a manager object, so AskManager wraps them into functions that
  // fit the row.
  static const MiniGame kRow{.strScene = "Shooting",
                             .strVideo = "/Video/Shooting/charplay/",
                             .GetReadyItemDesc = GetShootingReadyItemDesc,
                             .ReserveUserData = ShootingManager::ReserveUserData,
                             .SetReadyData = ShootingManager::SetReadyData,
                             .GetScore = AskManager<std::int64_t, ShootingManager, &ShootingManager::GetMyPlayerScore>,
                             .GetHeroType = AskManager<eHeroDefine, ShootingManager, &ShootingManager::GetMyHeroType>};
  // Both game kinds share this one row, so the season game has the same scene, videos and
  // functions as the plain one. A difference between them would need a row of its own.
  CommonGameManagerUtil::Enter(kRow, {eGameDefine::Shooting, eGameDefine::Shooting_Season});
}

}  // namespace client
