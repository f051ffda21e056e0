#include "lobby/reward_video.h"

#include <memory>
#include <optional>
#include <utility>

#include "engine/scene/routine.h"
#include "foundation/client_front.h"
#include "foundation/time_helper.h"
#include "services/advertisements.h"

namespace client {
namespace {

constexpr float kPatience = 6;
constexpr float kPatienceAfterFailure = 1;

}  // namespace

void RewardVideo::Watch(OnEnd funcEnd) {
  if (m_bWatching || !Advertisements::ms_bUseAD) return;
  m_bWatching = true;
  run(Process(std::move(funcEnd)));
}

void RewardVideo::ShowBusy(bool bBusy) {
  if (std::exchange(m_bBusy, bBusy) != bBusy) ClientFront::current().ShowLoadingIcon(bBusy);
}

void RewardVideo::onDisable() {
  ShowBusy(false);
  m_bWatching = false;
}

engine::Routine RewardVideo::WaitForVideo() {
  Advertisements& adverts = Advertisements::current();
  if (adverts.IsLoadedReward()) co_return;
  adverts.Load_RewardAd();
  ShowBusy(true);
  const TimeHelperReal waited(true);
  while (!adverts.IsLoadedReward() &&
         waited.GetElapsedTime() <= (adverts.IsLoadFailed() ? kPatienceAfterFailure : kPatience)) {
    co_await engine::nextFrame();
  }
  ShowBusy(false);
}

engine::Routine RewardVideo::Process(OnEnd funcEnd) {
  Advertisements& adverts = Advertisements::current();
  co_await WaitForVideo();
  eEnd end = eEnd::Missing;
  if (adverts.IsLoadedReward()) {
    const auto result = std::make_shared<std::optional<int>>();
    end = eEnd::Refused;
    if (adverts.Show_RewardAd([result](int iResult) { *result = iResult; })) {
      while (!*result) co_await engine::nextFrame();
      end = **result == 1 ? eEnd::Rewarded : eEnd::Closed;
    }
  }
  m_bWatching = false;
  funcEnd(end);
}

}  // namespace client
