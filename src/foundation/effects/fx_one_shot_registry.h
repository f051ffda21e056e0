#pragma once

#include <functional>
#include <map>
#include <string>
#include <string_view>

#include "engine/core/ref.h"

namespace client {

class FXOneShotEmitter;

// One emitter an effect, standing in the game's scene. Those that went with a parent are forgotten.
class FXOneShotRegistry {
 public:
  // False where the bundle's effect is missing or can't be played from one object.
  bool Add(std::string_view strBundle, std::string_view strEffect);
  FXOneShotEmitter* Find(std::string_view strEffect) const;
  void Clear() { m_dicEmitter.clear(); }

 private:
  std::map<std::string, engine::Ref<FXOneShotEmitter>, std::less<>> m_dicEmitter;
};

}  // namespace client
