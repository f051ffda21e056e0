#pragma once

#include "engine/graphics/window.h"
#include "foundation/singleton.h"
#include "ui/show_object.h"

namespace engine {
class Description;
class Label;
}  // namespace engine

namespace client {

// The player's best score of the chosen game, where the screen is wide enough for it.
class BestScore : public SingletonMono<BestScore> {
 public:
  static void ShowBestScore(bool bShow);
  static void RefreshBestScore();
  void SetEnableResolution(bool bEnable);

  static void describe(engine::Description& d);
  void onCreate() override;
  void onStart() override;
  void onFrame() override;

 private:
  void ShowBox() { ShowObject(scoreRoot, m_bShow && m_bEnableResolution); }

  engine::Ref<engine::SceneObject> scoreRoot;
  engine::Ref<engine::Label> labelScoreTitle, labelScoreValue;
  engine::ScreenWatch m_kScreen;
  bool m_bShow = false;
  bool m_bEnableResolution = false;
};

}  // namespace client
