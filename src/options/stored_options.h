#pragma once

#include <cstdint>

#include "engine/core/math.h"
#include "foundation/kept.h"

namespace engine {
class Camera;
}

namespace client {

enum class eSettingSliderType : std::int32_t { None, Sound, BGM, Count };
enum class eSettingRadioType : std::int32_t { None, Control, Quality, MMOControl, Count };
inline constexpr const char* kSettingSliderNames[] = {"None", "Sound", "BGM"};
inline constexpr const char* kSettingRadioNames[] = {"None", "Control", "Quality", "MMOControl"};
inline const auto& enumNames(eSettingSliderType) { return kSettingSliderNames; }
inline const auto& enumNames(eSettingRadioType) { return kSettingRadioNames; }

// The player's options: kept in the preferences, applied at the start and at every change.
class StoredOptions {
 public:
  inline static constexpr engine::Color g_colorFrameDefault{kept::FrameR.GetDefault(), kept::FrameG.GetDefault(),
                                                            kept::FrameB.GetDefault(), 1};
  inline static engine::Color g_colorFrameCurrent = g_colorFrameDefault;

  // How games are steered. Pads read these when they appear.
  inline static bool ms_bUseAnalogStick = false;  // mini-games: a stick in place of arrows
  inline static bool ms_bTouchMoveMode = false;   // village: touching the ground in place of a stick

  static void LoadSetting();
  static void CheckData();  // where an option is missing, all get their defaults

  template <class E>
  static float GetSettingValue(E eType) {
    return OptionOf(eType).Get();
  }
  template <class E>
  static void SaveSettingValue(E eType, float fValue) {
    OptionOf(eType).Set(fValue);
  }
  static void SetSliderSettingValue(eSettingSliderType eType, float fValue);
  static void SetRadioSettingValue(eSettingRadioType eType, float fValue);

  static void SetFrameColor(const engine::Color& color);  // of the strips beside the lobby's screens
  static void SaveFrameColor();
  static engine::Camera* GetFrameCamera();  // none outside the scenes that have such strips

 private:
  static const KeptFloat& OptionOf(eSettingSliderType eType);
  static const KeptFloat& OptionOf(eSettingRadioType eType);
};

}  // namespace client
