#pragma once

#include <array>
#include <cstdint>

#include "engine/core/math.h"

// What avatars can do and show. The numbers travel over the game socket.
namespace client {

enum eMMOActorAction : std::uint8_t {
  MMO_ACTOR_ACTION_NONE,
  MMO_ACTOR_ACTION_JUMP,
  MMO_ACTOR_ACTION_FISHING,
  MMO_ACTOR_ACTION_GETOFF_LOCAL_PROP,
  MMO_ACTOR_ACTION_SIT,
  MMO_ACTOR_ACTION_STANDUP,
  MMO_ACTOR_ACTION_LIE,
  MMO_ACTOR_ACTION_HI,
  MMO_ACTOR_ACTION_DANCE1,
  MMO_ACTOR_ACTION_DANCE2,
  MMO_ACTOR_ACTION_DANCE3,
  MMO_ACTOR_ACTION_DANCE4,
  MMO_ACTOR_ACTION_DANCE5,
  MMO_ACTOR_ACTION_DICE1,
  MMO_ACTOR_ACTION_DICE2,
  MMO_ACTOR_ACTION_DICE3,
  MMO_ACTOR_ACTION_DICE4,
  MMO_ACTOR_ACTION_FREEZE,
  MMO_ACTOR_ACTION_FREEZE_END,
  MMO_ACTOR_ACTION_SNAPSHOT,
  MMO_ACTOR_ACTION_FISHING_IDLE,
  MMO_ACTOR_ACTION_FISHING_THROW,
  MMO_ACTOR_ACTION_FISHING_TAKEBAIT,
  MMO_ACTOR_ACTION_FISHING_PULL,
  MMO_ACTOR_ACTION_FISHING_CATCH,
  MMO_ACTOR_ACTION_FISHING_PUT,
  MMO_ACTOR_ACTION_FISHING_MISS,
  MMO_ACTOR_ACTION_FISHING_CANCEL,
  MMO_ACTOR_ACTION_WATERGUN,
  MMO_ACTOR_ACTION_PET1,
  MMO_ACTOR_ACTION_PET2,
  MMO_ACTOR_ACTION_PET3,
  MMO_ACTOR_ACTION_PET4,
  MMO_ACTOR_ACTION_Count
};

enum eMMOActorAnimationState : std::int32_t {
  MMO_ACTOR_ANISTATE_NONE,
  MMO_ACTOR_ANISTATE_IDLE,
  MMO_ACTOR_ANISTATE_WALK,
  MMO_ACTOR_ANISTATE_RUN,
  MMO_ACTOR_ANISTATE_JUMP,
  MMO_ACTOR_ANISTATE_EMOTION,
  MMO_ACTOR_ANISTATE_SIT,
  MMO_ACTOR_ANISTATE_LIE,
  MMO_ACTOR_ANISTATE_HANG_JUMP,
  MMO_ACTOR_ANISTATE_SWIM_IDLE,
  MMO_ACTOR_ANISTATE_SWIM,
  MMO_ACTOR_ANISTATE_FISHING_THROW,
  MMO_ACTOR_ANISTATE_FISHING_PULL,
  MMO_ACTOR_ANISTATE_FISHING_CATCH,
  MMO_ACTOR_ANISTATE_FISHING_PUT,
  MMO_ACTOR_ANISTATE_FISHING_MISS,
  MMO_ACTOR_ANISTATE_FISHING_CANCEL,
  MMO_ACTOR_ANISTATE_ACTION_SIT,
  MMO_ACTOR_ANISTATE_ACTION_START = MMO_ACTOR_ANISTATE_ACTION_SIT,
  MMO_ACTOR_ANISTATE_ACTION_SIT_LOOP,
  MMO_ACTOR_ANISTATE_ACTION_STANDUP,
  MMO_ACTOR_ANISTATE_ACTION_LIE,
  MMO_ACTOR_ANISTATE_ACTION_LIE_LOOP,
  MMO_ACTOR_ANISTATE_ACTION_HI,
  MMO_ACTOR_ANISTATE_ACTION_DANCE1,
  MMO_ACTOR_ANISTATE_ACTION_DANCE2,
  MMO_ACTOR_ANISTATE_ACTION_DANCE3,
  MMO_ACTOR_ANISTATE_ACTION_DANCE4,
  MMO_ACTOR_ANISTATE_ACTION_DANCE5,
  MMO_ACTOR_ANISTATE_ACTION_DICE,
  MMO_ACTOR_ANISTATE_ACTION_FREEZE,
  MMO_ACTOR_ANISTATE_ACTION_END,
  MMO_ACTOR_ANISTATE_ATTACK,
  MMO_ACTOR_ANISTATE_EAT,
  MMO_ACTOR_ANISTATE_IDLE_HUNGRY,
  MMO_ACTOR_ANISTATE_WALK_HUNGRY,
  MMO_ACTOR_ANISTATE_RUN_HUNGRY,
  MMO_ACTOR_ANISTATE_STROKE,
  MMO_ACTOR_ANISTATE_FEED,
  MMO_ACTOR_ANISTATE_RIDE_SEESAW = 101,
  MMO_ACTOR_ANISTATE_RIDE_START = MMO_ACTOR_ANISTATE_RIDE_SEESAW,
  MMO_ACTOR_ANISTATE_RIDE_MERRYGOROUND,
  MMO_ACTOR_ANISTATE_RIDE_SWING,
  MMO_ACTOR_ANISTATE_RIDE_SPRING,
  MMO_ACTOR_ANISTATE_RIDE_SLIDE,
  MMO_ACTOR_ANISTATE_RIDE_HANG,
  MMO_ACTOR_ANISTATE_RIDE_END
};

// The picture of an action in the atlas of the action picker bears its name.
const char* GetActionName(eMMOActorAction eAction);

// Where things of the village stand, and how they fall.
struct CommonActorUnitValue {
  static constexpr bool UseGravity = true;
  static constexpr float g_fGravity = 20;
  static constexpr engine::Vec3 g_vGravity{0, -g_fGravity, 0};

  static constexpr int g_iWaterLayerNumber = 4;
  static constexpr int g_iInterfaceLayerNumber = 5;
  static constexpr int g_iActorLayerNumber = 9;
  static constexpr int g_iNetPropLayerNumber = 17;
  static constexpr std::uint32_t g_iWaterLayer = 1u << g_iWaterLayerNumber;
  static constexpr std::uint32_t g_iInterfaceLayer = 1u << g_iInterfaceLayerNumber;
  static constexpr std::uint32_t g_iActorLayer = 1u << g_iActorLayerNumber;
  static constexpr std::uint32_t g_iGroundLayer = 1u << 13;
  static constexpr std::uint32_t g_iWallLayer = 1u << 14;
  static constexpr std::uint32_t g_iPropLayer = 1u << 15;
  static constexpr std::uint32_t g_iLocalPropLayer = 1u << 16;
  static constexpr std::uint32_t g_iNetPropLayer = 1u << g_iNetPropLayerNumber;
  // What an avatar can stand on.
  static constexpr std::uint32_t GroundArea =
      g_iGroundLayer | g_iPropLayer | g_iWaterLayer | g_iLocalPropLayer | g_iNetPropLayer;
};

}  // namespace client
