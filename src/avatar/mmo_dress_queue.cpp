#include "avatar/mmo_dress_queue.h"

#include <chrono>

#include "avatar/mmo_custom_actor.h"

namespace client {

void MMODressQueue::Add(MMOCustomActor& kActor) { m_queWaiting.emplace_back(&kActor); }

void MMODressQueue::onFrame() {
  using Clock = std::chrono::steady_clock;
  const Clock::time_point start = Clock::now();
  for (int dressed = 1; !m_queWaiting.empty(); ++dressed) {
    const engine::Ref<MMOCustomActor> actor = m_queWaiting.front();
    m_queWaiting.pop_front();
    if (actor) actor->FinishInitialize();
    const double passed = std::chrono::duration<double, std::milli>(Clock::now() - start).count();
    if (passed + passed / dressed > kMillisecondsPerFrame) return;  // there is no time for the next one
  }
}

}  // namespace client
