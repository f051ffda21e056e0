/*
 * Sends requests to the native side as JSON text and leads its answers back to the waiting
 * callbacks. Request stores the callbacks in the slots that RouteOf gives for the action's name,
 * then sends; the reply carries the name too, and Answer finds the slots by it. Answers in pieces
 * gather in m_strResultString first.
 */
#include "services/native_plugin.h"

#include "engine/core/log.h"
#include "engine/data/json.h"
#include "engine/device/native_connector.h"

namespace client {

// Which callbacks an action's answer runs, and whether they wait on for more answers.
struct NativePlugin::Route {
  std::string_view strAction;
  Slot eComplete;
  Slot eError;
  bool bOnce;
};

const NativePlugin::Route& NativePlugin::RouteOf(std::string_view strAction) {
  static constexpr Route kRoutes[] = {
      {"NativeInit", Init, Other, true},
      {"Login", LoggedIn, LoggedIn, true},
      {"VoiceInputStart", Voice, Voice, true},
      {"PermissionRequest", Permission, Permission, true},
      {"PermissionRequestAR", Permission, Permission, true},
  };
  // For names without a row, and so also for a reply whose action isn't known. Callbacks here stay
  // after an answer and can run again.
  static constexpr Route kOthers{{}, Other, Other, false};
  for (const Route& route : kRoutes) {
    if (route.strAction == strAction) return route;
  }
  return kOthers;
}

void NativePlugin::Send(PluginAction eAction, PluginParams listParam) {
  engine::NativeConnector& connector = engine::NativeConnector::current();
  if (connector.present()) connector.execute(GetParamString(eAction, listParam));
}

void NativePlugin::Wait(PluginAction eAction, PluginCallBack funcDone, PluginCallBack funcError) {
  const Route& route = RouteOf(kPluginActionNames[static_cast<int>(eAction)]);
  // Both slots are overwritten even by empty callbacks, so nothing of an earlier request is left
  // in them.
  m_funcComplete[route.eComplete] = funcDone.Get();
  m_funcError[route.eError] = funcError.Get();
}

void NativePlugin::Request(PluginAction eAction, PluginParams listParam, PluginCallBack funcDone,
                           PluginCallBack funcError) {
  // Stored before the request leaves, so that even an answer given during execute finds its
  // callbacks.
  Wait(eAction, std::move(funcDone), std::move(funcError));
  Send(eAction, listParam);
}

void NativePlugin::RefreshGallery(const std::string& strPath) {
  if (strPath.empty()) return Send(PluginAction::RefreshPic);
  Send(PluginAction::RefreshPic, {{"uri", strPath}});
}

void NativePlugin::Answer(const std::string& strText, bool bDone) {
  engine::JsonDocument reply;
  if (!reply.parse(strText)) return engine::logWarning("The device's answer can't be read: " + reply.error());
  const Route& route = RouteOf(reply.root()["action"].asText());
  OnPluginResult& waiting = bDone ? m_funcComplete[route.eComplete] : m_funcError[route.eError];
  // The callback may start the next request.
  const OnPluginResult func = route.bOnce ? std::exchange(waiting, nullptr) : waiting;
  Call(func, reply.root()[bDone ? "result" : "error"]);
}

void NativePlugin::onResonseComplete(const std::string& strText) {
  const std::string text = strText;  // may be the pieces that are forgotten here
  m_strResultString.clear();
  // After a short last piece has delivered the answer, a closing onResonseComplete3 comes here
  // with empty text and delivers nothing twice.
  if (!text.empty()) Answer(text, true);
}

// 2300 characters come as 1000, 1000 and 300, and the 300 deliver the answer. Exactly 2000 have no
// shorter piece, so there onResonseComplete3 has to do it.
void NativePlugin::onResonseComplete2(const std::string& strText) {
  constexpr std::size_t kPiece = 1000;
  m_strResultString += strText;
  if (strText.size() != kPiece) onResonseComplete(m_strResultString);
}

void NativePlugin::onResonseComplete3(const std::string&) { onResonseComplete(m_strResultString); }

void NativePlugin::onResonseError(const std::string& strText) { Answer(strText, false); }

}  // namespace client
