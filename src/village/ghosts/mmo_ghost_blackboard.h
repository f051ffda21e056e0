#pragma once

#include <cstdint>

#include "engine/core/callbacks.h"
#include "engine/scene/component.h"
#include "village/ghosts/engine_serialized_dictionary.h"

namespace client {

// Flags that the ghosts of a place share. One never set is 0; each change of day and night empties the board.
class MMOGhostBlackboard : public engine::Component {
 public:
  enum class eFlagOperator : std::int32_t { Disabled, Less, Equal, LessEqual, Greater, NotEqual, GreaterEqual };

  static void describe(engine::Description& d);

  engine::CallbackList<> onFlagChanged;  // also when the value stays the same

  void SetFlag(std::int32_t iID, std::int32_t iValue);
  std::int32_t GetFlag(std::int32_t iID) const;
  bool CheckFlag(std::int32_t iID, std::int32_t iCompareValue, eFlagOperator eOperator) const;
  void Clear() { m_dicFlag.clear(); }

 private:
  EngineSerializedDictionary<std::int32_t, std::int32_t> m_dicFlag;
};

inline constexpr std::array kFlagOperators{"Disabled", "Less",     "Equal",       "LessEqual",
                                           "Greater",  "NotEqual", "GreaterEqual"};
inline const auto& enumNames(MMOGhostBlackboard::eFlagOperator) { return kFlagOperators; }

}  // namespace client
