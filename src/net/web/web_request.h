#pragma once

#include <cstdint>
#include <functional>
#include <memory>
#include <string>
#include <variant>
#include <vector>

#include "net/web/web_callbacks.h"
#include "net/web/web_operations.h"

namespace engine {
class Json;
class JsonWriter;
}  // namespace engine

namespace client {

// A value that is JSON already.
struct WebJson {
  std::string strText;
};
// Nothing leaves the key out.
using WebValue = std::variant<std::monostate, std::int32_t, std::int64_t, std::string, WebJson>;

// One request with all that its answer and its repetitions need.
struct WebRequest {
  const WebOperation& kOperation;
  std::vector<WebValue> listValue;  // one for each key of the operation
  // Takes the results that the operation handles.
  std::function<void(const engine::Json& objReply, int iResult)> funcDone;
  // Hears of all other results, and -1 where no readable answer came.
  CommonCallBackInt funcFail;
  // Repeats the request when a new one must be made up for it.
  CommonCallBack funcAgain = {};
  bool bNeedLoadingIcon = true;  // its sheet takes all touches meanwhile
  // Goes with the request's last copy, however it ends. Whoever waits for that end is told so.
  std::shared_ptr<void> kWatch = {};
  int iOrder = 0;        // the same for all repetitions: the server carries them out once
  bool bSilent = false;  // no dialogs: the player hasn't asked for it, or what follows tells him
};

// The mini-game whose ready items it changes; 0: none.
std::int32_t GetGameOfReadyItems(const WebRequest& kRequest);
void WriteRequest(engine::JsonWriter& kBody, const WebRequest& kRequest);  // leaves the object open

// Callbacks that don't care for what the frame tells them.
inline CommonCallBackInt WithoutCode(const CommonCallBack& func) {
  if (!func) return {};
  return [func](int) { func(); };
}
inline std::function<void(const engine::Json&, int)> JustCall(const CommonCallBack& func) {
  return [func](const engine::Json&, int) { Call(func); };
}

}  // namespace client
