#pragma once

#include <cstdint>

#include "foundation/time_helper.h"
#include "ui/panel_base.h"

namespace client {

// A screen on the way to a mini-game. A look into the shop or another screen of the top bar changes nothing in it, and
// with a friend in the room it goes on meanwhile.
class LobbyPanel : public PanelBase {
 public:
  void OpenAgain(const PanelBase& kClosed) override;

  // Opens the screen at that place of the stack, over whatever covers the lobby's own.
  static void GoTo(std::int32_t iIndex);
  static void GoBack();

  static void describe(engine::Description& d);

 protected:
  void Show(OnCommonFunc funcOnClose);  // what each opening begins with
  bool IsJustOpened() const;            // a finger may still mean the last screen
  void LeaveRoom() const;               // by the back arrow
  virtual void ShowTitle() {}           // the bars' part in it
  static void SetTitle(std::int64_t lTitleID);

 private:
  TimeHelper m_kOpenTimer{true};
};

// Where the screens stand in the lobby's stack.
enum eLobbyPanel : std::int32_t {
  kGameList = 0,
  kModeSelect = 2,
  kPlayerSelect = 3,
  kDifficultySelect = 4,
  kReady = 5
};

}  // namespace client
