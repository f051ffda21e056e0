#pragma once

#include <cstdint>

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
  // The buttons of its screen
  void SelectStage(std::int32_t iStageID);
  void SelectHero(std::int32_t iHero);
  void MoveStart();  // farther along the stage, at last back to where it begins
  void SwitchInitialDistance();
  void SwitchReadyItems();
  void SwitchAutoPlay();
  void OnPlay();

  static void describe(engine::Description& d);
  void onCreate() override;
  void onEnable() override;
  void onDisable() override;

 private:
  void ShowChoice() const;

  std::int32_t m_iStageID = 1;
  std::int32_t m_iStart = 0;
  eHeroDefine m_eHero = eHeroDefine::Zunder;
  bool m_bApplyInitialDistance = false, m_bReadyItems = false, m_bAutoPlay = false;
  engine::Ref<engine::Label> m_labelChoice;
};

// How the try went. Its OK begins the next one.
class RunViewerResultPopup : public WindowBase {
 public:
  void OpenWindow(const WindowArguments& kArguments) override;
  void OnClickOK();
  void OnButtonClose() override { OnClickOK(); }

  static void describe(engine::Description& d);

 private:
  void SetResult(const RunGameResult& kResult) const;

  engine::Ref<engine::Label> m_kScoreLabel, m_kCoinLabel, m_kStageLabel, m_kPlayTimeLabel, m_kDistanceLabel,
      m_kObstacleCollisionLabel, m_kMaxHPLabel, m_kTimeDamageLabel, m_kObstacleDamageLabel, m_kRecoverHPLabel;
};

}  // namespace client
