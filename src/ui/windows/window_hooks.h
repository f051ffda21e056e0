#pragma once

#include <cstdint>
#include <functional>
#include <string>

#include "net/web/recv_shop_data.h"
#include "ui/windows/window_callbacks.h"

namespace client {

// What windows and panels need of those parts of the client that build on them. Each part fills in its own; what is
// empty does nothing.
struct WindowHooks {
  std::function<void(int iIndex)> PlayUISound;  // one of the interface's short sounds
  std::function<void()> GotoFirstScene;         // logs out
  std::function<void()> GotoLobbyScene;

  // The village.
  std::function<void(float fZoom)> SetZoom;  // of its camera
  std::function<void()> RestoreZoom;
  std::function<void(bool bEnable)> SetStickEnable;
  std::function<void(bool bEnable)> SetStickCollider;
  std::function<bool()> CancelFishing;  // false where nobody fishes
  // False where the village has no top bar.
  std::function<bool(eShopCategory eCategory, const OnCommonFunc& funcClose)> OpenVillageShop;

  // From the server's information.
  std::int32_t iWorkbookActive = 1;  // -1: off, 0: with a waiting time between solvings
  std::string strPolicyURL;

  static WindowHooks& Instance();
};

void PlayUISound(int iIndex);

}  // namespace client
