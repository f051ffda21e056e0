/*
 * Declares the battle screen and the calls that drive it. The waiting calls come first, SetHUD
 * then brings up the HUD, and the match and player calls change what is on it. The panel refers to
 * parts of the scene, while the banners and portraits are its own members, with one entry for each
 * of two sides.
 */
#pragma once

#include <array>
#include <cstdint>
#include <functional>
#include <vector>

#include "games/common/telling_play.h"
#include "games/memory/memory_game_user_data.h"
#include "screens/people/user_portrait.h"
#include "ui/panel_base.h"

namespace engine {
class Grid;
class Label;
class Panel;
}  // namespace engine

namespace client {

class MemoryCardUIController;
class MemoryGameManager;
class MemoryUserState;
class Panel_MemoryWaiting;
// The fixed underlying type lets the enum be passed by value here without its definition.
enum class eMinMaxState : std::int32_t;
struct MemoryGameCardData;

// The screen of the card battle. What belongs to a player goes to the strip of that number; others are ignored.
class Panel_MemoryHUD : public PanelBase {
 public:
  // --- until the match starts ---
  void SetWaitEmpty();
  // iState goes to the waiting panel unchanged and chooses the text shown there.
  void SetWait(std::int32_t iState);
  void SetWaitMatch(const std::vector<MemoryGameUserDataPtr>& listUser, CommonCallBack funcOnFinish);
  void SetHUD();  // now it does

  // --- the match ---
  void SetTime(int iSeconds);
  void PlayGameStart(CommonCallBack funcOnFinish);
  void PlayTurnStart(std::int32_t iPlayerID, CommonCallBack funcOnFinish);
  engine::Grid* GetCardRoot() const;
  void SetActiveCard(bool bActive, CommonCallBack funcOnFinish, bool bForce = false);
  void OnButtonGameEnd();

  // --- a player ---
  void SetUIUserState(std::int32_t iPlayerID, MemoryGameUserDataPtr kUserData);
  void UpdateUserState(std::int32_t iPlayerID);
  void UpdateHP(std::int32_t iPlayerID);
  void UpdateParams(std::int32_t iPlayerID, float fCardDamage);
  void PlayDamageInfo(std::int32_t iPlayerID, eMinMaxState eState);
  void ChangeSkill(std::int32_t iPlayerID, const MemoryGameCardData* kNewSkill);
  void ActiveSkill(std::int32_t iPlayerID, bool bActive);
  void PlayCastInfo(std::int32_t iPlayerID, const MemoryGameCardData& kData, CommonCallBack funcOnFinish);
  // Null when the id has no strip.
  engine::SceneObject* GetSkillIconPos(std::int32_t iPlayerID) const;
  void UpdateParamSkill(std::int32_t iPlayerID, std::int32_t iParamID);
  void PlayParamCastInfo(std::int32_t iPlayerID, std::int32_t iParamID);
  void SetActiveParamSkill(bool bActive, std::int32_t iPlayerID);  // -1: of both
  void SetActiveGroupParamSkill(bool bActive);

  // --- as a screen of the stack ---
  void OpenPanel(OnCommonFunc funcOnClose) override;
  // False means that the panel stays open, as it does with bNotify while the player is being
  // asked.
  bool ClosePanel(bool bImmediate, bool bNotify) override;
  void SetUIString() override;

  static void describe(engine::Description& d);
  void onCreate() override;
  void onStart() override;

 private:
  void InitUITurnStart();
  void GameEnd();
  MemoryUserState* StripOf(std::int32_t iPlayerID) const;

  // Carries the alpha by which the screen is shown and hidden.
  engine::Ref<engine::Panel> m_panel;
  engine::Ref<Panel_MemoryWaiting> m_kWaiting;
  engine::Ref<engine::SceneObject> m_objGroupHUD;
  std::vector<engine::Ref<MemoryUserState>> m_listUserState;  // by player id
  engine::Ref<MemoryCardUIController> m_kCardController;
  engine::Ref<engine::Label> m_labelTimer, m_labelGameStart;
  TellingPlay m_playGameStart;
  // 0 is the left side and 1 the right; m_kPortrait uses the same index.
  std::array<TellingPlay, 2> m_playTurnStart;
  std::array<UserPortrait, 2> m_kPortrait;
  // Set by the first PlayTurnStart and not cleared again, so the banners are filled in once in the
  // life of a panel.
  bool m_bInitUITurnStart = false;
};

}  // namespace client
