#include "avatar/mmo_dress_queue.h"

#include <chrono>

#include "avatar/mmo_custom_actor.h"

namespace client {

void MMODressQueue::Add(MMOCustomActor& kActor) { m_queWaiting.emplace_back(&kActor); }

void MMODressQueue::onFrame() {
  using Clock = std::chrono::steady_clock;
  const Clock::time_point start = Clock::now();
  while (!m_queWaiting.empty()) {
    const engine::Ref<MMOCustomActor> actor = m_queWaiting.front();
    m_queWaiting.pop_front();
    if (actor) actor->FinishInitialize();
    if (std::chrono::duration<double, std::milli>(Clock::now() - start).count() > kMillisecondsPerFrame) return;
  }
}

}  // namespace client
