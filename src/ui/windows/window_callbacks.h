#pragma once

#include "net/web/web_callbacks.h"

// What callers hand to windows and panels. Any of them may be empty, and whoever made one may be gone when it runs.
namespace client {

using OnCommonFunc = CommonCallBack;
using DialoguePopupCallback = CommonCallBack;
using OnConfirmCountPopup = std::function<bool(int iCount)>;

}  // namespace client
