#pragma once

#include "engine/core/callbacks.h"
#include "engine/core/ref.h"

namespace client {

class MMOAnalogMoveHandler;

// A window's block of the village's stick: one at most, and only its own is lifted. It goes with the window.
class StickBlock {
 public:
  StickBlock() = default;
  StickBlock(const StickBlock&) = delete;
  StickBlock& operator=(const StickBlock&) = delete;
  ~StickBlock() { Set(false); }

  void Set(bool bBlock);

 private:
  engine::Ref<MMOAnalogMoveHandler> m_kStick;  // that it blocks
};

// The community's pages lie above all windows. One that stands over them covers them, which hides them.
class PageCover {
 public:
  inline static engine::CallbackList<> onChanged;  // for whoever shows the pages
  static bool IsCovered() { return ms_iCount > 0; }

  PageCover() = default;
  PageCover(const PageCover&) = delete;
  PageCover& operator=(const PageCover&) = delete;
  ~PageCover() { Set(false); }

  void Set(bool bCover);

 private:
  inline static int ms_iCount = 0;
  bool m_bCovers = false;
};

}  // namespace client
