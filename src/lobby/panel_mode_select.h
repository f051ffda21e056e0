#pragma once

#include <array>
#include <string>

#include "lobby/lobby_panel.h"

namespace engine {
class Label;
}

namespace client {

class ModeSelectBase;
class ModeSelect_Join;
class ModeSelect_MultiMode;
class ModeSelect_PlayMode;
class ModeSelect_WaitingRoom;
class RakingPopup;

// Whether the game is played alone or by two, and then the way into a common room.
class Panel_ModeSelect : public LobbyPanel {
 public:
  enum ePage : std::int32_t { kPlayMode, kMultiMode, kJoin, kWaitingRoom };

  static inline engine::Ref<Panel_ModeSelect> Instance;

  void OpenPanel(OnCommonFunc funcOnClose) override;
  bool ClosePanel(bool bImmediate, bool bNotify) override;
  void JoystickAngle(float fAngle) override;
  void ClickAButton() override;
  void ClickBButton() override;

  std::int32_t GetPage() const { return m_iCurrStepIndex; }
  void SetPage(std::int32_t iPage);
  void NextPage();
  void PrevPage();
  void SetSubTitle(std::int64_t lID);
  void SetIPString(std::int32_t iSlot, const std::string& strText, const std::string& strName = {});
  void SetNickName(const std::string& strName);  // into that player's room, where one can be entered
  void SetGoneOn() { m_bGoneOn = true; }         // the room has left this screen
  bool HasGoneOn() const { return m_bGoneOn; }
  void TakeLeft(std::int32_t iSlot);  // a player is gone
  void StartAt(ePage eFirst);         // at the next opening

  static void describe(engine::Description& d);
  void onCreate() override;

 protected:
  void ShowTitle() override;

 private:
  ModeSelectBase* GetStep() const;

  engine::Ref<engine::Label> labelSubTitle;
  engine::Ref<RakingPopup> m_kRankingPopup;
  engine::Ref<ModeSelect_PlayMode> m_kPlayMode;
  engine::Ref<ModeSelect_MultiMode> m_kMultiMode;
  engine::Ref<ModeSelect_Join> m_kJoinRoom;
  engine::Ref<ModeSelect_WaitingRoom> m_kWaitingRoom;
  std::array<engine::Ref<ModeSelectBase>, 4> m_listStep;
  std::int32_t m_iCurrStepIndex = kPlayMode;
  bool m_bGoneOn = false;
};

}  // namespace client
