#pragma once

#include <array>
#include <cstdint>
#include <string>
#include <vector>

#include "engine/core/math.h"
#include "fixed/iquaternion.h"
#include "games/run/data/run_skill_rows.h"
#include "games/run/data/string_ids.h"

namespace client {

struct RunDifficultyData {
  static void describe(engine::Description& d);

  IFloat gameSpeed = IFloat::iOne;  // how much faster than the clock the game runs
  IFloat initialDistanceForDamage;
  IFloat fallDamageMultiplier, obstacleDamageMultiplier, gravityMultiplier;
};

// The numbers that shape a run. Distances are units of the track, times seconds of the game; the table "RunGlobal"
// tells only what differs.
struct RunGlobalData {
  static void describe(engine::Description& d);

  // --- stages: their ids count by difficulty ---
  std::int32_t STAGE_COUNT = 2;  // of a difficulty
  std::int32_t MAX_STAGE_COUNT = 100;
  std::int32_t STAGE_AVERAGE_LENGTH = 310;
  std::int32_t BONUS_STAGE_START_ID = 101;
  std::int32_t BONUS_STAGE_COUNT = 2;
  std::int32_t SPECIAL_BONUS_STAGE_ID = 201;
  IFloat STAGE_OFFSET_X = IFloat::iTen;        // how far ahead of a runner the next stage begins
  IFloat BLOCK_VISIBLE_RANGE = IFloat::iFive;  // ahead of a runner blocks come, behind they go
  std::vector<RunDifficultyData> DIFFICULTY_DATA;

  // --- the start ---
  IVector3 PLAYER_START_POINT;
  IVector3 PLAYER_START_OFFSET{IFloat::iHalf, IFloat::Zero, IFloat::Zero};  // for each player before
  IFloat PLAYER_READY_SPEED = IFloat::iHalf;
  IFloat PLAYER_READY_DELAY = IFloat::iOneHalf;

  // --- scores ---
  std::array<std::int32_t, 6> SCORE_ITEM{5, 10, 20, 30, 50, 100};
  std::int32_t SCORE_BONUS = 30;
  std::int32_t SCORE_SPECIAL = 30;
  std::int32_t SCORE_OBSTACLE = 50;
  std::string SCORE_EFFECT_RESOURCE_DEFAULT = "ScoreEffect_Default";
  std::string SCORE_EFFECT_RESOURCE_SPECIAL = "ScoreEffect_Special";
  std::string SCORE_EFFECT_RESOURCE_OBSTACLE = "ScoreEffect_Obstacle";
  std::array<std::int64_t, 6> SPECIAL_ITEM_STRING_IDS = string_id::RunSpecialItems;
  std::array<engine::Color, 6> SPECIAL_ITEM_EFFECT_COLORS{
      {{0, 1, 1, 1}, {0, 1, 1, 1}, {1, 0, 0, 1}, {0, 1, 0, 1}, {1, 0, 1, 1}, {1, 1, 0, 1}}};
  engine::Color DEFAULT_SCORE_EFFECT_COLOR{1, 1, 1, 1};
  engine::Color OBSTACLE_SCORE_EFFECT_COLOR{1, 0, 0, 1};

  // --- ready items: for each level ---
  std::int32_t MAX_UPGRADE_LEVEL = 50;
  IFloat READY_ITEM_INCREASE_MAX_HP = IFloat::Zero1;
  IFloat READY_ITEM_INCREASE_RECOVER_HP = IFloat::Zero2;
  IFloat READY_ITEM_INCREASE_ITEM_DURATION = IFloat::Zero05;
  IFloat READY_ITEM_INCREASE_BONUS_TIME = IFloat::Create(0.25f);

