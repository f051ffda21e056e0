#pragma once

#include <string>

#include "engine/scene/component.h"

namespace engine {
class Description;
class Grid;
class Label;
class Toggle;
class TweenPlayer;
}  // namespace engine

namespace client {

// The news of a game's season: when it began, what the best win, and the way in.
class SeasonPopup : public engine::Component {
 public:
  void Refresh();
  void OpenPopup();
  void Click_Yes();
  void Click_Skip();
  void Click_ShowReward();
  void Click_Close();

  static bool IsSkippedToday(const std::string& strGameIndex);
  static void EnterSeason();  // where it runs; else the player is told that it's over

  static void describe(engine::Description& d);
  void onCreate() override;

 private:
  void ShowRewards(std::int32_t iTotalJewel);
  static void ShowReward(const engine::SceneObject* kRow, std::int32_t iRow, std::int32_t iTotalJewel);

  engine::Ref<engine::TweenPlayer> tweenPlayer, tweenPlayer_Season, tweenPlayer_Reward;
  engine::Ref<engine::Label> labelTitle, labelButtonReward, labelButtonEnter, labelSeasonTitle, labelSeasonDate;
  engine::Ref<engine::Label> labelSeasonDesc, labelSkip;
  engine::Ref<engine::Toggle> toggleSkip;
  engine::Ref<engine::SceneObject> topReward;
  engine::Ref<engine::Grid> gridReward;
  bool m_bRewardShow = false;
  bool m_bClosing = false;
};

}  // namespace client
