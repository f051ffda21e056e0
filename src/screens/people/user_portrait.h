#pragma once

#include <cstdint>
#include <memory>

#include "engine/core/ref.h"

namespace engine {
class TextureWidget;
}

namespace client {

// The picture of a user in a row, which may show another one by the time it arrives.
class UserPortrait {
 public:
  void Show(const engine::Ref<engine::TextureWidget>& kTexture, std::int64_t lUserIDX);

 private:
  std::shared_ptr<char> m_kWanted;
};

}  // namespace client
