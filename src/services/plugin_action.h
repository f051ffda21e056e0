/*
 * Names the actions and the form of their parameters. An action's value is its index in the table
 * of names, which turns it into the text that a request carries and that NativePlugin compares
 * with the one in a reply.
 */
#pragma once

#include <initializer_list>
#include <string>
#include <string_view>
#include <utility>
#include <variant>
#include <vector>

namespace client {

// What the native side of the device can do; requests and replies carry the name.
enum class PluginAction {
  NativeInit,
  Login,
  SharePicture,
  ShareMovie,
  FreeSpaceCheck,
  Toast,
  ScreenShot,
  RecordingStart,
  RecordingStop,
  VoiceInputStart,
  VoiceInputStop,
  PermissionRequest,
  PermissionRequestAR,
  PermissionSettingOpen,
  RefreshPic,
  Gallery,
  KillProcess
};
// Has to keep the order of the enum: a new action needs its name at the same place, or all later
// ones go out under a wrong name. RouteOf spells some of these names again.
inline constexpr const char* kPluginActionNames[] = {"NativeInit",          "Login",
                                                     "SharePicture",        "ShareMovie",
                                                     "FreeSpaceCheck",      "Toast",
                                                     "ScreenShot",          "RecordingStart",
                                                     "RecordingStop",       "VoiceInputStart",
                                                     "VoiceInputStop",      "PermissionRequest",
                                                     "PermissionRequestAR", "PermissionSettingOpen",
                                                     "RefreshPic",          "Gallery",
                                                     "KillProcess"};
// Only the argument's type matters, to pick this overload; its value isn't used.
inline const auto& enumNames(PluginAction) { return kPluginActionNames; }

// A request's further members, in this order.
using PluginValue = std::variant<std::string, int, std::vector<std::string>>;
using PluginParams = std::initializer_list<std::pair<std::string_view, PluginValue>>;

// PluginParams doesn't own its elements. A braced list lives until the calling expression ends, so
// it can be passed on but not kept.
std::string GetParamString(PluginAction eAction, PluginParams listParam = {});

}  // namespace client