  // --- health ---
  IFloat MAX_HP = IFloat::iHundred;
  IFloat TIME_DAMAGE_FACTOR1 = IFloat::Create(0.0067f);  // more a second for each unit run
  IFloat TIME_DAMAGE_FACTOR2 = IFloat::iTwo;             // a second
  IFloat OBSTACLE_DAMAGE_FACTOR1 = IFloat::Zero2;        // shares of a runner's health
  IFloat OBSTACLE_DAMAGE_FACTOR2 = IFloat::Zero2;
  IFloat OBSTACLE_DAMAGE_FACTOR3 = IFloat::Zero2;
  IFloat OBSTACLE_DAMAGE_MIN = IFloat::Zero1;
  IFloat OBSTACLE_DAMAGE_MAX = IFloat::ZeroDot4;
  IFloat REVIVAL_DAMAGE_DISTANCE_FACTOR = IFloat::ZeroDot8;
  IFloat BONUS_DURATION = IFloat::Create(15);
  IFloat DEATH_Y = IFloat::Create(-4);

  // --- movement ---
  IFloat MAX_MOVE_SPEED = IFloat::Create(30);
  IFloat DAMAGE_VELOCITY_REDUCTION = IFloat::iTwo;
  IFloat DAMAGE_VELOCITY_RECOVER_SPEED = IFloat::iTwo;
  IFloat SPEED_DEFAULT = IFloat::iFour;
  IFloat SPEED_MULTIPLIER = IFloat::Create(1.25f);
  IFloat GRAVITY_DEFAULT = IFloat::Create(-24);
  IFloat GRAVITY_MULTIPLIER = IFloat::Create(1.0417f);
  IFloat SPEED_TRANSFORM = IFloat::iSix;        // flying, where stages are laid out
  IFloat SPEED_DASH_MULTIPLIER = IFloat::iTwo;  // the same
  IFloat VELOCITY_JUMP_DEFAULT = IFloat::Create(8);
  IFloat VELOCITY_JUMP_TRANSFORM = IFloat::iFour;
  IFloat VELOCITY_JUMP_BLOCK = IFloat::Create(12);
  IFloat VELOCITY_JUMP_REVIVAL = IFloat::Create(15);
  IFloat VELOCITY_JUMP_ESCAPE = IFloat::Create(17);

  // --- the body ---
  IFloat HEIGHT_DEFAULT = IFloat::ZeroDot8;
  IFloat HALF_WIDTH_DEFAULT = IFloat::Zero2;
  IFloat COLLISION_CHECK_DISTANCE = IFloat::Zero3;
  IVector2 OBSTACLE_COLLISION_CHECK_OFFSET_DEFAULT = IVector2::Create(0.2f, -0.1f);
  IVector2 OBSTACLE_COLLISION_CHECK_OFFSET_DASH = IVector2::Create(0.6f, -0.1f);
  IFloat COLLISION_CHECK_RADIUS_DEFAULT = IFloat::ZeroDot4;
  IFloat COLLISION_CHECK_RADIUS_TRANSFORM = IFloat::ZeroDot7;
  IFloat GIANT_SCALE_MULTIPLIER = IFloat::iTwo;
  IFloat VISIBLE_HEIGHT = IFloat::iOne;

  // --- the picture ---
  IVector3 CAMERA_POSITION = IVector3::Create(3.5f, 2.26f, -7.3f);  // from the runner
  IQuaternion CAMERA_ROTATION = IQuaternion::Identity;
  float CAMERA_FOV = 45;
  IFloat CAMERA_FOLLOW_SPEED = IFloat::Zero1;
  IFloat CAMERA_FOLLOW_SPEED_LERP_SPEED = IFloat::Create(0.005f);
  float CAMERA_SHAKE_INTENSITY = 0.5f;
  float CAMERA_SHAKE_FREQUENCY = 25;
  float CAMERA_SHAKE_RECOVERY_SPEED = 1.5f;
  std::string SECOND_JUMP_FX = "FX_SecondJump";
  std::string LANDING_FX = "FX_Landing";
  std::string GET_ITEM_FX = "FX_GetCoin";
  float OTHER_PLAYER_ALPHA = 0.7f;

  std::vector<RunCommonSkillData> COMMON_SKILL_DATA;
};

}  // namespace client
