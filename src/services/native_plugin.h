#pragma once

#include <array>
#include <cstddef>
#include <cstdint>
#include <functional>
#include <string>
#include <string_view>
#include <utility>
#include <vector>

#include "net/web/web_callbacks.h"
#include "services/plugin_action.h"

namespace engine {
class Json;
}

namespace client {

using OnPluginResult = std::function<void(const engine::Json& objResult)>;

// Some callers want to know what was answered, others only that it was.
class PluginCallBack {
 public:
  PluginCallBack() = default;
  PluginCallBack(OnPluginResult func) : m_func(std::move(func)) {}
  PluginCallBack(CommonCallBack func) {
    if (func) m_func = [func = std::move(func)](const engine::Json&) { func(); };
  }
  const OnPluginResult& Get() const { return m_func; }

 private:
  OnPluginResult m_func;
};

// What the native side of the device does for the client. Requests of one kind share their callbacks, so
// a new one takes the place of one that is still waiting.
class NativePlugin {
 public:
  void NativeInit(OnPluginResult funcDone, CommonCallBack funcError) {
    Request(PluginAction::NativeInit, {}, std::move(funcDone), std::move(funcError));
  }
  // Only waits: the native side logs in by itself.
  void Login(OnPluginResult funcDone, OnPluginResult funcError) {
    Wait(PluginAction::Login, std::move(funcDone), std::move(funcError));
  }
  void SharePicture(const std::string& strURI, CommonCallBack funcDone, CommonCallBack funcError) {
    Request(PluginAction::SharePicture, {{"uri", strURI}}, std::move(funcDone), std::move(funcError));
  }
  void ShareMovie(const std::string& strURI, CommonCallBack funcDone, CommonCallBack funcError) {
    Request(PluginAction::ShareMovie, {{"uri", strURI}}, std::move(funcDone), std::move(funcError));
  }
  void ScreenShot(const std::string& strURI, CommonCallBack funcDone, CommonCallBack funcError) {
    Request(PluginAction::ScreenShot, {{"uri", strURI}}, std::move(funcDone), std::move(funcError));
  }
  void FreeSpaceCheck(int iNeedSpace, CommonCallBack funcDone, CommonCallBack funcError) {
    Request(PluginAction::FreeSpaceCheck, {{"needSpace", std::to_string(iNeedSpace)}}, std::move(funcDone),
            std::move(funcError));
  }
  void RecordingStart(const std::string& strURI, int iSource, int iOrient, CommonCallBack funcDone,
                      CommonCallBack funcError) {
    Request(PluginAction::RecordingStart, {{"uri", strURI}, {"source", iSource}, {"param1", iOrient}},
            std::move(funcDone), std::move(funcError));
  }
  void RecordingStop(CommonCallBack funcDone, CommonCallBack funcError) {
    Request(PluginAction::RecordingStop, {}, std::move(funcDone), std::move(funcError));
  }
  void VoiceInputStart(OnPluginResult funcDone, OnPluginResult funcError) {
    Request(PluginAction::VoiceInputStart, {}, std::move(funcDone), std::move(funcError));
  }
  void VoiceInputStop(CommonCallBack funcDone, CommonCallBack funcError) {
    Request(PluginAction::VoiceInputStop, {}, std::move(funcDone), std::move(funcError));
  }
  void PermissionRequest(const std::string& strPermission, CommonCallBack funcDone, OnPluginResult funcError) {
    Request(PluginAction::PermissionRequest, {{"param1", strPermission}}, std::move(funcDone), std::move(funcError));
  }
  void PermissionRequestAR(const std::vector<std::string>& listPermission, CommonCallBack funcDone,
                           OnPluginResult funcError) {
    Request(PluginAction::PermissionRequestAR, {{"param1", listPermission}}, std::move(funcDone), std::move(funcError));
  }
  void PermissionSettingOpen(CommonCallBack funcDone, CommonCallBack funcError) {
    Request(PluginAction::PermissionSettingOpen, {}, std::move(funcDone), std::move(funcError));
  }
  // These are never answered.
  void Toast(const std::string& strCaption, int iLong) {
    Send(PluginAction::Toast, {{"param1", strCaption}, {"param2", iLong}});
  }
  void CallGallery() { Send(PluginAction::Gallery); }
  void KillProcess() { Send(PluginAction::KillProcess); }
  void RefreshGallery(const std::string& strPath = {});  // the pictures of the device, or this one alone

  // Called by the native side, which spells them so.
  void onResonseComplete(const std::string& strText);
  void onResonseComplete2(const std::string& strText);  // a piece; the last one is shorter than the others
  void onResonseComplete3(const std::string& strText);  // all pieces have come
  void onResonseError(const std::string& strText);
  void OnEvent(const std::string& /*strText*/) {}

 private:
  enum Slot : std::uint8_t { Init, LoggedIn, Voice, Permission, Other, SlotCount };
  struct Route;
  static const Route& RouteOf(std::string_view strAction);

  static void Send(PluginAction eAction, PluginParams listParam = {});
  void Wait(PluginAction eAction, PluginCallBack funcDone, PluginCallBack funcError);
  void Request(PluginAction eAction, PluginParams listParam, PluginCallBack funcDone, PluginCallBack funcError);
  void Answer(const std::string& strText, bool bDone);

  std::array<OnPluginResult, SlotCount> m_funcComplete;
  std::array<OnPluginResult, SlotCount> m_funcError;
  std::string m_strResultString;  // of an answer in pieces
};

}  // namespace client
