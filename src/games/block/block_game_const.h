#pragma once

#include <cstdint>

#include "engine/core/math.h"
#include "village/common/actor_values.h"

namespace client {

// Speeds and lengths of balls are those of the world, sizes on the board interface units.
struct BlockGameConst {
  static constexpr int BOARD_COLUMN_COUNT = 6;
  static constexpr float BOARD_MOVE_SPEED = 500;
  static constexpr int START_ROW_COUNT = 1;
  static constexpr float BRICK_WIDTH = 84;
  static constexpr float BRICK_HEIGHT = 84;
  static constexpr float WEAPON_MUZZLE_ANGLE_LIMIT = 80;  // from straight up
  // The aim guides fade from the first level on and are gone from the second.
  static constexpr float MAX_MUZZLE_DISTANCE = 3;
  static constexpr int MUZZLE_ACTIVE_1 = 50;
  static constexpr int MUZZLE_ACTIVE_1_SHORT = 75;
  static constexpr int MUZZLE_ACTIVE_2 = 25;
  static constexpr int MUZZLE_ACTIVE_2_SHORT = 50;
  // Between the balls of a volley
  static constexpr float BALL_FIRE_CYCLE = 0.1f;
  static constexpr float BALL_FIRE_CYCLE_MIN = 0.06f;
  static constexpr float BALL_FIRE_ACC_PER_COUNT = 0.0005f;
  static constexpr float BALL_SPEED = 2;
  static constexpr float BALL_MAX_SPEED = 5;
  static constexpr float BALL_RADIUS = 0.048f;
  static constexpr float ITEM_SPREAD_ANGLE = 60;  // to either side of straight up
  static constexpr int BALL_WANDERING_CHECK_COUNT = 5;
  static constexpr float BALL_WANDERING_CHECK_TIMEOUT = 4;
  // What an upgrade takes and gives
  static constexpr int ITEM_POWER_BALL_MATERIAL_COUNT = 30;
  static constexpr int ITEM_POWER_BALL_PRODUCT_COUNT = 10;
  static constexpr int ITEM_ULTRA_POWER_BALL_MATERIAL_COUNT = 15;
  static constexpr int ITEM_ULTRA_POWER_BALL_PRODUCT_COUNT = 5;
  static constexpr int BRICK_SHAPE_COUNT = 5;
  static constexpr float CLEAR_BONUS_SCORE = 1;
  static constexpr int CHARGE_XPOWER_STAGE = 10;  // levels
  static constexpr float XPOWER_VOICE_DELAY = 0.5f;
  static constexpr engine::Vec3 FX_POSITION_OFFSET{0, 0, -0.5f};  // effects stand before the board
  static constexpr engine::Vec3 WEAPON_IDLE_ROTATION{-90, 45, 0};

  static constexpr std::uint32_t kBricks = CommonActorUnitValue::g_iActorLayer;
  static constexpr std::uint32_t kItems = CommonActorUnitValue::g_iGroundLayer;
  static constexpr std::uint32_t kObstacles = kBricks | CommonActorUnitValue::g_iWallLayer;
};

enum class BallType : std::int32_t { None, Normal, Power, UltraPower, Count };  // Count: all together
inline constexpr const char* kBallTypeNames[] = {"None", "Normal", "Power", "UltraPower", "Count"};

// What a ball of that type takes from a brick.
constexpr int AttackPointOf(BallType eType) {
  return eType == BallType::UltraPower ? 25 : eType == BallType::Power ? 5 : eType == BallType::Normal ? 1 : 0;
}

}  // namespace client
