/*
 * Runs a banner, full-screen adverts and videos with a reward on top of the engine's advert
 * objects. Banner and full-screen advert are made when first asked for, the video object once the
 * service has started. Showing a video stores a callback, which the events that follow answer and
 * clear.
 */
#include "services/advertisements.h"

#include <utility>

#include "engine/device/adverts.h"
#include "foundation/callbacks.h"

namespace client {

using engine::AdvertEvent;
using engine::AdvertKind;

Advertisements::Advertisements() = default;
Advertisements::~Advertisements() = default;

void Advertisements::Init_Ad() {
  if (appId.empty()) return;
  engine::Adverts::current().start(appId, IfAlive(this, &Advertisements::CreateRewardBaseVideo));
}

// --- the banner ---

void Advertisements::Req_Banner(bool bShow) {
  if (!IsEnabled()) return;
  if (!m_bannerView) m_bannerView = engine::Adverts::current().make(AdvertKind::Banner, bannerId, {});
  // The banner is loaded even if it is to stay hidden, so that JustShow_Banner can bring it up
  // later.
  m_bannerView->load();
  if (!bShow) return Hide_Banner();
  m_bannerView->show();
  m_bShowBanner = true;
}

void Advertisements::JustShow_Banner() {
  if (!IsEnabled() || m_bShowBanner || !m_bannerView) return;
  m_bannerView->show();
  m_bShowBanner = true;
}

void Advertisements::Hide_Banner() {
  if (!m_bannerView) return;
  m_bannerView->hide();
  m_bShowBanner = false;
}

void Advertisements::Close_Banner() {
  m_bannerView.reset();
  m_bShowBanner = false;
}

// --- videos with a reward ---

void Advertisements::CreateRewardBaseVideo() {
  m_rewardBasedVideo = engine::Adverts::current().make(AdvertKind::Rewarded, rewardId,
                                                       [this](AdvertEvent eEvent) { OnRewardEvent(eEvent); });
}

void Advertisements::OnRewardEvent(AdvertEvent eEvent) {
  // Whatever the event is, the video no longer counts as about to open.
  m_bShowReward = false;
  // This relies on the order of the enum: Opened and the values after it count as opened.
  if (eEvent >= AdvertEvent::Opened) m_bRewardOpened = true;
  switch (eEvent) {
    case AdvertEvent::Loaded:
      m_bLoadedReward = true;
      break;
    case AdvertEvent::LoadFailed:
      m_bLoadFailReward = true;
      break;
    case AdvertEvent::Opened:
      break;
    case AdvertEvent::Earned:
      m_bSendReward = true;
      // The callback is taken out of the member before it runs, so it cannot be answered twice.
      Call(std::exchange(m_adComplete, nullptr), 1);
      break;
    case AdvertEvent::Closed:
      m_bLoadFailReward = false;
      // After Earned the callback has had its 1, so closing reports 0 only where no reward came.
      if (!m_bSendReward) Call(std::exchange(m_adComplete, nullptr), 0);
      break;
  }
}

void Advertisements::Load_RewardAd(int) {
  if (!IsEnabled() || !m_rewardBasedVideo) return;
  // Both outcomes are cleared, so an earlier load is not taken for this one.
  m_bLoadedReward = false;
  m_bLoadFailReward = false;
  m_rewardBasedVideo->load();
}

bool Advertisements::IsLoadedReward() const {
  return m_rewardBasedVideo && m_rewardBasedVideo->loaded() && m_bLoadedReward;
}

bool Advertisements::Show_RewardAd(CommonCallBackInt funcComplete) {
  if (appId.empty()) return false;
  if (m_bShowReward) return true;
  m_adComplete = std::move(funcComplete);
  m_bSendReward = false;
  if (!IsLoadedReward()) return false;
  m_bShowReward = true;
  m_bRewardOpened = false;
  m_rewardBasedVideo->show();
  return true;
}

// --- adverts over the whole screen ---

void Advertisements::Load_Intersiti() {
  if (!IsEnabled()) return;
  if (!m_interstitial) {
    // The next one is fetched as soon as one closes.
    m_interstitial = engine::Adverts::current().make(AdvertKind::FullScreen, interstiId, [this](AdvertEvent eEvent) {
      if (eEvent == AdvertEvent::Closed) Load_Intersiti();
    });
  }
  m_interstitial->load();
}

void Advertisements::Show_Intersiti() {
  if (!IsEnabled()) return;
  // Load_Intersiti makes the object under the same IsEnabled test, so there is one to show.
  if (!m_interstitial) Load_Intersiti();
  m_interstitial->show();
}

void Advertisements::Close_Intersiti() { m_interstitial.reset(); }

}  // namespace client
