#pragma once

#include <functional>

namespace client {

// What the settings need of the games. Who builds them fills it in; what is empty does nothing.
struct SettingHooks {
  std::function<bool()> IsSingleGame;  // its clock may be halted
  std::function<void(bool bEnable)> SetEnablePad;

  static SettingHooks& Instance();
};

}  // namespace client
