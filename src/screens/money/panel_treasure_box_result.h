#pragma once

#include "screens/money/box_result.h"

namespace client {

// The daily box of the village.
class Panel_TreasureBoxResult : public BoxResult {
 public:
  void OpenWindow(const WindowArguments& kArguments) override;  // lID: item, below 1 coins; iCount, kSubject: the box
};

}  // namespace client
