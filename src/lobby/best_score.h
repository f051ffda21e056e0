#pragma once

#include "foundation/singleton.h"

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

 private:
  engine::Ref<engine::SceneObject> scoreRoot;
  engine::Ref<engine::Label> labelScoreTitle, labelScoreValue;
  bool m_bEnableResolution = false;
};

}  // namespace client
