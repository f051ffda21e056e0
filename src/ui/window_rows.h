#pragma once

#include <array>
#include <cstdint>
#include <string>

#include "engine/scene/value_type.h"
#include "ui/windows/window_kind.h"

namespace client {

enum class eWindowStyle : std::uint8_t {
  Popup,   // under the interface root, destroyed when closed
  Screen,  // under the contents root, hidden when closed
  Result   // under the contents root, destroyed when closed
};

// What is special about a kind.
enum WindowRule : std::uint8_t {
  kClosesSetting = 1,   // an open setting window goes first
  kOwnLayer = 2,        // keeps its template's layers
  kOwnScale = 4,        // and its scale
  kHeardIfNew = 8,      // its opening makes no sound while it shows already
  kHeardIfHidden = 16,  // the same, and as a part of another screen it's always silent
};

// How the window manager treats a kind of window.
struct WindowRow {
  eWindow eKind;
  const char* strField;  // that names its template in content
  eWindowStyle eStyle = eWindowStyle::Popup;
  std::uint8_t iRules = 0;
  std::uint8_t iOpenSound = 0;
  std::uint8_t iCloseSound = 1;

  bool Has(WindowRule eRule) const { return (iRules & eRule) != 0; }
};

const WindowRow& RowOf(eWindow eKind);

// The names of the windows' templates, empty for the kinds that can't be opened. In content:
// {"okPopup": "windows/okPopup", ...}
struct WindowTemplates {
  std::array<std::string, kWindowCount> strNames;

  std::string& operator[](eWindow eKind) { return strNames[static_cast<std::size_t>(eKind)]; }
};

}  // namespace client

template <>
struct engine::ValueTraits<client::WindowTemplates> {
  static constexpr ValueKind kind = ValueKind::Other;
  static void read(client::WindowTemplates& templates, Json json, const BindContext& context);
  static void write(const client::WindowTemplates& templates, JsonWriter& writer);
};
