#pragma once

#include <array>
#include <cstdint>

#include "fixed/ivector3.h"
#include "foundation/singleton.h"
#include "games/run/data/run_user_data.h"
#include "ui/windows/window_base.h"

namespace engine {
class Description;
class Label;
}  // namespace engine

namespace client {

// For developers: tries a run without lobby and servers, and tells all about it. ./play --scene RunViewer
class RunViewer : public SingletonMonoDontDestroy<RunViewer> {
 public:
  struct Choice {
    std::int32_t iStageID = 1;
    IVector3 vStartOffset;
    eHeroDefine eHero = eHeroDefine::Zunder;
    std::array<std::int32_t, 6> iReadyData{};
    std::int32_t iScoreConst = 10;  // points for a coin
    bool bApplyInitialDistance = false;
    bool bAutoPlay = false;
  };
  void Play(const Choice& kChoice);

  // The buttons of its screen
  void SelectStage(std::int32_t iStageID);
  void SelectHero(std::int32_t iHero);
  void SwitchReadyItems();
  void SwitchAutoPlay();
  void OnPlay() { Play(m_kChoice); }

  static void describe(engine::Description& d);
  void onCreate() override;
  void onEnable() override;
  void onDisable() override;

 private:
  void ShowChoice() const;
  bool OnGameOver(const RunGameResult& kResult) const;

  Choice m_kChoice;
  engine::Ref<engine::Label> m_labelChoice;
};

// The result of a try. Its OK begins the next one.
class RunViewerResultPopup : public WindowBase {
 public:
  void SetResult(const RunGameResult& kResult, std::int32_t iScoreConst) const;
  void OnClickOK();
  void OnButtonClose() override { OnClickOK(); }

  static void describe(engine::Description& d);

 private:
  engine::Ref<engine::Label> m_kScoreLabel, m_kCoinLabel, m_kStageLabel, m_kPlayTimeLabel, m_kDistanceLabel,
      m_kObstacleCollisionLabel, m_kMaxHPLabel, m_kTimeDamageLabel, m_kObstacleDamageLabel, m_kRecoverHPLabel;
};

}  // namespace client
