/*
 * Queues avatars and finishes their setup within a time budget for each frame. While workers keep
 * up, Add also requests the files they need, and onFrame dresses nobody until that reading is
 * done.
 */
#include "avatar/mmo_dress_queue.h"

#include <chrono>

#include "avatar/avatar_assets.h"
#include "avatar/mmo_custom_actor.h"

namespace client {

void MMODressQueue::Add(MMOCustomActor& kActor) {
  m_queWaiting.emplace_back(&kActor);
  if (!engine::workersKeepUp()) return;
  if (!m_kClothes) m_kClothes = std::make_unique<engine::ReadAhead>(engine::Preparation::ByWorkers);
  m_kClothes->read(AvatarAssets::GetFiles(kActor.GetCustomData()));
}

void MMODressQueue::onFrame() {
  if (m_kClothes && !m_kClothes->done()) return;
  using Clock = std::chrono::steady_clock;
  const Clock::time_point start = Clock::now();
  for (int dressed = 1; !m_queWaiting.empty(); ++dressed) {
    const engine::Ref<MMOCustomActor> actor = m_queWaiting.front();
    m_queWaiting.pop_front();
    if (actor) actor->FinishInitialize();
    const double passed = std::chrono::duration<double, std::milli>(Clock::now() - start).count();
    // Adds the average cost so far to the time passed: after two in 4 ms, 4 + 2 still allows a
    // third. At least one entry leaves the queue in each frame that gets here.
    if (passed + passed / dressed > kMillisecondsPerFrame) return;  // there is no time for the next one
  }
  m_kClothes.reset();
}

}  // namespace client
