#pragma once

#include <deque>
#include <memory>

#include "engine/core/ref.h"
#include "engine/render/read_ahead.h"
#include "foundation/singleton.h"

namespace client {

class MMOCustomActor;

// Dresses avatars that came together, a few in each frame, once workers have read what they wear.
class MMODressQueue : public SingletonMonoCreateWhenNot<MMODressQueue> {
 public:
  static constexpr double kMillisecondsPerFrame = 6;

  void Add(MMOCustomActor& kActor);
  void onFrame() override;

 private:
  std::deque<engine::Ref<MMOCustomActor>> m_queWaiting;
  std::unique_ptr<engine::ReadAhead> m_kClothes;  // of those who wait
};

}  // namespace client
