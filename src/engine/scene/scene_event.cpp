/*
 * Calls the operations that content has bound to an event, then the handlers that code has added.
 * Each binding stays a text and is parsed anew whenever the event is invoked, so its paths are
 * looked up in the scene as it is at that moment. A binding that finds no taker is logged, and the
 * next one still runs.
 */
#include "engine/scene/scene_event.h"

#include <variant>

#include "engine/core/log.h"
#include "engine/core/text.h"
#include "engine/scene/argument.h"
#include "engine/scene/component.h"
#include "engine/scene/description.h"
#include "engine/scene/scene_object.h"
#include "engine/scene/world.h"

namespace engine {
namespace {

// Target and operation are views into the text given to parse(), which must outlive the call.
struct Call {
  std::string_view target;
  std::string_view operation;
  Argument argument;
};

// A path leads down from the sender, or from the top of the scene where it begins with "/".
SceneObject* targetOf(SceneObject& sender, std::string_view path) {
  if (!path.starts_with('/')) return sender.find(path);
  path.remove_prefix(1);
  const std::size_t slash = path.find('/');
  SceneObject* root = sender.world().findObject(path.substr(0, slash));
  return root && slash != std::string_view::npos ? root->find(path.substr(slash + 1)) : root;
}

// The order decides the type: '12' in quotes stays a text, 2 becomes an int, and what isn't whole
// is tried as a float. Anything else gives an empty argument.
Argument argumentFrom(SceneObject& sender, std::string_view text) {
  if (text.size() >= 2 && text.front() == '\'' && text.back() == '\'') {
    return std::string(text.substr(1, text.size() - 2));
  }
  if (text.starts_with('/')) return Ref<SceneObject>(targetOf(sender, text));
  if (const auto whole = parseInt(text)) return static_cast<int>(*whole);
  if (const auto number = parseFloat(text)) return *number;
  return {};
}

Call parse(SceneObject& sender, std::string_view text) {
  Call call;
  const std::size_t open = text.find('(');
  // Only the part before the bracket is searched, so a colon inside a text argument doesn't split
  // off a target. "Window/List:Refresh(2)" gives the target "Window/List", the operation "Refresh"
  // and the number 2.
  const std::size_t colon = text.substr(0, open).rfind(':');
  if (colon != std::string_view::npos) call.target = text.substr(0, colon);
  const std::size_t start = colon == std::string_view::npos ? 0 : colon + 1;
  call.operation = text.substr(start, open == std::string_view::npos ? open : open - start);
  if (open != std::string_view::npos && text.ends_with(')')) {
    call.argument = argumentFrom(sender, text.substr(open + 1, text.size() - open - 2));
  }
  return call;
}

// A named target must have the operation itself; the search through the ancestors is only for
// bindings without one.
bool perform(SceneObject& sender, const Call& call) {
  if (!call.target.empty()) {
    SceneObject* target = targetOf(sender, call.target);
    return target && target->call(call.operation, call.argument);
  }
  for (SceneObject* object = &sender; object; object = object->parent()) {
    if (object->call(call.operation, call.argument)) return true;
  }
  return false;
}

}  // namespace

// The event may be a member of the sender and die with it, so life is tested before calls_ or
// handlers is touched again.
void SceneEvent::invoke(Component& sender) {
  const Ref<Component> life(&sender);
  // By index, over a copy of each text: a call may change or destroy the sender.
  for (std::size_t i = 0; life && i < calls_.size(); ++i) {
    const std::string call = calls_[i];
    if (!perform(sender.object(), parse(sender.object(), call))) {
      logWarning(sender.object().path() + ": nobody does \"" + call + "\"");
    }
  }
  if (life) handlers.run();
}

// Replaces the earlier bindings, also when the JSON is of the wrong kind and none remain. Handlers
// added by code are left alone.
void ValueTraits<SceneEvent>::read(SceneEvent& event, Json json, const BindContext& context) {
  event.calls_.clear();
  if (json.isText()) event.calls_.emplace_back(json.asText());
  for (std::size_t i = 0; json.isArray() && i < json.size(); ++i) event.calls_.emplace_back(json[i].asText());
  if (!json.isText() && !json.isArray()) context.problem("the name of an operation is expected");
}

void ValueTraits<SceneEvent>::write(const SceneEvent& event, JsonWriter& writer) {
  writer.beginArray();
  for (const std::string& call : event.calls_) writer.value(std::string_view(call));
  writer.endArray();
}

}  // namespace engine
