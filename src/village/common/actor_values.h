#pragma once

#include <array>
#include <cstdint>

#include "engine/core/math.h"
#include "net/socket/village_values.h"

namespace client {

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
