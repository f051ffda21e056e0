/*
 * Loads a rewarded advert if none is ready, shows it and reports how it ended. Process waits
 * through WaitFor for the loading and for the opening, each within a time limit; once the advert
 * is open, it waits for the result without one. The busy icon belongs to the limited waits only.
 */
#include "lobby/reward_video.h"

#include <memory>
#include <optional>
#include <utility>

#include "engine/scene/routine.h"
#include "foundation/client_front.h"
#include "services/advertisements.h"

namespace client {
namespace {

constexpr float kPatience = 6;
constexpr float kPatienceAfterFailure = 1;

// An advert that was asked for but never opened isn't ready for others, either.
bool IsReady(const Advertisements& adverts) { return adverts.IsLoadedReward() && !adverts.GetIsShowReward(); }
bool HasOpened(const Advertisements& adverts) { return adverts.HasRewardOpened(); }

}  // namespace

void RewardVideo::Watch(OnEnd funcEnd) {
  if (m_bWatching || !Advertisements::ms_bUseAD) return;
  m_bWatching = true;
  run(Process(std::move(funcEnd)));
}

void RewardVideo::ShowBusy(bool bBusy) {
  // The icon is touched only on a change, so onDisable can call this whether or not a wait was
  // running.
  if (std::exchange(m_bBusy, bBusy) != bBusy) ClientFront::current().ShowLoadingIcon(bBusy);
}

void RewardVideo::onDisable() {
  ShowBusy(false);
  m_bWatching = false;
}

// What passes while the device is put aside doesn't count.
void RewardVideo::onPause(bool bPause) { bPause ? m_kWaited.Stop() : m_kWaited.Resume(); }

engine::Routine RewardVideo::WaitFor(bool (*funcDone)(const Advertisements&)) {
  const Advertisements& adverts = Advertisements::current();
  ShowBusy(true);
  m_kWaited.Reset();
  // The limit is chosen anew at each check: if the loading fails after 3 seconds, the limit drops
  // from 6 to 1 and the wait ends.
  while (!funcDone(adverts) &&
         m_kWaited.GetElapsedTime() <= (adverts.IsLoadFailed() ? kPatienceAfterFailure : kPatience)) {
    co_await engine::nextFrame();
  }
  ShowBusy(false);
}

engine::Routine RewardVideo::Process(OnEnd funcEnd) {
  Advertisements& adverts = Advertisements::current();
  if (!IsReady(adverts)) {
    adverts.Load_RewardAd();
    co_await WaitFor(IsReady);
  }
  eEnd end = eEnd::Missing;
  // Shared with the callback, so it stays valid whichever of the two is gone first.
  const auto result = std::make_shared<std::optional<int>>();
  if (IsReady(adverts) && adverts.Show_RewardAd([result](int iResult) { *result = iResult; })) {
    co_await WaitFor(HasOpened);
    if (HasOpened(adverts)) {
      while (!*result) co_await engine::nextFrame();
      end = **result == 1 ? eEnd::Rewarded : eEnd::Closed;
    } else {
      adverts.Load_RewardAd();  // a new one, since the old one would fail again
    }
  }
  // Cleared before the callback, so that the callback may start another Watch.
  m_bWatching = false;
  funcEnd(end);
}

}  // namespace client
