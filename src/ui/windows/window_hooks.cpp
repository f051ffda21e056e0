/*
 * Keeps the one shared set of hooks, made on first use, and plays sounds through it.
 */
#include "ui/windows/window_hooks.h"

namespace client {

WindowHooks& WindowHooks::Instance() {
  static WindowHooks hooks;
  return hooks;
}

void PlayUISound(int iIndex) { Call(WindowHooks::Instance().PlayUISound, iIndex); }

}  // namespace client
