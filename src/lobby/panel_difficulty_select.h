#pragma once

#include <string>
#include <vector>

#include "lobby/lobby_panel.h"

namespace engine {
class Grid;
class Label;
class Toggle;
}  // namespace engine

namespace client {

class DifficultyItem;

// How hard the game is to be. Harder rows open with the score. For two, both move the cursor and the host decides.
class Panel_DifficultySelect : public LobbyPanel {
 public:
  static inline engine::Ref<Panel_DifficultySelect> Instance;

  void OpenPanel(OnCommonFunc funcOnClose) override;
  bool ClosePanel(bool bImmediate, bool bNotify) override;
  void JoystickAngle(float fAngle) override;
  void ClickAButton() override;
  void ClickBButton() override;
  void SetUIString() override;

  void SetCursor(std::int32_t iCursorIndex);
  void TakeCursor(std::int32_t iCursorIndex);                // from a device of the room
  void SetDecided(bool bDecided) { m_bDecided = bDecided; }  // the room has gone on: later cursors don't count
  void ClickIndex(std::int32_t iNextIndex);
  void OnClickItem(int iIndex) { ClickIndex(iIndex); }

  static std::string GetDifficultyString(std::int32_t iMax, std::int32_t iDifficulty);

  static void describe(engine::Description& d);
  void onCreate() override;

 protected:
  void ShowTitle() override;

 private:
  void BuildItem();
  void MoveCursor(std::int32_t iCursorIndex);
  std::int32_t GetNextCursorIndex(bool bDown) const;
  void ShowCursor(std::int32_t iCursorIndex);

  engine::Ref<engine::Label> labelDecs;
  float gridHeight = 500;
  float gridItemHeight = 100;
  engine::Ref<engine::Grid> m_kItemGrid;
  std::vector<engine::Ref<engine::Toggle>> m_listToggleCursor;
  std::vector<engine::Ref<DifficultyItem>> m_listItem;
  std::int32_t m_iCursorIndex = -1;
  bool m_bDecided = false;
};

}  // namespace client
