#pragma once

#include <cstdint>
#include <string>

#include "ui/windows/window_base.h"

namespace client {

// The bag as other windows know it. It serves alone, beside the item shop and for choosing a gift.
class BagWindow : public WindowBase {
 public:
  virtual void UpdateInventory(bool bReposition) = 0;              // what the server has now
  virtual void SetGiftTarget(const std::string& strNickname) = 0;  // to whom things can be given; empty: nobody
  virtual void SetTitle(std::int64_t lStringID) = 0;               // 0: its own
};

}  // namespace client
