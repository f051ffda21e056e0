#pragma once

#include "foundation/callbacks.h"

namespace client {

class FadeScene;

// The curtain of the village's screen. The screen's root hands it in; a scene without one has none.
class VillageFade {
 public:
  static void Set(FadeScene* kFade);
  static bool Exists();
  // The callback comes when it is dark, and at once where there is no curtain.
  static void Out(CommonCallBack funcEnd = {});
  static void In();
};

}  // namespace client
