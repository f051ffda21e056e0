#pragma once

#include <cstdint>

#include "foundation/ui_sound.h"
#include "ui/windows/window_kind.h"

namespace client {

enum class eWindowStyle : std::uint8_t {
  Popup,   // under the interface root, destroyed when closed
  Screen,  // under the contents root, hidden when closed
  Result   // under the contents root, destroyed when closed
};

// What is special about a kind.
enum WindowRule : std::uint8_t {
  kClosesSetting = 1,  // an open setting window goes first
  kOwnLayer = 2,       // keeps its template's layers
  kOwnScale = 4,       // and its scale
  kHeardIfNew = 8,     // its opening makes no sound while it shows already, or as a part of another screen
  kStopsBackKey = 16,  // while it is open the back key does nothing
  kMissedByBackKey = 32,
};

// How the window manager treats a kind of window.
struct WindowRow {
  eWindow eKind;
  const char* strName;  // its template is content/windows/NAME.json
  eWindowStyle eStyle = eWindowStyle::Popup;
  std::uint8_t iRules = 0;
  eUISound eOpenSound = eUISound::PopupOpen;
  eUISound eCloseSound = eUISound::PopupClose;

  bool Has(WindowRule eRule) const { return (iRules & eRule) != 0; }
};

const WindowRow& RowOf(eWindow eKind);

}  // namespace client
