/*
 * Lists the kinds of message dialog a caller can ask for.
 */
#pragma once

#include <cstdint>

namespace client {

enum class ePopupType : std::int32_t { Popup_None, Popup_OK, Popup_Yesno, Popup_OK_2 };

}  // namespace client
