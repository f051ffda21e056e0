#pragma once

#include <array>
#include <optional>
#include <vector>

#include "lobby/lobby_panel.h"

namespace engine {
class Label;
class Toggle;
class Typewriter;
}  // namespace engine

namespace client {

// Each player takes one of the four heroes. Once all have one, it goes on: to the ready screen, or into the game.
class Panel_PlayerSelect : public LobbyPanel {
 public:
  static constexpr std::int32_t kHeroes = 4;
  static inline engine::Ref<Panel_PlayerSelect> Instance;

  void OpenPanel(OnCommonFunc funcOnClose) override;
  bool ClosePanel(bool bImmediate, bool bNotify) override;
  void JoystickAngle(float fAngle) override;
  void ClickAButton() override;
  void ClickBButton() override;
  void SetUIString() override;

  void SetCursor(std::int32_t iPlayerID, std::int32_t iIndex);
  void SetSelect(std::int32_t iPlayerID, std::int32_t iIndex);  // -1: none any more

  void OnClickZunder() { ClickChar(0); }
  void OnClickTobbel() { ClickChar(1); }
  void OnClickKorrin() { ClickChar(2); }
  void OnClickPemma() { ClickChar(3); }
  void OnClickVideo();

  static void describe(engine::Description& d);
  void onCreate() override;

 protected:
  void ShowTitle() override;

 private:
  struct Player {
    std::int32_t iCursor = 0;
    std::int32_t iSelect = -1;
  };
  struct Marks {  // of one hero, for each player
    std::array<engine::Ref<engine::Toggle>, 2> cursor, select;
  };

  void ClickChar(std::int32_t iIndex);
  bool IsFree(std::int32_t iIndex) const;
  void MoveCursor(std::int32_t iIndex);
  void Pick(std::int32_t iIndex);
  std::int32_t GetNextCursorIndex(std::int32_t iPlayerID, bool bRight) const;
  void SetUIDescription(std::int32_t iIndex);
  engine::Routine HandOver();
  engine::Routine ShowTransformVideo();
  void PreReady();
  void Launch();
  void ReturnWithPick();
  Player& Me() { return m_listPlayer[static_cast<std::size_t>(m_iPlayerID)]; }

  engine::Ref<engine::SceneObject> m_kHeroRow;
  std::vector<Marks> m_listMark;
  engine::Ref<engine::Label> m_labelDescCaption, m_labelDesc, m_labelTitle;
  engine::Ref<engine::Typewriter> m_kDescEffect;
  std::vector<Player> m_listPlayer;
  std::int32_t m_iPlayerID = 0;  // the local one's place
  engine::RoutineHandle m_kHandOver;
  bool m_bStartMovie = false;
  bool m_bOpeningEnd = false;  // it has gone on
  bool m_bSendPacket = false;  // a tap has picked
  bool m_bKeepPicks = false;   // at the next opening
};

}  // namespace client
