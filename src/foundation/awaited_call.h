#pragma once

#include <memory>

#include "foundation/callbacks.h"

namespace client {

// For a routine that waits until somebody calls back:
//
//   const AwaitedCall shown;
//   panel.Show(shown);
//   while (!shown.Came()) co_await engine::nextFrame();
class AwaitedCall {
 public:
  operator CommonCallBack() const {
    return [kCame = m_kCame] { *kCame = true; };
  }
  bool Came() const { return *m_kCame; }

 private:
  std::shared_ptr<bool> m_kCame = std::make_shared<bool>(false);
};

}  // namespace client
