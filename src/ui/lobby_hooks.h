#pragma once

#include <cstdint>
#include <functional>

#include "net/web/chosen_play.h"
#include "net/web/recv_shop_data.h"
#include "ui/windows/window_callbacks.h"

namespace client {

// What the panel stack and the top bars need of the screens and games that build on them. Each fills in its own; what
// is empty does nothing.
struct LobbyHooks {
  std::function<bool()> IsLobby;                       // empty: the scene "Lobby" runs
  std::function<void(eShopCategory eTab)> SetShopTab;  // with which the shop opens
  std::function<bool(eShopCategory eTab)> SwitchShop;  // to that tab; false where it isn't open
  std::function<void(int iTab)> OpenCafeTab;
  // Makes a new portrait of the player where one is wanted and the scene can; else false.
  std::function<bool(bool bHasPortrait, const CommonCallBack& funcFinish)> CapturePortrait;

  // Of the running game; empty: nothing reached.
  std::function<std::int64_t()> GetNowScore;
  std::function<eHeroDefine()> GetNowHeroType;

  static LobbyHooks& Instance();
};

bool IsLobby();

}  // namespace client
