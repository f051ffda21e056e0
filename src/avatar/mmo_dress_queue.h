#pragma once

#include <deque>

#include "engine/core/ref.h"
#include "foundation/singleton.h"

namespace client {

class MMOCustomActor;

// Dresses avatars that came together, a few in each frame.
class MMODressQueue : public SingletonMonoCreateWhenNot<MMODressQueue> {
 public:
  static constexpr double kMillisecondsPerFrame = 6;

  void Add(MMOCustomActor& kActor);
  void onFrame() override;

 private:
  std::deque<engine::Ref<MMOCustomActor>> m_queWaiting;
};

}  // namespace client
