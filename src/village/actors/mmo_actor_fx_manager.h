#pragma once

#include <vector>

#include "foundation/singleton.h"

namespace client {

class MMOActorBase;

// Effects that play on avatars: 0 when the look or name is new, 1 when one arrives.
class MMOActorFXManager : public SingletonMono<MMOActorFXManager> {
 public:
  static void describe(engine::Description& d);
  void PlayFX(MMOActorBase& kActor, int iIndex);

 private:
  std::vector<engine::Ref<engine::SceneObject>> listFX;
};

}  // namespace client
