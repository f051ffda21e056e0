#pragma once

#include <cstdint>
#include <memory>
#include <string>

#include "engine/core/current.h"
#include "net/web/web_callbacks.h"

namespace engine {
class Advert;
enum class AdvertEvent : std::uint8_t;
}  // namespace engine

namespace client {

// The banner, adverts over the whole screen, and videos that give something when they are watched to their end.
// Part of a component.
class Advertisements : public engine::Current<Advertisements> {
 public:
  // The server's switches.
  inline static bool ms_bUseAD = false;
  inline static int ms_iInterstiPercent = 0;  // how often entering the village shows one
  inline static int ms_iInterstiCount = 0;    // mini-game results from one to the next

  // The account with the advertising service; without an application there are no adverts.
  inline static std::string appId = "village";
  inline static std::string bannerId = "banner";
  inline static std::string interstiId = "interstitial";
  inline static std::string rewardId = "reward";

  Advertisements();
  virtual ~Advertisements();

  void Init_Ad();

  // Makes the banner ready and shows or hides it.
  void Req_Banner(bool bShow);
  void JustShow_Banner();  // one that is ready
  void Hide_Banner();
  void Close_Banner();
  bool IsBannerShow() const { return m_bShowBanner; }

  void Load_RewardAd(int iType = 0);
  bool IsLoadedReward() const;
  bool IsLoadFailed() const { return m_bLoadFailReward; }
  // The callback gets 1 when the reward is earned, or 0 when the video closes without. False: nothing is ready.
  // While another video is about to open, that one's callback stays.
  bool Show_RewardAd(CommonCallBackInt funcComplete);
  bool GetIsShowReward() const { return m_bShowReward; }  // it is about to open
  bool HasRewardOpened() const { return m_bRewardOpened; }

  void Load_Intersiti();
  void Show_Intersiti();
  void Close_Intersiti();

 private:
  static bool IsEnabled() { return !appId.empty() && ms_bUseAD; }
  void CreateRewardBaseVideo();
  void OnRewardEvent(engine::AdvertEvent eEvent);

  std::unique_ptr<engine::Advert> m_bannerView;
  std::unique_ptr<engine::Advert> m_interstitial;
  std::unique_ptr<engine::Advert> m_rewardBasedVideo;
  CommonCallBackInt m_adComplete;
  bool m_bShowBanner = false;
  bool m_bShowReward = false;    // asked for, not open yet
  bool m_bRewardOpened = false;  // since it was asked for
  bool m_bLoadedReward = false;
  bool m_bLoadFailReward = false;
  bool m_bSendReward = false;  // the present video's reward has been told
};

}  // namespace client
