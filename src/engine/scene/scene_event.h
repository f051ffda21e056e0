#pragma once

#include <string>
#include <vector>

#include "engine/core/callbacks.h"
#include "engine/scene/description.h"

namespace engine {

// Something that happens to a component: content binds operations to it, code adds handlers.
//
// In content a binding is a text: "OnClickOK" calls that operation on this object or its nearest
// ancestor that has it; "OnSelectTab(2)" hands over a number, "OnSay('hello')" a text, "OnChoose(/Room/Bed)" an
// object. "Window/List:Refresh" names whose operation it is. A list binds several.
class SceneEvent {
 public:
  CallbackList<> handlers;

  void invoke(Component& sender);
  bool bound() const { return !calls_.empty() || !handlers.empty(); }

 private:
  friend struct ValueTraits<SceneEvent>;
  std::vector<std::string> calls_;
};

template <>
struct ValueTraits<SceneEvent> {
  static constexpr ValueKind kind = ValueKind::Other;
  static void read(SceneEvent& event, Json json, const BindContext& context);
  static void write(const SceneEvent& event, JsonWriter& writer);
  static void clone(SceneEvent& to, const SceneEvent& from) { to.calls_ = from.calls_; }
};

}  // namespace engine
